// The contests of the first week, one for each way to grow: goals whose rewards only so many players of the server can claim.
#include <cmath>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/ui/events/goal_list_page.h"
#include "app/ui/window.h"

using namespace Const;

// Puts several contests behind one strip of tabs and lists the goals of the chosen one, contest_.
// Through activityId() the inherited page follows that choice, so choosing a tab redraws and asks
// the server only if no reply is there yet. The goals keep their configured order until an answer
// or a claim sets sorted_; then claimable ones move to the top. A new choice or a change of an
// activity's status clears it again.
class Panel_opensvr_rolefight : public GoalListPage {
public:
    Panel_opensvr_rolefight() : GoalListPage({.layout = "UI_opensvr_rolefight.csb", .asks = Asks::Once}, {.list = "Panel_content"}) {}

private:
    void build() override {
        Value all = GameConfigManager::getOpenSvrByHdId(row()["id"]);
        for (const Value& contest : all.items())
            if (ActiveManager::isInsideHours(contest)) contests_.push(contest);
        contests_.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
        // The host may wish for a tab by its position. If that position holds no running contest,
        // the first one is taken.
        contest_ = contests_[hostTab.wish.i()] ? contests_[hostTab.wish.i()] : contests_[1];
        // The strip has a cell for each configured contest, while contests_ holds only the running
        // ones. With seven configured and three running, cells 4 to 7 get an empty contest, which
        // showTab() draws as a grey tab without touch.
        tabs_ = Com_listView(widget.get("Panel_btnlist"), all.size(), {.fadeIn = false}, [this](Node cell, const Value&, int index) {
            showTab(cell, contests_[index]);
        });
        on(EVENT_ACTIVE_STATUS_CHANGE, [this] {
            sorted_ = false;
            redraw();
        });
    }

    Value activityId() const override { return contest_ ? contest_["id"] : row()["id"]; }
    void onReply(const Value&) override { sorted_ = true; }
    void drawHead() override { tabs_.refresh(); }

    // A contest that has not begun keeps its place in the strip.
    void showTab(Node tab, const Value& contest) {
        // An empty contest must not count as chosen, even while contest_ is empty itself.
        bool chosen = contest && contest == contest_;
        tab.get<Image>("img_tab").load(chosen ? "tabhengxiangxuanzhong.png" : "tabhengxiang.png");
        tab.get<Text>("title").set(contest ? contest["activeName"].str() : "敬请期待").setColor(chosen ? TAB_SELECTED_COLOR : TAB_DEFAULT_COLOR);
        tab.get("img_red").setVisible(contest && ActiveManager::getActiveStatus(contest["id"]) == Active_CanGet);
        tab.onClick([this, contest] { choose(contest); }).setTouchable(bool(contest)).setGray(!contest);
    }

    void choose(const Value& contest) {
        contest_ = contest;
        // A contest answered earlier is shown in its configured order, until a new answer or a
        // claim sorts it.
        sorted_ = false;
        redraw();                                  // the goals of the last contest must not stay while this one is asked for
        goalList().jumpToTop();
        if (!reply()) query();
    }

    Value goals() const override {
        // An empty list clears the goals of the previous contest until the answer comes.
        if (!reply()) return List{};
        Value goals = subRows();
        // Claimable goals get -1 and so come before the other statuses, which follow in rising
        // order.
        auto rank = [this](const Value& goal) { return statusOf(goal["id"]) == Active_CanGet ? -1 : statusOf(goal["id"]); };
        if (sorted_) goals.sort([&](const Value& a, const Value& b) { return rank(a) < rank(b); });
        return goals;
    }

    void describe(const Value& goal, ClaimRow::Goal& shown) override {
        shown.title = conditionOf(goal);
        shown.claimTitle = "领取奖励";
        shown.goTitle = "立即提升";
        shown.go = [command = contest_["par"]] { MyUtil::doLinkCmd(command); };
    }

    void drawCell(Node cell, const Value& goal) override {
        // The reply counts the claims made so far: a limit of 50 with 12 claimed leaves 38.
        // Without a limit this number is not shown.
        int left = goal["receiveCount"].i() - entryOf(goal["id"])["count"].i();
        bool limited = bool(goal["receiveCount"]);
        const Value way = contest_["par"];
        // The contest's link also names the system to grow in, and the button is grey while that
        // system is not open.
        MyUtil::setGray(cell.get("btn_go"), !FunManager::checkIsOpen(way[2].str(), way[3], true));
        cell.get<Text>("txt_con2").set(limited ? std::to_string(left) : "无限制").setColor(metTint(!limited || left > 0));
    }

    void claimGoal(const Value& goal) override {
        claim(goal["id"], {.store = [this, entry = keptEntry(goal["id"])] {
            // The player's own claim is added to the kept entry, so the number left falls by one
            // without asking the server again.
            entry.set("count", entry["count"].i() + 1);
            sorted_ = true;
        }});
    }

    // The target as the windows of its system count it.
    std::string conditionOf(const Value& goal) const {
        constexpr double kStarsOfATier = 10;
        Value target = targetOf(goal);
        Value stars;
        Value condition = goal["completeCondition"];
        if (condition == "cloakLvCondition") {
            // The stored level is one below the one displayed: 4 is shown as 5.
            target = target.num() + 1;
        } else if (Value level = GameConfigManager::getFumoByLv(target); level && condition == "fumoLvCondition") {
            target = level["jieji"];
            stars = level["star"];
        } else if (Value model = GameConfigManager::getShenluModelByTypeIndex(0, target); model && condition == "feiHuZhuaLvCondition") {
            // Ten models make one tier: index 23 gives 2.3, rounded up to tier 3, while index 20
            // is still tier 2. The star comes from the model itself.
            target = std::ceil(model["index"].num() / kStarsOfATier);
            stars = model["Estar"];
        }
        // The contest names its own text, which receives the converted target and the stars. A
        // condition that matches no case above passes its target unchanged.
        return LangConst(contest_["txts"], target, stars.i());
    }

    List contests_;                                // those that run, in the order of their tabs
    Value contest_;
    Com_listView tabs_;
    bool sorted_ = false;                          // by status: only right after an answer
};
PAGE(Panel_opensvr_rolefight);
