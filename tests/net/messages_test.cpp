/*
 * Checks the path of a single message in both directions. An incoming frame goes to the callback
 * waiting for its number, else to a one-time request waiting for that message id, else to its
 * handler or out as an event named after the id. Error texts are shown on the way without stopping
 * delivery. The remaining tests cover damaged frames, the choice between home and cross server,
 * reply numbers, and what the logs may show.
 */
#include "app/MyLog.h"
#include "app/const/GlobalDef.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/texts.h"
#include "app/net/once.h"
#include "net/net_test.h"

namespace {

class Messages : public NetTest {
protected:
    Messages() {
        // The first text is fixed. The second has a place for a parameter, so "30" turns it into
        // 需要30级.
        GameConfigManager::errorMsgs.setRows(
            {{"e_full", {{"id", "e_full"}, {"code", 5}, {"value", "背包已满"}}},
             {"e_low", {{"id", "e_low"}, {"code", 7}, {"value", "需要p{0}级"}, {"pos", List{4}}, {"time", 3}}}});
        net().addEventListener(EVENT_TEXT_TIPS, [this](const Value& e) { tips += e["params"]["text"].str() + ";"; });
    }
    ~Messages() override { GameConfigManager::errorMsgs.drop(); }
    // Sends a request with a numbered callback and notes what comes back as body and result. A
    // missing body is written "-", so a failure with -1 reads "--1 ". The sent message is taken
    // away at once, leaving the record of sent messages to the test.
    void ask(int id, const Value& body) {
        net().sendPacketCallBack(id, body, [this](const Value& reply, int result) {
            replies += (reply ? toJson(reply) : "-") + std::to_string(result) + " ";
        });
        takeSent(id);
    }
    std::string tips, replies;
};

}  // namespace

TEST_F(Messages, AFrameGoesToTheWaitingCallbackElseToItsHandlerElseOut) {
    net().mChatHistroy.push({{"chrId", "p1"}});
    listen(EVENT_REMOVE_MSG);
    listen("212");

    ask(C_212_IdMsg, {{"strValue", "x"}});
    EXPECT_EQ(last.uuid, 11);
    // The number 11 alone ties this frame to the request, though its id is 205 and the request was
    // 212. The handler of 205 is bypassed, so the chat entry of p1 survives until the next frame.
    arrive(S_205_IdMsg, {{"strValue", "p1"}}, 0, 11, false);      // any message may carry the reply
    EXPECT_EQ(replies, "{\"strValue\":\"p1\"}0 ");
    EXPECT_EQ(eventNames(), "");
    // The same number again, but its callback has been used up, so the handler now runs and
    // removes the entry.
    arrive(S_205_IdMsg, {{"strValue", "p1"}}, 0, 11, false);
    EXPECT_EQ(eventNames(), "EVENT_REMOVE_MSG");
    EXPECT_TRUE(net().mChatHistroy.empty());
}

TEST_F(Messages, AnAnswerMayComeWithoutItsRequestsNumber) {
    listen("44");
    ask(C_44_IntStr2Msg, {{"strValue", "by number"}});
    std::string taken;
    // Two one-time requests wait on the same message id. Replies without a number are dealt out in
    // the order of asking, one each, which gives "a1b2"; the third finds nobody waiting and
    // becomes an event.
    for (const char* goal : {"a", "b"})
        sendOnce(C_44_IntStr2Msg, {{"strValue", goal}},
                 [&taken, goal](const ServerAnswer& answer) { taken += goal + answer.body["strValue"].str(); });
    for (const char* news : {"1", "2", "3"}) push(S_44_IdMsg, {{"strValue", news}});
    EXPECT_EQ(taken, "a1b2");
    EXPECT_EQ(eventNames(), "44") << "the third is news";
    EXPECT_EQ(replies, "") << "that one waits for its number";
}

TEST_F(Messages, ErrorsAreShownAndStillDelivered) {
    listen(Key(S_44_IdMsg));
    // A positive result is itself the error code to look up. With -1 the code is taken from
    // errorNum in the body, and param fills the text.
    push(S_44_IdMsg, {{"strValue", "r1"}}, 5);
    EXPECT_EQ(tips, "背包已满;");
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0]["msg"]["strValue"], "r1");
    EXPECT_EQ(events[0]["result"], 5);

    push(S_44_IdMsg, {{"errorNum", 7}, {"param", List{"30"}}}, -1);
    EXPECT_EQ(tips, "背包已满;需要30级;");
    EXPECT_EQ(events[1]["msg"]["errorNum"], 7);

    ask(C_44_IntStr2Msg, {{"strValue", "Bob"}});
    reply(-1, {{"errorNum", 7}, {"param", List{"31"}}});
    // The callback gets no body on failure, only the result. The tip has already been taken from
    // that body.
    EXPECT_EQ(replies, "--1 ");
    push(S_8_ErrorMsg, {{"errorNum", 5}});
    EXPECT_EQ(tips, "背包已满;需要30级;需要31级;背包已满;");
}

TEST_F(Messages, BadFramesReachTheirReceiverWithoutABody) {
    listen("44");
    // Three frames that give no usable body: another payload type, a byte that can't be parsed,
    // and no payload. Listeners must still hear of each, since somebody may be waiting for the
    // answer.
    for (const MsgFrame& frame :
         {MsgFrame{.type = PAYLOAD_JSON, .id = 44, .payload = "{}"}, MsgFrame{.id = 44, .payload = "\xff"}, MsgFrame{.id = 44}}) {
        net().ParseMsg(0, ByteArray(frame.bytes()));
        ASSERT_EQ(events.size(), 1u);
        EXPECT_FALSE(std::exchange(events, {})[0]["msg"]);
    }
}

TEST_F(Messages, TheHomeServerIsHeardInFewMattersWhileOnTheCrossServer) {
    // Names the messages that are heard from the home server even while the player is on the cross
    // server; here 453, the one for leaving.
    GameConfigManager::kuafuLocalReviveCode = {453};
    push(S_5_NULL);
    MAIN_IS_IN_GAME = true;
    listen("44");
    net()._connected_kuafu = true;
    // Comes from the home server and is dropped whole: neither the event nor the text for error 5
    // appears. The same message from the cross server gets through.
    arrive(S_44_IdMsg, {{"strValue", "home"}}, 5, 0, false);
    EXPECT_TRUE(events.empty());
    EXPECT_EQ(tips, "");
    arrive(S_44_IdMsg, {{"strValue", "cross"}}, 0, 0, true);
    EXPECT_EQ(events.size(), 1u);
    push(S_453_NULL, {}, 1);
    EXPECT_TRUE(net()._connected_kuafu) << "a refused leave changes nothing";
    push(S_453_NULL);
    EXPECT_FALSE(net()._connected_kuafu);
    // Both this list and the flag below are globals and would change how later tests route their
    // messages.
    GameConfigManager::kuafuLocalReviveCode.clear();
    MAIN_IS_IN_GAME = false;
}

TEST_F(Messages, ReplyNumbersStartAgainBeforeTheyOverflow) {
    // One below the highest number used: the three requests get 30000, then 10 and 11, so numbers
    // under 10 are not handed out again.
    net().msgUUid = 29999;
    std::string uuids;
    for (int i = 0; i < 3; ++i) {
        ask(C_5_NULL, {});
        uuids += std::to_string(last.uuid) + " ";
    }
    EXPECT_EQ(uuids, "30000 10 11 ");
}

TEST_F(Messages, MisspeltFieldsAndUnknownRequestsAreReported) {
    // The field is strValue, so this spelling is reported rather than silently lost. An unknown id
    // is reported too and never sent.
    net().sendPbMsg(C_44_IntStr2Msg, {{"strvalue", "Bob"}});
    net().sendPbMsg(9999, Record{});
    EXPECT_EQ(std::exchange(folder.messages, {}).size(), 2u);
    EXPECT_NOT_SENT(9999);
}

TEST_F(Messages, WhoWatchesThemReadsTheBodiesButNoSecret) {
    std::string lines;
    auto before = MyLog::setOutput([&](const std::string& line) { lines += line; });
    const int level = std::exchange(LOGLEVEL, 1);
    net().sendPbMsg(C_44_IntStr2Msg, {{"strValue", "Bob"}});
    net().sendPbMsg(C_1_LoginCheckReq, {{"accountId", "me"}, {"token", "secret"}});
    // Here the secret sits in a field with a general name, strValue2, so hiding fields called
    // token would not be enough; this message needs a rule of its own.
    net().sendPbMsg(C_2693_IntStr2Msg, {{"strValue", "m61301"}, {"strValue2", "secret"}});
    push(S_451_InterServiceLoginPrepareResp, {{"address", "cross"}, {"token", "secret"}});
    push(S_44_IdMsg, {{"strValue", "r1"}});        // has no such field
    LOGLEVEL = level;
    // The output function refers to the local lines, so it must be replaced before the test
    // returns.
    MyLog::setOutput(before);
    EXPECT_NE(lines.find("Bob"), std::string::npos);
    EXPECT_EQ(lines.find("secret"), std::string::npos);
    EXPECT_TRUE(folder.messages.empty());
}

TEST_F(Messages, TheMessageLogGoesIntoTheChat) {
    net().showMsgLog = true;
    net().sendPbMsg(C_44_IntStr2Msg, {{"strValue", "Bob"}});
    // This one is left out of the log, which is why three messages give only two chat entries.
    push(S_353_updatePlayerAttr);
    push(S_44_IdMsg);
    ASSERT_EQ(net().mChatHistroy.size(), 2u);
    EXPECT_EQ(net().mChatHistroy[1]["text"], "send msg msgid:44, uuid:0, msgLen:5");
    EXPECT_EQ(net().mChatHistroy[2]["text"], "receive msgid:44, msgLen:0, msgType:3, uuid:0, result:0");
    EXPECT_EQ(net().mChatHistroy[2]["channel"], 7);
}
