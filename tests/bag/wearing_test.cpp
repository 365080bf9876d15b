// The figure of what is worn, and the pop-ups and windows around equipment.
#include "app/manager/config/guide.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "app/manager/opening/FunManager.h"
#include "app/ui/players/worn_figure.h"
#include "app/ui/widgets/Com_listView.h"
#include "bag/bag_fixture.h"
#include "edited_tables.h"
#include "engine/input.h"

// Looks at the worn figure and the pop-ups that offer gear, mostly with put to place items and the
// test itself in the server's role; a few tests enter as the veteran and wear for real. wornIn
// reads what a cell displays, not what the bag holds, so a figure that missed a change is noticed.
// offer puts a piece into slot 3 and opens its pop-up, and offers tells after a short wait whether
// it is still there. An offer that has sent its request stays open until the piece leaves the bag
// or the player closes it.
class Wearing : public BagTest {
protected:
    // A hidden icon gives an empty Value, which counts as false and equals the {} in tables of
    // expected helmets.
    static Value wornIn(const char* place) {
        Node icon = shown(place).child("icon");
        return icon.shown() ? Com_item(icon.id()).getItemID() : Value();
    }
    // Opens the pop-up directly instead of leaving that to the client, so a test can also offer a
    // piece that may not be worn. add_attr is worked out from the present state and has to be
    // taken before that changes.
    void offer(const char* id) {
        put(3, id);
        open("Panel_hight_equip", {{"equip_info", net().getItemInfo({}, 3)}, {"add_attr", ItemConst::getEquipAttrChange({}, id)}});
    }
    static bool offers() {
        step(0.3);
        return isOpen("Panel_hight_equip");
    }
};

TEST_F(Wearing, ArmourGoesOntoTheFigureAndOffAgain) {
    enterAsVeteran();
    tap("btn_bag");
    tap("list_item", numberOfCell("gear-1"));
    play("穿戴");
    EXPECT_EQ(wornIn("img_item_yifu"), "E3001036");
    slowTap("img_item_yifu");
    play("卸下");
    EXPECT_FALSE(wornIn("img_item_yifu"));
    EXPECT_EQ(held("E3001036"), 1);
}

TEST_F(Wearing, AFreePlaceIsOfferedWhatCanBeWornNow) {
    enterGame();
    put(3, "E3001003");
    // The piece needs level 20: it is no offer at 19, although its place is free.
    for (const int level : {19, 20}) {
        net().mLevel = level;
        EXPECT_EQ(net().offerToWear(net().getItemInfo({}, 3)).better, level == 20);
    }
}

TEST_F(Wearing, TheViewsShareTheCells) {
    enterAsVeteran();
    tap("btn_bag");
    listen(EVENT_PANEL_STATE);
    struct Step { const char *button, *helmet; int view; };
    // The helmet's cell is the same node in all three views and has to be refilled at a change.
    // The second button works both ways: from view 3 it leads to view 2, pressed again to view 1.
    // The weapon's cell belongs to view 1 alone.
    const Step steps[]{
        {"btn_kf_equip", "CE3000001", 3},
        {"Button_tumoshengzhuang", "TM3019001", 2},
        {"Button_tumoshengzhuang", "E3002035", 1},
    };
    for (const auto& [button, helmet, view] : steps) {
        tap(button);
        EXPECT_EQ(wornIn("img_item_toukui"), helmet);
        EXPECT_EQ(events.back()["bType"], view);
        EXPECT_EQ(bool(shown("img_item_wuqi")), view == 1);
        EXPECT_EQ(bool(shown("btn_tumo_jinglian")), view == 2);
    }
    net().mLevel = 299;
    listen(EVENT_TEXT_TIPS);
    tap("btn_kf_equip");
    EXPECT_EQ(said(), "开服第5天、人物300级开启");
}

TEST_F(Wearing, OnlyTheOwnFigureFollowsTheBag) {
    enterGame();
    Record other{{"name", "清风"}, {"lv", 320}, {"vocation", 1}, {"addList", List{item("E3002016", 2, 1, 0)}}};
    struct Case { Value args; bool emptied; Value helmet; };
    // The own figure takes up the helmet, one that was emptied on purpose stays empty, and one
    // made from another player's record keeps that player's helmet.
    const Case cases[]{
        {{}, false, "E3002001"},
        {{}, true, {}},
        {Record{{"player", other}}, false, "E3002016"},
    };
    for (const auto& [args, emptied, helmet] : cases) {
        net().setBagInfo(List{}, 0);
        WornFigure* figure = WornFigure::embed(LayerManager::getLayerByName("top_layer").layer, args);
        if (emptied) figure->hideAllEquipAndCloth();
        // The helmet is put on after the figure was built, so it can appear there only by way of
        // the event.
        put(2, "E3002001", 1, 0);
        net().dispatchEvent(EVENT_ITEM_CHANGE);
        EXPECT_EQ(wornIn("img_item_toukui"), helmet);
        figure->widget.remove();
        step();
    }
}

TEST_F(Wearing, ABeginnerWearsByItselfAndCanCloseAfterARefusal) {
    enterGame({{"lv", 150}});
    offer("E3001003");
    step(4);
    // The countdown lasts five seconds: after 4 the button shows 1 and nothing is sent, after 5.2
    // the piece is put on by itself.
    EXPECT_EQ(textOf("btn_wear"), "穿戴(1)");
    EXPECT_NOT_SENT(C_304_Int3StrMsg);
    step(1.2);
    EXPECT_SENT(C_304_Int3StrMsg, {{"intValue", 1}, {"intValue2", 3}, {"intValue3", -1}, {"strValue", "E3001003"}});
    // No answer came, so the piece is still in the bag and the offer still open. Closing it now
    // must not send the request again, although the cross wears the piece at this level when
    // nothing was tried before.
    EXPECT_TRUE(offers());
    tap("btn_close");
    EXPECT_FALSE(offers());
    EXPECT_NOT_SENT(C_304_Int3StrMsg);
}

TEST_F(Wearing, TheOfferDoesNotTakeOffWhatIsBetterByNow) {
    enterGame({{"lv", 150}});
    offer("E3001003");
    // A better piece takes place 1 during the countdown. The comparison has to be made again when
    // the time is up; going by the state at opening would swap the better piece for the weaker.
    put(1, "E3001004", 1, 0);
    step(5.2);
    EXPECT_NOT_SENT(C_304_Int3StrMsg);
    EXPECT_FALSE(offers());
}

TEST_F(Wearing, TheCrossWearsUpToLevel150) {
    enterGame();
    for (int level : {150, 151}) {
        net().mLevel = level;
        offer("E3001003");
        tap("btn_close");
        // At 150 the cross sends the request and the pop-up waits for the answer; at 151 it just
        // closes.
        EXPECT_EQ(bool(takeSent(C_304_Int3StrMsg)), level == 150);
        EXPECT_EQ(offers(), level == 150);
        // The server's answer is played by moving the same piece from slot 3 of the bag to place 1
        // of container 0. That change, not the request, ends the offer.
        Value moved = item("E3001003", 3);
        moved.set("indexX", 0);
        moved.set("indexY", 1);
        if (level == 150) push(S_308_ItemChangeResp, {{"changeList", List{moved}}});
        EXPECT_FALSE(offers());
    }
}

TEST_F(Wearing, TheOfferIsDroppedWhereThePieceMayNotBeWorn) {
    const EditedTables edited(GameConfigManager::equipConfigs);
    enterGame({{"lv", 151}});
    Value piece = GameConfigManager::getItemInfo("E3001003");
    // Tells whether the piece was asked for by the given request, and checks that the offer stays
    // exactly when it was. Closing and waiting give the next call a fresh pop-up.
    auto isSentAs = [&](int request) {
        offer("E3001003");
        tap("btn_wear");
        bool sent = bool(takeSent(request));
        EXPECT_EQ(offers(), sent);
        LayerManager::close("Panel_hight_equip");
        step(0.3);
        return sent;
    };
    piece.set("type", 2);                          // of the wings
    for (bool isOpen : {false, true}) {
        // The player is at level 151: a demand of 152 keeps the function shut, 151 opens it.
        FunManager::getOpenByDataId("so_1017").set("par", List{isOpen ? 151 : 152});
        EXPECT_EQ(isSentAs(C_1198_Int2StrMsg), isOpen);
    }
    piece.set("type", 10);                         // of honour
    // The piece now asks for honour 1, so 0 is refused and 1 is enough.
    piece.set("level", 1);
    for (int honour : {0, 1}) {
        net().setPlayerValue(Const::attr_rongyu_lv, honour);
        EXPECT_EQ(isSentAs(C_2303_Int3StrMsg), honour == 1);
    }
    piece.set("type", 0);
    // The map's row is shared, so its modes are put back at the end. With 5 among them the
    // ordinary request is held back too.
    const Value map = GameConfigManager::getMapInfo(net().mCurMapId), modes = map["pkmodes"];
    map.set("pkmodes", List{0, 5});
    EXPECT_FALSE(isSentAs(C_304_Int3StrMsg)) << "between servers";
    map.set("pkmodes", modes);
}

TEST_F(Wearing, TheOffersLeaveTheControlsOfTheFightFree) {
    enterAsVeteran();
    // Walking by itself brings up box_auto, which would otherwise not be there to be covered.
    net().dispatchEvent(EVENT_GUAJI_XUNLU, {{"params", Record{{"mType", "autoMove"}}}});
    offer("E3001003");
    show("Panel_new_item", {{"itemInfo", item("I2101001", 4)}});
    for (const char* popUp : {"Panel_hight_equip", "Panel_new_item"}) {
        Rect covered = LayerManager::getPanelByName(popUp)->widget.worldBox();
        for (const char* control : {"box_auto", "btn_bag", "btn_bag_xumi", "btn_shiqu"}) {
            // A control that is not shown would make the comparison below worthless, so the test
            // stops here.
            ASSERT_TRUE(shown(control)) << control;
            Rect both = covered.cut(shown(control).worldBox());
            // Width and height both have to be positive for an overlap; boxes that merely touch
            // are allowed.
            EXPECT_FALSE(both.w > 0 && both.h > 0) << popUp << " over " << control;
        }
    }
}

TEST_F(Wearing, AHolySoulNeedsItsLevel) {
    enterGame({{"lv", 600}});
    listen(EVENT_TEXT_TIPS);
    offer("FSE3000001");
    tap("btn_wear");
    EXPECT_EQ(said(), "圣魂等级不足");
    EXPECT_NOT_SENT(C_3243_Int3StrMsg);
    EXPECT_FALSE(offers());
    net().setPlayerValue(Const::attr_yuansu_shenghun_lv, 1);
    offer("FSE3000001");
    tap("btn_wear");
    EXPECT_TRUE(takeSent(C_3243_Int3StrMsg));
}

TEST_F(Wearing, CompletedSetsAreShownOneByOneUnlessAPieceIsGone) {
    enterGame();
    // The place goes into the id, so place 4 wears E3004016. Place 2 stays empty, and the set
    // announced by E3002016 below is therefore passed over: four events, three windows.
    for (int place : {4, 5, 8, 9, 10, 11}) put(place, formatText("E30%02d016", {place}).c_str(), 1, 0);
    for (const char* piece : {"E3004016", "E3002016", "E3008016", "E3010016"})
        net().dispatchEvent(EVENT_TAOZHUANG_ACTIVE, {{"msg", Record{{"suit_cfg", GameConfigManager::getGameEquipSuitById(piece)}}}});
    for (const char* firstPiece : {"(手套)", "(护膝)", "(护腿)"}) {
        // All events have come before the first window is looked at. A touch closes one, and the
        // next needs a moment to appear.
        step(1);
        EXPECT_TRUE(shown("listview", 1).get<Text>("txt").text().ends_with(firstPiece)) << firstPiece;
        EXPECT_TRUE(shown("listview", 3).get<Text>("txt").text().ends_with(": 375-750"));
        tap("touch_panel");
    }
    step(1);
    EXPECT_FALSE(isOpen("Panel_tzjh"));
}

TEST_F(Wearing, LuckOilIsUsedUpToTheTargetOneAtATime) {
    enterGame({{"lucky", 0}});
    put(0, "E3000001", 1, 0);
    open("Panel_xingyun");
    tap("btn_add");
    tap("btn_zidong");
    tap("btn_Use");
    EXPECT_SENT(C_2026_IntIdMsg, {{"intValue", 0}});
    // Each request waits for its answer. Luck is now 1 and the target not reached, so the next one
    // follows by itself.
    reply(0, {{"intValue", 1}});
    step(3.5);
    EXPECT_SENT(C_2026_IntIdMsg, {{"intValue", 0}});
    put(1, "I2600011");
    // The other oil is chosen while an answer is due. It goes out right after that answer, with
    // intValue 1, even though luck 2 has reached the target; then the row ends.
    tap("img_item1");
    confirm();
    EXPECT_NOT_SENT(C_2026_IntIdMsg) << "the answer is still to come";
    reply(0, {{"intValue", 2}});
    EXPECT_SENT(C_2026_IntIdMsg, {{"intValue", 1}});
    reply(0, {{"intValue", 2}});
    step(2);
    EXPECT_NOT_SENT(C_2026_IntIdMsg);
    EXPECT_EQ(net().getItemInfo(0, 0)["zhufuLv"], 2);
    listen(EVENT_TEXT_TIPS);
    tap("btn_Use");
    EXPECT_EQ(said(), "目标幸运值与您当前幸运值相同或更低，无法自动使用");

    tap("btn_add");
    // Answers the last request with the given luck and tells whether another one followed.
    auto goesOn = [this](int luck) {
        reply(0, {{"intValue", luck}});
        step(1.2);
        return bool(takeSent(C_2026_IntIdMsg));
    };
    tap("btn_Use");
    takeSent(C_2026_IntIdMsg);
    // The target was raised to 3, so luck 2 goes on. With the tick removed even 3 goes on, until
    // the stop button ends it.
    EXPECT_TRUE(goesOn(2));
    tap("btn_zidong");
    EXPECT_TRUE(goesOn(3)) << "without the tick the target ends nothing";
    tap("btn_Stop");
    EXPECT_FALSE(goesOn(3));
}

TEST_F(Wearing, TheSourcesOfMaterialsAreThoseThatAreOpen) {
    enterGame();
    for (int level : {1, 600}) {
        net().mLevel = level;
        open("Panel_cailiao_tips");
        EXPECT_EQ(Com_listView(shown("listview").id()).getItemNums(), level == 1 ? 3 : 4);
        press("listview", 2);
        EXPECT_FALSE(isOpen("Panel_cailiao_tips"));
    }
}

TEST_F(Wearing, TheChosenItemGoesToWhoAsked) {
    enterGame();
    Value chosen;
    List offered{item("YS3034001", 0), item("YS3035001", 1)};
    open("Panel_choice_item", {{"list", offered}, {"clickCall", [&](const Value& picked) { chosen = picked; }}});
    listen(EVENT_TEXT_TIPS);
    tap("btn_ok");
    // Nothing is chosen yet: a tip comes, the callback is not called and the window stays open for
    // the choice.
    EXPECT_EQ(said(), "请选择装备");
    tap("list", 2);
    tap("btn_ok");
    EXPECT_EQ(chosen, offered[2]);
}

TEST_F(Wearing, ADoubleClickWearsAPieceAlsoWhereItsTipHasCome) {
    startClient("windows1");
    enterGame({{"lv", 120}});
    constexpr int kShown = 25;
    for (int slot = 0; slot < kShown; ++slot) put(slot, "E3001010");
    tap("btn_bag");
    // Nobody answers, so the pieces stay in their cells and the numbers keep meaning the same
    // places.
    serve(false);
    for (int number = 1; number <= kShown; ++number) {
        // The pause keeps the last tap of one pair from joining the first of the next into a
        // double tap.
        step(0.5);
        sent.clear();
        // The point is taken once, before the first tap. The second tap then goes to the same spot
        // of the screen even if the tip has opened over the cell, and must still count as the
        // second half.
        const Vec2 place = cell(number).worldBox().centre();
        Input::tap(place);
        step(0.1);
        Input::tap(place);
        EXPECT_TRUE(takeSent(C_304_Int3StrMsg)) << number;
    }
}
