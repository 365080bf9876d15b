/*
 * Checks game helpers that depend on shared state or on exact limits: days since a server opened,
 * directions, colours, markup removal, and the choices made by platform and server. Several tests
 * change the clock, net(), the device or the server index, so the fixture puts all of them back
 * after each test.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "app/colours.h"
#include "app/const/Const.h"
#include "app/geometry.h"
#include "app/manager/config/table_files.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/session.h"
#include "core/clock.h"

class GameTest : public testing::Test {
protected:
    void TearDown() override {
        Clock::setReal();
        net().initFields();
        PlatformManager::device() = {};
        // The index goes back before initVar, which also clears the remembered answer of
        // checkIsNewExcel.
        game::mServerIndex = 0;
        game::initVar();
    }
};

TEST_F(GameTest, ServerDaysCountFullDaysFromTheOpeningAndTheMerge) {
    Clock::setManual(0, 1700000000);
    const double day = 86400000, now = game::getTime();
    net().serverCurTime = net().serverCurTimestamp = now;
    struct Case { double sinceOpening; int openDay; };
    // Times are in milliseconds, and a day that has begun counts as a full one: one day exactly is
    // still day 1, one millisecond more is day 2.
    for (Case c : {Case{0, 0}, {1, 1}, {day, 1}, {day + 1, 2}}) {
        net().serverOpenTime = now - c.sinceOpening;
        EXPECT_EQ(game::getSvrOpenDay(), c.openDay) << c.sinceOpening;
    }
    EXPECT_EQ(game::getSvrMergerDay(), 0);
    // A merge still to come counts as 0, like no merge at all.
    net().serverMergerTime = now + 1;
    EXPECT_EQ(game::getSvrMergerDay(), 0);
    net().serverMergerTime = now - 1;
    EXPECT_EQ(game::getSvrMergerDay(), 1);
}

TEST_F(GameTest, DirectionsOnScreenMapAndWheel) {
    // The y axis points down, so 90 degrees is down. In steps of 45 degrees, screen directions
    // count down from 2 and map directions count up from 2, both modulo 8: at 135 degrees they are
    // 7 and 5. The wheel has six directions for these eight angles, so 90 and 135 share 0.
    struct Case { Vec2 to; double angle; int screen, map, wheel; };
    const Case cases[]{
        {{1, 0}, 0, 2, 2, 2},    {{1, 1}, 45, 1, 3, 1},    {{0, 1}, 90, 0, 4, 0},   {{-1, 1}, 135, 7, 5, 0},
        {{-1, 0}, 180, 6, 6, 5}, {{-1, -1}, 225, 5, 7, 4}, {{0, -1}, 270, 4, 0, 3}, {{1, -1}, 315, 3, 1, 3},
    };
    for (const Case& c : cases) {
        EXPECT_FLOAT_EQ(static_cast<float>(game::getAngle({}, c.to)), static_cast<float>(c.angle));
        EXPECT_EQ(game::getPixesDirection({}, c.to), c.screen) << c.angle;
        EXPECT_EQ(game::getLogicDirection({}, c.to), c.map) << c.angle;
        EXPECT_EQ(game::getPixesDirection6({}, c.to), c.wheel) << c.angle;
    }
    // Two equal points have no angle, so the result is not a number, and each direction function
    // needs a fixed answer of its own.
    EXPECT_TRUE(std::isnan(game::getAngle({3, 3}, {3, 3})));
    EXPECT_EQ(game::getPixesDirection({3, 3}, {3, 3}), Const::DIR_DOWN);
    EXPECT_EQ(game::getLogicDirection({3, 3}, {3, 3}), Const::DIR_UP);
    EXPECT_EQ(game::getDirectionPoint(Const::DIR_DOWN_LEFT, 3, 10, 10), (Vec2{7, 13}));
}

TEST_F(GameTest, ColoursAndMarkup) {
    EXPECT_EQ(game::getColor16(), "FFFFFF");
    // Only the low byte of each channel is kept: 300 is 0x12C and gives 2C.
    EXPECT_EQ(game::getColor16(300, 0, 16), "2C0010");
    // The top byte is the alpha, here 0x80.
    EXPECT_EQ(game::getColorAndAlpha(0x80010203), (Color{1, 2, 3, 0x80}));
    // The stray > after the closing tag is dropped without being counted as a tag.
    game::PlainText plain = game::clearHtmlText("<font color='#fff'>a</font>>");
    EXPECT_EQ(plain.text, "a");
    EXPECT_EQ(plain.tags, 2);
    EXPECT_EQ(game::clearHtmlText("1 < 2").text, "1  2");
}

TEST_F(GameTest, VariantTablesApplyToTheGameHallsServers) {
    auto& device = PlatformManager::device();
    device.platform = "5062";
    device.platformId = "kzgame";
    game::mServerIndex = 0;
    game::initVar();
    EXPECT_FALSE(game::checkIsNewExcel());
    game::mServerIndex = 90000;
    EXPECT_TRUE(game::checkIsNewExcel());
    // Once the answer is yes it is kept, so moving to 90001 changes nothing until initVar runs. A
    // no is not kept: the same call turned to yes above as soon as the index became 90000.
    game::mServerIndex = 90001;
    EXPECT_TRUE(game::checkIsNewExcel()) << "until the next login";
    game::initVar();
    EXPECT_FALSE(game::checkIsNewExcel());
    game::mServerIndex = 1;
    device.platform = "morv";
    EXPECT_FALSE(game::checkIsNewExcel());
}

TEST_F(GameTest, ReviewPackageShowsItsOwnClothes) {
    EXPECT_EQ(Const::getDefaultCloth(2), Const::DEFAULT_NONE_CLOTH + 2);
    PlatformManager::device().isOBRTTest = 1;
    // With the flag set, the number picks an entry from a table instead of being added to a base
    // id.
    EXPECT_EQ(Const::getDefaultCloth(2), Const::DEFAULT_TEST_CLOTH[2]);
}
