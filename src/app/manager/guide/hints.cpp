// Runs the checks of the hints, and keeps their list.
#include "app/manager/guide/hints.h"

#include <algorithm>
#include <stdexcept>

#include "app/const/LangConst.h"
#include "app/const/system_ids.h"
#include "app/manager/config/welfare.h"
#include "app/manager/guide/hint_table.h"
#include "app/manager/guide/state.h"
#include "app/manager/opening/FunManager.h"
#include "app/net/NetClient.h"

namespace GuideManager {

namespace {

// An unknown key throws instead of passing for a hint that does not hold. The reference points
// into the table itself, so nothing is copied.
const Hint& hintOf(std::string_view key) {
    auto hints = allHints();
    auto found = std::ranges::find(hints, key, &Hint::key);
    if (found == hints.end()) throw std::logic_error("there is no hint " + std::string(key));
    return *found;
}

Finding examine(const Hint& hint) {
    // A closed system ends the check here, before the condition has read anything.
    if (hint.system && !FunManager::isOpenById(hint.system)) return false;
    if (!hint.limited) return hint.condition({});
    Value limit = getNeedLimit(hint.key);
    return limit ? hint.condition(limit) : Finding(false);
}

void store(const Hint& hint, const Finding& finding) {
    // A hint that does not hold and one without a window both leave the list, so an earlier entry
    // cannot linger.
    if (!finding.holds || !panelExists(hint.target.panel)) return var.strongList.remove(hint.key);
    Value cmd = List{"open", hint.target.panel};
    // What the condition found goes before the row's tab. The row's own is copied, so that the
    // list does not share it with the table. With neither, cmd stays {"open", panel}.
    if (Value tab = finding.tab ? finding.tab : hint.target.tab.copy()) cmd.push(tab);
    std::string title = finding.title.empty() ? hint.title : finding.title;
    var.strongList.set(hint.key, {{"title", LangConst(title)}, {"cmd", cmd}});
}

void announce() { net().dispatchEvent(EVENT_STRONGER_PLAYER, {{"list", var.strongList}}); }

void setHint(std::string_view key, bool holds, bool notNotify = false) {
    // The bool becomes a Finding without title or tab, so the row's are used. Neither system nor
    // applies is asked here.
    store(hintOf(key), holds);
    if (!notNotify) announce();
}

}  // namespace

Found checkHint(std::string_view key, bool notNotify, bool noSetList) {
    const Hint& hint = hintOf(key);
    // This returns before store() and announce(): an entry already in the list stays as it is.
    if (hint.applies && !hint.applies()) return {};
    Finding finding = examine(hint);
    if (!noSetList) store(hint, finding);
    // alwaysAnnounced overrides notNotify, even when noSetList has left the list untouched.
    if (!notNotify || hint.alwaysAnnounced) announce();
    return {finding.holds, finding.type};
}

void checkHints(const HintKeys& keys) {
    // Each check is told to keep quiet, so that several keys normally cost one event.
    for (std::string_view key : keys) checkHint(key, true);
    if (!keys.empty()) announce();
}

void checkCanStronger() {
    for (const Hint& hint : allHints())
        if (hint.condition && hint.inRollUp) checkHint(hint.key, true);
    announce();
}

const Value& getStrongList() { return var.strongList; }
bool hasHint(std::string_view key) { return var.strongList.has(key); }

void removeStrongByKey(std::string_view key) {
    if (!hasHint(key)) return;
    var.strongList.remove(key);
    announce();
}

Value getNeedLimit(std::string_view key) {
    // Both bounds belong to the range, and the first row that fits wins.
    for (const Value& row : GameConfigManager::getTishengById(key).items())
        if (row["minLv"].num() <= net().mLevel && net().mLevel <= row["maxLv"].num()) return row;
    return {};
}

void checkStrongCardWear(bool red) { setHint("cardwear", red); }
void checkStrongCardGet(bool ready) { setHint("cardget", ready); }
void checkStrongHBFL(bool red) { setHint("hbfl", red); }
void checkStrongWeekTask(bool red, bool notNotify) { setHint("week", red, notNotify); }
void checkStrongMuBiao(const Value& event) { setHint("huoyue", FunManager::isOpenById(SystemId::kDaily) && event["msg"]["intValue"] == 1); }

void handleShopRefresh(const Value& event) {
    if (event["have_strone"]) checkStrongOpenStone();
}

}  // namespace GuideManager
