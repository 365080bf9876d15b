// The dots of bounties, of the tabs of the welfare bosses and of their sweep.
#include "app/const/system_ids.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/map_conditions.h"
#include "app/server_days.h"

namespace RedNodeManager {

namespace {

// One row per tab, and a tab has to meet all that its row asks. A system or function left at
// nullptr asks nothing.
struct BossTab {
    int group = 0;                                 // 0: none
    int level = 0;                                 // of the player
    const char* system = nullptr;
    bool (*only)() = nullptr;
};

bool eventRuns() { return ActiveManager::activeIsOpen("hd027"); }

constexpr int kTabs = 23, kUnlimitedTab = 21, kConstellationTab = 23;
// clang-format off
constexpr BossTab kBossTabs[kTabs]{
    {4, 1}, {5, 1}, {6, 1}, {7, 1},
    {7, 1, nullptr, [] { return false; }},         // 5 shares the bosses of 4, which has the dot
    {8, 200}, {9, 200}, {10, 200},
    {11, 300, nullptr, eventRuns},
    {0, 300, nullptr, eventRuns},
    {12, 200, SystemId::kMagicTreasure},
    {2, 400}, {13, 600}, {14, 600}, {14, 600}, {15, 600},
    {17, 600, SystemId::kRebirth},
    {20, 600, SystemId::kFlyingSword, [] { return net().checkFeiJianActiveNums(1); }},
    {21, 300, SystemId::kBeasts, [] { return net().checkYiShouActiveNums(1); }},
    {23, 600, SystemId::kHolyCasting},
    {24, 800, SystemId::kReincarnation},
    {25, 800, SystemId::kReincarnation},
    {26, 600, SystemId::kConstellation},
};
// clang-format on

// The unlimited tab needs no count, and the server sends that of the constellation tab in its place.
bool hasEntriesLeft(int tab) {
    if (tab == kUnlimitedTab) return true;
    // Tab 23 therefore reads the count under 21; the other tabs read their own. No count at all is
    // taken as entries left, while a count of 0 is not.
    Value left = net().mFuLiBossLeftNum[tab == kConstellationTab ? kUnlimitedTab : tab];
    return !left || left.num() > 0;
}

// One boss whose map can be entered is enough. A group without bosses gives false.
bool canReachABoss(int group) {
    for (const Value& boss : getAllTJBossInfoBytype(group).items())
        if (MyUtil::getMapJoinConditions(boss["mapId"]).met) return true;
    return false;
}

}  // namespace

bool hasSweepBuff() { return BuffManager::checkBuffByTemplateId(net().mId, Buff_alphaGo); }

void checkXuanShang() { drawOnTopBar("mainXS", isOpenById(SystemId::kBounty) && net().isBossRedPoint); }

// Tabs count from 1 and the rows from 0, hence the - 1. Tab 10 has group 0 and is left out; tabs 4
// and 5 both give 7.
Value getFuliBossGroup() {
    Record groups;
    for (int tab = 1; tab <= kTabs; ++tab)
        if (int group = kBossTabs[tab - 1].group) groups.set(tab, group);
    return groups;
}

bool checkFuLiBossRed(int tab, bool needsBuff) {
    // The range has to be tested before the row is read, as the tab comes from the caller. The
    // buff matters only to callers that ask for it.
    if (tab < 1 || tab > kTabs || (needsBuff && !hasSweepBuff())) return false;
    const BossTab& row = kBossTabs[tab - 1];
    if (!row.group || (row.system && !isOpenById(row.system)) || (row.only && !row.only())) return false;
    // The constellation tab has an opening day of its own; the others find theirs by their number
    // under "jzbossTab2".
    int day = tab == kConstellationTab ? dayIn("xingxiutianshu") : dayIn("jzbossTab2", tab);
    // The walk over the bosses comes last, so it is spared when the day, the level or the entries
    // already refuse.
    return game::getSvrOpenDay() >= day && net().mLevel >= row.level && hasEntriesLeft(tab) && canReachABoss(row.group);
}

// The first tab of the group decides. For group 7 that is tab 4, not tab 5, whose row always
// refuses; for group 14 it is tab 14. The sweep buff is required here.
bool checkSaoDangFuLiBossRed(int group) {
    for (int tab = 1; tab <= kTabs; ++tab)
        if (kBossTabs[tab - 1].group == group) return checkFuLiBossRed(tab, true);
    return false;
}

// After the first red group the others are not asked. While the sweep is closed red stays false,
// and both dots are still drawn with that.
bool checkHangUp() {
    bool red = false;
    if (isOpenById(SystemId::kSweep))
        for (const Value& sweep : getGameSaoDangCfg().items())
            for (const Value& group : sweep["groupIds"].items()) red = red || checkSaoDangFuLiBossRed(group.i());
    return drawAll({"mainHangUp", "saodang"}, red);
}

// When they are asked again --------------------------------------------------------------------------------------

static const Watches watches{
    {.check = checkXuanShang, .hints = {"xuanshang"}, .events = {EVENT_REDPOINT_STATE}},
    {.check = checkHangUp, .windows = {"Panel_saodang"}},
};

}  // namespace RedNodeManager
