// Element gems and the stone mine.
#include "app/manager/config/elements.h"
#include "app/manager/guide/gem_holes.h"
#include "app/panels/element_gems/mine_secretary.h"
#include "engine/input.h"
#include "practice/ways.h"
#include "veteran_page_test.h"

namespace {

// The mine is a page of the bag with its own index, which is also the first number in requests and
// item changes for its stones.
constexpr int kMine = ItemConst::yuansuGemIndex;

class ElementGems : public VeteranPageTest {
protected:
    static void openGems() { Player::tapFunctionButton("so_358"); }
    void openMine() { show("Panel_yuansu_baoshibase", {{"tab", 2}}); }
    // Gives the six holes of a place as one text: an id for a gem, "" for an open empty hole and
    // "null" for a closed one.
    static std::string holes(int place) { return toJson(net().getYuanSuGemListByIndex(place)); }
    static Button buttonOf(int hole) { return shown("gem_" + std::to_string(hole)).get<Button>("btn"); }
    static int inMine() { return net().getBagItemNumByType(kMine); }
};

TEST_F(ElementGems, HolesAreOpenedFilledAndEmptiedAndGemsComposed) {
    enterAsVeteran();
    fillBagWith(server, "I2712001,4;I5910005;I5910006;I5911001,9;I5912003");
    openGems();
    EXPECT_FALSE(buttonOf(5).visible()) << "holes open in order";
    const std::string before = wordsIn(shown("list_attribute"));
    play("可开孔");
    play("gem_3");
    play("替换");
    // The fourth hole went from "null" to "", and the better gem of the bag took the place of the
    // one in hole 1.
    EXPECT_EQ(holes(0), R"(["I5910006","I5911003","I5912003","","null","null"])");
    EXPECT_EQ(textIn(shown("gem_1"), "txt_level") + textIn(shown("gem_4"), "txt_level"), "6级");
    EXPECT_NE(wordsIn(shown("list_attribute")), before);
    hearFloatingTexts();
    buttonOf(5).click();
    EXPECT_EQ(told(), "所需道具不足");
    shut("Panel_buy_batch");

    tap("txt_compuse");
    // Nine gems of level 1 make three of level 2, and these make one of level 3; the price covers
    // all four steps.
    EXPECT_NE(promptText().find("105000元宝"), std::string::npos) << "three of level 2 and one of level 3";
    confirm();
    step(0.5);
    EXPECT_EQ(held("I5911003"), 1);

    // Empties the open holes only; the closed ones stay "null".
    play("btn_zhaichu");
    EXPECT_EQ(holes(0), R"(["","","","","null","null"])");
    tap("list_bag", 3);
    tapInTip("穿戴");
    tap("list_bag", 1);
    tapInTip("穿戴");
    // Two gems were worn one after the other, but only hole 1 is filled: the second took the place
    // of the first although other holes were empty.
    EXPECT_EQ(holes(0), R"(["I5910006","","","","null","null"])") << "a colour keeps its hole";
}

TEST_F(ElementGems, WearingAllTakesTheBestOfEachColourAndStoresLateAnswers) {
    enterAsVeteran();
    fillBagWith(server, "I5910005;I5910006;I5911002;I5912003;I5913004;I5914001;I2712001,5");
    net().mYuansuGemList.set(0, List{"I5910004", "", "I5911003", "", "null", "null"});
    openGems();
    takeOver();
    tap("btn_xiangqian");
    tap("可开孔");
    shut("Panel_yuansu_baoshibase");
    // Exactly three gems are worth a request: I5910006 beats the worn I5910004, while I5913004 and
    // I5912003 go to the two empty holes. I5911002 is weaker than the worn I5911003, and I5914001
    // finds no hole. The page is shut before the answers, so they must be stored without it.
    for (int count = 0; count < 3; ++count) answer(C_3225_Int2StrMsg);
    EXPECT_NOT_SENT(C_3225_Int2StrMsg);
    // The opened hole is stored too: the fifth turns from "null" to "".
    answer(C_3227_Int2IdMsg);
    EXPECT_EQ(holes(0), R"(["I5910006","I5913004","I5911003","I5912003","","null"])");
}

// A better gem goes before a hole that can be opened, and that before an empty hole that can be
// filled. The third bag offers the last two and shows only the "up" mark.
TEST_F(ElementGems, ATileMarksTheFirstThingThatTheBagOffers) {
    enterAsVeteran();
    const struct {
        const char *bag, *mark;
    } cases[] = {{"I5910004", ""},
                 {"I5912001", "img_ysbs_add.png"},
                 {"I5912001;I2712001,4", "img_ysbs_up.png"},
                 {"I5911004;I2712001,4", "img_ysbs_re.png"}};
    openGems();
    for (const auto& one : cases) {
        fillBagWith(server, one.bag);
        const Image mark = in("item_1", "img_state").as<Image>();
        EXPECT_EQ(mark.visible() ? mark.picture() : "", one.mark) << one.bag;
    }
}

TEST_F(ElementGems, TheSetBonusStartsAtItsLevelAndRoundsShares) {
    enter();
    const Value share = GameConfigManager::getGameYuanSuMineSuit()[1]["basicMagicPar"][3];
    const Value kept = share[1];
    // 0.29 * 100 is a little below 29 in floating point, so cutting off the fraction would show
    // 28%.
    share.set(1, 0.29);
    EXPECT_TRUE(GemHoles::setBonusText().starts_with("<br/><br/><br/>原石总等级<font color='#FF0000'>72级"));
    // Twelve places with one gem of level 6 make 12 * 6 = 72, just the level at which the bonus
    // starts and its text turns green.
    for (int place = 0; place < 12; ++place) net().mYuansuGemList.set(place, List{"I5910006"});
    const std::string text = GemHoles::setBonusText();
    // The row is part of the shared table, so it is put back before anything else can read it.
    share.set(1, kept);
    EXPECT_TRUE(text.starts_with("原石总等级<font color='#00FF00'>72级"));
    EXPECT_NE(text.find("<font color='#00FF00'>元素增伤:29%</font>"), std::string::npos) << text;
}

TEST_F(ElementGems, TheMineIsActivatedEnlargedGambledAndCollected) {
    enterAsVeteran();
    fillBagWith(server, "I2712001");
    openGems();
    tapInTip("采矿");
    EXPECT_EQ(textOf("txt_count"), "(8/25)");
    tap("btn_zhaomu");
    confirm();
    step(0.5);
    // The second miner brings five more cells, from 25 to 30.
    EXPECT_EQ(textOf("title_mine_value") + textOf("txt_count"), "2/6人(8/30)");
    play("btn_add");
    step(0.5);
    play("btn_ok");
    step(0.5);
    // Pressing a locked cell offers all cells up to it at one price, not just that one.
    press("list_item", 33);
    EXPECT_EQ(promptText(), "是否花费<font color='#00FF00'>200000元宝</font>将背包扩展到33格");
    confirm();
    step(0.5);
    EXPECT_EQ(textOf("txt_count"), "(8/33)");

    hearFloatingTexts();
    tap("btn_dushi");
    // Nothing can be collected while the gambling runs; 2.5 s are enough for it to get through all
    // stones.
    tap("btn_get");
    EXPECT_EQ(told(), "正在赌石中");
    step(2.5);
    tap("btn_dushi");
    EXPECT_EQ(told(), "空空如也");
    play("btn_get");
    EXPECT_EQ(inMine(), 0);
    EXPECT_FALSE(GemHoles::inBag().empty());
}

TEST_F(ElementGems, TheNewMineHasItsCellsWhetherTheirNumberComesBeforeOrAfterTheAnswer) {
    enterAsVeteran();
    takeOver();
    openMine();
    // The number of cells arrives while C_3228_NULL is still unanswered. Were it lost, the page
    // would not count 25 cells or offer cell 26 as the next.
    setValues({{Const::attr_yuansu_gem_bag, 25}});
    answer(C_3228_NULL);
    EXPECT_EQ(textOf("txt_count"), "(0/25)");
    press("list_item", 26);
    EXPECT_EQ(promptText(), "是否花费<font color='#00FF00'>100000元宝</font>将背包扩展到26格");
}

TEST_F(ElementGems, GamblingAllFollowsTheStonesWhenTheBagIsSorted) {
    enterAsVeteran();
    openMine();
    takeOver();
    tap("btn_dushi");
    // Works on a copy, so that the client learns of the stone's new cell only from the push.
    const Value stone = net().getItemInfo(kMine, 0).copy();
    stone.set("indexX", kMine);
    stone.set("indexY", 20);
    push(308, {{"changeList", List{stone}}});
    step(2);
    // The request must name cell 20, where the stone lies now, and not the cell it had when the
    // gambling began.
    EXPECT_SENT(C_3221_Int2StrMsg, {{"intValue", kMine}, {"intValue2", 20}, {"strValue", stone["realId"]}});
}

TEST_F(ElementGems, GamblingEndsWithThePage) {
    enterAsVeteran();
    openMine();
    takeOver();
    tap("btn_dushi");
    step(0.3);
    tap("镶嵌");
    // Proves that the gambling had begun; otherwise the silence afterwards would mean nothing.
    EXPECT_TRUE(takeSent(C_3221_Int2StrMsg));
    sent.clear();
    step(2);
    EXPECT_NOT_SENT(C_3221_Int2StrMsg);
}

TEST_F(ElementGems, OneMinerIsHiredAtATimeAndLateAnswersAreStored) {
    enterAsVeteran();
    openMine();
    takeOver();
    tap("btn_zhaomu");
    confirm();
    step(0.5);
    tap("btn_zhaomu");
    // No prompt may open while the first hiring is unanswered, or the player could pay twice.
    EXPECT_EQ(promptText(), "");
    shut("Panel_yuansu_baoshibase");
    // The sixth miner is the last, so the button must be missing when the page is opened again,
    // though the answer found it closed.
    answer(C_3220_NULL, {{"intValue", 6}});

    openMine();
    EXPECT_FALSE(shown("btn_zhaomu"));
    tap("btn_mishu");
    tap("btn_active");
    shut("Panel_yuansu_baoshibase");
    answer(C_3223_IdMsg);
    EXPECT_EQ(net().mGemMishuStatus, 1);
}

TEST_F(ElementGems, NoCellIsOfferedWhileAPurchaseIsUnanswered) {
    enterAsVeteran();
    openMine();
    takeOver();
    press("list_item", 26);
    confirm();
    step(0.5);
    EXPECT_SENT(C_309_ItemExpand, {{"intValue", 3}, {"intValue2", 25}, {"intValue3", 1}});
    press("list_item", 26);
    EXPECT_EQ(promptText(), "");
}

TEST_F(ElementGems, ADoubleTapGamblesAStoneAndThenCollectsItsGem) {
    enterAsVeteran();
    fillBagWith(server, "I2712001");
    openMine();
    auto doubleTap = [](int cell) {
        // Takes the place once, before the first tap, so that the second one hits the same point
        // even if a tip now lies over the cell.
        const Vec2 place = shown("list_item", cell).worldBox().centre();
        for (double pause : {0.15, 1.0}) {
            Input::tap(place);
            step(pause);
        }
        EXPECT_FALSE(shown("赌石") || shown("收取")) << "the tip of the first tap has gone";
    };
    doubleTap(1);
    const Value gem = net().getItemInfo(kMine, 0);
    EXPECT_TRUE(GameConfigManager::getGameYuanSuMineCfgById(gem["id"]));
    // The first double tap turned the stone into a gem in its cell; this one moves it to the bag
    // and leaves seven of eight.
    doubleTap(1);
    EXPECT_EQ(inMine(), 7);
    EXPECT_EQ(GemHoles::inBag().size(), 1u);
}

TEST_F(ElementGems, TheSecretaryAsksForYuanNotHundredthsAndStaysUntilSundayEnds) {
    enterAsVeteran();
    openMine();
    EXPECT_TRUE(hasDot("btn_mishu"));
    set("attr_weekrecharge_gold", 99999);
    EXPECT_FALSE(hasDot("btn_mishu"));
    EXPECT_EQ(MineSecretary::remainingTime(), "剩余:<font color='#FF0000'>未激活</font>");

    constexpr double kMondayAt1930 = 1704108600, kDay = 86400;     // at UTC+8; a Monday in all time zones
    net().mGemMishuStatus = 1;
    // From Monday 19:30 to the next Monday 00:00 there are 6 days and 4.5 hours. Five days later 1
    // day and 4 hours are left, and on Sunday only hours are shown.
    for (auto [days, text] : {std::pair{0, ">6天04时<"}, {5, ">1天04时<"}, {6, ">4小时<"}}) {
        net().setServerTime((kMondayAt1930 + days * kDay) * 1000);
        EXPECT_NE(MineSecretary::remainingTime().find(text), std::string::npos) << MineSecretary::remainingTime();
    }
}

TEST_F(ElementGems, TheSecretaryLeavesOnMondayAndOnceCalledAgainIsThereAfterTheNextLogin) {
    server.veteran()["pre2"].set("fennixStauts", 1);
    enterAsVeteran();
    // The new week takes the secretary away, and the recharge of this week allows calling her
    // again.
    server.run(R"([["emit", "new week"], ["set", "attr_weekrecharge_gold", 100000]])");
    openMine();
    EXPECT_EQ(net().mGemMishuStatus, 0);
    tap("btn_mishu");
    play("btn_active");
    // Logs in once more, so the status has to come from the server and not from what the page had
    // stored.
    net().sendPbMsg(C_2_IdMsg, {{"strValue", game::selectedId}});
    step();
    EXPECT_EQ(net().mGemMishuStatus, 1);
}

}  // namespace
