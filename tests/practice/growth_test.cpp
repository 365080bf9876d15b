// What the windows tell of a level is what the character gains by it, at each place that has one; and no step is paid for nothing.
#include <cmath>
#include <map>
#include <regex>
#include <set>

#include "all_systems.h"
#include "app/manager/config/levels.h"
#include "client_test.h"
#include "core/format.h"
#include "engine/inspect.h"
#include "practice/game.h"
#include "practice/rules/expression.h"
#include "practice/rules/reads.h"
#include "practice/rules/tables.h"
#include "practice/world/growth.h"
#include "rule_text.h"

using Practice::Call;
using Practice::Game;
using Practice::Rulebook;

namespace {

struct Grown {
    const char *window, *level;                    // which may be that of a "place"
    int first, last;
    int places = 1;                                // each with its button: "img_item_0" ...
    Value args = {};                               // of the window
    const char* without = R"(["set", "%s", 99999])";           // no table goes so far
    const char* button = "img_item_";
};

const Grown kGrown[]{
    {"Panel_wing", "player.cloak.lv", 0, 14},
    {"Panel_pet", "player.beauty.lv", 1, 70},
    {"Panel_chengjiu", "player.achievementData", 0, 100, 1, {{"tab", 2}}},
    {"Panel_lunpan", "pre2.lunPanList[intValue=5].intValue2", 1, 1000, 1, {}, R"(["set", "%s", 0])"},
    {"Panel_yuansu_anqi", "pre2.anqiLvResp[intValue=1].intValue2", 0, 500, 1, {}, R"(["remove", "pre2.anqiLvResp[intValue=1]"])"},
    {"Panel_shenji", "pre2.shenJiLv[intValue=1].intValue2", 1, 101},
    {"Panel_feijian", "pre2.feiJianList[intValue=1].intValue2", 1, 108},
    {"Panel_pet_yishou", "pre2.yishouList[intValue=1].intValue2", 1, 55},
    {"Panel_rumo", "pre.ruMoList[intValue=1].intValue2", 1, 329},
    {"Panel_role_huanhua", "pre.huanHuaLv", 1, 231},
    {"Panel_xingxiu", "pre2.xingXiuLv", 28, 28},   // before the last star it shows the next one
    {"Panel_role_fairy", "attr_Fairy", 1, 23},
    {"Panel_xiulian", "attr_xiulian_lv", 1, 200},
    {"Panel_shentong", "attr_ShenTong", 1, 100},
    {"Panel_fumo", "attr_FMLevel", 1, 70},
    {"Panel_rongyu", "attr_rongyu_lv", 1, 60},
    {"Panel_yuansu_shenghun", "attr_yuansu_shenghun_lv", 1, 99},
    {"Panel_yuansu_zhuansheng", "attr_zhuansheng_lv", 1, 30},
    {"Panel_role_yuanshen", "net_yuanshen_lv", 1, 100},
    {"Panel_yuansu_level", "pre.yslvList[intValue=1].intValue2", 30, 80},         // so that it can be subdued
    {"Panel_fumo_yuansu", "pre.ysFuMoLvList[intValue=1].intValue2", 1, 30},
    {"Panel_shenshou", "pre2.shenShouList[index=1].lv", 1, 50},
    {"Panel_huajie", "attr_huajie_lv", 1, 90},
    {"Panel_huamo", "attr_huamo_lv", 1, 50},
    {"Panel_huasheng", "attr_huasheng_lv", 1, 60},
    {"Panel_huayu", "attr_huayu_lv", 1, 60},
    {"Panel_casting_base", "pre.intensifyList[intValue=place].intValue2", 1, 45, 12, {{"tab", 1}}},
    {"Panel_casting_base", "pre.zhulinglist[index=place].lv", 1, 30, 12, {{"tab", 2}}},
    {"Panel_casting_base", "pre.feishengintensifyList[intValue=place].intValue2", 1, 30, 10, {{"tab", 3}}},
    {"Panel_casting_base", "pre.kaiguangList[intValue=place, intValue3=1].intValue2", 1, 10, 12, {{"tab", 5}}},
    {"Panel_casting_base", "pre.kaiguangList[intValue=19 + place, intValue3=2].intValue2", 1, 10, 10, {{"tab", 6}}},
    {"Panel_casting_base", "pre.yuanSuIntensify[intValue=31, intValue2=place].intValue3", 1, 30, 12, {{"tab", 7}}},
    {"Panel_casting_base", "pre.yuanSuIntensify[intValue=34, intValue2=place].intValue3", 1, 30, 12, {{"tab", 10}}},
    {"Panel_casting_base", "pre.liuDaoIntensify[intValue=50 + place].intValue2", 1, 12, 6, {{"tab", 13}}},
    {"Panel_jinglian_tumo", "pre2.tumoEquipJinglian[intValue=place].intValue2", 1, 30, 10},
    {"Panel_jinglian_rongyu", "pre.fashenjinglianlist[intValue=place].intValue2", 1, 25, 10},
    {"Panel_jinglian_ring", "player.jieLingjinglianlist[index=place].lv", 1, 29, 15, {}, R"(["set", "%s", 99999])", "item_"},
    {"Panel_rongyu_zaibian", "pre2.cataclysmList[intValue=place, intValue3=1].intValue2", 1, 10, 10},
    {"Panel_shenjie_zaibian", "pre2.cataclysmList[intValue=place, intValue3=2].intValue2", 1, 10, 15},
};

// What the windows call an attribute.
std::set<std::string> namesOf(std::string_view attribute) {
    static const auto all = [] {
        std::map<std::string, std::set<std::string>> names{{"attr_attack_append_boss", {"对BOSS伤害提高"}}};       // in a skill's words
        for (const auto& [key, row] : GameConfigManager::magicProps.all().fields()) {
            const Value raised = Practice::gainsOf({{"magic", key.text()}, {"magicPar", List{1, 1}}});
            for (const auto& gain : raised.fields()) names[std::string(gain.key.text())].insert(row["name"].str());
        }
        return names;
    }();
    const auto found = all.find(std::string(attribute));
    return found == all.end() ? std::set<std::string>{} : found->second;
}

// A share is told in hundredths.
bool tells(const std::string& words, double gain) {
    static const std::regex number(R"(\d+(\.\d+)?)");
    constexpr double kMostOfShares = 10, kRounded = 0.11;
    return std::any_of(std::sregex_iterator(words.begin(), words.end(), number), {}, [&](const std::smatch& found) {
        const double told = std::stod(found.str());
        return (gain >= 1 && std::abs(told - gain) < 1) || (gain < kMostOfShares && std::abs(told - 100 * gain) < kRounded);
    });
}

// Beside the attribute's name, or as a number alone.
bool tells(const std::vector<Inspect::Writing>& window, std::string_view attribute, double gain) {
    const std::set<std::string> names = namesOf(attribute);
    return std::ranges::any_of(window, [&](const Inspect::Writing& writing) {
        const bool isNumber = std::ranges::all_of(writing.words, [](unsigned char c) { return c < 0x80; });
        const auto isWritten = [&](const std::string& name) { return writing.words.find(name) != std::string::npos; };
        return (isNumber || std::ranges::any_of(names, isWritten)) && tells(writing.words, gain);
    });
}

// The veteran in a game of his own, without a client.
class Veteran {
public:
    Veteran() {
        game_.hurried = true;
        game_.enter(Game::kVeteranId);
    }

    void run(const std::string& steps) {
        Call call(game_);
        call.start([&] { call.run(parseJson(steps)); });
    }

    // What a level gives then, without the sets that several earn together.
    Value givenBy(const std::string& level, const std::string& steps) {
        static const std::regex ofSets(R"((complete|levelOf|reached|sum)\()");
        run("[" + steps + "]");
        Value rows = List{};
        Call call(game_);
        call.start([&] {
            for (const Value& entry : game_.rules.gives.items())
                if (const std::string text = toJson(entry); text.find(level.substr(0, level.find('['))) != std::string::npos)
                    if (!std::regex_search(text, ofSets)) rows.push(call.fill(List{entry}));
        });
        return Practice::gainsOf(rows);
    }

    // From now on there is enough for every price. Items are paid for with money.
    void becomeRich(const std::set<std::string>& currencies) {
        constexpr double kPlenty = 1e12;
        currencies_ = currencies;
        const Value purse = game_.state()["purse"], money = Record{{"from", List{"attr_money"}}};
        for (const auto& item : Practice::table("GameItems").fields()) purse.set(item.key, money);
        for (const std::string& name : currencies_) run(formatText(R"([["set", "%s", %d]])", {name, kPlenty}));
    }

    // Whether that has cost him anything.
    bool pays(const std::string& request, const Value& body) {
        Call call(game_);
        call.id = std::atoi(request.c_str());
        call.request = body;
        const double before = wealth();
        bool isGranted = false;
        call.start([&] {
            call.perform(request);
            isGranted = true;
        });
        call.start([&] { Practice::settleGrowth(call); });
        return isGranted && wealth() < before;
    }

    Value gains() { return game_.state()["gives"]; }           // a new record whenever they change
    Value at(const std::string& place) { return Call(game_).evaluate(Practice::readExpression(place)).copy(); }

private:
    double wealth() {
        double sum = 0;
        for (const std::string& name : currencies_) sum += at(name).num();
        return sum;
    }

    Game game_{Rulebook::ofTheFiles()};
    std::set<std::string> currencies_;
};

}  // namespace

class GrowthAtALevel : public ClientTest, public testing::WithParamInterface<bool> {};

TEST_P(GrowthAtALevel, IsWhatTheWindowTells) {
    NEEDS_ALL_SYSTEMS();
    constexpr double kLeast = 1e-9;
    const auto isAttribute = [](std::string_view name) { return name.starts_with("attr_") || name.starts_with("net_"); };
    const bool isLast = GetParam();
    const auto reach = [&](const Grown& system, int first, int last, int ahead = 0) {
        return formatText(R"~(["for", "place in range(%d, %d)", [["set", "%s", %d]]])~",
                          {first, last, system.level, (isLast ? system.last : system.first) + ahead});
    };
    server.changeVeteran(R"([["set", "attr_tumo_jl_active", 1], ["set", "pre.kaiguangActive", 1]])");
    for (const Grown& system : kGrown) server.changeVeteran("[" + reach(system, 0, system.places - 1) + "]");
    enterAsVeteran();
    Veteran veteran;
    for (const Grown& system : kGrown) {
        show(system.window, system.args);
        for (int place = 0; place < system.places; ++place) {
            if (system.places > 1) play(system.button + std::to_string(place));
            const std::vector<Inspect::Writing> told = Inspect::writings(LayerManager::getPanelByName(system.window)->widget);
            const std::string where = system.places > 1 ? formatText("%s, place %d,", {system.window, place}) : system.window;

            const std::string unraised = formatText(system.without, {system.level});
            const Value with = veteran.givenBy(system.level, reach(system, place, place));
            const Value next = veteran.givenBy(system.level, reach(system, place, place, 1));
            const Value without = veteran.givenBy(system.level, formatText(R"(["for", "place in [%d]", [%s]])", {place, unraised}));
            int gains = 0;
            for (const auto& [name, amount] : with.fields()) {
                const double gain = amount.num() - without[name].num();
                if (!isAttribute(name.text()) || std::abs(gain) < kLeast) continue;
                ++gains;
                EXPECT_TRUE(tells(told, name.text(), gain)) << where << " does not tell " << gain << " of " << name.text();
            }
            for (const auto& [name, amount] : next.fields()) {
                const double whole = amount.num() - without[name].num(), more = amount.num() - with[name].num();
                if (isLast || !isAttribute(name.text()) || more < kLeast) continue;
                EXPECT_TRUE(tells(told, name.text(), whole) || tells(told, name.text(), more))
                    << where << " does not promise " << whole << " of " << name.text();
            }
            EXPECT_GT(gains, 0) << where << " tells of a level that gives nothing: see \"gives\" in res/practice";
        }
        shut(system.window);
    }
}
INSTANTIATE_TEST_SUITE_P(FirstAndLast, GrowthAtALevel, testing::Values(false, true));

namespace {

// The places for which a request raises something: the first and the last number in its field, and what else it names. A request
// that isn't here names none.
struct Places {
    std::string request, field;
    int first, last;
    Value with = {};
};
const Places kPlaces[]{
    {"350", "intValue", 16, 20},
    {"1244", "index", 0, 11},
    {"1249", "intValue", 0, 11, {{"strValue", "I2700001"}}},
    {"1258", "intValue", 0, 2},
    {"1260", "currentIndexY", 0, 11},
    {"1276", "intValue", 0, 2},
    {"1280", "intValue", 0, 11},
    {"1280", "intValue", 0, 6, {{"intValue2", 12}}},           // where ascension gear is worn
    {"1281", "intValue", 0, 9},
    {"2133", "index", 0, 9},
    {"2152", "intValue", 0, 7},                    // where cards are worn
    {"2231", "intValue", 0, 11, {{"intValue2", 1}}},
    {"2231", "intValue", 19, 28, {{"intValue2", 2}}},
    {"2231", "intValue", 29, 38, {{"intValue2", 3}}},
    {"2236", "intValue", 0, 9, {{"intValue2", 1}}},
    {"2236", "intValue", 0, 14, {{"intValue2", 2}}},
    {"2236", "intValue", 0, 11, {{"intValue2", 3}}},
    {"2236", "intValue", 0, 9, {{"intValue2", 4}}},
    {"2236", "intValue", 0, 9, {{"intValue2", 5}}},
    {"3093", "intValue2", 0, 3},
    {"3093", "intValue2", 0, 3, {{"intValue", 1}}},
    {"3101", "intValue", 1, 4},
    {"3102", "intValue", 1, 4},
    {"3106", "index", 0, 11, {{"type", 31}}},
    {"3106", "index", 0, 11, {{"type", 34}}},
    {"3111", "intValue", 1, 4},
    {"3202", "intValue", 1, 6},
    {"3225", "intValue", 0, 11, {{"strValue", "I5910001"}}},
    {"3335", "intValue", 1, 9},
    {"3336", "intValue", 1, 9},
    {"3371", "index", 50, 55},
    {"3373", "intValue", 1, 5},
    {"3391", "intValue", 50, 50},                  // so many draws at once
    {"3431", "intValue", 1, 9},
};

std::vector<Value> bodiesOf(const std::string& request) {
    std::vector<Value> bodies;
    for (const Places& places : kPlaces)
        for (int place = places.first; request == places.request && place <= places.last; ++place) {
            bodies.push_back(places.with ? places.with.copy() : Value(Record{}));
            bodies.back().set(places.field, place);
        }
    return bodies.empty() ? std::vector<Value>{Record{}} : bodies;
}

// What can only be raised once it is there.
constexpr char kOpened[] = R"~([["set", "pre2.runePanelOpen", 1], ["set", "player.shenqiJH", "1,1,1,1,1"],
                               ["set", "pre.gemMap", [{"for": "place in range(0, 11)", "index": "${place}", "list": ["", "", "", "", ""]}]],
                               ["set", "attr_XuanBingLv", 1], ["set", "attr_XueYuLv", 1], ["set", "attr_LingBaoLv", 1]])~";

// The levels that raise attributes: all that "gives" reads.
std::set<std::string> levels() {
    const std::set<std::string> conditions{"gear", "net_level", "player.cloak"};
    std::set<std::string> all;
    for (const Value& entry : Rulebook::ofTheFiles().gives.items())
        for (const std::string& place : Practice::placesReadBy(entry))
            if (!conditions.contains(place)) all.insert(place);
    return all;
}

}  // namespace

TEST_F(ClientTest, NoStepIsPaidForNothing) {
    const std::set<std::string> holes{"1255", "3227"};         // give nothing until a gem is set
    static const std::regex written(R"~(\["(?:add|set|append)","([\w.]+))~"), named(R"(["']((?:attr|net)_\w+)["'])");
    const std::set<std::string> known = levels();
    int steps = 0;
    for (const std::string& request : Rulebook::ofTheFiles().names()) {
        const std::string text = std::isdigit(request[0]) ? stepsOf(request) : "";
        if (text.find("[\"pay\"") == std::string::npos || holes.contains(request)) continue;
        std::set<std::string> raised, currencies = findAll(text, named);
        for (const std::string& place : findAll(text, written))
            if (known.contains(place)) raised.insert(place);
        if (raised.empty()) continue;
        Veteran player;
        for (const std::string& place : raised) currencies.erase(place);
        currencies.insert("attr_money");
        player.becomeRich(currencies);
        for (const std::string& place : raised) player.run(formatText(R"([["empty", ["%s"]]])", {place}));
        player.run(kOpened);
        const auto reached = [&] {
            Value all = List{};
            for (const std::string& place : raised) all.push(player.at(place));
            return all;
        };
        for (const Value& body : bodiesOf(request)) {
            constexpr int kLongestBar = 10;        // in payments; the wing's is longer, and draws have no end
            Value before = reached(), gave = player.gains();
            for (int idle = 0; idle < kLongestBar && player.pays(request, body); ++idle) {
                const Value after = reached(), gives = player.gains();
                if (after.same(before)) continue;
                if (gives.same(gave)) {
                    ADD_FAILURE() << request << " takes its price and gives nothing for " << toJson(body);
                    break;
                }
                ++steps;
                idle = 0;
                before = after;
                gave = gives;
            }
        }
    }
    EXPECT_GT(steps, 4000);
}

TEST_F(ClientTest, ANewCharacterHasNotYetWhatOnlyOpensLater) {
    enterGame();
    serve();
    net().sendPacketCallBack(C_41_NULL, {}, [](const Value&, int) {});
    step();
    const Value given = server.state()["gives"];
    EXPECT_FALSE(given.empty());
    for (const auto& [name, amount] : given.fields()) EXPECT_EQ(amount, 0) << name.text();
}
