// The chat strip of the HUD and its buttons.
#include "all_systems.h"
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/myutil/effects.h"
#include "client_test.h"
#include "engine/input.h"

using namespace Const::CHANNEL_TAG;

namespace {

// Exercises the chat strip by adding lines to the message history and by touching the strip, then
// reading the channel name, the visible text and the effects on its buttons. Every line goes in
// through hear() or net().addToMsgHistory, and the strip chooses by channel what to show. A
// sideways touch of 20 or more changes the channel, while a shorter one counts as a tap and opens
// the chat window.
class HudChat : public ClientTest {
protected:
    static Node part(std::string_view name) { return LayerManager::getMiniCenter()->widget.find(name); }
    static RichText lines() { return part("rich_chat").as<RichText>(); }
    static std::string channel() { return part("txt_type").as<Text>().text(); }

    static void hear(int type, const std::string& words, const Value& more = {}) {
        Record line{{"type", type}, {"msg", words}, {"name", "甲"}, {"chrId", "r9"}, {"serverId", "s1"}};
        // Later fields replace the defaults, so a test can change the speaker's name or id.
        for (const auto& [key, value] : more.fields()) line.set(key, value);
        net().addToMsgHistory(line);
    }
    // No move is sent between start and end, so only the distance between the two points decides.
    // A negative travel goes one channel on, a positive one goes back.
    static void swipe(float travel) {
        Vec2 start = part("lay_talk").worldBox().centre();
        Input::touch(Touch::Began, start);
        Input::touch(Touch::Ended, start + Vec2{travel, 0});
        step();
    }
    // Text can remain in a hidden node, so visibility is part of the answer.
    static bool says(std::string_view words) { return lines().visible() && lines().plain().find(words) != std::string::npos; }
};

TEST_F(HudChat, ItShowsTheNewestLinesOfItsChannel) {
    enterGame();
    EXPECT_TRUE(part("txt_chat_default").visible());
    for (const char* words : {"一", "二", "三", "四"}) hear(WORLD, words);
    // Three lines fit; the fourth pushes out the oldest.
    EXPECT_FALSE(says("一"));
    EXPECT_LT(lines().plain().find("[甲]:二"), lines().plain().find("[甲]:四"));

    // Turned off, this setting takes the players' lines out of the first channel and leaves the
    // notice. Two channels on, the same lines can still be read.
    UserConfig::setConf("word_show", 0);
    net().addToMsgHistory({{"text", "公告"}, {"channel", 7}});
    EXPECT_EQ(lines().plain(), "公告");
    swipe(-20);
    EXPECT_EQ(channel(), "附近");
    EXPECT_TRUE(part("txt_chat_default").visible());
    swipe(-20);
    EXPECT_TRUE(says("四"));
    EXPECT_FALSE(says("公告"));
}

TEST_F(HudChat, NoLineLosesItsBeginning) {
    enterGame();
    std::string saga;
    // Thirty times six characters make a line far longer than the strip is wide.
    for (int word = 0; word < 30; ++word) saga += "很久很久以前";
    hear(WORLD, saga);
    EXPECT_TRUE(says("[甲]"));
    hear(WORLD, "二");
    hear(WORLD, "三");
    EXPECT_TRUE(says("二"));
    // The long line leaves as a whole as soon as it no longer fits; cutting off its start would
    // hide who spoke.
    EXPECT_FALSE(says("很久"));
}

TEST_F(HudChat, TheMapUnderItGetsNoTouch) {
    enterGame();
    listen(EVENT_MAP_TOUCHED);
    swipe(-30);
    // No travel at all is a tap, which must stay in the strip just as the swipe does.
    swipe(0);
    EXPECT_EQ(eventNames(), "");
}

TEST_F(HudChat, OtherPlayersBringNoMarkupOfTheirOwn) {
    enterGame();
    const std::string link = "<a href='event:x'>点</a>";
    // Markup sits in the name, the words and the voice text, since each of them is put into the
    // rich text. It must come out as readable characters and never as a link.
    hear(WORLD, link, {{"name", link}, {"voiceUrl", "u"}, {"voiceTime", 3}, {"voiceStr", link}});
    EXPECT_TRUE(says("3″ :" + link));
    EXPECT_EQ(lines().markup().find("<a"), std::string::npos) << lines().markup();
    // A private line under the player's own name shows the target's name, so that has to be
    // escaped too.
    hear(PRIVATE, "好", {{"name", net().mOriganlName}, {"targetName", link}});
    EXPECT_EQ(lines().markup().find("<a"), std::string::npos) << lines().markup();
}

TEST_F(HudChat, APrivateLineCallsUntilItsChannelIsShown) {
    enterGame();
    hear(PRIVATE, "在吗");
    step(0.3);
    EXPECT_EQ(part("type_6").as<Image>().picture(), "chat_cur.png");
    EXPECT_TRUE(MyUtil::hasBinEffect(part("ben_shijie")));
    EXPECT_FALSE(MyUtil::hasBinEffect(part("btn_shishi")));

    swipe(20);
    EXPECT_EQ(channel(), "私聊");
    EXPECT_FALSE(MyUtil::hasBinEffect(part("btn_yuyin")));
    // A line that arrives while its channel is open does not call, unlike the same words before.
    hear(PRIVATE, "在吗");
    EXPECT_FALSE(MyUtil::hasBinEffect(part("btn_yuyin"))) << "it is being read";

    swipe(-20);
    // Back on the first channel a private line would call again, but this one bears the player's
    // own id.
    hear(PRIVATE, "在", {{"chrId", net().mId}});
    EXPECT_FALSE(MyUtil::hasBinEffect(part("btn_yuyin"))) << "an own line";
}

TEST_F(HudChat, ATapOrAButtonOpensTheWindowOnItsTab) {
    enterGame();
    NEEDS_PANEL("Panel_chat");
    hear(GUILD, "集合");
    tap("btn_yuyin");
    press("btn_shishi");
    EXPECT_EQ(channel(), "帮会");
    EXPECT_FALSE(MyUtil::hasBinEffect(part("btn_yuyin")));
    EXPECT_FALSE(part("lay_yuyin").visible());

    shut("Panel_chat");
    // One short of the 20 that change the channel, so it counts as a tap: the window opens and the
    // channel stays.
    swipe(-19);
    EXPECT_TRUE(isOpen("Panel_chat"));
    EXPECT_EQ(channel(), "帮会");
}

TEST_F(HudChat, AMissingMicrophoneIsToldOnce) {
    enterGame();
    auto tell = [](int state) { net().dispatchEvent(EVENT_VOICE_STATR_CHANGE, {{"state", state}}); };
    tell(Const::VOICE_STATE_NO_LIMIT);
    // The first failure after VOICE_STATE_NO_LIMIT stays silent; the next one shows the text for
    // about a second.
    tell(Const::VOICE_STATE_FALL);
    EXPECT_FALSE(part("voice_test").visible());
    tell(Const::VOICE_STATE_FALL);
    EXPECT_TRUE(part("voice_test").visible());
    step(1.2);
    EXPECT_FALSE(part("voice_test").visible());
}

TEST_F(HudChat, OnAPcTabsChooseAndThePanelFoldsAway) {
    startClient("windows1");
    enterGame();
    for (const char* words : {"一", "二", "三", "四", "五", "六", "七"}) hear(PRIVATE, words);
    // Six lines fit on the PC against three on the phone, so of seven only the first is gone.
    EXPECT_TRUE(says("二") && !says("一"));
    Node shine = part("tab_6").child("imgshine");
    EXPECT_TRUE(shine.visible());
    Input::tap(part("tab_6").worldBox().centre());
    EXPECT_FALSE(shine.visible());
    EXPECT_TRUE(MyUtil::hasBinEffect(part("ben_shijie"))) << "only a swipe ends this";

    Input::tap(part("btn_shoufang").worldBox().centre());
    // On an open strip 20 would be enough to change the channel; folded away, it must ignore even
    // 40.
    swipe(40);
    EXPECT_EQ(channel(), "私聊");
}

}  // namespace
