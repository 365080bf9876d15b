/*
 * Checks actions and timers frame by frame on a bare node. A test starts them, lets a number of
 * frames pass and then reads the node or the log that the callbacks write. Starting an action
 * changes nothing yet: the first frame begins it, and its duration counts from there, so half a
 * second takes 30 more frames.
 */
#include "engine/actions.h"

#include "scene_fixture.h"

using namespace act;

class ActionTest : public SceneTest {
protected:
    Action note(const char* what) {
        return call([this, what] { log += what; });
    }
    Node node = root.add(Node::create());
    std::string log;
};

TEST_F(ActionTest, InstantStepsRunWithTheirNeighboursOneFrameAfterTheStart) {
    node.run(sequence({note("a"), moveBy(0.5, {30, 0}), note("b"), note("c"), delay(0.5), note("d")}));
    EXPECT_EQ(log, "");
    frames(1);
    EXPECT_EQ(log, "a");
    EXPECT_EQ(node.x(), 0);
    // After 29 of 30 frames the move is not over; the next frame ends it and runs both b and c.
    frames(29);
    EXPECT_EQ(log, "a");
    frames(1);
    EXPECT_EQ(log, "abc");
    EXPECT_EQ(node.x(), 30);
    frames(1, 7);                                  // a long frame ends what is left, once
    EXPECT_EQ(log, "abcd");
}

TEST_F(ActionTest, AStepMayStopItselfOrRemoveItsNode) {
    node.run(sequence({note("a"), call([this] { node.stopAllActions(); }), note("never")}));
    // Started second, so the first action has stopped it before its turn in the same frame.
    node.run(forever(note("never")));
    frames(3);
    EXPECT_EQ(log, "a");
    node.run(together({sequence({removeSelf(), note("never")}), note("never")}));
    frames(3);
    EXPECT_EQ(log, "a");
    EXPECT_FALSE(node);
}

TEST_F(ActionTest, RepeatingSomethingInstantEndsEachFrame) {
    int calls = 0;
    node.run(forever(sequence({call([&] { ++calls; }), place({1, 1})})));
    node.run(repeat(call([&] { calls += 100; }), 3));
    frames(5);
    // Five frames give 5 calls, and three repeats, one a frame, give 300.
    EXPECT_EQ(calls, 305);
    node.stopAllActions();
    node.run(forever(sequence({delay(0.1), call([&] { ++calls; })})));
    calls = 0;
    frames(1);
    frames(60);
    EXPECT_EQ(calls, 10);
}

TEST_F(ActionTest, MovesAddUpAndEasedOnesEndExactly) {
    node.run(moveBy(1, {100, 0}));
    node.run(backOut(moveBy(1, {0, 50})));
    node.run(elasticIn(scaleTo(1, 2)));
    node.run(jumpBy(1, {10, 0}, 40, 2));
    frames(1);
    frames(15);
    EXPECT_GT(node.y(), 50);                       // past its aim, and in the air
    frames(45);
    // The jump and the overshoot cancel out at the end: x is 100 + 10, y is 50 + 0.
    EXPECT_EQ(node.position(), (Vec2{110, 50}));
    EXPECT_EQ(node.scale(), (Vec2{2, 2}));
    node.run(reversed(moveBy(0.5, {10, 0})));
    frames(1);
    // A reversed move first leaps to its end, 110 + 10, and then goes back.
    EXPECT_EQ(node.x(), 120);
    frames(30);
    EXPECT_EQ(node.x(), 110);
}

TEST_F(ActionTest, TimersTellTheTrueTimeAndBeginInTheNextFrame) {
    std::vector<double> elapsed;
    node.every(0.1, [&](double seconds) { elapsed.push_back(seconds); });
    node.after(0, [&] { node.after(0, [&] { log += "later"; }); });
    frames(1, 0.06);
    EXPECT_EQ(log, "");
    frames(4, 0.06);
    EXPECT_EQ(log, "later");
    ASSERT_EQ(elapsed.size(), 3u);                 // at 0.12, 0.24 and 0.3
    EXPECT_NEAR(elapsed[1], 0.12, 1e-9);
    // Calls are due at 0.1, 0.2 and 0.3 whatever the delay of the last one, so only 0.06 s lie
    // between the second and the third.
    EXPECT_NEAR(elapsed[2], 0.06, 1e-9);
}
