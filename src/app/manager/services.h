// What the managers of the platform and the login ask of the parts built on top of them. Each of those puts its own
// function here; the ones below are those of a client that has no game yet.
#pragma once
#include <functional>
#include <string>

#include "core/value.h"

namespace Services {

// The network client
inline std::function<void(const std::string& host, const std::string& port)> connect = [](auto&, auto&) {};
inline std::function<bool(const Value& line)> sendChat = [](const Value&) { return false; };   // false: refused
inline std::function<Value(int attribute)> getPlayerValue = [](int) { return Value(); };
inline std::function<double()> getDiamond = [] { return 0.0; };

// The screen
inline std::function<void()> setLayoutParam = [] {};
inline std::function<void(const std::string& text, std::function<void()> confirmed)> alertOk = [](auto&, const auto&) {};
inline std::function<void()> endProcess = [] {};

// The saved settings
inline std::function<void(const Record& values)> saveSettings = [](auto&) {};

}  // namespace Services
