// Taps that mean what stood there a moment ago.
#include "app/const/Const.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/prompts/PromptManager.h"
#include "client_test.h"
#include "engine/input.h"

namespace {

// Puts buttons of the HUD and of windows on the same spot and moves time on between taps, to see
// which taps count and which are held back as meant for something that has just gone or come.
class LateTapsTest : public ClientTest {
protected:
    void SetUp() override {
        standIn({"Panel_set"});
        enterGame();
        LayerManager::getComponentByName("Panel_set")->def.layerLv = 2;        // an empty window
        step(3);
    }

    // A button of 60 x 60 that counts its taps.
    int& buttonAt(Vec2 place, const Node& parent, std::function<void()> tapped = {}) {
        // The handler keeps this reference for as long as the button lives, and the test reads the
        // count through it.
        int& taps = taps_.emplace_back();
        Node button = parent.add(Button::create(), 50);
        button.setSize({60, 60}).setAnchor({0.5f, 0.5f}).setPosition(parent.toLocal(place)).onClick([&taps, tapped] {
            // Counted before tapped runs, as that may close the window with this very button.
            ++taps;
            if (tapped) tapped();
        });
        return taps;
    }
    static Node hud() { return LayerManager::getLayerByName("bottom_layer").layer; }
    static void tapTwice(Vec2 place) {
        Input::tap(place);
        step(0.2);
        Input::tap(place);
        step(0.5);
    }

    static constexpr Vec2 kFree{640, 330};

private:
    // A deque, since adding to its end leaves references to the earlier counts valid; a vector
    // could move them.
    std::deque<int> taps_;
};

TEST_F(LateTapsTest, ADoubleTapDoesNotAnswerTheQuestionThatItBringsUp) {
    int answers = 0;
    auto ask = [&answers] { PromptManager::showPrompt("真的？", [&answers] { ++answers; }); };
    // Asked once just to learn where the button will be. Cancelled and left for three seconds, so
    // that this first prompt has no part in what follows.
    ask();
    const Vec2 yes = shown("btn_ok").worldBox().centre();
    cancel();
    step(3);
    int& asked = buttonAt(yes, hud(), ask);
    tapTwice(yes);
    // The first tap asks; the second, 0.2 seconds later, hits the fresh button and is ignored.
    // Half a second after that, a tap does answer.
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(answers, 0);
    Input::tap(yes);
    EXPECT_EQ(answers, 1);
}

TEST_F(LateTapsTest, ADoubleTapDoesNotPressWhatLiesBehindTheWindowThatItCloses) {
    int& pressed = buttonAt(kFree, hud());
    buttonAt(kFree, open("Panel_set").widget, [] { LayerManager::close("Panel_set"); });
    step(1);
    tapTwice(kFree);
    // The second tap falls on the HUD button that the closed window had covered, and must not
    // reach it.
    EXPECT_EQ(pressed, 0);
    Input::tap(kFree);
    EXPECT_EQ(pressed, 1);
}

TEST_F(LateTapsTest, AWindowThatComesByItselfTakesNoTapFromTheHud) {
    int& icon = buttonAt(kFree, hud());
    open("Panel_set");
    const Vec2 beside = kFree + Vec2{0, 150};
    // Too early after the opening to close the window. Half a second later a tap on the icon's
    // place still goes to the icon.
    Input::tap(beside);
    step(0.5);
    Input::tap(kFree);
    EXPECT_EQ(icon, 1);
    EXPECT_TRUE(LayerManager::isPanelOpened("Panel_set"));
    Input::tap(beside);
    EXPECT_FALSE(LayerManager::isPanelOpened("Panel_set")) << "by the tap beside it";
}

TEST_F(LateTapsTest, AWindowThatGoesUnderAnotherHoldsNoTapBack) {
    int& icon = buttonAt(kFree, hud());
    buttonAt(kFree, open("Panel_set").widget);
    open("Panel_skill_upgrade");
    step(3);
    // Closed while another window covers it. Its button was out of sight, so nobody can have aimed
    // at it, and the tap right after Escape counts for the icon.
    LayerManager::close("Panel_set");
    Input::key(Input::kEscape, true);
    Input::tap(kFree);
    EXPECT_EQ(icon, 1);
}

// The dialog has waited for the window to close. It comes before the press, or while the finger is down.
TEST_F(LateTapsTest, AnIconThatWasAimedAtOpensAlthoughATasksDialogCame) {
    const Vec2 bag = shown("btn_bag").worldBox().centre();
    // With 0.05 the finger is down from 0.05 to 0.35 seconds after Escape, and the dialog comes
    // meanwhile; with 0.4 it is there before the press.
    for (double untilThePress : {0.05, 0.4}) {
        TaskControl::addTaskById("T10101001", Const::TASK_STATE_COMPLETE);
        open("Panel_skill_upgrade");
        TaskControl::checkNpcTask("N3020301");
        step(1);
        Input::key(Input::kEscape, true);
        step(untilThePress);
        Input::touch(Touch::Began, bag);
        step(0.3);
        Input::touch(Touch::Ended, bag);
        EXPECT_TRUE(LayerManager::isPanelOpened("Panel_maintask")) << untilThePress;
        EXPECT_TRUE(LayerManager::isPanelOpened("Panel_bag")) << untilThePress;
        // The second round needs the same start: no task, no windows, and time for the last taps
        // to be forgotten.
        TaskControl::removeTaskById("T10101001");
        for (const char* window : {"Panel_bag", "Panel_maintask"}) LayerManager::close(window);
        step(3);
    }
}

TEST_F(LateTapsTest, WhoTapsBesideTheButtonOfAWindowThatHasGoneHasSeenIt) {
    const Vec2 beside = kFree + Vec2{0, 150};
    int& behind = buttonAt(kFree, hud());
    int& other = buttonAt(beside, hud());
    buttonAt(kFree, open("Panel_set").widget);
    step(3);
    LayerManager::close("Panel_set");
    // Both are held back, the one beside the old button as well.
    for (Vec2 early : {kFree, beside}) Input::tap(early);
    step(1);
    // Even a second later the old button's place is held. A tap elsewhere shows that the player
    // has noticed the change, and from then on this place answers, too.
    Input::tap(kFree);
    EXPECT_EQ(behind + other, 0);
    Input::tap(beside);
    Input::tap(kFree);
    EXPECT_EQ(behind + other, 2);
}

}  // namespace
