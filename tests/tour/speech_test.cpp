// A server may leave out each 0, answer without the request's number, and answer before it tells what has changed
// (practice/rules/speech.h). The player must not notice.
#include <iterator>
#include <map>
#include <regex>

#include "client_test.h"
#include "engine/inspect.h"
#include "practice/rules/speech.h"
#include "practice/showcase.h"
#include "tour/record.h"

namespace {

// What raises or exchanges something, and so changes what the window tells.
Node stepButton(const Node& window) {
    static const std::regex step("(升|精炼|强化|提升|注灵|喂养|兑换).*");
    for (const Node& button : Inspect::buttons(window))
        if (scene::isKind(button, "Button") && std::regex_match(button.as<Button>().title(), step)) return button;
    return {};
}

// The veteran, who opens a part of the windows one after the other, and goes a step in each.
class Visitor : public ClientTest {
public:
    explicit Visitor(bool isOther) {
        Practice::isTerse = Practice::tellsThingsLate = isOther;
        startClient("android");
        enterAsVeteran();
    }
    void TestBody() override {}

    std::map<std::string, std::multiset<std::string>> read(int part, int parts) {
        std::map<std::string, std::multiset<std::string>> read;
        Showcase showcase;
        int number = 0;
        for (const Sight& sight : showcase.survey()) {
            if (number++ % parts != part) continue;
            showcase.clear();
            try {
                showcase.show(sight);
                read[sight.name()] = thingsIn(Showcase::windowOf(sight));
                const Node button = stepButton(Showcase::windowOf(sight));
                if (!button) continue;
                press(button);
                Showcase::settle(2);
                if (Showcase::shown(sight)) read[sight.name() + ", after a step,"] = thingsIn(Showcase::windowOf(sight));
            } catch (const std::runtime_error& error) {
                read[sight.name()] = {error.what()};
            }
        }
        folder.messages.clear();                   // the tour tells them
        return read;
    }
};

class Speech : public testing::TestWithParam<int> {};
constexpr int kParts = 4;
INSTANTIATE_TEST_SUITE_P(Parts, Speech, testing::Range(0, kParts));

}  // namespace

TEST_P(Speech, TellsTheSameInEachWindow) {
    const auto usual = Visitor(false).read(GetParam(), kParts), other = Visitor(true).read(GetParam(), kParts);
    EXPECT_FALSE(usual.empty());
    for (const auto& [window, things] : usual) {
        const auto there = other.find(window);
        if (there == other.end()) {
            ADD_FAILURE() << window << " is no longer open";
            continue;
        }
        std::vector<std::string> missing;
        std::ranges::set_difference(things, there->second, std::back_inserter(missing));
        for (const std::string& thing : missing) ADD_FAILURE() << window << " no longer shows " << thing;
    }
}
