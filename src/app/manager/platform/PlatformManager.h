// The bridge to the channel's SDK on phones: what it tells, and what it is asked to do. Without an SDK, as on a PC,
// the getters give the defaults and the calls do nothing.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core/value.h"

inline int IS_DEBUG_PLATFORM = 1;                  // above 0: local server list, update scene first

namespace PlatformManager {

// What the SDK told of the platform, the device and the login, as it came. It lives for the whole process.
struct DeviceInfo {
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
DeviceInfo& device();

std::string systemName();                          // "android", "ios" or "windows"
void init();                                       // on phones: listens to the SDK
void platform_listener(std::string_view message);  // "key|field 2|field 3|..."

// Each keeps one function.
void setSDKInitCallBack(std::function<void()> call);
void setSDKLoginCallBack(std::function<void()> call);
void setSDKLoginOutCallBack(std::function<void()> call);
void setSDKPayCallBack(std::function<void(bool paid)> call);
void setSDKEnterWaitingScene(std::function<void()> call);
void setApkNeedUpdate(std::function<void(const std::string& value)> call);   // "1": a new package is needed

inline const std::string& getPlatform() { return device().platform; }        // the publisher group
inline const std::string& getPlatformId() { return device().platformId; }    // the channel
inline const std::string& getChannel() { return device().channel; }          // the sub-channel
inline const std::string& getFlag() { return device().flag; }
inline const std::string& getAgent() { return device().agent; }
inline const std::string& getCompanyName() { return device().companyName; }
inline const std::string& getCityName() { return device().cityName; }
inline const std::string& getGameName() { return device().gameName; }
inline const std::string& getAccount() { return device().account; }
inline const std::string& getToken() { return device().token; }
inline const std::string& getTimeStamp() { return device().timeStamp; }
inline const std::string& getLoginCode() { return device().loginCode; }
inline const std::string& getVersion() { return device().versionName; }
inline const std::string& getDeviceId() { return device().deviceId; }
inline const std::string& getDeviceOs() { return device().deviceOs; }
inline const std::string& getDeviceType() { return device().deviceType; }
inline const std::string& getDeviceVender() { return device().deviceVender; }
inline const std::string& getDeviceIsSpecial() { return device().isSpecial; }   // "true": the screen has a notch
inline bool getShowQuitUI() { return device().showQuitUI; }
inline int getStatusBarOrientation() { return device().statusBarOrientation; }
inline void setAccount(std::string_view account) { device().account = account; }
inline void setLoginCode(std::string_view code) { device().loginCode = code; }
inline void setFlag(std::string_view flag) { device().flag = flag; }

// Minors
inline int getAge() { return device().age; }
inline const std::string& getIsRealName() { return device().isRealName; }
inline const std::string& getNeedChenMi() { return device().isNeedChenMi; }
inline int getIsOBRTTest() { return device().isOBRTTest; }
inline bool getIsOutOnLineTime() { return device().outOfOnlineTime; }

// The device
int getNetworkType();
struct Battery { int level, state; };              // state 2: charging
std::optional<Battery> getBatteryQuantity();       // nothing on a PC
std::string getVersionCode();
std::string getSDCardPath();
void restartApp();
void installApk(std::string_view path);
void onLoadAndroidSo(std::string_view arguments);

// Calls of the SDK. None of them reports a failure.
void doSdkLogin();
void doHarlukSdkLogin(const Value& loginType);
void doTestLogin(std::string_view account);
void doSdkLogout();
void doSdkChangeAccount();
void doSdkReLogin();
void doCheckUpdate();
void doSdkExit();
bool checkCanLogout();
void doSdkPay(int id, std::string_view orderId, int price, int count, std::string_view goodsName, std::string_view goodsName1,
              std::string_view productId, std::string_view desc = "");
void doSDKSubmitExtendDataExtend(int kind);        // an SDK_SUBMIT_ constant
void startSubmitTimeLimit();
void doCheckPermission(int right);                 // 1 writing to external storage, 2 recording audio
void doPetActive();
void doSdkSubmitGiftCode(std::string_view code);
void doSdkCopyClipboard(std::string_view text);
void doBindPushAlias(std::string_view alias, std::string_view aliasType);
void bindPushDeleteAlias(std::string_view alias, std::string_view aliasType);
void setPushTags(const Value& tags, int tagType = 1);   // 1 adds them, 0 deletes them
void onUserAgreed();
void doInitPermissionSwitchStatus();
void doDeviceAlert(std::string_view text, int time);

// The operator's services for this channel, with the placeholders filled; "" for one that is not set up.
Value getPlatformInfo();
void resetPlatformInfo();                          // after a hot update
// Until then the package's own addresses count, if it has one for updates: with wrong ones that an update brought, no better update
// would ever be found.
void usePackageInfo();
std::string parseUrl(std::string pattern);
std::string serviceAddress(Key service);           // "open", "data" or "stats", as the operator set it
std::string secured(std::string url);              // "" for one that is not https, unless the operator's settings allow http
std::string inQuery(std::string_view value);       // without what would end a value inside an address
std::string getLoginUrl();
std::string getQuerySvrStatusUrl();                // the caller appends the server index
std::string getSvrListUrl();
std::string getSaveSvrUrl();                       // the caller appends the server index
std::string getPayCallBackUrl();
std::string getNoticeUrl();
std::string getUpdateUrl();

}  // namespace PlatformManager

namespace MyUtil {
bool checkNeedExitGame();                          // a minor under the play-time rule must leave now
}
