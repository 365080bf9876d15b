// What stands between "${" and "}" in a rule, and in its tests and places, read into a tree.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/value.h"

namespace Practice {

struct Expression {
    enum Kind {
        Constant,                                  // "value"
        Name,                                      // "text"
        Items,                                     // [parts]
        Member,                                    // parts[0].text
        Index,                                     // parts[0][parts[1]]
        Select,                                    // parts[0][fields[0]=parts[1], ...]
        Function,                                  // text(parts)
        Operator,                                  // "text" over one, two or three parts
        Joined,                                    // the parts as one text
    };
    Kind kind = Constant;
    std::string text;
    Value value;
    std::vector<Expression> parts;
    std::vector<std::string> fields;
};

// These throw what is wrong with the text. Each text is read once.
const Expression& readExpression(std::string_view text);
const Expression& readText(std::string_view text);       // that may hold ${...}; alone, this keeps its kind

struct Loop {                                      // "row in GameShop"
    explicit Loop(const std::string& text);
    std::string name;
    const Expression* over;
};

// How the rules see values.
bool isTrue(const Value& value);                   // all but nothing, false, 0 and ""
bool alike(const Value& a, const Value& b);        // 3 is "3"; nothing is 0 and ""
bool hasFields(const Value& entry, const Value& fields);   // alike
Value entriesOf(const Value& listOrRecord);        // a new list
Value detached(const Value& value);                // a copy that shares nothing, and has no type that limits its fields

}  // namespace Practice
