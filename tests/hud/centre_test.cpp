// The centre of the HUD: globe, auto-play box, task card, tip balls and the small buttons.
#include "app/UserConfig.h"
#include "app/const/LangConst.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/opening/FunManager.h"
#include "engine/view.h"
#include "world/in_world.h"

using namespace Const;

namespace {

// Checks the middle of the HUD by feeding it attribute changes, walk and fight events, buffs and
// tasks, and reading the nodes found by name under the mini centre panel. Most cases follow one
// path: change state in net() or push a message, let step() run the clock where something moves or
// counts down, then look at heights, texts or sent messages. HudCentre starts in a world with
// inner armour at zero, while HudCard works with a veteran character and the task card. Nodes that
// the HUD creates at run time, such as tip balls and the fly button, bear the names the tests gave
// them.
Node centre() { return LayerManager::getMiniCenter()->widget; }
Node part(std::string_view name) { return centre().find(name); }
void addBall(const char* name) { LayerManager::addTipsButton(name, "youjianqiu.png", {}); }

class HudCentre : public InWorld {
protected:
    void SetUp() override { enter({{"neijia", 0}, {"curneijia", 0}}); }
    void change(std::initializer_list<std::pair<int, Value>> values) { changeValues(net().mId, values); }
    // The transfer id becomes the name of the fly button, which is why tests can look for "t1". A
    // command containing "autofly" starts the countdown; without it the button only waits for a
    // tap.
    static void tell(std::string_view kind, const Value& transfer = {}, const Value& command = {}) {
        net().dispatchEvent(EVENT_GUAJI_XUNLU, {{"params", Record{{"mType", kind}, {"transferid", transfer}, {"cmd", command}}}});
    }
};

TEST_F(HudCentre, TheGlobeStandsAsHighAsHealthAndSplitsForInnerArmour) {
    struct Case { int life, most; float height; bool wave; };
    // Full height is 92, so 500 of 1000 gives 46. Health above the maximum is held at 92, and a
    // maximum of 0 must give height 0 instead of a division by zero. The wave shows only on a
    // globe that is partly full.
    const Case cases[]{
        {500, 1000, 46, true},
        {1200, 1000, 92, false},
        {0, 1000, 0, false},
        {5, 0, 0, false},
    };
    for (auto [life, most, height, wave] : cases) {
        net().mainGhost.setNetValue(net_hp, life);
        net().mainGhost.setNetValue(net_maxhp, most);
        // The values were set on the ghost directly, without a server message, so the event is
        // sent by hand.
        net().dispatchEvent(EVENT_SELFHP_CHANGE);
        EXPECT_FLOAT_EQ(part("hp").height(), height) << life << "/" << most;
        EXPECT_EQ(part("clip_tops_hp").child("wave").visible(), wave) << life << "/" << most;
    }
    EXPECT_FALSE(part("blood_ge_1").visible());

    change({{net_maxhp, 1000}, {net_hp, 500}, {net_maxneijia, 400}, {net_neijia, 100}});
    EXPECT_TRUE(part("blood_ge_1").visible());
    EXPECT_FLOAT_EQ(part("hp").height(), 46);
    // The armour is measured against its own maximum: 100 of 400 is a quarter of 92.
    EXPECT_FLOAT_EQ(part("neijia").height(), 23);
}

TEST_F(HudCentre, OnlyLargeHealsRiseOverTheGlobe) {
    change({{net_maxhp, 90000}, {net_hp, 1}});
    // This heal of 9999 raises no number. The later step from 20000 to 50000 does, and its text is
    // the gain, not the new health.
    change({{net_hp, 10000}});
    EXPECT_FALSE(part("rising_number"));
    change({{net_hp, 20000}});
    change({{net_hp, 50000}});
    EXPECT_EQ(part("rising_number").fields()["text"], "+30000");
    step(1.5);
    EXPECT_FALSE(part("rising_number"));
}

TEST_F(HudCentre, AnAutomaticFlightComesAfterFiveSeconds) {
    // Stops the test here if flying is forbidden, since the countdown below depends on it.
    ASSERT_TRUE(MainRole::canFly().can);
    tell("autoMove", "t1", List{"npc", "N1", "autofly"});
    EXPECT_EQ(textOf("rich_fly"), LangConst("txt_fly_down", 5));
    step(4.5);
    // Half a second is left, and the text rounds it up to 1.
    EXPECT_EQ(textOf("rich_fly"), LangConst("txt_fly_down", 1));
    EXPECT_NOT_SENT(C_157_Str2Msg);
    step(1);
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "t1"}, {"strValue2", "m30204"}});
}

TEST_F(HudCentre, WhatEndsTheWalkEndsItsCountdown) {
    // The last kind is a new walk without a transfer id; it too must end the old countdown.
    for (const char* kind : {"autoMoveEnd", "stopAutoFight", "autoFight", "collectStart", "autoMove"}) {
        tell("autoMove", "t1", List{"autofly"});
        step(2);
        tell(kind);
        // Together with the 2 seconds before, this passes the five at which the flight would have
        // been sent.
        step(5);
        EXPECT_FALSE(takeSent(C_157_Str2Msg)) << kind;
        EXPECT_FALSE(part("img_bubble").shown()) << kind;
    }
    tell("autoMove", "t1", List{"autofly"});
    // A second walk without "autofly" cancels the first one's countdown, yet its own button still
    // flies by hand.
    tell("autoMove", "t2", List{"npc"});
    step(6);
    EXPECT_NOT_SENT(C_157_Str2Msg);
    tap("t2");
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "t2"}, {"strValue2", "m30204"}});
}

TEST_F(HudCentre, TheFlyButtonStaysOnAWayOverSeveralMaps) {
    tell("autoMove", "t1", List{"npc"});
    tell("stopAutoFight");                         // as each map begins
    EXPECT_FALSE(part("t1").shown());
    // No transfer id comes with this event, so the button must have kept t1 through the stop.
    tell("crossMove");
    EXPECT_TRUE(part("t1").shown());
    tell("autoMoveEnd");
    EXPECT_FALSE(part("t1").visible());
}

TEST_F(HudCentre, GatheringHidesTheSignOfTheAutomaticFight) {
    MainRole::startAutoFight();
    // The field holds a function, so each call below judges the state of that moment.
    Value isVisible = part("box_auto").child("btn_set").fields()["checkIsVisible"];
    EXPECT_TRUE(isVisible());
    LayerManager::open("Panel_caijiprogress", {{"time", 1}});
    tell("autoFight");
    EXPECT_FALSE(isVisible());
    // Closing the window is enough to bring the sign back; no further event is sent.
    LayerManager::close("Panel_caijiprogress");
    EXPECT_TRUE(isVisible());
}

TEST_F(ClientTest, TipBallsLineUpAndCloseTheirGaps) {
    enterGame();
    // The first place and the pitch are measured before any ball is added; the balls then line up
    // to the left.
    float first = part("btn_tips_1").x(), pitch = part("btn_tips_1").width() + 10;
    // The second b must not take a place: c is third and stands two pitches from the first.
    for (const char* name : {"a", "b", "b", "c"}) addBall(name);
    step(1.2);
    EXPECT_NEAR(part("c").x(), first + 60 - 2 * pitch, 0.01) << "in the room of the pet's button";
    addBall("d");
    tap("b");
    step(1.2);
    EXPECT_FALSE(part("b"));
    // With b gone the row is a, c, d, so d ends in the third place, where c stood before.
    EXPECT_FLOAT_EQ(part("d").x(), first + 65 - 2 * pitch) << "it was still on its way";

    float rank = part("btn_rank").x();
    // The newly opened system claims the room the balls had used: a goes back from 60 further
    // right to the first place, and the rank button moves 55.5 to the left.
    net().dispatchEvent(EVENT_SYSTEM_OPEN, {{"data", Record{{"id", "so_1027"}}}});
    EXPECT_FLOAT_EQ(part("a").x(), first);
    EXPECT_FLOAT_EQ(part("btn_rank").x(), rank - 55.5f);
}

TEST_F(HudCentre, ABallThatItsWindowRemovesGoesAloneAndTheGiftBallStays) {
    // The ball's own callback removes it by name while the tap is still being handled. The tap
    // removing it as well must not cost another ball.
    LayerManager::addTipsButton("a", "youjianqiu.png", [](Node) { LayerManager::callPanel("minicenter", "removeBtnTipsByName", "a"); });
    net().showGiftButton();
    step(1.2);
    tap("a");
    tap("giftBox");
    EXPECT_FALSE(part("a"));
    // Unlike the other balls, this one outlasts its tap.
    EXPECT_TRUE(part("giftBox"));
}

TEST_F(HudCentre, TheSpiritsRingShowsEnergyWhileAChallengeIsLeft) {
    change({{net_yuanshen_energy, 250}});
    EXPECT_FALSE(part("yuanshen_bar")) << "without a level";
    change({{net_yuanshen_lv, 1}});
    ProgressBar ring = part("yuanshen_bar").as<ProgressBar>();
    // 250 fills a quarter, so the ring is full at 1000.
    EXPECT_FLOAT_EQ(ring.percent(), 25);
    change({{net_yuanshen_energy, 1000}});
    // The number is the gain, 1000 - 250.
    EXPECT_EQ(part("rising_number").fields()["text"], "n+750");
    EXPECT_TRUE(part("__effect470270"));
    change({{net_yuanshen_times, 1}, {net_yuanshen_energy, 1001}});
    // Once the challenge is used up the ring stays empty, even with 1001 energy.
    EXPECT_FLOAT_EQ(ring.percent(), 0);
    EXPECT_FALSE(part("__effect470270"));
}

TEST_F(HudCentre, TheBuffStripShowsWhatIsMeantForIt) {
    auto give = [&](const char* id, int count) {
        push(S_392_UpdateBuffResp,
             {{"id", net().mId}, {"buffers", List{Record{{"id", id}, {"buffid", id}, {"count", count}, {"lastTime", 60000}}}}});
    };
    // This buff is held but not meant for the strip, so the strip stays hidden.
    give("VIP", 1);
    EXPECT_FALSE(part("list_buff").visible());
    give("Exp_2", 1);
    EXPECT_EQ(shown("img_buff").as<Image>().picture(), "buff/exp2.jpg");
    // A count of 0 takes the buff away.
    give("Exp_2", 0);
    EXPECT_FALSE(part("list_buff").visible());
}

class HudCard : public ClientTest {
protected:
    static std::string title() { return part("txt_title").as<Text>().text() + part("txt_state").as<Text>().text(); }
    static void enterMap(const char* map) {
        net().mCurMapId = map;
        net().dispatchEvent(EVENT_MAP_ENTER);
    }
};

TEST_F(HudCard, ItShowsAndRunsTheMainTaskExceptOnSomeMaps) {
    enterAsVeteran();
    EXPECT_EQ(title(), TaskControl::getMainTask()["model"]["name"].str() + "(进行中)");
    tap("panel_task");
    Player::until("the way to the task", [] { return part("box_auto").visible(); });

    // The visible map stands between two hidden ones, so the card must also come back and not only
    // vanish.
    for (auto [map, visible] : {std::pair{"m90201", false}, {"m10101", true}, {"m82703", false}}) {
        enterMap(map);
        EXPECT_EQ(part("panel_task").visible(), visible) << map;
    }
}

TEST_F(HudCard, AfterTheMainLineComeTheBountyAndTheDivineWeapon) {
    enterAsVeteran();
    serve(false);
    // While a main task exists the card shows that one; removing it lets the bounty through.
    TaskControl::removeTaskById(TaskControl::getMainTaskId());

    // The placeholders take the boss's name and the two counts. The percent sign after 100 is
    // plain text and has to survive the filling in.
    Value entry = Record{{"status", TASK_STATE_ACCEPTED}, {"model", Record{{"canAccDec", "100% 击杀%s(%d/%d)"}}}};
    net().mCanAcceptTasks.set(TASK_xsboss, entry);
    net().mDailyCount.set(TASK_xsboss, {{"leftCount", 1}});
    net().mXuanShangEnd = false;
    net().xuanshangInfo = Record{};
    net().dispatchEvent(EVENT_BOSS_XUANSHNAG);
    EXPECT_EQ(title(), "BOSS悬赏(进行中)");
    EXPECT_EQ(part("txt_desc").as<RichText>().plain(), "100% 击杀(0/4)") << "there is no group";
    // The 2 is what turns into the second-rank name in the text.
    net().xuanshangInfo = Record{{"groupList", List{Record{{"intValue", 2}, {"intValue2", 1}, {"intValue3", 0}}}}};
    net().dispatchEvent(EVENT_BOSS_XUANSHNAG);
    EXPECT_EQ(part("txt_desc").as<RichText>().plain(), "100% 击杀二阶妖王(0/4)");
    entry.set("status", TASK_STATE_COMPLETE);
    net().dispatchEvent(EVENT_TASK_CHANGE);
    EXPECT_EQ(title(), "BOSS悬赏(已完成)");

    net().mXuanShangEnd = true;
    // The weapon task is offered only while ws002 is missing from the fashion list; adding it
    // below leaves the card nothing to show.
    net().fashionList.remove("ws002");
    TaskControl::removeAllTaskAcceptedByType(TASK_SHEN_BING);
    net().dispatchEvent(EVENT_BOSS_XUANSHNAG);
    EXPECT_EQ(title(), "神兵任务1(前往铸剑)");
    net().fashionList.set("ws002", Record{});
    net().dispatchEvent(EVENT_BOSS_XUANSHNAG);
    EXPECT_FALSE(part("panel_task").visible());
}

TEST_F(ClientTest, MailFriendsAndTeamsBringTheirBalls) {
    enterAsVeteran();
    UserConfig::setConf("autoAgreeGroup", 0);
    net().sendGMessage("gmwaiting");
    step(1.2);
    // A ball is named with the translated name of its system, so the lookup goes through
    // LangConst.
    for (Key name : {Key("sys_name_mail"), Key("sys_name_friend"), Key("sys_name_team")}) EXPECT_TRUE(part(LangConst(name))) << name.text();
    tap(LangConst("sys_name_mail"));
    EXPECT_FALSE(part(LangConst("sys_name_mail")));
}

TEST_F(ClientTest, OnAPcTheChatKeepsToTheLeftEdgeAndASpentSpiritHides) {
    startClient("windows1");
    enterGame();
    // The second width shows that the places follow a resize and are not fixed at the start.
    for (float width : {2000.f, 1900.f}) {
        View::resize({width, 955});
        step();
        EXPECT_NEAR(part("panel_chat").worldBox().x, View::origin().x, 1) << width;
        Node globe = LayerManager::getTargetNode("miniskill", "blood_ge_1");
        EXPECT_NEAR(globe.worldBox().centre().x, View::centre().x, 1) << width;
    }

    auto change = [&](int key, int value) {
        push(S_353_updatePlayerAttr, {{"id", net().mId}, {"list", List{Record{{"intValue", key}, {"strValue", std::to_string(value)}}}}});
    };
    change(net_yuanshen_lv, 3);
    EXPECT_TRUE(part("btn_yuanshen").visible());
    change(net_yuanshen_times, 1);
    change(net_yuanshen_energy, 10);
    // With the one challenge used up the button hides, although the spirit still has its level.
    EXPECT_FALSE(part("btn_yuanshen").visible());
}

}  // namespace
