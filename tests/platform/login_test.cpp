#include "app/manager/LoginManager.h"

#include <gtest/gtest.h>

#include "app/UserConfig.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/session.h"
#include "core/format.h"
#include "engine/http.h"
#include "native/device.h"
#include "platform/service_addresses.h"

namespace {

class LoginTest : public testing::Test {
protected:
    void SetUp() override {
        PlatformManager::device() = {.platform = "5062", .platformId = "nelk", .account = "me", .token = "sdk"};
        UserConfig::reloadData();
    }
    void TearDown() override {
        PlatformManager::device() = {};
        net().disconnect();
        Device::setPlatform("windows");
        IS_DEBUG_PLATFORM = 1;
        net().initFields();
    }
    void online() {
        Device::setPlatform("android");
        IS_DEBUG_PLATFORM = 0;
    }
    // What loadServerInfo(index) reports when the service answers so.
    std::string infoOf(LoginManager& login, int index, int status, const std::string& reply) {
        http.answer("queryServerInfo", status, reply);
        std::string report;
        login.loadServerInfo(index, [&](int i, int code, const std::string& message, const Value& nver) {
            report = std::to_string(i) + " " + std::to_string(code) + " " + message + " " + nver.str();
        });
        Http::poll();
        return report;
    }
    LoginManager::Report note() {
        return [this](int code, const std::string& message) { reports.push_back(std::to_string(code) + " " + message); };
    }

    ServiceAddresses services;
    Http::Fake http;
    std::vector<std::string> reports;
};

}  // namespace

TEST_F(LoginTest, ServerStatusGivesServerNameAndLoginCode) {
    online();
    LoginManager login;
    const std::string failed = "5 9999 获取服务器信息失败，请稍后再试 ";
    EXPECT_EQ(infoOf(login, 5, 500, "{}"), failed);
    EXPECT_EQ(http.asked.back(), "https://open/opengame/common/queryServerInfo.htm?pid=nelk&accountid=me&token=sdk&index=5")
        << "the answer lets that account in, so the service must know who asks";
    EXPECT_EQ(infoOf(login, 5, 200, "<html>"), failed);
    EXPECT_EQ(infoOf(login, 5, 200, R"({"code":0})"), failed);
    EXPECT_EQ(infoOf(login, 5, 200, R"({"code":3,"message":"维护","result":{"accountId":"other"}})"), "5 3 维护 ");
    EXPECT_FALSE(login.getServerInfo(5));
    EXPECT_EQ(PlatformManager::getAccount(), "me");
    PlatformManager::device().platformId = "uq";
    infoOf(login, 5, 200, R"({"code":3,"result":{"accountId":"other"}})");
    EXPECT_EQ(PlatformManager::getAccount(), "other");
    PlatformManager::device().platformId = "nelk";

    const char* info =
        R"({"code":0,"message":"","result":{"index":12,"name":"\u4ed9\"12\"","ip":"10.0.0.1:7001","status":2,"code":"c1","nver":"v7"}})";
    EXPECT_EQ(infoOf(login, 5, 200, info), "12 0  v7");
    EXPECT_EQ(login.getSverNameByIndex(12), "仙\"12\"");
    EXPECT_EQ(login.getSvrStatus(12), 2);
    EXPECT_EQ(PlatformManager::getLoginCode(), "c1");
    EXPECT_EQ(infoOf(login, 12, 200, R"({\"code\":0,\"result\":{\"index\":13}})"), "13 0  ") << "escaped twice";

    game::mServerID = "nelk_s12";
    game::mServerName = "仙12";
    login.selectServer(99, note(), note());
    login.selectServer(12);
    EXPECT_EQ(reports, (std::vector<std::string>{"-3 未找到该服信息,请重新选服", "1 连接服务器..."}));
    EXPECT_TRUE(net().socketdelay) << "it connects";
    EXPECT_EQ(game::mServerIP + ":" + game::mServerPort, "10.0.0.1:7001");
    UserConfig::reloadData();
    EXPECT_EQ(UserConfig::getConf("LastServer"), "nelk_s12");
    EXPECT_EQ(UserConfig::getConf("LastServerName"), "仙12");
    EXPECT_EQ(http.asked.back(), "https://open/opengame/server/updateServer.htm?pid=nelk&accountid=other&serverids=12");
}

TEST_F(LoginTest, OnlyTheNewestQuestionAboutAServerIsAnswered) {
    online();
    LoginManager login;
    std::string heard;
    auto ask = [&](int index) {
        http.answer("queryServerInfo", 200,
                    formatText(R"({"code":0,"result":{"index":%d,"ip":"10.0.0.1:7001","code":"code%d"}})", {index, index}));
        login.loadServerInfo(index, [&heard](int answered, int, const std::string&, const Value&) { heard += std::to_string(answered); });
    };
    ask(6);
    ask(7);
    Http::poll();
    EXPECT_EQ(heard, "7");
    EXPECT_EQ(PlatformManager::getLoginCode(), "code7");
    ask(6);
    login.selectServer(7);
    Http::poll();
    EXPECT_EQ(heard, "7") << "a login is under way";
}

TEST_F(LoginTest, ListAndNoticeAreKeptUntilAskedAnew) {
    online();
    auto login = std::make_unique<LoginManager>();
    http.answer("openServerList", 200, R"({"code":0,"result":{"serverNames":{"7":"七服"}}})");
    http.answer("getNoticeInfo", 500);
    std::vector<std::string> notices;
    auto notice = [&](const std::string& text) { notices.push_back(text); };
    login->loadAllServers(note());
    login->loadNoticeTxt(notice);
    Http::poll();
    EXPECT_EQ(login->getSverNameByIndex(7), "七服");
    http.answer("openServerList", 404);
    http.answer("getNoticeInfo", 200, "公告");
    login->loadAllServers(note());
    login->loadNoticeTxt(notice);
    Http::poll();
    EXPECT_TRUE(login->getAllServers());
    login->loadAllServers(note(), true);
    login->loadNoticeTxt(notice);
    Http::poll();
    EXPECT_FALSE(login->getAllServers());
    EXPECT_EQ(reports, (std::vector<std::string>{"0 ", "0 ", "9999 获取服务器列表失败,请稍后再试"}));
    EXPECT_EQ(notices, (std::vector<std::string>{"获取公告内容失败", "公告", "公告"}));

    login->loadAllServers(note(), true);
    login.reset();
    Http::poll();
    EXPECT_EQ(reports.size(), 3u) << "nobody is called after the end";
}

TEST_F(LoginTest, LocalListNeedsNoService) {
    LoginManager login;
    EXPECT_EQ(infoOf(login, 5, 200, "{}"), "5 0  ");
    login.loadAllServers(note());
    EXPECT_TRUE(http.asked.empty());
    EXPECT_EQ(LoginManager::getLoacalDefault()["id"], "yy_s2");
    EXPECT_EQ(LoginManager::getLocalServerByIndex(15)["index"], 15);
    EXPECT_EQ(LoginManager::getLocalServerByIndex(9)["index"], 12) << "the ninth row";
    EXPECT_EQ(LoginManager::getLocalServerByIndex(99)["index"], 10003);
    EXPECT_EQ(LoginManager::getLocalServerById("none")["index"], 1);

    int successes = 0;
    login.selectServer(2, note(), {}, [&] { ++successes; });
    EXPECT_TRUE(net().socketdelay);
    EXPECT_EQ(game::mServerIP + ":" + game::mServerPort, localServerAddress);
    net().dispatchEvent(EVENT_CONNECT_ON);
    net().dispatchEvent(EVENT_SOCKET_ERROR);
    EXPECT_EQ(successes, 1);
    EXPECT_EQ(reports, (std::vector<std::string>{"0 ", "-1 与服务器链接失败"}));

    PlatformManager::device().platformId = "dusker";
    EXPECT_EQ(login.getSverNameByIndex(5), "仙域5服");
    EXPECT_EQ(login.getSverNameByIndex(5, true), "5服");
    EXPECT_EQ(login.getSverNameByIndex(25), "25服");
    EXPECT_EQ(login.getSverNameByIndex(100005), "测试100005服");
    PlatformManager::device().platformId = "kzgame";
    EXPECT_FALSE(LoginManager().isLocal());
    PlatformManager::device().platformId = "obrtb";
    PlatformManager::device().isOBRTTest = 1;
    online();
    EXPECT_TRUE(LoginManager().isLocal());
    EXPECT_EQ(LoginManager::getLocalServerByIndex(3)["id"], "obrtb_s10001");
}
