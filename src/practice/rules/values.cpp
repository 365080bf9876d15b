// How a call works out patterns and expressions, and changes what they name.
#include <cmath>
#include <stdexcept>

#include "practice/rules/call.h"
#include "practice/rules/expression.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"

namespace Practice {

namespace {

// Lists count from 1. The keys of records are texts, as in the files.
Value keyIn(const Value& holder, const Value& key) {
    // A position may come as a text from the rules, so "2" finds the second entry of a list.
    if (holder.isList()) return key.i();
    return key.isNothing() ? "0" : key.str();
}

// The key or position of the first entry that has these fields.
Value keyOfEntry(const Value& holder, const Value& fields) {
    for (const auto& [key, entry] : holder.fields())
        if (hasFields(entry, fields)) return key.text();
    for (size_t at = 1; holder.isList() && at <= holder.size(); ++at)
        if (hasFields(holder[at], fields)) return at;
    return {};
}

bool hasBlanks(std::string_view text) { return text.find("${") != std::string_view::npos; }
bool isRepeated(const Value& pattern) { return pattern.isRecord() && (pattern.has("for") || pattern.has("if")); }

}  // namespace

Value Call::fill(const Value& pattern) {
    if (pattern.isText()) return hasBlanks(pattern.view()) ? evaluate(readText(pattern.view())) : pattern;
    if (pattern.isRecord()) {
        Value record = Value::record();
        record.reserve(pattern.size());
        for (const auto& [key, field] : pattern.fields()) {
            // These two steer the list around the record and are taken out of what it yields.
            if (key.text() == "for" || key.text() == "if") continue;
            Value value = fill(field);
            // A field whose value is nothing is left out, so a pattern can hold optional fields
            // without a test.
            if (value.isNothing()) continue;
            if (hasBlanks(key.text())) record.set(fill(key.text()).str(), value);
            else record.set(key, value);
        }
        return record;
    }
    if (!pattern.isList()) return pattern;
    Value list = Value::list();
    for (const Value& item : pattern.items()) {
        const Value test = item["if"];
        auto add = [&] {
            // The test runs anew on each turn, with the loop's variable set. Over 1, 2, 3, 4 as n,
            // an "if" of "n > 2" and an "is" of "${n}" add 3 and 4. "is" serves entries that are
            // no records.
            if (!test || isTrue(evaluate(readExpression(test.view())))) list.push(fill(item.has("is") ? item["is"] : item));
        };
        // An item without "for" and "if" is filled as it stands, so an "is" in it remains a common
        // field.
        if (!isRepeated(item)) list.push(fill(item));
        else if (item["for"]) each(item["for"].str(), add);
        else add();
    }
    return list;
}

void Call::each(const std::string& text, const std::function<void()>& turn) {
    Loop loop(text);
    Value entries = entriesOf(evaluate(*loop.over));
    // Taken out after the loop's list has been worked out, so that list may still use an outer
    // variable of the same name.
    auto hidden = names.extract(loop.name);
    for (const Value& entry : entries.items()) {
        names[loop.name] = entry;
        turn();
    }
    names.erase(loop.name);
    // The loop's own variable has to be erased first, as insert does not replace a key that is
    // there. When nothing was hidden, the handle is empty and nothing goes in.
    names.insert(std::move(hidden));
}

Value Call::evaluate(const Expression& expression) {
    const std::vector<Expression>& parts = expression.parts;
    // Called just by the kinds that need all their parts. The others pick theirs, so that a branch
    // not taken has no effects and raises no errors.
    auto all = [&] {
        Value values = Value::list();
        for (const Expression& part : parts) values.push(evaluate(part));
        return values;
    };
    switch (expression.kind) {
        case Expression::Constant: return expression.value;
        case Expression::Name: return named(expression.text);
        case Expression::Items: return all();
        case Expression::Member: return evaluate(parts[0])[expression.text];
        case Expression::Operator: return operate(expression);
        case Expression::Index: {
            Value holder = evaluate(parts[0]);
            return holder[keyIn(holder, evaluate(parts[1]))];
        }
        case Expression::Select: {
            // A table is searched through its index instead of entry by entry. Its name wins here
            // even over a local variable, unlike in named.
            if (parts[0].kind == Expression::Name && isTable(parts[0].text)) return rowWith(parts[0].text, wanted(expression));
            Value holder = evaluate(parts[0]);
            Value key = keyOfEntry(holder, wanted(expression));
            return key ? holder[key] : Value();
        }
        case Expression::Function: {
            const FunctionKind* function = findFunction(expression.text);
            if (!function) throw std::runtime_error("there is no function " + expression.text);
            return function->run(*this, all());
        }
        case Expression::Joined: {
            std::string text;
            for (const Value& piece : all().items()) text += piece.str();
            return text;
        }
    }
    return {};
}

Value Call::named(const std::string& name) {
    // The order decides who wins: local variables, the request, attributes, functions without
    // arguments, tables, and last the state. So "hurried" works without brackets, and a state
    // field named like a table can't be read by its bare name.
    if (auto found = names.find(name); found != names.end()) return found->second;
    if (name == "req") return request;
    if (isAttribute(name)) return attribute(state(), name);
    if (const FunctionKind* function = findFunction(name); function && function->most == 0) return function->run(*this, {});
    return isTable(name) ? table(name) : state()[name];
}

Value Call::operate(const Expression& expression) {
    const std::string& sign = expression.text;
    Value left = evaluate(expression.parts[0]);
    if (sign == "!") return !isTrue(left);
    if (sign == "?") return evaluate(expression.parts[isTrue(left) ? 1 : 2]);
    // Gives the left value itself and not true, so "a || 5" serves as a default. The right side is
    // not worked out when the left one holds.
    if (sign == "||") return isTrue(left) ? left : evaluate(expression.parts[1]);
    if (sign == "&&") return isTrue(left) && isTrue(evaluate(expression.parts[1]));
    Value right = evaluate(expression.parts[1]);
    if (sign == "==") return alike(left, right);
    if (sign == "!=") return !alike(left, right);
    // A truth value counts as 1 or 0 in sums and comparisons: true + 2 is 3.
    double a = left.isBool() ? isTrue(left) : left.num();
    double b = right.isBool() ? isTrue(right) : right.num();
    if (sign == "<") return a < b;
    if (sign == "<=") return a <= b;
    if (sign == ">") return a > b;
    if (sign == ">=") return a >= b;
    if (sign == "+") return a + b;
    if (sign == "-") return a - b;
    if (sign == "*") return a * b;
    // Division by 0 and the remainder by 0 both give 0, so rules need no test of their own for it.
    if (b == 0) return 0;
    return sign == "/" ? a / b : std::fmod(a, b);
}

// The fields that [a=1, b=2] asks for. One that is nothing stays among them, as 0.
Value Call::wanted(const Expression& select) {
    Value fields = Value::record();
    for (size_t at = 0; at < select.fields.size(); ++at) {
        // Part 0 is what is searched, so the values begin at part 1: for [a=1, b=2] field 0 goes
        // with part 1 and field 1 with part 2.
        Value value = evaluate(select.parts[at + 1]);
        fields.set(select.fields[at], value.isNothing() ? Value(0) : value);
    }
    return fields;
}

// Changing -------------------------------------------------------------------------------------------------------

void Call::change(const std::string& text, const std::function<Value(const Value&)>& make) {
    const Expression& place = readExpression(text);
    // The place is worked out for reading and again for writing, so an index in it must give the
    // same value each time; a random one might read one entry and change another.
    store(place, make(evaluate(place)));
}

void Call::append(const std::string& place, const Value& value) { reach(readExpression(place), true).push(detached(value)); }

// The record or list at a place; it is made when there is none.
Value Call::reach(const Expression& place, bool list) {
    // store calls reach for the holder in turn, so missing levels are made from the outside in:
    // setting a.b.c first makes a, then a.b, and then sets c.
    if (!evaluate(place)) store(place, list ? Value::list() : Value::record());
    Value holder = evaluate(place);
    // A list inside a row is not a design row itself, so what holds it is looked at as well.
    bool isOfTable = isDesignRow(holder) || (!place.parts.empty() && isDesignRow(evaluate(place.parts[0])));
    if (isOfTable) throw std::runtime_error("a row of a design table can't be changed");
    if (!holder.isList() && !holder.isRecord()) throw std::runtime_error("\"" + holder.str() + "\" has no parts to change");
    return holder;
}

void Call::store(const Expression& place, const Value& given) {
    Value value = detached(given);
    auto put = [&](const Value& holder, const Value& key) {
        if (value.isNothing()) holder.remove(key);
        else holder.set(key, value);
    };
    if (place.kind == Expression::Name) {
        // A variable must exist already, made by "let" or a loop; any other name goes to an
        // attribute or the state. Given nothing, a variable stays and holds nothing, while a state
        // field is removed.
        if (names.contains(place.text)) names[place.text] = value;
        else if (isAttribute(place.text)) setAttribute(*this, place.text, value);
        else put(state(), place.text);
        return;
    }
    // Without this, removing a field from a record that isn't there would make the record, through
    // reach.
    if (value.isNothing() && !evaluate(place.parts[0])) return;
    Value holder = reach(place.parts[0], place.kind == Expression::Select);
    if (place.kind == Expression::Member) return put(holder, place.text);
    if (place.kind == Expression::Index) return put(holder, keyIn(holder, evaluate(place.parts[1])));
    Value fields = wanted(place);
    Value key = keyOfEntry(holder, fields);
    // The new entry gets the fields it was looked up by, so that the same place finds it next
    // time: storing {count: 2} at bag[id=5] keeps {count: 2, id: 5}. Fields it brings itself are
    // left alone.
    for (const auto& [field, has] : fields.fields())
        if (value.isRecord() && !value.has(field)) value.set(field, has);
    if (key) put(holder, key);
    else if (value) holder.push(value);
}

}  // namespace Practice
