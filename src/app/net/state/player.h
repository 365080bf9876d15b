// Who the character is and what it owns in currencies; the login records.
#pragma once
#include "core/value.h"

struct PlayerState {
    Value playerData = Record{}, playerDataPre = Record{}, playerDataPre2;   // the three login records as received
    int gm = 0, svrVersion = 0;
    std::string submitData;

    std::string mId, mServerID;
    std::string mOriganlName, mNamePre, mName;     // "1_s2.Name", "s2", "Name"
    std::string mRoleCreateTime;                   // ms
    double roleLevelUpTime = 0;                    // server ms of the last level change
    int mJob = 0, mLevel = 0;
    std::string mLevelUpNeed;                      // the pill composition for this level
    int mLevelDanNum = 0;
    double mAttackSpeed = 1;
    int mAttackMode = 0, mShaizi = 0;
    int vipExp = 0, achievePoint = 0, achieveLevel = 0, achievementCount = 0;
    int64_t mLoginTime = 0, mPreStay = 0;          // s
    double mGold = 0, mBindGold = 0, mMoney = 0;

    std::string mCurMapId, mLastMapId;
    Value mDelayMsg158;                            // a map switch held back until the game scene is up
    bool need_play_turnmap = false, isFuBen = false;
    Value mapShieldRule = List{};

    Value getPlayerValue(Key) const { return {}; }
};
