/*
 * These tests drive the treasure hunt window from taps to messages and back to the texts it shows.
 * Some run against a served game, whose state they read and change through server.state() and
 * server.run(). The others play the server themselves: openHunt() brings up the window and answers
 * its first request, then EXPECT_SENT checks what a tap sends, and reply() or push() feeds the
 * answer. There a request has to go out before reply() can answer it. Expected numbers come from
 * values read just before the action, so each such reading must stay ahead of its tap.
 */
#include "app/UserConfig.h"
#include "app/manager/config/items.h"
#include "app/manager/config/treasurehunt.h"
#include "app/myutil/items.h"
#include "app/ui/hosts/page_host.h"
#include "app/ui/widgets/Com_TableView.h"
#include "client_test.h"
#include "edited_tables.h"
#include "engine/input.h"
#include "practice/ways.h"

class HuntTest : public ClientTest {
protected:
    // The window asks for its data as it opens, so the request is checked first and then answered
    // with the given record. An empty record stands for a player without any history.
    void openHunt(const Value& record = Record{}) {
        enterGame({{"lv", 100}});
        open("Panel_xunbao_base");
        EXPECT_SENT(C_1700_NULL, {});
        reply(0, record);
        step(1);
    }

    static int shownTab() { return static_cast<PageHost*>(LayerManager::getPanelByName("Panel_xunbao_base"))->shownTab(); }
    // Counts the rows in the list's data, not the cells on the screen, so rows that are scrolled
    // out of view count too.
    static size_t recordsIn(std::string_view list) { return Com_TableView(shown(list).id()).getData().size(); }
};

// Follows the shown luck draw by draw with a model of its own: an ordinary prize adds 5 and one of
// quality 5 or more puts it back to 0.
TEST_F(HuntTest, LuckGrowsUntilARarePrizeIsDrawn) {
    enterAsVeteran();
    Player::tapTopButton("寻宝");
    std::set<bool> seen;
    for (int draw = 0, luck = 0; draw < 60; ++draw) {
        press("btn_1", 2);                         // the first is a tab
        const Value drawn = server.state()["hunt"]["drawn"];
        // It ends the test here if the draw gave nothing. Lists count from one, so drawn[1] below
        // is the single prize.
        ASSERT_EQ(drawn.size(), 1u);
        const bool isRare = GameConfigManager::getItemInfo(drawn[1])["quality"].i() >= 5;
        luck = isRare ? 0 : luck + 5;
        // The base is read again after each draw, as it depends on the running total of draws.
        const int from = GameConfigManager::getXunBaoXyd(net().xunBaoType, net().lotteryTotal.i());
        // The cap is stored back in luck, so the next draw goes on from the capped value. With a
        // base of 30, luck stops at 70 and the text at 100.
        luck = std::min(luck, 100 - from);
        EXPECT_EQ(textOf("txt_lb"), "幸运值：" + std::to_string(luck + from));
        seen.insert(isRare);
        press("btn_close");
    }
    // Both a rare and an ordinary prize must have come up in the 60 draws, otherwise one branch of
    // the model was not tested.
    EXPECT_EQ(seen.size(), 2u);
}

TEST_F(HuntTest, TenDrawsFillTheWarehouseAndTheBoxAndEarnPoints) {
    enterAsVeteran();
    Player::tapTopButton("寻宝");
    // Two texts joined: 0/1 for the first prize and 3/5 for the third, each as what is left of
    // what there was.
    EXPECT_EQ(textOf("txt__num", 1) + textOf("txt__num", 3), "0/13/5");
    hearFloatingTexts();
    press("btn_ewai");
    EXPECT_EQ(told(), "活动条件尚未满足");
    // Both are read before the draw, since the checks below compare against them.
    const int keys = held("I2204001"), ofServer = net().serviceXunBaoCount;
    tap("btn_10");
    step(3);
    EXPECT_EQ(held("I2204001"), keys - 10);
    EXPECT_EQ(net().serviceXunBaoCount, ofServer + 10);
    EXPECT_EQ(Com_listView(shown("ListView_3").id()).getItemNums(), 10);
    EXPECT_EQ(net().lotteryTotal, 52);
    press("btn_close");
    EXPECT_TRUE(hasDot("btn_ewai"));
    press("btn_ewai");
    EXPECT_EQ(textOf("txt_num"), "52/100");
    EXPECT_EQ(net().getXBState(), 0);
    // Puts the server past the last reward. Of the total of 1020 the window then shows 20 out of
    // 50.
    server.run(R"([["set", "hunt.tier", 5], ["set", "player.lotteryTotal", 1020], ["set", "player.lotteryStatus", 1]])");
    press("btn_ewai");
    EXPECT_EQ(textOf("txt_num"), "20/50") << "after the last reward it begins anew";
    // Takes the total back to the 52 of before, so that the rest of the test goes on from the
    // ordinary state.
    server.run(R"([["set", "hunt.tier", 2], ["set", "hunt.boxFrom", 0], ["set", "player.lotteryTotal", 52]])");

    // Pays away all keys but two. Ten draws then lack eight, and the 80000 gained below is 10000
    // for each of these eight.
    server.run(R"([["pay", "I2204001,%d"]])", {held("I2204001") - 2});
    const double money = net().mMoney;
    tap("btn_10");
    confirm();
    step(3);
    EXPECT_EQ(held("I2204001"), 0) << "only the missing keys are bought";
    EXPECT_EQ(net().mMoney, money + 80000);
    press("btn_close");

    press("寻宝仓库");
    // Read before the warehouse is emptied into the bag, to show that the gems have really arrived
    // there.
    const int gems = held("I2700101");
    press("btn_bag_0");
    EXPECT_EQ(textOf("txt_0"), "0/2000");
    EXPECT_GT(held("I2700101"), gems);

    press("积分兑换");
    press("btn_duihuan", 1);
    EXPECT_EQ(textOf("txt_jifen"), "2100");
    EXPECT_EQ(Com_TableView(shown("ListView_1").id()).getData()[1]["strValue2"], "E3000020");
}

// On the first days and later ones: all that the window shows, and nothing else.
TEST_F(HuntTest, ThePlainHuntGivesWhatItShows) {
    rich = true;
    enterGame({{"lv", 100}});
    serve();
    for (const int day : {1, 9}) {
        // The 500 keys given on each of the two days pay exactly for the ten rounds of fifty draws
        // below.
        server.run(R"([["day", %d], ["set", "player.openSvrTime", "${opened}"], ["give", "I2204001,500"]])", {day});
        // The client's opening time is copied by hand before the window is shown, so that client
        // and server agree on which day it is.
        net().serverOpenTime = server.state()["player"]["openSvrTime"].num();
        show("Panel_xunbao_base");
        // Sets, because a prize can be drawn many times and may stand in more than one cell.
        std::set<std::string> shownPrizes, drawn;
        for (const char* cells : {"img_item01", "img_item02", "img_item03", "img_item04", "img_item05", "img_item06", "img_item07",
                                  "img_item08", "img_item09", "img_item10", "img_item11", "img_item12"})
            shownPrizes.insert(MyUtil::getItemIcon(shown(cells)).getItemID().str());
        // The special cells hold their icon one level deeper, in a child called img_item.
        for (const char* cell : {"img_teshu01", "img_teshu02", "img_teshu03", "img_teshu04"})
            shownPrizes.insert(MyUtil::getItemIcon(in(cell, "img_item")).getItemID().str());
        EXPECT_FALSE(shown("txt_2")) << "it does not end";
        for (int round = 0; round < 10; ++round) {
            press("btn_50");
            for (const Value& prize : server.state()["hunt"]["drawn"].items()) drawn.insert(prize.str());
            press("btn_close");
        }
        // Equality works both ways: it fails for a prize that is drawn but not shown, and for one
        // that is shown but does not come up in 500 draws.
        EXPECT_EQ(drawn, shownPrizes) << "on day " << day;
        shut("Panel_xunbao_base");
    }
}

TEST_F(HuntTest, TheServersPrizesGrowFewerUntilTheNextRound) {
    enterAsVeteran();
    Player::tapTopButton("寻宝");
    // Sums what is left of the eight prizes. std::stoi stops at the slash, so "3/5" counts as 3.
    auto left = [] {
        int all = 0;
        for (int prize = 1; prize <= 8; ++prize) all += std::stoi(textOf("txt__num", prize));
        return all;
    };
    // A round ends at 30 draws of the whole server. With 12 counted so far, 18 would remain: the
    // ten drawn at once and eight single ones.
    const int before = left(), toNextRound = 30 - net().serviceXunBaoCount;
    press("btn_10");
    press("btn_close");
    EXPECT_EQ(left(), before - 10);
    // Starts at 10 for the ten draws already made. One draw too many would count towards the
    // second round and spoil the checks below.
    for (int draw = 10; draw < toNextRound; ++draw) {
        press("btn_1", 2);
        press("btn_close");
    }
    EXPECT_EQ(net().xunBaoRound, 2);
    EXPECT_EQ(net().serviceXunBaoCount, 0);
    EXPECT_EQ(left(), 75) << "all that the second round has";
}

TEST_F(HuntTest, WhoHasTooFewPointsIsToldSo) {
    enterGame({{"lv", 100}});
    serve();
    hearFloatingTexts();
    show("Panel_xunbao_base", 3);
    press("btn_duihuan", 1);
    EXPECT_EQ(told(), "寻宝积分不足");
}

// A good answer alone leaves the points at 900. They change when the attribute itself arrives, so
// the page must listen for it even after the exchange is over.
TEST_F(HuntTest, PointsThatGoAfterTheAnswerAreSeenToGo) {
    enterGame({{"lv", 100}});
    setValues({{Const::attr_Xunbao_Score, 900}});
    show("Panel_xunbao_base", 3);
    press("btn_duihuan", 1);
    takeSent(C_1704_IntStrMsg);
    reply(0);
    EXPECT_EQ(textOf("txt_jifen"), "900");
    setValues({{Const::attr_Xunbao_Score, 100}});
    EXPECT_EQ(textOf("txt_jifen"), "100");
}

TEST_F(HuntTest, MissingTalismansAreAskedAboutAndARefusedDrawIsNotCounted) {
    openHunt();
    tap("btn_10");
    // The prompt names the highest price, that of ten missing keys: 200 diamonds and 10000 yuanbao
    // for each.
    EXPECT_EQ(promptText(), "寻宝钥匙不足，是否花费最多2000钻石寻宝？已有的钥匙可抵扣，最多可额外获得100000元宝");
    confirm();
    EXPECT_SENT(C_1701_Int3IdMsg, {{"intValue", 10}, {"intValue2", 0}, {"intValue3", 1}});
    reply(-1);
    // The count in the message stands one above the total: 1 gives 0 here, and 51 gives 50 below.
    // The ten refused draws must not show up in it.
    push(S_1700_LotteryPanelResp, {{"count", 1}});
    EXPECT_EQ(net().lotteryTotal, 0);

    step(1);
    // With this box ticked the next draw goes out without a prompt, so no confirm() follows.
    tap("check_auto");
    tap("btn_50");
    EXPECT_SENT(C_1701_Int3IdMsg, {{"intValue", 50}, {"intValue2", 0}, {"intValue3", 1}});
    // The window is shut before the answer comes, yet the draws must still be counted.
    shut("Panel_xunbao_base");
    reply(0, {{"count", 51}});
    EXPECT_EQ(net().lotteryTotal, 50);
}

// Feeds extreme values: a counter of 0, luck above 100 and a player's name that contains markup.
TEST_F(HuntTest, TheRecordFillsBarsAndListsSafely) {
    const Record stranger{{"strValue", "<u>x"}, {"strValue2", "I2300001"}};
    openHunt({{"count", 5}, {"counter", 0}, {"xingyunCount", 80}, {"lotteryCount", 100}, {"chrList", List{stranger}}});
    EXPECT_EQ(shown("lay_jindu").as<ProgressBar>().percent(), 0);
    EXPECT_TRUE(shown("img_tips"));
    // The 80 that is sent is shown with the base added, here 30. The sum is not cut at 100.
    EXPECT_EQ(textOf("txt_lb"), "幸运值：110");
    // The name has to be escaped, or its <u> would be read as a tag of the rich text.
    EXPECT_NE(shown("txt_record").as<RichText>().markup().find("&lt;u&gt;x"), std::string::npos);
    EXPECT_FALSE(shown("panel_result") || shown("txt_2"));

    // One record more joins the one from the opening, which makes two. The other list must stay
    // empty.
    push(S_1701_LotteryPanelResp, {{"chrList", List{stranger}}});
    EXPECT_EQ(recordsIn("ListView_2"), 2u);
    EXPECT_EQ(recordsIn("ListView_1"), 0u);
}

TEST_F(HuntTest, TheLastSegmentThatCoversTheDayGivesThePrizesAlsoAtMidnight) {
    const EditedTables edited(GameConfigManager::treasureItem);
    enterGame({{"lv", 100}});
    // Segments are divided by ★ and start with their days; inside, semicolons divide the three
    // groups of cells and commas the prizes of a group. The first day is covered by both 1-7 and
    // 5, and the later segment wins. It has one prize in its first group, so img_item02 is empty.
    GameConfigManager::getTreasureItem(1).set("rewards", "1-7:I2300001,I2300001;;★5:I2600001;I2700101;I2400001★8:I2100001;;");
    open("Panel_xunbao_base");
    push(S_1700_LotteryPanelResp, {{"count", 0}});
    const auto prizes = [] {
        std::string ids;
        for (const char* cell : {"img_item01", "img_item02", "img_item", "img_item07"})
            ids += MyUtil::getItemIcon(shown(cell)).getItemID().str() + ",";
        return ids;
    };
    EXPECT_EQ(prizes(), "I2600001,,I2700101,I2400001,");
    // Moves the clock three days on, in milliseconds, while the window is open. The segment of day
    // 8 must then take over without a new opening.
    push(S_29_IdMsg, {{"strValue", numberText(net().getServerTime() + 3 * 86'400'000.0)}});
    EXPECT_TRUE(prizes().starts_with("I2100001,"));
}

// The event's tab stands second even while it is hidden. An opener that asks for tab 2 therefore
// gets page 3, and "3;5" gets page 4. Type 2 leads to the event's page while there is an event,
// and to the first page otherwise.
TEST_F(HuntTest, OpenersDoNotCountTheEventsTab) {
    enterGame({{"lv", 100}});
    struct Case { int event; Value args; int tab; };
    const Case cases[]{
        {-1, {}, 1}, {-1, {{"tab", 2}}, 3}, {-1, {{"type", 2}}, 1}, {2, {{"type", 2}}, 2}, {2, {{"tab", 2}}, 3}, {2, "3;5", 4},
    };
    for (const Case& each : cases) {
        shut("Panel_xunbao_base");
        // Set while the window is shut, so that it opens with this event already known.
        net().xunBaoType1 = each.event;
        open("Panel_xunbao_base", each.args);
        EXPECT_EQ(shownTab(), each.tab) << toJson(each.args);
    }
    step(1);
    EXPECT_EQ(textOf("txt_name", 1), "羽毛");
}

TEST_F(HuntTest, AnEventsHuntComesWhileTheWindowIsOpen) {
    openHunt({{"chrList", List{Record{{"strValue", "a"}, {"strValue2", "I2300001"}}}}});
    EXPECT_FALSE(shown("极品寻宝"));
    push(S_1738_IntIdMsg, {{"intValue", 2}});
    EXPECT_SENT(C_1700_NULL, {});
    listen(EVENT_FORBIDDEN_GOLD);
    tap("极品寻宝");
    EXPECT_EQ(events.back()["forbidden"], false);
    EXPECT_SENT(C_1700_NULL, {});
    reply(0, {{"count", 0}});
    EXPECT_SENT(C_1684_NULL, {});
    EXPECT_TRUE(shown("Panel_5") && !shown("Panel_2"));
    // The main hunt had one record, which must not be carried over to the event's list.
    EXPECT_EQ(recordsIn("ListView_2"), 0u);
    tap("check_auto");
    tap("寻宝1次");
    // The third value tells which hunt is drawn from: 2 for the event, 1 for the main one.
    EXPECT_EQ(takeSent(C_1701_Int3IdMsg)["intValue3"], 2);
    reply(0, {{"list", List{"I2300001"}}});
    EXPECT_TRUE(shown("panel_result"));
    push(S_1738_IntIdMsg, {{"intValue", -1}});
    EXPECT_FALSE(shown("panel_result")) << "it would draw again from the main hunt";
}

TEST_F(HuntTest, ANewRoundPutsNoDrawUnderTheFinger) {
    openHunt();
    // Without this box a stray tap would only bring up a prompt, and the check at the end would
    // pass for the wrong reason.
    tap("check_auto");
    const Vec2 draw = shown("btn_50").worldBox().centre();
    press("寻宝仓库");
    Input::tap(draw);
    // The new round throws the player back to the first tab, where btn_50 now lies under the place
    // just tapped.
    push(S_1737_Int2IdMsg, {{"intValue", net().xunBaoType}, {"intValue2", 2}});
    ASSERT_EQ(shownTab(), 1);
    Input::tap(draw);
    EXPECT_NOT_SENT(C_1701_Int3IdMsg) << "it was meant for the warehouse";
}

TEST_F(HuntTest, AnOfferGlowsUntilItIsSoldOut) {
    openHunt();
    // An offer is sold out when count reaches playersurpluscount: 0 of 2 can still be bought, 2 of
    // 2 cannot.
    auto offer = [](int bought) { return Record{{"count", bought}, {"playersurpluscount", 2}}; };
    net().dispatchEvent(EVENT_YUNYING_XBFZG_STATE, {{"data", List{offer(0), offer(2)}}});
    step(1);
    EXPECT_TRUE(shown("listview_active", 1).get("btn").touchable());
    EXPECT_FALSE(shown("listview_active", 2).get("btn").touchable());
    EXPECT_FALSE(UserConfig::getConf("xb_active_effect1") == 7);
    EXPECT_EQ(UserConfig::getConf("xb_active_effect2"), 7);
    net().dispatchEvent(EVENT_DAY_UPDATE);
    EXPECT_FALSE(shown("panel_active"));
}

TEST_F(HuntTest, TheBannerFindsTheOperatorsOffersAndLeadsToThem) {
    enterAsVeteran();
    Player::tapTopButton("寻宝");
    shown("listview_active", 2).get("btn").click();
    step(1);
    EXPECT_EQ(static_cast<PageHost*>(LayerManager::getPanelByName("Panel_qdhd_base"))->shownPage()->name, "Panel_qdhd_xbfzg");
    EXPECT_EQ(UserConfig::getConf("xb_active_effect2"), 7);
}

TEST_F(HuntTest, FiftyDrawsInAWeekOpenTheFirstDropMap) {
    enterAsVeteran();
    server.run(R"([["set", "attr_LotteryWeekCount", 50]])");
    Player::tapTopButton("寻宝");
    tap("寻宝地图");
    // The same 50 draws fill the goal of the first map and count towards the 200 of the second.
    EXPECT_EQ(textOf("txt_3bei") + textOf("txt_4bei"), "(50/50)(50/200)");
    tap("btn_go3");
    Player::until("the envoy", [] { return bool(shown("list_map")); });
    step(0.5);
    tap("btn_into", 1);
    step(2);
    EXPECT_EQ(net().mCurMapId, "m80721");
}

TEST_F(HuntTest, TheWarehouseTurnsItsPagesTakesOutAndRecycles) {
    enterGame({{"lv", 100}});
    open("Panel_xunbao_base", {{"tab", 2}});
    step(1);
    // A page has 40 places and pages count from 0, so the last of the 50 is page 49.
    auto expectPage = [this](int page) { EXPECT_SENT(C_344_Int3StrMsg, {{"intValue", 4}, {"intValue2", page}, {"intValue3", 40}}); };
    expectPage(0);
    // Going back from the first page wraps round to the last one.
    tap("btn_gradeup");
    expectPage(49);
    // The index 1960 is 49 * 40, the first place of page 49, so the item must appear in the first
    // cell.
    reply(0, {{"type", 1},
              {"addList", List{Record{{"id", "I2300001"}, {"realId", "r1"}, {"count", 1}, {"currentIndexX", 4}, {"currentIndexY", 1960}}}}});
    EXPECT_EQ(textOf("txt_grade1"), "50/50");

    press("list_cangku", 1);
    tap("取出");
    EXPECT_SENT(C_1705_Int2StrMsg, {{"strValue", "r1"}, {"intValue", 4}, {"intValue2", 1960}});
    reply(0);
    step(1);
    EXPECT_FALSE(shown("list_cangku", 1).as<Com_item>().getItemID());
    // The cell is emptied on the spot, without asking for the page again.
    EXPECT_NOT_SENT(C_344_Int3StrMsg);

    tap("btn_recycle_grade");
    tap("list_recycle_grade", 3);
    EXPECT_EQ(UserConfig::getConf("XunBaoRecycle"), 3);
    tap("btn_recycle");
    EXPECT_SENT(C_347_Int3IdMsg, {{"intValue", 4}, {"intValue2", -1}, {"intValue3", 30}});
    reply(-1);
    // The page is asked for again even though the recycling was refused.
    expectPage(49);
    // Dragging on from the last page wraps round to the first.
    drag(shown("list_cangku", 31), shown("list_cangku", 1));
    expectPage(0);
}
