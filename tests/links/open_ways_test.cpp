// Lists of ways show those that lead somewhere: who lacks something, or asks how to grow, goes each of them and arrives.
#include <algorithm>
#include <array>
#include <map>
#include <set>

#include "all_systems.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/TuijianManager.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/vip.h"
#include "app/manager/prompts/parts.h"
#include "app/myutil/commands.h"
#include "app/ui/widgets/Com_item.h"
#include "app/util.h"
#include "core/json.h"
#include "practice/rules/tables.h"
#include "client_test.h"

class OpenWaysTest : public ClientTest, public testing::WithParamInterface<int> {
protected:
    void SetUp() override { NEEDS_ALL_SYSTEMS(); }

    void become(int level) {
        rich = true;
        enterGame({{"lv", level}});
        serve();
        arrange(R"([["set", "net_level", %s]])", {level});
        hearFloatingTexts();
    }

    void go(const std::string& from, const Value& way) {
        if (!MyUtil::isOpenWay(way)) return;
        for (int level : {3, 2}) LayerManager::closePanelsByLv(level);
        step(0.3);
        told();
        const std::string map = net().mCurMapId;
        MyUtil::clickTaskAction(way);
        step(0.5);
        EXPECT_EQ(told(), "") << from << " " << toJson(way) << " at level " << net().mLevel;
        EXPECT_TRUE(LayerManager::hasOpenedAndVisiblePanels(2) || LayerManager::hasOpenedAndVisiblePanels(3) || net().mCurMapId != map)
            << from << " " << toJson(way) << " at level " << net().mLevel;
        ++gone;
    }

    void goEachWay() {
        using namespace GameConfigManager;
        for (const Value& help : gameHelpCfg.rows().items())
            for (const Value& way : help["getWay"].items())
                if (net().mLevel >= help["minLv"].i()) go("GameHelpCfg " + help["id"].str(), commandIn(way));
        for (const Value& way : gameStronger.rows().items())
            if (net().mLevel >= way["level"].i()) go("GameStronger " + way["subType"].str(), way["cmd"]);
        for (const auto& [goal, level] : server.state()["week"]["opens"].fields()) {
            const Value way = util::splitList(everyDayTarget[goal.text()]["cmd"], ",");
            if (net().mLevel < level.i()) continue;
            EXPECT_TRUE(MyUtil::isOpenWay(way)) << "the day's goal " << goal.text() << " at level " << net().mLevel;
            go("GameEveryDayTarget " + std::string(goal.text()), way);
        }
    }

    static Value commandIn(const Value& way) {     // behind its picture
        Value command = Value::list();
        for (int i = 2; i <= static_cast<int>(way.size()); ++i) command.push(way[i]);
        return command;
    }
    static bool shows(Node node, const std::string& item) {
        if (!node.visible()) return false;
        if (scene::isKind(node, "Com_item")) return GameConfigManager::plainItemId(Com_item(node.id()).getItemID()) == item;
        return std::ranges::any_of(node.children(), [&](Node child) { return shows(child, item); });
    }

    int gone = 0;
};

TEST_P(OpenWaysTest, LeadSomewhereAtEachLevel) {
    become(GetParam());
    goEachWay();
    EXPECT_GT(gone, 10);
    EXPECT_EQ(MyUtil::isOpenWay(List{"cailiaoboss", 2}), GetParam() >= 200) << "its bosses stand on maps for that level";
}
INSTANTIATE_TEST_SUITE_P(Levels, OpenWaysTest, testing::Values(20, 60, 120, 200, 650));

// On each of the server's first days, whatever the HUD recommends to a new character is on offer.
class RecommendationsTest : public OpenWaysTest {};

TEST_P(RecommendationsTest, OpenWhatTheyOffer) {
    server.run(R"([["gm", "gmday;%s"]])", {GetParam()});
    become(200);
    std::set<int> recommended;
    EventProxy events;
    events.addEventListener(EVENT_JINRITUIJIAN_STATE, [&](const Value& event) {
        if (event["id"]) recommended.insert(event["id"].i());
    });
    for (int position = 1; position <= static_cast<int>(GameConfigManager::gameJinRiTuiJian.rows().size()); ++position)
        TuijianManager::updateTuijianState(position);
    events.removeAllEventListeners();
    for (const int id : {2, 3}) recommended.erase(id);         // each first recharge follows on the one before
    for (const int id : recommended) {
        const Value row = GameConfigManager::getGameJinRiTuiJian(id), window = row["cmd"][2];
        for (int level : {3, 2}) LayerManager::closePanelsByLv(level);
        step(kSettles);
        told();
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
    server.run(R"([["gm", "gmday;8"]])");
    become(1);
    std::string locked;
    EventProxy events;
    events.addEventListener(EVENT_TEXT_TIPS, [&](const Value& event) {
        if (const std::string text = event["params"]["text"].str(); text.find("级开启") != text.npos) locked = text;
    });
    std::map<int, std::vector<Value>> systems;     // by the level that opens them
    for (const Value& row : Practice::rows("SysOpens").items())
        if ((row["mode"] == kByLevel || row["mode"] == kByDayAndLevel) && row["cmd"] && !row["activityId"])
            systems[row["par"][row["par"].size()].i()].push_back(row);
    for (const auto& [level, opened] : systems) {
        server.run(R"([["gm", "gmlv;%s"]])", {level});
        step(1);
        for (const Value& system : opened) {
            locked.clear();
            MyUtil::clickTaskAction(system["cmd"]);
            step(0.3);
            EXPECT_EQ(locked, "") << system["name"].str() << " at level " << level;
            for (int layer : {3, 2}) LayerManager::closePanelsByLv(layer);
        }
    }
    events.removeAllEventListeners();
}

TEST_F(OpenWaysTest, ThoseOfTheLevelPageLeadSomewhereBeforeTheFirstRecharge) {
    become(200);
    constexpr int kWays = 4;
    for (int way = 1; way <= kWays; ++way) {
        show("Panel_role", {{"tab", 2}});
        const std::string name = textOf("txt_place", way);
        press("list_map", way);
        step(3);
        EXPECT_EQ(told(), "") << name;
        EXPECT_TRUE(LayerManager::hasOpenedAndVisiblePanels(2) || LayerManager::hasOpenedAndVisiblePanels(3)) << name;
        for (int level : {3, 2}) LayerManager::closePanelsByLv(level);
    }
}

// The boss that is chosen there drops it, the map that is shown there leads to it, the NPC or the pack gives it, and what is made
// there is it.
TEST_F(OpenWaysTest, HelpArrivesWhereTheItemIsGot) {
    enterAsVeteran();
    arrange(R"([["give", "I3000001"], ["give", "I3004001"]])");
    const std::map<int, std::string> soughtWithoutOffer{{1, "I4901001"}, {63, "HS3101001"}};
    const std::set<int> ofPoints{2, 3};            // what is short has no picture there: 元宝 and 仙力
    for (const Value& help : GameConfigManager::gameHelpCfg.rows().items()) {
        const int id = help["id"].i();
        if (ofPoints.contains(id)) continue;
        for (const Value& way : help["getWay"].items()) {
            const std::string item = help["showid"] ? GameConfigManager::plainItemId(help["showid"][1]) : soughtWithoutOffer.at(id);
            go("GameHelpCfg " + help["id"].str(), commandIn(way));
            step(way[2] == "flynpc" ? 3 : 0.5);
            EXPECT_TRUE(shows(scene::root(), item)) << toJson(help) << " " << toJson(way);
        }
    }
}

// What a way to grow is called stands on the page that it opens.
TEST_F(OpenWaysTest, GearIsRecycledAndComposedWhereOneIsSent) {
    become(120);
    const auto follow = [this](const char* name) {
        for (const Value& way : GameConfigManager::gameStronger.rows().items())
            if (way["subType"] == name) go(name, way["cmd"]);
    };
    follow("装备回收");
    EXPECT_TRUE(isOpen("Panel_bag_recycle"));
    follow("装备合成");
    EXPECT_TRUE(shows(scene::root(), "SE3000002")) << "the first guard of the second tier";
}

TEST_F(OpenWaysTest, GuardsAndSpiritsAreSoughtWhereTheyDrop) {
    become(120);
    struct Case { int page; const char* link; const char* gear; };
    for (const auto& [page, link, gear] : {Case{4, "txt_go_map", "SE3000001"}, Case{5, "txt_get", "QE1001001"}}) {
        show("Panel_role", {{"tab", page}});
        press(link);
        step(1);
        EXPECT_TRUE(shows(scene::root(), gear)) << gear;
        shut("Panel_jzboss_base");
    }
}

TEST_F(OpenWaysTest, TheShopOpensOnThePageThatSellsWhatIsSought) {
    become(200);
    for (const Value& way : GameConfigManager::gameStronger.rows().items())
        if (way["type"] == "提升宠物" && way["cmd"][2] == "Panel_shop") go("for pets", way["cmd"]);
    EXPECT_TRUE(shows(scene::root(), "I4204002")) << "pets";
    constexpr const char* kEssences[] = {"I2400003", "I2401003", "I2402001"};
    for (int piece = 1; piece <= 3; ++piece) {
        shut("Panel_shop");
        show("Panel_shenlu_base", {{"tab", piece}});
        press("btn_qianwang_3");
        step(1);
        EXPECT_TRUE(shows(scene::root(), kEssences[piece - 1])) << piece;
    }
}

TEST_F(OpenWaysTest, EachWayOfTheFurnaceArrivesWhereItsEssenceIsGot) {
    enterAsVeteran();
    constexpr std::array<const char*, 3> kEssences[]{
        {"I2400001", "I2400002", "I2400003"}, {"I2401001", "I2401002", "I2401003"}, {"I2402001", "I2402002", "I2402003"}};
    constexpr int kWays = 3;
    for (int piece = 1; piece <= 3; ++piece)
        for (int way = 1; way <= kWays; ++way) {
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
    Player::until("the gate's answer", [this] { return told() == "达到300级后可前往瀛洲城"; });
    EXPECT_EQ(net().mCurMapId, "m10101");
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
            show("Panel_npcfun", {{"par2", door["npcId"]}});
            const double diamonds = net().getDiamond();
            press(listOf("list_map").getItemAtIndex(place).get("btn_into"));
            shut("Panel_npcfun");
            if (!isOpen("Panel_prompt")) continue;
            const std::string question = plainText(promptText());
            confirm();
            step(kSettles);
            EXPECT_NE(question.find("花费" + numberText(diamonds - net().getDiamond()) + "钻石"), question.npos) << toJson(door) << question;
            ++asked;
        }
    EXPECT_GT(asked, 3);
}

// Ways that are made for an item, from its recipe, its bosses and the events of its tip. One may serve several items, and its page
// has room for some of them.
TEST_F(OpenWaysTest, WhoLacksAnItemArrivesWhereSuchAreGot) {
    enterAsVeteran();
    // The gem dungeon shows another prize, the purse is filled with points, and souls are exchanged behind a button.
    const std::set<std::string> unseen{"N1020111", "Panel_fairy_buy", "Panel_getmoney_base", "Panel_shouhun_base", "I3000001"};
    std::map<std::string, std::pair<Value, std::set<std::string>>> ways;
    for (const char* table : {"GameItems", "GameEquips"})
        for (const Value& item : Practice::rows(table).items())
            for (const Value& way : PromptManager::parts::helpWith(item["id"])["getWay"].items()) {
                auto& [command, items] = ways[toJson(commandIn(way))];
                command = commandIn(way);
                items.insert(item["id"].str());
            }
    for (const auto& [key, way] : ways) {
        const auto& [command, items] = way;
        if (!MyUtil::isOpenWay(command) || unseen.contains(command[2].str())) continue;
        go(*items.begin(), command);
        step(command[1] == "flynpc" ? 3 : 0.5);
        EXPECT_TRUE(std::ranges::any_of(items, [](const std::string& item) { return shows(scene::root(), item); })) << *items.begin() << key;
    }
    EXPECT_GT(gone, 100);
}
