/*
 * Lists bosses by joining each message entry with its monster's row. show() filters and sorts
 * these pairs but hands only the entries to the list view, whose cell callback looks the row up
 * again and writes name and state.
 */
#include "app/ui/maps/boss_state_list.h"

#include <algorithm>

#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/numbers.h"
#include "app/util.h"

namespace {

BossStateList::Boss bossOf(const Value& entry) { return {entry, GameConfigManager::getMonster(entry["strValue"])}; }

}  // namespace

BossStateList::BossStateList(Node list, Hooks hooks) : hooks_(std::move(hooks)) {
    // The callback holds copies of the two hooks and not this, so it still works when the
    // BossStateList is copied or moved.
    list_ = Com_listView(list, List{}, {.fadeIn = false}, [name = hooks_.name, state = hooks_.state](Node cell, const Value& entry) {
        Boss boss = bossOf(entry);
        cell.get<Text>("name").set(name ? name(boss) : boss.row["name"].str());
        if (state) state(cell.get<Text>("state"), boss);
        else showUp(cell.get<Text>("state"), entry["intValue"] == 1);
    });
}

std::vector<BossStateList::Boss> BossStateList::show(const Value& entries) const {
    std::vector<Boss> bosses;
    for (const Value& entry : entries.items())
        if (Boss boss = bossOf(entry); boss.row && (!hooks_.filter || hooks_.filter(boss))) bosses.push_back(boss);
    // Stable, so bosses that the order holds equal stay as the message had them.
    if (hooks_.order) std::ranges::stable_sort(bosses, hooks_.order);
    List listed;
    for (const Boss& boss : bosses) listed.push(boss.entry);
    list_.setData(listed);
    return bosses;
}

bool BossStateList::byLevel(const Boss& a, const Boss& b) { return a.row["lv"].num() < b.row["lv"].num(); }

// Ids are compared as text: with equal states "m10" comes before "m9".
bool BossStateList::byStateThenId(const Boss& a, const Boss& b) {
    int first = a.entry["intValue"].i();
    int second = b.entry["intValue"].i();
    return first != second ? first > second : a.entry["strValue"].str() < b.entry["strValue"].str();
}

BossStateList::Name BossStateList::without(std::string part) {
    // Each occurrence goes: with "上古·" as the part, "上古·赤月恶魔" becomes "赤月恶魔".
    return [part = std::move(part)](const Boss& boss) {
        std::string name = boss.row["name"].str();
        util::replaceAll(name, part, "");
        return name;
    };
}

void BossStateList::showUp(Text state, bool isUp) {
    // A countdown still running on this text would write over the words set next.
    MyUtil::stopCountDown(state);
    state.set(isUp ? "(已刷新)" : "(未刷新)").setColor(metTint(isUp));
}
