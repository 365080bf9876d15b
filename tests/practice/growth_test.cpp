// What the windows tell of a level is what the character gains by it: at the first one, and at the last.
#include <cmath>
#include <regex>

#include "all_systems.h"
#include "client_test.h"
#include "core/format.h"
#include "engine/inspect.h"

namespace {

struct Grown {
    const char *window, *level;
    int first, last;
    const char* without = R"(["set", "%s", 99999])";           // no table goes so far
    Value args = {};                               // of the window
};

const Grown kGrown[]{
    {"Panel_wing", "player.cloak.lv", 0, 14},
    {"Panel_pet", "player.beauty.lv", 1, 70},
    {.window = "Panel_chengjiu", .level = "player.achievementData", .first = 0, .last = 100, .args = {{"tab", 2}}},
    {"Panel_lunpan", "pre2.lunPanList[intValue=5].intValue2", 1, 1000, R"(["set", "%s", 0])"},
    {"Panel_yuansu_anqi", "pre2.anqiLvResp[intValue=1].intValue2", 0, 500, R"(["remove", "pre2.anqiLvResp[intValue=1]"])"},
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
};

std::vector<double> numbersIn(Node window) {
    static const std::regex number(R"(\d+(\.\d+)?)");
    std::vector<double> all;
    for (const Inspect::Writing& writing : Inspect::writings(window))
        for (std::sregex_iterator found(writing.words.begin(), writing.words.end(), number), end; found != end; ++found)
            all.push_back(std::stod(found->str()));
    return all;
}

// A share is told in hundredths.
bool tells(const std::vector<double>& numbers, double gain) {
    constexpr double kMostOfShares = 10, kRounded = 0.11;
    return std::ranges::any_of(numbers, [&](double number) {
        return (gain >= 1 && std::abs(number - gain) < 1) || (gain < kMostOfShares && std::abs(number - 100 * gain) < kRounded);
    });
}

}  // namespace

class GrowthAtALevel : public ClientTest, public testing::WithParamInterface<bool> {
protected:
    Value givenAfter(const std::string& steps) {
        server.run("[" + steps + "]");
        net().sendPacketCallBack(C_41_NULL, {}, [](const Value&, int) {});     // growth is settled after each request
        step();
        return server.state()["gives"].copy();
    }
};

TEST_P(GrowthAtALevel, IsWhatTheWindowTells) {
    NEEDS_ALL_SYSTEMS();
    const auto reach = [](const Grown& system) {
        return formatText(R"(["set", "%s", %d])", {system.level, GetParam() ? system.last : system.first});
    };
    for (const Grown& system : kGrown) server.changeVeteran("[" + reach(system) + "]");
    enterAsVeteran();
    for (const Grown& system : kGrown) {
        show(system.window, system.args);
        const std::vector<double> numbers = numbersIn(LayerManager::getPanelByName(system.window)->widget);
        shut(system.window);
        const Value with = givenAfter(reach(system)), without = givenAfter(formatText(system.without, {system.level}));
        int gains = 0;
        for (const auto& [name, amount] : with.fields()) {
            const double gain = amount.num() - without[name].num();
            if (!name.text().starts_with("attr_") && !name.text().starts_with("net_")) continue;
            if (std::abs(gain) < 1e-9) continue;
            ++gains;
            EXPECT_TRUE(tells(numbers, gain)) << system.window << " does not tell " << gain << " of " << name.text();
        }
        EXPECT_GT(gains, 0) << system.window << " tells of a level that gives nothing: see \"gives\" in res/practice";
    }
}
INSTANTIATE_TEST_SUITE_P(FirstAndLast, GrowthAtALevel, testing::Values(false, true));

TEST_F(ClientTest, ANewCharacterHasNotYetWhatOnlyOpensLater) {
    enterGame();
    serve();
    net().sendPacketCallBack(C_41_NULL, {}, [](const Value&, int) {});
    step();
    const Value given = server.state()["gives"];
    EXPECT_FALSE(given.empty());
    for (const auto& [name, amount] : given.fields()) EXPECT_EQ(amount, 0) << name.text();
}
