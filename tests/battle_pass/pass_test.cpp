// The battle pass: claims, the unlock, bought progress and the day's tasks.
#include "app/control/task/TaskControl.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/vip.h"
#include "core/clock.h"
#include "event_window_test.h"
#include "native/device.h"

using namespace Const;

namespace {

// Each test starts as the veteran with the pass window open. The first test lets the practice
// server answer, while tests that call takeOver() play the server themselves through answer() and
// push(). side() picks a level's cell on one track, and rowsUpTo() builds from the config the id
// list that a claim has to send.
class BattlePass : public EventWindowTest {
protected:
    void SetUp() override {
        enterAsVeteran();
        Player::tapTopButton("至尊通行证");
    }
    static Node side(int level, const char* track) { return in("list_mf", level, track); }
    // Joins the ids with commas in table order, both end levels included, and skips rows without
    // an item. A claim is compared with this text as a whole, so its ids must come in the same
    // order. Type 1 is the free track, 2 the paid one.
    static Value rowsUpTo(int type, int first, int last) {
        std::string ids;
        for (const Value& row : GameConfigManager::getGameZztxzReward(type).items())
            if (row["itemId"] && row["lv"].i() >= first && row["lv"].i() <= last) ids += (ids.empty() ? "" : ",") + row["id"].str();
        return ids;
    }
};

TEST_F(BattlePass, IsClaimedUnlockedAndRaised) {
    hearFloatingTexts();
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("mainZztxz"));
    EXPECT_EQ(writtenIn(side(1, "lay_paid").get("txt_hint")), "激活通行证后可领取");
    sent.clear();
    press("btn_buy");
    EXPECT_EQ(told(), "请先激活通行证");
    EXPECT_NOT_SENT(C_3058_NULL);

    // Levels 1 and 2 of the free track are already claimed, so the request starts at 3. The dot
    // then goes out although paid rewards remain, since those are still locked.
    press("btn_reward_get");
    EXPECT_SENT(C_3057_IdMsg, {{"strValue", rowsUpTo(1, 3, 5)}});
    EXPECT_TRUE(side(3, "lay_free").get("img_get").visible());
    EXPECT_FALSE(RedNodeManager::checkIsShowRed("mainZztxz"));

    press("btn_active");
    EXPECT_TRUE(shown("img_yjh"));
    EXPECT_FALSE(side(1, "lay_paid").get("img_lock").visible());
    press("btn_reward_get");
    EXPECT_SENT(C_3057_IdMsg, {{"strValue", rowsUpTo(2, 1, 5)}});

    // The claims above reached level 5, and two purchases are enough to fill up to level 6.
    press("btn_buy");
    press("btn_buy");
    EXPECT_EQ(textOf("num_level"), "6");
    EXPECT_TRUE(side(6, "lay_paid").get("btn_get").visible());
}

TEST_F(BattlePass, AnUnlockThatMayHaveBeenPaidAsTheLineWasLostIsNotSoldAgainUnasked) {
    takeOver();
    Device::setPlatform("android");                // which pays through its channel
    press("btn_active");
    answer(C_3004_Int2IdMsg, {{"strValue", "order"}});
    // Only the counter of ended connections moves, between the order and its payment. That must be
    // enough for the next press to ask first and send no second order.
    ++net().connectionsEnded;
    press("btn_active");
    EXPECT_NOT_SENT(C_3004_Int2IdMsg);
    confirm();
    EXPECT_TRUE(takeSent(C_3004_Int2IdMsg));
}

TEST_F(BattlePass, TheUnlockLeavesTheSeasonsEndWhereItIs) {
    takeOver();
    push(S_3056_TxzResp, {{"time", 10'000}});
    step(6);
    // The unlock comes 6 seconds into a season of 10. If it restarted the countdown, the window
    // would still be open after 12 seconds.
    setValues({{attr_zztxz_jh, 1}});
    step(6);
    EXPECT_FALSE(isOpen("Panel_hd_zztxz"));
}

TEST_F(BattlePass, TheLastRewardOfBothTracksEndsIt) {
    takeOver();
    setValues({{attr_zztxz_lv, 30}});
    EXPECT_EQ(textOf("txt_exp"), "max");
    EXPECT_FALSE(shown("btn_buy").touchable());
    tap("btn_reward_get");
    // The reply names an id, 999, beyond the free rows. The entry still has to stay until the paid
    // track is claimed too.
    answer(C_3057_IdMsg, {{"strValue", rowsUpTo(1, 1, 30).str() + ",999"}});
    EXPECT_TRUE(hasEntry("so_244")) << "the paid rewards are left";

    setValues({{attr_zztxz_jh, 1}});
    tap("btn_reward_get");
    // The window is closed before the answer arrives, so removing the entry must not depend on it
    // being open.
    shut("Panel_hd_zztxz");
    answer(C_3057_IdMsg, {{"strValue", rowsUpTo(2, 1, 30)}});
    EXPECT_FALSE(hasEntry("so_244"));
}

TEST_F(BattlePass, ANewSeasonBringsItsButtonBack) {
    takeOver();
    push(S_3003_updatePlayerAttr, {{"list", List{Record{{"intValue", 19}, {"strValue", "1"}}}}});
    EXPECT_FALSE(hasEntry("so_244"));
    Clock::Date date = Clock::localDate(static_cast<int64_t>(net().getServerTimeSecond()));
    // The month advances on each pass: from a day in March, the times sent are 2 April, then 1
    // May. Only the first day of a month brings the button back.
    for (auto [day, isBack] : {std::pair{2, false}, {1, true}}) {
        ++date.month;
        date.day = day;
        push(S_29_IdMsg, {{"strValue", numberText(static_cast<double>(Clock::fromLocalDate(date)) * 1000)}});
        EXPECT_EQ(hasEntry("so_244"), isBack);
    }
}

TEST_F(BattlePass, WhatASeasonLeavesUnclaimedComesByMail) {
    server.run(R"([["day", 31], ["emit", "midnight"]])");
    int posted = 0;
    for (const Value& mail : server.state()["mail"]["box"].items())
        if (mail["title"] == "至尊通行证") posted += static_cast<int>(mail["items"].size());
    EXPECT_EQ(posted, 3) << "of levels 3 to 5, the free track alone";
}

TEST_F(BattlePass, ASeasonsTasksLeadToTheLastReward) {
    constexpr int kDays = 30;
    double needed = 0, earned = 0;
    // Levels are read upwards from 1 until the config has no row for the next one.
    for (int level = 1; const Value row = GameConfigManager::getGameZztxzExp(std::to_string(level)); ++level) needed += row["exp"].num();
    for (const Value& row : GameConfigManager::getGameZztxzMonster().items())
        earned += kDays * GameConfigManager::getTask(row["id"])["relayResultsPar"][1][1].num();
    // Without this, an empty table would pass the comparison below as 0 against 0.
    EXPECT_GT(needed, 0);
    EXPECT_GE(earned, needed);
}

TEST_F(BattlePass, ATaskThatIsDoneStaysInItsPlace) {
    press("btn_2");
    EXPECT_EQ(writtenIn(in("list_boss", 1, "txt_num")), "<font color='#FF0000'>2/3</font>");
    // One kill completes the task, and row 1 must still show it, now in green. The progress is
    // credited with no claim pressed.
    arrange(R"([["emit", "kill", {"templateId": "Mb3020301"}]])");
    EXPECT_TRUE(TaskControl::hasFinishTask("T10330001"));
    EXPECT_EQ(writtenIn(in("list_boss", 1, "txt_num")), "<font color='#00FF00'>3/3</font>");
    EXPECT_EQ(net().getPlayerValue(attr_zztxz_exp), 150);
}

}  // namespace
