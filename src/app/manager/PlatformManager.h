// The bridge to the channel's SDK on phones. On a system without one its getters give the defaults.
#pragma once
#include <string>

namespace PlatformManager {

// What the SDK told of the platform, the device and the login, as it came.
struct Device {
    std::string platform, platformId = "morv", channel, agent, flag;
    std::string deviceOs, deviceVender, deviceId, deviceType, versionName, versionCode, isSpecial = "false";
    std::string companyName, cityName, gameName;
    std::string account, token, timeStamp, loginCode, sessionId;
    bool showQuitUI = true;
    int age = 0;
    std::string isRealName = "true", isNeedChenMi = "false";
    int isOBRTTest = 0;
    int battery = 0, batteryState = 0, networkType = 0, statusBarOrientation = 0;
    bool outOfOnlineTime = false;
};
Device& device();

std::string systemName();                          // "android", "ios" or "windows"
inline const std::string& getPlatform() { return device().platform; }
inline const std::string& getPlatformId() { return device().platformId; }
inline int getIsOBRTTest() { return device().isOBRTTest; }

}  // namespace PlatformManager
