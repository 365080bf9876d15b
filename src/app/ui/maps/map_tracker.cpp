#include "app/ui/maps/map_tracker.h"

#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/labels.h"
#include "app/net/NetClient.h"
#include "engine/layout.h"

namespace {

constexpr char kTaskTracker[] = "minitask";

Node bandOfTab[2];                                 // the one that the HUD told last to show or hide

}  // namespace

void MapTracker::setUp(Node layout, Tab tab) {
    widget = layout;
    band = widget.get("lay_band");
    tab_ = tab;
    var.set("showBand", [this] { showBand(true); });
    var.set("hideBand", [this] { showBand(false); });
}

// The tab ----------------------------------------------------------------------------------------------------------

void MapTracker::takeTab() const {
    auto tell = [panel = name](const Value& shown) { LayerManager::callPanel(panel, shown ? Key("showBand") : Key("hideBand")); };
    LayerManager::callPanel(kTaskTracker, tab_ == Tab::Fight ? Key("hideTaskGroup") : Key("hideTeamGroup"), tell);
}

void MapTracker::showBand(bool shown) const {
    Node& holder = bandOfTab[static_cast<int>(tab_)];
    holder.setVisible(false);                      // a tracker that loses its tab to another is not told
    holder = band;
    band.setVisible(shown);
}

void MapTracker::onClose(bool byDispose) {
    Node& holder = bandOfTab[static_cast<int>(tab_)];
    if (holder && holder != band) return;
    holder = {};
    if (!byDispose) LayerManager::callPanel(kTaskTracker, tab_ == Tab::Fight ? Key("showTaskGroup") : Key("showTeamGroup"));
}

// What the band holds ----------------------------------------------------------------------------------------------

void MapTracker::setTitle(const Value& title) const { band.get<Text>("txt_title").set(title); }

// Only arranging the whole layout changes the band's height. The root and what is pinned to it must stay as they are.
void MapTracker::fitBand() const {
    Size size = widget.size();
    std::vector<std::pair<Node, Vec2>> places;
    for (Node part : widget.children()) places.emplace_back(part, part.position());
    Layout::arrange(widget);
    widget.setSize(size);
    for (const auto& [part, place] : places) part.setPosition(place);
    band.setAnchor({0, 1}).setPosition(0, widget.height());
}

void MapTracker::bindHelp(std::string_view entry) const { MyUtil::bindHelp(band.get("btn_help").setVisible(true), entry); }

void MapTracker::leaveMap() { net().leaveMap(net().mCurMapId); }

void MapTracker::bindLeave(const Value& question) const {
    widget.get("btn_tuichu").onClick([this, question] {
        if (question) PromptManager::showPrompt(question, whileOpen([] { leaveMap(); }));
        else leaveMap();
    });
}

void MapTracker::countDown(double seconds, MyUtil::SecondsFormat format, AtZero atZero) {
    auto end = whileOpen([this, atZero] {
        if (atZero == AtZero::Leave) leaveMap();
        if (atZero == AtZero::Close) close();
    });
    hasClock_ = true;
    widget.stopTimer(ending_);
    bool counts = bool(MyUtil::showCountDown(widget.get("txt_left_time"), std::max(0.0, seconds), std::move(format), end));
    if (!counts) ending_ = widget.after(0, end);
}

void MapTracker::pin(Node part, const PanelAlign& place) {
    part.fields().set("overlay", true);            // it stands outside the tracker, as a window of its own
    auto move = [root = widget, part, place](const Value&) { part.setAnchor(place.anchor).setPosition(root.toLocal(place.position())); };
    for (Key event : {Key(EVENT_PANEL_OPENED), Key(EVENT_WINDOW_RESIZED)}) on(event, move);
}
