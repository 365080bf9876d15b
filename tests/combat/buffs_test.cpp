// What buffs forbid and change, how they show, and that their end leaves nothing behind.
#include "app/manager/config/items.h"
#include "combat/in_fight.h"
#include "edited_tables.h"
#include "engine/shading.h"

using namespace Const;
using namespace BuffManager;

using Buffs = InFight;

// The first buff comes twice under instance "a", which raises its count to 2, yet a single endBuff
// ends the whole instance. The state must then hold through "b" alone. The third case uses one
// buff id for both, so instances matter and not ids.
TEST_F(Buffs, OverlappingBuffsHoldUntilTheLastEnds) {
    struct Case { const char *first, *second; std::function<bool()> holds; };
    std::string me = net().mId;
    const Case cases[]{
        {"Mabi", "TY_shihua", [] { return !MainRole::canMove(); }},
        {"SDDX_JGZ_1", "MHW_JGZ_1", [] { return MainRole::notControl; }},
        {"TY_yinshen", "TY_yinshen", [] { return MainRole::isYinShen; }},
    };
    for (const Case& c : cases) {
        buff(me, c.first, "a");
        buff(me, c.first, "a", 2);
        buff(me, c.second, "b");
        EXPECT_EQ(getBuff(me, "a")["count"], 2);
        endBuff(me, "a");
        EXPECT_TRUE(c.holds()) << c.first;
        endBuff(me, "b");
        EXPECT_FALSE(c.holds()) << c.first;
    }
}

// The buff list arrives before the monster it belongs to. After the end the counter must be
// exactly 0: not 1 from a buff never taken back, nor -1 from one never counted.
TEST_F(Buffs, OnlyWhatWasCountedIsTakenBack) {
    initBuffs("late", parseJson(R"([{"id": "Mabi", "buffid": "a", "count": 1}])"));
    CCNetGhost ghost = CCNetGhost::create();
    ghost.set(net_id, "late");
    ghost.set(net_type, GHOST_MONSTER);
    NetCC::addNetGhost(ghost, "late");
    endBuff("late", "a");
    EXPECT_EQ(avatarOf("late").PAttr(avatar_disable_move), 0);

    buff("late", "Mabi", "b");
    // An empty list replaces what was there, so "b" must lose both its hold on movement and its
    // figure.
    initBuffs("late", List{});
    EXPECT_EQ(avatarOf("late").PAttr(avatar_disable_move), 0) << "sent again, it has the same figure";
    EXPECT_FALSE(avatarOf("late").getSprite().child("b"));
}

// An unknown owner, an unknown row and an unknown instance store nothing, but three update events
// still come. An unknown owner has no record at all, while the player has an empty one.
TEST_F(Buffs, StrangeEntriesLeaveNoRecord) {
    listen(EVENT_UPDATE_BUFF);
    buff("nobody", "Mabi", "a");
    buff(net().mId, "no such row", "a");
    endBuff(net().mId, "never seen");
    EXPECT_FALSE(getBuffs("nobody"));
    EXPECT_TRUE(getBuffs(net().mId).empty());
    EXPECT_EQ(events.size(), 3u);
}

// The first buff takes 0.2 off the factor, leaving 0.8. With the rune worn the next takes 0.5,
// leaving 0.3, and the third would bring it to -0.2, which reads as 0. The reset must end at 1;
// giving back 0.5 for the first buff as well would overshoot to 1.3.
TEST_F(Buffs, ACooldownFactorGoesAsItCameThoughTheRuneChanged) {
    const EditedTables edited(GameConfigManager::gameSkillFuWen);
    Value rune = GameConfigManager::getGameSkillFuWenById("FW11001005");
    rune.set("channel", "JS_lengque");
    rune.set("MP1Par", List{0, -0.5});
    buff(net().mId, "JS_lengque", "a");
    EXPECT_DOUBLE_EQ(getSkillCdByTempId(kFlame), 0.8);
    net().setJueXingFuWenEquipBySkill(kSweep, 1, rune["id"]);
    buff(net().mId, "JS_lengque", "b");
    EXPECT_DOUBLE_EQ(getSkillCdByTempId("100002"), 0.3);
    buff(net().mId, "JS_lengque", "c");
    EXPECT_EQ(getSkillCdByTempId(kFlame), 0);
    resetSelfBuffs();
    EXPECT_DOUBLE_EQ(getSkillCdByTempId(kFlame), 1);
    rune.remove("channel");
}

// The other player's buff must raise no event, so the two that come are the start and the end of
// the own one: first kQuake, then kSweep again.
TEST_F(Buffs, ASecondStageTakesItsSkillsPlaceOnTheOwnBar) {
    listen(EVENT_SKILL2_CHANGE);
    seePlayer("other");
    buff("other", "CombaBuff1", "a");
    buff(net().mId, "CombaBuff1", "a");
    endBuff(net().mId, "a");
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[0]["skill2Id"], kQuake);
    EXPECT_EQ(events[1]["skill2Id"], kSweep);
    EXPECT_EQ(SkillControl::getAutoUseSkillId(), 0);
}

TEST_F(Buffs, OnlyAnOwnBuffBreaksTheChant) {
    learn({kThunder});
    aimAtWolf();
    SkillControl::useSkill(kThunder);
    buff("w", "TY_chenmo", "a");
    EXPECT_NOT_SENT(C_352_Str3Msg);
    buff(net().mId, "TY_chenmo", "a");
    EXPECT_TRUE(takeSent(C_352_Str3Msg));
}

// The charm changes three things at once: the aim goes to the other player, automatic fighting
// starts and the wolf counts as a friend. Its end must undo the last two.
TEST_F(Buffs, TheCharmedTurnOnAPlayerAndSpareMonsters) {
    seePlayer("friend");
    wolf("w", {21, 20});
    buff(net().mId, "SDDX_JGZ_1", "a");
    EXPECT_EQ(MainRole::_aimGhostID, "friend");
    EXPECT_TRUE(MainRole::_autoFight);
    EXPECT_EQ(valueOf("w", net_pk_relation), PK_FRIEND);
    endBuff(net().mId, "a");
    EXPECT_FALSE(MainRole::_autoFight);
    EXPECT_EQ(valueOf("w", net_pk_relation), PK_ENEMY);
}

// While the stone's grey shows, the cloth keeps its plain colour, and the poison's green returns
// when the stone ends, without being sent again. Ending the numbness before the ice checks that a
// covered buff leaves no colour behind.
TEST_F(Buffs, TheHighestColourShows) {
    wolf("w", {21, 20});
    Node cloth = avatarOf("w").getDressSprite(0);
    buff("w", "TY_zhuoshao", "poison");
    buff("w", "TY_shihua", "stone");
    EXPECT_TRUE(avatarOf("w").getSprite2().gray());
    EXPECT_EQ(cloth.color(), Color());
    endBuff("w", "stone");
    EXPECT_EQ(cloth.color(), Color::hex(0x80FF80));
    endBuff("w", "poison");
    buff("w", "Mabi", "numb");
    EXPECT_NE(cloth.color(), Color());
    buff("w", "TY_bingdong", "ice");
    EXPECT_TRUE(Shading::of(cloth));
    endBuff("w", "numb");
    endBuff("w", "ice");
    EXPECT_FALSE(Shading::of(cloth));
    EXPECT_EQ(cloth.color(), Color());
}

TEST_F(Buffs, ElementShieldsStandSideBySide) {
    wolf("w", {21, 20});
    // Gives the shield's distance from the middle of the tile, so positions to the left are
    // negative.
    auto placeOf = [](const char* instance) { return avatarOf("w").getSprite().child(instance).x() - TILE_CENTER_WIDTH; };
    // They arrive as 3, 1, 2 but stand by number, 150 apart around the middle: three at -150, 0
    // and 150, two at -75 and 75.
    for (const char* shield : {"YS_dun3", "YS_dun1", "YS_dun2"}) buff("w", shield, shield);
    EXPECT_EQ(placeOf("YS_dun1"), -150);
    EXPECT_EQ(placeOf("YS_dun3"), 150);
    endBuff("w", "YS_dun2");
    EXPECT_EQ(placeOf("YS_dun1"), -75);
    EXPECT_FALSE(avatarOf("w").getSprite().child("YS_dun2"));
}

TEST_F(Buffs, EffectsFollowSettingsChannelsAndRunes) {
    std::string me = net().mId;
    Node sprite = MainRole::getMainRole().getSprite();
    buff(me, "caidan03", "league");
    EXPECT_FALSE(sprite.child("league"));
    // Despite its name, passing true ends with the effect shown, once remAllEffect() has run. The
    // channel call below removes it at once.
    shieldLianSaiEffect(me, true);
    CCGhostManager::remAllEffect();
    EXPECT_TRUE(sprite.child("league"));
    shieldBuffEffectByChannel(me, "caidan03");
    EXPECT_FALSE(sprite.child("league"));

    // The rune is put on before the buff comes, since it decides which effect is drawn; the
    // expected number is read from the rune's own row.
    net().setJueXingFuWenEquipBySkill(kRage, 2, "FW10002501");
    buff(me, "ZS_zhanshen", "rage");
    int replaced = GameConfigManager::getGameSkillFuWenById("FW10002501")["skillQuantity"][1][1].i();
    EXPECT_TRUE(sprite.child("rage").as<Image>().picture().starts_with("effect/" + std::to_string(replaced)));
    EXPECT_TRUE(checkHunShouBuff("HSBUFF019"));
    // The leading zero counts: "HSBUFF19" is not taken for "HSBUFF019".
    EXPECT_FALSE(checkHunShouBuff("HSBUFF19"));
}
