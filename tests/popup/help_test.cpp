// What the player lacks: ways to it, and what can be bought at once.
#include "app/manager/config/guide.h"
#include "app/manager/config/shop.h"
#include "client_test.h"
#include "engine/scroll.h"

// Opens the help window for something the player lacks and follows both of its offers, the ways
// into other windows and the goods for a quick purchase. A way is given as a list with a picture,
// an action, a panel and a number, and tapping its icon leaves the help for that panel. Goods are
// looked up in the shop table, which one test replaces by its own rows. The destructor drops those
// rows even when a test ends early, so the test over the real configuration does not meet them.
class Help : public ClientTest {
protected:
    Help() {
        standIn({"Panel_fairy_buy"});
        enterGame({{"lv", 300}});
        LayerManager::getComponentByName("Panel_fairy_buy")->def.layerLv = 2;
    }
    ~Help() override { GameConfigManager::gameShop.drop(); }
    static Node in(const char* node) { return LayerManager::getPanelByName("Panel_help")->getWidget().find(node); }
    void followWayToAWindow() {
        open("Panel_help", {{"id", 3}, {"getWay", List{List{"duihuanxianli.png", "open", "Panel_fairy_buy", 2}}}});
        press("img_icon");
    }
};

TEST_F(Help, ListsWaysAndWhatCanBeBought) {
    // One row for each kind of limit: the server's with 4 left, the player's used up at 0, and
    // none at all. A personal limit of -1 does not count as one. I2100001 is shown below but has
    // no row here.
    GameConfigManager::gameShop.setRows(Record{
        {"a",
         Record{{"itemId", "I2500001"}, {"type", 2}, {"moneyType", 1}, {"currPrice", 30}, {"personLimitCount", -1}, {"serverLimitCount", 4}}},
        {"b", Record{{"itemId", "I2600003"}, {"type", 1}, {"moneyType", 2}, {"currPrice", 50}, {"personLimitCount", 0}}},
        {"c", Record{{"itemId", "I2300001"}, {"type", 1}, {"moneyType", 2}, {"currPrice", 50}}}});
    open("Panel_help", {{"id", 3},
                        {"getWay", List{List{"duihuanxianli.png", "open", "Panel_fairy_buy", 2}}},
                        {"showid", List{"_I2500001", "I2600003", "I2300001", "I2100001"}}});
    struct Row { const char* left; bool buys; };
    // Goods without a limit show no number and can be bought. Those without a shop row show none
    // either, but their button takes no touch.
    for (int position = 0; auto [left, buys] : {Row{"剩余数量：4", true}, {"剩余数量：0", false}, {"", true}, {"", false}}) {
        Node row = in("list_quick").as<ListView>().item(++position);
        EXPECT_EQ(row.get("txt_left").visible() ? row.get<Text>("txt_left").text() : "", left) << position;
        EXPECT_EQ(row.get("btn_buy").touchable(), buys) << position;
    }
    std::string bought;
    net().addEventListener(EVENT_QUICK_BUY, [&](const Value& event) { bought = event["itemId"].str() + " " + event["limit_count"].str(); });
    tap("btn_buy");
    // The underscore in front of the id in "showid" is gone when the purchase is asked for.
    EXPECT_EQ(bought, "I2500001 4");
    // The event carries no number, so the table must change first for the window to read the 3
    // from it.
    GameConfigManager::getGoodsCfgByItemId("I2500001").set("serverLimitCount", 3);
    net().dispatchEvent(EVENT_SHOP_BUY_SUC);
    EXPECT_EQ(textOf("txt_left"), "剩余数量：3");

    tap("img_icon");
    EXPECT_FALSE(isOpen("Panel_help"));
    EXPECT_TRUE(isOpen("Panel_fairy_buy"));
    // With a description alone the window is lower and has no bottom part.
    open("Panel_help", {{"id", 14}, {"desc", "分解可得"}});
    EXPECT_EQ(in("img_bg").height(), 186);
    EXPECT_FALSE(in("img_bottombg").visible());
}

TEST_F(Help, SellsWhateverItShows) {
    // Walks through the real help entries, so an entry that shows an item which the shop does not
    // sell fails here with its id and position.
    for (const Value& help : GameConfigManager::gameHelpCfg.rows().items()) {
        open("Panel_help", help);
        const ListView list = in("list_quick").as<ListView>();
        for (int position = 1; position <= static_cast<int>(help["showid"].size()); ++position)
            EXPECT_TRUE(list.item(position).get("btn_buy").touchable()) << "help " << help["id"].str() << ": " << position;
        LayerManager::close("Panel_help");
        step(0);
    }
}

TEST_F(Help, LeadsIntoTheWindowOverWhichItStands) {
    open("Panel_fairy_buy");
    // The target already lies open under the help, and following the way must not end with it
    // closed.
    followWayToAWindow();
    EXPECT_TRUE(isOpen("Panel_fairy_buy"));
}

TEST_F(Help, LeavesTheDeadTheirWaysBack) {
    // The message names the player's own id, which brings up the window for coming back to life.
    // Without it the rest would prove nothing, hence the assertion.
    push(S_354_IdMsg, {{"strValue", net().mId}});
    ASSERT_TRUE(isOpen("Panel_relive"));
    followWayToAWindow();
    EXPECT_FALSE(isOpen("Panel_help"));
    EXPECT_TRUE(isOpen("Panel_relive"));
}

TEST_F(Help, SomeIsForTheItemThatTheServerNames) {
    constexpr const char *kSwordFood = "_I5290002", *kWithoutHelp = "E3009001";
    for (const auto& [item, helps] : {std::pair{kSwordFood, true}, {kWithoutHelp, false}}) {
        push(S_15_NoticeClientScript, {{"id", "e_item_short"}, {"pars", List{item}}});
        EXPECT_EQ(isOpen("Panel_help"), helps) << item;
        // Closed between the rounds, so that the second answer cannot come from the first item's
        // window.
        LayerManager::close("Panel_help");
        step(0);
    }
}
