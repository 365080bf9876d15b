// The wardrobe's tabs 6 and 7: what shines around the figure. That is the aura of the Pangu set, and the look of the body shield.
#include <algorithm>

#include "app/manager/config/refine.h"
#include "app/manager/config/wardrobe.h"
#include "app/myutil/own_look.h"
#include "app/panels/wardrobe/lists.h"
#include "app/ui/window.h"

namespace Wardrobe {

static constexpr size_t kLeastEntries = 4;

AuraList::AuraList(Node window, Fitting& fitting) : LookList(window.get("list_pg"), "lay_ch"), fitting_(fitting) {}

void AuraList::show() {
    // The grades are listed once and kept while the list is filled; later visits to the tab change
    // nothing.
    if (isFilled()) return;
    List grades;
    // Lists the grades reached and the next one as a goal: at grade 2 these are 1, 2 and 3. At the
    // highest grade the missing row ends the loop.
    for (int grade = 1; grade <= net().getPanGuSuitLv() + 1 && GameConfigManager::getPanGuSuitByLv(grade); ++grade)
        grades.push({{"id", grade}});
    // At least four entries, and an even number of them: three grades make 4, five make 6.
    fill(grades, std::max(kLeastEntries, grades.size() + grades.size() % 2));
    // Grades start at 1, so the worn grade is also its index. With no aura worn, the first row is
    // selected.
    const int shown = std::max(1, indexOf(getSelfPanGuSuitLv()));
    list_.setSelected(shown).jumpToIndex(shown);
}

void AuraList::drawRow(Node cell, const Value& entry) {
    const int grade = entry["id"].i();
    // Reached and shown differ: a player of grade 4 may still wear the aura of grade 2.
    const bool reached = grade <= net().getPanGuSuitLv();
    const bool shown = grade == getSelfPanGuSuitLv();
    Value set = GameConfigManager::getPanGuSuitByLv(grade);
    cell.get<Text>("txt_name").set(set["effectName"]);
    cell.get<Text>("txt_state").set(formatText("盘古套装%d级激活", {grade})).setVisible(!reached);
    showArt(cell.get("img_chenghao"), set["effect"], "emblem:gold sun -");
    showTick(cell, entry, reached, shown, [grade, shown] {
        if (!shown) net().sendPbMsg(C_1294_IntIdMsg, {{"intValue", grade}});   // the aura cannot be switched off
    });
}

// Only previews the aura on the figure; the request is sent by the tick.
void AuraList::choose(const Value& entry) { fitting_.showPanGuFashionByLevel(entry["id"].i()); }

ShieldList::ShieldList(Node window, Fitting& fitting) : LookList(window.get("list_htd"), "lay_ch"), fitting_(fitting) {}

void ShieldList::show() {
    Value shields = ownedFirst(GameConfigManager::getFashionByType(kShield), kFashions);
    const bool any = !shields.empty();
    fill(shields, kLeastEntries);
    if (any) list_.setSelected(1);
    else choose({});
}

void ShieldList::drawRow(Node cell, const Value& shield) {
    Value id = shield["id"];
    const bool owned = bool(kFashions.owned(id));
    const bool worn = net().getPlayerValue(Const::attr_hutidun_fashion) == id;
    cell.get<Text>("txt_name").set(shield["showName"]);
    showArt(cell.get("img_chenghao"), shieldArt(shield), "emblem:blue shield -");
    // A shield that is not owned stays in the list to be tried on, but dimmed.
    dim(cell.get("img_chenghao"), !owned);
    cell.get("txt_state").setVisible(false);
    // The tick works both ways: on the worn shield it sends an empty id and takes it off, on
    // another it sends that one's id.
    showTick(cell, shield, owned, worn, [id, worn] { net().sendPbMsg(C_3062_IdMsg, {{"strValue", worn ? "" : id.str()}}); });
}

void ShieldList::choose(const Value& shield) { fitting_.tryShield(shield); }

}  // namespace Wardrobe
