// What the buttons of item tips do: use, drop, store, trade and sell. Putting on and taking off is in wear_actions.cpp.
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/const/item_types.h"
#include "app/control/AIManager.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/CmdManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/vip.h"
#include "app/manager/item_actions/item_refs.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/commands.h"
#include "app/net/NetClient.h"
#include "app/net/once.h"
#include "app/net/state/item_place.h"
#include "app/server_days.h"
#include "core/format.h"

using CmdManager::itemAt;

// Use --------------------------------------------------------------------------------------------------------------

// Pills raise the level within their range; outside of it they give a little experience.
ITEM_ACTION(useLevelDan) {
    if (!params) return;
    // "itemId" gives the configuration and the place gives the piece itself; both are needed, as
    // the piece may have been used up while its tip was open.
    Value row = GameConfigManager::getItemInfo(params["itemId"]);
    Value item = itemAt(params);
    Value range = row["useMPPar"];                 // lowest level, highest level, worth of one pill
    if (!row || !item) return net().showError("e_19038");
    // Both ends belong to the range: with 200 and 300, a player of level 300 is inside and one of
    // 301 gets the question below.
    if (net().mLevel >= range[1][1].num() && net().mLevel <= range[2][1].num()) {
        constexpr char kUsedAtOnce[] = "I3510001";
        // Inside the range only this pill is used from here. For the others the role panel opens
        // at its second tab and nothing is sent.
        if (row["id"] == kUsedAtOnce) net().sendUseItemById(kUsedAtOnce);
        else LayerManager::open("Panel_role", {{"tab", 2}});
        return;
    }
    // Runs when the player confirms, which may be much later. The place is therefore read again,
    // and nothing is sent if another item lies there by then.
    auto exchange = [ref = CmdManager::refOf(item), stack = wholeStack(item)] {
        if (itemAt(ref)) net().sendPbMsg(C_307_Int3Str2Msg, stack);
    };
    // The whole stack goes at once, so the question names its full worth: 4 pills of 50 make 200.
    double worth = range[3][1].num() * item["count"].num();
    PromptManager::showPrompt(LangConst("tips_dan_low", worth), exchange, {}, {{"check", Const::LEVEL_DAN_LOW}});
}

// Items that open a screen or lead somewhere
static void follow(const Value& row, const Value& params) {
    constexpr int kLateMaterial = 2606, kItsDay = 15, kItsLevel = 600;
    Value command = row["openType"];
    bool isLate = row["type"] == ItemType::kForging && row["type2"] == kLateMaterial;
    // Both conditions have to be met: on day 20 a player of level 590 is still refused.
    if (isLate && (game::getSvrOpenDay() < kItsDay || net().mLevel < kItsLevel)) return net().showErrTxt("开服第15天开启且角色600级开启");
    bool closesBag = command[1] == "opennobag";
    // With a "realId" the piece is looked for by that id in its container, otherwise by its slot.
    Value item = params["realId"] ? net().getItemByRealId(params["posX"], params["realId"].str()) : itemAt(params);
    // Only a plain "open" or "opennobag" with a panel name is handled here. A third entry, or any
    // other verb, makes it a task command. The bag is closed afterwards in both cases if the verb
    // was "opennobag".
    if (command[3] || (command[1] != "open" && !closesBag)) MyUtil::clickTaskAction(command);
    else LayerManager::open(command[2].str(), {{"itemInfo", item}});
    if (closesBag) LayerManager::close("Panel_bag");
}

// Gifts for money tell how far the next VIP level is.
static void tellNextVip(const Value& row) {
    constexpr int kHighest = 13, kWellPaid = 500, kWorthTelling = 100;
    double level = net().getPlayerValue(Const::net_vip).num();
    double exp = net().getPlayerValue(Const::attr_Vip_Exp).num();
    // Only gifts whose first effect has M_RMB in its name count, and at level 13 there is no next
    // level to tell of.
    if (row["useMPId"][1].str().find("M_RMB") == std::string::npos || level >= kHighest) return;
    // Small gifts are passed over once enough is paid: with 600 experience a gift of 50 stays
    // silent and one of 100 does not. At exactly 500 each gift is still told.
    if (exp > kWellPaid && row["useMPPar"][1][1].num() < kWorthTelling) return;
    LayerManager::setTopLayerVisible(false);       // the question shows it again
    std::string toNext = LangConst("rmb_tips_2", GameConfigManager::getNextVipNeedMoney(level + 1, exp), level + 1);
    PromptManager::showPrompt(LangConst("rmb_tips_1"), {}, {}, {{"buttonNum", 1}, {"desc2", toNext}});
}

static void useStack(const Value& row, const Value& item) {
    // The text is the reason for refusing; an empty one means that the item can be used.
    if (std::string full = net().isShenLuMaxByItem(item["id"]); !full.empty()) return net().showErrTxt(full);
    // The answer comes after this function has returned, so the row is captured by value. Result 0
    // is success, and only then is the next VIP level told.
    sendUnlessDoubleTapped(C_307_Int3Str2Msg, wholeStack(item), [row](const Value&, int result) {
        if (result == 0) tellNextVip(row);
    });
}

static void useOne(const Value& row, const Value& params) {
    // All effects are tested before the request goes out, so one that cannot be met stops the use
    // as a whole.
    for (const Value& effect : row["useMPId"].items()) {
        if (effect == "M_FamliyLIBAOXG" && net().getPlayerValue(Const::net_guild_id).str().empty()) return net().showError("family_25");
        if (effect != "M_ConsumeAddItem") continue;
        // The first parameter is the currency, the second the amount. Only diamonds are counted:
        // in any other currency 0 is held, and an amount above 0 is refused.
        double held = row["useMPPar"][1][1].num() == Const::consumGold ? net().getDiamond() : 0;
        if (held < row["useMPPar"][2][1].num()) return net().showError("e_01078");
    }
    constexpr char kHosting[] = "I5600041";
    // The flag is set before the request, so that it is already up when the answer arrives.
    if (row["id"] == kHosting) net().mShowSaoDang = true;
    net().sendUseItem(params["posX"], params["posY"].i());
}

ITEM_ACTION(bagUseItem) {
    constexpr int kDice = 4601, kPavilionPass = 4301;          // sub-types
    Value row = params ? GameConfigManager::getItemInfo(params["itemId"]) : Value();
    if (!row) return;
    // Stands before the choice below, so the level limit holds for every kind of item.
    if (row["needLv"].num() > net().mLevel) return net().showErrTxt(formatText("人物等级%d级可使用", {row["needLv"]}));
    // The first match wins, so the order matters: an item with an "openType" is followed even if
    // it is a treasure. Only what matches none of the special cases is looked up in its slot and
    // used there.
    if (ItemConst::isDengJiDan(row["type"].i())) action_useLevelDan(params);
    else if (row["type"] == ItemType::kSpecial && row["type2"] == kDice) LayerManager::open("Panel_shaizi", {{"itemId", params["itemId"]}});
    else if (row["openType"]) follow(row, params);
    else if (row["type"] == ItemType::kTreasure) net().sendPbMsg(C_2168_IntStrMsg, {{"strValue", params["itemId"]}, {"intValue", 1}});
    else if (row["type2"] == kPavilionPass) ActiveManager::showActive(Const::Activity_Zbg, true, true);
    else if (row["id"] == ItemConst::RandomItemId) AIManager::transferByRandom(true);
    else if (row["id"] == ItemConst::GoHomeItemId) AIManager::transfer2Home(true);
    else if (Value item = itemAt(params)) {
        if (row["useAll"]) useStack(row, item);
        else useOne(row, params);
    }
}

// Makes the same reference that a tip would give, so use by id passes the same checks. Without
// such an item nothing happens.
void CmdManager::useItem(const Value& itemId) {
    if (Value item = net().getItemById({}, itemId)) action_bagUseItem(refOf(item));
}

ITEM_ACTION(dropItem) {
    Value item = itemAt(params);
    if (!item || !GameConfigManager::getItemInfo(params["itemId"])) return;
    // The slot is checked once more, because a bound item is dropped only after a question, and
    // the bag may change meanwhile.
    auto drop = [ref = CmdManager::refOf(item)] {
        if (itemAt(ref)) net().sendDelItem(ref["posX"].i(), ref["posY"].i());
    };
    if (item["isBinded"] != 1) return drop();
    PromptManager::showPrompt(LangConst("bag_del"), drop);
}

// Storehouses ------------------------------------------------------------------------------------------------------

static bool isKnown(const Value& params) { return params["data"] && GameConfigManager::getItemInfo(params["data"]["id"]); }

ITEM_ACTION(putToDepot) {
    if (isKnown(params)) net().sendAddItemToStorege(params["data"], params["currentPage"].i(), params["type"].i());
}
ITEM_ACTION(getFromDepot) {
    if (isKnown(params)) net().sendGetItemFromStorege(params["data"], params["currentPage"].i(), params["type"].i());
}
ITEM_ACTION(putToFamilyBag) {
    if (params) net().sendAddItemToFamilyStorege(params["data"]);
}
ITEM_ACTION(getFromFamilyBag) {
    if (params) net().sendGetItemFromFamilyStorege(params["data"]);
}

ITEM_ACTION(takeOut) {                             // of the store of the treasure hunt
    if (!params) return;
    auto taken = [params](const Value&, int result) {
        // The caller's function is run only once the server has agreed. The parameters are
        // captured by value to last until then.
        if (result == 0) params["callbackFun"](params["itemId"]);
    };
    net().sendPacketCallBack(C_1705_Int2StrMsg,
                             {{"strValue", params["itemId"]}, {"intValue", params["posX"]}, {"intValue2", params["posY"]}}, taken);
}

// Trade and auction ------------------------------------------------------------------------------------------------

ITEM_ACTION(tradeItem) {
    if (!params) return;
    // No "itemId" is given here, so "realId" alone tells whether the item still lies in that slot.
    if (!itemAt({{"posY", params["currentIndexY"]}, {"realId", params["realId"]}})) return net().showError("e_19038");
    net().sendPbMsg(C_955_Int2StrMsg, {{"strValue", params["id"]}, {"intValue", params["currentIndexY"]}, {"intValue2", params["indexY"]}});
}
ITEM_ACTION(cancelTradeItem) {
    if (params) net().sendPbMsg(C_957_IntStrMsg, {{"strValue", params["id"]}, {"intValue", params["indexY"]}});
}

ITEM_ACTION(auctionShelves) {
    if (params) LayerManager::open("Panel_auction_shelves", params);
}
ITEM_ACTION(auctionDown) {
    if (!params) return;
    net().sendAucionDown(params["id"].str());
    // The panel closes as soon as the request is sent, without waiting for the answer.
    LayerManager::close("Panel_operation");
}
ITEM_ACTION(reAuction) {
    if (!params) return;
    net().sendPbMsg(C_280_IntStrMsg, {{"intValue", 1}, {"strValue", params["id"]}});
    LayerManager::close("Panel_operation");
}
ITEM_ACTION(saySell) {
    if (!params) return;
    net().sendPacketCallBack(C_277_IdMsg, {{"strValue", params["realId"]}}, [](const Value&, int result) {
        if (result == 0) net().showErrTxt("吆喝成功");
    });
}

// Others -----------------------------------------------------------------------------------------------------------

ITEM_ACTION(openPanel) {
    if (params) LayerManager::open(params["pName"].str(), params["event"]);
}
ITEM_ACTION(closePanel) {
    if (params) LayerManager::close(params["pName"].str(), bool(params["noSound"]));
}

ITEM_ACTION(sendChat) {
    if (params) LayerManager::open("Panel_chat");
}

ITEM_ACTION(goTo) {
    if (!params) return;
    MainRole::Travel travel{.mapId = params["mapname"], .x = params["x"].i(), .y = params["y"].i()};
    // Set only if given, so that the default of Travel stays in force otherwise.
    if (params["flag"]) travel.flag = params["flag"].i();
    MainRole::startAutoMoveToMap(travel);
}

ITEM_ACTION(splitItems) {
    if (params && !params["itemId"]) PromptManager::showPrompt("请放入物品", {}, {}, {{"buttonNum", 1}});
}

ITEM_ACTION(downGem) {
    if (!params) return;
    int place = params["index1"].i();
    int hole = params["index2"].i();
    // The request counts holes from 0, gemList from 1: hole 3 is sent as 2 and cleared as entry 3.
    net().sendPacketCallBack(C_1250_Int2IdMsg, {{"intValue", place}, {"intValue2", hole - 1}}, [place, hole](const Value&, int result) {
        if (result != 0) return;                   // the gem is still there
        // The local list is changed only after success, and only if there is one for this place.
        // The event follows in both cases.
        if (Value holes = net().gemList[place]["list"]) holes.set(hole, "");
        net().dispatchEvent(EVENT_GEM_REQ);
    });
}

ITEM_ACTION(putZhihuan) {
    // Only hands the item to whoever listens; nothing is sent to the server.
    if (params) net().dispatchEvent(EVENT_ZHIHUAN_PUT, {{"itemInfo", params["itemInfo"]}});
}
ITEM_ACTION(getZhihuan) {
    if (params) net().dispatchEvent(EVENT_ZHIHUAN_GET, {{"itemInfo", params["itemInfo"]}});
}
