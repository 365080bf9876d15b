// How a dot gets onto its node, and the dots that show until they were seen.
#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/util.h"
#include "client_test.h"

using namespace RedNodeManager;

// A key of the test's own. The path leads to a child of the strip, and panel1 with node1 names the
// place used by the Windows app instead.
RED_DOTS({"testTab", "Panel_dots", "strip/2", {.offset = {0, -5}, .scale = 0.5f, .panel1 = "Panel_dots", .node1 = "strip/onPc"}});

namespace {

class RedDots : public ClientTest {
protected:
    RedDots() {
        standIn({"Panel_dots"});
        enterGame();
    }
    // Drops the rows that a test may have set, so that they do not remain for later tests.
    ~RedDots() override { GameConfigManager::mGameOpenSvrActive.drop(); }
    // Sets how long ago the server opened, in hours, which also decides its day.
    static void setHours(double sinceOpening) { net().serverOpenTime = net().getServerTime() - sinceOpening * 3'600'000; }
};

TEST_F(RedDots, AKeyFindsItsNodeWhileItsWindowIsOpen) {
    // Neither call may have an effect: the window is still closed, and the second key does not
    // exist.
    checkAddOrRemove("testTab", true);
    checkAddOrRemove("no such key", true);
    Node strip = open("Panel_dots").widget.add(ListView::create({300, 300}), 0, "strip");
    Node tab = strip.add(Node::create("2")).setSize({100, 40}), onPc = strip.add(Node::create("onPc"));
    EXPECT_FALSE(checkIsShowRed("testTab")) << "nothing is remembered for a closed window";

    checkAddOrRemove("testTab", true);
    // A second request for the same node must not add another dot, and its offset of 9, 9 is
    // ignored.
    showRed(tab, true, {9, 9});
    ASSERT_EQ(tab.childCount(), 1u);
    // The dot sits at the tab's upper right corner, 100, 40, moved by the key's offset of 0, -5.
    EXPECT_EQ(tab.child("__RedPoint__").position(), (Vec2{100, 35}));
    EXPECT_EQ(tab.child("__RedPoint__").scale().x, 0.5f);
    checkAddOrRemove("testTab", false);
    EXPECT_FALSE(checkIsShowRed(tab));

    // From here on the same key leads to strip/onPc, and the tab stays without a dot.
    WINDOWS_APP = true;
    checkAddOrRemove("testTab", true);
    EXPECT_TRUE(checkIsShowRed(onPc));
    EXPECT_FALSE(checkIsShowRed(tab));
}

TEST_F(RedDots, ANodeWithAPictureOfItsOwnShowsThat) {
    Node button = scene::root().add(Node::create()), own = button.add(Node::create()).setVisible(false);
    // A node kept under imgred takes the place of a drawn dot. It is switched on and off, so the
    // button keeps its one child.
    button.fields().set("imgred", own);
    showRed(button, true);
    EXPECT_TRUE(own.visible() && checkIsShowRed(button));
    showRed(button, false);
    EXPECT_FALSE(own.visible() || checkIsShowRed(button));
    EXPECT_EQ(button.childCount(), 1u);
    // An empty node is accepted by both calls and never counts as red.
    showRed({}, true);
    EXPECT_FALSE(checkIsShowRed(Node()));
}

TEST_F(RedDots, ForcedDotsComeBackByTheirRule) {
    // nextLogin and nextDay tell whether a dot that was seen is back after a restart on the same
    // day, and on the day after.
    const struct { Value id, page; bool nextLogin, nextDay; } cases[]{
        {"so_208", {}, false, true},
        {"so_223", {}, true, true},
        {"so_116", {}, false, false},
        {"kfjpxb", "kf_jpxfjf", true, true},                   // a host without a row
        {"kfhd001_kaifu", "kf_th009", false, false},           // the host's rule, not the page's
        {"kfhd001_kaifu", "kf_hdzbfl", false, true},          // but for this page
    };
    for (const auto& [id, page, nextLogin, nextDay] : cases) {
        SCOPED_TRACE(id.str() + " " + page.str());
        // Hour 50 lies in the third day and hour 74 in the fourth, so exactly one change of day
        // falls between the two checks.
        setHours(50);
        EXPECT_TRUE(isForceShowRed(id, page));
        updateForceRedStatus(id, page);
        EXPECT_FALSE(isForceShowRed(id, page));
        // Reading the settings again and starting the manager anew stands for a login: what was
        // seen must come from the stored settings.
        UserConfig::reloadData();
        RedNodeManager::init();
        EXPECT_EQ(isForceShowRed(id, page), nextLogin);
        setHours(74);
        EXPECT_EQ(isForceShowRed(id, page), nextDay);
    }
    EXPECT_FALSE(isForceShowRed("so_201"));
    FunManager::forceOpen("so_201");
    // The forced opening shows in the dot only after some seconds, so the clock is moved on before
    // asking.
    step(6.5);
    EXPECT_TRUE(isForceShowRed("so_201"));

    EXPECT_FALSE(isForceNodeShowRed("fumoCjfm")) << "its system is shut";
    openSystems();
    // Seeing one node must leave the other red, as each is remembered by its own key.
    updateForceNodeRedStatus("fumoFmzx");
    EXPECT_TRUE(isForceNodeShowRed("fumoCjfm"));
    EXPECT_FALSE(isForceNodeShowRed("fumoFmzx"));
}

TEST_F(RedDots, AnEventsButtonIsRedWhileARunningPageIsUnseen) {
    // The page starts with the second day, at hour 24, and stays for 48 hours, so it ends at hour
    // 72. The hours below lie just beside both limits.
    GameConfigManager::mGameOpenSvrActive.setRows(
        util::decode(R"({"page": {"id": "page", "hdId": "kfhd001_kaifu", "showTime": 2, "closeTime": 48}})"));
    for (auto [hours, red] : {std::pair{23.9, false}, {24.1, true}, {71.9, true}, {72.1, false}}) {
        setHours(hours);
        EXPECT_EQ(isForceShowRed("so_206"), red) << hours;
    }
    setHours(30);
    ASSERT_TRUE(needCheckSubStatus("so_206"));
    // Marking the button itself as seen does not help while one of its pages is unseen; only the
    // page's own mark puts it out.
    updateForceRedStatus("so_206");
    EXPECT_TRUE(isForceShowRed("so_206"));
    updateForceRedStatus("kfhd001_kaifu", "page");
    EXPECT_FALSE(isForceShowRed("so_206"));
}

}  // namespace
