/*
 * Plays the pages that raise a place's level: strengthening, infusion, ascension, the elements,
 * rebirth and the six paths. A test sets the levels in the client's data, opens a tab, taps, and
 * compares the message taken by attempt() with the one built by request(). Its reply then carries
 * the new level, which is read back from the labels, the stars or the stored lists. An attempt
 * stays under way until it is answered, so a further one needs a reply first.
 */
#include "engine/input.h"
#include "forge/forge_test.h"

class StrengthenTest : public ForgeTest {
protected:
    void SetUp() override { enterWithElements(); }

    // The levels must be in place before the window opens, because the place chosen at the start
    // depends on them.
    void begin(Levels levels) {
        setLevels(net().intensifyList, levels);
        openTab(1);
    }
    // Type, place and level, stored under "type_place": setElement(31, 0, 4) is what
    // elementLevel("31_0") reads.
    static void setElement(int type, int place, int level) {
        net().updataYuanSuIntensifyList({{"intValue", type}, {"intValue2", place}, {"intValue3", level}});
    }
    static int elementLevel(const char* key) { return net().yuansuIntensifyList[std::string(key)]["lv"].i(); }

    static std::string request(int index, int type, int aid, const char* material = "", int buys = 0) {
        return toJson(Record{{"index", index}, {"type", type}, {"x", aid}, {"y", buys}, {"id", material}});
    }
    // Gives the message as text, or "" if the tap sent nothing, so both outcomes can be compared
    // in one line.
    std::string attempt(int message = C_1244_EquipIntensifyReq) {
        tap("Bbtn_shengjie");
        Value sent = takeSent(message);
        return sent ? toJson(sent) : "";
    }
    // Needs a level at which the add button is shown, such as 12 or 14, and a fitting material in
    // the bag.
    static void placeMaterial() {
        tap("btn_add");
        shown("node_item").child("icon").click();
        tap("使用");
    }
    // Sun "O", moon ")", star "*", and "." for a grey one.
    static std::string stars() {
        std::string row;
        for (const Node& star : shown("lay_star").children()) {
            std::string picture = star.as<Image>().picture();
            // Grey is asked first, since a grey star has a picture as well.
            if (star.gray()) row += '.';
            else if (picture == "img_sun.png") row += 'O';
            else row += picture == "yue.png" ? ')' : '*';
        }
        return row;
    }
};

TEST_F(StrengthenTest, BeginsWithTheWeakestPlace) {
    // In the second case places 1 and 4 share the lowest level, 3. In the third, place 2 has an
    // entry with level 0 and place 5 has none, and the one without an entry comes first.
    struct { Levels levels; const char* name; } cases[]{
        {{}, "武器"},
        {{{0, 5}, {2, 5}, {1, 3}, {3, 5}, {4, 3}, {5, 5}, {6, 5}, {7, 5}, {8, 5}, {9, 5}, {10, 5}, {11, 5}}, "手套"},
        {{{0, 3}, {2, 0}, {1, 5}, {3, 5}, {4, 5}, {6, 5}, {7, 5}, {8, 5}, {9, 5}, {10, 5}, {11, 5}}, "护肩"},
    };
    for (const auto& [levels, name] : cases) {
        begin(levels);
        EXPECT_EQ(textOf("txt_selectName"), name);
    }
}

TEST_F(StrengthenTest, LevelsShowAsLabelAndStars) {
    struct Case { int level; const char *label, *stars; bool takesMaterial, rises; };
    // From 16 on the label is the level less 15, so 31 reads 16S. The fifteen stars are filled
    // again in each round: 16 is one moon before fourteen stars, 31 one sun before fourteen moons,
    // and 45 fills the row with suns, where the button to rise is gone.
    const Case cases[]{
        {11, "+11", "***********....", false, true}, {14, "+14", "**************.", true, true},
        {15, "+15", "***************", false, true}, {16, "1S", ")**************", false, true},
        {31, "16S", "O))))))))))))))", false, true}, {45, "30S", "OOOOOOOOOOOOOOO", false, false},
    };
    begin({});
    for (const auto& c : cases) {
        push(S_1244_Int3IdMsg, {{"intValue", c.level}, {"intValue2", 0}, {"intValue3", 0}});
        EXPECT_EQ(labelOf(0), c.label);
        EXPECT_EQ(stars(), c.stars);
        EXPECT_EQ(bool(shown("btn_add")), c.takesMaterial) << c.level;
        EXPECT_EQ(bool(shown("Bbtn_shengjie")), c.rises) << c.level;
    }
}

TEST_F(StrengthenTest, AnAttemptCarriesWhatWasChosen) {
    begin({{0, 12}});
    tap("img_item_0");
    EXPECT_EQ(textOf("txt_qhlv"), "16%");
    EXPECT_EQ(attempt(), request(0, 0, 0));
    EXPECT_EQ(attempt(), "") << "the first is still under way";
    // The refusal ends the attempt under way; without it the next taps would send nothing.
    reply(-1);

    tap("CheckBox_2");                             // three talismans, of which one is there
    put(1, "I2600003", 1);
    listen(EVENT_QUICK_BUY);
    EXPECT_EQ(attempt(), "");
    ASSERT_EQ(events.size(), 1u);
    // Three are needed and one is held, so two are to be bought, and the attempt itself is not
    // sent.
    EXPECT_EQ(events[0]["count"], 2);
    shut("Panel_buy_batch");
    put(1, "I2600003", 3);
    EXPECT_EQ(textOf("txt_xiaohaotishi"), "不足时自动购买(20钻石/个)");
    // Ticks the automatic purchase, which from here on puts a 1 in y, even in the requests after
    // the talisman's tick is gone.
    tap("txt_xiaohaotishi");
    EXPECT_EQ(attempt(), request(0, 0, 2, "", 1));
    reply(-1);

    put(2, "I2601013", 1);
    placeMaterial();
    EXPECT_EQ(textOf("txt_qhlv"), "100%");
    // With the material placed, x is 1 and no longer the 2 of the ticked talisman.
    EXPECT_EQ(attempt(), request(0, 0, 1, "I2601013", 1));
    reply(0, {{"intValue", 13}, {"intValue2", 0}, {"intValue3", 0}});
    EXPECT_EQ(labelOf(0), "+13");
    EXPECT_EQ(textOf("txt_qhlv"), "9%") << "the material is used up";
    Input::tap(shown("Bbtn_shengjie").worldBox().centre());
    EXPECT_NOT_SENT(C_1244_EquipIntensifyReq) << "the second half of a double tap would risk the level just won";

    tap("img_item_1");
    tap("img_item_0");
    EXPECT_EQ(attempt(), request(0, 0, 0, "", 1)) << "a level without a talisman has taken the tick away";
}

TEST_F(StrengthenTest, TheSetShowsItsReachedAndItsNextStep) {
    // Gives the reached step and the coming one, with nothing after the bar if there is no coming
    // one. The box is closed again, so the next call opens it with the levels of that moment.
    auto steps = [&] {
        tap("btn_gongming");
        std::string text = textOf("txt_suit") + "|" + (shown("lay_coming") ? textIn(shown("lay_coming"), "txt_suit") : "");
        shown("lay_reached").parent().parent().click();                // beside the box
        step();
        return text;
    };
    begin({{0, 9}});
    EXPECT_EQ(steps(), "所有装备部位强化+5（1/12）|");
    // One place at 9 and eleven at 5 complete the step of +5, and the single 9 already counts
    // towards +8.
    for (int place = 0; place < 12; ++place) net().intensifyList.set(place, {{"lv", place ? 5 : 9}});
    EXPECT_EQ(steps(), "所有装备部位强化+5（12/12）|所有装备部位强化+8（1/12）");
    for (int place = 0; place < 12; ++place) net().intensifyList.set(place, {{"lv", 45}});
    EXPECT_EQ(steps(), "所有装备部位超级强化+30（12/12）|");

    // Ascension counts ten places where strengthening counts twelve.
    for (int place = 0; place < 10; ++place) net().feishengintensifyList.set(place, {{"lv", 9}});
    tap("tab_3");
    EXPECT_EQ(steps(), "所有装备部位强化+8（10/10）|所有装备部位强化+10（0/10）");
    setLevels(net().zhulingList, {{3, 5}});
    tap("tab_2");
    EXPECT_EQ(steps(), "注灵一重（1/12）|");
}

TEST_F(StrengthenTest, AscensionBeginsWhereTheStonesSufficeAndKeepsItsTick) {
    // Places from 3 on have no entry and would be weaker still, yet the start is place 2 at level
    // 2: here the stones held have a say, too.
    setLevels(net().feishengintensifyList, {{0, 12}, {1, 30}, {2, 2}});
    put(1, "I2600004", 4);
    put(2, "I2600005", 9);
    openTab(3);
    EXPECT_EQ(textOf("txt_selectName"), "头盔");
    tap("img_item_0");
    EXPECT_FALSE(shown("btn_add"));
    tap("CheckBox_2");
    tap("img_item_2");
    tap("img_item_0");
    // The tick outlived the change to place 2 and back, unlike in strengthening, where a low level
    // takes it away.
    EXPECT_EQ(attempt(C_2133_EquipIntensifyReq), request(0, 12, 2));
    // Another place is chosen before the answer comes, which must change the label of place 0 and
    // leave the choice on place 2.
    tap("img_item_2");
    reply(0, {{"intValue", 11}, {"intValue2", 0}, {"intValue3", 1}});
    EXPECT_EQ(labelOf(0), "+11") << "a failure may cost a level";
    EXPECT_EQ(textOf("txt_selectName"), "头盔");
}

TEST_F(StrengthenTest, SixPathsCountFromFiftyAndCostSouls) {
    setLevels(net().tbLiuDaoQHList, {{0, 1}, {1, 1}});
    openTab(13);
    EXPECT_NE(textOf("txt_cost_0").find("#ff0000"), std::string::npos);
    // Place 2 travels as 52, and the answer's 52 is turned back into place 2. The cost is red for
    // want of souls, but the request still goes out.
    EXPECT_EQ(attempt(C_3371_EquipIntensifyReq), request(52, 0, 0));
    reply(0, {{"intValue", 52}, {"intValue2", 1}, {"intValue3", 1}});
    EXPECT_EQ(labelOf(2), "+1");
    EXPECT_EQ(textOf("txt_qhlv"), "80%");
}

TEST_F(StrengthenTest, AnAnswerGoesToTheElementThatAsked) {
    setElement(31, 0, 4);
    openTab(7);
    EXPECT_EQ(attempt(C_3106_EquipIntensifyReq), request(2, 31, 0));
    tap("tab_8");
    // The answer names level and place but no element, so the 31 has to come from the request and
    // not from the tab that is open now.
    reply(0, {{"intValue", 1}, {"intValue2", 2}, {"intValue3", 0}});
    EXPECT_EQ(elementLevel("31_2"), 1);
    EXPECT_EQ(labelOf(2), "") << "fire is as it was";

    EXPECT_EQ(attempt(C_3106_EquipIntensifyReq), request(0, 32, 0));
    shut("Panel_casting_base");
    // The code is not zero, but the level that comes with it counts, even with the window closed.
    reply(5, {{"intValue", 1}, {"intValue2", 0}, {"intValue3", 0}});
    EXPECT_EQ(elementLevel("32_0"), 1) << "a notice with an answer refuses nothing";
}

TEST_F(StrengthenTest, AnElementStartsAfreshAndNeedsItsLevel) {
    openTab(7);
    tap("img_item_7");
    tap("tab_8");
    // Wind's level changes while fire is shown. On the return the label is up to date, and the
    // choice is made anew instead of staying on place 7.
    setElement(31, 0, 16);
    tap("tab_7");
    EXPECT_EQ(labelOf(0), "1S");
    EXPECT_EQ(textOf("txt_selectName"), "头盔");

    // The list counts from 1, so this is wind, one level short of the 30 it needs.
    net().mYuanSuLevel.set(1, 29);
    EXPECT_EQ(attempt(C_3106_EquipIntensifyReq), "");
    EXPECT_EQ(told(), "风元素达到30级后开启");
}

TEST_F(StrengthenTest, RebirthOnlyShows) {
    openTab(11);
    push(S_3285_Int3IdMsg, {{"intValue", 4}, {"intValue2", 8}, {"intValue3", 0}});
    EXPECT_EQ(labelOf(8), "+4");
    EXPECT_FALSE(shown("Bbtn_shengjie"));
}

TEST_F(StrengthenTest, InfusionShowsEachLevelsMaterials) {
    setLevels(net().zhulingList, {{0, 9}, {1, 30}});
    put(1, "I2602001", 11);
    openTab(2);
    // Ten levels make a stage: no entry reads as stage 1 with 0 stars, 9 as stage 1 with 9 stars,
    // and 10 as stage 2 with 0.
    EXPECT_EQ(labelOf(2), "1阶0星");
    EXPECT_EQ(textOf("txt_count", 1) + " " + textOf("txt_count", 2), "11/11 0/1");
    tap("btn_zhuling");
    // Sent although the second material stands at 0/1.
    EXPECT_SENT(C_1260_EquipZhulingReq, {{"currentIndexY", 0}, {"type", 0}});
    // Here the place comes first and the level second, the other way round from the answers to
    // strengthening.
    reply(0, {{"intValue", 0}, {"intValue2", 10}});
    EXPECT_EQ(labelOf(0), "2阶0星");
    EXPECT_EQ(textOf("txt_count"), "11/12");
    EXPECT_FALSE(shown("txt_count", 2));
    tap("img_item_1");
    EXPECT_TRUE(shown("img_yimanji") && !shown("btn_zhuling") && !shown("lay_next"));
}

TEST_F(StrengthenTest, AnAnswerBehindAnotherTabKeepsTheChosenPlace) {
    setLevels(net().zhulingList, {{0, 9}});
    openTab(2);
    tap("img_item_5");
    tap("btn_zhuling");
    EXPECT_SENT(C_1260_EquipZhulingReq, {{"currentIndexY", 5}, {"type", 0}});
    // The answer arrives while the strengthening page is in front. Back on tab 2, place 5 must
    // show level 10 and still be the one that the next tap sends.
    tap("tab_1");
    reply(0, {{"intValue", 5}, {"intValue2", 10}});
    tap("tab_2");
    EXPECT_EQ(labelOf(5), "2阶0星");
    tap("btn_zhuling");
    EXPECT_SENT(C_1260_EquipZhulingReq, {{"currentIndexY", 5}, {"type", 0}});
}
