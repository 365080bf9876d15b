// Who lacks something, or asks how to grow, goes each of the ways that are named to him and arrives.
#include <algorithm>
#include <array>
#include <map>
#include <set>

#include "all_systems.h"
#include "app/const/Const.h"
#include "app/manager/TuijianManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/config/boss_levels.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/vip.h"
#include "app/myutil/commands.h"
#include "app/ui/widgets/Com_item.h"
#include "app/util.h"
#include "client_test.h"
#include "core/json.h"
#include "core/literal.h"
#include "practice/rules/tables.h"

// The tests follow commands from the real tables against the practice server. A way counts as good
// when it ends at a panel or on another map without any floating text turning the player away.
class OpenWaysTest : public ClientTest {
protected:
    void SetUp() override { NEEDS_ALL_SYSTEMS(); }

    // The level is set on the server too, after serving has begun, and the floating texts are
    // listened to from here on; go relies on both.
    void become(int level) {
        rich = true;
        enterGame({{"lv", level}});
        serve();
        arrange(R"([["set", "net_level", %s]])", {level});
        hearFloatingTexts();
    }

    void go(const std::string& from, const Value& way) {
        // Panels left from the way before would pass for an arrival, so both layers that are
        // looked at below are cleared. The told() after it drops old notices for the same reason.
        for (int level : {3, 2}) LayerManager::closePanelsByLv(level);
        step(0.3);
        told();
        const std::string map = net().mCurMapId;
        MyUtil::clickTaskAction(way);
        step(0.5);
        EXPECT_EQ(told(), "") << from << " " << toJson(way) << " at level " << net().mLevel;
        EXPECT_TRUE(LayerManager::hasOpenedAndVisiblePanels(2) || LayerManager::hasOpenedAndVisiblePanels(3) || net().mCurMapId != map)
            << from << " " << toJson(way) << " at level " << net().mLevel;
    }

    void goEachWay() {
        using namespace GameConfigManager;
        // The three tables hold their commands differently: behind a picture, as a list, or as a
        // text parted by commas. Ways above the player's level are skipped, as nobody is shown
        // them yet.
        for (const Value& help : gameHelpCfg.rows().items())
            for (const Value& way : help["getWay"].items())
                if (net().mLevel >= help["minLv"].i()) go("GameHelpCfg " + help["id"].str(), commandIn(way));
        for (const Value& way : gameStronger.rows().items())
            if (net().mLevel >= way["level"].i()) go("GameStronger " + way["subType"].str(), way["cmd"]);
        for (const auto& [goal, level] : server.state()["week"]["opens"].fields()) {
            const Value way = util::splitList(everyDayTarget[goal.text()]["cmd"], ",");
            if (net().mLevel < level.i()) continue;
            go("GameEveryDayTarget " + std::string(goal.text()), way);
        }
    }

    static Value commandIn(const Value& way) {     // behind its picture
        Value command = Value::list();
        // Lists count from 1 and the picture is the first piece, so the command starts at 2:
        // {picture, open, Panel_x} becomes {open, Panel_x}.
        for (int i = 2; i <= static_cast<int>(way.size()); ++i) command.push(way[i]);
        return command;
    }
    // Searches the tree from the node downwards. A hidden node ends the search along its branch,
    // so items on covered pages do not count. An item widget answers for itself, compared by its
    // plain id.
    static bool shows(Node node, const std::string& item) {
        if (!node.visible()) return false;
        if (scene::isKind(node, "Com_item")) return GameConfigManager::plainItemId(Com_item(node.id()).getItemID()) == item;
        return std::ranges::any_of(node.children(), [&](Node child) { return shows(child, item); });
    }
};

TEST_F(OpenWaysTest, LeadSomewhere) {
    become(650);
    goEachWay();
}

namespace {

constexpr char kBossHall[] = "Panel_jzboss_base";

// To one boss or grade. Who is only led to a page chooses there himself.
bool leadsToBoss(const Value& way) {
    // The third piece names the boss; without it the command leads just to the page.
    if (way[1] == "fuliboss") return bool(way[3]);
    return way[1] == "open" && way[2] == kBossHall && !way[3]["fuli_tab"];
}

void follow(const Value& way) {
    for (int level : {3, 2}) LayerManager::closePanelsByLv(level);
    Player::pass(0.5);
    MyUtil::clickTaskAction(way);
    Player::pass(1);
}

// Of the boss whom the hall shows, or of the chosen grade.
int levelOfBoss() {
    // A visible list of grades means the bosses of the wilds. The selection counts from 1 and the
    // array from 0, hence the - 1.
    if (Node grades = Player::find("list_grade")) return GameConfigManager::kFieldBossLevels[Com_listView(grades.id()).getSelected() - 1];
    const std::string boss = Player::textOf("monster_name");       // "昆仑狼王(20)级"
    // stoi reads the digits after the bracket and stops at the closing one: 20 for the wolf king
    // above. A name without a bracket would be read from its start and throw.
    return std::stoi(boss.substr(boss.find('(') + 1));
}

std::vector<Value> chainOf(int taskType) {
    // Pairs compare by quality first and by order within it, so (1, 9) comes before (2, 1).
    const auto place = [](const Value& task) { return std::pair(task["quality"].num(), task["order"].num()); };
    std::vector<Value> chain;
    for (const Value& task : GameConfigManager::getTasksByType(taskType).items()) chain.push_back(task);
    std::ranges::sort(chain, {}, place);
    return chain;
}

}  // namespace

TEST_F(OpenWaysTest, ABossIsOfferedToWhoCanFightHim) {
    become(1);
    // Built as a replay of the chains: tasks are taken in their order, and the level that a task
    // demands holds for those after it. The map's rising order then lets the test raise one
    // character step by step.
    std::map<int, std::vector<std::pair<std::string, Value>>> offers;          // by the player's level
    for (const int type : {Const::TASK_MAINLINE, Const::TASK_SHEN_BING})
        for (int reached = 1; const Value& task : chainOf(type)) {
            const std::string name = task["name"].str();
            for (const Value& way : parseLiteral(task["taskQuickWay"].str())["list"].items())
                offers[reached].emplace_back(name, way["cmd"]);
            // Placed after the quick ways, because those are shown while the level is still being
            // worked for. With 60 reached and a task that asks for 80, its quick ways are filed
            // under 60 and the next task's under 80; the command in a TASK_SHEN_BING description
            // also falls under 80.
            if (task["conditions"] == "f_DownLv") reached = task["conditionsPar"][1].i();
            if (type == Const::TASK_SHEN_BING) offers[reached].emplace_back(name, util::splitList(task["desc"], ","));
        }
    for (const Value& way : GameConfigManager::gameStronger.rows().items())
        offers[way["level"].i()].emplace_back(way["subType"].str(), way["cmd"]);

    int met = 0;
    for (const auto& [level, ways] : offers) {
        arrange(R"([["gm", "gmlv;%s"]])", {level});
        for (const auto& [name, way] : ways) {
            if (!leadsToBoss(way)) continue;
            follow(way);
            // The margin lets beginners meet a boss somewhat above them: up to 21 at level 1, and
            // up to 170 at level 100.
            EXPECT_LE(levelOfBoss(), 1.5 * level + 20) << name << " " << toJson(way) << " at level " << level;
            ++met;
        }
    }
    // Guards against a test that passes because leadsToBoss has turned down nearly all ways.
    EXPECT_GT(met, 10);
}

// Beginners are shown a weak one, and all others those of the wilds, whom one may fight as often as one likes.
TEST_F(OpenWaysTest, ADaysGoalLeadsToABossOfThePlayersLevel) {
    // The wilds open at the level of their first boss. The levels tried include the one just below
    // it, so the change from the single boss to the list of grades is checked at its very edge.
    constexpr int kGoalsOpen = 15, kWildsOpen = GameConfigManager::kFieldBossLevels[0];
    become(1);
    for (const int level : {kGoalsOpen, kWildsOpen - 1, kWildsOpen, 650}) {
        arrange(R"([["gm", "gmlv;%s"]])", {level});
        for (const char* goal : {"累计在线2小时", "击杀Boss"}) {
            show("Panel_week_base", {{"tab", 2}});
            int row = 1;
            while (!textIn(shown("left_list", row), "txt_name").starts_with(goal)) ++row;
            press(in("left_list", row, "btn"));
            EXPECT_LE(levelOfBoss(), 1.5 * level + 20) << goal << " at level " << level;
            EXPECT_EQ(bool(shown("list_grade")), level >= kWildsOpen) << goal << " at level " << level;
            // The hall has to be shut, or the next goal could be judged by the boss that this one
            // left on show.
            shut(kBossHall);
        }
    }
}

TEST_F(OpenWaysTest, ABossWhomATaskNamesIsShownByItsWay) {
    become(60);
    int met = 0;
    for (const Value& task : GameConfigManager::gameTasks.rows().items()) {
        const Value prey = GameConfigManager::getMonster(task["conditionsPar"][1]);
        // Left out are tasks that are no hunts, prey whose quality is not 3, and tasks without a
        // command. Of the rest, those whose way does not end in the boss hall are passed over
        // below and not counted.
        if (task["conditions"] != "f_KillMonster" || prey["quality"] != 3 || !task["docmd"]) continue;
        follow(task["docmd"]);
        if (!isOpen(kBossHall)) continue;
        EXPECT_TRUE(textOf("monster_name").starts_with(prey["name"].str())) << task["id"].str() << " " << textOf("monster_name");
        ++met;
    }
    EXPECT_GT(met, 5);
}

// On each of the server's first days, whatever the HUD recommends to a new character is on offer.
class RecommendationsTest : public OpenWaysTest, public testing::WithParamInterface<int> {};

TEST_P(RecommendationsTest, OpenWhatTheyOffer) {
    // The day is set before the character enters, so that he finds the server at that day from the
    // start.
    server.run(R"([["gm", "gmday;%s"]])", {GetParam()});
    become(200);
    std::set<int> recommended;
    EventProxy events;
    events.addEventListener(EVENT_JINRITUIJIAN_STATE, [&](const Value& event) {
        // An event without an id recommends nothing. The set keeps an id once, even if several
        // positions name it.
        if (event["id"]) recommended.insert(event["id"].i());
    });
    for (int position = 1; position <= static_cast<int>(GameConfigManager::gameJinRiTuiJian.rows().size()); ++position)
        TuijianManager::updateTuijianState(position);
    // The listener must be gone before the panels are opened: they might raise the same event and
    // add to the set while it is being walked through.
    events.removeAllEventListeners();
    for (const int id : {2, 3}) recommended.erase(id);         // each first recharge follows on the one before
    for (const int id : recommended) {
        const Value row = GameConfigManager::getGameJinRiTuiJian(id), window = row["cmd"][2];
        for (int level : {3, 2}) LayerManager::closePanelsByLv(level);
        step(kSettles);
        told();
        // The row's command is taken apart by place: the window second, then the tab and the
        // index, which may be empty.
        MyUtil::OpenPanel(window.str(), {{"tab", row["cmd"][3]}, {"idx", row["cmd"][4]}});
        step(1);
        EXPECT_TRUE(isOpen(window.str())) << row["name"].str();
        EXPECT_EQ(told(), "") << row["name"].str();
    }
    EXPECT_FALSE(recommended.empty());
}
INSTANTIATE_TEST_SUITE_P(Days, RecommendationsTest, testing::Values(1, 2, 3, 4, 6, 8, 15, 30));

// Whoever reads that a system is open finds something open in it.
TEST_F(OpenWaysTest, AnOpenedSystemHoldsNobodyOff) {
    constexpr int kByLevel = 0, kByDayAndLevel = 7;
    // The day is set once and stays, so that in the loop below just the level has to be raised.
    server.run(R"([["gm", "gmday;8"]])");
    become(1);
    std::string locked;
    EventProxy events;
    // Keeps the last text that speaks of a level at which something opens; other notices do not
    // matter here.
    events.addEventListener(EVENT_TEXT_TIPS, [&](const Value& event) {
        if (const std::string text = event["params"]["text"].str(); text.find("级开启") != text.npos) locked = text;
    });
    std::map<int, std::vector<Value>> systems;     // by the level that opens them
    // In both modes the level is the last piece of par, and as lists count from 1, par[size] reads
    // it. Rows without a command have nothing to click, and those bound to an activity are left
    // out.
    for (const Value& row : Practice::rows("SysOpens").items())
        if ((row["mode"] == kByLevel || row["mode"] == kByDayAndLevel) && row["cmd"] && !row["activityId"])
            systems[row["par"][row["par"].size()].i()].push_back(row);
    for (const auto& [level, opened] : systems) {
        server.run(R"([["gm", "gmlv;%s"]])", {level});
        step(1);
        for (const Value& system : opened) {
            // Emptied before the click, so that a text found afterwards belongs to this system and
            // not to the one before.
            locked.clear();
            MyUtil::clickTaskAction(system["cmd"]);
            step(0.3);
            EXPECT_EQ(locked, "") << system["name"].str() << " at level " << level;
            for (int layer : {3, 2}) LayerManager::closePanelsByLv(layer);
        }
    }
    events.removeAllEventListeners();
}

// The boss that is chosen there drops it, the map that is shown there leads to it, the NPC or the pack gives it, and what is made
// there is it.
TEST_F(OpenWaysTest, HelpArrivesWhereTheItemIsGot) {
    enterAsVeteran();
    arrange(R"([["give", "I3000001"], ["give", "I3004001"]])");
    // These entries stand for something that is not itself on view, so another item is sought in
    // their place.
    const std::map<std::string, std::string> soughtWithoutOffer{{"1", "I4901001"}, {"63", "HS3101001"}};
    const std::set<std::string> unseen{"2", "3", "13"};        // points have no picture, and which map is dug depends on the bag
    for (const Value& help : GameConfigManager::gameHelpCfg.rows().items()) {
        const std::string id = help["id"].str();
        if (unseen.contains(id)) continue;
        for (const Value& way : help["getWay"].items()) {
            // The help's own id is the item sought, unless the table above names another; a showid
            // in the row goes before both.
            std::string item = soughtWithoutOffer.contains(id) ? soughtWithoutOffer.at(id) : id;
            if (help["showid"]) item = GameConfigManager::plainItemId(help["showid"][1]);
            go("GameHelpCfg " + id, commandIn(way));
            // A flight to an npc needs longer, as the map may change before his window opens.
            step(way[2] == "flynpc" ? 3 : 0.5);
            EXPECT_TRUE(shows(scene::root(), item)) << toJson(help) << " " << toJson(way);
        }
    }
}

// What a way to grow is called stands on the page that it opens.
TEST_F(OpenWaysTest, GearIsRecycledAndComposedWhereOneIsSent) {
    become(120);
    // Goes all ways filed under the name, as the table may have several rows for one; the checks
    // afterwards look at the page where the last one ended.
    const auto follow = [this](const char* name) {
        for (const Value& way : GameConfigManager::gameStronger.rows().items())
            if (way["subType"] == name) go(name, way["cmd"]);
    };
    follow("装备回收");
    EXPECT_TRUE(isOpen("Panel_bag_recycle"));
    follow("装备合成");
    EXPECT_TRUE(shows(scene::root(), "SE3000002")) << "the first guard of the second tier";
}

TEST_F(OpenWaysTest, TheShopOpensOnThePageThatSellsWhatIsSought) {
    become(200);
    for (const Value& way : GameConfigManager::gameStronger.rows().items())
        if (way["type"] == "提升宠物" && way["cmd"][2] == "Panel_shop") go("for pets", way["cmd"]);
    EXPECT_TRUE(shows(scene::root(), "I4204002")) << "pets";
    constexpr const char* kEssences[] = {"I2400003", "I2401003", "I2402001"};
    for (int piece = 1; piece <= 3; ++piece) {
        // Shut in each round, so that the essence found belongs to the page opened now and not to
        // the one before.
        shut("Panel_shop");
        show("Panel_shenlu_base", {{"tab", piece}});
        press("btn_qianwang_3");
        step(1);
        EXPECT_TRUE(shows(scene::root(), kEssences[piece - 1])) << piece;
    }
}

TEST_F(OpenWaysTest, EachWayOfTheFurnaceArrivesWhereItsEssenceIsGot) {
    enterAsVeteran();
    // One row for each piece of the furnace. Any of its three essences on the page is enough,
    // since the ways differ in which one they yield.
    constexpr std::array<const char*, 3> kEssences[]{
        {"I2400001", "I2400002", "I2400003"}, {"I2401001", "I2401002", "I2401003"}, {"I2402001", "I2402002", "I2402003"}};
    constexpr int kWays = 3;
    for (int piece = 1; piece <= 3; ++piece)
        for (int way = 1; way <= kWays; ++way) {
            // All panels of both layers are closed first, or an essence shown by the way before
            // could be found again.
            for (int level : {3, 2}) LayerManager::closePanelsByLv(level);
            show("Panel_shenlu_base", {{"tab", piece}});
            const std::string name = textOf("txt_tujing_" + std::to_string(way));
            press("btn_qianwang_" + std::to_string(way));
            step(1);
            const auto isThere = [](const char* essence) { return shows(scene::root(), essence); };
            EXPECT_TRUE(std::ranges::any_of(kEssences[piece - 1], isThere)) << piece << " " << name;
        }
}

TEST_F(ClientTest, AGateAsksForTheLevelOfThePlaceBeyond) {
    enterGame({{"lv", 20}});
    serve();
    hearFloatingTexts();
    const auto walk = [] { MyUtil::clickTaskAction(List{"goto", "m10101", 8, 29}); };
    walk();
    // At level 20 the gate must answer with the level that the place beyond demands, and leave him
    // on his map.
    Player::until("the gate's answer", [this] { return told() == "达到300级后可前往瀛洲城"; });
    EXPECT_EQ(net().mCurMapId, "m10101");
    // He walks away from the gate first, so that the second walk enters it anew, now with level
    // 300.
    MyUtil::clickTaskAction(List{"goto", "m10101", 20, 29});
    step(3);
    arrange(R"([["set", "net_level", 300]])");
    walk();
    Player::until("the second town", [] { return net().mCurMapId == "m10201"; });
}

TEST_F(ClientTest, ADoorTakesThePriceThatItNames) {
    enterAsVeteran();
    int asked = 0;
    for (const Value& door : GameConfigManager::mapEnters.rows().items())
        for (int place = 1; place <= static_cast<int>(util::splitList(door["mapIds"], ",").size()); ++place) {
            // Opened again for each place, because entering leaves the panel shut and may have led
            // him to another map.
            show("Panel_npcfun", {{"par2", door["npcId"]}});
            const double diamonds = net().getDiamond();
            press(listOf("list_map").getItemAtIndex(place).get("btn_into"));
            shut("Panel_npcfun");
            // A door that asks nothing names no price and is not counted.
            if (!isOpen("Panel_prompt")) continue;
            const std::string question = plainText(promptText());
            confirm();
            step(kSettles);
            // The price is measured and not read from a table: with 1000 diamonds before and 950
            // after, the question must have said 花费50钻石. The balance therefore has to be read
            // before the press and again once the payment has settled.
            EXPECT_NE(question.find("花费" + numberText(diamonds - net().getDiamond()) + "钻石"), question.npos) << toJson(door) << question;
            ++asked;
        }
    EXPECT_GT(asked, 3);
}
