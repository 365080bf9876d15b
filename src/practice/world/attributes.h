// The player's attributes by the client's names for them ("attr_gold", "net_level"). One that a login record carries is
// kept in that field, so that it is the same after the next login; the others in the state's "attributes".
#pragma once
#include <string_view>

#include "practice/rules/call.h"

namespace Practice {

bool isAttribute(std::string_view name);
Value attribute(const Value& state, std::string_view name);
void setAttribute(Call& call, std::string_view name, const Value& value);      // and tells the client
void addAttributes(Call& call, const Value& amounts);      // in one message
void settleAttributes(const Value& state);         // a new state's "attributes" go to their fields

}  // namespace Practice
