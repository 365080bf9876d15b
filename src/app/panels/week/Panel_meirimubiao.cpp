// The day's goals, which give activeness, and the packs that activeness earns.
#include "app/manager/config/boss_levels.h"
#include "app/manager/config/welfare.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/commands.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;

// Opening asks the server for two things: 1621 brings the counts of the goals and 1622 the states
// of the packs. Each answer is joined with its configuration rows and then fills its own list.
// Goals are rebuilt from the answer, whereas packs stay in packs_, because claiming one changes
// its status in place.
class Panel_meirimubiao : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_goal.csb");
        MyUtil::downAndLoadTexture(widget.get("bg2"), "imgbg/goal_bg1.jpg", true);
        MyUtil::downAndLoadTexture(widget.get("img_list_title2"), "imgbg/goal_bg2.jpg", true);
        goalList_ = Com_listView(widget.get("left_list"), List{}, [this](Node cell, const Value& goal) { showGoal(cell, goal); });
        packList_ = Com_listView(widget.get("right_list"), List{}, [this](Node cell, const Value& pack) { showPack(cell, pack); });
        return widget;
    }

    void onOpen(const Value&) override {
        // A fresh list for each opening, so that a late answer to an earlier one adds its packs to
        // the old list and not to this one.
        packs_ = List{};
        net().sendPacketCallBack(C_1621_NULL, {}, whileOpen([this](const Value& body, int result) {
            if (result == 0) showGoals(body["list"]);
        }));
        // Only the drawing is bound to the open panel. The packs are still collected and the red
        // dot informed if the panel has closed by then, which is why this callback holds the list
        // itself and not this. It relies on copies of a List sharing their rows, as showPacks()
        // reads packs_.
        auto takePacks = [packs = packs_, show = whileOpen([this] { showPacks(); })](const Value& body, int result) mutable {
            if (result != 0) return;
            for (const Value& entry : body["list"].items())
                if (Value row = GameConfigManager::getEveryDayTaragetReward(entry["intValue"].str()))
                    packs.push({{"row", row}, {"status", entry["intValue2"].i()}});
            tellWhetherOneWaits(packs);
            show();
        };
        net().sendPacketCallBack(C_1622_NULL, {}, takePacks);
    }

private:
    void showGoals(const Value& counts) {
        constexpr int kFullBar = 1000;
        int activeness = net().getPlayerValue(attr_huoyuedu).i();
        Com_progressBar(widget.get("bar")).setAmount(activeness, kFullBar);
        widget.get<Text>("txt_jindu").set(formatText("%d/%d", {activeness, kFullBar}));
        widget.get<Text>("txt_huoyue").set(Value(activeness));

        List goals;
        int most = 0;                              // that these goals can give
        for (const Value& entry : counts.items()) {
            const Value row = GameConfigManager::getEveryDayTaragetById(entry["strValue"]);
            // Goals without a configuration row are left out, and add nothing to the sum either.
            if (!row) continue;
            goals.push({{"row", row}, {"count", entry["intValue"].i()}, {"done", entry["intValue"].i() >= row["maxCount"].i()}});
            most += row["reward"].i();
        }
        // If the listed goals give 800 together, the full 1000 is out of their reach and the hint
        // appears.
        widget.get("txt_more").setVisible(most < kFullBar);
        // False sorts before true, so open goals come first and index decides within each group:
        // an open goal with index 9 stands above a finished one with index 1.
        auto rank = [](const Value& goal) { return std::pair{bool(goal["done"]), goal["row"]["index"].i()}; };
        goals.sort([&](const Value& a, const Value& b) { return rank(a) < rank(b); });
        goalList_.setData(goals);
    }

    void showGoal(Node cell, const Value& goal) {
        constexpr Color kDone{0xBF, 0xBF, 0xBF}, kName{0xE6, 0xD4, 0xBD}, kPoints{0xFF, 0xC9, 0x4D};
        Value row = goal["row"];
        bool done = bool(goal["done"]);
        cell.get<Text>("txt_name").set(formatText("%s(%s/%s)", {row["desc"], goal["count"], row["maxCount"]})).setColor(done ? kDone : kName);
        cell.get<Text>("txt_count").set(row["reward"]).setColor(done ? kDone : kPoints);
        cell.get("txt_over").setVisible(done);
        cell.get("btn").onClick([this, row] { go(row); }).setVisible(!done);
    }

    void go(const Value& goal) {
        Value command = util::splitList(goal["cmd"], ",");
        // Command parts count from 1: "open,Panel_week_base" has "open" at 1 and the panel at 2.
        // Below the first field boss level the whole command is replaced, so the steps after this
        // see the new one.
        if (command[2] == "Panel_jzboss_base" && net().mLevel < GameConfigManager::kFieldBossLevels[0])
            command = List{"fuliboss", 1, 20};     // to the first boss whom a beginner can fight
        if (goal["condition"] == "f_OnlineTimeFTaskId") MyUtil::showTxtTips("在线时间自动累计，不妨先去挑战首领");
        MyUtil::doLinkCmd(command);
        // The panel closes behind every command except the one that opens Panel_week_base.
        if (command[1] != "open" || command[2] != "Panel_week_base") close();
    }

    void showPacks() {
        constexpr int kLaterPacks = 5;
        packList_.setData(packs_);
        // Once the first pack has been taken, the list moves on to entry 5 to bring the later ones
        // into view.
        if (packs_[1]["status"] == Active_HasGet) packList_.jumpToIndex(kLaterPacks);
    }

    void showPack(Node cell, const Value& pack) {
        cell.get<Text>("txt_sorce").set(pack["row"]["score"]);
        ClaimRow(cell).show(
            {.status = pack["status"], .rewards = pack["row"]["itemId"], .claim = [this, pack] { claim(pack); }, .glow = ClaimRow::kGlow});
    }

    void claim(const Value& pack) {
        auto storeAnswer = [this, pack] {
            // This is the same record that packs_ holds, so the new status counts in the check
            // that follows and in the redrawing.
            pack.set("status", Active_HasGet);
            tellWhetherOneWaits(packs_);
        };
        ask(C_1620_IntIdMsg, {{"intValue", pack["row"]["id"].i()}}, {.store = storeAnswer, .draw = [this] { showPacks(); }});
    }

    // Static, because the answer to 1622 may call it without a panel. One pack that can be claimed
    // is enough to make waits 1; with none, or an empty list, it stays 0 and the event reports
    // that nothing waits.
    static void tellWhetherOneWaits(const Value& packs) {          // as the server does with 1623
        int waits = 0;
        for (const Value& pack : packs.items()) waits |= pack["status"] == Active_CanGet;
        Record event{{"msg", Record{{"intValue", waits}}}};
        RedNodeManager::handleReceiveHY(event);
        GuideManager::checkStrongMuBiao(event);
    }

    Com_listView goalList_, packList_;
    List packs_;                                   // {row, status}
};
PANEL(Panel_meirimubiao);
