// How far HUD parts keep from the notch of a phone. 0 until the platform tells of one.
#pragma once

inline double G_Adapt_Left = 0, G_Adapt_Right = 0, G_Adapt_Top = 0, G_Adapt_Bottom = 0;

namespace LayoutManager {

void setLayoutParam();                             // when the phone turned or the window changed

}  // namespace LayoutManager
