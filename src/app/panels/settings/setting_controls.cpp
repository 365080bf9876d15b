/*
 * Binds widgets to keys of UserConfig in both directions. On the way in, follow draws a control
 * from the stored value at once and again at each EVENT_SETTING_CHANGE; on the way out, the
 * widget's own handler passes key and value to the write of the page. Nothing is saved here, so
 * that is left to the page. restoring links the two ways: it resets the stored values and then
 * sends the event, upon which the bound controls redraw themselves.
 */
#include "app/panels/settings/setting_controls.h"

#include <algorithm>
#include <cmath>

#include "app/UserConfig.h"
#include "app/manager/SoundManager.h"
#include "app/myutil/boxes.h"
#include "app/net/NetClient.h"

namespace SettingControls {

// show runs before this returns, so whatever it uses must be ready by then. The listener is
// registered through the control's EventProxy.
static void follow(const Node& control, std::function<void()> show) {
    show();
    EventProxy(control).addEventListener(EVENT_SETTING_CHANGE, [show](const Value&) { show(); });
}

CheckBox check(CheckBox box, std::string_view key, Write write, std::function<bool()> allowed) {
    for (const char* label : {"txt", "txt1"}) MyUtil::bindNode2CheckBox(box.child(label), box);
    // The key is copied into a string because the handlers outlive this call, and a string_view
    // might not. Anything above 0 counts as checked, so a stored 2 does too.
    follow(box, [=, key = std::string(key)] { box.setSelected(UserConfig::getConf(key).num() > 0); });
    return box.onChange([=, key = std::string(key)](bool on) {
        SoundManager::playClickSound();
        // A refused check is taken back on the box and never reaches write, so the stored value
        // stays as it was.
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
        // Editing starts from the stored value without its unit, so the text can be read back as a
        // number.
        if (event == "began") edit.set(stored());
        if (event != "return") return;
        // The text must be read before it is cleared. NAN marks input that is no number, which
        // leaves the setting alone; otherwise 150 becomes 100, -5 becomes 0 and 37.9 is cut to 37.
        double typed = numberOf(edit.text(), NAN);
        edit.set("");
        if (!std::isnan(typed)) take(static_cast<int>(std::clamp(typed, 0.0, 100.0)));
    });
}

void percent(const Percent& row, std::string_view keyText, Write write) {
    std::string key(keyText);
    auto stored = [key] { return UserConfig::getConf(key).str(); };
    // Updates the number and the key but not the slider, which has already moved when a drag leads
    // here.
    auto take = [=, number = row.number, unit = row.unit](int value) {
        number.set(std::to_string(value) + unit);
        write(key, value);
    };
    follow(row.slider, [=] {
        row.number.set(stored() + row.unit);
        row.slider.setPercent(static_cast<float>(UserConfig::getConf(key).num()));
    });
    row.slider.onChange([take](float value) { take(static_cast<int>(std::lround(value))); });
    // A typed value has not moved the slider, so that is done first, and then it takes the same
    // path as a drag.
    if (row.typed)
        letType(row, stored, [take, slider = row.slider](int value) {
            slider.setPercent(static_cast<float>(value));
            take(value);
        });
}

// Choices -------------------------------------------------------------------------------------------------------

DropDown choice(Node ground, const char* list, std::vector<Choice> choices, std::string_view key, Write write) {
    // The drop-down reports only the value picked; the key is added here for write.
    auto store = [write, key = std::string(key)](const Value& value) { write(key, value); };
    DropDown box = dropDown(ground, {.choices = std::move(choices), .picked = store, .list = list});
    follow(ground, [=, key = std::string(key)] { box.choose(UserConfig::getConf(key)); });
    return box;
}

// Back to the defaults ------------------------------------------------------------------------------------------

void restoring(Button button, std::function<void()> restore) {
    button.onClick([restore = std::move(restore)] {
        // The defaults must be in place before the event, or the controls would redraw the old
        // values.
        restore();
        net().dispatchEvent(EVENT_SETTING_CHANGE);
    });
}

}  // namespace SettingControls
