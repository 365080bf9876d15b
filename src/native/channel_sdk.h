// The publishing channel's SDK on a phone: logins, payments, the device's state. This one stands in for it. It
// keeps the calls, and answers them as it was told to.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/value.h"

namespace ChannelSdk {

// The general call: a JSON text on "android", the record itself on "ios", nothing elsewhere. Its member "func"
// names what the SDK is to do.
void callPlatformFunc(const Value& request);

// The plain methods: "restartApp", "getVersionCode", "getSDCardPath", "installApk", "getNetworkType",
// "getBatteryQuantity", "onLoadNativeLibraries". Nothing where the SDK has no answer.
Value callMethod(std::string_view method, const Value& argument = {});

// Texts of fields separated by "|", one at a time, between frames.
using Listener = std::function<void(const std::string& message)>;
void setPlatfromListener(Listener listener);
void send(std::string message);                    // from the SDK to the game

// Telling the stand-in what to do. "func" is a func of callPlatformFunc, or "setPlatfromListener".
void reply(std::string func, std::string message);     // this message follows each such call
void setResult(std::string method, Value result);      // what a plain method gives

struct Call {
    std::string method;
    Value argument;                                // as it was passed: a text on "android", a record on "ios"
    std::string func;                              // of callPlatformFunc
};
std::vector<Call>& calls();                        // the latest ones
void reset();                                      // no listener, replies, results or calls

}  // namespace ChannelSdk
