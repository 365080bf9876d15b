// How far each place of equipment was forged.
#pragma once
#include "core/value.h"

struct StrengthenState {
    // Place -> {index = place, lv}
    Value intensifyList = Record{};                // strengthening
    Value feishengintensifyList = Record{};        // of ascension equipment
    Value zhuanshengIntensifyList = Record{};      // of rebirth equipment; "count" results since the last rise too
    Value zhulingList = Record{};                  // soul infusion
    Value yuansuIntensifyList = Record{};          // "31_0" = element kind and place -> {type, index, lv}
    Value tbSHQPGongMingState = Record{};          // resonance of the three souls: position from 1 -> 1 when active

    void _initIntensifyList(const Value& levels) const;        // of the login records
    void _initFsIntensifyList(const Value& levels) const;
    void _initZhuanShengIntensifyList(const Value& levels) const;
    void _initYuanuSIntensifyList(const Value& levels) const;
    void _initZhulingList(const Value& levels) const;
    void initSanHunQiPoGongMingList(const Value& states) const;

    void updataYuanSuIntensifyList(const Value& level) const;  // {intValue = element kind, intValue2 = place, intValue3 = level}
    void updateSanHunQiPoGongMingList(const Value& position, const Value& state) const { tbSHQPGongMingState.set(position, state); }
};
