// The elements of bosses and their shields.
#pragma once
#include "app/const/Const.h"
#include "app/const/elements.h"
#include "engine/widgets.h"

namespace BossHall {

struct Element {
    const char* name;
    Color color;
    int shield, mostShield;                        // values of a monster
};

inline constexpr Element kElements[Elements::kCount]{
    {"风", {110, 220, 130}, Const::attr_feng_hp, Const::attr_feng_maxhp},
    {"火", {255, 120, 70}, Const::attr_huo_hp, Const::attr_huo_maxhp},
    {"冰", {110, 200, 255}, Const::attr_bing_hp, Const::attr_bing_maxhp},
    {"雷", {200, 140, 255}, Const::attr_lei_hp, Const::attr_lei_maxhp},
};

}  // namespace BossHall
