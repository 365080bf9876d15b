// Whether the character's level, fairy rank and transformation can rise.
#include "app/manager/FunManager.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/parse.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/guide/growth.h"
#include "app/net/NetClient.h"
#include "app/net/state/costs.h"

using namespace Const;
using namespace GameConfigManager;

namespace GuideManager {

static constexpr char kFairySystem[] = "so_1034", kTransformationSystem[] = "so_1182";

// With a number of pills it asks for at least so many: 10 passes with 12 held. With 0 the sense
// turns round, and it passes when none is held. A row without maxLv sets no limit to the level.
bool checkPlayerCanUp(int pills) {
    Value cap = getGameZhuanShiByIndex(net().mZhuanShiLv)["maxLv"];
    int held = net().getItemCountById({}, net().mLevelUpNeed);
    return (!cap || net().mLevel < cap.num()) && (pills > 0 ? held >= pills : held == 0);
}

bool checkXianBan() {
    // A closed system gives an empty row, which answers false just as a rank with no next step
    // does.
    Value row = FunManager::isOpenById(kFairySystem) ? stepFrom(playerValue(attr_Fairy), getFairyCfg) : Value();
    return row && net().mLevel >= row["needLv"].num() && hasXianli(row["xianLi"]);
}

bool checkStrongBuyXianLi(bool) {
    constexpr int kPetLevel = 70;
    double left = playerValue(attr_FairyBuyRe);
    if (!FunManager::isOpenById(kFairySystem) || net().getHeroInfo()["lv"].i() < kPetLevel || left <= 0) return false;
    // The price depends on which purchase of the day comes next. With 5 allowed and 3 left, 5 - 3
    // + 1 asks for the price of the third.
    Value exchange = getFairyExChange(byOpenDay(FariyContant.rows()[1]["ids"]) - left + 1);
    return exchange && hasMoney(exchange["gold"]);
}

bool checkHuanHuaLevel() {
    Value row = FunManager::isOpenById(kTransformationSystem) ? stepFrom(net().getHuanHuaLv(), getGameHuanHuaCfgByLv) : Value();
    // A price in diamonds goes before the items: where the row names one, the items are not looked
    // at.
    return row["consumeGold"] ? hasDiamonds(row["consumeGold"]) : holdsCosts(row["consumeItems"]);
}

bool checkEquipHuanHuaById(const Value& skin) {
    Value row = getGameHuanHuaActiveCfgById(skin);
    // The skin must have a row, must not be had already, and needs the transformation's level, not
    // the player's.
    return row && !net().checkIsHuanHuaById(skin) && net().getHuanHuaLv() >= row["needLv"].i();
}

bool checkIsCanHuanHua() {
    if (!FunManager::isOpenById(kTransformationSystem)) return false;
    for (const auto& [id, skin] : getGameHuanHuaActiveCfgs().fields())
        if (checkEquipHuanHuaById(skin["id"])) return true;
    return false;
}

}  // namespace GuideManager
