/*
 * Plays the VIP window with its levels and cards, the offer of a missing privilege and the notices
 * of lucky loot. Some tests let the practice server answer, so they can check what the player has
 * afterwards. Others answer by hand: they check the request that was sent and then choose when and
 * how the reply comes, which lets them act while an answer is still due.
 */
#include "app/const/ItemConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/recharge.h"
#include "client_test.h"

using namespace Const;

using VipTest = ClientTest;

TEST_F(VipTest, TheVeteranTakesALevelsGiftsAndBuysACard) {
    enterAsVeteran();
    press("btn_vip");
    EXPECT_EQ(textOf("txt_vip"), "VIP1");
    play("btn_get");
    // Read after the gift is taken, so that the difference shows the price of 200 alone.
    double diamonds = net().getDiamond();
    tap("btn_buy");
    confirm();
    step();
    EXPECT_EQ(net().getDiamond(), diamonds - 200);
    EXPECT_EQ(RedNodeManager::getVipBuyStatus(1), 2);

    play("特权卡");
    diamonds = net().getDiamond();
    const double life = MainRole::getAttr(net_maxhp).num();
    play("btn_buy");
    EXPECT_EQ(net().getDiamond(), diamonds - 1288);
    // The card's 30000 life grow by 15 %: 30000 * 1.15 = 34500.
    EXPECT_EQ(MainRole::getAttr(net_maxhp).num(), life + 34500) << "with his 15 % more life";
    EXPECT_TRUE(net().checkVipLevel(2, 2));
    play("btn_get", 2);
    EXPECT_EQ(net().getPlayerValue(attr_Vip2AwardStauts), 2);
}

TEST_F(VipTest, ALevelsFurtherDigsComeAtOnce) {
    rich = true;
    enterGame();
    serve();
    EXPECT_EQ(net().getPlayerValue(attr_Wabao_Count), 5);
    server.run(R"([["do", "count recharge", {"rmb": 30, "vipExp": 3000}]])");
    step();
    // The recharge lifts the player to level 3, and the digs go from 5 to 8 in the same step, with
    // no new day or login needed.
    EXPECT_EQ(net().getPlayerValue(net_vip), 3);
    EXPECT_EQ(net().getPlayerValue(attr_Wabao_Count), 8);
}

TEST_F(VipTest, TheSecondLevelsGiftLeadsToTheFirstRecharge) {
    enterAsVeteran();
    open("Panel_vip_base");
    step(1);
    tap("lay_btnlist", 2);
    play("btn_get");
    // The first recharge is offered when the window closes, so the gift has to be taken before
    // this.
    shut("Panel_vip_base");
    EXPECT_TRUE(isOpen("Panel_firstrecharge"));
}

TEST_F(VipTest, ALateAnswerLeavesTheLevelShownAlone) {
    // At level 3 the window opens on the next level, VIP4.
    enterGame({{"vip", 3}, {"vipBuyStatus", List{1, 1, 0}}});
    open("Panel_vip_base");
    step(1);
    EXPECT_SENT(C_2011_NULL, {});
    reply(0, {{"vipStatus", List{2, 2, 2}}});
    EXPECT_EQ(textOf("txt_vip"), "VIP4");
    tap("lay_btnlist", 5);
    // The fifth level cannot be chosen yet, so the tap leaves VIP4 on show.
    EXPECT_EQ(textOf("txt_vip"), "VIP4");

    tap("lay_btnlist", 1);
    tap("btn_buy");
    confirm();
    EXPECT_SENT(C_2019_IntIdMsg, {{"intValue", 1}});
    step(1);
    // The page is changed while the purchase of level 1 is still unanswered. The answer must count
    // for the level that was asked for, not for the one on show: level 2 can still be bought, and
    // level 1 is marked as bought.
    tap("lay_btnlist", 2);
    reply(0);
    EXPECT_EQ(textOf("btn_buy"), "购买");
    tap("lay_btnlist", 1);
    EXPECT_EQ(textOf("btn_buy"), "已购买");
}

TEST_F(VipTest, ACardIsBoughtOnceUntilTheAnswerComes) {
    enterGame();
    open("Panel_vip_base", 2);
    step(1);
    tap("btn_buy_all");
    EXPECT_SENT(C_2013_NULL, {});
    // While the purchase of all cards waits for its answer, a tap on a single card sends nothing;
    // otherwise the player could pay twice.
    tap("btn_buy", 2);
    EXPECT_NOT_SENT(C_2014_IntIdMsg);
    // The answer carries one end time, a minute ahead in milliseconds, as text. It makes the first
    // card valid and leaves the second as it was.
    reply(0, {{"strValue", numberText(net().getServerTime() + 60000)}});
    EXPECT_TRUE(net().checkVipLevel(2, 1));
    EXPECT_FALSE(net().checkVipLevel(2, 2));
}

TEST_F(VipTest, AnEndedCardGivesNothingUntilItIsRenewed) {
    enterAsVeteran();
    open("Panel_vip_base", 2);
    step(1);
    play("btn_get");
    // The card's end is put one second before today and the calendar one day back, so the day
    // changes with the card already over. The button then still reads 已领取, as no new gift comes
    // without a valid card.
    server.run(R"([["set", "attr_Vip1_EndTime", "${today - 1000}"], ["set", "calendar.day", "${today - 86400000}"]])");
    step(2);
    EXPECT_FALSE(RedNodeManager::checkVipTeQuan());
    EXPECT_EQ(textOf("btn_get"), "已领取");
    tap("btn_renew");
    confirm();
    step();
    EXPECT_TRUE(RedNodeManager::checkVipTeQuan());
    play("btn_get");
    EXPECT_EQ(net().getPlayerValue(attr_Vip1AwardStauts), 2);
}

TEST_F(VipTest, AMissingPrivilegeIsOffered) {
    enterGame();
    // The check returns false and also puts up the offer, which is read after a step.
    EXPECT_FALSE(MyUtil::checkPrivilege(2, 1));
    step(1);
    EXPECT_EQ(textOf("txt_tips"), "钻石特权可开启随身仓库功能");
    press("btn_ok");
    EXPECT_TRUE(isOpen("Panel_vip_tequan"));
}

TEST_F(VipTest, ASuperLuckyDropIsNotReplacedByAPlainOne) {
    enterGame();
    auto drop = [this](int type, const char* item) {
        push(S_2016_LuckyLootNotice, {{"type", type}, {"list", List{Record{{"strValue", item}, {"intValue", 1}}}}});
        step(1);
    };
    // The order matters: the notice of type 2 replaces the plain one, and the plain one after it
    // must not replace that in turn.
    drop(1, "I2300001");
    drop(2, "I2600001");
    drop(1, "I2300001");
    EXPECT_EQ(textOf("txt_name"), ItemConst::getItemName("I2600001"));
    // The bottom bar stays hidden for as long as the loot panel is open.
    EXPECT_FALSE(LayerManager::isBottomVisible());
    LayerManager::close("Panel_vip_luckloot");
    EXPECT_TRUE(LayerManager::isBottomVisible());
}
