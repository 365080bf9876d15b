// What net().checkVipLevel(kind, level) and MyUtil::checkPrivilege are asked for: a VIP level, or one of the three cards.
#pragma once

namespace Privilege {

inline constexpr int kByLevel = 1, kByCard = 2;    // kinds
inline constexpr int kDiamondCard = 1, kStarCard = 2, kKingCard = 3;
inline constexpr int kRecyclingLevel = 5;          // from here on the player recycles without a merchant
inline constexpr int kLastPlainLevel = 12;         // the levels above it are shown as "SVIP", counted from 1 again

}  // namespace Privilege
