// Items that the code knows by their id, in several places.
#pragma once

namespace ItemId {

inline constexpr char kLevelPillPart[] = "I3500000";           // level pills are composed of it

}  // namespace ItemId
