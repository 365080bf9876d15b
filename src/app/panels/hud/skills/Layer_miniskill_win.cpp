// The PC's skill bar: keyed slots in the middle of the lower edge, and the function grid in the corner, always shown.
#include "app/const/system_ids.h"
#include "app/panels/hud/centre/globe.h"
#include "app/panels/hud/shared/pet_button.h"
#include "app/panels/hud/shared/taps.h"
#include "app/panels/hud/skills/skill_area.h"
#include "app/ui/window.h"
#include "engine/input.h"
#include "engine/view.h"

using namespace Const;

// The fight layer and the grid are visible together here, so there is no view to switch and no
// countdown. Keys reach the bar through short_key_, which maps a key code to a slot index.
class Layer_miniskill_win : public SkillArea {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_main_miniskill_win.csb");
        // slots() also fills short_key_, so it has to run before the first key event.
        build(slots());
        Globe::addTo(widget, {2, 4});
        pet_ = widget.get<Button>("btn_baobao");
        on(EVENT_KEYBOARD_DOWN, [this](const Value& event) { onKeyboardDown(event["key"].i()); });
        on(EVENT_KEYBOARD_UP, [this](const Value& event) { onKeyboardUp(event["key"].i()); });
        on(EVENT_PET_CHANGE, [this] { PetButton::handlePetState(pet_); });
        return widget;
    }

    void onOpen(const Value&) override {
        // Half a visible width left of the design's right edge: a design of 1280 and a visible
        // width of 1600 give x = 480.
        on(EVENT_WINDOW_RESIZED, [this] { fight_.setX(View::design().w - View::visible().w / 2); });       // in its middle
        PetButton::bind(pet_);
        opensWithSound(widget.get("btn_paimai"), "Panel_bag", {{"par1", 2}});
        widget.get("btn_zidong").onClick(MainRole::startCancelAutoFight);
        bar_.showAll();
        grid_.init(widget.get("lay_fun"));
    }

private:
    // The keyed slots stand in the order of their keys: ten for skills, two for items.
    std::map<int, Node> slots() {
        constexpr std::string_view kKeys = "123456QWERTY";
        std::map<int, Node> nodes{{QuickBar::kKnockBackSlot, widget.get("image11")}, {QuickBar::kComboSlot, widget.get("image12")}};
        for (int place = 0; place < static_cast<int>(kKeys.size()); ++place) {
            // Positive from the eleventh key on. T, at place 10, gives item 1 and lands on
            // QUICK_ITEM_INDEX + 1, while R, at place 9, gives 0 and stays skill slot 9.
            int item = place + 1 - QuickBar::kKnockBackSlot;
            int index = item > 0 ? QUICK_ITEM_INDEX + item : place;
            nodes[index] = widget.get("image1_" + std::to_string(item > 0 ? QUICK_SKILL + item : place + 1));
            short_key_[Input::keyCode(kKeys[static_cast<size_t>(place)])] = index;
        }
        return nodes;
    }

    void onKeyboardDown(int key) {
        auto slot = short_key_.find(key);
        // Keys typed into a text field or pressed by a spectator must not use skills.
        if (slot == short_key_.end() || EditBox::focused() || net().isWatchWar()) return;
        bar_.node(slot->second).setY(-1);
        bar_.use(slot->second);
    }

    // Doesn't repeat the checks of the key press: a slot pushed down before a text field took the
    // focus must still come up.
    void onKeyboardUp(int key) const {
        if (auto slot = short_key_.find(key); slot != short_key_.end()) bar_.node(slot->second).setY(0);
    }

    void onSysOpen(const Value& row) override {
        // The grid handles the row first; the pet button lies outside it and is shown here.
        SkillArea::onSysOpen(row);
        if (row["id"] != SystemId::kPets) return;
        pet_.setVisible(true);
        LayerManager::open("Panel_hero_bar");
    }

    std::map<int, int> short_key_;
    Button pet_;
};
PAGE(Layer_miniskill_win);
