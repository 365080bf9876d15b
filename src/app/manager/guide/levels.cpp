// Whether a level that is paid in currencies, experience or points can rise.
#include "app/manager/FunManager.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/welfare.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/guide/growth.h"
#include "app/net/NetClient.h"
#include "app/net/state/costs.h"

using namespace Const;
using namespace GameConfigManager;

namespace GuideManager {

bool checkYuanShen() {
    if (!FunManager::isOpenById("so_1051")) return false;
    Value row = stepFrom(playerValue(net_yuanshen_lv), getGameYuanshenUpLvByLv);
    return row && reaches(net_yuanshen_exp, row["needConst"]) && hasMoney(row["money"]) && hasXianli(row["xianli"]);
}

// The first level is bought with diamonds.
bool checkFeisheng() {
    if (!FunManager::isOpenById("so_1057")) return false;
    double level = playerValue(attr_feisheng);
    Value row = stepFrom(level, getFeiShengCfg);
    if (!row || net().mLevel < row["needLv"].num()) return false;
    return level == 0 ? hasDiamonds(row["feishengExp"]) : reaches(attr_feisheng_exp, row["feishengExp"]);
}

bool checkAchievement() {
    if (!FunManager::isOpenById("so_1022")) return false;
    Value row = stepFrom(net().achieveLevel, getChengJiuXunZhangCfg);
    return row && net().achievePoint >= row["maxCount"].num();
}

}  // namespace GuideManager
