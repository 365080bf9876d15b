// The element chapter: its opening, its window, the gear and the levels.
#include "app/const/LangConst.h"
#include "app/control/task/TaskControl.h"
#include "app/myutil/effects.h"
#include "practice/ways.h"
#include "veteran_page_test.h"

namespace {

using namespace Const;

class Elements : public VeteranPageTest {
protected:
    // Takes the chapter's tasks out of the veteran's finished ones. It must happen before
    // entering, when the client is given its record.
    void enterBeforeTheChapter() {
        const Value finished = server.veteran()["pre"]["finishTaskList"];
        // Counts from the end down to 1, as these lists begin at 1; removing an entry then moves
        // only those that were already looked at.
        for (size_t position = finished.size(); position > 0; --position)
            if (finished[position].str().starts_with("Ys")) finished.remove(position);
        enterAsVeteran();
    }
    // A card is turned once its icon is hidden.
    static bool isTurned(int card) { return !shown("task_" + std::to_string(card)).get("img_icon").visible(); }
};

TEST_F(Elements, FourTasksOpenTheChapterAtThePageThatWasWanted) {
    enterBeforeTheChapter();
    fillBagWith(server, "I5720001,4;I5720002,10;I5720003,15;I5720004,20");
    // The wish for tab 2 and element 3 has to survive the opening of the chapter: the ice levels
    // at the end of the test are that page.
    show("Panel_yuansu_base", {{"tab", 2}, {"idx", 3}});
    EXPECT_FALSE(shown("元素装备") || isOpen("Panel_yuansu_level") || isOpen("Panel_yuansu_role"));
    play("激活元素篇章");
    EXPECT_EQ(textOf("txt_count"), "(4/5)");
    EXPECT_FALSE(MyUtil::hasBinEffect(shown("btn_active")));
    // The fifth piece makes the task complete, and the button must light up while the page is
    // open.
    arrange(R"([["give", "I5720001"]])");
    EXPECT_TRUE(MyUtil::hasBinEffect(shown("btn_active")));

    for (int card = 1; card <= 3; ++card) {
        press("btn_active");
        // Also looks at the next card, so that one press can't turn two.
        EXPECT_TRUE(isTurned(card) && !isTurned(card + 1)) << card;
    }
    play("唤醒雷元素");
    EXPECT_TRUE(isOpen("Panel_yuansu_open"));
    step(1);
    EXPECT_FALSE(isOpen("Panel_yuansu_open"));
    EXPECT_EQ(wordsOn("img_title_level"), "冰元素等级");
}

TEST_F(Elements, TheAnswerFinishesTheTaskThatWasSentAlsoAfterClosing) {
    enterBeforeTheChapter();
    takeOver();
    push(S_709_SysteAcceptTaskResp, {{"id", "Ys1001"}, {"status", 1}});
    show("Panel_yuansu_base");
    tap("btn_active");
    tap("btn_active");
    EXPECT_SENT(C_3113_IdMsg, {{"strValue", "Ys1001"}});
    TaskControl::removeTaskById("Ys1001");
    // The next task arrives before the reply to the first. The reply must finish Ys1001, which was
    // sent, and not Ys1002, which is now the current one.
    push(S_709_SysteAcceptTaskResp, {{"id", "Ys1002"}, {"status", 1}});
    reply(0);
    // The second tap sent nothing, neither at once nor after the reply.
    EXPECT_NOT_SENT(C_3113_IdMsg);
    step(1);
    EXPECT_TRUE(isTurned(1) && !isTurned(2));
    EXPECT_TRUE(TaskControl::hasTask("Ys1002"));

    tap("btn_active");
    shut("Panel_yuansu_base");
    EXPECT_FALSE(isOpen("Panel_yuansu_open"));
    // With the page closed the answer still has to move the task from the held ones to the
    // finished ones.
    answer(C_3113_IdMsg);
    EXPECT_TRUE(TaskControl::hasFinishTask("Ys1002") && !TaskControl::hasTask("Ys1002"));
}

TEST_F(Elements, TheChapterOpensThoughTheLastAnswerWentWithTheLine) {
    enterBeforeTheChapter();
    takeOver();
    push(S_709_SysteAcceptTaskResp, {{"id", "Ys1004"}, {"status", 1}});
    show("Panel_yuansu_base");
    tap("btn_active");
    EXPECT_SENT(C_3113_IdMsg, {{"strValue", "Ys1004"}});
    // The reply to the last task is lost with the connection, and the task is finished by message
    // 702 instead. Opening the page afterwards must lead straight to the role page and not wait
    // for the reply.
    net().disconnect(true);
    TaskControl::finishCallBackBy702({{"id", "Ys1004"}});
    push(S_48_NULL);
    step();
    show("Panel_yuansu_base");
    EXPECT_FALSE(isOpen("Panel_yuansu_open"));
    EXPECT_TRUE(isOpen("Panel_yuansu_role"));
}

TEST_F(Elements, OnlyTheFirstPageGetsTheElementAndNoneTakesTheTabForOne) {
    enterAsVeteran();
    // The wanted element 4 is used up by the first page: the levels opened next show the wind
    // element again.
    show("Panel_yuansu_base", {{"tab", 1}, {"idx", 4}});
    EXPECT_EQ(wordsOn("bg_level_type"), "雷元素等级");
    play("元素等级");
    EXPECT_EQ(wordsOn("img_title_level"), "风元素等级");
    // The tabs come as text here. A page must not read the number of its tab as the element to
    // show.
    for (auto [tab, page] :
         {std::pair{"3", "Panel_yuansu_anqi"}, {"6", "Panel_feijian"}, {"8", "Panel_liudao"}, {"9", "Panel_yuansu_role"}}) {
        show("Panel_yuansu_base", {{"tab", tab}});
        EXPECT_TRUE(isOpen(page)) << page;
    }
    show("Panel_yuansu_base", {{"tab", 2}});
    EXPECT_EQ(wordsOn("img_title_level"), "风元素等级");
}

TEST_F(Elements, EachElementShowsItsOwnGearAndArtefact) {
    enterAsVeteran();
    show("Panel_yuansu_base");
    EXPECT_TRUE(in("img_item_shenqi", "node_item").visible());
    EXPECT_TRUE(tells("list_attr", "风增伤|8.0%|"));
    play("btn_teshu");
    set("attr_fumo_lei", 1200);
    EXPECT_TRUE(tells("list_attr", "雷伏魔|1200|元素暴击|12.5%|"));

    in("lay_btns", "btn_3").click();
    EXPECT_FALSE(in("img_item_shenqi", "node_item").visible());
    tap("img_item_yifu");
    tapInTip("卸下");
    // The piece taken off goes to the bag, and its place is empty without opening the page anew.
    EXPECT_EQ(held("BE3001002"), 1);
    EXPECT_FALSE(in("img_item_yifu", "node_item").visible());
}

TEST_F(Elements, AHolyArtefactIsTakenOffHereAndWornAgainFromTheBag) {
    enterAsVeteran();
    fillBagWith(server, "I2712001");
    Player::tapFunctionButton("so_348");
    tap("img_item_shenqi_1");
    tapInTip("卸下");
    EXPECT_EQ(wornAt(ItemConst::shengqiEquipIndex, 0), "");
    shut("Panel_yuansu_base");

    tapInTip("btn_bag");
    // currentIndexY counts cells from 0, but the list counts from 1.
    tap("list_item", net().getItemById(1, "SQ3000001")["currentIndexY"].i() + 1);
    tapInTip(LangConst("common_wear").c_str());
    EXPECT_EQ(wornAt(ItemConst::shengqiEquipIndex, 0), "SQ3000001");
}

TEST_F(Elements, LevelsAreExchangedForPointsThatRaiseAnElement) {
    enterAsVeteran();
    set("attr_yuansu_exp", 2060000);
    Player::tapFunctionButton("so_348");
    play("元素等级");
    in("lay_btns", "btn_2").click();
    // Looks the button up at each call, since the page may have been redrawn in between.
    auto fireIsRed = [] { return RedNodeManager::checkIsShowRed(in("lay_btns", "btn_2")); };
    EXPECT_FALSE(fireIsRed());
    EXPECT_TRUE(
        tells("list_conditions", "<font color='#FF0000'>2060000/2100000</font>|冰元素等级需求：<font color='#00FF00'>60/55</font>级"));
    play("4倍兑换");
    step();
    // The exchange costs one level and leaves 2 points to spend, which is what lights the dot on
    // fire.
    EXPECT_EQ(textOf("txt_level_now") + ">" + textOf("txt_level_next") + " " + textOf("txt_left"), "649>648 2");
    EXPECT_TRUE(fireIsRed());
    play("btn_up");
    EXPECT_EQ(textOf("txt_level"), "61");
    play("btn_duihuan");
    confirm();
    step();
    EXPECT_EQ(playerValue(attr_yuansu_exp), 10000);

    // Sets element 2 to level 80, its top: both full marks show and the button is gone.
    arrange(R"([["set", "attr_yuansu_lv", "2,80"]])");
    EXPECT_TRUE(shown("img_full_1") && in("img_next", "img_full").visible() && !shown("btn_up"));
}

TEST_F(Elements, WhoTapsAgainBeforeASlowAnswerPaysOnce) {
    enterAsVeteran();
    show("Panel_yuansu_base", {{"tab", 2}});
    takeOver();
    const struct {
        const char* button;
        int request, told;
    } cases[] = {{"4倍兑换", C_3100_IntIdMsg, attr_duihuan_ys}, {"btn_up", C_3101_IntIdMsg, attr_yuansu_lv}};
    for (const auto& one : cases) {
        // Waits a second before each tap, so that only the unanswered request can hold the button
        // back, then tells whether a request went out.
        const auto pays = [&] {
            step(1);
            tap(one.button);
            return bool(takeSent(one.request));
        };
        EXPECT_TRUE(pays()) << one.button;
        EXPECT_FALSE(pays()) << one.button;
        // The changed value alone must end the wait, without a reply to the request; the reply
        // below has to do the same.
        setValues({{one.told, 2}});                // all that some servers tell
        EXPECT_TRUE(pays()) << one.button;
        reply(1);
        EXPECT_TRUE(pays()) << one.button;
    }
}

TEST_F(Elements, TheFashionWheelSendsOnlyAnotherLookAndClosesByATouchBesideIt) {
    enterAsVeteran();
    set("attr_fashion_ys", 2);
    takeOver();
    show("Panel_yuansu_fashion_tips");
    // Look 2 is already worn, so choosing it needs no request.
    tap("btn_2");
    EXPECT_NOT_SENT(C_1291_UpFashionResp);
    tap("btn_3");
    EXPECT_EQ(takeSent(C_1291_UpFashionResp)["index2"], 3);
    step(0.5);
    EXPECT_TRUE(isOpen("Panel_yuansu_fashion_tips"));
    // A drag that ends where it began is a plain touch, here beside the wheel.
    Player::drag(Vec2{500, 400}, Vec2{500, 400});
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_yuansu_fashion_tips"));
}

TEST_F(Elements, EveryTabOpensItsPageAndTheSwordsDotShowsBeforeItsPageWasSeen) {
    enterAsVeteran();
    server.supply("flying_sword");
    Player::tapFunctionButton("so_348");
    // The dot must come from the supplies in the bag alone, as the sword page has not been opened
    // yet.
    EXPECT_TRUE(hasDot("btn_6"));
    const std::pair<const char*, const char*> pages[]{
        {"暗器", "Panel_yuansu_anqi"}, {"圣魂", "Panel_yuansu_shenghun"}, {"飞剑", "Panel_feijian"},
        {"入魔", "Panel_rumo"},        {"六道", "Panel_liudao"},          {"转生", "Panel_yuansu_zhuansheng"},
    };
    for (auto [tab, page] : pages) {
        tapInTip(tab);
        EXPECT_TRUE(isOpen(page)) << page;
    }
    // The way to the map leaves the chapter, so its window closes behind the boss list.
    tapInTip("txt_go_map");
    EXPECT_TRUE(isOpen("Panel_kfboss_rare"));
    EXPECT_FALSE(isOpen("Panel_yuansu_base"));
}

}  // namespace
