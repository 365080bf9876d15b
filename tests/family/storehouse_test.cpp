// The guild's storehouse: its grids, pages, levels and log.
#include "app/UserConfig.h"
#include "app/const/ItemConst.h"
#include "app/manager/TipsLayerManager.h"
#include "app/server_days.h"
#include "app/ui/widgets/Com_item.h"
#include "family/family_test.h"

class GuildStorehouse : public GuildTest {
protected:
    // Slots count from 0 while the cells of a grid count from 1. A piece has the same id and
    // realId, so a request can be checked against the id given here.
    static Value piece(const char* id, int slot, int bound = 0) {
        return {{"id", id}, {"realId", id}, {"count", 1}, {"currentIndexX", 1}, {"currentIndexY", slot}, {"isBinded", bound}};
    }

    // The grid leaves out the bound piece in slot 1 and E3002001 in slot 2. Cells 1, 2 and 3 of
    // list_bag are therefore slots 0, 3 and 4, and a test that touches cell 2 gets E3003023.
    void openStorehouse(int post = 1) {
        enterAsMember(post);
        net().setBagInfo(
            List{piece("E3002021", 0), piece("E3002022", 1, 1), piece("E3002001", 2), piece("E3003023", 3), piece("E3004024", 4)}, 1);
        openTab(8);
        showPage(1);
    }

    void showPage(int page) {
        arrives(S_921_FamilyStoreResp, {{"page", page}, {"totalCount", 1}, {"addList", List{piece("E3005030", 0)}}});
        // Opening the tab has sent requests of its own. They are dropped so that a test sees just
        // what its own taps send.
        sent.clear();
    }

    static Com_item cell(const char* grid, int at) {
        return Com_item(LayerManager::getTargetNode("Panel_family_bag", List{grid, at}).id());
    }
    static void touch(const char* grid, int at) { Input::tap(cell(grid, at).worldBox().centre()); }
};

TEST_F(GuildStorehouse, QuickDonationsAreEachLoggedAndLeaveHoles) {
    openStorehouse();
    tap("check_click");
    for (int at : {1, 2}) touch("list_bag", at);
    for (const char* id : {"E3002021", "E3003023"}) {
        EXPECT_EQ(takeSent(C_922_Int2StrMsg)["strValue"], id);
        reply(0);
    }
    arrives(S_308_ItemChangeResp,
            {{"removeList", List{Record{{"intValue", 1}, {"intValue2", 0}}, Record{{"intValue", 1}, {"intValue2", 3}}}}});
    step(0.3);
    // The log puts the newest line first, so the second donation with its 30 points stands above
    // the first with 10.
    EXPECT_NE(wordsOf("rich_txt", 1).find(ItemConst::getItemName("E3003023") + "，获得30积分"), std::string::npos);
    EXPECT_NE(wordsOf("rich_txt", 2).find(ItemConst::getItemName("E3002021") + "，获得10积分"), std::string::npos);
    EXPECT_TRUE(takeSent(C_921_Int2StrMsg));
    // Two donations lead to one request for the page, not to one each.
    EXPECT_NOT_SENT(C_921_Int2StrMsg);
    EXPECT_FALSE(cell("list_bag", 1).getItemID());
    // The third piece keeps its cell although the two before it are gone, so a quick series of
    // taps does not hit a piece that has moved up. Tidying then closes the holes.
    EXPECT_EQ(cell("list_bag", 3).getItemID(), "E3004024");

    tap("btn_zhengli");
    arrives(S_308_ItemChangeResp, {{"addList", List{piece("E3002001", 0)}}});
    EXPECT_EQ(cell("list_bag", 1).getItemID(), "E3004024");
}

TEST_F(GuildStorehouse, ASwipeIsNoTapAndADoubleTapTakesOnce) {
    openStorehouse();
    tap("check_click");
    Vec2 middle = cell("list_cangku", 1).worldBox().centre();
    // The finger goes down and up inside one cell but travels 28 units between, which has to count
    // as scrolling.
    Player::drag(middle + Vec2{0, 14}, middle - Vec2{0, 14});
    EXPECT_SENT(C_921_Int2StrMsg, ({{"intValue", 21}, {"intValue2", 12}, {"strValue", ""}}));
    EXPECT_NOT_SENT(C_923_IdMsg);

    touch("list_cangku", 1);
    touch("list_cangku", 1);
    EXPECT_SENT(C_923_IdMsg, ({{"strValue", "E3005030"}}));
    EXPECT_NOT_SENT(C_923_IdMsg);
}

TEST_F(GuildStorehouse, OnlyTheLeadersSetWhatIsDestroyed) {
    openStorehouse();
    tap("panel_cuihui_1");
    tap("list_auto", 3);
    EXPECT_SENT(C_925_Int2IdMsg, ({{"intValue", 23}, {"intValue2", 25}}));
    // The leader's post is taken away while the tab is open, and the second list must already
    // refuse to unfold.
    arrives(S_859_IntIdMsg, {{"intValue", 3}});
    tap("panel_cuihui_2");
    EXPECT_FALSE(shown("list_auto"));
}

TEST_F(GuildStorehouse, WhatIsDestroyedIsGone) {
    enterAsVeteran();
    openTab(8);
    step(1);
    EXPECT_EQ(textOf("txt_cangkunum"), "仓库第1页（30/300件）");
    tap("panel_cuihui_1");
    press("list_auto", 3);
    EXPECT_EQ(textOf("txt_cangkunum"), "仓库第1页（20/300件）");
}

TEST_F(GuildStorehouse, TheLogKeepsTheNewestAndShowsNamesAsTheyAre) {
    openStorehouse();
    List lines;
    // Twenty lines go in, oldest first, and 15 remain with number 20 on top. The name holds a tag
    // and a format sign, and both must be shown as plain text.
    for (int line = 1; line <= 20; ++line)
        lines.push({{"intValue", 1}, {"intValue2", line}, {"strValue", "<u>%s"}, {"strValue2", "E3002021"}});
    arrives(S_924_SundayWelfareResp, {{"list", lines}});
    EXPECT_EQ(wordsOf("rich_txt", 1), "<u>%s捐献了" + ItemConst::getItemName("E3002021") + "，获得20积分");
    EXPECT_EQ(shown("list_log").as<ListView>().items().size(), 15u);
}

TEST_F(GuildStorehouse, TheNoticeLeadsToItsPieceOnce) {
    enterAsMember();
    openTab(2);
    open("Panel_family_tips", {{"strValue", "E3005030"}, {"strValue2", "E3005030"}, {"type", 1}});
    tap("btn_go");
    EXPECT_SENT(C_921_Int2StrMsg, ({{"intValue", 21}, {"intValue2", 1}, {"strValue", "E3005030"}}));
    // After another page has been shown, returning to the tab asks with an empty strValue: the
    // notice's piece belongs to the first request alone.
    showPage(4);
    tapTab(2);
    tapTab(8);
    EXPECT_SENT(C_921_Int2StrMsg, ({{"intValue", 21}, {"intValue2", 1}, {"strValue", ""}}));
}

TEST_F(GuildStorehouse, TheNoticeStaysTenSecondsAfterTheLatestPieceOrGoesForToday) {
    enterAsMember();
    Record notice{{"strValue", "E3005030"}, {"strValue2", "stored"}, {"type", 2}};
    // The second round ends 16 seconds after the first notice but 8 after the latest, so the ten
    // seconds must have started anew. Three more make 11, and it closes.
    for (int piece = 0; piece < 2; ++piece) {
        TipsLayerManager::openFamilyTips(notice);
        step(8);
        EXPECT_TRUE(isOpen("Panel_family_tips"));
    }
    step(3);
    EXPECT_FALSE(isOpen("Panel_family_tips"));

    open("Panel_family_tips", notice);
    tap("btn_cancle");
    EXPECT_EQ(UserConfig::getConf("FamilyBagTips"), game::getSvrOpenDay());
}

TEST_F(GuildStorehouse, ANearlyFullOneHasDotsUntilALeaderHasSeenIt) {
    enterAsMember();
    arrives(S_927_IntIdMsg, {{"intValue", 290}});
    openTab(8);
    for (const char* node : {"img_tab_8", "panel_cuihui_1", "panel_cuihui_2"}) EXPECT_TRUE(hasDot(node)) << node;
    // The dots were seen during this first visit, and it is the next opening that must come
    // without them.
    shut("Panel_family_base");
    openTab(8);
    for (const char* node : {"img_tab_8", "panel_cuihui_1"}) EXPECT_FALSE(hasDot(node)) << node;
}
