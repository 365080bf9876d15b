// The wings: their grade and blessing, the look that the figure wears, their equipment and skills, and the wing of the elements.
#include "app/const/system_ids.h"
#include "app/manager/EffectManager.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/elements.h"
#include "app/manager/guide/growth.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/wing/blessing_bar.h"
#include "app/panels/wing/wing_skills.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/gear/show_box.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/players/model.h"
#include "app/ui/raising/auto_upgrade.h"
#include "app/ui/widgets/Com_top_money.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

// The numbers are matched with the tab number in the window's arguments and go to Com_tab as its
// default index, so a new tab belongs at the end: put in the middle, it would change what "2_5"
// opens.
enum Tab { kLevelTab = 1, kSkillTab, kElementTab };

// Tells the player why not: the first reason, or all of them.
bool areSkillsOpen(bool tellsAll = false) {
    const bool isTooLow = !GuideManager::bearsWingSkills();
    const bool isTooEarly = !GuideManager::haveWingSkillsCome();
    if (isTooLow) net().showErrTxt("翅膀等阶达到3阶解锁翅膀技能");
    // With both conditions unmet, a tap on the tab names only the missing grade. tellsAll, which
    // onOpen passes when its arguments ask for this tab, adds the day as well.
    if (isTooEarly && (tellsAll || !isTooLow)) net().showErrTxt("开服第4天解锁翅膀技能");
    return !isTooLow && !isTooEarly;
}

}  // namespace

// The pages for ordinary and elemental wings share one layout, and line_ decides whose data fills
// it. showPanel replaces line_ on a switch of tabs, setWingUI draws numbers and costs for the
// player's own level, and updateBinWing draws the model for browsed_, which the arrows move away
// from that level. Events from the server lead back into the same methods.
class Panel_wing : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_wing.csb");
        blessing_.bind(widget);
        auto_.bind(*this, widget, {.nextStep = [this] { return nextStep(); }});
        // The answer depends on browsed_ and on the line, so the box needs an update after either
        // changes; updateBinWing does it at its end.
        auto isShown = [this] { return line_.shownLevel() == browsed_; };
        box_ = ShowBox(widget.get<CheckBox>("check_se"),
                       {.isOn = isShown, .ask = [this](bool on) { askToShow(on); }, .label = widget.get("img_huanhua")});
        MyUtil::bindNode2CheckBox(widget.get("txt_auto"), widget.get<CheckBox>("check_auto"));
        widget.get("btn_left").onClick([this] { browse(browsed_ - 1); });
        widget.get("btn_right").onClick([this] { browse(browsed_ + 1); });
        widget.get("btn_active").onClick([this] { ask(C_3108_NULL, {}); });
        widget.get("txt_link").onClick([] {
            if (net().mYscloakBuy.num() == 0) LayerManager::open("Panel_hd_yszs");
            else net().showError("e_16001");
        });
        return widget;
    }

    // Nothing, {tab = 3}, or "2_5": a tab and the skill to choose.
    void onOpen(const Value& args) override {
        Com_top_money::createTo(widget);
        on(EVENT_WING_UP, [this](const Value& event) { handleWingUp(event["result"] == 0); });
        on(EVENT_WING_CHANGE, [this] { updateBinWing(); });
        on(EVENT_SKILL_CHANGE, [this](const Value& event) { skills_.handleChange(event["msg"]["strValue"]); });
        on(EVENT_ITEM_CHANGE, [this] {
            setWingEquip();
            setCost();
        });

        // Both forms end as a list that counts from 1. "2_5" gives tab 2 and skill 5; {tab = 3}
        // gives tab 3 and no skill, which WingSkills::bind turns into the first.
        const Value wish = args.isRecord() ? Value(List{args["tab"]}) : util::splitList(args, "_");
        const bool hasElements = FunManager::isOpenById(SystemId::kElementWing);
        // The order within each pair matters: areSkillsOpen shows messages, so it is asked only if
        // the skill tab was wished for. A tab that may not be shown falls back to the level tab.
        const bool mayShow = (wish[1].i() == kSkillTab && areSkillsOpen(true)) || (wish[1].i() == kElementTab && hasElements);
        const int tab = mayShow ? wish[1].i() : kLevelTab;
        widget.get("tab_yuansu").setVisible(hasElements);
        widget.get<UIRichText>("txt_desc").setString(LangConst("desc_wing_ys"));
        tabs_ = Com_tab(widget.get("lay_btn"), [this](int chosen) { return showPanel(chosen); }, {.defaultIndex = tab});
        skills_.bind(*this, wish[2].i());
        setWingEquip();
    }

    Value subject() const override { return line_.ofElements(); }

private:
    // Returning false refuses the tab. That test comes before any change, so the page shown keeps
    // its line and its running upgrade. The skill tab works on the ordinary line, as only
    // kElementTab selects the other.
    bool showPanel(int tab) {
        if (tab == kSkillTab && !areSkillsOpen()) return false;
        const bool ofElements = tab == kElementTab;
        line_ = WingLine(ofElements);
        // nextStep reads line_ at the time it is called, so a run that outlived the switch would
        // spend its next request on the other line.
        auto_.stop();
        MyUtil::loadTextureToVirutalSize(widget.get("img_title"), ofElements ? "wing_ys_title.png" : "cb_title.png", true);
        MyUtil::downAndLoadTexture(widget.get("img_bg"), ofElements ? "imgbg/bg_wing_yuansu.jpg" : "imgbg/bg_wing.jpg", true);
        widget.get("lay_equip").setVisible(!ofElements);
        widget.get("lay_level").setVisible(tab != kSkillTab);
        widget.get("lay_skill").setVisible(tab == kSkillTab);
        // Must precede updateBinWing: it sets browsed_ to the level in the new line, and the model
        // is drawn from that.
        setWingUI(false);
        updateBinWing();
        return true;
    }

    // Also a push of the server ends a run, but none carries it on: only the answer to its last request does.
    void handleWingUp(bool granted) {
        // A blessing of 0 marks the end of a level's gathering, so a run stops there and doesn't
        // go on to pay for the next level.
        if (!granted || line_.blessing() == 0) auto_.stop();
        // Compares with the level drawn last, so it has to come before setWingUI, which overwrites
        // now_lv_. Drawn at 4 and now at 5, the effect plays; a mere gain of blessing on 4 plays
        // none.
        if (granted && line_.level() > now_lv_) EffectManager::showEffect("shengJie");
        const int before = browsed_;
        const bool wasLocked = widget.get("lay_active").visible();
        setWingUI(granted);
        // The model is rebuilt only if needed, not at each gain of blessing. A player on level 4
        // who was looking at 5 is brought back to 4 by setWingUI, so browsed_ differs and the
        // stage is redrawn.
        if (browsed_ != before || wasLocked) updateBinWing();
    }

    // The level page ---------------------------------------------------------------------------------------------

    bool isLocked() const { return line_.ofElements() && line_.level() == 0; }

    // Ends any browsing and redraws the page for the player's own level. "gained" only goes on to
    // the blessing bar, where it chooses between flowing and a plain set.
    void setWingUI(bool gained) {
        now_lv_ = browsed_ = line_.level();
        widget.get("lay_active").setVisible(isLocked());
        widget.get("lay_wing").setVisible(!isLocked());
        setCost();
        // A locked wing has no level to describe. setCost stands before this return because it is
        // what shows the price of the activation.
        if (isLocked()) return;
        // At the top there is no next row: the step controls give way to img_full, and
        // attributeLines finds nothing to list for the next level.
        const bool rises = bool(line_.row(now_lv_ + 1));
        widget.get<UIRichText>("txt_attr_now").setString(line_.attributeLines(now_lv_));
        widget.get<UIRichText>("txt_attr_next").setString(line_.attributeLines(now_lv_ + 1, kMetColor));
        widget.get("img_full").setVisible(!rises);
        widget.get("lay_step").setVisible(rises);
        blessing_.show(line_, gained);
    }

    // Also runs on its own at each change of items, so it asks line_ for the level again and
    // relies on nothing that setWingUI has drawn.
    void setCost() const {
        constexpr int kShine = 470290;
        if (isLocked()) return showActivation();
        const Value row = line_.row(line_.level());
        if (!row) return;
        CostLine(widget.get("txt_cost")).show({.id = row["feeItemId"], .need = row["feeItemCount"]});
        widget.get<Text>("txt_auto").set(autoBuyWords(row["feeItemId"]));
        const Node button = widget.get("btn_up");
        // A level whose blessing is cleared after a time (isShowTime is 1) never makes the button
        // shine, even if the player holds enough.
        const bool shines = row["isShowTime"] != 1 && holds(row["feeItemId"], row["feeItemCount"]);
        if (!shines) MyUtil::removeBinEffectFrom(button);
        else if (!MyUtil::hasBinEffect(button)) MyUtil::showBinEffect(kShine, button);
    }

    // The price comes from a constant and not from a level's row: a locked wing stands at 0, below
    // the lowest elemental level, 1.
    void showActivation() const {
        const CostLine::Item cost = CostLine::of(GameConfigManager::getYuanSuConstByKey("cloakItem"));
        const Text line = widget.get<Text>("txt_active_cost").set(formatText("%sx%s", {ItemConst::getItemName(cost.id), cost.need}));
        MyUtil::checkTextColor(line, holds(cost.id, cost.need));
    }

    // Line and check box are read anew at each call. goesOn looks at the blessing after an answer:
    // 0 ends the run, in agreement with handleWingUp.
    UpgradeStep nextStep() const {
        return {.id = line_.upgradeRequest(),
                .body = {{"intValue", widget.get<CheckBox>("check_auto").selected() ? 1 : 0}, {"intValue2", 1}},
                .goesOn = [this](const Value&) { return line_.blessing() != 0; }};
    }

    // The model --------------------------------------------------------------------------------------------------

    void browse(int level) {
        // Not checked against any range here. The arrows are kept within it by updateBinWing,
        // which disables them at both ends; another caller has to bring a level that exists.
        browsed_ = level;
        updateBinWing();
    }

    // The player may look back at all grades, and ahead at one.
    void updateBinWing() const {
        constexpr int kPreviewWing = 1200229;
        constexpr float kPreviewScale = 0.6f;
        const Node stage = widget.get("node_wing");
        // Each call adds a figure to the stage, so the old one has to go first. This also empties
        // the stage when the wing is locked and the preview is shown elsewhere.
        stage.removeChildren();
        if (isLocked()) {
            MyUtil::showBinCloth(widget.get("node_preview"), kPreviewWing, {.dir = 0, .scale = kPreviewScale, .cType = "wing"});
            return showAffordable(widget.get("btn_active"), true);
        }
        const int model = line_.ofElements() ? ItemConst::getYuanSuWingResId(browsed_) : ItemConst::getWingResId(browsed_);
        MyUtil::showBinCloth(stage, model, {.dir = 0, .isBig = !line_.ofElements(), .cType = "wing"});
        showWordedArt(widget.get("img_name"), line_.namePicture(browsed_), line_.name(browsed_));
        showTierArt(widget.get("img_grade"), line_.grade(browsed_));
        MyUtil::setButtonEnable(widget.get("btn_left"), browsed_ > line_.lowest());
        // With the player at 4, the arrow works on 4 and leads to 5, but not on 5. On the top
        // level the missing row stops it. The check box below is hidden on 5, as that look isn't
        // owned yet.
        MyUtil::setButtonEnable(widget.get("btn_right"), browsed_ <= line_.level() && line_.row(browsed_ + 1));
        widget.get("check_se").setVisible(browsed_ <= line_.level());
        box_.update();
    }

    // A look is only exchanged for another: unticking sends no request and just brings a message.
    void askToShow(bool on) {
        if (on) ask(line_.showRequest(), {{"intValue", browsed_}, {"intValue2", 0}});
        else net().showError("e_cloak3");
    }

    // The equipment ----------------------------------------------------------------------------------------------

    void setWingEquip() const {
        constexpr int kSlots = 6, kNoCount = 999;
        for (int number = 1; number <= kSlots; ++number) {
            const Node frame = widget.get("img_equip_" + std::to_string(number));
            const Value title = LangConst["wing_quip_title"][number];
            // The title is still empty on the first call alone, as it is filled a few lines below.
            // That keeps the later calls, at each change of items, from registering the tip again.
            if (frame.get<Text>("txt_place").text().empty())
                MyUtil::regisTouchTipsListener(frame, {{"title", title}, {"desc", LangConst["wing_quip_desc"][number]}});
            // Slots count from 1, as do the picture names and titles, but the entries of this bag
            // from 0: slot 1 reads entry 0.
            const Value item = net().getBagItemInfo(ItemConst::cloakEquipIndex)[number - 1];
            frame.get<Text>("txt_place").set(title).setVisible(!item);
            const Node place = frame.get("node_item").setVisible(bool(item));
            if (!item) continue;
            MyUtil::setItemInfo(place, {.id = item["id"], .clickCall = [item] { showWornTip(item); }, .min_count = kNoCount}).setBinded(false);
        }
    }

    // Needs only the item, which the click handler holds as its own copy, and not the window. The
    // button to take it off gets the item's place: the bag's index and the item's own index in it.
    static void showWornTip(const Value& item) {
        const Record place{{"posX", ItemConst::cloakEquipIndex}, {"posY", item["currentIndexY"]}};
        TipsManager::show(item["id"], item, List{takeOffButton(place, "takeOffWingEquip")});
    }

    WingLine line_;
    int now_lv_ = 0;                               // the level that was last drawn
    int browsed_ = 0;                              // the one on the stage
    Com_tab tabs_;
    AutoUpgrade auto_;
    ShowBox box_;
    BlessingBar blessing_;
    WingSkills skills_;
};
PANEL(Panel_wing);

RED_DOTS({"wingWing", "Panel_wing", "tab_level"}, {"wingSkill", "Panel_wing", "tab_skill"}, {"wingYSWing", "Panel_wing", "tab_yuansu"});
