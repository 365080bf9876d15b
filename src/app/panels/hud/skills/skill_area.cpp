/*
 * Wires up the skill area's buttons once its widget is loaded, and keeps them in step with the
 * map, the opened systems and the list of ways to grow stronger. build() starts the quick bar and
 * the target list, sets the first state of each button, and then listens for the events that run
 * the same update methods again. Other panels reach the quick bar and the function grid through
 * the functions put into "var".
 */
#include "app/panels/hud/skills/skill_area.h"

#include "app/const/system_ids.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/guide/hints.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/commands.h"
#include "app/panels/hud/shared/taps.h"
#include "app/panels/hud/skills/guide_arrows.h"
#include "app/ui/window.h"

namespace {

Value pointOf(Vec2 point) { return {{"x", point.x}, {"y", point.y}}; }

}  // namespace

// The widget must be loaded before this call, as the buttons are looked up in it at once. fight_
// and autoFightGlow_ are set first because offerFunctions() and setGuajiEffect() use them.
void SkillArea::build(const std::map<int, Node>& slots) {
    constexpr int kAutoFightGlow = 470052, kStrongerGlow = 470090;
    fight_ = widget.get("lay_fight");
    bar_.init(widget, slots);
    targets_.init(widget);
    autoFightGlow_ = MyUtil::showBinEffect(kAutoFightGlow, widget.get("btn_zidong").get("node_effect"), {.blend = true}).setVisible(false);
    MyUtil::showBinEffect(kStrongerGlow, widget.get("btn_tisheng"), {.blend = true});

    widget.get("btn_bag").onClick([] { LayerManager::open("Panel_bag"); });
    opensWithSound(widget.find("btn_bag_xumi"), "Panel_bag_xumi");
    widget.get("btn_autoHangup").onClick([] { MyUtil::doLinkCmd(FunManager::getOpenByDataId(SystemId::kHosting)["cmd"]); });
    widget.get("panel_title").onClick([] { TipsManager::show("I2901041"); });
    showSecondBag();
    showHangUp();
    offerFunctions();
    // The current list is wrapped in the shape of the event, so one method serves both the first
    // state and later changes.
    handleStrongerChanged({{"list", GuideManager::getStrongList()}});

    on(EVENT_MAP_ENTER, [this] { showHangUp(); });
    on(EVENT_SYSTEM_OPEN, [this](const Value& event) { onSysOpen(event["data"]); });
    on(EVENT_STRONGER_PLAYER, [this](const Value& event) { handleStrongerChanged(event); });
}

void SkillArea::offerFunctions() {
    Node stronger = widget.get("btn_tisheng");
    var.set("showState", 0);
    var.set("setGuajiEffect", [this](const Value& fighting) { setGuajiEffect(bool(fighting)); });
    var.set("showCardSkillEffect", [this](const Value& wanted) { return bar_.showCardSkillEffect(bool(wanted)); });
    // Answers the middle of the slot on the screen, or an empty value when the slot has no node.
    var.set("getQuickSkillPos", [this](const Value& index) {
        Node slot = bar_.node(index.i());
        return slot ? pointOf(slot.toWorld({0.5f, 0.5f})) : Value();
    });
    var.set("getFunPos", [this](const Value& row) { return pointOf(grid_.getFunPos(row)); });
    var.set("getBtnBag", [bag = widget.get("btn_bag")] { return Value(bag); });
    // The button's own flag may be set while lay_fight around it is hidden, so both are asked.
    var.set("checkTiShengIsVisible", [stronger, fight = fight_] { return stronger.visible() && fight.visible(); });
    stronger.fields().set("checkIsVisible", var["checkTiShengIsVisible"]);
}

// Hosting and the second bag have buttons of their own here; other systems are passed on to the
// grid.
void SkillArea::onSysOpen(const Value& row) {
    if (row["id"] == SystemId::kHosting) showHangUp();
    else if (row["id"] == SystemId::kXuMiBag) showSecondBag();
    else grid_.onSysOpen(row);
}

void SkillArea::setGuajiEffect(bool fighting) const {
    Node button = widget.get("btn_zidong");
    autoFightGlow_.setVisible(fighting);
    button.get("arrow_1").setVisible(!fighting);
    button.get("arrow_2").setVisible(!fighting);
    button.get<Image>("type").load(fighting ? "auto_cancle.png" : "auto.png");
}

void SkillArea::showSecondBag() const { widget.find("btn_bag_xumi").setVisible(FunManager::isOpenById(SystemId::kXuMiBag)); }

// On one map the title that can be won there stands in the button's place.
void SkillArea::showHangUp() const {
    constexpr char kTitleMap[] = "m81611", kTitle[] = "ch0054";
    Node button = widget.get("btn_autoHangup");
    Node title = widget.get("panel_title");
    bool onTitleMap = net().mCurMapId == kTitleMap;
    title.setVisible(onTitleMap);
    // The title's picture is shown as an effect, which is taken off again on other maps.
    if (onTitleMap) MyUtil::showBinEffect(GameConfigManager::getGameTitleById(kTitle)["icoUrl"], title, {.offset = {20, 0}});
    else MyUtil::removeBinEffectFrom(title);

    // On the title map the button gives way to the title. Elsewhere it is hidden while isKuaFu()
    // holds, and otherwise shown once hosting is open. Until hosting opens, this leaves its
    // visibility as it was.
    if (!onTitleMap && net().isKuaFu()) button.setVisible(false);
    else if (FunManager::isOpenById(SystemId::kHosting)) button.setVisible(!onTitleMap);
}

void SkillArea::handleStrongerChanged(const Value& event) const {
    static constexpr char kHints[] = "Panel_up_tips";
    bool any = !event["list"].empty();
    // The click keeps a copy of this event, so the hints open with the list that it brought. A
    // second click closes them.
    widget.get("btn_tisheng").setVisible(any).onClick([event] {
        if (LayerManager::isPanelOpened(kHints)) LayerManager::close(kHints);
        else LayerManager::open(kHints, event);
    });
    if (any) return;
    // With an empty list the button is hidden, so the arrows that point at it must go too.
    for (const std::string& arrow : guideArrowsOn(widget))
        if (GameConfigManager::getGameGuideArrow(arrow)["node"] == "lay_fight,btn_tisheng") removeGuideArrow(arrow);
}
