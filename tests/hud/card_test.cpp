// The player's card with its rings, and the map strip.
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "combat/in_fight.h"

using namespace Const;

namespace {

// Drives the player's card and the map strip through taps, events and server messages, then
// compares the messages sent and the texts shown. A test writes state into net() or pushes a
// message, fires the event that makes the HUD redraw, and reads the widgets of the "miniself"
// panel. The helpers keep that order: showRings fills the bag before its event, and chooseMode
// opens the list before it taps an entry.
class Card : public InFight {
protected:
    static Node card() { return LayerManager::getPanelByName("miniself")->widget; }
    static std::string textOnRing(std::string_view ring) { return card().get(ring).get<Text>("cd_text").text(); }
    void chooseMode(int mode) {
        // The list can still be open from an earlier choice, as the first test shows, so the
        // button is tapped only when it is closed.
        if (!shown("box_modes")) tap("btn_mode");
        // List entries count from one and modes from zero, so mode 0 is entry 1.
        tap("pk_listview", mode + 1);
    }
    void showRings(int revivePieces) {
        openSystems();
        // Slots are filled from 5 upwards: 3 pieces take 5 to 7. A later call with 5 pieces
        // rewrites those and adds 8 and 9, so the total becomes 5 and not 8.
        for (int slot = 5; slot < 5 + revivePieces; ++slot)
            net().setBagItemInfo(slot, {{"id", "I2100001"}, {"count", 1}}, ItemConst::reJieIndex);
        net().dispatchEvent(EVENT_DAY_UPDATE);
    }
};

TEST_F(Card, TheAttackModeChangesOnlyWithTheServersAnswer) {
    // Peace is already in force, so the choice sends nothing and leaves the list open.
    chooseMode(ATTACK_MODE_PEACE);
    EXPECT_NOT_SENT(C_371_IntIdMsg);
    EXPECT_TRUE(shown("box_modes"));
    // The refusal, -1, comes first: the second round then still finds the old label, which only
    // the 0 replaces.
    for (int result : {-1, 0}) {
        chooseMode(ATTACK_MODE_ALL);
        EXPECT_SENT(C_371_IntIdMsg, {{"intValue", ATTACK_MODE_ALL}});
        EXPECT_EQ(textOf("btn_mode"), "和平");
        reply(result);
    }
    EXPECT_EQ(textOf("btn_mode"), "全体");
    push(S_373_IntIdMsg, {{"intValue", ATTACK_MODE_SERVER}});
    EXPECT_EQ(net().mAttackMode, ATTACK_MODE_SERVER);
    EXPECT_EQ(textOf("btn_mode"), "阵营");
}

TEST_F(Card, BeginnersAndThoseWithoutAGuildAreRefused) {
    net().mLevel = NEW_MAN_LEVEL;
    chooseMode(ATTACK_MODE_ALL);
    net().mLevel = NEW_MAN_LEVEL + 1;
    NetCC::getMainGhost().setNetValue(net_guild_id, "");
    chooseMode(ATTACK_MODE_FAMLIY_GOODBAD);
    // One check covers both refusals: the first by level, where NEW_MAN_LEVEL itself still counts
    // as a beginner, the second by guild at one level more.
    EXPECT_NOT_SENT(C_371_IntIdMsg);
    chooseMode(ATTACK_MODE_GOODBAD);
    EXPECT_SENT(C_371_IntIdMsg, {{"intValue", ATTACK_MODE_GOODBAD}});
}

TEST_F(Card, MoneyIsShortened) {
    // Amounts are cut, not rounded: 99999 is 9.9999 units of ten thousand and reads 9.9. A zero
    // decimal is dropped, as in 10500, and 101000 shows none although it is 10.1.
    const std::pair<int, const char*> amounts[] = {{9999, "9999"}, {10500, "1万"}, {12345, "1.2万"}, {99999, "9.9万"}, {101000, "10万"}};
    for (auto [amount, text] : amounts) {
        changeValues(net().mId, {{attr_money, amount}});
        EXPECT_EQ(textOf("txt_money"), text);
    }
}

TEST_F(Card, ANewRechargeTakesThePlaceOfARunningCount) {
    RichText progress = card().get<RichText>("txt_yugaoyi_huo");
    changeValues(net().mId, {{attr_todayRmbItem, 0}});
    changeValues(net().mId, {{attr_Vip_Exp, 10}, {attr_todayRmbItem, 5000}});
    step(0.5);
    // This arrives half a second into the first count. The text must end at 51, which is 5100 /
    // 100, and not at the 50 of the count it replaces.
    changeValues(net().mId, {{attr_Vip_Exp, 50}, {attr_todayRmbItem, 5100}});
    step(2);
    EXPECT_EQ(progress.markup(), "今日充值51元，再充值0.5元可升级");
    changeValues(net().mId, {{attr_Vip_Exp, 60}});
    changeValues(net().mId, {{net_vip, 13}});
    EXPECT_EQ(textOf("vip_lv"), "1");
    // Level 13 reads as 1 beside this picture, so the number starts again there.
    EXPECT_EQ(shown("img_vip").as<Image>().picture(), "SVIP.png");
}

TEST_F(Card, OnlyACompleteRingCountsItsCooldown) {
    Value row{{"id", "TJ_fuhuo1"}, {"needShow", 1}, {"MP1Par", List{0, 60000}}};
    buff(net().mId, "CombaBuff1", "revive");
    Value revive = BuffManager::getBuff(net().mId, "revive");
    revive.set("data", row);
    revive.set("lock", 25000);
    revive.set("lockEnd", net().getServerTime() + 25000);
    showRings(3);
    // With three of five pieces the ring shows its count and stays gray, although the lock is
    // already running.
    EXPECT_EQ(textOnRing("btn_fuhu"), "3/5");
    EXPECT_TRUE(shown("btn_fuhu").gray());

    showRings(5);
    EXPECT_EQ(textOnRing("btn_fuhu"), "25");
    // 25000 ms are left of the 60000 in MP1Par, which is 41.7 percent.
    EXPECT_NEAR(shown("btn_fuhu").get<ProgressBar>("cd_mask").percent(), 41.7, 0.1);
    step(25.2);
    EXPECT_EQ(textOnRing("btn_fuhu"), "");
}

TEST_F(Card, TheStatesUnfoldInAFightWithAPlayer) {
    net().setBagItemInfo(13, {{"id", "I2100001"}, {"count", 1}}, ItemConst::zhuanshengEquipIndex);
    // Zero pieces add nothing to the bag; the call is needed for opening the systems and for the
    // event.
    showRings(0);
    push(S_373_IntIdMsg, {{"intValue", ATTACK_MODE_ALL}});
    changeValues(net().mId, {{net_pkstate, 1}});
    seePlayer("p");
    // Seeing a player is not enough; the button waits until that player is selected.
    EXPECT_FALSE(shown("btn_wudi"));
    CCGhostManager::selectSomeOne("p");
    step();
    EXPECT_TRUE(shown("btn_wudi"));
    MainRole::clearAimGhost();
    step();
    EXPECT_FALSE(shown("btn_wudi"));
}

using MapStrip = InFight;

TEST_F(MapStrip, EachKindOfMapIsLeftItsOwnWay) {
    auto leave = [this](const char* map) {
        net().mCurMapId = map;
        net().dispatchEvent(EVENT_SHOW_MAP_EXIT);
        tap("btn_out");
        confirm();
        step(0.5);
    };
    EXPECT_FALSE(shown("btn_out"));
    leave("m30204");
    EXPECT_SENT(C_161_IdMsg, {{"strValue", "m30204"}});
    leave("m85215");
    EXPECT_NOT_SENT(C_161_IdMsg);
    net()._watchWar = true;
    // The same map as in the first round now sends another message, because watching a war goes
    // before the map's own way out.
    leave("m30204");
    EXPECT_SENT(C_453_NULL, {});
    net()._watchWar = false;
    push(S_158_SwitchMapResp, {{"mapId", "m10101"}, {"x", 40}, {"y", 46}});
    EXPECT_FALSE(shown("btn_out"));
}

TEST_F(MapStrip, TheQuestionWhetherToLeaveGoesWithItsMap) {
    net().dispatchEvent(EVENT_SHOW_MAP_EXIT);
    tap("btn_out");
    ASSERT_TRUE(isOpen("Panel_prompt"));
    // The map changes while the question is open, and an answer would then concern a map already
    // left.
    push(S_158_SwitchMapResp, {{"mapId", "m10101"}, {"x", 40}, {"y", 46}});
    EXPECT_FALSE(isOpen("Panel_prompt"));
}

TEST_F(MapStrip, ARecommendationKeepsTheLimitedItemAway) {
    Value row = GameConfigManager::getItemInfo("I2100001");
    row.set("limitTime", 1000);
    auto offer = [] {
        net().dispatchEvent(EVENT_XIANSHI_ITEM, {{"item_info", Record{{"id", "I2100001"}, {"lastTime", net().getServerTime() + 3000}}}});
    };
    net().dispatchEvent(EVENT_JINRITUIJIAN_STATE, {{"id", "1"}});
    // The offer comes while a recommendation is up and must not show; once that has ended, the
    // same offer does.
    offer();
    EXPECT_TRUE(shown("btn_tuijian"));
    EXPECT_FALSE(shown("img_tuijian"));
    net().dispatchEvent(EVENT_JINRITUIJIAN_STATE);
    offer();
    EXPECT_EQ(shown("img_tuijian").get<Text>("txt_time").text(), "00:00:03");
    step(3.2);
    EXPECT_FALSE(shown("img_tuijian"));
    // Takes back the test's own change to the item's row.
    row.remove("limitTime");
}

}  // namespace
