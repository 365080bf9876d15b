// The wardrobe window: what it sends and shows, and its roads through the practice game.
#include "app/manager/config/wardrobe.h"
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/CmdManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/own_look.h"
#include "app/ui/widgets/Com_listView.h"
#include "client_test.h"
#include "edited_tables.h"

using namespace Const;

namespace {

class WardrobeTest : public ClientTest {
protected:
    static Value own(int key) { return net().getPlayerValue(key); }
    // Looks the window up anew on each call, so Panel_clothes has to be open.
    static Node part(std::string_view name) { return LayerManager::getPanelByName("Panel_clothes")->widget.get(name); }
    // A drag that ends where it began is a tap. The ASSERT leaves just this helper, so the test
    // itself goes on after a hidden node.
    static void tapNode(Node node) {
        ASSERT_TRUE(node.shown());
        Player::drag(node, node);
    }
    static void chooseTab(int tab) { tapNode(part("img_tab_" + std::to_string(tab))); }
    static Com_listView listOf(std::string_view name) { return Com_listView(part(name).id()); }

    // Gives the ids in the order of the rows, each with a space after it, and "-" for a row
    // without an id. Two such rows at the end read as "- - ".
    static std::string idsOf(std::string_view list) {
        std::string ids;
        for (const Value& row : listOf(list).getData().items()) ids += (row["id"] ? row["id"].str() : "-") + " ";
        return ids;
    }

    // Scrolled into view
    static Node rowOf(std::string_view name, const Value& id) {
        Com_listView list = listOf(name);
        // Rows count from 1, and the first empty one ends the search.
        for (int index = 1; list.getData()[index]; ++index) {
            if (list.getData()[index]["id"] != id) continue;
            // The list is scrolled and given a step, so that the row's node is in place before it
            // is asked for.
            list.jumpToIndex(index);
            step();
            return list.getItemAtIndex(index);
        }
        // Marks the test as failed but does not stop it; the caller goes on with an empty node.
        ADD_FAILURE() << id.str() << " is not listed";
        return {};
    }
    static void choose(std::string_view list, const Value& id) { tapNode(rowOf(list, id).get("txt_name")); }
    static void tick(std::string_view list, const Value& id) { tapNode(rowOf(list, id).get("touch_panel")); }
    // Looking at a tick scrolls the list too, as does every helper that goes through rowOf.
    static bool isTicked(std::string_view list, const Value& id) { return rowOf(list, id).get<CheckBox>("CheckBox_1").selected(); }
    // The end is in milliseconds of server time, and -1 means for ever. No server takes part, so
    // the window has to be opened after this to be sure to list the fashion.
    static void gain(const std::string& id, int level = 0, double end = -1) {
        net().fashionList.set(id, {{"id", id}, {"validTime", end}, {"jlLv", level}});
    }
};

TEST_F(WardrobeTest, AFashionIsTriedOnSavedAndRefined) {
    enterAsVeteran();
    // Kept for two checks: trying a fashion on must not change it, and taking everything off must
    // bring it back.
    const Value before = own(net_cloth);
    press("btn_qiehuan");
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("mainSZ"));
    press("so_2020");
    // There is nothing to save until a fashion is chosen.
    EXPECT_FALSE(part("btn_baocun").visible());
    choose("list_", "fs001");
    ASSERT_TRUE(part("lay_jl").visible()) << "its cost is in the bag";
    tap("btn_jl_close");
    tapNode(part("lay_sex").get("btn_1"));
    EXPECT_FALSE(part("lay_jl").visible()) << "drawing a slot again leaves the pane alone";
    // A choice changes the figure in the window alone; the player's own look follows when it is
    // saved.
    EXPECT_EQ(own(net_cloth), before);
    play("btn_baocun");
    EXPECT_EQ(own(net_cloth), 210102);
    EXPECT_FALSE(part("btn_baocun").visible());

    // Refining fs001 costs one more of the item that gives it, so the count has to fall by exactly
    // one.
    const int held = net().getAllItemCountById({}, "I29001001");
    tap("btn_jinglian");
    play("btn_jl_up");
    EXPECT_EQ(textOf("txt_jl_name"), "泳池派对+1");
    // The new level shows in the pane and in the list's row alike.
    EXPECT_EQ(rowOf("list_", "fs001").get<Text>("txt_jl").text(), "+1");
    EXPECT_EQ(net().getAllItemCountById({}, "I29001001"), held - 1);
    choose("list_", "fs002");
    EXPECT_EQ(textOf("txt_jl_name"), "机械狂舞+7");
    choose("list_", "fs006");
    EXPECT_FALSE(part("lay_jl").visible()) << "it is not owned";

    play("btn_xzyichuandai");
    EXPECT_EQ(own(net_cloth), before);
}

TEST_F(WardrobeTest, OneTitleIsWornAtATime) {
    enterAsVeteran();
    // Using the item gives the title ch0040, which is worn in place of ch0031 below.
    CmdManager::useItem("I2901040");
    step();
    open("Panel_clothes", {{"tab", 5}});
    EXPECT_TRUE(isTicked("list__0", "ch0031"));
    play("btn_jl_up");
    EXPECT_EQ(textOf("txt_jl_name"), "一掷千金+2");
    // Ticking one title clears the tick of the other. Ticking the same one again takes it off and
    // leaves no title.
    tick("list__0", "ch0040");
    step();
    EXPECT_EQ(own(net_title), "ch0040");
    EXPECT_FALSE(isTicked("list__0", "ch0031"));
    tick("list__0", "ch0040");
    step();
    EXPECT_EQ(own(net_title), "");
    EXPECT_FALSE(isTicked("list__0", "ch0040"));

    choose("list__0", "ch0044");
    EXPECT_TRUE(textOf("txt_time_0").starts_with("剩余："));
    EXPECT_EQ(part("item_0").get<Text>("txt_attr_now_3").text(), "1.5%");
    EXPECT_EQ(idsOf("list__0").find("ch0012"), std::string::npos) << "listed only while it is owned";
}

TEST_F(WardrobeTest, AuraShieldAndSwordAreWorn) {
    enterAsVeteran();
    CmdManager::useItem("I29007003");
    step();
    open("Panel_clothes", 6);
    EXPECT_EQ(idsOf("list_pg"), "1 2 3 4 ");
    // The fourth grade is listed, but it cannot be worn yet and so has no box to tick.
    EXPECT_FALSE(rowOf("list_pg", 4).get("touch_panel").visible());
    for (int grade : {2, 3}) {
        tick("list_pg", grade);
        step();
        EXPECT_EQ(getSelfPanGuSuitLv(), grade);
        // Grade 2 is ticked in the first pass and has to lose its tick when grade 3 is worn in the
        // second.
        EXPECT_EQ(isTicked("list_pg", 2), grade == 2);
    }
    chooseTab(7);
    // The same box is ticked twice: the first time puts the shield on, the second takes it off.
    // The expected tick follows from the text, which is empty in the second pass.
    for (const char* worn : {"dk002", ""}) {
        tick("list_htd", "dk002");
        step();
        EXPECT_EQ(own(attr_hutidun_fashion), worn);
        EXPECT_EQ(isTicked("list_htd", "dk002"), *worn != 0);
    }
    chooseTab(8);
    play("CheckBox_1");
    EXPECT_EQ(net().getFeiJianShowId(), 2001);
    // The chosen sword is also drawn in the window, not just stored.
    EXPECT_GT(part("node_feijian").childCount(), 0u);
}

TEST_F(WardrobeTest, ATrialEndsWhenTheFashionIsGainedForEver) {
    enterAsVeteran();
    CmdManager::useItem("I29001123");
    step();
    // The trial has an end in the future, which the item used below replaces with -1.
    EXPECT_GT(net().fashionList["fs018"]["validTime"].num(), net().getServerTime());
    server.run(R"([["give", "I29001023,2"]])");
    // Both copies are used. The first turns the trial into a lasting fashion; the second finds it
    // owned for ever and must not be spent.
    for (int use = 0; use < 2; ++use) {
        step(1);
        CmdManager::useItem("I29001023");
    }
    step();
    EXPECT_EQ(net().fashionList["fs018"]["validTime"], -1);
    EXPECT_EQ(net().getAllItemCountById({}, "I29001023"), 1) << "the second one is kept for refining";
}

TEST_F(WardrobeTest, ATrialEndsWithItsDays) {
    constexpr double kDay = 86400;
    enterAsVeteran();
    CmdManager::useItem("I29001123");
    step(1.1);
    net().sendPbMsg(C_1291_UpFashionResp, {{"usedFashionId", "fs018"}});
    step(1.1);
    // Read while the trial is worn, for the comparison after it has ended.
    const double power = MainRole::getAttr(Const::attr_Fight).num();
    for (const bool isOver : {false, true}) {
        // Just the wall clock jumps, while the running clock keeps its value. The jumps add up:
        // the first pass stands two days after the start, with the trial still there, and the
        // second at three, when it is over.
        Clock::setManual(Clock::now(), Clock::wallSeconds() + (isOver ? 1 : 2) * kDay);
        step(2.1);
        EXPECT_EQ(net().fashionList.has("fs018"), !isOver);
        // The look comes off together with the trial, so nothing that is no longer owned stays on.
        EXPECT_EQ(net().mainGhost.NetAttr(Const::net_fashion_cloth) == "fs018", !isOver);
    }
    net().sendPbMsg(C_1002_NULL);                  // the server counts anew with the next request
    step(1);
    EXPECT_LT(MainRole::getAttr(Const::attr_Fight).num(), power);
}

TEST_F(WardrobeTest, ATitleAndAnItemEndWithTheirTime) {
    constexpr double kHour = 3600, kDay = 24 * kHour;
    constexpr Key kOfAWeek = "ch0042", kForEver = "ch0060";
    constexpr char kPackOfADay[] = "I4302005";
    enterAsVeteran();
    server.run(R"([["do", "gain title", "ch0042"], ["do", "gain title", "ch0060"], ["give", "I4302005"]])");
    step(1);
    const double start = Clock::wallSeconds();
    // Looks one hour before and one hour after each end, at one day and at seven. Each time counts
    // from the start, so the passes do not add up.
    for (const double passed : {kDay - kHour, kDay + kHour, 7 * kDay - kHour, 7 * kDay + kHour}) {
        Clock::setManual(Clock::now(), start + passed);
        step(6);
        // The title lasts the whole week, ch0060 has no end, and the pack in the bag is gone after
        // its first day.
        EXPECT_EQ(net().titleList.has(kOfAWeek), passed < 7 * kDay);
        EXPECT_TRUE(net().titleList.has(kForEver));
        EXPECT_EQ(net().getAllItemCountById({}, kPackOfADay), passed < kDay ? 1 : 0);
    }
}

TEST_F(WardrobeTest, ARefusedChangePutsItsTickBack) {
    enterAsVeteran();
    server.run(R"([["do", "buff", {"id": "${player.id}", "buff": "caidan04"}]])");
    step();
    serve(false);
    sent.clear();
    open("Panel_clothes", 8);
    // Each box goes with the request that its tap sends. The casts make both pairs the same type,
    // which the list in the loop needs.
    for (auto [box, request] : {std::pair{"CheckBox_1", int(C_3302_Int2IdMsg)}, {"btn_xzyichuandai", int(C_1292_IntIdMsg)}}) {
        // The box is kept, so the same one is compared before the tap and after the refusal.
        CheckBox tick = shown(box).as<CheckBox>();
        const bool before = tick.selected();
        tap(box);
        ASSERT_TRUE(takeSent(request));
        reply(-1);
        // A tap flips the box at once, before any answer, so a refusal has to flip it back.
        EXPECT_EQ(tick.selected(), before) << box;
    }
}

TEST_F(WardrobeTest, FashionsShowAgainAndAllAreTakenOff) {
    enterAsVeteran();
    open("Panel_clothes");
    push(S_1291_FashionResp, {{"usedFashionId", "fs001"}});
    // The number and the tick are opposites: 1 clears the box and 0 sets it.
    push(S_1292_IntIdMsg, {{"intValue", 1}});
    EXPECT_FALSE(ticked("btn_xzyichuandai"));
    push(S_1292_IntIdMsg, {{"intValue", 0}});
    EXPECT_TRUE(ticked("btn_xzyichuandai"));
    // A field that is absent leaves the fashion as it is, while an empty text, as sent below,
    // takes it off.
    push(S_1291_FashionResp);
    EXPECT_EQ(own(net_fashion_cloth), "fs001") << "it tells nothing";
    push(S_1291_FashionResp, {{"usedFashionId", ""}});
    EXPECT_EQ(own(net_fashion_cloth), "");
}

TEST_F(WardrobeTest, ASuitTakesThePlaceOfAllElse) {
    enterGame({{"usedFashionId", "fs001"}, {"usedFashionType", 1}, {"usedWeaponId", "ws001"}});
    open("Panel_clothes");
    // A suit covers the whole figure, so choosing it removes the weapon from the preview and its
    // slot from the window.
    choose("list_", "fs020");
    EXPECT_FALSE(part("img_2").visible());
    EXPECT_FALSE(part("node_self").has("__WeaponSprite__"));
    chooseTab(2);
    // A weapon is chosen while the suit is on. The request that follows still has an empty
    // usedEquipId, so the suit wins.
    choose("list_", "ws003");
    tap("btn_baocun");
    Record wanted{{"usedFashionId", "fs020"}, {"usedJiaoyinId", ""}, {"usedEquipId", ""}, {"index", 1}, {"usedCloak", ""}, {"index2", 1}};
    EXPECT_SENT(C_1291_UpFashionResp, (wanted));
    reply(-1);
    // After a refusal the change is still unsaved, so it can be sent again.
    EXPECT_TRUE(part("btn_baocun").visible());
    // This button sends the request at once, without a tap on save, and the choice goes along as
    // index2.
    tapNode(part("lay_yssz").get("btn_3"));
    wanted.set("index2", 3);
    EXPECT_SENT(C_1291_UpFashionResp, (wanted));

    // The reset returns to what is really worn, fs001 with its weapon. The choice behind index2 is
    // kept, as the next request still has 3.
    tap("btn_chongzhi");
    EXPECT_TRUE(part("img_2").visible());
    EXPECT_TRUE(part("node_self").has("__WeaponSprite__"));
    // A tap on the weapon's slot takes the weapon out of the preview, hence the empty usedEquipId
    // in the request.
    tapNode(part("img_2"));
    tap("btn_baocun");
    EXPECT_SENT(C_1291_UpFashionResp,
                {{"usedFashionId", "fs001"}, {"usedJiaoyinId", ""}, {"usedEquipId", ""}, {"index", 1}, {"usedCloak", ""}, {"index2", 3}});
    // The window is shut while the answer is still due. The answer names no weapon, so ws001 has
    // to come off all the same.
    shut("Panel_clothes");
    reply(0, {{"usedFashionId", "fs001"}, {"index", 2}});
    EXPECT_EQ(own(net_fashion_weapon), "") << "an answer counts without the window too";
}

TEST_F(WardrobeTest, OwnedFashionsComeFirst) {
    const EditedTables edited(GameConfigManager::fashion);
    enterGame();
    // The edits go into the table itself, which is why edited is set up before them and before the
    // game starts.
    for (const char* id : {"jy003", "jy004"}) GameConfigManager::getFashionById(id).set("show", 1);
    GameConfigManager::getFashionById("jy002").set("hide", 1);
    gain("jy002");
    gain("jy004", 0, net().getServerTime() + 30 * 3600 * 1000);
    open("Panel_clothes", 3);
    // With show set to 1 a fashion is listed just while it is owned: jy004 is there and jy003 is
    // not. A hidden one is left out even when owned, as jy002 is. The owned jy004 stands before
    // those that are not.
    EXPECT_EQ(idsOf("list_"), "jy004 jy001 jy007 jy009 jy010 jy012 - - ");
    // The 30 hours left are cut down to whole days, so one day is shown.
    EXPECT_EQ(rowOf("list_", "jy004").get<Text>("txt_time").text(), "1天");
    chooseTab(1);
    EXPECT_EQ(idsOf("list_").find("hx"), std::string::npos);
}

TEST_F(WardrobeTest, RefinementStopsAtTheTopAndLeavesTheCostToTheServer) {
    enterGame();
    // Level 10 is the top, level 7 can still be raised, and the third fashion ends in 1e6 ms,
    // which is under 17 minutes.
    gain("fs001", 10);
    gain("fs002", 7);
    gain("fs003", 0, net().getServerTime() + 1e6);
    open("Panel_clothes");
    choose("list_", "fs001");
    tap("btn_jinglian");
    EXPECT_TRUE(part("img_jl_full").visible());
    tap("btn_jl_up");
    // At the top level the button sends nothing.
    EXPECT_NOT_SENT(C_1295_IdMsg);

    choose("list_", "fs002");
    EXPECT_EQ(part("star_2").as<Image>().picture(), "sz_lv_yue.png");
    // At level 7 the second star is lit and the third is still gray.
    EXPECT_FALSE(part("star_2").gray());
    EXPECT_TRUE(part("star_3").gray());
    // Two quick taps make one request, as the second finds the first unanswered. The request goes
    // out without a check of the bag, so a missing cost is for the server to refuse.
    tap("btn_jl_up");
    tap("btn_jl_up");
    EXPECT_SENT(C_1295_IdMsg, {{"strValue", "fs002"}});
    EXPECT_NOT_SENT(C_1295_IdMsg);
    choose("list_", "fs003");
    EXPECT_FALSE(part("lay_jl").visible()) << "a timed fashion is not refined";
}

TEST_F(WardrobeTest, TheTotalsAddAmountsAndNameBuffs) {
    enterGame();
    // The last id has no row in the tables; it must be passed over without spoiling the totals of
    // the others.
    for (const char* id : {"fs001", "fs003", "ws013", "fs020", "no such"}) gain(id);
    open("Panel_clothes");
    tap("btn_leiji");
    const std::string totals = part("txt_totals").as<RichText>().plain();
    // Amounts of the same attribute are added up over the pieces, shares are shown in percent, and
    // a buff is told in words. The second text starts at the colon, so it checks the sum without
    // the attribute's name.
    for (const char* line : {"攻击：5250-10500", "：198000", "伤害加深：3%", "诅咒之力：攻击时"})
        EXPECT_NE(totals.find(line), std::string::npos) << line << " in " << totals;
    // A tap elsewhere in the window closes the totals.
    tapNode(part("txt_title"));
    EXPECT_FALSE(part("lay_tips").visible());
}

}  // namespace
