// The way into the game and out of it, over a real socket to the practice server.
#include <filesystem>

#include "app/config.h"
#include "app/const/GlobalDef.h"
#include "app/exits.h"
#include "app/manager/LoginManager.h"
#include "app/manager/config/table_files.h"
#include "app/util.h"
#include "client_test.h"
#include "engine/codes.h"
#include "engine/http.h"
#include "engine/store.h"
#include "native/channel_sdk.h"
#include "platform/service_addresses.h"
#include "practice/phone.h"
#include "practice/rules/speech.h"
#include "practice/system_roads.h"

namespace {

// The constructor is the place for these settings: they hold before a test calls startClient(),
// and before the members of derived fixtures are built.
class MainRoad : public ClientTest {
protected:
    MainRoad() {
        takeRequests = false;
        localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    }
};

class SystemRoads : public MainRoad {
protected:
    // At an hour when the dungeons are open.
    SystemRoads() { Clock::setManual(1000, Clock::fromLocalDate({.year = 2023, .month = 11, .day = 15, .hour = 17})); }
};

}  // namespace

TEST_F(MainRoad, OnThePc) {
    startClient();
    // The same walk is played on the PC, in PC client mode and on the phone; only the start
    // differs.
    Player::playMainRoad(server);
}

TEST_F(MainRoad, InPcClientMode) {
    Practice::isTerse = true;
    startClient("windows1");
    Player::playMainRoad(server);
    EXPECT_TRUE(WINDOWS_APP);
}

// The SDK logs the player in, and the operator's services tell the servers.
class PhoneRoad : public MainRoad {
protected:
    // Everything the start asks for has to be ready before startClient(): the login, the server's
    // address, the version, and the SDK.
    PhoneRoad() {
        setUpServices();
        Store::setFlag("1.0.0", true);             // not the first start of this package, which would clear the folder
        http.answer("login.htm", 200, practice);
        http.answer("queryServerInfo", 200, practice);
        // The same version as the flag above. No manifest is prepared here, so an update must not
        // be tried.
        http.answer("getverisonBypid", 200, R"({"code":0,"result":{"version":"1.0.0","url":"https://data/package"}})");
        PracticePhone::plugIn(false);
        startClient("android");
    }

    // The condition itself does the tapping: at each look it presses the login button if there is
    // one, until a server can be entered.
    static void tapThroughTheSdk() {
        Player::until("the choice of a server", [] {
            if (Player::find("btn_login")) tap("btn_login");
            return bool(Player::find("btn_enter"));
        });
    }
    // Works on a copy, so the usual answer stays whole for the next caller.
    std::string replaced(std::string_view what, std::string_view with) const {
        std::string answer = practice;
        util::replaceAll(answer, what, with);
        return answer;
    }
    // Goes through all requests and keeps the last login, since a test may log in several times.
    // Without a login the answer is an empty value.
    Value lastLogin() const {
        Value body;
        for (const PracticeServer::Request& request : server.requests)
            if (request.id == C_1_LoginCheckReq) body = request.body;
        return body;
    }

    Http::Fake http;
    // Built from localServerAddress, which MainRoad's constructor fills. This works because a base
    // is constructed before the members of a derived class.
    const std::string practice = R"({"code":0,"result":{"index":2,"id":"yy_s2","name":"仙域2服","status":1,"code":"secret","ip":")" +
                                 localServerAddress + "\"}}";
};

TEST_F(PhoneRoad, AServerWhoseAddressDidNotComeIsAskedForAgain) {
    Player::enterGame();
    // Set only after a first entry that went well, so the failure hits the second question for the
    // address.
    http.answer("queryServerInfo", 500);
    game::ExitToReSelect();
    Player::until("what is wrong", [this] { return !promptText().empty(); });
    EXPECT_EQ(promptText(), "获取服务器信息失败，请稍后再试");
    confirm();
    http.answer("queryServerInfo", 200, practice);
    // After the prompt the player is still at the choice of a server, and a new tap asks the
    // service again.
    tap("btn_enter");
    Player::until("the characters", [] { return bool(Player::find("btn_play")); });
}

// A login code works once, and a server that was closed may have opened.
TEST_F(PhoneRoad, EachLoginAsksForTheServerAnew) {
    // Puts a new code into the service's answer and returns the token that the game server then
    // received. If the client reused an earlier answer, the old code would come back.
    auto enter = [this](std::string_view code) {
        http.answer("queryServerInfo", 200, replaced("secret", code));
        tap("btn_enter");
        Player::until("the characters", [] { return Player::find("btn_play") || Player::find("btn_create"); });
        return lastLogin()["token"].str();
    };
    tapThroughTheSdk();
    EXPECT_EQ(enter("second"), "second");
    tap("btn_back");
    EXPECT_EQ(enter("third"), "third");
}

TEST_F(PhoneRoad, AnAccountKeepsItsServerAndAnotherIsLedToItsOwn) {
    // A question about index 3 is answered with 3, all others still with 2.
    http.answer("index=3", 200, replaced("\"index\":2", "\"index\":3"));
    Player::enterGame();
    game::mServerIndex = 3;                        // chosen from the list
    // player-1 keeps the 3 he chose, even over a logout. player-2 has chosen nothing, so he gets
    // 2, the index in the login service's answer.
    for (const auto& [account, server] : {std::pair{"player-1", 3}, {"player-2", 2}}) {
        PracticePhone::logInAs({.name = account});
        game::ExitToLogout();
        Player::enterGame();
        EXPECT_EQ(lastLogin()["accountId"], account);
        EXPECT_EQ(lastLogin()["svrIndex"], server);
    }
}

TEST_F(PhoneRoad, ASlowLoginServiceIsWaitedFor) {
    tapThroughTheSdk();
    step(1);
    http.silent = true;
    tap("btn_enter");
    step(25);
    // After 25 of silence there is still no complaint. Once the service speaks again, the login
    // goes on without another tap.
    EXPECT_EQ(promptText(), "");
    http.silent = false;
    Player::until("the characters", [] { return Player::find("btn_play") || Player::find("btn_create"); });
}

TEST_F(PhoneRoad, AnAccountThatTheSdkChangesInTheGameFindsNothingOfTheLastOne) {
    Player::enterGame();
    // The SDK reports another account in the middle of the game, without a logout before it.
    ChannelSdk::send("onLogin|player-2|token|1||1|30|true");
    tapThroughTheSdk();
    EXPECT_FALSE(net().isConnect());
    // Checked before the next entry, whose own records would fill these again.
    EXPECT_TRUE(net().playerData.empty() && net().skillInfo.empty());
    Player::enterGame();
    EXPECT_EQ(lastLogin()["accountId"], "player-2");
}

TEST_F(PhoneRoad, LeadsThroughTheGame) {
    Player::playMainRoad(server);
    // Searches by the request's number, as the login need not be the first thing the server was
    // asked.
    auto login = std::ranges::find(server.requests, 1, &PracticeServer::Request::id);
    // An ASSERT, because the iterator is used right below and must not be the end.
    ASSERT_NE(login, server.requests.end());
    EXPECT_EQ(login->body["accountId"], "player-1");
    EXPECT_EQ(login->body["token"], "secret");
}

TEST_F(SystemRoads, WithThePhonesHud) {
    startClient();
    Player::enterAsVeteran();
    // More than 0, or the test would also pass if each road had been skipped.
    EXPECT_GT(Player::playSystemRoads(server), 0);
}

TEST_F(SystemRoads, InPcClientMode) {
    Practice::isTerse = true;
    startClient("windows1");
    Player::enterAsVeteran();
    EXPECT_GT(Player::playSystemRoads(server), 0);
}

// A road whose folder is misspelt would be skipped, as one that the build lacks.
TEST_F(SystemRoads, NameFoldersThatExist) {
    for (Player::Road& road : Player::systemRoads()) {
        // The system's own folder is checked together with those on the way to it. The path is
        // relative, so the test must run from the project's root.
        road.through.push_back(road.system);
        for (const std::string& folder : road.through) EXPECT_TRUE(std::filesystem::is_directory("src/app/panels/" + folder)) << folder;
    }
}

TEST_F(SystemRoads, ARefusalFailsItsRoad) {
    startClient();
    Player::enterAsVeteran();
    server.setRule("318", List{List{"refuse"}});
    // playSystemRoads() reports a failed road by throwing. If it returns, the refusal went
    // unnoticed and the test fails by hand.
    try {
        // One road is enough: the first is the bag's, and 318 is a request it makes.
        Player::playSystemRoads(server, {Player::systemRoads().front()});
        ADD_FAILURE() << "the bag's road passed";
    } catch (const std::runtime_error& error) {
        EXPECT_NE(std::string(error.what()).find("bag: request 318 was refused"), std::string::npos) << error.what();
    }
}

TEST_F(MainRoad, ANewVersionComesBeforeTheLogin) {
    setUpServices();
    Http::Fake http;
    // The three answers follow one another: a failed service, a refusal with its own words, and at
    // last a new version. Each confirm() makes the client ask again.
    http.answer("getverisonBypid", 500);
    startClient();
    step(0.2);
    EXPECT_EQ(promptText(), "检查更新失败，请检查网络后重试。");
    http.answer("getverisonBypid", 200, R"({"code":7,"message":"维护中，十点开放"})");
    confirm();
    step(0.2);
    EXPECT_EQ(promptText(), "维护中，十点开放");
    std::string content = R"({"first": ["新"], "second": ["人"]})";
    http.answer("getverisonBypid", 200, R"({"code":0,"result":{"version":"2.0.1","url":"https://data/package"}})");
    // The digest is computed from the very content served below, so the two can't drift apart.
    http.answer("project.manifest", 200,
                R"({"version":"2.0.1","assets":{"src/app/data/RoleNames.json":{"digest":")" + md5Hex(content) + R"(","size":30}}})");
    http.answer("RoleNames.json", 200, content);
    confirm();
    Player::until("the login", [] { return bool(Player::find("btn_enter")); });
    EXPECT_EQ(G_Version, "2.0.1");
    // Read through the game's own loader, which shows that the loaded table is in use and not
    // merely stored.
    EXPECT_EQ(game::loadExcelCfg("RoleNames")["first"][1], "新");
    // The version is global and would otherwise be seen by the next test.
    G_Version.clear();
}

// The records of a character who stands on a cross server have come, but that server is down.
TEST_F(MainRoad, ALoginThatEndsHalfWayLeavesNothingOfTheCharacter) {
    startClient();
    Player::enterGame();
    game::ExitToRelogin();
    server.changeVeteran(R"([["set", "player.kuafuStatus", 1], ["set", "player.address", "127.0.0.1"], ["set", "player.port", 1]])");
    Player::until("the login", [] { return bool(Player::find("btn_enter")); });
    tap("btn_enter");
    Player::until("the characters", [] { return bool(Player::find("btn_play")); });
    // The veteran, whose record was changed above, is the first in the list.
    tap("btn_role1");
    tap("btn_play");
    Player::until("what is wrong", [this] { return !promptText().empty(); });
    EXPECT_TRUE(Player::find("btn_enter"));
    // His records had come before the cross server failed, so they must be cleared on the way
    // back.
    EXPECT_TRUE(net().skillInfo.empty() && net().gemList.empty() && net().playerData.empty());
}

// The cross server is reached while the home server still tells what he has.
TEST_F(MainRoad, WhoLeftTheGameOnACrossServerBeginsThereWithAllThatHeHas) {
    startClient();
    const Value character = server.veteran();
    for (const Field& field : {Field{"kuafuStatus", 1}, {"address", "127.0.0.1"}, {"port", server.crossPort()}, {"token", "practice"}})
        character["player"].set(field.key, field.value);
    character["cross"].set("target", {{"mapId", "m82201"}, {"x", 40}, {"y", 46}});
    // The order counts: the records 4 and 4007 are told first, and the player with the address of
    // the cross server comes last.
    server.setRule("2", parseJson(R"([["play", "${req.strValue}"], [4, "${pre}"], [4007, "${pre2}"], [2, "${player}"]])"));
    Player::enterAsVeteran();
    EXPECT_EQ(net().mCurMapId, "m82201");
    // One item, told before message 5, must still reach the bag.
    server.send(S_314_InitItemsControlerResp, {{"type", 1}, {"addList", List{{{"id", "I2600001"}, {"currentIndexX", 1}}}}});
    server.send(S_5_NULL);
    step(0.5);
    EXPECT_EQ(net().getBagCount(), 1);
    EXPECT_TRUE(net().getFamilyInfoByKey("lv")) << "the login asked for his guild";
    // The same message without any items, but after 5. If it were still heeded, the bag would be
    // emptied.
    server.send(S_314_InitItemsControlerResp, {{"type", 1}});
    step(0.5);
    EXPECT_EQ(net().getBagCount(), 1) << "from now on the cross server tells it";
}

TEST_F(MainRoad, ProblemsOfTheLoginAreToldAndLeadBackToTheServer) {
    startClient();
    Player::until("the login", [] { return bool(Player::find("btn_enter")); });
    EditBox account = shown("edit_account").as<EditBox>();
    account.set("");
    tap("btn_enter");
    EXPECT_FALSE(shown("txt_waiting")) << "an account is needed";
    account.set("player");
    // Each round answers the login check (1) in another way: not at all, with the error code 5, or
    // by cutting the line. The next round can only begin if the client is back at the server's
    // button.
    for (const auto& [rule, told] : {std::pair{List{List{"silent"}}, "服务器没有回应，请稍后再试。"},
                                     {List{List{1, {}, 5}}, "强化失败"},          // the server's own reason
                                     {List{List{"cut"}}, "与服务器链接失败"}}) {
        server.setRule("1", rule);
        tap("btn_enter");
        Player::until(told, [this] { return !promptText().empty(); });
        EXPECT_EQ(promptText(), told);
        confirm();
        EXPECT_FALSE(net().isConnect());
    }
}

TEST_F(MainRoad, ANameThatIsTakenIsToldAlsoByAServerWhoseReasonHasNoText) {
    startClient();
    // An answer without any character, which leads to the creation instead of the choice.
    server.setRule("1", List{List{1, Record{{"serverCurTime", "1"}}}});
    Player::until("the login", [] { return bool(Player::find("btn_enter")); });
    tap("btn_enter");
    Player::until("the creation", [] { return bool(Player::find("btn_create")); });
    hearFloatingTexts();
    // 4711 has no text of its own, so the general sentence about the name is shown. 5 has one, and
    // that is told as it is.
    for (const auto& [code, text] : {std::pair{4711, "创建角色失败，请换个名字再试"}, {5, "强化失败"}}) {
        server.setRule("44", List{List{44, Record{}, code}});
        tap("btn_create");
        step(0.5);
        EXPECT_EQ(told(), text);
    }
    EXPECT_TRUE(Player::find("btn_create")) << "another name can be tried";
    type("edit_name", "");
    tap("btn_create");
    // Told at once, with no step for an answer: the client itself refuses an empty name.
    EXPECT_EQ(told(), "请输入角色名");
    // The line can also go while a name is being chosen, and this has to be told as well.
    server.run(R"([["cut"]])");
    Player::until("what is wrong", [this] { return !promptText().empty(); });
    EXPECT_EQ(promptText(), "与服务器链接失败");
}
