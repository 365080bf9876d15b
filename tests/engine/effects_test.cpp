/*
 * Attaches animated effects to a scene node and moves time on frame by frame until they end. The
 * first test supplies the frame table and then the picture, to see that an effect starts only when
 * both are there. Both tests count ends through the same options, which ask for two loops.
 */
#include "engine/effects.h"

#include "engine/textures.h"
#include "scene_fixture.h"
#include "user_folder.h"

class EffectsTest : public SceneTest {
protected:
    Effects::Options once() { return {.loops = 2, .ended = [this] { ++ended; }}; }
    UserFolder folder;
    Node node = root.add(Node::create());
    int ended = 0;
};

TEST_F(EffectsTest, AnEffectPlaysItsLoopsAndEnds) {
    Files::addSearchPath(Files::writablePath(), Files::At::front);
    EXPECT_FALSE(Effects::play(node, Effects::Effect, 470022, once()));
    EXPECT_FALSE(Effects::playing(node));
    // Each row is one frame, and 0.1 seconds is the time of one frame, not of the whole loop.
    Files::write("effect/470022.json", R"({"seconds": 0.1, "frames": [[0, 0, 8, 8, -4, -4, 0], [8, 0, 8, 8, -4, -4, 2]]})");
    EXPECT_FALSE(Effects::play(node, Effects::Effect, 470022, once()));        // its picture is still on its way
    // A plain RGB picture of 16 by 8 under a png name, so the content has to decide how it is
    // read.
    const char picture[] = "P6 16 8 255\n";
    Files::write("effect/470022.png", picture + std::string(16 * 8 * 3, '\x7f'));
    ASSERT_TRUE(Effects::play(node, Effects::Effect, 470022, once()));
    EXPECT_EQ(Effects::getFrameData(Effects::Effect, 470022)->value(0, 1, 6), 2);
    // Two frames of 0.1 seconds in two loops last 0.4 seconds: at 0.3 it still plays, at 0.5 it
    // has ended and left the node without children.
    frames(3, 0.1);
    EXPECT_EQ(ended, 0);
    frames(2, 0.1);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(node.childCount(), 0u);
    EXPECT_EQ(folder.errors(), 0);
}

TEST_F(EffectsTest, AStandInEndsToo) {
    Effects::playStandIn(node, once());
    Effects::playStandIn(node, once());            // takes the place of the first, whose end is not told
    frames(20, 0.1);
    EXPECT_EQ(ended, 1);
    // Without options it goes on: two seconds later it still plays.
    Effects::playStandIn(node);
    frames(20, 0.1);
    EXPECT_TRUE(Effects::playing(node));
}
