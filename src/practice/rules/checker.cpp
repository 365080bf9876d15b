/*
 * Walks the sections and rules of the practice files down to single names, fields and table rows,
 * and throws a std::runtime_error where one doesn't fit. Steps lead to arguments, arguments to
 * patterns or expressions, and both of these call themselves for what they hold. What a rule has
 * named so far lies in names_, so the order in which parts are visited decides what they may use.
 * The rulebook must have read all its files first, because a rule may run a rule or wait for an
 * event of another file.
 */
#include "practice/rules/checker.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "app/util.h"
#include "core/json.h"
#include "practice/rules/call.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/bag.h"

namespace Practice {

namespace {

// The caller builds the message even when the check holds, so its words must be possible to form
// for good input too.
void require(bool holds, const std::string& otherwise) {
    if (!holds) throw std::runtime_error(otherwise);
}

void requireField(const MessageType& type, const std::string& field) {
    require(type.hasField(field), std::string(type.name()) + " has no field \"" + field + "\"");
}

// Such a text gets its value only when the rules run, so its literal characters can't be looked up
// here.
bool isWorkedOut(std::string_view text) { return text.find("${") != std::string_view::npos; }

}  // namespace

void Checker::state(const Value& section) {
    for (const auto& [root, value] : section.fields()) {
        // A function without arguments is written as a bare name, just like a part of the state,
        // so the two may not share one. A function that takes arguments is told apart by its
        // bracket and may.
        const FunctionKind* function = findFunction(std::string(root.text()));
        require(!function || function->most > 0, "\"" + std::string(root.text()) + "\" is the name of a function");
        // Where typeOfState() knows no message the type is null: the fields may then have any
        // name, but the expressions in them are still checked.
        pattern(value, typeOfState(root.text()));
    }
    for (const auto& [key, value] : section["attributes"].fields())
        require(isAttribute(key.text()), "there is no attribute " + std::string(key.text()));
}

void Checker::materials(const Value& section) {
    // A count of 0 fails like an unknown id does, with the same words.
    for (const auto& [id, count] : section.fields())
        require(itemRow(id.text()) && count.i() > 0, "there is no item " + std::string(id.text()) + ", or it has no count");
}

void Checker::gives(const Value& section) { pattern(section); }

void Checker::rule(const std::string& title, const Rule& rule) {
    names_ = {"arg"};
    // The title is the name alone, without test or words: "1671" gives 1671, and 0 stands for a
    // rule that answers no request.
    int id = Value(title).i();
    if (id) {
        require(!MsgProtocol::reqName(id).empty(), "there is no request " + title);
        // Must be set before the test and the steps are read, because member() looks up
        // req.something in it.
        request_ = book_.type(MsgProtocol::msgReq(id));
    }
    // "on healed" is cut behind its first space and leaves the event "healed".
    if (title.starts_with("on ")) argument("event", title.substr(title.find(' ') + 1));
    if (!rule.test.empty()) expression(readExpression(rule.test));
    // A record in place of steps is the body of the reply, so it is checked as the message [id,
    // body] would be.
    if (id && rule.steps.isRecord()) message(List{id, rule.steps});
    else steps(rule.steps);
}

void Checker::steps(const Value& list) {
    require(list.isList(), toJson(list) + " is no list of steps");
    for (const Value& step : list.items()) {
        // Lists count from 1 here: step[1] is the name of the step and step[2] its first argument.
        require(step.isList() && !step.empty(), toJson(step) + " is no step; a list of one step is written [[...]]");
        // A number at the head makes the step a message to send, which has no entry among the
        // registered steps.
        if (step[1].isNumber()) {
            message(step);
            continue;
        }
        const StepKind* kind = findStep(step[1].str());
        require(kind, "there is no step " + toJson(step[1]));
        Value kinds = util::splitList(kind->arguments, " ");
        size_t given = step.size() - 1;
        // Only the first kind left out is looked at, so those with "?" must come last. For "value
        // value?" one argument is enough, as kinds[2] ends with "?"; none is too few, as kinds[1]
        // does not; three are more than the two kinds.
        bool enough = given >= kinds.size() || kinds[given + 1].str().ends_with('?');
        require(enough && given <= kinds.size(), "the step \"" + step[1].str() + "\" takes: " + kind->arguments);
        // The mark covers the "for" itself and what is nested in it, and is put back below so that
        // the next step is judged by its own surroundings.
        const bool wasInLoop = std::exchange(isInLoop_, isInLoop_ || step[1] == "for");
        std::set<std::string> followed;
        require(!isInLoop_ || !pays(List{step}, followed), "a loop pays: a refusal undoes nothing, so pay the sum before it");
        // From left to right, so that the name a "loop" argument brings is known in the steps that
        // follow it.
        for (size_t at = 1; at <= given; ++at) argument(kinds[at].str(), step[at + 1]);
        // Added after the arguments are checked, so the value given to a new name can't use that
        // name unless it was known before.
        if (kinds[1] == "name") names_.insert(step[2].str());
        isInLoop_ = wasInLoop;
    }
}

// Whether these steps may pay, by themselves or by a rule that they run.
bool Checker::pays(const Value& steps, std::set<std::string>& followed) const {
    for (const Value& step : steps.items()) {
        if (!step.isList()) continue;
        // The second call looks into the arguments. In ["for", "x in y", [["pay", 5]]] the inner
        // list is no step itself, but one level deeper "pay" is found.
        if (step[1] == "pay" || pays(step, followed)) return true;
        // Each rule is followed once; without that, two rules that run each other would never come
        // to an end.
        if (step[1] != "do" || !followed.insert(step[2].str()).second) continue;
        for (const Rule& rule : book_.named(step[2].str()))
            if (pays(rule.steps, followed)) return true;
    }
    return false;
}

// [id, body, result]. A request without a reply of its own is answered by its id alone.
void Checker::message(const Value& step) {
    int id = step[1].i();
    bool isError = step[3].num() < 0;
    // A request without a reply message may be answered only with an error or without a body, as
    // there is no type for the body's fields.
    bool known = !MsgProtocol::respName(id).empty() || (!MsgProtocol::reqName(id).empty() && (isError || !step[2]));
    require(known, "there is no message " + step[1].str() + " from the server");
    require(step.size() <= 3, "a message is [id, body, result]");
    // An error has the body of msg.ErrorMsg, whichever id it goes out with.
    pattern(step[2], book_.type(isError ? "msg.ErrorMsg" : MsgProtocol::msgResp(id)));
    pattern(step[3]);
}

void Checker::argument(const std::string& kind, const Value& given) {
    // Kinds are compared by their beginning, so that "value?" counts as "value". These two come
    // first because they may be lists or records, while the kinds below must be texts.
    if (kind.starts_with("value")) return pattern(given);
    if (kind.starts_with("steps")) return steps(given);
    std::string text = given.str();
    require(given.isText(), toJson(given) + " is no " + kind);
    // A kind that none of these branches knows is a mistake in the STEP that declares it, not in
    // the file. An error id with ${...} in it is checked as a pattern only, a plain one must be in
    // ErrorMsg.
    if (kind.starts_with("test")) expression(readExpression(text));
    else if (kind.starts_with("place")) place(readExpression(text));
    else if (kind.starts_with("loop")) loop(given);
    else if (kind.starts_with("name")) require(readExpression(text).kind == Expression::Name, "\"" + text + "\" is no name");
    else if (kind.starts_with("rule")) require(!book_.named(text).empty(), "there is no rule \"" + text + "\"");
    else if (kind.starts_with("event")) require(book_.hasEvent(text), "there is no event \"" + text + "\"");
    else if (!kind.starts_with("error")) require(false, "there is no kind of argument \"" + kind + "\"");
    else if (isWorkedOut(text)) pattern(given);
    else require(table("ErrorMsg").has(text), "there is no error " + text);
}

void Checker::pattern(const Value& given, const MessageType* type, bool inList) {
    if (given.isText()) expression(readText(given.str()));
    // The entries take the type of the field that holds the list, and only they may carry "for"
    // and "if".
    for (const Value& item : given.items()) pattern(item, type, true);
    if (!given.isRecord()) return;
    require(inList || (!given.has("for") && !given.has("if")), "\"for\" and \"if\" belong to an entry of a list");
    std::set<std::string> outer = names_;
    // The loop is read before the test and the fields, as both may use its name.
    if (given["for"]) loop(given["for"]);
    if (given["if"]) argument("test", given["if"]);
    for (const auto& [key, value] : given.fields()) {
        std::string field(key.text());
        if (field == "for" || field == "if") continue;
        // "is" is no field of the message: its value is held against the type of the whole record.
        if (field == "is") {
            pattern(value, type);
        } else if (!type || isWorkedOut(field)) {
            // Without a type, or with a key known only at run time, there is no field to compare;
            // the key may hold expressions and is read as a text.
            pattern(field);
            pattern(value);
        } else {
            requireField(*type, field);
            pattern(value, type->field(key)->message);
        }
    }
    // The loop's name ends with its record, so the next entry of the list can't use it.
    names_ = outer;
}

void Checker::loop(const Value& text) {
    Loop read(text.str());
    // The list is checked before the name is added: in "row in row" the second one must be a row
    // from outside.
    expression(*read.over);
    names_.insert(read.name);
}

void Checker::place(const Expression& given) {
    expression(given);
    // Goes down to what the place starts from: player.cloak.lv ends at player. A table or a
    // function may pass expression() and still fail here.
    const Expression* root = &given;
    while (root->kind == Expression::Member || root->kind == Expression::Index || root->kind == Expression::Select) root = &root->parts[0];
    const std::string& text = root->text;
    bool kept = names_.contains(text) || isAttribute(text) || book_.start.has(text) || book_.veteran.has(text);
    require(root->kind == Expression::Name && kept, "\"" + text + "\" can't be changed");
}

void Checker::expression(const Expression& given) {
    // The parts come first, so the innermost fault is the one that is told.
    for (const Expression& part : given.parts) expression(part);
    if (given.kind == Expression::Name) name(given.text);
    // Only a field directly on a name is looked up: of player.cloak.lv that is cloak, since what
    // lv belongs to is itself a member.
    if (given.kind == Expression::Member && given.parts[0].kind == Expression::Name) member(given.parts[0].text, given.text);
    if (given.kind == Expression::Index || given.kind == Expression::Select) row(given);
    if (given.kind != Expression::Function) return;
    const FunctionKind* function = findFunction(given.text);
    require(function, "there is no function " + given.text);
    require(given.parts.size() >= function->fewest && given.parts.size() <= function->most,
            given.text + " has too few or too many arguments");
}

void Checker::name(const std::string& given) {
    // The names of the rule and of the state go before functions and tables of the same name.
    if (names_.contains(given) || given == "req" || isAttribute(given) || book_.start.has(given) || book_.veteran.has(given)) return;
    const FunctionKind* function = findFunction(given);
    // A function that needs arguments fails when written bare, even if a table has its name too.
    require(function ? function->most == 0 : isTable(given), "nothing has the name \"" + given + "\"");
}

void Checker::member(const std::string& root, const std::string& field) {
    // What a rule has named may hold anything, so its fields are unknown until it runs.
    if (names_.contains(root)) return;
    if (const MessageType* type = root == "req" ? request_ : typeOfState(root)) return requireField(*type, field);
    // For a table the field is the key of a row. A root that is no table either, such as an
    // attribute, passes.
    if (!book_.start.has(root) && !book_.veteran.has(root))
        return require(!isTable(root) || table(root).has(field), "the table " + root + " has no row \"" + field + "\"");
    require(book_.start[root].has(field) || book_.veteran[root].has(field), "no file starts \"" + root + "." + field + "\"");
}

// One that is named outright is there: Table['key'], Table[field='value'].
void Checker::row(const Expression& given) {
    const Expression& from = given.parts[0];
    // parts[0] is what the brackets stand behind, so the test begins at the next one. A negative
    // number such as -1 is read as 0 - 1, an operator, and so doesn't count as named.
    const bool isNamed = std::all_of(given.parts.begin() + 1, given.parts.end(), [](const Expression& part) {
        return part.kind == Expression::Constant;
    });
    if (!isNamed || from.kind != Expression::Name || names_.contains(from.text) || book_.start.has(from.text) || !isTable(from.text))
        return;
    const Value key = given.parts[1].value;
    if (given.kind == Expression::Index) {
        const Value all = table(from.text);
        // A table that is a list is asked by position, any other by the key as a text.
        return require(all.isList() ? !all[key].isNothing() : all.has(key.str()), "the table " + from.text + " has no row " + key.str());
    }
    const Value fields = Value::record();
    // The values lie one further than their fields, because parts[0] is the table: fields[0]
    // belongs to parts[1].
    for (size_t at = 0; at < given.fields.size(); ++at) fields.set(given.fields[at], given.parts[at + 1].value);
    require(!rowWith(from.text, fields).isNothing(), "the table " + from.text + " has no row with " + toJson(fields));
}

// The parts of the state that go out as they are.
const MessageType* Checker::typeOfState(std::string_view root) const {
    // The result serves both what a file starts with and what expressions read from it; null means
    // that no message sets the fields.
    if (root == "player") return book_.type(MsgProtocol::msgResp(S_2_LoginInitResp));
    if (root == "pre") return book_.type(MsgProtocol::msgResp(S_4_LoginCheckPreRes));
    if (root == "pre2") return book_.type(MsgProtocol::msgResp(S_4007_LoginCheckPreRes2));
    return root == "items" ? book_.type("msg.Item") : nullptr;
}

}  // namespace Practice
