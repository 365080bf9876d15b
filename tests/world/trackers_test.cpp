/*
 * Drives the map and area handling of MapControl by dispatching its events directly and checks
 * which tracker panels open, stay or close. The fixture replaces the two task-group callbacks of
 * the minitask panel with ones that append to a string, so a test reads from it how often and in
 * what order the task list was given away and brought back. One test follows a timed exit request
 * instead, which is started by picks and dropped by a change of map.
 */
#include "all_systems.h"
#include "app/control/MapControl.h"
#include "app/manager/config/GameConfigManager.h"
#include "client_test.h"

namespace {

class Trackers : public NetTest {
protected:
    Trackers() {
        GameConfigManager::loadMapCfgs();
        GameConfigManager::gameTower.loadOnce();
        LayerManager::open("minitask");
        Value tasks = LayerManager::getPanelByName("minitask")->var;
        // The caller passes a function that waits for the outcome; calling it at once with true
        // lets the opening of a tracker go on within the same event.
        tasks.set("hideTaskGroup", [this](const Value& band) {
            tab += "-";
            band(true);
        });
        tasks.set("showTaskGroup", [this] { tab += "+"; });
        MapControl::initEvent();
        // Whatever the setup above put into the string must not count in a test.
        tab.clear();
    }
    ~Trackers() override { MapControl::dispose(); }
    void enter(const char* map) {
        net().mCurMapId = map;
        net().dispatchEvent(EVENT_MAP_ENTER);
    }
    void area(const char* activity, int type) { net().dispatchEvent(EVENT_ACTIVE_AREA_CHANGE, {{"pars", List{activity}}, {"type", type}}); }

    TestScreen screen{"minitask", "Panel_jielingtab", "Panel_thief", "Panel_towertab"};
    std::string tab;                               // of the task list: - given away, + back
};

}  // namespace

TEST_F(Trackers, OpenWithTheirMapsAndAreas) {
    NEEDS_ALL_SYSTEMS();
    enter("m81701");
    Panel* first = LayerManager::getPanelByName("Panel_jielingtab");
    ASSERT_TRUE(first);
    enter("m81702");
    // The same pointer proves that the panel was kept, where a check for an open panel would also
    // pass after closing and reopening it.
    EXPECT_EQ(LayerManager::getPanelByName("Panel_jielingtab"), first) << "the next floor has the same tracker";
    enter("m82102");
    EXPECT_FALSE(LayerManager::isPanelOpened("Panel_jielingtab"));
    EXPECT_EQ(LayerManager::getPanelByName("Panel_towertab")->var["args"]["floor"], 2);
    // One minus for each of the three maps entered, and no plus when one tracker gave way to the
    // other. The exchange empties the string, so the next check counts from there.
    EXPECT_EQ(std::exchange(tab, ""), "---");

    area("hd001", 1);
    EXPECT_TRUE(MapControl::isActiviOpend());
    enter("m1");
    EXPECT_EQ(std::exchange(tab, ""), "-") << "the hunt keeps the tab";
    area("hd001", 0);
    EXPECT_FALSE(MapControl::isActiviOpend());
}

TEST_F(ClientTest, EveryFloorThatIsLeftByTheMapStripOffersThat) {
    NEEDS_ALL_SYSTEMS();
    enterAsVeteran();
    for (const char* map : {"m82011", "m82012", "m82011", "m85101", "m85102"}) {
        server.run(R"([["go", "%s"]])", {map});
        step(1);
        EXPECT_TRUE(shown("btn_out")) << map;
    }
}

TEST_F(Trackers, TheVaultIsLeftAfterTheLastPick) {
    enter("m81005");
    net().dispatchEvent(EVENT_PICK_FINISH);
    // The second pick comes 3 seconds after the first and starts the wait anew: 4.9 seconds later,
    // 7.9 after the first pick, nothing is sent, and at 5.1 the request goes out.
    pass(3);
    net().dispatchEvent(EVENT_PICK_FINISH);
    pass(4.9);
    EXPECT_NOT_SENT(C_161_IdMsg);
    pass(0.2);
    EXPECT_SENT(C_161_IdMsg, {{"strValue", "m81005"}});

    net().dispatchEvent(EVENT_PICK_FINISH);
    // Leaving has to cancel the running wait; 6 seconds would be enough for it to fire in the
    // vault entered afterwards.
    for (const char* map : {"m81701", "m81005"}) enter(map);
    pass(6);
    EXPECT_NOT_SENT(C_161_IdMsg) << "who has left by himself is not sent out of the next vault";
}

TEST_F(Trackers, ComeBackWhenTheirMapIsLeftAndEnteredInOneFrame) {
    NEEDS_ALL_SYSTEMS();
    scene::root().add(LayerManager::getLayerByName("center_layer").layer.parent());
    // No frame runs between the three entries, so the closing and the reopening of the panel meet
    // before any view work is done.
    for (const char* map : {"m81701", "m1", "m81701"}) enter(map);
    for (int frame = 0; frame < 3; ++frame) {
        pass(0.1);
        View::frame(false);
    }
    EXPECT_TRUE(LayerManager::isPanelOpened("Panel_jielingtab"));
}
