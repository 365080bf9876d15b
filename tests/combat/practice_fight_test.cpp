// Fights against the practice game: every job's skills, a herb, the healer, death and the way back.
#include <map>
#include <set>
#include <tuple>

#include "app/UserConfig.h"
#include "app/control/task/TaskControl.h"
#include "app/control/task/monster_walk.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/commands.h"
#include "app/scenes/UISceneGame.h"
#include "combat/in_fight.h"
#include "core/clock.h"
#include "core/format.h"
#include "core/json.h"
#include "core/random.h"
#include "engine/files.h"
#include "practice/world/growth.h"
#include "practice/world/passives.h"

using namespace Const;

// Here the practice server answers. Steps given to it as JSON arrange the scene, the client acts
// or the server is told to strike, and the server's state or the client's view shows the result.
class PracticeFight : public InFight {
protected:
    // Keeps the entry of the base class from running: each test logs in by itself with the
    // attributes that it needs.
    void SetUp() override {}

    void goTo(const std::string& place) {
        server.run(R"([["go", "%s"]])", {place});
        step(0.5);
        // A walk or fight left from before must not go on upon the new map.
        MainRole::stopMoveAndFight();
    }

    Value newestMonster() {
        const Value monsters = server.state()["sight"]["monsters"];
        // Lists count from one, so the size is the index of the last. There must be a monster in
        // sight.
        return monsters[monsters.size()];
    }

    // Unless another is named, one that outlasts every skill: two tiles to the right.
    std::string meetBoss(const std::string& row = "Mb3010401") {
        server.run(R"([["spawn", "%s", "${player.currentX + 2}", "${player.currentY}"]])", {row});
        Value boss = newestMonster();
        // The client has to hear of the boss before it can select it.
        step();
        CCGhostManager::selectSomeOne(boss["id"]);
        return boss["id"].str();
    }
    // What so many blows take of the monster that came last.
    double harmOf(int blows, const std::string& skill = "100002001") {
        // The value stays tied to the server's monster, so its life can be read again after the
        // blows. Shields aren't counted, and no step passes between blows. A test that meets two
        // monsters strikes the later one.
        const Value monster = newestMonster();
        const double before = monster["curHp"].num();
        for (int blow = 0; blow < blows; ++blow) server.run(R"([["cast", {"skillId": %s, "list": ["%s"]}]])", {skill, monster["id"]});
        return before - monster["curHp"].num();
    }
};

class EveryJob : public PracticeFight, public testing::WithParamInterface<int> {};

TEST_P(EveryJob, CastsAllItsSkillsByItself) {
    // Job 1 starts at 110000, so its skill 2 is 110002. The attack is kept low so that the boss
    // outlasts all nine, and the empty list leaves the teaching to the command below.
    int first = 100000 + GetParam() * 10000;
    enterAsVeteran({{"vocation", GetParam()}, {"minAttack", 10}, {"maxAttack", 20}, {"list", List{}}});
    net().sendGMessage("gmskills");
    std::string boss = meetBoss();
    MainRole::startAutoFight();
    step(14);
    Casts cast = casts();
    // Order and number don't matter; each skill has to come at least once within the fourteen
    // seconds, between plain strokes.
    for (int skill : {2, 5, 10, 15, 20, 25, 30, 35, 40}) EXPECT_TRUE(std::ranges::count(cast, first + skill)) << first + skill;
    EXPECT_LT(valueOf(boss, net_hp).num(), valueOf(boss, net_maxhp).num());
}
INSTANTIATE_TEST_SUITE_P(PracticeFight, EveryJob, testing::Values(0, 1, 2));

TEST_F(PracticeFight, WhoLogsInKnowsBothHalvesOfHisSkills) {
    constexpr int kSecondHalf = 110006;
    // The login names only 110005 at level 2. Its second half has to appear beside it with the
    // same level.
    enterAsVeteran({{"vocation", 1}, {"list", List{Record{{"id", "110005002"}}}}});
    EXPECT_EQ(net().getSkill(kSecondHalf)["lv"], 2);
}

TEST_F(PracticeFight, ABuffTintsItsBearerAndEnds) {
    enterAsVeteran();
    // The node is kept from before the buff, so both colours are read from the same sprite. Nine
    // seconds after the cast the tint and the buff must both be gone.
    Node cloth = MainRole::getMainRole().getDressSprite(0);
    SkillControl::manaulUseSkill(kRage);
    step(0.5);
    EXPECT_NE(cloth.color(), Color());
    step(8.5);
    EXPECT_EQ(cloth.color(), Color());
    EXPECT_TRUE(BuffManager::getBuffs(net().mId).empty());
}

TEST_F(PracticeFight, AHerbIsCollected) {
    enterAsVeteran();
    goTo("m30203");
    // Selecting is all the player does; the walk, the question and the collecting have to follow.
    // The two waits tell a herb that was never begun from one that was never finished.
    CCGhostManager::selectSomeOne("cj8010102_1");
    Player::until("the collecting", [] { return MainRole::isCollecting; });
    Player::until("the herb gone", [] { return valueOf("cj8010102_1", net_dead) == true; });
}

TEST_F(PracticeFight, TheHealerHealsOnceAMinute) {
    enterAsVeteran();
    server.run(R"([["set", "net_hp", 5]])");
    open("Panel_recover_hp");
    press("btn_recover");
    EXPECT_EQ(MainRole::getAttr(net_hp), MainRole::getAttr(net_maxhp));
    // Opened again within the same minute, the panel must show the time still to wait. The half
    // second lets it fill in its text.
    open("Panel_recover_hp");
    step(0.5);
    EXPECT_TRUE(shown("txt_cd"));
}

TEST_F(PracticeFight, ABossKillsTheWeakWhoComeBackForAPearl) {
    enterAsVeteran(
        {{"lv", 30},
         {"vip", 0},
         {"curHp", 300},
         {"hp", 500},
         {"neijia", 0},
         {"minAttack", 10},
         {"maxAttack", 20},
         {"minDefence", 1},
         {"maxDefence", 1}});
    // The supplies have to arrive before the pearls are counted, hence the step between.
    server.supply("combat");
    step();
    int pearls = net().getAllItemCountById(1, "I4200009");
    // Potions drunk by themselves could keep him alive.
    UserConfig::setConf("AutoDrugHp", 0);
    meetBoss();
    SkillControl::manaulUseSkill();
    Player::until("the ways back to life", [] { return bool(shown("btn_yuandi")); });
    EXPECT_NE(textOf("txt_death").find("击杀了您"), std::string::npos);
    step(3.5);
    press("btn_yuandi");
    EXPECT_FALSE(MainRole::isDead());
    EXPECT_EQ(MainRole::getAttr(net_hp), 500);
    // Rising on the spot costs five and gives back the whole life of 500.
    EXPECT_EQ(net().getAllItemCountById(1, "I4200009"), pearls - 5);
}

TEST_F(PracticeFight, WhoeverRisesWalksOn) {
    enterAsVeteran();
    constexpr char kWithHome[] = "m30203", kWithRevivePoint[] = "m90201", kByItself[] = "";
    // Each way back is tried on a map that offers it. Where no button is named, he waits sixty
    // seconds and must rise without one.
    for (auto [map, way] :
         {std::pair{kWithHome, "btn_huicheng"},
          {kWithHome, "btn_yuandi"},
          {kWithHome, kByItself},
          {kWithRevivePoint, "btn_fuhuodian"},
          {kWithRevivePoint, kByItself}}) {
        SCOPED_TRACE(std::string(map) + way);
        goTo(map);
        net().sendGMessage("gmdie");
        step(4);
        ASSERT_TRUE(MainRole::isDead());
        if (*way) press(way);
        else step(60);
        ASSERT_FALSE(MainRole::isDead());
        // Read after he has risen, since he may be somewhere else by then.
        const int x = MainRole::getAttr(net_x).i() + 2, y = MainRole::getAttr(net_y).i();
        MainRole::startAutoMoveToMap({.mapId = net().mCurMapId, .x = x, .y = y, .flag = move_to_pos});
        // The server's tile is compared, not the client's: a walk that only the client sees would
        // mean that the server still takes him for dead.
        Player::until("a walk", [&] { return server.state()["player"]["currentX"] == x; }, 10);
    }
}

TEST_F(PracticeFight, ABossLetsGoOnlyOfWhoHasLeftHisSight) {
    // So much defence keeps him alive while he stands beside the boss without fighting.
    enterAsVeteran({{"minDefence", 1e6}, {"maxDefence", 1e6}});
    const std::string boss = meetBoss();
    const auto isFoe = [&] { return server.state()["combat"]["foes"].has(boss); };
    harmOf(1);
    // Fifteen idle seconds don't end the fight; fifteen tiles do, and little more than a second
    // must be enough to notice it.
    step(15);
    EXPECT_TRUE(isFoe());
    server.run(R"([["set", "player.currentX", "${player.currentX + 15}"]])");
    step(1.1);
    EXPECT_FALSE(isFoe());
}

TEST_F(PracticeFight, ABossLosesWhoHides) {
    enterAsVeteran();
    server.hurry(false);
    // The boss attacks without having been struck, so the armour can only fall through its blows.
    server.run(R"([["provoke", "%s"]])", {meetBoss()});
    const auto armour = [] { return valueOf(net().mId, net_neijia).num(); };
    const double whole = armour();
    step(3);
    EXPECT_LT(armour(), whole);
    server.run(R"([["cast", {"skillId": 160000001}]])");
    step(20);                                      // longer than from one heavy blow to the next
    // Equal again means both that the armour has come back and that no new blow has fallen on it.
    EXPECT_EQ(armour(), whole);
}

TEST_F(PracticeFight, ABossThatHealsAfterAMinuteFallsWithinIt) {
    enterAsVeteran({{"minDefence", 1e6}, {"maxDefence", 1e6}});
    server.hurry(false);
    const std::string boss = meetBoss("Mb3210101");
    MainRole::startAutoFight();
    // The limit of sixty seconds is the point of the test: a longer fight would let the boss start
    // over with a whole life.
    Player::until("the boss's fall", [&] { return valueOf(boss, net_dead) == true; }, 60);
}

TEST_F(PracticeFight, ABossWithOneMinuteIsWholeAgainAfterIt) {
    enterAsVeteran({{"minDefence", 1e6}, {"maxDefence", 1e6}});
    const std::string boss = meetBoss("Mb3210101");
    server.run(R"([["provoke", "%s"], ["set", "sight.monsters[id='%s'].curHp", 5]])", {boss, boss});
    // Provoking once a second keeps the fight open without doing harm. Two seconds more than the
    // minute leave room for the healing, which must lift the life from 5 to its full.
    for (int second = 0; second < 62; ++second) {
        server.run(R"([["provoke", "%s"]])", {boss});
        step(1);
    }
    EXPECT_EQ(valueOf(boss, net_hp), valueOf(boss, net_maxhp));
}

TEST_F(PracticeFight, ABossThrowsHarmBackWhereHisPageOrHisDoorWarnsOfIt) {
    constexpr char kPlain[] = "Mb3010401", kOfThePage[] = "Mb3510101", kBehindTheDoor[] = "Mb8520601";
    enterAsVeteran();
    for (const char* kind : {kPlain, kOfThePage, kBehindTheDoor}) {
        meetBoss(kind);
        // Filled up after the boss has come and just before the two blows, so that whatever lacks
        // afterwards was thrown back by them. The plain boss must leave him whole.
        server.run(R"([["set", "net_hp", "${net_maxhp}"]])");
        harmOf(2);
        EXPECT_EQ(server.state()["player"]["curHp"].num() < server.state()["player"]["hp"].num(), kind != kPlain) << kind;
    }
}

TEST_F(PracticeFight, SubduingTakesAShareOfAMonstersLifeOrOfABosssShield) {
    constexpr int kShaken = 2;
    constexpr char kBeast[] = "Mo1010101", kBossWithWindShield[] = "Mb3480101";
    enterAsVeteran();
    listen(EVENT_NOTIFY_INJURY);
    // Subduing is a matter of luck and shows only in the event of the injury, so blows are
    // repeated until one such event comes, a hundred at most.
    const auto subdued = [&] { return std::ranges::any_of(events, [](const Value& event) { return event["shake"] == kShaken; }); };
    for (const char* kind : {kBeast, kBossWithWindShield}) {
        // Otherwise the event from the first kind would count for the second.
        events = {};
        for (int blow = 0; blow < 100 && !subdued(); ++blow) {
            // A new monster for each blow, so none is struck after it has fallen.
            const std::string monster = meetBoss(kind);
            server.run(R"([["cast", {"skillId": 100002001, "list": ["%s"]}]])", {monster});
            step(0.5);
        }
        EXPECT_TRUE(subdued()) << kind;
    }
}

TEST_F(PracticeFight, OnEveryMapOfBossesTheAutomaticFindsOne) {
    enterAsVeteran();
    server.hurry(false);
    // Several bosses may share a map; the set visits it once.
    std::set<std::string> maps;
    for (const Value& row : GameConfigManager::gameMonsters.rows().items())
        if (row["quality"] == 3 && row["mapId"] && row["referPoints"]) maps.insert(row["mapId"].str());
    // Guards the filter above: if it found next to nothing, the loop would pass without having
    // tried anything.
    EXPECT_GT(maps.size(), 200u);
    server.run(R"([["set", "opens", {}]])");       // those with hours, too
    for (const std::string& map : maps) {
        // Life is filled up for each map, or the harm of earlier fights would add up until he
        // died.
        server.run(R"([["set", "net_hp", "${net_maxhp}"], ["go", "%s"]])", {map});
        step(2);
        ASSERT_EQ(net().mCurMapId, Value(map));
        MainRole::startAutoFight();
        // Having a foe on the server is enough. The fight needn't be won, and it is stopped before
        // the next map.
        Player::until("a fight on " + map, [&] { return !server.state()["combat"]["foes"].empty(); });
        MainRole::stopMoveAndFight();
    }
}

TEST_F(PracticeFight, WhoHuntsInTheWildsDoesNotRunIntoTheirKing) {
    enterAsVeteran();
    for (auto [map, king] : {std::pair{"m30203", "Mb3020301"}, {"m30204", "Mb3020401"}, {"m30202", "Mb3020201"}}) {
        // The second go puts him one tile beside the king's own place, where running into him is
        // easiest.
        server.run(R"([["go", "%s"], ["go", "%s", "${GameMonsters.%s.referPoints[1].x + 1}", "${GameMonsters.%s.referPoints[1].y}"]])",
                   {map, map, king, king});
        step(1);
        MainRole::startAutoFight();
        step(30);
        bool fell = false;
        for (const Value& one : server.state()["sight"]["monsters"].items()) {
            fell |= one["death"] == 1;
            if (one["templateId"] == king) EXPECT_EQ(one["curHp"], one["hp"]) << king;
        }
        // A king would be whole, too, if nobody had fought at all. One dead monster shows that the
        // hunt took place.
        EXPECT_TRUE(fell) << map;
        MainRole::stopMoveAndFight();
    }
}

TEST_F(PracticeFight, ABossLiesAsLongAsHisDoorTells) {
    enterAsVeteran();
    for (auto [boss, minutes] : {std::pair{"Mb3210101", 5}, {"Mb85101002", 30}, {"Mb0101", 5}}) {
        // The fall is reported without a fight, since only the time of return matters.
        server.run(R"([["do", "fall", {"id": "x", "templateId": "%s"}]])", {boss});
        // The server keeps the moment of return in milliseconds: five minutes lie 300,000 ahead of
        // now. One second either way allows for the running of the test.
        EXPECT_NEAR(server.state()["fallen"][Value(boss)].num() - Clock::wallMillis(), minutes * 60000, 1000) << boss;
    }
}

TEST_F(PracticeFight, AHeavyBlowThatFallsOnNobodyLeavesTheBossOpen) {
    constexpr int kBlows = 30;
    enterAsVeteran({{"baoji", 0}});
    const std::string id = meetBoss("Mb890614");
    const double usual = harmOf(kBlows);
    // Aimed at the tile 1, 1, where nobody stands. The same thirty blows must then do over 1.4
    // times the harm, and his full life at the end shows that the slam missed him.
    server.run(R"([["slam", {"ring": "r", "foe": "%s", "map": "${player.mapId}", "x": 1, "y": 1}]])", {id});
    EXPECT_GT(harmOf(kBlows), 1.4 * usual);
    EXPECT_EQ(server.state()["player"]["curHp"], server.state()["player"]["hp"]);
}

TEST_F(PracticeFight, SkillsAndTheirRunesStrikeAsTheirWordsSay) {
    constexpr int kBlows = 300;
    // Equal bounds take the spread out of the attack, so that the ratios depend on the skills and
    // what is added to them.
    enterGame({{"lv", 600}, {"minAttack", 1000}, {"maxAttack", 1000}});
    server.run(R"([["go", "m10102"]])");
    step();
    meetBoss("Mb890614");
    const double of190 = harmOf(kBlows, "100010001");
    // Skills are compared by the percentages that they promise: 400 / 190 is about 2.1, and the
    // same skill at level 6 gives 290 / 190, about 1.5. Many blows even out the luck.
    EXPECT_NEAR(harmOf(kBlows, "100040001") / of190, 400 / 190.0, 0.25);
    EXPECT_NEAR(harmOf(kBlows, "100010006") / of190, 290 / 190.0, 0.2);

    const double of140 = harmOf(kBlows, "100005001");      // then with three runes of ten percent: harm, harm to bosses, armour
    server.run(R"([["set", "pre2.runeList[token='100005'].list", ["FW804155", "FW804175", "FW804215"]]])");
    const double withRunes = harmOf(kBlows, "100005001");
    // Three separate gains multiply: 1.1 * 1.1 * 1.1 is 1.331.
    EXPECT_NEAR(withRunes / of140, 1.1 * 1.1 * 1.1, 0.15);

    server.run(R"([["set", "passives", ["四方剑法终极伤害提高20%", "荒神技能终极伤害提高20%"]]])");
    // The runes stay in place, so the harm with them is the measure. The two cores count as a sum,
    // 1 + 0.2 + 0.2; the tolerance is too wide to tell this from 1.2 * 1.2 = 1.44.
    EXPECT_NEAR(harmOf(kBlows, "100005001") / withRunes, 1.4, 0.15) << "two star cores of twenty percent";

    // Setting the list replaces both cores. On average 0.16 * 7.5 = 1.2 is added, which makes 2.2
    // times the harm; 1.3 is asked, to leave room for bad luck.
    server.run(R"([["set", "passives", ["${GameSkills[id=260001, lv=11].desc}"]]])");     // in 16% of the blows 750% more
    EXPECT_GT(harmOf(kBlows, "100005001"), 1.3 * withRunes);
}

TEST_F(PracticeFight, APetHasTheShareOfAPlainBlowThatItsPageNames) {
    constexpr int kBlows = 150;
    enterAsVeteran({{"baoji", 0}, {"minAttack", 100'000}, {"maxAttack", 100'000}});
    meetBoss("Mb890614");
    // Status 1 keeps the pet out of the fight and 0 brings it in. The empty list of passives
    // leaves the pet as the only difference.
    server.run(R"([["set", "passives", []], ["set", "player.beauty.status", 1]])");
    const double alone = harmOf(kBlows, "100001001");
    server.run(R"([["set", "player.beauty.status", 0]])");
    const double petAttack = GameConfigManager::getHeroByLv(server.state()["player"]["beauty"]["lv"])["magicPar"][3][1].num();
    // What exceeds his own harm is the pet's share. With a pet's attack of 10,000, for instance,
    // it should be 0.15 + 0.025 = 0.175.
    EXPECT_NEAR(harmOf(kBlows, "100001001") / alone - 1, 0.15 + 0.025 * petAttack / 10'000, 0.1);
}

TEST_F(PracticeFight, WhatIsSoldForThePetsStrengthMakesItStrikeHarder) {
    constexpr int kBlows = 100;
    enterAsVeteran({{"baoji", 0}, {"minAttack", 100'000}, {"maxAttack", 100'000}});
    // Changes stay from one call to the next, so the titles come on top of the power and are
    // measured against it. Each call strikes a new boss.
    auto harmAfter = [this](const char* steps) {
        server.run(steps);
        meetBoss("Mb890614");
        return harmOf(kBlows);
    };
    const double usual = harmAfter(R"([["set", "player.beauty.status", 0]])");
    const double withPower = harmAfter(R"([["set", "activity.of.kf_czth01.status.czth01_6", 2]])");
    EXPECT_GT(withPower, 1.2 * usual);
    EXPECT_GT(harmAfter(R"([["set", "player.beauty.titleList", ["ch3001", "ch3002", "ch3003"]]])"), 1.2 * withPower);
}

TEST_F(PracticeFight, ThePetsElementAddsToItsBlows) {
    constexpr int kBlows = 100;
    enterAsVeteran({{"baoji", 0}, {"minAttack", 1000}, {"maxAttack", 1000}});
    meetBoss("Mb890614");
    server.run(R"([["set", "passives", []], ["set", "player.beauty.status", 0]])");
    const double usual = harmOf(kBlows);
    // Nothing else changes between the two measures, and both strike the same boss, so the extra
    // 15 percent can come only from the element.
    server.run(R"([["set", "pre.ysheroStauts", 1]])");
    EXPECT_GT(harmOf(kBlows), 1.15 * usual);
}

TEST_F(PracticeFight, WhoHasDoubledHisAttackFeelsItAtABoss) {
    enterGame({{"lv", 46}});
    server.run(R"([["go", "m10102"]])");
    server.hurry(false);
    // Both bounds are set alike and a new boss is met each time. Twice the attack needn't do twice
    // the harm, but a quarter more must be felt.
    auto harmWith = [this](int attack) {
        const std::string worth = std::to_string(attack);
        server.run(R"([["set", "player.minAttack", %s], ["set", "player.maxAttack", %s]])", {worth, worth});
        meetBoss("Mb3020201");
        return harmOf(60);
    };
    const double before = harmWith(4000);
    EXPECT_GT(harmWith(8000), 1.25 * before);
}

TEST_F(PracticeFight, AfterItsLastEvolutionAPetParalysesAllFoes) {
    enterAsVeteran();
    server.run(R"([["set", "player.beauty.status", 0], ["set", "player.beauty.mabi", 1]])");
    for (int evolved : {0, 1}) {
        // The order matters: blows go to the monster that came last, so the other one is only a
        // bystander. It is provoked below to make it a foe, too.
        const std::string beside = meetBoss("Mb890614"), struck = meetBoss("Mb890614");
        server.run(R"([["set", "player.beauty.aoe", %s], ["provoke", "%s"]])", {evolved, beside});
        // Paralysing needs luck, and a hundred blows give it time to happen. New bosses in each
        // round keep the old entries from counting.
        harmOf(100);
        const Value held = server.state()["combat"]["heldUntil"];
        EXPECT_TRUE(held.has(struck));
        EXPECT_EQ(held.has(beside), evolved == 1);
    }
}

TEST_F(PracticeFight, WholeSetsOfRingsParalyseAndRaiseTheDead) {
    enterAsVeteran();
    server.run(R"([["go", "m10102"]])");
    step();
    // Shows that his gear does bring passives, before the list is replaced below.
    EXPECT_NE(toJson(server.state()["passives"]).find("护体Lv"), std::string::npos);
    server.hurry(false);
    const std::string boss = meetBoss("Mb890614");
    // Chances of a hundred percent and more make both effects certain.
    server.run(R"([["set", "passives", ["攻击时麻痹目标的几率提高1000%", "死亡后原地复活的几率提高100%"]]])");
    harmOf(5);
    EXPECT_TRUE(server.state()["combat"]["heldUntil"].has(boss));
    // The boss must be free again to strike, and with one point of life left any harm kills him.
    server.run(R"([["set", "combat.heldUntil", {}], ["set", "player.curHp", 1], ["provoke", "%s"]])", {boss});
    bool died = false;
    // He rises by himself, so death is looked for every half second, for ten seconds at most; a
    // longer step might miss it.
    for (int second = 0; second < 20 && !died; ++second) {
        step(0.5);
        died = valueOf(net().mId, net_hp).num() <= 0;
    }
    EXPECT_TRUE(died);
    step(3);
    EXPECT_GT(valueOf(net().mId, net_hp).num(), 1);
    // The panel that offers the ways back must not come up when the rings have raised him.
    EXPECT_FALSE(isOpen("Panel_relive"));
}

TEST_F(PracticeFight, WhatWholeSetsPromiseMakesBlowsStronger) {
    constexpr int kBlows = 80;
    enterGame({{"lv", 600}, {"minAttack", 1000}, {"maxAttack", 1000}});
    server.hurry(false);
    meetBoss("Mb890614");
    const double usual = harmOf(kBlows);
    // The third wording is the second with a limit of once in three seconds. All eighty blows fall
    // at once, so at most one is doubled, and 81 / 80 is as good as 1. Fifteen percent in two
    // layers makes 1.3.
    for (auto [words, times] :
         {std::pair{"屠魔之怒：攻击首领时有100%几率造成双倍伤害", 2.0},
          {"对眩晕目标，攻击时有100%概率造成的伤害翻倍", 2.0},
          {"对眩晕目标，攻击时有100%概率造成的伤害翻倍，此效果每3秒最多触发一次", 1.0},
          {"每次攻击使对其造成的伤害提高15%，最多叠加2层", 1.3},
          {"阴阳灭世斩几率100%，阴阳灭世斩造成真实伤害3900", 2.0},
          {"烈焰斩终极伤害提高100%", 2.0}}) {
        const std::string boss = meetBoss("Mb890614");
        // The boss is held for a minute ahead, as two of the effects ask for such a target. Each
        // wording gets its own boss, so no layers are carried over.
        server.run(R"([["set", "passives", ["%s"]], ["set", "combat.heldUntil['%s']", "${now + 60000}"], ["provoke", "%s"]])",
                   {words, boss, boss});
        EXPECT_NEAR(harmOf(kBlows) / usual, times, 0.3) << words;
    }
}

// What is worded otherwise there would do nothing here.
TEST(Passives, AreFoundByWordsThatTheirTextsHave) {
    // All the texts are joined and searched for the words of each passive, so a phrase that none
    // of them contains fails here.
    std::string texts;
    for (const char* table : {"GameSkills", "GameLiuDao", "GameTMSuit", "ShenJie", "GameBuffWords"})
        texts += Files::read(std::string("src/app/data/") + table + ".json").value_or("");
    texts += Files::read("res/practice/primordial.json").value_or("");
    for (int effect = 0; effect < static_cast<int>(Practice::Passive::kCount); ++effect) {
        const std::string_view words = Practice::wordsOf(static_cast<Practice::Passive>(effect));
        // An empty text is found in every other, so it has to be ruled out by itself.
        EXPECT_TRUE(!words.empty() && texts.find(words) != std::string::npos) << words;
    }
}

TEST_F(PracticeFight, WhatTheCharacterPageSaysOfAnAttributeShowsInHisBlows) {
    constexpr int kBlows = 200;
    enterGame({{"lv", 600}, {"minAttack", 500}, {"maxAttack", 1500}, {"baoji", 0}});
    meetBoss("Mb890614");
    // The mean attack is 1000; 150% of it is 1500, and a tenth of the blows at twice that raise
    // the average to 1650.
    const double usual = harmOf(kBlows);           // of 150% and, in a tenth of the blows, of twice as much
    // An added 1000 is measured against 1650, hence 1 + 1 / 1.65, about 1.61. One more multiple in
    // a tenth of the blows turns 1.1 into 1.2, about 1.09 times. The 1.5 of luck is the highest
    // attack, 1500, over the mean of 1000.
    for (auto [attribute, worth, times] :
         {std::tuple{"attr_HolyDamage", 500.0, 1.5},
          {"attr_qiege_damage", 500.0, 1.5},
          {"attr_attack_huo", 1000.0, 1 + 1 / 1.65},
          {"attr_BS", 1000.0, 1 + 0.1 / 1.1},
          {"attr_Lucky", 9.0, 1.5},
          {"attr_FatalBlow", 0.5, 1.5}}) {
        server.run(R"([["set", "%s", %s]])", {attribute, worth});
        EXPECT_NEAR(harmOf(kBlows) / usual, times, 0.2) << attribute;
        // Put back to zero, or the next attribute would be measured together with this one.
        server.run(R"([["set", "%s", 0]])", {attribute});
    }
}

TEST_F(PracticeFight, AscensionBossesSufferAsTheirPageTells) {
    constexpr int kBlows = 100;
    enterGame({{"lv", 600}, {"minAttack", 1000}, {"maxAttack", 1000}, {"baoji", 0}});
    meetBoss("Mb890614");
    const double usual = harmOf(kBlows);
    meetBoss("Mb90101003");
    // Without the matching attribute only a quarter of the harm gets through. A thousand points of
    // it add eight times the usual harm, which makes 8.25.
    EXPECT_NEAR(harmOf(kBlows) / usual, 0.25, 0.05);
    server.run(R"([["set", "attr_feisheng_attack", 1000]])");
    EXPECT_NEAR(harmOf(kBlows) / usual, 8.25, 1);
}

// What the game gives must count in a fight: each attribute is raised alone, by as much as is worth the same power, and the same
// fights come with the same luck.
class AttributesInAFight : public PracticeFight {
protected:
    // The more the better: what he takes of his foes' lives, how many blows he stands, what comes back in a second.
    struct Outcome {
        double harm = 0, stands = 0, healed = 0, mended = 0;
    };

    void fight(const Value& foe, Outcome& outcome) {
        constexpr int kRounds = 40;
        const std::string id = foe["id"].str();
        double lost = 0;
        // He starts with a fifth of his armour, so the rounds try the armour first and then the
        // bare life; both kinds of protection can show.
        server.run(R"([["set", "player.curneijia", "${floor(player.neijia / 5)}"]])");     // it doesn't last for all rounds
        for (int round = 0; round < kRounds; ++round) {
            const double before = lifeOf(foe);
            // The round's number is the seed, so each fight draws the same luck and a difference
            // comes from the attribute.
            seedRandom(round);
            // The longer mark around this text is needed because a bracket and a quote meet inside
            // it, which would end a plain raw string too early.
            server.run(R"x([["cast", {"skillId": 100010001, "list": [{"for": "blow in range(1, 10)", "is": "%s"}]}]])x", {id});
            // Counted as a share of the foe's full life, so that foes of different size weigh
            // alike. The life is then filled up for the next round.
            outcome.harm += (before - lifeOf(foe)) / foe["hp"].num();
            foe.set("curHp", foe["hp"]);
            // Seeded anew: the foe's blow must not depend on how many draws the player's blows
            // have used.
            seedRandom(round);
            // Each round starts with a whole life and a foe that is free and due to strike at
            // once.
            server.run(R"([["set", "player.curHp", "${player.hp}"], ["set", "combat.heldUntil", {}],
                           ["set", "combat.foes['%s'].next", 0], ["let foes act"]])",
                       {id});
            const Value player = server.state()["player"];
            lost += 1 - player["curHp"].num() / player["hp"].num();
        }
        // The rounds over the lives lost: forty rounds that cost two lives in all make 20, the
        // number of blows that one life stands.
        outcome.stands += kRounds / lost;
    }
    static double lifeOf(const Value& foe) {
        double life = 0;
        // Bosses with shields of the elements lose those as well, so harm to a shield has to
        // count.
        for (Key part : {Key("curHp"), Key("curfengHp"), Key("curhuoHp"), Key("curbingHp"), Key("curleiHp")}) life += foe[part].num();
        return life;
    }

    Outcome fightAll(bool againstPlayers) {
        constexpr char kBoss[] = "Mb83004001", kElementBoss[] = "Mb80201108";
        Outcome outcome;
        // Foes of the previous fight would strike along, and the rival has to start with a whole
        // life each time.
        server.run(R"([["set", "combat.foes", {}], ["set", "sight.monsters", []], ["set", "players.m10101[id='rival'].curHp", 1e9]])");
        if (againstPlayers) {
            fight(server.state()["players"]["m10101"][1], outcome);
            // Healing isn't measured against players; both values stay 0 and can't count as
            // better.
            return outcome;
        }
        for (const char* kind : {kBoss, kElementBoss}) {
            server.run(R"([["spawn", "%s", "${player.currentX + 1}", "${player.currentY}"]])", {kind});
            fight(newestMonster(), outcome);
        }
        // Little life and no armour leave room to recover. One second is then let pass by an
        // event, and what is there afterwards is compared.
        server.run(R"([["set", "player.curHp", 1000], ["set", "player.curneijia", 0], ["emit", "second"]])");
        outcome.healed = server.state()["player"]["curHp"].num();
        outcome.mended = server.state()["player"]["curneijia"].num();
        return outcome;
    }
};

TEST_F(AttributesInAFight, EachCounts) {
    constexpr double kWorth = 20'000, kFelt = 1.0005;
    enterAsVeteran({{"attackMode", 4}, {"baoji", 0.1}});
    server.hurry(false);
    server.run(R"([["set", "passives", []], ["set", "players.m10101", [
        {"id": "rival", "name": "yy_s2.清风", "vocation": 1, "lv": 650, "hp": 1e9, "maxHp": 1e9, "curHp": 1e9,
         "currentX": "${player.currentX + 1}", "currentY": "${player.currentY}"}]]])");
    step();
    // These two have to be named by hand, as the loop below takes only attributes that add power.
    std::map<std::string, double> gains{{"attr_pk_zengshang", 0.1}, {"attr_pk_jianshang", 0.1}};   // which add no power
    // Indices without a name are skipped. The gain is the worth over the power of one point: at a
    // power of 4 it would be 5,000 points.
    for (int index = 0; index < 2000; ++index)
        if (const std::string name(Const::attributeName(index)); !name.empty() && Practice::powerOf(name) > 0)
            gains[name] = kWorth / Practice::powerOf(name);
    EXPECT_GT(gains.size(), 50u);
    // The measures are taken before anything is raised.
    const Outcome ofBosses = fightAll(false), ofPlayers = fightAll(true);
    for (const auto& [name, more] : gains) {
        const bool againstPlayers = name.starts_with("attr_pk_");
        const Outcome& usual = againstPlayers ? ofPlayers : ofBosses;
        server.run(R"([["raise", {"%s": %s}]])", {name, more});
        const Outcome raised = fightAll(againstPlayers);
        bool isBetter = false;
        for (double Outcome::* part : {&Outcome::harm, &Outcome::stands, &Outcome::healed, &Outcome::mended}) {
            // One of the four has to grow by more than 0.05 percent, and none may shrink by more
            // than 0.1 percent.
            isBetter |= raised.*part > kFelt * usual.*part;
            EXPECT_GE(raised.*part, 0.999 * usual.*part) << name;
        }
        EXPECT_TRUE(isBetter) << name;
        // Raised by the same amount below zero, the attribute is back where it was, so the next
        // one stands alone.
        server.run(R"([["raise", {"%s": "${-%s}"}]])", {name, more});
    }
}

TEST_F(PracticeFight, InnerArmourBearsAPartAndComesBackAfterTheFight) {
    enterAsVeteran();
    server.run(R"([["go", "m10102"], ["set", "passives", []]])");
    step();
    const std::string boss = meetBoss("Mb890614");
    const double full = valueOf(net().mId, net_neijia).num();
    server.run(R"([["provoke", "%s"]])", {boss});
    step(6);
    EXPECT_LT(valueOf(net().mId, net_neijia).num(), full);
    // The fight ends because its foes are gone, not because they were beaten. Only then can the
    // armour fill up, within twenty-five seconds.
    server.run(R"([["set", "combat.foes", {}], ["set", "sight.monsters", []]])");
    step(25);
    EXPECT_EQ(valueOf(net().mId, net_neijia), valueOf(net().mId, net_maxneijia));
}

TEST_F(PracticeFight, WhatTheMindSetsAndTheCursedWeaponPromiseHoldsInAFight) {
    // Without inner armour each blow would go straight to his life, which makes the immunity below
    // easy to see.
    enterAsVeteran({{"curneijia", 0}});
    server.run(R"([["go", "m10102"]])");
    server.run(R"x([["set", "pre.kaiguangList", [{"for": "at in range(29, 38)", "intValue": "${at}", "intValue2": 41, "intValue3": 3}]],
                    ["set", "pre.hunPoSkillActives", [{"for": "tier in range(1, 3)", "intValue": 1}]],
                    ["append", "player.fashion", {"strValue": "ws013"}]])x");
    step(2);
    // First the promises must appear among his passives; whether one of them holds is tried apart,
    // with its chance raised to a hundred percent.
    for (const char* words : {"对首领造成的伤害提高10%", "无视目标的防御", "免疫本次伤害", "诅咒目标"})
        EXPECT_NE(toJson(server.state()["passives"]).find(words), std::string::npos) << words;
    server.hurry(false);
    server.run(R"([["set", "passives", ["受到攻击时有100%几率免疫本次伤害"]]])");
    server.run(R"([["provoke", "%s"]])", {meetBoss("Mb890614")});
    step(6);
    EXPECT_EQ(valueOf(net().mId, net_hp), valueOf(net().mId, net_maxhp));
}

TEST_F(PracticeFight, AllGearOfThePrimordialSpiritDoesTrueHarmAsRefiningTells) {
    enterAsVeteran();
    // For slot 34 the piece is YS3034002. It is found in the bag by its id and moved to its slot.
    // Slots below 42 are refined to 10 and the others to 5, and the two texts below must result
    // from the sum of all.
    server.run(R"x([
      ["for", "slot in range(34, 49)", [["let", "piece", "${join(['YS30', slot, '002'])}"], ["give", "${piece}"],
                                        ["move", "${items[id=piece, currentIndexX=1].realId}", 0, "${slot}"]]],
      ["set", "pre2.yuanshenEquipJinglian", [{"for": "slot in range(34, 49)", "intValue": "${slot}", "intValue2": "${slot < 42 ? 10 : 5}"}]]])x");
    step(2);
    const std::string passives = toJson(server.state()["passives"]);
    for (const char* words : {"阴阳灭世斩几率12%", "阴阳灭世斩造成真实伤害600"})
        EXPECT_NE(passives.find(words), std::string::npos) << words;
}

TEST_F(PracticeFight, SevenPearlsCallADragonWhoStrikesByHimself) {
    enterAsVeteran({{"baoji", 0}});
    EXPECT_NE(toJson(server.state()["passives"]).find("烈焰斩终极伤害提高8%"), std::string::npos);
    // The dragon is looked for only after this pearl has been put in its place.
    server.run(R"([["give", "LZ3007005"], ["move", "${items[id='LZ3007005'].realId}", 45, 6]])");
    step(2);
    EXPECT_NE(toJson(server.state()["passives"]).find("守护神龙"), std::string::npos);
    server.hurry(false);
    // The pet is kept out of the fight, or its blows might be taken for the dragon's.
    server.run(R"([["set", "player.beauty.status", 1], ["provoke", "%s"]])", {meetBoss("Mb890614")});
    server.run(
        R"([["set", "passives", ["造成伤害时，有100%的概率召唤守护神龙，神龙持续30秒，神龙存在期间，每1秒造成一次100%攻击力的伤害"]]])");
    // The life is read after the twenty blows. In the next four seconds nobody strikes by hand, so
    // more harm than one average blow must be the dragon's.
    const double ofABlow = harmOf(20) / 20, before = newestMonster()["curHp"].num();
    step(4);
    EXPECT_GT(before - newestMonster()["curHp"].num(), ofABlow);
}

TEST_F(PracticeFight, APeacefulBlowSparesPlayers) {
    enterAsVeteran();
    const Value passerBy = server.state()["players"]["m10101"][1];
    const Value whole = passerBy["curHp"].num();
    // The same blow is used twice; only the mode differs between the two.
    const std::string blow = formatText(R"(["cast", {"skillId": 100010001, "list": ["%s"]}])", {passerBy["id"]});
    server.run(R"([%s])", {blow});
    EXPECT_EQ(passerBy["curHp"], whole) << "who has never changed his mode is at peace";
    server.run(R"([["set", "player.attackMode", 4], %s])", {blow});
    EXPECT_LT(passerBy["curHp"].num(), whole.num());
}

// Of the player's own level, or not far below. Who uses his skills strikes once a second, twice as hard as his attack or so.
TEST_F(PracticeFight, EachBossFallsInTwoToFourMinutes) {
    constexpr int kBlows = 40;
    constexpr double kBlowsASecond = 1;
    // With so much life no boss can kill him, however many he meets in turn.
    enterAsVeteran({{"lv", 650}, {"baoji", 0}, {"hp", 1e9}, {"curHp", 1e9}});
    server.hurry(false);
    server.run(R"([["set", "passives", []]])");    // no luck with skills that work by themselves
    for (const Value& row : GameConfigManager::gameMonsters.rows().items()) {
        if (row["quality"] != 3 || !row["mapId"] || row["lv"].num() < 455) continue;
        server.run(R"([["spawn", "%s"]])", {row["id"]});
        const Value boss = newestMonster();
        // The shields have to be worn down before a boss falls, so they belong to its life.
        auto life = [&] {
            double sum = boss["curHp"].num();
            for (Key shield : {Key("curfengHp"), Key("curhuoHp"), Key("curbingHp"), Key("curleiHp")}) sum += boss[shield].num();
            return sum;
        };
        const double whole = life();
        for (int blow = 0; blow < kBlows; ++blow) server.run(R"([["cast", {"skillId": 100010001, "list": ["%s"]}]])", {boss["id"]});
        // Forty blows stand for forty seconds, and the whole fight is reckoned from them: if they
        // take a quarter of the life, it lasts 40 * 4 = 160 seconds.
        const double seconds = kBlows / kBlowsASecond * whole / (whole - life());
        // Bosses on these maps have to fall within their minute, so other bounds hold for them.
        const bool hasOneMinute = row["mapId"].str().starts_with("m321");
        EXPECT_GT(seconds, hasOneMinute ? 20 : 90) << row["id"].str() << " " << row["name"].str();
        EXPECT_LT(seconds, hasOneMinute ? 60 : 250) << row["id"].str() << " " << row["name"].str();
        // The boss is taken away, so that foes don't gather through the whole table.
        server.run(R"([["remove", "sight.monsters[id='%s']"], ["set", "combat.foes", {}]])", {boss["id"]});
    }
}
