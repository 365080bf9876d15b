// One run of the rules, for a request or for what happens by itself; and how C++ adds to what the rules can say
// (res/practice/README.md). A step or a function is registered in the file where it is written:
//
//     STEP("heal", "value value?") {                  // ["heal", "${req.strValue}", 100]
//         call.send(S_353_updatePlayerAttr, {{"id", args[1]}, ...});
//         call.emit("healed", {{"id", args[1]}});
//     }
//     FUNCTION("held", 1, 1) { return ...; }          // "${held('I2600001')}": the fewest and the most arguments
//
// A step names the kinds of its arguments; those with "?" may be left out. They are checked when the files are read.
//     value   anything; comes with its ${...} worked out
//     test    an expression; comes as true or false
//     error   an id of the table ErrorMsg      rule   the name of a rule      event   the name of an event
//     name    a new name       place   what can be set       loop   "name in list"       steps   a list of steps
#pragma once
#include <map>
#include <string>
#include <vector>

#include "app/MsgProtocol.h"
#include "core/value.h"
#include "native/frames.h"

namespace Practice {

class Game;
struct Expression;

class Call {
public:
    explicit Call(Game& of, ConnectionRef to = {}) : game(of), connection(std::move(to)) {}

    Game& game;
    ConnectionRef connection;
    int id = 0;                                    // of the request; 0 without one
    int uuid = 0;
    Value request;
    bool answered = false;
    std::map<std::string, Value> names;            // of the rule that runs: "arg", and what "let" and "for" have named

    Value state() const;                           // all that the server knows of the character
    Value player() const { return state()["player"]; }

    void send(int messageId, const Value& body = {}, int result = 0);      // with the request's id, this is its reply
    [[noreturn]] void refuse(const Value& errorId = {}, const Value& values = {});   // tells why, and ends the call

    void start(const std::function<void()>& work);     // the outermost frame: a refusal ends here, an error is reported
    void run(const Value& steps);
    void perform(const std::string& rule, const Value& arg = {});
    void emit(const std::string& event, const Value& arg = {});
    bool isHeard(const std::string& event, const Value& arg);      // whether a rule would run at it

    Value fill(const Value& pattern);              // a new value, with every ${...} worked out
    Value evaluate(const Expression& expression);
    void each(const std::string& loop, const std::function<void()>& turn);
    void change(const std::string& place, const std::function<Value(const Value& old)>& make);     // nothing removes it
    void append(const std::string& place, const Value& value);

private:
    void step(const Value& step);
    bool holds(const struct Rule& rule, const Value& arg);
    bool runRule(const struct Rule& rule, const Value& arg);
    Value named(const std::string& name);
    Value operate(const Expression& expression);
    Value wanted(const Expression& select);
    Value reach(const Expression& place, bool list);
    void store(const Expression& place, const Value& value);

    void tellRest();

    int depth_ = 0;
    std::vector<std::string> rest_;                // frames that wait for the answer
};

struct StepKind {
    const char* arguments;
    void (*run)(Call& call, const Value& args);
};

struct FunctionKind {
    size_t fewest, most;
    Value (*run)(Call& call, const Value& args);
};

bool addStep(const std::string& name, StepKind kind);
bool addFunction(const std::string& name, FunctionKind kind);
const StepKind* findStep(const std::string& name);
const FunctionKind* findFunction(const std::string& name);

}  // namespace Practice

#define PRACTICE_JOIN(a, b) a##b
#define PRACTICE_NAME(a, b) PRACTICE_JOIN(a, b)
#define PRACTICE_RUN PRACTICE_NAME(practiceRun, __LINE__)
#define PRACTICE_ADD(Result, add, name, ...)                                                                                      \
    static Result PRACTICE_RUN(Practice::Call&, const Value&);                                                                    \
    [[maybe_unused]] static const bool PRACTICE_NAME(practiceAdded, __LINE__) = Practice::add(name, {__VA_ARGS__, PRACTICE_RUN}); \
    static Result PRACTICE_RUN([[maybe_unused]] Practice::Call& call, [[maybe_unused]] const Value& args)
#define STEP(name, arguments) PRACTICE_ADD(void, addStep, name, arguments)
#define FUNCTION(name, fewest, most) PRACTICE_ADD(Value, addFunction, name, fewest, most)
