/*
 * Keeps the character's progress in several lines of growth and works out whether a next step is
 * possible. The init methods fill the lists from lists of entries, and server answers change
 * single entries and then send an event. The checks combine a stored level with the configuration
 * row for it and with the items the player holds. Those for beasts, miracles and star cores take a
 * type, or look through all records when none is given.
 */
#include "app/const/system_ids.h"
#include "app/net/NetClient.h"

#include <algorithm>

#include "app/manager/config/ascension.h"
#include "app/manager/config/awakening.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/treasures.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"

using namespace GameConfigManager;

static void readLevels(const Value& list, const Value& levels) {
    for (const Value& entry : levels.items()) list.set(entry["intValue"], entry["intValue2"]);
}

// Whether the record of that type passes; without a type, whether any does.
template <class F> static bool anyOf(const Value& records, const Value& type, const F& passes) {
    // With a type, only that record is tested, even if the list has none for it; the test then has
    // to cope with an empty record.
    if (type) return passes(type, records[type]);
    for (const auto& [key, record] : records.fields())
        if (passes(key.number(), record)) return true;
    return false;
}

SERVER_ANSWER(S_1296_NULL) {
    if (result != 0) return;
    // The answer's content is not read: each success counts as exactly one level more.
    ++net().mHuanHuaLv;
    net().dispatchEvent(EVENT_HUANHUA_LV);
}

// Rare treasures -------------------------------------------------------------------------------------------------

void RealmState::initZhenBaoList(const Value& treasures) const {
    // Emptied first, because the entries are appended and a second call would otherwise double
    // them.
    tbRareTreasuresList.clear();
    for (const Value& treasure : treasures.items()) tbRareTreasuresList.push(treasure["strValue"]);
}

// Positions count from 1, which leaves 0 free for "none". If the second id in the list belongs to
// the wanted place, the result is 2.
static int positionOf(const Value& place) {        // 0 when nothing is there
    int position = 0;
    for (const Value& id : net().tbRareTreasuresList.items()) {
        ++position;
        if (getGameZhenBao(id)["place"] == place) return position;
    }
    return 0;
}

Value RealmState::getZhenBaoInfoByPlace(const Value& place) const { return tbRareTreasuresList[positionOf(place)]; }

void RealmState::updateZhenBaoInfo(const Value& treasure) const {
    // The place comes from the configuration of the new treasure, so a treasure with another id
    // still replaces the one that stood there.
    if (int position = positionOf(getGameZhenBao(treasure)["place"])) tbRareTreasuresList.set(position, treasure);
    else tbRareTreasuresList.push(treasure);
}

// Divine beasts, miracles ----------------------------------------------------------------------------------------

void RealmState::initShenShouList(const Value& beasts) const {
    for (const Value& beast : beasts.items()) setShenShouList(beast);
}

bool RealmState::checkShenShouSkillUpgrade(const Value& type) const {
    return FunManager::isOpenById(SystemId::kDivineBeast) && anyOf(tbShenShouList, type, [](const Value&, const Value& beast) {
        // A beast at level 0 never passes, whatever the player holds.
        return beast["lv"].num() > 0 && holdsCost(getGameShenShouSkillLevelUpNeed(beast["index"], beast["skillLv"]));
    });
}

SERVER_MESSAGE(S_3385_FabaoResp) {
    if (result != 0) return;
    net().setShenShouList(msg);
    net().dispatchEvent(EVENT_SHENSHOU_CHANGED);
}

void RealmState::initShenJiList(const Value& levels) const {
    constexpr int kMiracles = 6;
    readLevels(tbShenJiList, levels);
    // Without any entries the six miracles are set to level 0, so that a check without a type has
    // records to go through.
    if (levels.empty())
        for (int type = 1; type <= kMiracles; ++type) tbShenJiList.set(type, 0);
}

bool RealmState::checkShenJiUpgrade(const Value& type) const {
    return FunManager::isOpenById(SystemId::kDivineSkill) && anyOf(tbShenJiList, type, [](const Value& miracle, const Value& level) {
        // The row of the next level only has to exist, while the cost stands in the row of the
        // present one. At level 3, row 4 must be there and the item of row 3 is needed.
        return getGameShenJiCfgByTypeLv(miracle, level.num() + 1) && holdsCost(getGameShenJiCfgByTypeLv(miracle, level.num())["itemId"]);
    });
}

// Reincarnation, constellations ----------------------------------------------------------------------------------

static bool canPay(const Value& step) { return step["index"] && holdsAll(step["item"], step["itemCnt"]); }

bool RealmState::checkZhuanShiUpgrade() const {
    // Here the limit and the cost stand in the row of the level to be reached, unlike those of
    // miracles and star cores: at level 2, row 3 is read.
    Value step = getGameZhuanShiByIndex(mZhuanShiLv + 1);
    return net().mLevel >= step["LimitLv"].num() && canPay(step);
}

bool RealmState::checkXingXiuUpgrade() const { return canPay(getGameXingXiuByIndex(mXingXiuLv + 1)); }

// The star core --------------------------------------------------------------------------------------------------

void RealmState::initXingHeList(const Value& levels) const { readLevels(tbXingHe, levels); }

int RealmState::getXingHeMidLv() const {
    // Levels 3, 5, 4, 6 and 5 give 3, so one core left behind holds the result down.
    return std::min({getXingHeLv(1), getXingHeLv(2), getXingHeLv(3), getXingHeLv(4), getXingHeLv(5)});
}

bool RealmState::checkXingHeUpgrade(const Value& type) const {
    return anyOf(tbXingHe, type, [](const Value& core, const Value& level) {
        Value row = getGameXingHeCfgByTypeLv(core, level.num());
        // At the top level the next row is missing, so the check fails however many items are
        // held.
        return row && getGameXingHeCfgByTypeLv(core, level.num() + 1) && holdsAll(row["itemId"], row["itemCount"]);
    });
}

// The wheel ------------------------------------------------------------------------------------------------------

void RealmState::initLunPanList(const Value& levels) const { readLevels(tbLunPanList, levels); }

bool RealmState::checkLunPanLottery() const {
    constexpr int kFirstSkill = 13, kLastSkill = 16, kTopLevel = 4;
    for (int skill = kFirstSkill; skill <= kLastSkill; ++skill)
        if (tbLunPanList[skill].i() < kTopLevel) return holdsCost(getGameLunPanConst("choujiang1"));
    return false;
}

// The level is stored before the window and the hints hear of it.
SERVER_ANSWER(S_3431_Int2IdMsg) {
    // Stored only on success, but the event goes out with the result either way, so listeners have
    // to look at it.
    if (result == 0 && msg) net().setShenJiList(msg);
    net().dispatchEvent(S_3431_Int2IdMsg, {{"msg", msg}, {"result", result}});
}
