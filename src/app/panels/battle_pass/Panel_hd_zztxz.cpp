// The battle pass: a season of levels, each with a free and a paid reward, and the day's tasks that lead there.
#include <set>

#include "app/const/system_ids.h"
#include "app/control/task/task_board.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/recharge.h"
#include "app/manager/config/vip.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/costs.h"
#include "app/myutil/creatures.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;
using namespace GameConfigManager;

// Shows the pass from two sources: player attributes give level, experience and unlocking, and the
// server's state gives the rewards already claimed. The header can be drawn at once, but both tabs
// wait for hasState_, which takeState() sets. After that, attribute events and answers to claims
// redraw the reward list, and each row works out its look from claimed_, the level and the
// unlocking.
class Panel_hd_zztxz : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_zztxz.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/zztxz_bg.png", true);
        MyUtil::downAndLoadTexture(widget.get("img_bar"), "imgbg/zztxz_bg_1.png", true);
        exp_ = Com_progressBar(showArtOr(widget.get("node_exp"), "zztxz_bg_3.png", "icon.disc"), "radial");

        MyUtil::bindHelp(widget.get("btn_wenhao"), "zztxz");
        widget.get("btn_buy").onClick([this] { buyProgress(); });
        widget.get("btn_reward_get").onClick([this] { claimAll(); });
        tabs_ = Com_tab({widget.get("btn_1"), widget.get("btn_2")}, [this](int tab) { showTab(tab); }, {.defaultIndex = 0});

        on(S_3056_TxzResp, ifGranted([this](const Value& state) { takeState(state); }));
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) { handleAttrChange(event["msg"]); });
        // A hidden task tab may skip the event, because showTab() fetches the board again when the
        // tab is chosen.
        on(EVENT_TASK_ZZTXZ_CHANGE, [this] {
            if (hasState_ && tabs_.getSelected() == kTasks) showTasks();
        });
        return widget;
    }

    void onOpen(const Value&) override {
        showHeader();
        net().sendPbMsg(C_3056_NULL);
    }

private:
    enum Tab { kRewards = 1, kTasks = 2 };
    enum Track { kFree = 1, kPaid = 2 };

    static int level() { return net().getPlayerValue(attr_zztxz_lv).i(); }
    static bool isUnlocked() { return net().getPlayerValue(attr_zztxz_jh) == 1; }

    // Replaces the claimed ids instead of adding to them, so that the set matches the server's
    // list. The flag and the ids must be in place before the tab is selected, because showTab()
    // does nothing without the flag and the rows read the ids.
    void takeState(const Value& state) {
        hasState_ = true;
        claimed_.clear();
        for (const Value& entry : state["list"].items()) claimed_.insert(entry["intValue"].i());
        const auto format = EventLines::labelled(LangConst("txt_xtlb_2"), AppUtil::kShortWords);
        // The time comes in milliseconds and the countdown takes seconds: 90000 becomes 90. The
        // panel closes when it runs out.
        MyUtil::showCountDown(widget.get("txt_time"), state["time"].num() / 1000, format, [this] { close(); });
        rewards_.refresh();
        tabs_.setSelected(kRewards);
    }

    void handleAttrChange(const Value& changed) {
        showHeader();
        // The header follows every attribute event, while the rewards are redrawn only if level,
        // experience or unlocking changed, and only once the state is known.
        if (!hasState_ || !(changed.has(attr_zztxz_lv) || changed.has(attr_zztxz_exp) || changed.has(attr_zztxz_jh))) return;
        rewards_.refresh();
        showClaimAll();
    }

    // The header -------------------------------------------------------------------------------------------------

    void showHeader() const {
        const Value goods = getGameRechargeByGoodId(getGameZztxzConst("rechargeGold")["value"]);
        // The offer disappears when the pass is unlocked or when no recharge goods are configured
        // for it.
        const bool forSale = goods && !isUnlocked();
        widget.get("btn_active").onClick([goods] { VipManager::sellOnce(goods["id"]); }).setVisible(forSale);
        widget.get<Text>("txt_active_cost").set(LangConst("txt_hd_sclb4", goods["rmb"].num())).setVisible(forSale);
        widget.get("img_yjh").setVisible(isUnlocked());
        widget.get<UIRichText>("txt_cost").setString(EventLines::diamonds(getGameZztxzConst("buyGold")["value"].num()));

        // Looks up the row of the next level. At level 4 with 30 experience and a need of 100 in
        // row "5", the text is "30/100"; if there is no next row, the level is the highest and the
        // text is "max".
        const Value need = getGameZztxzExp(std::to_string(level() + 1))["exp"];
        const double exp = playerValue(attr_zztxz_exp);
        widget.get<Text>("num_level").set(numberText(level()));
        widget.get<Text>("txt_exp").set(need ? numberText(exp) + "/" + need.str() : "max");
        exp_.setAmount(exp, need);
        MyUtil::setButtonEnable(widget.get("btn_buy"), bool(need));
        // A locked pass greys the button but leaves it enabled below the highest level, so that a
        // click still reaches buyProgress() and its explanation.
        MyUtil::setGray(widget.get("btn_buy"), !need || !isUnlocked());
    }

    void buyProgress() {
        if (isUnlocked()) ask(C_3058_NULL, {});
        else net().showErrTxt(LangConst("txt_zztxz_6"));
    }

    void showTab(int tab) {
        if (!hasState_) return;
        widget.get("panel_reward").setVisible(tab == kRewards);
        widget.get("panel_task").setVisible(tab == kTasks);
        if (tab == kRewards) showRewards();
        else showTasks();
    }

    // The rewards ------------------------------------------------------------------------------------------------

    bool isLeft(const Value& row) const { return row["itemId"] && !claimed_.contains(row["id"].i()); }
    // Builds on isLeft(), which wants an item and an unclaimed id. At level 5 a free row of level
    // 5 qualifies, while the paid row of the same level also needs the pass unlocked.
    bool isClaimable(const Value& row) const { return isLeft(row) && level() >= row["lv"].i() && (row["type"] == kFree || isUnlocked()); }

    std::vector<Value> claimableRows() const {
        std::vector<Value> rows;
        for (const Value& track : {free_, paid_})
            for (const Value& row : track.items())
                if (isClaimable(row)) rows.push_back(row);
        return rows;
    }

    // 0: nothing can be claimed.
    int firstClaimable() const {
        // Positions count from 1, and one position is read from both tracks, so free_ and paid_
        // must list their levels in the same order.
        for (int position = 1; position <= std::ssize(free_); ++position)
            if (isClaimable(free_[position]) || isClaimable(paid_[position])) return position;
        return 0;
    }

    void showRewards() {
        auto render = [this](Node cell, const Value& row, int position) {
            cell.get<Text>("txt_level").set(row["lv"].str() + LangConst("common_level"));
            showReward(cell.get("lay_free"), row);
            showReward(cell.get("lay_paid"), paid_[position]);
        };
        // The list is built on the first visit only and opens at the first claimable row. Later
        // visits keep it and merely update the button, the dots and the position.
        if (!rewards_) rewards_ = Com_listView(widget.get("list_mf"), free_, {.delayRender = true, .jumpToRow = firstClaimable()}, render);
        showClaimAll();
    }

    void showReward(Node side, const Value& row) {
        const std::vector<MyUtil::ItemInfo> items = MyUtil::itemsOf(row["itemId"]);
        const bool paid = row["type"] != kFree;
        // A paid side without items always shows the lock. One with items shows it only while
        // unclaimed in a locked pass, so a claimed reward gets the "got" mark alone.
        const bool locked = paid && (items.empty() || (isLeft(row) && !isUnlocked()));
        const Node icon = side.get("node_item").setVisible(!items.empty());
        if (!items.empty()) MyUtil::setItemInfo(icon, items.front());
        side.get<Text>("txt_name").set(items.empty() ? "" : ItemConst::getItemName(items.front().id));
        side.get("img_lock").setVisible(locked);
        side.get("img_get").setVisible(!items.empty() && !isLeft(row));
        side.get("btn_get").onClick([this, row] { claim(row["id"].str()); }).setVisible(isClaimable(row));

        // The first matching reason wins: an unclaimed paid reward in a locked pass names the lock
        // even if the level is missing too. A free reward of level 10 at level 6 gets the hint
        // about the level, and claimed or claimable ones get none.
        std::string hint;
        if (items.empty()) hint = paid ? "" : LangConst("txt_zztxz_2");
        else if (locked) hint = LangConst("txt_zztxz_3");
        else if (isLeft(row) && !isClaimable(row)) hint = LangConst("txt_zztxz_1");
        side.get<Text>("txt_hint").set(hint);
    }

    // One result drives the button, its dot and the dot outside the panel, so they cannot
    // disagree. The list also jumps to that row, which moves it on to the next reward after a
    // claim.
    void showClaimAll() const {
        const int first = firstClaimable();
        const Node button = widget.get("btn_reward_get");
        MyUtil::setButtonEnable(button, first > 0);
        RedNodeManager::showRed(button, first > 0);
        RedNodeManager::changeZztxzRed(first > 0);
        if (first > 0) rewards_.jumpToIndex(first);
    }

    // Sends all claimable ids in one request, free ones first: rows 3 and 12 go out as "3,12".
    // With nothing to claim, no request is sent.
    void claimAll() {
        std::string ids;
        for (const Value& row : claimableRows()) util::addPart(ids, ",", row["id"].str());
        if (!ids.empty()) claim(ids);
    }

    void claim(const std::string& ids) {
        auto draw = [this] {
            rewards_.refresh();
            showClaimAll();
        };
        // Only the ids in the answer are marked as claimed, not those asked for. The drawing step
        // relies on claimed_ having been updated by the storing step.
        ask(C_3057_IdMsg, {{"strValue", ids}}, {.store = [this](const Value& answer) { takeClaims(answer["strValue"]); }, .draw = draw});
    }

    void takeClaims(const Value& ids) {
        for (const Value& id : util::splitList(ids, ",").items()) claimed_.insert(id.i());
        RedNodeManager::changeZztxzRed(firstClaimable() > 0);
        // Asks isLeft(), not isClaimable(): a reward that is still out of reach through level or
        // lock keeps the pass open. Only when no configured reward is left do the panel and its
        // system close.
        for (const Value& row : getGameZztxzRewardById().items())
            if (isLeft(row)) return;
        close();
        FunManager::sysClose(SystemId::kSupremePass);
    }

    // The tasks --------------------------------------------------------------------------------------------------

    void showTasks() {
        if (!tasks_) tasks_ = Com_listView(widget.get("list_boss"), Value::list(), &showTask);
        tasks_.setData(TaskControl::getTaskBoard(TASK_ZZTXZ));
    }

    static void showTask(Node cell, const Value& task) {
        const Value row = task["model"];
        // Parameters count from 1. A task of kind f_KillMonsterFTaskId has its target in the third
        // place, the others in the first, so with parameters 7, 1, 20 the former needs 20 and the
        // latter 7.
        const double target = row["conditionsPar"][row["conditions"] == "f_KillMonsterFTaskId" ? 3 : 1].num();
        cell.get<Text>("txt_name").set(row["name"]);
        cell.get<Text>("txt_exp").set(LangConst("txt_zztxz_5") + row["relayResultsPar"][1][1].str());
        cell.get<UIRichText>("txt_num").setString(EventLines::progress(TaskControl::getTaskProgress(task, target), target));
        cell.get<UIRichText>("txt_tips").setString(LangConst("txt_zztxz_4")).onClick([row] { MyUtil::clickTaskAction(row["docmd"]); });

        const Node stage = cell.get("img_boss");
        // Building the creature is put off by a timer of 0 so that the cell's texts are set first.
        // The stage is emptied beforehand, or a redrawn cell would pile up creatures.
        stage.after(0, [stage, monster = getMonster(getGameZztxzMonster(row["id"])["monsterId"])] {
            stage.removeChildren();
            if (monster) MyUtil::showCreature(stage, monster["resId"], monster["name"], {.offY = -50});
        });
    }

    const Value free_ = getGameZztxzReward(kFree), paid_ = getGameZztxzReward(kPaid);
    std::set<int> claimed_;                        // ids of reward rows
    bool hasState_ = false;
    Com_tab tabs_;
    Com_progressBar exp_;
    Com_listView rewards_, tasks_;
};
PANEL(Panel_hd_zztxz);
