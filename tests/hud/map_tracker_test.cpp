// What all trackers of maps share.
#include "app/ui/maps/map_tracker.h"

#include "client_test.h"
#include "engine/layout.h"

namespace {

// Builds a small tracker from this layout and tests what trackers share: the band under the fight
// tab, the countdown, and leaving with or without a question. Dungeon wires the parts together in
// init and reacts to the arguments of each opening in onUpdate. The fixture registers it under two
// names, so two trackers can compete for the tab.
constexpr char kLayout[] = R"xml(<Node>
  <Band title="飞升禁地">
    <BandClock/>
    <BandLine label="当前积分" value="txt_score" text="1200"/>
    <BandText name="txt_desc" text="击杀首领(0/1)"/>
    <BandButtons><BandButton name="btn_guwu" text="鼓舞"/><BandLeave/></BandButtons>
  </Band>
  <Text name="txt_middle" text="连斩" x="0" y="0"/>
</Node>)xml";

struct Dungeon : MapTracker {
    Node init(const Value& args) override {
        // The layout comes first, because the binding and pinning below work on its nodes.
        setUp(Layout::parse(kLayout));
        bindHelp("qianghua");
        bindLeave(args["question"]);
        // Pinned to the middle of the screen, this text stays when the band hides with its tab.
        pin(widget.get("txt_middle"), {.screen = {0.5f, 0}, .offset = {0, 228}});
        return widget;
    }
    void onUpdate(const Value& args) override {
        takeTab();
        if (args["time"]) countDown(args["time"].num(), 10, args["closes"] ? AtZero::Close : AtZero::Leave);
    }
};

class MapTrackerTest : public ClientTest {
protected:
    MapTrackerTest() {
        // The constructor runs for every test, but static objects register the module and its rows
        // only once.
        static const Panels::Module module("TestDungeon", [] { return std::unique_ptr<Panel>(new Dungeon); });
        static const PanelDef kDef{.layerLv = 0, .align = MapTracker::kPlace};
        static const Panels::Row one("dungeon", "TestDungeon", kDef), other("other dungeon", "TestDungeon", kDef);
        enterAsVeteran();
        serve(false);
    }
};

TEST_F(MapTrackerTest, TheBandFollowsItsTabAndTheLastHolderGivesItBack) {
    Node first = open("dungeon").widget.get("lay_band");
    step();
    tap("btn_zudui");
    EXPECT_FALSE(first.shown());
    EXPECT_NEAR(shown("txt_middle").worldBox().centre().x, View::centre().x, 1);
    tap("btn_fight");
    EXPECT_TRUE(first.shown());

    open("other dungeon");
    step();
    EXPECT_FALSE(first.shown());
    // The other tracker still holds the tab, so the fight button stays; the task list returns only
    // when that one closes too.
    LayerManager::close("dungeon");
    EXPECT_TRUE(shown("btn_fight"));
    LayerManager::close("other dungeon");
    EXPECT_TRUE(shown("list_task"));
}

TEST_F(MapTrackerTest, ItLeavesAfterItsQuestionAndWhenTheLatestTimeIsUp) {
    Record leaving{{"strValue", net().mCurMapId}};
    open("dungeon", {{"question", "确认退出此副本？"}, {"time", 2}});
    tap("btn_tuichu");
    EXPECT_NOT_SENT(C_161_IdMsg);
    confirm();
    EXPECT_SENT(C_161_IdMsg, (leaving));

    open("dungeon", {{"time", 5}});
    // The earlier 2 seconds would be over by now; only the newer 5 may count, so 2 are left.
    step(3);
    EXPECT_EQ(textOf("txt_left_time"), "00:02");
    EXPECT_NOT_SENT(C_161_IdMsg);
    step(2.2);
    EXPECT_SENT(C_161_IdMsg, (leaving));

    // A time already past ends in the next frame, and "closes" makes that shut the panel.
    LayerManager::open("dungeon", {{"time", -4}, {"closes", true}});
    step();
    EXPECT_FALSE(isOpen("dungeon"));
}

}  // namespace
