// The tour: every registered window and page has a test of its own here, on a phone and in PC client mode, without a line
// written for it. One alone: --gtest_filter='*Panel_bag*'. Each plays the veteran in a new practice game, and fails on
//   - a text that leaves its box or its window, lies over another, or shows a blank ("%s"), markup or a text's key;
//   - any error reported (a child that the layout lacks is one), and a request whose id has no type;
//   - a tap or link that asks for a window which no panel has, unless missing_panels.h lists it;
//   - what is paid or claimed once more by a second tap, while the answer is late or right after it came;
//   - what the second half of a double tap does to the next row;
//   - a red dot that its check, asked anew after an answer, draws otherwise;
//   - nodes, timers or listeners that it leaves behind.
// Each button is tapped, also those that taps bring up, and a question is answered with yes. What asks the server, the opening
// too, is done three times: refused, answered, and answered after the window closed. Of identical cells the first two count. On the phone
// the window also lives through a reconnection, midnight and a trip to the cross server. On the PC only the HUD gets more than
// one answer, and the server speaks tersely (practice/rules/speech.h).
//
// Twice in each window the player is back before a late answer that pays or gives something: he has opened it again, or has looked
// at another tab. It must then show what one shows that is opened now.
//
// A page is shown behind each tab that leads to it, and alone where there is none. What a window or page needs to be shown
// stands in its registration: "sample", "sampleMap" and "sampleCommand" in app/ui/panel.h.
#include <gtest/gtest.h>
#include <sanitizer/common_interface_defs.h>

#include "core/report.h"
#include "tour/panel_names.h"
#include "tour/tour.h"

namespace {

class PanelTour : public testing::Test {
public:
    PanelTour(On device, Account account, std::string subject) : device_(device), account_(account), subject_(std::move(subject)) {}

    void TestBody() override {
        const std::vector<Sight>& sights = Tour::sightsOn(device_);
        Tour tour(device_, account_);
        for (const Sight& sight : sights)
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
    Account account_;
    std::string subject_;
};

}  // namespace

void registerPanelTests() {
#if __has_feature(address_sanitizer)
    __sanitizer_set_death_callback([] { std::fprintf(stderr, "It happened in: %s\n", currentTurns().c_str()); });
#endif
    auto registerAll = [](const char* suite, On device, Account account = Account::veteran) {
        for (const std::string& subject : Showcase::subjects())
            testing::RegisterTest(suite, subject.c_str(), nullptr, nullptr, __FILE__, __LINE__, [=]() -> PanelTour* {
                return new PanelTour(device, account, subject);
            });
    };
    registerAll("PanelsOnPhone", On::phone);
    registerAll("PanelsOnPc", On::pc);
    if (TourRecord::wanted()) registerAll("PanelsAtTheLimits", On::phone, Account::atTheLimits);
}
