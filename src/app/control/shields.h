// The element shields of a boss.
#pragma once
#include <algorithm>
#include <array>

#include "app/const/Const.h"
#include "native/world/ghosts.h"

// Tells whether a boss has a shield left: one of the four element values above 0 is enough.
inline bool hasShield(const CCNetGhost& boss) {
    using namespace Const;
    constexpr std::array kShields{attr_feng_hp, attr_huo_hp, attr_bing_hp, attr_lei_hp};
    return std::ranges::any_of(kShields, [&](int shield) { return boss.NetAttr(shield).num() > 0; });
}
