// Who the character is, what it owns in currencies, and its values on the map.
#pragma once
#include <string>

#include "core/value.h"
#include "native/world/ghost.h"

struct PlayerState {
    int gm = 0, svrVersion = 0;
    std::string submitData;                        // for the channel's reports, joined by ","

    std::string mId, mServerID;
    std::string mOriganlName, mNamePre, mName;     // "yy_s2.Name", "s2", "Name"
    std::string mRoleCreateTime;                   // ms
    int mJob = 0;
    double mAttackSpeed = 1;
    int mAttackMode = 0;
    int vipExp = 0;
    int64_t mLoginTime = 0, mPreStay = 0;          // s
    double mGold = 0, mBindGold = 0, mMoney = 0;

    // Values by AttributeIndex; there are none before the character's entity is built.
    CCNetGhost mainGhost;
    Value getPlayerValue(int key) const { return mainGhost.NetAttr(key); }
    void setPlayerValue(int key, const Value& value) const {
        if (mainGhost) mainGhost.setNetValue(key, value);
    }

    void setAttackMode(int mode) { mAttackMode = mode; }
    void setVipExp(double exp) { vipExp = static_cast<int>(exp); }
    double getDiamond() const { return mGold + mBindGold; }
    double getUnbindGold() const { return mGold; }
    Value getRechargeRmb() const { return getPlayerValue(Const::attr_ZRMB); }
    Value getFirstRechargeRmb() const { return getPlayerValue(Const::attr_first_recharge); }
    Value getTodayRecharge() const { return getPlayerValue(Const::attr_todayrecharge_rmb); }
    Value getTodayRechargeGold() const { return getPlayerValue(Const::attr_todayrecharge_gold); }
    void checkAutoXiuLian() const;                 // the next cultivation level, when the player wants that

    // Names
    void keepName(std::string_view fullName);      // with its parts
    void setName(std::string_view fullName);       // after a renaming
    std::string getRealName(const Value& fullName) const;      // as the screens show it: without the own server
    int getRealServerIndex() const;                // the 12 of "yy_s12"
};
