// The limited tasks: six with a reward each, and a final reward for all six.
#include "app/control/task/limited_task.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/commands.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/window.h"
#include "engine/textures.h"

using namespace Const;
using namespace LimitedTask;

// Draws six tasks and the final reward from one list of entries kept from the server. onOpen asks
// for the list, both on opening and whenever the tasks change, and the answer leads to updateUI,
// which redraws everything. A button sends the player to the task or claims its reward. A claim
// marks the entry in the kept list and redraws without asking for the list again; claiming the
// final reward ends the activity and closes the panel.
class Panel_hd_fbjh : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_fbjh.csb");
        MyUtil::downAndLoadTexture(widget.get("bg_1"), "imgbg/bg_fbjh_1.jpg", true);
        on(EVENT_TASK_XIANSH_CHANGE, [this] { onOpen({}); });
        return widget;
    }

    void onOpen(const Value&) override {
        // Hidden until the first list has come. When a change of tasks calls this again, the old
        // list stays in view while the new one is fetched.
        widget.setVisible(bool(entries_));
        net().sendPacketCallBack(C_737_IntIdMsg, {{"intValue", TASK_XIANSH_FBJH}}, whileOpen([this](const Value& answer, int result) {
            if (result != 0 && !entries_) close();             // it would stay open unseen
            if (result != 0) return;
            // An answer without a list is kept as an empty one, and the cells then hide for want
            // of a row.
            entries_ = answer["list"] ? answer["list"] : List{};
            widget.setVisible(true);
            updateUI();
        }));
    }

private:
    static constexpr int kTasks = 6, kFinal = 7;

    // The first reward of the row is used: its first value is the item, its second the count.
    static MyUtil::ItemInfo rewardOf(const Value& row) {
        return {.id = row["relayResultsPar"][1][1], .count = row["relayResultsPar"][1][2]};
    }

    void updateUI() {
        // Milliseconds become seconds for the countdown. When it runs out, the activity is taken
        // off view and the panel closes.
        const double left = ActiveManager::getActiveLeftTime(Activity_fbjh) / 1000;
        const auto format = EventLines::labelled(LangConst("txt_tzjl_4"), AppUtil::kHoursInWords);
        MyUtil::showCountDown(widget.get("txt_time").setVisible(left > 0), left, format, [this] {
            ActiveManager::showActive(Activity_fbjh, false);
            close();
        });
        for (int number = 1; number <= kTasks; ++number) updateItem(number);
        showFinalReward();
    }

    void updateItem(int number) {
        constexpr int kGlow = 470291;
        const Value entry = entries_[number];
        const Value row = rowOf(entry);
        const Node cell = widget.get("item_model_" + std::to_string(number)).setVisible(bool(row));
        widget.get("panel_xian").get("img_xian_" + std::to_string(number)).setVisible(row && isComplete(entry));
        if (!row) return;

        const Value condition = row["conditionsPar"];
        // The target is the second parameter if there is one, else the first: {5} asks for 5, {3,
        // 20} for 20.
        const double target = (condition[2] ? condition[2] : condition[1]).num();
        const double count = TaskControl::getTaskById(entry["strValue"])["count"][1].num();
        const MyUtil::ItemInfo reward = rewardOf(row);
        cell.get<UIRichText>("txt_con").setString(row["desc"]);
        cell.get<Text>("txt_name").set(row["name"]).setColor(MyUtil::getItemQualityColor4b(reward.id));
        // A complete task shows the full target whatever TaskControl counts. Otherwise the count
        // is capped, so 12 of 10 reads as 10.
        cell.get<UIRichText>("txt_num").setString(EventLines::progress(isComplete(entry) ? target : std::min(count, target), target));
        MyUtil::setItemInfo(cell.get("item_icon"), reward);
        cell.get("lay_task").setGray(isClaimed(entry));
        cell.get("img_get").setVisible(isClaimed(entry));

        const Button button = cell.get<Button>("btn_go");
        const bool claimable = isComplete(entry) && !isClaimed(entry);
        button.setTitle(LangConst(claimable ? Key("txt_qdhd_hyzp4") : Key("txt_hd_jhfb_1")));
        // If the picture isn't there, the button takes a named style instead. Otherwise each state
        // has its own pair of pictures.
        if (!Textures::exists("btn_xiao.png")) button.load(claimable ? "button.primary" : "button");
        else if (claimable) button.load("btn_xiao03.png", "btn_xiao04.png");
        else button.load("btn_xiao.png", "btn_xiao01.png");
        // Set again at each update, so the click always follows the state that is drawn: claim
        // when complete, otherwise go to the task.
        button.onClick([this, number, claimable] { claimable ? claim(number) : go(number); }).setVisible(!isClaimed(entry));
        // Removed before it may be added, or each redraw would put one more glow on the button.
        MyUtil::removeBinEffectFrom(button);
        if (claimable) MyUtil::showBinEffect(kGlow, button);
    }

    void showFinalReward() {
        int claimed = 0;
        // Counts the final entry too. Below 6 the picture img_zjfb covers for the button; at 6 the
        // button works and has a dot; at 7 the final reward is claimed as well, and the button
        // stays but is disabled.
        for (int number = 1; number <= kFinal; ++number) claimed += isClaimed(entries_[number]);
        const Value row = rowOf(entries_[kFinal]);
        if (row) MyUtil::setItemInfo(widget.get("reward_icon"), rewardOf(row));
        widget.get<Text>("txt_reward").set(row ? ItemConst::getItemName(rewardOf(row).id) : "");

        const Node button = widget.get("btn_get").onClick([this] { claim(kFinal); }).setVisible(row && claimed >= kTasks);
        widget.get("img_zjfb").setVisible(claimed < kTasks);
        MyUtil::setButtonEnable(button, claimed == kTasks);
        RedNodeManager::showRed(button, claimed == kTasks);
    }

    // The first two tasks are done on the map.
    void go(int number) const {
        constexpr int kLastOnMap = 2;
        // The link is followed first, and then the panel gets out of the way for tasks 1 and 2.
        MyUtil::doLinkCmd(rowOf(entries_[number])["docmd"]);
        if (number <= kLastOnMap) close();
    }

    void claim(int number) {
        auto store = [this, number](const Value&, const Value& sent) {
            for (const Value& entry : entries_.items())        // they may have been told anew meanwhile
                if (entry["strValue"] == sent["strValue"]) entry.set("intValue2", 1);
            // The task is finished before the dot is checked, so the check sees the new state.
            TaskControl::finishTask(sent["strValue"]);
            RedNodeManager::checkFbjhMainRed();
            if (number != kFinal) return;
            FunManager::closeByActivity(Activity_fbjh);
            close();
        };
        // The entry's id goes along with the request and comes back as "sent", by which store
        // finds the entry again. Its mark is set before the redraw.
        ask(C_738_IdMsg, {{"strValue", entries_[number]["strValue"]}}, {.store = store, .draw = [this] { updateUI(); }});
    }

    Value entries_;                                // as the server last told them; nothing before
};
PANEL(Panel_hd_fbjh);
