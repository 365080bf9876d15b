/*
 * Checks how raise fits its arguments to the parameters of the bound handler: 3.7 arrives as the
 * int 3, and the text 0.5 as a double.
 */
#include "native/events.h"

#include <gtest/gtest.h>

#include "engine/node.h"

TEST(NativeEvents, ArgumentsArriveInTheKindAskedFor) {
    NativeEvents::Apart apart;
    std::string seen;
    auto show = [&](const std::string& id, int state, bool flag, double time, const Value& more) {
        seen = id + " " + std::to_string(state) + (flag ? " yes " : " no ") + numberText(time) + " " + more["x"].str();
    };
    NativeEvents::bind(20, show);
    NativeEvents::raise(20, "r1", 3.7, true, "0.5", Value{{"x", 4}});
    EXPECT_EQ(seen, "r1 3 yes 0.5 4");
    NativeEvents::raise(20, 12);
    // Arguments that were not given arrive as 0, false or empty, which leaves the space at the
    // end.
    EXPECT_EQ(seen, "12 0 no 0 ");

    bool named = false;
    NativeEvents::bind("20", [&](Node label) { named = !label; });
    NativeEvents::raise("20", Node());
    EXPECT_TRUE(named);
    NativeEvents::raise(21);
    EXPECT_EQ(seen, "12 0 no 0 ");
}
