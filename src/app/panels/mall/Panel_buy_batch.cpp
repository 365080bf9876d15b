// Buys several of one item. Its argument, of which all may be left out:
//     shopId                               goods of the mall, whose row gives the next four
//     itemId, price, moneyType, maxBuyCount
//     pieces                               of the item, that come with each purchase
//     limit_count                          how many the player may still buy
//     count                                to start with
//     onBuySuc({msg, result})              is told of the reply
//     onYunYingFun(count)                  sends the opener's own request in place of the purchase
#include <algorithm>
#include <cmath>
#include <optional>

#include "app/manager/config/shop.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/net/purchases.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/items/item_face.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

namespace {

Value offerOf(const Value& args) {
    Value goods = args["shopId"] ? GameConfigManager::getShopInfoById(args["shopId"]) : Value();
    if (!goods) return args;
    Value left = goods["personLimitCount"];
    return {{"itemId", goods["itemId"]},
            {"price", goods["currPrice"]},
            {"moneyType", goods["moneyType"]},
            {"maxBuyCount", goods["maxBuyCount"]},
            {"limit_count", left && left.num() >= 0 ? left : args["limit_count"]}};
}

// One can always be tried: the server tells what is missing.
int mostOf(const Value& offer) {
    constexpr double kAnyAffordable = 9999, kNoLimit = 99999, kUsualMost = 99;
    std::optional<double> held = currencyOf(offer["moneyType"]).held;
    double price = offer["price"].num();
    double canBuyCount = held && price > 0 ? std::floor(*held / price) : kAnyAffordable;
    double limit = offer["limit_count"] ? offer["limit_count"].num() : kNoLimit;
    double atOnce = offer["maxBuyCount"] ? offer["maxBuyCount"].num() : kUsualMost;
    return std::max(1, Value(std::min({canBuyCount, limit, atOnce})).i());
}

}  // namespace

class Panel_buy_batch : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_buy_piliang.csb");
        widget.get("btn_goumai").onClick([this] { buy(); });
        widget.get("btn_quxiao").onClick([this] { close(); });
        return widget;
    }

    void onUpdate(const Value& args) override {
        args_ = args;
        Value offer = offerOf(args);
        if (!offer["itemId"]) return close();
        MyUtil::setItemInfo(widget.get("Node_1"), {.id = offer["itemId"], .count = args["pieces"]});
        showItemName(widget.get("txt_itemname"), offer["itemId"]);
        for (const char* picture : {"img_zuanshi_1", "img_zuanshi_0_0"})
            MyUtil::loadTextureToVirutalSize(widget.get(picture), currencyOf(offer["moneyType"]).picture, true);
        double price = offer["price"].num();
        widget.get<Text>("txt_danjia").set(price);
        auto showTotal = [total = widget.get<Text>("txt_zongjia"), price](int count) { total.set(price * count); };
        count_ = CountPicker(widget.get("lay_count"), {.most = mostOf(offer), .start = args["count"].i(), .changed = showTotal});
        followPurse(count_, [this, offer] { count_.setLimits(1, mostOf(offer)); });
    }

private:
    void buy() {
        int count = count_.count();
        if (count < 1) return PromptManager::showPrompt(LangConst["no_num"], {}, {}, {{"buttonNum", 1}});
        if (Value ownRequest = args_["onYunYingFun"]) ownRequest(count);
        else buyGoods(args_["shopId"], count, args_["onBuySuc"]);
        close();
    }

    Value args_;
    CountPicker count_;
};

static Value sample() { return {{"shopId", "II2700001"}, {"count", 3}}; }
PANEL(Panel_buy_batch, .layerLv = 3, .shade = 0, .sample = sample);
