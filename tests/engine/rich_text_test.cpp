/*
 * Turns markup into child runs and checks their text, breaks, colour, size and links. A test
 * builds its text through show, and lines then folds the runs into one string in which "|" parts
 * runs and "/" parts lines. plainText and escapeMarkup are tried without a scene.
 */
#include "engine/rich_text.h"

#include "engine/input.h"
#include "scene_fixture.h"

class RichTextTest : public SceneTest {
protected:
    // A width of 0 means that nothing wraps. At size 20 a Chinese character is 20 wide, so 60
    // holds three.
    RichText show(std::string_view markup, float width = 0) {
        RichText text = root.add(RichText::create(width, 20)).as<RichText>();
        text.set(markup).setAnchor({0, 0});
        return text;
    }
    static std::string lines(const RichText& text) {           // its runs, with "/" where a new line begins
        std::string result;
        float y = 0;
        for (const Node& run : text.children()) {
            // y grows upwards, so a new line shows as a drop of more than 10, half the font size.
            if (!result.empty()) result += run.y() < y - 10 ? "/" : "|";
            y = run.y();
            result += run.kind() == "Image" ? "*" : run.as<Text>().text();
        }
        return result;
    }
};

TEST_F(RichTextTest, RunsWrapBetweenChineseCharactersAndWords) {
    // In the second case 一二三 fill 60, so the red run is split before 四, and 五 still fits behind
    // it.
    struct { const char* markup; float width; const char* lines; } cases[] = {
        {"一二<font color='#ff0000'>三四</font>五", 0, "一二|三四|五"},
        {"一二<font color='#ff0000'>三四</font>五", 60, "一二|三/四|五"},
        {"一二<font>三</font>，四", 60, "一二/三|，四"},           // the comma takes its character along
        {"等级<u>level</u>12", 100, "等级/level|12"},
        {"a<br/>b<br>c</br>d\n\n<img src='x' w=10 h=10/>e", 0, "a/b/c/d/*|e"},
        {"一二三四五六七", 60, "一二三/四五六/七"},
        {"", 60, ""},
    };
    for (const auto& c : cases) EXPECT_EQ(lines(show(c.markup, c.width)), c.lines) << c.markup;
}

TEST_F(RichTextTest, BrokenMarkupShowsWhatCanBeRead) {
    // An unknown tag stays as text, while a known one that is cut off vanishes. A quote left open
    // ends with its tag and does not swallow the text up to the next quote.
    struct { const char* markup; const char* plain; } cases[] = {
        {"<font color = #FF0000 size=\"30\">a<font/>b</u></font></font>c<a href='x", "abc"},
        {"1 < 2 <3 <b>x</b> <fontana>", "1 < 2 <3 <b>x</b> <fontana>"},
        {"<font color='#ff0000>红</font>不'是", "红不'是"},
        {"<", "<"},
        {"<font", ""},
        {"&lt;u&gt; &amp; &x;", "<u> & &x;"},
    };
    for (const auto& c : cases) EXPECT_EQ(plainText(c.markup), c.plain) << c.markup;
    EXPECT_EQ(plainText(escapeMarkup("<font size='1'>&lt;")), "<font size='1'>&lt;");
    Node run = show(cases[0].markup).children()[0];
    EXPECT_EQ(run.color(), Color::hex(0xff0000));
    EXPECT_EQ(run.as<Text>().fontSize(), 30);
}

TEST_F(RichTextTest, ItsSizeIsReadableAtOnce) {
    RichText text = show("一二三<br/>四", 500);
    // Without alignment the box is as wide as its longest line, 3 * 20. realWidth counts all four
    // characters as if in one row.
    Size lines = text.size();
    EXPECT_EQ(lines.w, 60);
    EXPECT_EQ(text.realWidth(), 80);
    // Aligned right, the box takes the full 500, so two characters begin at 500 - 40 = 460.
    text.setAlign(Align::Right).set("一二");
    EXPECT_EQ(text.size(), (Size{500, lines.h / 2}));
    EXPECT_EQ(text.children()[0].x(), 460);
    text.setColor(Color::hex(0x00ff00));
    EXPECT_EQ(text.children()[0].color(), Color::hex(0x00ff00));
    text.set("");
    EXPECT_EQ(text.childCount(), 0u);
}

TEST_F(RichTextTest, ATapOnALinkTellsItsAddressOnce) {
    std::string log;
    RichText text = show("一二<a href='event:tips_U1,a b&lt;'><u>三<font color='#00ff00'>四</font></u></a>五", 60);
    text.onLink([&](std::string_view href) { log += href; });
    text.onClick([&] { log += "text"; });
    // Child 1 is 三: the link wraps inside, which makes the four runs 一二, 三, 四 and 五. The link
    // takes the tap, so onClick stays silent.
    Input::tap(text.children()[1].worldBox().centre());
    EXPECT_EQ(log, "event:tips_U1,a b<");
    Input::tap(text.children()[0].worldBox().centre());
    EXPECT_EQ(log, "event:tips_U1,a b<text");
    RichText copy = root.add(text.clone()).as<RichText>();
    copy.set("六");
    EXPECT_EQ(copy.childCount(), 1u);
    EXPECT_EQ(text.childCount(), 4u);
}
