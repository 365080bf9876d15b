// The game hall's gifts.
#include "client_test.h"

using GameHall = ClientTest;

TEST_F(GameHall, ALateAnswerDoesNotStampTheOtherGiftOfTheSamePage) {
    enterGame();
    open("Panel_kzdthd_base", {{"tab", 4}});
    EXPECT_SENT(C_1907_IntIdMsg, {{"intValue", 1}});
    reply(0, {{"status", 1}});
    tap("btn_get");
    tap("list_type", 2);
    EXPECT_SENT(C_1908_Int2IdMsg, {{"intValue", 1}});
    reply(0);
    EXPECT_FALSE(shown("img_get"));
    tap("list_type", 1);
    EXPECT_TRUE(shown("img_get"));
}

TEST_F(GameHall, ALevelGiftIsAskedForOnlyFromItsLevelOn) {
    enterGame({{"lv", 149}});
    open("Panel_kzvqhd_base", {{"tab", 3}});
    step(1);
    tap("btn_get", 1);
    EXPECT_NOT_SENT(C_1906_Int2IdMsg);
    net().mLevel = 150;
    tap("btn_get", 1);
    EXPECT_SENT(C_1906_Int2IdMsg, {{"intValue", 3}, {"intValue2", 150}});
}

TEST_F(GameHall, ThePrivilegesLeadToTheDailyGiftsWhoseExtrasAreClaimed) {
    enterAsVeteran();
    open("Panel_kzvqhd_base");
    step(1);
    tap("btn_go", 3);
    step(1);
    tap("btn_get", 8);
    step(1);
    EXPECT_EQ(server.state()["hall"]["membership"]["1_8"], 2);
    EXPECT_TRUE(shown("img_get"));
}
