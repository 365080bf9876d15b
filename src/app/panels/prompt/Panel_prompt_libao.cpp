// A gift pack that opens for diamonds or for another item: what is in it, and its price.
#include <algorithm>
#include <cmath>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/manager/LayerManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/recharge.h"
#include "app/manager/config/shop.h"
#include "app/myutil/numbers.h"
#include "app/net/NetClient.h"
#include "app/ui/Com_item.h"
#include "app/ui/Com_listView.h"
#include "engine/rich_text.h"

class Panel_prompt_libao : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_prompt_libao.csb");
        widget.get("btn_received").onClick([this] { receive(); });
        return widget;
    }

    void onUpdate(const Value& args) override {
        pack_ = args["itemInfo"];
        offer_ = GameConfigManager::getItemUseMPPrReward(pack_["id"]);
        showRewards();
        showTime();
        widget.get("panel_cost").setVisible(offer_["type"] == kDiamonds);
        widget.get("panel_txt").setVisible(offer_["type"] == kItem);
        showPrice();
        Node time = widget.get("txt_time"), link = widget.get("btn_go_text");
        link.as<RichText>().set(LangConst("txt_xtlb_3")).setVisible(pack_["id"] == "I4302004").onClick([this] { buyItems(); });
        for (Node alone : {time, link}) if (time.visible() != link.visible()) alone.setX(alone.parent().width() / 2);
    }

private:
    static constexpr int kDiamonds = 1, kItem = 2;

    // Up to three stand in a row, four and five in two rows, more in rows of three that scroll.
    void showRewards() {
        Value rewards = offer_["reward"], above = rewards, below = List{};
        int count = static_cast<int>(rewards.size()), rows = count > 3 ? 2 : 1, columns = std::min(count, 3);
        if (count == 4 || count == 5) {
            above = List{}, columns = 2;
            for (int i = 1; i <= count; ++i) (i <= 2 ? above : below).push(rewards[i]);
        }
        fill("list", above, rows, columns);
        fill("list_bottom", below, 1, static_cast<int>(below.size()));
    }

    void fill(const char* place, const Value& rewards, int rows, int columns) {
        constexpr float kBeside = 25, kBelow = 10, kSide = Com_item::kSide;
        Node list = widget.get(place).setVisible(columns > 0);
        if (columns == 0) return;
        auto c = static_cast<float>(columns), r = static_cast<float>(rows);
        list.setSize({kSide * c + kBeside * (c - 1), kSide * r + kBelow * (r - 1)});
        Com_listView(list, rewards, {.itemModel = Com_item::create(), .spaceX = kBeside, .spaceY = kBelow}, [](Com_item icon, const Value& reward) {
            icon.set({.itemId = reward["id"], .count = reward["num"], .isBind = true, .showEffect = true, .autoClick = true});
        });
    }

    void showTime() {
        Text time = widget.get<Text>("txt_time");
        Value limit = GameConfigManager::getItemInfo(pack_["id"])["limitTime"];
        time.setVisible(limit && limit != -1);
        if (!time.visible()) return;
        double left = std::max(std::ceil(pack_["lastTime"].num() / 1000) - net().getServerTimeSecond(), 0.0);
        MyUtil::showCountDown(time, left, [](double seconds) { return LangConst("txt_hd_sclb6") + AppUtil::formatTimer(seconds, 14); }, [this, time] {
            time.set(LangConst("pc_14"));
            close();
        });
    }

    // Answers why the pack can't be opened yet, "" when it can.
    std::string showPrice() {
        Value cost = offer_["cost_data"];
        if (offer_["type"] == kDiamonds) {
            std::string unit = " " + LangConst("common_diamond");
            return write("panel_cost", offer_["pre_cost"].str() + unit, cost["num"].str() + unit, net().getDiamond() >= cost["num"].num()) ? "" : "e_01078";
        }
        std::string item = ItemConst::getItemName(cost["id"], 0) + "x";
        return write("panel_txt", item + offer_["pre_cost"].str(), item + cost["num"].str(), net().getItemCountById({}, cost["id"]) >= cost["num"].i()) ? "" : "e_qiegesp1";
    }

    bool write(const char* panel, const std::string& before, const std::string& now, bool enough) {
        widget.get(panel).get<Text>("txt_cost").set(before);
        widget.get(panel).get<Text>("txt_cost_1").set(now).setColor(enough ? Const::COLOR_GREEN : Const::COLOR_RED);
        return enough;
    }

    void buyItems() {
        Value goods = GameConfigManager::getGoodsCfgByItemId(offer_["cost_data"]["id"]);
        if (goods) LayerManager::open("Panel_buy_batch", {{"shopId", goods["shopId"]}, {"onBuySuc", whileOpen([this](const Value&) { showPrice(); })}});
    }

    void receive() {
        if (std::string refusal = showPrice(); !refusal.empty()) return net().showError(refusal);
        net().sendUseItem(pack_["currentIndexX"], pack_["currentIndexY"].i());
        close();
    }

    Value pack_, offer_;
};

static Value sample() { return {{"itemInfo", Record{{"id", "I4302005"}, {"lastTime", net().getServerTime() + 86400000}}}}; }
PANEL(Panel_prompt_libao, .layerLv = 3, .shade = 0, .sample = sample);
