// What may still be bought: the limits stand in the shop's own rows.
#include "app/net/purchases.h"

#include "app/manager/config/GameConfigManager.h"
#include "app/net/once.h"

// True when it is the stone that opens gem holes, and its number changed: hints depend on it.
static bool keepLimits(const Value& id, const Value& today, const Value& onServer, const Value& forLife) {
    // The row is the shop's own record and not a copy, so the limits written here are what later
    // lookups of this item read.
    Value row = GameConfigManager::getShopInfoById(id);
    if (!row) return false;
    // The old number must be compared before it is overwritten below, or the two would be the same
    // every time.
    bool stoneChanged = id == "II2712001" && !row["personLimitCount"].same(today);
    row.set("personLimitCount", today);
    row.set("serverLimitCount", onServer);
    row.set("lifeCount", forLife);
    return stoneChanged;
}

SERVER_MESSAGE(S_326_XGShopListResp) {
    bool stoneChanged = false;
    // The |= still calls keepLimits after a change was found. A short-circuiting || would leave
    // the limits of the later rows unwritten.
    for (const Value& limit : msg["list"].items())
        stoneChanged |= keepLimits(limit["itemId"], limit["count"], limit["counter"], limit["type"]);
    net().dispatchEvent(EVENT_SHOP_LIMIT_REFRESH, {{"msg", msg}, {"have_strone", stoneChanged}});
}

SERVER_MESSAGE(S_327_Int3StrMsg) {                 // after a purchase
    if (result != 0) return;
    bool stoneChanged = keepLimits(msg["strValue"], msg["intValue"], msg["intValue2"], msg["intValue3"]);
    net().dispatchEvent(EVENT_SHOP_BUY_SUC, {{"msg", msg}, {"have_strone", stoneChanged}});
}

bool buyGoods(const Value& shopId, int count, const Value& bought) {
    // The answer is passed on first, and the caller's callback runs after it whatever the result
    // was, so the callback must look at "result" itself.
    return sendOnce(C_327_IntStrMsg, {{"intValue", count}, {"strValue", shopId}}, [bought](const ServerAnswer& answer) {
        net().passOn(answer);
        if (bought) bought({{"msg", answer.body}, {"result", answer.result}});
    });
}

// The auction ----------------------------------------------------------------------------------------------------

static void showOffers(Key event, const Value& msg) { net().dispatchEvent(event, {{"msg", msg}, {"result", 0}}); }
// These messages are wrapped with a result of 0, in the same {msg, result} shape that the purchase
// callback gets.
SERVER_MESSAGE(S_271_BrowseResp) { showOffers(EVENT_AUCTION_SEARCH, msg); }
SERVER_MESSAGE(S_272_BrowseResp) { showOffers(EVENT_AUCTION_MYLIST, msg); }
SERVER_MESSAGE(S_274_BrowseResp) { showOffers(EVENT_AUCTION_MYLIST, msg); }
SERVER_MESSAGE(S_275_BrowseResp) { showOffers(EVENT_AUCTION_MYLIST, msg); }
SERVER_MESSAGE(S_280_BrowseResp) { showOffers(EVENT_AUCTION_MYLIST, msg); }
