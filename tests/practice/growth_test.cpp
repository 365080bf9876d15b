// What the windows tell of a level is what the character gains by it: at the first one, and at the last.
#include <cmath>
#include <regex>

#include "all_systems.h"
#include "client_test.h"
#include "core/format.h"
#include "engine/inspect.h"

namespace {

struct Grown {
    const char* window;
    int first, last;
    const char *reach, *lose;                      // steps; "%d" is the level
};

// Levels that are an attribute.
#define BY_ATTRIBUTE(window, first, last, attribute) \
    Grown{window, first, last, R"(["set", ")" attribute R"(", %d])", R"(["set", ")" attribute R"(", -1])"}

const Grown kGrown[]{
    {"Panel_wing", 0, 14, R"(["set", "player.cloak", {"lv": %d, "resId": 0, "lucky": 0}])", R"(["remove", "player.cloak"])"},
    {"Panel_pet", 1, 70, R"(["do", "level pet", %d])", R"(["set", "player.beauty.lv", 0])"},
    {"Panel_chengjiu", 0, 100, R"(["set", "player.achievementData", %d])", R"(["set", "player.achievementData", -1])"},
    {"Panel_lunpan", 1, 1000, R"~(["set", "pre2.lunPanList", [{"for": "type in range(1, 12)", "intValue": "${type}", "intValue2": %d}]])~",
     R"(["set", "pre2.lunPanList", []])"},
    {"Panel_yuansu_anqi", 0, 500, R"(["set", "pre2.anqiLvResp", [{"intValue": 1, "intValue2": %d}]])", R"(["set", "pre2.anqiLvResp", []])"},
    {"Panel_shenji", 1, 100, R"(["set", "pre2.shenJiLv", [{"intValue": 1, "intValue2": %d}]])", R"(["set", "pre2.shenJiLv", []])"},
    {"Panel_feijian", 1, 100, R"(["set", "pre2.feiJianList", [{"intValue": 1, "intValue2": %d}]])", R"(["set", "pre2.feiJianList", []])"},
    {"Panel_pet_yishou", 1, 100, R"(["set", "pre2.yishouList", [{"intValue": 1, "intValue2": %d}]])", R"(["set", "pre2.yishouList", []])"},
    {"Panel_rumo", 1, 100, R"(["set", "pre.ruMoList", [{"intValue": 1, "intValue2": %d}]])", R"(["set", "pre.ruMoList", []])"},
    {"Panel_role_huanhua", 1, 231, R"(["set", "pre.huanHuaLv", %d])", R"(["set", "pre.huanHuaLv", -1])"},
    {"Panel_xingxiu", 1, 28, R"(["set", "pre2.xingXiuLv", %d])", R"(["set", "pre2.xingXiuLv", 0])"},
    BY_ATTRIBUTE("Panel_role_fairy", 1, 23, "attr_Fairy"),
    BY_ATTRIBUTE("Panel_xiulian", 1, 200, "attr_xiulian_lv"),
    BY_ATTRIBUTE("Panel_shentong", 1, 100, "attr_ShenTong"),
    BY_ATTRIBUTE("Panel_fumo", 1, 70, "attr_FMLevel"),
    BY_ATTRIBUTE("Panel_rongyu", 1, 60, "attr_rongyu_lv"),
    BY_ATTRIBUTE("Panel_yuansu_shenghun", 1, 99, "attr_yuansu_shenghun_lv"),
    BY_ATTRIBUTE("Panel_yuansu_zhuansheng", 1, 30, "attr_zhuansheng_lv"),
    BY_ATTRIBUTE("Panel_role_yuanshen", 1, 100, "net_yuanshen_lv"),
    BY_ATTRIBUTE("Panel_huashen", 1, 100, "attr_huashen_lv"),
    BY_ATTRIBUTE("Panel_huajie", 1, 100, "attr_huajie_lv"),
    BY_ATTRIBUTE("Panel_huamo", 1, 50, "attr_huamo_lv"),
    BY_ATTRIBUTE("Panel_huasheng", 1, 100, "attr_huasheng_lv"),
    BY_ATTRIBUTE("Panel_huayu", 1, 100, "attr_huayu_lv"),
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
    const double told = gain < 2 ? gain * 100 : gain;
    return std::ranges::any_of(numbers, [&](double number) { return std::abs(number - told) <= (gain < 2 ? 0.11 : 1); });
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
    const auto reach = [](const Grown& system) { return formatText(system.reach, {GetParam() ? system.last : system.first}); };
    for (const Grown& system : kGrown) server.changeVeteran("[" + reach(system) + "]");
    enterAsVeteran();
    for (const Grown& system : kGrown) {
        show(system.window);
        const std::vector<double> numbers = numbersIn(LayerManager::getPanelByName(system.window)->widget);
        shut(system.window);
        const Value with = givenAfter(reach(system)), without = givenAfter(system.lose);
        int gains = 0;
        for (const auto& [name, amount] : with.fields()) {
            const double gain = amount.num() - without[name].num();
            if (!name.text().starts_with("attr_") && !name.text().starts_with("net_")) continue;
            if (std::abs(gain) < 1e-9) continue;
            ++gains;
            EXPECT_TRUE(tells(numbers, gain)) << system.window << " does not tell " << gain << " of " << name.text();
        }
        EXPECT_GT(gains, 0) << system.window;
    }
}
INSTANTIATE_TEST_SUITE_P(FirstAndLast, GrowthAtALevel, testing::Values(false, true));

TEST_F(ClientTest, ANewCharacterHasNotYetWhatOnlyOpensLater) {
    enterGame();
    serve();
    net().sendPacketCallBack(C_41_NULL, {}, [](const Value&, int) {});
    step();
    for (const auto& [name, amount] : server.state()["gives"].fields()) EXPECT_EQ(amount, 0) << name.text();
}
