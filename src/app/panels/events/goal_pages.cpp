// The general events that are lists of goals: three that measure one total, and the bosses to kill.
#include "app/myutil/commands.h"
#include "app/ui/events/goal_list_page.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"

namespace {

// A derived page supplies only its Setting and, where the total is not the reply's count, its own
// totalOf. Each reply renews total_, which the head then shows above the goals.
class TotalGoalsPage : public GoalListPage {
protected:
    struct Setting {                               // texts are keys of LangConst
        const char* layout;
        const char* totalText;
        const char* goalText = nullptr;            // else the bare number
        int target = 1;                            // its place among the goal's parameters
        bool redDot = true;
        bool inDiamonds = false;
    };
    explicit TotalGoalsPage(Setting setting) : GoalListPage({setting.layout}, {.scrollsToOpenGoal = true}), setting_(setting) {}

    // Called for each reply, so an override that ignores the reply still gets read again whenever
    // one arrives.
    virtual int totalOf(const Value& reply) const { return reply["count"].i(); }

private:
    void onReply(const Value& reply) override { total_ = totalOf(reply); }
    void drawHead() override { showAmount(widget.get("lay_total"), LangConst(std::string_view(setting_.totalText), total_)); }

    void describe(const Value&, ClaimRow::Goal& shown) override {
        shown.redDot = setting_.redDot;
        // Pages not counted in diamonds keep the titles that the row already has.
        if (!setting_.inDiamonds) return;
        shown.unreachedTitle = LangConst("txt_hd_sclb16");
        shown.claimTitle = LangConst("txt_hd_sclb17");
    }

    void drawCell(Node cell, const Value& goal) override {
        // The same parameter place serves all goals of a page: with a target of 2 the second
        // parameter is shown, either alone or set into goalText.
        const Value target = targetOf(goal, setting_.target);
        showAmount(cell.get("lay_goal"), setting_.goalText ? LangConst(std::string_view(setting_.goalText), target) : target.str());
    }

    // Used for both the total and each goal. Arranging comes last, because the text and the
    // visible icon decide how much room the line takes.
    void showAmount(Node line, const std::string& text) const {
        showWords(line.get("txt_cost"), text);
        line.get("img_gold").setVisible(setting_.inDiamonds);
        Layout::arrange(line);
    }

    const Setting setting_;
    int total_ = 0;
};

}  // namespace

class Panel_tyhd_fbcc : public TotalGoalsPage {
public:
    // Has no goalText, so each goal shows as a bare number, taken from the second parameter.
    Panel_tyhd_fbcc() : TotalGoalsPage({.layout = "UI_tyhd_fbcc.csb", .totalText = "txt_tyhd_txt3", .target = 2, .redDot = false}) {}
};
PAGE(Panel_tyhd_fbcc, .daily = true);

class Panel_tyhd_fbdb : public TotalGoalsPage {
public:
    Panel_tyhd_fbdb() : TotalGoalsPage({.layout = "UI_tyhd_fbdb.csb", .totalText = "txt_tyhd_txt11", .goalText = "txt_tyhd_txt10"}) {}

private:
    // The total is the player's own level sum as the client knows it; the reply only prompts the
    // reading.
    int totalOf(const Value&) const override { return net().getAllFabaoLv(); }
};
PAGE(Panel_tyhd_fbdb, .daily = true);

class Panel_tyhd_ljxh : public TotalGoalsPage {
public:
    Panel_tyhd_ljxh() : TotalGoalsPage({.layout = "UI_tyhd_ljxh.csb", .totalText = "txt_tyhd_txt9", .inDiamonds = true}) {}
};
PAGE(Panel_tyhd_ljxh, .daily = true);

// A goal's parameters are the level of the bosses and how many.
class Panel_tyhd_fbjh : public GoalListPage {
public:
    Panel_tyhd_fbjh() : GoalListPage({"UI_tyhd_fbjh.csb"}) {}

private:
    void describe(const Value&, ClaimRow::Goal& shown) override { shown.redDot = false; }

    // Shows one goal with its first reward and the kills so far. An unreached goal offers the hunt
    // in place of the claim.
    void drawCell(Node cell, const Value& goal) override {
        const int level = targetOf(goal).i();
        const int kills = targetOf(goal, 2).i();
        const bool unreached = statusOf(goal["id"]) == Const::Active_NotGet;
        if (auto rewards = MyUtil::itemsOf(goal["rewardPar"]); !rewards.empty()) MyUtil::setItemInfo(cell.get("icon_bg"), rewards[0]);
        cell.get<Text>("txt_slogan").set(LangConst("txt_tyhd_txt1", level));
        // Kills beyond the goal are cut off: 7 of 5 shows as "5/5".
        cell.get<Text>("txt_num").set(formatText("%d/%d", {std::min(entryOf(goal["id"])["count"].i(), kills), kills}));
        // Only hides the claim button; for a reached goal its state is left as it was before this
        // call.
        if (unreached) cell.get("btn_get").setVisible(false);
        // The kill button is set both ways, so a cell drawn again after the goal is reached loses
        // it.
        cell.get<Button>("btn_kill").onClick([this, level] { hunt(level); }).setVisible(unreached);
    }

    void hunt(int level) const {
        MyUtil::openJzBossByLevel(level);
        close();
    }
};
PAGE(Panel_tyhd_fbjh, .daily = true);
