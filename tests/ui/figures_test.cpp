// How figures stand in the widgets of a window.
#include "app/myutil/figures.h"

#include <gtest/gtest.h>

#include "app/const/Const.h"
#include "user_folder.h"

// An operator's small figure is drawn for the map, with its offsets from the feet.
TEST(FiguresInWindows, SmallArtStandsOnTheGroundOfItsWidget) {
    constexpr Vec2 kFeet{Const::TILE_CENTER_WIDTH, -Const::TILE_CENTER_HEIGHT};
    UserFolder user;
    Files::addSearchPath(Files::writablePath() + "art", Files::At::front);
    struct Case { int id, height; };
    for (const auto& [id, height] : {Case{77701, 100}, Case{77702, 260}}) {
        const std::string sheet = "art/cloth/" + std::to_string(id * 100);
        const std::string up = std::to_string(height);
        Files::write(sheet + ".png", "art");
        Files::write(sheet + ".json", "[[[0, 0, 60, " + up + ", -30, -" + up + ", 0]]]");
        Node widget = Node::create();
        widget.setSize({200, 300});
        Node figure = MyUtil::showBinCloth(widget, id, {.offX = -35, .offY = -50});
        const Vec2 feet = figure.position() + kFeet * figure.scale().y;
        EXPECT_NEAR(feet.x, 100, 1) << height;
        EXPECT_NEAR(feet.y, 18, 2) << height;
        EXPECT_LT(feet.y + static_cast<float>(height) * figure.scale().y, 345) << height;
        EXPECT_GT(feet.y + static_cast<float>(height) * figure.scale().y, 240) << height;
        widget.remove();
    }
}
