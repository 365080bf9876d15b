// The tracker of the artefact chests.
#include "app/control/task/TaskControl.h"
#include "app/manager/config/welfare.h"
#include "app/ui/maps/map_tracker.h"
#include "client_test.h"

namespace {

// Pushes how many chests are left for the daily entry "fabaomap", enters one map after another and
// checks that the tracker panel comes and goes with both. The level and day of the shared config
// row are set to 1 for the test and written back at its end, as later tests in the process read
// the same row.
TEST_F(ClientTest, TheExplorationIsTrackedOnItsMapsWhileChestsAreLeft) {
    constexpr char kTracker[] = "Panel_task_fabao_track";
    enterAsVeteran();
    serve(false);
    Value row = GameConfigManager::everyDayDo["fabaomap"], designed = row.copy();
    row.set("lv", 1);
    row.set("day", 1);
    auto setLeft = [&](int left) {
        push(S_1110_NoticeEveryDayNeedResp, {{"list", List{Record{{"strValue", "fabaomap"}, {"intValue", left}}}}});
    };
    auto enter = [](const char* map) {
        net().mCurMapId = map;
        net().dispatchEvent(EVENT_MAP_ENTER);
        step();
    };
    setLeft(12);
    enter("m82701");
    enter("m82702");
    // The pushed number is what is left, so 12 of 15 reads as 3 done.
    EXPECT_EQ(textOf("txt_desc"), "探索法宝宝箱(3/15)");
    EXPECT_FALSE(shown("list_task"));
    Node band = shown("lay_band");
    EXPECT_NEAR(band.toWorld({0, band.height()}).y, MapTracker::kPlace.position().y, 1) << "it hangs under the HUD's tabs";
    enter("m10101");
    EXPECT_FALSE(isOpen(kTracker));

    enter("m82703");
    EXPECT_TRUE(shown("前往探索"));
    setLeft(0);
    EXPECT_FALSE(isOpen(kTracker));
    EXPECT_TRUE(shown("list_task"));
    for (const auto& [key, value] : designed.fields()) row.set(key, value);
}

}  // namespace
