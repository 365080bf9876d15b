// Hot keys of the PC client: letters open and close windows, Escape closes the top-most one.

#include "app/manager/TipsManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/layers/state.h"
#include "app/net/NetClient.h"

namespace LayerManager::parts {

namespace {

constexpr int kEscape = 6, kComma = 72, kFullStop = 74;
constexpr int letter(char c) { return 124 + c - 'A'; }

struct HotKey { int key; const char* panel; };
// clang-format off
constexpr HotKey hotkeys[] = {
    {letter('C'), "Panel_role"}, {letter('P'), "Panel_team_base"}, {letter('M'), "Panel_minimap"}, {letter('N'), "Panel_family_base"},
    {letter('H'), "Panel_week_base"}, {letter('U'), "Panel_shenlu_base"}, {letter('I'), "Panel_chengjiu"}, {letter('X'), "Panel_wing"},
    {letter('B'), "Panel_bag"}, {letter('J'), "Panel_skill_upgrade"}, {letter('F'), "Panel_friends"}, {letter('K'), "Panel_casting_base"},
    {letter('G'), "Panel_pet_base"}, {letter('L'), "Panel_rank"}, {letter('O'), "Panel_shop"}};
// clang-format on

// A panel without a close button lets the key pass, unless it has "esc".
void try2CloseByEsc() {
    for (const char* key : {"tips_layer", "top_layer", "center_layer"}) {
        std::vector<Node> children = getLayerByName(key).layer.children();
        for (auto child = children.rbegin(); child != children.rend(); ++child) {
            PanelRow* row = getComponentByName(child->name());
            if (!row) continue;
            if (row->def.notEsc) return;
            if (row->def.esc || child->child("btn_close")) return close(row->name);
        }
    }
}

}  // namespace

void onKeyboard(const Value& event) {
    const int key = event["key"].i();
    if (key == kEscape) {
        if (!TipsManager::close()) try2CloseByEsc();
        return;
    }
    if (key == kComma || key == kFullStop) {
        if (net().gm > 0) open(key == kComma ? "Panel_gm" : "Panel_skill_edit");
        return;
    }
    for (const HotKey& hot : hotkeys)
        if (hot.key == key) {
            if (Panel* shown = getPanelByName(hot.panel)) close(shown->host.empty() ? hot.panel : shown->host);  // a page, with its window
            else open(hot.panel, {{"tab", 1}});
        }
}

}  // namespace LayerManager::parts
