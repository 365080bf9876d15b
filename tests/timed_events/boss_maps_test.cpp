// The boss maps that have hours of their own.
#include "app/manager/activity/ActiveManager.h"
#include "client_test.h"
#include "core/clock.h"

using BossMaps = ClientTest;

TEST_F(BossMaps, ABossMapIsOpenToEverybodyInItsHoursOnly) {
    // 1700020800 is 2023-11-15 04:00 UTC, which is noon in the zone set below.
    constexpr int kDay = 86400, kWednesdayNoon = 1700020800;      // at UTC+8
    Clock::setZoneOffset(8 * 3600);
    enterGame({{"lv", 640}});
    serve();
    server.hurry(false);
    server.run(R"([["day", 10], ["set", "net_level", 640], ["set", "attr_lingshi_count", 100000]])");
    struct Moment { const char* name; int sinceNoon; bool consecration, soul; };
    // The offsets are seconds after that noon: 42300 is 11 h 45 min, so 23:45, and 75600 is 21 h,
    // so 9:00 on Thursday.
    for (const auto& [name, sinceNoon, consecration, soul] :
         {Moment{"Wednesday, 12:00", 0, true, true},
          {"Wednesday, 23:45", 42300, false, false},
          {"Thursday, 9:00", 75600, true, false},
          {"Monday, 12:00", 5 * kDay, false, true},
          {"Monday, 17:00", 5 * kDay + 18000, true, true}}) {
        Clock::setManual(Clock::now(), kWednesdayNoon + sinceNoon);
        step(1.1);
        for (const char* event : {"hd028", "hd029", "hd034", "hd035"})
            EXPECT_EQ(ActiveManager::activeIsOpen(event), consecration) << event << name;
        EXPECT_EQ(ActiveManager::activeIsOpen("hd032"), soul) << name;
        // Each round starts from m10101. Otherwise a player still standing in m85101 from the
        // round before would look as if he had been let in.
        server.run(R"([["go", "m10101"]])");
        step(1.1);
        net().flyByTransfer("m85101");
        step(1.1);
        EXPECT_EQ(net().mCurMapId == "m85101", soul) << name;
    }
    // The last round, on Monday at 17:00, left the player inside m85101. Now it is 23:45 that day
    // and he has to be moved out.
    Clock::setManual(Clock::now(), kWednesdayNoon + 5 * kDay + 42300);
    step(2);
    EXPECT_EQ(net().mCurMapId, "m10101") << "led out at the end";
}
