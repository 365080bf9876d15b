// Dots and hints that must come and go with what they stand for.
#include "app/manager/guide/GuideManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/commands.h"
#include "client_test.h"

// These pages only show: nothing that can be done there would put their dot and hint out.
TEST_F(ClientTest, TheMasteriesAndTheCurseWeaponStopCallingOnceTheyAreSeen) {
    server.veteran()["pre2"].set("zyzjstauts", 0);
    enterAsVeteran();
    // Gives the very items that the row for the present cursed level asks for, so that the second
    // dot has a reason to light.
    server.run(R"([["let", "row", "${GameZuZhouHuanWu[lv=pre2.cursedLevel]}"], ["give", "${zip(row.itemId, row.itemCount)}"]])");
    step(1);
    // The hint and its dot have separate keys, which happen to be equal in the first pair but not
    // in the second.
    const struct { std::string hint, dot; } cases[] = {{"zhiye_zhuanjing", "zhiye_zhuanjing"}, {"zuzhou_huanwu", "pet_ZuZhouHuanWu"}};
    for (const auto& [hint, dot] : cases) {
        SCOPED_TRACE(hint);
        const Value command = GuideManager::getStrongList()[hint]["cmd"];
        // Shows that the hint is listed at the start; the command is also needed for all that
        // follows.
        ASSERT_TRUE(command);
        // Opening the window at its first tab must not put the dot out. That is left to the hint's
        // own command further down, which leads to the page itself.
        open(command[2].str(), {{"tab", 1}});
        step(1);
        EXPECT_TRUE(RedNodeManager::checkIsShowRed(dot));
        LayerManager::close(command[2].str());
        step(1);

        MyUtil::clickTaskAction(command);
        step(1);
        EXPECT_FALSE(RedNodeManager::checkIsShowRed(dot));
        EXPECT_FALSE(GuideManager::getStrongList()[hint]);
        LayerManager::close(command[2].str());
        step(1);
    }
}

TEST_F(ClientTest, TheDotsOfAwakeningAndOfTheTitlesFollowTheirMaterials) {
    enterAsVeteran();
    tap("btn_qiehuan");
    for (auto [item, dot] : {std::pair{"I8010001", "mainJX"}, {"I2902001", "mainSZ"}}) {
        // Takes away every item whose currentIndexX is 1, going over a slice because the taking
        // changes the list. In the second round this also removes the 999 given in the first.
        server.run(R"x([["for", "item in slice(items, 1, size(items))",
                         [["if", "item.currentIndexX == 1", [["take", "${item.realId}", "${item.count}"]]]]]])x");
        step(1);
        EXPECT_FALSE(RedNodeManager::checkIsShowRed(dot)) << dot;
        server.run(R"([["give", ["%s", 999]]])", {item});
        step();
        // Nothing but the gift lies between the two checks, so the dot must have followed from the
        // material.
        EXPECT_TRUE(RedNodeManager::checkIsShowRed(dot)) << dot;
    }
}
