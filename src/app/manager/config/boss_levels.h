// The levels of the field bosses, grade by grade.
#pragma once

namespace GameConfigManager {

inline constexpr int kFieldBossLevels[]{300, 400, 500, 600, 700, 800, 1000, 1100, 1200, 1300, 1500, 1700, 1900, 2000};

}  // namespace GameConfigManager
