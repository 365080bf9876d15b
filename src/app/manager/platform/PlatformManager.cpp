/*
 * Receives the messages of the channel's SDK and turns them into stored data, callbacks and events
 * for the game. platform_listener splits a message and finds its key in a table; the handler there
 * writes the fields into the one shared State, then runs a callback or sends an event. A callback
 * has to be set before its message arrives, because a message without one is not kept for later.
 * The functions at the end go the other way and ask the SDK; the network type and the battery
 * level are remembered in the same DeviceInfo that the messages update.
 */
#include "app/manager/platform/PlatformManager.h"

#include <iterator>

#include "app/MyApp.h"
#include "app/const/Const.h"
#include "app/editions.h"
#include "app/manager/HttpManager.h"
#include "app/manager/LayoutManager.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/Com_prompt.h"
#include "app/util.h"
#include "native/channel_sdk.h"
#include "native/device.h"

namespace {

struct State {
    PlatformManager::DeviceInfo device;
    std::function<void()> sdkInit, sdkLogin, sdkLogout, enterWaiting;
    std::function<void(bool)> pay;
    std::function<void(const std::string&)> apkNeedUpdate;
};

State& state() {
    // Made at the first call, so the getters in the header work however early they are used.
    static State state;
    return state;
}

// The fields of a message, counted from 1. One beyond the last is missing, which is not the same as empty.
struct Fields {
    std::vector<std::string> texts;
    bool has(size_t n) const { return n <= texts.size(); }
    // A missing field reads as empty, so code that must tell the two apart has to ask has first.
    // Fields start at 1; 0 must not be asked for.
    std::string operator[](size_t n) const { return has(n) ? texts[n - 1] : ""; }
    int number(size_t n) const { return Value((*this)[n]).i(); }
    void into(std::string& target, size_t n) const {
        // A missing field leaves the target as it was, while one that is present but empty clears
        // it.
        if (has(n)) target = texts[n - 1];
    }
};

void call(const std::function<void()>& function) {
    // Runs a copy, because the function may set another callback in its own place while it runs.
    // One that was not set is skipped.
    if (auto copy = function) copy();
}

bool isPorlan() { return game::isEqualPid("porlan") || game::isEqualPid("porlan1"); }

// The plain "obrt" is no ad-buy channel, but its SDK sends the same fields.
bool hasObrtSdk() { return game::isOBRT() || game::isEqualPid("obrt"); }

void fillPorlanChannel() {
    std::string& channel = state().device.channel;
    // An empty channel or "0" becomes "54". Both onInit and onLogin need this, as a login
    // overwrites the channel.
    if (isPorlan() && (channel.empty() || numberOf(channel, -1) == 0)) channel = "54";
}

void onInit(const Fields& fields) {
    auto& d = state().device;
    // The order is that of the message: field 1 is the key, so platform is field 2 and versionCode
    // field 9. A short message leaves the remaining defaults, such as the platformId, in place.
    std::string* inOrder[]{
        &d.platform, &d.platformId, &d.deviceOs, &d.deviceVender, &d.deviceId, &d.deviceType, &d.versionName, &d.versionCode,
    };
    for (size_t i = 0; i < std::size(inOrder); ++i) fields.into(*inOrder[i], i + 2);
    if (fields.has(10)) IS_DEBUG_PLATFORM = fields.number(10);
    // Field 11 has two meanings, so the platform must have been read by the loop above. For "morv"
    // it is channel and agent at once; elsewhere it is the flag, where "0" means none.
    if (fields.has(11) && d.platform == "morv") d.channel = d.agent = fields[11];
    else if (fields.has(11)) d.flag = fields[11] == "0" ? "" : fields[11];
    if (hasObrtSdk()) {
        if (fields.has(12)) {
            // With this SDK field 12 is the company, so it cannot tell of a special screen, and
            // the value is set to "false".
            d.isSpecial = "false";
            d.companyName = fields[12];
        }
        if (fields.has(13)) {
            // One field carries both names, as "city,game"; without a comma the game's name is
            // empty.
            Fields names{util::split(fields[13], ",")};
            d.cityName = names[1];
            d.gameName = names[2];
        }
    } else {
        fields.into(d.isSpecial, 12);
    }
    // The channel "ferro" with sub-channel 16 goes on as "dusker". This comes before the callback,
    // so whoever is told of the init reads the final id.
    if (d.platformId == "ferro" && numberOf(d.channel) == 16) d.platformId = "dusker";
    fillPorlanChannel();
    call(state().sdkInit);
}

void onLogin(const Fields& fields) {
    auto& d = state().device;
    // Unlike onInit, a login replaces the old values even when a field is missing: the account or
    // token is then empty, not left over from the previous player.
    d.account = fields[2];
    d.token = fields[3];
    d.timeStamp = fields[4];
    d.channel = fields[5];
    fillPorlanChannel();
    d.showQuitUI = fields[6] == "1";
    d.age = fields.number(7);
    // A message without this field counts as a player with a confirmed name.
    d.isRealName = fields.has(8) ? fields[8] : "true";
    if (isPorlan()) d.isNeedChenMi = fields.has(9) ? fields[9] : "false";
    if (hasObrtSdk()) {
        // Field 9 is the login code here, but the play-time setting for the porlan channels above.
        d.loginCode = fields[9];
        d.isOBRTTest = fields.number(10);
        d.agent = fields[11];
    }
    PlatformManager::doCheckUpdate();
    call(state().sdkLogin);
}

void onPay(bool paid) {
    // One callback serves both outcomes: true for onPay, false for onPayCancel. It is copied for
    // the same reason as in call.
    if (auto pay = state().pay) pay(paid);
}

void onUpdate(const Fields& fields) {
    if (auto update = state().apkNeedUpdate) update(fields[2]);
}

void onSetDeviceId(const Fields& fields) {
    state().device.deviceId = fields[2];
    HttpManager::submitPoint(Const::SUBMIT_ACTIVE);
}

void statusChanged(const char* key) { net().dispatchEvent(EVENT_PHONE_STATUS_CHANGE, Record{{"key", key}}); }

void onBattery(const Fields& fields) {
    // Without a level nothing is stored, since 0 would make getBatteryQuantity take the level for
    // unknown.
    if (!fields.has(2)) return;
    state().device.battery = fields.number(2);
    state().device.batteryState = fields.number(3);
    statusChanged("onBattery");
}

void onNetwork(const Fields& fields) {
    if (!fields.has(2)) return;
    state().device.networkType = fields.number(2);
    statusChanged("onNetwork");
}

void onStatusBarOrientation(const Fields& fields) {
    if (!fields.has(2)) return;
    state().device.statusBarOrientation = fields.number(2);
    // The layout follows the stored orientation before the event goes out, so listeners come after
    // both.
    LayoutManager::setLayoutParam();
    net().dispatchEvent(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE);
}

void outOnlineTime(const Fields&) {
    state().device.outOfOnlineTime = true;
    auto leave = [] { game::isWindow() ? GAMEAPP::endProcess() : PlatformManager::doSdkExit(); };
    Com_prompt::alertOk(scene::root(), "您累计在线时间已满1.5小时，请您下线休息", leave);
}

const struct { std::string_view key; void (*handle)(const Fields&); } messages[]{
    {"onInit", onInit},
    {"onLogin", onLogin},
    {"onPay", [](const Fields&) { onPay(true); }},
    {"onPayCancel", [](const Fields&) { onPay(false); }},
    {"onLogout", [](const Fields&) { call(state().sdkLogout); }},
    {"onRelogin", [](const Fields&) { call(state().sdkLogout); }},
    {"onEnterWaiting", [](const Fields&) { call(state().enterWaiting); }},
    {"onSetDeviceId", onSetDeviceId},
    {"onUpdate", onUpdate},
    {"onBattery", onBattery},
    {"onNetwork", onNetwork},
    {"onStatusBarOrientation", onStatusBarOrientation},
    {"outOnlineTime", outOnlineTime},
    {"setIsNeedChenMi", [](const Fields& fields) { fields.into(state().device.isNeedChenMi, 2); }},
};

}  // namespace

namespace PlatformManager {

DeviceInfo& device() { return state().device; }

std::string systemName() { return Device::isPhone() ? Device::platform() : "windows"; }

void init() {
    if (Device::isPhone()) ChannelSdk::setPlatfromListener([](const std::string& message) { platform_listener(message); });
}

void platform_listener(std::string_view message) {
    Fields fields{util::split(message, "|")};
    // For "onBattery|80|2" the key is field 1, and onBattery stores level 80 and state 2. A
    // message with an unknown key is ignored.
    for (const auto& [key, handle] : messages)
        if (key == fields[1]) return handle(fields);
}

void setSDKInitCallBack(std::function<void()> call) { state().sdkInit = std::move(call); }
void setSDKLoginCallBack(std::function<void()> call) { state().sdkLogin = std::move(call); }
void setSDKLoginOutCallBack(std::function<void()> call) { state().sdkLogout = std::move(call); }
void setSDKPayCallBack(std::function<void(bool)> call) { state().pay = std::move(call); }
void setSDKEnterWaitingScene(std::function<void()> call) { state().enterWaiting = std::move(call); }
void setApkNeedUpdate(std::function<void(const std::string&)> call) { state().apkNeedUpdate = std::move(call); }

int getNetworkType() {
    // A reference, so the SDK's answer is stored in the device data. 0 stands for unknown and is
    // asked for again at the next call; onNetwork keeps the value current.
    int& type = device().networkType;
    if (!type) type = ChannelSdk::callMethod("getNetworkType").i();
    return type;
}

std::optional<Battery> getBatteryQuantity() {
    DeviceInfo& d = device();
    // A level of 0 means that none is known yet. Android then counts as full until onBattery
    // reports, while iOS is asked once and the answer kept.
    if (d.battery) return Battery{d.battery, d.batteryState};
    if (Device::isAndroid()) return Battery{100, 0};
    if (!Device::isIos()) return {};
    d.battery = ChannelSdk::callMethod("getBatteryQuantity").i();
    return Battery{d.battery, 0};
}

std::string getVersionCode() {
    // Only Android asks the SDK; the others give what onInit brought.
    if (!Device::isAndroid()) return device().versionCode;
    Value code = ChannelSdk::callMethod("getVersionCode");
    return code ? code.str() : "1.0.0";
}

std::string getSDCardPath() { return Device::isAndroid() ? ChannelSdk::callMethod("getSDCardPath").str() : ""; }

static void onAndroid(std::string_view method, const Value& argument = {}) {
    if (Device::isAndroid()) ChannelSdk::callMethod(method, argument);
}
void restartApp() { onAndroid("restartApp"); }
void installApk(std::string_view path) { onAndroid("installApk", path); }
void onLoadAndroidSo(std::string_view arguments) { onAndroid("onLoadNativeLibraries", arguments); }

}  // namespace PlatformManager
