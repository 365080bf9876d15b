// Texts for the player in their places.
#include "app/server_days.h"
#include "client_test.h"

namespace {

// Sends texts to the player by event and reads back what each notice layer shows. The number given
// to tell() as "pos" picks the place: 2 the top line, 3 the marquee, 4 the warning, 5 and 7 the
// stack, 8 the centre. step() moves the clock, since order and lifetime are what the tests
// measure.
class Notices : public ClientTest {
protected:
    void SetUp() override { enterGame(); }
    static void tell(const std::string& text, int place, Record more = {}) {
        more.set("text", text);
        more.set("pos", List{place});
        net().dispatchEvent(EVENT_TEXT_TIPS, {{"params", more}});
    }
    // Hidden nodes add nothing, a rich text is read as a whole, and other nodes are joined in the
    // order of their children, so the result also proves the order of the lines.
    static std::string textsIn(Node node) {
        if (!node.shown()) return "";
        if (node.kind() == "RichText") return node.as<RichText>().plain();
        std::string all;
        for (const Node& child : node.children()) all += textsIn(child);
        return all;
    }
    static std::string textsOf(const std::string& layer) { return textsIn(LayerManager::getPanelByName(layer)->widget); }
};

TEST_F(Notices, TheMarqueeLetsTheNextInWhenTheEndHasPassedTheMiddle) {
    tell("甲", 3);
    tell("乙", 3);
    Node box = shown("box_notice");
    // The text enters at one edge and moves 90 a second; its end reaches the middle after half the
    // box and its own width.
    double toMiddle = (box.width() / 2 + shown("rich_marquee").width()) / 90;
    step(toMiddle - 0.2);
    EXPECT_EQ(textsOf("top_notice"), "甲");
    step(0.4);
    EXPECT_EQ(textsOf("top_notice"), "甲乙");
    step(2 * toMiddle);
    EXPECT_FALSE(box.visible());
}

TEST_F(Notices, TheTopLineShowsTheNewestAndNoTypeTwiceAtOnce) {
    tell("甲", 2);
    tell("乙", 2, {{"id", 2}});
    // Same id in the same frame as the line before, so it is dropped; one frame later that id is
    // accepted again.
    tell("丙", 2, {{"id", 2}});
    EXPECT_EQ(textsOf("top_notice"), "乙");
    step();
    tell("丁", 2, {{"id", 2}});
    EXPECT_EQ(textsOf("top_notice"), "丁") << "on day " << game::getSvrOpenDay() << " there is no cool-down";
    step(3.7);
    EXPECT_EQ(textsOf("top_notice"), "");
}

TEST_F(Notices, AWarningLastsItsTimeAndGivesWayToTheNext) {
    tell("甲", 4, {{"time", 1}, {"shine", 1}});
    tell("乙", 4, {{"time", 3}});
    step(2.5);
    EXPECT_EQ(textsOf("bottom_notice"), "乙");
    // The second warning has outlived the first one's single second and is already fading. The
    // third must start at full opacity and not inherit that fade.
    EXPECT_LT(shown("txt_warning").opacity(), 200);
    tell("丙", 4, {{"time", 1}, {"shine", 1}});
    step(0.8);
    EXPECT_EQ(shown("txt_warning").opacity(), 255);
    step(0.4);
    EXPECT_EQ(textsOf("bottom_notice"), "");

    // The 3 in "pars" is counted down and sets the lifetime, not the 9. After 1.2 seconds 1.8 are
    // left, shown as 2.
    net().dispatchEvent(EVENT_TEXT_TIPS_DOWN,
                        {{"params", Record{{"errorInfo", Record{{"value", "p{0}秒"}, {"time", 9}}}, {"pars", List{3}}}}});
    step(1.2);
    EXPECT_EQ(textsOf("bottom_notice"), "2秒");
    step(2);
    EXPECT_EQ(textsOf("bottom_notice"), "");
}

TEST_F(Notices, AStackHoldsFourLinesAndRepeatsOnlyWhatIsForced) {
    // The repeated text is dropped, so four different lines fill the stack.
    for (const char* text : {"一", "一", "二", "三"}) tell(text, 7);
    tell("五", 7);
    // Forced, the repeat is accepted but waits until the oldest line has gone.
    tell("三", 5, {{"force", true}});
    tell("红", 8);
    step(1.5);
    EXPECT_EQ(textsOf("option_notice"), "一二三五");
    EXPECT_EQ(textsOf("option_center_notice"), "红");
    step(0.6);
    EXPECT_EQ(textsOf("option_notice"), "二三五三");
}

TEST_F(Notices, GainsLieAboveTheWordsOfTheAutomaticFight) {
    net().dispatchEvent(EVENT_GUAJI_XUNLU, {{"params", Record{{"mType", "autoFight"}}}});
    tell("您获得了青铜项链*1", 7);
    step(0.5);
    const Rect plate = shown("img_auto").worldBox();
    const Rect line = LayerManager::getPanelByName("option_notice")->widget.get("line").worldBox();
    // Heights grow upwards, so y + h is the plate's upper edge.
    EXPECT_GE(line.y, plate.y + plate.h);
}

TEST_F(Notices, ARefusalCanBeReadWhileAWindowHidesTheHud) {
    LayerManager::setBottomVisible(false);
    net().showErrTxt("元宝不足");
    EXPECT_EQ(textsOf("option_notice"), "元宝不足");
}

}  // namespace
