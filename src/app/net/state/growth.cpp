/*
 * Carries a change of the character's level through the client and keeps the figures for
 * achievements, dice and supernatural power. changeLevel is the centre: it stores the level and
 * what derives from it, then sends the event and wakes the tasks, functions and settings that
 * depend on it, and reports to the channel. The other parts follow one pattern: store the value,
 * then dispatch an event.
 */
#include "app/net/NetClient.h"

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/SoundConst.h"
#include "app/const/item_ids.h"
#include "app/control/task/TaskControl.h"
#include "app/editions.h"
#include "app/manager/SoundManager.h"
#include "app/manager/TuijianManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/config/parse.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/platform/PlatformManager.h"

constexpr int kHidesMonsters = 150;                // at this level the setting that hides monsters is switched on

// The level ------------------------------------------------------------------------------------------------------

void GrowthState::setComposeDanNeedNum() {
    mLevelUpNeed = GameConfigManager::getDanByLevel(mLevel).str();
    Value recipe = GameConfigManager::getGameCompositeById(mLevelUpNeed);
    // Each material reads "id,count". Only the pill fragment matters here: an entry with its id
    // and a count of 10 sets mLevelDanNum to 10.
    for (const Value& material : GameConfigManager::splitList(recipe["item1"]).items()) {
        auto part = util::split(material.str(), ",");
        if (part.size() == 2 && part[0] == ItemId::kLevelPillPart) mLevelDanNum = Value(part[1]).i();
    }
}

// Reports the new level to the channel. Where that wants more than the level, the server prepares the data first.
static void tellChannel() {
    auto submit = [] { PlatformManager::doSDKSubmitExtendDataExtend(Const::SDK_SUBMIT_LEVEL_UP); };
    if (game::isWindow()) return;
    // With no submitData the level alone is reported, without asking the server first.
    if (net().submitData.empty()) return submit();
    net().sendPacketCallBack(C_52_NULL, {}, [submit, level = net().mLevel](const Value& body, int result) {
        // The level may have changed again before the answer. If 80 was asked for and the
        // character is now 81, this report is dropped, as the change to 81 started its own.
        if (body && result == 0 && net().mLevel == level) submit();
    });
}

void GrowthState::changeLevel(int level, int before) {
    if (level == before) return;
    // This compares with the old mLevel, so it must come before the assignment. Going from 80 to
    // 79 sends is_sub as true.
    bool lost = level < mLevel;
    mLevel = level;
    // The pill is looked up by mLevel, so the new level has to be stored already, and listeners of
    // the event below find both up to date.
    setComposeDanNeedNum();
    roleLevelUpTime = net().getServerTime();
    net().dispatchEvent(EVENT_LEVEL_CHANGE, {{"is_sub", lost}});
    TaskControl::triggerEveryDayTaskByLv(level);
    FunManager::triggerByLv(level);
    TaskControl::refreshXuanShangTask();           // it goes by its system, which may have opened just now
    net().checkItemTipsByLevel();
    if (level == kHidesMonsters) UserConfig::autoShieldMonster();
    SoundManager::playEffect(SoundConst::UPDATE_SE);
    tellChannel();
    TuijianManager::trrigerBylV();
}

// Achievements ---------------------------------------------------------------------------------------------------

void GrowthState::setAchievePoint(const Value& points) {
    // The points are kept twice, as a player attribute and as a number here. Both are written
    // before listeners are told.
    net().setPlayerValue(Const::attr_achieve_point, points);
    achievePoint = points.i();
    net().dispatchEvent(EVENT_ACHIEVE_CHANGE);
}

void GrowthState::setAchieveLevel(const Value& level) {
    achieveLevel = level.i();
    net().dispatchEvent(EVENT_ACHIEVE_CHANGE);
}

static void addRewards(int count) {
    net().achievementCount += count;
    net().dispatchEvent(EVENT_ACHIEVE_CHANGE);
}

void GrowthState::subAchievementCount() { addRewards(-1); }
SERVER_MESSAGE(S_1284_IdMsg) { addRewards(1); }

// Dice and supernatural power ------------------------------------------------------------------------------------

SERVER_MESSAGE(S_43_IntIdMsg) {
    // The old roll is taken out in the same step, since the event carries both values.
    int before = std::exchange(net().mShaizi, msg["intValue"].i());
    net().dispatchEvent(EVENT_ATTR_SHAIZI, {{"oldValue", before}, {"newValue", net().mShaizi}});
}

SERVER_MESSAGE(S_2007_IntIdMsg) {
    if (result != 0) return;
    net().setPlayerValue(Const::attr_ShenTong, msg["intValue"]);
    net().dispatchEvent(EVENT_STLEVEL_CHANGE, {{"msg", msg}, {"result", 0}});
}
