// What touches beside the controls become.
#include "combat/in_fight.h"
#include "engine/input.h"
#include "on_the_map.h"

using namespace Const;

namespace {

// Sends raw touches to the lower part of the screen and checks whether they become a walk, a cast
// or a touch of the map. push() starts a drag and leaves the finger down, so the test must send
// the end itself before expectStop() can hold. Touches without a third argument belong to the
// first finger, those with 1 to the second.
class Joystick : public InFight {
protected:
    static constexpr Vec2 kInArea{420, 300}, kOnMap{700, 440};

    static void push(Vec2 from, Vec2 way) {
        step(0.1);
        Input::touch(Touch::Began, from);
        for (float share : {0.5f, 1.f}) Input::touch(Touch::Moved, from + way * share);
    }
    static void expectStop() {
        // The first second lets a step already begun come to its end; only then must the tile stay
        // the same.
        step(1);
        Tile stop = playerTile();
        step(1);
        EXPECT_EQ(playerTile(), stop);
        EXPECT_FALSE(MainRole::_rockCliecked);
    }
};

class PcJoystick : public Joystick {
protected:
    void SetUp() override {
        // The PC client has to be running before the base set-up enters the fight.
        startClient("windows1");
        Joystick::SetUp();
    }
};

TEST_F(Joystick, ADragWalksInItsDirectionUntilItEnds) {
    // Each direction covers 45 degrees, so the border beside the right lies at 22.5. A drag of 60,
    // 26 is at 23.4 and goes diagonally, one of 60, -24 is at 21.8 and stays straight.
    const std::pair<Vec2, int> ways[] = {
        {{200, 0}, DIR_RIGHT},    {{0, 60}, DIR_UP},      {{-60, 0}, DIR_LEFT},        {{0, -60}, DIR_DOWN},
        {{60, 26}, DIR_UP_RIGHT}, {{60, -24}, DIR_RIGHT}, {{-50, -50}, DIR_DOWN_LEFT}, {{-60, 26}, DIR_UP_LEFT}};
    listen(EVENT_MAP_TOUCHED);
    for (auto [way, direction] : ways) {
        push(kInArea, way);
        Vec2 off = shown("btn_rocker").worldBox().centre() - kInArea;
        // The knob keeps within about 101 of the touch, even for the drag of 200.
        EXPECT_LE(std::hypot(off.x, off.y), 101.1f);
        step(0.3);
        EXPECT_EQ(MainRole::getDir(), direction);
        Input::touch(Touch::Ended, kInArea + way);
        expectStop();
    }
    EXPECT_EQ(eventNames(), "");
}

TEST_F(Joystick, ASecondFingerCastsWhileTheFirstWalks) {
    learn({kRage});
    net().quickBarList.set(0, {{"index", 0}, {"type", 2}, {"id", kRage}});
    net().dispatchEvent(EVENT_QUICK_CHANGE);
    push(kInArea, {80, 0});
    step(0.2);
    Vec2 slot = shown("image1").worldBox().centre();
    Input::touch(Touch::Began, slot, 1);
    Input::touch(Touch::Ended, slot, 1);
    step(1);
    EXPECT_EQ(casts(), Casts{kRage});

    listen(EVENT_MAP_TOUCHED);
    // While the first finger steers, the second one on the open map must not give a walking order.
    Input::touch(Touch::Began, kOnMap, 1);
    Input::touch(Touch::Ended, kOnMap, 1);
    EXPECT_EQ(eventNames(), "");
    Tile before = playerTile();
    // The second finger's end must not have ended the walk; the first one still steers.
    Input::touch(Touch::Moved, kInArea + Vec2{90, 0});
    step(1.5);
    EXPECT_GT(playerTile().x, before.x);
}

TEST_F(Joystick, ATapIsATouchOfTheMapButNotTwiceAtOnce) {
    step();
    listen(EVENT_MAP_TOUCHED);
    Input::tap(kOnMap);
    // No frame passes between the two taps, so the second is dropped.
    Input::tap(kOnMap);
    EXPECT_EQ(eventNames(), "EVENT_MAP_TOUCHED");
}

TEST_F(Joystick, ACharmTakesItOutOfTheHand) {
    Vec2 rest = shown("btn_rocker").position();
    push(kInArea, {80, 0});
    // The finger is still down; the next move must put the knob back instead of steering.
    MainRole::notControl = true;
    Input::touch(Touch::Moved, kInArea + Vec2{90, 0});
    EXPECT_EQ(shown("btn_rocker").position(), rest);
}

TEST_F(PcJoystick, AnUnseenDragEndsItsWalk) {
    push(kInArea, {80, 0});
    step(1);
    EXPECT_GT(playerTile().x, 20);
    EXPECT_FALSE(shown("btn_rocker"));
    // The release lies at the starting point, and without a visible knob it must still end the
    // walk.
    Input::touch(Touch::Ended, kInArea);
    expectStop();
}

}  // namespace
