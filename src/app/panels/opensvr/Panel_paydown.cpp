// One item whose price the player bargains down: each tier of today's recharge allows one more cut.
#include <algorithm>
#include <cmath>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/invest.h"
#include "app/manager/config/opensvr.h"
#include "app/myutil/colored.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;

// Derives the price from two numbers: bargains_, the cuts already made, and tier(), the cuts that
// today's recharge allows. Their difference is what the player may still bargain; each successful
// bargain() raises the first, and a recharge raises the second and redraws the page. buy() ends it
// all by setting bought_. Before a reply has named the sub id, draw() does nothing and no purchase
// can be sent, though build() already shows the goods.
class Panel_paydown : public ActivityPage {
public:
    Panel_paydown() : ActivityPage({.layout = "UI_paydown.csb", .storesStatuses = false, .fillsBanner = false}) {}

private:
    // The argument names several activities: "a;b". The first that is open is meant.
    Value rowOf(const Value& args) const override {
        // Without a name the row is empty. If none of the named activities is open, the first
        // still supplies the row.
        std::vector<std::string> groups = util::split(wantedTab(args).str(), ";");
        if (groups.empty()) return {};
        auto open = std::ranges::find_if(groups, [](const std::string& group) { return ActiveManager::activeIsOpen(group); });
        return GameConfigManager::getOpenSvrByHdId(open != groups.end() ? *open : groups.front())[1];
    }

    Value group() const { return row()["hdId"]; }

    void build() override {
        goods_ = subRows()[1]["completeConditionPar"];
        double seconds = std::max(0.0, std::floor(ActiveManager::getActiveLeftTime(group()) / 1000));
        MyUtil::showCountDown(widget.get("txt_time"), seconds, AppUtil::kHoursInWords);
        widget.get("btn_get").onClick([this] { bargain(); });
        on(EVENT_ATTRIBUTE_CHANGE, EventLines::ifRecharged([this] { redraw(); }));
        showGoods();
    }

    void onReply(const Value& reply) override {
        // Only the first entry is read. A reply without one leaves cuts, purchase and sub id as
        // they were.
        Value entry = reply["list"][1];
        if (!entry) return;
        subId_ = entry["id"];
        bargains_ = entry["count"].i();
        bought_ = entry["status"] == Active_HasGet;
        ActiveManager::updateActiveStatus(group(), entry["status"].i(), false);
    }

    void draw() override {
        if (!subId_) return;
        int left = bargainsLeft();
        widget.get<Text>("txt_leftcount").set(left).setColor(metTint(left > 0));
        widget.get("btn_get").get("img_red").setVisible(left > 0);
        if (left == 0 && !bought_) ActiveManager::updateActiveStatus(activityId(), Active_NotGet, true);

        // The first tier beyond both numbers: with tier 2 reached and 3 cuts made it is row 4, and
        // so it is with tier 3 and 1 cut. Past the last row it is empty.
        Value next = GameConfigManager::getGameZheKou()[std::max(tier(), bargains_) + 1];       // earlier days' cuts stay
        if (!next) lowestTier_ = true;
        // What is still to be recharged today: a tier at 500 with 300 recharged leaves 200.
        double missing = std::max(next["index"].num() - net().getTodayRecharge().num(), 0.0);
        widget.get<UIRichText>("txt_nextprice").setString(next ? LangConst("pc_czjuhui2", missing) : LangConst("pc_czjuhui5"));
        // The controls for bargaining go once the item is bought, or when there is neither a cut
        // left to make nor a further tier to reach.
        for (const char* name : {"btn_get", "txt_costword", "txt_leftcount", "txt_nextprice"})
            widget.get(name).setVisible(!bought_ && (next || left > 0));
        showGoods();
        Layout::arrange(widget.get("lay_buttons"));
    }

    void showGoods() {
        constexpr double kHair = 1e-6;             // 2880 x 0.7 lies that little below 2016 as a binary number
        Value tiers = GameConfigManager::getGameZheKou();
        // With no cut made, position 0 has no row, so the factor is 1 and no old price is shown.
        // More cuts than rows use the last row.
        Value cut = tiers[std::min(bargains_, static_cast<int>(tiers.size()))];
        double factor = cut ? cut["zhekou"].num() : 1;
        double base = goods_[3].num();
        GoodsCell(widget).show(
            {.id = goods_[1],
             .count = goods_[2],
             .price = {.amount = std::floor(base * factor + kHair), .label = "现价："},
             .oldPrice = cut ? Value(base) : Value(),
             .discount = std::floor(factor * 10 + kHair),
             .soldOut = bought_,
             .buy = [this] { offerPurchase(); }});
    }

    // The last that today's recharge has reached; 0 below all.
    static int tier() {
        // Goes through all the rows and keeps the last that fits, which relies on their thresholds
        // rising. With rows at 100, 500 and 1000, a recharge of 600 gives the id of the second.
        int reached = 0;
        for (const Value& row : GameConfigManager::getGameZheKou().items())
            if (row["index"].num() <= net().getTodayRecharge().num()) reached = row["id"].i();
        return reached;
    }

    // Cuts from earlier days can exceed today's tier: 3 made with tier 2 gives 0, not -1.
    int bargainsLeft() const { return std::max(tier() - bargains_, 0); }

    void bargain() {
        claim(-1, {.marksTaken = false, .store = [this] {
            // Asked again when the claim has succeeded, so that bargains_ never grows past the
            // tier.
            if (bargainsLeft() > 0) ++bargains_;
        }});
    }

    void offerPurchase() {
        if (!subId_) return;
        // As long as a draw hasn't found the tiers exhausted, a lower price may still be had, so
        // the player is asked first and buy() waits for the answer.
        if (lowestTier_) buy();
        else Com_prompt::alert(scene::root(), LangConst("popu_zhekou"), whileOpen([this] { buy(); }));
    }

    void buy() {
        claim(subId_, {.marksTaken = false, .store = [this] {
            bought_ = true;
            ActiveManager::updateActiveStatus(group(), Active_HasGet, true);
            ActiveManager::showActive(group(), false);
        }});
    }

    Value goods_;                                  // item, count, price
    Value subId_;                                  // of the purchase, as the server names it
    int bargains_ = 0;
    bool bought_ = false, lowestTier_ = false;
};
PANEL(Panel_paydown, .sample = [] { return Value("kf_czjh"); });
