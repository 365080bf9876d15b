// What the design tables and the practice game's rules give and take, for the tests that judge it.
#pragma once
#include <algorithm>
#include <cctype>
#include <map>
#include <set>
#include <string>
#include <string_view>

#include "core/value.h"

namespace Goods {

std::string plainId(const Value& id);              // of "_I3100003" too
std::string told(const char* table, const Value& row);         // for a failure's message
bool isAmong(std::string_view names, const std::string& name); // " one two "
const Value& veteran();                            // what he starts with

template <class F> void eachWord(const std::string& text, const F& f) {
    auto isPart = [](char c) { return std::isalnum(static_cast<unsigned char>(c)); };
    for (auto at = text.begin(); at != text.end();) {
        auto end = std::find_if_not(at, text.end(), isPart);
        f(std::string(at, end));
        at = std::find_if(end, text.end(), isPart);
    }
}

bool isItem(const std::string& word);
template <class F> void eachItem(const std::string& text, const F& f) {
    eachWord(text, [&](const std::string& word) {
        if (isItem(word)) f(word);
    });
}

// Whether it gives items or shows what is given, where a rule reads it. All others take what they name, or it is worn there.
bool givesItems(const std::string& table, const Key& field);

struct Flow {
    std::map<std::string, std::string> given;      // by id: where
    std::set<std::string> taken;
};
Flow all();
void readRules(const Value& value, const std::string& where, Flow& flow);

}  // namespace Goods
