/*
 * Answers questions about an artefact's state from its number alone. The number gives the
 * container, which keys the tables and the worn pieces; the level picks the row, and the row sets
 * which pieces may be worn. Each call reads the network state and the tables anew, so a copy held
 * by a window or a callback does not go stale.
 */
#include "app/panels/role/artefact.h"

#include "app/manager/config/artefacts.h"
#include "app/manager/red_dots/checks.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/costs.h"
#include "app/net/state/item_place.h"
#include "app/server_days.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

Artefact Artefact::inContainer(const Value& container) { return {container.i() - ItemConst::donghuangIndex + 1}; }
int Artefact::container() const { return ItemConst::donghuangIndex + number - 1; }

bool Artefact::isActive() const { return net().getShenQiActiveByIndex(number) == 1; }
int Artefact::level() const { return isActive() ? net().getShenQiLevelByIndex(number) : 0; }
// Empty past the top level, which callers take as the sign that no further step exists.
Value Artefact::row(int levelsAhead) const { return getShenShouCfgByTypeAndLevel(container(), level() + levelsAhead); }
Value Artefact::price() const { return number == 1 ? getGameShengShouConstByValue("shengshou_active")[1] : Value(0); }

int Artefact::openingLevel() const { return getShenShouCfgByTypeAndLevel(container(), 0)["needZS"].i(); }
int Artefact::daysToGo() const {
    return getShenShouCfgByTypeAndLevel(container(), 0)["needTime"].i() - static_cast<int>(game::getSvrOpenDay());
}
bool Artefact::hasCome() const { return RedNodeManager::artefactHasCome(container()); }

std::string Artefact::lockText() const {
    if (net().mLevel < openingLevel()) return formatText("%d级\n开启", {openingLevel()});
    if (daysToGo() > 0) return formatText("%d天后\n开启", {daysToGo()});
    // The first artefact is exempt, or it would wait for its own activation.
    return number > 1 && !Artefact{1}.isActive() ? "激活\n东皇" : "";
}

Value Artefact::wearableLevels() const { return row() ? row()["equipLevel"] : List{0, 0}; }

Value Artefact::betterPiece(int slot) const {
    if (!isActive()) return {};
    // The fit test and the level range are worked out once here, not again for each piece.
    auto suits = [fits = alsoGoesInto(container()), levels = wearableLevels()](const Value& item, const Value& row) {
        return fits(item, row) && row["level"].i() >= levels[1].i() && row["level"].i() <= levels[2].i();
    };
    return bestBagPiece(container(), slot, suits);
}

void Artefact::wear(const Value& item) const { net().sendPbMsg(C_304_Int3StrMsg, itemPlace(item, "intValue3", container())); }

Value Artefact::tiers() const {
    constexpr size_t kMost = 5;
    Value rows = List{};
    for (const auto& [level, row] : getAllShenShouSuit(container()).fields()) rows.push(row);
    // Sorting comes before the cut, so the highest tiers are the ones dropped: of seven, the
    // seventh goes and then the sixth.
    rows.sort([](const Value& a, const Value& b) { return a["lv"].i() < b["lv"].i(); });
    while (rows.size() > kMost) rows.remove(rows.size());
    return rows;
}

bool Artefact::invites() const {
    using namespace RedNodeManager;
    return checkShenQiWearEquipByType(container()) || checkShenQiLevelUpByType(container()) || checkShenQiJiHuoByType(container());
}
