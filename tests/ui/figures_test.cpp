// How figures stand in the widgets of a window.
#include "app/myutil/figures.h"

#include <gtest/gtest.h>

#include "user_folder.h"

class FiguresInWindows : public testing::Test {
protected:
    // The search path is put in front, so that this cloth is found before one of the same name
    // elsewhere.
    FiguresInWindows() {                           // an operator's own figure
        Files::addSearchPath(Files::writablePath() + "art", Files::At::front);
        Files::write("art/cloth/100100.png", "art");
        Files::write("art/cloth/100100.json", "[[[0, 0, 60, 100, -30, -100, 0]]]");
        widget.setSize({200, 300});
    }
    ~FiguresInWindows() override { widget.remove(); }

    // Declared before the widget, so it is made first and destroyed last.
    UserFolder user;
    Node widget = Node::create();
};

TEST_F(FiguresInWindows, AnOperatorsFigureStandsWhereItsWindowPutsIt) {
    const Node figure = MyUtil::showBinCloth(widget, 1001, {.offX = -35, .offY = -50, .scale = 0.8f});
    // The figure stands at the middle of the 200 x 300 widget plus its offsets: 100 - 35 = 65 and
    // 150 - 50 = 100.
    EXPECT_EQ(figure.position(), (Vec2{65, 100}));
    EXPECT_EQ(figure.scale().y, 0.8f);
}

TEST_F(FiguresInWindows, AnOperatorsSmallFigureIsEnlargedAsItsWeaponIs) {
    const Node figure = MyUtil::showBinCloth(widget, 1001, {.isBig = true});
    // The weapon serves as the measure: both parts must get the same place and scale, or they
    // would come apart.
    const Node weapon = MyUtil::showBinCloth(widget, 1001, {.isBig = true, .cType = "weapon"});
    EXPECT_EQ(figure.position(), weapon.position());
    EXPECT_EQ(figure.scale().y, weapon.scale().y);
}
