// Whether one place of a set can rise: Pangu and heaven-opening equipment, the five calamities, the holy artefacts.
#include "app/const/ItemConst.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/refine.h"
#include "app/manager/guide/growth.h"
#include "app/net/NetClient.h"
#include "app/myutil/costs.h"

using namespace GameConfigManager;
using FunManager::isOpenById;

namespace GuideManager {

// Pangu and heaven-opening -----------------------------------------------------------------------------------------

constexpr int kPanGuPlaces = 12, kKaiTianPlaces = 10;

static bool holdsItemAndXianli(const Value& row) {
    return row["itemId"] && hasXianli(row["xianli"]) && holds(row["itemId"], row["itemCount"]);
}

bool canRaisePanGu(int place) { return holdsItemAndXianli(getPanGuCfgByIndexAndLv(place, net().getPanGuEquipByIndex(place))); }

bool canRaiseKaiTian(int place) {
    auto rowAt = [place](double level) { return getKaiTianCfgByIndexAndLv(place, level); };
    return holdsItemAndXianli(stepFrom(net().getKaiTianEquipByIndex(place), rowAt));
}

bool canRefinePanGu(int place) {
    constexpr int kPanGuRefining = 5;
    Value row = stepFrom(net().getPanGuJingLianLevel(place), [](double level) { return getGameKaiGuangCfgByTypeLv(kPanGuRefining, level); });
    return holdsCosts(costsAt(row, place));
}

bool checkPanGu() { return isOpenById("so_117") && anyPlace(kPanGuPlaces, canRaisePanGu); }
bool checkKaiTian() { return isOpenById("so_1170") && anyPlace(kKaiTianPlaces, canRaiseKaiTian); }
bool checkPanGuJingLian() { return isOpenById("so_1189") && anyPlace(kPanGuPlaces, canRefinePanGu); }

// Calamities -------------------------------------------------------------------------------------------------------

namespace {

struct Calamity {
    const char* system;
    int places;
    int RefineState::* activated;
    bool (*canPay)(const Value& price);
};

enum CalamityType { Honour = 1, Rings, Guards, Ascension, DemonSlayer };

// In the order of the types.
constexpr Calamity kCalamities[]{
    {"so_368", 10, &RefineState::mActiveRYZB, hasXianli},   {"so_369", 15, &RefineState::mActiveSJZB, hasDiamonds},
    {"so_370", 12, &RefineState::mActiveSXZB, hasDiamonds}, {"so_1175", 10, &RefineState::mActiveFSZB, hasDiamonds},
    {"so_1179", 10, &RefineState::mActiveTMZB, hasXianli},
};

bool isCalamity(int type) { return type >= 1 && type <= std::ssize(kCalamities); }
bool isActivated(int type) { return net().*kCalamities[type - 1].activated != 0; }

bool checkZaiBian(int type) {
    const Calamity& calamity = kCalamities[type - 1];
    if (!isOpenById(calamity.system)) return false;
    return canActivateZaiBian(type) || anyPlace(calamity.places, [type](int place) { return canRaiseZaiBian(type, place); });
}

}  // namespace

bool canActivateZaiBian(int type) {
    return isCalamity(type) && !isActivated(type) && kCalamities[type - 1].canPay(getGameZaiBianCostByType(type)["buy"]);
}

bool canRaiseZaiBian(int type, int place) {
    if (!isCalamity(type) || !isActivated(type)) return false;
    auto rowAt = [type](double level) { return getGameRongYuZaiBianCfgByLevel(level, type); };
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
    bool casts = kind == kCasting;
    int state = casts ? net().getActiveStateYSSQSZByPlace(place) : net().getActiveStateYSSQByPlace(place);
    if (state != 1) return bool(net().getItemInfo(ItemConst::shengqiEquipIndex, place));
    Value rows = casts ? getGameYuanSuShengQiSZCfgByPlace(place) : getGameYuanSuShengQiCfgByPlace(place);
    int level = casts ? net().getLevelYSSQSZByPlace(place) : net().getLevelYSSQByPlace(place);
    Value row = stepFrom(level, [&](double at) { return rows[at]; });
    return hasXianli(row["consume1"]) && holdsCosts(row["consume0"]);
}

bool checkYuanSuShengQi(int kind) {
    constexpr int kPlaces = 4;
    return isOpenById(kind == kCasting ? "so_1177" : "so_1176") &&
           anyPlace(kPlaces, [kind](int place) { return canRaiseShengQi(kind, place); });
}

}  // namespace GuideManager
