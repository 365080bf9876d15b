// The map window: walking by a tap, markers, and what closes it.
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "engine/input.h"
#include "engine/textures.h"
#include "on_the_map.h"
#include "world/in_world.h"

using namespace Const;

namespace {

// Shares the map picture between the helpers: pointOf, tapTile and dots read it, so a test has to
// set it first, through openOn or by opening the panel itself.
class Minimap : public InWorld {
protected:
    // The config tables are static and outlive a test. Rows that a test put in are dropped here
    // and the monsters loaded again, or the next test would find them.
    void TearDown() override {
        GameConfigManager::gameMonsters.drop();
        GameConfigManager::gameCollects.drop();
        GameConfigManager::loadMonstersCfg();
    }
    // Puts the player on tile (40,46) of the map before the panel opens. The tests below count on
    // that start, as when they expect the marker to have passed column 41.
    void openOn(const char* mapId) {
        push(S_158_SwitchMapResp, {{"mapId", mapId}, {"x", 40}, {"y", 46}});
        step(1);
        sent.clear();                              // the map's tracker may ask the same as the minimap
        picture = open("Panel_minimap").widget.get("img_map");
        step(0.5);
    }
    // Scales a tile position to the picture and turns y round, because tiles count downwards from
    // the top while nodes count upwards from the bottom. On a picture 300 high over a map of 100
    // rows, row 25 lies at 300 - 75 = 225.
    Vec2 pointOf(float x, float y) const {
        const WorldMap& map = *NetCC::getMap();
        return {x * picture.width() / static_cast<float>(map.LogicWidth()),
                picture.height() - y * picture.height() / static_cast<float>(map.LogicHeight())};
    }
    // Aims at the middle of the tile, so that rounding on the way back from picture to tile cannot
    // end in a neighbour.
    void tapTile(Vec2 tile) const { Input::tap(picture.toWorld(pointOf(tile.x + 0.5f, tile.y + 0.5f))); }
    // The path has no name to look it up by; its dots are told from the other markers by their
    // pure green.
    int dots() const { return static_cast<int>(std::ranges::count(picture.children(), Color{0, 255, 0}, &Node::color)); }

    Node picture;
};

}  // namespace

TEST_F(Minimap, ATapOnAFarPlaceShowsThePathUntilItIsWalked) {
    openOn("m10101");
    tapTile({70, 32});
    step(0.2);
    int atFirst = dots();
    // The goal is 30 columns from the start at column 40, which explains a path of more than 25
    // dots.
    EXPECT_GT(atFirst, 25);
    step(2);
    EXPECT_LT(dots(), atFirst);
    EXPECT_GT(picture.get("img_player").x(), pointOf(41, 46).x);

    tapTile({60, 32});                             // another goal, if only in x
    step(0.2);
    // The new goal lies 10 columns nearer in the same row. A path that was kept because the row
    // had not changed would fail here.
    EXPECT_LT(dots(), atFirst - 10);
    Player::until("the goal", [] { return playerTile() == Tile{60, 32}; });
    step(1);
    EXPECT_EQ(dots(), 0);
    EXPECT_EQ(picture.get("img_player").position(), pointOf(60, 32));
    EXPECT_EQ(textOf("txt_mappos"), "中州城(60,32)");

    // This step is started without the map window, and the player's marker has to follow it all
    // the same.
    MainRole::getMainRole().autoMoveOneStep(61, 32);           // as towards an enemy
    step(1.5);
    EXPECT_EQ(picture.get("img_player").position(), pointOf(61, 32));
}

TEST_F(Minimap, AnNpcIsWalkedToOnceInARow) {
    openOn("m10101");
    tap("N1010105");
    EXPECT_EQ(MainRole::_taskTarget[2], "N1010105");
    tapTile({20, 29});
    // The second tap on the same NPC is ignored even after a walk elsewhere, so the goal stays at
    // column 20. The tap on another NPC below ends the row, and the first can be chosen again.
    tap("N1010105");
    EXPECT_EQ(MainRole::_autoMoveX, 20);
    tap("N1010119");
    tap("N1010105");
    EXPECT_EQ(MainRole::_taskTarget[2], "N1010105");
}

TEST_F(Minimap, OnlyItsOwnRandomTeleportLeavesItOpen) {
    push(S_308_ItemChangeResp,
         {{"addList", List{Record{{"id", "I2206001"}, {"realId", "r"}, {"count", 2}, {"currentIndexX", 1}, {"currentIndexY", 0}}}}});
    openOn("m30203");
    EXPECT_EQ(textOf("btn_suiji"), "随机卷(2)");
    tap("btn_suiji");
    // Arriving on the same map right after the tap on the button keeps the window and moves the
    // marker. The next arrival has no tap before it and closes the window, so one tap excuses one
    // arrival.
    push(S_158_SwitchMapResp, {{"mapId", "m30203"}, {"x", 20}, {"y", 10}});
    ASSERT_TRUE(isOpen("Panel_minimap"));
    EXPECT_EQ(picture.get("img_player").position(), pointOf(20, 10));
    push(S_158_SwitchMapResp, {{"mapId", "m30203"}, {"x", 22}, {"y", 10}});
    EXPECT_FALSE(isOpen("Panel_minimap"));

    openOn("m30203");
    tap("btn_suiji");                              // and the server refuses
    // The tap is still waiting for its teleport when the player arrives on a different map. That
    // must not count as the awaited one, or the window would stay open with the wrong picture.
    push(S_158_SwitchMapResp, {{"mapId", "m30204"}, {"x", 20}, {"y", 20}});
    EXPECT_FALSE(isOpen("Panel_minimap"));
}

TEST_F(Minimap, TeammatesAreAskedForOnceAndShown) {
    openOn("m10101");
    EXPECT_SENT(C_568_NULL, {});
    // The reply lists the player too, under the own id. That row gets no marker, so two rows give
    // one mate.
    const List mates{
        Record{{"strValue", net().mId}, {"intValue", 1}, {"intValue2", 1}},
        Record{{"strValue", "p"}, {"intValue", 10}, {"intValue2", 30}},
    };
    push(S_568_TeammatePlaceResp, {{"list", mates}});
    EXPECT_EQ(picture.get("mate").position(), pointOf(10, 30));
    EXPECT_FALSE(shown("mate", 2));
}

TEST_F(Minimap, FallenBossesAreGreyAndUnnamedOnesGo) {
    // The maps differ in the request they send and in how a reply marks a boss as fallen: an
    // intValue of 0, or a strValue2 other than "-1" such as "60". The two flags say whether the
    // marker and the label of a boss that the reply leaves out stay visible.
    struct Case { const char* map; int request; Value up, down; bool markerStays, labelStays; };
    const Case cases[]{
        {"m83004", C_190_NULL, {{"intValue", 1}}, {{"intValue", 0}}, false, false},
        {"m82011", C_2232_NULL, {{"strValue2", "-1"}}, {{"strValue2", "60"}}, true, true},
        {"m85102", C_3245_NULL, {{"strValue2", "-1"}}, {{"strValue2", "60"}}, false, true},
    };
    for (const Case& one : cases) {
        Record rows;
        // Three bosses share one point of the map; "other" is the one that the reply will not
        // name.
        for (std::string id : {"up", "down", "other"})
            rows.set(id, {{"id", id}, {"name", id}, {"quality", 3}, {"mapId", one.map}, {"referPoints", List{Record{{"x", 5}, {"y", 5}}}}});
        GameConfigManager::gameMonsters.setRows(rows);
        GameConfigManager::gameMaps.all().set(std::string(one.map), {{"id", one.map}, {"name", "x"}, {"resId", "valley"}});
        openOn(one.map);
        EXPECT_SENT(one.request, {});
        one.up.set("strValue", "up");
        one.down.set("strValue", "down");
        reply(0, {{"list", List{one.up, one.down}}});
        EXPECT_FALSE(picture.get("up").gray());
        EXPECT_TRUE(picture.get("down").gray());
        EXPECT_EQ(picture.get("other").visible(), one.markerStays) << one.map;
        EXPECT_EQ(picture.get("txt_other").visible(), one.labelStays) << one.map;
    }
    // The loop wrote its own rows into the static map table, and TearDown does not restore that
    // one.
    GameConfigManager::gameMaps.load();
}

TEST_F(Minimap, AMapWithoutAPictureCanStillBeWalked) {
    // Without the texture the picture has no size of its own to rely on, yet taps must still be
    // turned into tiles.
    Textures::remove("minimap/steppe.jpg");
    picture = open("Panel_minimap").widget.get("img_map");
    step(0.5);
    tapTile({30, 25});
    EXPECT_EQ((Tile{MainRole::_autoMoveX, MainRole::_autoMoveY}), (Tile{30, 25}));
}

TEST_F(ClientTest, TheMapOpensFromTheStripAndItsGateLeadsToTheNextMap) {
    enterAsVeteran();
    press("box_touch");
    // The tap sets the player walking to the gate, and passing it changes the map, which in turn
    // closes the window.
    tap("gate_1010101");
    Player::until("the valley", [] { return net().mCurMapId == "m30203"; }, 60);
    EXPECT_FALSE(isOpen("Panel_minimap"));
}

TEST_F(ClientTest, ThePracticeGameTellsTheMinimapOfMatesAndBosses) {
    enterAsVeteran();
    net().sendGMessage("gmteam");
    step();
    open("Panel_minimap");
    EXPECT_TRUE(shown("mate"));

    for (auto [map, boss] : {std::pair{"m87002", "Mb87002001"}, {"m85101", "Mb85101001"}}) {
        net().enterMap(map);
        step(1);
        open("Panel_minimap");
        EXPECT_TRUE(shown(boss)) << map;
    }
}
