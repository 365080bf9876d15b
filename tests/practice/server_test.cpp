/*
 * Talks to the practice server through real connections on this machine, as the client would. A
 * Peer encodes a request, sends it and polls until the answers are in, then gives their ids in
 * order and their bodies on demand. To know when an answer is complete, it sends a second request
 * behind the first and waits for that one's reply. The fixture holds a server for each test and
 * gathers what is reported, which must be nothing by the end. Some tests also reach into the
 * server's state or replace a rule before they ask.
 */
#include "practice/server.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <memory>
#include <thread>

#include "app/MsgProtocol.h"
#include "core/clock.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"
#include "practice/rules/rulebook.h"

namespace {

// A player's end of one connection, which only collects what comes.
struct Peer {
    // `id` is that of the reply and `uuid` what the request carried. With a negative result the
    // body is an error message.
    struct Message { int id, uuid, result; Value body; };
    std::vector<Message> messages;
    bool lost = false;
    ConnectionRef connection;
    // The peer decodes with its own types, read from the protocol file, and not with those of the
    // server's rulebook.
    MessageCodec codec;

    explicit Peer(int port) {
        codec.addTypes(Files::read("proto/message.pb").value_or(""));
        bool on = false;
        // The callbacks hold `this`, so a Peer must stay where it was made and can't be copied or
        // moved while connected.
        auto onFrame = [this](ByteArray bytes) {
            MsgFrame frame = MsgFrame::read(std::move(bytes));
            messages.push_back({frame.id, frame.uuid, frame.result,
                                codec.decode(frame.result < 0 ? "msg.ErrorMsg" : MsgProtocol::msgResp(frame.id), frame.payload)});
        };
        connection = connectTo("127.0.0.1", port,
                               {.connected = [&on](bool ok) { on = ok; }, .frame = onFrame, .lost = [this] { lost = true; }});
        until([&] { return on; });
    }
    ~Peer() { connection->close(); }

    static void until(const std::function<bool()>& done) {
        // It gives up after 1000 turns, which is at least 0.2 seconds, and says nothing about it.
        // The expectations that follow show what is missing.
        for (int i = 0; i < 1000 && !done(); ++i) {
            pollConnections();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    }
    // Sends a request and answers the ids of all that comes back: the request is followed by one whose reply ends the wait.
    std::string ask(int id, const Value& body = {}, int uuid = 0) {
        // What came unasked before this request is dropped here, so look at it before asking
        // again.
        messages.clear();
        connection->send(MsgFrame{.id = id, .uuid = uuid, .payload = body ? codec.encode(MsgProtocol::msgReq(id), body) : ""}.bytes());
        // Requests are answered in order, so when this reply comes, all that the first request
        // caused has come too. Even a request without any answer can be waited for in this way.
        connection->send(MsgFrame{.id = kEnd}.bytes());
        auto hasEnd = [this] { return !messages.empty() && messages.back().id == kEnd; };
        until([&] { return lost || hasEnd(); });
        // If the connection was cut, the last message is a real one, or there is none, and nothing
        // may be taken away.
        if (hasEnd()) messages.pop_back();
        return ids();
    }
    std::string ids() const {
        std::string text;
        for (const Message& message : messages) text += (text.empty() ? "" : " ") + std::to_string(message.id);
        return text;
    }
    // The first message of that id, or an empty value if none came.
    Value body(int id) const {
        for (const Message& message : messages)
            if (message.id == id) return message.body;
        return {};
    }
    // It must be an id that no answer under test carries, or the wait would end too early.
    static constexpr int kEnd = 9999;
};

class PracticeLine : public testing::Test {
protected:
    void SetUp() override {
        // The server is a member and so already exists here. What it reports while being made goes
        // to the previous handler.
        before = setErrorHandler([this](const std::string& text) { reported.push_back(text); });
    }
    void TearDown() override {
        setErrorHandler(before);
        Clock::setReal();
        // This runs before the server is destroyed, so it covers the test itself but not the
        // server's end.
        EXPECT_EQ(reported, std::vector<std::string>());
    }
    std::vector<std::string> reported;
    ErrorHandler before;
    PracticeServer server;
};

}  // namespace

TEST_F(PracticeLine, ANewPlayerEntersWalksAndTravels) {
    server.state().set("items", List{});
    server.state().set("greeted", false);
    Peer player(server.port());
    player.ask(C_1_LoginCheckReq, {{"accountId", "me"}, {"serverId", "yy_s2"}});
    EXPECT_EQ(player.body(S_1_LoginCheckRes)["list"].size(), 1u) << "the veteran";
    // The new character gets the id "r1", with which it logs in below, and 2 becomes its vocation.
    player.ask(C_44_IntStr2Msg, {{"strValue", "无名"}, {"intValue", 2}});
    EXPECT_EQ(player.body(S_44_IdMsg)["strValue"], "r1");
    player.ask(C_1_LoginCheckReq, {{"accountId", "you"}, {"serverId", "yy_s5"}});
    EXPECT_EQ(player.body(S_1_LoginCheckRes)["list"].size(), 1u) << "another account has characters of its own";
    EXPECT_EQ(player.body(S_1_LoginCheckRes)["list"][1]["name"], "yy_s5.凌霄") << "everybody lives on the server that was chosen";
    // Back to the first account, whose list now holds the veteran first and the new character
    // second.
    player.ask(C_1_LoginCheckReq, {{"accountId", "me"}, {"serverId", "yy_s2"}});
    EXPECT_EQ(player.body(S_1_LoginCheckRes)["list"][2]["name"], "yy_s2.无名");

    EXPECT_EQ(player.ask(C_2_IdMsg, {{"strValue", "r1"}}, 17), "4 4007 2 314 314 353 4001 4002 4005 4003 5");
    Value me = player.body(S_2_LoginInitResp);
    EXPECT_EQ(me["mapId"], "m10101");
    EXPECT_EQ(me["vocation"], 2);
    // `messages` is a vector and counts from 0, unlike the lists in the bodies. The third message
    // is the login's own reply, and it returns the 17 of the request.
    EXPECT_EQ(player.messages[2].uuid, 17);

    player.ask(C_154_MapMoveReq, {{"x", 62}, {"y", 40}});
    EXPECT_EQ(player.ask(C_163_Str2Msg, {{"strValue", "m10101"}, {"strValue2", "1010101"}}), "158 4002 4003 163");
    EXPECT_EQ(player.body(S_158_SwitchMapResp)["mapId"], "m30203");
    EXPECT_GT(player.body(S_4002_InitEyeMonster)["chrList"].size(), 3u);

    Value drop;                                    // a thing, no coins
    // Among what lies about, the chrId tells what a thing is, while its id tells which one it is.
    // The request to pick up takes the id, and the bag then shows the chrId.
    for (const Value& lying : player.body(S_4003_InitDropItemsResp)["chrList"].items())
        if (lying["chrId"].str().starts_with("I")) drop = lying;
    ASSERT_TRUE(drop);
    EXPECT_EQ(player.ask(C_322_BatchPickItemReq, {{"list", List{drop["id"]}}}), "306 308 322");
    EXPECT_EQ(player.body(S_308_ItemChangeResp)["addList"][1]["id"].str(), drop["chrId"].str());
    player.ask(C_314_IntIdMsg, {{"intValue", 1}});
    // One thing in the bag, the one just picked up.
    EXPECT_EQ(player.body(S_314_InitItemsControlerResp)["addList"].size(), 1u);

    player.ask(C_157_Str2Msg, {{"strValue", "N1010105"}, {"strValue2", "m30203"}});
    EXPECT_EQ(player.body(S_158_SwitchMapResp)["mapId"], "m10101");
    // An unknown goal is still answered, with no map in the reply, and nothing is reported.
    player.ask(C_157_Str2Msg, {{"strValue", "nowhere"}});
    EXPECT_FALSE(player.body(S_158_SwitchMapResp)["mapId"]);
    // What a player writes must come back as it is, even if it looks like a placeholder of the
    // rules.
    player.ask(C_202_ChatSend, {{"msg", "${msg} 你好"}, {"type", 1}});
    EXPECT_EQ(player.body(S_203_PushMessageResp)["msg"], "${msg} 你好");
}

TEST_F(PracticeLine, EachCharacterHasItsOwnSexAndState) {
    Peer player(server.port());
    // The order matters below: after the veteran, roles[2] has job 2 and roles[3] has job 1.
    for (int job : {2, 1}) player.ask(C_44_IntStr2Msg, {{"strValue", "无名" + std::to_string(job)}, {"intValue", job}});
    player.ask(C_1_LoginCheckReq, {{"serverId", "yy_s2"}});
    Value roles = player.body(S_1_LoginCheckRes)["list"];
    ASSERT_EQ(roles.size(), 3u);
    EXPECT_EQ(roles[2]["sex"], 0);
    EXPECT_EQ(roles[3]["sex"], 1);

    // Asking for the level logs in as that character, who then stays the current one. The command
    // that follows the first call therefore concerns roles[2].
    auto levelOf = [&](const Value& role) {
        player.ask(C_2_IdMsg, {{"strValue", role["id"]}});
        EXPECT_EQ(player.body(S_2_LoginInitResp)["name"], role["name"]);
        return player.body(S_2_LoginInitResp)["lv"].i();
    };
    EXPECT_EQ(levelOf(roles[2]), 1);
    player.ask(C_12_IdMsg, {{"strValue", "gmlv;70"}});
    // No number, nothing, a negative one, a fraction, one too large and an unknown command: each
    // is told by a 15 before the reply and leaves the level alone.
    for (const char* noLevel : {"gmlv;abc", "gmlv", "gmlv;-3", "gmlv;2.5", "gmlv;99999999999", "gmlevel;70"})
        EXPECT_EQ(player.ask(C_12_IdMsg, {{"strValue", noLevel}}), "15 12") << noLevel;
    EXPECT_EQ(levelOf(roles[3]), 1);
    // Coming back to it after another login shows that the 70 was kept with this character.
    EXPECT_EQ(levelOf(roles[2]), 70);
    EXPECT_GT(levelOf(roles[1]), 600);
}

TEST_F(PracticeLine, TheWayToTheCrossServerAndBack) {
    Peer home(server.port());
    EXPECT_EQ(home.ask(C_160_IdMsg, {{"strValue", "m82601"}}), "15 160");          // it asks for the level of its event
    home.ask(C_12_IdMsg, {{"strValue", "gmlv;300"}});
    EXPECT_EQ(home.ask(C_160_IdMsg, {{"strValue", "m82601"}}), "451 160");
    // The reply names the port of the other server and the token that it will accept.
    Value way = home.body(S_451_InterServiceLoginPrepareResp);
    {
        Peer cross(way["port"].i());
        // A wrong token is refused but doesn't end the connection, so the right one can follow on
        // it.
        cross.ask(C_452_KuafuLogin, {{"token", "wrong"}});
        EXPECT_EQ(cross.messages[0].result, -1);
        EXPECT_EQ(cross.ask(C_452_KuafuLogin, {{"token", way["token"]}}), "452 4002");
        EXPECT_EQ(cross.body(S_452_SwitchMapResp)["mapId"], "m82601");
        EXPECT_EQ(cross.ask(C_161_IdMsg, {{"strValue", "m82601"}}), "453 161");
        // The first connection stayed open all the time. Emptied here, it shows below only what
        // comes because the player has left the other server.
        home.messages.clear();
    }
    Peer::until([&] { return home.messages.size() > 1; });
    EXPECT_EQ(home.body(S_158_SwitchMapResp)["mapId"], "m10101");
}

TEST_F(PracticeLine, WhatTheClientSendsAsItEndsIsStillHeard) {
    const std::string file = testing::TempDir() + "heard_out.json";
    // A server of its own, because the test has to end it before the fixture does.
    auto ending = std::make_unique<PracticeServer>();
    ending->keepIn(file);
    Peer player(ending->port());
    player.ask(C_2_IdMsg, {{"strValue", ending->veteran()["player"]["id"]}});
    const std::string bar = player.codec.encode(MsgProtocol::msgReq(C_323_QuickBarMoveControlerResp),
                                                {{"list", List{Record{{"intValue", 1}, {"intValue2", 3}, {"strValue", "I2100001"}}}}});
    player.connection->send(MsgFrame{.id = C_323_QuickBarMoveControlerResp, .payload = bar}.bytes());
    // Nothing is polled between sending, closing and the end of the server. It must still take in
    // the waiting request while it is being destroyed, and write the file after that.
    player.connection->close();
    ending.reset();
    EXPECT_EQ(parseJson(*Files::read(file))["veteran"]["pre"]["quickBarList"].size(), 1u);
    std::filesystem::remove(file);
}

TEST_F(PracticeLine, OnlyALoginTakesThePlayersPlace) {
    Peer player(server.port());
    player.ask(C_1_LoginCheckReq, {{"accountId", "me"}, {"serverId", "yy_s2"}});
    Peer stranger(server.port());
    // Sent without a login and without waiting, since no reply is expected. The player's own
    // request in the next line gives the server time to deal with it.
    stranger.connection->send(MsgFrame{.id = C_853_NULL}.bytes());
    EXPECT_EQ(player.ask(C_853_NULL), "853");
    EXPECT_FALSE(player.lost);
    EXPECT_TRUE(stranger.messages.empty());
    // The same request on a new connection after a login does take the place, and the older
    // connection is cut.
    stranger.ask(C_1_LoginCheckReq, {{"accountId", "me"}, {"serverId", "yy_s2"}});
    EXPECT_TRUE(player.lost);
}

TEST_F(PracticeLine, FaultsComeOnDemand) {
    Peer player(server.port());
    EXPECT_EQ(player.ask(C_853_NULL, {}, 12), "853");
    EXPECT_EQ(player.messages[0].uuid, 12);
    // Three answers to one request: an empty message, raw bytes under the id of the reply, and a
    // proper error. The bytes can't be decoded and leave an empty body.
    server.setRule("853", parseJson(R"([[4998], ["bytes", "\u0012 no body", 853], [853, {"errorNum": 7, "param": ["x"]}, -1]])"));
    EXPECT_EQ(player.ask(C_853_NULL), "4998 853 853");
    EXPECT_FALSE(player.messages[1].body);
    EXPECT_EQ(player.messages[2].body["errorNum"], 7);
    // Nothing comes for the request itself, yet the connection lives on and the end mark is still
    // answered.
    server.setRule("853", parseJson(R"([["silent"]])"));
    EXPECT_EQ(player.ask(C_853_NULL), "");
    server.setRule("853", parseJson(R"([["cut"]])"));
    EXPECT_EQ(player.ask(C_853_NULL), "");
    // Here the wait ended because the connection was lost, not because the end mark came back.
    EXPECT_TRUE(player.lost);
}

// Each rule runs for the veteran, with an empty request; what its bodies name must exist.
TEST_F(PracticeLine, EveryRuleSendsValidMessages) {
    Peer player(server.port());
    player.ask(C_2_IdMsg, {{"strValue", server.veteran()["player"]["id"]}});
    for (const std::string& name : Practice::Rulebook::ofTheFiles().names()) {
        // A name that is no number gives 0. Such rules are asked for through the command request
        // if they start with "gm", and are otherwise not asked for on their own.
        int id = Value(name).i();
        if (id == C_44_IntStr2Msg) continue;       // it would end the veteran's turn
        if (id) player.ask(id, {});
        else if (name.starts_with("gm") && name != "gmcut") player.ask(C_12_IdMsg, {{"strValue", name}});
        // Taking the reports out after each rule ties them to its name and lets the next one start
        // afresh.
        EXPECT_EQ(std::exchange(reported, {}), std::vector<std::string>()) << name;
        EXPECT_FALSE(player.lost) << name;
    }
}
