// Whether a place of equipment can be strengthened, or the power of an element raised.
#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/strengthen.h"
#include "app/manager/guide/growth.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"

using namespace GameConfigManager;

namespace GuideManager {

constexpr int kPlaces = 12, kLaterPlaces = 10;     // ascension and rebirth equipment have fewer
constexpr int kHintedBelow = 11, kAscensionHintedBelow = 10;   // from these levels on nobody is urged to try
constexpr int kElementKinds = 30;                  // an element's kind of strengthening is this plus its number
constexpr int kElementLevel = 30;                  // that an element needs before it strengthens anything

static bool holdsStones(const Value& row) { return row && holds(row["strengId"], row["strengCount"]); }

template <class RowAt> static Value hintedStep(const Value& place, const RowAt& rowAt) {
    return place["lv"].i() < kHintedBelow ? stepFrom(place["lv"].i(), rowAt) : Value();
}

bool checkDuanZao() {
    auto canRise = [](int place) { return holdsStones(hintedStep(net().intensifyList[place], getStrengthensByLv)); };
    return FunManager::isOpenById(SystemId::kForge) && anyPlace(kPlaces, canRise);
}

bool checkFeiShengStrong() {
    return FunManager::isOpenById(SystemId::kAscensionStrengthening) && anyPlace(kLaterPlaces, [](int place) {
        int level = net().feishengintensifyList[place]["lv"].i();
        return level < kAscensionHintedBelow && holdsStones(getFsStrengthensByLv(level));
    });
}

bool checkZhuanShengQH() {
    return FunManager::isOpenById(SystemId::kRebirthGear) && anyPlace(kLaterPlaces, [](int place) {
        Value row = hintedStep(net().zhuanshengIntensifyList[place], getZhuanShengStrengthensByLevel);
        Value items = row["strengId"][place + 1];
        return items && holdsAll(items, row["strengCount"][place + 1]);
    });
}

bool checkYuanSuQiangHua(int element) {
    if (!net().checkIsActiveYuanSu() || net().getYuanSuLevelByIndex(element) < kElementLevel) return false;
    int kind = kElementKinds + element;
    return anyPlace(kPlaces, [kind](int place) {
        Value known = net().yuansuIntensifyList[std::to_string(kind) + "_" + std::to_string(place)];
        return holdsStones(hintedStep(known, [kind](double level) { return getYuanSuStrengthensByTypeAndLevel(kind, level); }));
    });
}

// The first level is bought with diamonds.
bool checkFuMoYuanSu(int element) {
    int level = net().getYuanSuFoMoLvByType(element);
    Value row = stepFrom(level, [element](double at) { return getYuanSuFuMoCfgs(element, at); });
    if (!row || !net().checkIsActiveYuanSu()) return false;
    if (level == 0) return net().getYuanSuLevelByIndex(element) >= row["ysLv"].num() && hasDiamonds(row["needmoney"]);
    return hasMoney(row["needmoney"]) && hasXianli(row["needxianli"]);
}

bool checkYuanSuShenTong(int element) {
    Value row = stepFrom(MainRole::ys_st_levels[element], [element](double at) { return getYuanSuShenTongByTypeAndLevel(element, at); });
    if (!row) return false;
    for (size_t cost = 1; cost <= row["cumId"].size(); ++cost) {
        Value kind = row["cumId"][cost];
        if (kind == Const::consumMoney) continue;      // a lack of money does not keep the hint away
        if (!canPayAll(List{kind}, List{row["needmoney"][cost]})) return false;
    }
    return true;
}

}  // namespace GuideManager
