/*
 * Shows one treasure bowl: its purchase, its days and the time online that today's payment needs.
 * Opening the page draws the purchase from the player's attribute at once and sends a query; the
 * days and the clock wait for the answer in dealMsg3065(). That answer fills states_ and the three
 * time fields, from which the list, the countdown and the protected helpers all work. Later
 * changes of the attribute refresh only the purchase and the clock.
 */
#include "app/ui/events/treasure_bowl_page.h"

#include <algorithm>
#include <cmath>

#include "app/AppUtil.h"
#include "app/manager/config/recharge.h"
#include "app/manager/recharge/VipManager.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"

using namespace Const;
using namespace GameConfigManager;

static Value constant(const std::string& key) { return getGameSevenDaysConst(key)["value"]; }

Node TreasureBowlPage::init(const Value&) {
    widget = LayerManager::LoadWidget(options_.layout);
    days_ = Com_listView(widget.get("list"), Value::list(), [this](Node cell, const Value& row, int position) {
        showDay(cell, row, position);
    });
    showScrollHint(days_, widget.get("img_bottom"));
    onWhileShown(S_3065_RandomItemlowResp, [this](const Value& event) { dealMsg3065(event); });
    // Attributes change for many reasons; only a message that carries this bowl's own one matters
    // here.
    onWhileShown(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) {
        if (event["msg"].has(options_.status)) updateTouziStatus();
    });
    return widget;
}

void TreasureBowlPage::onOpen(const Value&) {
    const Value goods = getGameRechargeByGoodId(constant(options_.goodsKey));
    widget.get<Text>("txt_tips").set(LangConst("txt_hd_sclb22", goods["vipExp"].num()));
    widget.get<Text>("txt_cost").set(LangConst("txt_hd_sclb4", goods["rmb"].num()));
    widget.get("btn_touzi").onClick([goods] { VipManager::sellOnce(goods["id"]); });
    showPurchase();
    MyUtil::downAndLoadTexture(widget.get("img_title"), constant(options_.pictureKey), true);
    query();
}

Value TreasureBowlPage::bowlId() const { return constant(options_.idKey); }
// Clamped to -1, 0 or 1, so callers need only look at the sign, however large the attribute is.
int TreasureBowlPage::status() const { return std::clamp(net().getPlayerValue(options_.status).num(), -1.0, 1.0); }
int TreasureBowlPage::countDays(int state) const { return static_cast<int>(std::ranges::count(states_, state)); }
bool TreasureBowlPage::isAllClaimed() const { return countDays(Active_HasGet) == std::ssize(states_); }
// The server tells the time online once, so what has passed since toldAt_ is added here. With a
// target of 1800, 600 told and 100 seconds gone by, 1100 are left.
double TreasureBowlPage::secondsToTarget() const { return targetSeconds_ - onlineSeconds_ - (net().getServerTimeSecond() - toldAt_); }
void TreasureBowlPage::query() const { net().sendPbMsg(C_3065_IdMsg, {{"strValue", bowlId().str()}}); }

// Order matters: states_ and the time fields must be complete before showDays() and
// updateTouziStatus() read them. A failed answer changes nothing, so the last known days stay.
void TreasureBowlPage::dealMsg3065(const Value& event) {
    constexpr double kReachedSeconds = 3600;
    if (event["result"].i() != 0) return;
    const Value msg = event["msg"];
    // A count of -1 means that today's time is reached; otherwise it is the time online in
    // milliseconds.
    const bool reachedToday = msg["count"] == -1;
    states_.clear();
    for (const Value& day : msg["list"].items()) states_.push_back(day["intValue"].i());

    // Once today's time is reached, the first locked day is tomorrow's.
    const auto open = std::ranges::find_if(states_, [&](int state) {
        return reachedToday ? state == Active_NotGet : state != Active_HasGet;
    });
    // Days count from 1, "open" from 0. Not reached, with states taken, locked: index 1 plus 1
    // gives day 2. Reached, with taken, claimable, locked: the locked one at index 2 is
    // tomorrow's, so today is 2 with nothing added. If no day is found, the end of the list
    // already equals the number of the last day. The lower bound of 1 covers a reached day whose
    // first state is still locked.
    const int today = std::max(1, static_cast<int>(open - states_.begin()) + (reachedToday || open == states_.end() ? 0 : 1));
    targetSeconds_ = states_.empty() ? 0 : getGameSevenDays(bowlId())[today]["online"].num() * 60;
    // A reached day comes without a time, so a full hour stands for it. secondsToTarget() is then
    // not above 0 as long as the row asks for at most 60 minutes.
    onlineSeconds_ = reachedToday ? kReachedSeconds : std::floor(msg["count"].num() / 1000);
    toldAt_ = net().getServerTimeSecond();
    hasState_ = true;
    showDays();
    updateTouziStatus();
}

void TreasureBowlPage::showPurchase() const {
    const Button purchase = widget.get<Button>("btn_touzi");
    purchase.setTitle(status() == 0 ? "购买" : "已购买");
    MyUtil::setButtonEnable(purchase, status() == 0);
}

// Runs after each answer and each change of the attribute, so it must cope with a clock that is
// already running.
void TreasureBowlPage::updateTouziStatus() {
    const Text time = widget.get<Text>("txt_time");
    showPurchase();
    // Stopped before the text is set, or the old countdown would go on writing over it.
    MyUtil::stopCountDown(time);
    time.set(status() == 0 ? LangConst("txt_hd_sclb24") : "").setVisible(status() >= 0);
    // Before the first answer the target is still 0 and there is no time to show, hence hasState_.
    if (status() > 0 && hasState_) showOnlineTime();
    if (status() < 0) net().dispatchEvent(EVENT_RECHARGE_INIT);
}

void TreasureBowlPage::showOnlineTime() const {
    // The counter runs on past the target, but the text stops there: with a target of 1800, 2000
    // seconds are written as 1800. The target is copied, so the line does not change until the
    // countdown is started anew.
    auto line = [target = targetSeconds_](double seconds) {
        return LangConst("txt_hd_sclb23") + AppUtil::formatTimer(std::min(seconds, target), AppUtil::kMinuteClock) + "/" +
               AppUtil::formatTimer(target, AppUtil::kMinuteClock);
    };
    const double online = std::max(1.0, onlineSeconds_ + net().getServerTimeSecond() - toldAt_);
    MyUtil::showCountDown(widget.get("txt_time"), online, line, {}, {.is_up = true});
}

void TreasureBowlPage::showDays() const {
    constexpr int kFirstRow = 3;
    days_.setData(getGameSevenDays(bowlId()));
    // Brings the first claimable day into view. Days 1 to 3 cause no jump; day 4 does. Without a
    // claimable day the position would lie one past the end, so that case is tested first.
    const auto claimable = std::ranges::find(states_, Active_CanGet);
    const int position = static_cast<int>(claimable - states_.begin()) + 1;
    if (claimable != states_.end() && position > kFirstRow) days_.jumpToIndex(position);
}

void TreasureBowlPage::showDay(Node cell, const Value& row, int position) {
    // A row of the table beyond what the server told of counts as locked.
    const int state = position <= std::ssize(states_) ? states_[static_cast<size_t>(position) - 1] : Active_NotGet;
    const Node button = cell.get("btn_get").onClick([this, row, position] { claim(row, position); });
    cell.get<Text>("txt_day").set(LangConst("txt_hd_sclb20", row["day"]));
    cell.get<Text>("txt_gold").set(LangConst("txt_hd_sclb13", row["rewardPar"]));
    cell.get("img_red").setVisible(state == Active_CanGet);
    MyUtil::setGray2(cell, state == Active_HasGet);
    MyUtil::setButtonEnable(button, state == Active_CanGet);
}

void TreasureBowlPage::claim(const Value& row, int position) {
    // Marks the day as taken without a new query. The size is tested again because a newer answer
    // may have replaced states_ while the claim was under way. Drawing is kept apart from this,
    // since afterClaim() is also due when the page has closed.
    auto store = [this, position] {
        if (position <= std::ssize(states_)) states_[static_cast<size_t>(position) - 1] = Active_HasGet;
        afterClaim();
    };
    ask(C_3066_IntStrMsg, {{"intValue", row["id"]}, {"strValue", bowlId().str()}}, {.store = store, .draw = [this] { showDays(); }});
}
