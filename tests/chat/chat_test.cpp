/*
 * Tests the chat from the markup of a single line up to the window with its channels, partners,
 * links and voice button. Lines come in as pushed messages, through hear, and what the player
 * writes is caught as a sent packet. ChatText turns both into the same markup, so some tests pass
 * a sent text through it again to see what others would read. The last test runs against the
 * simulated server, which has a history and answers.
 */
#include "app/ui/players/chat_text.h"

#include "app/const/Const.h"
#include "app/manager/config/maps.h"
#include "client_test.h"
#include "engine/input.h"
#include "engine/rich_text.h"
#include "native/system_util.h"

class ChatTest : public ClientTest {
protected:
    // Builds a message as the server sends it. A line from the player's own id carries his own
    // name and the partner as target; one from somebody else leaves the target's name empty.
    static Value line(int channel, const char* text, const char* from = "r2", const char* to = "") {
        bool own = net().mId == from;
        return {{"type", channel},
                {"msg", text},
                {"chrId", from},
                {"name", own ? Value(net().mOriganlName) : Value("yy_s2.清风")},
                {"id", to},
                {"targetName", own ? "yy_s2.清风" : ""},
                {"serverId", "yy_s2"},
                {"lv", 50},
                {"vocation", 1},
                {"voiceUrl", ""},
                {"voiceTime", 0}};
    }
    void hear(const Value& said) { push(S_203_PushMessageResp, said); }
    // Joins the visible rows from top to bottom and leaves out hidden ones, so a filtered line
    // cannot slip into a comparison.
    static std::string lines() {                   // as they are read
        std::string text;
        for (const Node& row : shown("list_world").as<ListView>().items())
            if (row.visible()) text += (text.empty() ? "" : "\n") + RichText(row.id()).plain();
        return text;
    }
};

TEST_F(ChatTest, TextsOfPlayersBecomeLinksNamesAndEmoticonsAndNothingElse) {
    enterGame();
    struct Case { const char *text, *shown; };
    // Four emoticons become pictures, which leave no plain text, and the fifth stays as typed. A
    // known item id in braces becomes its name and an unknown one vanishes. A link whose closing
    // word lacks a letter stays text, as does markup that a player typed himself.
    const Case cases[]{
        {"来 /wx/wx/wx/wx/wx", "[清风]:来 /wx"},
        {"我在*lualocal_goto_m10101_40_46_lua新手村(40,46)abiaoqian", "[清风]:我在新手村(40,46)"},
        {"卖 *lualocal_item_I2100001_r1_a&b_0_lua{I2100001}abiaoqian {I2600001} {nothing}", "[清风]:卖 [回血丹] [强化石] "},
        {"*lualocal_goto_ _lua abiaoqia", "[清风]:*lualocal_goto_ _lua abiaoqia"},
        {"<img src='x'/><a href='event:open_Panel_gm'>点我</a>", "[清风]:<img src='x'/><a href='event:open_Panel_gm'>点我</a>"},
    };
    for (const auto& [text, wanted] : cases) EXPECT_EQ(plainText(ChatText::markup(line(1, text))), wanted);
    EXPECT_NE(ChatText::markup(line(1, cases[2].text)).find("<a href='event:localitem_I2100001_r1_a&amp;b_0'>"), std::string::npos);
    Value own = line(4, "好", net().mId.c_str(), "r2");
    EXPECT_EQ(plainText(ChatText::markup(own)), "我对[清风]说:好");
    EXPECT_EQ(plainText(ChatText::markup(line(4, "好"))), "[清风]对我说:好");
    Value cheat = line(1, "好");
    // # separates the fields of the link behind a name. Left in, it would make r7 the id his menu
    // acts on; without it the name is 甲r7 and the next field is still r2.
    cheat.set("name", "yy_s2.甲#r7");
    EXPECT_NE(ChatText::markup(cheat).find("甲r7#r2#"), std::string::npos) << "his menu is his own";
}

TEST_F(ChatTest, ChannelsAndPartnersShowTheirLines) {
    enterGame();
    hear(line(1, "世界"));
    const Value near = line(0, "附近");
    near.remove("type");                           // a 0, which need not be sent
    hear(near);
    hear(line(4, "私下", "r2", net().mId.c_str()));
    Value other = line(4, "别人", "r4", net().mId.c_str());
    other.set("name", "yy_s2.小荷");
    hear(other);
    open("Panel_chat", {{"par", 6}});
    EXPECT_EQ(lines(), "[清风]:世界\n[清风]:附近\n[清风]对我说:私下\n[小荷]对我说:别人");
    hear(line(1, "又来"));
    tap("tab_2");
    EXPECT_EQ(lines(), "[清风]:世界\n[清风]:又来");
    // Lines for an open tab are gathered and appear a moment later, while choosing a tab, as
    // above, lists at once what has been heard.
    hear(line(1, "三"));
    EXPECT_EQ(lines(), "[清风]:世界\n[清风]:又来");
    step(0.2);
    EXPECT_EQ(lines(), "[清风]:世界\n[清风]:又来\n[清风]:三");

    tap("tab_5");
    tap("list_friend", 2);
    EXPECT_EQ(lines(), "[小荷]对我说:别人");
    type("txt_input", "在吗");
    tap("btn_send");
    Value sent = takeSent(C_202_ChatSend);
    EXPECT_EQ(sent["chrId"].str() + " " + sent["type"].str() + " " + sent["msg"].str(), "r4 4 在吗");
    // Removing the chosen partner makes the remaining one the target. Removing him too takes the
    // list away, but the lines themselves are kept, as the reopened window shows.
    shown("list_friend", 2).get("btn_del").click();
    step(0.2);
    EXPECT_EQ(net().m_strPrivateChatTarget["id"], "r2");
    EXPECT_EQ(lines(), "[清风]对我说:私下");
    shown("list_friend", 1).get("btn_del").click();
    step(0.2);
    EXPECT_FALSE(shown("list_friend"));
    LayerManager::close("Panel_chat");
    step();
    open("Panel_chat");
    EXPECT_EQ(lines(), "[清风]对我说:私下\n[小荷]对我说:别人") << "it opens where it was left";
}

TEST_F(ChatTest, WhatIsPickedGoesOutAsLinks) {
    enterGame();
    net().setBagItemInfo(3, {{"id", "I2100001"}, {"realId", "a_b"}, {"count", 1}, {"currentIndexX", 1}, {"currentIndexY", 3}}, 1);
    open("Panel_chat", {{"par", 2}});
    tap("btn_chose");
    tap("btn_pos");
    tap("btn_send");
    EXPECT_EQ(plainText(ChatText::markup(line(1, takeSent(C_202_ChatSend)["msg"].str().c_str()))),
              "[清风]:我在" + GameConfigManager::getMapInfo("m10101")["name"].str() + "(40,46)");
    type("txt_input", "/wx/wx/wx/wx/wx<b>好");
    tap("btn_send");
    // The fifth emoticon and the tag are cut from the text before it is sent, not just when it is
    // shown.
    EXPECT_EQ(takeSent(C_202_ChatSend)["msg"], "/wx/wx/wx/wx好");
    tap("tab_4");
    // Both values stand for having no guild, so the text must not go out on the guild's own
    // packet.
    for (const char* none : {"", "null"}) {
        net().setPlayerValue(Const::net_guild_id, none);
        type("txt_input", "有人吗");
        tap("btn_send");
        EXPECT_NOT_SENT(C_206_ChatSend) << none;
    }
}

TEST_F(ChatTest, ATextThatIsTooLongStaysToBeCut) {
    enterGame();
    open("Panel_chat", {{"par", 2}});
    std::string recruiting;
    while (recruiting.size() <= 511) recruiting += "招人";
    type("txt_input", recruiting);
    tap("btn_send");
    EXPECT_NOT_SENT(C_202_ChatSend);
    EXPECT_EQ(textOf("txt_input"), recruiting);
    type("txt_input", "招人");
    tap("btn_send");
    EXPECT_EQ(takeSent(C_202_ChatSend)["msg"], "招人");
    EXPECT_EQ(textOf("txt_input"), "");
}

TEST_F(ChatTest, TwoItemsOfOneNameLinkToThemselves) {
    enterGame();
    List items;
    for (int slot : {0, 1}) {
        items.push(
            {{"id", "I2100001"}, {"realId", "drug-" + std::to_string(slot)}, {"count", 1}, {"currentIndexX", 1}, {"currentIndexY", slot}});
        net().setBagItemInfo(slot, items[slot + 1], 1);
    }
    open("Panel_chat", {{"par", 2}});
    for (const char* step : {"btn_chose", "btn_bag", "tab_bag"}) tap(step);
    // Picked in reverse, so the links must follow the order of picking, and each must carry its
    // own realId although both items have one id and one name.
    tap("page_bitem", 2);
    tap("page_bitem", 1);
    tap("btn_send");
    EXPECT_EQ(takeSent(C_202_ChatSend)["msg"], " " + ChatText::itemLink(items[2]) + "  " + ChatText::itemLink(items[1]) + " ");
}

TEST_F(ChatTest, TheFieldOfAPhoneGrowsWithItsText) {
    enterGame();
    open("Panel_chat", {{"par", 2}});
    float oneLine = shown("txt_input").height();
    type("txt_input", "这句话很长很长很长很长很长很长很长很长很长很长");
    EXPECT_GT(shown("txt_input").height(), oneLine);
    tap("btn_send");
    EXPECT_EQ(shown("txt_input").height(), oneLine);
}

TEST_F(ChatTest, APcWritesOnAfterEnterAnEmoticonAndAnotherPartner) {
    constexpr float kTwoLines = 60;
    startClient("windows1");
    enterGame();
    for (const char* friends : {"r2", "r4"}) hear(line(4, "在吗", friends, net().mId.c_str()));
    open("Panel_chat", {{"par", 2}});
    // Checks the focus before writing, so each call also proves that the step before it has left
    // the field ready. Enter neither sends the text nor puts a line break in it: the pieces go out
    // together with btn_send.
    auto write = [](std::string_view text) {       // as the keys do it
        EXPECT_TRUE(EditBox::focused()) << text;
        Input::text(text);
        Input::enter();
    };
    EXPECT_GT(shown("txt_input").height(), kTwoLines);
    write("一");
    write("二");
    tap("btn_chose");
    tap("btn_emoj");
    tap("page_emoj", 1);
    EXPECT_TRUE(shown("box_emoj")) << "there may be more";
    write("三");
    tap("btn_send");
    EXPECT_EQ(takeSent(C_202_ChatSend)["msg"], "一二" + std::string(Const::expressions_item[0]) + "三");
    tap("tab_5");
    tap("list_friend", 2);
    write("四");
    EXPECT_GT(shown("txt_input").height(), kTwoLines);
    Input::key(Input::kEscape, true);
    EXPECT_FALSE(EditBox::focused());
    EXPECT_TRUE(isOpen("Panel_chat"));
}

TEST_F(ChatTest, ClosingTheWindowCancelsARecording) {
    enterGame();
    open("Panel_chat");
    step(0.5);
    CCSystemUtil::setVoiceService(true);
    Vec2 button = shown("btn_voice").worldBox().centre();
    Input::touch(Touch::Began, button);
    step(2);
    // Drops the calls that started the recording, so just those of closing the window and lifting
    // the finger are counted. The finger lifts after the window has gone and must not stop, and
    // thereby send, what was cancelled.
    CCSystemUtil::voiceCalls().clear();
    shut("Panel_chat");
    Input::touch(Touch::Ended, button);
    EXPECT_EQ(std::ranges::count(CCSystemUtil::voiceCalls(), "yyCancelRecord"), 1);
    EXPECT_EQ(std::ranges::count(CCSystemUtil::voiceCalls(), "yyStopRecord"), 0);
    CCSystemUtil::setVoiceService(false);
}

TEST_F(ChatTest, TheVeteranSpeaksToTheGuildAndReadsAFriendsLastLines) {
    enterAsVeteran();
    open("Panel_chat", {{"type", "guild"}});
    type("txt_input", "集合");
    press("btn_send");
    EXPECT_TRUE(lines().ends_with("[我]:集合")) << lines();
    tap("tab_5");
    tap("list_friend", 1);
    const std::string before = "[清风]对我说:多谢昨天带我过塔！\n我对[清风]说:小事，下次再叫我 \n[清风]对我说:晚上一起打首领吗？";
    EXPECT_EQ(lines(), before);

    step(15);                                      // the guild has had an answer, too
    type("txt_input", "算我一个");
    press("btn_send");
    step(5);                                       // he answers
    // The friend's answer is not fixed, so its beginning is compared and the whole kept for the
    // check after the next login.
    const std::string after = lines();
    EXPECT_TRUE(after.starts_with(before + "\n我对[清风]说:算我一个\n[清风]对我说:")) << after;
    enterAsVeteran();
    open("Panel_chat", {{"type", "private"}});
    tap("list_friend", 1);
    EXPECT_EQ(lines(), after) << "after another login, too";
}
