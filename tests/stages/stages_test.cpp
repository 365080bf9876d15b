// The calamity stages of the five families of gear.
#include "app/const/Const.h"
#include "app/ui/raising/place_levels.h"
#include "core/format.h"
#include "engine/input.h"
#include "with_items.h"

namespace {

class Stages : public WithItems {
protected:
    static void setAll(int type, int places, int stage) {
        for (int place = 0; place < places; ++place) net().setZBLevelByPos(place, stage, type);
    }
    // Each line is closed with a bar, so a comparison of the end can pin down whole lines and
    // their order.
    static std::string suitLines(const char* list) {
        std::string text;
        for (Node cell : shown(list).as<ListView>().items()) text += plainText(cell.get<RichText>("txt_line").markup()) + "|";
        return text;
    }
};

TEST_F(Stages, EachFamilyIsActivatedAndRaisesAPlaceForItsMaterial) {
    struct Case { int type, place; const char* material; };
    // Both activation fields are cleared before the veteran enters, so each family starts inactive
    // and the test pays for it itself.
    server.veteran()["pre2"].set("cataclysmActive", 0);
    server.veteran()["pre2"].set("cataclysmOtherActive", List{});
    enterAsVeteran();
    server.run(R"([["give", "I2609102,900;I2609101,300;I2604001,500"]])");
    Player::tapFunctionButton("so_368");
    const Case cases[]{
        {1, 3, "I2609102"}, {2, 12, "I2604001"}, {3, 11, "I2603001"}, {4, 0, "I2609102"}, {5, 9, "I2609102"},
    };
    for (const Case& family : cases) {
        SCOPED_TRACE(family.type);
        press("btn_" + std::to_string(family.type));
        EXPECT_FALSE(shown("btn_up"));
        // Families are activated for different currencies, so the sum of diamonds and fairy power
        // is compared instead of one of them.
        const double wealth = net().getDiamond() + net().getPlayerValue(Const::attr_FairyNum).num();
        const int untouched = held(family.material);
        // The spot is remembered because the button goes away on activation. The second tap then
        // hits whatever has taken its place and must not spend material on a stage.
        const Vec2 button = shown("btn_jh").worldBox().centre();
        for (double pause : {0.2, 0.5}) {
            Input::tap(button);
            step(pause);
        }
        EXPECT_EQ(held(family.material), untouched) << "a double tap only activates";
        EXPECT_LT(net().getDiamond() + net().getPlayerValue(Const::attr_FairyNum).num(), wealth);

        const int stage = net().getZBLevelByPos(family.place, family.type).i();
        const int before = held(family.material);
        tap("img_item_" + std::to_string(family.place));
        press("btn_up");
        EXPECT_EQ(textOf("txt_lv_now"), formatText("当前%d阶", {stage + 1}));
        EXPECT_LT(held(family.material), before);
    }
    press("btn_goto");
    EXPECT_FALSE(isOpen("Panel_zaibian_base"));
    EXPECT_EQ(LayerManager::getPanelByName("Panel_shenghun_base")->shownPage()->hostTab.index, 2);
}

TEST_F(Stages, TheLowestPlaceDecidesTheSuit) {
    enter();
    net().mActiveSJZB = 1;
    // This family has 15 places and only 0 to 13 are raised. Place 14 stays at 0, so there is no
    // suit yet although the others stand at 7.
    setAll(2, 14, 7);
    open("Panel_zaibian_base", {{"tab", 2}});
    EXPECT_EQ(textOf("txt_suit_title_6"), "尚未激活");
    EXPECT_EQ(textOf("txt_suit_title_12"), "灾变1阶15件套");
    EXPECT_TRUE(suitLines("suit_list_next").ends_with("|化戒之力lv1：（2阶解锁）|化戒装备基础属性提高至115%|"));

    // Raises the missing place to 1. The suit then counts as stage 1, the lowest of all, and not
    // as 7.
    push(S_2236_Int3IdMsg, {{"intValue", 14}, {"intValue2", 1}, {"intValue3", 2}});
    step(0.5);
    EXPECT_EQ(textOf("txt_suit_title_6"), "灾变1阶15件套");
    EXPECT_TRUE(suitLines("suit_list_next").ends_with("%|化戒装备基础属性提升至115%|"));
    EXPECT_EQ(textOf("txt_lv_now"), "当前7阶") << "the choice stays";
}

TEST_F(Stages, AtTheTopNothingIsOfferedButTheButtonStillAsks) {
    enter();
    net().mActiveTMZB = 1;
    setAll(5, 10, 10);
    open("Panel_zaibian_base", {{"tab", 5}});
    EXPECT_EQ(textOf("txt_lv_next"), "已满阶");
    EXPECT_EQ(textOf("txt_suit_title_12"), "灾变11阶10件套");
    EXPECT_TRUE(shown("img_full") && shown("img_noactive_2"));
    EXPECT_TRUE(suitLines("suit_list_now").ends_with("5.0%|化魔装备基础属性提升至175%|"));
    // The page offers nothing more, yet a tap still asks the server, and the second tap before an
    // answer adds no further request.
    tap("btn_up");
    tap("btn_up");
    EXPECT_SENT(C_2236_Int2IdMsg, {{"intValue", 0}, {"intValue2", 5}});
    EXPECT_NOT_SENT(C_2236_Int2IdMsg);
}

TEST_F(Stages, ThePriceFollowsItsCurrencyAndTheRingsTheirMaterial) {
    enterAsVeteran();
    // One short of the price of 100000, so the price is red; the one added below reaches it
    // exactly, which is enough for green.
    server.run(R"([["set", "attr_FairyNum", 99999]])");
    step();
    open("Panel_zaibian_base", {{"tab", 5}});
    EXPECT_EQ(textOf("txt_value"), "100000仙力");
    EXPECT_EQ(shown("txt_value").color(), Const::COLOR_RED);
    server.run(R"([["add", "attr_FairyNum", 1]])");
    step();
    EXPECT_EQ(shown("txt_value").color(), Const::COLOR_GREEN);

    press("btn_2");
    server.run(R"([["give", "I2604001,7"]])");
    step(0.5);
    EXPECT_EQ(textOf("txt_num", 1), formatText("%d/120", {held("I2604001")}));
}

TEST_F(Stages, ARangeIsNeverWrittenAsPercentages) {
    enter();
    // Three names meet two values: 0.05 is written as 5.0%, the pair 1 and 2 stays the plain range
    // 1-2, and the name without a value gets 0.
    const std::string lines = levelAttributes(List{"hp_zl_p", "baoji_zl", "hp_zl_a"}, List{List{0.05}, List{1, 2}}, "");
    for (const char* value : {">5.0%<", ">1-2<", ">0<"}) EXPECT_NE(lines.find(value), std::string::npos) << lines;
}

}  // namespace
