/*
 * Runs the game's two sockets against a real server on loopback and checks framing, stopping,
 * losses and the reading of bytes. Frames, losses, connection results and error reports go into
 * one log, so comparing it checks their order as well as their content. Nothing arrives until
 * pollConnections is called, which until and settle do.
 */
#include "native/sockets.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "core/report.h"
#include "native/events.h"
#include "native/world/ghosts.h"

using namespace std::string_literals;

namespace {

// A server on loopback that shows what arrives, and a home socket that connects to it.
class Sockets : public testing::Test {
protected:
    void SetUp() override {
        before = setErrorHandler([this](const std::string& text) { log.push_back(text); });
        NativeEvents::bind(4, [this](int flag, ByteArray& bytes) {
            MsgFrame frame = MsgFrame::read(bytes);
            log.push_back("frame " + std::to_string(flag) + " " + std::to_string(frame.id) + " " + frame.payload);
            if (onFrame) onFrame();
        });
        NativeEvents::bind(3, [this](int code, int flag) { log.push_back("lost " + std::to_string(code) + " " + std::to_string(flag)); });
        // Port 0 lets the system pick a free port; start asks the server for the number.
        server = listenOn(0, [this](ConnectionRef connection) {
            auto onFrame = [this](ByteArray bytes) { received.push_back(MsgFrame::read(std::move(bytes))); };
            connection->events = {.frame = onFrame, .lost = [this] { ++peersLost; }};
            peers.push_back(connection);
        });
    }
    // The two sockets are shared instances that outlive the test, so both are stopped before the
    // members that their callbacks use are gone.
    void TearDown() override {
        home.stopSocket();
        CSocketManager::getInstance2().stopSocket();
        for (auto& peer : peers) peer->close();
        setErrorHandler(before);
    }
    void start(CSocketManager& socket, const std::string& name) {
        socket.startSocketAsync("127.0.0.1", server->port(), true, [this, name](bool ok) { log.push_back(name + (ok ? " on" : " failed")); });
    }
    // Polls up to 2000 times with a millisecond between, so a condition that never comes true
    // fails after about two seconds instead of hanging.
    bool until(const std::function<bool()>& done) {
        for (int i = 0; i < 2000; ++i) {
            pollConnections();
            if (done()) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
    // Polls ten times whatever happens, for checks that something does not arrive. The condition
    // is true at once, so each until polls exactly once.
    void settle() {
        for (int i = 0; i < 10; ++i) {
            until([] { return true; });
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    NativeEvents::Apart apart;
    CSocketManager& home = CSocketManager::getInstance();
    std::unique_ptr<ConnectionPort> server;
    std::vector<ConnectionRef> peers;
    std::vector<MsgFrame> received;
    int peersLost = 0;
    std::vector<std::string> log;
    std::function<void()> onFrame;
    ErrorHandler before;
};

using Log = std::vector<std::string>;

}  // namespace

TEST_F(Sockets, FramesGoBothWays) {
    // The unsent 7 bytes must also leave the shared send buffer, or they would stand before the
    // body of the first real packet below.
    home.getSendByteArray().writeStringByLen("dropped, since nothing is connected", 7);
    home.sendPbPacket(9);
    start(home, "home");
    // The result of a connection attempt is never told inside the call that starts it.
    EXPECT_EQ(log, Log());
    ASSERT_TRUE(until([&] { return !log.empty() && !peers.empty(); }));

    home.getSendByteArray().writeStringByLen("body and more", 4);
    home.sendPbPacket(1, 30000);
    home.sendPbPacket(2);
    ASSERT_TRUE(until([&] { return received.size() == 2; }));
    // The length 0x0e counts what follows it: two bytes each for 3, the id 1 and 30000 (0x7530),
    // four zero bytes and the 4 bytes of the body make 14.
    EXPECT_EQ(received[0].bytes(), "\0\0\0\x0e\0\x03\0\x01\x75\x30\0\0\0\0body"s);
    EXPECT_EQ(received[1].id, 2);
    EXPECT_EQ(received[1].payload, "");

    std::string frames = MsgFrame{.id = 11, .result = -1, .payload = std::string(100000, 'x')}.bytes() + MsgFrame{.id = 12}.bytes() +
                         MsgFrame{.id = 13, .payload = "end"}.bytes();
    // Single bytes up to 20 split the 14 byte header of the first frame at each place. The pieces
    // of 40011 then start at 20, 40031 and 80042, and the last one holds the end of the long frame
    // together with both short ones.
    for (size_t at = 0; at < frames.size(); at += at < 20 ? 1 : 40011) {   // in pieces that fit no frame
        peers[0]->send(frames.substr(at, at < 20 ? 1 : 40011));
        settle();
    }
    ASSERT_EQ(log.size(), 4u);
    // The 11 characters before the payload are "frame 0 11 ".
    EXPECT_EQ(log[1].size(), 100000u + 11);
    EXPECT_EQ(log[2], "frame 0 12 ");
    EXPECT_EQ(log[3], "frame 0 13 end");
}

TEST_F(Sockets, NothingComesFromAStoppedOrReplacedConnection) {
    start(home, "first");
    home.stopSocket();
    settle();
    start(home, "second");
    start(home, "third");
    ASSERT_TRUE(until([&] { return !log.empty(); }));
    settle();
    EXPECT_EQ(log, Log({"third on"}));

    // The handler stops the socket while a second frame from the same send is still waiting; that
    // frame must not be delivered, and stopping by oneself tells no loss.
    onFrame = [&] { home.stopSocket(); };
    peers.back()->send(MsgFrame{.id = 1}.bytes() + MsgFrame{.id = 2}.bytes());
    settle();
    EXPECT_EQ(log, Log({"third on", "frame 0 1 "}));
    EXPECT_GE(peersLost, 1);
}

TEST_F(Sockets, LossesAreToldOnceAfterTheLastFrame) {
    CSocketManager& cross = CSocketManager::getInstance2();
    start(cross, "cross");
    ASSERT_TRUE(until([&] { return !log.empty() && !peers.empty(); }));
    // The second frame announces 32 bytes and ends after two, so it is dropped when the connection
    // closes, while the whole frame before it is still delivered.
    peers[0]->send(MsgFrame{.id = 5}.bytes() + "\0\0\0\x20\0\x03"s);
    peers[0]->close();
    ASSERT_TRUE(until([&] { return log.size() == 3; }));
    cross.sendPbPacket(1);
    settle();
    // The second socket reports with flag 1, the home socket with 0. Sending after the loss adds
    // no second loss.
    EXPECT_EQ(log, Log({"cross on", "frame 1 5 ", "lost 0 1"}));

    // The port is read first because resetting the server ends the listening, which makes the next
    // attempt fail.
    int port = server->port();
    server.reset();
    home.startSocketAsync("127.0.0.1", port, true, [this](bool ok) { log.push_back(ok ? "on" : "refused"); });
    ASSERT_TRUE(until([&] { return log.size() == 4; }));
    settle();
    EXPECT_EQ(log.size(), 4u);
    EXPECT_EQ(log.back(), "refused");
}

TEST_F(Sockets, FramesOfImpossibleLengthCloseTheConnection) {
    // Read as signed numbers these lengths are -1 and 2147483647, one below and one far above what
    // a frame can have.
    for (const std::string& length : {"\xff\xff\xff\xff"s, "\x7f\xff\xff\xff"s}) {
        log.clear();
        peers.clear();
        start(home, "home");
        ASSERT_TRUE(until([&] { return !log.empty() && !peers.empty(); }));
        peers[0]->send(MsgFrame{.id = 7}.bytes() + length + "rest");
        ASSERT_TRUE(until([&] { return log.size() == 4; }));
        // The good frame comes first, then the error report, then a single loss.
        EXPECT_EQ(log[1], "frame 0 7 ");
        EXPECT_NE(log[2].find("not allowed"), std::string::npos);
        EXPECT_EQ(log[3], "lost 0 0");
    }
}

TEST_F(Sockets, ByteArraysNeverReadPastTheEnd) {
    // The literal is split because the hex escape would otherwise swallow the letters abc. Numbers
    // are read with the high byte first, so 0x8001 gives -32767.
    ByteArray bytes("\xff\xff\xff\xfe\x80\x01\0\x05"
                    "abc"s);
    EXPECT_EQ(bytes.readInt(), -2);
    EXPECT_EQ(bytes.readShort(), -32767);
    // The reader keeps its own place: it announces 5 bytes, gets the 3 that are left, and bytes
    // still stands before the length afterwards.
    Value reader = bytes.toValue();
    EXPECT_EQ(reader["readString"](), "abc");
    EXPECT_EQ(reader["readInt"](), 0);
    EXPECT_EQ(bytes.readStringByLen(-1), "");
    EXPECT_EQ(bytes.readStringByLen(4), "\0\x05"s + "ab");
    // Only the c is left, too little for a short: the result is 0 and the rest is used up.
    EXPECT_EQ(bytes.readShort(), 0);
    EXPECT_EQ(bytes.left(), 0);
}

TEST_F(Sockets, AskedForMessagesArriveAsTheirFirstText) {
    NetCC::setNetMsgListen(155, true);
    start(home, "home");
    ASSERT_TRUE(until([this] { return !peers.empty() && !log.empty(); }));
    peers[0]->send(MsgFrame{.id = 155, .payload = "\x08\x07\x1a\x02me\x22\x01x"}.bytes());
    ASSERT_TRUE(until([this] { return log.size() == 2; }));
    // Of the texts me and x in the payload only the first is handed on, with its length in two
    // bytes before it.
    EXPECT_EQ(log[1], "frame 0 155 "s + "\0\2me"s);
}
