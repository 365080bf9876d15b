// Whether one place of a set can rise: Pangu and heaven-opening equipment, the five calamities, the holy artefacts.
#include "app/const/ItemConst.h"
#include "app/const/system_ids.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/refine.h"
#include "app/manager/guide/growth.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "app/net/state/calamity_gear.h"

using namespace GameConfigManager;
using FunManager::isOpenById;

namespace GuideManager {

// Pangu and heaven-opening -----------------------------------------------------------------------------------------

constexpr int kPanGuPlaces = 12, kKaiTianPlaces = 10;

// The test of itemId comes first, so a row that is absent or names no item answers false rather
// than counting as free.
static bool holdsItemAndXianli(const Value& row) {
    return row["itemId"] && hasXianli(row["xianli"]) && holds(row["itemId"], row["itemCount"]);
}

// Here the row is looked up by the present level itself; canRaiseKaiTian() goes through stepFrom()
// instead. The two tables are not read alike.
bool canRaisePanGu(int place) { return holdsItemAndXianli(getPanGuCfgByIndexAndLv(place, net().getPanGuEquipByIndex(place))); }

bool canRaiseKaiTian(int place) {
    auto rowAt = [place](double level) { return getKaiTianCfgByIndexAndLv(place, level); };
    return holdsItemAndXianli(stepFrom(net().getKaiTianEquipByIndex(place), rowAt));
}

bool canRefinePanGu(int place) {
    constexpr int kPanGuRefining = 5;
    // One table serves several kinds of refining, so the type is fixed here and only the level
    // varies. The row is common to the places; costsAt() picks what this place pays.
    Value row = stepFrom(net().getPanGuJingLianLevel(place), [](double level) { return getGameKaiGuangCfgByTypeLv(kPanGuRefining, level); });
    return holdsCosts(costsAt(row, place));
}

// The system is asked before the places, so no place is examined while it is closed.
bool checkPanGu() { return isOpenById(SystemId::kPangu) && anyPlace(kPanGuPlaces, canRaisePanGu); }
bool checkKaiTian() { return isOpenById(SystemId::kKaitian) && anyPlace(kKaiTianPlaces, canRaiseKaiTian); }
bool checkPanGuJingLian() { return isOpenById(SystemId::kPanguRefining) && anyPlace(kPanGuPlaces, canRefinePanGu); }

// Calamities -------------------------------------------------------------------------------------------------------

enum CalamityType { Honour = 1, Rings, Guards, Ascension, DemonSlayer };

// It dereferences the gear without a test, so a caller must know that the type has one.
static bool isActivated(int type) { return net().*calamityGear(type)->active != 0; }

static bool checkZaiBian(int type) {
    const CalamityGear& gear = *calamityGear(type);
    if (!isOpenById(gear.system)) return false;
    // The two halves exclude each other: activation is possible only before the set is active,
    // raising a place only after it.
    return canActivateZaiBian(type) || anyPlace(gear.places, [type](int place) { return canRaiseZaiBian(type, place); });
}

bool canActivateZaiBian(int type) {
    constexpr int kXianli = 1;
    // The order matters: isActivated() may be called only once the gear is known to exist. An
    // unknown type thus answers false, as does a set that is already active.
    if (!calamityGear(type) || isActivated(type)) return false;
    const Value price = getGameZaiBianCostByType(type);
    // A buyType of 1 is paid in xianli, and whatever else stands there in diamonds.
    return price["buyType"] == kXianli ? hasXianli(price["buy"]) : hasDiamonds(price["buy"]);
}

bool canRaiseZaiBian(int type, int place) {
    if (!calamityGear(type) || !isActivated(type)) return false;
    auto rowAt = [type](double level) { return getGameRongYuZaiBianCfgByLevel(level, type); };
    // The level belongs to the place, while the rows belong to the type: two places of one set at
    // the same level share a row and differ only in what costsAt() takes from it.
    Value row = stepFrom(net().getZBLevelByPos(place, type).num(), rowAt);
    return holdsCosts(costsAt(row, place));
}

bool checkRongYuZaiBian() { return checkZaiBian(Honour); }
bool checkShenJieZaiBian() { return checkZaiBian(Rings); }
bool checkShouHuZaiBian() { return checkZaiBian(Guards); }
bool checkFeiShengZaiBian() { return checkZaiBian(Ascension); }
bool checkTuMoZaiBian() { return checkZaiBian(DemonSlayer); }

// Holy artefacts ---------------------------------------------------------------------------------------------------

constexpr int kCasting = 2;

bool canRaiseShengQi(int kind, int place) {
    // Kind 2 reads the casting state, level and table; every other kind reads the plain ones. The
    // three must be switched together, or a level would be looked up in the wrong table.
    bool casts = kind == kCasting;
    int state = casts ? net().getActiveStateYSSQSZByPlace(place) : net().getActiveStateYSSQByPlace(place);
    // A place that is not active needs no payment to be hinted at: it is enough that an item lies
    // there. The costs below concern active places only.
    if (state != 1) return bool(net().getItemInfo(ItemConst::shengqiEquipIndex, place));
    Value rows = casts ? getGameYuanSuShengQiSZCfgByPlace(place) : getGameYuanSuShengQiCfgByPlace(place);
    int level = casts ? net().getLevelYSSQSZByPlace(place) : net().getLevelYSSQByPlace(place);
    Value row = stepFrom(level, [&](double at) { return rows[at]; });
    // consume1 is an amount of xianli, consume0 a list of costs; both must be covered.
    return hasXianli(row["consume1"]) && holdsCosts(row["consume0"]);
}

// The kind chooses the system as well as the tables, so casting can be open while the other is
// closed.
bool checkYuanSuShengQi(int kind) {
    constexpr int kPlaces = 4;
    return isOpenById(kind == kCasting ? SystemId::kHolyCasting : SystemId::kHolyArtefact) &&
           anyPlace(kPlaces, [kind](int place) { return canRaiseShengQi(kind, place); });
}

}  // namespace GuideManager
