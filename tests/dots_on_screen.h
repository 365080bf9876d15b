/*
 * Walks the visible nodes below UI_LAYER and gathers where red dots show, so a test can compare
 * them as a set.
 */
#pragma once
#include <set>
#include <string>

#include "engine/node.h"

inline void collectDots(const Node& node, const std::string& way, std::set<std::string>& found) {
    static const std::set<std::string> dots{"__RedPoint__", "img_red", "redImg"};
    if (!node.visible()) return;
    // The way ends at the dot's parent, as in "dot on /UI_LAYER/btn"; two dots of one parent make
    // one entry.
    if (dots.contains(node.name())) found.insert("dot on " + way);
    for (const Node& child : node.children()) collectDots(child, way + "/" + node.name(), found);
}

// Each with its way through the nodes.
inline std::set<std::string> dotsOnScreen() {
    std::set<std::string> found;
    collectDots(scene::root().child("UI_LAYER"), "", found);
    return found;
}
