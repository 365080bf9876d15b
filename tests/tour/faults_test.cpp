// Each judgement of the tour, on a small window with that one fault.
#include "app/manager/prompts/PromptManager.h"
#include "app/net/once.h"
#include "app/ui/window.h"
#include "client_test.h"
#include "engine/input.h"
#include "tour/tour.h"

namespace {

constexpr MsgId kRequest = C_867_NULL;            // granted whatever state the game is in

// The layout of a window, the code that runs on it once it is parsed, and the fault that the tour
// must then tell.
struct Case {
    const char* name;
    const char* told;                              // part of the fault; empty: there is none
    const char* content;
    std::function<void(Node window)> code = {};
};
// The factory of Faulty takes no arguments, so init() finds its case here. It must be set before
// the window opens.
const Case* current = nullptr;

// Parses its layout at each opening, so nothing that a case changed in its nodes lasts until the
// next one.
struct Faulty : Panel {
    Node init(const Value&) override {
        widget = Layout::parse(std::string("<Window w='500' h='400' title='题'>") + current->content + "</Window>");
        // A case may have no code, and calling an empty std::function throws.
        if (current->code) current->code(widget);
        return widget;
    }
};

constexpr char kLong[] = "这是一行很长很长很长很长很长很长很长很长很长很长很长很长很长很长的字";
constexpr char kButton[] = "<Button name='btn' text='买'/><Text name='txt' text='好'/>";

// Runs after the parsing, so these words replace the text that the layout gave to "txt".
auto says(std::string words) {
    return [words](Node window) { window.get<Text>("txt").set(words); };
}

// The button asks, and this is done with the answer.
auto asks(std::function<void(Node window, int result)> then) {
    // Nothing is sent until the tap. The answer's callback holds its own copy of the window's
    // handle and may run when the window is gone, so each "then" has to expect a handle that tests
    // false. A result of 0 is a grant, a negative one a refusal.
    return [then](Node window) {
        window.get("btn").onClick([=] { net().sendPacketCallBack(kRequest, {}, [=](const Value&, int result) { then(window, result); }); });
    };
}

// Several cases look for these words in their told, so both must change together.
void fail() { reportError("it went wrong"); }

void failWhenGranted(Node window, int result) {
    // Without the check of the window a late answer would fail as well, and the case would no
    // longer stand for the granted answer alone.
    if (window && result == 0) fail();
}

void failWhenRefused(Node, int result) {
    if (result < 0) fail();
}

void failWhenClosed(Node window, int) {
    // The handle tests false once its window is removed. The result does not matter here.
    if (!window) fail();
}

// By a touch that it sees before any rule can hold it back.
void payAtEachTouch(Node window) {
    constexpr int kDiamonds = 4, kOverTheInterface = 10;
    // The empty handler leaves the click itself without effect: what pays is the listener below.
    const Node button = window.get("btn").onClick([] {});
    // The eye hangs on the root and not in the window, so it has to be removed with the window.
    // Otherwise it would stay behind, which is a fault of its own, and the test accepts just one.
    const Node eye = scene::root().add(Node::create(), kOverTheInterface);
    window.onRemoved([eye] { eye.remove(); });
    Input::listen(eye, {.ended = [button](const Touch& touch) {
        // Runs for each touch that ends on the button, so two quick taps send two requests.
        if (button.hit(touch.point)) sendOnce(C_856_IntIdMsg, {{"intValue", kDiamonds}}, [](const ServerAnswer&) {});
    }});
}

void askOnOpening(Node window) {
    // Sent from init() and not by a tap, so the answer can come late though no button was touched.
    // One that comes while the window is open does no harm.
    net().sendPacketCallBack(kRequest, {}, [window](const Value&, int result) { failWhenClosed(window, result); });
}

void offerOnce(Node window) {
    // 77 only marks the prize as taken. After a grant the window opens without its button for as
    // long as the mark stays, so the late answer must be tried before that, or with the state put
    // back.
    window.get("btn").setVisible(net().mGuajiPoint != 77);
    asks([](Node asker, int result) {
        if (result == 0) net().mGuajiPoint = 77;
        if (!asker) fail();
    })(window);
}

void failInTheLastRow(Node window) {
    // Rows count from 1. With 30 rows of 60 in a height of 200 only about three show at once, and
    // the one that fails, row 30, is reached only by scrolling. It alone has the other title.
    Com_listView(window.get("list"), 30, [](Node cell, const Value&, int index) {
        cell.get<Button>("btn").setTitle(index < 30 ? "前往" : "领取").onClick([index] {
            if (index == 30) fail();
        });
    });
}

// Each case but the first has exactly one fault, and its told is a part of the tour's words, so a
// change to those words may need one here. Sound holds what merely resembles a fault: percent
// signs after numbers, an underscore within a name, and escaped markup in a RichText. The names
// become test names, so they must be unique and made of letters, digits or underscores.
const Case kCases[] = {
    {"Sound", "", "<Text name='txt' w='300'/><RichText text='&lt;u&gt;好&lt;/u&gt; 5%'/>", says("s2_yy.云游 50%，100%")},
    {"ShrunkTextIsTooLong", "txt \"这是一行", "<Text name='txt' w='100'/>", says(kLong)},
    {"TextLeavesItsGround", "leaves its box Faulty/cell", "<Box name='cell' picture='cell' w='90' h='60'><Text name='txt'/></Box>",
     says("八个字八个字八个")},
    {"TextIsCutOff", "cuts it off", "<Node w='90' h='60' clip='yes'><Text name='txt'/></Node>", says("八个字八个字八个")},
    {"TextLeavesItsWindow", "leaves its window", "<Text name='txt'/>", says(kLong)},
    {"TextsMeet", "lies over", "<Node flow='row'><Text name='txt' text='短'/><RichText text='旁边'/></Node>", says("长长长长长长")},
    {"Blank", "shows a blank", "<Text name='txt'/>", says("需要%s级")},
    {"Markup", "shows raw markup", "<Text name='txt'/>", says("<font color='#00FF00'>3")},
    {"Key", "shows a text's key", "<Text name='txt'/>", says("请common_use")},
    {"BlankInTheAnswer", "shows a blank", kButton, asks([](Node window, int result) { says(result ? "" : "%d个")(window); })},
    {"RequestWithoutType", "request 31999 has no type", kButton,
     [](Node window) { window.get("btn").onClick([] { net().sendPbMsg(31999); }); }},
    {"ErrorOnTheAnswer", "btn \"买\":\n    it went wrong", kButton, asks(failWhenGranted)},
    {"ErrorOnRefusal", "refuses:\n    it went wrong", kButton, asks(failWhenRefused)},
    {"ErrorOnALateAnswer", "answered after the window", kButton, asks(failWhenClosed)},
    {"ErrorOnALateAnswerToOpening", "on opening, answered after", "", askOnOpening},
    {"ErrorOnALateAnswerToAPrizeThatComesOnce", "answered after the window", kButton, offerOnce},
    {"ErrorBehindAQuestion", "it went wrong", kButton,
     [](Node window) { window.get("btn").onClick([] { PromptManager::showPrompt("真的？", fail); }); }},
    {"ErrorBehindAnotherButton", "then Faulty/more", "<Button name='btn' text='开'/><Button name='more' text='再' visible='no'/>",
     [](Node window) { window.get("btn").onClick([window] { window.get("more").setVisible(true).onClick(fail); }); }},
    {"ErrorFarDownAList", "it went wrong", "<List name='list' w='300' h='200'><Item h='60'><Button name='btn' text='前往'/></Item></List>",
     failInTheLastRow},
    {"ADoubleTapPaysTwice", "second half of a double tap spends 100 diamonds", kButton, payAtEachTouch},
    {"NodeLeftBehind", "leaves 1 nodes", "", [](Node) { Node::create(); }},
    {"TimerLeftBehind", "leaves 1 timers", "", [](Node) { Scheduler::every(1, [](double) {}); }},
    {"ListenerLeftBehind", "leaves 1 listeners", "", [](Node) { net().addEventListener(EVENT_BAG_CHANGE, [](const Value&) {}); }},
    {"DoesNotOpen", "does not open", "", [](Node window) { window.remove(); }},
};

void judge(Tour& tour, const Case& window) {
    // Being static, the module and the row are registered at the first call only. Later calls just
    // change the case.
    static const Panels::Module module("Faulty", [] { return std::unique_ptr<Panel>(new Faulty); });
    static const Panels::Row row("Faulty", "Faulty", {.noTop = true});
    // The pointer outlives this call, so no Faulty may be opened after a case that was local to a
    // test has ended.
    current = &window;
    tour.judge({"Faulty", "Faulty"});
}

class TourFinds : public testing::TestWithParam<const Case*> {};

TEST_P(TourFinds, It) {
    Tour tour(On::phone);
    judge(tour, *GetParam());
    std::string told;
    for (const std::string& fault : tour.faults) told += fault + "\n";
    // An empty told begins with the terminating zero, so it expects 0 faults, and any other
    // expects 1. A second fault fails the test even if the wanted one is among them.
    EXPECT_EQ(tour.faults.size(), *GetParam()->told ? 1u : 0u) << told;
    // An empty told is found at position 0, so Sound passes here and is judged by the count above.
    EXPECT_NE(told.find(GetParam()->told), std::string::npos) << told;
}

std::vector<const Case*> allCases() {
    std::vector<const Case*> all;
    // The pointers lead into kCases, which is static, so they are still valid when the tests run.
    for (const Case& one : kCases) all.push_back(&one);
    return all;
}
INSTANTIATE_TEST_SUITE_P(, TourFinds, testing::ValuesIn(allCases()), [](const auto& one) { return one.param->name; });

TEST(Tour, KnowsThePanelsThatTapsAndLinksMiss) {
    // One panel is named only in a link's markup, the other only in the code behind a button, so
    // each way of finding them is needed. judge() uses neither the name nor the told, which stay
    // empty.
    const Case window{"", "", "<Button name='btn' text='去'/><RichText text=\"&lt;a href='event:open,Panel_linked'&gt;看&lt;/a&gt;\"/>",
                      [](Node widget) { widget.get("btn").onClick([] { LayerManager::open("Panel_tapped"); }); }};
    Tour tour(On::pc);
    judge(tour, window);
    // Compares the whole set, so a further unknown panel would fail too.
    EXPECT_EQ(tour.unknownPanels, (std::set<std::string>{"Panel_linked", "Panel_tapped"}));
}

}  // namespace
