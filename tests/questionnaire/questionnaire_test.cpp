// The survey.
#include "app/manager/red_dots/RedNodeManager.h"
#include "client_test.h"
#include "practice/ways.h"

namespace {

// Fills in the survey by tapping answers, checks that finishing names the first open problem, and
// compares the list that is sent in the end. choose() finds an answer by its place among all
// answers of the panel, so it depends on kAnswers matching the survey.
class Questionnaire : public ClientTest {
protected:
    // choose(3, 4) skips the 5 and 2 answers of the questions before and taps 5 + 2 + 4 = 11.
    static void choose(int question, int answer) {
        int before = 0;
        for (int earlier = 1; earlier < question; ++earlier) before += kAnswers[earlier - 1];
        tap("txt_answer", before + answer);
    }
    static constexpr int kAnswers[] = {5, 2, 6, 6, 4, 7, 5, 5, 5, 5, 5, 4, 3, 8, 3};
};

TEST_F(Questionnaire, TellsTheFirstProblemAndThenSendsEveryAnswer) {
    enterAsVeteran();
    Player::tapTopButton("问卷调查");
    EXPECT_FALSE(RedNodeManager::checkIsShowRed("mainWJ"));
    serve(false);
    hearFloatingTexts();
    auto problem = [&] {
        tap("btn_finish");
        return told();
    };
    for (int question = 1; question <= 15; ++question)
        if (question != 3) choose(question, 1);
    // Question 16 is open too, but the lower number is told.
    EXPECT_EQ(problem(), "第3题未答");
    choose(3, 1);
    choose(3, 4);
    // A second tap on a chosen answer takes it back, hence "2,5," without a 1 below.
    choose(6, 1);
    EXPECT_EQ(problem(), "第6题是多选题");
    choose(6, 2);
    for (int question : {6, 8, 9}) choose(question, 5);
    EXPECT_EQ(problem(), "第16题未答");
    shown("txt_input").as<EditBox>().set("很好玩");
    tap("btn_finish");
    EXPECT_SENT(C_3008_List,
                {{"list", List{"1,", "1,", "4,", "1,", "1,", "2,5,", "1,", "1,5,", "1,5,", "1,", "1,", "1,", "1,", "1,", "1,", "很好玩"}}});
}

TEST_F(Questionnaire, ADragOnTheAnswersScrollsTheQuestions) {
    enterGame();
    open("Panel_question");
    step(0.5);
    drag(shown("txt_answer", 8), shown("txt_answer", 1));
    EXPECT_GT(shown("list_question").as<ListView>().offset(), 100);
}

}  // namespace
