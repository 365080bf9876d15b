// What bosses drop in the practice game: what the window or the person who leads to them tells.
#include "app/manager/config/GameConfigManager.h"
#include "app/util.h"
#include "client_test.h"
#include "practice/world/ground.h"

using BossDrops = ClientTest;

// Gear of a set, whatever its place: "SE30..002"
static std::string kindOf(std::string id) {
    // The two characters that name the place start five from the end: in SE3007002 they are 07,
    // and the result is SE30..002. An id of gear therefore needs at least five characters.
    constexpr size_t kPlaceAndTier = 5;
    constexpr char kTreasures[] = "I771";
    // This comes before the rule for ids with an I, which would keep each treasure apart instead
    // of reducing them all to I771.
    if (id.starts_with(kTreasures)) return kTreasures;
    // Without this line, money50 would be treated as gear and become mo..y50.
    if (id.starts_with("money")) return "money";   // whatever the heap is worth
    return id[0] == 'I' ? id : id.replace(id.size() - kPlaceAndTier, 2, "..");
}

TEST_F(BossDrops, AreThoseThatAreTold) {
    enterGame();
    serve();
    struct Case { const char *boss, *told; };
    const Case cases[]{
        {"Mb8090101", "I4300012 I4300019 I2700005 I2400002 I2600003 I3800009"},  // an event's
        {"Mbf8201302", "I2609001 I2609002 E30..037"},
        {"Mb8170103", "I2604001 I4400001 I4400002 I4400003"},            // a ring spirit
        {"Mb8520101", "I5290008 I5290010 I5290011"},
        {"Mb90101001", "FS30..002 I2600004"},
        {"Mb0101", "E30..020 I2600001"},  // gear of his level
        {"Mb3010401", "E30..015 SE30..002 QE10..001 I2600001 I2300001 I2401001"},
    };
    // The closing space matters: the boss's own list is appended directly, and the first of its
    // ids would otherwise run into the last of these.
    constexpr char kOfEvery[] = "money I2212004 I2212011 "  // coins, and what two events let fall
                                "E30..036 ";
    for (const Case& each : cases) {
        // The ground is not cleared between bosses. Lists count from 1, so this kill's drops are
        // those from before + 1 up to the new size.
        const size_t before = server.state()["drops"]["m10101"].size();
        server.run(R"([["emit", "kill", {"templateId": "%s", "currentX": 40, "currentY": 41}]])", {each.boss});
        const Value lying = server.state()["drops"]["m10101"];
        EXPECT_GT(lying.size(), before) << each.boss;
        for (size_t at = before + 1; at <= lying.size(); ++at)
            EXPECT_TRUE((kOfEvery + std::string(each.told)).find(kindOf(lying[at]["chrId"].str())) != std::string::npos)
                << each.boss << " drops " << lying[at]["chrId"].str();
    }
}

TEST_F(BossDrops, AreThoseOfTheHallsPage) {
    enterGame();
    serve();
    for (const Value& group : GameConfigManager::gameBossgroup.rows().items()) {
        std::string told = "money I2212004 I2212011 E30..036 ";
        for (const Value& item : util::splitList(group["rewardItem"], ",").items()) {
            const std::string id = item.str();
            // Some ids on the page carry a leading underscore, which is no part of the item's id
            // and is cut off before comparing.
            told += kindOf(id.starts_with('_') ? id.substr(1) : id) + " ";
        }
        for (const Value& row : GameConfigManager::getTJBossListByGroupId(group["id"]).items()) {
            // One kill of the kind is granted each time. Otherwise the allowance would run out
            // over the many bosses and the later ones would no longer pay in full.
            server.run(R"([["set", "drops.m10101", []], ["set", "boss.left[%s]", 1],
                           ["emit", "kill", {"templateId": "%s", "currentX": 40, "currentY": 41}]])",
                       {group["tabType"], row["monConfig"]});
            const Value lying = server.state()["drops"]["m10101"];
            EXPECT_GE(lying.size(), 3u) << row["id"].str();
            for (const Value& drop : lying.items()) {
                EXPECT_NE(told.find(kindOf(drop["chrId"].str())), std::string::npos)
                    << row["id"].str() << " " << drop["chrId"].str() << " not in " << told;
                if (drop["chrId"] == "I3500000") EXPECT_GE(drop["count"].i(), 20) << "a level pill takes no less";
            }
        }
    }
}

TEST_F(BossDrops, CoinsAndPowerFallAsWhatTheyAreWorthWhereOneCanStand) {
    enterGame();
    serve();
    // An amount falls as the largest heap that it covers: 999 coins lie as money500, 70 power as
    // power50. A single coin is below the smallest heap and still lies as money50.
    for (auto [what, count, item] :
         {std::tuple{"money", 60, "money50"},
          {"money", 999, "money500"},
          {"money", 6000, "money5000"},
          {"money", 1, "money50"},
          {"power", 9, "power5"},
          {"power", 70, "power50"}}) {
        server.run(R"([["drop", ["%s", %d], 1, 1]])", {what, count});
        const Value lying = server.state()["drops"]["m10101"];
        // The newest drop is at the end, and its index equals the size because lists count from 1.
        EXPECT_EQ(lying[lying.size()]["chrId"], item) << what << " " << count;
        EXPECT_TRUE(Practice::isFree({"m10101", lying[lying.size()]["x"].i(), lying[lying.size()]["y"].i()}));
    }
}

TEST_F(BossDrops, AreMoreForWhoHasRaisedTheirRate) {
    enterGame();
    serve();
    // Clears the ground, sets the rate and fells the same boss, so the sizes returned can be
    // compared. The match is exact: a rate of 2 means two things more, and the usual number must
    // not vary from kill to kill.
    const auto felled = [this](const char* rate) {
        server.run(R"([["set", "drops.m10101", []], ["set", "attr_BestLoot", %s],
                       ["emit", "kill", {"templateId": "Mb3010401", "currentX": 40, "currentY": 41}]])",
                   {rate});
        return server.state()["drops"]["m10101"].size();
    };
    const size_t usual = felled("0");
    EXPECT_EQ(felled("2"), usual + 2);
}

TEST_F(BossDrops, AreLimitedButNotTheFameOrTheTasks) {
    enterAsVeteran();
    // No kills of kind 4 are left and the fame starts at 0. The nested lookup finds a boss of that
    // kind through its group, so no id has to be written here.
    server.run(R"([["set", "drops.m10101", []], ["set", "boss.left['4']", 0], ["set", "boss.fame", 0], ["do", "hand out task", "TSB2003"],
                   ["emit", "kill", {"templateId": "${GameTJBoss[groupId=GameBossgroup[tabType=4].id].monConfig}", "currentX": 40, "currentY": 41}]])");
    const Value state = server.state();
    EXPECT_FALSE(state["drops"]["m10101"].empty());
    // Something still falls, but no coins. The fame and the task below must count the kill all the
    // same.
    for (const Value& lying : state["drops"]["m10101"].items()) EXPECT_NE(kindOf(lying["chrId"].str()), "money");
    EXPECT_EQ(state["boss"]["fame"], 40);
    int finished = 0;
    // Adds 1 for each entry of this task that has status 2, so the test also fails if the task
    // were listed as finished twice.
    for (const Value& task : state["pre"]["accepttasklist"].items()) finished += task["id"] == "TSB2003" && task["status"] == 2;
    EXPECT_EQ(finished, 1);
}

TEST_F(BossDrops, AreLeftToWhoOnlyTakesPartUntilThatIsSpentToo) {
    enterGame();
    serve();
    std::string paid;
    for (int kill = 1; kill <= 6; ++kill) {
        server.run(R"([["set", "drops.m10101", []], ["emit", "kill", {"templateId": "Mb3220101", "currentX": 40, "currentY": 41}]])");
        // Coins serve as the sign of a paid kill, since a kill beyond the limits leaves none.
        bool hasCoins = false;
        for (const Value& lying : server.state()["drops"]["m10101"].items()) hasCoins |= kindOf(lying["chrId"].str()) == "money";
        // Writes one mark per kill. Kills 1 to 3 use up the player's own, 4 and 5 are paid for
        // taking part, and the sixth gets no coins, which gives +++++-.
        paid += hasCoins ? '+' : '-';
    }
    EXPECT_EQ(paid, "+++++-") << "three kills are his, and five count in all";
}

TEST_F(BossDrops, OfAPlayerComeWithTheFullSetOfConsecration) {
    enterAsVeteran();
    // Here a player is defeated and not a boss. The ground is cleared each time, so the size is
    // what this one defeat left: nothing at 0, one piece at 1.
    const auto felled = [this](const char* rate) {
        server.run(R"([["set", "drops.m10101", []], ["set", "gives.equipDiaoLuo_zl", %s],
                       ["emit", "defeat", {"id": "rival", "currentX": 40, "currentY": 41}]])",
                   {rate});
        return server.state()["drops"]["m10101"].size();
    };
    EXPECT_EQ(felled("0"), 0u);
    EXPECT_EQ(felled("1"), 1u);
}

TEST_F(BossDrops, HoldTheMarksThatAnElementTaskAsksFor) {
    enterGame();
    serve();
    // The task is handed out before the kill, because the marks fall for whoever has a task that
    // asks for them.
    server.run(R"([["do", "hand out task", "Ys1001"], ["emit", "kill", {"templateId": "Mb3210101", "currentX": 40, "currentY": 41}]])");
    size_t marks = 0;
    for (const Value& lying : server.state()["drops"]["m10101"].items()) marks += lying["chrId"] == "I5720001";
    EXPECT_GT(marks, 0u);
}
