/*
 * Keeps the panels of the interface on five stacked layers and takes them through opening and
 * closing. open() decides whether a panel may show, then updates the living one or lets build()
 * create it; finish() runs the panel's own hooks, at once or as the first step of an animation.
 * close() takes the panel off the list and finishClosing() tells the listeners. All of it shares
 * one State, which exists from init() to dispose(). Hooks and listeners may open or close panels
 * themselves, so later steps often look rows up again by name.
 */
#include "app/manager/LayerManager.h"

#include <algorithm>
#include <unordered_map>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/MainRole.h"
#include "app/game.h"
#include "app/manager/FunManager.h"
#include "app/manager/LayoutManager.h"
#include "app/manager/SoundManager.h"
#include "app/manager/layer_manager_parts.h"
#include "app/myutil/clicks.h"
#include "app/net/NetClient.h"
#include "app/ui/Com_top_money.h"
#include "core/format.h"
#include "core/report.h"
#include "engine/actions.h"
#include "engine/input.h"
#include "engine/layout.h"
#include "engine/scheduler.h"
#include "engine/textures.h"
#include "engine/view.h"

namespace LayerManager {

namespace {

constexpr int kBgShadeLv = 2;                      // the level whose windows share the grey backdrop
constexpr int kBgShadeOpacity = 120;
// Used as the period of the timer and as the time a panel must have been closed before its sheets
// go. Six of these gaps, 180 s, lie between purges while the player is busy.
constexpr double kReleaseGap = 30;                 // s

struct LayerKind { const char* key; const char* node; };
constexpr LayerKind kLayers[] = {                  // by level
    {"bottom_layer", "UI_BOTTOM_LAYER"}, {"board_layer", "UI_BOARD_LAYER"}, {"center_layer", "UI_CENTER_LAYER"},
    {"top_layer", "UI_TOP_LAYER"}, {"tips_layer", "UI_TIPS_LAYER"}};

struct State {
    // Filled once in init(), with no row added or removed later, so a pointer to a row stays good
    // until dispose().
    std::unordered_map<std::string, PanelRow> components;
    std::vector<std::pair<std::string, std::shared_ptr<Panel>>> panels;   // open ones, the oldest first
    Node layers[5];
    ColorLayer shade;
    std::vector<Node> clickAnim;
    EventProxy events;
    int releaseTimer = 0;
    double lastPurge = -1;                         // ms
};
// Null before init() and after dispose(); lookups by name then find nothing.
std::unique_ptr<State> state;

// Returns shared ownership, so a panel that closes itself inside a hook lives on until the caller
// has finished with it.
std::shared_ptr<Panel> panelOf(const std::string& name) {
    if (state)
        for (const auto& [open, panel] : state->panels)
            if (open == name) return panel;
    return nullptr;
}

// Only takes the panel off the list; the widget holds it too, until it goes.
void forget(const std::string& name) {
    if (state) std::erase_if(state->panels, [&](const auto& open) { return open.first == name; });
}

// By name, for steps after a hook that may have disposed of the whole state and its rows.
void setState(const std::string& name, int to) {
    if (PanelRow* row = getComponentByName(name)) row->curState = to;
}

// The row while it still belongs to this widget's opening; late steps of an earlier one find nothing.
PanelRow* rowOf(const std::string& name, Node widget) {
    PanelRow* row = getComponentByName(name);
    auto panel = panelOf(name);
    return row && panel && panel->widget == widget ? row : nullptr;
}

bool otherWindowVisible() { return hasOpenedAndVisiblePanels(kBgShadeLv); }

// The shared backdrop under the windows
void updateShade() {
    if (!state) return;
    bool on = otherWindowVisible();
    if (on && !state->shade.visible()) state->shade.setOpacity(kBgShadeOpacity);
    state->shade.setVisible(on).setTouchable(on);
}

void fillScreen(Node node) { node.setSize(View::visible()).setAnchor({0.5f, 0.5f}).setPosition(View::centre()); }

void createShade() {
    state->shade = ColorLayer::create(Color::hex(0), View::visible());
    fillScreen(state->shade);
    state->shade.setOpacity(kBgShadeOpacity).setVisible(false);
    state->shade.onClick([] {
        if (!MyUtil::checkCanClick()) return;
        closePanelsByLv(kBgShadeLv);
        // Closing runs the hooks of panels, so the state is checked again here.
        if (state) state->shade.setVisible(false).setTouchable(false);
    });
    // At z 0 it lies below the windows of its layer, which get 100 unless their row says
    // otherwise.
    state->layers[2].add(state->shade, 0, "layer_shade");
}

// A backdrop that belongs to one panel and takes every touch beside its controls
void addOwnShade(const PanelRow& row, Node widget, const Value& args) {
    Value opacity = args["bgOpacity"];
    ColorLayer shade = ColorLayer::create(Color::hex(0), View::visible());
    // The shade is a child of the panel, so the centre of the screen is converted to the panel's
    // coordinates. An opacity in the arguments goes before the one of the row.
    shade.setOpacity(opacity ? opacity.i() : row.def.bgOpacity).setAnchor({0.5f, 0.5f}).setPosition(widget.toLocal(View::centre())).setTouchable(true);
    // Only a shade of 1 closes the panel on a click; with other values it just keeps touches from
    // what lies behind.
    if (*row.def.shade == 1) shade.onClick([name = row.name] { close(name); });
    widget.add(shade, -101, "panel_shade");
}

void adaptToNotch(const PanelRow& row, Node widget) {
    // Each decimal digit stands for one edge, from the ones upward: left, right, top, bottom. 1101
    // moves the panel right by the left margin, down by the top one and up by the bottom one. A
    // digit other than 1 has no effect.
    int digits = row.def.needAdapt;
    Vec2 move;
    if (digits % 10 == 1) move.x += static_cast<float>(G_Adapt_Left);
    if (digits / 10 % 10 == 1) move.x -= static_cast<float>(G_Adapt_Right);
    if (digits / 100 % 10 == 1) move.y -= static_cast<float>(G_Adapt_Top);
    if (digits / 1000 % 10 == 1) move.y += static_cast<float>(G_Adapt_Bottom);
    widget.setPosition(widget.position() + move);
}

void openSound(const PanelRow& row) {
    // From level 2 up a missing openNoSound counts as 0 and the sound plays; below that it plays
    // only when the row states 0.
    bool sounds = row.def.layerLv >= 2 ? row.def.openNoSound.value_or(0) == 0 : row.def.openNoSound == 0;
    if (sounds) SoundManager::playPanelOpenSound(row.name);
}

// The last step of a first opening: at once, or one frame later when the panel comes in with an animation.
void finish(const std::string& name, Node widget, const Value& args) {
    PanelRow* row = rowOf(name, widget);
    // Only a panel still in Updating is finished, so when reopen() got here first, the step
    // waiting in the animation does nothing.
    if (!row || row->curState != Updating) return;
    auto panel = panelOf(name);
    guarded(name + ".onOpen", [&] { panel->onOpen(args); });
    if (!rowOf(name, widget)) return;              // it closed itself
    if (row->def.layerLv == 2 && !row->def.noTop) Com_top_money::createTo(widget);
    guarded(name + ".onUpdate", [&] { panel->onUpdate(args); });
    if (!rowOf(name, widget)) return;
    // Added after the panel's own hooks, when it is certain that the panel stays open.
    if (row->def.shade) addOwnShade(*row, widget, args);
    adaptToNotch(*row, widget);
    row->curState = Opened;
    net().dispatchEvent(EVENT_PANEL_OPENED, {{"pName", name}});
}

void animate(const PanelRow& row, Node widget, std::function<void()> firstStep) {
    Action begin = act::call(std::move(firstStep));
    if (row.def.openAnimation == "Scale") {
        double time = row.def.animateTime.value_or(0.35);
        widget.setScale(0).setOpacity(50);
        // With the default 0.35 s the panel grows to 1.06 in 0.25 s and settles at 1 in the last
        // 0.1 s. The finishing step starts along with it, not after it.
        widget.run(act::together({begin, act::fadeIn(time), act::sequence({act::scaleTo(time - 0.1, 1.06f), act::scaleTo(0.1, 1)})}));
    } else {
        double time = row.def.animateTime.value_or(0.45);
        // Starts one panel width to the right and moves back by the same width, so it ends where
        // build() placed it.
        widget.setX(widget.x() + widget.width());
        widget.run(act::together({begin, act::moveBy(time, {-widget.width(), 0})}));
    }
}

Panel* build(PanelRow& row, const Value& args) {
    const std::string name = row.name;
    openSound(row);
    // This panel is not on the list yet, so the question is about other windows: the first one
    // hides the bottom layer, and close() shows it again after the last.
    if (row.def.layerLv == 2 && !row.def.notHideMainUI && !otherWindowVisible()) setBottomVisible(false);
    row.curState = Loading;
    std::string module = WINDOWS_APP && row.def.calss_win ? *row.def.calss_win : row.module;
    std::shared_ptr<Panel> panel = Panels::create(module);
    if (!panel) {
        reportError("panel " + name + " has no module " + module);
        row.curState = Init;
        return nullptr;
    }
    for (const std::string& sheet : row.def.plist) Textures::addSheet(sheet + ".plist", sheet + ".pvr.ccz");
    if (row.curState != Loading) return panel.get();
    row.curState = Creating;
    panel->name = name;
    panel->var.set("name", name);
    // Listed before init() runs, so that lookups by name find the panel from inside its own
    // init(), though still without a widget.
    state->panels.emplace_back(name, panel);
    Node widget = guarded(name + ".init", [&] { return panel->init(args); });
    panel->widget = widget;
    // init() may have failed or disposed of the manager. In the second case "row" points to
    // nothing, so the clean-up goes by name.
    if (!widget || !state) {
        forget(name);
        setState(name, Init);
        return nullptr;
    }
    widget.attach<std::shared_ptr<Panel>>(panel);  // it lives as long as its widget
    if (Node button = widget.child("btn_close")) {
        button.onClick([name] { close(name); });
        panel->var.set("btn_close", button);
    }
    PanelAlign align = row.def.align.value_or(PanelAlign());
    Value wanted = args["align"];
    // The place comes from the row unless the arguments bring an "align". That one replaces it
    // entirely: a missing x or y means the centre of the screen, a missing anchor the middle of
    // the panel.
    Vec2 place = align.position();
    if (wanted) {
        if (wanted["anchor"]) align.anchor = {static_cast<float>(wanted["anchor"]["x"].num()), static_cast<float>(wanted["anchor"]["y"].num())};
        else align.anchor = {0.5f, 0.5f};
        place = {wanted["x"] ? static_cast<float>(wanted["x"].num()) : View::centre().x, wanted["y"] ? static_cast<float>(wanted["y"].num()) : View::centre().y};
    }
    widget.setName(name).setAnchor(align.anchor).setPosition(place).setVisible(true);
    if (row.def.layerLv == 2) updateShade();
    int level = std::clamp(row.def.layerLv, 0, 4);
    // By default panels on the bottom and tips layers get z 1, those between 100.
    state->layers[level].add(widget, row.def.zorder.value_or(level == 0 || level == 4 ? 1 : 100));
    row.curState = Updating;
    if (row.def.openAnimation == "Scale" || row.def.openAnimation == "RightIn") animate(row, widget, [=] { finish(name, widget, args); });
    else finish(name, widget, args);
    return panel.get();
}

void reopen(const std::string& name, const std::shared_ptr<Panel>& panel, PanelRow& row, const Value& args) {
    // Runs the finishing step now, so that onOpen has come before the onUpdate below. The
    // animation's own call later finds the state changed and returns.
    if (row.curState == Updating) finish(name, panel->widget, args);       // opened again before its animation began
    guarded(name + ".onUpdate", [&] { panel->onUpdate(args); });
    panel->widget.setVisible(true);
    if (row.def.layerLv == 2) updateShade();
    net().dispatchEvent(EVENT_PANEL_OPENED, {{"pName", name}});
}

// Frees the sheets of panels that were closed a while ago, when nobody would notice a hitch.
void releaseSheets() {
    if (!state || !MainRole::hasAvatar()) return;
    double now = game::getTime();
    // Levels 2 and 3 hold the windows; while one is visible nothing is freed.
    bool quiet = !hasOpenedAndVisiblePanels(2) && !hasOpenedAndVisiblePanels(3);
    auto purge = [&] { Textures::purgeUnused(), state->lastPurge = now; };
    if (MainRole::getState() != Const::STATE_IDLE) {
        // A busy player gets only the purge of unused textures, the first time at once and then at
        // most every 180 s; sheets are left alone.
        if (quiet && (state->lastPurge < 0 || now - state->lastPurge >= 6 * kReleaseGap * 1000)) purge();
        return;
    }
    if (!quiet) return;
    bool released = false;
    for (auto& [name, row] : state->components) {
        // loadFrameTime is set when a panel closes. One closed at 100000 ms qualifies from 130000
        // ms on, provided it has not been opened again.
        bool idle = row.def.layerLv >= 2 && (row.curState == Init || row.curState == Cleaned) && row.loadFrameTime && now - *row.loadFrameTime >= kReleaseGap * 1000;
        if (!idle || row.def.plist.empty()) continue;
        // A sheet that an open panel also lists must stay, and then all sheets of this row wait
        // for a later round.
        bool shared = std::any_of(state->panels.begin(), state->panels.end(), [&](const auto& open) {
            PanelRow* other = getComponentByName(open.first);
            return other && std::any_of(other->def.plist.begin(), other->def.plist.end(), [&](const std::string& sheet) {
                return std::find(row.def.plist.begin(), row.def.plist.end(), sheet) != row.def.plist.end();
            });
        });
        if (shared) continue;
        for (const std::string& sheet : row.def.plist) Textures::removeSheet(sheet + ".plist");
        // Without a time the row is passed over until its panel has been opened and closed again.
        row.loadFrameTime.reset();
        released = true;
    }
    // Purging comes after the sheets are removed, and once for all rows.
    if (released) purge();
}

void finishClosing(const std::string& name, int level) {
    if (level == 2 || level == 3) net().dispatchEvent(EVENT_NEXT_GUIDE);
    net().dispatchEvent(EVENT_PANEL_CLOSED, {{"pName", name}});
    // Looked up only after the events, since a listener may have disposed of the rows.
    PanelRow* row = getComponentByName(name);
    if (!row) return;
    row->loadFrameTime = game::getTime();
    if (row->curState != Closed) return;           // a listener opened it again
    releaseSheets();
    row->curState = Cleaned;
}

void addClickAnim(Vec2 point) {
    if (!state) return;
    // Rings that have removed themselves leave empty nodes here; they must go first, or they would
    // count towards the limit of three.
    std::erase_if(state->clickAnim, [](Node node) { return !node; });
    if (state->clickAnim.size() >= 3) state->clickAnim.front().remove(), state->clickAnim.erase(state->clickAnim.begin());
    std::vector<std::string> frames;
    for (int i = 1; i <= 11; ++i) frames.push_back(formatText("click_%02d.png", {i}));
    Image ring = Image::create(frames[0]);
    ring.setAdditive(true).setPosition(point);
    ring.run(act::forever(act::animate(frames, 0.05)));
    // The animation repeats for ever, so this removal is what ends the ring.
    ring.after(0.5, [ring] { ring.remove(); });
    state->layers[4].add(ring, 1000);
    state->clickAnim.push_back(ring);
}

void listen() {
    Input::listen(state->layers[4], {.began = [](const Touch&) { return true; },
                                     .moved = {},
                                     .ended = [](const Touch& touch) {
                                         addClickAnim(touch.point);
                                         net().dispatchEvent(EVENT_GUIDE_CLICKED);
                                     },
                                     .cancelled = {}});
    // Closes the panels opened with autoClose. Automatic walking spares those whose row has
    // notAutoClose; entering a map closes these too.
    auto closeAutomatic = [](bool evenProtected) {
        // Names are collected first because close() erases from the list being walked.
        std::vector<std::string> names;
        for (const auto& [name, panel] : state->panels)
            if (PanelRow* row = getComponentByName(name); row && row->autoClose && (evenProtected || !row->def.notAutoClose)) names.push_back(name);
        for (const std::string& name : names) close(name);
    };
    // The event itself becomes the panel's arguments, so its sender can add fields such as
    // "align".
    state->events.addEventListener(EVENT_OPEN_PANEL, [](const Value& event) { open(event["str"].str(), event); })
        .addEventListener(EVENT_CLOSE_PANEL, [](const Value& event) { close(event["str"].str()); })
        .addEventListener(EVENT_CALL_PANEL_FUNC, [](const Value& event) { event["func"](event["params"]); })
        .addEventListener(EVENT_GUAJI_XUNLU, [=](const Value& event) { if (event["params"]["mType"] == "autoMove") closeAutomatic(false); })
        .addEventListener(EVENT_MAP_ENTER, [=](const Value&) { closeAutomatic(true); })
        .addEventListener(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE, [](const Value&) { parts::refreshAdaptPanel(); })
        .addEventListener(EVENT_KEYBOARD_DOWN, [](const Value& event) { parts::onKeyboard(event["key"].i()); });
}

}  // namespace

Node init() {
    // A second init() closes the old panels and stops the old timer and listeners before the state
    // is replaced.
    dispose();
    state = std::make_unique<State>();
    for (PanelRow& row : Panels::build()) state->components.emplace(row.name, std::move(row));
    Node root = Node::create("UI_LAYER");
    for (int level = 0; level < 5; ++level) {
        state->layers[level] = Node::create(kLayers[level].node);
        root.add(state->layers[level], level);
    }
    fillScreen(state->layers[2]);
    // fillScreen() centres a node; the layer keeps the size but goes back to the origin, so that
    // its children are placed in screen coordinates.
    state->layers[2].setAnchor({0, 0}).setPosition(0, 0);
    createShade();
    listen();
    parts::showHud();
    state->releaseTimer = Scheduler::every(kReleaseGap, [](double) { releaseSheets(); });
    if (MainRole::isDead()) open("Panel_relive");
    return root;
}

void dispose() {
    if (!state) return;
    // Must come while the state still exists, since close() needs the rows and the list.
    closeAll(true);
    Panels::forgetModules();
    state->events.removeAllEventListeners();
    Scheduler::cancel(state->releaseTimer);
    state.reset();
}

Panel* open(const std::string& name, const Value& args, bool autoClose, bool skipSystemCheck) {
    if (game::isForbiddenRecharge() && name == "Panel_hd_sclb_base") return nullptr;
    PanelRow* row = getComponentByName(name);
    if (!row || (WINDOWS_APP && row->def.calss_win == "") || (row->def.mFlag == 1 && row->curState == ToOpen)) return nullptr;
    if (row->def.kuafuNotOpen && net().isKuaFu()) {
        net().showError("e_34004");
        return nullptr;
    }
    row->autoClose = autoClose;
    // Refused only if both say no: canOpenPanel() can let a panel through that checkIsOpen()
    // turned down.
    if (!skipSystemCheck && !FunManager::checkIsOpen(name, args) && !FunManager::canOpenPanel(name)) return nullptr;
    // A panel on its way out cannot be opened again until its removal has finished.
    if (row->curState == ToClose || row->curState == Closing) return nullptr;
    auto panel = panelOf(name);
    // Relies on the states from Opening to Opened standing next to each other in their
    // enumeration.
    if (row->curState >= Opening && row->curState <= Opened) {
        if (game::getTime() - row->openStartTime > 3 && !(panel && panel->widget)) forget(name), row->curState = Init;
    } else {
        row->openStartTime = game::getTime();
        row->curState = ToOpen;
    }
    // An entry without a widget is a leftover and is built anew, except in Creating: there init()
    // is still running and must not be started a second time.
    if (panel && !panel->widget && row->curState != Creating) forget(name), panel.reset();
    if (panel && panel->widget) {
        reopen(name, panel, *row, args);
        return panel.get();
    }
    // A panel still listed here is in the middle of its init(); the caller gets it as it is.
    return panel ? panel.get() : build(*row, args);
}

void close(const std::string& name, bool noSound, bool byDispose) {
    PanelRow* row = getComponentByName(name);
    if (!row || row->curState == Closing || row->curState == ToClose) return;      // a second close changes nothing
    auto panel = panelOf(name);
    // Nothing to take down: the row just returns to Init, so that the panel can be opened afresh.
    if (!panel || !panel->widget) {
        forget(name);
        row->curState = Init;
        return;
    }
    if (row->curState == Cleaned) return;
    Node widget = panel->widget;
    // Before any hook runs and before updateShade(), so the closing panel no longer counts as an
    // open window.
    forget(name);
    row->curState = Closing;
    widget.stopAllActions();                       // a finishing step that still waits must not follow
    if (!noSound && row->def.openNoSound != 1) SoundManager::playPanelCloseSound(name);
    widget.setVisible(false);
    updateShade();
    guarded(name + ".preClose", [&] { panel->preClose(); });
    int level = row->def.layerLv;
    // Off the scene the removal is not put off either. "panel" keeps the object alive for onClose
    // after its widget has gone.
    if (row->def.closeNoDelay || !widget.onScene()) {
        widget.remove();
        setState(name, Closed);
        guarded(name + ".onClose", [&] { panel->onClose(byDispose); });
        finishClosing(name, level);
    } else {
        guarded(name + ".onClose", [&] { panel->onClose(byDispose); });
        // onClose has run by now while the widget still existed. The state stays Closing until
        // this step, and open() refuses the name for as long.
        widget.after(0, [=] {
            widget.remove();
            setState(name, Closed);
            finishClosing(name, level);
        });
    }
    // Only the last visible window brings the bottom layer back; during dispose() it is left as it
    // is.
    if (!byDispose && level == 2 && !otherWindowVisible()) setBottomVisible(true);
}

void closePanelsByLv(int level) {
    if (!state) return;
    // A copy, because each close() erases from the original list.
    auto panels = state->panels;
    for (const auto& [name, panel] : panels)
        if (getPanelLv(name) == level) close(name);
}

void closeAll(bool byDispose) {
    if (!state) return;
    auto panels = state->panels;
    for (const auto& [name, panel] : panels) close(name, true, byDispose);
    // A hook may have opened something during the loop; it is dropped from the list here.
    if (state) state->panels.clear();
}

// Null for an unknown name or without a state. The pointer must not be kept beyond dispose().
PanelRow* getComponentByName(const std::string& name) {
    if (!state) return nullptr;
    auto found = state->components.find(name);
    return found == state->components.end() ? nullptr : &found->second;
}

int getPanelState(const std::string& name) {
    PanelRow* row = getComponentByName(name);
    return row ? row->curState : Init;
}

Panel* getPanelByName(const std::string& name) { return panelOf(name).get(); }
Value callPanel(const std::string& name, Key function, const Value& args) {
    auto panel = panelOf(name);
    return panel ? panel->var[function](args) : Value();
}

// A hidden panel counts as open; one whose init() has not returned yet does not.
bool isPanelOpened(const std::string& name) {
    auto panel = panelOf(name);
    return panel && panel->widget;
}

size_t openCount() { return state ? state->panels.size() : 0; }

// Asks for the widget's own visible flag, so a window hidden through setPanelVisible() does not
// count.
bool hasOpenedAndVisiblePanels(int level) {
    return state && std::any_of(state->panels.begin(), state->panels.end(), [&](const auto& open) {
        return getPanelLv(open.first) == level && open.second->widget.visible();
    });
}

void setPanelVisible(const std::string& name, bool visible) { if (auto panel = panelOf(name)) panel->widget.setVisible(visible); }
bool isPanelVisible(const std::string& name) { auto panel = panelOf(name); return panel && panel->widget.visible(); }

int getPanelLv(const std::string& name) {
    PanelRow* row = getComponentByName(name);
    return row ? row->def.layerLv : -1;
}

Panel* getMiniCenter() { return getPanelByName("minicenter"); }
Panel* getMiniSkill() { return getPanelByName("miniskill"); }

BaseLayer getLayerByName(std::string_view key) {
    for (int level = 0; state && level < 5; ++level)
        if (kLayers[level].key == key) return {state->layers[level], level};
    return {};
}

void addToLayer(Node node, std::string_view key, Value z) {
    // An unknown key adds the node nowhere; without a z the node keeps the one it has.
    if (Node layer = getLayerByName(key).layer) layer.add(node, z ? z.i() : node.z());
}

void setTopLayerVisible(bool visible) { getLayerByName("top_layer").layer.setVisible(visible); }
void setBottomVisible(bool visible) { getLayerByName("bottom_layer").layer.setVisible(visible); }
bool isBottomVisible() { return getLayerByName("bottom_layer").layer.visible(); }

Node LoadWidget(std::string_view path) { return Layout::load(path); }

namespace parts {

void refreshAdaptPanel() {
    if (!state) return;
    fillScreen(state->shade);
    for (const auto& [name, panel] : state->panels) {
        PanelRow* row = getComponentByName(name);
        if (!row || !panel->widget) continue;
        // Starts again from the row's place, because adaptToNotch() adds to the current position
        // and would otherwise shift the panel further with every turn of the device.
        panel->widget.setPosition(row->def.align.value_or(PanelAlign()).position());
        adaptToNotch(*row, panel->widget);
    }
    // Sent last, so that listeners find the panels already in their new places.
    net().dispatchEvent(EVENT_WINDOW_RESIZED);
}

}  // namespace parts

}  // namespace LayerManager
