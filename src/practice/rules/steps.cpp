// The steps and functions that know nothing of the game.
#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "app/util.h"
#include "core/clock.h"
#include "core/format.h"
#include "core/random.h"
#include "practice/game.h"
#include "practice/rules/expression.h"

namespace Practice {

// Keeping --------------------------------------------------------------------------------------------------------

STEP("let", "name value") { call.names[args[1].str()] = args[2]; }

// A value that is nothing takes the field or entry away, since Call::store reads it so; "remove"
// rests on this.
STEP("set", "place value") {
    call.change(args[1].str(), [&](const Value&) { return args[2]; });
}

STEP("add", "place value") {
    call.change(args[1].str(), [&](const Value& old) { return Value(old.num() + args[2].num()); });
}

STEP("append", "place value") { call.append(args[1].str(), args[2]); }

STEP("remove", "place") {
    call.change(args[1].str(), [](const Value&) { return Value(); });
}

// Choosing -------------------------------------------------------------------------------------------------------

STEP("if", "test steps steps?") { call.run(args[1] ? args[2] : args[3]); }

STEP("for", "loop steps") {
    call.each(args[1].str(), [&] { call.run(args[2]); });
}

constexpr char kNotNow[] = "e_not_now";            // a tap that is refused without a word looks like a fault

STEP("need", "test error? value?") {
    if (!args[1]) call.refuse(args[2] ? args[2] : Value(kNotNow), args[3]);
}

STEP("refuse", "error? value?") { call.refuse(args[1], args[2]); }
STEP("do", "rule value?") { call.perform(args[1].str(), args[2]); }
STEP("emit", "event value?") { call.emit(args[1].str(), args[2]); }
STEP("later", "value steps") { call.game.later(args[1].num(), call, args[2]); }

// "gmadddrop;I2100001,5" runs the rule "gmadddrop" with the words after it as arg[1] and arg[2].
STEP("gm", "value") {
    std::string line = args[1].str();
    // Semicolons and blanks become commas, so that one split does for all three:
    // "gmadddrop;I2100001,5" gives "gmadddrop", "I2100001" and "5".
    std::ranges::replace_if(line, [](char c) { return c == ';' || c == ' '; }, ',');
    Value words = util::splitList(line, ",");
    std::string command = words[1].str();
    // The rules that answer requests lie in the same rulebook under their message numbers. The
    // prefix keeps a typed line from starting one of those.
    if (!command.starts_with("gm") || call.game.rules.named(command).empty()) call.refuse(kNotNow);
    words.remove(1);
    call.perform(command, words);
}

// Faults on demand -----------------------------------------------------------------------------------------------

STEP("silent", "value?") {
    // The argument is in seconds and the clock in milliseconds, so 5 gives 5000. Until then
    // PracticeServer leaves requests unanswered and skips its ticks.
    call.game.silentUntil = Clock::now() + args[1].num() * 1000;
    // Without this PracticeServer::receive would send a reply of its own once the rule is done.
    call.answered = true;
}

// The payload goes out as given, past the codec. This does not mark the call as answered, so the
// usual reply can still follow.
STEP("bytes", "value value") { call.connection->send(MsgFrame{.id = args[2].i(), .payload = args[1].str()}.bytes()); }

STEP("cut", "") {
    constexpr size_t kWithinTheHead = 12;
    call.connection->send(MsgFrame{.id = call.id, .payload = "cut off"}.bytes().substr(0, kWithinTheHead));
    call.connection->close();
    // Tells the server's own side of the loss. A player made by PracticeServer::play has no such
    // handler set, hence the test.
    if (call.connection->events.lost) call.connection->events.lost();
    call.answered = true;
}

// Numbers --------------------------------------------------------------------------------------------------------

FUNCTION("min", 2, 2) { return std::min(args[1].num(), args[2].num()); }
FUNCTION("max", 2, 2) { return std::max(args[1].num(), args[2].num()); }
FUNCTION("floor", 1, 1) { return std::floor(args[1].num()); }
// Takes milliseconds. The fifth of March is "3-5" here, where fullDate pads both numbers.
FUNCTION("date", 1, 1) {
    const Clock::Date date = Clock::localDate(args[1].i64() / 1000);
    return std::to_string(date.month) + "-" + std::to_string(date.day);
}
FUNCTION("fullDate", 1, 1) {
    const Clock::Date date = Clock::localDate(args[1].i64() / 1000);
    return formatText("%d-%02d-%02d", {date.year, date.month, date.day});
}
FUNCTION("clock", 1, 1) {
    const Clock::Date date = Clock::localDate(args[1].i64() / 1000);
    return formatText("%02d:%02d", {date.hour, date.minute});
}
// Turns a 0 into 7 and leaves 1 to 6 as they are: (0 + 6) % 7 + 1 = 7, but (1 + 6) % 7 + 1 = 1.
FUNCTION("weekday", 1, 1) { return (Clock::localDate(args[1].i64() / 1000).weekday + 6) % 7 + 1; }
FUNCTION("pow", 2, 2) { return std::pow(args[1].num(), args[2].num()); }
// Whether an attempt with this rate succeeds, of 1 or of 100.
FUNCTION("succeeds", 1, 1) {
    constexpr double kPercent = 100;
    // A rate above 1 is read as percent, so 35 becomes 0.35, while 1 itself means the whole and
    // not one percent.
    const double rate = args[1].num() > 1 ? args[1].num() / kPercent : args[1].num();
    return call.game.hurried || randomReal() < rate;
}
FUNCTION("isHeard", 2, 2) { return call.isHeard(args[1].str(), args[2]); }
FUNCTION("hurried", 0, 0) { return call.game.hurried; }
// The upper bound is raised to the lower one when it lies below it: random(5, 3) draws from 5 to
// 5.
FUNCTION("random", 2, 2) { return randomInt(args[1].i(), std::max(args[1].i(), args[2].i())); }
FUNCTION("isNumber", 1, 1) { return std::isfinite(numberOf(args[1].str(), NAN)); }

// Texts and lists ------------------------------------------------------------------------------------------------

FUNCTION("size", 1, 1) { return args[1].size(); }
FUNCTION("split", 2, 2) { return util::splitList(args[1].str(), args[2].str()); }

FUNCTION("join", 1, 2) {
    std::string text;
    for (size_t at = 1; at <= args[1].size(); ++at) text += (at > 1 ? args[2].str() : "") + args[1][at].str();
    return text;
}

// In a text it looks for a part, so has("sword", "wor") holds; in anything else a whole entry must
// be alike.
FUNCTION("has", 2, 2) {
    if (args[1].isText()) return args[1].str().find(args[2].str()) != std::string::npos;
    for (const Value& entry : entriesOf(args[1]).items())
        if (alike(entry, args[2])) return true;
    return false;
}

FUNCTION("count", 2, 2) {
    int count = 0;
    for (const Value& entry : entriesOf(args[1]).items()) count += alike(entry, args[2]);
    return count;
}

FUNCTION("any", 1, 1) {
    Value entries = entriesOf(args[1]);
    // Without entries there is no position to draw, as the range would run from 1 to 0.
    return entries.empty() ? Value() : entries[randomInt(1, static_cast<int>(entries.size()))];
}

FUNCTION("keys", 1, 1) {
    Value keys = Value::list();
    for (const auto& [key, value] : args[1].fields()) keys.push(key.text());
    return keys;
}

FUNCTION("range", 2, 2) {
    constexpr int kLongest = 10000;
    // Tested before the list is built, and on doubles, so that bounds far apart can't overflow.
    // Both ends count: range(2, 5) gives four numbers, and an end below the start gives an empty
    // list.
    if (args[2].num() - args[1].num() > kLongest) throw std::runtime_error("a range is too long");
    Value numbers = Value::list();
    for (int64_t number = args[1].i(); number <= args[2].i(); ++number) numbers.push(number);
    return numbers;
}

FUNCTION("slice", 3, 3) {
    Value entries = entriesOf(args[1]);
    Value part = Value::list();
    // A start below 1 is raised before the cast, since a negative one would become a huge size_t.
    // The third argument is a count: slice(list, 2, 3) gives entries 2, 3 and 4.
    for (size_t at = static_cast<size_t>(std::max(1, args[2].i())); at <= entries.size(); ++at)
        if (static_cast<int>(part.size()) < args[3].i()) part.push(entries[at]);
    return part;
}

FUNCTION("sorted", 2, 2) {
    std::string field = args[2].str();
    double direction = field.starts_with('-') ? -1 : 1;
    if (direction < 0) field.erase(0, 1);
    Value entries = entriesOf(args[1]);
    // With a field such as "-level" both sides are negated: 7 and 3 compare as -7 and -3, so 7
    // comes first.
    entries.sort([&](const Value& a, const Value& b) { return a[field].num() * direction < b[field].num() * direction; });
    return entries;
}

FUNCTION("zip", 2, 2) {
    if (!args[1].isList()) return args[1] ? List{args[1], args[2]} : Value();
    Value pairs = Value::list();
    // The first list sets the length: zip([1, 2], [8, 9]) gives [[1, 8], [2, 9]], and further
    // entries of the second are left out.
    for (size_t at = 1; at <= args[1].size(); ++at) pairs.push(List{args[1][at], args[2][at]});
    return pairs;
}

}  // namespace Practice
