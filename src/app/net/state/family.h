// The guild of the player and those at war with it.
#pragma once
#include "core/value.h"

struct FamilyState {
    // The server's record, and two fields of our own: the ids of hostile guilds (_pkFamily) and the panels of running
    // guild plays (_panels).
    Value _familyInfo = Record{{"_pkFamily", List{}}};
    int _familyApply = 0;                          // 1: applications wait for an answer

    int getFamilyApplyState() const { return _familyApply; }
    const Value& getFamilyInfo() const { return _familyInfo; }
    Value getFamilyInfoByKey(const Value& field) const;        // nothing when it is absent or false
    void reSetFamilyInfoByKey(const Value& field, const Value& value) const { _familyInfo.set(field, value); }
    void setFamilyInfo(const Value& change) const;
    Value getPkFamilys() const { return _familyInfo["_pkFamily"]; }
    void setDiduiFamilys(const Value& guilds) const { _familyInfo.set("_pkFamily", guilds ? guilds.copy() : List{}); }
    void refreshNearPlayersName() const;           // hostile players have a colour of their own

    bool hasFamily() const;
    void sendMsgAndGetFamilyInfo() const;
    void closeFamilyTab() const;
};
