// How panels open and close, whatever their own functions and the player do meanwhile.
#include <map>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/manager/LayoutManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "client_test.h"
#include "engine/audio.h"
#include "engine/files.h"
#include "engine/input.h"
#include "engine/layout.h"
#include "engine/scroll.h"
#include "native/device.h"

namespace {

std::string notes;                                 // what panels and events said
std::map<std::string, std::function<void()>> doing;            // "Window.onOpen" -> what that panel does there

void tell(const std::string& what) { notes += (notes.empty() ? "" : " ") + what; }

// Reports each step of its life to notes and then runs what the test has put into doing for that
// step, so a test can open, close or remove panels from inside a panel's own functions.
struct ToldPanel : Panel {
    void happen(const std::string& what) {
        // Noted before the hook runs, so that whatever the hook sets off is written after it.
        tell(what);
        if (auto found = doing.find(name + "." + what); found != doing.end()) found->second();
    }
    Node init(const Value& args) override {
        happen("init");
        // An empty node stands for a panel that fails to build its widget.
        if (args == "nothing") return {};
        return widget = Layout::parse(R"(<Window title="测试" w="300" h="200"><Box name="box"><Text name="txt" text="1"/></Box></Window>)");
    }
    void onOpen(const Value&) override { happen("onOpen"); }
    void onUpdate(const Value&) override { happen("onUpdate"); }
    void preClose() override { happen("preClose"); }
    void onClose(bool) override { happen("onClose"); }
};

void registerPanels() {
    static bool registered = false;
    // The tables of panels outlive a single test, so only the first fixture fills them; exchange
    // returns the old value.
    if (std::exchange(registered, true)) return;
    static const Panels::Module module("ToldPanel", [] { return std::unique_ptr<Panel>(new ToldPanel); });
    // Each row sets some property that a test below relies on. Window and Other share the sheet
    // "ui/window", and Window, Other and Modal open without an animation, Growing and Sliding with
    // one.
    const std::pair<const char*, PanelDef> rows[]{
        {"Window", {.plist = "ui/window", .noTop = true}},
        {"Other", {.plist = {"ui/other", "ui/window"}, .noTop = true}},
        {"Growing", {.openAnimation = "Scale", .noTop = true}},
        {"Sliding", {.shade = 0, .openAnimation = "RightIn", .noTop = true}},
        {"AtOnce", {.noTop = true, .closeNoDelay = true}},
        {"Modal", {.shade = 0, .noTop = true}},
        {"Question", {.layerLv = 3, .align = PanelAlign{{0, 0}, {0, 0}, {20, 30}}, .needAdapt = 1101, .shade = 1}},
        {"Locked", {.layerLv = 3, .notEsc = true}},
        {"Staying", {.noTop = true, .notAutoClose = true}},
        {"Hud", {.layerLv = 0, .needAdapt = 12}},
    };
    // The object is made for its constructor's effect, which enters the panel, and is dropped at
    // once.
    for (const auto& [name, def] : rows) Panels::Row(name, "ToldPanel", def);
}

}  // namespace

class LayerManagerTest : public ClientTest {
protected:
    // Panels are registered before the game is entered. The listeners come after it, so that
    // events of the entry itself do not get into notes.
    LayerManagerTest() {
        registerPanels();
        notes.clear();
        doing.clear();
        enterGame({{"lv", 100}});
        events_.addEventListener(EVENT_PANEL_OPENED, [](const Value&) { tell("opened"); });
        events_.addEventListener(EVENT_PANEL_CLOSED, [](const Value&) { tell("closed"); });
        events_.addEventListener(EVENT_NEXT_GUIDE, [](const Value&) { tell("guide"); });
    }
    // Hooks and screen margins are global and would otherwise reach into the next test.
    ~LayerManagerTest() override {
        events_.removeAllEventListeners();
        doing.clear();
        G_Adapt_Left = G_Adapt_Right = G_Adapt_Top = G_Adapt_Bottom = 0;
    }

    // The third argument is false: not opened by an NPC, so travelling leaves the panel alone.
    // TravellingClosesWhatAnNpcOpened passes true instead.
    static Panel* show(const std::string& panel, const Value& args = {}) { return LayerManager::open(panel, args, false, true); }
    // Empties notes as it reads them, so each check sees just what has happened since the last
    // one.
    static std::string said() { return std::exchange(notes, {}); }
    // Gives an empty node if the panel is not open.
    static Node widgetOf(const std::string& panel) {
        Panel* open = LayerManager::getPanelByName(panel);
        return open ? open->getWidget() : Node();
    }
    static size_t windows() {                      // of this test, on the layers, the closing ones too
        size_t count = 0;
        // Children carry the name of their panel. Those without a row, or of another module, are
        // not counted; the comparison adds 0 or 1.
        for (const char* key : {"bottom_layer", "board_layer", "center_layer", "top_layer"})
            for (const Node& child : LayerManager::getLayerByName(key).layer.children())
                if (PanelRow* row = LayerManager::getComponentByName(child.name())) count += row->module == "ToldPanel";
        return count;
    }
    static void tapBeside() {                      // where no window is
        step(0.9);                                 // he has seen what came
        Input::tap({200, 450});
        step();
    }

private:
    EventProxy events_;
};

TEST_F(LayerManagerTest, TellsPanelsInOrder) {
    show("Window");
    EXPECT_EQ(said(), "init onOpen onUpdate opened");
    LayerManager::setPanelVisible("Window", false);
    // A hidden panel is still open: showing it again skips init and onOpen, and makes it visible.
    show("Window");
    EXPECT_EQ(said(), "onUpdate opened");
    EXPECT_TRUE(LayerManager::isPanelVisible("Window"));
    LayerManager::close("Window");
    EXPECT_EQ(said(), "preClose onClose");
    // Counts as closed at once, although its node goes, and the closed event comes, with the next
    // step.
    EXPECT_FALSE(LayerManager::isPanelOpened("Window"));
    EXPECT_FALSE(show("Window"));                  // not before it has gone
    step();
    EXPECT_EQ(said(), "guide closed");
    EXPECT_TRUE(show("Window"));

    // With closeNoDelay the whole closing, events included, is done before close returns.
    show("AtOnce");
    said();
    LayerManager::close("AtOnce");
    EXPECT_EQ(said(), "preClose onClose guide closed");
    // With an opening animation onOpen waits until that has run; before it there is just init.
    show("Growing");
    EXPECT_EQ(said(), "init");
    step();
    EXPECT_EQ(said(), "onOpen onUpdate opened");
}

TEST_F(LayerManagerTest, StaysUsableWhateverPanelsDoMeanwhile) {
    // The hook goes first, or the panel opened here would run it again.
    auto showAgain = [] {
        doing.clear();
        show("Window");
    };
    // Columns: the panel, the step in which the hook acts, what it does, what must be told in all,
    // and whether the panel is open afterwards. A panel that closes itself is spared the steps
    // that were still to come, so "opened" is missing there. A second show from init adds no
    // second opening.
    struct { const char *panel, *when; std::function<void()> does; const char* tells; bool isOpen; } cases[]{
        {"Window", "onOpen", [] { LayerManager::close("Window"); }, "init onOpen preClose onClose guide closed", false},
        {"Window", "onUpdate", [] { LayerManager::close("Window"); }, "init onOpen onUpdate preClose onClose guide closed", false},
        {"Window", "onOpen", showAgain, "init onOpen onUpdate opened onUpdate opened", true},
        {"Growing", "onOpen", [] { show("Growing"); }, "init onOpen onUpdate opened onUpdate opened", true},
        {"Window", "init", [] { show("Window"); }, "init onOpen onUpdate opened", true},
        {"Window", "onOpen", [] { widgetOf("Window").remove(); }, "init onOpen", false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::string(c.panel) + "." + c.when + " " + c.tells);
        doing = {{std::string(c.panel) + "." + c.when, c.does}};
        show(c.panel);
        step();
        EXPECT_EQ(said(), c.tells);
        EXPECT_EQ(LayerManager::isPanelOpened(c.panel), c.isOpen);
        doing.clear();
        // The hook is gone by now. If the manager were left with a half-open or half-closed entry,
        // this opening would fail or leave a window behind.
        EXPECT_TRUE(show(c.panel));                // and works as ever
        step();
        LayerManager::close(c.panel);
        step();
        EXPECT_EQ(windows(), 0);
        EXPECT_TRUE(LayerManager::isBottomVisible());
        said();
    }
}

TEST_F(LayerManagerTest, ReopensFromItsOwnClosing) {
    // The panel opens itself again while close is still at work on it. What close has yet to do
    // must not take down the new one.
    doing["AtOnce.onClose"] = [] {
        doing.clear();
        show("AtOnce");
    };
    show("AtOnce");
    LayerManager::close("AtOnce");
    EXPECT_TRUE(LayerManager::isPanelOpened("AtOnce"));
    // The reopened window still covers the game, so the bottom must not have been brought back by
    // the closing.
    EXPECT_FALSE(LayerManager::isBottomVisible());
    LayerManager::close("AtOnce");
    EXPECT_EQ(windows(), 0);

    // Here the window comes back from the closed event instead. The listener removes itself first,
    // so that the second close is final.
    EventProxy once;
    once.addEventListener(EVENT_PANEL_CLOSED, [&](const Value&) {
        once.removeAllEventListeners();
        show("Window");
    });
    show("Window");
    LayerManager::close("Window");
    step();
    EXPECT_EQ(LayerManager::getPanelState("Window"), LayerManager::Opened);
    LayerManager::close("Window");
    step();
    EXPECT_EQ(windows(), 0);
}

TEST_F(LayerManagerTest, LateStepsMissWhatCameAfterThem) {
    show("Window");
    LayerManager::close("Window");
    LayerManager::close("Window");
    EXPECT_FALSE(show("Window"));                  // a second close does not let it in again
    step();
    show("Growing");
    said();
    // onOpen is missing from what is told: the end of the animation must find that the panel is on
    // its way out.
    LayerManager::close("Growing");                // before its animation has begun
    step();
    EXPECT_EQ(said(), "preClose onClose guide closed");
    show("Growing");
    // The second call does not wait for the animation: it completes the opening at once and then
    // updates.
    show("Growing");
    EXPECT_EQ(said(), "init onOpen onUpdate opened onUpdate opened");

    show("Hud");                                   // a new login within the frame that ends the last one
    // New layers replace those on which the first Hud was opened. Steps still due for that one
    // must not touch its successor.
    scene::root().add(LayerManager::init());
    show("Hud");
    step();
    EXPECT_EQ(LayerManager::getPanelState("Hud"), LayerManager::Opened);
    LayerManager::close("Hud");
    EXPECT_FALSE(LayerManager::isPanelOpened("Hud"));
}

TEST_F(LayerManagerTest, AFailedOpeningLeavesTheGameAsItWas) {
    // show returns the panel even though init gave no widget; its state stays at Init, and the
    // bottom is not hidden for a window that never came.
    EXPECT_TRUE(show("Window", "nothing"));        // it got past all gates
    EXPECT_EQ(said(), "init");
    EXPECT_EQ(LayerManager::getPanelState("Window"), LayerManager::Init);
    EXPECT_TRUE(LayerManager::isBottomVisible());
    EXPECT_FALSE(show("Panel_nobody_knows"));
}

TEST_F(LayerManagerTest, TheBackdropStaysForAWindowThatTheClosedOneGoesBackTo) {
    show("Window");
    // Runs within the closing that the tap sets off, so one window goes while the next one comes.
    doing["Window.onClose"] = [] { show("Other"); };
    tapBeside();
    ASSERT_TRUE(LayerManager::isPanelOpened("Other"));
    // Closes Other only if the backdrop is still there to take the tap, which it would not be if
    // Window's closing had hidden it.
    tapBeside();
    EXPECT_EQ(windows(), 0);
}

TEST_F(LayerManagerTest, ATapBesideTheWindowsClosesThem) {
    Node shade = LayerManager::getLayerByName("center_layer").layer.child("layer_shade");
    show("Window");
    show("Other");
    EXPECT_FALSE(LayerManager::isBottomVisible());
    EXPECT_TRUE(shade.visible());
    // One tap closes both windows, and with the last one the common backdrop goes and the game
    // shows again.
    tapBeside();
    EXPECT_EQ(windows(), 0);
    EXPECT_FALSE(shade.visible());
    EXPECT_TRUE(LayerManager::isBottomVisible());

    show("Window");
    // Question lies on a higher level with a backdrop of its own, so the tap reaches neither Modal
    // nor Window, although Modal was opened later.
    show("Question");
    show("Modal");
    tapBeside();                                   // on the question's own backdrop
    EXPECT_FALSE(LayerManager::isPanelOpened("Question"));
    tapBeside();                                   // the modal window keeps the taps
    EXPECT_TRUE(LayerManager::isPanelOpened("Modal") && LayerManager::isPanelOpened("Window"));

    show("Sliding");                               // its backdrop comes in with it, and then covers the screen
    // Measured after the slide, as the backdrop is a child of the moving window. Its corner must
    // then be that of the screen.
    step(0.6);
    Rect covered = widgetOf("Sliding").child("panel_shade").worldBox();
    EXPECT_NEAR(covered.x, View::origin().x, 1);
    EXPECT_NEAR(covered.y, View::origin().y, 1);
}

TEST_F(LayerManagerTest, TravellingClosesWhatAnNpcOpened) {
    auto openAll = [] {
        // The true in third place marks the panel as opened by an NPC.
        for (const char* panel : {"Window", "Staying"}) LayerManager::open(panel, {}, true, true);
    };
    openAll();
    show("Other");
    // Starting to walk closes such panels except those with notAutoClose. Entering a map closes
    // these as well. Other was opened without the mark and outlives both.
    net().dispatchEvent(EVENT_GUAJI_XUNLU, {{"params", Record{{"mType", "autoMove"}}}});
    EXPECT_FALSE(LayerManager::isPanelOpened("Window"));
    EXPECT_TRUE(LayerManager::isPanelOpened("Staying"));
    net().dispatchEvent(EVENT_MAP_ENTER);
    EXPECT_FALSE(LayerManager::isPanelOpened("Staying"));
    EXPECT_TRUE(LayerManager::isPanelOpened("Other"));
}

TEST_F(LayerManagerTest, KeysOpenAndCloseWindows) {
    auto press = [](int key) {
        net().dispatchEvent(EVENT_KEYBOARD_DOWN, {{"key", key}});
        step();
    };
    show("Window");
    show("Question");
    // One press closes one window, the topmost.
    press(Input::kEscape);
    EXPECT_FALSE(LayerManager::isPanelOpened("Question"));
    EXPECT_TRUE(LayerManager::isPanelOpened("Window"));
    show("Locked");
    // A window with notEsc stays, and also shields those below it from the key.
    press(Input::kEscape);
    EXPECT_TRUE(LayerManager::isPanelOpened("Locked") && LayerManager::isPanelOpened("Window"));
    LayerManager::close("Locked");
    step();
    show("Question");
    LayerManager::setPanelVisible("Question", false);
    press(Input::kEscape);
    EXPECT_TRUE(LayerManager::isPanelOpened("Window"));
    EXPECT_FALSE(LayerManager::isPanelOpened("Question")) << "a hidden one counts, too";

    // The comma opens the window only for an account with gm set.
    net().gm = 0;
    press(Input::keyCode(','));
    EXPECT_FALSE(LayerManager::isPanelOpened("Panel_gm"));
    net().gm = 1;
    press(Input::keyCode(','));
    EXPECT_TRUE(LayerManager::isPanelOpened("Panel_gm"));
}

TEST_F(LayerManagerTest, KeepsClearOfTheNotch) {
    show("Hud");
    show("Question");                 // Hud: 12 moves off the right side only, a digit of 2 counts for nothing
    Vec2 hud = widgetOf("Hud").position();
    EXPECT_EQ(widgetOf("Question").position(), (Vec2{20, 30} + View::origin()));
    G_Adapt_Left = 60;
    G_Adapt_Right = 10;
    G_Adapt_Top = 34;
    // Open panels move when the event comes. Question's 1101 has a 0 in the tens, where Hud has
    // its 1, so the right margin leaves it alone: 20 + 60 = 80 across and 30 - 34 = -4 up. Hud
    // goes 10 to the left.
    net().dispatchEvent(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE);
    EXPECT_EQ(widgetOf("Hud").position(), (hud - Vec2{10, 0}));
    EXPECT_EQ(widgetOf("Question").position(), (Vec2{80, -4} + View::origin()));
    LayerManager::close("Question");
    step();
    // A panel opened after the change gets the same place, with the margins counted once.
    show("Question");
    EXPECT_EQ(widgetOf("Question").position(), (Vec2{80, -4} + View::origin()));
}

TEST_F(LayerManagerTest, KnowsWhichPhonesHaveANotch) {
    // clang-format off
    struct { const char *platform, *model, *special; int side; double left, right, top; } cases[]{
        {"windows", "iPhone11,8", "true", 0, 0, 0, 0},
        {"ios", "iPhone 11,8", "false", 1, 10, 60, 34},
        {"ios", "iPhone11,8", "false", 2, 60, 10, 34},
        {"android", "PACM00", "true", 0, 60, 60, 34},
        {"android", "another", "true", 1, 60, 60, 34},
        {"android", "another", "false", 0, 0, 0, 0},
    };
    // clang-format on
    PlatformManager::DeviceInfo before = PlatformManager::device();
    for (const auto& c : cases) {
        SCOPED_TRACE(std::string(c.platform) + " " + c.model);
        Device::setPlatform(c.platform);
        // Set to zero for each case, so that one which sets nothing cannot pass or fail by what
        // the last one left.
        G_Adapt_Left = G_Adapt_Right = G_Adapt_Top = 0;
        // A reference to the one shared record; the copy in before puts it back at the end. On ios
        // the side decides which edge gets 60 and which 10, while both android cases with a notch
        // give 60 on either side.
        PlatformManager::DeviceInfo& device = PlatformManager::device();
        device.deviceType = c.model;
        device.isSpecial = c.special;
        device.statusBarOrientation = c.side;
        LayoutManager::setLayoutParam();
        EXPECT_EQ(G_Adapt_Left, c.left);
        EXPECT_EQ(G_Adapt_Right, c.right);
        EXPECT_EQ(G_Adapt_Top, c.top);
    }
    PlatformManager::device() = before;
}

TEST_F(LayerManagerTest, FreesTheSheetsOfWindowsThatAreLongClosed) {
    // loadFrameTime has a value for as long as the panel's sheets wait to be freed.
    auto sheetsWait = [](const char* panel) { return LayerManager::getComponentByName(panel)->loadFrameTime.has_value(); };
    show("Window");
    show("Other");
    LayerManager::close("Window");
    step(31);                                      // a window is open
    EXPECT_TRUE(sheetsWait("Window"));
    // Window has been closed for over 30 seconds by now, but its sheets go only once no window is
    // open.
    LayerManager::close("Other");
    step(31);
    EXPECT_FALSE(sheetsWait("Window"));
    EXPECT_TRUE(sheetsWait("Other"));              // closed for less than half a minute at that moment
    step(30);
    EXPECT_FALSE(sheetsWait("Other"));
}

TEST_F(LayerManagerTest, FindsNodesOfOpenPanels) {
    Panel* panel = show("Window");
    Node list = panel->widget.add(Layout::parse(R"(<List w="200" h="100"><Item h="20"><Text name="txt"/></Item></List>)"), 0, "list");
    std::vector<Node> items;
    for (int i = 0; i < 3; ++i) items.push_back(list.as<ListView>().push(Node::create()).add(Node::create("inner")));
    // A path may begin with a value kept in the panel's var as well as with the name of a child.
    panel->var.set("kept", list);
    auto find = [](const Value& path) { return LayerManager::getTargetNode("Window", path); };
    EXPECT_EQ(find("kept"), list);
    EXPECT_EQ(find("btn_close"), panel->widget.child("btn_close"));
    // Items count from 1, and a string of digits will do: "3" is items[2]. Anything below 1 gives
    // the first, as 0 and -2 show. A list inside the path is resolved first, so {"list", 2} is
    // items[1].
    EXPECT_EQ(find(List{"list", "3", "inner"}), items[2]);
    EXPECT_EQ(find(List{"kept", 0, "inner"}), items[0]);
    EXPECT_EQ(find(List{"kept", -2, "inner"}), items[0]);
    EXPECT_EQ(find(List{List{"list", 2}, "inner"}), items[1]);
    EXPECT_FALSE(find(List{"list", "missing", "inner"}));
    EXPECT_FALSE(LayerManager::getTargetNode("Other", "btn_close"));
}

TEST_F(LayerManagerTest, SoundsOncePerOpening) {
    // The content does not matter here: the files must exist to be found, and the check reads
    // names from the list of started sounds.
    for (const char* sound : {"openUI.mp3", "closeUI.mp3"}) Files::write(std::string("sound/ui/") + sound, "sound");
    Files::addSearchPath(Files::writablePath(), Files::At::front);
    auto heard = [] {
        step(1.1);                                 // a sound does not start while it still sounds
        std::string names;
        for (const Audio::Started& sound : std::exchange(Audio::started(), {})) names += sound.file.substr(sound.file.rfind('/') + 1) + " ";
        return names;
    };
    // Drops what entering the game has started.
    heard();
    show("Window");
    // Already open, so this one makes no sound.
    show("Window");
    EXPECT_EQ(heard(), "openUI.mp3 ");
    LayerManager::close("Window");
    EXPECT_EQ(heard(), "closeUI.mp3 ");
    // Hud, on level 0, opens without a sound but closes with one.
    show("Hud");
    EXPECT_EQ(heard(), "");
    LayerManager::close("Hud");
    EXPECT_EQ(heard(), "closeUI.mp3 ");
    show("Window");
    heard();
    // Closing everything is silent, unlike closing a single window.
    LayerManager::closeAll();
    EXPECT_EQ(heard(), "");
}

TEST_F(LayerManagerTest, ClicksLeaveRingsAndNeverMoreThanThree) {
    Node tips = LayerManager::getLayerByName("tips_layer").layer;
    size_t before = tips.childCount();
    for (int i = 0; i < 5; ++i) {
        Input::tap({300, 300});
        // No time passes, so no ring can fade between the taps: the limit alone keeps the five
        // down to three.
        step(0);
    }
    EXPECT_EQ(tips.childCount(), before + 3);
    step(0.6);
    EXPECT_EQ(tips.childCount(), before);
}

// Tip balls, and what greets the player ----------------------------------------------------------------------------

TEST_F(LayerManagerTest, OffersWaitForWhoCanUseThem) {
    standIn({"Panel_fuli_base", "Panel_hd_sclb_base", "Panel_hangup_reward"});
    scene::root().add(LayerManager::init());
    // Level 200 and stored points are the two conditions. With both, the points window opens on
    // tab 2 and carries the other as "pre", to follow it; with neither, nothing opens, and the
    // empty name matches no panel.
    struct { int level, points; bool dead; const char* opens; int tab; bool then; } cases[]{
        {199, 0, false, "", 0, false},
        {200, 0, false, "Panel_hd_sclb_base", 0, false},
        {199, 5, false, "Panel_fuli_base", 2, false},
        {200, 5, false, "Panel_fuli_base", 2, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.level + c.points);
        net().setPlayerValue(Const::net_level, c.level);
        net().mGuajiPoint = c.points;
        LayerManager::showGuajiOrVipPanel();
        for (std::string panel : {"Panel_fuli_base", "Panel_hd_sclb_base"})
            EXPECT_EQ(LayerManager::isPanelOpened(panel), panel == c.opens) << panel;
        if (Panel* opened = LayerManager::getPanelByName("Panel_fuli_base")) {
            EXPECT_EQ(opened->var["args"]["tab"], c.tab);
            EXPECT_EQ(opened->var["args"]["pre"]["name"] == "Panel_hd_sclb_base", c.then);
        }
        // The next case must start with both windows closed.
        LayerManager::closeAll();
        step();
    }
}

TEST_F(LayerManagerTest, TipBallsAreForClosedWindows) {
    listen(EVENT_CEIL_NOTIFY);
    bool clicked = false;
    show("Window");
    // Its target is open already, so no event asks for a ball.
    LayerManager::addTipsButton("邮件", "youjianqiu.png", [&](Node) { clicked = true; }, "Window");
    EXPECT_TRUE(events.empty());
    LayerManager::addTipsButton("邮件", "youjianqiu.png", [&](Node) { clicked = true; }, "Other");
    // Stops here if the event is missing, since the next lines read events[0].
    ASSERT_EQ(events.size(), 1);
    EXPECT_EQ(events[0]["param"]["bType"], Const::CEIL_ADD);
    // Calls what the event carries, as a tap on the ball would.
    events[0]["param"]["clickCall"](Node::create());
    EXPECT_TRUE(clicked);
}
