// The zodiac gate: recharges fill it, then its bosses are hunted for contribution. Its window, and the rewards by rank.
#include <algorithm>

#include "app/AppUtil.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/commands.h"
#include "app/myutil/costs.h"
#include "app/myutil/creatures.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

constexpr char kBackground[] = "imgbg/bg_shengxiao.jpg";

Value constants() { return getGameSxConst("1"); }

// "I2603001#10"
void fillReward(Node cell, const Value& reward) {
    // The example gives "I2603001" as the id and 10 as the count. The same id looks up the badge;
    // items without one hide the mark.
    Value parts = util::splitList(reward, "#");
    MyUtil::setItemInfo(cell.get("icon"), {.id = parts[1], .count = parts[2].i()});
    Value badge = getSxIcons(constants())[parts[1]];
    Node mark = cell.get("img").setVisible(bool(badge));
    if (badge) showWordedArt(mark, "level_" + badge.str() + ".png", badge.str() + "级", "button.danger");
}

void showRewards(Node list, const Value& rewards) { Com_listView(list, rewards, fillReward); }

// The returned function owns its pattern, as the countdown goes on calling it long after this one
// has returned.
MyUtil::SecondsFormat timeIn(std::string pattern) {
    return [pattern = std::move(pattern)](double left) { return formatText(pattern, {AppUtil::formatTimer(left, AppUtil::kDaysInWords)}); };
}

// bossId may name several monsters, separated by commas; the first stands for them all. An entry
// without a known monster gives nothing, which showHunt relies on to leave it out.
Value bossOf(const Value& entry) { return getMonster(util::splitList(getGameSxKaimen(entry["intValue"])["bossId"], ",")[1]); }

void fillRank(Node cell, const Value& seat) {
    constexpr Color kHeld{255, 228, 178}, kVacant{190, 143, 85};
    bool held = !seat["strValue"].str().empty();
    // Seats use the same ranks as the reward tiers, so the rank is the index. A rank past the last
    // tier gets no text, unless the seat has a contribution.
    Value tier = getSxRankRewards(constants())[seat["intValue"].i()];
    std::string contribution = tier ? LangConst("txt_sx_3", tier["value"]) : "";
    // A contribution other than 0 takes the place of the tier's value, so a vacant seat can still
    // tell what its rank asks for.
    if (seat["intValue2"].num() != 0) contribution = LangConst("txt_sx_11", seat["intValue2"]);
    cell.get<Text>("txt_rank").set(seat["intValue"]);
    cell.get<Text>("txt_name").set(held ? net().getRealName(seat["strValue"]) : LangConst("txt_sx_9")).setColor(held ? kHeld : kVacant);
    cell.get<Text>("txt_desc").set(contribution).setColor(held ? Const::COLOR_RED : kVacant);
}

}  // namespace

// Stays hidden until the server has sent a state, then shows one of two pages: the gate while
// status is 0, the hunt otherwise. Each new state goes through showState, which ends the old
// timers before it draws. When the hunt's countdown runs out, askAgain fetches the next state, and
// the cycle starts over.
class Panel_sx_kaimen : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_sx_kaimen.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), kBackground, true);
        widget.get("btn_go").onClick([] { MyUtil::showRechargePanel(); });
        widget.get("img_reward").onClick([] { LayerManager::open("Panel_sx_reward"); });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_3014_KaiMenOpenBuilder, [this](const Value& event) {
            // A refusal closes the window only while there is nothing to show. Once a state has
            // arrived, a later refusal leaves it on the screen.
            if (event["result"] == 0 && event["msg"]) showState(event["msg"]);
            else if (!hasState_) close();
        });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_sxsh_gongxian}, [this] { showContribution(); }));
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_todayrecharge_gold}, [this] { showMissing(); }));
        // Hidden before the request goes out, so the raw layout is never seen; showState makes it
        // visible.
        widget.setVisible(false);
        askForState();
    }

private:
    static void askForState() { net().sendPbMsg(C_3014_IntIdMsg, {{"intValue", 0}}); }

    // A server may go on saying that no time is left.
    void askAgain() {
        constexpr double kPause = 5000;
        // Drops a wait that is still pending, so at most one timer leads back here.
        widget.stopTimer(asking_);
        // Without an earlier request the wait is 0 and it asks at once. Asked at 10000 and called
        // again at 12000, it waits 3000 ms, then passes this test once more.
        double wait = askedAgainAt_ ? *askedAgainAt_ + kPause - game::getTime() : 0;
        if (wait > 0) {
            asking_ = widget.after(wait / 1000, [this] { askAgain(); });
            return;
        }
        // Noted before the request is sent, so that even an immediate answer that leads back here
        // meets the pause.
        askedAgainAt_ = game::getTime();
        askForState();
    }

    void showState(const Value& state) {
        bool isGate = state["status"].i() == 0;
        hasState_ = true;
        widget.setVisible(true);
        widget.stopTimer(asking_);
        // A countdown left over from the hunt would call askAgain while the gate is shown.
        // showHunt starts its own again.
        MyUtil::stopCountDown(widget.get("panel_rank").get("txt_desc_1"));
        widget.get("panel_kaimen").setVisible(isGate);
        widget.get("panel_rank").setVisible(!isGate);
        if (isGate) showGate();
        else showHunt(widget.get("panel_rank"), state);
        showProgress(state["count"].num(), constants()["maxValue"].num());
    }

    void showProgress(double count, double goal) const {
        // Strictly greater: at 100 of 100 the bar is full and still shown, and only 101 brings the
        // notice. The percentage is capped at 100, and a goal of 0 gives 0 instead of a division
        // by zero.
        bool isOver = count > goal;
        widget.get<Text>("txt_lb").set(formatText("%d/%d", {count, goal}));
        widget.get<ProgressBar>("lay_jindutiao").setPercent(goal > 0 ? static_cast<float>(100 * std::min(count / goal, 1.0)) : 0);
        widget.get("panel_top").setVisible(!isOver);
        widget.get("txt_1").setVisible(!isOver);
        widget.get("panel_tips").setVisible(isOver);
        Node notice = widget.get("txt_tips_2");
        // An earlier countdown has to end here, or it would still close the window when it runs
        // out.
        if (!isOver) return MyUtil::stopCountDown(notice);
        int toMidnight = AppUtil::getZeroDownTime(net().getServerTimeSecond());
        MyUtil::showCountDown(notice, toMidnight, timeIn(LangConst("txt_sx_10")), [this] { close(); });
    }

    void showGate() const {
        Node view = widget.get("panel_kaimen");
        Value rewards = util::splitList(constants()["rewards"]);
        // The first part of the rewards is a list joined by "&", the second a single item with a
        // cell of its own.
        showRewards(view.get("list"), util::splitList(rewards[1], "&"));
        fillReward(view.get("item"), rewards[2]);
        view.get<UIRichText>("txt_desc_2").setString(LangConst("txt_sx_2"));
        showMissing();
    }

    // Apart from showGate because a recharge while the window is open changes this line alone.
    // With 1000 needed and 300 recharged today it names 700; from 0 downwards another text
    // appears.
    void showMissing() const {
        double missing = constants()["gold"].num() - net().getTodayRechargeGold().num();
        auto text = widget.get("panel_kaimen").get<UIRichText>("txt_desc_1");
        text.setString(missing > 0 ? LangConst("txt_sx_1", missing) : LangConst("txt_sx_12"));
    }

    void showHunt(Node view, const Value& state) {
        List bosses;
        for (const Value& entry : state["tasklist"].items())
            if (bossOf(entry)) bosses.push(entry);
        Com_listView(view.get("list_boss"), bosses, [this](Node cell, const Value& entry) { fillBoss(cell, entry); });
        Com_listView(view.get("list_rank"), state["ranklist"], {.showItemBg = true}, fillRank);
        view.get<UIRichText>("txt_1").setString(LangConst("txt_sx_4"));
        showContribution();
        // Milliseconds to seconds; a time already past counts as 0.
        double left = std::max(0.0, state["time"].num() / 1000);
        // If no countdown starts, the next state is asked for right away. Should that again have
        // no time left, the call comes back here, and only the pause in askAgain keeps this from
        // becoming a tight loop.
        if (!MyUtil::showCountDown(view.get("txt_desc_1"), left, timeIn(LangConst("txt_sx_6")), [this] { askAgain(); })) askAgain();
    }

    void showContribution() const {
        double own = playerValue(Const::attr_sxsh_gongxian);
        widget.get("lay_own").get<UIRichText>("txt_gongxian").setString(LangConst("txt_sx_5", own));
    }

    void fillBoss(Node cell, const Value& entry) const {
        Value boss = bossOf(entry);
        Color color = Const::color_quality_4b[boss["quality"].i()];
        bool killed = entry["intValue2"] == 1;
        cell.get<Text>("txt_name").set(LangConst["monLevel"][boss["dengjie"].i()]).setColor(color);
        cell.get<Text>("txt_lv").set(LangConst("txt_sx_7", boss["name"], boss["lv"])).setColor(color);
        cell.get<Text>("txt_gongxian").set(LangConst("txt_sx_8", getGameSxKaimen(entry["intValue"])["value"]));
        Node figure = cell.get("img_boss");
        // A cell may be filled more than once, and each time adds a figure.
        figure.removeChildren();
        MyUtil::showCreature(figure, boss["resId"], boss["name"], {.offX = -35, .offY = -50});
        cell.get("img_kill").setVisible(killed);
        // The handler outlives this call, so it takes a copy of the grade and no reference to the
        // local boss.
        Node button = cell.get("btn").onClick([this, grade = boss["dengjie"].i()] {
            MyUtil::openJzBoss(grade);
            close();
        });
        MyUtil::setButtonEnable(button, !killed);
    }

    bool hasState_ = false;
    // Empty until the first repeat, which therefore doesn't wait. The request made on opening
    // isn't recorded here.
    std::optional<double> askedAgainAt_;           // ms
    int asking_ = 0;                               // timer
};
PANEL(Panel_sx_kaimen);

class Panel_sx_reward : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_sx_reward.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), kBackground, true);
        Node tiers = widget.get("lay_tiers");
        int rank = 0;
        // The rank is just the place in the table, from 1, so the order of the tiers there decides
        // which reward belongs to whom.
        for (const Value& tier : getSxRankRewards(constants()).items()) addTier(tiers.as<ListView>(), tier, ++rank);
        return widget;
    }

private:
    void addTier(ListView tiers, const Value& tier, int rank) const {
        constexpr size_t kInOneLine = 6;
        Value rewards = tier["reward"];
        // Up to 6 rewards fit in one line; from 7 on the row with two lists is cloned instead.
        bool twoLines = rewards.size() > kInOneLine;
        Node row = widget.get(twoLines ? "row_double" : "row_single").clone().setName("row").setVisible(true);
        tiers.push(row);
        showWordedArt(row.get("rank"), formatText("rank_%d.png", {rank}), formatText("第%d名", {rank}));
        row.get<Text>("txt_desc").set(LangConst("txt_sx_3", tier["value"]));
        if (!twoLines) return showRewards(row.get("list"), rewards);
        List top, bottom;
        // The half is rounded down, so an odd one goes to the bottom: 7 rewards make 3 and 4, 8
        // make 4 and 4.
        for (const Value& reward : rewards.items()) (top.size() < rewards.size() / 2 ? top : bottom).push(reward);
        showRewards(row.get("list_top"), top);
        showRewards(row.get("list_bottom"), bottom);
    }
};
PANEL(Panel_sx_reward, .layerLv = 3, .shade = 1);
