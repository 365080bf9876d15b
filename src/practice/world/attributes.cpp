/*
 * Reads and writes the player's attributes, each at the one place that homeOf finds for it: a
 * field of a login record, or the state's "attributes". A write changes that record first and then
 * tells the client the new total, not the difference. setAttribute also carries a change over into
 * fighting power through addAttributes, which itself derives no power, so the two do not call each
 * other in a circle.
 */
#include "practice/world/attributes.h"

#include <cmath>
#include <stdexcept>

#include "app/const/attributes.h"
#include "app/net/state/own_values.h"
#include "practice/world/growth.h"

namespace Practice {

namespace {

// The record is shared with the state, so a set on it changes the state itself.
struct Home {
    Value record;
    std::string_view field;
};

Home homeOf(const Value& state, std::string_view name) {
    constexpr std::string_view kRecords[] = {"player", "pre", "pre2"};
    if (auto source = loginSourceOf(Const::attributeIndex(name))) return {state[kRecords[source->record]], source->field.text()};
    return {state["attributes"], name};
}

// A list is told as a text, its parts joined by commas.
Value entry(std::string_view name, const Value& value) {
    std::string text = value.str();
    for (const Value& part : value.items()) text += (text.empty() ? "" : ",") + part.str();
    return {{"intValue", Const::attributeIndex(name)}, {"strValue", text}};
}

}  // namespace

bool isAttribute(std::string_view name) {
    return (name.starts_with("attr_") || name.starts_with("net_")) && Const::attributeIndex(name) >= 0;
}

Value attribute(const Value& state, std::string_view name) {
    Home home = homeOf(state, name);
    Value kept = home.record[home.field];
    // Attributes that the client takes as they are come back untouched; the others become numbers,
    // so callers can add to them.
    return Const::AttNotNeed2Str(Const::attributeIndex(name)) ? kept : Value(kept.num());
}

void setAttribute(Call& call, std::string_view name, const Value& value) {
    if (!isAttribute(name)) throw std::runtime_error("there is no attribute " + std::string(name));
    Home home = homeOf(call.state(), name);
    // Needs the old value, so it comes before the set. The result is cut towards zero: at 2.5
    // power a point, a rise from 10 to 13 gives 7.
    const double power = std::trunc(powerOf(name) * (value.num() - home.record[home.field].num()));
    home.record.set(home.field, value);
    call.send(S_353_updatePlayerAttr, {{"id", ""}, {"list", List{entry(name, value)}}});
    if (power != 0) addAttributes(call, {{"attr_Fight", power}});
}

void settleAttributes(const Value& state) {
    Value given = state["attributes"];
    // Emptied before the loop, because names without a login field come home to this same record
    // and are written into the new one.
    state.set("attributes", Record{});
    for (const auto& [name, value] : given.fields()) {
        Home home = homeOf(state, name.text());
        home.record.set(home.field, value);
    }
}

void addAttributes(Call& call, const Value& amounts) {
    Value list = Value::list();
    for (const auto& [name, amount] : amounts.fields()) {
        if (!isAttribute(name.text())) throw std::runtime_error("there is no attribute " + std::string(name.text()));
        // Amounts of zero are skipped, so a call that changes nothing sends no message.
        if (amount.num() == 0) continue;
        Home home = homeOf(call.state(), name.text());
        home.record.set(home.field, home.record[home.field].num() + amount.num());
        list.push(entry(name.text(), home.record[home.field]));
    }
    if (!list.empty()) call.send(S_353_updatePlayerAttr, {{"id", ""}, {"list", list}});
}

// Those that no login record carries; with "all" every one, for who comes back without a login.
STEP("attributes", "value?") {
    constexpr int kKeys = 1000;                    // more than there are
    Value list = Value::list();
    for (const auto& [name, value] : call.state()["attributes"].fields()) list.push(entry(name.text(), value));
    // Adds the attributes that a login would have brought, read from the records where they are
    // kept.
    if (args[1])
        for (int key = 0; key < kKeys; ++key)
            if (const auto name = Const::attributeName(key); !name.empty() && loginSourceOf(key))
                list.push(entry(name, attribute(call.state(), name)));
    if (!list.empty()) call.send(S_353_updatePlayerAttr, {{"id", ""}, {"list", list}});
}

}  // namespace Practice
