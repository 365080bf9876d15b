// What every window, HUD part and page is: a class of its own in a file of its own, registered where it is written.
//
//     class Panel_pet_huanchong : public Panel { Node init(const Value& args) override { ... } };
//     PANEL(Panel_pet_huanchong, .plist = "ui/ui_pet", .layerLv = 2);
//
// LayerManager opens panels by name and keeps one object for each opening. The object lives until the end of the
// frame in which its widget goes.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/net/dispatcher.h"
#include "engine/widgets.h"

class Panel {
public:
    virtual ~Panel() = default;

    virtual Node init(const Value& args) = 0;      // builds the panel and answers its root; nothing: the open fails
    virtual void onOpen(const Value& /*args*/) {}
    virtual void onUpdate(const Value& /*args*/) {}             // after onOpen, and at every further open
    virtual void preClose() {}
    virtual void onClose(bool /*byDispose*/) {}    // by disposal: logout, so nothing else is opened from here

    Node getWidget() const { return widget; }
    Node widget;
    Value var = Record{};                          // what others find by name: nodes for guides and red dots

    std::string name;                              // the one it was opened by
    std::string host;                              // of a page: the window in which it stands (ui/tab_host.h)

protected:
    // Listens until the widget goes; the widget must be there already.
    void on(Key event, Dispatcher::Listener listener);
    void close() const;                            // a page closes its window

    // Wraps what can come after the panel has gone: replies, downloads, global timers.
    template <class F> auto whileOpen(F f) const {
        return [alive = std::weak_ptr<const bool>(alive_), root = widget, f = std::move(f)](auto&&... args) mutable requires std::invocable<F&, decltype(args)...> {
            if (!alive.expired() && root) f(std::forward<decltype(args)>(args)...);
        };
    }

private:
    std::shared_ptr<const bool> alive_ = std::make_shared<const bool>(true);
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
    PanelSheets(const char* one) { if (*one) push_back(one); }
    PanelSheets(std::initializer_list<std::string> several) : std::vector<std::string>(several) {}
};

// How a panel is shown. Fields that are left out take these values.
struct PanelDef {
    std::optional<std::string> calss_win;          // the module in PC client mode; "": none there
    PanelSheets plist;                             // sprite sheets that load before it, paths without ending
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

    // What pictures and the tour (tests/tour) need to show it at its best. Pages take these three too.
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

using Maker = std::function<std::shared_ptr<Panel>()>;
std::shared_ptr<Panel> create(const std::string& module);      // null for an unknown module
bool known(const std::string& module);
// A page inside another panel, as tall and wide as it is, in the middle of its place. It lives as long as its widget. Null
// when there is no such page.
Panel* embed(const std::string& module, Node place, const Value& args = {}, const std::string& host = "");
std::vector<PanelRow> rows();                      // as registered, of panels whose module is there
std::vector<PanelRow> modules();                   // of windows and pages, each under its own name
void change(std::function<void(PanelRow&)> edit);  // an edition's or PC mode's changes, made whenever the rows are built
std::vector<PanelRow> build();

struct Module { Module(const char* name, Maker maker, PanelDef samples = {}); };
struct Row { Row(const char* name, const char* module, PanelDef def); };

// Puts back what UntilLogout values changed.
void forgetModules();
struct Reset { explicit Reset(std::function<void()> reset); };

}  // namespace Panels

// A panel's value that outlives its closing but not the login.
template <class T> class UntilLogout {
public:
    explicit UntilLogout(T start = {}) : value_(start), reset_([this, start] { value_ = start; }) {}
    UntilLogout& operator=(T value) { value_ = std::move(value); return *this; }
    operator const T&() const { return value_; }
    T* operator->() { return &value_; }
    T& operator*() { return value_; }

private:
    T value_;
    Panels::Reset reset_;
};

// A page that its host shows by itself.
#define PAGE(Class, ...) \
    static const Panels::Module module_##Class(#Class, [] { return std::make_shared<Class>(); }, PanelDef{__VA_ARGS__})
// A panel that is opened under another name than its class, as HUD parts are.
#define PANEL_AS(panelName, Class, ...)                                                                                \
    PAGE(Class);                                                                                                       \
    static const Panels::Row panelRow_##Class(panelName, #Class, PanelDef{__VA_ARGS__})
#define PANEL(Class, ...) PANEL_AS(#Class, Class, __VA_ARGS__)
