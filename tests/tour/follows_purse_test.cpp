// What a window says of prices stays true while it is open: the player may spend or sell in another one over it.
#include <algorithm>
#include <map>
#include <regex>

#include "all_systems.h"
#include "client_test.h"
#include "engine/inspect.h"
#include "engine/rich_text.h"
#include "practice/showcase.h"

namespace {

struct Look {
    std::string words, colours;
};

// By their place in the window. Where several stand in one place, as in a list, the last one counts.
std::map<std::string, Look> textsIn(const Node& window) {
    std::map<std::string, Look> texts;
    for (const Inspect::Writing& writing : Inspect::writings(window)) {
        if (writing.moving) continue;              // a channel of the chat blinks
        std::string place;
        for (Node node = writing.node; node && node != window; node = node.parent()) place = "/" + node.name() + place;
        const bool isRich = scene::isKind(writing.node, "RichText");
        texts[place] = {writing.words, isRich ? writing.node.as<RichText>().markup() : writing.node.color().text()};
    }
    return texts;
}

constexpr int kParts = 4;                          // of all windows, which take a while

class FollowsPurse : public ClientTest, public testing::WithParamInterface<int> {};

TEST_P(FollowsPurse, Prices) {
    static const std::regex green("#(00FF00|13AD13)", std::regex::icase);
    auto isPriced = [](const auto& text) { return std::regex_search(text.second.colours, green); };
    enterAsVeteran();
    Showcase showcase;
    auto fill = [this](int amount) {
        for (const char* currency : {"attr_money", "attr_gold", "attr_bind_gold", "attr_FairyNum", "attr_lingshi_count", "attr_xingxiu_num",
                                     "attr_WMNums", "attr_qiling_score", "attr_family_gongxian"})
            server.run(R"([["set", "%s", %s]])", {currency, amount});
    };
    int number = 0, priced = 0;
    for (const Sight& sight : showcase.survey()) {
        if (number++ % kParts != GetParam()) continue;
        showcase.clear();
        fill(88'888'888);
        showcase.show(sight);
        if (std::ranges::none_of(textsIn(Showcase::windowOf(sight)), isPriced)) continue;
        ++priced;
        fill(0);
        Showcase::settle(2);
        if (!Showcase::shown(sight)) continue;
        const auto before = textsIn(Showcase::windowOf(sight));
        showcase.clear();
        showcase.show(sight);
        for (const auto& [place, now] : textsIn(Showcase::windowOf(sight))) {
            const auto old = before.find(place);
            if (old != before.end() && old->second.words == now.words)
                EXPECT_EQ(old->second.colours, now.colours) << sight.name() << place << " has the colour of the former purse";
        }
    }
    EXPECT_TRUE(priced > 0 || !hasAllSystems()) << "no window shows a price in green any more, so nothing was judged";
}

INSTANTIATE_TEST_SUITE_P(Windows, FollowsPurse, testing::Range(0, kParts));

}  // namespace
