// The dots of the VIP button and window, and how the gifts of the VIP levels stand.
#include <algorithm>
#include <utility>

#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/check_parts.h"

namespace RedNodeManager {

constexpr int kClaimable = 1;

// Until the page has heard from the server, every level counts as claimable, so that the player opens it.
static std::map<int, VipManager::LevelGifts>& levelGifts(int rewardAtFirst) {
    auto& levels = VipManager::levelGifts();
    if (levels.empty())
        for (int level = 1; level <= static_cast<int>(net().vipBuyStatus.size()); ++level)
            levels[level] = {.status = net().vipBuyStatus[level], .reward_status = rewardAtFirst};
    return levels;
}

void setVipRewardStatus(int level, int state) { levelGifts(0)[level].reward_status = state; }

void setVipBuyStatus(int level, const Value& state, bool looked) {
    VipManager::LevelGifts& gifts = levelGifts(0)[level];
    if (state) gifts.status = state;
    gifts.is_look = looked;
}

int getVipRewardStatus(int level) {
    const auto& levels = VipManager::levelGifts();
    return levels.contains(level) ? levels.at(level).reward_status : 0;
}

Value getVipBuyStatus(int level) {
    const auto& levels = VipManager::levelGifts();
    return levels.contains(level) ? levels.at(level).status : net().vipBuyStatus[level];
}

bool checkMainVip() { return checkAddOrRemove("mainVip", checkVipTeQuan() || checkVipFuli()); }

void refreshVipRed() {
    checkVipFuli();
    checkVipTeQuan();
}

bool checkVipTeQuan() {
    auto awardWaits = [](int end, int award) {
        return playerValue(end) > 0 && (playerValue(award) == 0 || playerValue(award) == kClaimable);
    };
    bool red = awardWaits(attr_Vip1_EndTime, attr_Vip1AwardStauts) || awardWaits(attr_Vip2_EndTime, attr_Vip2AwardStauts) ||
               awardWaits(attr_Vip3_EndTime, attr_Vip3AwardStauts);
    return checkAddOrRemove("vipTeQuan", red);
}

// Right after the server changed the VIP values, they know better than the levels that the page heard of earlier.
bool checkVipFuli() {
    bool skipScan = std::exchange(kept().skipVipScan, false);
    return checkAddOrRemove("vipFuli", playerValue(attr_Vip_state) == 1 && (skipScan || checkVipFuliRed()));
}

bool checkVipFuliRed(int level) {
    bool any = false;
    for (const auto& [number, gifts] : levelGifts(kClaimable)) {
        if (level && number != level) continue;
        bool red = gifts.reward_status == kClaimable;
        showRed(LayerManager::getTargetNode("Panel_vip_base", List{"layer", "fuli", "lay_btnlist", number}), red);
        any |= red;
    }
    return any;
}

// When they are asked again --------------------------------------------------------------------------------------

static const std::vector<Key> kVipValues{attr_Vip1_EndTime,    attr_Vip2_EndTime,    attr_Vip3_EndTime,   attr_Vip_state,
                                         attr_Vip1AwardStauts, attr_Vip2AwardStauts, attr_Vip3AwardStauts};

static void trustNewValues(const Value& event) {
    const Value changes = event["msg"];
    if (std::ranges::any_of(kVipValues, [&](Key key) { return changes.has(key); })) kept().skipVipScan = true;
}

static const Hearings hearings{
    {EVENT_ATTRIBUTE_CHANGE, trustNewValues},
};
static const Watches watches{
    {.check = checkMainVip, .values = kVipValues, .events = {EVENT_LOGIN_INIT_RESP}},
    {.check = refreshVipRed, .values = kVipValues, .windows = {"Panel_vip_base"}},
};

}  // namespace RedNodeManager
