// The primordial spirit's equipment, its refining, its wheel and its maps.
#include "app/control/main_role/MainRole.h"
#include "app/myutil/items.h"
#include "app/panels/primordial/sets.h"
#include "app/ui/widgets/Com_listView.h"
#include "engine/input.h"
#include "with_items.h"

namespace {

// Drives the primordial windows from two sides. Tests that begin with enter() play the server
// themselves: they push a box or prize, look at the request and answer it, which lets them choose
// awkward orders of arrival. Those that begin with enterAsVeteran() run against the practice
// server and check what ends up in the bag, the purse or the map. The helpers here pick a
// material, build rows for the set rules and feed the wheel.
class PrimordialSpirit : public WithItems {
protected:
    // The refining window has to be open already. The choice counts once btn_ok is pressed, which
    // is also the moment a question about too high a level can appear.
    static void chooseMaterial(int position) {
        press("btnNeed");
        Com_listView(shown("list").id()).setSelected(position);
        press("btn_ok");
    }
    static Value rowsOf(std::initializer_list<const char*> ids) {
        List rows;
        for (const char* id : ids) rows.push(GameConfigManager::getItemInfo(id));
        return rows;
    }
    // Sums five ids because a draw may give one or another of them. The veteran can own some
    // beforehand, so callers compare with an earlier sum.
    static int prizesHeld() { return held("YS3034003") + held("YS3036002") + held("YS3042003") + held("YS3044002") + held("I4510001"); }
    // The window is opened before the box is pushed. The count goes with the price: after a box
    // with count 3 the next draw costs 200 diamonds.
    void openBox(int prizes, int count = 1) {
        open("Panel_yuanshen_roll");
        List list;
        for (int i = 0; i < prizes; ++i) list.push({{"strValue", "I4510001"}, {"intValue", 1}});
        push(S_2105_YuanShenBox, {{"list", list}, {"count", count}});
    }
    // Adds one I4510001 to the bag as a change with source 4. While a draw is under way such an
    // item is kept back, so held() does not count it until the draw is settled.
    void pushPrize() {
        Record prize{{"id", "I4510001"}, {"realId", "won"}, {"count", 1}, {"currentIndexX", 1}, {"currentIndexY", 0}};
        push(S_308_ItemChangeResp, {{"addList", List{prize}}, {"source", 4}});
    }
};

TEST_F(PrimordialSpirit, TheLowestTierAmongFourPiecesIsTheSet) {
    using namespace Primordial;
    enter();
    // Three pieces are one short of a set, so the judgement is empty and the text for the first
    // set to come counts 3/4.
    Value three = rowsOf({"YS3034001", "YS3035001", "YS3036001"});
    EXPECT_FALSE(judgeSatisfy(three));
    EXPECT_NE(showTzText(nextSet(kYang, {}), three, false).find("'#F0F0F0'>元神阳·一阶4件套装(3/4)"), std::string::npos);

    // The ids end in 1, 3, 3, 2, 2, 2, 2. The single piece of the first tier keeps the set at that
    // tier, counted 4/4, with 7/8 for the larger one. Six pieces are of the second tier or better,
    // hence 6/4 for the next set.
    Value mixed = rowsOf({"YS3034001", "YS3035003", "YS3036003", "YS3037002", "YS3038002", "YS3039002", "YS3040002"});
    Value set = judgeSatisfy(mixed);
    EXPECT_EQ(set["name"], "元神阳·一阶");
    std::string text = showTzText(set, mixed, true);
    for (const char* part : {"(4/4)", "(7/8)", ": 500-1000"}) EXPECT_NE(text.find(part), std::string::npos) << part;
    EXPECT_NE(showTzText(nextSet(kYang, set), mixed, false).find("二阶4件套装(6/4)"), std::string::npos);
    // Four yin pieces ending in 3 already make the highest set, so there is no next one and the
    // result is empty.
    EXPECT_FALSE(nextSet(kYin, judgeSatisfy(rowsOf({"YS3042003", "YS3043003", "YS3044003", "YS3045003"}))));
}

TEST_F(PrimordialSpirit, APieceIsTakenOffByItsPlaceInTheRing) {
    enterAsVeteran();
    press("btn_yuanshen");
    press("btn_zhuangbei");
    press("btn_change");
    EXPECT_TRUE(shown("img_weijihuoaaaa"));
    Node slot = shown("node_zb_3");
    Vec2 middle = slot.toWorld({slot.width() / 2, slot.height() / 2});
    // A drag that ends where it began touches the middle of the slot, so the ring must find the
    // piece from the position alone.
    Player::drag(middle, middle);
    step(0.5);
    press("卸下");
    EXPECT_EQ(held("YS3044001"), 1);
    EXPECT_EQ(slot.childCount(), 0u);
    EXPECT_TRUE(shown("img_weijihuoaaaa")) << "the yin side stays";
}

TEST_F(PrimordialSpirit, ASlotIsRefinedWithASparePiece) {
    enterAsVeteran();
    press("btn_yuanshen");
    press("btn_zhuangbei");
    press("btn_up");
    EXPECT_EQ(textOf("Text_title"), "神铸[阴]0阶全套");
    EXPECT_EQ(textOf("skillName", 1), "神铸·刹印lv.0");
    // Sums three ids, so that the test need not say which of the spare pieces the list offers
    // first.
    const auto spare = [] { return held("YS3042001") + held("YS3045001") + held("YS3047002"); };
    const int before = spare();
    chooseMaterial(1);
    EXPECT_EQ(textIn(shown("imgNext"), "labInfo_0"), "200-400");
    press("btn_up");
    EXPECT_EQ(spare(), before - 1);
    EXPECT_EQ(textIn(shown("btn_1"), "txt_lv_0"), "+1");
    // The used piece is no longer chosen, so the next refinement starts at 0/1 and needs a new
    // choice.
    EXPECT_EQ(textOf("labNeed"), "0/1");

    press("btn_change");
    EXPECT_EQ(textOf("Text_title"), "神铸[阳]1阶全套");
    press("btn_close");
    EXPECT_FALSE(isOpen("Panel_yuanshen_zhuangbei"));
    EXPECT_TRUE(isOpen("Panel_role_yuanshen"));
}

TEST_F(PrimordialSpirit, TheChosenPieceIsConsumedWhereverItLiesAndALateLevelIsKept) {
    enter();
    Value piece = put(3, "YS3042001");
    put(4, "YS3034001");
    open("Panel_yuanshen_zbjinglian");
    chooseMaterial(1);
    // Another piece now lies where the chosen one was. Sending place 3 would consume the wrong
    // piece, so nothing is sent and the choice is dropped.
    put(3, "YS3043003").set("realId", "another");
    press("btn_up");
    EXPECT_NOT_SENT(C_1245_Int2IdMsg);
    EXPECT_EQ(textOf("labNeed"), "0/1");

    net().setBagItemInfo(3, piece, 1);
    chooseMaterial(1);
    put(3, "YS3043003").set("realId", "another");
    // The chosen piece is known by its realId, r3. It has moved from place 3 to 9, and the request
    // must name 9, looked up when the button is tapped.
    put(9, "YS3042001").set("realId", "r3");
    tap("btn_up");
    EXPECT_SENT(C_1245_Int2IdMsg, {{"intValue", 42}, {"intValue2", 9}});
    // The window is closed before the answer comes. The new level must still reach net(), so
    // storing it cannot depend on the window.
    shut("Panel_yuanshen_zbjinglian");
    reply(0, {{"intValue", 42}, {"intValue2", 1}});
    EXPECT_EQ(net().getYuanShenJingLianByPlace(42), 1);
}

TEST_F(PrimordialSpirit, AGainBeyondTheTopAsksFirst) {
    enter();
    // Place 42 is one level below the top of 30, so a piece worth more than one level overshoots
    // and brings the question. Once confirmed, the preview stops at 30.
    net().setYuanShenJingLianByPlace(42, 29);
    net().setYuanShenJingLianByPlace(43, 30);
    put(0, "YS3042003");
    open("Panel_yuanshen_zbjinglian");
    chooseMaterial(1);
    EXPECT_EQ(promptText(), "消耗当前元神装备进行神铸会超出等级上限，是否确认继续神铸？");
    confirm();
    EXPECT_EQ(textIn(shown("imgNext"), "Text_1"), "神铸lv.30");
    press("btn_2");
    cancel();
    // Place 43 is at the top already, so neither a material nor a next level is offered.
    EXPECT_FALSE(shown("btnNeed") || shown("imgNext"));
    press("btn_3");
    EXPECT_EQ(textIn(shown("imgNext"), "Text_1"), "神铸lv.???");
}

TEST_F(PrimordialSpirit, TheWheelGivesItsSixPrizesEachWhenItStops) {
    enterAsVeteran();
    Player::talkTo("N1010192", "Panel_yuanshen_roll");
    EXPECT_EQ(textOf("txt_price"), "本次抽奖消耗：免费");
    const int before = prizesHeld();
    const double diamonds = net().getDiamond();
    press("btn_start");
    // The prize must not show in the bag while the wheel turns, or it would give the result away.
    EXPECT_EQ(prizesHeld(), before);
    Player::until("the prize", [&] { return prizesHeld() > before; });
    EXPECT_EQ(textOf("txt_price"), "本次抽奖消耗：100钻石");

    // With this box ticked a draw is over within one press, so the loop can make the other five in
    // a row.
    press("check_ani");
    for (int draw = 2; draw <= 6; ++draw) press("btn_start");
    // 74 counts pieces over the six draws, not prizes, as one prize can be a stack.
    EXPECT_EQ(prizesHeld(), before + 74);
    // The first draw was free. The other five cost 3100 together, which is what a price doubling
    // from 100 gives: 100 + 200 + 400 + 800 + 1600.
    EXPECT_EQ(net().getDiamond(), diamonds - 3100);
    EXPECT_EQ(textOf("txt_price"), "抽奖次数已用完");
    EXPECT_FALSE(shown("btn_start").touchable());
}

TEST_F(PrimordialSpirit, NoPrizeOfTheWheelStaysHeldBack) {
    enter();
    openBox(8);
    tap("btn_start");
    // The second tap comes before the answer and must not ask for another draw, so one request is
    // found and then none.
    tap("btn_start");
    EXPECT_SENT(C_2106_NULL, {});
    EXPECT_NOT_SENT(C_2106_NULL);
    pushPrize();
    EXPECT_EQ(held("I4510001"), 0);
    // Places count from zero, so 6 points past the last one. There is nowhere for the wheel to
    // stop, and the prize must be released at once.
    reply(0, {{"intValue", 6}});
    EXPECT_EQ(held("I4510001"), 1) << "the wheel has no seventh place";

    net().getBagItemInfo().clear();
    tap("btn_start");
    EXPECT_SENT(C_2106_NULL, {});
    // Closing the window in the middle of a draw ends the turn that would have released the prize.
    // What arrives afterwards must go into the bag directly.
    shut("Panel_yuanshen_roll");
    pushPrize();
    reply(0, {{"intValue", 0}});
    EXPECT_EQ(held("I4510001"), 1);
}

TEST_F(PrimordialSpirit, NoDrawIsPaidForUnseen) {
    enter();
    show("Panel_yuanshen_roll");
    // No box has been pushed yet, so the window cannot name a price and the touch must have no
    // effect.
    Input::tap(shown("btn_start").worldBox().centre());
    EXPECT_NOT_SENT(C_2106_NULL) << "before the price is told";

    openBox(6);
    press("check_ani");
    tap("btn_start");
    EXPECT_SENT(C_2106_NULL, {});
    reply(0, {{"intValue", 3}});
    EXPECT_EQ(textOf("txt_cost"), "100钻石");
    Input::tap(shown("btn_start").worldBox().centre());
    EXPECT_NOT_SENT(C_2106_NULL) << "the second half of a double tap";

    sent.clear();
    tap("btn_start");
    EXPECT_SENT(C_2106_NULL, {});
    // The answer carries no intValue. Read as zero it would grey out the first place, which nobody
    // has won.
    reply(0);
    EXPECT_FALSE(MyUtil::getItemIcon(shown("img_role").get("node_1")).gray()) << "it names no prize";
}

TEST_F(PrimordialSpirit, ABoxThatComesDuringATurnShowsAfterIt) {
    enter();
    openBox(6);
    tap("btn_start");
    EXPECT_SENT(C_2106_NULL, {});
    reply(0, {{"intValue", 0}});
    step(0.5);
    // This box arrives half a second into the turn. Applied at once it would disturb the running
    // wheel. Ten seconds later it has taken over: the price is that of count 3, and the first
    // place, won from the old box, is no longer grey.
    openBox(6, 3);
    step(10);
    EXPECT_EQ(textOf("txt_price"), "本次抽奖消耗：200钻石");
    EXPECT_FALSE(MyUtil::getItemIcon(shown("img_role").get("node_1")).gray());
}

TEST_F(PrimordialSpirit, TheMapIsEnteredForFairyPower) {
    enterAsVeteran();
    server.run(R"([["set", "attr_FairyNum", 5000]])");
    step();
    Player::talkTo("N1010191", "Panel_yuanshen_npc");
    EXPECT_EQ(textOf("Node_1"), "<font>消耗仙力：</font><font color = '#00FF00'>5000</font>");
    tap("btn_enter");
    Player::until("the map", [] { return net().mCurMapId == "m82511"; });
    // The player had exactly the 5000 that the entry costs, so holding just enough lets him in and
    // leaves nothing.
    EXPECT_EQ(net().getPlayerValue(Const::attr_FairyNum), 0);
}

TEST_F(PrimordialSpirit, TheChallengeHasAClockAndAWayOut) {
    enterAsVeteran();
    press("btn_yuanshen");
    tap("btn_tiaozhan");
    // The prefix allows for 04:50 to 04:59, since the time taken to enter is not fixed.
    Player::until("the clock", [] { return shown("txt_left_time") && textOf("txt_left_time").starts_with("04:5"); });
    push(S_2009_IdMsg, {{"strValue", "9000000"}});
    step(2);
    // The pushed S_2009_IdMsg must leave this clock alone: two seconds later it still reads 04:5x.
    EXPECT_TRUE(textOf("txt_left_time").starts_with("04:5"));
    // Automatic fighting may be on or off at this point, so the test compares with the state
    // before the tap.
    const bool fought = MainRole::_autoFight;
    tap("btn_auto");
    EXPECT_NE(MainRole::_autoFight, fought);
    press("btn_tuichu");
    EXPECT_EQ(promptText(), "确认退出此副本？");
    confirm();
    Player::until("the town", [] { return net().mCurMapId == "m10101"; });
}

}  // namespace
