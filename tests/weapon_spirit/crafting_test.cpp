// Making weapon spirits.
#include "app/manager/config/immortal.h"
#include "core/format.h"
#include "edited_tables.h"
#include "with_items.h"

namespace {

using WeaponSpirits = WithItems;

// Plays the crafting of weapon spirits along two paths: through the character window against the
// running server, and in Panel_made_qiling opened directly with a bag and points chosen here. The
// first path checks what the bag gains and loses. The second checks the fields of each request and
// when the button can be touched.
TEST_F(WeaponSpirits, OneIsMadeFromTheCharacterWindow) {
    enterAsVeteran();
    press("btn_head");
    press("tab_5");
    press("btn_made_ql");
    const int ore = held("I2800001"), charms = held("I2800002");
    tap("Image_tab_youxiu");
    tap("btn_checkbox");
    press("btn_hecheng");
    EXPECT_EQ(held("QE1004006"), 1);
    EXPECT_EQ(held("I2800002"), charms - 1);
    EXPECT_EQ(textOf("text_num", 1), formatText("%d/1", {ore - 1}));
}

TEST_F(WeaponSpirits, TheRequestNamesTheRecipeAndOnlyAGuaranteeThatShows) {
    enter({{"qilingjifen", 9000}});
    put(0, "I2800001", 9);
    put(1, "I2600001", 900);
    open("Panel_made_qiling", {{"bType", 1}});
    listen(EVENT_QILING_CHANGE);
    tap("Image_tab_wanmei");
    tap("btn_checkbox");
    tap("btn_hecheng");
    EXPECT_SENT(C_333_Int2IdMsg, {{"intValue", 18}, {"intValue2", 1}});
    reply(1002);
    EXPECT_EQ(eventNames(), EVENT_QILING_CHANGE);

    // The checkbox is not touched again, yet this request must carry 0 in intValue2: a tick made
    // for the previous recipe may not travel along.
    tap("Image_jipin");
    tap("btn_hecheng");
    EXPECT_SENT(C_333_Int2IdMsg, {{"intValue", 14}, {"intValue2", 0}});
}

TEST_F(WeaponSpirits, WhatCannotBeMadeCannotBeStarted) {
    const EditedTables edited(GameConfigManager::qilingMade);
    enter({{"qilingjifen", 250}});
    put(0, "I2800001", 9);
    put(1, "I2600001", 900);
    Value recipe = GameConfigManager::getQiLingMadeInfoById(2);
    Value materials = recipe["needItem"];
    recipe.remove("needItem");
    open("Panel_made_qiling", {{"bType", 0}});
    EXPECT_TRUE(shown("btn_hecheng").touchable());

    tap("Image_fangyu");
    EXPECT_FALSE(shown("btn_hecheng").touchable());
    EXPECT_FALSE(shown("text_num"));
    recipe.set("needItem", materials);

    tap("Image_shengming");
    // The materials suffice here, so the 250 points against a price of 300 are what keeps the
    // button shut.
    EXPECT_EQ(textOf("text_num", 3), "250/300");
    EXPECT_FALSE(shown("btn_hecheng").touchable());
}

}  // namespace
