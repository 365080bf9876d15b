// What the guild window and its pages decide by themselves.
#include "app/build_settings.h"
#include "app/const/LangConst.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/myutil/links.h"
#include "app/ui/widgets/Com_listView.h"
#include "family/family_test.h"

namespace {

// A name that is both markup and a format pattern. It must appear exactly as written, neither
// underlined nor filled in.
constexpr char kMarkupName[] = "<u>%s</u>";

// The name is 帮 followed by the id, so guild "b" can be looked for as 帮b.
Value guild(const char* id, int type, int count = 1) {
    return {{"id", id}, {"familyName", std::string("帮") + id}, {"lv", 3}, {"count", count}, {"type", type}};
}

// The id serves as the name too, so a row's text tells which member it shows.
Value member(const Value& id, int rank, int status, int power) {
    return {{"id", id}, {"name", id}, {"rank", rank}, {"status", status}, {"zhanDouLi", power}};
}

}  // namespace

using GuildPages = GuildTest;

TEST_F(GuildPages, WithoutAGuildTheListTakesApplications) {
    enterGame();
    openSystems();
    openTab(3);
    // Tab 3 was asked for, but who has no guild gets the list of guilds instead.
    EXPECT_FALSE(shown("img_tab_3"));
    arrives(S_871_RowseFamilyResp, {{"list", List{guild("a", 2, 50), guild("b", 1, 49)}}});
    EXPECT_EQ(textOf("txt_renshu_1", 1) + textOf("txt_renshu_1", 2), "已满未满");
    // The first round applies with 0 and the button then offers to cancel; the second withdraws
    // with 1 and it offers to join again.
    for (const auto& [withdraws, label] : {std::pair{0, "取消"}, std::pair{1, "加入"}}) {
        tap("btn_anniu", 1);
        EXPECT_SENT(C_852_IntStrMsg, ({{"strValue", "a"}, {"intValue", withdraws}}));
        answer(0);
        EXPECT_EQ(textOf("txt_jiaru", 1), label);
        // This tap follows the answer at once and must be ignored, or it would undo what was just
        // done. Half a second later taps count again.
        Input::tap(shown("btn_anniu", 1).worldBox().centre());
        EXPECT_NOT_SENT(C_852_IntStrMsg) << "a double tap";
        step(0.5);
    }
    // The box hides full guilds, so the second one moves up to the first row.
    tap("cbx");
    EXPECT_EQ(textOf("txt_minchen_1", 1), "帮b");
}

TEST_F(GuildPages, AMemberDeclaresWarOnce) {
    enterAsMember();
    openTab(5);
    arrives(S_871_RowseFamilyResp, {{"list", List{guild("g1", 2), guild("b", 1)}}});
    // One button for two guilds: the member's own cannot be declared war on.
    EXPECT_FALSE(shown("btn_anniu", 2));
    tap("btn_anniu");
    confirm();
    EXPECT_SENT(C_909_IdMsg, ({{"strValue", "b"}}));
    answer(0);
    EXPECT_EQ(textOf("txt_jiaru"), "已宣战");
    tap("btn_anniu");
    EXPECT_EQ(promptText(), "");
}

TEST_F(GuildPages, TheLinkOfAGuildAppliesByItsId) {
    enterGame();
    hearTips();
    // The link carries a name, while an application needs an id. The client therefore asks for the
    // list first and looks the name up; 帮b gives "b", and 帮c is not there, which only brings a
    // tip.
    for (const char* name : {"帮b", "帮c"}) {
        MyUtil::clickUrl(std::string("event:guild_") + name);
        ASSERT_TRUE(takeSent(C_871_NULL));
        answer(0, {{"list", List{guild("a", 2), guild("b", 2)}}});
    }
    EXPECT_SENT(C_852_IntStrMsg, ({{"strValue", "b"}, {"intValue", 0}}));
    EXPECT_NOT_SENT(C_852_IntStrMsg);
    EXPECT_TRUE(wasTold("未找到该帮会"));
}

TEST_F(GuildPages, AnNpcsFunctionChoosesTheTab) {
    enterAsMember();
    // No tab is given here. The window works it out from the two parameters, and the message sent
    // shows which page was opened.
    open("Panel_family_base", {{"par1", 6}, {"par2", "N8020103"}});
    EXPECT_TRUE(takeSent(C_915_IdMsg));
}

TEST_F(GuildPages, TheNoticeIsSavedByATapThatEndsItsInput) {
    enterAsMember(2);
    openTab(1);
    arrives(S_853_ShowfamilyinfoResp, {{"lv", 1}, {"info", "甲<br/>乙"}});
    tap("编辑公告");
    Input::enter();
    Input::text("丙");
    step(0.5);
    // Touch and release are separate here: the touch ends the input, and the release 0.2 seconds
    // later must still find the button ready to save. The line break typed with Enter is sent as
    // <br/>.
    Vec2 button = shown("保存公告").worldBox().centre();
    Input::touch(Touch::Began, button);
    step(0.2);
    Input::touch(Touch::Ended, button);
    EXPECT_SENT(C_854_Str2Msg, ({{"strValue", "甲<br/>乙<br/>丙"}, {"strValue2", "g1"}}));
    answer(0);

    tap("编辑公告");
    // A tap elsewhere ends the editing as well, and the button goes back to its first title.
    Input::tap(shown("txt_bangzhu_0").worldBox().centre());
    step();
    EXPECT_TRUE(shown("编辑公告"));
    // The post drops from 2 to 3 while the page is open, which must take both buttons away without
    // reopening it.
    arrives(S_859_IntIdMsg, {{"intValue", 3}});
    EXPECT_FALSE(shown("bnt_bianji"));
    EXPECT_FALSE(shown("bnt_shengji"));
}

TEST_F(GuildPages, ANewOfficerSeesAtOnceWhoWantsToJoin) {
    enterAsMember(5);
    arrives(S_853_ShowfamilyinfoResp, {{"rank", 5}});
    openTab(2);
    tap("shenqing_bh");
    EXPECT_FALSE(isOpen("Panel_family_shenhe"));
    // The new post arrives while the page is open, and the same button that did nothing for post 5
    // must work at once.
    arrives(S_859_IntIdMsg, {{"intValue", 3}});
    tap("shenqing_bh");
    EXPECT_TRUE(isOpen("Panel_family_shenhe"));
}

TEST_F(GuildPages, TheLogHasTheLatestDayFirst) {
    enterAsMember();
    openTab(1);
    auto line = [](const char* key, const char* text) { return Record{{"strValue", key}, {"strValue2", text}}; };
    // The key picks the sentence and the text gives the time and its parts. The line with the key
    // "other" has no sentence and is left out, so the latest day shown is January 2nd, not the
    // 3rd.
    arrives(S_917_LotteryExchangeResp,
            {{"list", List{line("family_126", "2024-01-01 08:00,<u>%s</u>"), line("other", "2024-01-03 08:00,甲"),
                           line("family_e170", "2024-01-02 09:00,乙,2,100,50"), line("pc_family99", "2023-12-31 10:00,甲,乙,3")}}});
    EXPECT_EQ(wordsOf("txt_lines", 1), "09:00  乙捐献了100钻石，获得50帮会贡献");
    EXPECT_EQ(wordsOf("txt_lines", 2), "08:00  <u>%s</u>加入了帮会");
    EXPECT_EQ(wordsOf("txt_lines", 3), "10:00  乙被甲任命为" + LangConst["familyTitle"][3].str());
}

TEST_F(GuildPages, ADoubleTapUpgradesOnceAndTheLastUpgradeEndsAtTheTopLevel) {
    enterAsMember();
    show("Panel_family_upgrade", {{"familyLv", 8}, {"familyMoney", 5}});
    // The spot is kept because each tap must hit the same place, even right after an answer. Two
    // upgrades lead from level 8 to 10, where the button disappears.
    const Vec2 upgrade = shown("btn_shengji").worldBox().centre();
    Input::tap(upgrade);
    ASSERT_TRUE(takeSent(C_855_NULL));
    answer(0, {{"intValue", 1}, {"strValue", "5"}});
    Input::tap(upgrade);
    EXPECT_NOT_SENT(C_855_NULL);
    step(0.5);
    Input::tap(upgrade);
    ASSERT_TRUE(takeSent(C_855_NULL));
    answer(0, {{"intValue", 1}, {"strValue", "2"}});
    EXPECT_TRUE(shown("img_full"));
    EXPECT_TRUE(shown("确定"));
    EXPECT_FALSE(shown("btn_shengji"));
}

TEST_F(GuildPages, MembersAreSortedAndOnlyLowerPostsAreManaged) {
    enterAsMember(3);
    openTab(2);
    arrives(S_857_RowsMemberResp,
            {{"list", List{member("帮主", 1, 1, 9), member("精英", 4, 0, 1), member("长老", 3, 0, 5), member(net().mId, 3, 0, 3)}}});
    // Status is compared before rank: the leader has status 1 and comes last, in spite of the
    // highest post.
    EXPECT_EQ(textOf("txt_mingcheng", 4), "帮主");
    // Row 1 has rank 3 like the viewer and cannot be managed; row 3 has rank 4 and can.
    for (const auto& [row, managed] : {std::pair{1, false}, std::pair{3, true}}) {
        press("ListView_1", row);
        ASSERT_TRUE(isOpen("Panel_playertips"));
        EXPECT_EQ(bool(shown("请离帮会")), managed);
        shut("Panel_playertips");
    }
    // A second tap on the same heading turns the order round.
    for (const char* first : {"帮主", "精英"}) {
        tap("txt_gx");
        EXPECT_EQ(textOf("txt_mingcheng", 1), first);
    }
}

TEST_F(GuildPages, ADoubleTapTurnsDownOneApplicant) {
    enterAsMember();
    open("Panel_family_shenhe");
    arrives(S_867_RowseappResp, {{"list", List{Record{{"id", "r1"}}, Record{{"id", "r2"}}}}});
    // The window must have come to rest first, since the button's position is read once and used
    // for all the taps.
    step(kSettles);
    const Vec2 refuse = shown("btn_disagre").worldBox().centre();
    Input::tap(refuse);
    ASSERT_TRUE(takeSent(C_868_FamilyAnswerReq));
    reply(0);
    // By now r2 has moved up to where r1 was, so a double tap would turn down somebody who was
    // never looked at.
    Input::tap(refuse);
    EXPECT_NOT_SENT(C_868_FamilyAnswerReq);
    step(0.5);
    Input::tap(refuse);
    EXPECT_EQ(takeSent(C_868_FamilyAnswerReq)["list"][1], "r2");
}

TEST_F(GuildPages, AutomaticAcceptanceShowsWhatTheServerConfirmed) {
    enterAsMember();
    arrives(S_853_ShowfamilyinfoResp, {{"auto", 1}});
    open("Panel_family_shenhe");
    // The box does not change with the tap. A refusal leaves it empty and result 0 ticks it; the
    // value 0 stands for automatic acceptance, 1 for none.
    for (int result : {1, 0}) {
        tap("cbx");
        EXPECT_FALSE(shown("cbx").as<CheckBox>().selected());
        EXPECT_SENT(C_866_IntIdMsg, ({{"intValue", 0}}));
        answer(result);
        EXPECT_EQ(shown("cbx").as<CheckBox>().selected(), result == 0);
    }
    EXPECT_EQ(net().getFamilyInfoByKey("auto"), 0);
}

TEST_F(GuildPages, APacketIsCheckedAndPaidOnce) {
    enterAsMember();
    openTab(3);
    type("TextField_1_0", "ab");
    type("TextField_1", "50");
    tap("Button_14");
    EXPECT_TRUE(wasTold("1到20"));
    type("TextField_1_0", "25");
    tap("Button_14");
    tap("Button_14");
    // The 25 typed is lowered to the limit of 20, and the 50 is raised to 100. The second tap in a
    // row sends nothing.
    EXPECT_SENT(C_895_Int2IdMsg, ({{"intValue", 20}, {"intValue2", 100}}));
    EXPECT_NOT_SENT(C_895_Int2IdMsg);
}

TEST_F(GuildPages, PacketsShowWithoutAHistoryAndTheHistoryDoesNotDouble) {
    enterAsMember();
    openTab(3);
    Record packet{{"strValue", "p"}, {"strValue2", "1"}, {"intValue", 0}};
    // The message has no history and names the same packet twice; one button must appear.
    arrives(S_894_OpenRedPacketPannelResp, {{"changeList", List{packet, packet}}});
    EXPECT_TRUE(shown("Button_12", 1));
    EXPECT_FALSE(shown("Button_12", 2));

    Record record{{"name", kMarkupName}, {"type", 1}, {"count", 100}};
    arrives(S_896_RedHistry, record);
    // The page has already added this record from the push. When it is opened again, the full
    // history must replace that row and not add to it.
    tapTab(1);
    tapTab(3);
    arrives(S_894_OpenRedPacketPannelResp, {{"list", List{record}}});
    EXPECT_EQ(listOf("ListView_1").getItemNums(), 1);
    EXPECT_EQ(wordsOf("richText"), "<u>%s</u> 发送 100钻石");
}

TEST_F(GuildPages, AnOpenedPacketCannotBeOpenedAgain) {
    enterAsMember();
    openTab(3);
    auto packet = [](const char* id, int opened) { return Record{{"strValue", id}, {"strValue2", id}, {"intValue", opened}}; };
    arrives(S_894_OpenRedPacketPannelResp, {{"changeList", List{packet("2", 1), packet("1", 0)}}});
    EXPECT_FALSE(shown("Button_12", 1).touchable());
    EXPECT_TRUE(shown("Button_12", 2).touchable());

    arrives(S_898_ChangeList, {{"list", List{packet("4", 0), packet("3", 0)}}});
    tap("Button_12", 1);
    takeSent(C_903_IdMsg);
    answer(1);
    EXPECT_TRUE(shown("Button_12", 1).gray()) << "somebody else was faster";
    // The tap is on packet 3. Before its answer comes, a new list moves packet 4 to that row, so
    // the refusal must go by the packet and not by the position.
    tap("Button_12", 2);
    takeSent(C_903_IdMsg);
    arrives(S_898_ChangeList, {{"list", List{packet("5", 0), packet("4", 0)}}});
    answer(1);
    EXPECT_FALSE(shown("Button_12", 2).gray()) << "that was the one before it";
}

TEST_F(GuildPages, GoodsWithoutADiscountCostTheirPriceAndAreBoughtOnce) {
    enterAsMember();
    openTab(7);
    auto goods = [](int tenths) {
        return Record{{"id", "I2600001"}, {"count", 1}, {"money", 40}, {"index", tenths}, {"type", 1}, {"chrId", "k"}};
    };
    arrives(S_913_YouShangResp, {{"time", 60000}, {"list", List{goods(0), goods(8)}}});
    // 0 tenths means no discount, so the old price is the price of 40. With 8 tenths it is worked
    // out backwards: 40 / 0.8 = 50.
    EXPECT_EQ(textOf("txt_yuanjia", 1) + textOf("txt_yuanjia", 2), "原价：40原价：50");
    tap("btn_buy", 2);
    EXPECT_SENT(C_914_IntStrMsg, ({{"intValue", 1}, {"strValue", "k"}}));
    answer(0);
    EXPECT_FALSE(shown("btn_buy", 2));
}

TEST_F(GuildPages, WhenTheShopsTimeIsOverItsGoodsCanBeBoughtAgain) {
    Clock::setZoneOffset(8 * 3600);                // it is early in the morning
    enterAsVeteran();
    // Closes and reopens the window each time, so the goods are drawn from a fresh answer and not
    // from what the page remembers.
    auto isOnSale = [this] {
        shut("Panel_family_base");
        openTab(7);
        step(1);
        return listOf("ListView_1").getItemAtIndex(1).get("btn_buy").visible();
    };
    EXPECT_TRUE(isOnSale());
    press("btn_buy", 1);
    EXPECT_FALSE(isOnSale());
    constexpr double kThreeHours = 10800;
    // Moves the wall clock alone, by three hours, past the end of the shop's time.
    Clock::setManual(Clock::now(), Clock::wallSeconds() + kThreeHours);
    EXPECT_TRUE(isOnSale());
}

TEST_F(GuildPages, ADonorsNameIsNoMarkup) {
    enterAsMember();
    open("Panel_family_play_donation");
    arrives(S_910_FamilyDonateResp, {{"count", 2}, {"list", List{Record{{"strValue", kMarkupName}, {"intValue", 100}, {"intValue2", 2}}}}});
    EXPECT_EQ(wordsOf("txt_line"), "<u>%s</u>捐献了100钻石");
    EXPECT_EQ(net().mFamilyJuanXianNum, 2);
}

TEST_F(GuildPages, WhoTapsAgainBeforeASlowServerTellsOfTheDonationGivesOnce) {
    enterAsMember();
    open("Panel_family_play_donation");
    tap("Button_6");
    EXPECT_TRUE(takeSent(C_856_IntIdMsg));
    // Longer than the half second that holds back a double tap elsewhere, so it is the missing
    // S_912_Int2StrMsg and not the time that stops the second donation.
    step(1);
    tap("Button_6");
    EXPECT_FALSE(takeSent(C_856_IntIdMsg)) << "5000 diamonds";
    push(S_912_Int2StrMsg);
    tap("Button_6");
    EXPECT_TRUE(takeSent(C_856_IntIdMsg));
}

TEST_F(GuildPages, EachEditionNamesTheRechargeThatFoundingNeeds) {
    enterGame();
    std::string own = PlatformManager::device().platformId;
    // The device's own channel comes last, so the loop itself puts the setting back.
    for (auto [channel, line] : {std::pair{"tw", "2.需要累計儲值5000鑽石(未达成)"},
                                 {"pqd", "2.需要累计充值5000钻石(未达成)"},
                                 {own.c_str(), "2.需要累计充值50元(未达成)"}}) {
        PlatformManager::device().platformId = channel;
        open("Panel_family_create");
        EXPECT_EQ(wordsOf("txt_xiaohao"), line);
        shut("Panel_family_create");
    }
    // The flag is global, so it is set for the opening alone and put back before the check.
    BuildSettings::storeReview = true;
    open("Panel_family_create");
    BuildSettings::storeReview = false;
    EXPECT_EQ(wordsOf("txt_xiaohao"), "2.需要消耗 1000 钻石");
}

TEST_F(GuildPages, APushedDeclarationMarksTheGuildThatWasTappedLast) {
    enterAsMember();
    openTab(5);
    arrives(S_871_RowseFamilyResp, {{"list", List{guild("g2", 1)}}});
    // The push names no guild. With nothing tapped before, it must mark none.
    arrives(S_909_IdMsg);
    EXPECT_EQ(textOf("txt_zhuangtai3"), "和平");
    tap("btn_anniu");
    // Even a declaration that was cancelled leaves its guild as the last one tapped, and the next
    // push marks that one.
    cancel();
    arrives(S_909_IdMsg);
    EXPECT_EQ(textOf("txt_zhuangtai3"), "敌对");
    EXPECT_FALSE(shown("btn_anniu"));
}

TEST_F(GuildPages, APacketCountsDownToItsExpiry) {
    enterAsMember();
    open("Panel_family_pack_details", {{"strId", "p"}});
    takeSent(C_897_IdMsg);
    answer(0, {{"name", "甲"}, {"time", net().getServerTime() + 2500}});
    // 2500 ms are shown as two whole seconds. After 3.5 more the other label takes over.
    EXPECT_EQ(textOf("txt_shijian_0"), "00:02");
    step(3.5);
    EXPECT_EQ(textOf("txt_shijian_0_0"), "已到期");
    EXPECT_FALSE(shown("txt_shijian_0"));
}
