/*
 * Looks after the player's figure in a fight: it heals by drug, escapes by scroll, warns of
 * danger, walks on to new enemies and starts hanging up. init ties these parts to game events, and
 * one State holds the timer, deadlines and route they share. An injury first sees to the drug
 * timer, then tries an escape, then shows the warnings. Walking takes points from the map's list
 * until it is used up, and an enemy seen on the way can end the walk. Nothing reacts to events
 * until init has run; dispose stops the timer and the listening.
 */
#include "app/control/AIManager.h"

#include <algorithm>
#include <vector>

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/const/privileges.h"
#include "app/control/main_role/MainRole.h"
#include "app/geometry.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/shop.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/current_map.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"
#include "engine/scheduler.h"
#include "native/world/avatars.h"

using namespace Const;

namespace AIManager {

namespace {

struct State {
    EventProxy events;
    OwnedTimer drugTimer;
    std::vector<std::string> drugs;                // item ids, in the order of their use
    std::vector<Tile> hangupPoints;                // those still to visit
    double hangTime = 0;
    double buyingUntil = 0;                        // this and the rest by the local clock, ms
    double lastHomeEscape = 0, lastRandomEscape = 0, lastLowDefense = 0;
};

State& state() {
    static auto& current = *new State;             // never deleted: it holds a timer
    return current;
}

int setting(std::string_view key) { return UserConfig::getConf(key).i(); }
bool escapesHome() { return UserConfig::getConf("FlyItem") == LangConst("back_item"); }

// From 0 to 100, not 0 to 1: 450 of 1500 gives 30. Without a known maximum the result is 0, which
// avoids the division.
double lifePercent() {
    double most = MainRole::getAttr(net_maxhp).num();
    return most > 0 ? MainRole::getAttr(net_hp).num() * 100 / most : 0;
}

}  // namespace

// Drugs ------------------------------------------------------------------------------------------------------------

static const std::vector<std::string>& drugs() {
    if (state().drugs.empty()) state().drugs = util::split(GameConfigManager::getGlobalPars("hpItem0").str(), ";");
    return state().drugs;
}

// One purchase at a time. One that the purse does not allow is never answered, so the waiting has an end.
static void buyDrugs() {
    constexpr double kPatience = 10000;            // ms
    if (game::getTime() < state().buyingUntil) return;
    for (const std::string& drug : drugs()) {
        Value goods = GameConfigManager::getGoodsCfgByItemId(drug);
        // A drug without a shop entry, or one sold only from a later day of the server, is passed
        // over: with buyDay 3 it is skipped on day 2. The first one left is ordered and the loop
        // ends.
        if (!goods || game::getSvrOpenDay() < goods["buyDay"].i()) continue;
        state().buyingUntil = game::getTime() + kPatience;
        // A success clears the deadline, so the next shortage can buy at once instead of after ten
        // seconds.
        Value answered = [] { state().buyingUntil = 0; };
        return net().dispatchEvent(EVENT_QUICK_BUY, {{"itemId", drug}, {"count", goods["maxBuyCount"]}, {"onBuySuc", answered}});
    }
}

static void drink() {
    // Reaching the limit ends the timer from within its own tick; the next injury starts it again
    // through checkAutoUseDrug. At a limit of 60, life of 60 percent stops it and 59 goes on.
    if (!MainRole::hasAvatar() || MainRole::isDead() || lifePercent() >= setting("AutoDrugHp")) {
        state().drugTimer = {};
        return;
    }
    bool anyHeld = false;
    for (const std::string& drug : drugs()) {
        if (net().getItemCountById({}, drug) <= 0) continue;
        // Noted before the check for use, so drugs that are held but cannot be used right now do
        // not set off a purchase.
        anyHeld = true;
        if (net().checkCanUseItem(drug)) return net().sendUseItemById(drug);
    }
    if (!anyHeld && setting("AutoBuyDrug") == 1) buyDrugs();
}

void checkAutoUseDrug() {
    if (!MainRole::hasAvatar()) return;
    // This runs on injuries, so a timer already running is left alone; replacing it would start
    // the interval over, and frequent hits could keep it from firing.
    if (setting("IsAutoDrugHp") != 1) state().drugTimer = {};
    else if (!state().drugTimer) state().drugTimer = Scheduler::every(1, [](double) { drink(); });
}

// Warnings ---------------------------------------------------------------------------------------------------------

void showDangerHp() {
    if (!MainRole::hasAvatar()) return;
    if (LayerManager::callPanel("minimap", "isInSafe")) return LayerManager::close("Panel_danger");
    double life = lifePercent();
    // Life of 0 is death or a maximum not yet known, neither of which calls for a warning.
    if (life <= 0 || life > G_DANGER_HP) return;
    if (setting("ShowDanger") == 1) LayerManager::open("Panel_danger");
    checkOpenTips();
    checkOpenLowDefense();
}

void checkOpenTips(int upToLevel) {
    if (net().mLevel > upToLevel || net().isFuBen || PromptManager::checkNoPromptByType(RECOVER_HP_TIP)) return;
    if (!LayerManager::isPanelOpened("Panel_recover_tips")) LayerManager::open("Panel_recover_tips");
}

void checkOpenLowDefense() {
    constexpr double kRest = 30000;                // ms
    // The rest runs from the last time the panel was opened, as the moment is stored only then; a
    // check that fails further down does not use it up.
    if (PromptManager::checkNoPromptByType(TIPS_DEFENSE_LOW) || game::getTime() - state().lastLowDefense <= kRest) return;
    Avatar enemy = CCGhostManager::getPixesAvatarByID(MainRole::_aimGhostID);
    if (!enemy || GameConfigManager::getMonster(enemy.NetAttr(net_template_id))["remind"] != 1) return;
    if (LayerManager::isPanelOpened("Panel_low_power")) return;
    LayerManager::open("Panel_low_defense");
    state().lastLowDefense = game::getTime();
}

// Escapes ----------------------------------------------------------------------------------------------------------

// Why the scroll stays in the bag, told to the player when asked for.
static bool mayUse(const char* scroll, const MainRole::Permission& way, bool showRefusal) {
    BagState::Answer use = net().checkCanUseItem(scroll);
    if (way.can && use) return true;
    if (showRefusal) net().showErrTxt(way.can ? use.why : way.why);
    return false;
}

bool transferByRandom(bool showRefusal) {
    if (!mayUse(ItemConst::RandomItemId, MainRole::canFly(), showRefusal)) return false;
    // What to resume is read before stopMoveAndFight and stored after it, so nothing the stop
    // resets can spoil it. Fighting wins over a walk under way; with neither, next stays empty and
    // replaces the old target.
    Value next;
    if (MainRole::_autoFight) next = "autofight";
    else if (MainRole::isAutoMoving && MainRole::_autoMoveMapId && MainRole::_autoMoveX != -1)
        next = List{"goto", MainRole::_autoMoveMapId, MainRole::_autoMoveX, MainRole::_autoMoveY};
    MainRole::stopMoveAndFight();
    MainRole::_taskTarget = next;
    net().sendUseItemById(ItemConst::RandomItemId);
    return true;
}

bool transfer2Home(bool showRefusal) {
    constexpr int kByHomeScroll = 2;
    if (!mayUse(ItemConst::GoHomeItemId, MainRole::mapCanFlyOut(), showRefusal)) return false;
    MainRole::stopMoveAndFight();
    net().sendUseItemById(ItemConst::GoHomeItemId);
    net().dispatchEvent(EVENT_BREAK_HANGUP_TYPE, {{"type", kByHomeScroll}});
    return true;
}

static void escapeIfWanted() {
    constexpr double kHomeRest = 3000, kRandomRest = 5000;     // ms
    constexpr int kHintUpToLevel = 999;
    if (!MainRole::_autoFight || setting("IsAutoFlyHp") != 1 || lifePercent() >= setting("AutoFlyHp") || net().isKuaFu()) return;
    double now = game::getTime();
    if (escapesHome()) {
        if (now - state().lastHomeEscape <= kHomeRest) return;
        // Stored before the attempt, so a refused scroll has to wait as well and a burst of
        // injuries does not try it each time. The refusal stays silent because the player did not
        // ask.
        state().lastHomeEscape = now;
        transfer2Home(false);
        checkOpenTips(kHintUpToLevel);
    } else if (now - state().lastRandomEscape > kRandomRest) {
        state().lastRandomEscape = now;
        transferByRandom(false);
    }
}

static void onInjury() {
    checkAutoUseDrug();
    escapeIfWanted();
    showDangerHp();
}

// Looking for enemies ----------------------------------------------------------------------------------------------

static Value hangupPointsOfMap() { return currentMap()["hangupPoints"]; }

static void beginRound() {
    state().hangupPoints.clear();
    for (const Value& point : hangupPointsOfMap().items()) state().hangupPoints.push_back({point["x"].i(), point["y"].i()});
}

// Hands out the nearest point and strikes it off at once, reached or not, so the figure moves
// round the map instead of returning to the same place. Of points at squared distances 25 and 9,
// the one at 9 goes first. Empty if the map has no points or the nearest is about 1000 tiles away
// or more.
std::optional<Tile> getNextHangupPos() {
    constexpr double kTooFar = 999999;             // tiles, squared
    std::vector<Tile>& points = state().hangupPoints;
    if (points.empty()) beginRound();
    auto distance = [](Tile point) { return game::getDistanceSquared(MainRole::mX, MainRole::mY, point.x, point.y); };
    auto nearest = std::ranges::min_element(points, {}, distance);
    if (nearest == points.end() || distance(*nearest) >= kTooFar) return {};
    Tile point = *nearest;
    points.erase(nearest);
    return point;
}

static void fightOnAt(std::optional<Tile> place) {
    if (!place || place->x == MainRole::mX || place->y == MainRole::mY) return;
    MainRole::startAutoMove({.mapId = net().mCurMapId, .x = place->x, .y = place->y, .flag = move_to_pos, .taskTarget = "autofight"});
}

static void tellOfWholeMapOnce() {
    if (setting("guideAllMaphangup") != 0 || game::getTime() <= MainRole::startStandTime) return;
    GuideManager::showArrowById("allmapguajiSet1");
    UserConfig::setConf("guideAllMaphangup", 1);
    UserConfig::save();
}

void doRandomWalk() {
    constexpr Set<std::string_view, 9> kStaysPut{"m10101", "m80101", "m80102", "m80103", "m80104", "m80801", "m80401", "m82501", "m82601"};
    if (kStaysPut.has(net().mCurMapId)) return;
    MainRole::updateAttr();
    bool privileged = net().checkVipLevel(Privilege::kByCard, Privilege::kDiamondCard);
    // The map's own points come first, with or without the card. Only a map without them leads to
    // a random walk, for card holders who chose it or under notControl; other card holders may get
    // the hint instead.
    if (!hangupPointsOfMap().empty()) fightOnAt(getNextHangupPos());
    else if ((privileged && setting("AllMapFight") == 1) || MainRole::notControl) fightOnAt(MainRole::getRandomMovePos());
    else if (privileged && !net().isFuBen) tellOfWholeMapOnce();
}

// The way to the next point ends at the first enemy that comes into sight.
static void onEnemySeen(const CCNetGhost& seen) {
    if (!seen || !MainRole::_autoFight || !MainRole::isMoving() || MainRole::_autoPickItem || MainRole::_aimGhostID) return;
    bool livingMonster = seen.NetAttr(net_type) == GHOST_MONSTER && !seen.NetAttr(net_dead);
    // Normally just living monsters count; under notControl other ghosts pass too, but the
    // relation checked next still has to be that of an enemy.
    if (!livingMonster && !MainRole::notControl) return;
    if (seen.NetAttr(net_pk_relation) != PK_ENEMY || seen.NetAttr(net_bemonster)) return;
    MainRole::stopAutoMove();
    CCGhostManager::selectSomeOne(seen.NetAttr(net_id));
}

// Hosting ----------------------------------------------------------------------------------------------------------

static Value guajiSetting() {
    // Drugs and escapes that are switched off go out as 0, whereas tunshiLv uses 10000 for off.
    // The recycling choices are converted: 3 for equipment becomes 15, and 1 for beasts becomes 3,
    // while 0 stays 0.
    constexpr int kNeverDevours = 10000, kGradesPerChoice = 5, kBeastChoiceOffset = 2;
    int beasts = setting("IsRecycleMonster");
    return {{"useYaoshui", setting("IsAutoDrugHp") == 1 ? setting("AutoDrugHp") : 0},
            {"useChuansong", setting("IsAutoFlyHp") == 1 ? setting("AutoFlyHp") : 0},
            {"goHome", escapesHome() ? 1 : 0},
            {"autoBuyhp", setting("AutoBuyDrug")},
            {"heroGo", setting("AutoCallPet")},
            {"allMap", setting("AllMapFight")},
            {"tunshiLv", G_IsAutoUseCard == 1 ? setting("AutoUseCard") : kNeverDevours},
            {"equip", G_AutoPickEquip},
            {"lvItem", G_AutoPickLevelDan},
            {"gold", G_AutoPickGlod},
            {"xianLi", G_AutoPickXianLi},
            {"caiLiao", G_IsAutoPickCaiLiao},
            {"xiongShou", G_IsAutoPickXiongShou},
            {"recoveryEquip", setting("IsRecycle") * kGradesPerChoice},
            {"recoveryXiongShou", beasts > 0 ? beasts + kBeastChoiceOffset : 0},
            {"skills", GameConfigManager::getGlobalPars("autoPlaySkill" + numberText(MainRole::getAttr(net_job).num())).str()}};
}

void startHangUp(const Value& mapId) {
    if (mapId != net().mCurMapId) return MyUtil::clickTaskAction(List{"hangup", mapId});  // the main role asks again when it is there
    // Fighting starts only after the server has answered with result 0; any other result changes
    // nothing here. The hang time is read when the answer comes, so a value set in between counts.
    net().sendPacketCallBack(C_49_GuajiSetting, guajiSetting(), [](const Value&, int result) {
        if (result != 0) return;
        MainRole::startAutoFight();
        LayerManager::open("Panel_hangup_lock", {{"maxTime", getHangTime()}});
    });
}

void setHangTime(double left) { state().hangTime = left; }
double getHangTime() { return state().hangTime; }

// Life cycle -------------------------------------------------------------------------------------------------------

void init() {
    // Ends the old timer and listeners first, so a second init does not answer each event twice;
    // the fresh State then drops old points and deadlines too.
    dispose();
    state() = {};
    state().events.addEventListener(EVENT_NOTIFY_SELF_INJURY, [](const Value&) { onInjury(); });
    state().events.addEventListener(EVENT_ADD_ATTACKER, [](const Value& event) { onEnemySeen(CCNetGhost(event["par"])); });
    state().events.addEventListener(EVENT_SELF_RELIVE, [](const Value&) { checkAutoUseDrug(); });
    state().events.addEventListener(EVENT_SERVER_INIT_OVER, [](const Value&) { checkAutoUseDrug(); });
    state().events.addEventListener(EVENT_MAP_ENTER, [](const Value&) { beginRound(); });
}

void dispose() {
    state().drugTimer = {};
    state().events.removeAllEventListeners();
}

}  // namespace AIManager
