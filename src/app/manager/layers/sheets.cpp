// Frees the sheets of panels that were closed a while ago, when nobody would notice a hitch.
#include <algorithm>

#include "app/const/Const.h"
#include "app/control/MainRole.h"
#include "app/game.h"
#include "app/manager/layers/state.h"
#include "engine/textures.h"

namespace LayerManager::parts {

void autoReleaseUnusedFrames() {
    if (!state || !MainRole::hasAvatar()) return;
    double now = game::getTime();
    bool quiet = !hasOpenedAndVisiblePanels(2) && !hasOpenedAndVisiblePanels(3);
    auto purge = [&] {
        Textures::purgeUnused();
        state->lastReleaseTime = now;
    };
    if (MainRole::getState() != Const::STATE_IDLE) {
        if (quiet && (state->lastReleaseTime < 0 || now - state->lastReleaseTime >= 6 * ReleaseGap * 1000)) purge();
        return;
    }
    if (!quiet) return;
    bool released = false;
    for (auto& [name, row] : state->components) {
        bool idle = row.def.layerLv >= 2 && (row.curState == Init || row.curState == Cleaned) && row.loadFrameTime &&
                    now - *row.loadFrameTime >= ReleaseGap * 1000;
        if (!idle || row.def.plist.empty()) continue;
        bool shared = std::any_of(state->panel_list.begin(), state->panel_list.end(), [&](const auto& open) {
            PanelRow* other = getComponentByName(open.first);
            return other && std::any_of(other->def.plist.begin(), other->def.plist.end(), [&](const std::string& sheet) {
                return std::find(row.def.plist.begin(), row.def.plist.end(), sheet) != row.def.plist.end();
            });
        });
        if (shared) continue;
        for (const std::string& sheet : row.def.plist) Textures::removeSheet(sheet + ".plist");
        row.loadFrameTime.reset();
        released = true;
    }
    if (released) purge();
}

}  // namespace LayerManager::parts
