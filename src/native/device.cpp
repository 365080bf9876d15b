/*
 * Holds the name of the platform the client acts as, "windows" at first; setPlatform reports an
 * unknown name and keeps the old one.
 */
#include "native/device.h"

#include "core/report.h"

namespace {
std::string kind = "windows";
}

namespace Device {

const std::string& platform() { return kind; }

void setPlatform(std::string_view name) {
    if (name == "windows" || name == "windows1" || name == "android" || name == "ios") kind = name;
    else reportError("no such platform: " + std::string(name));
}

bool isAndroid() { return kind == "android"; }
bool isIos() { return kind == "ios"; }

}  // namespace Device
