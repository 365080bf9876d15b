// Changing the job at the welfare envoy.
#include <cmath>

#include "app/const/GlobalDef.h"
#include "core/format.h"
#include "core/search.h"
#include "cross_test.h"

namespace {

class JobChange : public CrossTest {
protected:
    // The panel asks for its terms when it opens. That request is taken off first, so that the
    // answer belongs to it and later checks see only what the test itself causes.
    void openWith(const Value& terms) {
        open("Panel_job");
        ASSERT_TRUE(takeSent(C_2031_NULL));
        reply(0, terms);
        step();
    }
};

TEST_F(JobChange, TheEnvoyLeadsToTheCardsAndTheJobIsChanged) {
    enterAsVeteran();
    ASSERT_EQ(net().mJob, 0);
    Player::talkTo("N1010127", "Panel_fulidashi");
    press("btn_zhuanzhi");
    EXPECT_EQ(textOf("txt_need_1"), "5000");
    tap("Panel_9");
    press("Panel_9");                              // too soon
    hearFloatingTexts();
    tap("Button");
    EXPECT_EQ(told(), "您已经是该职业");

    // Eight steps on a ring of six cards end two further on, at vocation 2.
    for (int turn = 0; turn < 8; ++turn) {         // once round, and two further
        press("Panel_10");
    }
    const double diamonds = net().getDiamond();
    tap("Button");
    press("确认");
    EXPECT_EQ(server.state()["player"]["vocation"], 2);
    EXPECT_EQ(net().getDiamond(), diamonds - 5000);
    EXPECT_EQ(entriesWith(server.state()["player"]["list"], "id", "120002002").size(), 1u) << "else there is nothing to fight with";
    EXPECT_EQ(server.state()["pre"]["quickBarList"][1]["strValue"], "120002");
    step(1);
    press("重新登录");
    EXPECT_FALSE(MAIN_IS_IN_GAME);
}

TEST_F(JobChange, TheButtonComesWhenTheWaitIsOver) {
    constexpr double kWaitWithoutVip = 48 * 3600000.0;
    enterGame();
    // The last change is dated 48 hours ago less 3 seconds, so 3 seconds of waiting remain and the
    // step of 4 below passes their end. The time is sent as text, in whole milliseconds.
    openWith({{"intValue2", 0}, {"strValue", numberText(std::floor(net().getServerTime() - kWaitWithoutVip + 3000))}});
    EXPECT_FALSE(shown("Button"));
    EXPECT_TRUE(textOf("txt1").starts_with("转职CD时间"));
    step(4);
    EXPECT_TRUE(shown("Button"));
    EXPECT_EQ(textOf("txt_need_1"), "本次转职免费");
}

TEST_F(JobChange, APriceThatIsNotHeldIsNotSent) {
    enterGame();
    // The price is far above what the player holds, so the client has to refuse by itself, with a
    // floating text and without a request.
    openWith({{"intValue", 0}, {"intValue2", 2000000000}});
    hearFloatingTexts();
    tap("Button");
    EXPECT_EQ(told(), "元宝不足");
    EXPECT_NOT_SENT(C_2032_IntIdMsg);
}

}  // namespace
