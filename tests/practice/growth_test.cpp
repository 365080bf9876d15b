// What the windows tell of a level is what the character gains by it, at each place that has one.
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
#include "practice/world/growth.h"

using Practice::Call;
using Practice::Game;

namespace {

// The path of a level and the number it gets. The steps in "without" are filled with the same two
// values, and those that have no "%d" leave the number unused.
constexpr char kReach[] = R"(["set", "%s", %d])";

struct Grown {
    const char *window, *level;                    // which may be that of a "place"
    int first, last;
    // With one place no button is pressed, and "place" in a path stands for 0.
    int places = 1;                                // each with its button: "img_item_0" ...
    Value args = {};                               // of the window
    // Leaves the system giving nothing, as the base from which the gain of a level is measured. A
    // system for which so high a level won't do names another step, such as level 0 or the removal
    // of its entry.
    const char* without = R"(["set", "%s", 99999])";           // no table goes so far
    const char* button = "img_item_";
};

// All rows are set on one and the same character before he enters, so two rows must not write the
// same level. A window with several tabs has a row for each tab tested, and is opened anew for
// each.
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
    // Built once, at the first call, since it goes through the whole table. Each row is tried with
    // the parameters 1, 1 just to learn which attributes it raises; the amounts are dropped.
    // Several rows may raise one attribute, which then has several names.
    static const auto all = [] {
        std::map<std::string, std::set<std::string>> names{{"attr_attack_append_boss", {"对BOSS伤害提高"}}};       // in a skill's words
        for (const auto& [key, row] : GameConfigManager::magicProps.all().fields()) {
            const Value raised = Practice::gainsOf({{"magic", key.text()}, {"magicPar", List{1, 1}}});
            for (const auto& gain : raised.fields()) names[std::string(gain.key.text())].insert(row["name"].str());
        }
        return names;
    }();
    // An attribute without a name gets an empty set, so that only a number standing alone can tell
    // of it.
    const auto found = all.find(std::string(attribute));
    return found == all.end() ? std::set<std::string>{} : found->second;
}

// A share is told in hundredths.
bool tells(const std::string& words, double gain) {
    // Signs and percent signs are left out, and a comma parts a number: "1,234" is read as 1 and
    // 234.
    static const std::regex number(R"(\d+(\.\d+)?)");
    // A gain below 10 may be a share: 0.1239 is 12.39 in hundredths, and a window that cuts it to
    // "12.3" is off by 0.09, which is still within 0.11.
    constexpr double kMostOfShares = 10, kRounded = 0.11;
    return std::any_of(std::sregex_iterator(words.begin(), words.end(), number), {}, [&](const std::smatch& found) {
        const double told = std::stod(found.str());
        // From 1 on, a whole number on either side will do: 1234.7 may be told as 1234 or 1235.
        // Between 1 and 10 both readings are tried, so 2.5 may also be told as 250.
        return (gain >= 1 && std::abs(told - gain) < 1) || (gain < kMostOfShares && std::abs(told - 100 * gain) < kRounded);
    });
}

// Beside the attribute's name, or as a number alone.
bool tells(const std::vector<Inspect::Writing>& window, std::string_view attribute, double gain) {
    const std::set<std::string> names = namesOf(attribute);
    return std::ranges::any_of(window, [&](const Inspect::Writing& writing) {
        // Chinese words consist of bytes from 0x80 up in UTF-8, so a writing without such bytes
        // counts as a number, even with a sign or Latin letters in it. The byte must be unsigned:
        // where char is signed, each would be below 0x80 and every writing would pass.
        const bool isNumber = std::ranges::all_of(writing.words, [](unsigned char c) { return c < 0x80; });
        const auto isWritten = [&](const std::string& name) { return writing.words.find(name) != std::string::npos; };
        return (isNumber || std::ranges::any_of(names, isWritten)) && tells(writing.words, gain);
    });
}

// The veteran in a game of his own, without a client.
class Alone {
public:
    Alone() { game_.enter(Game::kVeteranId); }

    // What a level gives after this step, without the sets that several earn together.
    Value givenBy(const std::string& level, int place, const std::string& step) {
        // Entries that call one of these functions depend on more than the one level, so they are
        // passed over.
        static const std::regex ofSets(R"((complete|levelOf|reached|sum)\()");
        // "pre2.shenShouList[index=1].lv" becomes "pre2.shenShouList"; a path without a bracket,
        // such as "attr_Fairy", stays whole.
        const std::string list = level.substr(0, level.find('['));
        Value rows = List{};
        Call call(game_);
        // Must be bound before the step runs, since both the path in the step and the entries
        // filled below may name it.
        call.names["place"] = place;
        call.start([&] {
            call.run(List{parseJson(step)});
            // The entries are searched as text, so one that merely mentions the list is taken too.
            // What it gives regardless of the level is the same before and after, and drops out in
            // gainsFrom.
            for (const Value& entry : game_.rules.gives.items())
                if (const std::string text = toJson(entry); text.find(list) != std::string::npos && !std::regex_search(text, ofSets))
                    rows.push(call.fill(List{entry}));
        });
        return Practice::gainsOf(rows);
    }

private:
    Game game_{Practice::Rulebook::ofTheFiles()};
};

// The attributes that one level gives beyond another.
std::map<std::string, double> gainsFrom(const Value& before, const Value& now) {
    // Differences smaller than this are left over from floating-point subtraction and no gain.
    constexpr double kLeast = 1e-9;
    std::map<std::string, double> gains;
    // Goes by what the later level gives: an attribute found only in "before" isn't reported.
    for (const auto& [name, amount] : now.fields()) {
        const double gain = amount.num() - before[name].num();
        const bool isAttribute = name.text().starts_with("attr_") || name.text().starts_with("net_");
        if (isAttribute && std::abs(gain) >= kLeast) gains[std::string(name.text())] = gain;
    }
    return gains;
}

}  // namespace

// The parameter says whether the last level of each system is tested, or the first.
class GrowthAtALevel : public ClientTest, public testing::WithParamInterface<bool> {};

TEST_P(GrowthAtALevel, IsWhatTheWindowTells) {
    NEEDS_ALL_SYSTEMS();
    const bool isLast = GetParam();
    const auto levelIn = [&](const Grown& system) { return isLast ? system.last : system.first; };
    server.changeVeteran(R"([["set", "attr_tumo_jl_active", 1], ["set", "pre.kaiguangActive", 1]])");
    // The range includes its end: 12 places give range(0, 11), and a single one gives range(0, 0),
    // which still runs once.
    for (const Grown& system : kGrown)
        server.changeVeteran(
            formatText(R"~([["for", "place in range(0, %d)", [["set", "%s", %d]]]])~", {system.places - 1, system.level, levelIn(system)}));
    enterAsVeteran();
    // A second game, apart from the server's, so that trying out levels changes nothing that the
    // windows show.
    Alone alone;
    for (const Grown& system : kGrown) {
        show(system.window, system.args);
        for (int place = 0; place < system.places; ++place) {
            if (system.places > 1) play(system.button + std::to_string(place));
            // Read after the button is pressed, as the words belong to the chosen place.
            const std::vector<Inspect::Writing> told = Inspect::writings(LayerManager::getPanelByName(system.window)->widget);
            const std::string where = formatText("%s, place %d,", {system.window, place});

            const auto given = [&](const char* step, int level = 0) {
                return alone.givenBy(system.level, place, formatText(step, {system.level, level}));
            };
            // Each step writes or removes the level outright, so none builds on the one before.
            const Value without = given(system.without), now = given(kReach, levelIn(system)), next = given(kReach, levelIn(system) + 1);
            std::map<std::string, double> gains = gainsFrom(without, now);
            // Without this, a level that gives nothing would pass, as the loop below would have
            // nothing to check.
            EXPECT_FALSE(gains.empty()) << where << " tells of a level that gives nothing: see \"gives\" in res/practice";
            for (const auto& [name, gain] : gains)
                EXPECT_TRUE(tells(told, name, gain)) << where << " does not tell " << gain << " of " << name;
            if (isLast) continue;
            // A window may tell the next level's total or only the difference: with 100 now and 20
            // more, either 120 or 20 will do. For an attribute that starts with the next level,
            // gains[name] adds a 0, so both are the same; hence the map isn't const.
            for (const auto& [name, more] : gainsFrom(now, next))
                EXPECT_TRUE(tells(told, name, gains[name] + more) || tells(told, name, more))
                    << where << " does not promise " << more << " more of " << name;
        }
        shut(system.window);
    }
}
INSTANTIATE_TEST_SUITE_P(FirstAndLast, GrowthAtALevel, testing::Values(false, true));

TEST_F(ClientTest, ANewCharacterHasNotYetWhatOnlyOpensLater) {
    enterGame();
    serve();
    // The request carries nothing; it is sent because growth is settled after a request, which
    // fills "gives".
    net().sendPacketCallBack(C_41_NULL, {}, [](const Value&, int) {});
    step();
    const Value given = server.state()["gives"];
    // An empty record would let the loop pass without a check. The attributes have to be listed,
    // each with 0.
    EXPECT_FALSE(given.empty());
    for (const auto& [name, amount] : given.fields()) EXPECT_EQ(amount, 0) << name.text();
}
