// A server may leave out each 0 and answer without the request's number (practice/rules/speech.h). The player must not notice.
#include <iterator>
#include <map>

#include "client_test.h"
#include "practice/rules/speech.h"
#include "practice/showcase.h"
#include "tour/record.h"

namespace {

// The veteran, who opens a part of the windows one after the other.
class Visitor : public ClientTest {
public:
    explicit Visitor(bool isTerse) {
        Practice::isTerse = isTerse;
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
    const auto usual = Visitor(false).read(GetParam(), kParts), terse = Visitor(true).read(GetParam(), kParts);
    for (const auto& [window, things] : usual) {
        std::vector<std::string> missing;
        std::ranges::set_difference(things, terse.at(window), std::back_inserter(missing));
        for (const std::string& thing : missing) ADD_FAILURE() << window << " no longer shows " << thing;
    }
}
