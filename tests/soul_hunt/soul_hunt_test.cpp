// The two soul hunts: drawing, the slots and the soul bag, and the exchange.
#include "app/const/Const.h"
#include "app/manager/config/heros.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/Com_listView.h"
#include "practice/ways.h"
#include "with_items.h"

namespace {

constexpr int kSoulBag = ItemConst::liehunBagIndex;

// Most tests here play the server by hand: a helper opens the page and answers its first request
// or pushes its data, then the test checks each request and replies to it. The tests that enter as
// the veteran let the test server answer instead. Positions in messages count from 0, while list
// cells and slots on the page count from 1.
class SoulHunt : public WithItems {
protected:
    // Cells count from 1, so the soul put at bag position 0 is tapped as cell 1.
    static void tapBagCell(int position) {
        listOf("list_bag").getItemAtIndex(position).get("node_item").children().at(0).click();
        step(0.6);
    }

    // ---- The draw page

    static Value tiers(std::string_view lit, const char* price = "100") {
        // Makes the state of the five tiers from the digits of those that are lit: "13" lights the
        // first and the third. The string_view around "12345" keeps the closing null of the
        // literal out of the loop.
        List all;
        for (char tier : std::string_view("12345")) all.push({{"intValue", lit.find(tier) != lit.npos ? 1 : 0}, {"strValue", price}});
        return all;
    }
    static Value grid(std::initializer_list<std::pair<int, const char*>> entries) {
        List all;
        for (auto [position, item] : entries) all.push({{"intValue", position}, {"strValue", item}});
        return all;
    }
    // Opens the draw page with money for several draws and 7 draws already counted. The ASSERT
    // leaves only this helper when it fails, not the test that called it.
    void hunt(std::string_view lit, const Value& items = List{}) {
        enter();
        net().mMoney = 1000;
        show("Panel_liehun_base");
        ASSERT_TRUE(takeSent(C_3042_NULL));
        reply(0, {{"typeList", tiers(lit)}, {"count", 7}, {"itemList", items}});
    }
    // Expects exactly one draw to be waiting: the first check takes it, the second finds no other.
    // The reply puts a soul at the position and tells which tiers are lit from now on.
    void answerDraw(int tier, std::string_view lit, int position) {
        EXPECT_SENT(C_3043_IntIdMsg, {{"intValue", tier}});
        EXPECT_NOT_SENT(C_3043_IntIdMsg);
        reply(0, {{"equipId", "LH0001001"}, {"index", position}, {"typeList", tiers(lit)}});
    }
    // Gives the filled positions counted from 0, each with a space before it, so cells 1 and 2
    // read " 0 1".
    static std::string filledCells() {
        std::string positions;
        for (int cell = 1; cell <= 20; ++cell)
            if (listOf("list_grid").getItemAtIndex(cell).get("node_item").visible()) positions += " " + std::to_string(cell - 1);
        return positions;
    }

    // ---- The level page

    struct Slot { const char* soul; int level; };
    // Pushes the slots before the page is shown, so it opens with them in place. The slots given
    // are unlocked, and the list is filled up to eight with locked ones.
    void levelPage(std::initializer_list<Slot> unlocked, int exp = 0) {
        List slots;
        for (const Slot& slot : unlocked) slots.push({{"intValue", 1}, {"intValue2", slot.level}, {"strValue", slot.soul}});
        while (slots.size() < 8) slots.push({{"intValue", 0}, {"intValue2", 0}, {"strValue", ""}});
        push(S_3049_LiehunEquipResp, {{"exp", std::to_string(exp)}, {"equipList", slots}});
        show("Panel_liehun_base", 2);
    }
};

TEST_F(SoulHunt, ADrawIsRefusedForWhatThePageCanSee) {
    List full;
    for (int position = 0; position < 20; ++position) full.push({{"intValue", position}, {"strValue", "LH0001001"}});
    hunt("1", full);
    // Each case passes the checks before its own: tier 2 is unlit though there is money, 99 is one
    // short of the price of 100, and with exactly 100 only the full grid is left to refuse the
    // draw.
    struct { int tier, money; const char* text; } cases[]{{2, 1000, "此档位未激活"}, {1, 99, "元宝不足"}, {1, 100, "神魂已满，请先拾取/吞噬神魂"}};
    for (const auto& [tier, money, text] : cases) {
        net().mMoney = money;
        tap("btn_tier", tier);
        EXPECT_EQ(told(), text);
        EXPECT_NOT_SENT(C_3043_IntIdMsg);
        shut("Panel_touch_tips");
        LayerManager::closePanelsByLv(3);
    }
}

TEST_F(SoulHunt, TheAutomaticHuntIsOneChainAtTheHighestLitTier) {
    hunt("1");
    // Two taps must start one chain, not two; answerDraw would notice a second request. The press
    // further down, while a draw is waiting, must not add one either.
    tap("btn_auto");
    tap("btn_auto");
    // This reply lights tiers 1 and 3, so the next draw of the chain has to ask for 3, the highest
    // lit one.
    answerDraw(1, "13", 0);
    press("btn_auto");
    answerDraw(3, "1", 20);                        // beyond the grid
    step(0.5);
    answerDraw(1, "", 1);
    step(0.5);
    EXPECT_NOT_SENT(C_3043_IntIdMsg);
    EXPECT_EQ(filledCells(), " 0 1");
    // Seven draws were counted on opening and three were answered since. The one beyond the grid
    // counts too, though it fills no cell.
    EXPECT_EQ(textOf("txt_count"), "10");

    // With no tier lit it has ended: a draw by hand does not take it up again.
    push(S_3046_NULL);
    tap("btn_tier", 4);
    answerDraw(4, "1", 2);
    step(0.5);
    EXPECT_NOT_SENT(C_3043_IntIdMsg);
}

TEST_F(SoulHunt, ATapDuringTheAutomaticHuntTakesItsTurnBetweenTwoDraws) {
    hunt("1");
    tap("btn_auto");
    // The draw is still unanswered, so picking up has to wait. It goes out in place of the next
    // draw, and the chain continues only after its reply.
    tap("btn_get");
    answerDraw(1, "1", 0);
    step(0.5);
    EXPECT_NOT_SENT(C_3043_IntIdMsg);
    EXPECT_SENT(C_3045_IntIdMsg, {{"intValue", -1}});
    reply(0, {{"itemList", List{}}});
    step(0.5);
    EXPECT_EQ(filledCells(), "");
    EXPECT_SENT(C_3043_IntIdMsg, {{"intValue", 1}});
}

// The automatic hunt goes on behind the question, and may light the tier by itself.
TEST_F(SoulHunt, TheFourthTierIsPaidForOnlyWhileItIsUnlit) {
    for (const char* litMeanwhile : {"14", "1"}) {
        hunt("1");
        tap("btn_auto");
        tap("btn_light");
        answerDraw(1, "1", 0);
        step(0.2);
        // The confirmation comes before the second draw is answered, so the payment is held back.
        // That answer decides: with "14" the tier is lit already and nothing is paid, with "1" the
        // payment goes out.
        confirm();
        EXPECT_NOT_SENT(C_3046_NULL);
        answerDraw(1, litMeanwhile, 1);
        // The request may rightly be there or not, so it is taken without a check and compared
        // with the state of the tier afterwards.
        const bool isPaid = bool(takeSent(C_3046_NULL));
        EXPECT_EQ(isPaid, litMeanwhile == std::string("1"));
        EXPECT_EQ(told(), isPaid ? "" : "此档位已激活");
        shut("Panel_liehun_base");
    }
}

TEST_F(SoulHunt, ATipActsOnlyOnTheSoulThatItWasOpenedFor) {
    hunt("1", grid({{0, "LH0001001"}}));
    press("img_slot", 1);
    // The server puts another soul into the same cell while the tip is open. Devouring by position
    // alone would now destroy the wrong soul, so nothing may be sent.
    push(S_3042_LiehunResp, {{"typeList", tiers("1")}, {"itemList", grid({{0, "LH0001003"}})}});
    press("吞噬");
    EXPECT_NOT_SENT(C_3044_IntStrMsg);
}

TEST_F(SoulHunt, OneKeyDevoursUpToTheChosenQualityAndPickingUpLeavesWhatTheServerKeeps) {
    // Holds one entry of each sort: 2 and 9 are souls within the chosen quality, 0 is a soul above
    // it, 4 is an item and no soul, and -1 and 25 lie outside the grid. Hence the request names
    // ",2,9", with a comma before each position.
    hunt("1", grid({{0, "LH0001002"}, {2, "LH0000005"}, {4, "I4510001"}, {9, "LH0001001"}, {-1, "LH0000001"}, {25, "LH0000001"}}));
    tap("img_quality");
    tap("list_choices", 2);
    tap("btn_tunshi");
    EXPECT_SENT(C_3044_IntStrMsg, {{"intValue", 1}, {"strValue", ",2,9"}});
    reply(0, {{"strValue", "1010"}});
    EXPECT_EQ(net().getLieHunExp(), 1010);
    tap("btn_tunshi");
    EXPECT_EQ(told(), "当前没有可吞噬的神魂");

    tap("btn_get");
    EXPECT_SENT(C_3045_IntIdMsg, {{"intValue", -1}});
    // The reply lists what is left: position 0 keeps its soul, while the empty id at 4 clears that
    // cell.
    reply(0, {{"itemList", grid({{0, "LH0001002"}, {4, ""}})}});
    EXPECT_EQ(filledCells(), " 0");
}

TEST_F(SoulHunt, LightingTheFourthTierGrowsDearer) {
    hunt("1");
    // The counts lie at the edges of the price steps: 9 still costs 500 and 10 already 1000, 99
    // costs 2000 and 100 already 2500.
    for (auto [times, price] : {std::pair{0, "500"}, {9, "500"}, {10, "1000"}, {99, "2000"}, {100, "2500"}}) {
        net().setPlayerValue(Const::attr_lh_diamond, times);
        press("btn_light");
        EXPECT_EQ(promptText(), std::string("是否花费") + price + "钻石点亮玄武猎魂");
        cancel();
        step(0.5);
    }
    push(S_3046_NULL);
    tap("btn_light");
    EXPECT_EQ(told(), "此档位已激活");
}

TEST_F(SoulHunt, ASlotIsUnlockedInItsTurnAndKeptWhenThePageHasClosed) {
    enter({{"lv", 510}});
    net().mMoney = 10000;
    // Only the first slot is unlocked, so the second is next in turn and, with the level and money
    // at hand, carries the dot. The third just gives a tip.
    levelPage({{"", 0}});
    EXPECT_TRUE(hasDot("item_2") && !hasDot("item_3"));
    press("item_3");
    EXPECT_TRUE(isOpen("Panel_touch_tips"));
    shut("Panel_touch_tips");
    press("item_2");
    EXPECT_EQ(promptText(), "是否消耗1万元宝开启此孔");
    confirm();
    // The request counts slots from 0, so 1 is the slot of item_2.
    EXPECT_SENT(C_3048_IntIdMsg, {{"intValue", 1}});
    // Closing the page before the reply shows that the unlocking is stored by the reply itself and
    // does not depend on an open page.
    shut("Panel_liehun_base");
    reply(0);
    EXPECT_EQ(net().getLieHunEquipInfoByIndex(2)["status"], 1);
}

TEST_F(SoulHunt, ABagPageNeedsNoReplyToFreeTheButtons) {
    enter();
    levelPage({{"LH0001001", 1}});
    press("btn_3");
    confirm();
    EXPECT_SENT(C_3053_NULL, {});
    step(0.6);
    // Each round asks the question first and lets the page count rise while it is open. The
    // confirmation was meant for the old count and must therefore send nothing.
    for (int pages : {2, 3}) {
        press("btn_3");                            // nothing has happened yet
        setValues({{Const::attr_lh_bag_page, pages}});
        confirm();
        EXPECT_NOT_SENT(C_3053_NULL);              // it would open and charge the fourth
    }
    press("btn_level_up");
    EXPECT_SENT(C_3047_IntIdMsg, {{"intValue", 0}});
}

TEST_F(SoulHunt, ALevelGoesToTheSlotThatWasSent) {
    enter();
    // The page chooses the second slot without a tap, and it stays chosen after its level has
    // risen. Both requests thus name index 1, and its level goes from 2 to 4.
    levelPage({{"LH0001001", 3}, {"LH0002001", 2}, {"LH0003001", 2}, {"", 0}}, 1);
    for (int closes : {0, 1}) {
        tap("btn_level_up");
        EXPECT_SENT(C_3047_IntIdMsg, {{"intValue", 1}});
        if (closes) shut("Panel_liehun_base");
        // The text of the reply is the experience left, not an amount to add: it goes from 1 to 9
        // and then to 5. The second reply comes after the page has closed and must still count.
        reply(0, {{"strValue", closes ? "5" : "9"}});
    }
    EXPECT_EQ(net().getLieHunEquipInfoByIndex(2)["level"], 4);
    EXPECT_EQ(net().getLieHunExp(), 5);
}

TEST_F(SoulHunt, TheSoulThatWasTappedIsDevouredWhereverItLiesByThen) {
    enter();
    const Value soul = put(0, "LH0000005", 1, false, kSoulBag);
    // Rearranges the bag directly, with no message to the page, so its first cell still stands for
    // the tapped soul. Another soul now lies at position 0; the tapped one moves to the given
    // cell, or is gone when that is 0.
    auto lieAt = [&](int cell, bool bound) {
        net().getBagItemInfo(kSoulBag).clear();
        put(0, "LH0001003", 1, false, kSoulBag).set("realId", "another");
        // The new item takes over the realId of the tapped soul, since that is what makes it the
        // same soul at another place.
        if (cell) put(cell, "LH0000005", 1, bound, kSoulBag).set("realId", soul["realId"]);
    };
    levelPage({{"LH0001001", 1}});
    for (auto [cell, bound] : {std::pair{0, false}, {3, true}, {3, false}}) {
        // Checks the round before: a soul that is gone must not be devoured, nor one that has been
        // bound meanwhile. Only the last round, with the soul free at position 3, leaves a
        // request.
        EXPECT_NOT_SENT(C_3044_IntStrMsg);
        tapBagCell(1);
        lieAt(cell, bound);
        press("吞噬");
    }
    EXPECT_SENT(C_3044_IntStrMsg, {{"intValue", 0}, {"strValue", "3"}});
    EXPECT_FALSE(hasDot("item_1"));
    reply(0, {{"strValue", "1000"}});
    // The dot waits for the experience in the reply, not for the request.
    EXPECT_TRUE(hasDot("item_1"));
}

TEST_F(SoulHunt, SortingTheBagNeedsNoReplyToFreeTheButtons) {
    enter();
    put(0, "LH0000005", 1, false, kSoulBag);
    levelPage({});
    press("btn_zhengli");
    EXPECT_SENT(C_318_Int2IdMsg, {{"intValue", kSoulBag}});
    step(0.5);
    tapBagCell(1);
    press("吞噬");
    EXPECT_SENT(C_3044_IntStrMsg, {{"intValue", 0}, {"strValue", "0"}});
}

TEST_F(SoulHunt, ABindReplySetsWhatWasAsked) {
    enter();
    const Value soul = put(0, "LH0001001", 1, false, kSoulBag);
    levelPage({});
    tapBagCell(1);
    press("绑定神魂");
    EXPECT_SENT(C_3052_Int3StrMsg, {{"intValue", kSoulBag}, {"intValue2", 0}, {"intValue3", 1}, {"strValue", "r0"}});
    soul.set("isBinded", 1);                       // an item change came first
    // The bound state is already 1 when the reply arrives. A reply that merely switched it over
    // would unbind the soul again.
    reply(0);
    EXPECT_EQ(soul["isBinded"], 1);
    tapBagCell(1);
    EXPECT_TRUE(shown("解除绑定") && shown("穿戴") && !shown("吞噬"));
}

TEST_F(SoulHunt, TheExchangeListsWhatIsOpenAtTheLevelThatTheSwitchNames) {
    enter();
    // Opening only on day 9999 takes this soul off the exchange list. The table is shared, so the
    // entry is removed again below.
    GameConfigManager::getGameCompositeById("LH0001003").set("openday", 9999);
    put(0, "I4510001", 200);
    show("Panel_liehun_dh");
    EXPECT_EQ(listOf("list").getItemNums(), 7);
    EXPECT_EQ(textOf("txt_level", 1), "10");
    EXPECT_FALSE(shown("btn", 2).touchable());
    tap("btn", 1);
    EXPECT_SENT(C_325_EqupCompose, {{"realId", "LH0002003"}, {"count", 1}, {"isBinded", 1}});
    tap("show_max");
    EXPECT_EQ(textOf("txt_level", 1), "1");
    GameConfigManager::getGameCompositeById("LH0001003").remove("openday");

    shut("Panel_liehun_dh");
    show("Panel_liehun_dh", {{"tab", 2}});
    EXPECT_EQ(textOf("txt_level", 1), "12");
}

TEST_F(SoulHunt, TheVeteranHuntsWearsAndExchanges) {
    enterAsVeteran();
    auto soulsInBag = [] { return net().getBagItemNumByType(kSoulBag); };
    Player::tapFunctionButton("so_1171", "tab_1");
    press("btn_light");                            // before a draw can light that tier by chance
    confirm();
    step(0.6);
    press("btn_tier", 3);
    EXPECT_EQ(filledCells(), " 0 1 2 3 4 5 6");
    press("img_slot", 1);
    press("吞噬");
    EXPECT_GT(net().getLieHunExp(), 5200);
    press("btn_auto");
    step(8);
    EXPECT_EQ(textOf("txt_count"), "141");
    press("btn_get");
    EXPECT_EQ(filledCells(), "");

    press("神魂");
    press("item_5");
    confirm();
    step(0.6);
    press("item_5");
    // Stops the test here if no soul was put on, since the level-up and the taking off below work
    // on this slot.
    ASSERT_NE(net().getLieHunEquipInfoByIndex(5)["itemId"], "");
    press("btn_level_up");
    EXPECT_EQ(net().getLieHunEquipInfoByIndex(5)["level"], 2);
    press("item_5");
    press("脱下");
    EXPECT_EQ(net().getLieHunEquipInfoByIndex(5)["itemId"], "");

    press("btn_4");
    EXPECT_EQ(net().getPlayerValue(Const::attr_lh_bag_page), 2);
    press("btn_3");
    confirm();
    step(0.6);
    EXPECT_FALSE(shown("btn_3").gray());
    press("btn_tunshi");
    confirm();
    step(0.6);
    EXPECT_EQ(soulsInBag(), 2);                    // the bound ones
    press("btn_duihuan");
    press("btn", 1);
    EXPECT_EQ(soulsInBag(), 3);
}

TEST_F(SoulHunt, AFullBagTakesThingsButNoSoulsAndSaysSo) {
    enterAsVeteran();
    hearFloatingTexts();
    // The number of souls is worked out from what already lies in the bag, so that it ends up full
    // whatever the veteran starts with.
    server.run(R"~([["for", "soul in range(1, 40 - size(itemsIn(23)))", [["give", "LH0001001", 5, 23]]]])~");
    show("Panel_liehun_base");
    press("btn_get");
    EXPECT_EQ(told(), "神魂背包已满，请先吞噬或开启新的一页");
    // Position 3 alone is emptied: it held a thing, which does not go into the soul bag. The souls
    // stay in the grid.
    EXPECT_EQ(filledCells(), " 0 1 2 4 5");
}

TEST_F(SoulHunt, TheSecondEditionHasItsTabsOnceItIsActivated) {
    enterAsVeteran();
    show("Panel_shouhun_base", 2);
    // Before activation the page hides its tabs and the automatic hunt; activating brings the
    // second tab but not a third.
    EXPECT_TRUE(isOpen("Panel_shouhun") && !shown("tab_1") && !shown("btn_auto"));
    press("btn_active");
    EXPECT_TRUE(shown("tab_2") && !shown("tab_3"));
    press("btn_light");
    EXPECT_EQ(plainText(textOf("txt_price", 4)), "本次无消耗");
    // Held against needed: four charms are there and one is used for each lighting.
    EXPECT_EQ(plainText(textOf("txt_light_cost")), "点灯符(4/1)");
    press("点灯符");
    EXPECT_TRUE(isOpen("Panel_buy_batch"));
    shut("Panel_buy_batch");
    press("btn_tier", 4);
    EXPECT_EQ(filledCells(), " 0");
    press("btn_get");

    press("魔魂");
    press("item_1");
    confirm();
    step(0.6);
    tapBagCell(1);
    press("穿戴");
    EXPECT_NE(net().getShouHunEquipInfoByIndex(1)["itemId"], "");
    press("btn_3");
    confirm();
    step(0.6);
    EXPECT_FALSE(shown("btn_3").gray());
}

}  // namespace
