// What is missing becomes an offer: help pages, a full bag, a recharge, a purchase in passing.
#include <algorithm>

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/editions.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/guide.h"
#include "app/manager/config/items.h"
#include "app/manager/config/shop.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/prompts/parts.h"
#include "app/myutil/recharge.h"
#include "app/net/NetClient.h"
#include "app/net/once.h"
#include "app/net/purchases.h"
#include "app/ui/widgets/Com_prompt.h"
#include "app/util.h"

namespace PromptManager {

using ItemConst::packgeIndex;

// Recharge -------------------------------------------------------------------------------------------------------

static void showRechargeGifts() {
    if (ActiveManager::activeIsOpen(Const::Activity_First)) LayerManager::open("Panel_firstrecharge", {}, false, true);
    else LayerManager::open("Panel_firstrecharge_fljl");
}

// A plain alert that leads to the recharge panel serves a dead character, or one for whom no
// recharge gift is left. Otherwise the three-button prompt also offers the gifts, and
// showRechargeGifts() then picks the panel by the same Activity_First test that picks the text
// here.
static void offerRecharge() {
    const bool firstGift = ActiveManager::activeIsOpen(Const::Activity_First);
    const bool anyGift = firstGift || !ActiveManager::checkRechageFljl();
    if (!anyGift || MainRole::isDead()) {
        Com_prompt::alert(scene::root(), LangConst("recharge"), MyUtil::showRechargePanel);
        return;
    }
    showPrompt(firstGift ? LangConst("recharge2") : LangConst("recharge3"), MyUtil::showRechargePanel, showRechargeGifts,
               {{"okTitle", "充值"}, {"cancelTitle", "查看活动"}, {"buttonNum", 3}});
}

void showHelp(const Value& deficiency) {
    auto words = util::split(deficiency.str(), ",");
    if (words[0] == "help" && words.size() > 1) {
        Value entry = GameConfigManager::getGameHelpCfg(GameConfigManager::plainItemId(words[1]));     // some are for an item
        // Both bounds belong to the range: a page for levels 10 to 20 opens at 10 and at 20, but
        // not at 21. Outside it, or without an entry, nothing happens and nothing is said.
        if (entry && entry["minLv"].i() <= net().mLevel && net().mLevel <= entry["maxLv"].i()) LayerManager::open("Panel_help", entry);
    } else if (words[0] == "bagfull") {
        checkPromptBagFull();
    } else if (words[0] == "recharge" && !game::isForbiddenRecharge()) {
        offerRecharge();
    }
}

// The bag --------------------------------------------------------------------------------------------------------

void checkPromptBagFull() {
    if (!net().isBagFull()) return;
    // The recycling has to be started before the next line looks for its awaited answer. In the
    // other order the panel would open although room is about to be made.
    net().checkRecycleEquip();
    if (awaitedNumber(C_1234_Recycle)) return;     // there will be room
    if (!checkNoPromptByType(Const::BAG_FULL)) LayerManager::open("Panel_bag_full");
}

static bool touchesBag(const Value& change) {
    // The containers are folded into one "or": for "changeList" an entry counts when either
    // "currentIndexX" or "indexX" is the bag, so a move is noticed whichever of the two fields
    // names it.
    auto any = [&](Key list, auto&&... containers) {
        for (const Value& entry : change[list].items())
            if (((entry[containers] == packgeIndex) || ...)) return true;
        return false;
    };
    return any("removeList", Key("intValue")) || any("addList", Key("currentIndexX")) ||
           any("changeList", Key("currentIndexX"), Key("indexX"));
}

void checkDoubleRechargePromt(const Value& bagChange) {
    for (const Value& place : bagChange["removeList"].items()) {
        // A removal tells only the container and the slot, so the item id is looked up there. That
        // works only while net() still knows the item at that place, hence before the change is
        // applied.
        if (net().getItemInfo(place["intValue"], place["intValue2"].i())["id"] != "I3804013") continue;
        LayerManager::open("Panel_hd_sclb_base", {{"type", 6}});
        return;
    }
}

// EVENT_QUICK_BUY: buys what is missing without a way to the shop -------------------------------------------------

static Value goodsFor(const Value& wish) {
    const std::string itemId = GameConfigManager::plainItemId(wish["itemId"]);     // the unbound form is the same goods
    Value goods = GameConfigManager::getGoodsCfgByItemId(itemId, wish["bType"]);
    // A row for the wanted currency wins over the one found by "bType". When there is none, the
    // purchase falls back to the other row and may cost a different currency.
    Value preferred = wish["moneyType"] ? GameConfigManager::getGoodsCfgByItemIdMoneyType(itemId, wish["moneyType"]) : Value();
    return preferred ? preferred : goods;
}

// How many pieces the purse covers, at most kMost: with 250 coins and a price of 100, 2.5 is cut
// to 2. A price of zero or less also answers kMost, which keeps the division below from a zero
// divisor.
static int affordable(const Value& goods) {
    constexpr int kCoins = 1, kDiamonds = 2;       // "moneyType"; for other kinds the server judges
    constexpr int kMost = 9999;
    const Value money = goods["moneyType"];
    const double price = goods["currPrice"].num();
    if ((money != kCoins && money != kDiamonds) || price <= 0) return kMost;
    const double purse = money == kCoins ? net().mMoney : net().getDiamond();
    // The limit is applied while the number is still a double, because a huge purse at a tiny
    // price would not fit into an int.
    return static_cast<int>(std::min<double>(purse / price, kMost));
}

static void handleQuickBuy(const Value& wish) {
    Value goods = goodsFor(wish);
    Value bought = wish["onBuySuc"];
    if (!goods) return trace("shop", "nobody sells", wish["itemId"]);
    int count = wish["count"] ? wish["count"].i() : 1;
    // The batch panel gets the wished count as it is; the limits of purse and "maxBuyCount" below
    // apply only to the direct purchase.
    if (wish["showPanel"]) {
        LayerManager::open("Panel_buy_batch",
                           {{"shopId", goods["shopId"]}, {"count", count}, {"limit_count", wish["limit_count"]}, {"onBuySuc", bought}});
        return;
    }
    // The smallest limit wins: 10 wished, 6 affordable and a "maxBuyCount" of 5 buy 5.
    count = std::min(count, affordable(goods));
    if (goods["maxBuyCount"]) count = std::min(count, goods["maxBuyCount"].i());
    // Zero comes from a purse smaller than one price. The player hears of it only if the wish
    // brought an error text of its own.
    if (count <= 0) {
        if (wish["error"]) net().showErrTxt(wish["error"].str());
        return;
    }
    buyGoods(goods["shopId"], count, bought);
}

void parts::listenForShortage() {
    state().events.addEventListener(EVENT_ITEM_CHANGE, [](const Value& event) {
        if (touchesBag(event["params"])) checkPromptBagFull();
    });
    // The fields of a wish lie on the event itself, while an item change carries its data under
    // "params".
    state().events.addEventListener(EVENT_QUICK_BUY, handleQuickBuy);
}

}  // namespace PromptManager
