// What the player has chosen on a page or window. Its next self, built anew after a lost line, begins with the same: the next tap on
// "raise" must not pay for another thing than the one before.
//
// Tabs and lists are followed by themselves. A page that keeps a choice of its own tells it and takes it back:
//
//     var.set("chosen", [this](const Value& place) {
//         if (place) choose(place.i());
//         return chosen_;
//     });
#pragma once
#include <vector>

#include "app/ui/panel.h"

class Choices {
public:
    explicit Choices(const Panel& panel);
    void repeatOn(const Panel* panel) const;       // null: it was not opened again

private:
    using Path = std::vector<size_t>;              // a child's position, then that of its child ...
    struct Row {
        Path list;
        int selected = 0, of = 0;
    };
    void collect(const Node& node, const Path& path);

    Value own_;
    std::vector<Path> tabs_;
    std::vector<Row> rows_;
};
