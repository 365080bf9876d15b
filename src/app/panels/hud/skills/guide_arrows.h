// The guide's arrows that the skill area takes back.
#pragma once
#include <string>
#include <vector>

#include "app/manager/layers/LayerManager.h"

inline void removeGuideArrow(const std::string& id) { LayerManager::callPanel("Panel_guide", "removeArrowById", id); }

// The guide hangs them on the root of a layer, as "arrow_" and their id.
inline std::vector<std::string> guideArrowsOn(Node root) {
    constexpr std::string_view kMark = "arrow_";
    std::vector<std::string> ids;
    for (Node child : root.children()) {
        std::string name = child.name();
        if (name.find(kMark) == std::string::npos) continue;
        size_t from = name.find('_') + 1;
        ids.push_back(name.substr(from, name.find('_', from) - from));
    }
    return ids;
}
