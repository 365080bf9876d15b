#include "app/manager/layers/LayerManager.h"

#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/editions.h"
#include "app/manager/SoundManager.h"
#include "app/manager/layers/state.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/clicks.h"
#include "app/net/NetClient.h"
#include "app/net/once.h"
#include "app/server_days.h"
#include "app/ui/widgets/Com_top_money.h"
#include "core/clock.h"
#include "core/report.h"
#include "engine/input.h"
#include "engine/inspect.h"
#include "engine/scheduler.h"
#include "engine/textures.h"
#include "engine/view.h"

namespace LayerManager {

using namespace parts;

std::unique_ptr<State> parts::state;

namespace {

constexpr int BgShadeLv = kWindowLevel;            // the level whose windows share the grey backdrop
constexpr int BgShadeOpacity = 120;

void forget(const std::string& name) {
    if (state) std::erase_if(state->panel_list, [&](const auto& open) { return open.first == name; });
}

// The row while it still belongs to this widget's opening; late steps of an earlier one find nothing.
PanelRow* rowOf(const std::string& name, Node widget) {
    PanelRow* row = getComponentByName(name);
    auto panel = panelOf(name);
    return row && panel && panel->widget == widget ? row : nullptr;
}

// What shows beside the windows --------------------------------------------------------------------------------------

bool otherWindowVisible() { return hasOpenedAndVisiblePanels(BgShadeLv); }

// The HUD goes with the first window that shows, and comes back with the last.
void hideMainUI() {
    if (!otherWindowVisible()) setBottomVisible(false);
}

void showMainUI() {
    if (!otherWindowVisible()) setBottomVisible(true);
}

// The shared backdrop under the windows
void handleLayerShade() {
    if (!state) return;
    const bool on = otherWindowVisible();
    if (on && !state->shade.visible()) state->shade.setOpacity(BgShadeOpacity);
    state->shade.setVisible(on).setTouchable(on);
}

void createBgShade() {
    state->shade = ColorLayer::create(Color::hex(0), View::visible());
    fillScreen(state->shade);
    state->shade.setOpacity(BgShadeOpacity).setVisible(false);
    state->shade.onClick([] {
        if (!MyUtil::checkCanClick()) return;
        closePanelsByLv(BgShadeLv);
        handleLayerShade();                        // it stays for a window that one of them went back to
    });
    state->baseLayers[kWindowLevel].add(state->shade, 0, "layer_shade");
}

// Opening ------------------------------------------------------------------------------------------------------------

// How a panel is opened as a page.
struct Hosting {
    Node place;
    std::string host;
    HostTab tab;
};

// Not a part of the HUD nor a notice
bool isWindow(const PanelRow& row) { return row.def.layerLv == kWindowLevel || row.def.layerLv == kOverWindowsLevel || row.def.shade; }

// The HUD's parts are silent unless they say otherwise.
void openSound(const PanelRow& row) {
    constexpr int kSounds = 0, kSilent = 1;
    const int usual = row.def.layerLv >= kWindowLevel ? kSounds : kSilent;
    if (row.def.openNoSound.value_or(usual) == kSounds) SoundManager::playPanelOpenSound(row.name);
}

// The last step of a first opening: at once, or one frame later when the panel comes in with an animation.
void updateFunc(const std::string& name, Node widget, const Value& args) {
    PanelRow* row = rowOf(name, widget);
    if (!row || !row->opening) return;
    Vec2 place = *std::exchange(row->opening, std::nullopt);
    auto panel = panelOf(name);
    // False when the panel has closed itself there, opened itself again or ended the game.
    auto goesOnAfter = [&](const char* step, void (Panel::*function)(const Value&)) {
        guarded(name + step, [&] { (panel.get()->*function)(args); });
        row = rowOf(name, widget);
        return row != nullptr;
    };
    if (!goesOnAfter(".onOpen", &Panel::onOpen)) return;
    if (row->def.layerLv == kWindowLevel && !row->def.noTop && !isInside(*panel)) Com_top_money::createTo(widget);
    if (!goesOnAfter(".onUpdate", &Panel::onUpdate)) return;
    if (!isInside(*panel)) {
        Vec2 notch = notchOffset(*row);
        if (row->def.shade) addOwnShade(*row, widget, place + notch, args);
        widget.setPosition(widget.position() + notch);
    }
    row->curState = Opened;
    net().dispatchEvent(EVENT_PANEL_OPENED, {{"pName", name}});
}

// Its panel or the scene took the widget away, without close().
void handleRemoved(const std::string& name, Node widget) {
    PanelRow* row = getComponentByName(name);
    if (row && row->curState == Closing && row->closing == widget) row->curState = Init;
    if (!rowOf(name, widget)) return;
    forget(name);
    row->curState = Init;
    if (row->def.layerLv != kWindowLevel) return;
    handleLayerShade();
    showMainUI();
}

// From now on the panel counts as open.
void adopt(const PanelRow& row, const std::shared_ptr<Panel>& panel, Node widget) {
    const std::string& name = row.name;
    panel->widget = widget;
    if (row.def.daily) panel->followDays();
    state->panel_list.emplace_back(name, panel);
    widget.attach<std::shared_ptr<Panel>>(panel);  // it lives as long as its widget
    widget.onRemoved([name, widget] { handleRemoved(name, widget); });
    if (Node button = widget.child("btn_close")) {
        button.onClick([name] { close(name); });
        panel->var.set("btn_close", button);
    }
}

void showAsPage(PanelRow& row, Node widget, Node inside, const Value& args) {
    const std::string name = row.name;             // the panel's own functions may end the game, and the row with it
    inside.add(widget, 0, name).setAnchor({0.5f, 0.5f}).setPosition(inside.width() / 2, inside.height() / 2);
    row.opening = widget.position();
    updateFunc(name, widget, args);
}

void showOnLayer(PanelRow& row, Node widget, const Value& args) {
    constexpr int kLowZ = 1, kUsualZ = 100;
    const int level = row.def.layerLv;
    place(row, widget, args["align"]);
    if (level == kWindowLevel) handleLayerShade();
    const bool low = level == kHudLevel || level == kTipsLevel;
    state->baseLayers[level].add(widget, row.def.zorder.value_or(low ? kLowZ : kUsualZ));
    row.opening = widget.position();
    if (isWindow(row)) cameUnderTheFinger();

    auto finish = [name = row.name, widget, args] { updateFunc(name, widget, args); };
    if (row.def.openAnimation == "Scale" || row.def.openAnimation == "RightIn") animate(row, widget, finish);
    else finish();
}

Panel* createPanel(PanelRow* row, const Value& args, const Hosting& hosting) {
    const std::string name = row->name;
    std::string module = WINDOWS_APP && row->def.calss_win ? *row->def.calss_win : row->module;
    std::shared_ptr<Panel> panel = Panels::create(module);
    if (!panel) {
        reportError("panel " + name + " has no module " + module);
        row->curState = Init;
        return nullptr;
    }
    const Node inside = hosting.place;
    if (!inside) openSound(*row);
    if (row->def.layerLv == kWindowLevel && !inside && !row->def.notHideMainUI) hideMainUI();
    row->curState = Loading;
    for (const std::string& sheet : row->def.plist) Textures::addSheet(sheet + ".plist", sheet + ".pvr.ccz");
    row->curState = Creating;
    panel->name = name;
    panel->host = hosting.host;
    panel->hostTab = hosting.tab;
    panel->var.set("name", name);
    Node widget = guarded(name + ".init", [&] { return panel->init(args); });
    row = getComponentByName(name);                // the panel may have ended the game
    if (!widget || !row) {
        widget.remove();
        panel->widget.remove();
        if (!row) return nullptr;
        row->curState = Init;
        if (row->def.layerLv == kWindowLevel) showMainUI();
        state->failed = panel;
        return panel.get();
    }
    adopt(*row, panel, widget);
    row->curState = Updating;
    if (inside) showAsPage(*row, widget, inside, args);
    else showOnLayer(*row, widget, args);
    return panel.get();
}

void reopen(const std::string& name, const std::shared_ptr<Panel>& panel, const Value& args) {
    updateFunc(name, panel->widget, args);         // when it is opened again before its animation began
    guarded(name + ".onUpdate", [&] { panel->onUpdate(args); });
    PanelRow* row = rowOf(name, panel->widget);
    if (!row) return;                              // it closed itself
    panel->widget.setVisible(true);
    if (row->def.layerLv == kWindowLevel) handleLayerShade();
    net().dispatchEvent(EVENT_PANEL_OPENED, {{"pName", name}});
}

Panel* openFor(const Hosting& hosting, const std::string& name, const Value& args, bool autoClose, bool skipSystemCheck) {
    if (game::isForbiddenRecharge() && name == "Panel_hd_sclb_base") return nullptr;
    PanelRow* row = getComponentByName(name);
    if (!row && state && onUnknownPanel) onUnknownPanel(name);
    if (!row) return nullptr;
    const bool phoneOnly = row->def.calss_win == "";
    if ((WINDOWS_APP && phoneOnly) || (row->def.mFlag == 1 && row->curState == ToOpen)) return nullptr;
    if (row->def.kuafuNotOpen && net().isKuaFu()) {
        net().showError("e_34004");
        return nullptr;
    }
    row->autoClose = autoClose;
    if (!skipSystemCheck && !FunManager::canOpenPanel(name) && !FunManager::checkIsOpen(name, args)) return nullptr;     // it tells why
    if (row->curState == Creating || row->curState == Closing) return nullptr;
    if (auto panel = panelOf(name)) {
        if (!hosting.host.empty()) {
            panel->hostTab = hosting.tab;
            panel->markShown();
        }
        reopen(name, panel, args);
        return panel.get();
    }
    row->openStartTime = game::getTime();
    row->curState = ToOpen;
    return createPanel(row, args, hosting);
}

// Closing ------------------------------------------------------------------------------------------------------------

// The row while this widget is the one that it closes; after a new login it may already stand for another opening.
PanelRow* closingRow(const std::string& name, Node widget) {
    PanelRow* row = getComponentByName(name);
    return row && row->closing == widget ? row : nullptr;
}

void takeAway(const std::string& name, Node widget) {
    widget.remove();
    if (PanelRow* row = closingRow(name, widget)) row->curState = Closed;
}

void finishClosing(const std::string& name, Node widget, int level) {
    if (level == kWindowLevel || level == kOverWindowsLevel) net().dispatchEvent(EVENT_NEXT_GUIDE);
    net().dispatchEvent(EVENT_PANEL_CLOSED, {{"pName", name}});
    PanelRow* row = closingRow(name, widget);
    if (!row) return;
    row->loadFrameTime = game::getTime();
    if (row->curState != Closed) return;           // a listener opened it again
    autoReleaseUnusedFrames();
    row->curState = Cleaned;
}

// Closes the panels that were opened with "autoClose".
void closeAutomatic(bool evenProtected) {
    std::vector<std::string> names;
    for (const auto& [name, panel] : state->panel_list)
        if (PanelRow* row = getComponentByName(name); row && row->autoClose && (evenProtected || !row->def.notAutoClose))
            names.push_back(name);
    for (const std::string& name : names) close(name);
}

// What it hears ------------------------------------------------------------------------------------------------------

void tapEnded(const Touch& touch) {
    addClickAnim(touch.point);
    net().dispatchEvent(EVENT_GUIDE_CLICKED);
}

constexpr double kDoubleTap = 350;                 // ms

// As far as the next tap strays.
Rect around(Vec2 tap) {
    constexpr float kStrays = 40;
    return {tap.x - kStrays, tap.y - kStrays, 2 * kStrays, 2 * kStrays};
}

// Also those under a picture of them.
std::string wordsOn(const Node& node) {
    std::string words = scene::isKind(node, "Text") ? node.as<Text>().text() : "";
    for (const Node& child : node.children()) words += wordsOn(child);
    return words;
}

// Without its numbers: raising something many times stays quick.
std::string captionAt(Vec2 point) {
    const Node button = Inspect::touched(scene::root(), point);
    std::string caption = scene::isKind(button, "Button") ? wordsOn(button) : "";
    std::erase_if(caption, [](unsigned char each) { return std::isdigit(each); });
    return caption;
}

// The button under the last tap may come to mean something else, such as to raise what that tap has unlocked.
void watchPressed() {
    Pressed& last = state->pressed;
    const bool wasTap = Input::lastTap().time >= last.time;
    const bool hasAnswer = Clock::now() - last.time > longestWait(true);       // or will get none
    if (!wasTap || hasAnswer || last.caption.empty()) return;
    const std::string caption = captionAt(last.point);
    if (caption.empty() || caption == last.caption) return;
    last.caption = caption;
    last.restsUntil = Clock::now() + kDoubleTap;
}

// Until the player has paused since then.
bool hasTurned(const Touch& touch) {
    watchPressed();
    Pressed& last = state->pressed;
    if (touch.time < last.restsUntil && around(last.point).contains(touch.point)) {
        last.restsUntil = touch.time + kDoubleTap;
        return true;
    }
    last = {touch.point, touch.time, 0, captionAt(touch.point)};
    return false;
}

bool isSecondHalf(const Touch& touch) {
    return hasTurned(touch) || (Clock::now() < state->restsUntil && state->resting.contains(touch.point));
}

void listen() {
    Input::listen(state->baseLayers[kTipsLevel], {.began = [](const Touch&) { return true; }, .ended = tapEnded});
    EventProxy& events = state->events;
    events.addEventListener(EVENT_OPEN_PANEL, [](const Value& event) { open(event["str"].str(), event); });
    events.addEventListener(EVENT_CLOSE_PANEL, [](const Value& event) { close(event["str"].str()); });
    events.addEventListener(EVENT_CALL_PANEL_FUNC, [](const Value& event) { event["func"](event["params"]); });
    events.addEventListener(EVENT_GUAJI_XUNLU, [](const Value& event) {
        if (event["params"]["mType"] == "autoMove") closeAutomatic(false);
    });
    events.addEventListener(EVENT_MAP_ENTER, [](const Value&) { closeAutomatic(true); });
    events.addEventListener(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE, [](const Value&) { refreshAdaptPanel(); });
    events.addEventListener(EVENT_KEYBOARD_DOWN, onKeyboard);
}

}  // namespace

Node init() {
    dispose();
    state = std::make_unique<State>();
    for (PanelRow& row : Panels::build()) state->components.emplace(row.name, std::move(row));
    Node root = Node::create("UI_LAYER");
    for (int level = 0; level < kLevels; ++level) {
        state->baseLayers[level] = Node::create(kLayers[level].node);
        root.add(state->baseLayers[level], level);
    }
    fillScreen(state->baseLayers[kWindowLevel]);
    state->baseLayers[kWindowLevel].setAnchor({0, 0}).setPosition(0, 0);
    createBgShade();
    state->doubleTaps = root.add(Node::create("double_taps"), kLevels);
    state->doubleTaps.every(0, [](double) { watchPressed(); });
    Input::listen(state->doubleTaps, {.began = isSecondHalf, .swallow = true});
    listen();
    showBottomUI();
    state->releaseFramesTimer = Scheduler::every(ReleaseGap, [](double) { autoReleaseUnusedFrames(); });
    if (MainRole::isDead()) open("Panel_relive");
    return root;
}

void dispose() {
    if (!state) return;
    closeAll(true);
    Panels::forgetModules();
    state->events.removeAllEventListeners();
    Scheduler::cancel(state->releaseFramesTimer);
    state->doubleTaps.remove();                    // its scene may stay for another frame
    state.reset();
}

Panel* open(const std::string& name, const Value& args, bool autoClose, bool skipSystemCheck) {
    return openFor({}, name, args, autoClose, skipSystemCheck);
}

Panel* openPage(const std::string& name, const Value& args, Node place, const std::string& host, const HostTab& tab) {
    if (auto elsewhere = panelOf(name); elsewhere && elsewhere->host != host) {
        elsewhere->host = host;                    // as a page it goes at once
        close(name, true);
    }
    return openFor({place, host, tab}, name, args, false, false) ? panelOf(name).get() : nullptr;
}

void close(const std::string& name, bool noSound, bool byDispose) {
    PanelRow* row = getComponentByName(name);
    if (!row || row->curState == Closing) return;  // a second close changes nothing
    auto panel = panelOf(name);
    if (!panel) {
        row->curState = Init;
        return;
    }
    const Node widget = panel->widget;
    const int level = row->def.layerLv;
    const bool atOnce = row->def.closeNoDelay;
    const bool isPage = !panel->host.empty();      // it can't wait: its window may go first, or choose it again
    const bool inside = isInside(*panel);
    if (!noSound && !inside && row->def.openNoSound != 1) SoundManager::playPanelCloseSound(name);
    forget(name);
    row->curState = Closing;
    row->closing = widget;
    row->opening.reset();                          // a finishing step that still waits must not follow
    widget.setVisible(false);
    if (isWindow(*row) && !byDispose && otherWindowVisible()) cameUnderTheFinger();    // the one behind it
    handleLayerShade();
    panel->markLeft(byDispose);
    guarded(name + ".preClose", [&] { panel->preClose(); });
    if (atOnce) takeAway(name, widget);
    guarded(name + ".onClose", [&] { panel->onClose(byDispose); });
    auto finish = [=] {
        if (!atOnce) takeAway(name, widget);
        finishClosing(name, widget, level);
    };
    if (atOnce || isPage || !widget.onScene()) finish();       // beside the scene time stands still
    else widget.after(0, finish);
    if (byDispose || level != kWindowLevel) return;
    handleLayerShade();                            // its onClose may have shown the window below again
    showMainUI();
}

void cameUnderTheFinger() {
    constexpr double kToNotice = 2500;             // ms
    const Touch& tap = Input::lastTap();
    const double now = Clock::now();
    if (!state || now < tap.time || now - tap.time >= kToNotice) return;
    state->resting = around(tap.point);
    state->restsUntil = now + kDoubleTap;
}

void closePanelsByLv(int level) {
    if (!state) return;
    auto panels = state->panel_list;
    for (const auto& [name, panel] : panels)
        if (getPanelLv(name) == level) close(name);
}

void closeAll(bool byDispose) {
    if (!state) return;
    auto panels = state->panel_list;
    for (const auto& [name, panel] : panels) close(name, true, byDispose);
}

}  // namespace LayerManager
