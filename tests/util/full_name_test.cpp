/*
 * Splits full names into channel, server, name and id, and checks the forms shown to players.
 */
#include "app/myutil/full_name.h"

#include <gtest/gtest.h>

TEST(FullName, MarksInANameStayInIt) {
    struct Case {
        FullName parsed;
        const char *withServer, *withChannel, *id;
    };
    // Only the first underscore and dot split, so a.b_c stays whole. A team's id follows the last
    // semicolon, an id-first name's precedes the first. The channel morv is shown as 墨, an unknown
    // one as written.
    const Case cases[]{
        {FullName("morv_s2.青云门"), "墨_s2.青云门", "墨.青云门", ""},
        {FullName("other_s10.a.b_c"), "other_s10.a.b_c", "other.a.b_c", ""},
        {FullName::ofTeam("morv_s2.a;b.c;g7"), "墨_s2.a;b.c", "墨.a;b.c", "g7"},
        {FullName::ofIdFirst("g7;morv_s2.a;b"), "墨_s2.a;b", "墨.a;b", "g7"},
        {FullName("青云门"), "青云门", "青云门", ""},
        {FullName::ofTeam(""), "", "", ""},
    };
    for (const Case& one : cases) {
        EXPECT_EQ(one.parsed.withServer(), one.withServer);
        EXPECT_EQ(one.parsed.withChannel(), one.withChannel);
        EXPECT_EQ(one.parsed.id, one.id);
    }
}
