// The pet window and its pages.
#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/texts.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/effects.h"
#include "core/clock.h"
#include "engine/input.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"
#include "on_the_map.h"
#include "with_items.h"

namespace {

// Drives the pet window and its pages from the player's side. Tests that enter as a veteran press
// buttons against the practice server and read the state that comes of it. Tests that begin with
// enter or enterWithPet mostly play the server themselves: they tap, take the request that left,
// and answer it with reply or push, so that refusals, late answers and lost lines can be placed
// exactly. Time passes when a test steps it, which is how countdowns, trials and flights are
// brought to their end.
class Pets : public WithItems {
protected:
    // Starts from a whole pet record and lets the given fields overwrite it. With {{"lv", 69}} the
    // pet has level 69 but keeps resId 1 and status 1; with {} it stays the level 1 pet.
    void enterWithPet(const Value& fields) {
        Record pet{{"id", "pet"}, {"lv", 1}, {"resId", 1}, {"status", 1}};
        for (const auto& [field, value] : fields.fields()) pet.set(field, value);
        enter({{"beauty", pet}});
    }
    void openPage(const char* page) { open("Panel_pet_base", page); }
    static std::string page() { return pageIn("Panel_pet_base"); }
    // Looks the pet up afresh at each call, so after a change of map it gives the avatar that
    // stands on the new one.
    static CCNetGhost petOnMap() { return NetCC::getGhostByID(net().hero["id"]); }
    // Writes the record straight into the client's list, without a request or an event, so the
    // tests call it before they open the page.
    static void setBeast(int type, int level, int exp = 0) { net().yishouList.set(type, {{"type", type}, {"level", level}, {"exp", exp}}); }
};

// Against the practice game --------------------------------------------------------------------------------------

TEST_F(Pets, ThePetRisesGoesOutWearsASkinAndFollowsToAnotherMap) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1027");
    // Kept to show that the step was paid for: the star must light and the money must fall.
    const auto money = net().mMoney;
    EXPECT_TRUE(shown("img_star_10").gray());
    press("btn_pet_shengji");
    EXPECT_FALSE(shown("img_star_10").gray());
    EXPECT_LT(net().mMoney, money);
    // A star alone opens no window. The next press completes the rank, and that one is announced
    // and has to be dismissed with btn_ok before the page can be used again.
    EXPECT_FALSE(isOpen("Panel_hero_get"));
    press("btn_pet_shengji");
    step(0.5);
    EXPECT_EQ(wordsOn("img_name"), "4阶 · 玄龟");
    press("btn_ok");
    step(0.5);

    press("btn_fight");
    EXPECT_EQ(wordsOn("btn_fight"), "休息");
    // The cloth on the map is the pet's own look here; after the skin is put on it must be 150010,
    // also on the avatar made anew for the next map.
    EXPECT_EQ(petOnMap().NetAttr(Const::net_cloth), 150004);
    EXPECT_TRUE(hasDot("tab_Panel_pet_huanchong"));
    press("list_type", 3);
    press("btn_level");
    // The activation used up its item and put the skin on at once, without a tap on the box.
    EXPECT_EQ(held("I2903001"), 0);
    EXPECT_TRUE(ticked("check_se"));

    server.run(R"([["go", "m30203"]])");
    step(1);
    EXPECT_EQ(petOnMap().NetAttr(Const::net_cloth), 150010);
    // The pet arrives beside the player, two cells further along x than the map's fhX.
    EXPECT_EQ(petOnMap().NetAttr(Const::net_x).i(), GameConfigManager::getMapInfo("m30203")["fhX"].i() + 2);
}

TEST_F(Pets, TheSpiritPetStaysForItsDays) {
    enterAsVeteran();
    open("Panel_pet_base", {{"tab", "Panel_pet_lingchong"}});
    // Three and a half days in milliseconds, so the page has to round down to 3 whole days.
    server.run(R"([["set", "pets.spiritEnds", "${now + 3.5 * 86400000}"]])");
    press("btn_pet_shengji");
    EXPECT_EQ(textOf("txt_time"), "剩余时间：3天") << "calling it back does not renew it";
    // Sends it out again, so that the end comes while its avatar is on the map and both the record
    // and the avatar have to go.
    press("btn_pet_shengji");
    // Half a second is left, and the two seconds stepped below run past it.
    server.run(R"([["set", "pets.spiritEnds", "${now + 500}"]])");
    step(2);
    EXPECT_FALSE(net().eyePet);
    EXPECT_FALSE(NetCC::getGhostByID("spirit"));
}

TEST_F(Pets, TheSpiritPetIsCalledAndABeastIsActivatedRiddenAndFed) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1027");
    press("list_type", 2);
    // The veteran's spirit pet is already out, so the first press calls it back and the second
    // sends it out again.
    press("btn_pet_shengji");
    EXPECT_FALSE(NetCC::getGhostByID("spirit"));
    EXPECT_EQ(wordsOn("img_bg_shengjie"), "出战");
    press("btn_pet_shengji");
    EXPECT_TRUE(NetCC::getGhostByID("spirit"));
    press("check_player");
    EXPECT_TRUE(ticked("check_player"));

    press("list_type", 4);
    press("item_2");
    EXPECT_EQ(plainText(textOf("txt_active_cost")), "使用道具异兽·狻猊激活");
    press("btn_active");
    EXPECT_TRUE(ticked("check_huanhua"));
    EXPECT_EQ(net().getPlayerValue(Const::net_mount), 409132);
    // Counted after the activation, so that the difference below is what the feeding alone has
    // eaten.
    const int fruit = held("I5290005");
    tap("btn_up_auto");
    step(2);
    EXPECT_EQ(net().getYiShouInfo(2)["level"], 2);
    // Feeding by itself ends with the level: exactly 30 are gone after two seconds, and the button
    // that starts it is on show again.
    EXPECT_EQ(held("I5290005"), fruit - 30);
    EXPECT_TRUE(shown("btn_up_auto"));
    // Pressing the ticked box takes the player off the beast; 0 stands for no beast shown.
    press("check_huanhua");
    EXPECT_EQ(net().getYiShouShowId(), 0);
}

TEST_F(Pets, TheKunDevoursAndBreaksThroughAndTheElementPetGrows) {
    enterAsVeteran();
    server.run(R"([["give", "I5600084,8"]])");
    Player::tapFunctionButton("so_1027");
    press("list_type", 6);
    press("btn_active");
    // Nothing from the bag is chosen yet, so this press must leave the kun at level 0.
    press("btn_up");
    EXPECT_EQ(server.state()["pets"]["kun"]["lv"], 0);
    for (int position : {1, 2, 3, 4}) press("list_bag", position);
    // A preview only: 0 experience so far, 139000 from the four chosen items, 10000 needed for the
    // next level. Nothing is spent until btn_up is pressed.
    EXPECT_EQ(textOf("txt_lb"), "0+139000/10000");
    EXPECT_TRUE(MyUtil::hasBinEffect(shown("star_10")));
    press("btn_up");
    EXPECT_EQ(held("I5600082"), 0);
    // What was devoured is worth far more than one level, yet growth halts at the end of the rank.
    // The same button then carries a dot and its next press breaks through to the second rank.
    EXPECT_EQ(textOf("txt_lb"), "需要突破");
    EXPECT_TRUE(hasDot("btn_up"));
    press("btn_up");
    EXPECT_EQ(textOf("txt_lv"), "二\n阶");

    press("list_type", 5);
    press("btn_open");
    EXPECT_TRUE(hasDot("btn_up_1"));
    press("btn_up_1");
    EXPECT_EQ(textOf("txt_num_1"), "1/100");
    EXPECT_EQ(textOf("txt_next_desc_1"), "下一级提升2%");
    press("btn_skill");
    press("btn_skill");
    EXPECT_EQ(textIn(shown("btn_skill"), "txt"), "2/5");
}

TEST_F(Pets, TheKunsDevouringGrowsAsItsPageTells) {
    constexpr int kDevouring = 150001;
    enterAsVeteran();
    // Sets the kun on the server's side and has the server tell the client of it, so that both
    // agree on level 32 before anything is compared.
    server.run(R"([["set", "pets.kun", {"lv": 32, "exp": 0}], ["do", "tell of kun"], ["give", "I5600081,9"]])");
    step(1);
    // Reads the skill id that the table names for the kun's present level. It is worked out at
    // each call, so it follows the level, while the copy in before does not.
    const auto told = [] { return GameConfigManager::getGameKunCfg(net().getPlayerValue(Const::attr_pet_kun_lv))["skillid"].i64(); };
    EXPECT_EQ(net().getSkill(kDevouring)["id"].i64(), told());
    const auto before = told();
    // The number is that of C_3069_ItemSell, the request that btn_up of the kun's page sends; here
    // it goes out without the page.
    net().sendPbMsg(3069);
    step(1);
    // The level reached must name a higher skill id, or the comparison that follows would hold
    // even if the skill had not changed.
    EXPECT_GT(told(), before);
    EXPECT_EQ(net().getSkill(kDevouring)["id"].i64(), told());
}

TEST_F(Pets, TheEndOfTheTrialLeadsToTheEvolution) {
    // The day is set before entering, because the free trial is offered from the second day on.
    server.run(R"([["day", 2]])");
    enterAsVeteran();
    server.run(R"([["do", "gmpet", ["70"]]])");
    step(2);
    press("btn_ok");
    Player::tapFunctionButton("so_1027");
    press("btn_pet_shengji");
    press("btn_fight");
    // A time above 0 means that the trial runs. The window is closed next, so its end has to be
    // told outside the pet page.
    EXPECT_GT(net().hero["experienceAOETime"].num(), 0);
    press("btn_close");

    // Moves the clock over the whole trial at once; the second stepped after it lets the client
    // notice.
    Clock::step(300);
    step(1);
    EXPECT_EQ(promptText(), "宠物体验时间已结束");
    confirm();
    step(0.5);
    // Confirming the prompt leads back to the page, where the same btn_fight now sells the
    // evolution instead of giving the trial.
    EXPECT_EQ(wordsOn("btn_fight"), "终极进化");
    press("btn_fight");
    EXPECT_EQ(net().hero["lv"], 71);
}

TEST_F(Pets, WhatThePetLacksLeadsToItsOffer) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1027");
    press("btn_mabi");
    step(0.5);
    ASSERT_TRUE(isOpen("Panel_czth"));
    EXPECT_TRUE(shown("btn_buy"));
}

// The window -----------------------------------------------------------------------------------------------------

TEST_F(Pets, TabSevenIsTheCurseWeaponWhereverItStands) {
    enterWithPet({});                              // without the element chapter: six tabs
    // Tab 7 is asked for by number although only six tabs stand in the list, so the number cannot
    // be a position in it.
    open("Panel_pet_base", {{"tab", 7}, {"use_id", "I5600071"}});
    EXPECT_EQ(page(), "Panel_zuzhou_huanwu");
    open("Panel_pet_base", 2);
    EXPECT_EQ(page(), "Panel_zuzhou_huanwu") << "only a record changes the tab of the open window";
    // There is no tab 9, and the window falls back to the battle pet's page.
    open("Panel_pet_base", {{"tab", 9}});
    EXPECT_EQ(page(), "Panel_pet");

    // Has to hold first, or the check after the tap would pass without the tap having cleared
    // anything.
    ASSERT_TRUE(RedNodeManager::isForceShowRed("so_367"));
    tap("list_type", 5);
    EXPECT_FALSE(RedNodeManager::isForceShowRed("so_367"));
}

TEST_F(Pets, WithoutAPetItsPageClosesAndTheWindowStays) {
    enter();
    // Empties the pet after entering, so the page opens with nothing to show and has to close
    // itself.
    net().hero = {};
    open("Panel_pet_base");
    EXPECT_EQ(told(), "未获取宠物");
    EXPECT_FALSE(isOpen("Panel_pet"));
    EXPECT_TRUE(isOpen("Panel_pet_base"));
}

// The battle pet -------------------------------------------------------------------------------------------------

TEST_F(Pets, ThePriceTurnsGreenOnceThePurseHoldsIt) {
    enterWithPet({});
    setValues({{Const::attr_money, 0}});
    openPage("Panel_pet");
    EXPECT_EQ(shown("txt_cost").color(), metTint(false));
    // The money arrives while the page is open, so the colour must change without opening it
    // again.
    setValues({{Const::attr_money, 1000000}});
    EXPECT_EQ(shown("txt_cost").color(), metTint(true));
}

TEST_F(Pets, ASecondTapDoesNotBuyTheEvolutionUnseen) {
    enterWithPet({{"lv", 69}, {"mabi", 1}});
    openPage("Panel_pet");
    EXPECT_EQ(textOf("txt_now_value_5"), "50%+50%");
    // The refusal comes first: it must free the button, or the second round could send nothing. In
    // each round the second tap falls while the request is under way and must not send another.
    for (int result : {-1, 0}) {
        tap("btn_pet_shengji");
        tap("btn_pet_shengji");
        EXPECT_SENT(C_1176_NULL, {});
        // A success takes the pet to level 70, from which the same request would buy the
        // evolution.
        reply(result, result ? Value() : Value{{"lv", 70}, {"resId", 7}});
        EXPECT_NOT_SENT(C_1176_NULL);
    }
    EXPECT_FALSE(shown("txt_cost"));
    step(kSettles);
    // From level 70 on this button shows the evolution and its price instead of sending the
    // request; only btn_fight, which stands beside that price, buys it.
    tap("btn_pet_shengji");
    EXPECT_NOT_SENT(C_1176_NULL);
    EXPECT_EQ(wordsOn("img_petname"), "鲲鹏元帅");
    EXPECT_EQ(textOf("txt_cost_0"), "10000");

    tap("btn_fight");
    EXPECT_SENT(C_1176_NULL, {});
    reply(0, {{"lv", 71}, {"resId", 8}});
    // The window that announces the new pet lies over the page and is shut before the page is
    // looked at.
    shut("Panel_hero_get");
    EXPECT_TRUE(shown("img_max") && shown("btn_left"));
    EXPECT_FALSE(shown("btn_pet_shengji"));
}

TEST_F(Pets, TheTrialIsOfferedOnTheSecondDayAndCountsDown) {
    server.run(R"([["day", 2]])");
    enterWithPet({{"lv", 70}});
    openPage("Panel_pet");
    EXPECT_TRUE(hasDot("btn_pet_shengji"));
    tap("btn_pet_shengji");
    EXPECT_EQ(wordsOn("btn_fight"), "免费体验");
    EXPECT_TRUE(hasDot("btn_fight"));
    EXPECT_FALSE(shown("cost_lay"));
    tap("btn_fight");
    tap("btn_fight");
    EXPECT_SENT(C_1176_NULL, {});
    // The end is put on a whole second, five ahead of the present one: at 100.4 it is 105000 ms,
    // which leaves 4.6 seconds. The text therefore starts with 00:00:0, and six seconds later it
    // is gone.
    reply(0, {{"lv", 70}, {"resId", 7}, {"experienceAOETime", (std::floor(net().getServerTimeSecond()) + 5) * 1000}});
    EXPECT_NOT_SENT(C_1176_NULL);
    EXPECT_EQ(wordsOn("btn_fight"), "终极进化");

    // Goes back from the evolution to the pet as it is, where the running trial shows as a lit
    // img_qunma with its countdown.
    tap("btn_pet_shengji");
    EXPECT_FALSE(shown("img_qunma").gray());
    EXPECT_TRUE(textOf("txt_time").starts_with("剩余时间\n00:00:0"));
    step(6);
    EXPECT_FALSE(shown("txt_time"));
}

TEST_F(Pets, ADoubleTapOnTheFreeTrialDoesNotPayForTheEvolution) {
    server.run(R"([["day", 2]])");
    enterWithPet({{"lv", 70}});
    open("Panel_pet_base", {{"tab", 1}, {"is_max", true}});
    step(kSettles);
    tap("btn_fight");
    EXPECT_SENT(C_1176_NULL, {});
    reply(0, {{"lv", 70}, {"resId", 7}, {"experienceAOETime", net().getServerTime() + 300'000}});
    // A raw touch on the same spot right after the answer, as in a double tap. The button has just
    // turned from the free trial to the paid evolution, so this touch must be swallowed while the
    // later tap pays.
    Input::tap(shown("btn_fight").worldBox().centre());
    EXPECT_NOT_SENT(C_1176_NULL);
    tap("btn_fight");
    EXPECT_SENT(C_1176_NULL, {});
    // The trial still has 290 seconds to run, yet level 71 decides what the page shows.
    reply(0, {{"lv", 71}, {"resId", 8}, {"experienceAOETime", net().getServerTime() + 290'000}});
    shut("Panel_hero_get");
    EXPECT_TRUE(shown("img_max") && shown("btn_left")) << "the evolution is no longer offered";
}

TEST_F(Pets, TheFreeTrialEndsWithItsLastDayUnderThePlayersEyes) {
    server.run(R"([["day", 3]])");
    enterWithPet({{"lv", 70}});
    open("Panel_pet_base", {{"tab", 1}, {"is_max", true}});
    EXPECT_EQ(wordsOn("btn_fight"), "免费体验");
    const double now = net().getServerTimeSecond();
    // Tells the client a server time one second past midnight. With an hour left until then, that
    // is now + 3600 + 1 seconds, written in milliseconds.
    push(S_29_IdMsg, {{"strValue", numberText((now + AppUtil::getZeroDownTime(now) + 1) * 1000)}});
    EXPECT_EQ(wordsOn("btn_fight"), "终极进化");
    EXPECT_TRUE(shown("cost_lay"));
}

TEST_F(Pets, ATrialWhoseDaysEndBeforeMidnightIsNotPaidFor) {
    server.run(R"([["day", 3]])");
    enterWithPet({{"lv", 70}});
    open("Panel_pet_base", {{"tab", 1}, {"is_max", true}});
    // Makes the server a day older without any message, so the trial's days are over while the
    // open page still offers it for free.
    net().serverOpenTime -= 86'400'000;
    // The first tap finds the offer out of date and only corrects the button. The price has then
    // been seen, and the second tap may pay.
    tap("btn_fight");
    EXPECT_NOT_SENT(C_1176_NULL);
    EXPECT_EQ(wordsOn("btn_fight"), "终极进化");
    tap("btn_fight");
    EXPECT_SENT(C_1176_NULL, {});
}

TEST_F(Pets, ATrialThatWasRefusedIsStillFree) {
    server.run(R"([["day", 2]])");
    enterWithPet({{"lv", 70}});
    open("Panel_pet_base", {{"tab", 1}, {"is_max", true}});
    tap("btn_fight");
    // The window goes before the answer comes, so the refusal must be taken in without the page;
    // otherwise the trial would count as used.
    shut("Panel_pet_base");
    EXPECT_SENT(C_1176_NULL, {});
    reply(-1);
    open("Panel_pet_base", {{"tab", 1}, {"is_max", true}});
    EXPECT_EQ(wordsOn("btn_fight"), "免费体验");
}

TEST_F(Pets, ATrialWhoseAnswerWentWithTheLineIsNotPaidForUnseen) {
    server.run(R"([["day", 2]])");
    enterWithPet({{"lv", 70}});
    open("Panel_pet_base", {{"tab", 1}, {"is_max", true}});
    // The first round is refused and leaves the trial free. The second gets no answer at all, so
    // nobody on this side can tell whether the trial was granted.
    for (int refusal : {-1, 0}) {
        tap("btn_fight");
        EXPECT_SENT(C_1176_NULL, {});
        if (refusal) reply(refusal);
    }
    ++net().connectionsEnded;                      // as disconnect() does
    net().callBackMsg.clear();
    // The trial may have begun already, and the same request would then buy the evolution. So this
    // tap sends nothing and shows the price, and the next one pays knowingly.
    tap("btn_fight");
    EXPECT_NOT_SENT(C_1176_NULL);
    EXPECT_EQ(wordsOn("btn_fight"), "终极进化");
    EXPECT_FALSE(hasDot("btn_fight"));
    EXPECT_TRUE(shown("cost_lay"));
    tap("btn_fight");
    EXPECT_SENT(C_1176_NULL, {});
}

TEST_F(Pets, WhoMayHaveTheLastStarIsAskedBeforeTheNextStepBuysTheEvolution) {
    enterWithPet({{"lv", 69}});
    openPage("Panel_pet");
    // As with the trial, the first request is refused and the second is left without an answer, so
    // the pet may be at 69 or already at 70.
    for (int refusal : {-1, 0}) {
        tap("btn_pet_shengji");
        EXPECT_SENT(C_1176_NULL, {});
        if (refusal) reply(refusal);
    }
    ++net().connectionsEnded;                      // as disconnect() does
    net().callBackMsg.clear();
    // At 69 the request buys the last star, at 70 the evolution. As the level is in doubt, the
    // player is asked first and the request leaves on confirming.
    tap("btn_pet_shengji");
    EXPECT_NOT_SENT(C_1176_NULL);
    confirm();
    EXPECT_SENT(C_1176_NULL, {});
}

TEST_F(Pets, TheFirstDayHasNoEvolution) {
    server.run(R"([["day", 1]])");
    enterWithPet({{"lv", 70}});
    open("Panel_pet_base", {{"tab", 1}, {"is_max", true}});
    tap("btn_fight");
    // The refusal is told from the client's own table of errors, and no request leaves.
    EXPECT_EQ(told(), GameConfigManager::getErrorById("e_heroup1")["value"].str());
    EXPECT_NOT_SENT(C_1176_NULL);
}

TEST_F(Pets, MissingMoneyLeadsToTheTowerOnlyWithItsTask) {
    enterWithPet({});
    net().mMoney = 0;
    openPage("Panel_pet");
    tap("btn_pet_shengji");
    // Without the task the client does not stop a player who has no money: the request goes out
    // and the server refuses it.
    EXPECT_SENT(C_1176_NULL, {});
    reply(-1);

    // With this task accepted the same press sends nothing and offers a way to the tower, which
    // also closes the pet window.
    push(S_709_SysteAcceptTaskResp, {{"id", "T10101310"}, {"status", 1}});
    press("btn_pet_shengji");
    EXPECT_NOT_SENT(C_1176_NULL);
    press("btn_gotonpc");
    EXPECT_FALSE(isOpen("Panel_pet_base"));
    EXPECT_TRUE(isOpen("Panel_tower"));
}

TEST_F(Pets, AUsedItemFliesToItsButton) {
    enterWithPet({{"fashion", List{Record{{"intValue", 1001}, {"intValue2", 1}}}}});
    // The push holds nothing but the used item. Fields that it does not name, such as the skins,
    // must stay as they were.
    push(S_1185_BeautyBuilder, {{"attackSpeedItem", 1}});
    // Catches the item in flight, with the button grey meanwhile. After 1.1 seconds in all the
    // flight must be over and the button lit.
    step(0.3);
    EXPECT_TRUE(shown("btn_speed").gray() && shown("action_node"));
    step(0.8);
    EXPECT_FALSE(shown("btn_speed").gray() || shown("action_node"));
    EXPECT_EQ(net().hero["fashion"].size(), 1) << "a push does not wipe the skins";
}

TEST_F(Pets, ARefusedChangeLeavesItsBoxAsItIsStored) {
    enterWithPet({{"lv", 25}, {"fashion", List{Record{{"intValue", 1001}, {"intValue2", 1}}}}});
    // The spirit pet starts with auto1 at 1 and its box empty, and the third case asks for 0, so
    // there the tick goes with 0.
    net().setEyePet({{"id", "spirit"}, {"status", 1}, {"auto1", 1}, {"time", "90000000"}});
    struct Case { const char *page, *box; int request; Value body; };
    const Case cases[]{
        {"Panel_pet", "check_se", C_1175_IntIdMsg, {{"intValue", 3}}},
        {"Panel_pet_huanchong", "check_se", C_1175_IntIdMsg, {{"intValue", 1001}}},
        {"Panel_pet_lingchong", "check_player", C_1187_Int2IdMsg, {{"intValue", 1}, {"intValue2", 0}}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.page);
        open("Panel_pet_base", {{"tab", c.page}});
        // Refused first, then granted: the box must stay empty after -1 and be ticked after 0, so
        // it follows the answer and not the tap.
        for (int result : {-1, 0}) {
            tap(c.box);
            ASSERT_TRUE(sameBody(takeSent(c.request), c.body));
            // A granted change of skin names the resId that was asked for; the spirit pet's answer
            // is empty.
            reply(result, result == 0 && c.request == C_1175_IntIdMsg ? Value{{"resId", c.body["intValue"]}} : Value());
            EXPECT_EQ(ticked(c.box), result == 0);
        }
    }
}

TEST_F(Pets, APetIsToldToFollowAndASpiritPetToComeOut) {
    enterWithPet({{"attackType", 1}});
    net().setEyePet({{"id", "spirit"}, {"status", 1}, {"time", "90000000"}});
    push(S_1174_BeautyBuilder, {{"attackType", 0}});
    EXPECT_EQ(net().hero["attackType"].i(), 0);
    push(S_1186_IntIdMsg, {{"intValue", 0}});
    EXPECT_EQ(net().eyePet["status"], Const::HERO_ATTACK);
    EXPECT_TRUE(NetCC::getGhostByID("spirit"));
}

TEST_F(Pets, TheFirstPetIsSummonedByABar) {
    enterWithPet({});
    open("Panel_hero_bar");
    // The bar is not full after 2 seconds and is after 3.5. The request leaves then, and the next
    // window opens without waiting for the answer.
    step(2);
    EXPECT_NOT_SENT(C_1173_NULL);
    step(1.5);
    EXPECT_SENT(C_1173_NULL, {});
    EXPECT_TRUE(isOpen("Panel_hero_get"));
    EXPECT_FALSE(isOpen("Panel_hero_bar"));
}

TEST_F(Pets, TheMainTaskGoesOnWhenTheFirstPetWasSeen) {
    enterGame();
    net()._initTask({{"accepttasklist", List{Record{{"id", "T10101001"}, {"status", Const::TASK_STATE_COMPLETE}}}}});
    TaskControl::setStopAutoTaskStatus(true);
    // Only the window for level 1, the first pet, sets the main task going again. Nothing may
    // start while the window is open, and after level 11 nothing starts at all.
    for (int level : {11, 1}) {
        open("Panel_hero_get", {{"lv", level}});
        step(1);
        ASSERT_FALSE(MainRole::_taskTarget);
        LayerManager::close("Panel_hero_get");
        EXPECT_EQ(MainRole::_taskTarget.isList(), level == 1);
        step(0.5);
    }
}

TEST_F(Pets, APetThatIsOutFollowsAndStrikes) {
    enterAsVeteran();
    net().sendPbMsg(C_1173_NULL);
    step(1);
    const Avatar pet = CCGhostManager::getPixesAvatarByID(server.state()["player"]["beauty"]["id"]);
    const int x = MainRole::getAttr(Const::net_x).i(), y = MainRole::getAttr(Const::net_y).i();
    // The player walks eight cells up. The pet has to come at least six of them, so standing still
    // would not pass.
    MainRole::startAutoMoveToMap({.mapId = net().mCurMapId, .x = x, .y = y - 8, .flag = Const::move_to_pos});
    Player::until("the pet beside the player", [&] { return pet.NetAttr(Const::net_y).i() <= y - 6; });

    server.run(R"([["spawn", "Mb8430101"]])");
    step();
    MainRole::startAutoFight();
    // The pet's damage numbers are drawn in a font of their own, which tells them from the
    // player's.
    auto isPets = [](Node number) { return number.fields()["font"] == "uifont/pet.fnt"; };
    Player::until("the pet's blow", [&] { return std::ranges::any_of(onTheMap("damage"), isPets); });
}

TEST_F(Pets, ThePetMakesWayForTheSpiritPet) {
    enterAsVeteran();
    net().sendPbMsg(C_1173_NULL);
    step(1);
    const Avatar pet = CCGhostManager::getPixesAvatarByID(net().hero["id"]);
    const Avatar spirit = CCGhostManager::getPixesFollowerById(net().eyePet["id"]);
    auto place = [](const Avatar& who) { return std::pair{who.NetAttr(Const::net_x).i(), who.NetAttr(Const::net_y).i()}; };
    // Puts the pet on the very cell of the spirit pet. The overlap is asserted, as two avatars
    // that stood apart from the start would prove nothing.
    pet.handleNotifyStop(Const::DIR_DOWN, place(spirit).first, place(spirit).second);
    ASSERT_EQ(place(pet), place(spirit));
    step(2);
    EXPECT_NE(place(pet), place(spirit));
}

// The other pets -------------------------------------------------------------------------------------------------

TEST_F(Pets, AnActivationMarksOnlyItsOwnSkin) {
    enterWithPet({});
    put(1, "I2903001", 3);
    openPage("Panel_pet_huanchong");
    EXPECT_EQ(plainText(textOf("txt_cost")), "消耗：幻宠·灭天虎 1/1");
    tap("btn_level");
    EXPECT_SENT(C_1190_IntIdMsg, {{"intValue", 1001}});
    // Another skin is chosen while the answer for 1001 is on its way. The answer must mark the
    // first entry of the list and leave the second skin's page as it was.
    tap("list_view", 2);
    reply(0, {{"fashion", List{Record{{"intValue", 1001}, {"intValue2", 1}}}}});
    EXPECT_TRUE(shown("btn_level"));
    EXPECT_FALSE(shown("check_se"));
    EXPECT_EQ(textOf("txt_status", 1), "已激活");

    // Entry 21 cannot be chosen yet: the tap gives a message, and the name of the second skin
    // stays.
    tap("list_view", 21);
    EXPECT_EQ(told(), "敬请期待");
    EXPECT_EQ(wordsOn("img_name"), "火凤");
    tap("txt_cost");
    EXPECT_TRUE(isOpen("Panel_pet_tips"));
}

TEST_F(Pets, TheSpiritPetsLastDayCountsDown) {
    enter();
    // The time is what is left, in milliseconds. Under a day the page counts hours, minutes and
    // seconds, and at 0 it turns into the offer.
    net().setEyePet({{"id", "spirit"}, {"status", 1}, {"time", "3000"}});
    openPage("Panel_pet_lingchong");
    EXPECT_TRUE(textOf("txt_time").starts_with("剩余时间：00时00分0"));
    step(4);
    EXPECT_FALSE(shown("Active"));
    EXPECT_EQ(textOf("tips_1"), "购买新服礼包即可获得灵宠");
}

TEST_F(Pets, ASpiritPetRenewedOnItsLastDayStays) {
    enter();
    net().setEyePet({{"id", "spirit"}, {"status", 1}, {"time", "3000"}});
    openPage("Panel_pet_lingchong");
    // 200000000 ms are about 2.3 days, shown as 2. The four seconds stepped below run past the old
    // end, so a countdown left over from it would close the page's active part.
    net().setEyePet({{"id", "spirit"}, {"status", 1}, {"time", "200000000"}});
    net().dispatchEvent(EVENT_EYE_PET_CHANGE);
    step(4);
    EXPECT_TRUE(shown("Active"));
    EXPECT_EQ(textOf("txt_time"), "剩余时间：2天");
}

TEST_F(Pets, AfterTheEighthDayASpiritPetIsOfferedOnWednesdays) {
    constexpr double kDayMs = 86'400'000;
    server.run(R"([["day", 9]])");
    enter();
    net().eyePet = {};
    int offers = 0;
    // Seven days in a row meet each weekday once, whichever day the test starts on, so exactly one
    // offer must come up.
    for (int day = 0; day < 7; ++day) {
        openPage("Panel_pet_lingchong");
        const bool offered = bool(shown("kgfl_txt"));
        EXPECT_EQ(offered, AppUtil::getWeek(net().getServerTimeSecond()) == 3);
        EXPECT_NE(offered, bool(shown("tips")));
        offers += offered;
        if (offered) {
            tap("kgfl_txt");
            EXPECT_TRUE(isOpen("Panel_hd_kgfl"));
            shut("Panel_hd_kgfl");
        }
        shut("Panel_pet_base");
        // Moves the server's clock on by a day; the page is opened again in the next round to
        // judge the new date.
        push(S_29_IdMsg, {{"strValue", numberText(std::floor(net().getServerTimeSecond()) * 1000 + kDayMs)}});
    }
    EXPECT_EQ(offers, 1);
}

TEST_F(Pets, FeedingKeepsOneRequestUnderWayAndEndsWithTheLevel) {
    enter();
    setBeast(1, 1);
    setBeast(2, 0);
    openPage("Panel_pet_yishou");
    tap("btn_up_auto");
    EXPECT_NOT_SENT(C_3321_IntIdMsg) << "without a portion";
    step(0.5);
    LayerManager::closePanelsByLv(3);
    put(1, "I5290005", 100);
    // Five taps, but one request under way at a time. The last tap leaves the automatic feeding
    // on, which is why the answers below call forth further requests.
    for (const char* button : {"btn_up", "btn_up", "btn_up_auto", "btn_stop_auto", "btn_up_auto"}) tap(button);
    // The answers at level 1 are each followed by the next portion; the one that reaches level 2
    // ends the feeding, so no fourth request leaves.
    for (auto [level, exp] : {std::pair{1, 40}, {1, 80}, {2, 0}}) {
        EXPECT_SENT(C_3321_IntIdMsg, {{"intValue", 1}});
        // Keeps the request just taken and puts it back after the check, so that the reply goes to
        // this one.
        const Request request = last;
        EXPECT_NOT_SENT(C_3321_IntIdMsg);
        last = request;
        reply(0, {{"intValue", level}, {"intValue2", exp}});
    }
    EXPECT_NOT_SENT(C_3321_IntIdMsg);

    tap("btn_up_auto");
    EXPECT_SENT(C_3321_IntIdMsg, {{"intValue", 1}});
    // A refusal ends the feeding too, and the next tap must be able to start it anew.
    reply(-1);
    tap("btn_up_auto");
    EXPECT_SENT(C_3321_IntIdMsg, {{"intValue", 1}});
    // Another beast is chosen before the answer is there. Level 12 must go to beast 1, which then
    // shows rank 2, and beast 2 must stay at level 0.
    tap("item_2");
    reply(0, {{"intValue", 12}, {"intValue2", 0}});
    EXPECT_NOT_SENT(C_3321_IntIdMsg);
    EXPECT_EQ(textIn(shown("item_1"), "lab_lv"), "2阶");
    EXPECT_EQ(net().getYiShouInfo(2)["level"], 0);
}

TEST_F(Pets, ADoubleTapOnTheDevouringDoesNotPayForTheBreakthrough) {
    enter();
    put(1, "I5600082");
    setValues({{Const::attr_pet_kun_lv, 9}});
    openPage("Panel_pet_kun");
    step(kSettles);
    tap("list_bag", 1);
    tap("btn_up");
    ASSERT_TRUE(takeSent(C_3069_ItemSell));
    reply(0);
    // At level 10 the same button stands for the breakthrough. The raw touch that follows at once
    // must not reach it, while a later tap does.
    setValues({{Const::attr_pet_kun_lv, 10}});
    Input::tap(shown("btn_up").worldBox().centre());
    EXPECT_NOT_SENT(C_3069_ItemSell);
    tap("btn_up");
    // A breakthrough is the devouring request with an empty list.
    EXPECT_SENT(C_3069_ItemSell, {{"list", List{}}});
}

TEST_F(Pets, ABeastShowsOnlyItsOwnEffectAndAFullBarWhereNothingIsNeeded) {
    enter();
    setBeast(1, 12);
    setBeast(2, 3);
    setBeast(3, 55);
    const Value row = GameConfigManager::getGameYiShouByLevel(2, 3);
    const Value needExp = row["needExp"];
    // The row is shared with the table that the page reads, so this changes the table itself. The
    // old value is put back below.
    row.set("needExp", 0);
    openPage("Panel_pet_yishou");
    EXPECT_TRUE(shown("lay_special"));
    tap("item_2");
    EXPECT_FALSE(shown("lay_special"));
    // With nothing needed there is no share to work out, and the bar has to show full.
    EXPECT_EQ(shown("panel_bar").as<ProgressBar>().percent(), 100);
    row.set("needExp", needExp);
    tap("item_3");
    // A beast at level 55 has nothing left to buy: neither feeding nor activation is offered, only
    // img_ymj.
    EXPECT_TRUE(shown("img_ymj"));
    EXPECT_FALSE(shown("btn_up") || shown("btn_active") || shown("txt_active_cost"));
}

}  // namespace
