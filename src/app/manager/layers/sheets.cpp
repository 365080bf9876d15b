// Frees the sheets of panels that were closed a while ago, when nobody would notice a hitch.
#include <algorithm>

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/layers/state.h"
#include "app/server_days.h"
#include "engine/textures.h"

namespace LayerManager::parts {

// Decides at each call of autoReleaseUnusedFrames whether to free memory now. While the player
// idles, it removes the sheets of windows closed long enough, and purges textures only if there
// were any. Otherwise it leaves the sheets alone and purges at long intervals. A visible window
// puts off both.
static constexpr double kGapMs = ReleaseGap * 1000;
// 6 * 30 000 = 180 000 ms, or three minutes.
static constexpr double kGapInPlayMs = 6 * kGapMs;  // while the player moves or fights

static bool wasClosedLongAgo(const PanelRow& row, double now) {
    const bool closed = row.curState == Init || row.curState == Cleaned;
    return row.def.layerLv >= kWindowLevel && closed && row.loadFrameTime && now - *row.loadFrameTime >= kGapMs;
}

static bool sharesSheetWithOpenPanel(const PanelRow& row) {
    // One common sheet is enough to keep all of the row's sheets, and a panel that is open but
    // hidden counts too.
    return std::ranges::any_of(state->panel_list, [&](const auto& open) {
        const PanelRow* other = getComponentByName(open.first);
        return other && std::ranges::find_first_of(other->def.plist, row.def.plist) != other->def.plist.end();
    });
}

// True when there were any.
static bool removeIdleSheets(double now) {
    bool removed = false;
    for (auto& [name, row] : state->components) {
        if (row.def.plist.empty() || !wasClosedLongAgo(row, now) || sharesSheetWithOpenPanel(row)) continue;
        for (const std::string& sheet : row.def.plist) Textures::removeSheet(sheet + ".plist");
        // Without a time the row no longer passes wasClosedLongAgo, so the next call doesn't
        // remove its sheets again.
        row.loadFrameTime.reset();
        removed = true;
    }
    return removed;
}

void autoReleaseUnusedFrames() {
    if (!state || !MainRole::hasAvatar()) return;
    if (hasOpenedAndVisiblePanels(kWindowLevel) || hasOpenedAndVisiblePanels(kOverWindowsLevel)) return;
    const double now = game::getTime();
    // -1 stands for no purge yet, so the first one in play is due at once.
    const bool overdue = state->lastReleaseTime < 0 || now - state->lastReleaseTime >= kGapInPlayMs;
    const bool purges = MainRole::getState() == Const::STATE_IDLE ? removeIdleSheets(now) : overdue;
    if (!purges) return;
    Textures::purgeUnused();
    state->lastReleaseTime = now;
}

}  // namespace LayerManager::parts
