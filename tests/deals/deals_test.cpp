// The super-value offers, and today's recommendation, which follows them.
#include "app/const/Const.h"
#include "app/manager/TuijianManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/recharge.h"
#include "app/manager/config/vip.h"
#include "app/manager/recharge/VipManager.h"
#include "app/server_days.h"
#include "client_test.h"

using namespace Const;

class Deals : public ClientTest {
protected:
    // The opening time is moved and the clock is left alone. If today is day 5 and day 3 is
    // wanted, the server opens (5 - 3) days later, in milliseconds.
    static void setOpenDay(int day) { net().serverOpenTime += (game::getSvrOpenDay() - day) * 86'400'000.0; }

    void enterOnDay(int day) {
        enterGame({{"lv", 130}});
        setOpenDay(day);
        ActiveManager::showActive(Activity_Czth, true);
        // The offers start as not bought, so a test needs to mark just those that it wants out of
        // the way.
        for (int offer = 1; offer <= 6; ++offer) setStatus("czth01_" + std::to_string(offer), Active_NotGet);
    }

    static void setStatus(const Value& offer, int status) { ActiveManager::updateSubActiveStatus(Activity_Czth, offer, status, false); }
};

TEST_F(Deals, AnOfferCostsDiamondsAndTheRecommendationMovesOn) {
    enterAsVeteran();
    step(1);
    EXPECT_EQ(textOf("txt_tuijian"), "宠物麻痹");
    // Read before the purchase, so that the difference is the price of this one offer, 1880.
    double diamonds = net().getDiamond();
    press("btn_tuijian");
    press("btn_buy");
    EXPECT_EQ(net().getDiamond(), diamonds - 1880);
    EXPECT_FALSE(shown("btn_buy"));
    shut("Panel_czth");
    EXPECT_EQ(textOf("txt_tuijian"), "超级攻速");
}

TEST_F(Deals, AfterTheDayChangeTheOfferShownIsTheOneBought) {
    enterOnDay(3);
    open("Panel_czth");
    // The change of status alone is not what is tested: the day event makes the page choose anew.
    // The purchase must then name the offer in the headline, not the one with which the window was
    // opened.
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
    // Both taps go to the first button of the list. The second one reaches another card because
    // the answer has removed the bought one.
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
    // The window is gone before the answer arrives, so marking the purchase and ending the
    // activity cannot depend on it.
    shut("Panel_czth");
    reply(0);
    EXPECT_TRUE(net().mChongWuShenLi);
    EXPECT_FALSE(ActiveManager::activeIsOpen(Activity_Czth));
}

TEST_F(Deals, OnlyAChangeOfTheRowOnShowMovesTheRecommendation) {
    enterOnDay(9);
    // Each row that is announced is kept in order. Comparing the whole list at the end catches an
    // announcement too many as well as one that is missing.
    std::vector<int> told;
    EventProxy events;
    events.addEventListener(EVENT_JINRITUIJIAN_STATE, [&](const Value& event) { told.push_back(event["id"].i()); });
    TuijianManager::initData();
    TuijianManager::trrigerBylV();
    setStatus(Activity_Czth_MaBi, Active_HasGet);
    setStatus(Activity_Czth_cjgs, Active_HasGet);
    // The second offer is already bought, but its row is not on show, so this event must pass in
    // silence, as must the one for the card. The event for the first offer is the one that moves
    // the recommendation on.
    net().dispatchEvent(EVENT_JINRITUIJIAN_CZTH_CHANGE, {{"id", Activity_Czth_cjgs}});
    net().dispatchEvent(EVENT_VIP_CARD_CHANGE);
    net().dispatchEvent(EVENT_JINRITUIJIAN_CZTH_CHANGE, {{"id", Activity_Czth_MaBi}});
    net().mLevel = 129;
    TuijianManager::forceRefresh();
    events.removeAllEventListeners();
    EXPECT_EQ(told, (std::vector{4, 28}));
}

TEST_F(Deals, TheOlderPageSellsOneOfferAfterAnother) {
    enterOnDay(7);
    open("Panel_czth_old");
    step(1);
    EXPECT_FALSE(shown("btn_buy")) << "no offer is known yet";
    EXPECT_SENT(C_1670_IdMsg, {{"strValue", Activity_Czth}});
    // The list is out of order on purpose: one card already bought, then the second offer, then
    // the first. The page must still sell czth01_1 before czth01_2.
    reply(0, {{"list", List{Record{{"id", "czth01_sk1_1"}, {"status", 2}}, Record{{"id", "czth01_2"}, {"status", 0}},
                            Record{{"id", "czth01_1"}, {"status", 0}}}}});
    for (const char* offer : {"czth01_1", "czth01_2"}) {
        // The activity has to stay open while an offer is left. It closes with the answer to the
        // second purchase, as checked after the loop.
        EXPECT_TRUE(ActiveManager::activeIsOpen(Activity_Czth));
        tap("btn_buy");
        EXPECT_SENT(C_1671_Str2Msg, {{"strValue", Activity_Czth}, {"strValue2", offer}});
        reply(0);
    }
    EXPECT_TRUE(shown("img_get"));
    EXPECT_FALSE(ActiveManager::activeIsOpen(Activity_Czth));
}

TEST_F(Deals, EachRecommendationGivesWayOnceItIsMet) {
    enterOnDay(4);
    ActiveManager::showActive(Activity_Czth, false);
    Value recommended;
    EventProxy events;
    events.addEventListener(EVENT_JINRITUIJIAN_STATE, [&](const Value& event) { recommended = event["id"]; });
    // This pushes the server's word of a purchase, so no window and no request are needed.
    auto buy = [this](int goods, int gift = 0) { push(S_3005_Int2IdMsg, {{"intValue", goods}, {"intValue2", gift}}); };
    // Each entry pairs the row that must be recommended with what meets it. Whether meeting it
    // worked shows in the next turn: once 17 is met, 29 has to come up. The last entry is judged
    // by the 8 after the loop.
    const std::pair<int, std::function<void()>> steps[] = {
        {17, [] { net().setPlayerValue(attr_todayrecharge_rmb, 3000); }},
        {29, [] { net().eyePet = Record{}; }},
        {16, [&] { buy(20102, GameConfigManager::getGameGift(recharge_jrtj)[1]["id"].i()); }},
        {23, [&] { buy(20201, 7102001); }},
        {24, [] { net().mVipCzjjPoint = 1; }},
        {28, [] { net().setPlayerValue(attr_Vip1_EndTime, 1); }},
    };
    VipManager::initVipData();
    TuijianManager::initData();
    for (const auto& [row, meet] : steps) {
        TuijianManager::updateTuijianState();
        EXPECT_EQ(recommended, row);
        meet();
    }
    TuijianManager::updateTuijianState();
    EXPECT_EQ(recommended, 8) << "the pet has no title";

    constexpr int kAfterThePetsTitle = 10;         // among the rows of the day
    // Row 8 stays unmet in this test and would be found again, so the search starts behind it.
    TuijianManager::updateTuijianState(kAfterThePetsTitle);
    EXPECT_EQ(recommended, 26);
    net().continuityMaps.set(1, Active_HasGet);
    net().dispatchEvent(EVENT_JINRITUIJIAN_LJCZ_CHANGE);
    EXPECT_EQ(recommended, 9);
    // For row 9 the client asks the server about the status, and the row stays until the answer
    // says that it is taken.
    EXPECT_SENT(C_1670_IdMsg, {{"strValue", "kf_th009"}});
    reply(0, {{"list", List{Record{{"count", 2}, {"status", Active_HasGet}}}}});
    EXPECT_EQ(recommended, 10);
    // Row 10 needs these three purchases. After them no row is left, and the event carries no id.
    for (int goods : {20001, 20002, 20003}) buy(goods);
    EXPECT_FALSE(recommended);
    events.removeAllEventListeners();
}

TEST_F(Deals, GiftsThePetASkillAndDrawsAreRecommendedUntilThePlayerHasThem) {
    enterOnDay(4);
    Value recommended;
    EventProxy events(scene::root());
    events.addEventListener(EVENT_JINRITUIJIAN_STATE, [&](const Value& event) { recommended = event["id"]; });
    const Value gifts = GameConfigManager::getGameGift(recharge_jrtj), otherGifts = GameConfigManager::getGameGift(recharge_mrlb);
    auto buy = [this](const Value& gift) { push(S_3005_Int2IdMsg, {{"intValue", 20102}, {"intValue2", gift["id"]}}); };
    auto learn = [this] { push(S_363_AddSkillResp, {{"id", "170001001"}, {"type", 0}}); };
    // nearly brings the player just short of the condition and meet fulfils it. A gift of the
    // other group does not count, level 70 is not above 70, and 9 draws are fewer than 10. Where
    // nearly is empty, the player starts without the thing.
    const struct { int type; Value pars; std::function<void()> nearly, meet; } cases[] = {
        {2, List{gifts[1]["id"]}, [&] { buy(otherGifts[1]); }, [&] { buy(gifts[1]); }},
        {4, List{70}, [] { net().getHeroInfo().set("lv", 70); }, [] { net().getHeroInfo().set("lv", 71); }},
        {5, List{170001}, [] {}, learn},
        {9, List{5100002, otherGifts[2]["id"]}, [] {}, [&] { buy(otherGifts[2]); }},
        {10, List{10}, [] { net().lotteryTotal = 9; }, [] { net().lotteryTotal = 10; }},
    };
    VipManager::initVipData();
    for (const auto& each : cases) {
        // The table holds this single row, so no other can take its place once it is met, and the
        // id must then be empty. An endTime of 0 does not keep the row from showing on day 4.
        const Value row = Record{{"id", 15}, {"type", each.type}, {"pars", each.pars}, {"startTime", 1}, {"endTime", 0}};
        GameConfigManager::gameJinRiTuiJian.setRows(Record{{"15", row}});
        // The rows of the day are built from the table, so this has to follow setRows().
        TuijianManager::initData();
        each.nearly();
        TuijianManager::forceRefresh();
        EXPECT_EQ(recommended, 15) << each.type;
        each.meet();
        TuijianManager::forceRefresh();
        EXPECT_FALSE(recommended) << each.type;
    }
    events.removeAllEventListeners();
    // The shipped rows are loaded again for the tests that come later.
    GameConfigManager::gameJinRiTuiJian.load();
}

TEST_F(Deals, AnArrowPointsAtAnOfferWhoseTurnComesDuringPlay) {
    auto hasArrow = [](const char* id) {
        step(0.5);
        return Node(LayerManager::callPanel("Panel_guide", "getArrowById", id)).shown();
    };
    enterOnDay(1);
    // One level below the offer's turn, so the first trigger must not show an arrow, and the same
    // trigger at 130 must.
    net().mLevel = 129;
    TuijianManager::init();
    TuijianManager::initData();
    TuijianManager::trrigerBylV();
    EXPECT_FALSE(hasArrow("mabilvguide"));
    net().mLevel = 130;
    TuijianManager::trrigerBylV();
    EXPECT_TRUE(hasArrow("mabilvguide"));
    // The arrow is taken away by hand. Otherwise the one already there would hide whether the next
    // trigger adds another.
    LayerManager::callPanel("Panel_guide", "removeArrowByGroup", "tuijian");
    TuijianManager::trrigerBylV();
    EXPECT_FALSE(hasArrow("mabilvguide")) << "not at each further level";

    constexpr int kFirstRecharge = 13;             // among the rows of the day; the second one follows
    for (const char* activity : {Activity_First, Activity_First2}) ActiveManager::showActive(activity, true);
    ActiveManager::updateActiveStatus(Activity_First, Active_NotGet, true);
    TuijianManager::updateTuijianState(kFirstRecharge);
    // The first recharge is on show and now taken. The event for it moves the recommendation to
    // the second one, whose arrow is then due.
    ActiveManager::updateActiveStatus(Activity_First, Active_HasGet, true);
    net().dispatchEvent(EVENT_JINRITUIJIAN_RECHARGE_CHANGE, {{"id", Activity_First}});
    EXPECT_TRUE(hasArrow("shouchong2guide"));
}
