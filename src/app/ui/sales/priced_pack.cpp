/*
 * Shows a pack's price, remaining time and contents, and uses the pack when the purse covers the
 * cost. onUpdate() stores the record and its reward, which the other methods then read.
 * updateTxtDesc() both redraws the prices and returns the refusal, so changes of the purse, a
 * purchase of the cost item and the tap on the button share one check.
 */
#include "app/ui/sales/priced_pack.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/manager/config/items.h"
#include "app/manager/config/recharge.h"
#include "app/manager/config/shop.h"
#include "app/myutil/colored.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

static constexpr int kForDiamonds = 1, kForItem = 2;

Node PricedPack::init(const Value&) {
    widget = LayerManager::LoadWidget(layout_);
    widget.get("btn_received").onClick([this] { receive(); });
    return widget;
}

void PricedPack::onUpdate(const Value& args) {
    item_info_ = args["itemInfo"];
    reward_ = getItemUseMPPrReward(item_info_["id"]);
    widget.get("panel_cost").setVisible(reward_["type"] == kForDiamonds);
    widget.get("panel_txt").setVisible(reward_["type"] == kForItem);
    showTime();
    followPurse(widget.get("btn_received"), [this] { updateTxtDesc(); });
    showContents(reward_["reward"]);
}

void PricedPack::showReward(Node icon, const Value& reward) {
    icon.as<Com_item>().set({.itemId = reward["id"], .count = reward["num"], .isBind = true, .showEffect = true, .autoClick = true});
}

void PricedPack::showTime() {
    const Text time = widget.get<Text>("txt_time");
    const Value limit = getItemInfo(item_info_["id"])["limitTime"];
    // Stopped before the visibility check: otherwise an earlier pack's countdown would run on
    // behind a pack without a limit, and close the window at its end.
    MyUtil::stopCountDown(time);
    time.setVisible(limit && limit != -1);
    if (!time.visible()) return;
    // A moment in ms, rounded up to whole seconds: 90500 at server second 60 gives 91 - 60 = 31. A
    // moment already past gives 0.
    const double left = std::max(std::ceil(item_info_["lastTime"].num() / 1000) - net().getServerTimeSecond(), 0.0);
    MyUtil::showCountDown(time, left, timeFormat_, [this, time] {
        item_info_ = {};
        time.set(LangConst("pc_14"));
        close();
    });
}

// Answers why the pack can't be opened yet, "" when it can.
std::string PricedPack::updateTxtDesc() const {
    const Value cost = reward_["cost_data"];
    const bool forDiamonds = reward_["type"] == kForDiamonds;
    // Any type other than diamonds is counted as an item of the bag.
    const bool enough = (forDiamonds ? net().getDiamond() : net().getAllItemCountById({}, cost["id"])) >= cost["num"].num();
    auto priceText = [&](const Value& amount) {
        return forDiamonds ? amount.str() + " " + LangConst("common_diamond") : ItemConst::getItemName(cost["id"], 0) + "x" + amount.str();
    };
    const Node prices = widget.get(forDiamonds ? "panel_cost" : "panel_txt");
    prices.get<Text>("txt_cost").set(priceText(reward_["pre_cost"]));
    // Only this price decides and is tinted; pre_cost is merely displayed.
    prices.get<Text>("txt_cost_1").set(priceText(cost["num"])).setColor(metTint(enough));
    if (enough) return "";
    return forDiamonds ? "e_01078" : "e_qiegesp1";
}

bool PricedPack::sellsCostItem() const { return item_info_["id"] == "I4302004"; }

void PricedPack::buyCostItem() {
    const Value goods = getGoodsCfgByItemId(reward_["cost_data"]["id"]);
    // The purchase may finish after this window has closed, hence the wrapper.
    auto redraw = whileOpen([this](const Value&) { updateTxtDesc(); });
    if (goods) LayerManager::open("Panel_buy_batch", {{"shopId", goods["shopId"]}, {"onBuySuc", redraw}});
}

// The bag may have been sorted since the pack's record was handed over: another item lies in its slot then.
void PricedPack::receive() {
    if (const std::string refusal = updateTxtDesc(); !refusal.empty()) return net().showError(refusal);
    // The record is taken out before anything is sent, so the window no longer holds a pack when
    // it closes, whether or not the bag still has it.
    const Value shown = std::exchange(item_info_, {});
    const Value pack = net().getItemByRealId(shown["currentIndexX"], shown["realId"].str());
    if (pack) net().sendUseItem(pack["currentIndexX"], pack["currentIndexY"].i());
    else net().showError("e_19038");
    close();
}
