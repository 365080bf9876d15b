// The weekly activeness card: bought on Mondays, it pays at each threshold of the week's activeness. A missed one can be made up
// for diamonds.
#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/recharge.h"
#include "app/manager/config/welfare.h"
#include "app/manager/recharge/VipManager.h"
#include "app/myutil/costs.h"
#include "app/ui/window.h"

using namespace Const;

// Offers the card while it is unbought and lists its steps with what can be claimed or made up.
// Opening checks the header first, and only if the offer still stands asks the server for the
// card. The list is filled by EVENT_ACTIVE_HYDZK alone, so claims and purchases end in a new query
// instead of changing the cells themselves. The state of the card is kept among the player values
// and decides both the header and how the steps are read.
class Panel_week_houyuedu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_week_huoyuedu.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/week_hyd_bg_1.jpg", true);
        list_ = Com_listView(widget.get("list"), List{}, [this](Node cell, const Value& step, int place) { showStep(cell, step, place); });
        on(EVENT_ACTIVE_HYDZK, [this](const Value& event) {
            // The header is checked again with each answer, because the day may have changed or
            // the card been bought since the window opened.
            if (showHeader()) list_.setData(stepsOf(event["msg"]));
        });

        // The weekly constant "gold" names the goods. If they are not found, the button stays
        // visible but disabled, with a text in place of the price.
        Value goods = GameConfigManager::getGameRechargeByGoodId(GameConfigManager::getGameWeekHuoYueDuConst("gold")["value"]);
        Node buy = widget.get("btn_go").onClick([this, goods] { buyCard(goods["id"]); });
        buy.get<Text>("txt_cost").set(goods ? LangConst("txt_hd_sclb4", goods["rmb"]) : "暂未开售");
        MyUtil::setButtonEnable(buy, bool(goods));
        return widget;
    }

    void onOpen(const Value&) override {
        if (showHeader()) net().sendPbMsg(C_1316_NULL);
    }

private:
    bool showHeader() {                            // false: it is too late for this week, and the window has closed
        constexpr int kMonday = 1;
        // Server time comes in milliseconds; the calendar helpers here are given seconds.
        double now = net().getServerTime() / 1000;
        bool bought = cardState() > 0;
        // A bought card can be opened on any day of the week, an unbought one on Monday only.
        if (!bought && AppUtil::getWeek(now) != kMonday) {
            ActiveManager::showActive(Activity_Hydzk_1, false);
            endOffer();
            return false;
        }
        widget.get("btn_go").setVisible(!bought);
        widget.get<Text>("txt_hyd").set(LangConst("txt_zshd_txt3") + numberText(playerValue(attr_week_hyd))).setVisible(bought);
        Node time = widget.get("txt_time").setVisible(!bought);
        auto write = [](double left) { return LangConst("txt_tzjl_4") + AppUtil::formatTimer(left, AppUtil::kClock); };
        // A countdown left running after the purchase would call endOffer and close the window on
        // a buyer.
        if (bought) MyUtil::stopCountDown(time);
        else MyUtil::showCountDown(time, AppUtil::getZeroDownTime(now), write, [this] { endOffer(); });
        return true;
    }

    // Only with the card can its first step be claimed. So that is tried before a second payment.
    void buyCard(const Value& goodsId) {
        constexpr int kBought = 1;
        if (!VipManager::mayBePaid(goodsId)) return VipManager::sendRecharge(goodsId);
        // A full bag may be why the claim was refused, so it must not lead on to a payment.
        auto refused = [goodsId] {
            if (!net().isBagFull()) VipManager::sendRecharge(goodsId);
        };
        // The state is stored as bought because showHeader reads it when the answer to the query
        // arrives.
        ask(C_1317_Int2IdMsg, {{"intValue", 0}},
            {.store = [] { net().setPlayerValue(attr_week_hyd_status, kBought); }, .draw = [this] { query(); }, .refused = refused});
    }

    void endOffer() {
        ActiveManager::showActive(Activity_Hydzk, false);
        close();
    }

    // Only the first step that was missed can be made up, and only while nothing before it waits.
    static Value stepsOf(const Value& card) {
        constexpr int kFirstStepWaits = 2;         // a state of the card
        List steps;
        // While the first step waits, everything missed after it is blocked from the start.
        bool blocked = cardState() == kFirstStepWaits;
        for (const Value& entry : card["list"].items()) {
            int status = entry["intValue"].i();
            // The card's state overrides the status sent for the first entry, unless that one is
            // already taken.
            if (steps.empty() && cardState() == kFirstStepWaits && status != Active_HasGet) status = Active_CanGet;
            // A step not reached counts as missed only when the card's own status is not 0;
            // otherwise it can still be earned.
            bool missed = status == Active_NotGet && card["stauts"].i() != 0;
            steps.push({{"id", entry["strValue"]}, {"status", status}, {"missed", missed}, {"canMakeUp", missed && !blocked}});
            // With card state 1, a card status other than 0 and steps taken, not reached, not
            // reached, the second can be made up and blocks the third, which is still shown as
            // missed.
            blocked = blocked || missed || status == Active_CanGet;
        }
        return steps;
    }

    void showStep(Node cell, const Value& step, int place) {
        Value row = GameConfigManager::getGameWeekHuoYueDu(step["id"].str());
        bool first = place == 1;
        bool missed = bool(step["missed"]);
        // One function serves both buttons, since claim reads from the step whether it is a normal
        // claim or a paid one.
        std::function<void()> take = [this, step, first] { claim(step, first); };
        cell.get<Text>("txt_cost").set(row["gold"].str() + LangConst("common_diamond")).setVisible(missed);
        ClaimRow(cell).show(
            {.status = step["status"],
             .title = first ? LangConst("txt_hd_hydzk_1") : LangConst("txt_hd_hydzk_2", row["needValue"]),
             .rewards = row["rewards"],
             .claim = take,
             .go = step["canMakeUp"] ? take : nullptr,
             .claimTitle = LangConst("btn_task1"),
             .goTitle = LangConst("txt_hd_hydzk_3"),
             .unreachedTitle = missed ? LangConst("txt_hd_hydzk_3") : ""});
    }

    void claim(const Value& step, bool first) {
        auto drawAnswer = [this] { query(); };
        // The first step has a message of its own, the same one buyCard tries. The others send
        // their id, with 1 for a missed step to be made up and 0 for an earned one.
        if (first) ask(C_1317_Int2IdMsg, {{"intValue", 0}}, drawAnswer);
        else ask(C_1318_IntStrMsg, {{"strValue", step["id"]}, {"intValue", step["missed"] ? 1 : 0}}, drawAnswer);
    }

    void query() { ask(C_1316_NULL, {}); }

    static int cardState() { return net().getPlayerValue(attr_week_hyd_status).i(); }

    Com_listView list_;
};
PANEL(Panel_week_houyuedu);
