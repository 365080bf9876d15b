// The game hall's gifts.
#include "app/manager/opening/FunManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "client_test.h"
#include "practice/ways.h"

// Opens the gift windows of the game hall, some by their buttons after a login with the hall's
// platform id, others directly by panel name. Where a test writes the server's answers itself, it
// checks that each one is booked to the gift that was asked about, even if another has been chosen
// since.
class GameHall : public ClientTest {
protected:
    void enterThroughTheHall() {
        startClient();
        // Set after the start and before the login. Without it, as in OtherEditionsHaveNone,
        // so_2161 stays closed.
        PlatformManager::device().platformId = "kzgame";
        enterAsVeteran();
        step(1);
    }
};

TEST_F(GameHall, ALateAnswerDoesNotStampTheOtherGiftOfTheSamePage) {
    enterGame();
    open("Panel_kzdthd_base", {{"tab", 4}});
    EXPECT_SENT(C_1907_IntIdMsg, {{"intValue", 1}});
    reply(0, {{"status", 1}});
    tap("btn_get");
    tap("list_type", 2);
    // The claim still names gift 1 although gift 2 is on show by now, so its success must not
    // bring up img_get.
    EXPECT_SENT(C_1908_Int2IdMsg, {{"intValue", 1}});
    reply(0);
    EXPECT_FALSE(shown("img_get"));
    EXPECT_SENT(C_1907_IntIdMsg, {{"intValue", 2}});
    tap("list_type", 1);                           // it has missed the answer, and asks again
    EXPECT_SENT(C_1907_IntIdMsg, {{"intValue", 1}});
    reply(0, {{"status", 2}});
    EXPECT_TRUE(shown("img_get"));
}

TEST_F(GameHall, ALevelGiftIsAskedForOnlyFromItsLevelOn) {
    enterGame({{"lv", 149}});
    open("Panel_kzvqhd_base", {{"tab", 3}});
    step(1);
    tap("btn_get", 1);
    EXPECT_NOT_SENT(C_1906_Int2IdMsg);
    // The same tap sends nothing at 149 and asks at 150, so the limit itself is included.
    net().mLevel = 150;
    tap("btn_get", 1);
    EXPECT_SENT(C_1906_Int2IdMsg, {{"intValue", 3}, {"intValue2", 150}});
}

TEST_F(GameHall, ThePrivilegesLeadToTheDailyGiftsWhoseExtrasAreClaimed) {
    enterThroughTheHall();
    Player::tapTopButton("会员特权");
    press("btn_go", 3);
    press("btn_get", 8);
    EXPECT_EQ(server.state()["hall"]["membership"]["1_8"], 2);
    EXPECT_TRUE(shown("img_get"));
}

TEST_F(GameHall, StatusesThatComeUnaskedAreThoseOfThePageOnShow) {
    enterGame();
    open("Panel_kzdthd_base");
    EXPECT_SENT(C_1907_IntIdMsg, {{"intValue", 1}});
    tap("list_type", 2);
    reply(0, {{"status", 2}});
    EXPECT_FALSE(shown("img_get")) << "that was the answer about the first gift";
    EXPECT_SENT(C_1907_IntIdMsg, {{"intValue", 2}});
    reply(0, {{"status", 0}});
    // This message names no gift. It comes after the second gift's own answer, so it counts for
    // that one.
    push(S_1907_ArwadListResp, {{"status", 2}});
    EXPECT_TRUE(shown("img_get"));
}

TEST_F(GameHall, ItsEditionHasButtonsForItsWindows) {
    enterThroughTheHall();
    EXPECT_FALSE(FunManager::isOpenById("so_2163")) << "the page of 超级VIP has no address";
    for (auto [button, window] : {std::pair{"大厅特权", "Panel_kzdthd_base"}, {"会员特权", "Panel_kzvqhd_base"}}) {
        Player::tapTopButton(button);
        EXPECT_TRUE(isOpen(window));
        press("btn_close");
    }
}

TEST_F(GameHall, OtherEditionsHaveNone) {
    enterAsVeteran();
    step(1);
    EXPECT_FALSE(FunManager::isOpenById("so_2161"));
}
