/*
 * Resets welfare flags when a day starts, turns lists from the server into lookup tables, and
 * stores the boss counts before announcing them.
 */
#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/net/NetClient.h"

#include "app/AppUtil.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/server_days.h"

void WelfareState::startDay() {
    mHangUpTime = false;
    mzfdhPoint = mzzlbPoint = 0;
    if (game::getSvrOpenDay() >= Const::Activity_kgfl_1_day) kgflStatus = 0;       // from then on each lasts a day
    // The server time is in milliseconds and getDay takes seconds; this status is cleared only on
    // the first of a month.
    if (AppUtil::getDay(net().getServerTime() / 1000) == "01") mZztxzStatus = {};
}

void WelfareState::setSysRewardList(const Value& systems) const {
    for (const Value& system : systems.items()) setSysRewardOne(system["strValue"], system["intValue"]);
}

void WelfareState::setcontinuityMaps(const Value& login) const {
    // Without this, rewards missing from the new records would linger. An entry {3, 1} becomes 3
    // -> 1, claimable.
    continuityMaps.clear();
    for (const Value& reward : login["continuityMaps"].items()) continuityMaps.set(reward["intValue"], reward["intValue2"]);
}

void WelfareState::setFuLiBossLeftCount(const Value& msg) {
    mFuLiBossLeftNum = msg["list"];
    net().dispatchEvent(EVENT_BOSS_FULI_COUNT);
}

SERVER_MESSAGE(S_1136_GetMapBossReq) {
    net().setFuLiBossLeftCount(msg);
    if (FunManager::isOpenById(SystemId::kSweep)) RedNodeManager::checkHangUp();
}
