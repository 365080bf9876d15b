/*
 * Checks how text templates are filled. Blanks such as p{0} take values from a list, and a kind
 * written around a blank, such as itemName{p{0}}, turns that value into a name, a colour or a
 * link. The fixture replaces the shared config tables with a few rows of its own and drops them
 * afterwards, so the expected texts depend only on those rows. The last test builds a whole market
 * line from a record.
 */
#include <gtest/gtest.h>

#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/texts.h"
#include "app/net/NetClient.h"

using MyUtil::format;
using namespace GameConfigManager;

class TemplateTest : public testing::Test {
protected:
    void SetUp() override {
        // The two qualities differ so that the expected name colours differ: 3 gives #ae00ff and 0
        // gives #FFFFFF.
        itemConfigs.setRows({{"I1", {{"name", "丹"}, {"quality", 3}}}, {"I2", {{"name", "符"}, {"quality", 0}}}});
        equipConfigs.setRows(Record{});
        gameMonsters.setRows({{"b1", {{"name", "蛙王"}}}, {"b2", {{"name", "魔王"}}}});
        gameMaps.setRows({{"m1", {{"name", "主城"}}}});
    }
    void TearDown() override {
        for (Table* table : {&itemConfigs, &equipConfigs, &gameMonsters, &gameMaps}) table->drop();
        net().initFields();
    }
};

TEST_F(TemplateTest, PlainBlanks) {
    EXPECT_EQ(format("p{0}-p{1}", {}), "p{0}-p{1}");
    // With one value in the list, p{1} has nothing to show and becomes empty, while p{10}, p{x}
    // and the unclosed p{ are not taken as blanks and stay as written. The %s also passes through
    // untouched.
    EXPECT_EQ(format("p{0}%s-p{1}-p{10}-p{x}-p{", List{25}), "25%s--p{10}-p{x}-p{");
    // An unknown kind keeps its name and braces; only the blank inside it is filled.
    EXPECT_EQ(format("unknown{p{0}}", List{"a%d"}), "unknown{a%d}");
}

TEST_F(TemplateTest, EachKindShowsItsValue) {
    const std::string pill = "<font face='simhei.ttf' color='#ae00ff'>丹</font>",
                      charm = "<font face='simhei.ttf' color='#FFFFFF'>符</font>";
    // Item lists may be split by semicolons or commas and may stand in brackets; I1~3 means three
    // of I1. A trailing separator adds nothing to itemName, but a leading one in itemList still
    // gives an empty first entry, hence the 、 at the start.
    struct Case { const char* text; Value value; std::string shown; };
    // A missing value depends on the kind: ysName falls back to 风, time and point show nothing. An
    // unknown title is shown as its own id, and markup in a family name is escaped.
    for (const Case& c : std::initializer_list<Case>{
             {"monsterName{p{0}}!monsterName{p{0}}", "b1", "蛙王!蛙王"},
             {"itemName{p{0}}", "I1~3;I2;", pill + " * 3、" + charm},
             {"itemName{p{0}}", "[I1~3,I2]", pill + " * 3、" + charm},
             {"itemName{p{0}}", "null", "无"},
             {"itemList{p{0}}", ";I2", "、<a color='#FFFFFF' face='simhei.ttf' href='event:tips_I2'><u>符</u></a>"},
             {"point{p{0}}", "3~4", "[3,4]"},
             {"pointLink{p{0}}", "m1~3~4",
              "<font color='#00ff00' face='simhei.ttf'><a href='event:localgoto_m1_3_4'><u>主城(3,4)</u></a></font>"},
             {"ysName{p{0}}", "33", "冰"},
             {"ysName{p{0}}", {}, "风"},
             {"time{p{0}}point{p{0}}", {}, ""},
             {"difficulty{p{0}}", 3, "英雄"},
             {"bangPaiTitle{p{0}}", 1, "帮主"},
             {"titleName{p{0}}", "t9", "t9"},
             {"kfFamily{p{0}}", "nelk_s2.云<b>", "麒_s2.云&lt;b&gt;"}})
        EXPECT_EQ(format(c.text, List{c.value}), c.shown) << c.text;
}

TEST_F(TemplateTest, ANameThatHoldsABlankBringsNoMarkup) {
    // The names themselves contain kinds and blanks. If filled text were expanded again, the link
    // inside the name could come out as real markup.
    for (std::string name : {"point{p{0}}~<a href='event:x'>", "pointLink{p{0}}~<a href='event:x'>", "I1~<a href='event:x'>itemName{p{0}}"})
        EXPECT_EQ(format("familyName{p{0}}", List{name}).find("<a href='event:x'>"), std::string::npos) << name;
}

TEST_F(TemplateTest, SomeKindsKnowOnlyTheirFirstBlank) {
    // The first blank in the text is p{1}, so only its kind is looked up; the later p{0} is filled
    // but its kind stays, giving monsterName{b1}.
    EXPECT_EQ(format("monsterName{p{1}}，monsterName{p{0}}", List{"b1", "b2"}), "魔王，monsterName{b1}");
}

TEST_F(TemplateTest, MarketLinesBuyFromTheirSeller) {
    Value line{{"name", "1_s1.云"}, {"status", 1}, {"list", List{0, 50, "I1", 77, 0, 2, 0, 0, 0, "p_9"}}};
    // The same name as the line's seller, so the text starts with 我 instead of the name.
    net().mOriganlName = "1_s1.云";
    std::string text = MyUtil::formatMarket(line);
    EXPECT_TRUE(text.starts_with("[我]:出售")) << text;
    // Underscores separate the parts of the link, so the one in p_9 is written as &. 77, 2 and 50
    // come from places 3, 5 and 1 of the list, and the closing quote checks that nothing follows.
    EXPECT_NE(text.find("event:chatmarket_p&9_77_2_1_50'"), std::string::npos) << text;
}
