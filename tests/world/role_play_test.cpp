// The player's own figure in the practice game: touched, sent on its way, left to fight.
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/myutil/commands.h"
#include "app/scenes/UISceneGame.h"
#include "client_test.h"
#include "engine/input.h"
#include "native/world/avatars.h"
#include "on_the_map.h"

using namespace Const;

namespace {

// The practice server answers here, so a test gives an order as a player would, by a tap, the
// joystick or a task's link, and then waits for what comes of it.
class RolePlay : public ClientTest {
protected:
    void SetUp() override {
        enterGame();
        serve();
        // Hidden, these panels cannot lie between a tap and the map under it.
        for (const char* part : {"miniskill", "minicenter", "minitask", "minitop", "miniself"}) LayerManager::setPanelVisible(part, false);
    }
    // The map is awaited before the tile, because the tile alone proves little: the travel over
    // two maps below has 12, 24 as its goal on both.
    static void arriveAt(const std::string& map, Tile at) {
        Player::until(map, [&] { return net().mCurMapId == map; }, 60);
        Player::until("the tile", [&] { return playerTile() == at; }, 60);
    }
    // A moment passes first, so that the place of the tile is worked out with the view where it
    // now stands.
    static void tapTile(Tile at) {
        step(0.1);
        Input::tap(NetCC::view().toWorld(NetCC::getMap()->logicPosToPixesPos(at)));
    }
};

}  // namespace

TEST_F(RolePlay, ATapOnHimselfDoesNotEndTheAutomaticFight) {
    server.run(R"([["go", "m30203"]])");
    Player::until("the wilds", [] { return net().mCurMapId == "m30203"; });
    step(1);
    MainRole::startAutoFight();
    tapTile(playerTile());
    EXPECT_TRUE(MainRole::_autoFight);
    tapTile({playerTile().x + 4, playerTile().y});
    EXPECT_FALSE(MainRole::_autoFight);
}

TEST_F(RolePlay, TouchesWalkSelectPickUpAndTalk) {
    tapTile({41, 49});
    arriveAt("m10101", {41, 49});
    step(1);
    EXPECT_EQ(server.state()["player"]["currentX"], 41);           // the server has followed

    Player::tapSomeone("Mo1010101_1");
    step(1);
    EXPECT_EQ(MainRole::_aimGhostID, "Mo1010101_1");
    EXPECT_EQ(playerTile(), (Tile{41, 49}));             // a selection alone moves nobody

    // Counted beforehand, because the test is about the two that this drop adds and not about what
    // the bag holds already.
    int before = net().getItemCountById({}, "I2100001");
    Player::tapSomeone("drop-1");
    Player::until("the drop in the bag", [&] { return net().getItemCountById({}, "I2100001") == before + 2; });
    EXPECT_FALSE(NetCC::getGhostByID("drop-1"));
    EXPECT_EQ(MainRole::_aimGhostID, "Mo1010101_1");               // still
    // Picking up must leave the selection alone, both the noted id and the mark on the monster's
    // figure.
    EXPECT_TRUE(CCGhostManager::getPixesAvatarByID("Mo1010101_1").getSprite().has("selected"));

    // Makes sure that no such message is waiting yet; otherwise the wait after the tap could end
    // with an old one.
    EXPECT_NOT_SENT(C_22_IdMsg);
    Player::tapSomeone("N1010101");
    Player::until("the talk", [&] { return bool(takeSent(C_22_IdMsg)); });
}

TEST_F(RolePlay, TheJoystickLeads) {
    UISceneGame::findingTouchStart({150, 150});
    UISceneGame::findingTouchDir(DIR_DOWN);
    step(1);
    // The second after the finger is lifted lets a step under way come to its end. The tile noted
    // then must still be his a second later, and the server must have the same row.
    UISceneGame::findingTouchEnd();
    step(1);
    Tile at = playerTile();
    EXPECT_EQ(at.x, 40);
    EXPECT_GT(at.y, 47);
    step(1);
    EXPECT_EQ(playerTile(), at);
    EXPECT_EQ(server.state()["player"]["currentY"], at.y);
}

TEST_F(RolePlay, FightsAndPicksUpByItself) {
    // This call is a switch: here it starts the fight, and the same call below ends it.
    MainRole::startCancelAutoFight();
    Player::until("a rabbit dead", [this] { return !server.state()["sight"]["wakes"].empty(); }, 60);
    Player::until("an empty ground", [] { return NetCC::getNearGhost(GHOST_ITEM).empty(); });
    MainRole::startCancelAutoFight();
    EXPECT_FALSE(MainRole::_autoFight);

    MyUtil::clickTaskAction(List{"monster", "Mo3020301"});         // on the next map: goes there, then strikes the nearest of its kind
    // An aim of the right kind shows merely that he has chosen one, so its health must have
    // dropped below 400 as well.
    auto wolfIsHurt = [] {
        Value aim = MainRole::getAimGhost();
        return CCNetGhost(aim).NetAttr(net_template_id) == "Mo3020301" && CCNetGhost(aim).NetAttr(net_hp).num() < 400;
    };
    Player::until("a wolf struck", wolfIsHurt, 120);
}

TEST_F(RolePlay, TravelsOverTwoMapsOnFoot) {
    server.run(R"([["set", "net_level", 15]])");   // the second asks for it
    // Listening begins before the order is given, or the first events of the travel would be
    // missed.
    listen(EVENT_GUAJI_XUNLU);
    MyUtil::clickTaskAction(List{"goto", "m30204", 12, 24});
    arriveAt("m30203", {12, 24});
    EXPECT_FALSE(MainRole::_autoFight);            // this map would start it, but not in the middle of a travel
    arriveAt("m30204", {12, 24});
    step(0.5);
    std::string told;
    // Joins the kinds of the events in the order in which they came, with a blank after each, so
    // that a missing, doubled or misplaced one shows in the text. The stops of the fight are left
    // out.
    for (const Value& event : events)
        if (Value what = event["params"]["mType"]; what != "stopAutoFight") told += what.str() + " ";
    EXPECT_EQ(told, "autoMoveEnd autoMove crossMove crossMove autoMoveEnd ");
}

TEST_F(RolePlay, FightsOnTheMapOfItsTaskAndNotOnOneOnTheWay) {
    server.run(R"([["set", "net_level", 15]])");
    // This order names a map and no tile. The way leads over m30203, which starts the fight by
    // itself; he must get past it and fight at the goal.
    MyUtil::clickTaskAction(List{"gomap", "m30204"});
    Player::until("the task's map", [] { return net().mCurMapId == "m30204"; }, 60);
    step(0.5);
    EXPECT_TRUE(MainRole::_autoFight);
}

TEST_F(RolePlay, FliesWhereNoWayLeadsAndWalksOn) {
    // With canFlyIn set to 0 the same order ends in a tip, as role_rules_test.cpp shows. Here he
    // must reach the very tile.
    MyUtil::clickTaskAction(List{"goto", "m30202", 18, 22});
    arriveAt("m30202", {18, 22});
}
