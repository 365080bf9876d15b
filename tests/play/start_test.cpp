// The way into the game and out of it, over a real socket to the practice server.
#include "app/MyApp.h"
#include "app/const/GlobalDef.h"
#include "app/manager/LoginManager.h"
#include "app/manager/PlatformManager.h"
#include "client_test.h"
#include "engine/http.h"
#include "engine/store.h"
#include "platform/service_addresses.h"
#include "practice/phone.h"

namespace {

class MainRoad : public ClientTest {
protected:
    MainRoad() {
        takeRequests = false;
        localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    }
};

}  // namespace

TEST_F(MainRoad, OnThePc) {
    startClient();
    Player::playMainRoad(server);
}

TEST_F(MainRoad, InPcClientMode) {
    startClient("windows1");
    Player::playMainRoad(server);
    EXPECT_TRUE(WINDOWS_APP);
}

// The SDK logs the player in, and the operator's services tell the servers.
TEST_F(MainRoad, OnAPhone) {
    setUpServices();
    Store::setFlag("1.0.0", true);                 // not the first start of this package, which would clear the folder
    Http::Fake http;
    std::string practice = R"({"code":0,"result":{"index":2,"id":"yy_s2","name":"仙域2服","status":1,"code":"secret","ip":")" + localServerAddress + "\"}}";
    http.answer("login.htm", 200, practice);
    http.answer("queryServerInfo", 200, practice);
    http.answer("getverisonBypid", 200, R"({"code":0,"result":{"version":"1.0.0","url":"https://data/package"}})");
    PracticePhone::plugIn(false);
    startClient("android");
    Player::playMainRoad(server);
    EXPECT_EQ(server.requests.front().body["accountId"], "player-1");
    EXPECT_EQ(server.requests.front().body["token"], "secret");
}
