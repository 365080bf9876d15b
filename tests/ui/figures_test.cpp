// How figures stand in the widgets of a window.
#include "app/myutil/figures.h"

#include <gtest/gtest.h>

#include "user_folder.h"

TEST(FiguresInWindows, AnOperatorsFigureStandsWhereItsWindowPutsIt) {
    UserFolder user;
    Files::addSearchPath(Files::writablePath() + "art", Files::At::front);
    Files::write("art/cloth/7770100.png", "art");
    Files::write("art/cloth/7770100.json", "[[[0, 0, 60, 100, -30, -100, 0]]]");
    Node widget = Node::create();
    widget.setSize({200, 300});
    const Node figure = MyUtil::showBinCloth(widget, 77701, {.offX = -35, .offY = -50, .scale = 0.8f});
    EXPECT_EQ(figure.position(), (Vec2{65, 100}));
    EXPECT_EQ(figure.scale().y, 0.8f);
    widget.remove();
}
