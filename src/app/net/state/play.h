// Bounties, the red-packet boss, lucky drops and other plays of the day.
#pragma once
#include <string>

#include "core/value.h"

struct PlayState {
    Value xuanshangInfo = Record{};                // the bounties as the server told them: groupList, bossList
    bool mXuanShangEnd = false;                    // there are none any more
    bool isBossRedPoint = false;                   // a bounty's reward waits
    std::string mHongBaoBoss;                      // the monster that carries the red packets
    Value luckyLootInfo = List{};                  // {strValue = kind, intValue = count}; "svip" kinds are those of super VIPs
    Value _shiefInfo = Record{};                   // the thief and its frogs, as told
    double mKfLsJieDuanTime = 0;                   // end of the league's stage, server ms

    void startDay();                               // the red packets' boss is yet to come
    void setBossXSRed(bool on);

    // Kinds of bosses with a bounty: the first reward of a kind is earned by killing all of it.
    const Value& getXuanShangInfo() const { return xuanshangInfo; }
    bool checkIsNotFinishXS() const { return getNearXSIndex() >= 0; }
    int getNearXSIndex() const;                    // the first kind that is still to be killed, -1 without one
    int getNearNotFinishXSIndex() const;           // the first whose reward was not taken
    Value getXSBossStateByGroupId(int kind) const; // of the reward: 0 not earned, 1 can be taken, 2 was
    int getXSSkillNums(int kind) const;            // killed bosses
    void checkIsFinishXS(const Value& bossId) const;           // its kind may be complete
};
