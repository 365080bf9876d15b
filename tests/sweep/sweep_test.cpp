// The boss sweep.
#include "app/const/ItemConst.h"
#include "app/manager/CmdManager.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/hangup.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "client_test.h"

namespace {

class Sweep : public ClientTest {
protected:
    // The buff is given by a practice rule on the server; the step lets the client take it in
    // before a window opens.
    void enterWithBuff() {
        enterAsVeteran();
        server.run(R"([["do", "buff", {"id": "${player.id}", "buff": "Player_alphaGo"}]])");
        step();
    }
    // The server falls silent before the window opens, so the window's first request waits for
    // answer().
    void openSilently() {
        serve(false);
        open("Panel_saodang");
    }
    // Expects the request for the counts of one family and answers it: kills and joins are what is
    // left of each. A null boss sends an empty list, as if the server had no boss to sweep.
    void answer(int group, int kills, int joins = 0, const char* boss = "b9901") {
        EXPECT_SENT(C_3067_IntIdMsg, {{"intValue", group}});
        reply(0, {{"guishuCount", kills}, {"canyuCount", joins}, {"list", boss ? List{Record{{"strValue", boss}}} : List{}}});
        step();
    }
};

TEST_F(Sweep, ItNeedsTheBuffAndABossThatTheServerNames) {
    enterAsVeteran();
    hearFloatingTexts();
    openSilently();
    // The server names no boss, yet the page still previews one. A sweep must be refused all the
    // same, first for want of the buff and then for want of the boss.
    answer(4, 2, 0, nullptr);
    EXPECT_NE(textOf("txt_line", 2).find("铁甲妖将(220)级"), std::string::npos);
    tap("btn_get");
    EXPECT_EQ(told(), "请先使用自动扫荡令，激活自动扫荡特权");
    shut("Panel_help");                            // which tells where the order comes from
    // With the buff in place the next tap gets past the first refusal and meets the second one.
    // Neither tap may send a sweep.
    push(S_392_UpdateBuffResp,
         {{"id", net().mId}, {"buffers", List{Record{{"id", "Player_alphaGo"}, {"buffid", "b"}, {"count", 1}, {"lastTime", -1}}}}});
    tap("btn_get");
    EXPECT_EQ(told(), "该首领不可扫荡");
    EXPECT_NOT_SENT(C_3068_Int3StrMsg);
}

TEST_F(Sweep, TheCountIsAllThatIsLeftUnlessChosenOrFixedAtOne) {
    enterWithBuff();
    hearFloatingTexts();
    openSilently();
    answer(4, 2);
    tap("img_touch");
    // Entry 3 asks for more than the 2 kills left, so it is refused and the count stays at 2.
    // Entry 1 is within them and is taken over.
    tap("list_auto", 3);
    EXPECT_EQ(told(), "次数不足");
    EXPECT_EQ(textOf("text_num"), "2");
    tap("img_touch");
    tap("list_auto", 1);
    EXPECT_EQ(textOf("text_num"), "1");

    tap("list_type", 3);
    // Family 6 also has 2 kills left, but its count is fixed: the choice is refused and the sweep
    // goes out for 1.
    answer(6, 2);
    tap("img_touch");
    EXPECT_EQ(told(), "该类首领每次只能扫荡1次");
    tap("btn_get");
    EXPECT_SENT(C_3068_Int3StrMsg, {{"intValue", 6}, {"intValue2", 1}, {"intValue3", 0}});
}

TEST_F(Sweep, OneIsSentAtATimeAndLowersOnlyTheFamilyThatWasSwept) {
    enterWithBuff();
    openSilently();
    answer(4, 3);
    tap("btn_get");
    // The second tap comes before the first has its answer. After the first request is taken from
    // the list, no other may be left.
    tap("btn_get");
    EXPECT_SENT(C_3068_Int3StrMsg, {{"intValue", 4}, {"intValue2", 3}, {"intValue3", 0}});
    // reply() answers the request in last. The request for family 5 will replace it, so the sweep
    // is kept here and put back before its answer is given.
    Request sweep = last;
    EXPECT_NOT_SENT(C_3068_Int3StrMsg);
    tap("list_type", 2);
    answer(5, 3, 1);
    last = sweep;
    // This reward is for family 4, while the page shows family 5, whose 3 kills must stay
    // untouched.
    reply(0, {{"strValue", "I2300001,2"}});
    step(1);
    press("btn_ok");
    EXPECT_EQ(textOf("txt_line", 3), "归属次数：<font color='#00FF00'>3/3</font>");

    // This time the family on the page is swept: its kills fall from 3 to 0 and its joins from 1
    // to 0, and the button turns gray.
    tap("btn_get");
    takeSent(C_3068_Int3StrMsg);
    reply(0, {{"strValue", "I2300001,2"}});
    EXPECT_EQ(textOf("txt_line", 3), "归属次数：<font color='#FF0000'>0/3</font>");
    EXPECT_EQ(textOf("txt_line", 4), "参与次数：<font color='#FF0000'>0/5</font>");
    EXPECT_TRUE(shown("btn_get").gray());
}

TEST_F(Sweep, AHiddenFamilyLeavesNoGapAndATabBeyondTheStripIsTheFirst) {
    enterWithBuff();
    // Closing this system hides its family from the strip. Tab 5 then leads to family 21, with no
    // empty place before it.
    FunManager::getAllData()["so_371"].set("isOpen", false);
    FunManager::getAllData()["so_371"].set("par", List{9999, 9999});
    openSilently();
    answer(4, 1);
    tap("list_title", 2);
    answer(8, 1);
    tap("list_type", 5);
    answer(21, 1);
    tap("btn_get");
    EXPECT_SENT(C_3068_Int3StrMsg, {{"intValue", 21}, {"intValue2", 1}, {"intValue3", 1}});
    // Tab 5 is still selected, but the strip under the first title does not reach that far. The
    // page falls back to the first family, 4.
    tap("list_title", 1);
    answer(4, 1);
    EXPECT_FALSE(shown("check_cost"));
}

TEST_F(Sweep, ItsItemOpensThePageWhereTheVeteranSweepsMaterialBosses) {
    enterAsVeteran();
    CmdManager::useItem("I5600041");
    step(1);
    ASSERT_TRUE(isOpen("Panel_hangup_base"));
    press("list_title", 2);
    EXPECT_NE(textOf("txt_line", 2).find("吞宝貔貅(550)级"), std::string::npos) << "the strongest up to his own level";
    // Sums the counts of all items that the server holds for the player, so it doesn't matter
    // which items the sweep gives.
    auto held = [this] {
        double all = 0;
        for (const Value& item : server.state()["items"].items()) all += item["count"].num();
        return all;
    };
    const double before = held();
    press("btn_get");
    EXPECT_TRUE(isOpen("Panel_saodang_reward"));
    EXPECT_GE(held(), before + 18) << "three kills, paid for, so double";
}

TEST_F(Sweep, EachPreviewBossBelongsToItsFamily) {
    using namespace GameConfigManager;
    enterGame();
    // With an empty table the loop below would check nothing and the test would pass.
    ASSERT_FALSE(gameSaoDangBoss.rows().empty());
    // The way leads from the preview row to its boss, on to the boss's group and to that group's
    // tabType, which must be the type of the row.
    for (const Value& row : gameSaoDangBoss.rows().items())
        EXPECT_EQ(getGameBossGroup(getTJBossInfo(row["TJBossID"])["groupId"])["tabType"].i(), row["type"].i()) << row["id"].str();
}

TEST_F(Sweep, AFamilyLosesItsDotWithItsLastKillAndANewDayAsksAgain) {
    enterWithBuff();
    press("btn_autoHangup");
    EXPECT_TRUE(RedNodeManager::checkIsShowRed(shown("tab_2")));
    press("tab_2");
    auto hasDot = [](int family) { return shown("list_type", family).get("img_red").visible(); };
    EXPECT_TRUE(hasDot(1));
    // The whole count is swept at once, so family 1 has nothing left and loses its dot, while
    // family 2 keeps its own.
    press("btn_get");
    press("btn_ok");
    EXPECT_FALSE(hasDot(1));
    EXPECT_TRUE(hasDot(2));

    // The server is silenced and old requests are dropped, so the request that answer() finds can
    // only come from the change of day.
    serve(false);
    sent.clear();
    net().dispatchEvent(EVENT_DAY_UPDATE);
    answer(4, 3);
    EXPECT_EQ(textOf("text_num"), "3");
}

}  // namespace
