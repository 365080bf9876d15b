// Enchanting, the three refining windows, beast souls and the atlas.
#include "app/manager/config/refine.h"
#include "app/manager/guide/growth.h"
#include "engine/input.h"
#include "with_items.h"

namespace {

class Refine : public WithItems {
protected:
    // The count of attempts is written on the item that lies in the bag, so the item has to be put
    // there first.
    static void putSoul(int slot, const std::string& id, int attempts) {
        put(slot, id);
        net().getItemInfo(1, slot).set("hunShouCount", attempts);
    }
    static int levelOfRing(int slot) { return net().getRingJianLianByIndex(slot)["lv"].i(); }
    // Stops with the request sent and unanswered, so that each test decides what happens before
    // the reply. The flag is set directly to skip the activation. The picked place has number 22,
    // while 19 is the one raised when nothing was picked.
    void enchantTheThirdPlace() {
        enter();
        net().mIsActiveFuMo = true;
        open("Panel_casting_base", {{"tab", 6}});
        tap("img_item_3");
        tap("btn_up");
        EXPECT_SENT(C_2231_Int2IdMsg, {{"intValue", 22}, {"intValue2", 2}});
    }
};

TEST_F(Refine, EnchantingIsActivatedRaisesAPlaceAndEarnsItsSets) {
    // Changed before the login, as the veteran would otherwise start with enchanting already
    // active and without the button to activate it.
    server.veteran()["pre"].set("fumoActive", 0);
    enterAsVeteran();
    open("Panel_casting_base", {{"tab", 6}});
    EXPECT_FALSE(shown("btn_up"));
    play("btn_jh");
    EXPECT_EQ(textOf("txt_suit_title", 1), "附魔1阶5件套");
    EXPECT_EQ(textOf("txt_suit_title", 2), "附魔10件套");
    int before = held("I2609001");
    play("btn_up");
    EXPECT_EQ(net().getEquipFumoLevel(19), 1);
    EXPECT_EQ(held("I2609001"), before - 20);
    EXPECT_EQ(textOf("txt_lv_now"), "当前1阶");
}

// The level has to be stored by something that outlives the window, or a reply that comes late
// would be lost.
TEST_F(Refine, AnEnchantmentIsStoredAfterTheWindowHasClosed) {
    enchantTheThirdPlace();
    shut("Panel_casting_base");
    reply(0, {{"intValue", 22}, {"intValue2", 1}});
    EXPECT_EQ(net().getEquipFumoLevel(22), 1);
}

TEST_F(Refine, AnEnchantmentBehindAnotherTabKeepsTheChosenPlace) {
    enchantTheThirdPlace();
    tap("tab_1");
    reply(0, {{"intValue", 22}, {"intValue2", 1}});
    tap("tab_6");
    EXPECT_EQ(textOf("txt_lv_now"), "当前1阶");
    // The second request names place 22 again: neither the reply nor the change of tabs has moved
    // the choice back to the first place.
    tap("btn_up");
    EXPECT_SENT(C_2231_Int2IdMsg, {{"intValue", 22}, {"intValue2", 2}});
}

TEST_F(Refine, TheDemonSlayerSetRisesOnlyWhereAPieceIsWorn) {
    enterAsVeteran();
    EXPECT_TRUE(GuideManager::checkJingLianTuMo());
    open("Panel_jinglian_tumo");
    play("btn_jh");
    play("btn_up");
    EXPECT_EQ(textOf("txt_lv_now"), "当前1级");
    EXPECT_EQ(textOf("txt_suit_title_12"), "总等级30级(1/30)");
    // Slot 19 of the worn gear is where the first place has its piece. With it gone, the press
    // must leave the level at 1.
    net().getBagItemInfo(0).remove(19);
    play("btn_up");
    EXPECT_EQ(net().getTmJingLianByPlace(0), 1);
}

TEST_F(Refine, RingsArePickedUpToTheDailyCountAndTheAnswerGoesToTheSlotThatAsked) {
    enter();
    put(0, "JE3000003", 1, true, 11);
    for (int slot = 0; slot < 5; ++slot) put(slot, "JE3000002");
    open("Panel_jinglian_ring");
    // The push says that three more rings may be used today. Five lie in the bag, so three are
    // picked, and at 30 points each they show as +90.
    push(S_2112_IntIdMsg, {{"intValue", 3}});
    tap("btn_up");
    EXPECT_EQ(told(), "请选择材料进行精炼");
    tap("btn_lv_1");
    EXPECT_EQ(told(), "今日吞噬数量已达上限");
    EXPECT_EQ(markupOf("txt_percent"), "0<font color='#00FF00'>+90</font>/30");
    EXPECT_EQ(textOf("txt_lv_next"), "2级");
    tap("btn_up");
    EXPECT_EQ(takeSent(C_2111_JielingJingLianResp)["list"].size(), 3u);
    // Another place is chosen while the answer is still on its way. The reply names no place, so
    // the level must go to the one that asked, 0, and not to 7.
    tap("item_7");
    tap("btn_lv_2");
    EXPECT_EQ(told(), "没有符合条件的装备");
    reply(0, {{"intValue", 2}, {"intValue2", 20}});
    EXPECT_EQ(levelOfRing(0), 2);
    EXPECT_EQ(levelOfRing(7), 0);
}

TEST_F(Refine, TheDotFollowsTheRingsThatAreLeft) {
    enter();
    put(0, "JE3000003", 1, true, 11);
    put(0, "JE3000002");
    open("Panel_shenjie");
    open("Panel_jinglian_ring");
    push(S_2112_IntIdMsg, {{"intValue", 3}});
    // Only the day's count changes from here on. The ring stays in the bag, so the dot goes out at
    // 0 and returns at 30 because of the count alone.
    push(S_2112_IntIdMsg, {{"intValue", 0}});
    tap("btn_lv_1");
    EXPECT_EQ(told(), "今日吞噬数量已达上限");
    EXPECT_FALSE(RedNodeManager::checkIsShowRed("ring_jl"));
    push(S_2112_IntIdMsg, {{"intValue", 30}});
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("ring_jl"));
    tap("btn_lv_1");
    EXPECT_NE(markupOf("txt_percent").find('+'), std::string::npos);
}

TEST_F(Refine, ALevelThatNeedsNothingHasAFullBarAndTheTopLevelNone) {
    enter();
    Value row = GameConfigManager::getGameRingJingLianByTypeLv(0, 0);
    Value need = row["cumCount"];
    // A need of zero would make the share of the bar 0 / 0, which must come out as 100.
    row.set("cumCount", 0);
    net().setRingJingLianInfo(1, 30, 0);
    put(0, "JE3000002");
    open("Panel_jinglian_ring");
    EXPECT_EQ(shown("node_bar").as<ProgressBar>().percent(), 100);
    // The row belongs to the shared table, so the old need is put back before other tests read it.
    row.set("cumCount", need);

    tap("item_1");
    EXPECT_TRUE(shown("img_full"));
    EXPECT_FALSE(shown("node_bar"));
    tap("list_bag", 1);
    EXPECT_EQ(told(), "当前已经精炼至满级");
}

TEST_F(Refine, AFullBarBreaksThroughAndHonourPicksOutlastTheSlot) {
    enterAsVeteran();
    int stones = held("I2604003");
    open("Panel_jinglian_ring");
    tap("btn_lv_2");
    play("btn_up");
    // This tap lands where the first one did, just as the bar has become full. It must not count
    // as the order to break through, which costs a stone.
    Input::tap(shown("btn_up").worldBox().centre());
    step(0.5);
    EXPECT_EQ(held("I2604003"), stones) << "a double tap only feeds";
    play("btn_up");
    EXPECT_EQ(levelOfRing(0), 6);
    EXPECT_EQ(held("I2604003"), stones - 1);
    shut("Panel_jinglian_ring");

    open("Panel_jinglian_rongyu");
    tap("txt_lv_5");
    // The materials are picked before the place is chosen, and the choice must not clear them.
    tap("img_item_0");
    play("btn_up");
    EXPECT_EQ(net().getRyJingLianByPlace(0)["level"], 7);
    EXPECT_EQ(held("RY3000001"), 0);
}

TEST_F(Refine, AmplifyingFollowsThePieceAndNotItsSlot) {
    enter();
    putSoul(0, "HS3101018", 7);
    open("Panel_hunshou_base");
    tap("list_bag", 1);
    EXPECT_EQ(shown("txt_rate").fields()["text"], "z15%");
    tap("btn_zengfu");
    // The request leaves only after a delay. Another realId in the same slot stands for a piece
    // that was swapped meanwhile, and then nothing may be sent.
    net().getItemInfo(1, 0).set("realId", "another");
    step(2);
    EXPECT_NOT_SENT(C_3421_Int2IdMsg);

    tap("list_bag", 1);
    tap("btn_zengfu");
    step(2);
    EXPECT_SENT(C_3421_Int2IdMsg, {{"intValue", 1}, {"intValue2", 0}});
    // The answer -2 means that the piece was destroyed. The choice goes with it, so the next tap
    // asks for an item.
    reply(0, {{"intValue", -2}});
    EXPECT_EQ(told(), "增幅失败装备已损坏！！！！");
    step(0.5);
    tap("btn_zengfu");
    EXPECT_EQ(told(), "请选择道具");
}

TEST_F(Refine, AnAttemptWithoutAnAnswerFreesTheListAgain) {
    enter();
    putSoul(0, "HS3101018", 7);
    open("Panel_hunshou_base");
    tap("list_bag", 1);
    tap("btn_zengfu");
    step(5);
    // The node is kept in a variable so that it can still be asked once it is hidden.
    Node lock = shown("lay_lock");
    ASSERT_TRUE(lock.visible());
    step(35);
    EXPECT_FALSE(lock.visible());
}

TEST_F(Refine, ABeastSoulIsAmplifiedAndSpentOnesBelowTheWornOneAreRecycled) {
    enterAsVeteran();
    Panel& window = open("Panel_hunshou_base");
    int cell = 2;
    // Looks for the first soul of level 1 from the second cell on and gives up at cell 8, so a
    // changed practice bag cannot make it run forever.
    for (tap("list_bag", cell); textOf("txt_level") != "魂兽等级：1级" && cell < 8;) tap("list_bag", ++cell);
    tap("btn_zengfu");
    step(2);
    EXPECT_EQ(textOf("txt_times"), "剩余增幅次数：7次");
    EXPECT_EQ(held("HS3101001"), 0);

    window.widget.get("btn_2").get("btn_tab").click();
    step(0.5);
    double money = net().mMoney;
    // The first band is tapped at the start and at the end, which takes its choice back and leaves
    // the two higher bands chosen.
    for (const char* band : {"btn_01-10", "btn_11-14", "btn_15-16", "btn_01-10"}) tap(band);
    press("btn_huishou");
    EXPECT_EQ(held("HS3101011"), 0);
    EXPECT_EQ(held("HS3101006") + held("HS3101015"), 2);
    EXPECT_EQ(net().mMoney, money + 242000);
}

TEST_F(Refine, TheAtlasStartsEachCategoryAtItsLowestListedLevel) {
    enter();
    open("Panel_equip_tujian");
    // The row is looked up anew at each call, because choosing a category fills the list again.
    auto firstLevel = [] { return shown("list_level", 1).get<Button>("btn_tab").title(); };
    EXPECT_EQ(firstLevel(), "21阶装备");
    tap("list_type", 3);
    EXPECT_EQ(firstLevel(), "1阶·屠魔");
}

}  // namespace
