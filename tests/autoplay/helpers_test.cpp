// Drugs, escapes, warnings, wandering and hosting.
#include "app/UserConfig.h"
#include "app/control/AIManager.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/shop.h"
#include "world/in_world.h"

using namespace Const;

namespace {

// Each test starts with full life and without automatic fighting, and switches that on itself
// where it is needed.
class AutoPlay : public InWorld {
protected:
    void SetUp() override {
        standIn({"Panel_hangup_lock"});
        enter({{"hp", 1000}, {"curHp", 1000}});
        MainRole::stopAutoFight();
    }
    // The realId equals the item id, so used() can name the drug by the id that was sent.
    void own(const char* itemId, int slot) {
        push(S_308_ItemChangeResp,
             {{"addList", List{Record{{"id", itemId}, {"realId", itemId}, {"count", 9}, {"currentIndexX", 1}, {"currentIndexY", slot}}}}});
    }
    // Setting the value is not enough: the helpers hear of the loss through the event, which is
    // dispatched here by hand.
    void hurtTo(int percent) {
        net().setPlayerValue(net_hp, MainRole::getAttr(net_maxhp).num() * percent / 100);
        net().dispatchEvent(EVENT_NOTIFY_SELF_INJURY);
    }
    // Takes one request of use and gives its item; empty when none was sent.
    std::string used() { return takeSent(C_303_Int2Str2Msg)["strValue"].str(); }
};

}  // namespace

TEST_F(AutoPlay, DrinksBelowTheChosenShareTheFirstDrugThatIsReady) {
    own("I2100002", 0);
    own("I2100003", 1);
    hurtTo(60);
    step(1.1);
    EXPECT_EQ(used(), "");
    // The limit of 60 itself does not count as below, 59 does. The drug in the first slot is
    // taken, and only after a step, not at the moment of the injury.
    hurtTo(59);
    step(1.1);
    EXPECT_EQ(used(), "I2100002");
    // Life is still at 59 percent, so only the switched-off setting can keep the second drug
    // unused.
    UserConfig::setConf("IsAutoDrugHp", 0);
    step(3);
    EXPECT_EQ(used(), "");
}

TEST_F(AutoPlay, BuysOnceAndAgainAfterAnAnswerOrAWhileWithoutOne) {
    net().mMoney = 0;                              // nothing is sent, so nothing is answered
    hurtTo(30);
    step(1.1);
    net().mMoney = 1000;
    step(5);
    EXPECT_NOT_SENT(C_327_IntStrMsg);
    // Money alone does not bring the purchase forward: nothing is sent in the first 5 seconds, one
    // request in the next 7. After its answer the following one needs only 1.1 seconds.
    step(7);
    EXPECT_SENT(C_327_IntStrMsg, {{"intValue", 5}, {"strValue", "II2100001"}});
    EXPECT_NOT_SENT(C_327_IntStrMsg);
    reply(0);
    step(1.1);
    EXPECT_TRUE(takeSent(C_327_IntStrMsg));
}

TEST_F(AutoPlay, EscapesOnlyWhileFightingByItselfAndNotTwiceAtOnce) {
    own("I2205001", 0);
    UserConfig::setConf("IsAutoFlyHp", 1);
    // At 29 percent but not yet fighting, and then fighting but at exactly 30: neither may use the
    // scroll. The one check below covers both.
    hurtTo(29);
    MainRole::startAutoFight();
    hurtTo(30);
    EXPECT_EQ(used(), "");
    hurtTo(29);
    EXPECT_EQ(used(), "I2205001");
    EXPECT_TRUE(isOpen("Panel_recover_tips"));
    // Without this the item's cool-down could be what prevents the second escape, and the test
    // would prove nothing.
    net().itemCdGroups.clear();
    MainRole::startAutoFight();
    hurtTo(29);
    EXPECT_EQ(used(), "");
}

TEST_F(AutoPlay, WarnsOfLittleLifeOutsideSafeAreas) {
    // 20 percent still warns and 21 does not. Zero gives no warning, nor does 10 percent where
    // fighting is not allowed.
    for (auto [percent, canPk, warns] : {std::tuple{21, true, false}, {0, true, false}, {20, true, true}, {10, false, false}}) {
        net().dispatchEvent(EVENT_MAP_AREA_CHANGE, {{"canpk", canPk}});
        hurtTo(percent);
        EXPECT_EQ(isOpen("Panel_danger"), warns) << percent;
    }
}

TEST_F(AutoPlay, VisitsTheMapsPointsNearestFirstAndStopsForAnEnemy) {
    MainRole::updateAttr();
    // The fourth call returns to the first point, so the round starts over. That is why the walk
    // below heads for x = 34, the second point.
    for (Tile point : {Tile{18, 18}, {34, 24}, {26, 36}, {18, 18}}) EXPECT_EQ(AIManager::getNextHangupPos(), point);
    MainRole::startAutoFight();
    AIManager::doRandomWalk();
    EXPECT_EQ(MainRole::_autoMoveX, 34);
    step(0.3);
    seeMonster("m", "Mo3020401");
    EXPECT_EQ(MainRole::_aimGhostID, "m");
    EXPECT_EQ(MainRole::_autoMoveX, -1);
}

TEST_F(AutoPlay, HostingBeginsOnItsMapWithThePlayersSettings) {
    AIManager::startHangUp("m30203");
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "m30203"}, {"strValue2", "m30204"}});
    UserConfig::setConf("IsRecycle", 3);
    UserConfig::setConf("IsRecycleMonster", 1);
    AIManager::setHangTime(77);
    // The settings go out only after the arrival on the map, and the fight begins only after they
    // were accepted.
    push(S_158_SwitchMapResp, {{"mapId", "m30203"}, {"x", 12}, {"y", 24}});
    step(0.3);
    Value settings = takeSent(C_49_GuajiSetting);
    Record wanted{
        {"useYaoshui", 60},    {"useChuansong", 0},      {"goHome", 1}, {"tunshiLv", 10000}, {"gold", 50},
        {"recoveryEquip", 15}, {"recoveryXiongShou", 3},
    };
    // Compares only the wanted fields; the skills just have to be there.
    for (const auto& [field, value] : wanted.fields()) EXPECT_EQ(settings[field], value) << field.text();
    EXPECT_NE(settings["skills"].str(), "");
    reply(0);
    EXPECT_TRUE(MainRole::_autoFight);
    EXPECT_TRUE(isOpen("Panel_hangup_lock"));
}
