/*
 * Plays escorts from the offer to the reward, and checks the windows, the requests and the tasks
 * on the way. Some tests play against the running server and read its state. Those that begin with
 * offer push the messages and replies themselves, which lets them choose the cart and the counts.
 * Time passes through step or the clock, so prompts and countdowns move only when a test lets
 * them.
 */
#include "app/const/LangConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/commands.h"
#include "core/clock.h"
#include "engine/input.h"
#include "play_test.h"

namespace {

class Escort : public PlayTest {
protected:
    // taken is how many of the day's three escorts are used up.
    void offer(const char* task, int taken = 0, int freeRefreshes = 0) {
        serve(false);
        show("Panel_yabiao");
        push(S_717_GetYaBiaoResp,
             {{"id", task}, {"counter", 3}, {"count", taken}, {"maxRobCount", 3}, {"robCount", 5}, {"totalcount", freeRefreshes}});
    }

    // A poor cart is asked about, and then the plain time.
    void take() {
        tap("btn_lingquqiuche");
        // Each answer may bring up the next question after a moment. The loop therefore waits
        // before it looks, and it also ends when nothing is asked at all.
        for (step(0.6); !promptText().empty(); step(0.6)) confirm();
    }
};

}  // namespace

TEST_F(Escort, FromTheEnvoyToTheWarden) {
    // Noted before the escort, so that the reward shows as a difference.
    double money = net().mMoney;
    MyUtil::clickTaskAction(List{"flynpc", "N2030109"});
    awaitOpen("Panel_yabiao");
    play("btn_shuaxinqiuche");
    EXPECT_EQ(textOf("txt_qiutuname"), "魔教护法");
    press("btn_lingquqiuche");
    for (const Key& question : {Key("pc_yabiao1"), Key("pc_yabiao2")}) {
        EXPECT_EQ(promptText(), LangConst(question));
        confirm();
        step(0.6);
    }
    awaitOpen("Panel_yabiao_tab");
    EXPECT_EQ(textOf("txt_biaochehp"), "300000/300000");
    awaitOpen("Panel_yabiao_finish");
    EXPECT_EQ(textOf("txt_nums"), "今日可押镖次数：2");
    press("btn_accept");
    EXPECT_EQ(net().mMoney, money + 150000);
    EXPECT_FALSE(isOpen("Panel_yabiao_tab"));
    EXPECT_EQ(promptText(), "是否返回继续押镖");
    confirm();
    awaitOpen("Panel_yabiao");
    EXPECT_EQ(textOf("txt_lingqucishu"), "2/3");
}

TEST_F(Escort, APrisonerWhoIsLateGoesBackToJail) {
    MyUtil::clickTaskAction(List{"flynpc", "N2030109"});
    awaitOpen("Panel_yabiao");
    take();
    awaitOpen("Panel_yabiao_tab");
    Clock::step(1150);
    server.run(R"([["emit", "play"]])");
    const Value held = server.state()["pre"]["accepttasklist"];
    // Lists count from 1, so this is the task taken last. After 1150 s at most 50 000 ms remain,
    // and the next 50 s use them up.
    EXPECT_LE(held[held.size()]["lasttime"].num(), 50'000) << "what a new login tells";
    Clock::step(50);
    step(2);
    EXPECT_FALSE(TaskControl::hasTaskByType(Const::TASK_ESCORT));
    EXPECT_FALSE(isOpen("Panel_yabiao_tab"));
    MyUtil::clickTaskAction(List{"flynpc", "N2030109"});
    awaitOpen("Panel_yabiao");
    // The failed escort still counts as one of the three.
    EXPECT_EQ(textOf("txt_lingqucishu"), "2/3");
}

// A robber takes the stones; insurance pays for them, and help or the player drives him away.
TEST_F(Escort, TheBetterCartsAreRobbed) {
    constexpr char kStone[] = "I2600001";
    constexpr int kStones = 4;                     // the general's
    server.hurry(false);
    enum Against { Nothing, Insurance, Help, Automatic };
    // The same robbery is played four times, each against a fresh server, and only the defence
    // changes.
    for (Against against : {Nothing, Insurance, Help, Automatic}) {
        SCOPED_TRACE(int(against));
        serve();
        server.run(R"([["set", "escort.offer", 4], ["set", "pre.dailyCounts[strValue='4'].intValue", 1], ["go", "m10101"]])");
        step(1);
        MyUtil::clickTaskAction(List{"flynpc", "N2030109"});
        awaitOpen("Panel_yabiao");
        // Insurance has to be chosen before the cart is taken.
        if (against == Insurance) tap("check_buy");
        take();
        // Counted after the cart is taken, so the difference holds only what the escort itself
        // brings.
        const int before = held(kStone);
        awaitOpen("Panel_yabiao_tab");
        step(7);
        // The cart sets out with 400000, so any other beginning means that it was hit.
        EXPECT_FALSE(textOf("txt_biaochehp").starts_with("400000")) << "he strikes";
        if (against == Help) tap("求助");
        if (against == Automatic) MainRole::startAutoFight();
        awaitOpen("Panel_yabiao_finish", 60);
        press("btn_accept");
        EXPECT_EQ(held(kStone) - before, against == Nothing ? 0 : kStones);
        // A question whether to go on may follow; it is refused so that it does not stand in the
        // way of the next round.
        if (!promptText().empty()) cancel();
    }
}

TEST_F(Escort, RefreshingNeedsAnEscortLeft) {
    // With none of this item held, the cost is shown in red.
    hold("I2201001", 0);
    offer("T10040012", 3);
    EXPECT_EQ(textOf("txt_jieqiucishu"), "0/3");
    EXPECT_NE(shown("txt_cost").as<RichText>().markup().find("#FF0000"), std::string::npos);
    tap("btn_shuaxinqiuche");
    EXPECT_EQ(told(), "剩余押镖次数不足");

    offer("T10040012");
    tap("btn_zidonggoumai");
    tap("btn_shuaxinqiuche");
    EXPECT_SENT(C_719_Int2StrMsg, {{"strValue", "T10040012"}, {"intValue", 0}, {"intValue2", 1}});
    // The same task comes back, which is how a refresh without a change is recognised.
    reply(0, {{"strValue", "T10040012"}, {"intValue", 0}});
    EXPECT_EQ(told(), "囚车品质没有变化");
    // No time is let pass after the reply, so this tap comes too soon to count.
    Input::tap(shown("btn_shuaxinqiuche").worldBox().centre());
    EXPECT_NOT_SENT(C_719_Int2StrMsg) << "the second half of a double tap";
}

TEST_F(Escort, TheBestCartInDoubleTimeIsTakenWithoutAQuestion) {
    offer("T10040015");
    announce("hd007_1");                           // while the window is open
    // The open window must follow the announcement: 1000 is the doubled value, and 500 is shown
    // once double time ends.
    EXPECT_EQ(rowOf("list", 5).get<Text>("txt_weiming").text(), "1000");
    tap("btn_lingquqiuche");
    EXPECT_SENT(C_718_IntStrMsg, {{"intValue", 0}, {"strValue", "T10040015"}});
    // The window goes before the answer comes, so taking the task must not depend on it.
    LayerManager::close("Panel_yabiao");
    reply(0, {{"id", "T10040015"}, {"lastTime", net().getServerTime() + 3000}});
    EXPECT_TRUE(TaskControl::hasTask("T10040015")) << "also after the window has closed";

    goTo("m20301");
    EXPECT_EQ(textOf("txt_weimingzhi"), "威名*1000");
    announce("hd007_1", false);
    // hp is a percentage: 33 of 100 makes 165000 of 500000.
    push(S_736_GoEscortResp, {{"monId", "cart"}, {"monX", 25}, {"monY", 22}, {"hp", 33}});
    step(4);
    EXPECT_EQ(textOf("txt_weimingzhi"), "威名*500");
    EXPECT_EQ(textOf("txt_biaochehp"), "165000/500000");
    // The 3000 added to the server time has run out by now, and the countdown stops at zero.
    EXPECT_EQ(textOf("txt_left_time"), "00:00:00");
    // With an escort already taken, the offer window must not stay open.
    LayerManager::open("Panel_yabiao");
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_yabiao"));
}
