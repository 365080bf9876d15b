/*
 * Checks what net() does for the player itself: names, teleports, the pet's mode, cultivation,
 * cards and skill cooldowns. The fixture supplies small config tables and a ghost, and a test then
 * calls a method of net() and looks at the request, the event or the state that follows. Where an
 * answer matters, the request has to be taken before reply(), which answers the one taken last.
 * The tables, the device and the settings live outside net(), so they are cleared again
 * afterwards.
 */
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/server_days.h"
#include "native/world/ghosts.h"
#include "net/net_test.h"

namespace {

class PlayerTest : public NetTest {
protected:
    PlayerTest() {
        // m1 lets the player fly out, m2 does not and counts as a cross map; N1 leads to the
        // transfer t1.
        GameConfigManager::gameMaps.setRows({{"m1", Record{{"canFlyOut", 1}}}, {"m2", Record{{"canFlyOut", 0}, {"iscross", 1}}}});
        GameConfigManager::gameNpcs.setRows({{"N1", Record{{"transferId", "t1"}}}});
        net().mCurMapId = "m1";
        net().mainGhost = CCNetGhost::create();
    }
    ~PlayerTest() override {
        GameConfigManager::gameMaps.drop();
        GameConfigManager::gameNpcs.drop();
        PlatformManager::device() = {};
        UserConfig::Data = {};
        MainRole::_taskTarget = {};
        NetCC::initClient();
    }
};

}  // namespace

TEST_F(PlayerTest, NamesShowWithoutTheOwnServer) {
    listen(EVENT_NAME_CHANGED);
    net().setName("yy_s2.Ann");
    EXPECT_EQ(net().getPlayerValue(Const::net_name), "Ann");
    EXPECT_EQ(net().playerData["name"], "yy_s2.Ann");
    EXPECT_EQ(eventNames(), "EVENT_NAME_CHANGED");
    struct Case { const char* channel; const char* full; const char* shown; };
    // Names of s2, the server in the player's own name, lose the prefix. On channel 25062 the
    // number decides the letter: 20005 becomes b5, 30002 becomes r2, 7 stays s7. An underscore in
    // the name itself must not be taken for the one in the prefix.
    const Case cases[]{
        {"morv", "yy_s2.Bob", "Bob"},
        {"morv", "yy_s5.Bob", "s5.Bob"},
        {"morv", "Bob", "Bob"},
        {"morv", "", ""},
        {"25062", "yy_s20005.Bob", "b5.Bob"},
        {"25062", "yy_s30002.Bob", "r2.Bob"},
        {"25062", "yy_s7.Bob", "s7.Bob"},
        {"morv", "yy_s2.Big_Bob", "Big_Bob"},
        {"morv", "Big_Bob", "Big_Bob"},
        {"morv", "s5.Big_Bob", "s5.Big_Bob"},
    };
    for (const Case& c : cases) {
        PlatformManager::device().platformId = c.channel;
        EXPECT_EQ(net().getRealName(c.full), c.shown) << c.full;
    }
    net().mServerID = "yy_s12";
    EXPECT_EQ(net().getRealServerIndex(), 12);
    net().mServerID = "x";
    EXPECT_EQ(net().getRealServerIndex(), 0);
}

TEST_F(PlayerTest, TeleportsAreRefusedBeforeAnythingChanges) {
    NetCC::addMainGhost(net().mainGhost, "me");
    listen(EVENT_TEXT_TIPS);
    EXPECT_FALSE(net().fly2Npc("N9"));
    net().mCurMapId = "m2";
    EXPECT_FALSE(net().flyByTransfer("t1"));
    EXPECT_TRUE(events.empty());
    // The two refusals before are silent; this one, called with true, puts up the tip.
    EXPECT_FALSE(net().fly2Npc("N1", true));
    EXPECT_EQ(events[0]["params"]["text"], "当前地图不允许传送");
    EXPECT_FALSE(net().need_play_turnmap);
    EXPECT_TRUE(sent.empty());
    EXPECT_TRUE(net().isKuaFu());

    net().mCurMapId = "m1";
    EXPECT_TRUE(net().fly2Npc("N1"));
    EXPECT_SENT(C_157_Str2Msg, ({{"strValue", "t1"}, {"strValue2", "m1"}}));
    EXPECT_TRUE(net().need_play_turnmap);
    EXPECT_EQ(MainRole::_taskTarget[2], "N1");
}

TEST_F(PlayerTest, ThePetsModeIsForcedOnlyWhereItDiffers) {
    struct Case { int mode; bool active, passive; bool sends, remembered; };
    // The first flag wants mode 1 and the second mode 0, and a mode already there sends nothing;
    // with neither flag the request goes out anyway. Only the change made for the first flag is
    // remembered.
    const Case cases[]{
        {0, true, false, true, true},   {1, true, false, false, false}, {1, false, true, true, false},
        {0, false, true, false, false}, {0, false, false, true, false},
    };
    for (const Case& c : cases) {
        net().hero = Record{{"attackType", c.mode}};
        net().passiveChangePetAttackType = false;
        net().changePetAttackType(c.active, c.passive);
        EXPECT_EQ(bool(takeSent(C_1174_NULL)), c.sends);
        EXPECT_EQ(net().passiveChangePetAttackType, c.remembered);
    }
}

TEST_F(PlayerTest, CultivationGoesOnByItselfWhenAllowed) {
    GameConfigManager::gameXiulian.setRows({{"3", Record{{"lingqi", 100}}}, {"4", Record{{"lingqi", 0}}}});
    UserConfig::Data = Record{};
    struct Case { int allowed, level, energy; bool sends; };
    // Level 3 costs 100, so 99 is too little; a cost of 0 and a level without a row stop it as
    // well.
    for (Case c : {Case{1, 3, 100, true}, {1, 3, 99, false}, {0, 3, 100, false}, {1, 4, 100, false}, {1, 9, 100, false}}) {
        UserConfig::setConf("IsAutoXiuLian", c.allowed);
        net().setPlayerValue(Const::attr_xiulian_lv, c.level);
        net().setPlayerValue(Const::attr_ling_count, c.energy);
        net().checkAutoXiuLian();
        EXPECT_EQ(bool(takeSent(C_2010_NULL)), c.sends) << c.level;
    }
    GameConfigManager::gameXiulian.drop();
}

TEST_F(PlayerTest, CardsAreWornAndRaisedWhenTheServerAgrees) {
    net().sendWearCard("K7", 2, 3);
    EXPECT_SENT(C_2151_IntStrMsg, ({{"intValue", 8}, {"strValue", "K7"}}));
    reply(1);
    EXPECT_FALSE(net().mCardList[2][3]);
    net().sendWearCard("", 2, 3);
    takeSent(C_2151_IntStrMsg);
    reply(0);
    // Taking a card off, with an empty id, is kept as the text null.
    EXPECT_EQ(net().mCardList[2][3], "null");
    for (int stars : {1, 2}) {
        net().sendCardStarUp(2, 3);
        takeSent(C_2152_IntIdMsg);
        reply(0);
        EXPECT_EQ(net().mCardStarList[2][3], stars);
    }
}

TEST_F(PlayerTest, ACastStartsTheCooldownOfALearntSkill) {
    listen(EVENT_SKILL_CDSHOW);
    net().skillInfo.set(210001, Record{{"id", 210001003}});
    // Four casts give one event: of these ids only 210001 is in skillInfo, and the cast below
    // brings no cd.
    for (int id : {210001, 210002, Const::SKILL_CARD}) net().useSkill({{"id", id}, {"cd", 3000}}, {{"skillId", "210001003"}});
    net().useSkill({{"id", 210001}}, {{"skillId", "210001003"}});
    EXPECT_EQ(events.size(), 1u);
    EXPECT_EQ(net().getSkill(210001)["cdEndTime"].num() - game::getTime(), 3000);
}
