/*
 * Follows a treasure map from the bag to its spot and on to the gift box that it yields, and then
 * checks the box by itself. The journeys run against the practice game, while the tests of the box
 * act as the server: openBox() lists the boxes, opens the last and answers with twelve rewards,
 * after which the tests push turns or tap slots. Messages count slots from 0 and the window counts
 * them from 1, so slot 3 is sent as 2.
 */
#include "app/manager/config/digging.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/items.h"
#include "app/myutil/commands.h"
#include "app/myutil/items.h"
#include "app/ui/widgets/Com_listView.h"
#include "client_test.h"
#include "edited_tables.h"
#include "engine/rects.h"

class DiggingTest : public ClientTest {
protected:
    static Com_item slot(int place) { return MyUtil::getItemIcon(shown("list_reward", place).get("node_item")); }

    // The last of so many boxes. Its rewards are feathers, 1 to 12 of them, of which the first ones are turned.
    void openBox(int boxes, int turned = 0, double seconds = 100) {
        // The boxes get the ids 0 and up, so the last one, which is opened, has the id boxes - 1.
        for (int id = 0; id < boxes; ++id) net().addGiftBox({{"intValue", 4}, {"intValue2", id}});
        List rewards;
        // The last field is the slot in which a reward lies, or -1 while it is not turned. With
        // turned = 3, the counts 1 to 3 lie in slots 0 to 2.
        for (int i = 0; i < 12; ++i) rewards.push({{"strValue", "I2300001"}, {"intValue", i + 1}, {"intValue2", i < turned ? i : -1}});
        net().sendOpenGiftBox(boxes - 1, 4);
        // Our own request is taken here, so that the reply goes to it and no later check finds it.
        takeSent(C_1503_IntIdMsg);
        // The time is the moment at which the box ends, in milliseconds. Negative seconds give a
        // box that is already over.
        reply(0, {{"time", std::floor(net().getServerTime() + seconds * 1000)}, {"list", rewards}});
        step(1);
    }

    static Value turned(int index) { return {{"index", index}, {"list", List{Record{{"strValue", "I2300001"}}}}}; }
};

TEST_F(DiggingTest, AMapLeadsToItsSpotAndToAGiftBoxThatCanWait) {
    enterAsVeteran();
    open("Panel_bag");
    step(1);
    // The row in the bag counts from 0 and the list from 1.
    tap("list_item", net().getItemById({}, "I3002001")["currentIndexY"].i() + 1);
    step(1);
    press("使用");
    EXPECT_EQ(textOf("txt_mapscript"), "中州城(46,46)");
    tap("btn_go");
    Player::until("the spot", [] { return bool(shown("btn_wabao")); });
    tap("btn_wabao");
    step(2);
    tap("btn_wabao");
    EXPECT_FALSE(isOpen("Panel_giftbox")) << "the ring still runs";
    step(4);
    EXPECT_EQ(net().getItemCountById({}, "I3002001"), 2);

    press("img_reward", 5);
    // The prize is kept to show that the box comes back as it was left, with the same item in the
    // same slot.
    const Value prize = slot(5).getItemID();
    EXPECT_TRUE(prize);
    tap("btn_close");
    confirm();
    step(1);
    EXPECT_EQ(textOf("txt_desc"), "中州城(40,46)");
    press("giftBox");
    press("btn_gift");
    EXPECT_EQ(slot(5).getItemID(), prize);
    // With a single box waiting, the button opens it directly and not the list.
    EXPECT_FALSE(isOpen("Panel_giftlist"));
}

TEST_F(DiggingTest, TheWayToTheSpotEndsOnItAlsoAfterAWalkToAnNpc) {
    enterAsVeteran();
    MainRole::startAutoMoveToMap({.mapId = "m10101", .x = 40, .y = 40, .flag = Const::move_to_npc});
    // An _autoMoveX of -1 marks a walk that has ended. The first walk must be over, so that only
    // what it leaves behind, such as its flag, could make the second one stop short of the spot.
    Player::until("the end of the walk", [] { return MainRole::_autoMoveX == -1; });
    open("Panel_wabao_index", {{"item", GameConfigManager::getItemInfo("I3002001")}});
    step(1);
    tap("btn_go");
    Player::until("the end of the way", [] { return MainRole::_autoMoveX == -1; });
    step(1);
    EXPECT_TRUE(shown("btn_wabao"));
}

TEST_F(DiggingTest, WhoHasSetOutMeanwhileStaysInTheCaveThatHisMapOpens) {
    enterAsVeteran();
    show("Panel_wabao_index", {{"item", GameConfigManager::getItemInfo("I3004001")}});
    tap("btn_go");
    Player::until("the spot", [] { return bool(shown("btn_wabao")); });
    tap("btn_wabao");
    // This starts a walk to an NPC while the digging still runs. Entering the cave has to end that
    // walk, and the two seconds below give it time to lead him out again if it does not.
    MyUtil::clickTaskAction(List{"npc", "N1010105"});
    Player::until("the cave", [] { return net().mCurMapId == "m80101"; });
    step(2);
    EXPECT_EQ(net().mCurMapId, "m80101");
}

TEST_F(DiggingTest, TravelWaitsForTheSpotAndTheSmallWindowHidesInCaves) {
    enterGame();
    open("Panel_wabao_index", {{"item", GameConfigManager::getItemInfo("I3001001")}});
    step(1);
    tap("btn_go");
    EXPECT_FALSE(isOpen("Panel_wabao_opera"));
    // The spot is known once the server has answered, so the small window must not be there
    // before.
    EXPECT_SENT(C_1501_IntIdMsg, {{"intValue", 3001}});
    reply(0, {{"strValue", "m10101"}, {"intValue", 44}, {"intValue2", 46}});
    press("btn_go");
    // The map is changed by hand and announced by the event, which is what the window listens to.
    for (auto [map, shows] : {std::pair{"m80105", false}, {"m10101", true}}) {
        net().mCurMapId = map;
        net().dispatchEvent(EVENT_MAP_ENTER);
        EXPECT_EQ(LayerManager::getPanelByName("Panel_wabao_opera")->widget.visible(), shows);
    }
    LayerManager::open("Panel_attr", {{"fight", 1234}});
    const Rect gains = LayerManager::getPanelByName("Panel_attr")->widget.worldBox();
    EXPECT_FALSE(overlap(gains, LayerManager::getPanelByName("Panel_wabao_opera")->widget.worldBox()));
    net().dispatchEvent(EVENT_WABAO_RESULT, {{"type", 0}});
    step(1);
    EXPECT_FALSE(isOpen("Panel_wabao_opera")) << "no map is left";
}

TEST_F(DiggingTest, TheOpenBoxFollowsItsNewId) {
    enterGame();
    openBox(2);
    // The server takes box 0 off the list, and the open box moves from id 1 to id 0. Both the turn
    // and the giving up must then name 0.
    push(S_1508_IntIdMsg, {{"intValue", 0}});
    tap("img_reward", 3);
    EXPECT_SENT(C_1507_Int2IdMsg, {{"intValue", 0}, {"intValue2", 2}});
    tap("btn_close");
    // Declining gives the box up, which is told to the server; confirming, as in the first test,
    // keeps it for later.
    cancel();
    EXPECT_SENT(C_1508_IntIdMsg, {{"intValue", 0}});
}

TEST_F(DiggingTest, QuickTurnsShowTheirOwnCountsAndClosingHandsThemOut) {
    enterGame();
    openBox(1, 8);
    // Eight rewards are turned, so the counts 9 to 12 remain. Index 12 lies outside the slots 0 to
    // 11 and must not use up a count. Index 9 then gets 9 and index 8 gets 10, seen in slots 10
    // and 9.
    push(S_1507_CloakEquipJLResp, turned(12));
    push(S_1507_CloakEquipJLResp, turned(9));
    push(S_1507_CloakEquipJLResp, turned(8));
    step(1);
    EXPECT_EQ(slot(10).param().count, 9);
    EXPECT_EQ(slot(9).param().count, 10);

    // The last two turns still wait to be shown when the window is closed. Closing has to hand
    // them out at once, and with them the box is used up.
    push(S_1507_CloakEquipJLResp, turned(10));
    push(S_1507_CloakEquipJLResp, turned(11));
    EXPECT_FALSE(net().waittingList.empty());
    tap("btn_close");
    EXPECT_TRUE(net().waittingList.empty());
    EXPECT_TRUE(net().getGiftList().empty()) << "all twelve are turned";
}

TEST_F(DiggingTest, ATurnThatCostsOffersWhatIsMissingAndAtLeastOne) {
    const EditedTables edited(GameConfigManager::cangBaoTuCostModel);
    enterGame();
    GameConfigManager::cangBaoTuCostModel.load();  // without the index that an earlier test has made
    // The fourth turn costs 3 of the item. With three rewards turned, the next turn is that one.
    GameConfigManager::getAllCangBaoTyCostCfg().push({{"type", 4}, {"count", 4}, {"itemId", "I2203001"}, {"cum", 3}});
    openBox(1, 3);
    listen(EVENT_QUICK_BUY);
    EXPECT_EQ(textOf("txt_costvalue"), "探宝令0/3");
    shown("img_reward").click();
    EXPECT_NOT_SENT(C_1507_Int2IdMsg);
    // None are held, so 3 - 0 = 3 are offered and no turn is requested.
    EXPECT_EQ(events.back()["count"], 3);
    const Record enough{{"id", "I2203001"}, {"realId", "r"}, {"count", 5}, {"currentIndexX", 1}, {"currentIndexY", 0}};
    push(S_314_InitItemsControlerResp, {{"type", 1}, {"addList", List{enough}}});
    shown("txt_costvalue").click();
    // With 5 held nothing is missing, 3 - 5 being below zero, and a tap on the cost still offers
    // 1.
    EXPECT_EQ(events.back()["count"], 1);
}

TEST_F(DiggingTest, ABoxWhoseTimeIsOverLeavesTheList) {
    enterGame();
    // The first box is over when it arrives; the second runs out while its window is open, within
    // the time stepped below.
    for (double seconds : {-1, 3}) {
        openBox(1, 0, seconds);
        step(4);
        EXPECT_FALSE(isOpen("Panel_giftbox"));
        EXPECT_TRUE(net().getGiftList().empty());
    }
}
