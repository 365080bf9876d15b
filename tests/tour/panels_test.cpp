// The tour: every registered window and page has a test of its own here, on a phone and in PC client mode, without a line
// written for it. One alone: --gtest_filter='*Panel_bag*'. Each plays the veteran in a new practice game, and fails on
//   - a text that leaves its box or its window, lies over another, or shows a blank ("%s"), markup or a text's key;
//   - any error reported (a child that the layout lacks is one), and a request whose id has no type;
//   - nodes, timers or listeners that it leaves behind.
// Each button is tapped, also those that taps bring up, and a question is answered with yes. What asks the server, the opening
// too, is done three times: refused, answered, and answered after the window closed. Of identical cells the first two count. On the phone
// the window also lives through a reconnection, midnight and a trip to the cross server.
//
// A page is shown behind each tab that leads to it, and alone where there is none. What a window or page needs to be shown
// stands in its registration: "sample", "sampleMap" and "sampleCommand" in app/ui/panel.h.
#include <gtest/gtest.h>
#include <sanitizer/common_interface_defs.h>

#include <filesystem>
#include <map>

#include "core/report.h"
#include "engine/files.h"
#include "tour/tour.h"

namespace {

constexpr bool kUnknownPanelsFail = false;         // while windows are still to be written, their names are only listed

void tellUnknown(const std::set<std::string>& names, const std::string& by) {
    if (names.empty()) return;
    std::string line = "no panel has these names, which " + by + ":";
    for (const std::string& name : names) line += " " + name;
    if (kUnknownPanelsFail) ADD_FAILURE() << line;
    else std::printf("note: %s\n", line.c_str());
}

class PanelTour : public testing::Test {
public:
    PanelTour(On device, std::string subject) : device_(device), subject_(std::move(subject)) {}

    void TestBody() override {
        static std::map<On, std::vector<Sight>> sights;
        Tour tour(device_);
        if (!sights.contains(device_)) sights[device_] = tour.survey();
        for (const Sight& sight : sights[device_])
            if (sight.subject == subject_) tour.judge(sight);
        constexpr size_t kMostTold = 12;
        std::string told;
        for (size_t i = 0; i < std::min(tour.faults.size(), kMostTold); ++i) told += tour.faults[i] + "\n";
        if (!told.empty())
            ADD_FAILURE() << told << tour.faults.size() << " in all. To see it: build/test/client --shots /tmp/shots " << subject_
                          << (device_ == On::pc ? " --platform windows1" : " --platform android");
        tellUnknown(tour.unknownPanels, subject_ + " opens");
    }

private:
    On device_;
    std::string subject_;
};

std::set<std::string> panelsNamedIn(const std::string& text) {
    std::set<std::string> names;
    for (size_t at = text.find("anel_", 1); at != std::string::npos; at = text.find("anel_", at + 1)) {
        size_t end = at;
        while (text[end] == '_' || (text[end] > 0 && std::isalnum(text[end]))) ++end;
        if (text[at - 1] == 'P' || text[at - 1] == 'p') names.insert(text.substr(at - 1, end - at + 1));
    }
    return names;
}

// Rows hold links, guides and the functions of NPCs, of which the tour taps only some.
TEST(Tour, KnowsThePanelsThatTablesName) {
    std::set<std::string> named;
    for (const auto& file : std::filesystem::directory_iterator(Files::packagePath() + "src/app/data"))
        named.merge(panelsNamedIn(Files::read(file.path().string()).value_or("")));
    EXPECT_TRUE(named.contains("Panel_bag"));
    for (const std::string& name : Showcase::subjects()) named.erase(name);
    tellUnknown(named, "tables name");
}

}  // namespace

void registerPanelTests() {
#if __has_feature(address_sanitizer)
    __sanitizer_set_death_callback([] { std::fprintf(stderr, "It happened in: %s\n", currentTurns().c_str()); });
#endif
    for (auto [device, suite] : {std::pair{On::phone, "PanelsOnPhone"}, std::pair{On::pc, "PanelsOnPc"}})
        for (const std::string& subject : Showcase::subjects())
            testing::RegisterTest(suite, subject.c_str(), nullptr, nullptr, __FILE__, __LINE__,
                                  [device, subject]() -> PanelTour* { return new PanelTour(device, subject); });
}
