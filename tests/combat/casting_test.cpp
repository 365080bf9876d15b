// The main role's casts: by hand, by itself, in combos and chants; and collecting.
#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/server_days.h"
#include "combat/in_fight.h"
#include "edited_tables.h"

using namespace Const;
using namespace SkillControl;

// Casting a skill puts one full message on the wire: skill, own tile, release tile, target tile
// and everybody struck. From 20, 20 to 22, 22 is down right. The public cooldown must refuse the
// next stroke of any kind, the skill's own one only the same skill.
TEST_F(InFight, ACastNamesItsTilesAndStartsBothCooldowns) {
    learn({kFlame});
    aimAtWolf({22, 22});
    EXPECT_TRUE(manaulUseSkill(kFlame));
    EXPECT_SENT(
        C_351_SkillUse,
        {{"skillId", "100002001"},
         {"mapId", "m30204"},
         {"attackSpeed", net().mAttackSpeed * 100},
         {"angle", DIR_DOWN_RIGHT},
         {"currentX", 20},
         {"currentY", 20},
         {"releaseX", 22},
         {"releaseY", 22},
         {"targetX", 22},
         {"targetY", 22},
         {"targetId", "w"},
         {"list", List{"w"}}});
    EXPECT_EQ(MainRole::getState(), rowOf(kFlame)["action"][1].i());
    EXPECT_FALSE(useSkill()) << "the public cooldown";
    // A speed of 2 leaves 425, half of the 850 that a speed of 0 leaves, so zero must count as the
    // plain pace and not as a divisor.
    for (auto [speed, left] : {std::pair{2.0, 425.0}, {0.0, 850.0}}) {
        net().mAttackSpeed = speed;
        updatePublicSkillCd();
        EXPECT_EQ(getPublicCdTime(), left);
    }
    // A second outlasts the public cooldown, so only the skill's own one can still refuse the
    // flame.
    step(1);
    EXPECT_FALSE(useSkill(kFlame)) << "its own";
    step(0.1);
    // The check of the message above has taken the flame's cast away already. What remains is the
    // plain stroke that the fight makes unasked.
    EXPECT_EQ(casts(), Casts{kBasic}) << "it fights on";
}

// One buff shuts out skills but lets the plain stroke through, the other stops that too, and only
// the skill learnt at level 2 gets past both.
TEST_F(InFight, BuffsForbidSkillsOrAllAttacks) {
    learn({kFlame});
    learn({SKILL_TIANSHEN}, 2);
    aimAtWolf();
    buff(net().mId, "TY_chenmo", "a");
    EXPECT_FALSE(manaulUseSkill(kFlame));
    EXPECT_TRUE(manaulUseSkill());
    buff(net().mId, "Mabi", "b");
    // Lets the public cooldown of the stroke above run out, or the next refusal would prove
    // nothing about the second buff.
    step(1);
    EXPECT_FALSE(manaulUseSkill());
    EXPECT_TRUE(manaulUseSkill(SKILL_TIANSHEN)) << "refined, it breaks free";
    EXPECT_EQ(casts(), (Casts{kBasic, SKILL_TIANSHEN}));
}

// The wolf is eight tiles off, too far for the flame. A press then returns true for setting out,
// not for a cast, and the same press on the way is refused so that the walk isn't begun anew.
TEST_F(InFight, APressedSkillIsCastOnArrivalUnlessTheJoystickIsHeld) {
    learn({kFlame});
    wolf("far", {28, 20});
    MainRole::_rockCliecked = true;
    EXPECT_FALSE(manaulUseSkill(kFlame));
    // Even the refused press has chosen its target; the held joystick only keeps him from walking
    // there.
    EXPECT_EQ(MainRole::_aimGhostID, "far");
    MainRole::_rockCliecked = false;
    EXPECT_TRUE(manaulUseSkill(kFlame));
    step(0.5);
    EXPECT_FALSE(manaulUseSkill(kFlame)) << "on its way already";
    step(3);
    // Only the first cast counts here, since plain strokes may follow it before the three seconds
    // are over.
    EXPECT_EQ(casts().at(0), kFlame);
}

TEST_F(InFight, AnAreaTakesTheTargetFirstAndThenTheNearest) {
    learn({kWhirl});
    // An edit of the learnt copy, so no other test sees it. It leaves room for three: the target,
    // then the nearest at one tile and the next at two. The corner, two tiles off both ways, comes
    // too late.
    rowOf(kWhirl)["rangePars"].set(5, List{3});
    wolf("corner", {18, 18});
    wolf("next", {20, 22});
    wolf("passive", {20, 19});
    wolf("nearest", {19, 20});
    wolf("outside", {23, 20});
    // One tile away and still left out, because of this mark; without it this wolf would take one
    // of the three places.
    NetCC::getGhostByID("passive").set(net_bemonster, true);
    seePlayer("neutral", {{"currentX", 21}});
    aimAtWolf({22, 22});
    useSkill(kWhirl);
    EXPECT_EQ(toJson(takeSent(C_351_SkillUse)["list"]), toJson(List{"w", "nearest", "next"}));
}

// The rush ends four tiles ahead whatever the distance of the target: 20 + 4 = 24 facing right, 20
// - 4 = 16 facing left. The wolf at 30 is named though it stands beyond the end, but not when it
// is behind his back.
TEST_F(InFight, ARushGoesStraightAheadAndTakesTheTargetThatItFaces) {
    learn({kCharge});
    aimAtWolf({30, 20});
    MainRole::getMainRole().handleNotifyTurn(DIR_RIGHT);
    useSkill(kCharge);
    Value cast = takeSent(C_351_SkillUse);
    EXPECT_EQ(cast["targetX"], 24);
    EXPECT_EQ(toJson(cast["list"]), toJson(List{"w"}));
    step(1);
    // The fight has to rest and its messages have to go, or the next cast taken might be a stroke
    // at the wolf instead of the second rush.
    MainRole::stopMoveAndFight();
    step(1);
    sent.clear();
    MainRole::getMainRole().handleNotifyStop(DIR_LEFT, 20, 20);
    useSkill(kCharge);
    cast = takeSent(C_351_SkillUse);
    EXPECT_EQ(cast["targetX"], 16);
    EXPECT_TRUE(cast["list"].empty());
}

TEST_F(InFight, RunesChangeTheReachButNotTheRow) {
    // This is the row of the table itself, not a copy. The rune's reach of 8 must therefore come
    // back as a new value while the row keeps its 6, or every later cast would inherit the rune.
    Value row = GameConfigManager::getSkill(120005, 1);
    net().setJueXingFuWenEquipBySkill(120005, 3, "FW12000503");
    EXPECT_EQ(getJueXingSkillValue(row, "tf_R_Distance"), 7);
    EXPECT_EQ(getJueXingSkillValue(row, "tf_R_Radio")[3][1], 8);
    EXPECT_EQ(row["rangePars"][3][1], 6);
}

// Life decides by its amount, not by its share: 500,000 of 900,000 will do and one point more
// won't. The soulless one has only 10 and is refused for its kind; an id that nobody bears must be
// refused as well.
TEST_F(InFight, OnlyWeakMonstersWithASoulAreDevoured) {
    learn({SKILL_CARD});
    seeMonster("soulless", "Mo9910001", {{"curHp", 10}, {"hp", 10}});
    seeMonster("strong", "Mo1010101", {{"curHp", 500'001}, {"hp", 900'000}});
    seeMonster("weak", "Mo1010101", {{"curHp", 500'000}, {"hp", 900'000}});
    seePlayer("player");
    for (std::string id : {"soulless", "strong", "weak", "player", "nobody"})
        EXPECT_EQ(checkCanUse(rowOf(SKILL_CARD), MainRole::getAimGhost(id), true), id == "weak") << id;
}

// By itself --------------------------------------------------------------------------------------------------------

TEST_F(InFight, ReadySkillsTakeTurnsAfterSecondStages) {
    constexpr int kPoison = 130000;
    learn({kFlame, kSweep, kPoison});
    aimAtWolf();
    UserConfig::setConf("IsDIYSkill", 1);
    // The stored order may hold an empty slot as -1, a skill as text and one never learnt. Only
    // the flame, the sweep and the poison are usable, which is why three are left at the end.
    UserConfig::setConf("SkillsStore", List{kFlame, -1, "100005", kWhirl, kPoison});
    initAutoQueue();
    // One tick ahead, so the flame is cooling down now and ready after the single step below.
    net().getSkill(kFlame).set("cdEndTime", game::getTime() + 1);
    buff("w", "TY_zhuoshao", "a");
    EXPECT_EQ(getAutoUseSkillId(), kSweep);
    EXPECT_EQ(getAutoUseSkillId(), kSweep) << "one cools down, and the wolf is poisoned already";
    step();
    endBuff("w", "a");
    buff(net().mId, "CombaBuff1", "b");
    // The quake comes first because of the buff, though it is neither learnt nor stored. The rest
    // behaves like a queue whose chosen skill goes to the back: flame, sweep, poison became flame,
    // poison, sweep when the sweep was taken twice.
    for (int expected : {kQuake, kFlame, kPoison, kSweep}) EXPECT_EQ(getAutoUseSkillId(), expected);
    initSkillStore();
    EXPECT_EQ(UserConfig::getConf("SkillsStore").size(), 3u);
    UserConfig::setConf("IsDIYSkill", 0);
}

TEST_F(InFight, AnOrderFromBeforeAChangeOfJobGivesWayToTheNewJobs) {
    constexpr int kOfAnotherJob = 120002;
    learn({kFlame, kSweep});
    UserConfig::setConf("IsDIYSkill", 1);
    // The stored order names nothing that he has learnt, so it must be replaced by his own skills
    // when the control starts.
    UserConfig::setConf("SkillsStore", List{kOfAnotherJob});
    init();
    EXPECT_NE(getAutoUseSkillId(), 0) << "else only the plain stroke is left";
}

TEST_F(InFight, TheOwnSkillsTakeTurnsAgainOnceTheLentOnesHaveGone) {
    learn({kFlame, kSweep, kQuake, kWhirl});
    initAutoQueue();
    const int own = getAutoUseSkillId();
    // Type 0 lends the skill and type 1 takes it back, both by the same message.
    auto lend = [this](int type) {
        push(S_363_AddSkillResp, {{"id", std::to_string(kThunder) + "001"}, {"type", type}, {"status", 1}, {"lefttime", 60000}});
    };
    lend(0);
    initAutoQueue();
    EXPECT_EQ(getAutoUseSkillId(), kThunder);
    lend(1);
    // Without this, two zeros would pass for the same skill. The queue isn't rebuilt by hand after
    // the loan ends; the message alone has to bring the own skills back.
    EXPECT_GT(own, 0);
    EXPECT_EQ(getAutoUseSkillId(), own);
}

// Although the mode allows players, the fight picks the near wolf and leaves the player alone
// until he has struck first.
TEST_F(InFight, AutomaticFightingFindsItsTargetAndStrikesBackAtPlayers) {
    learn({kFlame});
    net().mAttackMode = ATTACK_MODE_ALL;
    seePlayer("foe");
    wolf("far", {26, 26});
    wolf("near", {19, 20});
    MainRole::startAutoFight();
    step(1.5);
    EXPECT_EQ(MainRole::_aimGhostID, "near");
    EXPECT_EQ(casts(), (Casts{kFlame, kBasic}));
    // The blow reports him as its victim with 5 life left; from then on the next cast must name
    // the striker.
    Record hit{{"id", net().mId}, {"status", 1}, {"attackResult", 1}, {"curHp", 5}};
    push(S_351_SkillUseResp, {{"id", "foe"}, {"skillId", "100001001"}, {"type", 0}, {"list", List{hit}}});
    step(1);
    EXPECT_EQ(takeSent(C_351_SkillUse)["targetId"], "foe");
}

TEST_F(InFight, WhoOnlyLooksAtAPasserByDoesNotStrikeHim) {
    seePlayer("passer-by");                        // in peace: neither friend nor enemy
    wolf("w", {21, 20});
    for (bool byItself : {false, true}) {
        CCGhostManager::selectSomeOne("w");
        if (byItself) MainRole::startAutoFight();
        else manaulUseSkill();
        step(1.5);
        EXPECT_EQ(takeSent(C_351_SkillUse)["targetId"], "w");
        CCGhostManager::selectSomeOne("passer-by");
        // Strokes sent before the new selection don't count; what comes in the next three seconds
        // shows whom he fights now.
        sent.clear();
        step(3);
        std::string struck;
        while (Value cast = takeSent(C_351_SkillUse)) struck = cast["targetId"].str();
        // By hand the new selection ends the strokes, so no target is recorded. The automatic
        // fight keeps to its wolf whatever he looks at.
        EXPECT_EQ(struck, byItself ? "w" : "");
    }
}

TEST_F(InFight, WhoSelectsSomebodyAfterHisPreyDiedOnTheWayStaysWhereHeIs) {
    wolf("far", {28, 20});
    CCGhostManager::selectSomeOne("far");
    EXPECT_TRUE(manaulUseSkill());
    // Half a second leaves him between his start and a wolf eight tiles away, so it dies while the
    // walk and the pending stroke are still open.
    step(0.5);
    MainRole::ghostDie("far", avatarOf("far"));
    step(1.5);
    // Taken once he has come to rest. If the old wish to strike had survived, the new selection
    // would send him after the passer-by, six tiles down.
    const Tile rests = playerTile();
    seePlayer("passer-by", {{"currentX", 20}, {"currentY", 26}});
    CCGhostManager::selectSomeOne("passer-by");
    step(3);
    EXPECT_EQ(playerTile(), rests);
}

TEST_F(InFight, ByHandTheLastAttackerComesBeforeTheNearest) {
    net().mAttackMode = ATTACK_MODE_ALL;
    seePlayer("foe");
    wolf("near", {19, 20});
    MainRole::curAttackSelfId = "foe";
    EXPECT_EQ(selectNearestTarget(true).mId, "foe");
    // The choice must be made afresh; then the buff rules the attacker out and the nearest wolf
    // takes his place.
    MainRole::clearAimGhost();
    buff("foe", "MHW_JGZ_1", "a");
    EXPECT_EQ(selectNearestTarget(true).mId, "near");
}

// Combos and chants ------------------------------------------------------------------------------------------------

TEST_F(InFight, TheComboChainsItsPairs) {
    const EditedTables edited(GameConfigManager::gameSkills);
    for (int prefix : {SKILL_MAIN_LIANJI, 131000, 131001, 131010, 131011})
        push(S_363_AddSkillResp, {{"id", std::to_string(prefix) + "001"}});
    aimAtWolf();
    manaulUseSkill(SKILL_MAIN_LIANJI);
    EXPECT_EQ(casts(), Casts{}) << "no slot is set";
    // Slots hold only first halves, and -1 is an empty one. The second halves, 131001 and 131011,
    // follow by themselves.
    net().tbSkillLianZhan = List{131000, -1, 131010, -1};
    manaulUseSkill(SKILL_MAIN_LIANJI);
    // The opening and the first pair go out within the press, with no time passing; the second
    // pair needs another half second.
    EXPECT_EQ(casts(), (Casts{SKILL_MAIN_LIANJI, 131000, 131001}));
    EXPECT_FALSE(useSkill()) << "nothing comes between";
    step(0.5);
    EXPECT_EQ(casts(), (Casts{131010, 131011}));
    EXPECT_EQ(MainRole::nextAutoUseSkillId, 0);
    clearLianJiState();
}

TEST_F(InFight, AFollowUpRepeatsAndIsBrokenWhenItStalls) {
    learn({kRage, kCharge});
    // The rage now leads to three charges, and the charge needn't wait for the public cooldown.
    rowOf(kRage).set("guideSkillId", kCharge);
    rowOf(kRage).set("attackCount", 3);
    rowOf(kCharge).set("waitPCD", 0);
    useSkill(kRage);
    step(4);
    EXPECT_EQ(casts(), (Casts{kRage, kCharge, kCharge, kCharge}));

    // With its follow-up forgotten, the second rage can't go on. Its break is reported between 2.8
    // and 3.2 seconds later, not at once.
    net().skillInfo.remove(kCharge);
    net().getSkill(kRage).set("cdEndTime", 0);
    useSkill(kRage);
    step(2.8);
    EXPECT_NOT_SENT(C_352_Str3Msg);
    step(0.4);
    EXPECT_SENT(C_352_Str3Msg, {{"strValue", net().mId}, {"strValue2", kRage}, {"strValue3", "1"}});
}

TEST_F(InFight, AChantIsCastAtItsEndEvenWithoutItsTarget) {
    learn({kThunder});
    aimAtWolf();
    manaulUseSkill(kThunder);
    EXPECT_SENT(C_368_Int2StrMsg, {{"strValue", "100035001"}, {"intValue", 21}, {"intValue2", 20}});
    step(1);
    manaulUseSkill();
    EXPECT_EQ(casts(), Casts{});
    net()._ghostRemove("w");
    step(0.3);
    Value cast = takeSent(C_351_SkillUse);
    EXPECT_EQ(cast["skillId"], "100035001");
    EXPECT_FALSE(cast["targetId"]);
}

TEST_F(InFight, AStepBreaksTheChant) {
    learn({kThunder});
    aimAtWolf();
    manaulUseSkill(kThunder);
    step(0.3);
    MainRole::startAutoMoveToMap({.mapId = net().mCurMapId, .x = 15, .y = 20, .flag = touch_to_pos});
    EXPECT_EQ(takeSent(C_352_Str3Msg)["strValue2"], kThunder);
    // The walk goes on after the break. The two seconds below reach well past the chant's usual
    // end, so a cast still waiting would show.
    step(0.7);
    EXPECT_TRUE(MainRole::isMoving());
    step(2);
    EXPECT_EQ(casts(), Casts{});
}

// Collecting -------------------------------------------------------------------------------------------------------

TEST_F(InFight, AHerbIsWalkedToAskedForAndGivenUpForASkill) {
    seeMonster("herb", "cj8010102", {{"currentX", 24}, {"currentY", 20}});
    CCGhostManager::selectSomeOne("herb");
    step(3);
    // The herb is at 24; he stops on the tile beside it and asks from there.
    EXPECT_EQ(MainRole::getAttr(net_x), 23);
    EXPECT_SENT(C_651_IdMsg, {{"strValue", "herb"}});
    reply(0, {{"intValue", 2000}});
    EXPECT_TRUE(MainRole::isCollecting);
    EXPECT_EQ(MainRole::getState(), STATE_CAIJI);
    // This press is spent on giving the herb up, so it sends the farewell to the herb but no
    // stroke.
    manaulUseSkill();
    EXPECT_SENT(C_653_IdMsg, {{"strValue", "herb"}});
    EXPECT_EQ(MainRole::getState(), STATE_IDLE);
    EXPECT_EQ(casts(), Casts{});

    // Now the collecting is broken off between the question and its answer. The late answer must
    // not start it again.
    EXPECT_TRUE(checkDoCollect("herb"));
    takeSent(C_651_IdMsg);
    breakCollect();
    reply(0, {{"intValue", 2000}});
    EXPECT_FALSE(MainRole::isCollecting) << "the reply came too late";

    // Without an id the end is reported for the herb remembered from before; type 1001 goes by
    // another message and with the id given.
    collectFinish({{"mainType", 999}});
    EXPECT_SENT(C_652_IdMsg, {{"strValue", "herb"}});
    collectFinish({{"mainType", 1001}}, "gem");
    EXPECT_SENT(C_1801_IdMsg, {{"strValue", "gem"}});
}

// For this type the tile beside isn't near enough. On his own tile, begin and end are both sent at
// once, without waiting for an answer.
TEST_F(InFight, ATouchObjectIsCollectedOnItsOwnTileOnly) {
    for (auto [id, x] : {std::pair{"beside", 21}, {"below", 20}}) {
        seeMonster(id, "cj8010102", {{"currentX", x}, {"currentY", 20}});
        NetCC::getGhostByID(id).set(net_monster_type, 995);
    }
    EXPECT_FALSE(checkDoCollect("beside"));
    EXPECT_TRUE(checkDoCollect("below"));
    EXPECT_SENT(C_651_IdMsg, {{"strValue", "below"}});
    EXPECT_SENT(C_652_IdMsg, {{"strValue", "below"}});
}
