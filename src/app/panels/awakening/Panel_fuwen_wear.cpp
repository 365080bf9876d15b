// Picks the rune for one slot of a skill: {skill_id, w_index}.
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/panels/awakening/awakening.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/gear/wear_picker.h"
#include "app/ui/window.h"

using GameConfigManager::getGameSkillFuWenById;

// Supplies the rune-specific parts of a WearPicker: which runes are offered, how they are marked
// and what is sent when one is chosen. The skill and the slot come in args_, and the runes worn
// now are read afresh from net() at each call. candidates leaves out runes whose family another
// slot of the skill already uses.
class Panel_fuwen_wear : public WearPicker {
public:
    Panel_fuwen_wear() : WearPicker("uilayout/UI_shenqi_wear.csb") {}

    Node init(const Value& args) override {
        WearPicker::init(args);
        showArtOver(widget.get("img_title"), "jxtitle_fuwen.png");
        // The text stands in for the title picture, so showArtOver has to run before the picture's
        // visibility is read.
        widget.get<Text>("txt_title").set("选择符文").setVisible(!widget.get("img_title").visible());
        widget.get<Text>("txt_none").set("没有可镶嵌的符文");
        return widget;
    }

private:
    Value wornRunes() const { return net().getJueXingFuWenEquipBySkill(args_["skill_id"]); }
    Value runeInSlot() const { return wornRunes()[args_["w_index"].i()]; }

    // A skill wears one rune of a family at most. That of the slot itself makes way.
    bool isFamilyTaken(const Value& family) const {
        auto isOfFamily = [&](const Value& rune) {
            // An empty slot has no config row and therefore belongs to no family.
            Value row = getGameSkillFuWenById(rune);
            return row && row["f_type"] == family;
        };
        // If slot 1 wears family 3 and slot 2 family 5, slot 1 may take another rune of family 3
        // but none of family 5.
        if (isOfFamily(runeInSlot())) return false;
        for (const Value& rune : wornRunes().items())
            if (isOfFamily(rune)) return true;
        return false;
    }

    Value candidates() const override {
        return Awakening::bagRunes([this](const Value& row) {
            // Both ids are compared as text, so a number such as 100005 matches the same id
            // written as a string.
            return row["skillPreId"].str() == args_["skill_id"].str() && !isFamilyTaken(row["f_type"]);
        });
    }

    Value heldNow(const Value& rune) const override { return net().getJueXingFuWenCount(rune) > 0 ? Record{{"id", rune}} : Value(); }
    void markCell(const Com_item& icon, const Value& rune) const override { icon.setEquiped(rune["id"] == runeInSlot()); }
    void onTap(const Value& rune) const override { TipsManager::show(rune["id"]); }

    void wear(const Value& rune) override {
        const int slot = args_["w_index"].i();
        // Skill and slot are captured by value, so the answer is stored for the slot that was
        // asked about, even if args_ has changed by then.
        auto store = [skill = args_["skill_id"], slot](const Value& answer, const Value& sent) {
            Awakening::storeWornRune(answer, skill, slot, sent["strValue"]);
        };
        // Slots count from 1 here and from 0 in the request: slot 1 is sent as 0.
        ask(C_3337_IntStrMsg, {{"intValue", slot - 1}, {"strValue", rune["id"]}}, {.store = store});
    }
};

static Value sample() { return {{"skill_id", 100005}, {"w_index", 1}}; }
PANEL(Panel_fuwen_wear, .layerLv = 3, .shade = 0, .sample = sample, .sampleCommand = Awakening::kSampleCommand);
