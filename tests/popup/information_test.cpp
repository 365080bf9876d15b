// Pop-ups that inform: descriptions, countdowns, tips under a finger.
#include "app/myutil/labels.h"
#include "client_test.h"
#include "engine/input.h"
#include "engine/rich_text.h"

// Checks pop-ups that tell the player something: descriptions that grow with their text,
// countdowns bound to another panel, tips under a finger, and the result of identifying an item.
// Each is opened with its arguments or called up by a touch, and then time or another touch must
// take it away again. The fixture enters at level 300. Countdown tests add up the seconds that
// open() and step() let pass, so a changed wait in one place shifts the checks after it.
class Information : public ClientTest {
protected:
    Information() {
        standIn({"Panel_solo"});
        enterGame({{"lv", 300}});
    }
    static Node in(const char* panel, const char* node) { return LayerManager::getPanelByName(panel)->getWidget().find(node); }
};

TEST_F(Information, DescriptionsGrowWithTheirTextAndThenScroll) {
    auto heightOf = [&](int lines) {
        std::string desc;
        for (int i = 0; i < lines; ++i) desc += "说明<br/>";
        open("Panel_sys_desc", {{"title", "规则"}, {"desc", desc}});
        float height = in("Panel_sys_desc", "img_bg").height();
        Input::tap({5, 5});                        // a touch beside it closes it
        step(0);
        EXPECT_FALSE(isOpen("Panel_sys_desc"));
        return height;
    };
    float few = heightOf(4), more = heightOf(8);
    // A frame of 86 and 25 for each of 4 lines make 186, and one is taken off as tolerance. Four
    // more lines should add about 100, so over 90 is asked for. Sixty lines would need 1586, but
    // the height ends at 746.
    EXPECT_GT(few, 86 + 4 * 25 - 1);
    EXPECT_GT(more, few + 90);
    EXPECT_EQ(heightOf(60), 746);
}

TEST_F(Information, CountdownsEndInAStartOrWithTheirOwner) {
    std::string told;
    auto countTo = [&](int type) {
        LayerManager::open("Panel_solo");
        open("Panel_time_altas",
             {{"panel", "Panel_solo"}, {"time", 3}, {"open_type", type}, {"call_back", [&] { told += "start "; }}});      // 0.6 s pass
    };
    countTo(1);
    EXPECT_EQ(textOf("txt_time"), "3");
    step(1);
    EXPECT_EQ(textOf("txt_time"), "2");
    // Now 3.2 seconds have passed since the opening: the start picture has replaced the numbers,
    // but the callback waits until the picture has had its time.
    step(1.6);
    EXPECT_TRUE(shown("img_start"));
    EXPECT_EQ(told, "");
    step(1.5);
    EXPECT_EQ(told, "start ");
    EXPECT_FALSE(isOpen("Panel_time_altas"));

    // This type closes when the time is over, after 3.3 seconds here, without the start picture
    // and without the callback.
    countTo(2);
    step(2.7);
    EXPECT_FALSE(isOpen("Panel_time_altas"));
    countTo(1);
    // The countdown belongs to this panel and must go with it. The unchanged text afterwards shows
    // that its callback was dropped too.
    LayerManager::close("Panel_solo");
    step(5);
    EXPECT_FALSE(isOpen("Panel_time_altas"));
    EXPECT_EQ(told, "start ");
}

TEST_F(Information, TheCountDownOfAMapDoesNotLieOnAWindow) {
    // The countdown is hidden by the window and not closed, so the same node has to show again
    // afterwards. Sixty seconds keep it from running out meanwhile.
    const Node count = open("Panel_time_altas", {{"panel", "Panel_towertab"}, {"time", 60}, {"open_type", 1}}).widget;
    EXPECT_TRUE(count.shown());
    open("Panel_bag");
    step(0.5);
    EXPECT_FALSE(count.shown());
    shut("Panel_bag");
    EXPECT_TRUE(count.shown());
}

TEST_F(Information, TipsShowWhileAFingerIsDown) {
    net().mGold = 300;
    net().mBindGold = 20;
    Node icon = scene::root().add(Image::create("icon.gem"), 1000).setPosition(300, 300);
    MyUtil::regisTouchTipsListener(icon, {{"title", "钻石"}, {"bType", 2}});
    auto tip = [&] {
        Input::touch(Touch::Began, {300, 300});
        step(0);
        RichText text = in("Panel_touch_tips", "list").children().back().as<RichText>();
        Input::touch(Touch::Ended, {300, 300});
        // The text is copied before the next step, after which the tip is gone.
        std::string shown = text.plain();
        step(0);
        EXPECT_FALSE(isOpen("Panel_touch_tips"));
        return shown;
    };
    // The total is 300 and 20 together. Without bound ones the tip shrinks to a single line.
    EXPECT_EQ(tip(), "钻石总数：320\n钻石：300\n绑定钻石：20");
    net().mBindGold = 0;
    EXPECT_EQ(tip(), "钻石：300");
}

TEST_F(Information, AnIdentifiedItemHoldsBackTheBag) {
    // The change to the bag is kept back here, so the 7 pieces are not counted until the player
    // confirms the dialog.
    net().setChouJiangWaitintTips(
        {{"addList", List{Record{{"id", "I2100001"}, {"realId", "r1"}, {"count", 7}, {"currentIndexX", 1}, {"currentIndexY", 9}}}}});
    open("Panel_jianding_finish", {{"item_id", "I4000002"}});
    EXPECT_EQ(net().getItemCountById({}, "I2100001"), 0);
    tap("btn_ok");
    EXPECT_EQ(net().getItemCountById({}, "I2100001"), 7);
    LayerManager::open("Panel_jianding_finish");
    EXPECT_FALSE(isOpen("Panel_jianding_finish"));
}
