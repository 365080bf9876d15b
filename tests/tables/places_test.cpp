// Maps, bosses and the ways that lead to them, over all design tables: who follows a row arrives, and finds what it names.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "app/const/Const.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"
#include "core/json.h"

using namespace GameConfigManager;

namespace {

// These codes belong to different columns: kElite is compared with quality, kShowsAsNpc with
// mainType, kTown with worldType, and the two lines with a task's type. That kElite and
// kShowsAsNpc are both 2 is a coincidence, so neither can stand in for the other.
constexpr int kElite = 2, kShowsAsNpc = 2, kTown = 1, kMainLine = 1, kSideLine = 10;
constexpr int kNoLongerDrawn = 150;                // from this level on, ordinary monsters are hidden

// All tests of this suite share one set of loaded tables and one index of placed monsters, built
// once before the first test. What a test changes in them, or in the client's state through
// become(), stays for the tests after it.
class Places : public testing::Test {
protected:
    static void SetUpTestSuite() {
        load();
        secondLoadData();
        loadMapCfgs();
        loadMonstersCfg();
        loadItemCfg();
        loadEquipCfg();
        // This edits the loaded rows themselves, so it has to follow the loaders, and it holds for
        // the whole suite.
        for (const Value& system : gameSysOpens.rows().items()) system.remove("activityId");     // each event runs
        // The index takes in only monsters with referPoints, so whoever is found through it has a
        // place on the map and the tests needn't ask again.
        for (const Value& row : gameMonsters.rows().items())
            if (row["referPoints"]) inhabitants()[row["mapId"].str()].push_back(row);
    }
    // Undoes what the suite left in global state: the opening data and client fields that become()
    // set, the index, and at last the tables that the index was built from.
    static void TearDownTestSuite() {
        FunManager::dispose();
        net().initFields();
        inhabitants().clear();
        for (Table* table : allTables()) table->drop();
    }
    // The map is a static inside the function, so it comes into being at the first call. The
    // caller gets a reference and may fill or clear it.
    static std::map<std::string, std::vector<Value>>& inhabitants() {
        static std::map<std::string, std::vector<Value>> byMap;
        return byMap;
    }
    // A map on which nobody stands gets an empty list here, for which any_of answers false.
    template <class F> static bool lives(const Value& map, const F& f) { return std::ranges::any_of(inhabitants()[map.str()], f); }

    // The level that a map asks for, as far as it asks for one
    static double entryLevel(const Value& map) {
        // The two lists run side by side and count from 1: the parameter at a place belongs to the
        // condition at the same place. With checkLv second in the list and 40 second among the
        // parameters, the answer is 40. The first level condition decides.
        Value door = getMapPublic(map);
        for (int i = 1; i <= static_cast<int>(door["conditionMagicList"].size()); ++i)
            if (door["conditionMagicList"][i] == Const::checkLv) return door["conditionMagicPars"][i].num();
        // 0 stands for no demand, so a comparison with a player's level then passes.
        return 0;
    }
};

// Ways ------------------------------------------------------------------------------------------------------------------

constexpr int kSettled = 30;                       // the server's day, for a way that is shown on every day

// Turns the client into a player of this level on this day of the server. The fields are reset
// first, or the reset would wipe what is set here, and FunManager is initialised last, when level
// and clocks are in place.
void become(double level, int day) {
    constexpr double kDay = 86400000;
    net().initFields();
    net().mLevel = static_cast<int>(level);
    net().serverCurTime = 1e12;
    net().serverCurTimestamp = game::getTime();
    // Half a day is taken off so that the clock stands in the middle of the day, clear of either
    // edge: on day 1 the server opened 12 hours ago, on day 30 it opened 29.5 days ago.
    net().serverOpenTime = 1e12 - (day - 0.5) * kDay;
    FunManager::initData();
}

bool isOneOf(const Value& verb, std::initializer_list<std::string_view> verbs) {
    return std::ranges::find(verbs, verb.str()) != verbs.end();
}

}  // namespace

// Whoever is shown a way may go it: the window is open to him, the map lets him in, and the NPC has a word for him.
TEST_F(Places, AWayThatIsShownCanBeGone) {
    // Ways are grouped by the level and day of their reader, so that become() runs once for each
    // such pair and not for each row.
    std::map<std::pair<double, int>, std::vector<std::pair<std::string, Value>>> ways;
    auto add = [&](const char* table, const Value& row, Key command, Key level, int day = kSettled) {
        // Rows without a command list lead nowhere and are left out. The text for the failure
        // message is cut to 160 characters after the table's name.
        if (row[command].isList()) ways[{row[level].num(), day}].emplace_back(table + (" " + toJson(row)).substr(0, 160), row[command]);
    };
    for (const Value& row : gameStronger.rows().items()) add("GameStronger", row, "cmd", "level");
    // Hidden rows are never offered, so they aren't followed. The day is one more than activeDay:
    // 3 is read on day 4, and max keeps the result from falling below day 1.
    for (const Value& row : gameActivity.rows().items())
        if (row["isHide"] != 1) add("GameActivity", row, "npcId", "enterlv", std::max(1, row["activeDay"].i() + 1));
    for (const Value& row : everyDayDo.rows().items()) add("GameEveryDayDo", row, "cmd", "lv");

    for (const auto& [reader, rows] : ways) {
        const auto [level, day] = reader;
        become(level, day);
        for (const auto& [where, way] : rows) {
            // The first entry of a way is its verb, and the verb decides what the second one
            // means: a window for "open", a map for the travelling verbs, an NPC for the last two.
            if (way[1] == "open") EXPECT_TRUE(FunManager::checkIsOpen(way[2].str(), way[3], true)) << where;
            if (isOneOf(way[1], {"fly", "enter", "flymap", "gomap"}) && getMapInfo(way[2])) EXPECT_LE(entryLevel(way[2]), level) << where;
            if (!isOneOf(way[1], {"npc", "flynpc"})) continue;
            // An NPC is followed through his function to the window it opens. One whose function
            // names no window passes the last check, but he must still exist and stand on a map
            // that admits the reader.
            Value npc = getNpc(way[2]), window = getNpcFun(npc["npcFun"])["openName"];
            EXPECT_TRUE(npc) << where;
            EXPECT_LE(entryLevel(npc["mapId"]), level) << where;
            EXPECT_TRUE(!window || FunManager::checkIsOpen(window[1].str(), window[2], true)) << where;
        }
    }
}

// Maps ------------------------------------------------------------------------------------------------------------------

// A map without a row in GameMapPublic lets everybody in.
TEST_F(Places, EachMapThatIsOfferedHasItsConditions) {
    // Keyed by map, so a map offered in several places is checked once, and the message names the
    // last place that offered it.
    std::map<std::string, std::string> offered;
    for (const Value& row : gameTJBoss.rows().items()) offered[row["mapId"].str()] = "GameTJBoss " + row["id"].str();
    // A menu offers maps by their type and not by id. Asking for maptype first keeps a menu
    // without a type from being paired with maps that have none.
    for (const Value& menu : gameJZboss.rows().items())
        for (const Value& map : gameMaps.rows().items())
            if (menu["maptype"] && map["worldType"] == menu["maptype"]) offered[map["id"].str()] = "GameJZboss " + menu["nameurl"].str();
    for (const Value& row : mapEnters.rows().items())
        for (const Value& map : util::splitList(row["mapIds"], ",").items()) offered[map.str()] = "GameMapEnter " + row["npcId"].str();
    for (const Value& row : mapVipEnters.rows().items())
        for (const Value& map : util::splitList(row["mapId"], ",").items()) offered[map.str()] = "GameMapEnterVip " + row["npcId"].str();
    // Towns are the exception: they may go without a row, since everybody is meant to get in.
    for (const auto& [map, where] : offered)
        EXPECT_TRUE(getMapPublic(map) || getMapInfo(map)["worldType"] == kTown) << where << " offers " << map;
}

// Checked in both directions: each row of the table must point to a map that allows it, has points
// for it and holds a monster of elite quality, and each map that allows it must hold such a
// monster even when no row names it.
TEST_F(Places, WhoHostsFindsSomethingToFight) {
    auto comesAgain = [](const Value& row) { return row["quality"] == kElite; };
    for (const Value& row : gameHangupMap.rows().items()) {
        Value map = getMapInfo(row["mapId"]);
        EXPECT_TRUE(map["canAutoHangup"] == 1 && map["hangupPoints"] && lives(map["id"], comesAgain)) << "GameHangupMap " << map["id"].str();
    }
    for (const Value& map : gameMaps.rows().items())
        EXPECT_TRUE(map["canAutoHangup"] != 1 || lives(map["id"], comesAgain)) << "GameMaps " << map["id"].str();
}

// Bosses ----------------------------------------------------------------------------------------------------------------

TEST_F(Places, ABossIsWhatItsPageSays) {
    // The path goes from a group, which is the page, to its placements on maps and from there to
    // the monster itself. Level and drops are compared with the monster, the entry condition with
    // the map.
    for (const Value& group : gameBossgroup.rows().items()) {
        for (const Value& placement : getTJBossListByGroupId(group["id"]).items()) {
            const Value boss = getMonster(placement["monConfig"]);
            EXPECT_EQ(boss["lv"], group["bosslv"]) << "GameTJBoss " << placement["id"].str() << " " << boss["name"].str();
            for (const Value& drop : boss["itemSet"].items())
                EXPECT_NE(group["rewardItem"].str().find(drop.str()), std::string::npos)
                    << "the map shows another drop of " << boss["name"].str();
            // A page without a condition, or with a level condition, is accepted at once; the
            // level is compared further down. Any other kind must turn up among the conditions of
            // the map, and one match is enough.
            bool isKept = !group["checkType"] || group["checkType"] == Const::checkLv;
            for (const Value& kind : getMapPublic(placement["mapId"])["conditionMagicList"].items()) isKept |= kind == group["checkType"];
            EXPECT_TRUE(isKept) << "his page asks for what his map doesn't: " << boss["name"].str();
        }
        // Here the page's own list is split and each id brought to its plain form before the item
        // is looked up.
        for (const Value& prize : util::splitList(group["rewardItem"], ",").items())
            EXPECT_LE(getItemInfo(plainItemId(prize))["needLv"].num(), group["bosslv"].num())
                << group["bossName"].str() << " drops what nobody of his level can use: " << prize.str();
        if (group["checkType"] == Const::checkLv)
            EXPECT_GE(group["checkPar"].num(), group["lv"].num())
                << "his page recommends less than it asks for: " << group["bossName"].str();
    }
    for (const Value& row : gameMonsters.rows().items())
        EXPECT_TRUE(row["mainType"] != kShowsAsNpc || getNpc(row["npcId"])) << "GameMonsters " << row["id"].str() << " is never seen";
}

TEST_F(Places, OfWhoThrowsHarmBackHisPageOrDoorWarns) {
    // The word means "to bounce back"; its presence in a text is what counts as a warning.
    auto warns = [](const Value& text) { return text.str().find("反弹") != std::string::npos; };
    std::set<std::string> warned;
    for (const Value& boss : gameTJBoss.rows().items())
        if (warns(getGameBossGroup(boss["groupId"])["headText1"])) warned.insert(boss["monConfig"].str());
    // A door's warning covers everybody who stands on the map behind it, while a page's warning
    // covers only its own boss.
    for (const Value& door : gameJieLingMap.rows().items())
        if (warns(door["explain"]))
            for (const Value& monster : inhabitants()[door["toMapId"].str()]) warned.insert(monster["id"].str());
    // If the wording changed and no text matched, this fails at once instead of leaving the loop
    // below with an empty set to compare.
    EXPECT_FALSE(warned.empty());
    // The equality works both ways: a monster that throws harm back without a warning fails, and
    // so does a warned one that doesn't.
    for (const Value& row : gameMonsters.rows().items())
        EXPECT_EQ(row["throwsBack"].num() > 0, warned.contains(row["id"].str())) << row["id"].str() << " " << row["name"].str();
}

TEST_F(Places, NoTwoBossesStandOnOneTile) {
    constexpr std::string_view kInTurns[]{"m85101", "m85102"}; // one kind of each boss comes, by the server's level
    for (const auto& [map, all] : inhabitants()) {
        // The tiles are noted afresh for each map, since equal coordinates on two maps don't
        // clash.
        std::map<std::pair<int, int>, std::string> taken;
        if (std::ranges::count(kInTurns, map)) continue;
        for (const Value& one : all)
            for (const Value& point : one["referPoints"].items()) {
                if (one["quality"] != 3) continue;
                // try_emplace leaves an occupied tile as it is and returns its entry, so the
                // message can name both the newcomer and the one who stood there first.
                const auto [other, isFree] = taken.try_emplace({point["x"].i(), point["y"].i()}, one["name"].str());
                EXPECT_TRUE(isFree) << one["name"].str() << " and " << other->second << " on " << map;
            }
    }
}

TEST_F(Places, ADoorNamesTheLevelsOfTheBossesBehindIt) {
    for (const Value& door : mapEnters.rows().items()) {
        const std::string told = door["enterLv"].str();
        const size_t mark = told.find('~');
        // Only a text with a range is compared; a door that names a single level or none is passed
        // over.
        if (mark == std::string::npos) continue;
        // The first boss replaces both starting values. If no boss stands behind the door they
        // remain, and the text would have to begin with "9999~0", so a range without a boss fails.
        double least = 9999, most = 0;
        for (const std::string& map : util::split(door["mapIds"].str(), ","))
            for (const Value& one : inhabitants()[map])
                if (one["quality"] == 3) {
                    least = std::min(least, one["lv"].num());
                    most = std::max(most, one["lv"].num());
                }
        // Bosses of levels 80, 100 and 120 call for a text that begins with "80~120"; more words
        // may follow.
        EXPECT_TRUE(told.starts_with(numberText(least) + "~" + numberText(most))) << door["titleName"].str() << " " << told;
    }
}

TEST_F(Places, AMainTasksPreyIsOfThePlayersLevel) {
    List chain;
    for (const Value& task : gameTasks.rows().items())
        if (task["type"] == 1) chain.push(task);
    // The walk below carries a level from task to task, so it needs the order in which they are
    // done, not the order of the rows.
    chain.sort([](const Value& a, const Value& b) { return a["order"].num() < b["order"].num(); });
    double reached = 1;                            // the level that the chain has asked for
    for (const Value& task : chain.items()) {
        if (task["conditions"] == "f_DownLv") reached = task["conditionsPar"][1].num();
        if (task["conditions"] != "f_KillMonster") continue;
        const Value prey = getMonster(task["conditionsPar"][1]);
        // The margin is wide at the start and grows with the level: 21.5 at level 1, 170 at level
        // 100.
        EXPECT_LE(prey["lv"].num(), 1.5 * reached + 20) << prey["name"].str() << " is met at level " << reached;
    }
}

// The hall shows the bosses of a grade and the maps that name the grade: there they stand, or their doubles.
TEST_F(Places, TheBossesOfAGradeStandOnItsMaps) {
    // Each boss of a menu is looked for on each map of its grade, so one empty map is enough to
    // fail.
    for (const Value& menu : gameJZboss.rows().items())
        for (const Value& boss : util::splitList(menu["monsterIds"], ",").items())
            for (const auto& [map, open] : getJZBossCfg()[menu["bosstype"]].fields()) {
                // Compared by name and not by id, so that a double with an id of its own counts as
                // well.
                auto isHe = [&](const Value& row) { return row["name"] == getMonster(boss)["name"]; };
                EXPECT_TRUE(lives(map.text(), isHe)) << getMonster(boss)["name"].str() << " is not on " << map.text();
            }
}

// Tasks -----------------------------------------------------------------------------------------------------------------

// The main line lets a level grow before it leads to a place that asks for it.
TEST_F(Places, TheMainLineLeadsWhereOneMayGo) {
    std::vector<Value> line;
    for (const Value& task : getTasksByType(kMainLine).items()) line.push_back(task);
    std::ranges::sort(line, {}, [](const Value& task) { return task["order"].num(); });
    double level = 1;
    for (const Value& task : line) {
        Value goal = task["conditionsPar"][1];
        // The level is raised before the task's own goal is checked, and max keeps a smaller goal
        // later in the line from lowering it.
        if (task["conditions"] == "f_DownLv") level = std::max(level, goal.num());
        // A goal may be a monster or a map, depending on the kind of task. Both readings are
        // tried, and getMapInfo below drops the one that isn't a map.
        std::vector<Value> maps{getMonster(goal)["mapId"], goal};
        // This kind names no single monster, so the map is the one found for the wanted kind at
        // the level reached so far.
        if (task["conditions"] == "f_KillMonsterSpecialType") maps = {getMonsterRandomMap(task["conditionsPar"][2], level)};
        for (const Value& map : maps)
            if (getMapInfo(map)) EXPECT_LE(entryLevel(map), level) << "GameTasks " << task["id"].str() << " leads to " << map.str();
    }
}

// Else he would wait for them to grow again.
TEST_F(Places, WhoeverIsSentGatheringFindsEnough) {
    for (const Value& task : gameTasks.rows().items()) {
        if (task["conditions"] != "f_CollectItem" || (task["type"] != kMainLine && task["type"] != kSideLine)) continue;
        const Value wanted = task["conditionsPar"];
        // The second entry is how many are wanted, the fourth what they are gathered from. Each
        // needs a point of its own: for 5 pieces there must be at least 5 points.
        EXPECT_GE(getMonster(wanted[4])["referPoints"].size(), wanted[2].num()) << task["id"].str() << " " << task["name"].str();
    }
}

TEST_F(Places, WhoeverIsSentHuntingSeesHisPrey) {
    for (const Value& task : gameTasks.rows().items()) {
        Value prey = getMonster(task["conditionsPar"][1]);
        // Prey is ordinary when its quality is below elite. A task for one monster takes that from
        // the monster, a task for a kind takes it from its own parameter, and the latter counts
        // only when the task has no command of its own.
        bool ordinary = (task["conditions"] == "f_KillMonster" && prey["quality"].i() < kElite) ||
                        (task["conditions"] == "f_KillMonsterSpecialType" && !task["docmd"] && task["conditionsPar"][2].i() < kElite);
        // Main and side tasks may ask for ordinary monsters; a task of another type may not.
        EXPECT_TRUE(task["type"] == kMainLine || task["type"] == kSideLine || !ordinary)
            << "GameTasks " << task["id"].str() << " " << task["name"].str();
    }
    // Rows that begin below level 150 may rely on ordinary monsters. From there on, each of the
    // row's maps needs one of at least elite quality with the same dengjie.
    for (const Value& row : monsterMap.rows().items())
        for (const Value& map : row["mapId"].items())
            EXPECT_TRUE(row["lv"][1].i() < kNoLongerDrawn || lives(map,
                                                                   [&](const Value& monster) {
                return monster["dengjie"] == row["type"] && monster["quality"].i() >= kElite;
            })) << "GameMonsterMap "
                << toJson(row) << ": nobody on " << map.str();
}
