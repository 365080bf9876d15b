/*
 * Picks the recharge tables of the generation that runs, and prices a refresh of the mystery shop.
 */
#include "app/manager/config/invest.h"

#include "app/manager/config/parse.h"
#include "app/net/NetClient.h"

namespace GameConfigManager {

// A time of 0 means the older generation. Rewards and constants both ask here, so they stay a
// pair.
static bool isOlderGeneration() { return net().mContinuityNewTime == 0; }

Value getGameLeijichongzhi() { return (isOlderGeneration() ? gameLeijichongzhi : gameNewLeijichongzhi).all(); }
Value getGemeLjczConst() { return (isOlderGeneration() ? gameLjczConst : gameNewLjczConst).all(); }

Value getGameSmshopConst(const Value& refreshes) {
    // The first row whose "count" range holds the number sets the price; without a number or a
    // fitting range there is none.
    if (refreshes)
        for (const Value& row : gameSmshopConst.rows().items())
            if (inRange(row["count"].str(), refreshes.num())) return row["price"];
    return {};
}

}  // namespace GameConfigManager
