// The card window's tabs and activation, and the page of the worn cards.
#include "app/myutil/costs.h"
#include "cards/cards_test.h"
#include "practice/ways.h"

namespace {

using CardWindow = CardsTest;

// The cells are called "tab_" and a number, so cutting off four characters and joining the rest
// gives "134" for the tabs 1, 3 and 4.
std::string tabs() {
    std::string names;
    for (const Node& cell : Com_listView(Player::find("listview").id()).getItems()) names += cell.name().substr(4);
    return names;
}

TEST_F(CardWindow, FusionAndExchangeComeEachWithItsDay) {
    enterWithCards();
    // Tab 2 is there once the first day has come, tab 5 once the second has. The game stands at a
    // day from 7 to 9, so 7 is open and 10 is not: "7,20" adds tab 2, and "10,7" adds tab 5.
    for (const auto& [days, wanted] : {std::pair{"10,20", "134"}, {"7,20", "1234"}, {"10,7", "1345"}, {"1,1", "12345"}}) {
        setDays(days);
        net().setCardTiQuState(true);
        open("Panel_shenka");
        step(0.3);
        EXPECT_EQ(tabs(), wanted);
        EXPECT_TRUE(hasDot(shown("listview").get("tab_3"))) << days << ": no other dot's check takes it away";
        net().setCardTiQuState(false);
        EXPECT_FALSE(hasDot(shown("listview").get("tab_3")));
        shut("Panel_shenka");
    }
    setDays("10,20");
    // Tab 2 is asked for by name although its day is yet to come. Neither its page nor the first
    // one may open in its place.
    open("Panel_shenka", {{"tab", 2}});
    EXPECT_FALSE(isOpen("Panel_shenka_info") || isOpen("Panel_shenka_fusion"));
}

TEST_F(CardWindow, RefiningOpensOnlyOnItsAnswerAndWhileItIsWanted) {
    enterWithCards();
    showPage(1);
    tap("txt_get");
    EXPECT_SENT(C_2155_NULL, {});
    EXPECT_TRUE(isOpen("Panel_shenka_info"));
    // Another tab is chosen while the request is on its way, so the late answer must not pull the
    // player over to refining. The second attempt waits on the tab and does open it.
    tap("listview", 4);
    reply(0, {{"count", 1}});
    EXPECT_FALSE(isOpen("Panel_shenka_lianhua"));
    tap("listview", 3);
    EXPECT_SENT(C_2155_NULL, {});
    reply(0, {{"count", 1}});
    step(0.5);
    EXPECT_TRUE(isOpen("Panel_shenka_lianhua"));
    EXPECT_FALSE(isOpen("Panel_shenka_split"));
}

TEST_F(CardWindow, AnActivationCountsAlsoAfterTheWindowHasClosed) {
    enterWithCards();
    net().setCardActivate(0);
    open("Panel_shenka");
    EXPECT_FALSE(isOpen("Panel_shenka_info"));
    tap("btn_jihuo");
    EXPECT_SENT(C_2154_NULL, {});
    shut("Panel_shenka");
    EXPECT_FALSE(isOpen("Panel_shenka_activate"));
    // The window that asked is gone when the reply comes. Success must still be recorded and bring
    // the skill, so neither may depend on the window being open.
    reply(0);
    EXPECT_TRUE(net().getCardActivateState());
    EXPECT_TRUE(net().getSkill(Const::SKILL_CARD));
}

TEST_F(CardWindow, CardsThatArriveAfterThePageFillItsGridAndDots) {
    enterWithCards();
    wear({{"I5100002", 0}});
    // The bag is sent after the page has been drawn. The first card is better than the worn one
    // and earns a dot; the last id has no row in the configuration.
    showPage(1, {{"I5100003", 1}, {"I5102011", 2}, {"I5199999", 1}});
    EXPECT_TRUE(hasDot(shown("list_card", 1).get("btn_replace")));
    EXPECT_FALSE(hasDot(shown("list_card", 2).get("btn_wear")));
    EXPECT_TRUE(hasDot("list_rank", 3));
    EXPECT_TRUE(hasDot("listview", 1));
    tap("背包");
    // Stacks are counted here, not copies: one card and a pair of another make 2.
    EXPECT_EQ(textOf("txt_count"), "2/210") << "a card without a row is left out";
    EXPECT_EQ(Com_listView(shown("list_bag").id()).getData().size(), 211u);
    choose("img_filter", 4);
    EXPECT_EQ(textOf("txt_count"), "1/210");
    EXPECT_EQ(cardIn("list_bag", 1), "I5102011");
}

TEST_F(CardWindow, StarsScaleTheCardsAndTheirTotal) {
    enterWithCards();
    wear({{"I5100001", 3}, {"I5100012", 1}});
    showPage(1);
    // The range is one to two hundredths of the value: 8800 gives 88-176. The second card adds
    // 10300 and 103-206, which makes the total of 19100 and 191-382.
    EXPECT_EQ(textIn(shown("list_card", 1), "txt_value_1"), "8800");
    EXPECT_EQ(textIn(shown("list_card", 1), "txt_value_2"), "88-176");
    const std::string total = shown("list_attr").get<RichText>("txt_suit").markup();
    EXPECT_TRUE(total.find(">19100<") != std::string::npos && total.find(">191-382<") != std::string::npos) << total;
}

TEST_F(CardWindow, TheSuitShowsWhatIsReachedAndWhatComesNext) {
    enterWithCards();
    struct Case { const char *grades, *blocks; };
    // Each digit is the grade worn in one slot, with 0 for an empty one. A block counts the cards
    // of its grade or better, from 2, 4 and 5 upwards. For 233455 all six reach 2, so that block
    // is full and the next follows with the three cards from 4 up. At 555555 nothing comes next.
    const Case cases[]{
        {"233455", "优秀(6/6)卓越(3/6)"}, {"023455", "优秀(5/6)"}, {"123455", "优秀(5/6)"},
        {"444455", "卓越(6/6)完美(2/6)"}, {"555555", "完美(6/6)"},
    };
    for (const auto& [grades, blocks] : cases) {
        std::vector<std::pair<std::string, int>> worn;
        for (int slot = 0; slot < 6; ++slot)
            worn.push_back({grades[slot] == '0' ? "null" : "I51000" + std::to_string(slot) + grades[slot], 0});
        wear(worn);
        open("Panel_shenka_info");
        const std::string text = shown("list_suit").get<RichText>("txt_suit").markup();
        std::string seen;
        // A block is found by the words after its name. The name is two characters of three bytes
        // each, hence the 6 bytes before the match, and a count such as "(3/6)" takes 5.
        for (size_t at = text.find("</font>以上"); at != std::string::npos; at = text.find("</font>以上", at + 1))
            seen += text.substr(at - 6, 6) + text.substr(text.find('(', at), 5);
        EXPECT_EQ(seen, blocks) << grades;
        shut("Panel_shenka_info");
    }
}

TEST_F(CardWindow, ACardComesOffOnlyWhileThereIsASpareOne) {
    enterWithCards();
    wear({{"I5100002", 0}});
    showPage(1);
    // With no spare card in the bag the button gives just a message. The choice opens once one has
    // arrived.
    tap("btn_replace");
    EXPECT_EQ(told(), "尚未获得神卡");
    step(0.5);
    cardsArrive({{"I5100001", 1}});
    press("btn_replace");
    tap("list_card", 1);
    // A second tap on the same card takes the choice back, so the button finds nothing chosen.
    tap("list_card", 1);
    tap("btn_ok");
    EXPECT_EQ(told(), "尚未选择神卡");
    tap("脱下");
    EXPECT_SENT(C_2151_IntStrMsg, {{"intValue", 0}, {"strValue", ""}});
    reply(0);
    step(0.5);
    EXPECT_TRUE(shown("list_card", 1).get("img_cover").visible());
}

TEST_F(CardWindow, TheTenthStarIsTheLast) {
    enterWithCards();
    wear({{"I5100002", 9}});
    showPage(1);
    press("btn_up");
    EXPECT_EQ(textOf("txt_need"), "1110");
    EXPECT_EQ(textIn(shown("lay_next"), "txt_per"), "50%");
    tap("btn_ok");
    EXPECT_SENT(C_2152_IntIdMsg, {{"intValue", 0}});
    // The bare success is enough to move the card from 9 stars to 10. There the next step gives
    // way to a note, and the button disappears.
    reply(0);
    EXPECT_EQ(textIn(shown("lay_next"), "txt_label"), "已满级");
    EXPECT_FALSE(shown("btn_ok"));
}

TEST_F(CardWindow, ThePracticeGameLeadsThroughAllPages) {
    // Has to be set before the veteran enters, so that the practice game starts without the
    // activation and the button for it is there.
    server.veteran()["pre"].set("kapaiJiHuoStatus", 0);
    enterAsVeteran();
    auto copies = [](const char* id) { return net().getItemCountById(ItemConst::cardIndex, id).all; };
    auto play = [](std::string_view node, int position = 0) { press(node, position); };
    Player::tapFunctionButton("so_116");
    EXPECT_EQ(textOf("txt_skill_type"), "主动技能");
    play("btn_jihuo");
    LayerManager::closePanelsByLv(3);              // the new skill's pop-up
    step(0.6);
    ASSERT_TRUE(isOpen("Panel_shenka_info"));

    play("btn_replace");
    play("list_card", 2);
    play("btn_ok");
    EXPECT_EQ(net().mCardList[1][1], "I5100003");
    play("btn_up");
    play("btn_ok");
    EXPECT_EQ(net().mCardStarList[1][1], 4);
    shut("Panel_shenka_up");

    play("listview", 2);
    play("btn_put");
    play("btn_fuse");
    EXPECT_EQ(copies("I5101021"), 6);
    // Without a question on the screen the fusion has ended in an item window, which is closed;
    // otherwise the question is confirmed.
    if (promptText().empty()) shut("Panel_prompt_item");
    else confirm();

    play("listview", 4);
    // Read before the split, so that the gain of 70 can be told apart from what the veteran
    // already had.
    const double spirit = playerValue(Const::attr_shenka_exp);
    play("list_bag", 1);
    play("btn_split");
    EXPECT_EQ(playerValue(Const::attr_shenka_exp), spirit + 70);
    confirm();

    play("listview", 5);
    play("btn_exchange");
    EXPECT_EQ(copies("I5100005"), 1);

    play("listview", 3);
    play("快速炼化");
    confirm();
    step(1);
    play("btn_slot", 2);
    EXPECT_EQ(copies("I5102013"), 1);
    play("btn_add");
    confirm();
    step(0.5);
    EXPECT_EQ(textOf("txt_count"), "14");
}

TEST_F(CardWindow, InThePracticeGameAsManyAreDevouredAsTheSkillSays) {
    enterAsVeteran();
    // The range runs from 1 to 6, so six monsters stand next to the player while the skill takes
    // three. More are in reach than it may devour, which puts its limit to the test.
    server.run(R"~([["for", "n in range(1, 7)", [["spawn", "Mo1010101", "${player.currentX + 1}", "${player.currentY}"]]],
                    ["emit", "cast", {"skill": 150001}]])~");
    int devoured = 0;
    for (const Value& monster : server.state()["sight"]["monsters"].items()) devoured += monster["death"] == 1;
    EXPECT_EQ(devoured, 3) << "at its first level";
}

TEST_F(CardWindow, InThePracticeGameDevouringFillsASlotAndThePrivilegesLeadBackToSplitting) {
    enterAsVeteran();
    // One cast fills the next slot: the fifth holds a card afterwards and the sixth is still
    // empty.
    server.run(R"([["emit", "cast", {"skill": 150001}]])");
    Player::tapFunctionButton("so_116");
    press("listview", 3);
    EXPECT_TRUE(shown("list_slot", 5).get("lay_card").visible());
    EXPECT_FALSE(shown("list_slot", 6).get("lay_card").visible());

    // The link closes the card window. Closing the page it leads to must open the card window
    // again with the splitting page, not leave the player outside.
    press("txt_vip");
    EXPECT_FALSE(isOpen("Panel_shenka"));
    press("btn_close");
    EXPECT_TRUE(isOpen("Panel_shenka_split"));
}

}  // namespace
