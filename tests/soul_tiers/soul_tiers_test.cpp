// The holy-soul tier.
#include "veteran_page_test.h"

namespace {

class SoulTiers : public VeteranPageTest {};

TEST_F(SoulTiers, IsActivatedForDiamondsAndKeepsItsBarAtTheTop) {
    enterAsVeteran();
    set("attr_yuansu_shenghun_lv", 0);
    show("Panel_yuansu_base", {{"tab", 4}});
    EXPECT_EQ(textOf("txt_active_cost"), "8888钻石");
    play("btn_active");
    EXPECT_FALSE(shown("star_1"));
    EXPECT_TRUE(hasDot("btn_up"));
    play("btn_up");
    play("btn_up");
    EXPECT_TRUE(shown("star_2") && !shown("star_3"));
    // What is left does not cover the next step, which is why the dot is gone.
    EXPECT_EQ(textOf("txt_amount"), "60000/100000");
    EXPECT_FALSE(hasDot("btn_up"));

    set("attr_yuansu_shenghun_lv", 99);
    // Beyond the last level the bar stays with its own full mark, while the button and the other
    // full mark are hidden.
    EXPECT_TRUE(shown("node_bar") && shown("img_level_full"));
    EXPECT_FALSE(shown("btn_up") || shown("img_level_full_1"));
}

TEST_F(SoulTiers, OffersOnlyGearOfAGradeThatTheLevelAllows) {
    enterAsVeteran();
    fillBagWith(server, "FSE3007001;FSE3007003;FSE3007002");
    show("Panel_yuansu_base", {{"tab", 4}});
    play("img_item_dai");
    // All three pieces fit place 7. Neither the first in the bag nor the one ending in 3 is worn,
    // but the best one that the level allows.
    EXPECT_EQ(wornAt(ItemConst::shenghunIndex, 7), "FSE3007002");
}

}  // namespace
