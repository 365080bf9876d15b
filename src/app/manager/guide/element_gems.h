// The levels of the elements, and the element gems of one place of the equipment.
#pragma once

namespace GuideManager {

enum class GemStep { None, Open, Replace, Add };   // what the bag offers: the first of these that one of the holes allows
GemStep findYuanSuGemStep(int place);

int getYuanSuTotalLevel();                         // of the four elements, by which the holes open
int getYuanSuHighestLevel();
bool hasRechargedForMiShu();                       // this week, enough for the mine's secretary

}  // namespace GuideManager
