// The recharge state: read whole from 3006, and kept current by the notices of purchases (3005).
#include <map>

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/config/recharge.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/net/NetClient.h"

using namespace Const;
using namespace GameConfigManager;

namespace VipManager {
namespace {

constexpr int kDiamondGoods = 1;                   // a "goodsType"
constexpr int kNoticePlace = 7;
constexpr double kMonthCardSeconds = 30 * 86400;

struct State {
    std::map<int, Value> lists;                    // by type
    std::map<int, int> buyCounts;                  // by gift
    std::map<int, LevelGifts> levelGifts;
    // The count of ended connections at the moment the payment began. Comparing it with the
    // present count tells whether the line broke since.
    std::map<int, int> orderedOver;                // goods -> net().connectionsEnded
    bool silent = false, showXfys = false;
    EventProxy events;
};
State state;

// Creates an empty list for a type that has none, so callers can push into the result or walk
// through it without a test. It is a reference into the state, and a push changes the state
// itself.
Value& listOf(int type) {
    Value& list = state.lists[type];
    if (!list) list = Value::list();
    return list;
}

// Both sides are compared as text, so the number 201 finds a card stored as "201". Callers change
// the state through the entry they get, which therefore has to share its contents with the one in
// the list. Nothing is returned when no entry fits.
Value entryOf(int type, Key field, const Value& id) {
    for (const Value& entry : listOf(type).items())
        if (entry[field].str() == id.str()) return entry;
    return {};
}

// A month card bought now ends 2592000 seconds from the server's present time.
double endOfNewCard(int card) { return card == kPermanentCard ? kNeverEnds : net().getServerTimeSecond() + kMonthCardSeconds; }

void takeState(const Value& event) {
    if (event["result"].i() != 0) return;
    const Value msg = event["msg"];
    // The whole map is replaced, so a type that is not named here begins empty again. A failed
    // answer has left above and keeps the old lists.
    state.lists = {{recharge_mrlb, msg["everydayGift"]},  {recharge_mzlb, msg["everyweekGift"]},  {recharge_mylb, msg["everymonthGift"]},
                   {recharge_jrtj, msg["recommendGift"]}, {recharge_xflb, msg["openServerGift"]}, {recharge_cz, msg["firstCz"]},
                   {recharge_zszs, msg["cardMap"]}};
    state.buyCounts.clear();
    // Runs over the pack types by number, which needs them to be consecutive from recharge_mrlb to
    // recharge_xflb.
    for (int type = recharge_mrlb; type <= recharge_xflb; ++type)
        for (const Value& entry : listOf(type).items()) state.buyCounts[entry["intValue"].i()] = entry["intValue2"].i();

    if (!state.silent) net().dispatchEvent(EVENT_RECHARGE_OPEN);
    RedNodeManager::checkVipRed();
    // Silence holds for one answer only; the next 3006 raises EVENT_RECHARGE_OPEN again unless it
    // too was asked for silently.
    state.silent = false;
    net().dispatchEvent(EVENT_JINRITUIJIAN_SCLB_RECHARGE_CHANGE);
}

// Purchases ------------------------------------------------------------------------------------------------------

void takeGrowthFund() {
    // The purchase is recorded before the event and the red dots, since both lead to code that may
    // read it.
    net().setGrowthFund(1);
    setVipCzjjData(recharge_czjj, Activity_CZJJ, 1);
    net().dispatchEvent(EVENT_CHENGZHANGJIJIN_TOUZI);
    RedNodeManager::checkVipRed();
}

void takeCard(int card) {
    setVipCardData(recharge_zszs, card, 0);
    // The line above has made sure of a record. A new one already has its end and runs; an old one
    // that ran out gets a fresh end here, and one still running keeps its own.
    if (!isCardRunning(card)) getCardData(card).set("intValue2", endOfNewCard(card));
    net().dispatchEvent(EVENT_VIP_CARD_CHANGE);
    RedNodeManager::checkVipRed();
}

void takeEventGoods(Key change) {
    net().dispatchEvent(EVENT_TYHD_UPDATE_RED);
    net().dispatchEvent(change);
}

void countPurchase(const Value& goods, const Value& gift) {
    const int type = gift ? gift["type"].i() : recharge_cz;
    if (type == recharge_cz) {
        // Goods without a gift are entered by their id alone, which is what getRechargeState()
        // looks for to call the bonus used.
        listOf(type).push({{"intValue", goods["id"]}});
    } else {
        // A gift without an entry reads as 0 and becomes 1; one bought twice becomes 3.
        const int times = entryOf(type, "intValue", gift["id"])["intValue2"].i() + 1;
        if (Value entry = entryOf(type, "intValue", gift["id"])) entry.set("intValue2", times);
        else listOf(type).push({{"intValue", gift["id"]}, {"intValue2", times}});
        // The count is kept twice and must stay equal: getGiftHasBuyCount() reads this map,
        // getGameGiftCount() the list.
        state.buyCounts[gift["id"].i()] = times;
    }
    RedNodeManager::checkVipRed();
    net().dispatchEvent(EVENT_RECHARGE_OPEN);
    net().dispatchEvent(EVENT_JINRITUIJIAN_SCLB_RECHARGE_CHANGE);
}

void takePurchase(const Value& event) {
    if (event["result"].i() != 0) return;
    // Raised before the goods are looked up, so listeners hear of a purchase even when its row is
    // unknown here.
    net().dispatchEvent(EVENT_RECHARGE_SUCCESS);
    const int giftId = event["msg"]["intValue2"].i();
    const Value goods = getGameRechargeById(event["msg"]["intValue"].i());
    const Value gift = giftId ? getGameGiftById(giftId) : Value();
    // The notice settles the order, and sellOnce() no longer asks about these goods.
    dropOrder(goods["id"]);
    if (!goods || (giftId && !gift)) return;
    // A pack with a price of 0 is taken without the message; diamonds and paid packs show it.
    if (!gift || gift["price"].num() != 0) net().showErrTxt(LangConst("txt_hd_sclb3"), List{kNoticePlace});

    // The row's "goodId" decides, not its "id". Whatever has no case of its own is counted as a
    // pack or as diamonds.
    switch (const int goodId = goods["goodId"].i()) {
        case kGrowthFund: return takeGrowthFund();
        case kMonthCard:
        case kPermanentCard: return takeCard(goodId);
        case 401:
        case 404: return takeEventGoods(EVENT_RECHARGE_ZCSZ_CHANGE);
        case 405:
        case 406:
        case 407: return takeEventGoods(EVENT_RECHARGE_XBFZG_CHANGE);      // the treasure hunt's talismans
        case 901:
        case 902:
        case 903:
        case 904:
        case 905:
        case 906: return net().dispatchEvent(EVENT_RECHARGE_CZTH_CHANGE);
        case 415: return;                              // its event hears of it by a message of its own
        default: return countPurchase(goods, gift);
    }
}

}  // namespace

void init() {
    // The listeners go first, because the next line replaces the proxy that holds them together
    // with the rest of the state.
    dispose();
    state = {};
    state.events.addEventListener(S_3006_OpenRechargeResp, takeState).addEventListener(S_3005_Int2IdMsg, takePurchase);
}

void dispose() { state.events.removeAllEventListeners(); }

void initVipData(bool silent) {
    if (silent) state.levelGifts.clear();
    initGameGift();
    // Set before the request, as takeState() reads it when the answer comes. Until then the old
    // lists stay in use.
    state.silent = silent;
    net().sendPbMsg(C_3006_NULL);
}

void noteOrder(const Value& goodsId) { state.orderedOver[goodsId.i()] = net().connectionsEnded; }
void dropOrder(const Value& goodsId) { state.orderedOver.erase(goodsId.i()); }

// An order noted when 3 connections had ended is in no doubt while the count is 3, and may be paid
// once it is 4. Goods without a noted order answer false.
bool mayBePaid(const Value& goodsId) {
    const auto order = state.orderedOver.find(goodsId.i());
    return order != state.orderedOver.end() && order->second != net().connectionsEnded;
}

// Packs and diamonds ---------------------------------------------------------------------------------------------

Value getVipData(int type) { return listOf(type); }

int getGiftHasBuyCount(const Value& gift) {
    const auto found = state.buyCounts.find(gift.i());
    return found == state.buyCounts.end() ? 0 : found->second;
}

int getGameGiftCount(int type) {
    int count = 0;
    for (const Value& gift : getGameGift(type).items())
        if (gift["price"].num() != 0) count += entryOf(type, "intValue", gift["id"])["intValue2"].i();
    return count;
}

bool getRechargeState(const Value& goodsId) { return bool(entryOf(recharge_cz, "intValue", goodsId)); }

int getRechargeCount() {
    int count = 0;
    // Only rows with a "multiple" above 1 have a bonus to use up; each such row adds 1 once it was
    // bought.
    for (const Value& goods : getGameRecharge(kDiamondGoods).items()) count += goods["multiple"].num() > 1 && getRechargeState(goods["id"]);
    return count;
}

// Cards and the growth fund --------------------------------------------------------------------------------------

Value getCardData(int card) { return entryOf(recharge_zszs, "strValue", card); }

bool isCardRunning(int card) {
    const Value end = getCardData(card)["intValue2"];
    // The endless card needs its own test, since -1 is below any server time. A card without a
    // record has an end of 0 and does not run.
    return end == kNeverEnds || end.num() > net().getServerTimeSecond();
}

bool checkHaveCard() { return isCardRunning(kMonthCard) || isCardRunning(kPermanentCard); }

void setVipCardData(int type, int card, int status) {
    if (type != recharge_zszs) return;
    // A known card changes only its claim status and keeps its end; only a new record gets an end
    // here.
    if (Value record = getCardData(card)) record.set("intValue", status);
    else listOf(type).push({{"intValue", status}, {"intValue2", endOfNewCard(card)}, {"strValue", std::to_string(card)}});
}

void setVipCzjjData(int type, const Value& activity, int status) {
    if (type != recharge_czjj) return;
    if (Value entry = entryOf(type, "id", activity)) entry.set("status", status);
    else listOf(type).push({{"id", activity}, {"status", status}});
}

std::map<int, LevelGifts>& levelGifts() { return state.levelGifts; }

void setShowXfysFlag(bool show) { state.showXfys = show; }
bool getShowXfysFlag() { return state.showXfys; }

}  // namespace VipManager
