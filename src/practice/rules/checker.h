// Finds what is misspelt in a file of the practice game before anything runs. Each check throws the first fault.
#pragma once
#include <set>

#include "practice/rules/expression.h"
#include "practice/rules/rulebook.h"

namespace Practice {

// Checks one section or one rule against the rulebook, which it only refers to and which must
// outlive it. One object serves one check: rule() begins names_ anew, but request_ would stay from
// the rule before.
class Checker {
public:
    explicit Checker(const Rulebook& book) : book_(book) {}

    void state(const Value& section);
    void materials(const Value& section);
    void gives(const Value& section);
    void rule(const std::string& name, const Rule& rule);

private:
    void steps(const Value& list);
    bool pays(const Value& steps, std::set<std::string>& followed) const;
    void message(const Value& step);
    void argument(const std::string& kind, const Value& given);
    void pattern(const Value& given, const MessageType* type = nullptr, bool inList = false);
    void loop(const Value& text);
    void place(const Expression& given);
    void expression(const Expression& given);
    void name(const std::string& given);
    void member(const std::string& root, const std::string& field);
    void row(const Expression& given);
    const MessageType* typeOfState(std::string_view root) const;

    const Rulebook& book_;
    // Grows in rule(), steps() and loop(); pattern() sets it back at the end of a record.
    std::set<std::string> names_;
    bool isInLoop_ = false;
    // Null in a rule without a request, or if the type isn't known.
    const MessageType* request_ = nullptr;
};

}  // namespace Practice
