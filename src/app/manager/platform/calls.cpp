// What the game asks of the channel's SDK: logins, payments, the role's data, the minors' play time.
#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/editions.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/myutil/job_name.h"
#include "app/net/NetClient.h"
#include "app/session.h"
#include "core/clock.h"
#include "engine/view.h"
#include "native/channel_sdk.h"
#include "native/device.h"

namespace {

// Each request is a record whose "func" field names the action and whose other fields are its
// arguments. Nothing is returned to the caller, so none of the functions below can tell whether
// the SDK did what it was asked.
void send(const Record& request) { ChannelSdk::callPlatformFunc(request); }
// On other systems the request is dropped without a report, so callers need no platform check of
// their own.
void sendOnAndroid(const Record& request) {
    if (Device::isAndroid()) send(request);
}

int playerNumber(int attribute) { return net().getPlayerValue(attribute).i(); }
// A level of 0 goes out as 1, so neither the payment nor the role's data names a level 0.
int roleLevel() { return net().mLevel ? net().mLevel : 1; }

}  // namespace

namespace PlatformManager {

// The callback address is built anew for each login. It is empty if the channel has none or if
// secured() turns it down, and the login is sent all the same.
void doSdkLogin() { send({{"func", "login"}, {"curl", getPayCallBackUrl()}}); }
void doHarlukSdkLogin(const Value& loginType) { send({{"func", "login"}, {"loginType", loginType}}); }
void doTestLogin(std::string_view account) { send({{"func", "testlogin"}, {"account", account}}); }
void doSdkLogout() {
    // The login code is cleared before the SDK is asked, so whatever runs during the logout no
    // longer finds the old one.
    setLoginCode("");
    send({{"func", "logout"}});
}
void doSdkChangeAccount() { send({{"func", "changeAccount"}}); }
void doSdkReLogin() { send({{"func", "relogin"}}); }
void doCheckUpdate() { send({{"func", "checkUpdate"}, {"version", getVersion()}}); }
void doSdkExit() { send({{"func", "showExit"}}); }
// Only these three channels are refused; any channel not named here may log out.
bool checkCanLogout() { return !game::isEqualPid("sarn") && !game::isEqualPid("sarn1") && !game::isEqualPid("dolvane"); }

void doSdkPay(int id, std::string_view orderId, int price, int count, std::string_view goodsName, std::string_view goodsName1,
              std::string_view productId, std::string_view desc) {
    // On Android this channel gets zone "1" whatever the server is; in all other cases the zone is
    // the server's index as text.
    bool fixedZone = Device::isAndroid() && game::isEqualPid("harluk");
    // The price goes out twice, as a number and as text. "extra" joins order and server with a
    // comma: order "A12" on server "7" gives "A12,7". The role, account and balance are read at
    // this moment and not passed in, so the call needs a role whose data has arrived.
    send({{"func", "pay"},
          {"orderId", orderId},
          {"curl", getPayCallBackUrl()},
          {"goodsName", goodsName},
          {"goodsName1", goodsName1},
          {"ratio", 100},                          // diamonds for one yuan
          {"id", id},
          {"price", price},
          {"priceStr", std::to_string(price)},
          {"count", count},
          {"productName", "钻石"},
          {"productId", productId},
          {"desc", desc},
          {"extra", std::string(orderId) + "," + game::mServerID},
          {"roleId", net().mId},
          {"roleName", net().mName},
          {"zoneId", fixedZone ? "1" : std::to_string(game::mServerIndex)},
          {"zoneName", game::mServerName},
          {"accountid", getAccount()},
          {"roleCreateTime", numberOf(net().mRoleCreateTime)},
          {"guildName", "无"},
          {"vipLevel", playerNumber(Const::net_vip)},
          {"balance", net().getDiamond()},
          {"roleLevel", roleLevel()}});
}

// The kind is passed on unchanged as "subType"; it does not alter which other fields are sent.
void doSDKSubmitExtendDataExtend(int kind) {
    int job = net().mJob;
    double createTime = numberOf(net().mRoleCreateTime);
    // Job 2 gives sex 0 and every other job 1, also a job of 0. The level is text on iOS and a
    // number elsewhere, so a change of its type must keep both branches. Without a level-up time
    // the creation time stands in for it. The zone is the server's index for all channels here,
    // without the exception that doSdkPay makes.
    send({{"func", "submitUserInfo"},
          {"subType", kind},
          {"job", job},
          {"jobName", jobName(job)},
          {"sex", job == 2 ? 0 : 1},
          {"guildName", "无"},
          {"guildId", 0},
          {"guildTitle", 0},
          {"guildTitleName", "无"},
          {"vipLevel", playerNumber(Const::net_vip)},
          {"power", net().getPlayerValue(Const::attr_Fight).num()},
          {"balance", net().getDiamond()},
          {"roleId", net().mId},
          {"roleName", net().mName},
          {"roleLevel", Device::isIos() ? Value(std::to_string(roleLevel())) : Value(roleLevel())},
          {"roleCreateTime", createTime},
          {"roleLevelUpTime", net().roleLevelUpTime ? net().roleLevelUpTime : createTime},
          {"zoneId", std::to_string(game::mServerIndex)},
          {"zoneName", game::mServerName}});
}

void startSubmitTimeLimit() {
    // The two times differ in unit: cur_time is in milliseconds, stay_time in seconds. The stay is
    // the earlier stay plus the time since login: with mPreStay 600, a login at 1000 and the time
    // now 1300, it is 600 - 1000 + 1300 = 900.
    sendOnAndroid({{"func", "startSubmitTimeLimit"},
                   {"cur_time", net().getServerTime()},
                   {"stay_time", static_cast<double>(net().mPreStay - net().mLoginTime) + net().getServerTimeSecond()}});
}

void doCheckPermission(int right) { send({{"func", "checkCanWrite"}, {"per", right}}); }
void doPetActive() { send({{"func", "petActive"}}); }
void doSdkSubmitGiftCode(std::string_view code) { send({{"func", "submitGiftCode"}, {"code", code}}); }
void doSdkCopyClipboard(std::string_view text) {
    send({{"func", "copyClipboard"}, {"content", text}});
    View::setClipboard(std::string(text));         // a desktop has no SDK to do it
}
void doBindPushAlias(std::string_view alias, std::string_view aliasType) {
    send({{"func", "bindPushAlias"}, {"alias", alias}, {"alias_type", aliasType}});
}
void bindPushDeleteAlias(std::string_view alias, std::string_view aliasType) { doBindPushAlias(alias, aliasType); }
void setPushTags(const Value& tags, int tagType) { send({{"func", "setPushTags"}, {"tags", tags}, {"tag_type", tagType}}); }

void onUserAgreed() {
    // The first match returns, so a listed channel sends the request once and never reaches the
    // test below, even if that would hold too.
    for (std::string_view channel : {"fennix", "fennix1", "sarn", "nelk"})
        if (game::isEqualPid(channel)) return sendOnAndroid({{"func", "onUserAgreed"}});
    if (game::isOBRT()) sendOnAndroid({{"func", "onUserAgreed"}});
}

void doInitPermissionSwitchStatus() {
    // Both the channel and the system must match; otherwise nothing is sent.
    if (game::isEqualPid("harluk")) sendOnAndroid({{"func", "initPermissionSwitchStatus"}});
}
void doDeviceAlert(std::string_view text, int time) { sendOnAndroid({{"func", "alert"}, {"msg", text}, {"time", time}}); }

}  // namespace PlatformManager

// Minors play only from 20:00 to 20:59 on Fridays, Saturdays and Sundays.
bool MyUtil::checkNeedExitGame() {
    // The setting is compared as text: anything but "true", an empty text included, lets the
    // player go on, as does any other channel.
    if (!game::isEqualPid("porlan") || PlatformManager::getNeedChenMi() != "true") return false;
    double now = net().getServerTimeSecond();
    // The time is read once, so weekday and hour belong to the same moment. Days numbered below 5
    // end the game at any hour; from 5 on only hour 20 passes, so 20:59 gives false and 21:00
    // gives true.
    return AppUtil::getWeek(now) < 5 || Clock::localDate(Value(now).i64()).hour != 20;
}
