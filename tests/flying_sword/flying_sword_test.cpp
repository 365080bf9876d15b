// Flying swords and their skins.
#include "practice/ways.h"
#include "with_items.h"

namespace {

class FlyingSwords : public WithItems {
protected:
    // Replaces the whole list, so the player owns this one sword and no other.
    static void setSword(int type, int level) { net().initFeiJianList(List{Record{{"intValue", type}, {"intValue2", level}}}); }
    void expectStep(int type) { EXPECT_SENT(C_3301_IntIdMsg, {{"intValue", type}}); }
};

TEST_F(FlyingSwords, ASwordIsFedAnotherActivatedAndASkinTakesItsPlace) {
    enterAsVeteran();
    Player::tapFunctionButton("so_348");
    play("btn_6");
    play("btn_up_auto");
    step(1);
    EXPECT_EQ(net().getFeiJianList(1)["level"], 7);
    // The button to start is back, so the automatic feeding has stopped by itself.
    EXPECT_TRUE(shown("btn_up_auto"));
    play("item_3");
    play("btn_active");
    EXPECT_TRUE(ticked("check_huanhua"));

    EXPECT_TRUE(hasDot("btn_huanhua"));
    play("btn_huanhua");
    play("btn_level");
    EXPECT_TRUE(ticked("check_se"));
    EXPECT_TRUE(shown("img_max"));
    shut("Panel_feijian_huanhua");
    // Wearing the skin takes the sword's own tick away, as just one of them can be shown.
    EXPECT_FALSE(ticked("check_huanhua"));
    EXPECT_FALSE(hasDot("btn_huanhua"));
}

TEST_F(FlyingSwords, WhatALevelDoesNotTakeCountsForTheNextAlsoPastABreakthrough) {
    // The sword starts with 183 already fed. Two steps lead through level 11 to 12, and the 57
    // left there show that the surplus was carried over both times.
    server.changeVeteran(R"([["set", "pre2.feiJianList", [{"intValue": 1, "intValue2": 10, "intValue3": 183}]]])");
    enterAsVeteran();
    open("Panel_feijian");
    play("btn_up");
    EXPECT_EQ(net().getFeiJianList(1)["level"], 11);
    play("btn_active");
    EXPECT_EQ(net().getFeiJianList(1)["level"], 12);
    EXPECT_EQ(textOf("txt_amount"), "57/245");
}

TEST_F(FlyingSwords, ItOpensOnTheFirstSwordThatCanRiseAndSendsNothingWithoutTheItems) {
    enter();
    put(0, "I5222001");
    put(1, "I5224001");
    setSword(1, 1);
    open("Panel_feijian");
    EXPECT_EQ(wordsOn("img_name"), "工布");
    EXPECT_FALSE(hasDot("item_5"));
    tap("item_2");
    tap("btn_active");
    EXPECT_EQ(told(), "道具不足");
    tap("item_1");
    tap("btn_up");
    EXPECT_EQ(told(), "飞剑材料不足");
    // The shortage has opened the help panel, which must go before the next sword can be tapped.
    shut("Panel_help");
    EXPECT_NOT_SENT(C_3301_IntIdMsg);
    tap("item_5");
    tap("btn_active");
    expectStep(5);
}

TEST_F(FlyingSwords, TheStopButtonOutlastsARefusalAndAPushSendsNoStep) {
    enter();
    put(0, "I5290002", 99);
    setSword(1, 6);
    open("Panel_feijian");
    tap("btn_up_auto");
    expectStep(1);
    reply(-1);
    // The push raises the amount, but the step before it was refused. It must not be taken for an
    // answer that sends the next step, although the stop button still stands.
    push(S_3301_Int2IdMsg, {{"intValue", 6}, {"intValue2", 100}});
    EXPECT_EQ(textOf("txt_amount"), "100/200");
    EXPECT_TRUE(shown("btn_stop_auto"));
    EXPECT_NOT_SENT(C_3301_IntIdMsg);
}

TEST_F(FlyingSwords, ASkinIsKeptWhenItsAnswerComesAfterClosing) {
    enter();
    open("Panel_feijian_huanhua");
    tap("btn_level");
    EXPECT_EQ(told(), "道具不足");
    put(0, "I5225001");
    tap("btn_level");
    shut("Panel_feijian_huanhua");
    // The panel that asked is already gone, so the level and the skin now worn have to be stored
    // outside it.
    answer(C_3305_IntIdMsg, {{"intValue", 1001}, {"intValue2", 1}});
    EXPECT_EQ(net().getFeiJianHHInfo(1001)["level"], 1);
    EXPECT_EQ(net().getFeiJianShowId(), 1001);
}

}  // namespace
