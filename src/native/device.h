// What the client runs on.
#pragma once
#include <string>
#include <string_view>

namespace Device {

// "windows" is the development PC, "windows1" the PC client, else "android" or "ios". A start option sets it, so
// that one program plays all four.
const std::string& platform();
void setPlatform(std::string_view kind);

bool isAndroid();
bool isIos();
inline bool isPhone() { return isAndroid() || isIos(); }

}  // namespace Device
