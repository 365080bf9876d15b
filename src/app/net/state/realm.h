// Divine beasts, miracles, reincarnation, constellations, the wheel and transformation.
#pragma once
#include "core/value.h"

struct RealmState {
    int mHuanHuaLv = 0;
    Value mHuanHuaList = Record{}, tbRareTreasuresList = List{}, tbShenShouList = Record{}, tbShenJiList = Record{}, tbXingHe = Record{}, tbLunPanList = Record{};
    int mZhuanShiLv = 0, mXingXiuLv = 0;

    Value getZhenBaoInfoByPlace(const Value& place) const;     // the id of the rare treasure that is worn there
    void setHuanHuaLv(const Value&) {}
    void insertHuanHuaList(const Value&) {}
    void initXingHeList(const Value&) {}
    void initShenShouList(const Value&) {}
    void initZhenBaoList(const Value&) {}
    void initLunPanList(const Value&) {}
    void initShenJiList(const Value&) {}
};
