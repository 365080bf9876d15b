/*
 * Checks how item ids turn into names, icons, attribute changes, classes and places. A small set
 * of config rows stands in for the game's tables: SetUp fills three global tables and TearDown
 * drops them, so the expected values can be read straight off the rows. The lookups also depend on
 * the player's state in net(), such as the job, the worn pieces and the current map, which a test
 * sets before it asks.
 */
#include <gtest/gtest.h>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/items.h"
#include "app/manager/config/treasures.h"
#include "app/net/NetClient.h"

using namespace ItemConst;

class ItemTest : public testing::Test {
protected:
    // E1 holds one name and one icon per job and E2 just one of each, so both the pick by job and
    // the fallback are covered. The two share atk but differ in hp and luck, which the attribute
    // comparison relies on.
    void SetUp() override {
        GameConfigManager::equipConfigs.setRows({
            {"E1",
             {{"name", List{"天剑", "地剑", "玄剑"}},
              {"quality", 4},
              {"type", 0},
              {"type2", 0},
              {"level", 3},
              {"iconId", List{11, 12, 13}},
              {"basicMP1Id", "atk"},
              {"basicMP1Par", List{10, 20}},
              {"basicMP2Id", "hp"},
              {"basicMP2Par", 100}}},
            {"E2",
             {{"name", List{"神甲"}},
              {"quality", 2},
              {"type", 12},
              {"type2", 1},
              {"level", 5},
              {"iconId", List{21}},
              {"basicMP1Id", "atk"},
              {"basicMP1Par", List{15, 40}},
              {"addMP1Id", "luck"},
              {"addMP1Par", 1}}},
        });
        GameConfigManager::itemConfigs.setRows(
            {{"I1", {{"name", "回城卷"}, {"quality", 1}, {"type", 20}, {"iconId", 31}, {"refuseMaps", List{"m1"}}}},
             {"C1", {{"name", "狐妖"}, {"type", 51}, {"type2", 5101}, {"iconId", List{"C1"}}}}});
        GameConfigManager::gameCard.setRows({{"C1", {{"bossUrl", 88}}}});
    }
    // The tables and net() outlive the test, so a job, map or worn piece left here would change
    // the answers in the next one.
    void TearDown() override {
        GameConfigManager::equipConfigs.drop();
        GameConfigManager::itemConfigs.drop();
        GameConfigManager::gameCard.drop();
        net().initFields();
    }
};

TEST_F(ItemTest, NamesAndIconsFollowTheJob) {
    net().mJob = 1;
    // Job 1 counts from 0 and takes the second name of E1, 地剑, just as it takes icon 12 further
    // down.
    EXPECT_EQ(getItemName("E1"), "地剑");
    // The id with a leading underscore finds the same row, and the job passed in wins over mJob.
    EXPECT_EQ(getItemName("_E1", 2), "玄剑");
    // E2 has no entry for job 1, so its single name is used; an id without a row, as E9 below,
    // gives an empty text.
    EXPECT_EQ(getItemName("E2"), "神甲");
    EXPECT_EQ(getItemName("E9"), "");
    EXPECT_EQ(getItemRichName("_E1", 0, true), "<a color='#FFCC00' face='simhei.ttf' href='event:tips__E1'><u>天剑</u></a>");
    EXPECT_EQ(getItemRichName("I1", 0, false, "#ffffff"), "<font face='simhei.ttf' color='#ffffff'>回城卷</font>");
    EXPECT_EQ(getItemIconPath("E1"), "B12.png");
    EXPECT_EQ(getItemIconPath("E2", true), "B21^1.png");
    EXPECT_EQ(getItemIconPath("E2"), "B21.png");
    EXPECT_EQ(getItemIconPath("I1"), "U31.png");
    // C1 has an iconId of its own, yet the picture number 88 comes from bossUrl in the gameCard
    // row of the same id.
    EXPECT_EQ(getItemIconPath("C1"), "picicon/cardicon/88.png");
    EXPECT_EQ(getItemQuaityImg("E1"), "img_lh_quality_c.png");
    EXPECT_EQ(getItemQuaityImg("E2"), "");
    EXPECT_FALSE(getLieHunQualityEffectId("I1"));
}

TEST_F(ItemTest, PuttingOnEquipmentChangesAttributes) {
    Value change = getEquipAttrChange({}, "E1");
    EXPECT_TRUE(change["attr_title"].same(List{"atk", "hp"}));
    change = getEquipAttrChange("E1", "E2");
    EXPECT_TRUE(change["attr_title"].same(List{"atk", "hp", "luck"}));
    // Going from E1 to E2, atk 10-20 becomes 15-40, hence 5 and 20; the 100 hp are lost and count
    // as -100; luck is new and counts in full.
    EXPECT_TRUE(change["attr_value"].same(List{List{5, 20}, -100, 1}));
}

TEST_F(ItemTest, WornEquipmentMeetsACondition) {
    net().itemsInfo.set(equipIndex, Value{{"a", {{"id", "E1"}}}, {"b", {{"id", "E2"}}}});
    struct Case { const char* condition; bool met; };
    // The first two conditions differ just in their last number: 3 is met and 4 is not, as E1 is
    // of level 3. An empty condition is not met.
    const Case cases[]{
        {"0,0#1,3", true}, {"0,0#1,4", false}, {"0,0#1&1,4", true}, {"0,7", false}, {"0,0", true}, {"5,0", false}, {"", false},
    };
    for (const Case& c : cases) EXPECT_EQ(MyUtil::checkPutOnEquip(c.condition), c.met) << c.condition;
}

TEST_F(ItemTest, ClassesAndPlaces) {
    EXPECT_EQ(checkItemType("E1"), equipType);
    EXPECT_EQ(checkItemType("I1"), 0);
    EXPECT_EQ(getItemPosXOfPlayer("E1"), equipIndex);
    EXPECT_FALSE(getItemPosXOfPlayer("I1"));
    // Place 12 and level 3 are each padded to three digits, 012 and 003.
    EXPECT_EQ(getRecoveryItemIdByPlaceAndLv(12, 3), "E3012003");
    EXPECT_TRUE(checkItemUseAble("I1"));
    // Only the map changes between the two checks: m1 is in the refuseMaps of I1.
    net().mCurMapId = "m1";
    EXPECT_FALSE(checkItemUseAble("I1"));
}
