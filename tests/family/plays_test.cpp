// The guild's boss, beast and bonfire.
#include "family/family_test.h"

using GuildPlays = GuildTest;

// Level 5 is one short of the 6 named in both texts, so the cell shows its unlock label and a tap
// brings a message but no request.
TEST_F(GuildPlays, TheBossPlayWaitsForItsGuildLevel) {
    enterAsMember();
    openTab(4);
    arrives(S_853_ShowfamilyinfoResp, {{"lv", 5}});
    EXPECT_EQ(textOf("txt_huodong", 4), "帮会6解锁");
    tap("Button_1", 4);
    EXPECT_TRUE(wasTold("帮会6级开启"));
    EXPECT_NOT_SENT(C_3026_IdMsg);
}

// Post 4 is refused and post 3 accepted. S_859_IntIdMsg changes the post while the panel is open,
// so the right has to be judged at the tap.
TEST_F(GuildPlays, OfficersSummonTheDifficultyTheyPicked) {
    enterAsMember(4);
    arrives(S_853_ShowfamilyinfoResp, {{"lv", 6}, {"bossTimes", 1}, {"bossQuality", 8}});
    open("Panel_family_play_boss");
    EXPECT_EQ(textOf("txt_nandu") + textOf("txt_zhuagntai"), "8转(已通关)");
    tap("btn_enter");
    EXPECT_TRUE(wasTold("您没有权限开启"));

    arrives(S_859_IntIdMsg, {{"intValue", 3}});
    tap("btn_xiala");
    tap("list_paixu", 2);
    EXPECT_EQ(textOf("txt_cost"), "3000钻石");
    tap("btn_enter");
    // One tap leads to two questions. The no answers the first, and the summons waits for the yes
    // to the second.
    cancel();
    EXPECT_TRUE(takeSent(C_893_NULL));
    confirm();
    EXPECT_SENT(C_892_IntIdMsg, ({{"intValue", 2}}));
}

TEST_F(GuildPlays, TheFreeBossIsOfferedUntilAnotherOfficerHasSummonedIt) {
    enterAsMember();
    arrives(S_853_ShowfamilyinfoResp, {{"lv", 6}, {"bossTimes", 2}});
    open("Panel_family_play_boss");
    takeSent(C_899_NULL);
    answer(0, {{"intValue", 0}});
    EXPECT_EQ(textOf("txt_cost"), "免费");
    tap("btn_enter");
    // Another's summons comes while the question is still open. The client asks C_899_NULL again
    // and learns from the 1 that the free one is gone. The yes that follows belongs to the old
    // offer and must not turn into a payment; paying 2000 takes a new tap and a new yes.
    arrives(S_882_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 200'000}, {"strValue", "Mb80201101"}});
    takeSent(C_899_NULL);
    answer(0, {{"intValue", 1}});
    confirm();
    EXPECT_NOT_SENT(C_892_IntIdMsg) << "he said yes to a free one";
    EXPECT_EQ(textOf("txt_cost"), "2000钻石");
    tap("btn_enter");
    confirm();
    EXPECT_SENT(C_892_IntIdMsg, ({{"intValue", 1}}));
}

TEST_F(GuildPlays, TheDeadlineStaysAwayOnlyFromTheFightForWhichThePlayerClosedIt) {
    enterAsMember();
    auto tell = [this](double left) {
        arrives(S_882_Int2Str2Msg, {{"intValue", 1}, {"intValue2", left}, {"strValue", "Mb80201101"}});
        step(0.1);
        return isOpen("Panel_bottom_progress");
    };
    EXPECT_TRUE(tell(200'000));
    net().dispatchEvent(EVENT_SELF_DEAD);
    step(0.1);
    EXPECT_TRUE(tell(200'000)) << "it went with his death";
    LayerManager::getPanelByName("Panel_bottom_progress")->widget.get("btn_close").click();
    step(0.1);
    // An end about a second off the closed one still counts as the same fight. 300'000 moves the
    // end by some 100 seconds, so the bar may come back.
    EXPECT_FALSE(tell(199'000));
    EXPECT_TRUE(tell(300'000)) << "another boss";
}

TEST_F(GuildPlays, TheNextBossMayBeToldAsTheLastOneEnds) {
    enterAsMember();
    const Record fight{{"intValue", 1}, {"intValue2", 200'000}, {"strValue", "Mb80201101"}};
    arrives(S_882_Int2Str2Msg, fight);
    // Both messages are pushed with no step between them: the end of one fight must not take away
    // the bar that the next has just claimed.
    push(S_883_IntIdMsg, {{"intValue", 1}});
    push(S_882_Int2Str2Msg, fight);
    EXPECT_TRUE(isOpen("Panel_family_play_boss_cebianlan"));
}

TEST_F(GuildPlays, TheBossBarCountsToTheFightAndIgnoresUnknownDifficulties) {
    enterAsMember();
    // The fight is the last 300000 milliseconds. 303000 therefore leaves 3 seconds of countdown,
    // and step(5) below passes into the fight.
    arrives(S_882_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 303000}, {"strValue", "0"}});
    arrives(S_882_Int2Str2Msg, {{"intValue", 9}, {"intValue2", 1000}, {"strValue", "Mb80201101"}});
    EXPECT_EQ(textOf("Text2_1"), "开启时间:");
    EXPECT_FALSE(isOpen("Panel_bottom_progress"));
    step(5);
    EXPECT_TRUE(isOpen("Panel_bottom_progress"));

    arrives(S_882_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 2000}, {"strValue", "Mb80201101"}, {"strValue2", "7"}});
    EXPECT_EQ(textOf("txt_bosshp"), "7/50000000");
    step(3.5);
    EXPECT_FALSE(isOpen("Panel_family_play_boss_cebianlan"));
}

TEST_F(GuildPlays, ABossThatEndsLeavesTheBonfireItsBar) {
    enterAsMember();
    LayerManager::open("minitask");
    auto showsBar = [](const char* panel) { return LayerManager::getPanelByName(panel)->widget.get("lay_band").visible(); };
    open("Panel_gouhuo_track");
    EXPECT_TRUE(showsBar("Panel_gouhuo_track"));
    arrives(S_882_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 303000}, {"strValue", "0"}});
    EXPECT_FALSE(showsBar("Panel_gouhuo_track"));
    arrives(S_883_IntIdMsg, {{"intValue", 1}});
    step();
    EXPECT_TRUE(showsBar("Panel_gouhuo_track"));
}

TEST_F(GuildPlays, FodderIsPaidOnceAndAnUnknownGradeIgnored) {
    enterAsMember();
    open("Panel_family_play_qifu_siliao");
    tap("cbx");
    tap("btn_caiji");
    // This tap comes before the answer. EXPECT_SENT takes the first request out of the record, so
    // EXPECT_NOT_SENT after it proves that there was no second.
    tap("btn_caiji");
    EXPECT_SENT(C_889_IntIdMsg, ({{"intValue", 1}}));
    EXPECT_NOT_SENT(C_889_IntIdMsg);
    answer(0, {{"intValue", 5}});
    step(6);
    EXPECT_FALSE(shown("btn_sure"));

    tap("btn_caiji");
    takeSent(C_889_IntIdMsg);
    answer(0, {{"intValue", 2}});
    step(6);
    EXPECT_TRUE(shown("img_select").hit(shown("Image_item_2").worldBox().centre()));
    tap("btn_recj");
    takeSent(C_889_IntIdMsg);
    // A refused new gathering leaves the earlier result standing, and closing the panel then takes
    // it.
    answer(1);
    EXPECT_TRUE(shown("btn_sure"));
    LayerManager::close("Panel_family_play_qifu_siliao");
    EXPECT_SENT(C_890_NULL, {}) << "what was gathered is taken";
}

TEST_F(GuildPlays, PaidFodderWhoseAnswerWentWithTheLineIsTaken) {
    enterAsMember();
    open("Panel_family_play_qifu_siliao");
    tap("cbx");
    tap("btn_caiji");
    sent.clear();
    net().disconnect(true);
    push(S_48_NULL);
    EXPECT_SENT(C_890_NULL, {}) << "else the next gathering, paid for too, takes its place";
}

TEST_F(GuildPlays, FodderThatWasGatheredBeforeTheGameEndedComesAtTheNextLogin) {
    enterAsVeteran();
    const int held = net().getItemCountById({}, "I3401004");
    server.run(R"([["set", "family.fodder", 4], ["emit", "ready"]])");
    step(1);
    EXPECT_EQ(net().getItemCountById({}, "I3401004"), held + 1);
}

TEST_F(GuildPlays, AFullBlessingIsOpenedAndItsBarKeepsItsFirstEnd) {
    enterAsMember();
    arrives(S_853_ShowfamilyinfoResp, {{"qifuValue", 3000}});
    open("Panel_family_play_qifu_shenshou");
    EXPECT_FALSE(shown("btn_wy"));
    tap("btn_qifu");
    tap("确认");
    ASSERT_TRUE(takeSent(C_888_NULL));
    answer(0);
    EXPECT_EQ(textOf("txt_val"), "0/3000");
    LayerManager::close("Panel_family_play_qifu_shenshou");

    arrives(S_881_IntStrMsg, {{"intValue", 34}, {"strValue", "3000"}});
    // The second message lowers the number of chests but keeps the total of 34. Its 90000
    // milliseconds must not extend the bar, which still goes after the 3000 of the first.
    arrives(S_881_IntStrMsg, {{"intValue", 30}, {"strValue", "90000"}});
    EXPECT_EQ(textOf("txt_baoxiangnum"), "30/34");
    step(4.5);
    EXPECT_FALSE(isOpen("Panel_family_play_qifu_cebianlan"));
}

TEST_F(GuildPlays, WhoComesToTheBeastSeesWhatTheOthersDidThere) {
    enterAsMember();
    arrives(S_853_ShowfamilyinfoResp, {{"qifuValue", 3000}});
    // Requests from before are forgotten, so the C_853_NULL taken below comes from opening the
    // panel.
    sent.clear();
    open("Panel_family_play_qifu_shenshou");
    ASSERT_TRUE(takeSent(C_853_NULL));
    answer(0, {{"qifuValue", 50}});
    EXPECT_EQ(textOf("txt_val"), "50/3000");
    EXPECT_TRUE(shown("btn_wy"));
}

TEST_F(GuildPlays, TheBonfireCountsToTheNextBoxOnceWorshipped) {
    enterAsMember();
    open("Panel_gouhuo_track");
    push(S_3030_FirePanelResp, {{"time", 0}, {"list", List{Record{{"intValue", 5}}}}});
    EXPECT_EQ(textOf("txt_gongxian_value"), "--");

    struct Case { int left, worships; const char* box; };
    // The time sent is an end in milliseconds, made from the seconds left. With 800 left the box
    // is 20 seconds away, so it falls at 780 left; with 700 left it is 100 seconds away, at 600.
    // With 100 left no box is to come, and without a worship none is announced.
    const Case cases[]{
        {800, 1, "00分20秒"},
        {700, 1, "01分40秒"},
        {100, 1, nullptr},
        {800, 0, nullptr},
    };
    for (const auto& [left, worships, box] : cases) {
        push(S_3030_FirePanelResp, {{"lv", worships}, {"time", (net().getServerTimeSecond() + left) * 1000}});
        EXPECT_EQ(bool(shown("btn_mobai")), worships == 0);
        if (box) EXPECT_EQ(textOf("txt_goldgiftvalue"), std::string("下一个礼盒：") + box);
        else EXPECT_FALSE(shown("txt_goldgiftvalue"));
    }
}
