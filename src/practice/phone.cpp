/*
 * Writes the messages of a channel's SDK, fields parted by bars, and brings them to the client. On
 * a phone they are laid down as replies to the client's calls; elsewhere they go straight to the
 * platform's listener.
 */
#include "practice/phone.h"

#include "app/manager/platform/PlatformManager.h"
#include "native/channel_sdk.h"
#include "native/device.h"

namespace PracticePhone {

static std::string initOf(const Account& account, bool debug) {
    return "onInit|5062|" + account.channel + "|" + Device::platform() + "|practice|device-1|Practice Phone|1.0.0|1|" +
           (debug ? "1" : "0") + "|0|false";
}

// The default account gives onLogin|player-1|token|1700000000||1|30|true. The empty field keeps
// the later ones in their places.
static std::string loginOf(const Account& account) {
    return "onLogin|" + account.name + "|" + account.token + "|" + account.time + "||1|30|true";
}

void plugIn(bool debug, const Account& account) {
    ChannelSdk::reply("setPlatfromListener", initOf(account, debug));
    ChannelSdk::reply("login", loginOf(account));
    ChannelSdk::reply("logout", "onLogout");
}

void say(const std::string& message) {
    // A message without a bar is its own name: find answers npos, and substr then takes the whole.
    const std::string what = message.substr(0, message.find('|'));
    if (Device::isPhone() && what == "onInit") ChannelSdk::reply("setPlatfromListener", message);
    else if (Device::isPhone() && what == "onLogin") ChannelSdk::reply("login", message);
    else PlatformManager::platform_listener(message);
}

void logInAs(const Account& account) {
    if (Device::isPhone()) return plugIn(false, account);
    Account launched = account;
    launched.channel = "kzgame";                   // the only one for which a PC asks the services
    // Off a phone both messages arrive at once, so the start must be told before the login.
    say(initOf(launched, false));
    say(loginOf(launched));
}

}  // namespace PracticePhone
