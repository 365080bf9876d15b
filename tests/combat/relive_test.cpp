// The ways back to life after the own death.
#include "app/control/MainRole.h"
#include "client_test.h"
#include "native/world/ghosts.h"

TEST_F(ClientTest, TheDeadWaitBeforeTheyRiseWhereTheyFell) {
    enterGame({{"localReliveItemCount", 3}});
    push(S_4001_InitEyePlayer,
         {{"chrList",
           List{Record{{"id", "p9"}, {"name", "yy_s2.<b>刀客"}, {"currentX", 41}, {"currentY", 47}, {"curHp", 9}, {"maxHp", 9}}}}});
    push(S_354_IdMsg, {{"strValue", net().mId}});
    step(0.5);
    LayerManager::close("Panel_relive");
    step(1);
    open("Panel_relive", "p9");
    EXPECT_NE(textOf("txt_death").find("杀死了您"), std::string::npos);
    EXPECT_EQ(textOf("txt_death").find("<b>"), std::string::npos) << "names are no markup";
    EXPECT_EQ(textOf("btn_yuandi"), "原地复活(3)");
    EXPECT_EQ(textOf("text_count"), "0/3");
    tap("btn_yuandi");
    EXPECT_NOT_SENT(C_395_Int2IdMsg);
    step(3);
    tap("txt_autobuy");
    tap("btn_yuandi");
    EXPECT_SENT(C_395_Int2IdMsg, {{"intValue", 0}, {"intValue2", 1}});
    reply(5);
    EXPECT_TRUE(LayerManager::isPanelOpened("Panel_relive")) << "refused";
    tap("btn_yuandi");
    takeSent(C_395_Int2IdMsg);
    tap("btn_yuandi");
    EXPECT_NOT_SENT(C_395_Int2IdMsg);
    reply(0, {{"x", -1}, {"y", 3}, {"count", 2}});
    EXPECT_FALSE(MainRole::isDead());
    EXPECT_EQ(MainRole::getAttr(Const::net_x), 40);
    EXPECT_EQ(MainRole::getAttr(Const::net_relive_count), 2);
    EXPECT_FALSE(LayerManager::isPanelOpened("Panel_relive"));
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
