// The events as the veteran finds them: from the buttons of the HUD on, by taps, against the practice game.
#include "app/UserConfig.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "event_test.h"

namespace {

class EventRoads : public EventTest {
protected:
    // Searches the whole scene by name, so it also finds an entry that is not on view.
    static bool hudHas(const char* button) { return scene::root().has(button); }
    static void pressIn(const char* list, int position, const char* button) {
        Node target = shown(list, position).get(button);
        ASSERT_TRUE(target.shown() && target.touchable()) << list << " " << position << " " << button;
        // A drag of no length is a touch at the button's centre. The step after it gives the
        // practice game time to answer and the page time to redraw.
        const Vec2 middle = target.worldBox().centre();
        Player::drag(middle, middle);
        step(0.6);
    }
};

}  // namespace

TEST_F(EventRoads, AFlashSaleStepBringsTheNextAndABoughtOutShopNewGoods) {
    enter();
    Player::tapTopButton("折扣狂欢");
    double before = net().getDiamond();
    EXPECT_EQ(textIn(shown("list", 2), "txt_name"), "第一波抢购");
    pressIn("list", 2, "btn_buy");
    // The next step of the chain takes the place of the one just bought, so the position stays 2
    // while the name changes.
    EXPECT_EQ(textIn(shown("list", 2), "txt_name"), "第二波抢购");
    EXPECT_EQ(net().getDiamond(), before - 1400);

    press("list_type", 2);
    const std::string first = textIn(shown("list", 1), "txt_name");
    // The sixth purchase empties the shop, which brings new goods at once: the first name differs
    // and the last row can be bought again.
    for (int position = 1; position <= 6; ++position) pressIn("list", position, "btn_buy");
    EXPECT_NE(textIn(shown("list", 1), "txt_name"), first);
    EXPECT_TRUE(shown("list", 6).get("btn_buy").visible());
    // Read anew, so that the 50 is not mixed with what the six goods cost.
    before = net().getDiamond();
    press("btn_buy");
    EXPECT_EQ(net().getDiamond(), before - 50);
}

TEST_F(EventRoads, ACarnivalTierSinksAndTheLotteryFillsBothLogs) {
    enter();
    Player::tapTopButton("寻宝狂欢");
    press("list_type", 2);
    pressIn("list", 1, "btn_get");
    EXPECT_EQ(claimed(), "xbljcz_1");
    // A claimed tier moves behind those still open, here from the first place to the fifth.
    EXPECT_TRUE(shown("list", 5).get("img_get").visible());
    press("btn_close");

    Player::tapTopButton("高倍返利");
    press("btn_start");
    // Lets the draw run to its end before the logs are read.
    step(9);
    EXPECT_TRUE(shown("geren_list", 1).get<RichText>("rich_txt").markup().ends_with("钻石"));
    EXPECT_TRUE(shown("quanfu_list", 1).get<RichText>("rich_txt").markup().starts_with("一剑封喉"));
}

TEST_F(EventRoads, APaidSwordAndItsCountRewardPutTheDotOut) {
    enter();
    // Asks the red dot node anew at each call, since the dot changes several times below.
    auto hasDot = [] { return RedNodeManager::checkIsShowRed("mainTyhdYjcf"); };
    Player::tapTopButton("御剑之力");
    // The veteran may own some already, so the gain is compared and not the total.
    const int swords = held("I5220001");
    pressIn("list", 1, "btn_get");
    EXPECT_EQ(held("I5220001"), swords + 1);
    // Fetching the first sword reaches the first count reward, which is now what keeps the dot
    // lit.
    EXPECT_TRUE(hasDot());
    pressIn("list_reward", 2, "btn_get");          // refused
    EXPECT_FALSE(shown("list_reward", 2).get("img_get").visible());
    pressIn("list_reward", 1, "btn_get");
    EXPECT_TRUE(shown("list_reward", 1).get("img_get").visible());
    EXPECT_FALSE(hasDot());

    pressIn("list", 2, "btn_get");                 // pays for the next
    EXPECT_EQ(textIn(shown("list", 2), "txt_cost"), "领取");
    // A sword that is paid for but not yet fetched is enough to light the dot again.
    EXPECT_TRUE(hasDot());
}

TEST_F(EventRoads, EachOfferIsPaidAndClaimedAndLeavesTheHud) {
    struct Offer { const char *entry, *button; };
    const Offer offers[]{
        {"宠物幸运", "btn_buy"}, {"专属祝福", "btn_buy"}, {"珍宝特权", "btn_buy"}, {"至尊之力", "btn_buy"},
        {"诅咒幻武", "btn_buy"}, {"幸运来到", "btn_buy"}, {"今日爆购", "btn_get"},
    };
    enter();
    for (const auto& [entry, button] : offers) {
        SCOPED_TRACE(entry);
        Player::tapTopButton(entry);
        EXPECT_TRUE(textOf("txt_cost").ends_with("元"));
        press(button);
        // The same button first pays and then claims. The test stops here if the label has not
        // changed, since the next tap would pay a second time.
        ASSERT_EQ(textOf("txt_cost"), "领取");
        press(button);
        EXPECT_FALSE(shown(button));
        EXPECT_FALSE(hudHas(entry));
        // Some offers stay open with a mark after the claim. They have to be closed before the
        // next entry on the HUD can be tapped.
        if (shown("img_get")) press("btn_close");
    }
}

TEST_F(EventRoads, ARechargeOpensTheDiamondOfferAndTheDaysRebate) {
    enter();
    Player::tapTopButton("神兽奥义");
    EXPECT_TRUE(shown("txt_recharge"));
    // Before any recharge the button must not hand out the goods.
    press("btn_get");
    EXPECT_EQ(held("I4000004"), 0);
    press("btn_close");

    Player::tapTopButton("诅咒幻武");                       // 198 yuan
    press("btn_buy");
    press("btn_close");
    // The 198 yuan paid for another offer count as a recharge, so a tier of the day's rebate can
    // now be claimed, and the diamond offer below opens too.
    EXPECT_EQ(ActiveManager::getSubActiveStatus("kf_fbczfl1", "fbczfl1_2"), 1);
    Player::tapTopButton("神兽奥义");
    EXPECT_FALSE(shown("txt_recharge"));
    press("btn_get");
    EXPECT_EQ(held("I4000004"), 1);
}

TEST_F(EventRoads, TheDoublingIsActivatedAndThenLeadsToTheRecharge) {
    enter();
    Player::tapTopButton("折扣狂欢");
    press("list_type", 7);
    press("btn_get");
    EXPECT_EQ(claimed(), "czfb_1");
    // The same button again: once the doubling is active, it opens the recharge window instead of
    // claiming.
    press("btn_get");
    EXPECT_TRUE(isOpen("Panel_hd_sclb_base"));

    constexpr int kSixHundredDiamonds = 10001;
    auto recharge = [] {
        const double before = net().getDiamond();
        net().sendPbMsg(C_3004_Int2IdMsg, {{"intValue", kSixHundredDiamonds}});
        step(0.5);
        return net().getDiamond() - before;
    };
    // 600 for the goods, 600 for their first purchase and 600 from the card make 1800. Both extras
    // are then used up, so the second recharge brings the plain 600.
    EXPECT_EQ(recharge(), 1800) << "the first of these goods counts twice, and the card adds its own";
    EXPECT_EQ(recharge(), 600);
}

TEST_F(EventRoads, ABadgeCountsDownAndItsEventLeavesTheHud) {
    enter();
    // One message closes the event and opens it again with 5000 ms left, so the order of the two
    // records matters.
    push(S_1002_HuodongOpenOrCloseResp,
         {{"list", List{Record{{"id", "kf_bgzk"}, {"type", 0}}, Record{{"id", "kf_bgzk"}, {"type", 1}, {"time", "5000"}}}}});
    step(1);
    // An entry that does not fit on the HUD is reached through the button for more.
    if (!shown("折扣狂欢")) press("btn_more");
    const std::string earlier = textIn(shown("折扣狂欢"), "txt_time");
    step(2);
    // The times are compared as text, which works because both are written in the same form.
    EXPECT_LT(textIn(shown("折扣狂欢"), "txt_time"), earlier);
    // Seven seconds have passed by now, more than the five that were left.
    step(4);
    EXPECT_FALSE(ActiveManager::activeIsOpen("kf_bgzk"));
    EXPECT_FALSE(hudHas("折扣狂欢"));
}
