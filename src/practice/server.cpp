#include "practice/server.h"

#include <cmath>
#include <cstring>
#include <vector>

#include "app/MsgProtocol.h"
#include "core/clock.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"

namespace {

constexpr double kOpenFor = 4 * 86400e3;           // ms: it is the server's fifth day

Value readJson(const std::string& name) {
    std::string error = "missing";
    Value value = parseJson(Files::read(name).value_or(""), &error);
    if (!value) reportError(name + ": " + error);
    return value;
}

std::vector<std::string> split(const std::string& text, const char* separators) {
    std::vector<std::string> parts(1);
    for (char c : text) {
        if (std::strchr(separators, c)) parts.emplace_back();
        else parts.back() += c;
    }
    return parts;
}

}  // namespace

struct PracticeServer::Call {
    ConnectionRef connection;
    int id = 0, uuid = 0;
    Value request;
    bool answered = false;
};

PracticeServer::PracticeServer(int port, int crossPort) : rules_(readJson("res/practice/replies.json")) {
    std::string error;
    if (!codec_.addTypes(Files::read("proto/message.pb").value_or(""), &error)) reportError("proto/message.pb: " + error);
    world_.state = fill(readJson("res/practice/start.json"), {});
    for (int side : {0, 1})
        ports_[side] = listenOn(side ? crossPort : port, [this, side](ConnectionRef connection) { accept(side, std::move(connection)); });
    world_.state["cross"].set("port", this->crossPort());
    world_.state["player"].set("openSvrTime", std::floor(Clock::wallMillis()) - kOpenFor);
}

PracticeServer::~PracticeServer() { dropPlayers(); }

void PracticeServer::dropPlayers() {
    for (auto& player : players_)
        if (auto connection = std::exchange(player, nullptr)) connection->close();
}

void PracticeServer::accept(int side, ConnectionRef connection) {
    if (players_[side]) players_[side]->close();
    players_[side] = connection;
    std::weak_ptr<Connection> link = connection;
    connection->events.frame = [this, side, link](ByteArray frame) { receive(side, link.lock(), MsgFrame::read(std::move(frame))); };
    connection->events.lost = [this, side] {
        players_[side] = nullptr;
        Call call{players_[0]};
        if (side == 1) run(rules_["left cross server"], call);
    };
}

void PracticeServer::play(const MsgFrame& request, std::function<void(ByteArray)> receiver) {
    struct Direct : Connection {
        void send(std::string bytes) override { receiver(ByteArray(std::move(bytes))); }
        void close() override {}
        std::function<void(ByteArray)> receiver;
    };
    auto player = std::make_shared<Direct>();
    player->receiver = std::move(receiver);
    players_[0] = player;
    receive(0, player, request);
}

void PracticeServer::receive(int side, const ConnectionRef& connection, const MsgFrame& frame) {
    std::string where = "practice server, request " + std::to_string(frame.id);
    Turn turn(where);
    Call call{connection, frame.id, frame.uuid, codec_.decode(MsgProtocol::msgReq(frame.id), frame.payload)};
    requests.push_back({frame.id, frame.uuid, call.request, side == 1});
    if (requests.size() > 100) requests.pop_front();
    if (Clock::now() < silentUntil_) return;
    run(rules_[std::to_string(frame.id)], call);
    if (!call.answered) write(call, frame.id, {}, 0);
}

void PracticeServer::send(int messageId, const Value& body, int result, bool cross) {
    write(Call{players_[cross]}, messageId, body, result);
}

// A rule is the body of the reply, or a list of steps.
void PracticeServer::run(const Value& rule, Call& call) {
    if (rule.isRecord()) {
        write(call, call.id, fill(rule, call.request), 0);
        call.answered = true;
    }
    for (const Value& next : rule.items()) step(next, call);
}

// [message id, body, result] sends a message, ["name", ...] does something.
void PracticeServer::step(const Value& step, Call& call) {
    Value what = step[1];
    Value argument = fill(step[2], call.request);
    if (what.isNumber()) {
        write(call, what.i(), argument, step[3].i());
        if (what == call.id) call.answered = true;
    } else if (what == "silent") {                 // no reply; with a number, none to anything for so many seconds
        silentUntil_ = Clock::now() + argument.num() * 1000;
        call.answered = true;
    } else if (what == "each") {                   // [message id, list]: a message for each of its bodies
        for (const Value& body : argument[2].items()) write(call, argument[1].i(), body, 0);
    } else if (what == "set") {                    // {"player.lv": 5}
        for (const auto& [path, value] : argument.fields()) {
            size_t dot = path.text().find('.');
            if (dot == std::string_view::npos) world_.state.set(path, value);
            else world_.state[path.text().substr(0, dot)].set(path.text().substr(dot + 1), value);
        }
    } else if (what == "gm") {                     // "gmadddrop;I3100002,5" runs the rule "gmadddrop" with ${1} and ${2}
        std::vector<std::string> words = split(argument.str(), ";, ");
        Call command{call.connection, call.id, 0, Record{}};
        for (size_t i = 1; i < words.size(); ++i) command.request.set(std::to_string(i), words[i]);
        run(rules_[words[0]], command);
        call.answered = command.answered;
    } else if (what == "bytes") {                  // a body as it stands: ["bytes", "text", message id]
        call.connection->send(MsgFrame{.id = step[3].i(), .payload = argument.str()}.bytes());
    } else if (what == "cut") {                    // goes away in the middle of a frame
        call.connection->send(MsgFrame{.id = call.id, .payload = "cut off"}.bytes().substr(0, 12));
        call.connection->close();
        call.connection->events.lost();
        call.answered = true;
    } else {
        run(world_.act(what.str(), argument), call);
    }
}

void PracticeServer::write(const Call& call, int messageId, const Value& body, int result) {
    if (!call.connection) return;
    MsgFrame frame{.id = messageId, .uuid = messageId == call.id ? call.uuid : 0, .result = result};
    if (body) frame.payload = codec_.encode(result < 0 ? "msg.ErrorMsg" : MsgProtocol::msgResp(messageId), body);
    call.connection->send(frame.bytes());
}

// Texts may hold ${name}. Alone it keeps its kind, inside a text it is written out.
Value PracticeServer::fill(const Value& pattern, const Value& request) const {
    if (pattern.isList()) {
        List list;
        for (const Value& item : pattern.items()) list.push(fill(item, request));
        return list;
    }
    if (pattern.isRecord()) {
        Record record;
        for (const auto& [key, value] : pattern.fields()) record.set(key, fill(value, request));
        return record;
    }
    if (!pattern.isText()) return pattern;
    std::string text = pattern.str(), result;
    size_t at = 0;
    for (size_t start; (start = text.find("${", at)) != std::string::npos;) {
        size_t end = text.find('}', start);
        if (end == std::string::npos) break;
        Value found = find(std::string_view(text).substr(start + 2, end - start - 2), request);
        if (start == 0 && end + 1 == text.size()) return found;
        result += text.substr(at, start - at) + found.str();
        at = end + 1;
    }
    return result + text.substr(at);
}

// "now" (server time in ms), something of the server's state ("player.lv"), else a field of the request.
Value PracticeServer::find(std::string_view path, const Value& request) const {
    if (path == "now") return std::floor(Clock::wallMillis());
    size_t dot = path.find('.');
    Value first = world_.state[path.substr(0, dot)];
    if (!first) return request[path];
    return dot == std::string_view::npos ? first : first[path.substr(dot + 1)];
}
