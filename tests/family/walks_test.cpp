// The side bars' "go" buttons. A travel without a flag of its own keeps the last one's, and one to an NPC stops two tiles short.
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "client_test.h"

TEST_F(ClientTest, TheGuildsBarsLeadAllTheWayAlsoAfterAWalkToAnNpc) {
    struct Walk { const char* bar; int x, y; };
    auto arrive = [] { Player::until("the end of the walk", [] { return MainRole::_autoMoveX == -1; }); };
    enterAsVeteran();
    server.run(R"([["go", "m80201"]])");
    step(1);
    for (Walk walk : {Walk{"Panel_family_play_boss_cebianlan", 43, 48}, Walk{"Panel_family_play_qifu_cebianlan", 26, 22}}) {
        MainRole::startAutoMoveToMap({.mapId = "m80201", .x = 30, .y = 30, .flag = Const::move_to_npc});
        arrive();
        open(walk.bar).widget.get("btn_goto").click();
        arrive();
        step(1);
        EXPECT_EQ(MainRole::getAttr(Const::net_x), walk.x) << walk.bar;
        EXPECT_EQ(MainRole::getAttr(Const::net_y), walk.y) << walk.bar;
        LayerManager::close(walk.bar);
    }
}
