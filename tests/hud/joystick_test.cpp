// What touches beside the controls become.
#include "combat/in_fight.h"
#include "engine/input.h"
#include "on_the_map.h"

using namespace Const;

namespace {

class Joystick : public InFight {
protected:
    static constexpr Vec2 kInArea{420, 300}, kOnMap{700, 520};

    static void push(Vec2 from, Vec2 way) {
        step(0.1);
        Input::touch(Touch::Began, from);
        for (float share : {0.5f, 1.f}) Input::touch(Touch::Moved, from + way * share);
    }
    static void expectStop() {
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
        startClient("windows1");
        Joystick::SetUp();
    }
};

TEST_F(Joystick, ADragWalksInItsDirectionUntilItEnds) {
    const std::pair<Vec2, int> ways[] = {
        {{200, 0}, DIR_RIGHT},    {{0, 60}, DIR_UP},      {{-60, 0}, DIR_LEFT},        {{0, -60}, DIR_DOWN},
        {{60, 26}, DIR_UP_RIGHT}, {{60, -24}, DIR_RIGHT}, {{-50, -50}, DIR_DOWN_LEFT}, {{-60, 26}, DIR_UP_LEFT}};
    listen(EVENT_MAP_TOUCHED);
    for (auto [way, direction] : ways) {
        push(kInArea, way);
        Vec2 off = shown("btn_rocker").worldBox().centre() - kInArea;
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
    Input::touch(Touch::Began, kOnMap, 1);
    Input::touch(Touch::Ended, kOnMap, 1);
    EXPECT_EQ(eventNames(), "");
    Tile before = playerTile();
    Input::touch(Touch::Moved, kInArea + Vec2{90, 0});
    step(1.5);
    EXPECT_GT(playerTile().x, before.x);
}

TEST_F(Joystick, ATapIsATouchOfTheMapButNotTwiceAtOnce) {
    listen(EVENT_MAP_TOUCHED);
    Input::tap(kOnMap);
    Input::tap(kOnMap);
    EXPECT_EQ(eventNames(), "EVENT_MAP_TOUCHED");
}

TEST_F(Joystick, ATapThatMeantAWindowLeavesThePlayerWhereHeIs) {
    standIn({"Panel_bag"});
    listen(EVENT_MAP_TOUCHED);
    const auto openAndClose = [this](const std::function<void()>& close) {
        open("Panel_bag");
        LayerManager::getPanelByName("Panel_bag")->widget.setSize({600, 400});
        step(0.5);
        close();
        step(0.2);
        Input::tap(kOnMap);
    };
    openAndClose([] { LayerManager::close("Panel_bag"); });
    EXPECT_EQ(eventNames(), "");
    step(1.5);
    Input::tap(kOnMap);
    EXPECT_EQ(eventNames(), "EVENT_MAP_TOUCHED");
    openAndClose([] { Input::key(Input::kEscape, true); });        // the player closes it himself
    EXPECT_FALSE(isOpen("Panel_bag"));
    EXPECT_EQ(eventNames(), "EVENT_MAP_TOUCHED");
}

TEST_F(Joystick, SurplusTapsOnAButtonThatHasClosedItsWindowLeadNowhere) {
    standIn({"Panel_bag"});
    listen(EVENT_MAP_TOUCHED);
    const Node window = open("Panel_bag").widget;
    const Vec2 place{640, 330};
    Node button = window.add(Node::create("go"));
    button.setSize({100, 60}).setAnchor({0.5f, 0.5f}).setPosition(window.toLocal(place)).onClick([] { LayerManager::close("Panel_bag"); });
    step(0.5);
    for (int taps = 0; taps < 4; ++taps) {
        Input::tap(place);
        if (taps == 0) net().dispatchEvent(EVENT_MAP_ENTER);   // it has led there
        step(0.6);
    }
    EXPECT_EQ(eventNames(), "");
    Input::tap(place + Vec2{0, 90});
    EXPECT_EQ(eventNames(), "EVENT_MAP_TOUCHED") << "he means the map";
}

TEST_F(Joystick, ATapBetweenTwoButtonsOfTheHudLeadsNowhere) {
    constexpr Vec2 kFree{640, 330};
    const Node layer = LayerManager::getLayerByName("bottom_layer").layer;
    const auto addButton = [&layer](Vec2 corner) {
        Node button = layer.add(Node::create("neighbour"), 50);
        button.setSize({54, 54}).setAnchor({0, 0}).setPosition(layer.toLocal(corner)).onClick([] {});
    };
    addButton(kFree);
    addButton(kFree + Vec2{62, 0});
    addButton(kFree + Vec2{0, -68});
    listen(EVENT_MAP_TOUCHED);
    for (Vec2 gap : {Vec2{58, 27}, Vec2{27, -7}, Vec2{58, -7}}) {
        step();
        Input::tap(kFree + gap);
        EXPECT_EQ(eventNames(), "") << gap.x << ", " << gap.y;
    }
    step();
    Input::tap(kFree - Vec2{8, 0});
    EXPECT_EQ(eventNames(), "EVENT_MAP_TOUCHED") << "beside them is open ground";
}

TEST_F(Joystick, ACharmTakesItOutOfTheHand) {
    Vec2 rest = shown("btn_rocker").position();
    push(kInArea, {80, 0});
    MainRole::notControl = true;
    Input::touch(Touch::Moved, kInArea + Vec2{90, 0});
    EXPECT_EQ(shown("btn_rocker").position(), rest);
}

TEST_F(PcJoystick, AnUnseenDragEndsItsWalk) {
    push(kInArea, {80, 0});
    step(1);
    EXPECT_GT(playerTile().x, 20);
    EXPECT_FALSE(shown("btn_rocker"));
    Input::touch(Touch::Ended, kInArea);
    expectStop();
}

}  // namespace
