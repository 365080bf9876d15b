// The four elements, as tables and messages number them: 1 wind, 2 fire, 3 ice, 4 lightning.
#pragma once

namespace Elements {

inline constexpr int kCount = 4;
inline constexpr const char* kWords[kCount]{"feng", "huo", "bing", "lei"};             // in the names of pictures and attributes
inline constexpr const char* kTasks[kCount]{"Ys1001", "Ys1002", "Ys1003", "Ys1004"};   // they wake one after the other

}  // namespace Elements
