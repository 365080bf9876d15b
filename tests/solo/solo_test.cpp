// The personal boss maps and those of the constellations: the way in, and inspiration.
#include "app/manager/buff/BuffManager.h"
#include "client_test.h"
#include "core/clock.h"

namespace {

using Solo = ClientTest;

TEST_F(Solo, AnNpcNamesWhatIsMissingAndAsksNothing) {
    enterGame();
    hearFloatingTexts();
    // The character has entered without any system being opened, so every NPC has a reason to
    // refuse. "anybody" stands for an NPC without a rule of its own and gets the message about 飞升.
    const std::pair<const char*, const char*> cases[]{
        {"N1010160", "黑卡特权未激活"},         {"N1010159", "黑卡特权未激活"},        {"N1010156", "荣誉系统未激活或未开启"},
        {"N1010161", "圣魂系统未激活或未开启"}, {"anybody", "飞升系统未激活或未开启"},
    };
    for (auto [npc, text] : cases) {
        LayerManager::open("Panel_solomap", {{"par2", npc}});
        step(1);
        EXPECT_EQ(told(), text);
        EXPECT_FALSE(isOpen("Panel_solomap"));
        EXPECT_NOT_SENT(C_194_IntIdMsg);
    }
}

TEST_F(Solo, TodaysRechargeOpensFurtherBossesAndTheBlackCardTheLast) {
    enterAsVeteran();
    // The black card is given for the whole test because N1010159 refuses whoever lacks it; only
    // the recharge differs between the cases.
    server.run(R"([["do", "buff", {"id": "${player.id}", "buff": "Player_heika"}]])");
    // An empty request means that the entry must be gray and is not tapped. The row is also the
    // last one expected, since the row after it must not exist.
    struct Case { const char* npc; int recharge, row; const char* boss; Value request; };
    // The first two cases stand on either side of the threshold: 6799 leaves the button gray, 6800
    // frees it. The request carries the recharge in hundreds, 6800 / 100 = 68.
    const Case cases[]{
        {"N1020116", 6799, 2, "飞升护法(350)级", {}},
        {"N1020116", 6800, 2, "飞升护法(350)级", {{"intValue", 0}, {"intValue2", 68}, {"strValue", "m81641"}}},
        {"N1010159", 0, 1, "黑卡飞升使(350)级", {{"intValue", 3}, {"intValue2", 0}, {"strValue", "m81644"}}},
    };
    for (const Case& each : cases) {
        step(1);
        net().setPlayerValue(Const::attr_todayrecharge_rmb, each.recharge);
        open("Panel_solomap", {{"par2", each.npc}});
        step(1);
        Node row = shown("list_map", each.row);
        EXPECT_FALSE(shown("list_map", each.row + 1));
        EXPECT_EQ(row.get<Text>("txt_name").text(), each.boss);
        EXPECT_EQ(row.get("btn_into").gray(), !each.request);
        if (each.request) {
            tap("btn_into", each.row);
            EXPECT_TRUE(sameBody(takeSent(C_191_Int2Str2Msg), each.request));
        }
        LayerManager::close("Panel_solomap");
    }
}

TEST_F(Solo, InspirationIsBoughtOneAtATimeUpToItsLimit) {
    enterGame();
    hearFloatingTexts();
    open("Panel_solomap_track");
    // Takes away the request that the page sent on opening, so that the reply below answers it.
    takeSent(C_193_NULL);
    // The time left comes in milliseconds and a begun second counts as a whole one: 60500 is shown
    // as 61 seconds, 00:01:01.
    reply(0, {{"fromx", 1}, {"fromy", 50}, {"tox", 0}, {"toy", 60500}, {"realid", "Mb8164501;Mb8164201"}});
    EXPECT_EQ(textOf("txt_left_time"), "00:01:01");
    EXPECT_EQ(textOf("txt_name"), "上古魂主");
    EXPECT_EQ(textOf("txt_buff_now_value"), "100%");
    // The second tap falls while the first request is still unanswered and must not buy again. The
    // failed reply then frees the button, so the next tap sends once more.
    tap("btn_guwu");
    tap("btn_guwu");
    EXPECT_TRUE(takeSent(C_192_NULL));
    EXPECT_NOT_SENT(C_192_NULL);
    reply(-1);
    tap("btn_guwu");
    EXPECT_TRUE(takeSent(C_192_NULL));
    // The reply brings the count to its limit of 10. From here the price is unknown and a tap is
    // refused on the spot, without a request.
    reply(0, {{"intValue", 10}, {"intValue2", 0}});
    EXPECT_EQ(textOf("txt_cost"), "???");
    EXPECT_EQ(textOf("txt_buff_next_title"), "已达上限");
    tap("btn_guwu");
    EXPECT_EQ(told(), "已达到最大鼓舞次数");
    EXPECT_NOT_SENT(C_192_NULL);
}

TEST_F(Solo, TheHonourMapHasItsSecondBossOnceHonourIsTransformed) {
    server.run(R"([["day", 95]])");
    enterAsVeteran();
    serve(false);
    open("Panel_solomap_track");
    // The same pair of ids gave 上古魂主 for the plain character in the test above; for the veteran on
    // day 95 the page has to name the other boss.
    push(S_193_EquipPutOn, {{"fromx", 1}, {"realid", "Mb8164501;Mb8164201"}});
    EXPECT_EQ(textOf("txt_name"), "荣誉守卫");
}

TEST_F(Solo, TheVeteranEntersTheSoulBossMapIsInspiredAndLeaves) {
    enterAsVeteran();
    press("btn_boss");
    press("元素BOSS");
    tap("map_1");
    // The walk to the NPC takes a varying time, so the test waits for the entry button and not for
    // a fixed number of seconds.
    Player::until("the NPC's list", [] { return bool(shown("btn_into")); });
    step(1);
    tap("btn_into");
    step(3);
    ASSERT_EQ(net().mCurMapId, "m81645");
    // Only hours and minutes are compared, because the seconds have already begun to run.
    EXPECT_EQ(textOf("txt_left_time").substr(0, 6), "00:29:");
    double diamonds = net().getDiamond();
    press("btn_guwu");
    // The first inspiration costs 100 diamonds and adds 10% to the 100% that the page starts from.
    EXPECT_EQ(net().getDiamond(), diamonds - 100);
    EXPECT_EQ(textOf("txt_buff_now_value"), "110%");
    tap("btn_tuichu");
    EXPECT_EQ(promptText(), "确定要退出上古禁地吗？<br/><font color='#FF0000'>退出后鼓舞buff将被清除，请谨慎操作</font>");
    confirm();
    step(3);
    EXPECT_EQ(net().mCurMapId, "m10101");
    EXPECT_FALSE(isOpen("Panel_solomapsh_track"));
}

TEST_F(Solo, AnInspirationThatWasLostWithTheLineHasRaisedThePrice) {
    enterAsVeteran();
    server.run(R"([["go", "m81645"]])");
    step(1);
    EXPECT_EQ(textOf("txt_cost"), "100钻石");
    // The count is raised on the server alone, so the client still shows the old price until it
    // enters the map again. One inspiration already bought makes the next one cost 200 instead of
    // 100.
    server.run(R"([["set", "solo.inspired", 1]])");
    net().mLastMapId.clear();                      // as the line comes back
    net().doEnterMap(net().mCurMapId, 20, 20, 0);
    step(1);
    EXPECT_EQ(textOf("txt_cost"), "200钻石");
}

TEST_F(Solo, WhoIsTakenOutOfTheMapIsNoLongerAskedWhetherToLeave) {
    enterAsVeteran();
    server.run(R"([["go", "m81645"]])");
    step(1);
    tap("btn_tuichu");
    ASSERT_TRUE(isOpen("Panel_prompt"));
    // The question belongs to the map. If it stayed open after the server had moved the player, a
    // late confirmation would ask to leave a map that he is no longer in.
    server.run(R"([["go", "m10101"]])");
    step(1);
    EXPECT_FALSE(isOpen("Panel_prompt"));
}

TEST_F(Solo, TheBossForARechargeStandsThereOnlyAfterIt) {
    enterAsVeteran();
    // Counts what the server has in sight, dead bosses included; that is why the count has to be
    // taken again after leaving and entering.
    auto bosses = [this] { return server.state()["sight"]["monsters"].size(); };
    server.run(R"([["go", "m81641"]])");
    EXPECT_EQ(bosses(), 1);
    // Going out and in again is part of the case: the bosses are set up on entering, so the
    // recharge shows only at the next visit.
    server.run(R"([["set", "attr_todayrecharge_gold", 6800], ["go", "m10101"], ["go", "m81641"]])");
    EXPECT_EQ(bosses(), 2);
    server.run(
        R"([["let", "boss", "${sight.monsters[1]}"], ["set", "boss.death", 1], ["do", "fall", "${boss}"], ["emit", "kill", "${boss}"]])");
    // Gives the slain boss ample time to come back. He must still lie dead, and a new visit must
    // find only the one that needs no recharge.
    Clock::step(400);
    step(2);
    EXPECT_EQ(server.state()["sight"]["monsters"][1]["death"], 1) << "once a day";
    server.run(R"([["go", "m10101"], ["go", "m81641"]])");
    EXPECT_EQ(bosses(), 1);
}

TEST_F(Solo, TheVeteranPaysForAConstellationAndSeesItsProgress) {
    enterAsVeteran();
    open("Panel_jzboss_base", {{"xingxiu_tab", 1}, {"group_id", 832}});
    step(1);
    tap("map_1");
    Player::until("the NPC's list", [] { return bool(shown("btn_into")); });
    step(1);
    double diamonds = net().getDiamond();
    tap("btn_into", 2);
    confirm();
    step(3);
    ASSERT_EQ(net().mCurMapId, "m84302");
    EXPECT_EQ(net().getDiamond(), diamonds - 200);
    EXPECT_EQ(textOf("txt_percent"), "0/10");
    // With 85% of his life left the boss has lost 15%, and only full tenths count, so the progress
    // reads 1/10 and not 2/10.
    server.run(R"([["set", "sight.monsters[1].curHp", "${sight.monsters[1].hp * 0.85}"]])");
    press("btn_guwu");
    EXPECT_EQ(textOf("txt_percent"), "1/10");
    EXPECT_TRUE(BuffManager::checkBuffByTemplateId(net().mId, "SoloGuWu_1"));
    EXPECT_EQ(textOf("txt_buff_now_value"), "10%");
    std::string time = textOf("txt_left_time");
    // A message with toy 0 must not reset the running clock, while the progress bar does follow it
    // down to zero.
    push(S_3453_EquipPutOn, {{"fromx", 1}, {"toy", 0}, {"realid", "0"}});
    EXPECT_EQ(textOf("txt_left_time"), time);
    EXPECT_EQ(shown("load_per").as<ProgressBar>().percent(), 0);
}

TEST_F(Solo, AWonStayEndsWhenItsTrackerSaysAlsoAfterARestartAndNoLootStaysBehind) {
    enterAsVeteran();
    server.run(R"([["go", "m81642"]])");
    step(2);
    EXPECT_EQ(textOf("txt_left_time"), "00:29:59");
    press("btn_guwu");
    server.run(R"([["set", "sight.monsters[1].curHp", 12345]])");
    // Entering a second time plays the restart of the client. The server keeps the stay, so both
    // the wound and the inspiration have to be there again.
    enterAsVeteran();
    step(1);
    EXPECT_EQ(server.state()["sight"]["monsters"][1]["curHp"], 12345) << "he stays wounded";
    EXPECT_TRUE(BuffManager::checkBuffByTemplateId(net().mId, "SoloGuWu_1")) << "and the player inspired";
    server.run(
        R"([["set", "player.currentX", 1], ["let", "boss", "${sight.monsters[1]}"], ["set", "boss.death", 1], ["emit", "kill", "${boss}"]])");
    // Loot must really lie on the map here, or finding none at the end would prove nothing.
    EXPECT_GT(server.state()["drops"]["m81642"].size(), 2u);
    step(5);
    enterAsVeteran();
    step(5);
    // The kill has replaced the half hour by a short countdown, and the restart in between has not
    // set it back.
    EXPECT_EQ(textOf("txt_left_time"), "00:00:10");
    // Two seconds more than the ten that are left, so the server must have ended the stay and
    // cleared the map's loot by then.
    step(12);
    EXPECT_EQ(net().mCurMapId, "m10101");
    EXPECT_EQ(server.state()["drops"]["m81642"].size(), 0u);
}

}  // namespace
