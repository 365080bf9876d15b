/*
 * Plays the game server for the client, on two ports that share one game. A frame from a
 * connection comes to receive once isPlayer has accepted its sender, and play brings frames there
 * without the socket. receive decodes the request, performs the rule named by its message number
 * and sees to it that a reply goes out. Entering the game starts a timer whose ticks run what is
 * due and emit an event about once a second. players_ holds who plays on each side, and handlers
 * of connections check it before they act.
 */
#include "practice/server.h"

#include <algorithm>
#include <chrono>
#include <thread>
#include <utility>

#include "app/StartApp.h"
#include "app/ui/widgets/Com_prompt.h"
#include "core/clock.h"
#include "core/format.h"
#include "core/json.h"
#include "core/report.h"
#include "practice/game.h"
#include "practice/kept_game.h"
#include "practice/world/bag.h"
#include "practice/world/growth.h"

using Practice::Call;

constexpr int kHome = 0, kCross = 1;               // the two servers that it plays

namespace {

struct Direct : Connection {                       // of a player whose frames do not take the socket
    void send(std::string bytes) override { receiver(ByteArray(std::move(bytes))); }
    void close() override {
        if (line) line->close();
    }
    std::function<void(ByteArray)> receiver;
    ConnectionRef line;                            // the client's own, which stays open until the server closes this one
};

// Gives the socket behind a player, or null when there is none. It keeps one Direct from wrapping
// another when play is called again and again.
ConnectionRef lineOf(const ConnectionRef& player) {
    const auto direct = std::dynamic_pointer_cast<Direct>(player);
    return direct ? direct->line : player;
}

}  // namespace

PracticeServer::PracticeServer(int port, int crossPort) : game_(std::make_unique<Practice::Game>(Practice::Rulebook::ofTheFiles())) {
    Clock::setZoneOffset(StartApp::kZone);         // it counts its days before the client starts
    for (const std::string& problem : game_->rules.problems) reportError("res/practice/" + problem);
    for (int side : {kHome, kCross}) {
        // The side is fixed by the port that a connection comes in on, and its handlers carry it
        // along from here.
        auto welcome = [this, side](ConnectionRef connection) { accept(side, std::move(connection)); };
        ports_[side] = listenOn(side == kCross ? crossPort : port, welcome);
    }
    game_->crossPort = this->crossPort();
}

// What the client has sent as it ended belongs to the game that is kept.
PracticeServer::~PracticeServer() {
    constexpr int kMostTurns = 500;
    // Goes on until the client has closed its line, for at most 500 turns of a millisecond or more
    // each, so that a client that stays can't hold up the end. Without a kept game there is no
    // wait.
    for (int turn = 0; kept_ && player() && turn < kMostTurns; ++turn) {
        pollConnections();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    dropPlayers();
}

void PracticeServer::keepIn(const std::string& file) { kept_ = std::make_unique<Practice::KeptGame>(*game_, file); }

void PracticeServer::keep() {
    if (!kept_) return;
    kept_->look();
    if (const std::string news = kept_->takeNews(); !news.empty()) Com_prompt::alertOk(scene::root(), news);
}

void PracticeServer::hurry(bool on) { game_->hurried = on; }

void PracticeServer::dropPlayers() {
    for (auto& connected : players_)
        if (auto connection = std::exchange(connected, nullptr)) connection->close();
}

void PracticeServer::takePlace(int side, const ConnectionRef& connection) {
    // The old player goes first: its lost handler may empty the place, which must not hit the new
    // one.
    if (players_[side]) players_[side]->close();
    players_[side] = connection;
}

void PracticeServer::accept(int side, ConnectionRef connection) {
    // A newcomer gets a place that is free or held by a Direct at once. Otherwise it has to wait
    // until isPlayer lets it in.
    if (!players_[side] || std::dynamic_pointer_cast<Direct>(players_[side])) takePlace(side, connection);
    // The handlers are kept in the connection itself, and a strong reference there would keep it
    // from being freed. alive_ covers the other case, a handler that is called after the server
    // has gone.
    std::weak_ptr<Connection> link = connection;
    connection->events.frame = [this, side, link, alive = std::weak_ptr(alive_)](ByteArray bytes) {
        if (alive.expired()) return;
        const MsgFrame frame = MsgFrame::read(std::move(bytes));
        if (const ConnectionRef sender = link.lock(); isPlayer(side, sender, frame.id)) receive(side, sender, frame);
    };
    connection->events.lost = [this, side, link, alive = std::weak_ptr(alive_)] {
        // The loss of a line that has been replaced must not remove its successor. A Direct counts
        // as lost when the socket behind it is.
        if (alive.expired() || lineOf(players_[side]) != link.lock()) return;
        players_[side] = nullptr;
        Call call(*game_, players_[kHome]);
        if (side == kCross) call.start([&] { call.perform("left cross server"); });
    };
}

// Only a login takes the place of who plays already: any program on this machine can reach the port.
bool PracticeServer::isPlayer(int side, const ConnectionRef& connection, int message) {
    static constexpr int kLogins[]{C_1_LoginCheckReq, C_47_LoginCheckReq, C_452_KuafuLogin, C_2090_KuafuLogin, C_2706_KuafuLogin};
    if (players_[side] == connection) return true;
    if (players_[side] && std::ranges::count(kLogins, message) == 0) return false;
    takePlace(side, connection);
    return true;
}

void PracticeServer::play(const MsgFrame& request, std::function<void(ByteArray)> receiver, bool cross) {
    auto direct = std::make_shared<Direct>();
    direct->receiver = std::move(receiver);
    const int side = cross ? kCross : kHome;
    direct->line = lineOf(players_[side]);
    // Set without takePlace, which would close the old player and with it the line that the new
    // one goes on using.
    players_[side] = direct;
    receive(side, direct, request);
}

void PracticeServer::receive(int side, const ConnectionRef& connection, const MsgFrame& frame) {
    constexpr size_t kRemembered = 100;
    constexpr double kTick = 0.1;                  // seconds
    Call call(*game_, connection);
    call.id = frame.id;
    call.uuid = frame.uuid;
    // One without a body may ask something else than one about number 0.
    call.request = frame.payload.empty() ? Value(Record{}) : game_->rules.codec().decode(MsgProtocol::msgReq(frame.id), frame.payload);
    // Noted before the test for silence, so requests that get no answer are in the list too. The
    // last 100 stay.
    requests.push_back({frame.id, frame.uuid, call.request, side == kCross});
    if (requests.size() > kRemembered) requests.pop_front();
    if (Clock::now() < game_->silentUntil || (side == kCross && game_->leavesCross)) return;

    // A login ends the ticks, and they start again with one of the two messages below, so nothing
    // that is due runs in between.
    if (frame.id == C_1_LoginCheckReq) ticks_ = {};
    if (frame.id == C_2_IdMsg || frame.id == C_47_LoginCheckReq) ticks_ = Scheduler::every(kTick, [this](double) { tick(); });
    call.start([&] { call.perform(std::to_string(frame.id)); });
    // A request whose rule sends nothing, or that has no rule, still gets a reply with its own
    // number.
    if (!call.answered) call.send(frame.id);
    static constexpr int kNoGrowth[]{C_1_LoginCheckReq, C_6_IdMsg, C_154_MapMoveReq, C_156_MapStopReq, C_351_SkillUse};
    // Comes after the rule, so that growth takes in what the request has just changed.
    if (game_->isPlayed() && std::ranges::count(kNoGrowth, frame.id) == 0) call.start([&] { Practice::settleGrowth(call); });
    keep();
}

void PracticeServer::tick() {
    if (paused || !player() || Clock::now() < game_->silentUntil || game_->leavesCross) return;
    game_->runWhatIsDue(player());
    if (Clock::now() < nextSecond_) return;
    // Counted from now and not from the last turn, so seconds missed during a pause are not made
    // up for.
    nextSecond_ = Clock::now() + 1000;
    Call call(*game_, player());
    call.start([&] { call.emit("second"); });
    keep();
}

Value PracticeServer::state() { return game_->state(); }
Value PracticeServer::veteran() { return game_->veteran(); }

void PracticeServer::supply(const std::string& system) {
    bool playing = veteran() == state();
    // The call gets the player's connection just when the veteran is the one being played; else it
    // has none.
    Call call(*game_, playing ? player() : nullptr);
    call.start([&] { Practice::supply(call, veteran(), system); });
}

void PracticeServer::setRule(const std::string& name, const Value& rule) { game_->rules.replace(name, rule); }

static Value readSteps(std::string_view steps) {
    std::string error;
    Value read = parseJson(steps, &error);
    if (!read) reportError("steps for the practice server: " + error);
    return read;
}

void PracticeServer::run(std::string_view steps, std::initializer_list<Value> values) {
    // Without values the steps are not formatted, so a percent sign in them stays as it is.
    const std::string filled = values.size() == 0 ? std::string(steps) : formatText(steps, values);
    Call call(*game_, player());
    call.start([&] { call.run(readSteps(filled)); });
}

void PracticeServer::changeVeteran(std::string_view steps) { game_->changeVeteran(readSteps(steps)); }

void PracticeServer::send(int messageId, const Value& body, int result, bool cross) {
    Call(*game_, players_[cross ? kCross : kHome]).send(messageId, body, result);
}
