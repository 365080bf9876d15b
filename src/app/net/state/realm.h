// Growth by single steps, each with its cost in items: transformation, rare treasures, divine beasts, miracles,
// reincarnation, constellations, the star core and the wheel. The checks tell whether a step could be made now.
#pragma once
#include "core/value.h"

struct RealmState {
    int mHuanHuaLv = 0;
    Value mHuanHuaList = Record{};                 // unlocked looks -> true
    void setHuanHuaLv(const Value& level) { mHuanHuaLv = level.i(); }
    int getHuanHuaLv() const { return mHuanHuaLv; }
    void insertHuanHuaList(const Value& look) const { mHuanHuaList.set(look, true); }
    bool checkIsHuanHuaById(const Value& look) const { return bool(mHuanHuaList[look]); }

    Value tbRareTreasuresList = List{};            // ids, at most one for each place
    void initZhenBaoList(const Value& treasures) const;
    void updateZhenBaoInfo(const Value& treasure) const;       // takes the place of the one before
    const Value& getZhenBaoInfo() const { return tbRareTreasuresList; }
    Value getZhenBaoInfoByPlace(const Value& place) const;

    Value tbShenShouList = Record{};               // divine beast -> {index = its type, lv, skillLv, exp}
    void initShenShouList(const Value& beasts) const;
    void setShenShouList(const Value& beast) const { tbShenShouList.set(beast["index"], beast); }
    bool checkShenShouSkillUpgrade(const Value& type = {}) const;

    Value tbShenJiList = Record{};                 // miracle -> level
    void initShenJiList(const Value& levels) const;
    void setShenJiList(const Value& entry) const { tbShenJiList.set(entry["intValue"], entry["intValue2"]); }
    bool checkShenJiUpgrade(const Value& type = {}) const;

    int mZhuanShiLv = 0, mXingXiuLv = 0;
    void raiseXingXiu() { ++mXingXiuLv; }
    bool checkZhuanShiUpgrade() const;
    bool checkXingXiuUpgrade() const;

    Value tbXingHe = Record{};                     // core 1 to 5 -> level
    void initXingHeList(const Value& levels) const;
    void setXingHeInfo(const Value& type, const Value& change) const {
        if (change) tbXingHe.set(type, change["intValue2"]);
    }
    const Value& getXingHeTb() const { return tbXingHe; }
    int getXingHeLv(const Value& type) const { return tbXingHe[type].i(); }
    int getXingHeMidLv() const;                    // the lowest of the five
    bool checkXingHeUpgrade(const Value& type = {}) const;

    Value tbLunPanList = Record{};                 // 1 to 12 the cells, 13 to 16 the skills -> level
    void initLunPanList(const Value& levels) const;
    void setLunPanList(const Value& levels) const { initLunPanList(levels); }
    bool checkLunPanLottery() const;
};
