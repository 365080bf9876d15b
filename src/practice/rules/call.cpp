// How rules and their steps run.
#include "practice/rules/call.h"

#include <algorithm>
#include <stdexcept>
#include <unordered_map>
#include <utility>

#include "app/util.h"
#include "core/json.h"
#include "core/report.h"
#include "practice/game.h"
#include "practice/rules/expression.h"
#include "practice/rules/replies.h"
#include "practice/rules/speech.h"
#include "practice/rules/tables.h"

namespace Practice {

namespace {

// Being below zero is what makes send() encode the body as msg.ErrorMsg.
constexpr int kRefused = -1;                       // the result
constexpr int kDeepest = 32;                       // rules within rules

// Has no base class on purpose of the catch in runRule(): that one takes runtime errors only, so a
// refusal passes through all nested rules up to start().
struct Refusal {};

// Each Kind gets a map of its own, built on first use, so registering works even during static
// initialisation, whichever source file goes first.
template <class Kind> std::unordered_map<std::string, Kind>& registered() {
    static std::unordered_map<std::string, Kind> kinds;
    return kinds;
}

template <class Kind> bool add(const std::string& name, Kind kind) {
    if (!registered<Kind>().emplace(name, kind).second) throw std::logic_error("the practice game has \"" + name + "\" twice");
    return true;
}

// The pointer stays good when more kinds are added, as an unordered_map never moves its elements.
template <class Kind> const Kind* find(const std::string& name) {
    auto found = registered<Kind>().find(name);
    return found == registered<Kind>().end() ? nullptr : &found->second;
}

// Whom the files have on the home server, the player meets on the one that he chose: "yy_s2.清风" is then "yy_s5.清风".
Value onServer(const Value& body, const std::string& server) {
    const std::string home = Game::kHomeServer;
    std::string text = toJson(body);
    util::replaceAll(text, home + ".", server + ".");
    // The closing quotes keep a longer name intact: with home yy_s2, "yy_s2" is changed but
    // "yy_s21" is not.
    util::replaceAll(text, "\"" + home + "\"", "\"" + server + "\"");
    return parseJson(text);
}

}  // namespace

bool addStep(const std::string& name, StepKind kind) { return add(name, kind); }
bool addFunction(const std::string& name, FunctionKind kind) { return add(name, kind); }
const StepKind* findStep(const std::string& name) { return find<StepKind>(name); }
const FunctionKind* findFunction(const std::string& name) { return find<FunctionKind>(name); }

Value Call::state() const { return game.state(); }

void Call::send(int messageId, const Value& body, int result) {
    // Set before the check for a connection, so that a call without one also counts as answered
    // and refuse() does not reply twice.
    answered = answered || messageId == id;
    if (!connection) return;
    if (messageId == id) Replies::note({id, result});
    // Only the reply carries the request's uuid; whatever else is sent along has 0.
    MsgFrame frame{.id = messageId, .uuid = messageId == id ? uuid : 0, .result = result};
    const Value told = game.serverId == Game::kHomeServer ? body : onServer(body, game.serverId);
    if (told) frame.payload = game.rules.codec().encode(result < 0 ? "msg.ErrorMsg" : MsgProtocol::msgResp(messageId), told);
    if (isTerse) makeTerse(frame, game.rules.codec());
    const bool isOfThings = messageId == S_308_ItemChangeResp || messageId == S_353_updatePlayerAttr;
    // With tellsThingsLate, changes of items and attributes wait in rest_ until the reply has gone
    // out, and then follow in their old order.
    if (tellsThingsLate && id && !answered && isOfThings) return void(rest_.push_back(frame.bytes()));
    connection->send(frame.bytes());
    if (answered) tellRest();
}

void Call::tellRest() {
    // The exchange empties rest_ first, so no frame goes out twice. Frames get there only past the
    // check for a connection.
    for (const std::string& frame : std::exchange(rest_, {})) connection->send(frame);
}

// An error with a code travels in the reply; the others are told by their id.
void Call::refuse(const Value& errorId, const Value& values) {
    Value error = table("ErrorMsg")[errorId];
    if (errorId && !error) throw std::runtime_error("there is no error " + errorId.str());
    Value body;
    // An error without a code, or one raised after the reply, goes out as a notice instead. If the
    // reply is still owed, it follows with an empty body and kRefused.
    if (error["code"] && id && !answered) body = {{"errorNum", error["code"]}, {"param", entriesOf(values)}};
    else if (error) send(S_15_NoticeClientScript, {{"id", errorId}, {"pars", entriesOf(values)}});
    if (id && !answered) send(id, body, kRefused);
    throw Refusal{};
}

void Call::start(const std::function<void()>& work) {
    // A rule that throws never counts itself out again, so the depth must start from zero here.
    depth_ = 0;
    guarded("practice server", [&] {
        try {
            work();
        } catch (const Refusal&) {
            // refuse() has answered, and the steps after it are not to run.
        }
    });
    names.clear();                                 // those of a refused rule are still there
    // Without a reply nothing else would send the frames held back.
    tellRest();
}

void Call::perform(const std::string& name, const Value& arg) {
    // The first rule whose test holds is the only one to run; when none holds, nothing happens.
    // emit() differs: there every rule that holds runs.
    for (const Rule& rule : game.rules.named(name))
        if (runRule(rule, arg)) return;
}

void Call::emit(const std::string& event, const Value& arg) {
    if (!game.rules.hasEvent(event)) throw std::runtime_error("there is no event \"" + event + "\"");
    for (const Rule& rule : game.rules.named("on " + event)) runRule(rule, arg);
}

bool Call::isHeard(const std::string& event, const Value& arg) {
    // Judges the tests alone and runs no steps.
    return std::ranges::any_of(game.rules.named("on " + event), [&](const Rule& rule) { return holds(rule, arg); });
}

bool Call::holds(const Rule& rule, const Value& arg) {
    if (rule.test.empty()) return true;
    // The test sees nothing but arg; the names of the rule around it are put aside and come back
    // afterwards.
    auto outer = std::exchange(names, {{"arg", arg}});
    const bool does = isTrue(evaluate(readExpression(rule.test)));
    names = std::move(outer);
    return does;
}

// False when its test does not hold.
bool Call::runRule(const Rule& rule, const Value& arg) {
    Turn turn(rule.where);
    if (!holds(rule, arg)) return false;
    // 32 rules may be nested; the 33rd throws, which ends a rule that calls itself.
    if (++depth_ > kDeepest) throw std::runtime_error("rules run each other without end");
    auto outer = std::exchange(names, {{"arg", arg}});
    try {
        // A record instead of a list of steps is short for the reply's body.
        if (rule.steps.isRecord()) send(id, fill(rule.steps));
        else run(rule.steps);
    } catch (const std::runtime_error& error) {
        // Each rule on the way out puts its own place in front, so the message reads from the
        // outermost rule to the innermost.
        throw std::runtime_error(rule.where + ": " + error.what());
    }
    names = std::move(outer);
    --depth_;
    return true;
}

void Call::run(const Value& steps) {
    for (const Value& next : steps.items()) step(next);
}

void Call::step(const Value& step) {
    // Positions count from 1. A step that begins with a number is a message: its id, its body and
    // its result.
    if (step[1].isNumber()) return send(step[1].i(), fill(step[2]), fill(step[3]).i());
    const std::string name = step[1].str();
    const StepKind* kind = findStep(name);
    if (!kind) throw std::runtime_error("there is no step \"" + name + "\"");
    Value args = Value::list();
    std::string_view arguments = kind->arguments;
    for (size_t position = 2; position <= step.size() && !arguments.empty(); ++position) {
        const std::string_view argument = arguments.substr(0, arguments.find(' '));
        // For "value test name" the first round takes "value" and cuts six characters, leaving
        // "test name". The last word has no space after it, hence the min.
        arguments.remove_prefix(std::min(argument.size() + 1, arguments.size()));
        const Value given = step[position];
        // Values and errors are filled in now, tests become true or false, and anything else
        // reaches the step as written, to be run or read there. Arguments left off are not pushed,
        // and surplus ones are ignored.
        if (argument.starts_with("value") || argument.starts_with("error")) args.push(fill(given));
        else if (argument.starts_with("test")) args.push(isTrue(evaluate(readExpression(given.view()))));
        else args.push(given);
    }
    kind->run(*this, args);
}

}  // namespace Practice
