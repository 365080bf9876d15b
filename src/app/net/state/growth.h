// The level of the character and what it achieved.
#pragma once
#include <string>

#include "core/value.h"

struct GrowthState {
    int mLevel = 0;
    double roleLevelUpTime = 0;                    // server ms of the last level change
    std::string mLevelUpNeed;                      // the level pill that helps at this level; empty below the first
    int mLevelDanNum = 0;                          // fragments that one takes
    int mShaizi = 0;                               // the highest roll of the dice that adds attributes
    int achievePoint = 0, achieveLevel = 0;
    int achievementCount = 0;                      // rewards that wait

    void changeLevel(int level, int before);       // up or down
    void setComposeDanNeedNum();
    void setAchievePoint(const Value& points);
    void setAchieveLevel(const Value& level);
    void subAchievementCount();                    // a reward was taken
};
