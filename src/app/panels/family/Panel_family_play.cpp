// The guild's plays, each with the guild level that unlocks it.
#include "app/control/task/TaskControl.h"
#include "app/manager/guide/GuideManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/panels/family/boss_plays.h"
#include "app/server_days.h"
#include "app/ui/art/worded_art.h"

namespace {

// Fills a grid of eight cells with the plays open to guilds today and pads the rest with
// placeholders. Opening the page only asks for the guild's info; when that comes, build renews
// plays_ and the grid, which draws each cell through showPlay or showPlaceholder. A Play carries
// what its cell shows and the command its button runs, and go checks the level before running it.
struct Play {
    const char *name, *title, *icon;               // the name stands for the title picture while that is missing
    Value command;
    int level = 1;
    bool isBoss = false;
};

std::vector<Play> playsOfToday() {
    constexpr int kActivityTab = 3, kLateDay = 30, kEarlyBossLevel = 6;
    // Day 30 itself counts as late. On day 29 there are four plays and the boss needs level 6; on
    // day 30 there are three and level 1 will do.
    const bool isLate = game::getSvrOpenDay() >= kLateDay;     // from then on guilds light no bonfire, and the boss asks for no level
    // The donation has to stay first, because showDonationDot puts its dot on item 1 of the grid.
    std::vector<Play> plays{{"帮会捐献", "bh_youshang3.png", "bh_youshang.png", List{"open", "Panel_family_play_donation"}},
                            {"帮会争霸", "bh_zhengba1.png", "bh_zhengba.png", List{"open", "Panel_rxzc_base", 1}}};
    if (!isLate) plays.push_back({"帮会篝火", "gouhuo_title.png", "gouhuo_icon.png", List{"open", "Panel_week_base", kActivityTab}});
    plays.push_back({"帮会BOSS", "bh_boss.png", "bh_boss1.png", List{"flyfamily", Guild::kBossNpc, "npc", Guild::kBossNpc},
                     isLate ? 1 : kEarlyBossLevel, true});
    return plays;
}

}  // namespace

class Panel_family_play : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_wanfa.csb");
        MyUtil::downAndLoadTexture(widget.get("img_diban"), "imgbg/bh_diban1.jpg", true);
        grid_ = Com_listView(widget.get("ListView_2"), List{}, {.fadeIn = false}, [this](Node cell, const Value&, int index) {
            // The grid counts from 1 and the vector from 0: with four plays, cell 4 shows
            // plays_[3] and cells 5 to 8 are placeholders.
            if (index <= std::ssize(plays_)) showPlay(cell, plays_[static_cast<size_t>(index - 1)]);
            else showPlaceholder(cell);
        });
        onWhileShown(EVENT_FAMILY_INFO, [this] { build(); });
        onWhileShown(EVENT_FAMILY_RED_POINT_UPDATE, [this] { showDonationDot(); });
        return widget;
    }

    void onOpen(const Value&) override { net().sendMsgAndGetFamilyInfo(); }

private:
    void build() {
        constexpr int kCells = 8;
        // Renewed before the grid is filled, since the cells read from plays_ and not from the
        // grid's data, which is just a number of cells.
        plays_ = playsOfToday();
        grid_.setData(kCells);
        if (TaskControl::getTaskById("Tzs1003")) GuideManager::showArrowById("familyguild1");
        // Has to follow the filling of the grid: showPlay turns the dot off on a cell that isn't
        // the boss's, the donation's among them.
        showDonationDot();
    }

    void showDonationDot() const { RedNodeManager::showRed(grid_.getItemAtIndex(1), RedNodeManager::checkFamilyJuanXianRed(), kDotPlace); }

    static void showGround(Node cell, bool unlocked) {
        showWordedArt(cell.get("img_ground"), unlocked ? "bh_gewei.png" : "bh_daikai.png", "", unlocked ? "cell" : "list");
    }

    // Also undoes what showPlay may have left on the cell, namely its text, click handler and dot.
    // A cell can change from play to placeholder when the bonfire drops out.
    static void showPlaceholder(Node cell) {
        showGround(cell, false);
        showWordedArt(cell.get("bh_shenshou"), "", "敬请期待");
        cell.get<Image>("bh_tubiao").load("bh_dengdai.png");
        cell.get("txt_huodong").setVisible(false);
        cell.get<Button>("Button_1").setBright(false).onClick({});
        RedNodeManager::showRed(cell, false);
    }

    void showPlay(Node cell, const Play& play) {
        bool unlocked = Guild::level() >= play.level;
        showGround(cell, unlocked);
        showWordedArt(cell.get("bh_shenshou"), play.title, play.name);
        cell.get<Image>("bh_tubiao").load(play.icon);
        Text state = cell.get<Text>("txt_huodong");
        state.set(unlocked ? "已解锁" : formatText("帮会%d解锁", {play.level})).setColor(metTint(unlocked)).setVisible(true);
        // The handler holds its own copy of the play, because build replaces plays_ and a
        // reference into it would dangle.
        cell.get<Button>("Button_1").setBright(true).onClick([this, play] { go(play); });
        RedNodeManager::showRed(cell, play.isBoss && RedNodeManager::checkFamilyBoss(), kDotPlace);
    }

    void go(const Play& play) const {
        // Checked again at the tap, as the guild's level may have changed since the cell was
        // drawn.
        if (Guild::level() < play.level) return net().showErrTxt(formatText("帮会%d级开启", {play.level}));
        if (play.isBoss) {
            close();
            Guild::markBossSeen();
        }
        MyUtil::clickTaskAction(play.command);
    }

    static constexpr Vec2 kDotPlace{-10, -10};
    Com_listView grid_;
    std::vector<Play> plays_;
};
PAGE(Panel_family_play);
