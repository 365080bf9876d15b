#include "app/panels/settings/setting_controls.h"

#include <algorithm>
#include <cmath>

#include "app/UserConfig.h"
#include "app/manager/SoundManager.h"
#include "app/myutil/boxes.h"
#include "app/myutil/place.h"
#include "app/ui/Com_listView.h"

namespace SettingControls {

CheckBox check(CheckBox box, std::string_view key, Write write, std::function<bool()> allowed) {
    for (const char* label : {"txt", "txt1"}) MyUtil::bindNode2CheckBox(box.child(label), box);
    box.setSelected(UserConfig::getConf(key).num() > 0);
    return box.onChange([=, key = std::string(key)](bool on) {
        SoundManager::playClickSound();
        if (on && allowed && !allowed()) box.setSelected(false);
        else write(key, on ? 1 : 0);
    });
}

// Percents ------------------------------------------------------------------------------------------------------

static void letType(const Percent& row, std::function<std::string()> stored, std::function<void(int)> take) {
    EditBox edit = EditBox::create(row.typed.size());
    edit.setFontSize(20).setAlign(Align::Centre).setNumeric(row.digitsOnly);
    row.typed.add(edit, 0, "edit").setPosition(row.typed.width() / 2, row.typed.height() / 2);
    edit.onEvent([=, number = row.number](std::string_view event) {
        number.setVisible(event == "return");      // while the box has no text of its own
        if (event == "began") edit.set(stored());
        if (event != "return") return;
        double typed = numberOf(edit.text(), NAN);
        edit.set("");
        if (!std::isnan(typed)) take(static_cast<int>(std::clamp(typed, 0.0, 100.0)));
    });
}

void percent(const Percent& row, std::string_view keyText, Write write) {
    std::string key(keyText);
    auto stored = [key] { return UserConfig::getConf(key).str(); };
    auto take = [=, number = row.number, unit = row.unit](int value) {
        number.set(std::to_string(value) + unit);
        write(key, value);
    };
    row.number.set(stored() + row.unit);
    row.slider.setPercent(static_cast<float>(UserConfig::getConf(key).num())).onChange([take](float value) { take(static_cast<int>(std::lround(value))); });
    if (row.typed) letType(row, stored, [take, slider = row.slider](int value) {
        slider.setPercent(static_cast<float>(value));
        take(value);
    });
}

// Choices -------------------------------------------------------------------------------------------------------

// Below the ground, or above it where the page ends too early.
static void place(ListView list, Node ground, Node area, size_t rows) {
    constexpr float kHighest = 230, kMargin = 12;
    Rect box = ground.worldBox();
    float height = std::min(kHighest, static_cast<float>(rows) * (list.model().height() + list.spacing()) + kMargin);
    bool fits = box.y - height >= area.worldBox().y;
    list.setAnchor({0, 0}).setSize({box.w, height}).setPosition(list.parent().toLocal({box.x, fits ? box.y - height : box.y + box.h}));
}

void dropDown(Node area, const DropDown& nodes, const std::vector<Choice>& choices, std::string_view key, Write write) {
    Node arrow = area.get(nodes.arrow), ground = area.get(nodes.ground), view = area.get(nodes.list);
    Text value = area.get<Text>(nodes.value);
    auto show = [value](const Choice& choice) { value.set(choice.label).setColor(choice.color); };

    Value stored = UserConfig::getConf(key), labels = Value::list();
    int chosen = 0;
    for (const Choice& choice : choices) {
        labels.push(choice.label);
        if (choice.value == stored) show(choice), chosen = static_cast<int>(labels.size());
    }
    place(view.as<ListView>(), ground, area, choices.size());
    Com_listView list(view, labels, [choices, name = nodes.rowText](Node cell, const Value& label, int index) {
        cell.get<Text>(name).set(label).setColor(choices[static_cast<size_t>(index) - 1].color);
    });
    list.markSelected(chosen).addSelectListener([=, key = std::string(key)](Cell, const Value&, int index) {
        const Choice& choice = choices[static_cast<size_t>(index) - 1];
        show(choice);
        write(key, choice.value);
        view.setVisible(false);
    });

    view.setVisible(false).fields().set("overlay", true);
    for (Node opener : {arrow, ground}) opener.onClick([view] { view.setVisible(!view.visible()); });
    MyUtil::clickOtherPlace(area, [=](const Touch& touch) {
        bool own = view.hit(touch.point) || ground.hit(touch.point) || arrow.hit(touch.point);
        if (!own) view.setVisible(false);
    }, 100);
}

}  // namespace SettingControls
