// The rebirth tier.
#include "veteran_page_test.h"

namespace {

// Takes the veteran through activating and raising the rebirth tier, then tries its equipment
// slots and the exchange. The pages are used by their buttons, and texts and visibility tell the
// result.
class Rebirth : public VeteranPageTest {};

TEST_F(Rebirth, IsActivatedAndRaised) {
    enterAsVeteran();
    set("attr_zhuansheng_lv", 0);
    show("Panel_yuansu_base", {{"tab", 5}});
    EXPECT_EQ(textOf("txt_active_cost"), "8888钻石");
    // Before activation the effect, the way to the map and the raise button must all be absent.
    EXPECT_FALSE(in("Panel_yuansu_zhuansheng", "node_effect").visible() || shown("txt_go_map") || shown("btn_up"));
    play("btn_active");
    EXPECT_TRUE(tells("bg_now", "600-1200") && tells("bg_now", "可穿戴1阶转生装备"));
    play("btn_up");
    EXPECT_EQ(textIn(in("Panel_yuansu_zhuansheng", "txt_name"), "txt_words"), "一转中期");
    EXPECT_EQ(textOf("txt_amount"), "300000/120000");
    // 300000 of 120000 would be 250 percent; the bar stops at 100.
    EXPECT_EQ(filled("node_bar"), 100);
}

TEST_F(Rebirth, ItsSlotsOnlyTakeOffAndItsExchangeSendsNothing) {
    enterAsVeteran();
    fillBagWith(server, "ZS3008001");
    set("attr_zhuansheng_num", 1);
    show("Panel_yuansu_base", {{"tab", 5}});
    EXPECT_FALSE(shown("img_up"));
    tap("img_item_0");
    tapInTip("卸下");
    EXPECT_FALSE(in("img_item_0", "node_item").visible());

    press("btn_charge");
    takeOver();
    hearFloatingTexts();
    tap("btn_duihuan");
    // The refusal is told by the client itself, without a packet.
    EXPECT_TRUE(sent.empty());
    EXPECT_EQ(told(), "兑换暂未开放");
}

}  // namespace
