// Flying swords and strange beasts, of which one is the mount, and the demon forms that show over the figure.
//
// A type has a record {type, level, exp}, a skin {type = its id, level}; level 0 is not activated. Ids of skins are
// above 999. What shows is kept in the player's values.
#pragma once
#include "core/value.h"
#include "native/world/ghost.h"

struct BeastState {
    Value feijianList = Record{}, feijianHHList = Record{}, yishouList = Record{}, yishouHHList = Record{};
    Value tbRuMo = Record{};                       // types above 5 are appearances

    // The events that sell swords and beasts: gift -> 1 bought, 2 claimed; reward for several -> 2 claimed
    Value mFeijianhdgmList = Record{}, mFeijianhdlqList = Record{}, mYiShouhdgmList = Record{}, mYiShouhdlqList = Record{};
    int mFeiJianBuyCount = 0, mYishouBuyCount = 0; // kills of their bosses that were bought today
    void startDay() { mFeiJianBuyCount = mYishouBuyCount = 0; }

    // From the login records
    void initFeiJianList(const Value& levels) const;
    void initYiShouList(const Value& levels) const;
    void initFeiJianHHList(const Value& skins) const;
    void initYiShouHHList(const Value& skins) const;
    void initRuMoList(const Value& levels) const;
    void initFeiJianHdgmList(const Value& gifts) const;
    void initYiShouHdgmList(const Value& gifts) const;
    void initFeiJianHdlqList(const Value& rewards) const;
    void initYiShouHdlqList(const Value& rewards) const;
    int getFeijianHdgmCount() const;               // claimed gifts
    int getYiShouHdgmCount() const;

    // What was just activated becomes the mount at once.
    void setFeiJianList(const Value& type, int level, int exp) const;
    void setFeiJianHHList(const Value& skin, int level) const;
    void setYiShouInfo(const Value& type, const Value& change) const;          // {intValue = level, intValue2 = exp}
    void setYiShouHHInfo(const Value& skin, const Value& change) const;        // {intValue2 = level}
    void setRuMoInfo(const Value& type, const Value& change) const;            // {intValue = level, intValue2 = exp}

    Value getFeiJianList(const Value& type = {}) const { return type ? feijianList[type] : feijianList; }
    const Value& getFeiJianHHList() const { return feijianHHList; }
    Value getFeiJianHHListByPlace(const Value& skin) const { return feijianHHList[skin]; }
    // Without an argument a new list of all; skins in the order of their rows.
    Value getFeiJianHHInfo(const Value& skin = {}) const;
    Value getYiShouHHInfo(const Value& skin = {}) const;
    Value getYiShouInfo(const Value& type = {}) const;
    Value getRuMoInfo(const Value& type = {}) const;
    bool checkFeiJianActiveNums(int needed) const;
    bool checkYiShouActiveNums(int needed) const;

    // The mount. A sword and a beast exclude one another; 0 is none.
    struct MountLook { bool isBig = false, one_dir = false; };
    void setFeiJianShowId(const Value& id, int kind) const;    // 1 a sword, 2 a beast
    Value getFeiJianShowId() const;
    Value getYiShouShowId() const;
    int getMountId(const Value& sword, const Value& beast, MountLook look) const;  // the effect that shows; without ids the player's own
    int getMountId(const Value& sword = {}, const Value& beast = {}) const { return getMountId(sword, beast, {}); }
    void upDataFeiJianShow(CCNetGhost entity = {}) const;      // of any player; nobody is the own figure

    // Demon forms
    int getRuMoShowType() const;
    int getRuMoShowResId(bool big = false) const;
    int getRuMoShowResIdOther(const Value& type, bool big = false) const;
    void setRuMoShowResId(CCNetGhost entity = {}, const Value& id = {}) const;
    bool checkRuMoUpgrade(const Value& type = {}) const;       // one could be raised now
};
