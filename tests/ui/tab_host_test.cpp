/*
 * Tests windows that show one page at a time behind a row of tabs, and the paid requests such
 * pages send. The pages and hosts defined here write each build, show, leave and answer into one
 * global string; calls() reads and empties it, so a test compares the exact order of events since
 * the last look. FixedHost has its tabs in a layout, ListHost takes them from a list that can
 * change while it is open. AskTest puts shop pages into a ListHost and plays the server, with
 * replies that come in time, late or not at all.
 */
#include "app/ui/hosts/tab_host.h"

#include "app/ui/hosts/list_tab_host.h"
#include "client_test.h"
#include "core/format.h"
#include "engine/files.h"
#include "engine/input.h"

namespace {

std::string notes;                                 // what the pages were called for

struct LoggingPage : Panel {
    Node init(const Value&) override {
        notes += " build " + name;
        widget = Node::create().setSize({10, 10});
        // Every page has a child of this name, so a search by name must pick the page that shows.
        widget.add(Node::create("btn_twin"));
        onWhileShown(EVENT_ACHIEVE_CHANGE, [this](const Value&) { notes += " hear " + name; });
        return widget;
    }
    void onUpdate(const Value& args) override {
        // A page gets either a record, whose tab2 is noted, or a plain value, which is noted as it
        // is.
        notes += " show " + name + (args.isRecord() ? args["tab2"] : args).str();
        // Closes the page in the middle of being shown, while the host is still changing pages.
        if (args == "close") close();
    }
    void onClose(bool) override { notes += " leave " + name; }
    using Panel::close;
};

struct Hosts : ClientTest {
    Hosts() {
        for (const char* page : {"PageA", "PageB", "PageShut", "PageFresh"})
            Panels::Module(page, [] { return std::unique_ptr<Panel>(new LoggingPage); });
        Panels::Module("TestHost", [] { return make(); });
        // PageFresh gets a row of its own as well, so it can also be opened as a window by itself;
        // the other pages have none.
        addRow("TestHost", {.noTop = true});
        addRow("PageFresh");
        Files::addSearchPath("tests/ui", Files::At::front);
        enterGame();
        // Notes are global, so anything written while the game was entered, or by an earlier test,
        // is thrown away here.
        notes = "";
    }

    static void addRow(const char* panel, const PanelDef& def = {}) {
        // The rows outlive a test while this runs in the constructor for each one, so a name that
        // is already there is not added again.
        if (std::ranges::none_of(Panels::rows(), [&](const PanelRow& row) { return row.name == panel; })) Panels::Row(panel, panel, def);
    }
    // The module of TestHost calls whatever stands here at the moment of opening, which lets one
    // panel name serve for hosts of different types.
    static inline std::function<std::unique_ptr<Panel>()> make;
    template <class Host, class... Args> Host& openHost(const Value& args = {}, Args... options) {
        make = [=] { return std::unique_ptr<Panel>(new Host(options...)); };
        return dynamic_cast<Host&>(open("TestHost", args));
    }
    static void closeHost() {
        LayerManager::close("TestHost");
        // The step comes before the notes are emptied, so that what closing still causes is not
        // counted for the next case.
        step();
        notes = "";
    }
    static std::string calls() { return std::exchange(notes, ""); }
};

// Tabs count from 1: 3 and 7 share PageB with different arguments, 5 and 6 share PageFresh, 2
// names a page that does not exist and 4 is always refused.
struct FixedHost : TabHost {
    explicit FixedHost(TabHostOptions options = {})
        : TabHost("UI_pages.csb",
                  {{"a", "PageA"},
                   {"missing", "PageNobodyWrote"},
                   {"b", "PageB"},
                   {"shut", "PageShut"},
                   {.node = "fresh", .page = "PageFresh", .args = 1},
                   {.node = "fresh2", .page = "PageFresh", .args = 2},
                   {.node = "b2", .page = "PageB", .args = 2}},
                  options) {}
    bool allows(int tab) override { return tab != 4 && tab != refused; }
    bool hasCome(int tab) const override { return tab != absent; }
    bool isReady() const override { return ready; }
    // Returning true tells the host that the page will come later; showPage() then brings it when
    // the answer arrives. For the other tabs the host shows the page at once.
    bool fetchPage(int tab, const Value&) override {
        if (tab == fetched) net().sendPacketCallBack(C_2155_NULL, {}, whileShown([this](const Value&, int) { showPage(9); }));
        return tab == fetched;
    }
    using TabHost::refreshTabs;

    // Tabs start at 1, so 0 means that no tab is refused, absent or fetched.
    int refused = 0, absent = 0, fetched = 0;
    bool ready = true;
};

struct ListHost : ListTabHost {
    ListHost(std::vector<ListTab> first, ListTabOptions options) : ListTabHost(options), tabs(std::move(first)) {}
    std::vector<ListTab> listTabs() override { return tabs; }
    // The dot of tab 30 goes out while that tab shows, so it depends on the choice and not just on
    // the list.
    bool hasDot(const ListTab& tab) override { return tab.id == 30 && shownTab() != findTab(30); }
    void relist(std::vector<ListTab> now) {
        tabs = std::move(now);
        refreshTabs();
    }
    using ListTabHost::tabNode;

    std::vector<ListTab> tabs;
};

const ListTab kFirst{"PageA", "甲", 10}, kSecond{"PageB", "乙", 20, "x"}, kThird{"PageB", "丙", 30, "y"};

using TabHostTest = Hosts;
struct ListTabHostTest : Hosts {
    ListHost& openList(std::vector<ListTab> tabs, const Value& args = {}, ListTabOptions options = {}) {
        return openHost<ListHost>(args, tabs, options);
    }
};

}  // namespace

TEST_F(TabHostTest, PagesAreBuiltOnceAndOneShows) {
    auto& host = openHost<FixedHost>();
    EXPECT_EQ(calls(), " build PageA show PageA");
    EXPECT_FALSE(shown("missing"));
    EXPECT_EQ(shown("b").box().x, shown("a").box().x + shown("a").width() + 10) << "the tab between them left its place";
    listen(EVENT_PANEL_OPENED);
    listen(EVENT_PANEL_CLOSED);
    tap("b");
    // The new page is built and shown before the old one leaves, and the opened and closed events
    // follow the same order.
    EXPECT_EQ(calls(), " build PageB show PageB leave PageA");
    EXPECT_EQ(events.at(1)["pName"], "PageA");
    EXPECT_EQ(eventNames(), "EVENT_PANEL_OPENED EVENT_PANEL_CLOSED");
    tap("shut");
    tap("b");
    net().dispatchEvent(EVENT_ACHIEVE_CHANGE);
    EXPECT_EQ(calls(), " hear PageB") << "a refused page, the one that shows, and a hidden one";
    tap("b2");
    // Both tabs lead to the same page, so it is only shown again with new arguments, neither built
    // nor left.
    EXPECT_EQ(calls(), " show PageB2");
    EXPECT_EQ(host.shownPage()->hostTab.index, 7);
    tap("a");
    // PageA was kept while hidden, so no build is noted this time.
    EXPECT_EQ(calls(), " show PageA leave PageB");
    EXPECT_TRUE(shown("PageA"));
    EXPECT_FALSE(shown("PageB"));
    // A page that closes itself takes the whole window along. PageB has already left and is not
    // told a second time.
    dynamic_cast<LoggingPage&>(*host.shownPage()).close();
    EXPECT_EQ(calls(), " leave PageA");
    EXPECT_FALSE(LayerManager::isPanelOpened("TestHost"));
}

TEST_F(TabHostTest, APanelAsPageStandsInTheWindowAndStartsAfresh) {
    open("PageFresh");
    auto& host = openHost<FixedHost>(5);
    // A panel is open once at most: opening the host on tab 5 first closes the PageFresh that
    // stood alone, then builds a new one as a page.
    EXPECT_EQ(calls(), " build PageFresh show PageFresh leave PageFresh build PageFresh show PageFresh1") << "it was open alone";
    EXPECT_EQ(shown("PageFresh").worldBox().centre(), shown("layer").worldBox().centre());
    EXPECT_FALSE(shown("PageFresh").has("Com_top_money"));
    tap("fresh2");
    EXPECT_EQ(calls(), " show PageFresh2");
    host.choose(1);
    host.choose(5);
    // Unlike PageB, a page that is a panel in its own right is not kept when left, so coming back
    // builds it again, even within the same frame.
    EXPECT_EQ(calls(), " build PageA show PageA leave PageFresh build PageFresh show PageFresh1 leave PageA") << "within one frame";
    LayerManager::close("TestHost");
    EXPECT_EQ(calls(), " leave PageFresh");
    EXPECT_FALSE(LayerManager::isPanelOpened("PageFresh"));
    EXPECT_TRUE(LayerManager::isBottomVisible());
}

TEST_F(TabHostTest, TheOpenerChoosesThePage) {
    struct Case { Value args; const char* calls; };
    const Case cases[]{
        {3, " build PageB show PageB"},     {"3_7", " build PageB show PageB7"}, {{{"tab", "3"}, {"tab2", 5}}, " build PageB show PageB5"},
        {"4_7", " build PageA show PageA"}, {99, " build PageA show PageA"},
    };
    for (const auto& [args, wanted] : cases) {
        openHost<FixedHost>(args);
        EXPECT_EQ(calls(), wanted) << toJson(args);
        closeHost();
    }
}

TEST_F(TabHostTest, ASecondOpenDoesWhatTheWindowSays) {
    struct Case { SecondOpen rule; Value args; int tab; };
    const Case cases[]{
        {SecondOpen::Stays, {{"tab", 5}}, 3},
        {SecondOpen::Chooses, {}, 1},
        {SecondOpen::Chooses, 4, 3},
        {SecondOpen::ChoosesNamedTab, 5, 3},
        {SecondOpen::ChoosesNamedTab, {{"tab", 5}}, 5},
    };
    for (const auto& [rule, args, tab] : cases) {
        auto& host = openHost<FixedHost>({{"tab", 3}}, TabHostOptions{.secondOpen = rule});
        EXPECT_EQ(calls(), " build PageB show PageB") << "once";
        open("TestHost", args);
        EXPECT_EQ(host.shownTab(), tab) << toJson(args);
        closeHost();
    }
}

TEST_F(TabHostTest, TabsComeAndGoWhileItIsOpen) {
    struct Waiting : FixedHost {
        // Set in the constructor because openHost() opens the window right away, and the first
        // choice of a tab already depends on them.
        Waiting() {
            ready = false;
            refused = 1;
            absent = 5;
        }
    };
    auto& host = openHost<Waiting>(1);
    EXPECT_EQ(calls(), "");
    EXPECT_FALSE(shown("a"));
    host.ready = true;
    host.refreshTabs();
    EXPECT_EQ(host.shownTab(), 3) << "the first one is refused, the second has no page";
    EXPECT_FALSE(shown("fresh"));
    // Tab 3 disappears while its page shows. Tab 4 is refused, so the choice passes to 5, which
    // comes into being with the same change. Here the old page leaves before the new one is built.
    host.absent = 3;
    host.refreshTabs();
    EXPECT_TRUE(shown("fresh"));
    EXPECT_EQ(calls(), " build PageB show PageB leave PageB build PageFresh show PageFresh1");
}

TEST_F(TabHostTest, AFetchedPageComesOnlyWhileItsTabIsChosen) {
    openHost<FixedHost>().fetched = 3;
    tap("b");
    EXPECT_TRUE(shown("PageA"));
    takeSent(C_2155_NULL);
    tap("fresh");
    // The answer for tab 3 arrives after another tab was chosen, so it must not replace that page.
    reply(0);
    EXPECT_TRUE(shown("PageFresh"));
    tap("b");
    calls();
    takeSent(C_2155_NULL);
    reply(0);
    // The 9 comes from showPage() in the answer, not from the tab.
    EXPECT_EQ(calls(), " build PageB show PageB9 leave PageFresh");
}

TEST_F(TabHostTest, GuidesAndDotsFindThePageThatShows) {
    auto& host = openHost<FixedHost>();
    tap("b");
    Node twin = host.shownPage()->widget.child("btn_twin");
    EXPECT_EQ(LayerManager::getTargetNode("PageB", "btn_twin"), twin);
    EXPECT_EQ(LayerManager::getTargetNode("TestHost", "btn_twin"), twin);
    // PageA has been built and still exists, but a hidden page is not found by its name.
    EXPECT_FALSE(LayerManager::getPanelByName("PageA"));
}

TEST_F(ListTabHostTest, TheOpenerNamesATabByIdPageOrPosition) {
    struct Case { Value args; int tab; Value wish; };
    const Case cases[]{
        {{}, 1, {}}, {30, 3, {}}, {"20;7", 2, "7"}, {"PageB", 2, {}}, {2, 1, {}}, {{{"tab", "30"}}, 3, {{"tab", "30"}}},
    };
    for (const auto& [args, tab, wish] : cases) {
        auto& host = openList({kFirst, kSecond, kThird}, args);
        EXPECT_EQ(host.shownTab(), tab) << toJson(args);
        EXPECT_TRUE(host.shownPage()->hostTab.wish.same(wish)) << toJson(args);
        closeHost();
    }
    // These tabs have no ids, so here the number is a position.
    EXPECT_EQ(openList({{"PageA", "甲"}, {"PageFresh", "乙"}}, 2).shownPage()->name, "PageFresh");
}

TEST_F(ListTabHostTest, TabsShareAPageOrGetOneEach) {
    for (bool each : {false, true}) {
        auto& host = openList({kFirst, kSecond, kThird, {"PageNobodyWrote", "丁"}}, 20, {.pagePerTab = each});
        EXPECT_TRUE(host.tabNode(3).get("img_red").visible());
        tap("list_type", 3);
        // The fourth tab has no page. Nothing is built, and the selection in the list goes back to
        // 3.
        tap("list_type", 4);
        EXPECT_EQ(calls(), each ? " build PageB show PageBx build PageB show PageBy leave PageB" : " build PageB show PageBx show PageBy");
        EXPECT_EQ(Com_listView(shown("list_type").id()).getSelected(), 3);
        EXPECT_FALSE(host.tabNode(3).get("img_red").visible());
        closeHost();
    }
}

TEST_F(ListTabHostTest, TheChoiceFollowsItsTabThroughNewLists) {
    auto& host = openList({}, 30);
    host.relist({kFirst, kSecond, kThird});
    EXPECT_EQ(calls(), " build PageB show PageBy") << "the wish waited for the tabs";
    host.relist({kThird, kSecond});
    // The tabs changed places, but the shown one is still among them: its number changes and its
    // page is left alone.
    EXPECT_EQ(calls(), "");
    EXPECT_EQ(host.shownTab(), 1);
    host.relist({kFirst});
    EXPECT_EQ(calls(), " leave PageB build PageA show PageA");
    host.relist({});
    EXPECT_FALSE(host.shownPage());
}

TEST_F(ListTabHostTest, ATapThatWasMeantForAPageThatEndedIsLost) {
    auto& host = openList({kFirst, kSecond});
    int taps = 0;
    // The button hangs on the window itself, not on a page, so it is still there after the change;
    // the second tap is lost because it comes right after the page was replaced.
    const Node button = host.widget.add(Button::create(), 99);
    button.setSize({60, 60}).onClick([&taps] { ++taps; });
    const Vec2 place = button.worldBox().centre();
    Input::tap(place);
    host.relist({kSecond});
    Input::tap(place);
    EXPECT_EQ(taps, 1);
}

TEST_F(ListTabHostTest, APageMayCloseTheWindowWhileItOpens) {
    for (const char* page : {"PageB", "PageFresh"}) {
        openList({kFirst, {page, "乙", 20, "close"}});
        calls();
        tap("list_type", 2);
        // The new page leaves before the old one, and both leave once, although the closing starts
        // inside the show of the new page.
        EXPECT_EQ(calls(), formatText(" build %s show %sclose leave %s leave PageA", {page, page, page}));
        EXPECT_FALSE(LayerManager::isPanelOpened(page));
        step();
    }
}

// Paid requests --------------------------------------------------------------------------------------------------

namespace {

// A page that buys what goods stands for, and notes which step of the request was reached.
struct ShopPage : Panel {
    Node init(const Value&) override { return Node::create(); }
    // Tells what the page is about at the moment; an answer that finds another subject is stored
    // but no longer drawn.
    Value subject() const override { return goods; }
    bool buy(bool holds = false) {
        return ask(C_3443_IntIdMsg, {{"intValue", goods}},
                   {
                       .store = [this](const Value&, const Value& sent) { notes += " store " + name + sent["intValue"].str(); },
                       .draw = [] { notes += " draw"; },
                       .refused = [] { notes += " refused"; },
                       .holds = holds,
                   });
    }
    int goods = 1;
};

struct AskTest : ListTabHostTest {
    AskTest() {
        for (const char* name : {"Shop", "OtherShop"}) Panels::Module(name, [] { return std::unique_ptr<Panel>(new ShopPage); });
        openShop();
    }
    // Both pointers belong to the window that is open now, so they have to be fetched again after
    // it was closed.
    void openShop() {
        host = &openList({{"Shop", "甲", 1}, {"Shop", "乙", 2}, {"OtherShop", "丙", 3}});
        page = dynamic_cast<ShopPage*>(host->shownPage());
    }
    void answer(int result = 0) {
        ASSERT_TRUE(takeSent(C_3443_IntIdMsg));
        reply(result);
    }
    ListHost* host;
    ShopPage* page;
};

}  // namespace

TEST_F(AskTest, OneRequestIsUnderWayUntilSomethingFreesIt) {
    auto loseConnection = [] { net().disconnect(true); };
    auto waitInVain = [] { Clock::step(36); };
    // The four ways to end a wait: success, refusal, no answer for 36 on the clock, and a lost
    // connection.
    const std::function<void()> frees[]{[&] { answer(); }, [&] { answer(-1); }, waitInVain, loseConnection};
    ASSERT_TRUE(page->buy());
    for (const auto& free : frees) {
        EXPECT_FALSE(page->buy());
        EXPECT_EQ(std::ranges::count(sent, C_3443_IntIdMsg, &Request::id), 1);
        free();
        sent.clear();
        EXPECT_TRUE(page->buy());
    }
    // Only the two real answers leave notes; waiting in vain and losing the line free the request
    // without calling any step.
    EXPECT_EQ(calls(), " store Shop1 draw refused");
}

TEST_F(AskTest, APageThatWasOpenedAnewTakesTheAnswerThatIsStillDue) {
    page->buy();
    host->choose(1);
    page->buy();
    // The reopened page asks for the same goods while the first answer is due, so no second
    // request goes out and nothing is paid twice.
    EXPECT_EQ(std::ranges::count(sent, C_3443_IntIdMsg, &Request::id), 1);
    answer();
    page->goods = 2;
    EXPECT_TRUE(page->buy()) << "another purchase";
}

TEST_F(AskTest, TheWindowGoesWhoseAnswerWentWithTheLine) {
    struct Case { std::function<void()> ask; bool goes; };
    const Case cases[]{
        {[&] { page->buy(), answer(); }, false},
        {[&] { page->ask(C_3101_IntIdMsg, {}); }, false},              // only news tell what it did, and they are told anew
        {[&] { page->buy(); }, true},
    };
    for (const auto& [ask, goes] : cases) {
        // The case before may have closed the window, and page would then point to nothing.
        if (!isOpen("TestHost")) openShop();
        ask();
        net().disconnect(true);
        push(S_48_NULL);
        EXPECT_EQ(isOpen("TestHost"), !goes);
        step();
    }
}

TEST_F(AskTest, WhereNoAnswerIsDueOnlyADoubleTapIsHeldBack) {
    struct Case { int id; AskSteps steps; bool waits; };
    const Case cases[]{
        {C_3101_IntIdMsg, {}, false},
        {C_3101_IntIdMsg, {.store = [] {}}, true},
        {C_3443_IntIdMsg, {}, true},
    };
    for (const auto& [id, steps, waits] : cases) {
        SCOPED_TRACE(id);
        page->endAsking();
        ASSERT_TRUE(page->ask(id, {}, steps));
        step(0.3);
        // After 0.3 a repeat is held back in all three cases; after 0.6 only those that expect an
        // answer are still asking.
        EXPECT_FALSE(page->ask(id, {}, steps));
        step(0.3);
        EXPECT_EQ(page->isAsking(), waits);
    }
}

// The first answer is still due when the page, now about goods 2, asks again. One answer must not
// end the wait for both, or a third request could follow too early.
TEST_F(AskTest, AnOldAnswerDoesNotFreeANewRequest) {
    page->buy();
    host->choose(1);
    page->goods = 2;
    page->buy();
    answer();
    EXPECT_TRUE(page->isAsking());
}

TEST_F(AskTest, ALateAnswerIsStoredButNotDrawn) {
    // Other goods, another tab of the same page, another page, and a closed window. Closing has to
    // come last, because page is not fetched again afterwards.
    const std::function<void()> changes[]{[&] { page->goods = 2; }, [&] { host->choose(2); }, [&] { host->choose(3); }, [] { closeHost(); }};
    for (const auto& change : changes) {
        host->choose(1);
        page->goods = 1;
        page->buy();
        change();
        answer();
        EXPECT_EQ(calls(), " store Shop1");
    }
}

TEST_F(AskTest, WithoutAStoreTheAnswerGoesItsUsualWayFirst) {
    net().addEventListener(S_3443_IntIdMsg, [](const Value& event) { notes += " event " + event["msg"]["intValue"].str(); });
    // A bare callback runs after the listeners of the message have heard it, and by then the
    // request is over, so it may buy again from within.
    page->ask(C_3443_IntIdMsg, {}, [this] { notes += page->buy() ? " next" : " busy"; });
    takeSent(C_3443_IntIdMsg);
    reply(0, {{"intValue", 5}});
    EXPECT_EQ(calls(), " event 5 next");
}

TEST_F(AskTest, AHeldPrizeAlwaysComes) {
    // The prize arrives before the answer to the request, so it has to be kept back while that is
    // still under way.
    auto win = [&] {
        push(S_308_ItemChangeResp, {{"source", 4}});
        answer();
    };
    auto isHeld = [] { return !net().choujiang_msg.empty(); };
    page->buy(true);
    win();
    // Longer than the wait that frees an unanswered request, yet the prize stays held until
    // endAsking() is called.
    Clock::step(40);
    EXPECT_TRUE(isHeld());
    EXPECT_FALSE(page->buy(true)) << "the wheel still turns";
    page->endAsking();
    EXPECT_FALSE(isHeld());

    page->buy(true);
    win();
    // Leaving the page hands out the prize as well; otherwise it would stay held with nobody left
    // to release it.
    host->choose(3);
    EXPECT_FALSE(isHeld()) << "left while it turned";

    host->choose(1);
    page->buy(true);
    closeHost();
    win();
    EXPECT_FALSE(isHeld()) << "closed before the answer";
}
