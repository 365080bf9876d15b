// What NPCs offer, and handing a task in to one.
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "world/in_world.h"

using namespace Const;

namespace {

class NpcDialogs : public InWorld {
protected:
    void SetUp() override {
        enter({});
        MainRole::stopMoveAndFight();              // walking off closes a dialog
    }
    // The tests write into the configuration tables, which outlive a test. Loading them again
    // keeps a changed condition or map list out of the next one.
    void TearDown() override {
        using namespace GameConfigManager;
        for (Table* table : {&mapEnters, &gameMaps, &gameMapPublic}) table->load();
    }
    // Puts the given maps on the list of one entrance and opens its window as if that NPC had been
    // spoken to; wish names the map the player came for.
    void offer(const char* mapIds, const Value& wish = {}) {
        GameConfigManager::getMapEnter("N1010105").set("mapIds", mapIds);
        open("Panel_npcfun", {{"par2", "N1010105"}, {"par3", List{"npc", "N1010105", wish}}});
        step();
    }
    static Node in(int row, const char* node) { return shown("list_map", row).get(node); }
};

}  // namespace

TEST_F(NpcDialogs, AnNpcWhoseWindowIsMissingSaysSo) {
    hearFloatingTexts();
    TaskControl::showNpcFun(GameConfigManager::getNpc("N1020103"));
    EXPECT_SENT(C_22_IdMsg, {{"strValue", "N1020103"}});
    reply(0, {{"id", "N1020103"}, {"list", List{Record{{"strValue", "t226"}}}}});
    EXPECT_EQ(told(), "暂未开放或已结束");
}

TEST_F(NpcDialogs, AnNpcOpensWhatTheServerSaysItOffers) {
    GameConfigManager::getMapPublic("m30104").set("conditionMagicPars", List{200});
    // The first function on the list is one the client does not know; it must be skipped without
    // keeping the second from opening the window.
    Record answer{{"id", "N1010105"}, {"list", List{Record{{"strValue", "unknown"}}, Record{{"strValue", "t219"}}}}};
    TaskControl::checkNpcTask("N1010101");
    EXPECT_SENT(C_22_IdMsg, {{"strValue", "N1010101"}});
    reply(0, answer);
    EXPECT_FALSE(isOpen("Panel_npcfun"));          // that was another NPC's

    // The third item is the map wished for. It stands in the second row, so that row is marked and
    // the first is not.
    TaskControl::checkNpcTask("N1010105", List{"npc", "N1010105", "m30102"});
    EXPECT_SENT(C_22_IdMsg, {{"strValue", "N1010105"}});
    reply(0, answer);
    step();
    EXPECT_FALSE(in(1, "img_line").visible());
    EXPECT_TRUE(in(2, "img_line").visible());
    EXPECT_FALSE(in(4, "btn_into").touchable());
    tap("btn_into", 3);
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "m30103"}, {"strValue2", "m30204"}});
    EXPECT_FALSE(isOpen("Panel_npcfun"));
}

TEST_F(NpcDialogs, ABossIsReachedByTheFlightOfItsSpot) {
    GameConfigManager::getMapInfo("m30101").set("transferId2", List{"first", "second"});
    // Spots count from 1, so spot 2 takes the second flight. Spot 3 has none of its own in a list
    // of two and falls back to the first.
    for (auto [spot, flight] : {std::pair{2, "second"}, {3, "first"}}) {
        offer("m30101", {{"mapId", "m30101"}, {"specil", spot}});
        tap("btn_into");
        EXPECT_SENT(C_157_Str2Msg, {{"strValue", flight}, {"strValue2", "m30204"}});
        step(1);
    }
}

TEST_F(NpcDialogs, APersonalMapAsksForItsPrice) {
    net().setPlayerValue(Const::net_level, 600);
    // One short of the 200 in the question, with no bound ones to make up for it: the client asks
    // all the same, and a yes still sends the request.
    net().mGold = 199;
    net().mBindGold = 0;
    offer("m84301");
    tap("btn_into");
    EXPECT_EQ(promptText(), "是否花费<font color='#ff0000'>200钻石</font>进入专属地图？");
    confirm();
    EXPECT_SENT(C_160_IdMsg, {{"strValue", "m84301"}});
}

TEST_F(NpcDialogs, ALongListHintsAtMoreAndAMissingArtefactIsNamed) {
    Value conditions = GameConfigManager::getMapPublic("m30101");
    conditions.set("conditionMagicList", List{checkFaBaoType});
    conditions.set("conditionMagicPars", List{1});
    offer("m30101,m30102,m30103,m30104,m30301,m30302", "m30101");
    EXPECT_TRUE(textOf("txt_obstacle").starts_with("昆仑荒原一层(激活法宝"));
    EXPECT_FALSE(in(1, "btn_into").visible());
    // The first row holds the map wished for, yet it gets no mark, as its condition is not met.
    EXPECT_FALSE(in(1, "img_line").visible());
    EXPECT_TRUE(shown("img_bottom"));
    shown("list_map").as<ListView>().jumpToPercent(100);
    step();
    EXPECT_FALSE(shown("img_bottom"));
}

TEST_F(NpcDialogs, TheVipConditionTurnsGreenAndDeathEndsTheTalk) {
    // The limit itself is enough: 4999 of 5000 is still red, 5000 is green. The window is opened
    // anew for each sum, because the death at the end of each round closes it.
    for (auto [today, figures] : {std::pair{4999, "#FF0000'>(4999/5000)"}, {5000, "#00FF00'>(5000/5000)"}}) {
        net().setPlayerValue(attr_todayrecharge_rmb, today);
        Node dialog = open("Panel_npcfun_vip", {{"par2", "N5010101"}}).widget;
        EXPECT_TRUE(dialog.get<RichText>("txt_condition").markup().find(figures) != std::string::npos);
        net().dispatchEvent(EVENT_SELF_DEAD);
        EXPECT_FALSE(isOpen("Panel_npcfun_vip"));
        step(1);
    }
}

TEST_F(NpcDialogs, OfTwoFinishedTasksTheMainOneIsHandedInLast) {
    constexpr char kMain[] = "T10101310", kSide[] = "T11001103";
    // The main task is added first, so its coming last is not owed to the order of adding. It gets
    // its turn only after the server has reported the side task finished.
    for (const char* id : {kMain, kSide}) TaskControl::addTaskById(id, TASK_STATE_COMPLETE);
    TaskControl::checkNpcTask("N3020401");
    tap("btn_go");
    EXPECT_SENT(C_707_IdMsg, {{"strValue", kSide}});
    push(S_707_FinishTaskResp, {{"id", kSide}});
    TaskControl::checkNpcTask("N3020401");
    tap("btn_go");
    EXPECT_SENT(C_702_IdMsg, {{"strValue", kMain}});
}

TEST_F(NpcDialogs, ATaskIsHandedInOnceByATapOrByWaitingButNotByLeavingTheGame) {
    TaskControl::addTaskById("T10101001", TASK_STATE_COMPLETE);
    TaskControl::checkNpcTask("N3020301");
    tap("btn_go");
    step(11);
    EXPECT_SENT(C_702_IdMsg, {{"strValue", "T10101001"}});
    // The line above has taken the first message, so this one looks for a second, which the
    // waiting time could have sent after the tap.
    EXPECT_NOT_SENT(C_702_IdMsg);

    TaskControl::checkNpcTask("N3020301");
    // Nothing was tapped this time: the dialog hands the task in by itself between the 9th and the
    // 11th second.
    step(9);
    EXPECT_NOT_SENT(C_702_IdMsg);
    step(2);
    EXPECT_SENT(C_702_IdMsg, {{"strValue", "T10101001"}});

    TaskControl::checkNpcTask("N3020301");
    step(1);
    LayerManager::closeAll(true);
    EXPECT_NOT_SENT(C_702_IdMsg);
}
