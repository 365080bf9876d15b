/*
 * Decides from an item's design row, and partly from the player's progress, how the item may be
 * disposed of. Without fenJiePar it is neither recycled nor smelted; splitting depends on
 * deReceive and the server's age instead. The remaining splits are read from player values.
 */
#include "app/net/state/disposal.h"

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/item_types.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"

bool checkEquipCanRecycle(const Value& row) {
    constexpr int kWeaponForArtefact = 20;         // from this level on
    if (!row["fenJiePar"]) return false;
    bool isWanted = row["type"] == EquipType::kRole && row["place"] == ItemConst::WEAPON && row["level"].num() >= kWeaponForArtefact;
    // A role weapon of level 20 stays until artefact 1 has state 1; one of level 19 may go at
    // once.
    return !isWanted || net().getShenQiActiveByIndex(1) == 1;
}

bool smeltsAsElement(const Value& row) { return row["fenJiePar"] && EquipType::isOfElement(row["type"].i()); }
bool smeltsAsSixPaths(const Value& row) { return row["fenJiePar"] && row["type"] == EquipType::kSixPaths; }

bool splitsToday(const Value& row) { return row["deReceive"] && game::getSvrOpenDay() >= row["deConsumDay"].num(); }

// The player's value lists "type,left;type,left"; a type that is not in it has its whole allowance.
static double honourSplitsLeft() {
    constexpr int kAllowance = 5;
    for (const Value& entry : util::splitList(net().getPlayerValue(Const::attr_huishou_nums)).items())
        if (Value pair = util::splitList(entry, ","); pair[1].num() == EquipType::kHonour) return pair[2].num();
    return kAllowance;
}

std::optional<double> splitsLeft(int itemClass) {
    switch (itemClass) {
        case ItemConst::feishengType: return playerValue(Const::attr_fs_jx_fj_num);
        case ItemConst::zhuanshengType: return playerValue(Const::attr_zhuanhseng_split);
        case ItemConst::rongyuType: return honourSplitsLeft();
        default: return std::nullopt;
    }
}
