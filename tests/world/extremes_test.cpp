// Numbers that no sound server sends: the world stays whole, and a frame can still be drawn.
#include "engine/view.h"
#include "in_world.h"
#include "native/world/map.h"

using namespace Const;

namespace {

// Feeds positions, looks and scales far outside their range into the world and checks that figures
// keep to the map and frames still get drawn. The numbers take the usual ways in: the change of
// map, figures coming into sight, a push back and values set on a ghost.
class Extremes : public InWorld {
protected:
    // Asks for the tile of the drawn figure and not for the value that was sent, since the sent
    // one stays out of range.
    static bool standsOnTheMap(const Avatar& figure) { return NetCC::getMap()->inside({figure.PAttr(avatar_x), figure.PAttr(avatar_y)}); }
};

}  // namespace

TEST_F(Extremes, TilesStayWithinTheMap) {
    // The two limits of int are there because adding a single tile to them, or multiplying them,
    // would overflow.
    for (int far : {100'000'000, -100'000'000, INT32_MAX, INT32_MIN}) {
        push(S_158_SwitchMapResp, {{"mapId", "m30204"}, {"x", far}, {"y", far}});
        step(0);
        seePlayer("p1", {{"currentX", far}, {"currentY", far}});
        seeMonster("m1", "Mo3020101", {{"currentX", far}, {"currentY", far}});
        // A push back names its target itself and does not pass through the messages above, so it
        // needs its own bounds.
        CCGhostManager::getPixesAvatarByID("p1").handleNotifyHitBack(far, far, STATE_RUN, 100);
        step(0.2);
        EXPECT_TRUE(standsOnTheMap(CCGhostManager::getMainAvatar())) << far;
        EXPECT_TRUE(standsOnTheMap(CCGhostManager::getPixesAvatarByID("p1"))) << far;
        EXPECT_TRUE(standsOnTheMap(CCGhostManager::getPixesAvatarByID("m1"))) << far;
    }
}

TEST_F(Extremes, AnyLookAndScaleCanBeDrawn) {
    seePlayer("p1");
    CCNetGhost player = NetCC::getGhostByID("p1");
    player.setNetValue(net_scale, 1'000'000);
    // 4294967296 is 2 to the power of 32, which no 32-bit integer holds. Each look is put on all
    // the parts, and a frame is drawn before the next.
    for (double look : {-1.0, -7.0, 4294967296.0, 21474837.0}) {
        for (int part : {net_cloth, net_weapon, net_wing, net_fabao, net_wing_effect}) player.setNetValue(part, look);
        View::frame();
    }
    EXPECT_LE(CCGhostManager::getPixesAvatarByID("p1").getSprite2().scale().x, 5);
}
