// What a tap, a long press, a drag and a key do with a slot of the quick bar.
#include <cmath>

#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/const/system_ids.h"
#include "app/control/skill/SkillControl.h"
#include "app/editions.h"
#include "app/manager/CmdManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/panels/hud/shared/taps.h"
#include "app/panels/hud/skills/quick_bar.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

constexpr char kTips[] = "Panel_skill_tips";
constexpr float kOtherPageAngle = 90;

bool isCombo(const Value& entry) { return entry["id"].i() == SKILL_MAIN_LIANJI; }

// An item found in the bag is used. One that is missing there leads to an offer to buy it instead.
void useOrBuy(const Value& item) {
    constexpr int kAsManyAsWanted = 99999;
    if (net().getItemById(ItemConst::packgeIndex, item)) CmdManager::useItem(item);
    else offerToBuy(item, kAsManyAsWanted);
}

// Slots from QUICK_ITEM_INDEX up take items and lead to tab 2. A lower slot leads to the limited
// tasks while that system is open, else to tab 1.
void offerToFill(int index) {
    if (game::isTempForbidden()) return;
    if (index >= QUICK_ITEM_INDEX) LayerManager::open("Panel_key_base", {{"tab", 2}});
    else if (FunManager::isOpenById(SystemId::kLimitedTasks)) LayerManager::open("Panel_xianshi_task");
    else LayerManager::open("Panel_key_base", {{"tab", 1}});
}

}  // namespace

// Works on what the slot shows, so an empty slot does nothing. The index must be one that has a
// slot, since at() throws for an unknown one.
void QuickBar::use(int index) {
    Value entry = img_skills_.at(index).data;
    if (entry["type"] == int(SkillEntry)) touchUseSkill(entry["id"].i());
    else if (entry["type"] == int(ItemEntry)) useOrBuy(entry["id"]);
}

// Began arms the long press, Moved goes to drag(), and whatever else ends the touch tidies up
// below. Only a touch that ended without a drag counts as a tap; the others just close the tips.
void QuickBar::touched(Slot& slot, const Touch& touch) {
    if (touch.phase == Touch::Moved) return drag(slot, root_.toLocal(touch.point));
    if (touch.phase == Touch::Began) {
        if (slot.holds(SkillEntry)) openTipsSoon(slot.data, isCombo(slot.data) && slot.data["isOpen"] == 1);
        return;
    }
    root_.stopTimer(longPress_);
    slot.dragStart.reset();
    // The flag is cleared as it is read, so that the next touch starts without it.
    bool wasDrag = std::exchange(slot.isDragged, false);
    if (wasDrag) showPage(1 - cur_show_skill_);
    if (touch.phase == Touch::Ended && !wasDrag) released(slot);
    else if (LayerManager::isPanelOpened(kTips)) LayerManager::close(kTips);
}

void QuickBar::released(Slot& slot) {
    if (!slot.data) return offerToFill(slot.index);
    if (slot.holds(SkillEntry)) {
        if (isCombo(slot.data) && slot.data["isOpen"] == 0) return openTipsSoon(slot.data, false);
        if (!WINDOWS_APP && refusedForNoControl()) return;
        // A long press has opened the tips under the finger, so lifting it closes them and casts
        // nothing.
        if (LayerManager::isPanelOpened(kTips)) return LayerManager::close(kTips);
        MyUtil::removeBinEffectFrom(slot.node);
    }
    use(slot.index);
}

// The one timer is restarted, so only the latest press can open the tips. The skill is looked up
// when the timer fires, and without a record nothing opens.
void QuickBar::openTipsSoon(const Value& entry, bool atLeastLevelOne) {
    constexpr double kLongPress = 0.3;
    root_.stopTimer(longPress_);
    longPress_ = root_.after(kLongPress, [id = entry["id"], atLeastLevelOne] {
        Value skill = net().getSkill(id.i());
        if (!skill) return;
        if (atLeastLevelOne && skill["lv"].i() <= 0) skill.set("lv", 1);
        Value row = GameConfigManager::getSkill(id.i(), skill["lv"]);
        LayerManager::open(kTips, {{"isJpg", false}, {"skill_lv", skill["lv"]}, {"skill_id", id}, {"smallicon", row["smallicon"]}});
    });
}

void QuickBar::touchUseSkill(int prefix) {
    if (prefix <= 0) return;
    if (prefix == SKILL_CARD) {
        // The card needs a target, its own record and a passed check before anything is remembered
        // or cast.
        MainRole::AimGhost target = MainRole::getAimGhost();
        Value card = net().getSkill(SKILL_CARD);
        if (!target || !card || !SkillControl::checkCanUse(card["model"], target)) return;
    }
    // Set before the attempt, so that a refusal leaves it standing. Success clears it below,
    // except while the role still walks towards its target.
    MainRole::lastClickSkill = prefix;             // when it is refused now, automatic fighting casts it next
    if (SkillControl::manaulUseSkill(prefix)) {
        bool walksIntoRange = bool(MainRole::_followTarget);       // it casts the skill on arrival
        if (!walksIntoRange) MainRole::lastClickSkill = 0;
        MainRole::_taskTarget = {};
        MainRole::clearMoveState();
    }
    if (prefix != SKILL_JT) return;
    net().removeSlot(kKnockBackSlot);              // it is granted for one try
    refreshQuickBarIndex(kKnockBackSlot, {});
    node(kKnockBackSlot).setVisible(false);
    removeKnockBackBubble();
}

// The wheel --------------------------------------------------------------------------------------------------------

void QuickBar::setWheel(Node firstPage, Node secondPage) {
    pages_[0] = firstPage;
    pages_[1] = secondPage;
    showPage(0);
}

// A drag of (30, 40) is 50 long and goes upwards: the shown page turns to 5 degrees and the other
// to -85. Downwards the same length gives -5 and 85. Without a wheel it returns early, and the
// touch remains a tap.
void QuickBar::drag(Slot& slot, Vec2 point) {
    constexpr float kLeastDrag = 20, kUnitsPerDegree = 10;
    if (!pages_[0]) return;
    if (!slot.dragStart) slot.dragStart = point;
    Vec2 way = point - *slot.dragStart;
    float distance = std::hypot(way.x, way.y);
    if (distance <= kLeastDrag) return;

    slot.isDragged = true;
    root_.stopTimer(longPress_);
    bool upwards = way.y > 0 && way.x != 0;
    float degrees = (upwards ? distance : -distance) / kUnitsPerDegree;
    pages_[cur_show_skill_].setRotation(degrees);
    pages_[1 - cur_show_skill_].setRotation(degrees + (upwards ? -kOtherPageAngle : kOtherPageAngle)).setVisible(true);
}

// Ends a drag as well: the chosen page snaps to 0 degrees, the other goes back to 90 and is
// hidden. Page 0 belongs to img_page_1.
void QuickBar::showPage(int page) {
    constexpr int kDimmed = 90;
    cur_show_skill_ = page;
    for (int each : {0, 1}) {
        pages_[each].setRotation(each == page ? 0 : kOtherPageAngle).setVisible(each == page);
        root_.get("img_page_" + std::to_string(each + 1)).setOpacity(each == page ? 255 : kDimmed);
    }
}
