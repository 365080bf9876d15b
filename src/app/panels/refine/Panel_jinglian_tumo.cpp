// Refines the ten slots of the demon-slayer set. A step also asks for a worn piece of some grade; the sum of the levels earns a set.
#include "app/const/Const.h"
#include "app/manager/config/refine.h"
#include "app/manager/guide/tumo.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/raising/place_level_page.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// Titles count from 1 and slots from 0, so slot 0 reads title 1. The grade indexes its own list
// unchanged.
std::string gradeCondition(int slot) {
    return formatText("需穿戴%s%s", {LangConst["equip_level_txt"][TuMo::neededGrade(slot)], LangConst["equip_tumo_title"][slot + 1]});
}

// magicId and magicPar run side by side, counted from 1. An empty tier gives an empty text, which
// showSets relies on when no tier is reached or none is left.
std::string tierLines(const Value& tier, bool reached) {
    std::string text;
    for (size_t i = 1; i <= tier["magicId"].size(); ++i) {
        Value attribute = tier["magicId"][i];
        std::string color = "#AAAAAA";
        // A tier not yet reached stays grey. In a reached one shensheng_zl_p is blue and the other
        // attributes are green.
        if (reached) color = attribute == "shensheng_zl_p" ? "#379aff" : "#00FF00";
        text += MyUtil::getMagicAttrTxt(attribute, tier["magicPar"][i], {.color = color, .value_color = color, .colon = ":    "}) + "<br/>";
    }
    return text;
}

}  // namespace

class Panel_jinglian_tumo : public PlaceLevelPage {
public:
    Panel_jinglian_tumo()
        : PlaceLevelPage({.layout = "UI_jinglian_tumo.csb", .slots = TuMo::kSlots, .firstPlace = TuMo::kFirstPlace, .unit = "级"}) {}

    Node init(const Value& args) override {
        PlaceLevelPage::init(args);
        MyUtil::bindHelp(widget.get("btn_desc"), "jinglian_tm");
        // Levels and activation change separately: this event redraws after a refining, the next
        // one when the active attribute changes.
        on(EVENT_JINGLIAN_TUMO, [this] { updateUI(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_tumo_jl_active}, [this] { updateUI(); }));
        return widget;
    }

private:
    bool isActive() const override { return playerValue(Const::attr_tumo_jl_active) == 1; }
    int levelOf(int slot) const override { return net().getTmJingLianByPlace(slot); }

    // An empty result tells the page that the level does not exist. The attribute depends on the
    // slot alone, while its amount lies in a column named after the slot: slot 3 reads Position3
    // of the level's row.
    std::optional<Level> levelAt(int slot, int level) const override {
        Value row = getGameTMJingLianValueByLv(level);
        if (!row) return std::nullopt;
        return Level{getGameTMJingLianMagicByIndex(slot)["attributeId"], row["Position" + std::to_string(slot)], TuMo::costsAt(slot, level)};
    }

    void activate() override { ask(C_1286_NULL, {}); }

    // The worn piece is checked before asking, and a refusal shows the same sentence as the tip on
    // the button.
    void raise(int slot) override {
        if (TuMo::wearsNeededGrade(slot)) ask(C_1281_IntIdMsg, {{"intValue", slot}});
        else net().showErrTxt(gradeCondition(slot));
    }

    void showChosen(int slot, Node largeIcon) override {
        MyUtil::loadTextureToVirutalSize(largeIcon.get("img_quality").setVisible(true), formatText("icon_tm_%d.png", {slot}), true);
        // The condition belongs to the step ahead, so a slot at level 4 looks up the row of level
        // 5. Without a row the tip is blank.
        bool hasCondition = bool(getGameTuMoJingLianConByLv(levelOf(slot) + 1));
        const Color color = metTint(TuMo::wearsNeededGrade(slot));
        widget.get("btn_up").get<Text>("txt_tips").set(hasCondition ? gradeCondition(slot) : "").setColor(color);
    }

    // The levels of the slots are added up and compared with the tiers' index. With tiers at 30
    // and 50, a total of 35 shows 30 as reached and 50 as next, with 35/50 beside it. Either tier
    // may be empty: none reached yet, or none left.
    void showSets() override {
        int total = 0;
        for (int slot = 0; slot < slotCount(); ++slot) total += levelOf(slot);
        const auto [reached, next] = SetText::tiersAt(total, getGameTuMoJingLianSuit(), "index");

        widget.get<Text>("txt_suit_title_6").set(reached ? formatText("总等级%d级", {reached["index"]}) : "尚未激活");
        widget.get<Text>("txt_suit_title_12").set(next ? formatText("总等级%d级(%d/%d)", {next["index"], total, next["index"]}) : "已满级");
        widget.get<UIRichText>("txt_tips_6").setString(tierLines(reached, true));
        widget.get<UIRichText>("txt_tips_12").setString(tierLines(next, false));
        widget.get("img_noactive_1").setVisible(!reached);
        widget.get("img_noactive_2").setVisible(!next);
    }
};
PANEL(Panel_jinglian_tumo, .sampleCommand = "gmtumo");
