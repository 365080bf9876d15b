// What the game recommends today: the first of today's rows of GameJinRiTuiJian, by priority, that the player has not met.
//
// Only a change that belongs to the row on show tests it again, and the rows before it rest until a reset.
#pragma once
#include <optional>

namespace TuijianManager {

void init();                                       // at the start, and after each logout
void dispose();
void initData();                                   // at the login and each new day
void initIndex();                                  // back to the first row
void getTodayRecommend();                          // lists today's rows anew
// Walks on from the row on show, or from this position, and tells what it found: EVENT_JINRITUIJIAN_STATE {id}.
void updateTuijianState(std::optional<int> position = {});
void forceRefresh();                               // walks from the first row
void trrigerBylV();                                // after a change of level

}  // namespace TuijianManager
