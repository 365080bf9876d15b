// What the server changes of figures, and of the player above all.
#include "in_world.h"

#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"

using namespace Const;

namespace {
// Pushes the server's messages about values, clothes and notices, and checks what becomes of them:
// the stored value, the events told to listeners, and the lines on a figure's plate. An empty id
// in changeValues means the player, another id a figure that was brought into sight before.
// Relations depend on both sides, so a change of the player must also reach the figures already in
// sight. Reading eventNames empties the list, so each reading covers what happened since the one
// before.
class Changes : public InWorld {};
}

TEST_F(Changes, OwnValuesComeFromTheLoginRecords) {
    // Awkward forms on purpose: a number as text, an empty text for a number, a wing record
    // without fields, and values left out altogether, such as the gold, which must read 0.
    push(S_2_LoginInitResp,
         {{"id", "r1"},
          {"name", "yy_s2.云游"},
          {"lv", 20},
          {"mapId", "m30204"},
          {"attackSpeed", 1.23456},
          {"attackAppendForBossHarm", 0.99999999},
          {"bindMoney", "120000"},
          {"transformResId", ""},
          {"death", 2},
          {"fashionHide", 1},
          {"cloak", Record{}}});
    struct Case { int key; Value value; };
    const Case cases[]{
        {net_name, "云游"},
        {attr_AtkSpeed, 1.2345},
        {attr_attack_append_boss, 1},
        {attr_money, 120000},
        {attr_gold, 0},
        {net_transform_res, 0},
        {net_dead, false},
        {net_fashion_show, false},
        {net_wing_res, 0},
        {ys_wing_effect, 0},
        {net_cloth_res, getDefaultCloth(0)},
        {net_group, ""},
        {attr_lh_bag_page, 2},
        {attr_fs_jx_reward, ""},
    };
    for (const auto& one : cases) EXPECT_EQ(net().getPlayerValue(one.key), one.value) << attributeName(one.key);
}

TEST_F(Changes, OwnGrowthIsToldOnce) {
    // Known old values, set before anyone listens, so that the events below can only come from the
    // second change.
    changeValues("", {{attr_gold, 100}, {net_level, 150}});
    listen(EVENT_SELFHP_CHANGE);
    listen(EVENT_ATTRIBUTE_CHANGE);
    // Three changes of health make one event, the gold makes the other, and the level, which is
    // 150 already, must not appear in it.
    changeValues("", {{attr_gold, 600}, {net_hp, 10}, {net_hp, 20}, {net_maxhp, 30}, {net_level, 150}});
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[0]["name"], EVENT_SELFHP_CHANGE);
    Value gold = events[1]["msg"][attr_gold];
    // Both numbers in one check: 600 * 1000 + 100 = 600100.
    EXPECT_EQ(gold["newValue"].i() * 1000 + gold["oldValue"].i(), 600100);
    EXPECT_FALSE(events[1]["msg"].has(net_level));
    EXPECT_EQ(net().mGold, 600);

    events.clear();
    // The player's own id in place of the empty one, by the other message: the level is stored,
    // but neither event is told.
    changeValues(net().mId, {{net_level, 160}}, S_399_updatePlayerAttr);
    EXPECT_EQ(eventNames(), "");
    EXPECT_EQ(net().mLevel, 160);

    // Speeds come as percentages, 150 for 1.5 and 2 for 0.02, but 1 and 1.05 both mean the plain
    // speed 1. The 2 before each of them moves the speed away from 1, so that a change that was
    // ignored would show.
    struct { double sent, speed; } speeds[] = {{150, 1.5}, {100, 1}, {2, 0.02}, {1, 1}, {2, 0.02}, {1.05, 1}};
    for (const auto& one : speeds) {
        changeValues("", {{net_speed, one.sent}});
        EXPECT_EQ(net().getPlayerValue(net_speed), one.speed) << one.sent;
    }
}

TEST_F(Changes, CrimesMakeEnemiesAndCampsFriends) {
    // Set before anyone comes into sight, as the mode decides who is an enemy.
    net().mAttackMode = ATTACK_MODE_GOODBAD;
    seePlayer("p");
    listen(EVENT_ADD_ATTACKER);
    listen(EVENT_REMOVE_ATTACKER);
    changeValues("p", {{net_pkvalue, 300}});
    EXPECT_EQ(eventNames(), "EVENT_ADD_ATTACKER");
    EXPECT_EQ(lineOf("p", "mNameLabel").color(), COLOR_RED5);
    seeMonster("guard", "Mo3020401", {{"group", "1"}});
    EXPECT_EQ(valueOf("guard", net_pk_relation), PK_ENEMY);
    // A second event, for the guard: monsters of another camp count as attackers like players do.
    EXPECT_EQ(eventNames(), "EVENT_ADD_ATTACKER");
    changeValues("", {{net_group, "1"}});          // the player joins a camp
    EXPECT_EQ(valueOf("guard", net_pk_relation), PK_FRIEND);
    // The player's camp alone does not clear p, who has not joined it yet.
    EXPECT_EQ(lineOf("p", "mNameLabel").color(), COLOR_RED5);
    changeValues("p", {{net_group, "1"}});
    // Covers both joinings, the player's and that of p, and allows one removal in all.
    EXPECT_EQ(eventNames(), "EVENT_REMOVE_ATTACKER");
    EXPECT_EQ(lineOf("p", "mNameLabel").color(), COLOR_LIGHT_BLUE);
    // A change for someone out of sight must simply be passed over.
    changeValues("nobody", {{net_pkvalue, 1}});
}

TEST_F(Changes, WhoJoinsTheGuildIsNoEnemyAnyMore) {
    net().mAttackMode = ATTACK_MODE_FAMLIY;
    seePlayer("p", {{"familyId", "g2"}});
    auto isEnemy = [] { return valueOf("p", net_pk_relation) == PK_ENEMY; };
    EXPECT_TRUE(isEnemy());
    // p does not change here: the player's new guild has to be compared anew with everyone in
    // sight. The player began in "g1", so "g2" was hostile.
    changeValues("", {{net_guild_id, "g2"}});
    EXPECT_FALSE(isEnemy());
    changeValues("p", {{net_guild_id, "g3"}});
    EXPECT_TRUE(isEnemy());
}

TEST_F(Changes, LooksFollowWhatIsWorn) {
    seePlayer("p", {{"clothItemId", "E3001002"}, {"usedFashionId", "fs001"}, {"fashionHide", 0}});
    Value fashion = valueOf("p", net_cloth);
    // The 1 hides the fashion, as fashionHide does at login, and the gear beneath it comes out.
    changeValues("p", {{net_fashion_show, 1}});
    Value gear = valueOf("p", net_cloth);
    EXPECT_NE(gear, fashion);
    // An empty resId takes the piece off, which leaves the default clothes and not the hidden
    // fashion.
    push(S_311_EquipBroadcastResp, {{"id", "p"}, {"index", 1}, {"resId", ""}});
    EXPECT_EQ(valueOf("p", net_cloth), getDefaultCloth(0));
    // A transformation replaces the clothes and brings its own feet.
    push(S_20_Str2Msg, {{"strValue", "p"}, {"strValue2", "1005"}});
    EXPECT_EQ(valueOf("p", net_cloth), 1005);
    EXPECT_EQ(valueOf("p", net_foot), 435020);
    push(S_21_Str2Msg, {{"strValue", "p"}});
    // What returns is the state beneath the transformation: the gear was taken off before it, so
    // the default clothes.
    EXPECT_EQ(valueOf("p", net_cloth), getDefaultCloth(0));
}

TEST_F(Changes, NoticesLeaveTheirMark) {
    listen(EVENT_JINRITUIJIAN_CJTZ_CHANGE);
    // One message with four notices, each kept in a place of its own by its intValue; the 3 under
    // key 5 becomes a key of continuityMaps.
    push(S_3003_updatePlayerAttr,
         {{"list", List{{{"intValue", 0}, {"strValue", "0"}},
                        {{"intValue", 5}, {"strValue", "3"}},
                        {{"intValue", 12}, {"strValue", "7"}},
                        {{"intValue", 9}, {"strValue", "1"}}}}});
    EXPECT_EQ(net().mSignPoint, 0);
    EXPECT_TRUE(net().continuityMaps.has(3));
    EXPECT_EQ(net().mEmailPoint, 7);
    EXPECT_TRUE(net().mHangUpTime);
    push(S_3003_updatePlayerAttr, {{"id", ""}});
    // One event for each message and not for each notice, even when the message has no list.
    EXPECT_EQ(events.size(), 2u);
}

TEST_F(Changes, PlatesStackUpwards) {
    seePlayer("p", {{"familyname", "听雨阁"},
                    {"rank", "1"},
                    {"zhuanshengLv", 2},
                    {"titleList", List{{{"intValue", 1}, {"strValue", "ch0001"}}}},
                    {"jctkill", "3,5"}});
    // Below the name, which stands at height 0, so that the strict comparison also holds for the
    // first line.
    float below = -1;
    for (const char* line : {"mNameLabel", "mOtherLabel", "mOther1Label", "mTitileSpr"}) {
        EXPECT_GT(plateOf("p").child(line).y(), below) << line;
        below = plateOf("p").child(line).y();
    }
    EXPECT_EQ(lineOf("p", "mOtherLabel").text(), "听雨阁 帮主");
    EXPECT_EQ(plateOf("p").child("mKillSpr_3").as<Image>().picture(), "head_jiuchongtain1.png");
    EXPECT_EQ(plateOf("p").child("mKillSpr_5").as<Image>().picture(), "head_jiuchongtain2.png");

    changeValues("p", {{attr_feisheng, 1}, {attr_zhuanshi_lv, 3}});
    Text name = lineOf("p", "mNameLabel");
    // The name is centred on its x, so its right end lies half a width further on. The sign has to
    // move out when the name grows.
    EXPECT_GE(plateOf("p").child("sp_fs").x(), name.x() + name.width() / 2) << "covers the end of " << name.text();

    changeValues("p", {{attr_kzlz_zuan_info, "2,1,0"}});
    Rect beside = name.worldBox();
    for (const char* sign : {"mTxtKZLZYear", "mTxtKZLZLv"}) {
        // Each sign ends where the one before begins, the first at the name's left edge; beside
        // moves on to the left with every turn.
        const Rect box = plateOf("p").child(sign).worldBox();
        EXPECT_NEAR(box.x + box.w, beside.x, 3) << sign;
        EXPECT_NEAR(box.centre().y, name.worldBox().centre().y, 1) << sign;
        beside = box;
    }

    size_t nodes = scene::nodeCount();
    changeValues("p", {{attr_zhuanshi_lv, 0}});    // dressed again
    // Dressing again must remove the old signs, or the plate would gather nodes with every change.
    EXPECT_EQ(scene::nodeCount(), nodes);
    UserConfig::setConf("ShieldTitle", 1);
    EXPECT_FALSE(plateOf("p").child("mTitileSpr"));
    net().updatePlayerScore("p", 0);
    // A score of 0 is still a score and gets its line.
    EXPECT_EQ(lineOf("p", "mOther1Label").text(), "积分:0");
    changeValues("p", {{attr_jct_kill, ""}});
    EXPECT_FALSE(plateOf("p").child("mKillSpr_1"));
    EXPECT_EQ(lineOf("p", "mNameLabel").y(), 0);
}
