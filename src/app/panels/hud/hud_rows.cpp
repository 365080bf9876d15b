// Where the parts of the HUD stand, in one table because they share the screen; and what PC mode and some channels move.
// A part's module says PAGE(Layer_minimap), its row is here.
#include "app/const/GlobalDef.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/ui/panel.h"

namespace {

constexpr Vec2 kLeftBottom{0, 0}, kBottom{0.5f, 0}, kRightBottom{1, 0}, kLeft{0, 0.5f}, kTopLeft{0, 1}, kTopRight{1, 1};

struct HudRow {
    const char *name, *module, *onPc;              // the module in PC client mode; null: the same
    int zorder;
    Vec2 anchor, screen, offset;
    int needAdapt;
};
// The stick takes every touch on the ground: what comes before it at the login needs a higher zorder.
const HudRow kRows[] = {
    {"minirocker", "Layer_minirocker", nullptr, 1, kLeftBottom, kLeftBottom, {82, 71}, 1001},
    {"minicenter", "Layer_minicenter", "Layer_minicenter_win", 3, kBottom, kBottom, {0, 2}, 0},
    {"miniskill", "Layer_miniskill", "Layer_miniskill_win", 4, kRightBottom, kRightBottom, {}, 10},
    {"minitop", "Layer_minitop", nullptr, 7, kTopRight, kTopRight, {-150, -18}, 10},
    {"minimap", "Layer_minimap", nullptr, 9, kTopRight, kTopRight, {}, 10},
    {"minitask", "Layer_minitask", nullptr, 10, kLeftBottom, kLeft, {0, -58}, 1},
    {"time_down", "Layer_timedown", nullptr, 6, {0.5f, 1}, {0.5f, 0.5f}, {0, 192}, 0},
    {"miniself", "Layer_miniself", nullptr, 11, kTopLeft, kTopLeft, {}, 1},
    {"Panel_xsbosstip", "Panel_xsbosstip", nullptr, 2, kTopRight, kRightBottom, {-321, 482}, 10},
    {"Panel_attack_self", "Panel_attack_self", nullptr, 13, kTopRight, kRightBottom, {-171, 482}, 10}};

void registerRows() {
    for (const HudRow& row : kRows) {
        PanelDef def{.layerLv = 0, .zorder = row.zorder, .align = PanelAlign{row.anchor, row.screen, row.offset}, .needAdapt = row.needAdapt};
        if (row.onPc) def.calss_win = row.onPc;
        Panels::Row(row.name, row.module, std::move(def));
    }
}

void movedOnPc(PanelRow& row) {
    if (!WINDOWS_APP) return;
    PanelAlign align = row.def.align.value_or(PanelAlign());
    if (row.name == "minitop") align.offset.x = -188;
    else if (row.name == "Panel_up_tips") align = {align.anchor, kBottom, {400, 230}};
    else if (row.name == "Panel_task_quick") align = {kLeftBottom, kLeft, {285, -58}};
    else if (row.name == "Panel_xsbosstip") align = {kRightBottom, kBottom, {400, 420}};
    else if (row.name == "Panel_bottom_progress") align = {{0.5f, 0}, kBottom, {0, 280}};    // the icons take the upper edge
    else if (row.name == "top_notice") align.offset.y = 205;
    else if (row.name == "option_notice") align = {align.anchor, kBottom, {-290, 210}};        // left of the figure
    else return;
    row.def.align = align;
}

void changedByChannel(PanelRow& row) {
    const std::string& channel = PlatformManager::getPlatformId();
    if (row.name == "Panel_welcome" && (channel == "vbr" || channel == "vbrios")) row.def.shade = 0;
}

const bool registered = (registerRows(), Panels::change(movedOnPc), Panels::change(changedByChannel), true);

}  // namespace
