/*
 * Exercises the scene tree through its handles: removal, coordinates, cloning and text measuring.
 * Handles may outlive their nodes, so the tests go on using them after the removal. Each test
 * hangs its nodes under the fixture's root or builds them loose.
 */
#include "scene_fixture.h"

TEST_F(SceneTest, HandlesOutliveTheirNodes) {
    Node panel = root.add(Node::create("panel"));
    Text label = panel.add(Text::create("字"), 0, "txt").as<Text>();
    int removed = 0;
    label.onRemoved([&] { ++removed; });
    // An interval of 0 runs on each frame. Removing the panel takes the label along, so the set
    // after it must do nothing, and the second frame must not call again.
    label.every(0, [&](double) {
        panel.remove();                            // inside its own callback
        label.set("gone");
    });
    frames(2);
    EXPECT_FALSE(panel);
    EXPECT_FALSE(label);
    EXPECT_EQ(label.text(), "");
    EXPECT_EQ(removed, 1);
    Node other = Node::create("other");            // may take the same slot
    EXPECT_FALSE(panel);
    EXPECT_NE(other, panel);
}

TEST_F(SceneTest, PlaceOnScreenFollowsScaleTurnAndAnchor) {
    Node outer = root.add(Node::create());
    // The corner of outer lies at 200 - 50 * 2 = 100, which puts inner's origin at (200, 200).
    // Turned and doubled, inner covers x 200 to 240 and y 180 to 200.
    outer.setSize({100, 100}).setAnchor({0.5f, 0.5f}).setPosition(200, 200).setScale(2);
    Node inner = outer.add(Node::create());
    inner.setSize({10, 20}).setPosition(50, 50).setRotation(90);
    Vec2 corner = inner.toWorld({10, 0});          // turned clockwise: its right edge points down
    EXPECT_NEAR(corner.x, 200, 0.01);
    EXPECT_NEAR(corner.y, 180, 0.01);
    EXPECT_TRUE(inner.hit({210, 190}));
    EXPECT_FALSE(inner.hit({190, 190}));
    EXPECT_EQ(inner.toLocal(inner.toWorld({3, 4})).y, 4);
}

TEST_F(SceneTest, ClonesStandAlone) {
    Node model = Node::create("cell");
    model.add(Text::create("甲"), 2, "txt");
    model.fields().set("data", Record{{"id", 1}});
    Node copy = model.clone();
    copy.get<Text>("txt").set("乙");
    // The record has to be copied too; if both nodes shared it, the model's id would become 2.
    copy.fields()["data"].set("id", 2);
    EXPECT_EQ(model.get<Text>("txt").text(), "甲");
    EXPECT_EQ(model.fields()["data"]["id"], 1);
    EXPECT_EQ(copy.child("txt").z(), 2);
}

TEST_F(SceneTest, ChineseTextWrapsAndMeasures) {
    Text text = Text::create("一二三四五六，七八", 20);
    EXPECT_EQ(text.textSize().w, 180);
    text.setWrap(120);
    EXPECT_EQ(text.textSize().w, 100);             // the comma never begins a line, so "六，" goes down together
}
