// The holy artefacts: activating and raising them, and their boss maps.
#include "cross_test.h"
#include "engine/input.h"
#include "practice/ways.h"

namespace {

using namespace Const;

class HolyArtefact : public CrossTest {
protected:
    static int essence() { return net().getItemCountById({}, "I5290008"); }
};

TEST_F(HolyArtefact, AWornOneIsActivatedAndRaisedOnEitherLine) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1176");
    for (int tab : {1, 2}) {
        SCOPED_TRACE(tab);
        // The function button has already opened the first line, so just the second has to be
        // opened by its tab.
        if (tab == 2) open("Panel_shengqi_base", {{"tab", tab}});
        step(0.5);
        EXPECT_TRUE(shown("btn_type_1").get("img_sele").visible());        // the window's tab is not the artefact
        EXPECT_TRUE(hasDot(tab == 1 ? "btn_1" : "btn_2"));
        EXPECT_TRUE(hasDot("btn_type_2"));
        // The third artefact can't be activated yet: it has no dot and its condition is written in
        // red. The second has a dot, and it is the one that is activated and raised below.
        EXPECT_FALSE(hasDot("btn_type_3"));
        tap("btn_type_3");
        EXPECT_NE(markupOf("txt_active").find("#FF0000"), std::string::npos);
        tap("btn_type_2");
        EXPECT_FALSE(shown("skill_1"));
        press("btn_active");

        // Both amounts are read after the activation, so the differences are the price of the
        // raise alone: 10 essences and 10000 power.
        const int items = essence();
        const double power = net().getPlayerValue(attr_FairyNum).num();
        press("btn_up");
        EXPECT_EQ(textOf("txt_lv_now"), "当前1级");
        EXPECT_EQ(essence(), items - 10);
        EXPECT_EQ(net().getPlayerValue(attr_FairyNum), power - 10000);
    }
    // Places count from 0, so btn_type_2 is place 1. One raise on each of the two lines gives 1 +
    // 1 = 2.
    EXPECT_EQ(net().getLevelYSSQByPlace(1) + net().getLevelYSSQSZByPlace(1), 2);
}

TEST_F(HolyArtefact, ASecondTapBeforeTheAnswerPaysNothing) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1176");
    // With the server silent, both taps fall before any answer. The first check takes the one
    // request out of those sent, so the second would find a request caused by the second tap.
    serve(false);
    tap("btn_up");
    tap("btn_up");
    EXPECT_SENT(C_3093_Int2IdMsg, {{"intValue", 0}, {"intValue2", 0}});
    EXPECT_NOT_SENT(C_3093_Int2IdMsg);
}

TEST_F(HolyArtefact, TheSecondHalfOfADoubleTapActivatesAndDoesNotRaise) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1176");
    step(0.5);
    tap("btn_type_2");
    // The spot is remembered before the first tap because btn_active gives way to btn_up. Tapping
    // by position, as a finger does, lets the second tap land on whatever is there by then.
    const Vec2 place = shown("btn_active").worldBox().centre();
    const int items = essence();
    for (double pause : {0.2, 0.5}) {
        Input::tap(place);
        step(pause);
    }
    EXPECT_TRUE(shown("btn_up"));
    // An unchanged number of essences shows that the second tap, 0.2 seconds after the first, did
    // not pay for a raise.
    EXPECT_EQ(essence(), items);
}

TEST_F(HolyArtefact, ItsLinksLeadToTheBossesThePetAndTheRecipeOfTheChosenOne) {
    enterAsVeteran();
    const struct {
        const char *link, *window, *shows;
    } cases[] = {{"txt_goto", "Panel_jzboss_base", "Panel_ysboss_rare"},
                 {"btn_huanwu", "Panel_pet_base", "Panel_zuzhou_huanwu"},
                 {"txt_hecheng", "Panel_bag", "冰之圣器"}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.link);
        // Each link leads away from the artefacts, so each case opens the window afresh, chooses
        // the third artefact again and closes the window it was led to.
        Player::tapFunctionButton("so_1176");
        tap("btn_type_3");
        press(one.link);
        EXPECT_TRUE(isOpen(one.window));
        EXPECT_TRUE(shown(one.shows));
        LayerManager::close(one.window);
    }
}

TEST_F(HolyArtefact, SkillsUnlockAtTheirLevelAndTheLastIsStillToCome) {
    enterGame();
    // Place 3 is shown under tab 4. At level 5 its first skill is lit and the second is not.
    net().setActiveStateYSSQ(3, 1);
    net().setLevelYSSQ(3, 5);
    open("Panel_shengqi_juexing", {{"tab", 4}});
    EXPECT_TRUE(shown("skill_1").get("node_effect").visible());
    EXPECT_FALSE(shown("skill_2").get("node_effect").visible());
    EXPECT_EQ(textIn(shown("skill_5"), "txt_title"), "25级");
    EXPECT_NE(markupOf("txt_cost").find("event:tips_I5290008_60"), std::string::npos);
    EXPECT_EQ(textIn(shown("list_now", 3), "txt_value"), "1.0%");
    // Listening has to begin before the tap, or the floating text would be missed.
    hearFloatingTexts();
    tap("skill_5");
    EXPECT_EQ(told(), "暂未开放，敬请期待");

    // The server's message names place 3 and level 20, and the open window must follow it. Nothing
    // comes after that level, so both costs are empty; joining them checks the two at once.
    tell(S_3093_Int3IdMsg, {{"intValue", 0}, {"intValue2", 3}, {"intValue3", 20}});
    EXPECT_TRUE(shown("img_full"));
    EXPECT_EQ(markupOf("txt_cost") + markupOf("txt_cost_xianli"), "");
}

TEST_F(HolyArtefact, TheGuardLeadsToTheBossesAndTheTrackerFollows) {
    enterAsVeteran();
    Player::talkTo("N1100115", "Panel_npcfun");
    tap("btn_into", 2);
    arriveOn("m85202");
    Player::talkTo("N8520204", "Panel_shengqi_boss");
    tap("btn_enter");
    step(2);
    EXPECT_FALSE(isOpen("Panel_shengqi_boss"));
    // The position is read from the server's state, so the walk must have been sent and not merely
    // drawn on the client.
    EXPECT_GT(server.state()["player"]["currentX"].i(), 25);

    // A 1 stands for 已刷新 and a 0 for 未刷新. The boss with the 0 is told first and yet must be listed
    // last.
    tell(S_190_NoticeBossStatusResp,
         {{"list", List{Record{{"strValue", "Mb8520201"}, {"intValue", 0}}, Record{{"strValue", "Mb8520203"}, {"intValue", 1}},
                        Record{{"strValue", "Mb8520202"}, {"intValue", 1}}}}});
    EXPECT_EQ(rowsOf("list_boss", {"name", "state"}), "焚天圣卫 (已刷新)|凝冰圣卫 (已刷新)|御风圣卫 (未刷新)");
    server.run(R"([["set", "attr_lingzhu_num", 112]])");
    step();
    EXPECT_NE(markupOf("txt_lingzhu").find("'#00FF00'>112/100"), std::string::npos);
}

TEST_F(HolyArtefact, TheDaysLimitIsThatOfThePearlsAlone) {
    constexpr char kStone[] = "I5290008", kPearl[] = "I5290012";
    enterAsVeteran();
    // With 99 pearls counted, there is room for just one more. The first kill gives 1 pearl and
    // the second 0, while both give their 10 stones.
    server.run(R"([["go", "m85202"], ["set", "attr_lingzhu_num", 99]])");
    for (int left : {1, 0}) {
        auto held = [](const char* item) { return net().getItemCountById({}, item); };
        const int stones = held(kStone), pearls = held(kPearl);
        server.run(R"([["emit", "kill", {"templateId": "", "currentX": 1, "currentY": 1}]])");
        step(0.2);
        EXPECT_EQ(held(kStone), stones + 10);
        EXPECT_EQ(held(kPearl), pearls + left);
    }
}

TEST_F(HolyArtefact, TheMapsRowDecidesTheWayOnward) {
    enterGame();
    net().mCurMapId = "m85206";
    // This is the row the game itself reads, so the changes below take effect at once and have to
    // be undone at the end.
    const Value map = GameConfigManager::getMapInfo("m85206");
    auto enter = [this] {
        open("Panel_shengqi_boss", {{"par2", "N8520604"}});
        press("btn_enter");
    };
    // An isSpecial of 0 is not the same as none. With 0 the map is entered directly by its id;
    // without the field the request goes by an NPC, the one given to the window unless the row has
    // an npcId, which then comes first.
    map.set("isSpecial", 0);
    enter();
    EXPECT_SENT(C_160_IdMsg, {{"strValue", "m85206"}});
    map.remove("isSpecial");
    enter();
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "N8520604"}, {"strValue2", "m85206"}});
    map.set("npcId", "N1100115");
    enter();
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "N1100115"}, {"strValue2", "m85206"}});
    // The row gets its fields back for whatever uses it after this test.
    map.remove("npcId");
    map.set("isSpecial", 1);
}

}  // namespace
