// The honour tier, its gear and ornaments, its exchange and the appraisal.
#include "app/manager/config/honour.h"
#include "app/manager/config/items.h"
#include "on_the_map.h"
#include "practice/ways.h"
#include "veteran_page_test.h"

namespace {

using namespace Const;
constexpr int kGear = ItemConst::rongyuIndex, kOrnaments = ItemConst::rongyuShenShiIndex;

class Honour : public VeteranPageTest {
protected:
    void takeOffAll(int container) {
        // The script contains a closing bracket followed by a quote, so the raw string needs the x
        // in its delimiter.
        arrange(R"x([["for", "item in slice(items, 1, size(items))", [["if", "item.currentIndexX == %d", [["take", "${item.realId}"]]]]]])x",
                {container});
    }
    // Gives one ornament of the grade for each place from 0 up: place 2 at grade 5 is SS3002005.
    // The container is emptied first, or pieces of an earlier case would be counted too.
    void wearOrnaments(int grade, int count) {
        takeOffAll(kOrnaments);
        for (int place = 0; place < count; ++place) arrange(R"([["give", "SS300%d00%d", 5, 30]])", {place, grade});
    }
    // The piece must lie in bag 1, since the window is handed the item found there.
    void openAppraisal(const char* piece) { show("Panel_rongyu_jianding", {{"item_info", net().getItemById(1, piece)}}); }
};

TEST_F(Honour, IsActivatedBoughtRaisedAndWorn) {
    enterAsVeteran();
    takeOffAll(kGear);
    fillBagWith(server, "RY3000001;RY3001002");
    set("attr_rongyu_lv", 0);
    set("attr_money", 1999999);
    Player::tapFunctionButton("so_1019");
    // The player has 1999999, one short of the price, so the price is red. It turns green when the
    // money changes, without the window being opened again.
    EXPECT_EQ(textOf("txt_active_cost"), "2000000元宝");
    EXPECT_EQ(shown("txt_active_cost").color(), COLOR_RED);
    set("attr_rongyu_exp", 0);
    // Before the activation there is no level to raise and nothing to exchange for, so all of
    // these stay hidden.
    for (const char* hidden : {"btn_up", "img_bar_bg", "btn_shenshi", "btn_charge", "img_up"}) EXPECT_FALSE(shown(hidden)) << hidden;
    set("attr_money", 9000000);
    EXPECT_EQ(shown("txt_active_cost").color(), COLOR_GREEN);

    play("btn_active");
    EXPECT_EQ(wordsIn(in("bg_now", "list_attr")), "生命加成:|1.0%|可穿戴1阶荣誉装备|");
    EXPECT_TRUE(hasDot("btn_charge"));
    play("btn_charge");
    step(0.5);
    // These three presses use up the exchanges, after which the window closes by itself and a
    // further tap on btn_charge is answered with words only.
    for (const char* button : {"btn_duihuan", "btn_shuangbei", "btn_duihuan"}) play(button);
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_rongyu_buy"));
    EXPECT_EQ(textOf("txt_amount"), "40000/24000");
    // 40000 of 24000 is more than full, so the bar stops at 100.
    EXPECT_EQ(filled("node_bar"), 100);
    hearFloatingTexts();
    tap("btn_charge");
    EXPECT_EQ(told(), "剩余兑换次数不足");
    play("btn_up");
    EXPECT_EQ(playerValue(attr_rongyu_lv), 2);

    EXPECT_FALSE(in("img_item_jia", "img_up").visible()) << "its grade is too high";
    EXPECT_TRUE(in("img_item_ren", "img_up").visible());
    play("img_item_ren");
    EXPECT_EQ(wornAt(kGear, 0), "RY3000001");
}

TEST_F(Honour, LeadsToRefiningPrestigeAndItsBosses) {
    enterAsVeteran();
    server.supply("refine");
    Player::tapFunctionButton("so_1019");
    EXPECT_TRUE(hasDot("btn_jinglian"));
    const int refined = net().getRyJingLianByPlace(0)["level"].i();
    tapInTip("btn_jinglian");
    tap("txt_lv_5");
    // The honour window has a btn_up of its own, so the search is confined to the refining window.
    in("Panel_jinglian_rongyu", "img_item_0").click();
    in("Panel_jinglian_rongyu", "btn_up").click();
    step(0.5);
    EXPECT_GT(net().getRyJingLianByPlace(0)["level"].i(), refined);
    shut("Panel_jinglian_rongyu");

    tapInTip("威名");
    EXPECT_FALSE(in("lay_player_1", "img_nobody").visible());
    tapInTip("荣誉");
    tapInTip("txt_get");
    EXPECT_TRUE(isOpen("Panel_kfboss_rare"));
    EXPECT_FALSE(isOpen("Panel_rongyu_base"));
}

TEST_F(Honour, TheTipOfAWornPieceReplacesItWithTheBestThatIsAppraised) {
    enterAsVeteran();
    fillBagWith(server, "RY3001004;RY3001006;RY3101005;RY3002005");
    // The piece that is not appraised gets by far the highest score. It must still be passed over,
    // and RY3001006 is put on.
    arrange(R"([["set", "items[id='RY3101005'].scoreVP", 99999], ["items", 1]])");
    show("Panel_rongyu_base");
    tap("img_item_jia");
    tapInTip("更换");
    EXPECT_EQ(wornAt(kGear, 1), "RY3001006");

    // The piece in the bag scores the same as the one worn here, so the tip offers to take it off
    // but not to change it.
    press("img_item_tou");
    EXPECT_FALSE(shown("更换")) << "an equal score is not better";
    tapInTip("卸下");
    EXPECT_EQ(wornAt(kGear, 2), "");
}

TEST_F(Honour, TheLastLevelHasNoBarAndANeedOfNothingFillsIt) {
    enterAsVeteran();
    show("Panel_rongyu_base");
    const Value row = GameConfigManager::getRongYuCfgByLevel(52);
    const Value need = row["needExp"];
    // The need is 0 just while the experience is set, which redraws the bar; the row is whole
    // again before the check. Nothing of nothing must count as full.
    row.set("needExp", 0);
    set("attr_rongyu_exp", 0);
    row.set("needExp", need);
    EXPECT_EQ(filled("node_bar"), 100);

    set("attr_rongyu_lv", 60);
    EXPECT_FALSE(shown("btn_up") || shown("img_bar_bg") || in("bg_next", "list_attr").visible());
    EXPECT_TRUE(shown("img_level_full") && shown("img_level_full_1"));
}

TEST_F(Honour, TheWeakestOrnamentDecidesTheSkillAndTheSuit) {
    enterAsVeteran();
    show("Panel_rongyu_base");
    play("btn_shenshi");
    // A null means there is no such level. Seven pieces light no skill, whatever their grade, and
    // being of grade 3 they count as 7 of 8 towards both suit 1 and suit 2. Eight of grade 5
    // complete suit 5 and count 0 of 8 towards suit 6. Grade 7 has nothing above it.
    const struct {
        int grade, count;
        const char *now, *next, *suit, *nextSuit;
    } cases[] = {{3, 7, nullptr, "Lv.1", "1阶套装(7/8)", "2阶套装(7/8)"},
                 {5, 8, "Lv.5", "Lv.6", "5阶套装(8/8)", "6阶套装(0/8)"},
                 {7, 8, "Lv.7", nullptr, "7阶套装(8/8)", nullptr}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.suit);
        wearOrnaments(one.grade, one.count);
        // Where a skill has no level, the picture for inactive takes the place of its text, so
        // both are checked.
        EXPECT_TRUE(one.now ? tells("txt_tips_6", one.now) : shown("img_noactive_1") && !shown("txt_tips_6"));
        EXPECT_TRUE(one.next ? tells("txt_tips_12", one.next) : shown("img_noactive_2") && !shown("txt_tips_12"));
        play("btn_suit_tips");
        EXPECT_TRUE(tells("Panel_touch_tips", one.suit));
        // Without a next suit its heading is looked for instead, and the comparison then demands
        // that it be absent.
        EXPECT_EQ(tells("Panel_touch_tips", one.nextSuit ? one.nextSuit : "下级套装属性"), one.nextSuit != nullptr);
        shut("Panel_touch_tips");
    }
}

TEST_F(Honour, AllOrnamentsLendTheGodForm) {
    enterAsVeteran();
    EXPECT_EQ(net().getSkill(SKILL_TIANSHEN)["lv"], 2) << "as the weakest of them";
    // Health is brought down to 1 so that the cast has something to restore: afterwards it must be
    // at least a fifth of the maximum.
    arrange(R"([["set", "net_hp", 1]])");
    arrange(R"([["cast", {"skillId": 151001002, "list": []}]])");
    step();
    EXPECT_FALSE(onTheMap("skill").empty());
    EXPECT_GE(net().getPlayerValue(net_hp).num(), 0.2 * net().getPlayerValue(net_maxhp).num());
    // Taking off the ornament in place 0 is enough to lose the skill, since it depends on the
    // whole set.
    net().sendPbMsg(C_2310_Int2StrMsg, {{"strValue", net().getItemInfo(kOrnaments, 0)["realId"]}});
    step();
    EXPECT_FALSE(net().getSkill(SKILL_TIANSHEN));
}

TEST_F(Honour, BeforeItsDayTheWindowIsThatOfPrestigeWithoutTabs) {
    // The day is set before the veteran enters. Tab 1 is asked for, yet the prestige page must
    // open, with neither tab shown.
    server.run(R"([["day", 2]])");
    enterAsVeteran();
    show("Panel_rongyu_base", {{"tab", 1}});
    EXPECT_TRUE(isOpen("Panel_weiming"));
    EXPECT_FALSE(shown("荣誉") || shown("威名"));
}

TEST_F(Honour, AnAppraisalNeedsItsTalismanAndShowsAPreciousPiece) {
    enterAsVeteran();
    fillBagWith(server, "RY3100005;I2610002,50");
    tapInTip("btn_bag");
    // The bag counts its places from 0 and the list on the page from 1.
    tap("list_item", net().getItemById(1, "RY3100005")["currentIndexY"].i() + 1);
    tapInTip("鉴定");
    // What was sent earlier is dropped, so the next check speaks of btn_1 alone. Its talisman is
    // missing from the bag, while the 50 that were given serve btn_2.
    sent.clear();
    play("btn_1");
    EXPECT_NOT_SENT(C_2305_Int3StrMsg);
    play("btn_2");
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_rongyu_jianding"));
    // The piece is held back while the finishing window shows it and reaches the bag when that
    // window is shut.
    EXPECT_EQ(held("RY3000006"), 0);
    shut("Panel_jianding_finish");
    EXPECT_EQ(held("RY3000006"), 1);
}

TEST_F(Honour, APlainPieceIsHandedOutAlsoWhenTheAppraisalHasClosed) {
    enterAsVeteran();
    fillBagWith(server, "RY3103001;I2610001,50");
    const Record piece{{"id", "RY3003001"}, {"realId", "new"}, {"count", 1}, {"currentIndexX", 1}, {"currentIndexY", 9}};
    const auto tellBag = [&] { push(308, {{"source", 4}, {"addList", List{piece}}}); };
    takeOver();
    // The bag's notice and the answer may come in either order. In both, the piece must stay
    // hidden until the second of them has come, and then appear without a finishing window,
    // although the appraisal was shut beforehand.
    for (const bool isBagTold : {true, false}) {
        // Clears place 9 of bag 1, where the piece of the previous round lies, so that each round
        // starts from none.
        push(308, {{"removeList", List{Record{{"intValue", 1}, {"intValue2", 9}}}}});
        openAppraisal("RY3103001");
        tap("btn_1");
        shut("Panel_rongyu_jianding");
        if (isBagTold) tellBag();
        EXPECT_EQ(held("RY3003001"), 0);
        answer(C_2305_Int3StrMsg, {{"strValue", "RY3003001"}});
        if (!isBagTold) tellBag();
        EXPECT_EQ(held("RY3003001"), 1);
        EXPECT_FALSE(isOpen("Panel_jianding_finish"));
    }
    // With no appraisal waiting for it, the same notice is taken for that of a draw and the prize
    // stays held.
    tellBag();
    EXPECT_TRUE(isPrizeHeld()) << "a draw's";
}

TEST_F(Honour, TheAppraisalFollowsThePieceWhenTheBagIsSorted) {
    enterAsVeteran();
    fillBagWith(server, "RY3103001;I2610001,50");
    openAppraisal("RY3103001");
    takeOver();
    // The place is changed on a copy, so the client can learn of the move from the notice alone.
    // The request must then carry the new place, 30, and not the one known when the window opened.
    const Value piece = net().getItemById(1, "RY3103001").copy();
    piece.set("indexX", 1);
    piece.set("indexY", 30);
    push(308, {{"changeList", List{piece}}});
    tap("btn_1");
    EXPECT_SENT(C_2305_Int3StrMsg, {{"intValue", 1}, {"intValue2", 1}, {"intValue3", 30}, {"strValue", piece["realId"]}});
}

TEST_F(Honour, TheAppraisalOffersWhatIsMissingAndHidesAKindWithoutAPrice) {
    enterAsVeteran();
    fillBagWith(server, "RY3100005;I2610001,3");
    openAppraisal("RY3100005");
    Value wanted;
    // The event is caught at the cost's node instead of being left to open a purchase. It asks for
    // the 7 that are missing beside the 3 in the bag.
    EventProxy(shown("txt_cost_1")).addEventListener(EVENT_QUICK_BUY, [&](const Value& event) { wanted = event; });
    tap("鉴定符");
    EXPECT_EQ(wanted["itemId"], "I2610001");
    EXPECT_EQ(wanted["count"], 7);
    shut("Panel_rongyu_jianding");

    // For this item neither kind of appraisal has a price, so both must be hidden.
    show("Panel_rongyu_jianding", {{"item_info", Record{{"id", "FSE3000009"}}}});
    EXPECT_FALSE(shown("普通鉴定") || shown("高级鉴定"));
}

}  // namespace
