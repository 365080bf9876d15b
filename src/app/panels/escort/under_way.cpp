// An escort under way: the tracker that follows the cart, and the window in which it is handed in. The argument of each is the task.
#include <cmath>

#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/monsters.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/commands.h"
#include "app/panels/escort/escort_rewards.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

// kRoad is both the map on which the tracker appears and the one followCart walks to, so the two
// stay in step.
constexpr char kEnvoy[] = "N2030109", kWarden[] = "N2030101", kRoad[] = "m20301";

// The walk aims at the position given in the answer to 736 and passes on the cart's "monId" as the
// target to follow.
void followCart(const Value& cart) {
    MainRole::clearAimGhost();
    MainRole::startAutoMoveToMap(
        {.mapId = kRoad, .x = cart["monX"].i(), .y = cart["monY"].i(), .flag = move_to_pos, .taskTarget = List{"follow", cart["monId"]}});
}

// The limit is in milliseconds of server time: 1,200,000 ahead is 20 minutes.
Value sampleTask() {
    return {{"id", "T10040014"}, {"model", GameConfigManager::getTask("T10040014")}, {"limitTime", net().getServerTime() + 1'200'000}};
}

}  // namespace

// Two ways lead to followCart: the first 736 answer after the escort is taken starts it unasked,
// and the button asks for the cart's position anew each time.
class Panel_yabiao_tab : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_yabiao_track.csb"));
        bindHelp("yabiao");
        widget.get("btn_goto").onClick([this] { goToCart(); });
        widget.get("btn_qiuzhu").onClick([] { net().sendPbMsg(C_723_NULL); });
        return widget;
    }

    void onOpen(const Value& task) override {
        takeTab();
        // Has to be set before showHp and showRewards, which both read the monster and the rewards
        // from it.
        row_ = task["model"];
        // Full health stands in until an answer to 736 brings the percentage.
        showHp(100);
        showRewards();
        // Milliseconds are rounded up to whole seconds and one is taken off: 90,500 left gives 91,
        // then a countdown from 90.
        countDown(std::ceil((task["limitTime"].num() - net().getServerTime()) / 1000) - 1);
        on(EVENT_ACTIVE_OPEN_CHANGE, [this] { showRewards(); });
        on(S_736_GoEscortResp, ifTold([this](const Value& cart) {
            showHp(cart["hp"].num());
            // exchange returns the old flag while setting it, so only the first answer moves the
            // player. Later ones just renew the health and do not pull a player back who has
            // walked elsewhere.
            if (!std::exchange(hasFoundCart_, true)) followCart(cart);
        }));
    }

private:
    // The server sends a percentage, the configuration holds the maximum: 33.3 of 1500 is 499.5
    // and shows as "499/1500".
    void showHp(double percent) const {
        double full = GameConfigManager::getMonster(row_["monsterId"])["maxHP"].num();
        band.get<Text>("txt_biaochehp").set(formatText("%d/%d", {std::floor(full * percent / 100), full}));
    }

    void showRewards() const {
        band.get<Text>("txt_yuanbao").set(Escort::Reward(row_, Escort::kGold).text());
        band.get<Text>("txt_weimingzhi").set(Escort::Reward(row_, Escort::kPrestige).text());
    }

    void goToCart() const {
        Value task = TaskControl::getTaskById(TaskControl::getTaskByType(TASK_ESCORT));
        // A completed escort has no cart to catch up with, so the button leads to the warden
        // instead.
        if (task["status"] == TASK_STATE_COMPLETE) return MyUtil::clickTaskAction(List{"npc", kWarden});
        net().sendPacketCallBack(C_736_IdMsg, {{"strValue", row_["id"]}}, whileOpen([](const Value& cart, int result) {
            // Any result other than 0 is left without a walk, as the answer then has no position
            // to rely on.
            if (result == 0) followCart(cart);
        }));
    }

    Value row_;
    bool hasFoundCart_ = false;
};
MAP_TRACKER(Panel_yabiao_tab, .maps = {kRoad}, .sample = sampleTask);

class Panel_yabiao_finish : public Panel {
public:
    Node init(const Value& task) override {
        constexpr int kGlow = 470290;
        widget = LayerManager::LoadWidget("UI_yabiao_npcfunction.csb");
        showReward("txt_gold", Escort::Reward(task["model"], Escort::kGold));
        showReward("txt_weiming", Escort::Reward(task["model"], Escort::kPrestige));
        // The handler keeps its own copy of the id, since the task passed to init need not outlive
        // the call.
        MyUtil::showBinEffect(kGlow, widget.get("btn_accept").onClick([this, id = task["model"]["id"]] { handIn(id); }));
        on(S_717_GetYaBiaoResp, ifTold([this](const Value& state) {
            escortsLeft_ = state["counter"].i() - state["count"].i();
            widget.get<Text>("txt_nums").set(formatText("今日可押镖次数：%d", {escortsLeft_}));
        }));
        return widget;
    }

    void onOpen(const Value&) override { net().sendPbMsg(C_717_NULL); }

private:
    void showReward(const char* line, const Escort::Reward& reward) const {
        Text text = widget.get<Text>(line).set(reward.text());
        MyUtil::setItemInfo(text.parent().get("node_item"), {.id = reward.id});
    }

    // Hands in the escort. The answer first finishes the task in TaskControl and renews the daily
    // one, then the window offers the way back to the envoy and closes.
    void handIn(const Value& taskId) {
        auto storeAnswer = [](const Value& done) {
            TaskControl::finishTask(done["strValue"]);
            TaskControl::refreshEveryDayTaskById(TASK_ESCORT);
        };
        auto drawAnswer = [this] {
            // The prompt stays after this window has closed, so its handler captures nothing of
            // the window.
            if (escortsLeft_ > 0) PromptManager::showPrompt("是否返回继续押镖", [] { net().fly2Npc(kEnvoy); });
            close();
        };
        ask(C_721_IntStrMsg, {{"intValue", 0}, {"strValue", taskId}}, {.store = storeAnswer, .draw = drawAnswer});
    }

    // Filled by the answer to 717. While it is still 0, handing in closes the window without
    // asking whether to go on.
    int escortsLeft_ = 0;
};
PANEL(Panel_yabiao_finish, .sample = sampleTask);
