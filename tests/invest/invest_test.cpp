#include "app/const/Const.h"
#include "app/manager/ActiveManager.h"
#include "client_test.h"

using namespace Const;
using namespace ActiveManager;

using InvestTest = ClientTest;

TEST_F(InvestTest, TheVeteranClaimsTheFirstRechargeAndInvests) {
    enterAsVeteran();
    open("Panel_firstrecharge");
    step(1);
    tap("btn_get");
    step();
    EXPECT_FALSE(activeIsOpen(Activity_First));
    EXPECT_TRUE(shown("img_get"));
    LayerManager::closeAll();

    const struct { const char *panel, *plan, *firstDay; } plans[] = {
        {"Panel_7ritouzi", Activity_Tzjh, "T1"}, {"Panel_supertouzi", Activity_Cjtz, "ST1"}, {"Panel_touzijieli", Activity_Tzjl, "JL1"}};
    for (const auto& [panel, plan, firstDay] : plans) {
        open(panel);
        step(1);
        tap("btn_invest");
        step();
        EXPECT_FALSE(shown("btn_invest")) << panel;
        const double diamonds = net().getDiamond();
        tap("btn_get", 1);
        step();
        EXPECT_EQ(getSubActiveStatus(plan, firstDay), Active_HasGet) << panel;
        EXPECT_GT(net().getDiamond(), diamonds) << panel;
        LayerManager::closeAll();
        step(1);
    }
}

TEST_F(InvestTest, OnlyAnAnswerThatSaysSoEndsThePlan) {
    enterGame({{"touziStatus", 1}});
    push(S_1690_TouZiPanelResp, {{"touziStatus", 1}, {"list", List{Record{{"strValue", "T1"}, {"intValue", 1}},
                                                                   Record{{"strValue", "T2"}, {"intValue", 1}}}}});
    open("Panel_7ritouzi");
    step(1);
    tap("btn_get", 1);
    EXPECT_SENT(C_1691_IdMsg, {{"strValue", "T1"}});
    reply(0);
    EXPECT_TRUE(activeIsOpen(Activity_Tzjh));
    tap("btn_get", 1);
    EXPECT_SENT(C_1691_IdMsg, {{"strValue", "T2"}});
    reply(0, {{"strValue", "T2"}, {"intValue", 2}, {"intValue2", 0}});
    EXPECT_FALSE(activeIsOpen(Activity_Tzjh));
    EXPECT_TRUE(shown("img_get", 2));
}

TEST_F(InvestTest, TheRelayOpensOnTheDayThatWaitsAndMarksOnlyThatOne) {
    enterGame();
    open("Panel_firstrecharge_fljl");
    step(1);
    EXPECT_SENT(C_1670_IdMsg, {{"strValue", Activity_First2}});
    reply(0, {{"list", List{Record{{"id", "hdsc15_1"}, {"status", 2}}, Record{{"id", "hdsc15_2"}, {"status", 1}},
                            Record{{"id", "hdsc15_3"}, {"status", 0}}}}});
    tap("btn_get");
    EXPECT_SENT(C_1671_Str2Msg, {{"strValue", Activity_First2}, {"strValue2", "hdsc15_2"}});
    tap("第三天");
    reply(0);
    EXPECT_EQ(textOf("btn_get"), "明日可领");
    EXPECT_EQ(getSubActiveStatus(Activity_First2, "hdsc15_2"), Active_HasGet);
    EXPECT_TRUE(activeIsOpen(Activity_First2));
}
