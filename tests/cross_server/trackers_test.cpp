// The trackers of the sealed realm, the nine heavens, and the guild and honour bosses.
#include "cross_test.h"
#include "edited_tables.h"
#include "native/world/ghosts.h"

namespace {

using CrossTrackers = CrossTest;

// One row of a boss list as the server sends it. State 1 means that the boss is alive.
Record boss(const char* id, int state) { return {{"strValue", id}, {"intValue", state}}; }

// Only Mb82201003 is both alive and listed, so it comes first and is the one the minimap gets.
// Mb82201004, raised to level 4500, and the unknown Mb0 are left out although their state is 1.
// The 2500 milliseconds are rounded up to 3 seconds.
TEST_F(CrossTrackers, TheSealedRealmListsLivingBossesFirstAndTellsTheMinimap) {
    const EditedTables edited(GameConfigManager::gameMonsters);
    enterUnserved();
    track("m82201");
    GameConfigManager::getMonster("Mb82201004").set("lv", 4500);
    tell(S_2041_ServerBossResp,
         {{"time", "2500"},
          {"count", 40},
          {"list", List{boss("Mb82201001", 0), boss("Mb82201002", 2), boss("Mb82201003", 1), boss("Mb82201004", 1), boss("Mb0", 1)}}});
    EXPECT_EQ(rowsOf("list_boss", {"name", "state"}), "封印尸王 (已刷新)|封印魔将 (未刷新)|封印妖后 (已击杀)");
    EXPECT_TRUE(LayerManager::callPanel("Panel_kuafu_boss", "getAliveList").same(Record{{"Mb82201003", true}}));
    EXPECT_EQ(textOf("txt_left_time"), "00:00:03");

    // The count of 7 must be ignored here, which the 40 below confirms.
    tell(S_2041_ServerBossResp, {{"time", ""}, {"count", 7}});         // without a time the score stays
    EXPECT_EQ(textOf("txt_left_time"), "00:00:03");
    // An answer with -1 leaves the score alone, while the one with 3 is taken.
    tell(S_2044_IntIdMsg, {{"errorNum", 5}}, -1);
    EXPECT_EQ(textOf("txt_score"), "积分:40");
    tell(S_2044_IntIdMsg, {{"intValue", 55}}, 3);
    EXPECT_EQ(textOf("txt_score"), "积分:55");
    // Zero is a real score and must not be mistaken for a missing one.
    tell(S_2044_IntIdMsg, {{"intValue", 0}});                  // all of it was exchanged
    EXPECT_EQ(textOf("txt_score"), "积分:0");
}

TEST_F(CrossTrackers, OnlyAnothersScoreGoesOnHisNamePlate) {
    enterUnserved();
    track("m82201");
    // The same message is told twice, for another player and for oneself. The first lands on the
    // other's ghost; one's own value must stay untouched.
    for (const Value& id : {Value("r2"), Value(net().mId)}) tell(S_2046_IntStrMsg, {{"strValue", id}, {"intValue", 77}});
    EXPECT_EQ(NetCC::getGhostByID("r2").NetAttr(Const::net_kuafu_score), 77);
    EXPECT_NE(net().getPlayerValue(Const::net_kuafu_score), 77);
}

TEST_F(CrossTrackers, HandingInTreasuresClosesTheDialogAlsoWithoutAGain) {
    enterUnserved();
    show("Panel_kuafu_exchange", {{"par1", 2}});
    press("上交密宝");
    EXPECT_SENT(C_2045_NULL, {});
    // The answer has no body, so nothing was gained: no prompt with items may open, but the dialog
    // has to close all the same.
    reply(0);
    step(0.6);
    EXPECT_FALSE(isOpen("Panel_kuafu_exchange") || isOpen("Panel_prompt_item"));
}

// The first message fills everything, the second changes a part. Both -1 and an absent field mean
// that the old value stays, so x becomes 2 while y stays 3, which gives "2,3". The 12 players and
// the yield of 30 remain, and only the total moves from 90 to 120.
TEST_F(CrossTrackers, AFloorKeepsWhatAMessageLeavesOut) {
    enterUnserved();
    track("m82303");
    tell(S_2054_JctPanelInfo,
         {{"time", "60000"}, {"opentime", "2500"}, {"lv", 12}, {"count", 3}, {"x", 1}, {"y", 3}, {"index", 30}, {"counter", 90}});
    EXPECT_TRUE(isOpen("Panel_time_altas"));
    tell(S_2054_JctPanelInfo, {{"lv", -1}, {"type", -1}, {"x", 2}, {"y", -1}, {"index", -1}, {"counter", 120}});
    EXPECT_EQ(textIn(shown("lay_1").parent(), "txt_title"), "八重天3层");
    EXPECT_EQ(textOf("txt_left_time"), "00:01:00");
    EXPECT_EQ(net().getPlayerValue(Const::attr_jct_kill), "2,3");
    EXPECT_EQ(
        markupOf(shown("img_top"), "txt_top"),
        "本层剩余人数:<font color='#00FF00'>12  </font>灵石产量:<font color='#00FF00'>30/10秒  </font>累计灵石:<font color='#00FF00'>120</font>");

    // No such panel is really opened. The line at the top follows the two events alone and makes
    // room while the other panel is said to be open.
    net().dispatchEvent(EVENT_PANEL_OPENED, {{"pName", "Panel_ghosthead"}});
    EXPECT_FALSE(shown("txt_top"));
    net().dispatchEvent(EVENT_PANEL_CLOSED, {{"pName", "Panel_ghosthead"}});
    EXPECT_TRUE(shown("txt_top"));

    // Empties the record of requests, so that the check below sees only what the change of floor
    // sends. Leaving the floors clears the kills.
    sent.clear();
    track("m82304");
    EXPECT_SENT(C_2054_NULL, {});
    track("m10101");
    EXPECT_EQ(net().getPlayerValue(Const::attr_jct_kill), "");
}

// The first title is one's own, recognised by the player's id: it goes on the map title, and its
// button sends nothing. The second is vacant and may be sought. Dying takes the map title away.
TEST_F(CrossTrackers, OnTheTopFloorOnlyAnothersTitleIsSought) {
    enterUnserved();
    track("m82309");
    tell(S_2054_JctPanelInfo,
         {{"type", 1},
          {"list",
           List{Record{{"strValue", "yy_s2.我"}, {"strValue2", net().mId}, {"strValue3", "ch0042"}}, Record{{"strValue3", "ch0043"}}}}});
    EXPECT_EQ(textIn(shown("list_title").parent(), "txt_title"), "八重天8层");
    EXPECT_EQ(rowsOf("list_title", {"txt_player"}), "我|暂无");
    EXPECT_EQ(net().getPlayerValue(Const::net_map_title), "ch0042");
    press("btn_seize", 1);
    EXPECT_NOT_SENT(C_2053_IdMsg);
    press("btn_seize", 2);
    EXPECT_SENT(C_2053_IdMsg, {{"strValue", "ch0043"}});
    net().dispatchEvent(EVENT_SELF_DEAD);
    EXPECT_EQ(net().getPlayerValue(Const::net_map_title), "");
}

TEST_F(CrossTrackers, WhoFellsATitlesHolderOnTheTopFloorTakesItHome) {
    enterAsVeteran();
    server.run(R"([["go", "m82309"]])");
    arriveOn("m82309");
    EXPECT_EQ(rowsOf("list_title", {"txt_player"}), "孤鸿|青鸾|暂无");
    // Three rivals fall, but only the first title changes hands; 青鸾 keeps the second and the third
    // stays vacant.
    for (const char* rival : {"r16", "r12", "r13"}) server.run(R"([["emit", "defeat", {"id": "%s"}]])", {rival});
    step(1);
    EXPECT_EQ(rowsOf("list_title", {"txt_player"}), "凌霄|青鸾|暂无");
    // On the floor the title is held only for the time being. It enters the player's own list
    // after the return to m10101.
    EXPECT_FALSE(net().titleList["ch0042"]);
    server.run(R"([["go", "m10101"]])");
    arriveOn("m10101");
    EXPECT_TRUE(net().titleList["ch0042"]);
}

// Shares are in thousandths: 5 reads 0.5% and 250 reads 25.0%. Anything below one thousandth, such
// as -3, is shown as <0.1%.
TEST_F(CrossTrackers, TheGuildBossRanksSharesAndOnlyHonourMessagesRefreshThem) {
    enterUnserved();
    track("m83053");
    EXPECT_SENT(C_2088_NULL, {});
    auto guild = [](const char* id, int share) { return Record{{"strValue", id}, {"strValue2", id}, {"intValue", share}}; };
    tell(S_2088_KfFamilyBoss, {{"time", "90000"}, {"hp", 5}, {"list", List{guild("g9", 1), guild("g1", -3)}}});
    EXPECT_EQ(textOf("txt_biaochehp") + textOf("txt_yuanbao"), "0.5%无");
    press("btn_family");
    // This message has no list. The ranks received before stay and are not emptied by it.
    tell(S_2088_KfFamilyBoss, {{"hp", 1}});
    EXPECT_EQ(rowsOf("list_rank", {"txt_rank", "txt_fenshu"}), "1 0.1%|2 <0.1%");
    EXPECT_EQ(shown("list_rank", 2).get("txt_name").color(), Const::COLOR_GREEN);
    tell(S_2087_KfFamilyBoss, {{"selfHp", 250}});
    EXPECT_EQ(textOf("txt_damage"), "25.0%");
}

// Both maps get the same message. On m83001 the hare is left out and the names lose their prefix;
// m85051 keeps the prefix and the hare, but drops Mb83001003, which has needMouse set.
TEST_F(CrossTrackers, HonourMapsShortenNamesAndTheElementsMapHasAFilterOfItsOwn) {
    const EditedTables edited(GameConfigManager::gameMonsters);
    enterUnserved();
    GameConfigManager::getMonster("Mb83001003").set("needMouse", 1);
    Value bosses{
        {"list", List{boss("Mb83001002", 0), boss("Mo1010101", 0), boss("Mb83001001", 0), boss("Mb83001003", 1), boss("Mb83001004", 2)}}};
    track("m83001");
    tell(S_190_NoticeBossStatusResp, bosses);
    // The rows follow neither the message nor the state: the one living boss stands second. States
    // 0 and 2 both read as not yet back.
    EXPECT_EQ(rowsOf("list_boss", {"name", "state"}), "雷霆战神 (未刷新)|寒冰祭司 (已刷新)|铁甲战将 (未刷新)|赤焰统领 (未刷新)");
    track("m85051");
    tell(S_190_NoticeBossStatusResp, bosses);
    EXPECT_EQ(rowsOf("list_boss", {"name"}), "荣誉·雷霆战神|荣誉·铁甲战将|荣誉·赤焰统领|野兔");
}

}  // namespace
