// The spirit pet that fetches drops.
#include "app/control/main_role/MainRole.h"
#include "world/in_world.h"

using namespace Const;

namespace {

// The role stands still after the setup, so a change of distance comes from the pet unless a test
// moves the role.
class PickupPet : public InWorld {
protected:
    void SetUp() override {
        enter({});
        MainRole::stopMoveAndFight();
        push(
            S_1188_EyePet,
            {{"id", "pet"}, {"chrId", net().mId}, {"status", HERO_ATTACK}, {"time", "9000000"}, {"auto1", 1}, {"currentX", 5}, {"currentY", 5}});
    }
    // An empty owner leaves the drop to the player; another name makes it foreign.
    void drop(const char* id, const char* itemId, Tile at, const std::string& owner = "") {
        push(S_301_DropItemResp,
             {{"mapId", "m30204"},
              {"result", 1},
              {"list", List{Record{{"id", id}, {"chrId", itemId}, {"x", at.x}, {"y", at.y}, {"result", 1}, {"playerId", owner}}}}});
    }
    // Gives the ids in the order of the requests, each followed by a space. Only the first id of a
    // request is read.
    std::string fetched() {                        // in the next seconds
        step(10);
        std::string ids;
        while (Value request = takeSent(C_346_BatchPickItemReq)) ids += request["list"][1].str() + " ";
        return ids;
    }
    static int apart() {
        return distance({valueOf("pet", net_x).i(), valueOf("pet", net_y).i()}, {MainRole::getAttr(net_x).i(), MainRole::getAttr(net_y).i()});
    }
};

}  // namespace

TEST_F(PickupPet, FetchesTheOwnDropsNearestFirstAndComesBack) {
    EXPECT_EQ(apart(), 1);
    // The farther drop is laid down first, so the order of arrival cannot be mistaken for the
    // order of distance. The foreign one is not fetched, although it lies close by.
    drop("far", "I2100001", {27, 20});
    drop("near", "I2100001", {23, 20});
    drop("foreign", "I2100001", {21, 21}, "somebody");
    EXPECT_EQ(fetched(), "near far ");
    EXPECT_LE(apart(), 2);
}

TEST_F(PickupPet, TurnsToTheNextDropWhenItsOwnIsTaken) {
    drop("taken", "I2100001", {26, 20});
    drop("left", "I2100001", {20, 30});
    // Gives the pet time to set out for the first drop, before the server tells that it is gone.
    step(0.3);
    push(S_306_IntStrMsg, {{"strValue", "taken"}});
    EXPECT_EQ(fetched(), "left ");
}

TEST_F(PickupPet, WithAFullBagFetchesOnlyWhatTakesNoRoom) {
    List items;
    // The free slots are counted anew in each round, which is sound as the items reach the bag
    // only after the loop.
    for (int slot = 0; slot < net().getLeftBagNum(); ++slot)
        items.push({{"id", "I2100001"}, {"realId", numberText(slot)}, {"count", 1}, {"currentIndexX", 1}, {"currentIndexY", slot}});
    push(S_308_ItemChangeResp, {{"addList", items}});
    drop("drug", "I2100001", {22, 20});
    drop("coins", "I3100002", {25, 20});
    EXPECT_EQ(fetched(), "coins ");
}

TEST_F(PickupPet, FollowsTheMainRole) {
    MainRole::startAutoMoveToMap({.mapId = "m30204", .x = 40, .y = 20, .flag = move_to_pos});
    step(12);
    EXPECT_EQ(MainRole::getAttr(net_x), 40);
    EXPECT_LE(apart(), 2);

    // The pet's tile is noted before the role walks there. The role has to arrive on exactly that
    // tile, so a distance above zero means that the pet has left it.
    const int petX = valueOf("pet", net_x).i(), petY = valueOf("pet", net_y).i();
    MainRole::startAutoMoveToMap({.mapId = "m30204", .x = petX, .y = petY, .flag = move_to_pos});
    step(3);
    EXPECT_EQ(MainRole::getAttr(net_x), petX);
    EXPECT_GT(apart(), 0) << "it makes way";
}
