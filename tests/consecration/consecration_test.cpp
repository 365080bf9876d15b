// Consecration, and the boss maps on which its materials drop.
#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/refine.h"
#include "practice/ways.h"
#include "with_items.h"

namespace {

class Consecration : public WithItems {
protected:
    // Puts the card straight into the player's buffs on the client. No server takes part, so this
    // suits the tests that answer requests by hand.
    static void giveBlackCard() {
        BuffManager::initBuffs(net().mId, List{Record{{"id", Const::Buff_heika}, {"buffid", "b1"}, {"count", 1}, {"lastTime", -1}}});
    }
    // Takes the panel's request for this kind and answers it. Each call uses up one request, so
    // the calls must follow the order in which tabs are opened: the first tab asks for kind 1,
    // tab_3 for 4 and tab_4 for 5.
    void answer(int kind, const Value& body) {
        EXPECT_SENT(C_2233_IntIdMsg, {{"intValue", kind}});
        reply(0, body);
    }
};

TEST_F(Consecration, TheVeteranActivatesRaisesAPlaceAndHuntsForMaterials) {
    // Has to come before the entry, so that the veteran arrives without consecration and the
    // activation can be played.
    server.veteran()["pre"].set("kaiguangActive", 0);
    enterAsVeteran();
    Player::tapFunctionButton("so_1016", "开光");
    EXPECT_EQ(textOf("txt_suit_title", 1), "开光6件套");     // nothing counts yet
    play("btn_jh");
    EXPECT_EQ(textOf("txt_suit_title", 1), "开光2阶6件套");
    // Counted only after the activation, so that the 25 stones are the price of raising place 6
    // alone.
    int stones = held("I2608002");
    tap("img_item_6");
    play("btn_up");
    EXPECT_EQ(net().getEquipKaiGuangLevel(6), 1);
    EXPECT_EQ(held("I2608002"), stones - 25);

    int tickets = held("I2214001");
    // Marks one boss as fallen until a minute from now. That is the fourth row, which reads as not
    // yet back, while the first one is up.
    server.run(R"([["set", "fallen.Mbf8200404", "${now + 60000}"]])");
    press("btn_goto");
    EXPECT_EQ(textOf("txt_state", 1), "已刷新");
    EXPECT_EQ(textOf("txt_state", 4), "未刷新");
    tap("btn_enter");
    step(2);
    EXPECT_EQ(net().mCurMapId, "m82011");
    EXPECT_EQ(held("I2214001"), tickets - 10);
    EXPECT_EQ(textOf("txt_percent"), "100/100");
    EXPECT_TRUE(shown("list_boss", 5));

    // The prompt belongs to the tracker: closing the tracker must take the prompt away too, or it
    // would stay behind without its owner.
    push(S_1103_IntStrMsg, {{"intValue", 2}, {"strValue", "20000"}});
    EXPECT_EQ(promptText(), "是否消耗讨伐令15恢复体力");
    shut("Panel_kgmaptab");
    EXPECT_EQ(promptText(), "");
}

// Level 99 stands for a place beyond the last step. The panel shows it as full instead of looking
// for a next step, and the button sends its request all the same.
TEST_F(Consecration, AtTheTopAndBeyondItThePlaceIsFullAndTheButtonStillSends) {
    enter();
    net().mIsActiveKG = true;
    net().setEquipKaiGuangLevel(1, 99);
    open("Panel_casting_base", {{"tab", 5}});
    tap("img_item_1");
    EXPECT_TRUE(shown("img_full"));
    EXPECT_EQ(textOf("txt_lv_next"), "已满阶");
    tap("btn_up");
    EXPECT_SENT(C_2231_Int2IdMsg, {{"intValue", 1}, {"intValue2", 1}});
}

// Walks through the tabs with different activities running, and checks that price, title and entry
// rule always belong to the tab in front. hd035 is off, which is what later refuses the entry on
// tab_4.
TEST_F(Consecration, AnotherTabForgetsThePriceOfTheLast) {
    enter({{"lv", 650}});
    giveBlackCard();
    for (const char* activity : {"hd028", "hd034"}) ActiveManager::showActive(activity, true);
    ActiveManager::showActive("hd035", false);
    // There is no ninth tab to show: the request of kind 1 is the same one that tab_1 sends below.
    open("Panel_kaiguang_map", {{"tab", 9}});
    answer(1, {});
    EXPECT_TRUE(shown("txt_title_hk"));

    tap("tab_3");
    EXPECT_FALSE(shown("txt_title_hk"));
    EXPECT_FALSE(shown("img_floor_bg"));
    // Until the tab's own answer has come there is nothing to enter, so the tap must not send the
    // first tab's map.
    tap("btn_enter");
    EXPECT_NOT_SENT(C_160_IdMsg);
    auto isUp = [](const char* boss) { return Record{{"list", List{Record{{"strValue", boss}, {"strValue2", "-1"}}}}}; };
    // The answer has the awaited kind, but its boss belongs to the first tab's maps. The panel
    // judges by the boss and drops it; the push with a boss of this tab is then accepted.
    answer(4, isUp("Mbf8200401"));
    EXPECT_FALSE(shown("txt_count")) << "a late answer for the first tab";
    push(S_2233_ShengLingMapResp, isUp("Mb82015001"));
    EXPECT_EQ(textOf("txt_count"), "0/10");
    tap("btn_enter");
    EXPECT_EQ(told(), "尚未满足进入条件");
    LayerManager::close("Panel_help");             // it sells the entry

    tap("tab_4");
    answer(5, {{"count", 9}});
    EXPECT_EQ(textOf("txt_count"), "0/30");
    tap("btn_enter");
    EXPECT_EQ(told(), "暂未开放或已结束");

    tap("tab_1");
    answer(1, {});
    tap("btn_enter");
    EXPECT_SENT(C_160_IdMsg, {{"strValue", "m82011"}});
}

// A count of 6 puts the price at 30. The time message makes the open panel ask again, and the
// answer without a count must bring the price back to 10 instead of leaving the old one.
TEST_F(Consecration, ANewDaysFirstEntryIsNotPaidLikeYesterdaysLast) {
    enter({{"lv", 650}});
    open("Panel_kaiguang_map");
    answer(1, {{"count", 6}});
    EXPECT_EQ(textOf("txt_count"), "0/30");
    push(S_29_IdMsg, {{"strValue", numberText(net().getServerTime())}});
    answer(1, {});
    EXPECT_EQ(textOf("txt_count"), "0/10");
}

TEST_F(Consecration, WhoHasSpentHisStaminaIsLedHomeFromTheNextFloorToo) {
    enterAsVeteran();
    // The stamina is already spent and the deadline is 30 seconds away. After 1 + 3 seconds and a
    // change of floor the player is still there and sees the prompt; 30 seconds later the deadline
    // has passed and he is back on m10101.
    server.run(R"([["go", "m82011"], ["set", "stamina.left", 0], ["set", "stamina.leavesAt", "${now + 30000}"]])");
    step(1);
    server.run(R"([["go", "m82012"]])");
    step(3);
    EXPECT_NE(promptText().find("恢复体力"), std::string::npos);
    EXPECT_EQ(net().mCurMapId, "m82012");
    step(30);
    EXPECT_EQ(net().mCurMapId, "m10101");
}

TEST_F(Consecration, EachBossLeavesTenPiecesOfWhatHisKindIsRaisedWith) {
    enterAsVeteran();
    for (const Value& boss : GameConfigManager::gameKaiGuangMap.rows().items()) {
        const std::string material = boss["rewardItem"][1].str();
        // Some entries carry a leading underscore that is not part of the item's id, so it is cut
        // off before counting.
        const std::string id = material.starts_with('_') ? material.substr(1) : material;
        const int before = held(id);
        // The stamina is refilled before each kill, so that a long table of bosses cannot run out
        // of it halfway.
        server.run(R"([["set", "stamina.left", 100], ["emit", "kill", {"templateId": "%s"}]])", {boss["id"]});
        step(0.1);
        EXPECT_EQ(held(id), before + 10) << boss["id"].str();
    }
}

TEST_F(Consecration, TheBlackCardsFirstEntryTakesNoTicket) {
    enterAsVeteran();
    server.run(R"([["do", "begin card", 202]])");
    // Two entries in a row: the first is free, the second costs the usual 10. Going home between
    // them makes the second a new entry.
    for (const int price : {0, 10}) {
        const int tickets = held("I2214001");
        net().enterMap("m82011");
        step(2);
        EXPECT_EQ(net().mCurMapId, "m82011");
        EXPECT_EQ(held("I2214001"), tickets - price);
        server.run(R"([["go", "m10101"]])");
        step(2);
    }
}

TEST_F(Consecration, NobodyPaysForMapsWhereNobodyStands) {
    enterAsVeteran();
    // Every row of the table gets a boss that returns in 90 seconds, so no map has one standing.
    // The remaining time is rounded up, hence the 2 minutes in the text. Neither an entry is
    // counted nor the map changed.
    server.run(R"([["for", "row in GameKaiGuangMap", [["set", "fallen[row.id]", "${now + 90000}"]]]])");
    hearFloatingTexts();
    net().enterMap("m82011");
    step(0.5);
    const std::string words = told();
    EXPECT_TRUE(words.ends_with("将在2分钟后再次出现")) << words;
    EXPECT_EQ(server.state()["consecration"]["entries"].size(), 0u);
    EXPECT_EQ(net().mCurMapId, "m10101");
}

TEST_F(Consecration, TheHoursAreRedWhileTheMapsAreShut) {
    enter({{"lv", 650}});
    // On the 14th, a Tuesday, the maps are open at 23:10 but shut at 23:45 and at 0:10; on Monday
    // they are shut even in the afternoon.
    struct { int day, hour, minute; bool runs; } cases[]{{14, 23, 45, false}, {14, 23, 10, true}, {14, 0, 10, false}, {13, 15, 0, false}};
    for (const auto& [day, hour, minute, runs] : cases) {      // the 13th is a Monday
        // The message carries milliseconds while the clock counts seconds. It is sent before the
        // panel opens, and the panel is shut after each case so that the next one starts from the
        // new time.
        push(S_29_IdMsg, {{"strValue", std::to_string(Clock::fromLocalDate({2023, 11, day, hour, minute, 0, 0, 0}) * 1000)}});
        open("Panel_kaiguang_map");
        // White has full green and red has none, so this one channel tells the two colours apart.
        EXPECT_EQ(shown("txt_desc").color().g, runs ? 255 : 0) << day << " " << hour << ":" << minute;
        shut("Panel_kaiguang_map");
    }
}

}  // namespace
