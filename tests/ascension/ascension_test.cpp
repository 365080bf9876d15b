// Recycling ascension equipment, and the ascension maps.
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/yuanshen.h"
#include "app/myutil/costs.h"
#include "app/myutil/links.h"
#include "cross_test.h"
#include "engine/input.h"
#include "with_items.h"

using namespace Const;

namespace {

// Places 0 to 2 wear grade 2. A piece of grade 1 gives 40 points, one of grade 2 gives 60.
class AscensionRecycling : public WithItems {
protected:
    // The ids are built from place and grade: place 1 wears FS3001002, where the last digit is the
    // grade.
    void enterWearing() {
        enter();
        for (int place : {0, 1, 2}) put(place, "FS300" + std::to_string(place) + "002", 1, true, ItemConst::feisehngIndex_1);
    }
    // The tests change the bag directly, so an open window learns of it through this event. It
    // names FS3000001 whichever piece has moved.
    static void bagChanged() { net().dispatchEvent(EVENT_BAG_CHANGE, {{"msg", Record{{"FS3000001", Record{{"itemId", "FS3000001"}}}}}}); }

    // "r0@0 r1@1": what a tap on the button sends.
    std::string recycled() {
        press("btn_recycle");
        const Value request = takeSent(C_1234_Recycle);
        std::string pieces;
        // No request gives an empty string, which is how a test sees that nothing was picked.
        if (!request) return pieces;
        for (const Value& entry : request["list"].items())
            pieces += (pieces.empty() ? "" : " ") + entry["strValue"].str() + "@" + entry["intValue2"].str();
        return pieces;
    }
};

TEST_F(AscensionRecycling, PiecesArePickedWhileThereIsRoomAndUnlessTheyAreBetter) {
    enterWearing();
    put(0, "FS3000001");
    put(1, "FS3001002");
    put(2, "FS3002002");
    put(3, "FS3005003");
    // The top is 900. The piece of grade 1 makes 890, which leaves room, so r1 may still be picked
    // and carry it to 950; after that r2 is refused.
    setValues({{attr_fs_jx_num, 850}});
    open("Panel_fs_recycle");
    press("list_equip", 4);
    EXPECT_EQ(told(), "当前装备优于身上装备，请前往替换");
    press("btn_grade_2");
    press("list_equip", 3);
    EXPECT_EQ(told(), "回收经验已可以达到满值");
    // Grade 1 was on without a press, so adding grade 2 makes two remembered grades.
    EXPECT_EQ(UserConfig::getConf("recycleFSGrade").size(), 2u);
    EXPECT_EQ(recycled(), "r0@0 r1@1");
    // Sending has emptied the selection although no answer has come, so a second press cannot send
    // the same pieces again.
    press("btn_recycle");
    EXPECT_EQ(told(), "未选中任何装备");
    setValues({{attr_fs_jx_num, 900}});
    press("list_equip", 1);
    EXPECT_EQ(told(), "回收经验已满");
}

TEST_F(AscensionRecycling, WhatLeftTheBagOrBecameBetterIsDroppedAndSlotsAreTodays) {
    enterWearing();
    for (int place : {0, 1, 2}) put(place, "FS300" + std::to_string(place) + "001");
    open("Panel_fs_recycle");
    net().getBagItemInfo().clear();
    put(1, "FS3001001");
    // The piece that was r2 lies in another slot now. The request must name its present slot 7 and
    // not the slot it was picked in.
    put(7, "FS3002001").set("realId", "r2");
    // Nothing is worn in place 1 any more, so the spare piece there has become the better one and
    // is dropped. With r0 gone too, only the 40 points of r2 remain.
    net().getBagItemInfo(ItemConst::feisehngIndex_1).remove(1);
    bagChanged();
    EXPECT_NE(textOf("txt_points").find("+40<"), std::string::npos);
    EXPECT_EQ(recycled(), "r2@7");
}

TEST_F(AscensionRecycling, TheSecondHalfOfADoubleTapKeepsWhatWasSpared) {
    enterWearing();
    put(0, "FS3000001");
    put(1, "FS3001001");
    open("Panel_fs_recycle");
    press("list_equip", 2);
    EXPECT_EQ(recycled(), "r0@0");
    net().getBagItemInfo().remove(0);
    bagChanged();
    // One tap falls before the answer and one after it. Were r1 picked again at once, the second
    // tap would recycle the piece that the player had just spared.
    Input::tap(shown("btn_recycle").worldBox().centre());
    reply(0);
    Input::tap(shown("btn_recycle").worldBox().centre());
    EXPECT_NOT_SENT(C_1234_Recycle);
    // After half a second the window has picked afresh, and r1 is in again.
    step(0.5);
    EXPECT_EQ(recycled(), "r1@1");
}

TEST_F(AscensionRecycling, PointsThatAreToldAfterTheAnswerLeaveNothingPickedBeyondTheTop) {
    enterWearing();
    put(0, "FS3000001");
    put(1, "FS3001001");
    // 860 and one piece of 40 make exactly 900, so r1 is left out. Between the answer and the new
    // points the window still reads 860, and r1 would seem to fit; the pick has to be undone when
    // 900 arrives.
    setValues({{attr_fs_jx_num, 860}});
    open("Panel_fs_recycle");
    EXPECT_EQ(recycled(), "r0@0");
    net().getBagItemInfo().remove(0);
    bagChanged();
    reply(0);
    setValues({{attr_fs_jx_num, 900}});
    step(0.5);
    EXPECT_EQ(recycled(), "");
}

TEST_F(AscensionRecycling, ATopScoreOfNothingFillsTheBar) {
    enter();
    const Value terms = GameConfigManager::getGameFeiShengJuanXian()[3]["index"][1];
    // Changes the shared configuration in place, which is why 900 is put back at the end. A top of
    // 0 would otherwise be a division by zero in the bar's share.
    terms.set("score", 0);
    open("Panel_fs_recycle");
    EXPECT_EQ(shown("bar_preview").as<ProgressBar>().percent(), 100);
    terms.set("score", 900);
}

TEST_F(AscensionRecycling, TheVeteranRecyclesAndClaimsTheFirstTwoMilestones) {
    enterAsVeteran();
    MyUtil::clickUrl("event:flynpc,N1030118");
    Player::until("the recycling", [] { return isOpen("Panel_fs_recycle"); });
    step(0.6);
    press("btn_grade_2");
    press("btn_recycle");
    EXPECT_GE(playerValue(attr_fs_jx_num), 600);
    const int stones = held("I2600004");
    // The first milestone is taken free for 10 stones and the second at double for 2 * 15, so 40
    // are added in all.
    for (const auto& [milestone, button] : {std::pair(1, "免费领取"), std::pair(2, "双倍领取")}) {
        EXPECT_FALSE(shown("milestone_" + std::to_string(milestone)).get("img_get").visible());
        press("node_item", milestone);
        press(button);
        EXPECT_FALSE(isOpen("Panel_fs_reward"));
        EXPECT_TRUE(shown("milestone_" + std::to_string(milestone)).get("img_get").visible());
    }
    EXPECT_EQ(held("I2600004"), stones + 10 + 2 * 15);
}

using AscensionMaps = CrossTest;

TEST_F(AscensionMaps, TheVeteranEntersAtTheNpcPaysAndLeaves) {
    enterAsVeteran();
    Player::talkTo("N1010195", "Panel_npcfun");
    tap("btn_into");
    arriveOn("m10301");
    Player::talkTo("N1030117", "Panel_feisheng_npc");
    EXPECT_TRUE(textOf("txt_map", 2).ends_with("(消耗150仙力/分钟)</font> <font color='#00FF00'>需达到飞升等级：2</font>"));
    tap("list_map", 2);
    arriveOn("m90102");
    step(1);
    EXPECT_EQ(textOf("txt_left_time"), "150仙力/分钟");
    EXPECT_EQ(textOf("txt_left_time_1"), "150仙力");
    EXPECT_EQ(rowsOf("list_boss", {"name"}), "太明守卫|太明战将|太明主宰");
    tap("btn_tuichu");
    arriveOn("m10301");
    EXPECT_FALSE(isOpen("Panel_feisheng_zhuizong"));
    // He is back within the minute he has paid for, so the sum must stay at 150 and not grow to
    // 300.
    server.run(R"([["go", "m90102"]])");
    arriveOn("m90102");
    step(2);
    EXPECT_EQ(textOf("txt_left_time_1"), "150仙力") << "this minute is paid";
}

TEST_F(AscensionMaps, TheTrackerSortsItsBossesAndStartsAfreshOnTheNextMap) {
    enterGame();
    track("m90101");
    EXPECT_SENT(C_2138_NULL, {});
    auto boss = [](const char* id, int state) { return Record{{"strValue", id}, {"intValue", state}}; };
    // The bosses come out of order, and "gone" is no boss of this map. The list has to sort the
    // two it knows and leave the third out.
    tell(S_2138_FeishengMapResp, {{"list", List{boss("Mb90101003", 2), boss("gone", 1), boss("Mb90101001", 0)}}});
    tell(S_2139_IntIdMsg, {{"intValue", 700}});
    // 61 seconds carry the clock past its first minute; only the start of the text is compared, so
    // a second more or less does no harm.
    step(61);
    EXPECT_EQ(rowsOf("list_boss", {"name", "state"}), "太皇守卫 (未刷新)|太皇主宰 (已刷新)");
    EXPECT_TRUE(textOf("txt_left_time_0").starts_with("01:0"));
    EXPECT_EQ(textOf("txt_left_time_1"), "700仙力");

    // Goes straight to the next map: the time and the sum spent must start again and the bosses be
    // asked for anew.
    track("m90108");
    EXPECT_SENT(C_2138_NULL, {});
    EXPECT_EQ(textOf("txt_left_time"), "450仙力/分钟");
    EXPECT_EQ(textOf("txt_left_time_0"), "00:01");
    EXPECT_EQ(textOf("txt_left_time_1"), "0仙力");
}

// The first stage raises spirit gear, the second the guards.
TEST_F(AscensionMaps, EachStageRaisesWhatTheGearOfItsSystemGives) {
    enterAsVeteran();
    const auto ascend = [&] {
        // Experience is filled up before each stage, so that a lack of it cannot hold the
        // ascension back.
        server.run(R"([["set", "attr_feisheng_exp", 100000000]])");
        net().sendPacketCallBack(C_2131_NULL, {}, [](const Value&, int) {});
        step(0.5);
        return net().getPlayerValue(attr_MinAtk).num();
    };
    server.run(R"([["set", "attr_feisheng", 0]])");
    // The result is not used: this stage raises other gear, and it must be over before `before` is
    // read, or its gain would be counted with the guards.
    ascend();
    double ofGuards = 0;
    for (const auto& [slot, piece] : net().getBagItemInfo(ItemConst::guardIndex).fields()) {
        const Value row = GameConfigManager::getItemInfo(piece["id"]);
        if (row["basicMP1Id"] == "mixAttack_zl_a") ofGuards += row["basicMP1Par"][1].num();
    }
    // Without this the last check could pass as 0 equal to 0.
    EXPECT_GT(ofGuards, 0);
    const double before = net().getPlayerValue(attr_MinAtk).num();
    // The second stage adds half of the minimum attack that the guards' own rows give.
    EXPECT_EQ(ascend() - before, ofGuards / 2);
}

}  // namespace
