// The ways back to life after the own death.
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/table_files.h"
#include "client_test.h"
#include "native/world/ghosts.h"

// Covers the window offered to a dead player and the table entries that decide which map has one.
// The tests of the window bring death by pushing S_354_IdMsg with the player's own id, move the
// clock with step, and watch C_395_Int2IdMsg, whose intValue is 0 for rising on the spot and 2 for
// going home. The last test only reads tables.
TEST_F(ClientTest, TheDeadWaitBeforeTheyRiseWhereTheyFell) {
    enterGame({{"localReliveItemCount", 3}});
    push(S_4001_InitEyePlayer,
         {{"chrList",
           List{Record{{"id", "p9"}, {"name", "yy_s2.<b>刀客"}, {"currentX", 41}, {"currentY", 47}, {"curHp", 9}, {"maxHp", 9}}}}});
    push(S_354_IdMsg, {{"strValue", net().mId}});
    step(0.5);
    shut("Panel_relive");
    open("Panel_relive", "p9");
    EXPECT_NE(textOf("txt_death").find("杀死了您"), std::string::npos);
    EXPECT_EQ(textOf("txt_death").find("<b>"), std::string::npos) << "names are no markup";
    EXPECT_EQ(textOf("btn_yuandi"), "原地复活(3)");
    EXPECT_EQ(textOf("text_count"), "0/3");
    const Record pills{{"id", "I4200009"}, {"realId", "pills"}, {"count", 2}, {"currentIndexX", 1}, {"currentIndexY", 9}};
    push(S_308_ItemChangeResp, {{"addList", List{pills}}});
    EXPECT_EQ(textOf("text_count"), "2/3") << "bought meanwhile";
    tap("btn_yuandi");
    EXPECT_NOT_SENT(C_395_Int2IdMsg);
    // Half a second after death the button was still dead; three more seconds bring it to life.
    step(3);
    tap("txt_autobuy");
    tap("btn_yuandi");
    EXPECT_SENT(C_395_Int2IdMsg, {{"intValue", 0}, {"intValue2", 1}});
    reply(5);
    EXPECT_TRUE(isOpen("Panel_relive")) << "refused";
    // The refusal frees the button again, but the tap after this one falls while an answer is
    // awaited and must send nothing.
    tap("btn_yuandi");
    takeSent(C_395_Int2IdMsg);
    tap("btn_yuandi");
    EXPECT_NOT_SENT(C_395_Int2IdMsg);
    // An x of -1 is not taken as a place: the player still stands at 40 afterwards.
    reply(0, {{"x", -1}, {"y", 3}, {"count", 2}});
    EXPECT_FALSE(MainRole::isDead());
    EXPECT_EQ(MainRole::getAttr(Const::net_x), 40);
    EXPECT_EQ(MainRole::getAttr(Const::net_relive_count), 2);
    EXPECT_FALSE(isOpen("Panel_relive"));
}

TEST_F(ClientTest, WhoDoesNothingRisesAtHome) {
    enterGame();
    push(S_354_IdMsg, {{"strValue", net().mId}});
    step(59);
    EXPECT_NOT_SENT(C_395_Int2IdMsg);
    step(3);
    EXPECT_SENT(C_395_Int2IdMsg, {{"intValue", 2}, {"intValue2", 0}});
    step(5);
    EXPECT_NOT_SENT(C_395_Int2IdMsg);
}

TEST_F(ClientTest, WhoPaysToRiseAtTheLastMomentIsNotTakenHome) {
    enterGame();
    push(S_354_IdMsg, {{"strValue", net().mId}});
    // The payment goes out half a second before the minute ends. While its answer is awaited the
    // trip home is held back, even at 62.5 s; the refusal lets it go within 1.1 s.
    step(59.5);
    tap("btn_yuandi");
    EXPECT_SENT(C_395_Int2IdMsg, {{"intValue", 0}, {"intValue2", 0}});
    step(3);
    EXPECT_NOT_SENT(C_395_Int2IdMsg);
    reply(5);
    step(1.1);
    EXPECT_SENT(C_395_Int2IdMsg, {{"intValue", 2}, {"intValue2", 0}}) << "refused";
}

TEST_F(ClientTest, WhoFallsInTheFrameOfRisingIsOfferedTheWaysAgain) {
    enterGame();
    push(S_354_IdMsg, {{"strValue", net().mId}});
    step();
    // Both messages arrive with no step between them, so the window must not stay away because of
    // the first one.
    push(S_357_ReliveResp, {{"id", net().mId}, {"curHp", 9}, {"maxHp", 9}, {"x", 40}, {"y", 46}});
    push(S_354_IdMsg, {{"strValue", net().mId}});
    step();
    EXPECT_TRUE(MainRole::isDead());
    EXPECT_TRUE(shown("btn_huicheng"));
}

TEST_F(ClientTest, EveryMapOffersOneWindowBackToLife) {
    enterGame();
    const Value withTheirOwn = game::loadExcelCfg("GameLiuDaoMap");
    // Comparing the two as bool for inequality demands exactly one: a map with both entries fails,
    // and so does a map with neither.
    for (const Value& map : GameConfigManager::gameMaps.rows().items())
        EXPECT_NE(bool(GameConfigManager::getMapReliveInfo(map["id"])), bool(withTheirOwn[map["id"]])) << map["id"].str();
}
