// The five daily grants of stamina, and the stock that they fill. All amounts are minutes.
#include <algorithm>
#include <cmath>

#include "app/const/privileges.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/hangup.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "core/clock.h"

namespace {

// Queries the server on opening and whenever a card or a watched attribute changes, then draws the
// stock and the five grants from the answer. The server's state of each grant is refined by time
// and type into Late or ToEarn, and the result decides the amounts shown, the button and what a
// click does. A claim is answered by 3028, which passes through the same drawing as 3027. The
// first three states are compared with the server's numbers, so their order must stay.
enum GrantState { NotYet, Claimable, Claimed, Late, ToEarn };      // the server knows the first three

constexpr int kGrants = 5;
constexpr int kForActiveness = 2;                  // a type of grant
constexpr int kClaimGlow = 470290;
constexpr Color kPlain{255, 167, 53}, kStar{174, 0, 255}, kKing{246, 217, 72};

// Rounds up, so 61 minutes already read as 2 hours.
double wholeHours(double minutes) { return std::ceil(minutes / 60); }
// Six minutes are a tenth of an hour: 100 minutes give floor(16.67) / 10, which is 1.6.
std::string hoursText(double minutes) { return numberText(std::floor(minutes / 6) / 10) + "小时"; }    // cut to one decimal

// Only the end of the span counts, in minutes of the day by the server's time. The end minute
// still belongs to it: 12:30 is 750, and the grant has ended from 751 on.
bool hasEnded(const Value& row) {                  // "11:30-12:30"
    const std::vector<std::string> end = util::split(util::split(row["time"].str(), "-").back(), ":");
    const Clock::Date now = Clock::localDate(Value(net().getServerTimeSecond()).i64());
    return now.hour * 60 + now.minute > numberOf(end.front()) * 60 + numberOf(end.back());
}

// The time is tested before the type, so a grant for activeness whose span is over becomes Late
// and not ToEarn. A claimed grant stays claimed whatever the time.
int stateOf(const Value& row, int told) {
    if (told != Claimed && hasEnded(row)) return Late;
    return told == NotYet && row["type"] == kForActiveness ? ToEarn : told;
}

// The cards' rewards are whole amounts and not additions, so the largest that applies is taken:
// 60, 120 and 180 give 180 with both cards, not 360.
double amountOf(const Value& row) {
    double minutes = row["reward"].num();
    if (net().checkVipLevel(Privilege::kByCard, Privilege::kStarCard)) minutes = std::max(minutes, row["reward1"].num());
    if (net().checkVipLevel(Privilege::kByCard, Privilege::kKingCard)) minutes = std::max(minutes, row["reward2"].num());
    return minutes;
}

void showDescription(ListView lines, const Value& row) {
    lines.clear();
    auto add = [&](const std::string& words, Color color) {
        auto line = lines.pushModel().get<Text>("txt_line").set(words);
        line.setColor(color);
        return line;
    };
    auto addBonus = [&](const char* words, const Value& withCard, Color color) {
        // Shows what a card gives beyond the plain reward: 120 against 60 reads as +1 hour. A card
        // that adds nothing gets no line.
        double more = withCard.num() - row["reward"].num();
        if (more <= 0) return;
        add(formatText(words, {wholeHours(more)}), color).setUnderline(true).onClick([] {
            LayerManager::open("Panel_vip_base", {{"tab", 2}});
        });
    };
    add(row["time"].str(), Const::COLOR_GREEN);
    add(row["hdTime"] ? formatText("获取%d活跃度", {row["hdTime"]}) : "时间段内可领", kPlain);
    addBonus("星耀特权+%d小时", row["reward1"], kStar);
    addBonus("王者特权+%d小时", row["reward2"], kKing);
}

void showAmounts(ListView lines, const Value& row, int state) {
    lines.clear();
    auto add = [&](const char* title, Color titleColor, const std::string& value, Color valueColor) {
        Node line = lines.pushModel();
        line.get<Text>("txt_label").set(title).setColor(titleColor);
        line.get<Text>("txt_value").set(value).setColor(valueColor);
    };
    add("体力:", kPlain, formatText("%d小时", {wholeHours(amountOf(row))}), Const::COLOR_GREEN);
    // The price concerns only a grant claimed after its time; its colour tells whether the player
    // has the diamonds.
    if (state != Late) return;
    const Color color = metTint(hasDiamonds(row["price"]));
    add("消耗:", color, row["price"].str() + "钻石", color);
}

// Attribute changes of other kinds end here, so that they do not each cost a query to the server.
bool touchesGrants(const Value& changes) {
    using namespace Const;
    for (int attribute : {attr_Vip1_EndTime, attr_Vip2_EndTime, attr_Vip3_EndTime, attr_gold, attr_bind_gold})
        if (changes.has(attribute)) return true;
    return false;
}

}  // namespace

class Panel_hangup_time : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hangup_time.csb");
        widget.get("btn_desc").onClick([] { LayerManager::open("Panel_sys_desc", {{"desc", LangConst("txt_hangup_time")}}); });
        grants_ = Com_listView(widget.get("list_task"), List{}, [this](Node cell, const Value& grant) { showGrant(cell, grant); });
        on({EVENT_BUY_VIP_RIGHT, EVENT_JINRITUIJIAN_VIP_TEQUAN_CHANGE}, [] { query(); });
        on(EVENT_ATTRIBUTE_CHANGE, [](const Value& event) {
            if (touchesGrants(event["msg"])) query();
        });
        // Both answers must carry status, count and list, as one function draws them.
        on({S_3027_TempMap, S_3028_TempMap}, ifGranted([this](const Value& state) { refreshHangUpTime(state); }));
        return widget;
    }

    void onOpen(const Value&) override { query(); }

private:
    static void query() { net().sendPbMsg(C_3027_NULL); }

    void refreshHangUpTime(const Value& state) const {
        const Value mostHours = GameConfigManager::getGlobalPars("maxHangUpTime");
        // The maximum is configured in hours and the stock comes in minutes, hence the 60.
        const double most = mostHours.num() * 60;
        const double stock = state["status"].num();
        widget.get<Text>("txt_now").set(formatText("%d小时", {wholeHours(state["count"].num())}));
        // A maximum of 0 would divide by zero, and a stock above the maximum would overfill the
        // bar.
        widget.get<ProgressBar>("img_bar").setPercent(most > 0 ? static_cast<float>(100 * std::min(stock / most, 1.0)) : 0);
        widget.get<Text>("txt_all_time").set(mostHours.str() + "h");
        widget.get<Text>("txt_time_left").set(hoursText(stock));
        double unclaimed = refreshTaskList(state["list"]);
        // What can still be gained is limited by the room left: with a maximum of 480, a stock of
        // 400 and 180 unclaimed, 80 minutes remain, shown as 1.3 hours. A stock above the maximum
        // gives 0 and not a negative number.
        widget.get<Text>("txt_left").set(hoursText(std::max(0.0, std::min(unclaimed, most - stock))));
    }

    double refreshTaskList(const Value& states) const {        // answers what is not claimed yet
        List grants;
        double unclaimed = 0;
        for (int id = 0; id < kGrants; ++id) {
            const Value row = GameConfigManager::getGameHangupTimeById(id);
            // Grant ids start at 0 but the server's list at 1, so grant 0 reads states[1].
            int state = stateOf(row, states[id + 1].i());
            // Late and ToEarn grants count too, since they can still be had by paying or by
            // earning them.
            if (state != Claimed) unclaimed += amountOf(row);
            grants.push({{"row", row}, {"state", state}});
        }
        grants_.setData(grants);
        return unclaimed;
    }

    void showGrant(Node cell, const Value& grant) {
        const Value row = grant["row"];
        const int state = grant["state"].i();
        cell.get<Image>("img_type").load(formatText("img_hg_%d.png", {row["type"]}));
        showDescription(cell.get<ListView>("list_desc"), row);
        showAmounts(cell.get<ListView>("list_time"), row, state);
        cell.get("img_get").setVisible(state == Claimed);

        const char* claims = state == Late ? "补领" : "领取";
        auto button = cell.get<Button>("btn_get").setTitle(state == ToEarn ? "前往" : claims);
        // The handler keeps the id and state as drawn; the next answer brings the list new data
        // and so new handlers.
        button.setVisible(state != Claimed).onClick([this, id = row["id"], state] { claim(id, state); });
        MyUtil::setGray(button, state == NotYet || state == Claimed);
        // A cell may be drawn again in another state, so the glow has to be taken off as well as
        // put on.
        if (state == Claimable) MyUtil::showBinEffect(kClaimGlow, button, {.offset = {0, -3}, .scaleX = 0.87f});
        else MyUtil::removeBinEffectFrom(button);
    }

    void claim(const Value& id, int state) {
        // A grant still to be earned sends nothing: the way to earn it opens and this window
        // closes.
        if (state == ToEarn) {
            LayerManager::open("Panel_week_base", {{"tab", 2}});
            return close();
        }
        // The second value is 1 for a late claim and 0 for one in time.
        ask(C_3028_Int2IdMsg, {{"intValue", id}, {"intValue2", state == Late ? 1 : 0}});
    }

    Com_listView grants_;
};
PANEL(Panel_hangup_time, .daily = true, .sampleCommand = "gmstamina");
