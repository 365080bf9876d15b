// Questions to the player: one after the other, silenced, counting down, answered with a number.
#include "app/const/Const.h"
#include "app/manager/prompts/PromptManager.h"
#include "client_test.h"

using PromptManager::showPrompt;

// Asks questions through showPrompt() and answers them as a player would. One prompt is open at a
// time and the rest wait behind it, so the tests read promptText() after an answer to see which
// comes next. Callbacks made by note() add a letter to answers, which records both who was called
// and in what order.
class Questions : public ClientTest {
protected:
    Questions() { enterGame(); }
    std::function<void()> note(const char* what) {
        return [this, what] { answers += what; };
    }
    std::string answers;
};

TEST_F(Questions, WaitInLineWithoutTheirDoubles) {
    showPrompt("A", note("a"));
    // The three equal questions are kept as one. The B after them has other callbacks and no
    // buttonNum and stays, so B is seen twice: closed first, then cancelled for the c. The later A
    // is not dropped for the A already open, and the question without text never appears.
    for (int i = 0; i < 3; ++i) showPrompt("B", note("b"), {}, {{"buttonNum", 3}});
    showPrompt("B", {}, note("c"));
    showPrompt("A", note("d"));
    showPrompt("", note("never"));
    showPrompt("多少？", {}, {}, {{"mType", "input"}});
    EXPECT_TRUE(isOpen("Panel_prompt_input"));     // these do not wait
    LayerManager::close("Panel_prompt_input");
    step(1);

    EXPECT_EQ(promptText(), "A");
    confirm();
    EXPECT_EQ(promptText(), "B");
    tap("btn_close");                              // does neither
    EXPECT_EQ(promptText(), "B");
    cancel();
    EXPECT_EQ(promptText(), "A");
    confirm();
    EXPECT_EQ(promptText(), "");
    EXPECT_EQ(answers, "acd");
}

TEST_F(Questions, AskedFromAnAnswerComeNext) {
    // B is asked while A is still being answered, so closing A must not take B away with it.
    showPrompt("A", [] { showPrompt("B"); });
    confirm();
    EXPECT_EQ(promptText(), "B");
}

TEST_F(Questions, CanBeSilencedUntilTheNextLogin) {
    auto ask = [&](const char* kind = "") { showPrompt("花费？", note("y"), note("n"), {{"check", Const::ESCORT_MAX}, {"mType", kind}}); };
    ask();
    // Ticking the box and cancelling silences nothing: the question comes back. Ticked and
    // confirmed, it is answered with yes from then on.
    tap("check_auto");
    cancel();
    ask();
    tap("check_auto");
    confirm();
    EXPECT_EQ(answers, "ny");
    showPrompt("另一个问题");
    // Silenced questions do not join the line. Both are answered at once while another question is
    // open, and share the silence though their mType differs, as the check is the same.
    ask();
    ask("use");
    EXPECT_EQ(answers, "nyyy");
    confirm();
    EXPECT_EQ(promptText(), "");

    PromptManager::resetNoPromptList();
    ask();
    EXPECT_EQ(promptText(), "花费？");
}

TEST_F(Questions, ThatNameAPriceOfTheDayGoWithIt) {
    for (const char* question : {"再买一次？", "再买两次？"}) showPrompt(question, note("y"), note("n"), {{"ofToday", true}});
    showPrompt("是否花费10000钻石？");
    // The new day removes both questions marked ofToday, the open one and the waiting one, without
    // calling either callback. The unmarked one moves up.
    net().dispatchEvent(EVENT_DAY_UPDATE);
    EXPECT_EQ(promptText(), "是否花费10000钻石？");
    EXPECT_EQ(answers, "");
}

TEST_F(Questions, CountDown) {
    // Remaining seconds are rounded up: after 9.55 of 10 the title still says 1. At the end callOk
    // presses the button for the player; without it the prompt just closes, and the cancel
    // callback is not called either. time_down closes it too but leaves the title unchanged.
    struct { Value options; double seconds; const char* title; const char* answer; } cases[]{
        {Record{{"countDown", 10}, {"countDownText", "%ds后退出"}, {"callOk", 1}}, 1, "9s后退出", "y"},
        {Record{{"countDown", 10}, {"countDownText", "%ds后退出"}}, 9.5, "1s后退出", ""},
        {Record{{"time_down", 10}}, 5, "确定", ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.title);
        answers.clear();
        showPrompt("退出？", note("y"), note("n"), c.options);
        step(c.seconds + 0.05);
        EXPECT_EQ(shown("btn_ok").as<Button>().title(), c.title);
        // Brings the total to 10.25 seconds in each case, just past the end of the count.
        step(10.2 - c.seconds);
        EXPECT_EQ(promptText(), "");
        EXPECT_EQ(answers, c.answer);
    }
}

TEST_F(Questions, CancelCanStayAndCount) {
    // With cancelNoclose a cancel calls its callback, keeps the prompt open and starts a count of
    // 5.
    showPrompt("刷新？", {}, note("n"), {{"cancelTimer", 5}, {"cancelNoclose", 1}, {"cancelTitle", "刷新"}});
    Button cancelButton = shown("btn_cancel").as<Button>();
    cancel();
    step(3.1);
    EXPECT_EQ(cancelButton.title(), "刷新(2)");
    // This starts the count anew, so 3.1 seconds later it is at 2 again. Without a restart it
    // would have run out by then. Running out restores the plain title and calls nothing.
    cancel();
    step(3.1);
    EXPECT_EQ(cancelButton.title(), "刷新(2)");
    step(2.1);
    EXPECT_EQ(cancelButton.title(), "刷新");
    EXPECT_EQ(answers, "nn");
}

TEST_F(Questions, ForANumberStayWithinItsRange) {
    std::string heard;
    showPrompt("使用几个？", [&](const Value& number) { answers = number.str(); }, {},
               {{"mType", "use"},
                {"mTypeID", "I2100001"},
                {"init", 5},
                {"minInput", 2},
                {"maxInput", 12},
                {"stepAdd", 5},
                {"inputListener", [&](const Value& n) { heard += n.str() + " "; }}});
    EXPECT_EQ(shown("edit_count").as<EditBox>().text(), "5");
    // From 5 the steps of 5 give 10, then 12 where 15 would pass maxInput, then 7 on the way back.
    tap("btn_add");
    tap("btn_add");
    tap("btn_sub");
    type("edit_count", "99");
    tap("btn_ok");
    // The first eight characters hold the three button steps. What typing reports after them is
    // left open. The typed 99 is brought down to 12 before it is answered.
    EXPECT_EQ(heard.substr(0, 8), "10 12 7 ");
    EXPECT_EQ(answers, "12");
    EXPECT_FALSE(isOpen("Panel_prompt_use"));
}

TEST_F(Questions, EndWithTheGame) {
    showPrompt("A");
    showPrompt("B");
    LayerManager::dispose();                       // opens none of those that wait
    EXPECT_FALSE(isOpen("Panel_prompt"));
}
