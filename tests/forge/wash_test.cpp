/*
 * Washes the attributes of a worn and a bagged piece and checks where the answer ends up. SetUp
 * keeps handles to both pieces, so a test sees a change in them without fetching them again.
 * wash() takes the message a tap has sent, a reply brings the rolled attributes, and lines() reads
 * the rows on the page.
 */
#include "forge/forge_test.h"

class WashTest : public ForgeTest {
protected:
    void SetUp() override {
        enter();
        worn = put(14, "E3014001", 1, true, ItemConst::equipIndex);
        put(1, "E3002001");
        bagged = put(2, "E3013002");
        open("Panel_casting_base");
        shown("Panel_casting_strong").setVisible(false);
        Panels::embed("Panel_casting_wash", shown("layer"));
    }
    static void select(int index) { tap("list_bag", index); }
    Value wash() {
        tap("btn_xilian");
        return takeSent(C_1279_IdMsg);
    }
    static std::string lines() {
        std::string text;
        for (const Node& line : shown("lay_attrs").children())
            if (line.visible()) text += textIn(line, "txt_attr") + textIn(line, "txt_lv") + textIn(line, "txt_value") + "|";
        return text;
    }
    static Value rolled(int level, int kind) { return Record{{"intValue", level}, {"intValue2", kind}}; }

    Value worn, bagged;
};

TEST_F(WashTest, ShowsTheNewAttributesOfTheWashedPiece) {
    // Nothing is chosen yet, so the tap sends nothing.
    EXPECT_FALSE(wash());
    select(1);
    EXPECT_EQ(wash()["strValue"], "r14") << "what is worn comes first";
    // Four are rolled but three lines appear: kind 9 gives none, and level 101 has a name but no
    // value.
    reply(0, {{"list", List{rolled(1, 0), rolled(1, 2), rolled(101, 2), rolled(1, 9)}}});
    EXPECT_EQ(lines(), "攻击:Lv.1 1-2|生命:Lv.1 57|生命:Lv.101 |");
}

TEST_F(WashTest, AnAnswerGoesToItsOwnPiece) {
    select(1);
    wash();
    // Index 2 is r2, as the wash below shows: the piece put at 1 is not in this list.
    select(2);
    reply(0, {{"list", List{rolled(5, 1)}}});
    EXPECT_EQ(worn["list"][1]["intValue"], 5);
    EXPECT_EQ(lines(), "");

    EXPECT_EQ(wash()["strValue"], "r2");
    shut("Panel_casting_base");
    reply(0, {{"list", List{rolled(7, 1)}}});
    EXPECT_EQ(bagged["list"][1]["intValue"], 7);
}
