// What goes wrong between a player and a server, in the middle of the game: the player is told, keeps what he had, and plays on.
#include "app/const/GlobalDef.h"
#include "app/const/LangConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/exits.h"
#include "app/manager/LoginManager.h"
#include "app/session.h"
#include "client_test.h"
#include "engine/input.h"

namespace {

// Each test breaks one thing in a running game and most end with playsOn(), which proves that the
// game still works in both directions.
class Faults : public ClientTest {
protected:
    void SetUp() override {
        // This and the address have to be set before startClient(), so that the client finds the
        // port this practice server was given.
        takeRequests = false;
        localServerAddress = "127.0.0.1:" + std::to_string(server.port());
        startClient();
        Player::enterGame();
        Player::skipWelcome();
        // Listening begins only here, so tips raised on the way into the game don't turn up in
        // eventNames().
        listen(EVENT_TEXT_TIPS);
    }
    // Sends a text command to the server over the client's own line and leaves half a second for
    // its effect. Rules can be set for such a command, as for "gmbad" below.
    void command(const std::string& text) {
        net().sendGMessage(text);
        step(0.5);
    }
    // Walks two tiles to the right and waits until the server has the new position, which takes a
    // line that still carries requests. The tile at x + 2 must be free. An open prompt fails the
    // check, so a test has to confirm its own first.
    void playsOn() {
        int x = MainRole::getAttr(Const::net_x).i();
        MainRole::startAutoMoveToMap(
            {.mapId = net().mCurMapId, .x = x + 2, .y = MainRole::getAttr(Const::net_y).i(), .flag = Const::move_to_pos});
        Player::until("a walk", [&] { return server.state()["player"]["currentX"] == x + 2; });
        EXPECT_TRUE(net().isConnect());
        EXPECT_EQ(promptText(), "");
    }
};

}  // namespace

TEST_F(Faults, ASilentServerChangesNothing) {
    step(4);
    const double before = game::pingTime;
    command("gmsilent 8");
    // command() has already used 0.5, so the look at the ping falls at 7.5, still within the
    // silence of 8. The 6 that follow lead to 13.5, well past it.
    step(7);
    EXPECT_EQ(game::pingTime, before);
    step(6);
    EXPECT_LT(game::pingTime, 1000);
    playsOn();
}

TEST_F(Faults, AServerThatGoesAwayWithinAFrameCanBeReachedAgain) {
    // Changed at the server only. Seeing 44 after the reconnection shows that the position comes
    // from the new login and isn't left over from before.
    server.state()["player"].set("currentX", 44);
    std::string name = net().mName;
    command("gmcut");
    EXPECT_EQ(promptText(), "网络连接已断开，是否重新连接？");
    EXPECT_TRUE(MAIN_IS_IN_GAME) << "the world stays in sight";
    confirm();
    // Being in the game is not enough to wait for, since that stayed true while the line was down.
    // The connection has to be back as well.
    Player::until("the game", [] { return MAIN_IS_IN_GAME && net().isConnect() && Player::find("txt_ms"); });
    EXPECT_EQ(net().mName, name);
    step(1);
    EXPECT_EQ(MainRole::getAttr(Const::net_x), 44);
    playsOn();
}

TEST_F(Faults, ALostLineIsToldOverAnotherQuestion) {
    // Clears the panels of these levels away, so that Escape leads to the question about leaving
    // the game.
    for (int level = 2; level <= 4; ++level) LayerManager::closePanelsByLv(level);
    step();
    Input::key(Input::kEscape, true);
    Input::key(Input::kEscape, false);
    ASSERT_EQ(textOf("txt_desc"), "确定需要退出游戏吗？");
    command("gmcut");
    EXPECT_EQ(textOf("txt_desc"), "网络连接已断开，是否重新连接？");
}

TEST_F(Faults, WhatTheServerPutOffComesOverTheNewLine) {
    // The change of map is due 5 later, but the line is dropped at once. It can therefore only
    // reach the player over the next connection.
    server.run(R"([["later", 5, [["go", "m30203"]]]])");
    View::setAway(true);
    server.dropPlayers();
    View::setAway(false);
    Player::until("the other map", [] { return net().mCurMapId == "m30203"; });
}

TEST_F(Faults, WhatTheServerTellsRightBehindTheLoginRecordIsShown) {
    // Both messages follow the login directly, when the client is still busy entering: a friend's
    // request (602) and a change of map.
    server.setRule("on ready", List{List{602, Record{{"id", "r1"}, {"name", "yy_s2.小荷"}}}, List{"go", "m30203"}});
    game::ExitToAutoSelectRole();
    Player::until("the other map", [] { return MAIN_IS_IN_GAME && net().mCurMapId == "m30203"; });
    step(1);
    EXPECT_TRUE(shown(LangConst("sys_name_friend"))) << "somebody wants to be a friend";
    playsOn();
}

TEST_F(Faults, WhatWasBoughtAsTheLineWentIsKnownOnTheNewOne) {
    server.run(R"([["set", "pre2.recycleList", [{"strValue": "cap"}]]])");
    // The count is set after the players were dropped, so no message can tell it and it has to
    // come with the login. Two rounds mean two logins that bring the same recycleList.
    for (int bought : {1, 2}) {
        View::setAway(true);
        server.dropPlayers();
        server.run(R"([["set", "pre2.feiJianBuyCount", %d]])", {bought});
        View::setAway(false);
        Player::until("the purchase", [&] { return net().mFeiJianBuyCount == bought; });
    }
    // The list has to replace the one from the last login. If it were added on top, "cap" would
    // have grown with each reconnection.
    EXPECT_EQ(net().recycleSelfInfo["cap"], 1);
}

TEST_F(Faults, FramesThatNobodyUnderstandsAreLoggedAndSkipped) {
    int held = net().getItemCountById({}, "I3100002");
    // Three kinds of nonsense: bytes under the number 9999, bytes under 308 that are no proper
    // body, and a well-formed 308 without fields. None may change the count of the item.
    server.setRule("gmbad", List{List{"bytes", "?", 9999}, List{"bytes", "\xff\xff\xff", 308}, List{308, Record{}}});
    command("gmbad");
    EXPECT_EQ(net().getItemCountById({}, "I3100002"), held);
    playsOn();
}

TEST_F(Faults, ARefusalIsToldAndChangesNothing) {
    int slots = net().mBagExpand;
    // The last element, -1, is the result code that reaches the callback below.
    server.setRule("309", List{List{309, Record{{"errorNum", 1}}, -1}});
    net().sendPacketCallBack(C_309_ItemExpand, {{"intValue", 0}, {"intValue2", 102}, {"intValue3", 3}}, [](const Value&, int result) {
        EXPECT_EQ(result, -1);
    });
    step(0.5);
    EXPECT_EQ(net().mBagExpand, slots);
    // Exactly one tip, so the refusal is neither swallowed nor told twice.
    EXPECT_EQ(eventNames(), "EVENT_TEXT_TIPS");
    playsOn();
}

TEST_F(Faults, AWindowWithADamagedLayoutStaysClosed) {
    std::string file = "update/uilayout/UI_shezhi_base.xml";
    // The text breaks off inside an attribute, as a file that was only partly written would.
    ASSERT_TRUE(Files::write(file, "<Window title=\"设置\"><Button name=\"btn_tab"));
    expectError("UI_shezhi_base");
    LayerManager::open("Panel_set");
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_set"));
    EXPECT_EQ(eventNames(), "EVENT_TEXT_TIPS");
    playsOn();
}
