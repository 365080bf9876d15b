// The investment plans: bought once, they pay back by days, levels or kills. The activity's record has their state.
#include "app/AppUtil.h"
#include "app/editions.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/invest.h"
#include "app/manager/config/items.h"
#include "app/manager/config/recharge.h"
#include "app/myutil/colored.h"
#include "app/server_days.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"
#include "core/durations.h"

using namespace Const;

namespace {

// The common course of a plan: sell it, list its rows, claim them. A derived page hands over a
// Plan and supplies the rows and their conditions; the state is read from the activity's record
// whenever it is needed. Purchases and claims by other ways reach the page through
// EVENT_ACTIVE_TOUZI, which calls refresh.
class InvestmentPage : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(plan_.layout);
        if (game::isGameBT()) MyUtil::downAndLoadTexture(widget.get("img_ground"), plan_.btBackground, true);
        // One way of selling is set up per edition, and the first test that holds decides.
        if (game::isTW()) sellForMoney(plan_.twGoods);
        else if (game::isGameBT()) sellForMoney(GameConfigManager::getGameTouZiConst(plan_.btGoodsKey)["value"]);
        else sellForDiamonds();
        on(EVENT_ACTIVE_TOUZI, [this](const Value& event) {
            if (event["id"] == plan_.activity) refresh();
        });
        return widget;
    }

    void onOpen(const Value&) override { refresh(); }

protected:
    // The derived pages fill this by position, so a field that is added or moved has to be
    // followed in each of their constructors. glow comes last because it may be left out.
    struct Plan {
        const char* layout;
        const char* activity;
        int investRequest, claimRequest;
        Value price;                               // in diamonds
        bool showsPrice;
        int twGoods;                               // the editions that sell it for money: the kind of its goods,
        const char* btGoodsKey;                    // or the key of that in GameTouZiConst
        const char* btBackground;
        int glow = 0;                              // on a button that claims
    };
    explicit InvestmentPage(Plan plan) : plan_(std::move(plan)) {}

    virtual Value leftRows() const = 0;
    virtual Value rightRows() const = 0;
    virtual std::string conditionOf(const Value& row) const = 0;       // markup
    virtual size_t mostRewards() const { return SIZE_MAX; }
    virtual double soldUntil() const { return 0; }                     // server ms; 0: as long as the plan is there

    // The offer and the picture of the invested state exclude each other; both follow the record.
    virtual void refresh() {
        widget.get("lay_invest").setVisible(!isInvested());
        widget.get("img_invested").setVisible(isInvested());
        drawRows();
    }

    virtual void drawRows() {
        left_ = fill(left_, "list_left", leftRows());
        right_ = fill(right_, "list_right", rightRows());
    }

    Value record() const { return ActiveManager::getActive(plan_.activity); }
    bool isInvested() const { return record()["touziStatus"] == 1; }

    // The claim that ends the plan takes its record away; the page goes on showing what it knew.
    int statusOf(const Value& row) const {
        if (const Value parts = record()["subActive"]) parts_ = parts;
        return parts_[row["id"]]["status"].i();
    }

    // The closure keeps its own copy of the row, as it runs at a later tap.
    ClaimRow::Goal goalOf(const Value& row) {
        auto claimIt = [this, row] { claim(row); };
        return {.status = statusOf(row), .title = conditionOf(row), .rewards = rewardsOf(row), .claim = claimIt, .glow = plan_.glow};
    }

    Com_listView left_, right_;

private:
    // The kind leads to one record of goods: its rmb is the price shown, its id is what is bought.
    // soldUntil is asked at the tap, not when the page opens. txt_tips stays visible for a plan
    // that shows no price; the relay writes its countdown there.
    void sellForMoney(const Value& kind) {
        const Value goods = GameConfigManager::getGameRechargeByGoodId(kind);
        showWords(widget.get("txt_price"), LangConst("txt_hd_sclb4", goods["rmb"]));
        widget.get("btn_invest").onClick([this, goods] { buyUntil(soldUntil(), goods["id"]); });
        widget.get("txt_tips").setVisible(!plan_.showsPrice);
        widget.get("img_diamond").setVisible(false);
    }

    // The price stands either on a line of its own or in the button's title. The request has no
    // handlers of its own; the page changes when the event in init calls refresh.
    void sellForDiamonds() {
        if (plan_.showsPrice) CostLine(widget.get("txt_price")).showPrice({plan_.price.num()});
        else widget.get<Button>("btn_invest").setTitle(plan_.price.str() + " 投资");       // beside the diamond on it
        widget.get("img_diamond").setVisible(!plan_.showsPrice);
        widget.get("btn_invest").onClick([this] { ask(plan_.investRequest, {}); });
    }

    // The first call builds the list, later ones only exchange its rows. The caller has to keep
    // the returned list, or the next call would build another.
    Com_listView fill(const Com_listView& list, const char* name, const Value& rows) {
        if (list) return list.setData(rows);
        return Com_listView(widget.get(name), rows, [this](Node cell, const Value& row) { ClaimRow(cell).show(goalOf(row)); });
    }

    // rewardProp and rewardPar run in parallel from 1, and the first gap in rewardProp ends them.
    // Diamonds come as a bare amount and are made into a pair like the other rewards: 100 becomes
    // {diamonds, 100}. Rewards beyond mostRewards are left out.
    Value rewardsOf(const Value& row) const {
        const Value diamonds = GameConfigManager::getFakeItemId(ItemConst::FakeItem::GIVEGOLD);
        const Value rewards = List{};
        for (int place = 1; row["rewardProp"][place] && rewards.size() < mostRewards(); ++place) {
            const Value value = row["rewardPar"][place];
            if (row["rewardProp"][place] == "e_GiveGold") rewards.push(List{diamonds, value});
            else rewards.push(value);
        }
        return rewards;
    }

    void claim(const Value& row) {
        constexpr int kPlanIsOver = 0;
        // The order matters: the status goes into the record, parts_ takes it from there, and only
        // then may showActive remove the record. Otherwise the page would go on with the state
        // before the claim. Without an answer the row counts as taken, and the plan is not ended.
        auto store = [this, row](const Value& answer) {
            const int status = answer ? answer["intValue"].i() : Active_HasGet;
            ActiveManager::updateSubActiveStatus(plan_.activity, row["id"], status, true, true);
            parts_ = record() ? record()["subActive"] : parts_;
            if (answer && answer["intValue2"].i() == kPlanIsOver) ActiveManager::showActive(plan_.activity, false);
        };
        // Draws the rows alone. A full refresh after the claim that ends the plan would find no
        // record and show the offer again.
        ask(plan_.claimRequest, {{"strValue", row["id"]}}, {.store = store, .draw = [this] { drawRows(); }});
    }

    const Plan plan_;
    // Mutable because statusOf, which is const, renews it while the record is there.
    mutable Value parts_;                          // row id -> {status}
};

}  // namespace

class Panel_7ritouzi : public InvestmentPage {
public:
    Panel_7ritouzi()
        : InvestmentPage({"UI_7ritouzi.csb", Activity_Tzjh, C_1692_NULL, C_1691_IdMsg, GameConfigManager::getGlobalPars("sevendayprice"),
                          true, 908, "tzjhGoodId", "activity_bg/kfhd/bt_bg_touzi1.jpg"}) {}

private:
    // Days stand on the left, levels on the right; conditionOf tells them apart by the same
    // checkName.
    Value leftRows() const override { return GameConfigManager::get7RiTouZiByType("f_checkDay"); }
    Value rightRows() const override { return GameConfigManager::get7RiTouZiByType("checkLevel"); }

    std::string conditionOf(const Value& row) const override {
        return formatText(row["checkName"] == "f_checkDay" ? "第<font face='simhei.ttf' color='#FFFFFF' size='26'>%d</font>天领取"
                                                           : "<font face='simhei.ttf' color='#FFFFFF' size='26'>%d级</font>领取",
                          {row["checkPar"]});
    }

    void refresh() override {
        // Has to be read before the base refreshes, for that is what creates the lists. The hints
        // are set up once, the scrolling is repeated with each refresh.
        const bool isFirst = !left_;
        InvestmentPage::refresh();
        for (const auto& [list, marker] : {std::pair{left_, "img_more_left"}, std::pair{right_, "img_more_right"}}) {
            if (isFirst) showScrollHint(list, widget.get(marker));
            scrollToClaimable(list);
        }
    }

    // Looks for the first claimable row, counting from 1. If there is none, the list stays where
    // it is.
    void scrollToClaimable(const Com_listView& list) const {
        const Value rows = list.getData();
        int place = 1;
        while (rows[place] && statusOf(rows[place]) != Active_CanGet) ++place;
        if (!rows[place]) return;
        if (place == 1) list.jumpToTop();          // with its margin, level with the other list
        else list.jumpToItem(place, {0, 1}, {0, 1});
    }
};
PANEL(Panel_7ritouzi);

// The last row of its table is a title, which has a place of its own.
class Panel_supertouzi : public InvestmentPage {
public:
    Panel_supertouzi()
        : InvestmentPage({"UI_supertouzi.csb", Activity_Cjtz, C_1698_NULL, C_1697_IdMsg, GameConfigManager::getGlobalPars("superdayprice"),
                          true, 910, "cjtzGoodId", "activity_bg/kfhd/bt_bg_touzi3.jpg", ClaimRow::kGlow}) {}

private:
    static constexpr int kLeftRows = 5;

    static int titlePlace() { return static_cast<int>(GameConfigManager::getSuperTouZi().size()); }

    // Stops short of the title whatever last says, which lets rightRows pass titlePlace itself.
    // With 11 rows the left gets 1 to 5, the right 6 to 10, and 11 is the title.
    static Value rowsBetween(int first, int last) {
        const Value rows = List{};
        for (int place = first; place <= last && place < titlePlace(); ++place) rows.push(GameConfigManager::getSuperTouZi()[place]);
        return rows;
    }

    Value leftRows() const override { return rowsBetween(1, kLeftRows); }
    Value rightRows() const override { return rowsBetween(kLeftRows + 1, titlePlace()); }
    size_t mostRewards() const override { return 2; }

    std::string conditionOf(const Value& row) const override {
        return formatText("第<font face='simhei.ttf' color='#FFFFFF' size='26'>%d</font>天返利", {row["checkPar"]});
    }

    // The title is drawn here and not in refresh because a claim redraws through drawRows alone.
    // It uses the same goalOf, so it is claimed like any other row.
    void drawRows() override {
        constexpr int kTitleEffect = 440001;
        InvestmentPage::drawRows();
        ClaimRow(widget.get("lay_honour")).show(goalOf(GameConfigManager::getSuperTouZi()[titlePlace()]));
        MyUtil::setItemInfo(widget.get("node_honour"), {.id = "I2901001"});
        MyUtil::showBinEffect(kTitleEffect, widget.get("node_honour"));
    }
};
PANEL(Panel_supertouzi);

class Panel_touzijieli : public InvestmentPage {
public:
    Panel_touzijieli()
        : InvestmentPage({"UI_touzijieli.csb", Activity_Tzjl, C_3018_NULL, C_3017_IdMsg, GameConfigManager::getGlobalPars("relaydayprice"),
                          false, 909, "tzjlGoodId", "activity_bg/kfhd/bt_bg_touzi3.jpg"}) {}

    // Replaces the base's onOpen without calling it: the rows are not drawn at once but when
    // EVENT_ACTIVE_TOUZI comes for this activity and calls refresh.
    void onOpen(const Value&) override { net().sendPbMsg(C_3016_NULL); }

private:
    Value leftRows() const override { return GameConfigManager::getTouZiJieLiByType("checkJieLiDay"); }
    Value rightRows() const override { return GameConfigManager::getTouZiJieLiByType("checkKillLvMonsterCount"); }

    // checkPar is a list here. For days its first value is the day; for kills the second is the
    // number to reach, and the colour tells whether kills_ has got there.
    std::string conditionOf(const Value& row) const override {
        const Value goal = row["checkPar"];
        if (row["checkName"] == "checkJieLiDay") return LangConst("txt_tzjl_1", goal[1]);
        const int kills = killsOf(row);
        const char* color = metColor(kills >= goal[2].i());
        return LangConst("txt_tzjl_2", goal[1]) + "<br/>" + LangConst("txt_tzjl_3", color, kills, goal[2]);
    }

    // A row the server has no entry for counts as 0 kills.
    int killsOf(const Value& row) const {
        for (const Value& entry : kills_.items())
            if (entry["strValue"] == row["id"]) return entry["intValue"].i();
        return 0;
    }

    // The opening time is in milliseconds, so the nine days are too: 9 * 86400 * 1000 = 777600000.
    double soldUntil() const override { return game::getSvrOpenTime() + kLastDay * kDaySeconds * 1000; }

    // kills_ is taken first, since the base draws the rows and conditionOf reads it there.
    // invested_ is set before the early return, so that a countdown started earlier sees the
    // purchase.
    void refresh() override {
        kills_ = record()["boss_list"];
        InvestmentPage::refresh();
        invested_ = isInvested();
        if (invested_) return;
        // The rest of today plus the whole days up to the ninth: on day 7 two days are added,
        // 172800 seconds. From day 10 on the days are negative and outweigh the rest of today, and
        // no countdown starts.
        const double left = AppUtil::getZeroDownTime(net().getServerTimeSecond()) + double(kLastDay - game::getSvrOpenDay()) * kDaySeconds;
        auto words = [](double seconds) { return LangConst("txt_tzjl_4") + AppUtil::formatTimer(seconds, AppUtil::kClock); };
        if (left <= 0) return;
        // When the time is up the page closes, unless a refresh has found the plan bought in the
        // meantime.
        MyUtil::showCountDown(widget.get("txt_tips"), left, words, [this] {
            if (!invested_) close();
        });
    }

    static constexpr int kLastDay = 9;             // of the server, on which it is sold

    Value kills_;
    bool invested_ = false;
};
PANEL(Panel_touzijieli);
