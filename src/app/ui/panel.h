// What every window, HUD part and page is: a class of its own in a file of its own, registered where it is written.
//
//     class Panel_pet_huanchong : public Panel { Node init(const Value& args) override { ... } };
//     PANEL(Panel_pet_huanchong, .plist = "ui/ui_pet", .layerLv = 2);
//
// LayerManager opens panels by name and keeps one object for each opening. The object lives until the end of the
// frame in which its widget goes.
//
// WHAT COSTS OR CLAIMS SOMETHING is sent with ask(). Until the answer has come, or the line counts as lost, a further ask() of the
// panel does nothing, so a second tap never pays twice. Opening it anew or choosing its tab again frees it, too.
//
//     ask(C_1176_NULL, {}, [this] { updateUI(); });          // net() has a handler that stores the answer: only draw
//     ask(C_3383_IntIdMsg, {{"intValue", beast_}}, {
//         .store = [](const Value& answer, const Value& sent) { net().setSkillLevel(sent["intValue"], answer["intValue"]); },
//         .draw = [this] { updateUI(); }});
//     Value subject() const override { return beast_; }      // where the panel shows one of several things
//
// Every step may be left out, and may take fewer parameters. A step may ask again: the query after a claim, the next automatic
// step. A request whose id has no S_ entry expects an answer only with a step, be it {.store = [] {}}; else it holds half a second.
// For a mere query: net().sendPacketCallBack(id, body, whileShown([this](const Value& body, int result) { ... })).
//
// Who has missed an answer would offer again what is paid. So a window or page that the player can close does so by itself when
// its answer was lost with the line, or came only after it was closed and opened again. A page behind another tab is built anew
// when that is chosen.
#pragma once
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/net/dispatcher.h"
#include "core/callback.h"
#include "engine/widgets.h"

struct ServerAnswer;

using AskStep = Callback<void(const Value& answer, const Value& sent)>;
struct AskSteps {                                  // in this order
    // On result 0, also when the panel has closed (its object is kept for that); go by "sent", not by what is selected by now.
    // Without this step the answer goes where it goes after sendPbMsg: to its handler, else as the event of its id.
    AskStep store = {};
    AskStep draw = {};                             // then, while the panel still shows the tab and the subject() that it asked for
    Callback<void(int result)> refused = {};       // on another result, likewise: puts a tick back. The player was told why
    // A draw with an animation: after "draw" the request stays under way until the panel calls endAsking(), which hands out the
    // prize that was held back. Where it is not drawn, or the panel is left before, that happens by itself.
    bool holds = false;
};

// What a page is told by the window in which it stands, before each init, onOpen and onUpdate.
struct HostTab {
    int index = 0;                                 // from 1
    std::string id;                                // stays when the tabs move
    Value wish;                                    // what the window's opener wants of the page; nothing after a tap on the tab
};

class Panel : public std::enable_shared_from_this<Panel> {
public:
    Panel();
    virtual ~Panel();

    virtual Node init(const Value& args) = 0;      // builds the panel and answers its root; nothing: the open fails
    virtual void onOpen(const Value& /*args*/) {}
    virtual void onUpdate(const Value& /*args*/) {}             // after onOpen, and at every further open
    virtual void preClose() {}
    virtual void onClose(bool /*byDispose*/) {}    // by disposal: logout, so nothing else is opened from here

    Node getWidget() const { return widget; }
    Node widget;
    Value var = Record{};                          // what others find by name: nodes for guides and red dots

    std::string name;                              // the one it was opened by
    std::string host;                              // of a page: the window in which it stands (ui/hosts/page_host.h)
    HostTab hostTab;
    virtual Panel* shownPage() const { return nullptr; }       // of a host

    bool ask(int id, const Value& body, AskSteps steps = {});  // false: another one is under way, nothing was sent
    bool ask(int id, const Value& body, AskStep draw) { return ask(id, body, AskSteps{.draw = std::move(draw)}); }
    bool isAsking() const;
    void endAsking();
    virtual Value subject() const { return {}; }   // the pet, grade or inner tab that it shows now; a List for several

    // For LayerManager and the hosts: it is shown anew, and it is hidden or closed.
    void markShown();
    void markLeft(bool byDispose);
    void followDays();                             // as PanelDef::daily says
    bool isOutdated() const { return isOutdated_; }            // a hidden page, which is to be built anew

protected:
    // Listens until the widget goes; the widget must be there already. A listener may do without the event's fields.
    void on(Key event, Dispatcher::Listener listener);
    void on(Key event, std::function<void()> listener);
    template <class Listener> void on(std::initializer_list<Key> events, const Listener& listener) {
        for (const Key& event : events) on(event, listener);
    }
    void onWhileShown(Key event, Dispatcher::Listener listener);       // once, in init; deaf while another tab hides the page
    void onWhileShown(Key event, std::function<void()> listener);
    void close() const;                            // a page closes its window

    // Said in init by a page whose steps or listeners draw it also behind another tab: it isn't built anew after an answer that came
    // there, and keeps what was chosen on it.
    void drawWhileHidden() { drawsHidden_ = true; }

    // Wraps what can come after the panel has gone: replies, downloads, global timers.
    template <class F> auto whileOpen(F f) const {
        return [alive = std::weak_ptr<const bool>(alive_), root = widget, f = std::move(f)](auto&&... args) mutable
            requires std::invocable<F&, decltype(args)...>
        {
            if (!alive.expired() && root) f(std::forward<decltype(args)>(args)...);
        };
    }
    // The same for an answer that fits only the tab and the subject() that are shown now.
    template <class F> auto whileShown(F f) const {
        return whileOpen([this, sight = sightNow(), f = std::move(f)](auto&&... args) mutable
                             requires std::invocable<F&, decltype(args)...>
        {
            if (stillShows(sight)) f(std::forward<decltype(args)>(args)...);
        });
    }

private:
    Value sightNow() const { return List{hostTab.id, subject()}; }
    bool stillShows(const Value& sight) const { return !isLeft_ && widget && sight.same(sightNow()); }
    void takeAnswer(const ServerAnswer& answer, const AskSteps& steps, const Value& sent, const Value& sight, int number);
    void closeOutdated() const;

    struct UnderWay {
        int number;                                // of the request
        int connectionsEnded;                      // when it was sent
        double freeAt;                             // ms; without an answer
        bool answerDue, holds, answered = false;
    };
    std::optional<UnderWay> underWay_;
    int askCount_ = 0;
    bool isLeft_ = false, isOutdated_ = false, drawsHidden_ = false;
    bool hasDrawn_ = false;                        // prizes, which net() holds back
    std::shared_ptr<const bool> alive_;
    EventProxy events_;
    Node listening_;
};

// A place on the screen that follows its size: a point of the widget on a point of the visible area (0-1), moved by an offset.
struct PanelAlign {
    Vec2 anchor{0.5f, 0.5f}, screen{0.5f, 0.5f}, offset;
    Vec2 position() const;
};

struct PanelSheets : std::vector<std::string> {
    PanelSheets() = default;
    PanelSheets(const char* one) {
        if (*one) push_back(one);
    }
    PanelSheets(std::initializer_list<std::string> several) : std::vector<std::string>(several) {}
};

// How a panel is shown. Fields that are left out take these values.
struct PanelDef {
    std::optional<std::string> calss_win;          // the module in PC client mode; "": none there
    PanelSheets plist;                             // sprite sheets that load before it, paths without ending
    std::vector<std::string> maps;                 // on which it shows, for a tracker (ui/maps/map_tracker.h)
    int layerLv = 2;                               // 0 HUD, 1 between HUD and windows, 2 windows, 3 over the windows, 4 tips
    std::optional<int> zorder;                     // 1 on levels 0 and 4, 100 on the others
    std::optional<PanelAlign> align;               // the centre of the screen
    int needAdapt = 0;                             // notch offsets: 1 left, 10 right, 100 top, 1000 bottom
    std::optional<int> shade;                      // a backdrop of its own; touching it: 0 nothing, 1 closes the panel
    int bgOpacity = 80;
    bool kuafuNotOpen = false;                     // not on cross-server maps
    std::string openAnimation;                     // "Scale" or "RightIn"
    std::optional<double> animateTime;
    std::optional<int> openNoSound;
    bool notHideMainUI = false, noTop = false, closeNoDelay = false, notAutoClose = false, esc = false, notEsc = false;
    int mFlag = 0;                                 // 1: an open call is refused while another one runs

    // Pages take these, too.
    bool daily = false;                            // when a day begins while it is shown, onOpen() comes again, without arguments
    // What pictures and the tour (tests/tour) need to show it at its best.
    std::function<Value()> sample;                 // its arguments
    std::string sampleMap;                         // the map to go to first, as for a tracker
    std::string sampleCommand;                     // "gmtrial;3": a rule of res/practice that sends what it waits for
};

// A panel's row and its state while the game runs.
struct PanelRow {
    std::string name, module;
    PanelDef def;

    int curState = 0;
    bool autoClose = false;
    double openStartTime = 0;                      // ms
    std::optional<Vec2> opening;                   // where it will stand, while the last step of its opening waits
    Node closing;                                  // the widget that was closed last
    std::optional<double> loadFrameTime;           // when it last finished closing, until its sheets are released
};

namespace Panels {

using Maker = std::unique_ptr<Panel> (*)();
std::shared_ptr<Panel> create(const std::string& module);      // null for an unknown module
bool known(const std::string& module);
// A page inside another panel, as tall and wide as it is, in the middle of its place. It lives as long as its widget. Null
// when there is no such page.
Panel* embed(const std::string& module, Node place, const Value& args = {}, const std::string& host = "", const HostTab& tab = {});
std::vector<PanelRow> rows();                      // as registered, of panels whose module is there
std::vector<PanelRow> modules();                   // of windows and pages, each under its own name
void change(std::function<void(PanelRow&)> edit);  // an edition's or PC mode's changes, made whenever the rows are built
std::vector<PanelRow> build();

std::string systemOf(const std::string& module);   // the folder of src/app/panels in which it is written
struct Module { Module(const char* name, Maker maker, PanelDef def = {}, const char* file = __builtin_FILE()); };
struct Row { Row(const char* name, const char* module, PanelDef def); };

// Puts back what UntilLogout values changed.
void forgetModules();
struct Reset { explicit Reset(std::function<void()> reset); };

}  // namespace Panels

// A panel's value that outlives its closing but not the login.
template <class T> class UntilLogout {
public:
    explicit UntilLogout(T start = {}) : value_(start), reset_([this, start] { value_ = start; }) {}
    UntilLogout& operator=(T value) {
        value_ = std::move(value);
        return *this;
    }
    operator const T&() const { return value_; }
    T* operator->() { return &value_; }
    T& operator*() { return value_; }

private:
    T value_;
    Panels::Reset reset_;
};

// A page that its host shows by itself.
#define PAGE(Class, ...) \
    static const Panels::Module module_##Class(#Class, [] { return std::unique_ptr<Panel>(new Class); }, PanelDef{__VA_ARGS__})
// A panel that is opened under another name than its class, as HUD parts are.
#define PANEL_AS(panelName, Class, ...) \
    PAGE(Class);                        \
    static const Panels::Row panelRow_##Class(panelName, #Class, PanelDef{__VA_ARGS__})
#define PANEL(Class, ...) PANEL_AS(#Class, Class, __VA_ARGS__)
