// The dialog in which the skill of a hidden weapon is raised: {b_type = the weapon}.
#include "app/manager/config/treasures.h"
#include "app/panels/hidden_weapon/weapon_details.h"
#include "app/ui/raising/skill_up_box.h"
#include "app/ui/window.h"

// Opening subscribes to the weapon's details and then asks for them, and the skill level in the
// answer fills the panel. The raise button sends a request of its own, whose answer redraws the
// panel directly and is announced to other windows. Both ways end in setShowInfo, which needs
// type_ to be set first.
class Panel_anqi_skillup : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(SkillUpBox::kLayout);
        return widget;
    }

    void onOpen(const Value& args) override {
        type_ = args["b_type"].i();
        if (!GameConfigManager::getGameAnQiCfgByType(type_)) return;
        on(S_3201_AnqiResp, [this](const Value& event) {
            if (tellsOfWeapon(event, type_)) handleReceiveAnQi(event["msg"]);
        });
        // This button raises the skill; it does not close the dialog.
        widget.get("btn_cancle").onClick([this] { raise(); });
        askWeaponDetails(type_);
    }

private:
    void handleReceiveAnQi(const Value& weapon) const { setShowInfo(weapon["skilllv"].i()); }

    void setShowInfo(int level) const {
        const Value byLevel = GameConfigManager::getGameAnQiSkillByType(type_);
        List rows;
        // Levels count from 1 and the first one missing ends the list, so a gap would hide the
        // levels above it.
        for (int at = 1; byLevel[at]; ++at) rows.push(byLevel[at]);
        SkillUpBox::updateSkillUpPanel(widget, {.rows = rows, .level = level, .buttonStays = true});
    }

    void raise() {
        auto announce = [] { net().dispatchEvent(EVENT_SKILL_ANQI); };
        ask(C_3203_IntIdMsg, {{"intValue", type_}},
            {.store = announce, .draw = [this](const Value& answer) { setShowInfo(answer["intValue"].i()); }});
    }

    int type_ = 0;
};
PANEL(Panel_anqi_skillup, .layerLv = 3, .shade = 0, .sample = [] { return Record{{"b_type", 1}}; });
