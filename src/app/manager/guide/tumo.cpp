/*
 * Works out what the next refining of a demon-slayer slot costs and which grade the worn piece
 * needs for it. The red dot's check joins both: the system must be open, and some slot must wear
 * the needed grade while its costs are held.
 */
#include "app/manager/guide/tumo.h"

#include "app/const/ItemConst.h"
#include "app/const/system_ids.h"
#include "app/manager/config/refine.h"
#include "app/manager/guide/growth.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"

using namespace GameConfigManager;

Value TuMo::costsAt(int slot, int level) {
    Value row = stepFrom(level, getGameTMJingLianValueByLv);
    if (!row) return {};
    List costs;
    // Slots count from 0 and the lists from 1: slot 2 reads the third entry of "strengId" and of
    // "strengCount", which run side by side.
    Value items = row["strengId"][slot + 1];
    for (size_t i = 1; i <= items.size(); ++i) costs.push(List{items[i], row["strengCount"][slot + 1][i]});
    return costs;
}

int TuMo::neededGrade(int slot) {
    Value grade = getGameTuMoJingLianConByLv(net().getTmJingLianByPlace(slot) + 1)["needLv"];
    // Without a row for the next level, grade 1 is asked for.
    return grade ? grade.i() : 1;
}

bool TuMo::wearsNeededGrade(int slot) { return levelWornAt(ItemConst::equipIndex, kFirstPlace + slot) >= neededGrade(slot); }

bool GuideManager::checkJingLianTuMo() {
    return FunManager::isOpenById(SystemId::kDemonSlayerRefining) && anyPlace(TuMo::kSlots, [](int slot) {
        return TuMo::wearsNeededGrade(slot) && holdsCosts(TuMo::costsAt(slot, net().getTmJingLianByPlace(slot)));
    });
}
