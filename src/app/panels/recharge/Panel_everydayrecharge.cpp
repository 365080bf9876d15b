// What today's recharge earns, one tier at a time: the first that is not claimed yet.
#include "app/manager/config/invest.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/window.h"

using namespace Const;

class Panel_everydayrecharge : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_everydayrecharge.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/bg_everyday.png", true);
        widget.get("btn_pay").onClick(MyUtil::showRechargePanel);
        widget.get("btn_get").onClick([this] {
            if (tier_) ask(C_1662_IdMsg, {{"strValue", tier_["id"]}}, {.store = [] {}});         // awaits its answer
        });
        on(EVENT_ACTIVE_EVERY_DAY_RECHARGE, [this](const Value& event) { updateUI(event["msg"]); });
        on(EVENT_RECHARGE_SUCCESS, query);         // else it goes on asking for what was just paid
        return widget;
    }

    void onOpen(const Value&) override { query(); }

private:
    static void query() { net().sendPbMsg(C_1661_NULL); }

    void updateUI(const Value& progress) {
        // Open tiers come first, the lowest of them; of claimed ones, the highest.
        auto rank = [](const Value& row, int status) {
            return status == Active_HasGet ? std::pair(1, -row["index"].i()) : std::pair(0, row["index"].i());
        };
        Value tier;
        int status = Active_NotGet;
        for (const Value& entry : progress["list"].items()) {
            const Value row = GameConfigManager::getEveryDayRecharge(entry["strValue"].str());
            if (!row || (tier && rank(tier, status) < rank(row, entry["intValue"].i()))) continue;
            tier = row;
            status = entry["intValue"].i();
        }
        if (!tier) return;

        tier_ = tier;
        widget.get("btn_pay").setVisible(status == Active_NotGet);
        widget.get("lay_need").setVisible(status == Active_NotGet);
        widget.get("img_reached").setVisible(status != Active_NotGet);
        widget.get("btn_get").setVisible(status == Active_CanGet);
        widget.get("img_get").setVisible(status == Active_HasGet);
        widget.get<Text>("txt_need").set(tier["price"].num() - progress["count"].num());
        MyUtil::loadTextureToVirutalSize(widget.get("img_name"), tier["packageName"]);
        showPrizes(widget.get("list_reward"), tier["reward"]);
    }

    Value tier_;
};
PANEL(Panel_everydayrecharge, .daily = true);      // yesterday's sum would name too small a recharge
