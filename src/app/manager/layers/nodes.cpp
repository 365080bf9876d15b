// Finds nodes of open panels for guides, red dots and flying icons.
#include <algorithm>
#include <cmath>

#include "app/manager/layers/LayerManager.h"
#include "app/ui/widgets/Com_listView.h"

namespace LayerManager {

static Node fromPanel(const Panel& panel, const Value& name) {
    if (Node kept = Node(panel.var[name])) return kept;
    Node found = panel.widget.find(name.str());
    const Panel* page = panel.shownPage();
    if (found.shown() || !page) return found;
    Node inPage = page->name == name.str() ? page->widget : fromPanel(*page, name);    // before its twin on a hidden page
    return inPage ? inPage : found;
}

// The child of that name, else the item of a list for a number, else what has that name further down.
static Node inside(const Node& node, const Value& step) {
    if (Node named = node.child(step.str())) return named;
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
    for (int i = 1; i <= static_cast<int>(path.size()); ++i) {
        if (path[i].isList()) found = getTargetNode(name, path[i]);
        else found = i == 1 ? fromPanel(*panel, path[i]) : inside(found, path[i]);
        if (!found) break;
    }
    return found;
}

}  // namespace LayerManager
