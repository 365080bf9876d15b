// Finds panels, layers and nodes by name, also for guides, red dots and flying icons.
#include <algorithm>
#include <cmath>

#include "app/manager/layers/LayerManager.h"
#include "app/manager/layers/state.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/Com_listView.h"
#include "engine/layout.h"

namespace LayerManager {

using namespace parts;

// Looks things up in the state that the scene's panels share. Without a state the searches answer
// empty or false; isInside reads it unchecked, so its callers check first. getPanelByName looks
// among the open panels and then down their shown pages. getTargetNode starts from such a panel
// and walks a path: fromPanel takes the first step and inside the later ones.
bool parts::isInside(const Panel& panel) {
    return !panel.host.empty() && std::ranges::find(state->baseLayers, panel.widget.parent()) == std::end(state->baseLayers);
}

// Knows the entries of panel_list, not the pages within them. The shared pointer keeps the panel
// alive for the caller, even if it is closed meanwhile.
std::shared_ptr<Panel> parts::panelOf(const std::string& name) {
    if (state)
        for (const auto& [open, panel] : state->panel_list)
            if (open == name) return panel;
    return nullptr;
}

PanelRow* getComponentByName(const std::string& name) {
    if (!state) return nullptr;
    auto found = state->components.find(name);
    return found == state->components.end() ? nullptr : &found->second;
}

int getPanelState(const std::string& name) {
    PanelRow* row = getComponentByName(name);
    return row ? row->curState : Init;
}

Panel* getPanelByName(const std::string& name) {
    if (!state) return nullptr;
    if (auto panel = panelOf(name)) return panel.get();
    // A page counts only while it is shown, at whatever depth. The oldest panel is searched first,
    // so of two shown pages with one name the one in the older panel wins.
    for (const auto& [open, panel] : state->panel_list)
        for (Panel* page = panel->shownPage(); page; page = page->shownPage())
            if (page->name == name) return page;
    return nullptr;
}

Value callPanel(const std::string& name, Key function, const Value& args) {
    Panel* panel = getPanelByName(name);
    // shared_from_this holds the panel until the call returns, so a function that closes its own
    // panel does not destroy it while it runs.
    return panel ? panel->shared_from_this()->var[function](args) : Value();
}

bool isPanelOpened(const std::string& name) { return getPanelByName(name) != nullptr; }

bool hasOpenedAndVisiblePanels(int level) {
    return state && std::any_of(state->panel_list.begin(), state->panel_list.end(), [&](const auto& open) {
        // A page inside its host is left out: it stands in the host's widget, not on a layer.
        return getPanelLv(open.first) == level && open.second->widget.visible() && !isInside(*open.second);
    });
}

// Reaches panels of panel_list only, while isPanelVisible finds shown pages too.
void setPanelVisible(const std::string& name, bool visible) {
    if (auto panel = panelOf(name)) panel->widget.setVisible(visible);
}
bool isPanelVisible(const std::string& name) {
    Panel* panel = getPanelByName(name);
    return panel && panel->widget.visible();
}

// -1 equals no Level, so an unknown panel is on none.
int getPanelLv(const std::string& name) {
    PanelRow* row = getComponentByName(name);
    return row ? row->def.layerLv : -1;
}

Panel* getMiniCenter() { return getPanelByName("minicenter"); }
Panel* getMiniSkill() { return getPanelByName("miniskill"); }

BaseLayer getLayerByName(std::string_view key) {
    // A level is the index in kLayers and in baseLayers alike, so both must keep the same order.
    for (int level = 0; state && level < kLevels; ++level)
        if (kLayers[level].key == key) return {state->baseLayers[level], level};
    return {};
}

void addToLayer(Node node, std::string_view key, Value z) {
    if (Node layer = getLayerByName(key).layer) layer.add(node, z ? z.i() : node.z());
}

void setTopLayerVisible(bool visible) { getLayerByName("top_layer").layer.setVisible(visible); }
void setBottomVisible(bool visible) { getLayerByName("bottom_layer").layer.setVisible(visible); }
bool isBottomVisible() { return getLayerByName("bottom_layer").layer.visible(); }

Node LoadWidget(std::string_view path) {
    Node widget = Layout::load(path);
    if (!widget) net().showErrTxt("界面文件缺失或损坏，暂时无法打开");
    return widget;
}

// Nodes ----------------------------------------------------------------------------------------------------------------

static Node fromPanel(const Panel& panel, const Value& name) {
    // A node that the panel keeps in var under that name goes before one in its widget.
    if (Node kept = Node(panel.var[name])) return kept;
    Node found = panel.widget.find(name.str());
    const Panel* page = panel.shownPage();
    if (found.shown() || !page) return found;
    Node inPage = page->name == name.str() ? page->widget : fromPanel(*page, name);    // before its twin on a hidden page
    // A hidden node is the last resort, for when the shown pages have none of that name.
    return inPage ? inPage : found;
}

// The child of that name, else the item of a list for a number, else what has that name further down.
static Node inside(const Node& node, const Value& step) {
    if (Node named = node.child(step.str())) return named;
    // Items count from 1, so 0 and negative steps mean the first. Text that reads as a number
    // counts too: "3" is the third item, unless a child has that very name.
    int number = std::max(1, step.i());
    bool counts = step.isNumber() || !std::isnan(numberOf(step.str(), NAN));
    if (counts && scene::isKind(node, "ListView")) {
        Com_listView list(node.id());
        return list.getItemNums() ? list.getItemAtIndex(number) : list.item(number);
    }
    if (counts && scene::isKind(node, "PageView")) return PageView(node.id()).page(number);
    return node.find(step.str());
}

Node getTargetNode(const std::string& name, const Value& path) {
    Panel* panel = getPanelByName(name);
    if (!panel || !panel->widget) return {};
    if (path.isText()) return fromPanel(*panel, path);
    Node found;
    // {"list", 3, "btn"} takes "list" from the panel, then its third item if it is a ListView,
    // then "btn" in that item. A list as a step begins at the panel again and replaces what was
    // found so far. The first step that finds nothing ends the walk with an empty node.
    for (int i = 1; i <= static_cast<int>(path.size()); ++i) {
        if (path[i].isList()) found = getTargetNode(name, path[i]);
        else found = i == 1 ? fromPanel(*panel, path[i]) : inside(found, path[i]);
        if (!found) break;
    }
    return found;
}

}  // namespace LayerManager
