// What a request does in the practice game, as text, for checks that go through all rules.
#pragma once
#include <regex>
#include <set>
#include <string>

#include "core/json.h"
#include "practice/rules/rulebook.h"

// All that the expression's first group finds.
inline std::set<std::string> findAll(const std::string& text, const std::regex& what) {
    std::set<std::string> found;
    for (std::sregex_iterator at(text.begin(), text.end(), what), end; at != end; ++at) found.insert((*at)[1]);
    return found;
}

// A rule's steps, and those of the rules that it runs.
inline std::string stepsOf(const std::string& rule, std::set<std::string> above = {}) {
    static const std::regex runs(R"~(\["do","([^"]+)")~");
    std::string text;
    if (!above.insert(rule).second) return text;
    for (const Practice::Rule& form : Practice::Rulebook::ofTheFiles().named(rule)) {
        const std::string steps = toJson(form.steps);
        text += form.test + steps;
        for (const std::string& other : findAll(steps, runs)) text += stepsOf(other, above);
    }
    return text;
}
