#include "app/manager/config/elements.h"

#include "app/const/Const.h"
#include "app/net/NetClient.h"

namespace GameConfigManager {

constexpr int kLowestBossLevel = 6;                // the levels below it have the same bosses

Value getGameShengHunMapCfgs() {
    static constexpr Lists ofLevel{gameShengHunMapCfg, "severLv", sortedBy("index")};
    Value level = net().getPlayerValue(Const::attr_svr_lv);
    Value bosses = level ? ofLevel(level) : Value();
    return bosses ? bosses : ofLevel(kLowestBossLevel);
}

}  // namespace GameConfigManager
