// A window of the game hall: its tabs are a fixed list of rows, each asked for by its "type".
#pragma once
#include "app/ui/hosts/list_tab_host.h"

inline std::vector<ListTab> hallTabs(const Value& rows, const std::string& titlePicture) {
    std::vector<ListTab> tabs;
    for (const Value& row : rows.items()) tabs.push_back({row["panel"].str(), row["title"].str(), row["type"], row, titlePicture});
    return tabs;
}
