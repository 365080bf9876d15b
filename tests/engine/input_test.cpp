/*
 * Sends touches, keys and text into a small scene and reads from one log string who got them and
 * in what order. Buttons add their name to the log when clicked, touch handlers add the phase, and
 * tap clears the log before it presses and lifts. Expected strings are therefore whole histories,
 * and tests that call Input::touch or click directly add to what is already there.
 */
#include "engine/input.h"

#include "engine/scene/data.h"
#include "scene_fixture.h"

class InputTest : public SceneTest {
protected:
    Node box(Node parent, Rect area, const char* name) {
        Node node = parent.add(Node::create(name));
        node.setPosition(area.x, area.y).setSize({area.w, area.h});
        return node;
    }
    Node button(Node parent, Rect area, const char* name) {
        // The handler keeps the pointer, so the name has to outlive the node, as literals do.
        return box(parent, area, name).onClick([this, name] { log += name; });
    }
    std::string tap(Vec2 point) {
        log.clear();
        Input::tap(point);
        return log;
    }
    static const char* phase(const Touch& touch) {
        // In the order of the phases in Touch, whose value is the index.
        const char* names[] = {"began ", "moved ", "ended ", "cancelled "};
        return names[touch.phase];
    }
    std::string log;
};

TEST_F(InputTest, TheTopMostTouchableNodeUnderThePointGetsTheTap) {
    button(root, {0, 0, 300, 300}, "ground");
    Node window = box(root, {100, 100, 100, 100}, "window");
    button(window, {0, 0, 50, 50}, "inside");      // its parent takes no touches itself
    Node late = button(window, {150, 0, 50, 50}, "late");
    EXPECT_EQ(tap({110, 110}), "inside");
    EXPECT_EQ(tap({180, 180}), "ground");
    // The button stands at x 250 to 300, outside its parent, which ends at 200. It can be hit
    // there until the parent clips.
    EXPECT_EQ(tap({260, 110}), "late");
    window.setClip(true);
    EXPECT_EQ(tap({260, 110}), "ground");
    late.setPosition(0, 0).setSwallow(false);
    // Without swallowing, the tap goes on to the node below, and the upper one is told first.
    EXPECT_EQ(tap({110, 110}), "lateinside");
    late.setVisible(false);
    EXPECT_EQ(tap({110, 110}), "inside");
    late.click();                                  // code may press what the player can't
    // No tap came between, so the log still holds "inside" from the last one.
    EXPECT_EQ(log, "insidelate");
}

TEST_F(InputTest, ATouchBesideASmallButtonIsMeantForItUnlessItHitsAnother) {
    box(root, {0, 0, 300, 300}, "window").setTouchable(true);
    button(root, {100, 0, 40, 40}, "neighbour");
    // The button covers x 50 to 90 and y 0 to 40; with the slack it takes touches from 34 to 106
    // and up to 56.
    button(root, {50, 0, 40, 40}, "cross").data()->slack = 16;
    EXPECT_EQ(tap({70, 20}), "cross");
    EXPECT_EQ(tap({36, 54}), "cross");
    // This is within the slack, 12 right of the cross, but a direct hit on the neighbour counts
    // more, although the cross lies above it.
    EXPECT_EQ(tap({102, 20}), "neighbour");
    // 20 above the edge is more than 16, so the window takes the tap and logs nothing.
    EXPECT_EQ(tap({70, 60}), "");
}

TEST_F(InputTest, AFingerLiftedElsewhereClicksNothing) {
    Node node = button(root, {0, 0, 50, 50}, "click");
    node.onTouch([&](const Touch& touch) { log += phase(touch); });
    EXPECT_EQ(tap({10, 10}), "began ended click");
    log.clear();
    Input::touch(Touch::Began, {10, 10});
    Input::touch(Touch::Began, {40, 10}, 1);       // a second finger goes its own way
    // The node that took the start of a touch gets its moves even outside its area.
    Input::touch(Touch::Moved, {80, 10});
    Input::touch(Touch::Ended, {40, 10}, 1);
    Input::touch(Touch::Ended, {80, 10});
    // The second finger ends inside and clicks; the first ends outside and is cancelled.
    EXPECT_EQ(log, "began began moved ended clickcancelled ");
}

TEST_F(InputTest, ScreenWideListenersSeeWhatNothingAboveThemSwallowed) {
    auto listen = [&](Node node, std::string name, bool claims, bool swallow) {
        auto onBegan = [=, this](const Touch&) {
            log += name;
            return claims;
        };
        Input::listen(node, {.began = onBegan, .ended = [=, this](const Touch&) { log += name + "'"; }, .swallow = swallow});
    };
    Node low = root.add(Node::create()), high = root.add(Node::create());
    listen(low, "low", true, false);
    listen(high, "high", true, false);
    // It returns false for the start of the touch, so the lower listener still hears it and its
    // own end handler is not called.
    listen(high, "deaf", false, true);             // swallows only what it claims
    high.setVisible(false);
    // An invisible node listens all the same; higher nodes come first, and listeners of one node
    // in the order they were added.
    EXPECT_EQ(tap({5, 5}), "highdeaflowhigh'low'");
    Node between = button(root, {0, 0, 50, 50}, "button");
    high.setZ(1);
    // Raised above the button, the listener hears the touch first. The button then swallows it, so
    // the low listener gets nothing.
    EXPECT_EQ(tap({5, 5}), "highdeafhigh'button");
    high.remove();
    between.setSwallow(false);
    // The button is above the low listener but logs only its click, so "low" from the start of the
    // touch comes first.
    EXPECT_EQ(tap({5, 5}), "lowbuttonlow'");
}

struct DragData : NodeData {                       // as lists do
    // Asked while a child holds the touch: more than 10 points up or down from the start takes it
    // away.
    bool takeOver(const Touch& touch) override { return std::abs(touch.point.y - touch.start.y) > 10; }
    void touched(const Touch& touch) override {
        moved = touch.point;
        ++touches;
    }
    Vec2 moved;
    int touches = 0;
};

TEST_F(InputTest, AScrollingParentTakesTheDragFromItsChild) {
    Node list = root.add(scene::adopt(std::make_unique<DragData>()));
    list.setSize({100, 300}).setTouchable(true);
    button(list, {0, 0, 100, 100}, "row").onTouch([&](const Touch& touch) { log += phase(touch); });
    Input::touch(Touch::Began, {50, 50});
    Input::touch(Touch::Moved, {50, 55});
    EXPECT_EQ(scene::dataAs<DragData>(list)->touches, 0);
    // 20 points from the start: the row is cancelled, and the list gets a start and this move.
    Input::touch(Touch::Moved, {50, 70});
    // Only 2 points from the start again, but the list keeps the touch it has taken.
    Input::touch(Touch::Moved, {50, 52});
    Input::touch(Touch::Ended, {50, 52});
    EXPECT_EQ(log, "began moved cancelled ");
    EXPECT_EQ(scene::dataAs<DragData>(list)->touches, 4);      // began, twice moved, ended
}

TEST_F(InputTest, HandlersMayRemoveNodesAndReplaceTheScene) {
    Node below = button(root, {0, 0, 50, 50}, "below");
    Node top = box(root, {0, 0, 50, 50}, "top").setSwallow(false);
    // The node removes itself and the next receiver in the middle of a touch, so delivery may not
    // go on to either of them.
    top.onTouch([&](const Touch&) {
        top.remove();
        below.remove();
    });
    EXPECT_EQ(tap({5, 5}), "");
    button(root, {0, 0, 50, 50}, "scene").onTouch([&](const Touch& touch) {
        // The scene changes on the last phase, just before the click would come.
        if (touch.phase != Touch::Ended) return;
        button(scene::replaceRoot("next"), {0, 0, 50, 50}, "next");
    });
    EXPECT_EQ(tap({5, 5}), "");                    // the tapped button went with its scene
    frames(1);
    EXPECT_EQ(tap({5, 5}), "next");
}

TEST_F(InputTest, KeysGoToTheTextWhileOneIsTyped) {
    std::vector<int> keys;
    Input::onKey(root, [&](int code, bool down) { keys.push_back(down ? code : -code); });
    EditBox edit = root.add(EditBox::create({200, 40})).as<EditBox>();
    edit.setPosition(300, 300);
    edit.onEvent([&](std::string_view event) {
        log += event;
        log += ' ';
    });
    Input::key(Input::keyCode('B'), true);
    Input::tap({300, 300});
    // Typed into the edit box, so the listener hears neither this press nor the release after the
    // box has closed.
    Input::key(Input::keyCode('W'), true);
    Input::text("啊b");
    // The listener saw this key go down, so it must see it go up, or it would take the key as
    // held.
    Input::key(Input::keyCode('B'), false);        // it went down before
    Input::tap({10, 10});
    Input::key(Input::keyCode('W'), false);
    Input::key(Input::keyCode(','), true);
    EXPECT_EQ(keys, (std::vector{125, -125, 72}));
    EXPECT_EQ(log, "began changed ended return ");
    EXPECT_EQ(edit.text(), "啊b");
}
