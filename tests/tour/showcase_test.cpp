// Windows and pages come on the screen with what their registration names.
#include "app/ui/hosts/list_tab_host.h"
#include "app/ui/window.h"
#include "client_test.h"
#include "tour/tour.h"

namespace {

// A tracker: it shows a blank unless it is on its map and has heard from the server.
struct Tracker : Panel {
    Node init(const Value&) override {
        widget = Layout::parse("<Window w='300' h='200'><Text name='txt' text='第%d波'/><Button name='btn' text='问'/></Window>");
        // The text starts as "第%d波", which rawTexts() reports as a blank. It is filled only when
        // an attribute change arrives while the money is 4321 and the current map's id equals this
        // panel's name, so an empty list of faults needs both the trip and the command.
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value&) {
            if (net().mMoney == 4321 && net().mCurMapId == name) widget.get<Text>("txt").set("第1波");
        });
        // Only a result of 0 counts, so the refused tap that judgeButton() makes first adds
        // nothing.
        widget.get("btn").onClick([] { net().sendPacketCallBack(C_22_IdMsg, {}, [](const Value&, int result) { answers += result == 0; }); });
        return widget;
    }
    // Static, because each opening may build a new panel while the count has to go on; the test
    // resets it for each map.
    static inline int answers = 0;
};

TEST(Tour, GoesToTheSampleMapAndSendsTheSampleCommand) {
    const Panels::Module module("Tracker", [] { return std::unique_ptr<Panel>(new Tracker); });
    for (const char* map : {"m30203", "m90201"}) {             // the second lies on the cross server
        Panels::Row(map, "Tracker", {.layerLv = 1, .sampleMap = map, .sampleCommand = "gmmoney;4321"});
        Tracker::answers = 0;
        Tour tour(On::phone);
        tour.judge({map, map});
        EXPECT_EQ(tour.faults, std::vector<std::string>{});
        EXPECT_EQ(Tracker::answers, 4) << "given, of its double tap, late, and of the tap while it was late, on " << map;
    }
}

// Its button reports an error but sends no request, so judgeButton() stops after the first tap,
// and the tour has just one fault to tell.
struct WrongPage : Panel {
    Node init(const Value&) override {
        widget = Layout::parse("<Node w='300' h='200'><Button name='btn' text='错'/></Node>");
        widget.get("btn").onClick([] { reportError("it went wrong"); });
        return widget;
    }
};

TEST(Tour, TapsAPageBehindNoTab) {
    const Panels::Module module("WrongPage", [] { return std::unique_ptr<Panel>(new WrongPage); });
    Tour tour(On::phone);
    tour.judge({"WrongPage"});
    ASSERT_EQ(tour.faults.size(), 1u);
    EXPECT_TRUE(tour.faults[0].starts_with("WrongPage, after a tap on WrongPage/btn")) << tour.faults[0];
}

TEST(Tour, TapsAPageOfAListHostOnceForItself) {
    struct Host : ListTabHost {
        std::vector<ListTab> listTabs() override { return {{"WrongPage", "甲", 1}, {"PageElsewhere", "乙", 2}, {"WrongPage", "丙", 3}}; }
    };
    const Panels::Module page("WrongPage", [] { return std::unique_ptr<Panel>(new WrongPage); });
    const Panels::Module host("WrongHost", [] { return std::unique_ptr<Panel>(new Host); });
    const Panels::Row row("WrongHost", "WrongHost", {});
    Tour tour(On::phone);
    // On the host's own tour targets() leaves out the button, since it sits in a page that has a
    // host.
    tour.judge({"WrongHost", "WrongHost"});
    EXPECT_EQ(tour.faults, std::vector<std::string>{});
    // Here the page itself is the subject, behind tab 3, so its button is tapped and the fault's
    // name carries host, tab and page.
    tour.judge({"WrongPage", "WrongHost", {3}});
    ASSERT_EQ(tour.faults.size(), 1u);
    EXPECT_TRUE(tour.faults[0].starts_with("WrongHost.3.WrongPage, after a tap on WrongPage/btn")) << tour.faults[0];
}

// A window or page that the survey lost would pass its test unseen.
TEST(Tour, LeavesNothingOut) {
    std::set<std::string> seen;
    // Checked in one direction only: a sight whose subject is not registered does not fail the
    // test.
    for (const Sight& sight : Tour::sightsOn(On::phone)) seen.insert(sight.subject);
    for (const std::string& subject : Showcase::subjects()) EXPECT_TRUE(seen.contains(subject)) << subject;
}

}  // namespace
