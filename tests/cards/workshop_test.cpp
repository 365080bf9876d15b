// Fusing, exchanging, splitting and refining cards.
#include "cards/cards_test.h"

namespace {

// Plays the server by hand for the pages that fuse, exchange, split and refine cards. A test lays
// stacks in the bag, taps, checks the packet that went out and answers it, then reads labels,
// prompts and dots. The constructor has already entered the game. showSlots opens the refining
// page and answers its request; its numbers are the milliseconds a card still needs, and a slot of
// "null" follows them as an empty one.
class CardWorkshop : public CardsTest {
protected:
    CardWorkshop() { enterWithCards(); }

    void showSlots(int extractions, int purchases, const std::vector<int>& milliseconds) {
        List slots;
        for (int left : milliseconds) slots.push({{"strValue", "I5100003"}, {"strValue2", std::to_string(left)}});
        slots.push({{"strValue", "null"}, {"strValue2", "null"}});
        open("Panel_shenka", {{"tab", 3}});
        EXPECT_SENT(C_2155_NULL, {});
        reply(0, {{"count", extractions}, {"buycount", purchases}, {"list", slots}});
        step(0.3);
    }
    static std::string result() { return MyUtil::getItemIcon(shown("node_result")).getItemID().str(); }
};

// The id of the product tells which of the two stacks was put in. Four copies of I5100001 beat
// three of I5106001; with equal counts I5101001 beats I5100002, I5100002 beats I5100051, and
// I5100011 beats I5100001.
TEST_F(CardWorkshop, PutInPrefersCountThenTierThenGradeThenId) {
    showPage(2);
    // clang-format off
    const struct { Stacks stacks; const char* made; } cases[] = {
        {{{"I5106001", 3}, {"I5100001", 4}}, "I5100002"},
        {{{"I5100002", 3}, {"I5101001", 3}}, "I5101002"},
        {{{"I5100051", 3}, {"I5100002", 3}}, "I5100003"},
        {{{"I5100011", 3}, {"I5100001", 3}}, "I5100012"},
        {{{"I5100003", 9}, {"I5100001", 3}}, "I5100002"},         // beyond the limit
    };
    // clang-format on
    for (const auto& [stacks, made] : cases) {
        // The page stays open from case to case. Were the four copies of the first case still in
        // the bag, they would win the second one too, so the new stacks have to replace the old.
        cardsArrive(stacks);
        tap("btn_put");
        EXPECT_EQ(result(), made);
    }
}

TEST_F(CardWorkshop, FusionNeedsThreeCopies) {
    showPage(2, {{"I5100001", 1}, {"I5100004", 3}});
    EXPECT_EQ(cardIn("list_bag", 2), "");
    tap("btn_fuse");
    EXPECT_EQ(told(), "请先选择要融合的神卡");
    tap("btn_put");
    EXPECT_EQ(told(), "没有可以融合的神卡");
    tap("list_bag", 1);
    EXPECT_FALSE(MyUtil::getItemIcon(shown("node_item_2")).visible());
    tap("btn_fuse");
    EXPECT_EQ(told(), "融合需要3张相同的神卡");
    EXPECT_NOT_SENT(C_325_EqupCompose);
}

// An answer counts only while a fusion is waiting: the push before the tap shows no prompt, and
// the later answer is about the card that was sent, not about the one selected meanwhile.
TEST_F(CardWorkshop, FusionReportsWhatItSentAndNothingElse) {
    showPage(2, {{"I5100001", 3}, {"I5100012", 3}});
    tap("list_bag", 1);
    push(S_325_IntIdMsg, {{"intValue", 0}});
    EXPECT_EQ(promptText(), "");
    tap("btn_fuse");
    EXPECT_SENT(C_325_EqupCompose, {{"realId", "I5100002"}, {"count", 1}, {"isBinded", 1}});
    tap("list_bag", 2);
    tap("btn_fuse");
    EXPECT_NOT_SENT(C_325_EqupCompose);
    reply(0, {{"intValue", 0}});
    step(0.3);
    EXPECT_EQ(promptText(), "融合失败，获得10卡灵值");
}

TEST_F(CardWorkshop, CardsThatChangeAfterTheAnswerAreSeen) {
    showPage(2, {{"I5100001", 3}});
    tap("list_bag", 1);
    tap("btn_fuse");
    answer(C_325_EqupCompose, {{"intValue", 1}});
    shut("Panel_prompt_item");
    // The bag changes in a message of its own after the answer, so a page that refreshed on the
    // answer alone would go on showing I5100001.
    push(S_308_ItemChangeResp, {{"removeList", List{Record{{"intValue", 15}, {"intValue2", 0}}}},
                                {"addList", List{Record{{"id", "I5100002"}, {"count", 1}, {"currentIndexX", 15}, {"currentIndexY", 1}}}}});
    step(0.3);
    EXPECT_EQ(cardIn("list_bag", 1), "I5100002");
}

TEST_F(CardWorkshop, TheLimitPointsAtACardThatItLeavesOut) {
    showPage(2, {{"I5100003", 3}});
    EXPECT_TRUE(hasDot("btn_limit"));
    tap("img_limit");
    EXPECT_TRUE(shown("list_choices", 2).get("img_red").visible());
    tap("list_choices", 2);
    EXPECT_FALSE(hasDot("btn_limit"));
}

TEST_F(CardWorkshop, TheExchangeCountsCardsThatArriveLate) {
    net().setPlayerValue(Const::attr_shenka_exp, 300);
    showPage(5, {{"I5100004", 2}});
    EXPECT_NE(shown("list_card", 1).get<RichText>("txt_card").markup().find("#00FF00'>(2/2)"), std::string::npos);
    EXPECT_TRUE(hasDot("list_tab", 1));
    EXPECT_FALSE(hasDot("list_tab", 2));
}

TEST_F(CardWorkshop, SplittingTakesAtMostFifteenAndNeverThePerfectOnesByItself) {
    Stacks stacks{{"I5100005", 1}, {"I5100004", 1}, {"I5100004", 2}};
    // Places 6 to 23 give eighteen ids from I5101001 to I5103051, so there are more stacks than
    // the fifteen that one split takes.
    for (int place = 6; place < 24; ++place) stacks.push_back({formatText("I510%d0%d1", {place / 6, place % 6}), 1});
    showPage(4, stacks);
    tap("btn_split");
    EXPECT_EQ(told(), "未选择分解神卡");
    choose("img_limit", 3);
    tap("btn_put");
    tap("list_bag", 3);
    EXPECT_EQ(cardIn("list_chosen", 15), "I5100004") << "the best comes last, and once";
    EXPECT_NE(cardIn("list_chosen", 14), "I5100004");
    tap("btn_split");
    EXPECT_EQ(takeSent(C_2153_KaPaiFenJieResp)["list"].size(), 15u);
}

TEST_F(CardWorkshop, SplittingReportsWhatItSent) {
    showPage(4, {{"I5100001", 2}, {"I5100005", 1}});
    tap("list_bag", 1);
    tap("btn_split");
    EXPECT_SENT(C_2153_KaPaiFenJieResp, {{"list", List{Record{{"strValue", "I5100001"}}}}});
    tap("list_bag", 2);
    // The first split is still waiting. 20 for the two copies sent and 100 for I5100005 make 120,
    // yet the answer reports the 20 alone and clears the choice.
    EXPECT_EQ(textOf("txt_gain"), "120");
    reply(0);
    step(0.3);
    EXPECT_EQ(promptText(), "分解获得20卡灵值");
    EXPECT_EQ(textOf("txt_gain"), "0");
}

TEST_F(CardWorkshop, ASlotCountsDownAndTurnsOver) {
    showSlots(1, 0, {2500});
    EXPECT_FALSE(net().mCardTiQu);
    // The time left is rounded up: showSlots has used 0.3 of the 2.5 seconds, so 2.2, 1.2 and 0.2
    // read as 3, 2 and 1.
    for (const char* time : {"00:00:03", "00:00:02", "00:00:01"}) {
        EXPECT_EQ(textOf("txt_time"), time);
        EXPECT_EQ(textOf("txt_quality"), "??");
        step(1);
    }
    step(0.3);
    EXPECT_EQ(textOf("txt_quality"), "无瑕");
    EXPECT_TRUE(net().mCardTiQu);
    tap("提取");
    EXPECT_SENT(C_2157_IntIdMsg, {{"intValue", 0}});
    reply(0, {{"intValue", 0}});
    EXPECT_FALSE(shown("btn_slot"));
    EXPECT_FALSE(net().mCardTiQu);
}

TEST_F(CardWorkshop, BoughtExtractionsSurviveAFastRefining) {
    showSlots(0, 2, {0, 61000});
    // A finished card raises the flag only if an extraction is left to take it with; the purchase
    // below turns it true.
    EXPECT_FALSE(net().mCardTiQu);
    tap("btn_add");
    EXPECT_EQ(promptText(), "是否花费2000钻石购买10次提取次数？");
    confirm();
    EXPECT_SENT(C_2158_NULL, {});
    reply(0, {{"intValue", 10}, {"intValue2", 3}});
    EXPECT_FALSE(shown("btn_add"));
    EXPECT_EQ(textOf("txt_count"), "10");
    EXPECT_TRUE(net().mCardTiQu);
    step(0.3);
    tap("快速炼化");
    confirm();
    // Slots count from 0. The first card is done, so the button belongs to the second.
    EXPECT_SENT(C_2156_IntIdMsg, {{"intValue", 1}});
    shut("Panel_shenka");
    reply(0);
    EXPECT_TRUE(net().mCardTiQu);
}

TEST_F(CardWorkshop, ANewDayBringsItsExtractionsToTheOpenPage) {
    showSlots(0, 1, {0});
    tap("btn_add");
    push(S_29_IdMsg, {{"strValue", numberText(net().getServerTime())}});
    EXPECT_SENT(C_2155_NULL, {});
    reply(0, {{"count", 10}, {"buycount", 0}, {"list", List{{{"strValue", "I5100003"}, {"strValue2", "0"}}}}});
    EXPECT_EQ(textOf("txt_count"), "10") << "else they are bought once more";
    step(0.5);
    tap("btn_add");
    EXPECT_EQ(promptText(), "是否花费500钻石购买5次提取次数？");
    confirm();
    tap("btn_add");
    EXPECT_EQ(promptText(), "") << "the next one costs more, and only the answer tells it";
}

TEST_F(CardWorkshop, FastRefiningCostsEachStartedMinute) {
    showSlots(1, 0, {61000});
    // 60.7 seconds are left, which makes two started minutes at 3 diamonds each.
    tap("快速炼化");
    EXPECT_EQ(promptText(), "是否花费6钻石立即完成炼化？");
    step(62);
    confirm();
    EXPECT_NOT_SENT(C_2156_IntIdMsg) << "it is done by now";
}

}  // namespace
