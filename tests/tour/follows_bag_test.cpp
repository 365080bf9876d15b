// What a window says of the player's things stays true while it is open: he may buy or craft what lacks in a box over it.
#include <map>
#include <set>

#include "all_systems.h"
#include "client_test.h"
#include "engine/inspect.h"
#include "practice/showcase.h"

namespace {

// "12/5", or a part of a longer text.
bool tellsOf(const std::string& text, int count) {
    const std::string number = std::to_string(count) + "/";
    const size_t at = text.find(number);
    return at != std::string::npos && (at == 0 || !isdigit(static_cast<unsigned char>(text[at - 1])));
}

constexpr int kParts = 4;                          // of all windows, which take a while

class FollowsBag : public ClientTest, public testing::WithParamInterface<int> {};

TEST_P(FollowsBag, CountsOfThings) {
    constexpr int kBag = 1;
    startClient("windows1");
    enterAsVeteran();
    auto give = [this](const Value& goods) {
        server.state().set("gift", goods);
        server.run(R"([["give", "${gift}"]])");
    };
    Showcase showcase;
    std::set<std::string> judged;
    int next = 40000, followed = 0;
    for (const Sight& sight : showcase.survey()) {
        if (!judged.insert(sight.subject).second || judged.size() % kParts != static_cast<size_t>(GetParam())) continue;
        showcase.supply(sight);

        // Each kind of thing gets a count of its own, by which it is known in a text.
        std::map<std::string, int> counts;
        for (const Value& item : server.state()["items"].items()) {
            const std::string id = item["id"].str().substr(item["id"].str().starts_with("_"));     // as the last window had it
            if (item["currentIndexX"] == kBag && id.starts_with("I")) counts["_" + id] += item["count"].i();
        }
        Value missing = Value::record(), another = Value::record();
        for (auto& [id, count] : counts) {
            missing.set(id, next - count);
            another.set(id, 1);
            count = next;
            next += 2;
        }
        give(missing);
        showcase.show(sight);
        give(another);
        Showcase::settle();
        for (const Inspect::Writing& text : Inspect::writings(Showcase::windowOf(sight)))
            for (const auto& [id, count] : counts) {
                if (tellsOf(text.words, count))
                    ADD_FAILURE() << sight.name() << ": \"" << text.words << "\" still tells the old count of " << id;
                followed += tellsOf(text.words, count + 1);
            }
        showcase.clear();
    }
    EXPECT_TRUE(followed > 0 || !hasAllSystems()) << "no window tells of things as \"12/5\" any more, so nothing was judged";
}

INSTANTIATE_TEST_SUITE_P(Windows, FollowsBag, testing::Range(0, kParts));

}  // namespace
