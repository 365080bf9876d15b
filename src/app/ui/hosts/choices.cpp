/*
 * Records the chosen tabs and list rows of a page as paths of child positions, and sets them again
 * on a newly built page of the same structure. Tabs go first, as a tab may decide what the lists
 * hold.
 */
#include "app/ui/hosts/choices.h"

#include "app/ui/widgets/Com_listView.h"

static constexpr Key kIsChosenTab = "isChosenTab";         // of a Com_tab's buttons

static Com_listView listIn(const Node& node) {
    return scene::isKind(node, ListView::kKind) ? Com_listView(node.id()) : Com_listView();
}

static Node nodeAt(Node node, const std::vector<size_t>& path) {
    for (size_t position : path) {
        const std::vector<Node> children = node.children();
        node = position < children.size() ? children[position] : Node();
    }
    return node;
}

Choices::Choices(const Panel& panel) : own_(panel.var["chosen"](Value())) { collect(panel.widget, {}); }

// Not on the pages of a window: they have choices of their own.
void Choices::collect(const Node& node, const Path& path) {
    if (node.fields()[kIsChosenTab]) tabs_.push_back(path);
    if (const Com_listView list = listIn(node); list.getSelected() > 0) rows_.push_back({path, list.getSelected(), list.getItemNums()});
    size_t position = 0;
    for (const Node& child : node.children()) {
        // Skipped pages count too, since nodeAt() numbers the children with them.
        Path next = path;
        next.push_back(position++);
        if (!child.part<std::shared_ptr<Panel>>()) collect(child, next);
    }
}

void Choices::repeatOn(const Panel* panel) const {
    if (!panel || !panel->widget) return;
    const Node root = panel->widget;
    for (const Path& path : tabs_)
        if (const Node tab = nodeAt(root, path); tab.visible() && tab.fields()[kIsChosenTab] == false) tab.click();

    constexpr int kDeepest = 3;                    // a list may fill another one
    // Each pass can set lists that the one before has filled; those already right are left alone.
    // A list must have its former length: row 3 of 5 is chosen again only if there are 5 rows now.
    for (int depth = 0; depth < kDeepest; ++depth)
        for (const Row& row : rows_)
            if (const Com_listView list = listIn(nodeAt(root, row.list));
                list.getItemNums() == row.of && list.getSelected() > 0 && list.getSelected() != row.selected)
                list.setSelected(row.selected);
    if (own_) panel->var["chosen"](own_);
}
