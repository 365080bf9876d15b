/*
 * Connects the client to a home server and a cross server on loopback and checks connecting,
 * pinging, the choice of server for each request, and what follows a loss. Two kinds of time are
 * at work: pass and Clock::step move the game's clock, while until and settle poll the real
 * sockets. A time-out can therefore run out before a connection that is already on its way is
 * noticed.
 */
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "app/const/GlobalDef.h"
#include "app/manager/config/globals.h"
#include "app/manager/layers/LayerManager.h"
#include "app/server_days.h"
#include "app/session.h"
#include "net/net_test.h"

namespace {

// Two servers on this machine; the requests that reach them are kept as "home 6" and "cross 452".
class Connections : public NetTest {
protected:
    Connections() {
        // The requests have to travel over the sockets here, since received is filled by the
        // servers.
        takeRequests = false;
        for (Key event : {Key(EVENT_CONNECT_ON), Key(EVENT_CONNECT_FAILED), Key(EVENT_SOCKET_ERROR)}) listen(event);
        // Request 453 is the one that stays with the home server while a cross server is
        // connected.
        GameConfigManager::kuafuLocalSendCode = {453};
        GameConfigManager::kuafuLocalReviveCode = {453};
    }
    // Connections and settings are global, so they are put back for the tests that follow.
    ~Connections() override {
        net().disconnect();
        for (Server* server : {&home, &cross})
            for (auto& peer : server->peers) peer->close();
        MAIN_IS_IN_GAME = false;
        GameConfigManager::kuafuLocalSendCode = GameConfigManager::kuafuLocalReviveCode = {};
    }

    // Accepts connections on a port that the system picks and notes each frame under the server's
    // name. It keeps the accepted ends, so that a test can close them from the server's side.
    struct Server {
        explicit Server(Connections& test, std::string name) {
            auto onFrame = [&test, name](ByteArray frame) {
                test.received += " " + name + " " + std::to_string(MsgFrame::read(std::move(frame)).id);
            };
            port = listenOn(0, [this, onFrame](ConnectionRef peer) {
                peer->events = {.frame = onFrame, .lost = [] {}};
                peers.push_back(peer);
            });
        }
        std::vector<ConnectionRef> peers;
        std::unique_ptr<ConnectionPort> port;
    };
    Server home{*this, "home"}, cross{*this, "cross"};
    std::string received;

    // The condition is asked once more for the result, so it must bear being called again after it
    // was true.
    bool until(const std::function<bool()>& done) {
        for (int i = 0; i < 2000 && !done(); ++i) {
            pollConnections();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return done();
    }
    // The condition counts down from 20, which gives 19 polls before it ends the waiting.
    void settle() {
        int turns = 20;
        until([&] { return --turns == 0; });
    }
    void connectHome() {
        net().connect("127.0.0.1", home.port->port());
        ASSERT_TRUE(until([] { return net().isConnect(); }));
        EXPECT_EQ(eventNames(), "EVENT_CONNECT_ON");
    }
    void connectCross(int kind = 0, bool watch = false) {
        net().connectKuaFu("127.0.0.1", cross.port->port(), "secret", kind, watch);
        // Waits for both ends: the client may know of the connection before the server has
        // accepted it.
        ASSERT_TRUE(until([&] { return net()._connected_kuafu && !cross.peers.empty(); }));
    }
};

}  // namespace

TEST_F(Connections, HomeConnectionPingsInTheForeground) {
    net().connect("127.0.0.1", home.port->port());
    // The second call must not replace the running attempt, or the client would end up at port 1.
    net().connect("127.0.0.1", 1);                 // one attempt at a time
    ASSERT_TRUE(until([] { return net().isConnect(); }));
    EXPECT_EQ(eventNames(), "EVENT_CONNECT_ON");
    net().setServerTime("5000");

    pass(3);
    Value ping = takeSent(C_6_IdMsg);
    // The ping carries the server's time in milliseconds: 5000 as set and 3 seconds later make
    // 8000.
    EXPECT_EQ(ping["strValue"].num(), 8000);
    Clock::step(0.08);
    reply(0, {{"intValue", 35}});
    // A time named in the answer is taken as it is. With 0, as further down, the client measures
    // it itself: 0.08 seconds give about 80.
    EXPECT_EQ(game::pingTime, 35);
    game::isInGame = false;
    pass(3);
    EXPECT_NOT_SENT(C_6_IdMsg);
    game::isInGame = true;
    pass(3);
    EXPECT_TRUE(takeSent(C_6_IdMsg));
    Clock::step(0.08);
    reply(0, {{"intValue", 0}});
    EXPECT_NEAR(game::pingTime, 80, 1);

    net().disconnect();
    pass(10);
    EXPECT_NOT_SENT(C_6_IdMsg);
}

TEST_F(Connections, ALateSuccessStillCounts) {
    net().connect("127.0.0.1", home.port->port());
    // The time-out runs out before until polls the socket, so the failure is told first and the
    // success afterwards.
    pass(5);
    EXPECT_EQ(eventNames(), "EVENT_CONNECT_FAILED");
    ASSERT_TRUE(until([] { return net().isConnect(); }));
    EXPECT_EQ(eventNames(), "EVENT_CONNECT_ON");
    pass(3);
    EXPECT_TRUE(takeSent(C_6_IdMsg));
    pass(3);
    EXPECT_TRUE(takeSent(C_6_IdMsg));
    // A second timer, left from the failed attempt, would have sent another ping in the same three
    // seconds.
    EXPECT_NOT_SENT(C_6_IdMsg) << "one ping timer";
}

TEST_F(Connections, ALineThatFallsSilentIsLost) {
    const int deaf = socket(AF_INET, SOCK_STREAM, 0);              // the system connects it, and nobody ever reads
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(deaf, reinterpret_cast<sockaddr*>(&address), size) + ::listen(deaf, 1), 0);
    getsockname(deaf, reinterpret_cast<sockaddr*>(&address), &size);
    // The limit is global; it is shortened so that the loss falls within the time until waits, and
    // set back below.
    const int usual = std::exchange(longestSilence, 200);
    bool connected = false, lost = false;
    auto line = connectTo("127.0.0.1", ntohs(address.sin_port),
                          {.connected = [&](bool ok) { connected = ok; }, .frame = {}, .lost = [&] { lost = true; }});
    ASSERT_TRUE(until([&] { return connected; }));
    // 32 MiB are more than the system takes in for a peer that never reads, so the sending gets
    // stuck and the line falls silent.
    line->send(std::string(32 << 20, 'x'));
    EXPECT_TRUE(until([&] { return lost; }));
    longestSilence = usual;
    close(deaf);
}

TEST_F(Connections, CrossServerTakesAllButTheListedRequests) {
    connectHome();
    net().mId = "c1";
    net().mServerID = "yy_s2";
    struct Case { int kind; bool watch; int login; };
    // The kind and the watch flag together decide which login request is sent.
    for (Case c : {Case{0, false, C_452_KuafuLogin}, {0, true, C_2090_KuafuLogin}, {30, true, C_2706_KuafuLogin}}) {
        connectCross(c.kind, c.watch);
        EXPECT_EQ(net().isWatchWar(), c.watch);
        EXPECT_SENT(c.login, ({{"chrId", "c1"}, {"serverId", "yy_s2"}, {"token", "secret"}}));
        EXPECT_TRUE(last.cross);
        net().onCloseSocketKuaFu();
        // Emptied so that the next connectCross waits for a new connection and is not content with
        // the old one.
        cross.peers.clear();
    }
    connectCross();
    settle();
    // The frames of the logins have arrived by now and must not count in the comparison below.
    received.clear();
    net().sendPbMsg(C_453_NULL);
    net().sendPbMsg(C_5_NULL);
    pass(3);
    // Only the length is waited for, because either server may be the first to report. The ping,
    // request 6, goes to both.
    ASSERT_TRUE(until([&] { return received.size() >= std::string_view(" home 453 home 6 cross 5 cross 6").size(); }));
    EXPECT_TRUE(received == " home 453 home 6 cross 5 cross 6" || received == " cross 5 cross 6 home 453 home 6") << received;
}

TEST_F(Connections, WhomTheCrossServerRefusesStaysWithTheHomeServer) {
    connectHome();
    for (bool watch : {false, true}) {
        connectCross(0, watch);
        settle();
        sent.clear();
        received.clear();
        // The refusal answers the login that was sent: 2090 for a watcher, 452 otherwise. From
        // then on requests go to the home server again.
        arrive(watch ? S_2090_SwitchMapResp : S_452_SwitchMapResp, {}, 5, 0, true);
        EXPECT_FALSE(net().isKuaFu() || net().isWatchWar());
        net().sendPbMsg(C_5_NULL);
        ASSERT_TRUE(until([&] { return !received.empty(); }));
        EXPECT_EQ(received, " home 5");
        cross.peers.clear();
    }
}

TEST_F(Connections, NothingComesOfACrossServerAttemptAfterLogout) {
    connectHome();
    net().connectKuaFu("127.0.0.1", cross.port->port(), "old", 0, true);
    // Logging out while the attempt is still open must end it: no connection comes of it and no
    // login is sent.
    net().disconnect();
    settle();
    EXPECT_FALSE(net()._connected_kuafu);
    EXPECT_TRUE(sent.empty());

    net().connectKuaFu("127.0.0.1", cross.port->port(), "old", 0, true);
    // Here the time-out ends the attempt, and the wish to watch has to go with it or it would
    // colour the next connection.
    pass(5);
    EXPECT_FALSE(net().isWatchWar());
    Scheduler::clearAll();
    net().initFields();
    connectCross();                                // no stale time-out is in the way
    EXPECT_FALSE(net().isWatchWar());
}

TEST_F(Connections, ACrossServerThatComesLateStillTakesThePlayer) {
    connectHome();
    net().connectKuaFu("127.0.0.1", cross.port->port(), "slow", 0, false);
    pass(5);
    settle();
    // The time-out alone does not end the attempt: the connection that is noticed later still
    // counts, and the login follows.
    EXPECT_TRUE(net()._connected_kuafu);
    EXPECT_TRUE(takeSent(C_452_KuafuLogin));
}

TEST_F(Connections, LossesReconnectSilentlyOnlyRightAfterTheBackground) {
    connectHome();
    MAIN_IS_IN_GAME = true;
    // The address for reconnecting is read from these globals, so they must name the home server
    // before the line is cut.
    game::mServerIP = "127.0.0.1";
    game::mServerPort = std::to_string(home.port->port());
    game::timer_enter_bg = static_cast<double>(Clock::wallSeconds());
    game::enter_fg_timestamp = game::getTime();
    Clock::step(0.15);
    home.peers[0]->close();
    // A second accepted connection shows that the client has come back by itself, without an
    // EVENT_SOCKET_ERROR.
    ASSERT_TRUE(until([&] { return home.peers.size() == 2; }));
    settle();
    EXPECT_EQ(eventNames(), "EVENT_CONNECT_ON");

    game::enter_fg_timestamp = game::getTime();
    // 0.15 seconds after the return to the foreground still led to a silent reconnect; 0.25
    // seconds is too late, and the loss is told.
    Clock::step(0.25);
    home.peers[1]->close();
    ASSERT_TRUE(until([&] { return !net().isConnect(); }));
    EXPECT_EQ(eventNames(), "EVENT_SOCKET_ERROR");

    connectHome();
    TestScreen screen{"Panel_hangup_lock"};
    LayerManager::open("Panel_hangup_lock");
    // With the lock panel open this message is told as a socket error although the connection
    // stays up.
    push(S_7_NULL);
    EXPECT_EQ(eventNames(), "EVENT_SOCKET_ERROR");
    EXPECT_TRUE(net().isConnect());
}
