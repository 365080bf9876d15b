/*
 * Picks equipment from the bag that the player's settings allow to be recycled and sends it to the
 * server in one request. Items on their way are remembered by their realId until the answer comes,
 * so repeated checks do not send them twice. It also keeps the server's notices about recycled
 * equipment and announces them.
 */
#include "app/net/NetClient.h"

#include <set>
#include <string>

#include "app/UserConfig.h"
#include "app/const/ItemConst.h"
#include "app/const/item_types.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/net/once.h"
#include "app/net/state/disposal.h"

using namespace ItemConst;

constexpr int kNearlyFull = 4;                     // free slots
static std::set<std::string> beingRecycled;        // by themselves: until the server has answered

// "IsRecycle" n takes role equipment up to level 5n, "IsRecycleMonster" n that of fierce beasts up to n + 2.
static bool toRecycle(const Value& item, int role, int beast) {
    Value row = GameConfigManager::getItemInfo(item["id"]);
    if (!checkEquipCanRecycle(row) || row["type"] != EquipType::kRole || !row["level"]) return false;
    int place = row["place"].i();
    int level = row["level"].i();
    // Places from HUNDUN to TAOWU follow the beast setting alone: with 3, levels up to 5 go.
    // Anything better than what is worn stays.
    if (place >= HUNDUN && place <= TAOWU) return beast > 0 && level <= beast + 2 && !net().isBatterthanWear(item["id"], true);
    // With a role setting of 4, level 20 still goes and level 21 stays. Places beyond SHOES are
    // kept.
    if (role <= 0 || place > SHOES || level > role * 5) return false;
    return !net().isBatterthanShenQiWear(item["id"]) && !net().isBatterthanWear(item["id"], true);
}

static void recycle(const Value& items) {
    sendOnce(C_1234_Recycle, {{"list", items}}, [items](const ServerAnswer& answer) {
        // The ids are released whatever the result, so an item that was refused can be chosen
        // again.
        for (const Value& item : items.items()) beingRecycled.erase(item["strValue"].str());
        net().passOn(answer);
    });
}

void RecycleState::checkRecycleEquip() const {
    int role = UserConfig::getConf("IsRecycle").i();
    int beast = UserConfig::getConf("IsRecycleMonster").i();
    if ((role <= 0 && beast <= 0) || net().getLeftBagNum() > kNearlyFull) return;
    // Must come before the bag is searched, or items of a request that is no longer awaited would
    // stay blocked.
    if (!awaitedNumber(C_1234_Recycle)) beingRecycled.clear();     // the answer was lost with the line
    Value taken = List{};
    // The insert comes last in the condition, so only items that are really to go are marked, and
    // one already marked is passed over.
    for (const auto& [slot, item] : net().getBagItemInfo().fields())
        if (toRecycle(item, role, beast) && beingRecycled.insert(item["realId"].str()).second)
            taken.push({{"strValue", item["realId"]}, {"intValue", packgeIndex}, {"intValue2", item["currentIndexY"]}});
    if (!taken.empty()) recycle(taken);
}

void RecycleState::onRefreshRecycleInfo(const Value& notice) const {
    const Value& kind = notice["strValue"];
    recycleInfo.set(kind, {{"count", notice["intValue"]}, {"playerName", notice["strValue2"]}});
    net().dispatchEvent(EVENT_RECYCLE_EQUIP, {{"id", kind}});
}

SERVER_MESSAGE(S_2023_IntStr2Msg) { net().onRefreshRecycleInfo(msg); }
