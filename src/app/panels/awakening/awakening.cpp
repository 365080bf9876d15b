/*
 * Keeps what the awakening windows share: the test for an awakened character, the list of runes in
 * the bag and the storing of the server's answers. bagRunes() joins the counts held by net() with
 * the configured rows, and storeRuneCounts() writes those counts, so a window that redraws after
 * storing shows the new bag. storeWornRune() stores the counts and the worn rune before it has the
 * red dots checked.
 */
#include "app/panels/awakening/awakening.h"

#include "app/manager/config/items.h"
#include "app/manager/red_dots/checks.h"
#include "app/ui/window.h"

using GameConfigManager::getGameSkillFuWenById;

namespace Awakening {

bool isActive() { return net().mIsActiveJX == 1; }

void bindMapButton(Node button) {
    button.onClick([] { LayerManager::open("Panel_juexing_map"); });
}

Value bagRunes(const std::function<bool(const Value& row)>& passes) {
    List runes;
    for (const auto& [id, count] : net().jxfuwen_bag.fields()) {
        Value row = getGameSkillFuWenById(id.text());
        // Runes without a configured row or with a count of 0 are left out before the caller's
        // test, which can thus rely on a row.
        if (row && count.num() > 0 && passes(row)) runes.push({{"id", id.text()}, {"realId", id.text()}, {"count", count}});
    }
    sortRunes(runes);
    return runes;
}

void sortRunes(const Value& runes) {
    auto rank = [](const Value& rune) {
        Value row = getGameSkillFuWenById(rune["id"]);
        return std::pair(row["quality"].i(), row["needLv"].i());
    };
    // Best quality first and, within a quality, the highest "needLv" first.
    runes.sort([&](const Value& a, const Value& b) { return rank(a) > rank(b); });
}

void storeRuneCounts(const Value& answer) {
    for (const Value& rune : answer["list"].items()) net().setJueXingFuWenCount(rune["strValue"], rune["intValue"].i());
}

void storeWornRune(const Value& answer, const Value& skill, int slot, const Value& rune) {
    if (!answer) return;
    storeRuneCounts(answer);
    net().setJueXingFuWenEquipBySkill(skill, slot, rune);
    RedNodeManager::checkMainJueXing();
}

}  // namespace Awakening
