// The server's level, which decides how strong a map's bosses are, and the link that says so.
#pragma once
#include "app/ui/window.h"

inline void showServerLevel(Text level, Node link, std::string_view entry) {
    level.set(net().getPlayerValue(Const::attr_svr_lv));
    link.onClick([desc = LangConst["svr_lv_desc"][entry]] { LayerManager::open("Panel_sys_desc", {{"desc", desc}}); });
}
