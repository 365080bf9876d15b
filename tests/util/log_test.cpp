/*
 * Checks which log lines are held back, written or dropped, and how a nested record is listed. The
 * fixture diverts the log's output into a vector, so a test compares whole lines in the order in
 * which they were written.
 */
#include <gtest/gtest.h>

#include "app/MyLog.h"

class LogTest : public testing::Test {
protected:
    void SetUp() override {
        // The new output refers to this fixture, so TearDown has to put the old one back before
        // the fixture goes.
        before_ = MyLog::setOutput([this](const std::string& line) { lines.push_back(line); });
    }
    void TearDown() override {
        MyLog::setOutput(before_);
        LOGLEVEL = 2;
    }
    std::vector<std::string> lines;

private:
    std::function<void(const std::string&)> before_;
};

TEST_F(LogTest, KeepsTheNewestLinesOfATagUntilTheyArePrinted) {
    // Tags ignore case, so both spellings fill one store. Of 150 lines the newest 101 stay,
    // numbers 50 to 150.
    for (int i = 1; i <= 150; ++i) trace(i % 2 ? "kept" : "KEPT", "line", i);
    EXPECT_TRUE(lines.empty());
    printTag("Kept");
    ASSERT_EQ(lines.size(), 101u);
    EXPECT_EQ(lines.front(), "[KEPT] \tline50");
    // Printing empties the tag, so a second print adds nothing.
    printTag("kept");
    EXPECT_EQ(lines.size(), 101u);
}

TEST_F(LogTest, PrintsOrDropsByLevel) {
    LOGLEVEL = 1;
    trace("task", "a", 3);
    tracef("task", "%s-%d", "b", 4);
    LOGLEVEL = 3;
    trace("task", "dropped");
    EXPECT_EQ(lines, (std::vector<std::string>{"[TASK] \ta\t3", "[TASK] b-4"}));
}

TEST_F(LogTest, ListsARecordThatHoldsItself) {
    Value record{{"name", "x"}, {"id", 7}};
    record.set("self", record);
    debugLog(record, "bag");
    // The record holds itself until it is cleared; its lines are already written by then.
    record.clear();
    EXPECT_EQ(lines,
              (std::vector<std::string>{"- \"bag\" = {", "-     \"id\"   = 7", "-     \"name\" = \"x\"", "-     self   = *REF*", "- }"}));
}
