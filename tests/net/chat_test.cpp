/*
 * Checks chat on the client: which request a line goes out with, what the history keeps, and how
 * broadcasts become tips and links. Server messages are pushed in directly, and the tests read the
 * recorded events, the tips and mChatHistroy. Delayed broadcasts come only when pass moves the
 * time on.
 */
#include "app/const/Const.h"
#include "app/manager/config/texts.h"
#include "net/net_test.h"

namespace {

// Logs in as "me" at level 30, the level that the broadcast rows are measured against, and drops
// those rows again at the end so that other tests do not see them.
class Chat : public NetTest {
protected:
    Chat() {
        net().mId = "me";
        net().mLevel = 30;
        listen(EVENT_CHAT_MSG);
        net().addEventListener(EVENT_TEXT_TIPS, [this](const Value& e) { tips.push_back(e["params"]); });
    }
    ~Chat() override { GameConfigManager::gameTvMsgs.drop(); }
    static Record line(int channel, const char* from, const char* to, const char* text) {
        return {{"type", channel}, {"chrId", from}, {"id", to}, {"name", from}, {"targetName", to}, {"msg", text}};
    }
    std::vector<Value> tips;
};

}  // namespace

TEST_F(Chat, LinesGoOutByChannel) {
    EXPECT_TRUE(net().sendChat({{"msgstr", "hi"}, {"type", Const::CHANNEL_TAG::GUILD}}));
    EXPECT_SENT(C_206_ChatSend, ({{"msg", "hi"}, {"type", 3}, {"voiceUrl", ""}, {"voiceTime", 0}}));
    // A private line uses another request, which also names the receiver: charId goes out as
    // chrId.
    net().sendChat({{"msgstr", "hi"}, {"type", Const::CHANNEL_TAG::PRIVATE}, {"charId", "p1"}, {"name", "Bob"}, {"serverId", "yy_s2"}});
    EXPECT_SENT(C_202_ChatSend,
                ({{"msg", "hi"}, {"type", 4}, {"voiceUrl", ""}, {"voiceTime", 0}, {"chrId", "p1"}, {"name", "Bob"}, {"serverId", "yy_s2"}}));
    EXPECT_TRUE(net().sendChat({{"msgstr", std::string(511, 'x')}}));
    // 511 characters are the most that is sent; a longer text is refused, not cut.
    EXPECT_FALSE(net().sendChat({{"msgstr", std::string(512, 'x')}}));
}

TEST_F(Chat, TheHistoryKeepsTheLatestLines) {
    List lines;
    for (int i = 0; i < 251; ++i) lines.push(line(1, "p1", "", std::to_string(i).c_str()));
    push(S_920_PushMessageResps, {{"pushMessage", lines}});
    EXPECT_EQ(events.size(), 1u) << "one event for all";
    EXPECT_EQ(net().mChatHistroy.size(), 250u);
    // Of the lines "0" to "250" the oldest has gone. The list counts from 1, so its first entry is
    // now "1".
    EXPECT_EQ(net().mChatHistroy[1]["msg"], "1");

    push(S_203_PushMessageResp, {{"type", 1}, {"chrId", "p2"}, {"msg", "spoken"}, {"voiceUrl", "u"}, {"voiceTime", 3}});
    Value voice = net().mChatHistroy[250];
    // For a voice line the text moves to voiceStr and msg stays empty.
    EXPECT_EQ(voice["msg"].str() + "/" + voice["voiceStr"].str(), "/spoken");
    push(S_205_IdMsg, {{"strValue", "p1"}});
    // The message removes what p1 has said, and only the voice line of p2 is left.
    EXPECT_EQ(net().mChatHistroy.size(), 1u);
}

TEST_F(Chat, AFriendsFirstLineFetchesTheEarlierOnes) {
    net().friendList[0].push({{"id", "f1"}, {"name", "yy_s2.Fay"}, {"serverId", "yy_s2"}});
    push(S_203_PushMessageResp, line(4, "p1", "me", "stranger"));
    // A private line from somebody who is not a friend opens a private chat with the sender and
    // goes straight into the history.
    EXPECT_EQ(events[0]["addPrivate"], true);
    EXPECT_EQ(events[0]["addPlayer"]["id"], "p1");
    EXPECT_EQ(net().mChatHistroy.size(), 1u);

    push(S_203_PushMessageResp, line(4, "f1", "me", "third"));
    EXPECT_EQ(events.size(), 2u);
    EXPECT_EQ(net().mChatHistroy.size(), 1u) << "it comes with the others";
    EXPECT_SENT(C_618_IdMsg, ({{"strValue", "f1"}}));
    // The answer comes unsorted, with times 3, 1 and 2, and also repeats the line that triggered
    // the request.
    push(S_618_OpenFriendChatPanalResp,
         {{"chrId", "f1"},
          {"list", List{Record{{"id", "f1"}, {"msg", "third"}, {"time", 3}}, Record{{"id", "f1"}, {"msg", "first"}, {"time", 1}},
                        Record{{"id", "me"}, {"msg", "second"}, {"time", 2}}}}});
    std::string all;
    for (const Value& said : net().mChatHistroy.items()) all += said["msg"].str() + ">" + said["targetName"].str() + " ";
    // The earlier lines are sorted by time and put before the stranger's. A line of one's own gets
    // the friend's name as its target.
    EXPECT_EQ(all, "first> second>yy_s2.Fay third> stranger>me ");
    push(S_203_PushMessageResp, line(4, "f1", "me", "fourth"));
    EXPECT_NOT_SENT(C_618_IdMsg);
    // The stranger's line, the three fetched ones and the new one make five; the earlier lines are
    // fetched only once.
    EXPECT_EQ(net().mChatHistroy.size(), 5u);
}

// Many lines a minute come from the rest. What a friend says is told once.
TEST_F(Chat, PublicTalkPushesOutNoPrivateWords) {
    net().friendList[0].push({{"id", "f1"}, {"name", "yy_s2.Fay"}});
    auto hearTheWorld = [this] {
        for (int i = 0; i < 250; ++i) push(S_203_PushMessageResp, line(1, "p1", "", "noise"));
    };
    hearTheWorld();
    push(S_203_PushMessageResp, line(4, "f1", "me", "are you there?"));
    push(S_618_OpenFriendChatPanalResp, {{"chrId", "f1"}, {"list", List{Record{{"id", "f1"}, {"msg", "are you there?"}, {"time", 1}}}}});
    hearTheWorld();
    // 250 public lines and one private line: the limit for public talk does not count the private
    // one, which is kept once although both messages carried it.
    EXPECT_EQ(net().mChatHistroy.size(), 251u);
    // The second flood has pushed out all public lines from before the private one, so it now
    // stands first.
    EXPECT_EQ(net().mChatHistroy[1]["msg"], "are you there?");
}

TEST_F(Chat, BroadcastsShowWhereAndWhenTheirRowSays) {
    GameConfigManager::gameTvMsgs.setRows({
        {"1", Record{{"id", 1}, {"msg", "p{0}胜"}, {"pos", List{2, 6}}, {"channel", 8}, {"lv", 30}}},
        {"2", Record{{"id", 2}, {"msg", "high"}, {"pos", List{2}}, {"lv", 31}}},
        {"3", Record{{"id", 3}, {"msg", "late"}, {"pos", List{2}}, {"delay", 1500}}},
    });
    push(S_204_ShowTvResp, {{"type", "1"}, {"list", List{"甲"}}});
    push(S_204_ShowTvResp, {{"type", "2"}});
    push(S_204_ShowTvResp, {{"type", "3"}});
    ASSERT_EQ(tips.size(), 1u);
    EXPECT_EQ(tips[0]["text"], "甲胜");
    EXPECT_EQ(net().mChatHistroy.size(), 1u);
    pass(1.5);
    EXPECT_EQ(tips.size(), 2u);
    push(S_204_ShowTvResp, {{"type", "3"}});
    net().initFields();
    // Listens again after the reset, so that a late tip would be counted if the delayed broadcast
    // still ran.
    net().addEventListener(EVENT_TEXT_TIPS, [this](const Value& e) { tips.push_back(e["params"]); });
    pass(1.5);
    EXPECT_EQ(tips.size(), 2u) << "a logout cancels it";
}

TEST_F(Chat, LinksOfBroadcastsTakeOnlyTheirOwnValues) {
    struct Case { int row; const char* par; List values; const char* link; };
    // The link is built from the row's parameter and the broadcast's values: netsend appends them
    // all, maplink takes the third and splits "5~6" into 5_6, and open_shop takes none. Commas,
    // quotes and angle brackets are removed from a value, so "a,9'><b>" becomes a9b and can
    // neither add an argument nor end the link.
    const Case cases[]{
        {1, "netsend,724", {"a", "b"}, "event:netsend,724,a,b'"},
        {1, "netsend,724", {"a,9'><b>"}, "event:netsend,724,a9b'"},
        {1, "maplink", {"x", "y", "m10", "5~6"}, "event:localgoto_m10_5_6'"},
        {664, "room", {"x", "3_77"}, "event:joinLiudao_3_77'"},
        {1, "open_shop", {"x"}, "event:open_shop'"},
    };
    for (const Case& c : cases) {
        // The broadcast finds its row by the key "1", while the id inside the row is what changes
        // between the cases.
        GameConfigManager::gameTvMsgs.setRows(
            {{"1", Record{{"id", c.row}, {"msg", "m"}, {"pos", List{2}}, {"exlink", "去"}, {"exlinkPar", c.par}}}});
        // Shown twice to make sure that the first showing leaves the row as it was; the second
        // link must not carry the values twice.
        for (int twice = 0; twice < 2; ++twice) push(S_204_ShowTvResp, {{"type", "1"}, {"list", c.values}});
        EXPECT_NE(tips.back()["text"].str().find(c.link), std::string::npos) << tips.back()["text"].str();
    }
}
