// The "type" of a row of GameEquips and of GameItems. The two tables count on their own: 21 is rebirth equipment in the one and
// a drug in the other.
#pragma once

namespace EquipType {

inline constexpr int kRole = 0;                    // what the figure itself wears, the demon slayer's set and the beasts' orbs too
inline constexpr int kGuard = 1, kWing = 2, kRing = 3, kSpirit = 4, kPrimordial = 5;
inline constexpr int kAscension = 6, kInnerAscension = 7;
inline constexpr int kOrnament = 9, kHonour = 10, kCrossServer = 11;
inline constexpr int kHuntedSoul = 12, kHolySoul = 16, kBeastSoul = 20;
inline constexpr int kWind = 13, kFire = 17, kIce = 18, kThunder = 19;
inline constexpr int kRebirth = 21, kHolyArtefact = 22, kCombo = 23, kSixPaths = 24, kReincarnation = 25;
inline constexpr int kDragonPearl = 26, kStarTransform = 27;

inline constexpr int kUnappraised = 10;            // the "type3" of honour equipment whose values are not known yet

inline bool isOfElement(int type) { return type == kWind || type == kFire || type == kIce || type == kThunder; }

}  // namespace EquipType

namespace ItemType {

inline constexpr int kForging = 26, kGem = 27, kTreasureMap = 30, kBook = 40, kSpecial = 46, kCard = 51, kTreasure = 52;
inline constexpr int kArtefact = 53, kElement = 57, kElementGem = 58;

}  // namespace ItemType
