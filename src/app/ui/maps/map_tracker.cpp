/*
 * Shows a map's band in a tab of the HUD and hands the tab on when the tracker closes. setUp()
 * must run first, as the other methods use the widget, band and tab it sets. showBand() records
 * who holds a tab, and onClose() removes that record and passes the tab to the tracker before it
 * or back to the HUD. Countdowns and questions run their ends through whileOpen().
 */
#include "app/ui/maps/map_tracker.h"

#include <algorithm>

#include "app/const/GlobalDef.h"
#include "app/control/MapControl.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/labels.h"
#include "app/net/NetClient.h"
#include "engine/layout.h"

namespace {

// The band tells which tracker an entry belongs to; the panel's name serves to lend it the tab
// again.
struct Borrower {
    std::string panel;
    Node band;
};
std::vector<Borrower> borrowers[2];                // of each tab, in the order in which they took it: the last one has it

}  // namespace

// Layer, order, place and adapting are set over whatever the definition held; only a sampleMap
// that was given is kept.
PanelDef MapTracker::row(PanelDef def) {
    def.layerLv = 0;
    def.zorder = 10;
    def.align = kPlace;
    def.needAdapt = 1;
    if (def.sampleMap.empty() && !def.maps.empty()) def.sampleMap = def.maps.front();
    return def;
}

void MapTracker::setUp(Node layout, Tab tab) {
    widget = layout;
    band = widget.get("lay_band");
    tab_ = tab;
    var.set("showBand", [this] { showBand(true); });
    var.set("hideBand", [this] { showBand(false); });
}

// The tab ----------------------------------------------------------------------------------------------------------

void MapTracker::takeTab() const { MapControl::lendTab(name, tab_ == Tab::Fight ? Key("hideTaskGroup") : Key("hideTeamGroup")); }

void MapTracker::showBand(bool shown) const {
    // With A and then B in the list, a call from A hides B's band and leaves B, A, so A now holds
    // the tab.
    std::vector<Borrower>& all = borrowers[static_cast<int>(tab_)];
    if (all.empty() || all.back().band != band) {
        if (!all.empty()) all.back().band.setVisible(false);   // a tracker that loses its tab to another is not told
        // Taking out the old entry first keeps each band in the list once at most.
        std::erase_if(all, [this](const Borrower& other) { return other.band == band; });
        all.push_back({name, band});
    }
    band.setVisible(shown);
}

void MapTracker::onClose(bool byDispose) {
    std::vector<Borrower>& all = borrowers[static_cast<int>(tab_)];
    // Must be worked out before the erase below, which removes the entry it looks at. An empty
    // list, or a last entry whose band is gone, also counts as having had the tab, since no other
    // tracker holds it then.
    const bool hadTab = all.empty() || all.back().band == band || !all.back().band;
    std::erase_if(all, [this](const Borrower& other) { return other.band == band || !other.band; });
    // On disposal only the list is tidied, and neither the HUD nor another tracker is called.
    if (byDispose) return;
    PromptManager::withdrawPrompt(leaveQuestion_);
    // If A closes while B holds the tab, nothing on screen has to change. If B closes, the tab
    // goes to A, or to the HUD's own group when no entry is left.
    if (!hadTab) return;
    const bool isFight = tab_ == Tab::Fight;
    if (all.empty()) LayerManager::callPanel("minitask", isFight ? Key("showTaskGroup") : Key("showTeamGroup"));
    else MapControl::lendTab(all.back().panel, isFight ? Key("hideTaskGroup") : Key("hideTeamGroup"));
}

// What the band holds ----------------------------------------------------------------------------------------------

void MapTracker::setTitle(const Value& title) const { band.get<Text>("txt_title").set(title); }

// Only arranging the whole layout changes the band's height. The root and what is pinned to it must stay as they are.
void MapTracker::fitBand() const {
    // Size and places are noted before arranging and put back after it, so that only the band
    // keeps its new height.
    Size size = widget.size();
    std::vector<std::pair<Node, Vec2>> places;
    for (Node part : widget.children()) places.emplace_back(part, part.position());
    Layout::arrange(widget);
    widget.setSize(size);
    for (const auto& [part, place] : places) part.setPosition(place);
    // Anchored by its top left corner at the widget's top edge, the band grows downwards.
    band.setAnchor({0, 1}).setPosition(0, widget.height());
}

void MapTracker::bindHelp(std::string_view entry) const { MyUtil::bindHelp(band.get("btn_help").setVisible(true), entry); }

void MapTracker::leaveMap() { net().leaveMap(net().mCurMapId); }

void MapTracker::closeAndLeave() {
    close();
    leaveMap();
}

void MapTracker::bindLeave(const Value& question) {
    widget.get("btn_tuichu").onClick([this, question] {
        if (question) askToLeave(question);
        else leaveMap();
    });
}

void MapTracker::askToLeave(const Value& question, const std::function<void()>& leave) {
    // Kept so that onClose() can withdraw the question if it is still open.
    leaveQuestion_ = question;
    PromptManager::showPrompt(question, whileOpen(leave));
}

void MapTracker::countDown(double seconds, MyUtil::SecondsFormat format, AtZero atZero) {
    auto end = whileOpen([this, atZero] {
        if (atZero == AtZero::Leave) leaveMap();
        if (atZero == AtZero::Close) close();
    });
    hasClock_ = true;
    // Stops the timer an earlier call may have set below; otherwise its end would still run during
    // the new count.
    widget.stopTimer(ending_);
    bool counts = bool(MyUtil::showCountDown(widget.get("txt_left_time"), std::max(0.0, seconds), std::move(format), end));
    // When no count starts, a timer without delay runs the end instead, so Leave and Close still
    // happen.
    if (!counts) ending_ = widget.after(0, end);
}

void MapTracker::pin(Node part, const PanelAlign& place) {
    part.fields().set("overlay", true);            // it stands outside the tracker, as a window of its own
    // The place belongs to the screen and the part to the root, so it is converted anew on opening
    // and after each resize. Root, part and place are held by value, as the handler runs after
    // pin() has returned.
    auto move = [root = widget, part, place](const Value&) { part.setAnchor(place.anchor).setPosition(root.toLocal(place.position())); };
    on({EVENT_PANEL_OPENED, EVENT_WINDOW_RESIZED}, move);
}

void MapTracker::pinAboveHud(Node part) {
    pin(part, {.anchor = {0.5f, 0}, .screen = {0.5f, 0}, .offset = {0, WINDOWS_APP ? 244.0f : 210.0f}});
}
