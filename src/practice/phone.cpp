#include "practice/phone.h"

#include "native/channel_sdk.h"
#include "native/device.h"

void PracticePhone::plugIn(bool debug) {
    std::string system = Device::platform();
    ChannelSdk::reply("setPlatfromListener",
                      "onInit|5062|nelk|" + system + "|practice|device-1|Practice Phone|1.0.0|1|" + (debug ? "1" : "0") + "|0|false");
    ChannelSdk::reply("login", "onLogin|player-1|token|1700000000||1|30|true");
    ChannelSdk::reply("logout", "onLogout");
}
