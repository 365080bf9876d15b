// The super-value offers, and today's recommendation, which follows them.
#include "app/const/Const.h"
#include "app/game.h"
#include "app/manager/ActiveManager.h"
#include "app/manager/TuijianManager.h"
#include "client_test.h"

using namespace Const;

class Deals : public ClientTest {
protected:
    static void setOpenDay(int day) { net().serverOpenTime += (game::getSvrOpenDay() - day) * 86'400'000.0; }

    void enterOnDay(int day) {
        enterGame({{"lv", 130}});
        setOpenDay(day);
        ActiveManager::showActive(Activity_Czth, true);
        for (int offer = 1; offer <= 6; ++offer) setStatus("czth01_" + std::to_string(offer), Active_NotGet);
    }

    static void setStatus(const Value& offer, int status) { ActiveManager::updateSubActiveStatus(Activity_Czth, offer, status, false); }
};

TEST_F(Deals, AnOfferCostsDiamondsAndTheRecommendationMovesOn) {
    enterAsVeteran();
    step(1);
    EXPECT_EQ(textOf("txt_tuijian"), "宠物麻痹");
    double diamonds = net().getDiamond();
    open("Panel_czth", 1);
    tap("btn_buy");
    step(1);
    EXPECT_EQ(net().getDiamond(), diamonds - 1880);
    EXPECT_FALSE(shown("btn_buy"));
    LayerManager::close("Panel_czth");
    step(1);
    EXPECT_EQ(textOf("txt_tuijian"), "超级攻速");
}

TEST_F(Deals, AfterTheDayChangeTheOfferShownIsTheOneBought) {
    enterOnDay(3);
    open("Panel_czth");
    setStatus(Activity_Czth_MaBi, Active_HasGet);
    net().dispatchEvent(EVENT_DAY_UPDATE);
    EXPECT_EQ(textOf("txt_headline"), "超级攻速");
    tap("btn_buy");
    EXPECT_SENT(C_1671_Str2Msg, {{"strValue", Activity_Czth}, {"strValue2", Activity_Czth_cjgs}});
}

TEST_F(Deals, OnTheFourthDayABoughtCardMakesWayForTheNext) {
    enterOnDay(4);
    open("Panel_czth");
    step(1);
    for (const char* card : {"czth01_sk1_1", "czth01_sk2_1"}) {
        tap("btn_buy", 1);
        EXPECT_SENT(C_1671_Str2Msg, {{"strValue", Activity_Czth}, {"strValue2", card}});
        reply(0);
    }
}

TEST_F(Deals, TheLastPurchaseEndsTheOffersAlsoAfterTheWindowHasClosed) {
    enterOnDay(7);
    for (const char* offer : {"czth01_1", "czth01_2", "czth01_3", "czth01_4"}) setStatus(offer, Active_HasGet);
    open("Panel_czth", Activity_Czth_ddqg);
    tap("btn_buy");
    EXPECT_SENT(C_1671_Str2Msg, {{"strValue", Activity_Czth}, {"strValue2", Activity_Czth_cwsl}});
    LayerManager::close("Panel_czth");
    step(1);
    reply(0);
    EXPECT_TRUE(net().mChongWuShenLi);
    EXPECT_FALSE(ActiveManager::activeIsOpen(Activity_Czth));
}

TEST_F(Deals, OnlyAChangeOfTheRowOnShowMovesTheRecommendation) {
    enterOnDay(9);
    std::vector<int> told;
    EventProxy events;
    events.addEventListener(EVENT_JINRITUIJIAN_STATE, [&](const Value& event) { told.push_back(event["id"].i()); });
    TuijianManager::initData();
    TuijianManager::trrigerBylV();
    setStatus(Activity_Czth_MaBi, Active_HasGet);
    setStatus(Activity_Czth_cjgs, Active_HasGet);
    net().dispatchEvent(EVENT_JINRITUIJIAN_CZTH_CHANGE, {{"id", Activity_Czth_cjgs}});
    net().dispatchEvent(EVENT_VIP_CARD_CHANGE);
    net().dispatchEvent(EVENT_JINRITUIJIAN_CZTH_CHANGE, {{"id", Activity_Czth_MaBi}});
    net().mLevel = 129;
    TuijianManager::forceRefresh();
    events.removeAllEventListeners();
    EXPECT_EQ(told, (std::vector{4, 28}));
}
