/*
 * Builds one widget at a time on the empty scene, drives it through taps, typed text, events or
 * stepped frames, and checks what a player would see or what its callback was given. Callbacks
 * usually append to the fixture's told string, so a single comparison covers both their arguments
 * and their order. Item, bag and tip tests put their own records into the shared net() object.
 * Tests that use tips first add the LayerManager root and start TipsManager, and dispose of the
 * layers at the end.
 */
#include <cmath>

#include "app/manager/CmdManager.h"
#include "app/manager/TipsManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/items.h"
#include "app/net/NetClient.h"
#include "app/ui/draws/WheelControl.h"
#include "app/ui/draws/WheelNumControl.h"
#include "app/ui/widgets/Com_inputPanel.h"
#include "app/ui/widgets/Com_progressBar.h"
#include "app/ui/widgets/Com_tab.h"
#include "app/ui/widgets/UIRichText.h"
#include "engine/inspect.h"
#include "ui/ui_test.h"

namespace {

constexpr char kPill[] = "I2100001", kRing[] = "E3006035";

// A hidden count reads as an empty string, so the cases can expect "" whatever text the node still
// holds.
std::string countOn(const Com_item& item) {
    Node text = item.child("_count");
    return text.visible() ? text.as<Text>().text() : "";
}

}  // namespace

TEST_F(UiTest, ItemsShowCountsFromTheirThreshold) {
    struct Case { Value count; int minCount; const char* shown; };
    // A count shows once it reaches minCount: 2 from 2 is shown, 1 from 2 is not. 99999 keeps all
    // its digits, but 1234567 is shown in units of ten thousand with the rest dropped, 123万. A
    // count without a value stays hidden even with a threshold of 1.
    const Case cases[]{
        {1, 2, ""}, {2, 2, "2"}, {1, 1, "1"}, {1, 999, ""}, {99999, 2, "99999"}, {1234567, 2, "123万"}, {{}, 1, ""},
    };
    Com_item item = Com_item::create();
    // One item takes all the cases in turn, so a count left over from the case before would also
    // fail.
    for (const auto& [count, minCount, shown] : cases) {
        item.set({.itemId = kPill, .count = count, .minCount = minCount});
        EXPECT_EQ(countOn(item), shown) << count.str() << " from " << minCount;
    }
    item.set({});
    EXPECT_EQ(countOn(item), "");
    EXPECT_FALSE(item.getItemID());
    // The item was never added to root, so the test removes it by hand.
    item.remove();
}

// A cell that carries an icon is cloned with it; the clone has taps and marks of its own.
TEST_F(UiTest, AClonedItemWorksByItself) {
    Node cell = Node::create().setSize({80, 80});
    // The callbacks hold a copy of this pointer, so the original cell and its clone write into the
    // same string.
    std::string* out = &told;
    MyUtil::setItemInfo(cell, {.id = kPill, .count = 5, .clickCall = [out](const Value& id) { *out += id.str() + " "; }});
    Node copy = root.add(cell.clone()).setPosition(200, 200);
    // With the original gone, the next tap can only be answered by the callback that came along
    // with the clone.
    cell.remove();
    frames(1);
    tap(copy);
    Com_item icon = MyUtil::setItemInfo(copy, {.id = kRing, .clickCall = [out](const Value& id) { *out += id.str(); }});
    // Giving the clone a new item must not stack a second icon on the first: one child remains,
    // and the next tap reports the ring alone.
    EXPECT_EQ(copy.childCount(), 1u);
    tap(copy);
    EXPECT_EQ(told, "I2100001 E3006035");
    // Fields left out of set() fall back to empty, the item id among them, so the tap still calls
    // back but with an id that tests false, and " empty" is added.
    icon.set({.clickCall = [out](const Value& id) { *out += id ? " item" : " empty"; }});
    tap(copy);
    EXPECT_EQ(told, "I2100001 E3006035 empty");
}

TEST_F(UiTest, AnItemFollowsItsSlot) {
    net().itemsInfo.set(1, Record{{5, Record{{"id", kPill}, {"count", 3}}}});
    Com_item item = Com_item::create();
    root.add(item);
    // The two numbers are the bag and the slot within it, matching itemsInfo[1][5] above.
    item.setPos(1, 5);
    EXPECT_EQ(countOn(item), "3");
    net().itemsInfo[1][5].set("count", 7);
    // The record is changed in place, and the bag event is what tells the item to read its slot
    // again.
    net().dispatchEvent(EVENT_BAG_CHANGE);
    EXPECT_EQ(countOn(item), "7");
    // After clean() the item no longer follows the slot: the bag is emptied and the event sent,
    // yet the 7 stays.
    item.clean();
    net().itemsInfo.set(1, Record{});
    net().dispatchEvent(EVENT_BAG_CHANGE);
    EXPECT_EQ(countOn(item), "7");
    net().itemsInfo = Record{};
}

// Counts its own runs in the params it is given. A missing "ran" reads as 0, so the first run
// leaves 1, and the test sees it because its params value shares the same record.
ITEM_ACTION(testAction) { params.set("ran", params["ran"].i() + 1); }

TEST_F(UiTest, TipsCompareWithWhatIsWornAndRunTheirActions) {
    root.add(LayerManager::init());
    TipsManager::init();
    // The worn piece has to be in place before the ring's tip is shown, since it supplies the
    // second tip the test counts.
    net().itemsInfo.set(0, Record{{6, Record{{"id", "E3006001"}, {"realId", "worn"}}}});
    Value params = Record{};
    auto tips = [] { return scene::root().find("TipsManager").childCount(); };
    TipsManager::show(kRing, {}, List{Record{{"name", "穿戴"}, {"actType", "testAction"}, {"params", params}}});
    EXPECT_EQ(tips(), 2u);
    TipsManager::show(kPill);
    // A pill has nothing worn to compare with and would leave one tip, so a count still at 2 means
    // this call was ignored.
    EXPECT_EQ(tips(), 2u) << "too soon after the other";
    // Every button on both tips is tapped, so ran being exactly 1 shows that the action was
    // neither lost nor attached twice.
    for (const Node& tip : root.find("TipsManager").children())
        for (const Node& part : tip.child("ground").children())
            if (scene::isKind(part, "Button")) tap(part);
    EXPECT_EQ(params["ran"], 1);
    // Lets enough time pass for the next show to be accepted; the pill's single tip then replaces
    // the earlier pair.
    frames(30);
    TipsManager::show(kPill);
    EXPECT_EQ(tips(), 1u);
    // A tap away from the tip closes it.
    Input::tap({20, 20});
    EXPECT_EQ(tips(), 0u);
    net().itemsInfo = Record{};
    LayerManager::dispose();
}

TEST_F(UiTest, ATipTellsWhatWashingGaveAndWhenItEnds) {
    root.add(LayerManager::init());
    TipsManager::init();
    // The end time is a string in milliseconds: 1e12 is 2001-09-09 01:46:40 UTC, so the expected
    // date holds in UTC and in zones east of it.
    const Record piece{{"id", "E3012005"}, {"realId", "r"}, {"list", List{Record{{"intValue", 3}, {"intValue2", 2}}}}, {"lastTime", "1e12"}};
    TipsManager::showTips({{"itemId", piece["id"]}, {"itemInfo", piece}});
    std::string words;
    // All the text in the scene is joined, so a failed search prints everything that was on
    // screen.
    for (const Inspect::Writing& writing : Inspect::writings(scene::root())) words += writing.words + "\n";
    EXPECT_NE(words.find("Lv.3"), std::string::npos) << words;
    EXPECT_NE(words.find("2001年09月09日"), std::string::npos) << words;
    LayerManager::dispose();
}

TEST_F(UiTest, LinksCallWhatTheTextKnows) {
    UIRichText text = UIRichText::create({.width = 300}, root);
    // A link to event:func_go runs the function registered as "go". The clone has to carry that
    // function too, which is why the two taps give "gogo".
    text.onFunc("go", [this] { told += "go"; }).setString("<a href='event:func_go'><u><font color='#FF0000'>走</font></u></a>");
    text.setPosition(100, 300);
    Node copy = root.add(text.clone()).setPosition(100, 200);
    tap(text.children()[0]);
    tap(copy.children()[0]);
    EXPECT_EQ(told, "gogo");
    text.setString("");
    EXPECT_EQ(text.getContentSize().h, 0);
}

TEST_F(UiTest, ARefusedTabStaysClosed) {
    Node tabs = show(R"(<Box flow="row"><Tab text="一"/><Tab text="二"/><Tab text="三"/></Box>)");
    // Indexes passed to the callback count from 1, while children() counts from 0. Returning false
    // refuses the change, so the second tab is reported but never selected.
    Com_tab tab(tabs, [this](int index) {
        told += std::to_string(index);
        return index != 2;
    });
    tap(tabs.children()[1]);
    EXPECT_EQ(tab.getSelected(), 1);
    tap(tabs.children()[2]);
    tab.setSelected(3);
    // Building the control reports 1, the refused tap 2, the tap on the third tab 3, and
    // setSelected(3) reports 3 again although that tab is already open.
    EXPECT_EQ(told, "1233");
    EXPECT_EQ(tabs.children()[2].as<Button>().picture(), "tab.selected");
    EXPECT_EQ(tabs.children()[0].as<Button>().picture(), "tab");
}

TEST_F(UiTest, ARingRunsOutAndTells) {
    Node place = show(R"(<Box><Image name="img" picture="icon.disc" w="60" h="60"/></Box>)");
    Com_progressBar ring(place.get("img"), "radial");
    // The ring takes over the image's name in the layout, so looking up "img" now finds the ring.
    EXPECT_EQ(place.get("img"), ring);
    // Falls from 40 to 0 in 4 seconds: 20 frames of 0.1 s are half the time and leave about 20
    // percent, and 22 more run past the end, when the callback is called.
    ring.runPercentFromTo(4, 40, 0, [this] { told = "ended"; });
    frames(20, 0.1);
    EXPECT_NEAR(ring.percent(), 20, 1);
    frames(22, 0.1);
    EXPECT_EQ(ring.percent(), 0);
    EXPECT_EQ(told, "ended");
}

TEST_F(UiTest, TheInputPanelAnswersWhatWasTyped) {
    auto ask = [this] {
        // The panel object is a temporary, but what it put into the scene stays until it is
        // answered or closed.
        Com_inputPanel(
            {.lastContent = 12, .inputMode = true, .maxLen = 4, .callback = [this](const std::string& text) { told += text + " "; }});
    };
    ask();
    Input::text("3x45");
    tap(root.find("btn_ok"));
    ask();
    Input::enter();
    ask();
    tap(root.find("btn_close"));
    // The letter is dropped from 3x45, Enter on an untouched panel answers with lastContent 12,
    // and closing answers nothing.
    EXPECT_EQ(told, "345 12 ");
    EXPECT_FALSE(root.child("Com_inputPanel"));
}

TEST_F(UiTest, TheWheelRestsOnTheChosenSector) {
    Node disc = root.add(Node::create());
    WheelControl wheel(disc, 8);
    for (int sector : {3, 3, 1, 8}) {
        // No expected angle is negative, so a callback that never comes fails the check below.
        double end = -1;
        wheel.rollWheel(sector, [&](double angle) { end = angle; });
        // The limit of 400 steps, about 6.7 seconds of wheel time, keeps a wheel that never rests
        // from hanging the test.
        for (int frame = 0; frame < 400 && wheel.state != WheelControl::kRest; ++frame) wheel.updateWheel(1.0 / 60);
        // Sectors are 45 degrees wide and numbered against the rotation: sector 3 rests at 270, 1
        // at 0 and 8 at 45. Asking for 3 twice checks that a roll to the current sector also
        // finishes.
        EXPECT_NEAR(end, (9 - sector) % 8 * 45, 0.01);
        EXPECT_NEAR(disc.rotation(), end, 0.01);
    }
}

TEST_F(UiTest, DigitsRollToTheNewNumber) {
    Node panel = root.add(Node::create()).setSize({200, 40});
    WheelNumControl number(panel, {.len = 4});
    auto shown = [&] {
        std::string digits;
        // Each digit is a strip moved by one panel height, 40, per step, so a strip at 280 shows
        // 7. Rounding absorbs small leftovers of the movement.
        for (const Node& hole : panel.children()) digits += std::to_string(static_cast<int>(std::lround(hole.child("strip").y() / 40)));
        return digits;
    };
    number.initNum(95);
    EXPECT_EQ(shown(), "0095");
    number.targetNum(1207);
    // initNum places the digits at once, but targetNum rolls them, so frames must pass before they
    // are read.
    frames(120);
    EXPECT_EQ(shown(), "1207");
}
