/*
 * Holds the one Device record, created with its defaults at the first call and shared by all
 * callers, and names the system chosen at compile time.
 */
#include "app/manager/PlatformManager.h"

namespace PlatformManager {

Device& device() {
    static Device device;
    return device;
}

std::string systemName() {
#if defined(__ANDROID__)
    return "android";
#elif defined(__APPLE__)
    return "ios";
#else
    return "windows";
#endif
}

}  // namespace PlatformManager
