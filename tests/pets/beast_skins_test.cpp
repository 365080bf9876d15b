// The skins of the strange beasts.
#include "with_items.h"

namespace {

// Plays one beast skin from start to finish: the same btn_level first activates it and then raises
// it, and pressing the ticked check_se clears the shown beast's id to 0.
class BeastSkins : public WithItems {};

TEST_F(BeastSkins, ASkinIsActivatedRiddenRaisedAndTakenOff) {
    enterAsVeteran();
    open("Panel_yishou_huanhua");
    EXPECT_TRUE(hasDot("list_view", 1));
    EXPECT_FALSE(hasDot("btn_level"));
    play("btn_level");
    EXPECT_TRUE(ticked("check_se"));
    EXPECT_TRUE(hasDot("btn_level"));
    play("btn_level");
    EXPECT_EQ(textOf("txt_status"), "+2");
    play("check_se");
    EXPECT_EQ(net().getYiShouShowId(), 0);
}

}  // namespace
