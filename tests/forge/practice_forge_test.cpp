// The forging window, played by taps against the practice game.
#include "forge/forge_test.h"
#include "own_bag.h"

using PracticeForge = ForgeTest;

// Each row names a tab, its button, the material it uses and the label before and after one
// attempt. The window is opened once for the whole table, so a row starts from the page the last
// one left behind.
TEST_F(PracticeForge, EachLevelRisesAndItsCostLeavesTheBag) {
    // clang-format off
    struct { int tab; const char *button, *stone, *before, *after; } steps[]{
        {1, "Bbtn_shengjie", "I2600001", "+12", "+13"},
        {2, "btn_zhuling", "I2602002", "1阶9星", "2阶0星"},
        {3, "Bbtn_shengjie", "I2600004", "+9", "+10"},
        {7, "Bbtn_shengjie", "I2600012", "+12", "+13"},
        {8, "Bbtn_shengjie", "I2600012", "+9", "+10"},
        {13, "Bbtn_shengjie", "I7300001", "+9", "+10"},
    };
    // clang-format on
    enterAsVeteran();
    open("Panel_casting_base");
    for (const auto& s : steps) {
        // The elements' tabs stand in a row of their own, which has to be brought up before tab_7
        // can be tapped. The rows after it need no further switch.
        if (s.tab == 7) tap("tab_yuansu");
        tap("tab_" + std::to_string(s.tab));
        tap("img_item_0");
        EXPECT_EQ(labelOf(0), s.before) << s.tab;
        int stones = held(s.stone);
        play(s.button);
        EXPECT_EQ(labelOf(0), s.after) << s.tab;
        EXPECT_LT(held(s.stone), stones) << s.tab;
    }
}

TEST_F(PracticeForge, ACertainCharmNeverFails) {
    enterAsVeteran();
    server.hurry(false);
    server.run(R"([["give", "I2601013,20;I2600001,900"]])");
    for (int attempt = 0; attempt < 20; ++attempt) {
        // The level goes back to 12 before each attempt, so a 13 afterwards can only come from a
        // success in that round. The path picks the entry by its place 0, while the state read
        // below counts list entries from 1.
        server.run(R"([["set", "pre.intensifyList[intValue=0].intValue2", 12]])");
        net().sendPbMsg(C_1244_EquipIntensifyReq, {{"index", 0}, {"x", 1}, {"id", "I2601013"}});
        step();
        ASSERT_EQ(server.state()["pre"]["intensifyList"][1]["intValue2"], 13);
    }
}

TEST_F(PracticeForge, SmeltedPiecesBecomeStonesAndSoulsToSpend) {
    enterAsVeteran();
    open("Panel_casting_base", 12);
    int stones = held("I2600012");
    tap("txt_put_70");
    press("btn_ronglian");
    // The sum is 0 only if both pieces are gone.
    EXPECT_EQ(held("FE3000001") + held("HE3003002"), 0);
    EXPECT_EQ(held("LE3000003"), 1) << "better than what is worn";
    EXPECT_GT(held("I2600012"), stones);

    // Starting from no souls makes the later numbers exact: smelting yields 20, the cost then
    // reads 20/10, and one attempt leaves 10.
    server.run(R"([["set", "attr_liudao_num", 0]])");
    fillBagWith(server, "LD3001001;I7300001,200");
    tap("tab_13");
    tap("tab_14");
    tap("list_bag", 1);
    EXPECT_EQ(textOf("txt_yield"), "20");
    press("btn_ronglian");
    EXPECT_EQ(textOf("txt_yield") + " " + textOf("txt_souls"), "0 20");
    tap("tab_13");
    EXPECT_NE(textOf("txt_cost_0").find("20/10"), std::string::npos);
    play("Bbtn_shengjie");
    EXPECT_EQ(net().getLiuDaoNum(), 10);
}

TEST_F(PracticeForge, AWashRollsTheAttributesAnew) {
    enterAsVeteran();
    open("Panel_casting_base");
    shown("Panel_casting_strong").setVisible(false);
    Panels::embed("Panel_casting_wash", shown("layer"));
    Value piece = net().getItemInfo(ItemConst::equipIndex, ItemConst::HUNDUN);
    // Kept as text, because piece is a handle to the live item and shows the new attributes once
    // the answer is in.
    std::string before = toJson(piece["list"]);
    int stones = held("I2605001");
    tap("list_bag", 1);
    EXPECT_TRUE(shown("txt_attr", 4));
    play("btn_xilian");
    EXPECT_NE(toJson(piece["list"]), before);
    EXPECT_EQ(held("I2605001"), stones - 1);
}
