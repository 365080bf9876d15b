/*
 * Works the widgets as a player would, with taps, touches and typed text, and checks what they
 * report. put places a widget with its middle at (300, 300), so the touch points are reckoned from
 * there. Listeners write into log, where a call too many shows as clearly as a missing one.
 */
#include "engine/widgets.h"

#include "engine/input.h"
#include "scene_fixture.h"

class WidgetsTest : public SceneTest {
protected:
    template <class T> T put(const T& widget) {
        root.add(widget).setPosition(300, 300);
        return widget;
    }
    std::string log;
};

TEST_F(WidgetsTest, CheckBoxesTellATapButNotASilentChange) {
    CheckBox box = put(CheckBox::create("自动"));
    box.onChange([&](bool on) { log += on ? "on " : "off "; });
    // This change is silent. The tap then turns the box off and toggle turns it on, which gives
    // "off on ".
    box.setSelected(true);
    Input::tap({300 + box.width() / 2 - 2, 300});  // its title belongs to it
    box.toggle();
    EXPECT_EQ(log, "off on ");
    CheckBox copy = box.clone().as<CheckBox>();
    copy.toggle();                                 // a clone has no listeners
    EXPECT_EQ(log, "off on ");
    EXPECT_EQ(copy.title(), "自动");
    EXPECT_TRUE(box.selected());
}

TEST_F(WidgetsTest, ASliderFollowsTheFingerToItsEnds) {
    Slider slider = put(Slider::create());
    slider.setPercent(50);
    slider.onChange([&](float percent) { log += numberText(percent) + " "; });
    // The first touch lands on the middle, already at 50, so nothing is told. Past the right end
    // the value stops at 100 and is told once; lifting far to the left does not change it.
    Input::touch(Touch::Began, {300, 300});
    Input::touch(Touch::Moved, {900, 300});
    Input::touch(Touch::Moved, {950, 100});
    Input::touch(Touch::Ended, {-100, 300});
    EXPECT_EQ(log, "100 ");
}

TEST_F(WidgetsTest, AnEditBoxTakesWholeCharactersWithinItsLimits) {
    EditBox box = put(EditBox::create({200, 40}));
    box.setMaxLength(4);
    box.onEvent([&](std::string_view event) {
        if (event == "began") box.set("一二");
    });
    box.focus();
    // The cursor now stands between 一 and 二. The line break is dropped, and 中文 fill the limit of
    // 4.
    Input::moveCursor(-1);
    Input::text("中\n文字");                       // the last one has no room
    EXPECT_EQ(box.text(), "一中文二");
    Input::erase();
    // The plain erase takes 文 before the cursor, and this one takes 二 after it.
    Input::erase(true);
    EXPECT_EQ(box.text(), "一中");
    Input::tap({205, 300});                        // left of the first character
    box.setNumeric(true);
    // Of these only the 1 is a plain digit; the full-width ２ is refused although there is still
    // room. Text already in the box stays.
    Input::text("-1a２");
    EXPECT_EQ(box.text(), "1一中");
    box.setVisible(false);                         // a hidden box keeps no keys
    Input::text("3");
    EXPECT_EQ(box.text(), "1一中");
    EXPECT_FALSE(EditBox::focused());
}

TEST_F(WidgetsTest, ButtonTitlesShrinkToFit) {
    Button button = put(Button::create("领取奖励大礼包", "button"));
    button.setSize({100, 40});
    Text title = button.titleText();
    // Seven characters in 100 leave about 14 for each, so the font has to shrink.
    EXPECT_LE(title.textSize().w, 100);
    EXPECT_LE(title.textSize().h, 40);             // on one line
    EXPECT_EQ(button.clone().as<Button>().title(), "领取奖励大礼包");
}
