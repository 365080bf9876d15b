// A game server for one player, on this machine. It lives in the client's own process and works whenever
// connections are polled, so a test can play against it too.
//
// What it answers is data: "res/practice/replies.json" holds a rule for each request, "res/practice/start.json"
// what it knows at the start. A request without a rule gets the empty reply of its id.
#pragma once
#include <deque>
#include <string>

#include "native/codec.h"
#include "native/frames.h"
#include "practice/world.h"

class PracticeServer {
public:
    explicit PracticeServer(int port = 0, int crossPort = 0);   // 0 takes a free one
    ~PracticeServer();

    int port() const { return ports_[0] ? ports_[0]->port() : 0; }
    int crossPort() const { return ports_[1] ? ports_[1]->port() : 0; }

    // A player without a socket: gives the server a request of the home connection, "receive" gets each frame that it sends.
    void play(const MsgFrame& request, std::function<void(ByteArray)> receive);

    void dropPlayers();                            // as a network that fails

    struct Request {
        int id, uuid;
        Value body;
        bool cross;                                // came to the cross server
    };
    std::deque<Request> requests;                  // the latest hundred

    // For tests and for trying things out: a rule in place of the one in the file, and messages that nobody asked for.
    void setRule(const std::string& request, Value rule) { rules_.set(request, std::move(rule)); }
    void send(int messageId, const Value& body = {}, int result = 0, bool cross = false);
    Value& state() { return world_.state; }

private:
    struct Call;
    void accept(int side, ConnectionRef connection);
    void receive(int side, const ConnectionRef& connection, const MsgFrame& frame);
    void run(const Value& rule, Call& call);
    void step(const Value& step, Call& call);
    void write(const Call& call, int messageId, const Value& body, int result);
    Value fill(const Value& pattern, const Value& request) const;
    Value find(std::string_view path, const Value& request) const;

    MessageCodec codec_;
    Value rules_;
    PracticeWorld world_;
    std::unique_ptr<ConnectionPort> ports_[2];     // home and cross server
    ConnectionRef players_[2];                     // the connection that came last to each
    double silentUntil_ = 0;
};
