/*
 * Builds the attribute text and worn-piece icons that role tabs share, and leads from the role
 * window to another.
 */
#include "app/panels/role/role_parts.h"

#include "app/manager/config/levels.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace Role {

std::string attributeLines(const Value& attributes, const Value& values, MyUtil::AttrStyle style) {
    style.colon = ":";
    std::string lines;
    for (size_t i = 1; i <= attributes.size(); ++i) {
        // An attribute without a table entry is skipped before anything is added, so it leaves no
        // blank line. A missing value, by contrast, is shown as 0.
        if (!GameConfigManager::getMagicCfg(attributes[i])) continue;
        util::addPart(lines, "<br/>", MyUtil::getMagicAttrTxt(attributes[i], values[i] ? values[i] : Value(0), style));
    }
    return lines;
}

Com_item showWorn(Node slot, const Value& item, std::function<void()> tap, bool marksBound) {
    constexpr int kNoCount = 999;
    // The slot may still carry the icon of a piece taken off, so an empty one must hide it.
    if (!item) {
        MyUtil::getItemIcon(slot).setVisible(false);
        return {};
    }
    int bound = marksBound ? item["isBinded"].i() : 0;
    return MyUtil::setItemInfo(slot, {.id = item["id"], .is_bind = bound, .clickCall = std::move(tap), .min_count = kNoCount});
}

void leaveFor(const std::string& panel, const Value& args) {
    LayerManager::open(panel, args);
    LayerManager::close("Panel_role");
}

}  // namespace Role
