#include "app/manager/platform/PlatformManager.h"

#include <gtest/gtest.h>

#include "app/const/Const.h"
#include "app/manager/HttpManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/session.h"
#include "core/clock.h"
#include "core/format.h"
#include "core/json.h"
#include "engine/http.h"
#include "engine/scheduler.h"
#include "native/channel_sdk.h"
#include "native/device.h"
#include "platform/service_addresses.h"

namespace {

class PlatformTest : public testing::Test {
protected:
    void SetUp() override { as("android"); }
    void TearDown() override {
        PlatformManager::setSDKInitCallBack({});
        PlatformManager::setSDKLoginCallBack({});
        PlatformManager::setSDKLoginOutCallBack({});
        PlatformManager::setSDKPayCallBack({});
        as("windows");
        Clock::setReal();
    }
    void as(const char* platform) {
        Device::setPlatform(platform);
        ChannelSdk::reset();
        PlatformManager::device() = {};
        PlatformManager::init();
        IS_DEBUG_PLATFORM = 1;
        net().initFields();
        game::mServerID.clear();
    }
    void tell(const char* message) {
        ChannelSdk::send(message);
        Scheduler::update();
    }
    Value lastCall() {
        if (ChannelSdk::calls().empty()) return {};
        Value argument = ChannelSdk::calls().back().argument;
        return argument.isText() ? parseJson(argument.view()) : argument;
    }
    PlatformManager::DeviceInfo& d = PlatformManager::device();
};

}  // namespace

TEST_F(PlatformTest, InitMessageFillsTheDeviceByChannel) {
    int calls = 0;
    PlatformManager::setSDKInitCallBack([&] { ++calls; });
    tell("onInit|morv|nelk|Android 9|Maker|dev1|Model X|1.2|12|0|7|true");
    EXPECT_EQ(std::tie(d.platform, d.platformId, d.deviceId, d.deviceType, d.versionName),
              std::tuple("morv", "nelk", "dev1", "Model X", "1.2"));
    EXPECT_EQ(std::tie(d.channel, d.agent, d.flag, d.isSpecial), std::tuple("7", "7", "", "true"));
    EXPECT_EQ(IS_DEBUG_PLATFORM, 0);
    tell("onInit|5062");
    EXPECT_EQ(std::tie(d.platform, d.platformId), std::tuple("5062", "nelk")) << "a missing field keeps the old value";

    const struct { const char *message, *platformId, *channel, *flag, *isSpecial, *city; } cases[]{
        {"onInit|5062|nelk|||||||1|7|true|a,b", "nelk", "", "7", "true", ""},
        {"onInit|5062|nelk|||||||1|0", "nelk", "", "", "false", ""},
        {"onInit|morv|ferro|||||||1|16", "dusker", "16", "", "false", ""},
        {"onInit|morv|ferro|||||||1|17", "ferro", "17", "", "false", ""},
        {"onInit|morv|porlan1|||||||1|0", "porlan1", "54", "", "false", ""},
        {"onInit|5062|obrtb|||||||1|7|company|city,game", "obrtb", "", "7", "false", "city"},
    };
    for (const auto& c : cases) {
        d = {};
        tell(c.message);
        EXPECT_EQ(std::tie(d.platformId, d.channel, d.flag, d.isSpecial, d.cityName),
                  std::tie(c.platformId, c.channel, c.flag, c.isSpecial, c.city))
            << c.message;
    }
    EXPECT_EQ(calls, 8);
}

TEST_F(PlatformTest, LoginMessageReadsItsLastFieldsByChannel) {
    bool in = false, out = false;
    PlatformManager::setSDKLoginCallBack([&] { in = true; });
    PlatformManager::setSDKLoginOutCallBack([&] { out = true; });
    d.versionName = "1.2";
    tell("onLogin|me|secret|99||1|17|false|a|1|c");
    EXPECT_EQ(std::tie(d.account, d.token, d.timeStamp, d.channel, d.isRealName), std::tuple("me", "secret", "99", "", "false"));
    EXPECT_TRUE(d.showQuitUI);
    EXPECT_EQ(d.age, 17);
    EXPECT_EQ(std::tie(d.isNeedChenMi, d.loginCode, d.isOBRTTest), std::tuple("false", "", 0));
    EXPECT_TRUE(lastCall().same(Record{{"func", "checkUpdate"}, {"version", "1.2"}}));
    EXPECT_TRUE(in);
    d.platformId = "porlan";
    tell("onLogin|me|||||||true|1");
    EXPECT_EQ(std::tie(d.isNeedChenMi, d.channel, d.isOBRTTest), std::tuple("true", "54", 0));
    EXPECT_FALSE(d.showQuitUI);
    for (std::string channel : {"obrta", "obrt"}) {
        d.platformId = channel;
        d.loginCode.clear();
        tell("onLogin|me|||||||code|1|agent");
        EXPECT_EQ(std::tie(d.loginCode, d.isOBRTTest, d.agent), std::tuple("code", 1, "agent")) << channel;
    }
    EXPECT_FALSE(out);
    tell("onRelogin");
    EXPECT_TRUE(out);
    PlatformManager::doSdkLogout();
    EXPECT_EQ(d.loginCode, "");
}

TEST_F(PlatformTest, DeviceStateComesByMessageElseFromTheNativeSide) {
    std::vector<std::string> events;
    net().addEventListener(EVENT_PHONE_STATUS_CHANGE, [&](const Value& event) { events.push_back(event["key"].str()); });
    tell("onBattery");
    tell("onNetwork");
    EXPECT_TRUE(events.empty());
    EXPECT_EQ(PlatformManager::getBatteryQuantity()->level, 100);
    ChannelSdk::setResult("getNetworkType", 3);
    EXPECT_EQ(PlatformManager::getNetworkType(), 3);
    tell("onBattery|35|2");
    tell("onNetwork|1");
    EXPECT_EQ(events, (std::vector<std::string>{"onBattery", "onNetwork"}));
    EXPECT_EQ(PlatformManager::getBatteryQuantity()->level, 35);
    EXPECT_EQ(PlatformManager::getBatteryQuantity()->state, 2);
    EXPECT_EQ(PlatformManager::getNetworkType(), 1);
    EXPECT_EQ(PlatformManager::getVersionCode(), "1.0.0");

    as("windows1");
    PlatformManager::doSdkLogin();
    EXPECT_FALSE(PlatformManager::getBatteryQuantity());
    EXPECT_TRUE(ChannelSdk::calls().empty());
}

TEST_F(PlatformTest, PaymentAndRoleDataFollowTheirTables) {
    std::vector<bool> paid;
    PlatformManager::setSDKPayCallBack([&](bool ok) { paid.push_back(ok); });
    game::mServerID = "nelk_s5";
    game::mServerIndex = 5;
    game::mServerName = "五服";
    net().mId = "r1";
    net().mName = "名字";
    net().mJob = 2;
    net().mLevel = 80;
    net().mRoleCreateTime = "1700000000000";
    PlatformManager::setAccount("me");
    d.platformId = "harluk";
    PlatformManager::doSdkPay(3, "o77", 30, 300, "300钻石", "钻石", "com.pay.30");
    Value pay = lastCall();
    EXPECT_EQ(ChannelSdk::calls().back().func, "pay");
    EXPECT_EQ(pay["extra"], "o77,nelk_s5");
    EXPECT_EQ(pay["zoneId"], "1");
    EXPECT_EQ(pay["priceStr"], "30");
    EXPECT_EQ(pay["roleCreateTime"], 1700000000000.0);
    EXPECT_EQ(pay["desc"], "");
    EXPECT_EQ(pay.size(), 24u);
    tell("onPayCancel");
    tell("onPay");
    EXPECT_EQ(paid, (std::vector<bool>{false, true}));

    PlatformManager::doSDKSubmitExtendDataExtend(Const::SDK_SUBMIT_LOGIN);
    Value role = lastCall();
    EXPECT_EQ(role["sex"], 0);
    EXPECT_EQ(role["jobName"], "玄女");
    EXPECT_EQ(role["roleLevel"], 80);
    EXPECT_EQ(role["roleLevelUpTime"], 1700000000000.0);
    EXPECT_EQ(role.size(), 19u);

    Clock::setManual(1000, 1700000600);
    net().serverCurTime = 1700000600000.0;
    net().serverCurTimestamp = game::getTime();
    net().mPreStay = 3000;
    net().mLoginTime = 1700000000;
    PlatformManager::startSubmitTimeLimit();
    EXPECT_EQ(lastCall()["stay_time"], 3600);

    as("ios");
    net().mLevel = 80;
    game::mServerIndex = 5;
    PlatformManager::device().platformId = "harluk";
    PlatformManager::doSDKSubmitExtendDataExtend(Const::SDK_SUBMIT_LOGIN);
    EXPECT_EQ(lastCall()["roleLevel"], "80");
    PlatformManager::doSdkPay(3, "o77", 30, 300, "300钻石", "钻石", "com.pay.30");
    EXPECT_EQ(lastCall()["zoneId"], "5");
    EXPECT_EQ(lastCall()["roleLevel"], 80);
    PlatformManager::startSubmitTimeLimit();
    EXPECT_EQ(ChannelSdk::calls().back().func, "pay");
}

TEST_F(PlatformTest, MinorsPlayOnWeekendEvenings) {
    Clock::setManual(0, 0);
    Clock::setZoneOffset(8 * 3600);
    d.platformId = "porlan";
    tell("setIsNeedChenMi|true");
    auto mustLeaveAt = [](int day, int hour) {         // 2024-03-01 was a Friday
        net().serverCurTime = static_cast<double>(Clock::fromLocalDate({2024, 3, day, hour, 30, 0})) * 1000;
        net().serverCurTimestamp = game::getTime();
        return MyUtil::checkNeedExitGame();
    };
    EXPECT_FALSE(mustLeaveAt(1, 20));
    EXPECT_FALSE(mustLeaveAt(3, 20));
    EXPECT_TRUE(mustLeaveAt(2, 21));
    EXPECT_TRUE(mustLeaveAt(4, 20));
    d.platformId = "nelk";
    EXPECT_FALSE(mustLeaveAt(4, 20));
}

TEST_F(PlatformTest, AddressesTakeTheValuesOfTheLogin) {
    ServiceAddresses services;
    tell("onInit|5062|nelk||||Model X|1.2|12|1|0");
    tell("onLogin|a&b%1|t|9|v");
    EXPECT_EQ(PlatformManager::parseUrl("{pid}/{pid}?d={devicetype}&a={account}&f={flag}&s={sessid}&o={os}"),
              "nelk/nelk?d=Model%20X&a=a%26b%1&f=&s=&o=android");
    EXPECT_EQ(PlatformManager::parseUrl("plain"), "plain");
    EXPECT_EQ(PlatformManager::getPayCallBackUrl(), "https://open/opengame/nelk/recharge.htm");
    d.platformId = "new1";
    EXPECT_EQ(PlatformManager::getNoticeUrl(), "https://data/datacenter/dcopenapi/getNoticeInfo.htm?pid=new1");
    d.platformId = "nelk1";
    EXPECT_EQ(PlatformManager::getNoticeUrl(), "https://data/datacenter/dcopenapi/getNoticeInfo.htm?pid=nelk");
}

TEST_F(PlatformTest, TokensTravelByPlainHttpOnlyWhereTheSettingsSaySo) {
    UserFolder user;
    auto loginUrlWith = [](const char* http) {
        Files::write(
            "DownLoad/src/app/data/PlatformConfig.json",
            formatText(R"({"services": {"open": "http://open", "http": %s}, "channels": {"other": {"loginUrl": "{open}/login"}}})", {http}));
        Files::addSearchPath(Files::writablePath() + "DownLoad", Files::At::front);
        PlatformManager::resetPlatformInfo();
        return PlatformManager::getLoginUrl();
    };
    EXPECT_EQ(loginUrlWith("false"), "");
    EXPECT_GT(user.errors(), 0);
    EXPECT_EQ(loginUrlWith("true"), "http://open/login");
    EXPECT_EQ(loginUrlWith("true,,"), "") << "it does not parse";
    EXPECT_TRUE(PlatformManager::getPlatformInfo()) << "the table of the package serves";
    PlatformManager::resetPlatformInfo();
}

TEST_F(PlatformTest, FunnelStepsAreReportedByOneGroupOnly) {
    ServiceAddresses services;
    Http::Fake http;
    http.answer("queryAddress", 200, "1.2.3.4");
    netIp.clear();
    Clock::setManual(0, 1709424305);
    Clock::setZoneOffset(8 * 3600);
    tell("onInit|5062|porlan1||||Model X|1.2");
    game::submitPoint(Const::SUBMIT_ACTIVE);
    EXPECT_TRUE(http.asked.empty());
    d.platform = "morv";
    d.account = "me";
    d.channel = "54";
    tell("onSetDeviceId|dev1");
    game::submitPoint(Const::SUBMIT_LOAD_SOURCE);
    Http::poll();
    game::submitPoint(Const::SUBMIT_CREATE_ROLE);
    game::submitPoint(Const::SUBMIT_SOCKET_SUC);
    const std::string log = "https://stats/BelvirGameStatsHttpLog/write.jsp?log=2024-03-03 08:05:05,qelnvux,1.2,";
    EXPECT_EQ(http.asked, (std::vector<std::string>{"https://open/opengame/common/queryAddress.htm", log + "activate,54,dev1",
                                                    log + "loadsource,54,dev1,Model X, ", log + "rolepage,54,me,dev1,Model X,1.2.3.4"}));
}
