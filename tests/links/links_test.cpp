// What link commands and the links of texts do: screens that open, ways that the main role takes, requests.
#include "app/myutil/links.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/commands.h"
#include "client_test.h"

class LinksTest : public ClientTest {
protected:
    LinksTest() {
        standIn({"Panel_jzboss_base", "Panel_skill_upgrade", "Panel_rxzc_base", "Panel_some_host", "Panel_playertips", "Panel_buy",
                 "Panel_wabao_index", "Panel_buy_cangbao", "Panel_liudaomap_team", "Panel_liudaomap_base"});
        enterGame({{"lv", 300}});
    }

    // The panel's arguments, after which it is closed; a text when it did not open.
    static Value opened(const char* name) {
        Panel* panel = LayerManager::getPanelByName(name);
        Value args = panel ? panel->var["args"] : Value("closed");
        // The arguments were taken before this, as the panel's pointer must not be used once it is
        // closed. Closing also lets the next case prove that it opened the panel itself.
        LayerManager::close(name);
        step(0);
        return args;
    }
};

TEST_F(LinksTest, OpenScreens) {
    using MyUtil::clickTaskAction, MyUtil::clickUrl;
    // Links arrive as text and commands as lists, and the two may yield different types: open
    // turns the 6 of a link into a number, while cailiaoboss hands on "3" and "7" as texts. In the
    // chat link & stands for _ and # parts the fields, so yy&s2&7 becomes the id yy_s2_7, and 320
    // the level.
    const struct { std::function<void()> act; const char* panel; Value args; } cases[]{
        {[] { clickUrl("event:open,Panel_some_host,6"); }, "Panel_some_host", {{"tab", 6}}},
        {[] { clickUrl("open,Panel_some_host,Panel_some_page,1"); }, "Panel_some_host", {{"tab", "Panel_some_page"}, {"idx", 1}}},
        {[] { clickTaskAction(List{"open", "Panel_some_host", 2, 3}); }, "Panel_some_host", {{"tab", 2}}},
        {[] { clickTaskAction(List{"fuliboss"}); }, "Panel_jzboss_base", {{"fuli_tab", 1}, {"group_id", {}}}},
        {[] { clickUrl("cailiaoboss_3_7"); }, "Panel_jzboss_base", {{"cailiao_tab", "3"}, {"group_id", "7"}}},
        {[] { clickTaskAction(List{"feishengboss", 9, 4}); }, "Panel_jzboss_base", {{"kuafu_tab", 2}, {"group_id", 4}}},
        {[] { MyUtil::openJzBossByLevel(2000); }, "Panel_jzboss_base", {{"grade", 14}}},
        {[] { MyUtil::openJzBossByLevel(900); }, "Panel_jzboss_base", {{"grade", 1}}},
        {[] { MyUtil::openJzBoss(16); }, "Panel_jzboss_base", {{"grade", 14}}},
        {[] { MyUtil::openJzBoss(18); }, "Panel_jzboss_base", Record{}},
        {[] { clickUrl("netsend,2065,x"); }, "Panel_rxzc_base", {{"tab", 5}}},
        {[] { clickUrl("chat_小&白#yy&s2&7#yy&s2#1#320"); },
         "Panel_playertips",
         {{"player_info", Record{{"name", "小_白"}, {"id", "yy_s2_7"}, {"serverId", "yy_s2"}, {"vocation", 1}, {"lv", 320}}},
          {"btn_tab", List{1, 2, 4, 5, 6}}}},
    };
    openSystems();
    // A mark that no command would set, so that any case that touches the target shows up after
    // the loop. The unknown command xyz, in contrast, must clear it.
    MainRole::_taskTarget = "kept";
    for (const auto& [act, panel, args] : cases) {
        act();
        Value is = opened(panel);
        EXPECT_TRUE(is.same(args)) << panel << " got " << toJson(is) << " in place of " << toJson(args);
    }
    EXPECT_EQ(MainRole::_taskTarget, "kept") << "opening a screen does not end a travel";
    clickTaskAction(List{"xyz"});
    EXPECT_FALSE(MainRole::_taskTarget);
}

TEST_F(LinksTest, OnlyMastersFollowLinksToTheirPanels) {
    net().gm = 0;
    MyUtil::clickUrl("open,Panel_gm");
    EXPECT_FALSE(isOpen("Panel_gm"));
    net().gm = 1;
    MyUtil::clickUrl("open,Panel_gm");
    EXPECT_TRUE(isOpen("Panel_gm"));
    // The error has to be announced before the click that causes it. An address that points to a
    // local file must be refused even for a master.
    expectError("address refused");
    MyUtil::clickUrl("openurl,file:///etc/passwd");
}

TEST_F(LinksTest, SendTheMainRoleOnItsWay) {
    // A plain goto leaves neither a transfer id nor a task target; the other three keep the whole
    // command as target. The npc's place, 40 and 40, is not in the command and must be looked up.
    // Coordinates may come as texts or numbers and must leave as numbers.
    const struct { Value command; const char* mapId; int x, y; Value transfer; bool isTarget; } cases[]{
        {List{"goto", "m10101", 44, 47}, "m10101", 44, 47, {}, false},
        {List{"npc", "N1010101", "autofly"}, "m10101", 40, 40, "N1010101", true},
        {List{"monster", "M1", "41", "45", "T1", "m10101", "autofly"}, "m10101", 41, 45, "T1", true},
        {List{"collect", "M1", 42, 45, "T1", "m10101"}, "m10101", 42, 45, "T1", true},
    };
    listen(EVENT_GUAJI_XUNLU);
    for (const auto& [command, mapId, x, y, transfer, isTarget] : cases) {
        MyUtil::clickTaskAction(command);
        auto told = std::ranges::find_if(events, [](const Value& event) { return event["params"]["mType"] == "autoMove"; });
        ASSERT_NE(told, events.end()) << toJson(command);
        Value way = (*told)["params"];
        EXPECT_EQ(way["mapId"], mapId);
        EXPECT_EQ(way["x"], x) << toJson(command);
        EXPECT_EQ(way["y"], y) << toJson(command);
        EXPECT_TRUE(way["transferid"].same(transfer)) << toJson(command);
        EXPECT_TRUE(MainRole::_taskTarget.same(isTarget ? command : Value())) << toJson(command);
        // The walk is stopped and the events dropped, or the next case would find this one's
        // autoMove first.
        MainRole::stopAutoMove();
        events.clear();
    }
    // Ids that no table knows must start no walk at all.
    for (const Value& command : List{List{"npc", "nobody"}, List{"monster", "nothing"}, List{"gomap", "nowhere"}}.items())
        MyUtil::clickTaskAction(command);
    EXPECT_TRUE(events.empty());
}

TEST_F(LinksTest, FlightsAndRequests) {
    MyUtil::clickTaskAction(List{"fly", "T7", 1});
    EXPECT_EQ(MainRole::_taskTarget, "autofight");
    MyUtil::clickUrl("fly,T7,1");
    EXPECT_FALSE(MainRole::_taskTarget) << "a text is no 1";
    // This form asks first; the test declines, so the requests are emptied below before the next
    // links are tried.
    MyUtil::clickUrl("event:tipflynpc,N1010105");
    EXPECT_EQ(promptText(), "确定要传送到荒原接引使吗？");
    cancel();
    sent.clear();

    // Of the two pieces after the number the second is sent, together with the player's own id.
    MyUtil::clickUrl("netsend,724,a,b");
    EXPECT_SENT(C_724_Str2Msg, {{"strValue", "b"}, {"strValue2", net().mId}});
    // What follows the npc's id is itself a command and is kept as the target for after the
    // flight.
    MyUtil::clickTaskAction(List{"flyfamily", "N8020105", "open", "Panel_x"});
    EXPECT_SENT(C_3026_IdMsg, {{"strValue", "N8020105"}});
    EXPECT_TRUE(MainRole::_taskTarget.same(List{"open", "Panel_x"}));

    net().mCurMapId = "m82601";
    MyUtil::clickUrl("netsend,2065");
    EXPECT_SENT(C_2065_NULL, {});
    listen(EVENT_GUAJI_XUNLU);
    // A refusal, so the client must not set out on any way.
    reply(1);
    EXPECT_TRUE(events.empty());
    // A number that the link may not send on is ignored without a request.
    MyUtil::clickUrl("netsend,100,a");
    EXPECT_TRUE(sent.empty());
}

TEST_F(LinksTest, AFlightToTheGuildEndsTheWayBefore) {
    // Two roads to the same flight: a task's command, and the question that comes when the prayer
    // begins.
    const std::function<void()> flights[]{
        [] { MyUtil::clickTaskAction(List{"flyfamily", "N8020105"}); },
        [this] {
        push(S_918_NULL);                      // the prayer begins
        confirm();
    },
    };
    for (const auto& fly : flights) {
        MyUtil::clickTaskAction(List{"npc", "N1010105"});
        // Without a target set by the walk before, the checks that the flight clears it would pass
        // for nothing.
        ASSERT_TRUE(MainRole::_taskTarget);
        fly();
        EXPECT_SENT(C_3026_IdMsg, {{"strValue", "N8020105"}});
        EXPECT_FALSE(MainRole::_taskTarget);
        EXPECT_EQ(MainRole::_autoMoveX, -1);
    }
}

TEST_F(LinksTest, ItemsOfOthers) {
    // In the link & replaces _, because _ parts its fields: item&5 is the id item_5, and the
    // closing 0 goes out as intValue. A market link sends 1 there.
    MyUtil::clickUrl("localitem_I3100002_yy&s2&9_item&5_0");
    EXPECT_SENT(C_279_IntStr2Msg, {{"strValue", "yy_s2_9"}, {"strValue2", "item_5"}, {"intValue", 0}});
    MyUtil::clickUrl("chatmarket_yy&s2&9_55_3_0_120");
    EXPECT_SENT(C_279_IntStr2Msg, {{"strValue", "yy_s2_9"}, {"strValue2", "55"}, {"intValue", 1}});
    reply(0, {{"item", Record{{"id", "I3100002"}, {"realId", "55"}}}});
    EXPECT_FALSE(opened("Panel_buy") == "closed");

    // The own id is brought into the link's form, so that the client can recognise the listing as
    // the player's own and stay silent.
    std::string self = net().mId;
    std::ranges::replace(self, '_', '&');
    MyUtil::clickUrl("chatmarket_" + self + "_55_3_0_120");
    MyUtil::clickUrl("localitem_I3100002_yy&s2&9");
    EXPECT_TRUE(sent.empty()) << "own listings and links with missing pieces";
}

TEST_F(LinksTest, TheBestTreasureMapIsDug) {
    // With no map in the bag the command must lead to where maps are bought.
    MyUtil::clickTaskAction(List{"wabao"});
    EXPECT_FALSE(opened("Panel_buy_cangbao") == "closed");
    int slot = 30;
    for (const Value& map : GameConfigManager::getCangBaoTuCfg().items())
        net().setBagItemInfo(slot++, {{"id", map["id"]}, {"count", 1}, {"realId", map["id"]}}, 1);
    // The expected map is worked out from the table: the highest type2 among those that level 300
    // may use. The bag holds one of each, so maps above his level are there to be passed over.
    Value best;
    for (const Value& map : GameConfigManager::getCangBaoTuCfg().items())
        if (map["needLv"].i() <= 300 && (!best || map["type2"].num() > best["type2"].num())) best = map;
    // With one dig left the panel opens on the best map; with none it must stay closed, though the
    // maps are still in the bag.
    net().setPlayerValue(Const::attr_Wabao_Count, 1);
    MyUtil::clickTaskAction(List{"wabao"});
    EXPECT_EQ(opened("Panel_wabao_index")["item"]["id"], best["id"]);
    net().setPlayerValue(Const::attr_Wabao_Count, 0);
    MyUtil::clickTaskAction(List{"wabao"});
    EXPECT_EQ(opened("Panel_wabao_index"), "closed");
}

TEST_F(LinksTest, ATeamRoomIsJoinedAfterAQuestion) {
    MyUtil::clickUrl("joinLiudao_room_12");
    confirm();
    EXPECT_NOT_SENT(C_2701_IntStr2Msg);            // the lobby asks for level 600
    step(0.5);
    // The level is kept in two places, and both must be raised for the lobby to let him in.
    net().mLevel = 600;
    net().setPlayerValue(Const::net_level, 600);
    MyUtil::clickUrl("joinLiudao_room_12");
    EXPECT_EQ(promptText(), "加入房间将离开当前地图，确定加入吗？");
    confirm();
    EXPECT_SENT(C_2701_IntStr2Msg, {{"strValue", "room_12"}, {"strValue2", ""}, {"intValue", 1}});
    // Opened before the answer arrives, so that the test can see the lobby give way to the room.
    LayerManager::open("Panel_liudaomap_base");
    reply(0, {{"id", "room_12"}});
    EXPECT_EQ(opened("Panel_liudaomap_base"), "closed");
    EXPECT_TRUE(opened("Panel_liudaomap_team")["msg"]);
}
