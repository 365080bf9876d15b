/*
 * Checks the dynamic value that the rest of the program keeps its data in, together with its JSON
 * form and the formatting of texts from the design tables. The cases fix the rules that callers
 * lean on: records are shared unless copied, lists count from 1, reading something missing gives
 * nothing instead of failing, and bad numbers, bad JSON or odd patterns give a defined result.
 */
#include "core/value.h"

#include <gtest/gtest.h>

#include "core/format.h"
#include "core/json.h"

TEST(Value, RecordsAreSharedAndReadingNeverFails) {
    Value row{{"name", "长剑"}, {"costs", List{10, 20}}, {"count", 0}};
    Value again = row;
    again.set("count", 3);
    EXPECT_EQ(row["count"].i(), 3);
    EXPECT_EQ(row["costs"][2].i(), 20);
    EXPECT_EQ(row["costs"][0].str(), "");
    EXPECT_FALSE(row["missing"]["deeper"][4]);
    // Zero counts as true; only a missing value or false does not. To test for zero, code has to
    // compare the number.
    EXPECT_TRUE(Value(0));
    Value apart = row.copy();
    // The copy goes all the way down: pushing to its inner list leaves the original at two
    // entries. same() compares contents, so removing the third entry makes both equal again.
    apart["costs"].push(30);
    EXPECT_EQ(row["costs"].size(), 2u);
    EXPECT_FALSE(row.same(apart));
    apart["costs"].remove(3);
    EXPECT_TRUE(row.same(apart));
}

// The text "1" and the number 1 are two keys that live side by side, whereas 1 and 1.0 are one
// key.
TEST(Value, NumberAndTextKeysDiffer) {
    Value record = Record{};
    record.set("1", "text");
    EXPECT_TRUE(record[1].isNothing());
    record.set(1, "number");
    EXPECT_EQ(record[std::string("1")], "text");
    EXPECT_EQ(record[1.0], "number");
}

TEST(Value, LargeRecordsKeepOrderThroughRemovals) {
    Value record = Record{};
    for (int i = 1; i <= 3000; ++i) record.set("id" + std::to_string(i), i);
    // Entries are removed while the loop runs over them, which must neither skip nor repeat any.
    // Of 3000 the 1000 multiples of 3 stay, and the 100 added later make 1100, still in the order
    // of insertion.
    for (const auto& [key, value] : record.fields())
        if (value.i() % 3) record.remove(key);
    for (int i = 3001; i <= 3100; ++i) record.set("id" + std::to_string(i), i);
    EXPECT_EQ(record.size(), 1100u);
    int last = 0;
    for (const auto& [key, value] : record.fields()) {
        EXPECT_GT(value.i(), last);
        last = value.i();
        EXPECT_EQ(record[key].i(), last);
    }
    EXPECT_FALSE(record["id4"]);
}

// Numbers are written with 14 significant digits, so 1e15 turns to an exponent while fourteen
// nines stay plain. Whole 64-bit numbers in text keep every digit, text with a stray letter is 0
// and not 12, and 3e10 stops at the largest int.
TEST(Value, NumbersAndTexts) {
    const std::pair<Value, const char*> cases[] = {
        {5, "5"},       {-0.5, "-0.5"}, {1.0 / 3, "0.33333333333333"}, {1e15, "1e+15"}, {99999999999999.0, "99999999999999"}, {"05", "05"},
        {true, "true"}, {{}, ""},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(value.str(), text);
    EXPECT_EQ(Value("12.5").num(), 12.5);
    EXPECT_EQ(Value("1234567890123456789").i64(), 1234567890123456789);
    EXPECT_EQ(Value("12a").i(), 0);
    EXPECT_EQ(Value(3e10).i(), 2147483647);
}

TEST(Value, FunctionsAreValues) {
    int sum = 0;
    Value record{{"add", [&sum](const Value& n) { sum += n.i(); }}, {"twice", [](const Value& n) { return n.num() * 2; }}};
    record["add"](4);
    EXPECT_EQ(sum, 4);
    EXPECT_EQ(record["twice"](4).i(), 8);
    // Calling a field that does not exist gives nothing, so callers need no check first.
    EXPECT_FALSE(record["none"](4));
}

TEST(Json, RoundTripAndErrors) {
    const char* text = R"({"a":[1,2.5,"中\n"],"b":{"05":"05"},"c":true})";
    EXPECT_EQ(toJson(parseJson(text)), text);
    std::string error;
    EXPECT_FALSE(parseJson("{\"a\":", &error));
    EXPECT_NE(error, "");
    // A million open brackets must end in an error. A parser that went one call deeper for each
    // would run out of stack.
    EXPECT_FALSE(parseJson(std::string(1000000, '['), &error));
}

// Patterns come from data, so they may not fit their arguments: 3.9 is cut to 3 for %d, a missing
// argument becomes empty, and a lone percent sign stays. %n, which makes C's printf write to
// memory, is printed as it is and uses up no argument, so "x" still reaches %s.
TEST(Format, DesignTextsAreSafeTemplates) {
    struct Case { const char* pattern; Value args; const char* result; };
    const Case cases[]{
        {"%d级%s", List{3.9, "剑"}, "3级剑"},   {"%02d:%02d", List{5, 12}, "05:12"},
        {"%.1f%%", List{12.34}, "12.3%"},       {"100%", List{}, "100%"},
        {"%s和%s", List{"甲"}, "甲和"},         {"%n%s", List{"x"}, "%nx"},
        {"%-4d|%4d", List{7, -7}, "7   |  -7"},
    };
    for (const auto& c : cases) EXPECT_EQ(formatText(c.pattern, c.args), c.result) << c.pattern;
}
