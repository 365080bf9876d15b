/*
 * Keeps the levels, gems, artefacts and bag times of the element chapter and its neighbours as the
 * server reports them. A message handler first returns on a nonzero result, then writes into the
 * shared client state and last tells the windows or red dots, which therefore find the new values.
 * Many setters are const although they change lists and records, because they go through Value's
 * const set.
 */
#include "app/const/elements.h"
#include "app/net/NetClient.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/items.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/util.h"
#include "core/durations.h"

constexpr int kArtefacts = 5, kFirstArtefact = 16; // as the server numbers them
enum HolyArtefact { Awakening, Casting };

// Sets a place of a list, which is first filled up when it is too short.
static void setAt(const Value& list, int position, const Value& value, const Value& filler) {
    while (static_cast<int>(list.size()) < position - 1) list.push(filler);
    // For a list of two and position 5, the loop adds fillers at 3 and 4, and this line then sets
    // the fifth.
    list.set(position, value);
}

// Elements outside 1 to kCount are skipped, so a stray number cannot lengthen the list. Elements
// that are not mentioned keep their level, which lets a message carry only some of them.
static void readLevels(const Value& list, const Value& entries) {
    for (const Value& entry : entries.items())
        if (int element = entry["intValue"].i(); element >= 1 && element <= Elements::kCount) list.set(element, entry["intValue2"]);
}

// The chapter ----------------------------------------------------------------------------------------------------

bool ElementState::checkIsOpenYuanSu() const {
    // Open means the first task is done or a chapter task is running; completion below needs the
    // last task done and none running.
    return TaskControl::hasFinishTask(Elements::kTasks[0]) || TaskControl::getTaskByType(Const::TASK_YUANSU);
}
bool ElementState::checkIsActiveYuanSu() const {
    return !TaskControl::getTaskByType(Const::TASK_YUANSU) && TaskControl::hasFinishTask(Elements::kTasks[Elements::kCount - 1]);
}

void ElementState::initYuanSuLevel(const Value& login) const { readLevels(mYuanSuLevel, login["yslvList"]); }
void ElementState::initYuanSuFuMoLevel(const Value& levels) const { readLevels(mYuanSuFuMoLevel, levels); }

SERVER_MESSAGE(S_3102_NoticeOperateResp) {
    if (result != 0) return;
    for (const Value& entry : msg["list"].items()) MainRole::ys_st_levels[entry["intValue"].i()] = entry["intValue2"].i();
    RedNodeManager::checkYuanSuShenTong();
    RedNodeManager::checkMainFuMo();
}

void ElementState::refreshYuanSuLv() const {
    for (const std::string& pair : util::split(net().getPlayerValue(Const::attr_yuansu_lv).str(), ";")) {      // "1,30;2,25"
        auto parts = util::split(pair, ",");
        // Each pair is wrapped as a server entry so that readLevels applies its range check here
        // too. The example sets element 1 to 30 and element 2 to 25; a piece without exactly two
        // parts is passed over.
        if (parts.size() == 2) readLevels(mYuanSuLevel, List{{{"intValue", numberOf(parts[0])}, {"intValue2", numberOf(parts[1])}}});
    }
    FunManager::triggerByYuanSu();
}

int ElementState::getMaxYuanSuLevel() const {
    int highest = 0;
    for (const Value& level : mYuanSuLevel.items()) highest = std::max(highest, level.i());
    return highest;
}

void ElementState::updateYuanSuPetStatus(int status) {
    // Stored first, so that the effect and the event's listeners meet the new status.
    mYuanSuPetStatus = status;
    net().createMyHeroYuanSuEffect();
    net().dispatchEvent(EVENT_YUANSU_HD_CHANGED);
}

void ElementState::initYuanSuPetDanYaoLevel(const Value& elixirs) const {
    for (const Value& elixir : elixirs.items()) mYuanSuPetDanYaoLevel.set(elixir["strValue"], elixir["intValue"]);
}

// Gems -----------------------------------------------------------------------------------------------------------

void ElementState::initYuanSuGemList(const Value& places) const {
    for (const Value& place : places.items()) mYuansuGemList.set(place["index"], place["list"]);
}

Value ElementState::getYuanSuGemListByIndex(const Value& place) const {
    Value holes = mYuansuGemList[place];
    // For an unknown place the caller gets a fresh list, and what he adds to it does not reach
    // mYuansuGemList; use setYuanSuGemItemByPlace to store.
    return holes ? holes : List{};
}

void ElementState::setYuanSuGemItemByPlace(const Value& place, int hole, const Value& item) const {
    if (!mYuansuGemList.has(place)) mYuansuGemList.set(place, List{});
    // Holes skipped on the way are filled with the text "null": the first item in hole 3 gives
    // "null", "null", item.
    setAt(mYuansuGemList[place], hole, item, "null");
}

SERVER_MESSAGE(S_3228_NULL) {                      // the mine was activated
    if (result != 0) return;
    net().mGemActiveState = 1;
    // The cells and miners start from the design constants, not from the message.
    net().setPlayerValue(Const::attr_yuansu_gem_bag, GameConfigManager::getGameYuanSuMineConstByKey("cellCount_Defaul"));
    net().setYuanSuGemMineNums(GameConfigManager::getGameYuanSuMineConstByKey("stonePlayerCount_Default"));
    net().dispatchEvent(EVENT_YUANSU_GEM_MINE_COUNT);
}

// Holy artefacts -------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_3092_Int3IdMsg) {
    if (result != 0) return;
    // intValue chooses between awakening and casting, intValue2 is the place and intValue3 the
    // state; another kind is ignored. The level message below is laid out alike.
    if (msg["intValue"] == Awakening) {
        net().setActiveStateYSSQ(msg["intValue2"], msg["intValue3"]);
        net().dispatchEvent(EVENT_ACTIVE_SHENGQI);
    } else if (msg["intValue"] == Casting) {
        net().setActiveStateYSSQSZ(msg["intValue2"], msg["intValue3"]);
        net().dispatchEvent(EVENT_ACTIVE_SHENGQISZ);
    }
}

SERVER_MESSAGE(S_3093_Int3IdMsg) {
    if (result != 0) return;
    if (msg["intValue"] == Awakening) {
        net().setLevelYSSQ(msg["intValue2"], msg["intValue3"]);
        net().dispatchEvent(EVENT_LEVEL_SHENGQI, {{"b_type", Awakening}});
    } else if (msg["intValue"] == Casting) {
        net().setLevelYSSQSZ(msg["intValue2"], msg["intValue3"]);
        net().dispatchEvent(EVENT_LEVEL_SHENGQISZ, {{"b_type", Casting}});
    }
}

// Hidden weapons, divine artefacts -------------------------------------------------------------------------------

SERVER_MESSAGE(S_3200_IntIdMsg) {                  // the first weapon comes with it
    if (result != 0) return;
    net().setAnQiActiveState(msg["intValue"]);
    // Until a weapon has an entry, getAnQiLevelByType answers -1 and not 0, so this entry is what
    // makes the first one count as present.
    net().setAnQiLevelByType(1, 1);
    net().dispatchEvent(EVENT_ACTIVE_ANQI);
}

void ElementState::setShenQiActiveByIndex(int index, int state) const {
    // An index outside 1 to 5 is dropped silently.
    if (index >= 1 && index <= kArtefacts) setAt(mShenQiState, index, state, 0);
}

void ElementState::setShenQiLevelByIndex(int index, int level) const {
    if (index >= 1 && index <= kArtefacts) setAt(mShenQiLevel, index, level, 0);
}

SERVER_MESSAGE(S_349_IntIdMsg) {
    if (result != 0) return;
    // The server's 16 becomes index 1 and its 20 index 5. The event still carries the server's
    // number, so listeners must convert it themselves.
    net().setShenQiActiveByIndex(msg["intValue"].i() - kFirstArtefact + 1, 1);
    net().dispatchEvent(EVENT_SHENQI_ACTIVE, {{"index", msg["intValue"]}});
}

// The XuMi bag ---------------------------------------------------------------------------------------------------

void ElementState::refreshXuMiActiveState() {
    double hours = GameConfigManager::getGameXuMiConstByKey("time").num();
    // The result is a snapshot that does not expire by itself: call this again before relying on
    // it. With a time of 2 the bag is active until two hours after the start, and no longer at
    // that very moment.
    mIsActiveXuMiBag = mXuMiStartTime + hours * kHourMs > net().getServerTime();
}

SERVER_MESSAGE(S_3095_IntStrMsg) {
    if (result != 0) return;
    // The start must be stored before the refresh, which computes from it.
    net().mXuMiStartTime = msg["strValue"].num();
    net().refreshXuMiActiveState();
    net().dispatchEvent(EVENT_XUMI_ACTIVE);
}
