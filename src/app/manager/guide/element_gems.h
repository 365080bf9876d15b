// What the bag offers for the element gems of one place of the equipment: the first of these that one of its holes allows.
#pragma once

namespace GuideManager {

enum class GemStep { None, Open, Replace, Add };
GemStep findYuanSuGemStep(int place);

int getYuanSuTotalLevel();                         // of the four elements, by which the holes open
bool hasRechargedForMiShu();                       // this week, enough for the mine's secretary

}  // namespace GuideManager
