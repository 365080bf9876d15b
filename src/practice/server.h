// A game server for one player, on this machine. It lives in the client's own process and works whenever
// connections are polled, so a test can play against it too.
//
// What it knows and answers is data, one file for each system: see res/practice/README.md.
#pragma once
#include <deque>
#include <string>

#include "engine/scheduler.h"
#include "native/codec.h"
#include "native/frames.h"

namespace Practice {
class Game;
class KeptGame;
}

class PracticeServer {
public:
    explicit PracticeServer(int port = 0, int crossPort = 0);   // 0 takes a free one
    ~PracticeServer();

    int port() const { return ports_[0] ? ports_[0]->port() : 0; }
    int crossPort() const { return ports_[1] ? ports_[1]->port() : 0; }

    // From now on the game goes on at the next start. Tests and walks begin anew each time.
    void keepIn(const std::string& file);
    void hurry(bool on = true);                    // levels come by the dozen, and no attempt fails

    // A player without a socket: gives one of the two servers a request, "receive" gets each frame that it sends.
    void play(const MsgFrame& request, std::function<void(ByteArray)> receive, bool cross = false);

    void dropPlayers();                            // as a network that fails
    bool paused = false;                           // nothing happens by itself meanwhile

    struct Request {
        int id, uuid;
        Value body;
        bool cross;                                // came to the cross server
    };
    std::deque<Request> requests;                  // the latest hundred

    Value state();                                 // of the character in play; at first, of the one that will be created
    Value veteran();                               // the veteran's state
    void supply(const std::string& system);        // sees to it that the veteran's bag holds the materials of that system

    // For tests and for trying things out: a rule in place of those in the files, steps and messages that nobody asked for.
    void setRule(const std::string& name, const Value& rule);
    // R"([["give", "I2600001,%d"]])", {5}
    void run(std::string_view steps, std::initializer_list<Value> values = {});
    void changeVeteran(std::string_view steps);    // before he enters the game
    void send(int messageId, const Value& body = {}, int result = 0, bool cross = false);

private:
    void accept(int side, ConnectionRef connection);
    void receive(int side, const ConnectionRef& connection, const MsgFrame& frame);
    void tick();
    void keep();
    void takePlace(int side, const ConnectionRef& connection);
    bool isPlayer(int side, const ConnectionRef& connection, int message);
    ConnectionRef player() const { return players_[1] ? players_[1] : players_[0]; }

    std::unique_ptr<Practice::Game> game_;
    std::unique_ptr<Practice::KeptGame> kept_;
    std::unique_ptr<ConnectionPort> ports_[2];     // home and cross server
    ConnectionRef players_[2];                     // the connection that logged in last to each
    std::shared_ptr<const bool> alive_ = std::make_shared<bool>();     // for connections that outlive this server
    OwnedTimer ticks_;
    double nextSecond_ = 0;                        // ms
};
