// The super-value offers: a tab for each offer of the day, and on one day a sale of divine cards.
// The argument, or its "tab", is an offer's "index" or its id.
#include <algorithm>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/manager/TipsManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/config/parse.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/server_days.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/sales/card_offers.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "core/durations.h"

using namespace Const;

namespace {

// listTabs(), showTimeLeft(), showTip() and showOffer() branch on these numbers, so they have to
// agree with the "index" column of the rows.
constexpr int kCardSale = 0, kEveryHitCut = 5, kDivinePower = 6;       // an offer's "index"
constexpr int kPrice = 2, kDays = 3;                                   // in its "completeConditionPar"

int statusOf(const Value& id) { return ActiveManager::getSubActiveStatus(Activity_Czth, id).i(); }
bool isBought(const Value& id) { return statusOf(id) == Active_HasGet; }

// A card tab is sold out once all its cards are bought; one unbought card keeps it open. An
// ordinary tab has no "cards", so the loop does nothing and its own status decides.
bool isSoldOut(const Value& tab) {
    for (const Value& card : tab["cards"].items())
        if (!isBought(card["id"])) return false;
    return tab["cards"] || isBought(tab["id"]);
}

// The rows on sale today; the cards as one {index, id, desc, cards}.
Value listTabs() {
    constexpr int kCardDay = 4;
    int day = game::getSvrOpenDay();
    std::vector<Value> tabs;
    Value cards = List{};
    Value rows = GameConfigManager::getOpenSvrSubActive(Activity_Czth, {}, true);
    for (const Value& row : rows.items()) {
        // The days are a range of server days. A row without them is on sale on any day, and then
        // even one with the card index becomes an ordinary tab.
        Value days = row["completeConditionPar"][kDays];
        if (days && !GameConfigManager::inRange(days.str(), day)) continue;
        if (days && row["index"] == kCardSale) cards.push(row);
        else tabs.push_back(row);
    }
    // The gathered cards become a tab on this one day and are dropped on others. The tab is made
    // up here and carries an activity's id, which is why isSoldOut() looks at its cards and not at
    // that id.
    if (day == kCardDay && !cards.empty())
        tabs.push_back({{"index", kCardSale}, {"id", Activity_Czth_Sk}, {"desc", LangConst["txt_czth_1"]}, {"cards", cards}});
    // False sorts before true, so sold-out tabs go last and "index" orders both groups. If 1 is
    // sold out while 0 and 5 are not, the order is 0, 5, 1. Rows with equal keys stay in the order
    // of the table.
    std::ranges::stable_sort(tabs, {}, [](const Value& tab) { return std::pair(isSoldOut(tab), tab["index"].i()); });

    Value list = List{};
    for (const Value& tab : tabs) list.push(tab);
    return list;
}

}  // namespace

class Panel_czth : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_czth2.csb");
        offer_ = widget.get("lay_offer");
        cards_ = widget.get("lay_cards");
        tabs_ = Com_listView(widget.get("list_type"), 0, [](Node cell, const Value& tab) {
            cell.get<Text>("title").set(tab["desc"]);
            // Read afresh whenever the cell is filled, so a changed status or a cleared forced dot
            // shows up after tabs_.refresh().
            cell.get("img_red").setVisible(statusOf(tab["id"]) == Active_CanGet || RedNodeManager::isForceShowRed(Activity_Czth, tab["id"]));
        });
        tabs_.addSelectListener([this](Node, const Value& tab) { select(tab); });
        offer_.get("btn_buy").onClick([this] { buy(shown_["id"]); });
        offer_.get("btn_tips").onClick([this] { showTip(); });
        return widget;
    }

    void onOpen(const Value& args) override { showTabs(wantedTab(args)); }

private:
    void showTabs(const Value& wish) {
        datas_ = listTabs();
        // With no rows for today there is no tab to select, so the window closes before the list
        // is filled.
        if (datas_.empty()) return close();
        int position = 1;
        // Going from the last place to the first lets the earliest match win, and place 1 remains
        // when nothing matches. The index is compared as text, the id as a value.
        for (int place = static_cast<int>(datas_.size()); place > 0; --place)
            if (wish.str() == datas_[place]["index"].str() || wish == datas_[place]["id"]) position = place;
        // Nothing here draws the page; that happens in select(), through the listener set in
        // init().
        tabs_.setData(datas_).setSelected(position);
    }

    void select(const Value& tab) {
        // The tab already on show is left alone, so its page is not drawn again and its countdown
        // not restarted.
        if (tab["id"] == shown_["id"]) return;
        shown_ = tab;
        if (RedNodeManager::isForceShowRed(Activity_Czth, tab["id"])) {
            // Viewing the tab uses up its forced dot. The status has to change before the refresh,
            // since the cells read it again, and the event then tells listeners outside this
            // window.
            RedNodeManager::updateForceRedStatus(Activity_Czth, tab["id"]);
            tabs_.refresh();
            net().dispatchEvent(EVENT_ACTIVE_LOCAL_STATUS_REFRESH, {{"id", SystemId::kSuperValue}});
        }
        draw();
    }

    // Both layouts live in the same widget, and the presence of "cards" decides which one is seen
    // and filled. It also runs after a purchase, to show the new status.
    void draw() {
        cards_.setVisible(bool(shown_["cards"]));
        offer_.setVisible(!shown_["cards"]);
        if (shown_["cards"]) showCards();
        else showOffer();
    }

    void showCards() {
        MyUtil::downAndLoadTexture(cards_.get("bg"), "imgbg/bg_czth7.jpg", true);
        // The sale lasts a single day, so the clock counts to the next midnight instead of using
        // the range of days.
        MyUtil::showCountDown(cards_.get("txt_time"), AppUtil::getZeroDownTime(net().getServerTimeSecond()), [](double left) {
            return LangConst("txt_tzjl_4") + AppUtil::formatTimer(left, AppUtil::kDaysInWords);
        });
        CardOffers{shown_["cards"], isBought, [this](const Value& card) { buy(card["id"]); }, kPrice}.show(cards_);
    }

    void showOffer() const {
        Value price = shown_["completeConditionPar"][kPrice];
        bool bought = isBought(shown_["id"]);
        MyUtil::downAndLoadTexture(offer_.get("bg"), shown_["headerImgId"], true);
        offer_.get<Text>("txt_headline").set(shown_["desc"]);
        offer_.get<UIRichText>("txt_words").setString(shown_["tips"]);
        showPrizes(offer_.get("list_prizes"), shown_["rewardPar"]);
        const Text cost = offer_.get<Text>("txt_cost").set(price.str() + LangConst("common_diamond"));
        // Both values are captured by copy, because the callback can run after this method has
        // returned.
        followPurse(cost, [cost, price] { MyUtil::checkTextColor(cost, hasDiamonds(price)); });
        offer_.get("lay_buy").setVisible(!bought);
        offer_.get("img_get").setVisible(bought);
        offer_.get("btn_tips").setVisible(shown_["index"] != kEveryHitCut);
        showTimeLeft();
    }

    // The clock is shown for offers with a range of days, except the one with index kDivinePower,
    // whose range is not displayed.
    void showTimeLeft() const {
        Value days = shown_["completeConditionPar"][kDays];
        bool ends = days && shown_["index"] != kDivinePower;
        Node clock = offer_.get("txt_time").setVisible(ends);
        // One clock node serves all the offers, so a countdown begun for the previous tab has to
        // be stopped here.
        if (!ends) return MyUtil::stopCountDown(clock);
        // The end of the range counts: "1-3" gives 3, and a single day such as "3" gives itself.
        double lastDay = Value(util::split(days.str(), "-").back()).num();
        // Time from now to the opening, negative once the server is open, plus the days up to the
        // end of the last one. Opened 172800 seconds ago with last day 3: -172800 + 259200 leaves
        // 86400 seconds.
        double seconds = (net().getSvrOpenTime() - net().getServerTime()) / 1000 + lastDay * kDaySeconds;
        MyUtil::showCountDown(clock, seconds, [](double left) {
            return formatText("活动剩余时间：%s", {AppUtil::formatTimer(left, AppUtil::kShortWords)});
        });
    }

    // Except for kDivinePower, the tip is about the first entry of the first reward.
    void showTip() const { TipsManager::show(shown_["index"] == kDivinePower ? Value("I4203002") : shown_["rewardPar"][1][1]); }

    void buy(const Value& id) {
        auto drawAnswer = [this] {
            tabs_.refresh();
            draw();
        };
        // The id is captured by copy, so the answer is booked on the offer that was asked for even
        // if another tab has been selected since.
        ask(C_1671_Str2Msg, {{"strValue", Activity_Czth}, {"strValue2", id}},
            {.store = [this, id] { takePurchase(id); }, .draw = drawAnswer});
    }

    void takePurchase(const Value& id) const {
        // This comes first: isBought() and isSoldOut() below read the status that it writes.
        ActiveManager::updateSubActiveStatus(Activity_Czth, id, Active_HasGet, false);
        if (isBought(Activity_Czth_cwsl)) net().setPetPowerBought();
        net().dispatchEvent(EVENT_JINRITUIJIAN_CZTH_CHANGE, {{"id", id}});
        // One tab with something left keeps the window open. Otherwise the whole activity is
        // hidden along with the window.
        for (const Value& tab : datas_.items())
            if (!isSoldOut(tab)) return;
        ActiveManager::showActive(Activity_Czth, false);
        LayerManager::close(name);
    }

    // datas_ is the list made on opening; it is not sorted again after a purchase, so tabs keep
    // their places. shown_ is the selected tab, empty until the first selection.
    Value datas_, shown_;
    Com_listView tabs_;
    Node offer_, cards_;
};
PANEL(Panel_czth, .daily = true);
