// The healer, and the hint that leads to it.
#include "app/const/Const.h"
#include "app/manager/prompts/PromptManager.h"
#include "client_test.h"

// Drives the healing window and its low-life hint by feeding in replies and pushed messages by
// hand, then checks what was sent and which windows remain. The button sends nothing until the
// wait told by the first reply is over.
TEST_F(ClientTest, TheHealerWaitsOutItsCooldown) {
    enterGame();
    open("Panel_recover_hp");
    ASSERT_TRUE(takeSent(C_41_NULL));
    reply(0, {{"strValue", "2500"}});
    EXPECT_EQ(textOf("txt_cd"), "03秒");
    tap("btn_recover");
    EXPECT_NOT_SENT(C_40_NULL);
    step(3.2);
    tap("btn_recover");
    ASSERT_TRUE(takeSent(C_40_NULL));
    // Code 5 leaves the window open, while 0 closes it.
    reply(5);
    EXPECT_TRUE(isOpen("Panel_recover_hp"));
    reply(0, {{"strValue", "60000"}});
    EXPECT_FALSE(isOpen("Panel_recover_hp"));
}

TEST_F(ClientTest, TheLowLifeHintCanBeSilencedAndEndsWithDeath) {
    enterGame();
    open("Panel_recover_tips");
    tap("check_se");
    EXPECT_TRUE(PromptManager::checkNoPromptByType(Const::RECOVER_HP_TIP));
    push(S_354_IdMsg, {{"strValue", net().mId}});
    EXPECT_FALSE(isOpen("Panel_recover_tips"));
}
