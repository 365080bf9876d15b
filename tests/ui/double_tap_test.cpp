// The second half of a double tap means what stood there before.
#include "app/manager/prompts/PromptManager.h"
#include "client_test.h"
#include "engine/input.h"

namespace {

class DoubleTap : public ClientTest {
protected:
    void SetUp() override {
        standIn({"Panel_set"});
        enterGame();
        LayerManager::getComponentByName("Panel_set")->def.layerLv = 2;        // an empty window
        step(3);
    }

    // A button of 60 x 60 that counts its taps.
    int& buttonAt(Vec2 place, const Node& parent, std::function<void()> tapped = {}) {
        // A deque keeps its elements in place when it grows at the end, so the reference held by
        // the button stays valid when a second one is added.
        int& taps = taps_.emplace_back();
        Node button = parent.add(Button::create(), 50);
        button.setSize({60, 60}).setAnchor({0.5f, 0.5f}).setPosition(parent.toLocal(place)).onClick([&taps, tapped] {
            // Counted before the callback runs, as that may close the window in which the button
            // stands.
            ++taps;
            if (tapped) tapped();
        });
        return taps;
    }
    Button titledAt(Vec2 place, const char* title) {
        const Node window = open("Panel_set").widget;
        const Button button = window.add(Button::create(), 50).as<Button>();
        button.setSize({60, 60}).setAnchor({0.5f, 0.5f}).setPosition(window.toLocal(place));
        button.setTitle(title);
        step(1);
        return button;
    }
    // The second tap comes 0.2 seconds after the first. The pause at the end lets the guard run
    // out, so that the next tap of a test counts again.
    static void tapTwice(Vec2 place) {
        Input::tap(place);
        step(0.2);
        Input::tap(place);
        step(0.5);
    }

private:
    std::deque<int> taps_;
};

TEST_F(DoubleTap, DoesNotAnswerTheQuestionThatItBringsUp) {
    int answers = 0;
    auto ask = [&answers] { PromptManager::showPrompt("真的？", [&answers] { ++answers; }); };
    ask();
    // The prompt is opened once just to learn where its OK button stands. The button that asks is
    // then put on the same place.
    const Vec2 yes = shown("btn_ok").worldBox().centre();
    cancel();
    step(3);
    int& asked = buttonAt(yes, LayerManager::getLayerByName("bottom_layer").layer, ask);
    tapTwice(yes);
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(answers, 0);
    Input::tap(yes);
    EXPECT_EQ(answers, 1);
}

TEST_F(DoubleTap, DoesNotPressTheWindowBehindTheOneThatItCloses) {
    constexpr Vec2 kPlace{640, 330};
    int& pressed = buttonAt(kPlace, open("Panel_set").widget);
    // This window opens above the first one and closes itself when tapped, which bares the other
    // button under the same finger.
    buttonAt(kPlace, open("Panel_skill_upgrade").widget, [] { LayerManager::close("Panel_skill_upgrade"); });
    step(1);
    tapTwice(kPlace);
    EXPECT_EQ(pressed, 0);
    Input::tap(kPlace);
    EXPECT_EQ(pressed, 1);
}

// At five taps a second.
TEST_F(DoubleTap, DoesNotPressWhatTheButtonHasBecome) {
    constexpr Vec2 kPlace{640, 330};
    int level = 0, broken = 0;
    const Button button = titledAt(kPlace, "升1级");
    button.onClick([&] {
        // A title that changes in its number alone does not stop the tapping, so five quick taps
        // reach level 5. With the fifth the word itself changes, and the other five taps must be
        // ignored. As none of them counts, broken stays 0 until there has been a pause.
        if (level == 5) ++broken;
        else button.setTitle(++level == 5 ? "突破" : "升" + std::to_string(level + 1) + "级");
    });
    for (int taps = 0; taps < 10; ++taps) {
        Input::tap(kPlace);
        step(0.2);
    }
    EXPECT_EQ(level, 5);
    EXPECT_EQ(broken, 0);
    step(0.5);
    Input::tap(kPlace);
    EXPECT_EQ(broken, 1);
}

TEST_F(DoubleTap, DoesNotPressWhatALateAnswerHasMadeOfTheButton) {
    constexpr Vec2 kPlace{640, 330};
    int taps = 0;
    const Button button = titledAt(kPlace, "激活");
    button.onClick([&] {
        ++taps;
        // The title changes 0.5 seconds after the tap. The second tap, at 0.6, comes just 0.1
        // after the change and is still meant for the old title; one that comes 0.5 later counts.
        button.after(0.5, [&] { button.setTitle("升级"); });
    });
    Input::tap(kPlace);
    step(0.6);
    Input::tap(kPlace);
    EXPECT_EQ(taps, 1);
    step(0.5);
    Input::tap(kPlace);
    EXPECT_EQ(taps, 2);
}

}  // namespace
