/*
 * Drives net() mostly by incoming messages about bosses, gift boxes, bounties, the treasure hunt,
 * tasks and single values. push() hands over a message, and the test reads the lists and fields it
 * changed, the events it raised and the panels it opened. Messages with a nonzero result are mixed
 * in to show that they leave the state alone, and repeated ones to show what happens the second
 * time.
 */
#include "app/const/Const.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "net/net_test.h"

namespace {

class Plays : public NetTest {
protected:
    Plays() {
        net().mId = "me";
        net().mainGhost = CCNetGhost::create();
    }
    ~Plays() override {
        for (GameConfigManager::Table* rows :
             {&GameConfigManager::gameTJBoss, &GameConfigManager::gameTasks, &GameConfigManager::GameComposite})
            rows->drop();
        PlatformManager::device() = {};
    }
    static std::string ids(const Value& list, Key field) {
        std::string all;
        for (const Value& entry : list.items()) all += entry[field].str() + " ";
        return all;
    }
    // What a panel was last opened with, as JSON; it is closed then. "" when it is closed.
    static std::string shown(const char* panel) {
        Panel* open = LayerManager::getPanelByName(panel);
        std::string args = open ? toJson(open->var["args"]) : "";
        LayerManager::close(panel);
        View::frame(false);
        return args;
    }
};

}  // namespace

TEST_F(Plays, FollowedBossesAreToldWhenTheyAreUp) {
    TestScreen screen{"Panel_boss_focus", "Panel_focus_fuli"};
    // A row without checkFouce sends its boss to fuliFocusInfo; n1, which has it, and ?, which has
    // no row, go to focusInfo.
    GameConfigManager::gameTJBoss.setRows(
        {{"w1", Record{{"groupId", 4}}}, {"w2", Record{{"groupId", 5}}}, {"n1", Record{{"groupId", 6}, {"checkFouce", 1}}}});
    listen(EVENT_FOUCE_ON);
    auto boss = [](const char* id, int state) { return Record{{"strValue", id}, {"intValue", state}}; };
    push(S_1060_GuanzhuResp, {{"list", List{boss("n1", 2), boss("w1", 2), boss("?", 1), boss("w2", 1)}}});
    EXPECT_EQ(ids(net().focusInfo, "id") + "/ " + ids(net().fuliFocusInfo, "groupId"), "n1 ? / 4 5 ");
    push(S_1005_IntStrMsg, boss("?", 2));
    EXPECT_EQ(shown("Panel_boss_focus"), "");
    push(S_1005_IntStrMsg, boss("n1", 1));
    // An earlier push took ? from 1 to 2, so of the two bosses in focusInfo only n1 is alive,
    // while totalItem still counts both.
    EXPECT_EQ(shown("Panel_boss_focus"), R"({"aliveList":[{"id":"n1","state":1}],"totalItem":2})");
    push(S_1005_IntStrMsg, boss("w1", 1));
    EXPECT_EQ(shown("Panel_focus_fuli"), R"({"groupId":4})");
    net()._connected_kuafu = true;
    net().refreshOneFocusInfo(boss("w1", 1));
    net().refreshOneFocusInfo(boss("n1", 1));
    EXPECT_EQ(shown("Panel_focus_fuli") + shown("Panel_boss_focus"), "") << "never on a cross server";
    net()._connected_kuafu = false;

    net().delFocusInfoById("w1");
    net().delFocusInfoById("?");
    net().delFocusInfoById("nobody");
    EXPECT_EQ(events.size(), 3u);
    // Group 4 went with w1. Group 5 still has w2, which sits in the other list, so
    // getFocusInfoById finds nothing.
    EXPECT_FALSE(net().checkIsFouceGroup(4));
    EXPECT_TRUE(net().checkIsFouceGroup(5));
    EXPECT_FALSE(net().getFocusInfoById("w2"));
}

TEST_F(Plays, ALevelChangeReachesTheChannelOnce) {
    listen(EVENT_LEVEL_CHANGE);
    constexpr int kHasPill = 200;
    // The key comes from getDanByLevel, so it fits whatever row level 200 maps to. Of item1 the
    // wanted number is the 40 of the second entry, not the 3 of I1.
    GameConfigManager::GameComposite.setRows({{GameConfigManager::getDanByLevel(kHasPill).str(), Record{{"item1", "I1,3;I3500000,40"}}}});
    net().mLevel = kHasPill;
    net().setComposeDanNeedNum();
    EXPECT_EQ(net().mLevelDanNum, 40);
    net().mLevel = 10;
    // The new level comes first: 10 after 10 raises no event, 11 after 10 is a rise, 10 after 11 a
    // loss.
    net().changeLevel(10, 10);
    net().changeLevel(11, 10);
    net().changeLevel(10, 11);
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[0]["is_sub"], false);
    EXPECT_EQ(events[1]["is_sub"], true);
    EXPECT_EQ(net().roleLevelUpTime, net().getServerTime());
}

TEST_F(Plays, GiftBoxesAreNumberedByTheirPlace) {
    TestScreen screen{"Panel_giftbox"};
    std::string balls;
    net().addEventListener(EVENT_CEIL_NOTIFY, [&](const Value& e) { balls += e["param"]["bType"] == Const::CEIL_ADD ? "+" : "-"; });
    net().initGiftList({{"cangbaoGift", List{{{"intValue", 4}}, {{"intValue", 5}}}}});
    // Two boxes fill places 0 and 1, so the next is 2: a message for place 9 is passed over, one
    // for place 2 asks the server for that box.
    push(S_1502_Int2IdMsg, {{"intValue", 3}, {"intValue2", 9}});
    EXPECT_TRUE(sent.empty());
    push(S_1502_Int2IdMsg, {{"intValue", 6}, {"intValue2", 2}});
    EXPECT_SENT(C_1503_IntIdMsg, ({{"intValue", 2}}));
    reply(0, {{"count", 1}});
    EXPECT_TRUE(LayerManager::isPanelOpened("Panel_giftbox"));
    // Place 1 held type 5. Type 6 then moves down from 2 to 1, because boxId is the place in the
    // list and not a lasting id.
    push(S_1508_IntIdMsg, {{"intValue", 1}});
    EXPECT_EQ(ids(net().getGiftList(), "boxType") + ids(net().getGiftList(), "boxId"), "4 6 0 1 ");
    // There is no place 7. The removals at 0 take type 4 and then type 6, which has moved up by
    // then.
    push(S_1508_IntIdMsg, {{"intValue", 7}});
    push(S_1508_IntIdMsg, {{"intValue", 0}});
    push(S_1508_IntIdMsg, {{"intValue", 0}});
    EXPECT_EQ(balls, "+-");
}

TEST_F(Plays, BountiesAndTheRedPacketBoss) {
    for (Key event : {Key(EVENT_BOSS_XUANSHNAG), Key(EVENT_REDPOINT_STATE), Key(EVENT_HONGBAO_BOSS)}) listen(event);
    push(S_1126_JnbossInfo, {{"bossList", List{{{"intValue", 1}}}}});
    push(S_1126_JnbossInfo, {}, 3);
    EXPECT_FALSE(net().mXuanShangEnd);
    // Success without a body ends the bounties but keeps the last list; the failed answer before
    // it did not end them and raised no event.
    push(S_1126_JnbossInfo);
    EXPECT_TRUE(net().mXuanShangEnd);
    EXPECT_EQ(net().xuanshangInfo["bossList"].size(), 1u);
    // Only the part before the comma is kept.
    push(S_3035_IdMsg, {{"strValue", "M7,3"}});
    push(S_3035_IdMsg, {{"strValue", "M8"}}, 2);
    EXPECT_EQ(net().mHongBaoBoss, "M7");
    EXPECT_EQ(eventNames(), "EVENT_BOSS_XUANSHNAG EVENT_BOSS_XUANSHNAG EVENT_HONGBAO_BOSS");
    push(S_1128_Int2IdMsg);
    EXPECT_EQ(std::exchange(events, {}).size(), 2u);
    push(S_1128_Int2IdMsg);
    EXPECT_EQ(events.size(), 1u);
}

TEST_F(Plays, ANewRoundOfTheTreasureHuntAsksForItsDraws) {
    push(S_1684_XunbaoListResp, {{"lunCount", 2}, {"list", List{{{"strValue", "7"}}, {{"strValue", "8"}}}}});
    EXPECT_EQ(net().xunbaoIdsList.size(), 2u);
    // The old draws belong to the round before, so they are dropped and 1684 is asked for anew.
    // Type 3 and round 4 make the 34 below.
    push(S_1737_Int2IdMsg, {{"intValue", 3}, {"intValue2", 4}});
    EXPECT_TRUE(net().xunbaoIdsList.empty());
    EXPECT_TRUE(takeSent(1684));
    EXPECT_EQ(net().xunBaoType * 10 + net().xunBaoRound, 34);
    push(S_1710_LotteryExchangeResp, {{"list", List{{{"strValue", "Ann"}}}}});
    EXPECT_EQ(net().xunbaoExchangeList.size(), 1u);
}

TEST_F(Plays, TasksEndAndBeginByMessages) {
    GameConfigManager::gameTasks.setRows({{"e", Record{{"type", Const::TASK_ESCORT}}},
                                          {"j", Record{{"type", Const::TASK_JUNGONG}}},
                                          {"m", Record{{"type", Const::TASK_MAINLINE}}}});
    net()._initTask({{"finishTaskList", List{"a"}}, {"accepttasklist", List{{{"id", "j"}, {"status", 1}}}}, {"xianshitime", 500}});
    for (const char* id : {"e", "m"}) push(S_709_SysteAcceptTaskResp, {{"id", id}, {"status", 1}});
    push(S_727_IntStrMsg);
    push(S_727_IntStrMsg);
    push(S_1726_JunGongPanelResp);
    // j, e and m were open. 727 and 1726 name no task; they end the escort and the TASK_JUNGONG
    // one, and a second 727 takes nothing more, so m is left.
    EXPECT_EQ(net().mTasks.size(), 1u);
    push(S_702_FinishTaskResp, {{"id", "m"}});
    EXPECT_EQ(net().mFinishTasks.size(), 2u);
    EXPECT_FALSE(TaskControl::getTaskById("m"));
    push(S_3344_NULL, {}, 5);
    EXPECT_EQ(net().mIsReceiveInitReward, 0);
    push(S_3344_NULL);
    EXPECT_EQ(net().mIsReceiveInitReward, 1);
}

TEST_F(Plays, SingleValuesFollowTheirMessages) {
    for (Key event : {Key(EVENT_ATTR_SHAIZI), Key(EVENT_ACHIEVE_CHANGE), Key(EVENT_KUAFULIANSAI_TIME), Key(EVENT_JUEXING_ACTIVE),
                      Key(EVENT_RECYCLE_EQUIP)})
        listen(event);
    net().setServerTime(1000);
    for (int kind : {1, 2, 3, 3}) push(S_3286_IntIdMsg, {{"intValue", kind}});
    // Kind 3 came twice and makes the 2; of kinds 1 and 2 just one counts for mFeiJianBuyCount,
    // which makes the 1.
    EXPECT_EQ(net().mFeiJianBuyCount * 10 + net().mYishouBuyCount, 12);
    net().mShaizi = 3;
    push(S_43_IntIdMsg, {{"intValue", 5}});
    EXPECT_EQ(events[0]["oldValue"].i() * 10 + events[0]["newValue"].i(), 35);
    push(S_1284_IdMsg, {{"strValue", "a1"}});
    push(S_2256_IdMsg, {{"strValue", "500"}});
    // The message gives the time left, 500, which is added to the server time of 1000.
    EXPECT_EQ(net().mKfLsJieDuanTime, 1500);
    push(S_3340_NULL);
    push(S_2023_IntStr2Msg, {{"strValue", "r"}, {"intValue", 4}, {"strValue2", "Ann"}});
    push(S_2023_IntStr2Msg, {{"strValue", "r"}, {"intValue", 5}, {"strValue2", "Bob"}});
    EXPECT_EQ(net().recycleInfo["r"]["count"], 5);
    EXPECT_EQ(eventNames(),
              "EVENT_ATTR_SHAIZI EVENT_ACHIEVE_CHANGE EVENT_KUAFULIANSAI_TIME EVENT_JUEXING_ACTIVE EVENT_RECYCLE_EQUIP EVENT_RECYCLE_EQUIP");
}
