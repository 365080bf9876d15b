// The gem page, the purchase of mine cells and the gem dungeon.
#include "app/manager/config/heros.h"
#include "app/myutil/effects.h"
#include "app/myutil/items.h"
#include "engine/input.h"
#include "practice/ways.h"
#include "veteran_page_test.h"

namespace {

// Drives the gem page, the window for more mine cells and the gem dungeon, partly against the
// practice server and partly with answers written by the test. A place's sockets are a list of
// texts: a gem's id, "" for an open and empty socket, "null" for a locked one. Such lists count
// from 1, while the messages count places and sockets from 0. Tests with scripted answers write
// the sockets and the bag first and open the page afterwards.
class Gems : public VeteranPageTest {
protected:
    // Writes straight into the client's state and replaces all sockets of the place. No message is
    // sent, so an open page is not told.
    static void set(int place, const Value& sockets) { net().gemList.set(place, {{"index", place}, {"list", sockets}}); }
    void openPage() { show("Panel_casting_base", {{"tab", 4}}); }
    static void inlayFromBag(int cell) {
        press("list_bag", cell);
        press("镶嵌");
    }
    // The price stands in the row of the gem that is made, not of those that are used up.
    static double recipe(const char* id) { return GameConfigManager::getGameCompositeById(id)["needMoney"].num(); }
    static std::string tip() { return wordsIn(shown("Panel_touch_tips")); }
};

TEST_F(Gems, TheVeteranOpensASocketSetsTakesOutAndComposes) {
    enterAsVeteran();
    fillBagWith(server, "I2712001,6;I2700005,1;I2702001,9;I2703002,5");
    Player::tapFunctionButton("so_1016", "宝石");
    // Six stones were in the bag and one is left, so this opening took five.
    play("可开孔");
    EXPECT_EQ(net().gemList[0]["list"][4], "");
    EXPECT_EQ(held("I2712001"), 1);

    play("img_+");
    EXPECT_EQ(net().gemList[0]["list"][3].str(), "I2703002");
    EXPECT_EQ(held("I2703002"), 4);
    // The better gem goes into the first socket and the I2700004 that sat there comes back to the
    // bag, so nothing is lost by replacing.
    play("替换");
    EXPECT_EQ(net().gemList[0]["list"][1], "I2700005");
    EXPECT_EQ(held("I2700004"), 1);

    press("img_gem", 3);
    press("卸下");
    EXPECT_EQ(net().gemList[0]["list"][3], "");
    EXPECT_TRUE(in("icon_3", "img_+").visible());

    // Two gems make one of the next level, and the result is composed further: of nine I2702001
    // eight become four, two and at last one I2702004, and the ninth stays.
    tap("txt_compuse");
    confirm();
    step(0.5);
    EXPECT_EQ(held("I2702001"), 1);
    EXPECT_EQ(held("I2702004"), 1);
    EXPECT_FALSE(MyUtil::hasBinEffect(shown("txt_compuse")));
}

TEST_F(Gems, OnlyTheFirstLockedSocketWithinReachOffersToOpen) {
    enter({{"lv", 130}});
    set(0, List{"", "null", "null", "null", "null"});
    set(1, List{"", "", "null", "null", "null"});
    openPage();
    // Both places are asked about at level 130. Place 0 has its second socket as the first locked
    // one and offers it, but not the third. Place 1 would have to open its third, and offers
    // nothing.
    EXPECT_TRUE(in("icon_2", "btn").visible());
    EXPECT_FALSE(in("icon_3", "btn").visible());
    tap("icon_1");
    EXPECT_EQ(told(), "没有可镶嵌的宝石");
    listen(EVENT_QUICK_BUY);
    tap("开孔");
    // Without stones the tap asks for a purchase of the two that are wanting, and no request to
    // open goes out.
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0]["count"], 2);
    EXPECT_NOT_SENT(C_1255_Int2IdMsg);
    shut("Panel_buy_batch");
    tap("img_item_1");
    EXPECT_FALSE(shown("开孔"));
}

TEST_F(Gems, TheWeaponsFirstSocketOpens) {
    enter({{"lv", 130}});
    set(0, List{"null", "null", "null", "null", "null"});
    put(0, "I2712001", 99);
    openPage();
    tap("可开孔");
    // The answer's socket 0 is entry 1 of the list, because the message counts from 0 and the list
    // from 1.
    answer(C_1255_Int2IdMsg, {{"intValue", 0}, {"intValue2", 0}});
    EXPECT_EQ(net().gemList[0]["list"][1], "");
    EXPECT_FALSE(in("icon_1", "img_suo").visible());
}

// A gem replaces the one of its own colour, even a better one: I2700001 goes to socket 0, where
// I2700005 sits. A colour that is not there yet takes the open empty socket, so I2701001 goes to
// the third, which is 2 in the message. I2704001 is taken when the four others are filled,
// although its own socket still reads "null", and is refused before that.
TEST_F(Gems, AGemOfTheBagFindsItsSocket) {
    enter({{"lv", 300}});
    const List full{"I2700005", "I2701001", "I2702001", "I2703001", "null"};
    const List gap{"I2700005", "null", "", "null", "null"};
    const List locked{"I2700005", "null", "null", "null", "null"};
    struct Case { Value sockets; const char* gem; int socket; const char* refusal; };
    const Case cases[]{
        {gap, "I2700001", 0, ""},
        {gap, "I2701001", 2, ""},
        {full, "I2704001", 4, ""},
        {gap, "I2704001", -1, "其它孔位镶嵌完才可镶嵌麒麟石"},
        {locked, "I2701001", -1, "暂无无孔位可镶嵌"},
    };
    for (const auto& [sockets, gem, socket, refusal] : cases) {
        set(0, sockets);
        put(0, gem);
        openPage();
        inlayFromBag(1);
        EXPECT_EQ(told(), refusal);
        if (socket >= 0) EXPECT_SENT(C_1249_Int2StrMsg, {{"intValue", 0}, {"intValue2", socket}, {"strValue", gem}});
        // EXPECT_SENT has taken the expected request out, so this holds in the successful cases
        // too and shows that there was no second one. In the refused cases it shows that there was
        // none at all.
        EXPECT_NOT_SENT(C_1249_Int2StrMsg);
        shut("Panel_casting_base");
    }
}

TEST_F(Gems, AGemThatWasTakenOutCanBeSetAgainThoughItReachesTheBagAfterTheAnswer) {
    enter({{"lv", 300}});
    set(0, List{"I2700005", "null", "null", "null", "null"});
    openPage();
    press("img_gem");
    press("卸下");
    answer(C_1250_Int2IdMsg);
    // The socket is empty by now, but the bag does not hold the gem yet, so there is nothing to
    // offer. The plus sign appears with the bag's own message.
    EXPECT_FALSE(shown("img_+"));
    push(S_308_ItemChangeResp, {{"addList", List{Record{{"id", "I2700005"}, {"count", 1}, {"currentIndexX", 1}, {"currentIndexY", 0}}}}});
    press("img_+");
    EXPECT_SENT(C_1249_Int2StrMsg, {{"intValue", 0}, {"intValue2", 0}, {"strValue", "I2700005"}});
}

TEST_F(Gems, TheFourthGemOpensTheQilinSocketAndTheStoneLightsTheArrows) {
    enter({{"lv", 300}});
    set(0, List{"I2700001", "I2701001", "I2702001", "", "null"});
    openPage();
    // Socket 3 is the fourth and last of the ordinary ones. The picture must be seen turning after
    // 0.3 seconds and be at rest again a second later.
    push(S_1249_Int2StrMsg, {{"intValue", 0}, {"intValue2", 3}, {"strValue", "I2703001"}});
    step(0.3);
    EXPECT_GT(shown("img_qilin").rotation(), 0);
    step(1);
    EXPECT_EQ(shown("img_qilin").rotation(), 0);
    EXPECT_FALSE(MyUtil::hasBinEffect(shown("node_arrow_5")));
    push(S_1249_Int2StrMsg, {{"intValue", 0}, {"intValue2", 4}, {"strValue", "I2704001"}});
    EXPECT_TRUE(MyUtil::hasBinEffect(shown("node_arrow_5")));
    // One missing gem is enough to put out the arrows and grey the stone, although I2704001 is
    // still in its socket. The emptied socket must read "" and not "null", or the lock would come
    // back.
    push(S_1249_Int2StrMsg, {{"intValue", 0}, {"intValue2", 0}});      // taken out: the text that is left out is empty
    EXPECT_FALSE(in("icon_1", "img_suo").visible());
    EXPECT_FALSE(MyUtil::hasBinEffect(shown("node_arrow_5")));
    EXPECT_TRUE(shown("qiling_icon").gray());
}

TEST_F(Gems, ComposingCountsWhatEachLevelMakes) {
    enter({{"lv", 300}, {"bindMoney", "1000000"}});
    struct Case { const char* gem; int count; double cost; };
    // Every step on the way is paid for. Three gems give one pair and so one I2700002. Four give
    // two I2700002 and from these one I2700003, hence twice the first price and once the second.
    // Eight I2700007 cost nothing, as that level is the highest, and a single gem has no partner.
    const Case cases[]{
        {"I2700001", 3, recipe("I2700002")},
        {"I2700001", 4, 2 * recipe("I2700002") + recipe("I2700003")},
        {"I2701006", 2, recipe("I2701007")},
        {"I2700007", 8, 0},
        {"I2700001", 1, 0},
    };
    for (const auto& [gem, count, cost] : cases) {
        put(0, gem, count);
        openPage();
        EXPECT_EQ(MyUtil::hasBinEffect(shown("txt_compuse")), cost > 0);
        tap("txt_compuse");
        EXPECT_EQ(told(), cost > 0 ? "" : "暂无可合成宝石");
        if (cost > 0) {
            // The ">" that closes the colour tag stands before the number, so a longer number that
            // merely ends in the same digits does not match.
            EXPECT_NE(promptText().find(">" + numberText(cost) + "元宝"), std::string::npos) << promptText();
            cancel();
        }
        shut("Panel_casting_base");
    }
    put(0, "I2700001", 2);
    openPage();
    // The price is reckoned at the tap and not when the page opens, so it contains this pair too.
    put(1, "I2701001", 2);                         // it came meanwhile, and is composed as well
    tap("txt_compuse");
    EXPECT_NE(promptText().find(">" + numberText(recipe("I2700002") + recipe("I2701002")) + "元宝"), std::string::npos) << promptText();
    // The money goes while the question is open. The confirmation has to look again, and must
    // refuse without sending anything.
    net().mMoney = 0;
    confirm();
    EXPECT_EQ(told(), "元宝不足");
    EXPECT_NOT_SENT(C_3020_NULL);
}

// For each colour there are as many of the lowest level as one of the highest takes.
TEST_F(Gems, ComposingAllTakesTheNamedPriceAndATradeableGemStaysOne) {
    // Two gems make one in the first window and three in the second. From level 1 to 7 are six
    // steps, 2^6 = 64, and from 1 to 5 four steps, 3^4 = 81, so exactly one gem of the highest
    // level is left for each colour.
    const struct { const char* window; int tab, count, highest; std::vector<std::string> colours; int set, takeOut; } kinds[]{
        {"Panel_casting_base", 4, 64, 7, {"I2700", "I2701", "I2702", "I2703"}, C_1249_Int2StrMsg, C_1250_Int2IdMsg},
        {"Panel_yuansu_baoshibase", 1, 81, 5, {"I5910", "I5911", "I5912", "I5913", "I5914", "I5915"}, C_3225_Int2StrMsg, C_3226_Int2IdMsg}};
    enterAsVeteran();
    for (const auto& kind : kinds) {
        std::string lowest;
        // The underscore before the id marks the tradeable kind, which is counted apart from the
        // plain one.
        for (const std::string& colour : kind.colours) lowest += formatText("_%s001,%d;", {colour, kind.count});
        fillBagWith(server, lowest);
        show(kind.window, {{"tab", kind.tab}});
        tap("txt_compuse");
        const std::string question = promptText();
        // The price is the first number after a ">", and stod stops at the first character that
        // does not belong to it.
        const double money = net().mMoney, price = std::stod(question.substr(question.find('>') + 1));
        confirm();
        step(0.5);
        EXPECT_EQ(net().mMoney, money - price);

        const auto tradeable = [&](const std::string& colour) {
            return net().getItemCountById1({}, formatText("_%s00%d", {colour, kind.highest}));
        };
        for (const std::string& colour : kind.colours) EXPECT_EQ(tradeable(colour), 1) << colour;
        const std::string& colour = kind.colours.back();
        // The request names the plain id, yet it is the tradeable gem that leaves the bag. When it
        // is taken out it must come back as tradeable, not as a plain one.
        net().sendPbMsg(kind.set, {{"intValue", 0}, {"intValue2", 2}, {"strValue", formatText("%s00%d", {colour, kind.highest})}});
        step(0.5);
        EXPECT_EQ(tradeable(colour), 0);
        net().sendPbMsg(kind.takeOut, {{"intValue", 0}, {"intValue2", 2}});
        step(0.5);
        EXPECT_EQ(tradeable(colour), 1);
        shut(kind.window);
    }
}

TEST_F(Gems, AttributesAndTotalLevelAddUpOverAllPlaces) {
    enter({{"lv", 300}});
    set(0, List{"I2700001", "I2701007", "", "", "I2704001"});
    set(5, List{"I2700002", "unknown", "", "", "null"});
    openPage();
    // The gems of place 5 count here as well as those of place 0. The total level is 1 + 7 + 2 =
    // 10: neither I2704001 nor the unknown id adds to it. A bonus that is reached has the present
    // total in green, the next one, at 30, in red.
    EXPECT_EQ(textOf("txt_shuxing_0", 1), "80-160");
    EXPECT_EQ(textOf("txt_shuxing_0", 4), "0");
    press("btn_taozhuang");
    EXPECT_TRUE(
        tip().starts_with("宝石总等级属性加成|宝石总等级<font color='#00FF00'>10级</font>（当前总等级：<font color='#00FF00'>10</font>）"))
        << tip();
    EXPECT_NE(tip().find("30级</font>（当前总等级：<font color='#FF0000'>10"), std::string::npos);
}

// Mine cells -------------------------------------------------------------------------------------------------------

TEST_F(Gems, ThePriceOfCellsFollowsEachKey) {
    enter({{"bindMoney", "250000"}});
    net().mGemMineNums = 2;
    net().setPlayerValue(Const::attr_yuansu_gem_bag, 31);
    open("Panel_gem_kuozhan", {{"max_num", 3}});
    tap("btn_sub");
    EXPECT_EQ(told(), "以减小至最小值");
    tap("edit_count");
    // The text is held to the largest number allowed, so 10 becomes 3. Three cells cost 300000,
    // more than the 250000 at hand, and the price turns red with the key, before anything is
    // confirmed.
    Input::text("10");                             // in place of the 1
    step();
    EXPECT_EQ(shown("txt_cost").as<RichText>().markup(),
              "是否花费<font color='#FF0000'>300000元宝</font>扩展<font color='#ff42f8'>3格</font>");
    Input::enter();
    // What cannot be read as a number is dropped and 2 is left. The request names 32, the first
    // cell after the 31 that are there, and then the count.
    type("edit_count", "2.e");
    tap("btn_ok");
    EXPECT_SENT(C_309_ItemExpand, {{"intValue", 3}, {"intValue2", 32}, {"intValue3", 2}});
    EXPECT_FALSE(isOpen("Panel_gem_kuozhan"));
}

TEST_F(Gems, TheVeteranBuysCells) {
    enterAsVeteran();
    int cells = net().getPlayerValue(Const::attr_yuansu_gem_bag).i();
    double money = net().mMoney;
    open("Panel_gem_kuozhan", {{"max_num", 5}});
    tap("btn_add");
    play("btn_ok");
    // The window begins with one cell, so a single tap on the plus makes it two.
    EXPECT_EQ(net().getPlayerValue(Const::attr_yuansu_gem_bag), cells + 2);
    EXPECT_LT(net().mMoney, money);
}

// The dungeon ------------------------------------------------------------------------------------------------------

TEST_F(Gems, TheVeteranBuysAnEntryAndGoesIn) {
    enterAsVeteran();
    Player::talkTo("N1020111", "Panel_gemmap");
    EXPECT_FALSE(shown("btn_sd"));
    tap("btn_add");
    confirm();
    step();
    EXPECT_EQ(textOf("txt_nums"), "4/6");
    tap("btn_enter");
    step(2);
    EXPECT_EQ(net().mCurMapId, "m81104");
    EXPECT_EQ(textOf("txt_condition"), "击杀BOSS (0/1)");
    push(S_1113_IntStrMsg, {{"intValue", 1}, {"strValue", "90500"}});
    step(1.1);
    // The time comes in milliseconds. After 1.1 seconds about 89.4 are left, and the clock rounds
    // up to 90.
    EXPECT_EQ(textOf("txt_left_time"), "00:01:30");
    EXPECT_EQ(textOf("txt_condition"), "击杀BOSS (1/1)");
    tap("btn_tuichu");
    confirm();
    step(2);
    EXPECT_FALSE(isOpen("Panel_gemmaptab"));
}

TEST_F(Gems, ASweepPaysGemsAndSummonsTheGambler) {
    // The day is set before the login. Without it the sweep button is missing, as the test above
    // finds.
    server.run(R"([["day", 8]])");
    enterAsVeteran();
    Player::talkTo("N1020111", "Panel_gemmap");
    // The reward is read from the icon, so the test goes by what the window promises and needs no
    // id of its own.
    const Value promised = MyUtil::getItemIcon(shown("icon_reward")).getItemID();
    const int gems = held("I2701002"), chests = held(promised);
    tap("btn_sd");
    confirm();
    step(0.5);
    EXPECT_EQ(held("I2701002"), gems + 3);
    EXPECT_GT(held(promised), chests) << "what the window shows";
    press("btn_zh");
    EXPECT_TRUE(isOpen("Panel_bet"));
}

TEST_F(Gems, NothingIsBoughtOrSweptBeforeTheEntriesAreKnown) {
    server.run(R"([["day", 8]])");
    enter();
    open("Panel_gemmap");
    tap("btn_add");
    tap("btn_sd");
    // Until the answer to C_1116_NULL has come, both taps must do nothing: no question, no sweep.
    // The same tap on btn_sd sends the request once the numbers are there.
    EXPECT_EQ(promptText(), "");
    EXPECT_NOT_SENT(C_1131_NULL);
    EXPECT_SENT(C_1116_NULL, {});
    reply(0, {{"totalCount", 5}, {"count", 2}, {"gold", 20}});
    EXPECT_FALSE(shown("btn_zh"));
    tap("btn_sd");
    EXPECT_SENT(C_1131_NULL, {});
    reply(0, {{"intValue", 2}, {"intValue2", 5}});
    // One sweep uses up both entries that were left, and btn_zh, hidden until then, comes up with
    // the number 2.
    EXPECT_EQ(textOf("txt_nums"), "0/5");
    EXPECT_EQ(textIn(shown("btn_zh"), "text"), "(2)");
}

}  // namespace
