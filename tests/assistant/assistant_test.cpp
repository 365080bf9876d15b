// The element assistant: what its sections cost, and what a purchase settles.
#include "app/control/task/TaskControl.h"
#include "app/manager/config/monsters.h"
#include "event_window_test.h"

using namespace Const;

namespace {

class Assistant : public EventWindowTest {
protected:
    void SetUp() override { enterAsVeteran(); }

    // The first task is handed in, no element has a level, and there is neither pet nor cloak.
    void begin() {
        // After this a test gives the answers itself with answer(), at the moment it chooses.
        takeOver();
        for (const char* task : {"Ys1002", "Ys1003", "Ys1004"}) TaskControl::removeFinishTask(task);
        setValues({{attr_yuansu_lv, "1,0;2,0;3,0;4,40"}});
        net().mYuanSuPetStatus = 0;
        net().mYscloakBuy = 0;
        net().setWingInfoByKey("ysCloaklv", 1);
    }
    static Node part(const char* name) { return LayerManager::getPanelByName("Panel_hd_yszs")->widget.get(name); }
};

TEST_F(Assistant, AFinishedTaskCostsNothingHoweverMuchItNeeded) {
    begin();
    const Value table = GameConfigManager::gameTasks.all().copy();
    // Each task needs 150, priced at 15,000 diamonds. Ys1001 is finished, so three are left and
    // make 45,000; counting it as well would give 60,000.
    for (const char* id : {"Ys1001", "Ys1002", "Ys1003", "Ys1004"})
        table.set(std::string(id), {{"id", id}, {"type", TASK_YUANSU}, {"conditionsPar", List{"I2300001", 150}}});
    GameConfigManager::gameTasks.setRows(table);
    show("Panel_hd_yszs");
    EXPECT_EQ(wordsOf("txt_task"), "45000钻石");
    EXPECT_EQ(wordsOf("txt_level"), "18000钻石");
    EXPECT_EQ(wordsOf("txt_cost"), "消耗65420钻石完成以上全部篇章");
    // The changed rows would stay for later tests, so the table is read in again.
    GameConfigManager::gameTasks.load();
}

TEST_F(Assistant, SectionsAreBoughtOneByOneAndTheLastEndsIt) {
    begin();
    show("Panel_hd_yszs");
    const std::pair<const char*, int> sections[] = {{"btn_task", C_3115_NULL}, {"btn_level", C_3117_NULL}, {"btn_wing", C_3116_NULL}};
    for (const auto& [button, request] : sections) {
        press(part(button));
        confirm();
        answer(request);
        step(0.5);
        EXPECT_FALSE(part(button).visible()) << button;
    }
    EXPECT_TRUE(TaskControl::hasFinishTask("Ys1004"));
    EXPECT_EQ(wordsOf("txt_cost"), "消耗7910钻石完成以上全部篇章");
    setValues({{attr_yuansu_lv, "1,30;2,30;3,30"}});
    press("btn_pet");
    confirm();
    // The window is shut before the last answer comes. The entry stays until then, and has to go
    // through the answer alone, with no window open to see to it.
    shut("Panel_hd_yszs");
    EXPECT_TRUE(hasEntry("so_350"));
    answer(C_3118_NULL);
    EXPECT_FALSE(hasEntry("so_350"));
}

TEST_F(Assistant, NothingIsSoldBeforeTheChapterHasBegun) {
    begin();
    // begin() leaves this first task finished. Without it the press must not even bring up the
    // question.
    TaskControl::removeFinishTask("Ys1001");
    show("Panel_hd_yszs");
    press("btn_buy");
    EXPECT_EQ(promptText(), "");
}

TEST_F(Assistant, AllIsBoughtAtOneStroke) {
    Player::tapTopButton("元素助手");
    const double diamonds = net().getDiamond();
    // Read now because the purchase closes the window. The words are compared with the diamonds
    // that were really taken, so the price shown and the price charged cannot drift apart.
    const std::string line = wordsOf("txt_cost");
    press("btn_buy");
    confirm();
    step(0.5);
    EXPECT_EQ(line, "消耗" + numberText(diamonds - net().getDiamond()) + "钻石完成以上全部篇章");
    EXPECT_EQ(net().mYuanSuPetStatus, 1);
    EXPECT_EQ(net().getWingInfo()["yscloakResId"], 3) << "the wing that he wears";
    EXPECT_FALSE(isOpen("Panel_hd_yszs"));
    EXPECT_FALSE(hasEntry("so_350"));
}

// Ten missing levels cost 3000, which is 300 each. At 600 there is nothing left to sell and the
// level window closes by itself.
TEST_F(Assistant, ReachingTheElementsLevelClosesOnlyTheLevelWindow) {
    arrange(R"([["set", "net_level", 590]])");
    show("Panel_hd_yszslv");
    EXPECT_EQ(wordsOf("txt_cost"), "3000钻石");
    arrange(R"([["set", "net_level", 600]])");
    EXPECT_FALSE(isOpen("Panel_hd_yszslv"));
    show("Panel_hd_yszs");
    // One more change of level with the other window open: a handler that closed both would be
    // caught here.
    arrange(R"([["set", "net_level", 601]])");
    EXPECT_TRUE(isOpen("Panel_hd_yszs"));
}

TEST_F(Assistant, TheMissingLevelsAreBought) {
    arrange(R"([["set", "net_level", 590]])");
    show("Panel_hd_yszslv");
    const double diamonds = net().getDiamond();
    // No question is asked in this window, so the press alone has to raise the level, take the
    // 3000 and close it.
    press("btn_buy");
    EXPECT_EQ(net().mLevel, 600);
    EXPECT_EQ(net().getDiamond(), diamonds - 3000);
    EXPECT_FALSE(isOpen("Panel_hd_yszslv"));
}

}  // namespace
