// The artefact, element and constellation pages of the boss hall, and the shields of an element boss.
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/boss.h"
#include "app/manager/opening/FunManager.h"
#include "client_test.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

namespace {

constexpr char kHall[] = "Panel_jzboss_base";
constexpr Color kGreen{0, 255, 0}, kRed{255, 0, 0};

// Tests that begin with enter() play the server themselves: a page asks for its bosses when it
// opens or its tab is tapped, and answer() must then come before the page is read. Tests that
// begin as the veteran leave the answers to the practice server.
class RareBosses : public ClientTest {
protected:
    void enter() {
        enterGame({{"lv", 650}});
        openSystems();
    }
    // Expects the page's request for this very type before it replies, so the call has to follow
    // the step that makes the page ask. The bosses are sent with state 1 and no wait; a resting
    // one needs its own reply with state 2. The kills are those left: 2 is shown as "2/3", and 3
    // counts as full.
    void answer(int type, std::initializer_list<const char*> ids, int kills = 1, int joins = 0) {
        List list;
        for (const char* id : ids) list.push({{"strValue", id}, {"intValue", 1}, {"strValue2", "0"}});
        EXPECT_SENT(C_1016_IntIdMsg, {{"intValue", type}});
        reply(0, {{"list", list}, {"guishuCount", kills}, {"canyuCount", joins}});
        step();
    }
    // Pushes one changed attribute of the player or of a boss, whichever the id names. The number
    // travels as text in strValue, and the step afterwards lets the open windows take it up.
    void change(const Value& id, int key, int value) {
        push(S_353_updatePlayerAttr, {{"id", id}, {"list", List{Record{{"intValue", key}, {"strValue", std::to_string(value)}}}}});
        step();
    }
    // An orb that is not gray counts as lit. The numbers are joined in ascending order, so "13"
    // means that the first and the third are lit and the other two gray.
    static std::string litOrbs() {
        std::string lit;
        for (const char* orb : {"1", "2", "3", "4"})
            if (!shown(std::string("img_qiu_") + orb).gray()) lit += orb;
        return lit;
    }
};

TEST_F(RareBosses, AButtonKeepsItsBossTypeWhenAnEarlierSystemIsClosed) {
    enter();
    // With an earlier system closed the page has one button fewer, so btn1_04 is gone, yet tab 4
    // must still ask for type 8. A type worked out from a button's position would be off by one
    // here.
    FunManager::getAllData()["so_1015_a"].set("isOpen", false);
    FunManager::getAllData()["so_1015_a"].set("par", List{9999});
    open(kHall, {{"cailiao_tab", 4}});
    answer(8, {"b40101"});
    EXPECT_FALSE(shown("btn1_04"));
    EXPECT_FALSE(shown("btn_add"));

    struct Case { const char *tab, *boss, *question; int type, kind, group, check; };
    // Three different numbers belong to one page: the type its list is asked for with, the kind a
    // purchase names, and the configuration group whose row is changed below. For the first case
    // they are 21, 3 and 441.
    const Case cases[]{
        {"异兽BOSS", "b44101", "是否花费1000钻石购买1次异兽BOSS击杀次数？", 21, 3, 441, Const::checkYiShouSize},
        {"飞剑BOSS", "b45101", "是否花费1000钻石购买1次飞剑BOSS击杀次数？", 20, 2, 451, Const::checkFeiJianSize},
    };
    for (const Case& each : cases) {
        // The setters write into the loaded configuration that the page reads, so this has to
        // happen before the tab is tapped.
        Value group = GameConfigManager::getGameBossGroup(each.group);
        group.set("headText", "one of its kind");
        group.set("checkType", each.check);
        group.set("checkPar", 1);
        tap(each.tab);
        answer(each.type, {each.boss});
        EXPECT_EQ(shown("text_title", 4).color(), kRed) << "none of its kind is active";
        tap("btn_add");
        EXPECT_EQ(promptText(), each.question);
        confirm();
        EXPECT_SENT(C_3286_IntIdMsg, {{"intValue", each.kind}});
        reply(0, {{"intValue", each.kind}});
    }
    net().mFeiJianBuyCount = 5;
    // The push makes the page ask for its list again, which is why an answer can follow without a
    // tap. With five purchases already counted, the button to buy another is gone.
    push(S_1136_GetMapBossReq, {{"list", List{1}}});
    answer(20, {"b45101"});
    EXPECT_FALSE(shown("btn_add"));
    // Reads the rows afresh, because the changes made above would otherwise outlast this test.
    GameConfigManager::gameBossgroup.load();
}

TEST_F(RareBosses, OneWhoRestsIsNotToldAsUp) {
    enter();
    open(kHall, {{"cailiao_tab", "2"}});
    EXPECT_SENT(C_1016_IntIdMsg, {{"intValue", 9}});
    // State 2 with 300000 milliseconds to wait is a resting boss, which answer() cannot send.
    reply(0, {{"list", List{Record{{"strValue", "b41101"}, {"intValue", 2}, {"strValue2", "300000"}}}}, {"guishuCount", 1}});
    step();
    EXPECT_EQ(textOf("refresh_state"), LangConst("pc_jizhanBoss2"));
}

TEST_F(RareBosses, AnAnswerWithoutABodyLeavesTheList) {
    enter();
    open(kHall, {{"cailiao_tab", "2"}});
    answer(9, {"b41101"}, 2);
    tap("btn1_03");
    // Takes the new tab's request out of the way, then answers it with success but no list. The
    // page must keep the boss and the count of 2/3 from the tab before instead of emptying itself.
    takeSent(C_1016_IntIdMsg);
    reply(0);
    step();
    EXPECT_EQ(textOf("monter_name"), "淬火剑奴");
    EXPECT_EQ(textOf("text_value", 2), "2/3");
}

TEST_F(RareBosses, TheOwnSoulBossJoinsTheFirstElementTabOnly) {
    Record own{{"strValue", "0"}, {"strValue2", "Mb8164501"}};
    enter();
    hearFloatingTexts();
    open(kHall, {{"yuansu_tab", 1}});
    EXPECT_NOT_SENT(C_194_IntIdMsg) << "without a holy soul";
    answer(13, {"b50101"});
    // The level comes first, so that the pushed change of the other attribute finds a holy soul.
    // Only then is the own boss asked for, in a request apart from the one for the list.
    net().setPlayerValue(Const::attr_yuansu_shenghun_lv, 1);
    change(net().mId, Const::attr_sh_geren_boss_add, 1);
    EXPECT_SENT(C_194_IntIdMsg, {{"intValue", 10}});
    push(S_194_Int2Str2Msg, own);
    step();
    EXPECT_EQ(textOf("monter_name", 1), "上古魂主");
    EXPECT_EQ(textOf("text_value", 2), "0/1");
    EXPECT_FALSE(shown("btn_add"));
    tap("list_condition", 3);
    EXPECT_EQ(told(), "剩余兑换次数不足");

    tap("btn1_02");
    // The same news arrives again while the second tab is open. It must not be put at the head of
    // that tab's list, where the first name has to be the tab's own boss.
    push(S_194_Int2Str2Msg, own);
    answer(14, {"b51101"}, 1, 2);
    EXPECT_EQ(textOf("monter_name", 1), "风暴领主");
    EXPECT_EQ(textOf("text_title", 2), "归属奖励次数:");
    EXPECT_EQ(textOf("text_value", 3), "2/5(可组队)");
}

TEST_F(RareBosses, AWaitRunsOnWhenTheOwnBossJoinsTheList) {
    enter();
    net().setPlayerValue(Const::attr_yuansu_shenghun_lv, 1);
    open(kHall, {{"yuansu_tab", 1}});
    EXPECT_SENT(C_1016_IntIdMsg, {{"intValue", 13}});
    reply(0, {{"list", List{Record{{"strValue", "b50101"}, {"intValue", 2}, {"strValue2", "300000"}}}}});
    // Of the 300 seconds 240 pass before the own boss joins, so about a minute is left. The
    // countdown must then read fifty-odd seconds; had the new list restarted it, it would show
    // nearly five minutes. The 61 seconds further down carry it past its end.
    step(240);
    push(S_194_Int2Str2Msg, {{"strValue", "1"}, {"strValue2", "Mb8164501"}});
    step();
    tap("list_monster", 2);
    EXPECT_TRUE(textIn(shown("map_1"), "refresh_state").starts_with("00时00分5")) << textIn(shown("map_1"), "refresh_state");
    step(61);
    EXPECT_EQ(textIn(shown("map_1"), "refresh_state"), LangConst("pc_jizhanBoss"));
}

TEST_F(RareBosses, BothArrowsStepThroughTheElementsOfTheMaps) {
    enter();
    open(kHall, {{"yuansu_tab", 1}});
    // The bosses come out of order on purpose of the check: the first three are maps of one entry
    // in the list, and b50401 is the second entry, which has no arrows.
    answer(13, {"b50103", "b50101", "b50102", "b50401"});
    EXPECT_EQ(litOrbs(), "12");
    // Both arrows go forward, whichever side they are on: from 12 to 13, on to 123, and after the
    // third map round to 12 again.
    for (auto [arrow, lit] : {std::pair{"btn_left", "13"}, {"btn_right", "123"}, {"btn_left", "12"}}) {
        tap(arrow);
        EXPECT_EQ(litOrbs(), lit);
    }
    tap("list_monster", 2);
    EXPECT_FALSE(shown("lay_qiehuan"));
    EXPECT_FALSE(shown("list_type"));

    push(S_1136_GetMapBossReq, {{"list", List{1}}});       // a kill was bought
    answer(13, {"b50103", "b50101", "b50102", "b50401"});
    EXPECT_TRUE(shown("lay_qiehuan")) << "the new list begins with the first";
}

TEST_F(RareBosses, ElementKillsAreBoughtOrComeBack) {
    enter();
    open(kHall, {{"yuansu_tab", 3}});
    // With two of three kills left a waiting time is shown in red, beginning with "(0". The third
    // kill fills the count and replaces the time with a note that it is full.
    answer(15, {"b52101"}, 2);
    EXPECT_EQ(textOf("txt_left_time").substr(0, 2), "(0");
    EXPECT_EQ(shown("txt_left_time").color(), kRed);
    push(S_1136_GetMapBossReq, {{"list", List{1}}});
    answer(15, {"b52101"}, 3);
    EXPECT_EQ(textOf("txt_left_time"), "(次数已满)");

    tap("btn1_04");
    // Kills on this tab do not come back with time, so no waiting time is shown. They are bought
    // with C_3286 and a kind, whereas the first tab's purchase goes out as C_3124 without content.
    answer(23, {"b56801"});
    EXPECT_FALSE(shown("txt_left_time"));
    tap("btn_add");
    confirm();
    EXPECT_SENT(C_3286_IntIdMsg, {{"intValue", 4}});
    reply(0, {{"intValue", 4}});
    tap("btn1_01");
    answer(13, {"b50101"});
    tap("btn_add");
    EXPECT_EQ(promptText(), "是否花费200钻石购买1次普通元素BOSS击杀次数？");
    confirm();
    EXPECT_TRUE(takeSent(C_3124_NULL));
}

TEST_F(RareBosses, TheCrossServerHoursBeginLateOnMondays) {
    enter();
    open(kHall, {{"yuansu_tab", 1}});
    answer(13, {"b50101", "b50301"});
    EXPECT_FALSE(shown("btn_wenhao"));
    struct Case { int day, hour, minute; const char* hours; Color color; };
    // The cases sit at the edges of the hours: a minute before the late opening on Monday, a
    // minute after the early one on Tuesday, and 23:30, which already counts as closed.
    const Case cases[]{
        {1, 16, 29, "16:30-23:30", kRed},
        {2, 0, 31, "00:30-23:30", kGreen},
        {2, 23, 30, "00:30-23:30", kRed},
    };
    for (const Case& each : cases) {
        auto moment = Clock::fromLocalDate({2035, 1, each.day, each.hour, each.minute, 0});    // the first is a Monday
        // The clock is moved by a span, not set to a time, so the distance from the server's
        // present second is worked out first. The extra second puts it just past the minute.
        Clock::step(static_cast<double>(moment) - net().getServerTimeSecond() + 1);
        // Choosing the other entry in between makes the page work out the hours and their colour
        // anew for the changed time.
        tap("list_monster", 1);
        tap("list_monster", 2);
        EXPECT_EQ(textOf("txt_value"), each.hours);
        EXPECT_EQ(shown("txt_value").color(), each.color);
    }
}

// The practice server carries out the purchase and the journey here, so the count goes from 1/6 to
// 2/6 without a reply from the test.
TEST_F(RareBosses, TheVeteranFollowsABossBuysAKillAndTravels) {
    enterAsVeteran();
    press("btn_boss");
    press("材料BOSS");
    press("btn_guanzhu", 2);
    EXPECT_TRUE(net().checkIsFouceGroup(402));
    press("异兽BOSS");
    EXPECT_EQ(textOf("text_value", 2), "1/6");
    step(3);
    LayerManager::close("Panel_focus_fuli");
    tap("btn_add");
    confirm();
    step(1);
    EXPECT_EQ(textOf("text_value", 2), "2/6");
    tap("map_1");
    step(2);
    EXPECT_FALSE(isOpen(kHall));
    EXPECT_EQ(net().mCurMapId, "m34501");
}

TEST_F(RareBosses, TheShieldBarsGiveWayOnceWhenTheLastOneBreaks) {
    enterAsVeteran();
    server.run(R"([["go", "m34801"]])");
    step(2);
    // From here on the practice server keeps still, so the shields change only by what the test
    // pushes.
    serve(false);
    std::string boss = "Mb3480101_1";
    CCGhostManager::selectSomeOne(boss);
    step();
    EXPECT_EQ(textOf("txt_desp", 2), "2000000/2000000");
    EXPECT_FALSE(shown("dun_bar", 3));
    change(boss, Const::attr_feng_hp, 500000);
    // 500000 of 2000000 is a quarter, so the filled part must be a quarter as wide as its bar.
    EXPECT_FLOAT_EQ(shown("Image_6", 1).width(), shown("dun_bar").width() / 4);
    change(boss, Const::attr_feng_hp, 0);
    EXPECT_EQ(textOf("txt_desp", 1), "0/2000000");
    // One broken shield left both bars standing with the first at 0; they go when the second is
    // broken too.
    change(boss, Const::attr_huo_hp, 0);
    EXPECT_FALSE(shown("dun_bar"));

    // The event brings the bars back for the same boss. A further shield value of 0 must not hide
    // them a second time.
    net().dispatchEvent(EVENT_SHOW_MINI_DUN, {{"avatarId", boss}});
    change(boss, Const::attr_bing_hp, 0);
    EXPECT_TRUE(shown("dun_bar")) << "chosen again, it stays";
    shut("Panel_ghosthead");
    EXPECT_FALSE(isOpen("Panel_yuansu_boss_dun"));
}

TEST_F(RareBosses, TheVeteranBreaksTheShieldsBeforeTheBossIsHurtAndTheKillIsCounted) {
    enterAsVeteran();
    server.run(R"([["go", "m34801"]])");
    step(2);
    const CCNetGhost boss = NetCC::getGhostByID("Mb3480101_1");
    // Reads the attribute at the moment of the call, so the waits and comparisons below see the
    // fight as it goes on.
    auto left = [&](int key) { return boss.NetAttr(key).num(); };
    const double life = left(Const::net_hp);
    MainRole::startAutoFight();
    Player::until("the first shield's fall", [&] { return left(Const::attr_feng_hp) == 0; });
    EXPECT_GT(left(Const::attr_huo_hp), 0);
    EXPECT_EQ(left(Const::net_hp), life);
    // The practice server keeps the kills left under the boss type written as text, here "13".
    Player::until("one kill less", [&] { return server.state()["boss"]["left"]["13"] == 2; }, 90);
}

TEST_F(RareBosses, TheGuidesArrowShowsOnceOnWhicheverPageComesFirst) {
    enter();
    net().mTasks.set("T10101596", Record{{"id", "T10101596"}});
    auto hasArrow = [] { return Node(LayerManager::callPanel("Panel_guide", "getArrowById", "falsebossArrow1")).shown(); };
    open(kHall, {{"yuansu_tab", 2}});
    answer(14, {"b51101"});
    step(0.5);
    EXPECT_TRUE(hasArrow());
    // Tapping the boss uses up the arrow. The page opened next, with another tab and type, must
    // not bring it back.
    tap("list_monster", 1);
    open(kHall, {{"fuli_tab", 1}});
    answer(4, {"b9901"});
    step(0.5);
    EXPECT_FALSE(hasArrow());
}

}  // namespace
