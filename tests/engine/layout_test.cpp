/*
 * Parses XML layouts into nodes and compares the resulting boxes, texts and reports with numbers
 * worked out by hand. The fixture replaces the error handler for the length of a test, so a test
 * can show that a layout raised no report, or exactly the expected one. Most tests build their
 * layout from a string; others read the project's own templates and layout files. The y axis
 * points up, so a node further down in a column has the smaller y.
 */
#include "engine/layout.h"

#include <regex>

#include "core/report.h"
#include "engine/files.h"
#include "engine/rich_text.h"
#include "engine/scene_fixture.h"
#include "engine/scroll.h"
#include "tables/project_lines.h"
#include "user_folder.h"

class LayoutTest : public SceneTest {
protected:
    void SetUp() override {
        SceneTest::SetUp();
        // The handler writes into this fixture, so TearDown must put the old one back before the
        // fixture is gone.
        before = setErrorHandler([this](const std::string& text) { reports.push_back(text); });
    }
    void TearDown() override {
        setErrorHandler(before);
        SceneTest::TearDown();
    }
    // The layout goes to the origin of the root, so world boxes can be compared with the numbers
    // in the XML.
    Rect boxOf(Node layout, std::string_view name) { return root.add(layout).setPosition(0, 0).get(name).worldBox(); }
    ErrorHandler before;
    std::vector<std::string> reports;
};

TEST_F(LayoutTest, WindowsNeedNoRuler) {
    Node window = Layout::parse(R"(
        <Window title="幻宠" w="960" h="560" flow="row" gap="12" pad="20 70 20 20">
          <List name="list_view" w="260"><Item h="84"><Image name="img_head" w="64" h="64"/><Text name="txt_name"/></Item></List>
          <Box><Node name="node_effect" w="420" h="320"/><Text name="txt_cost" text="消耗"/><Button name="btn_level" text="激活"/></Box>
        </Window>)");
    EXPECT_EQ(reports, std::vector<std::string>());
    root.add(window).setPosition(0, 0);
    EXPECT_EQ(window.get<Text>("txt_title").text(), "幻宠");
    EXPECT_TRUE(window.get<Button>("btn_close"));
    ListView list = window.get<ListView>("list_view");
    // The 70 in pad is room at the top for the title: 560 - 70 - 20 leaves a height of 470.
    EXPECT_EQ(list.worldBox(), (Rect{20, 20, 260, 470}));
    EXPECT_EQ(list.items().size(), 0u) << "the first item is the model";
    list.pushModel().get<Text>("txt_name").set("灵狐");
    // Items count from 1. The list's top edge is at 20 + 470 = 490, and 490 - 84 = 406.
    EXPECT_EQ(list.item(1).worldBox(), (Rect{20, 406, 260, 84}));
    // The box takes the rest of the row; what is in it stands in its middle, from the top down.
    Rect effect = window.get("node_effect").worldBox(), cost = window.get("txt_cost").worldBox(),
         button = window.get("btn_level").worldBox();
    // The box starts at 20 + 260 + 12 = 292 and reaches to 940, so it is 648 wide.
    EXPECT_NEAR(effect.centre().x, 292 + 648 / 2, 1);
    EXPECT_NEAR(button.centre().x, effect.centre().x, 1);
    // No gap is given in this box, so the usual 8 points lie between its children.
    EXPECT_EQ(effect.y - 8, cost.y + cost.h);
    EXPECT_EQ(cost.y - 8, button.y + button.h);
}

TEST_F(LayoutTest, PlacesByPointEdgeAndShare) {
    // Inside the padding the outer box runs from 10 to 390 and from 10 to 290. At the right top
    // with x -5 the left edge is 390 - 40 - 5 = 345. The grid is 90 by 50 and centred, so its
    // third cell starts at 155, 125, the lower left. The growing node gets 380 - 80 - 8 = 292. A
    // node placed by x and y counts from the outer corner, without the padding.
    struct { const char* xml; Rect box; } cases[] = {
        {R"(<Node name="a" x="10" y="20" w="50%" h="40"/>)", {10, 20, 200, 40}},
        {R"(<Node name="a" x="200" y="100" anchor="0.5 1" w="40" h="40"/>)", {180, 60, 40, 40}},
        {R"(<Node name="a" at="right top" x="-5" w="40" h="40"/>)", {345, 250, 40, 40}},
        {R"(<Node name="a" at="bottom" w="40" h="40"/>)", {180, 10, 40, 40}},
        {R"(<Box flow="row" align="spread"><Node w="40" h="10"/><Node name="a" w="40" h="10"/></Box>)", {350, 145, 40, 10}},
        {R"(<Box flow="row" align="right top" h="100%"><Node w="40" h="10"/><Node name="a" w="30" h="10"/></Box>)", {360, 280, 30, 10}},
        {R"(<Box flow="grid" columns="2" gap="10"><Node w="40" h="20"/><Node w="40" h="20"/><Node name="a" w="40" h="20"/></Box>)",
         {155, 125, 40, 20}},
        {R"(<Box flow="row"><Node w="80" h="10"/><Node name="a" h="10" grow="1"/></Box>)", {98, 145, 292, 10}},
    };
    for (const auto& [xml, box] : cases) {
        Node layout = Layout::parse("<Box w='400' h='300' pad='10'>" + std::string(xml) + "</Box>");
        Rect found = boxOf(layout, "a");
        EXPECT_TRUE(found == box) << xml << ": " << found.x << " " << found.y << " " << found.w << " " << found.h;
    }
    EXPECT_EQ(reports, std::vector<std::string>());
}

TEST_F(LayoutTest, TemplatesPassAttributesOn) {
    Node layout = Layout::parse(R"(
        <Box>
          <Template name="Price"><Node flow="row"><Image picture="$icon" w="20" h="20"/><Text name="txt" text="$text元"/></Node></Template>
          <Price name="first" icon="a.png" text="5"/>
          <Price name="second" icon="b.png" text="$6" visible="no"><Text name="more"/></Price>
        </Box>)");
    EXPECT_EQ(layout.get("first").get<Text>("txt").text(), "5元");
    EXPECT_EQ(layout.get("second").get<Text>("txt").text(), "$6元");
    // The picture comes first in the template, so it is the first child.
    EXPECT_EQ(layout.get("second").children()[0].as<Image>().picture(), "b.png");
    EXPECT_FALSE(layout.get("second").visible());
    EXPECT_TRUE(layout.get("second").child("more"));
    EXPECT_EQ(reports, std::vector<std::string>());
}

TEST_F(LayoutTest, AHotUpdateReplacesOneFileOfTemplates) {
    // Parses anew each time, so it shows which templates are in force at that moment.
    const auto widthOfATab = [] { return Layout::parse("<Tab/>").width(); };
    const float packaged = widthOfATab();
    {
        UserFolder folder;
        Files::addSearchPath(Files::writablePath() + "update", Files::At::front);
        // This file hides the packaged one of the same path only. "Heading" also exists in another
        // file, so it is reported as a second one, on the third line of this text.
        Files::write("update/uilayout/templates/ui/hosts.xml", R"(<Templates>
            <Template name="Tab"><Node w="7" h="7"/></Template>
            <Template name="Heading"><Node/></Template></Templates>)");
        EXPECT_EQ(widthOfATab(), 7);
        EXPECT_EQ(folder.messages, std::vector<std::string>{"uilayout/templates/ui/hosts.xml:3: a second template \"Heading\""});
    }
    EXPECT_EQ(widthOfATab(), packaged);
}

// Hidden elements leave their room, texts take what they need, and the layout follows its content.
TEST_F(LayoutTest, ArrangesAnewWhatTheCodeChanged) {
    Node window = root.add(Layout::parse(R"(
        <Box gap="10" pad="0">
          <Box name="tabs" flow="row" align="left" gap="5" w="300" h="40"><Node name="a" w="50" h="40"/><Node name="b" w="50" h="40"/><Node name="c" w="50" h="40"/></Box>
          <Node name="more" w="100" h="60"/>
          <RichText name="txt" w="100"/>
          <List name="list" w="300" h="200" gap="0"><Item pad="0" gap="0" flow="column"><RichText name="line" w="100%"/><Node name="foot" w="20" h="10"/></Item></List>
        </Box>)"))
                      .setAnchor({0, 1})
                      .setPosition(0, 500);
    float line = window.get<RichText>("txt").set("一").textSize().h;
    // Three gaps of 10 between four children make the 30. The window was measured while the text
    // was still empty.
    EXPECT_EQ(window.height(), 40 + 60 + line + 200 + 30) << "an empty text has room for a line";
    window.get("a").setVisible(false);
    Layout::arrange(window.get("tabs"));
    EXPECT_EQ(window.get("b").worldBox().x, 0);
    // With the first tab hidden, b starts at 0 and c at 50 + 5.
    EXPECT_EQ(window.get("c").worldBox().x, 55);

    // Changes to visibility or text move nothing until arrange is called.
    window.get("more").setVisible(false);
    window.get<RichText>("txt").set("一<br/>二<br/>三");
    line = window.get<RichText>("txt").textSize().h;
    Layout::arrange(window);
    // Three children are left, so there are two gaps.
    EXPECT_EQ(window.height(), 40 + line + 200 + 20);
    // The anchor is the top edge, so the window grows downwards from 500, and its last child ends
    // at the bottom.
    EXPECT_EQ(window.get("list").worldBox().y + window.height(), 500);

    ListView list = window.get<ListView>("list");
    Node first = list.pushModel(), second = list.pushModel();
    second.get<RichText>("line").set("一<br/>二");
    // Arranging one cell fits its height to its text plus the 10 points of the foot, while the
    // width stays that of the list.
    Layout::arrange(second);
    EXPECT_EQ(second.height(), second.get<RichText>("line").textSize().h + 10);
    EXPECT_EQ(second.width(), 300);
    EXPECT_EQ(second.get("foot").worldBox().y, second.worldBox().y);
    EXPECT_LT(first.height(), second.height()) << "each cell has its own";
    EXPECT_EQ(reports, std::vector<std::string>());
}

TEST_F(LayoutTest, FaultsAreReportedWithTheirLine) {
    struct { const char *xml, *report; } cases[] = {
        {"<Box>\n<Text texxt='a'/></Box>", "UI_x:2: Text has no \"texxt\""},
        {"<Box>\n\n<Buton/></Box>", "UI_x:3: unknown element \"Buton\""},
        {"<Box><Text w='wide'/></Box>", "UI_x:1: w=\"wide\" can't be read"},
        {"<Box w='100'>\n<Box flow='row' w='100'><Node w='80' h='5'/><Node w='80' h='5'/></Box></Box>",
         "UI_x:2: the children need 168 points of 100"},
        {"<Box><Template name='A'><A/></Template><A/></Box>", "UI_x:1: too many elements in each other"},
    };
    for (const auto& [xml, report] : cases) {
        reports.clear();
        // Such faults don't stop the parser: it still returns a layout, and the first report names
        // the file and line.
        EXPECT_TRUE(Layout::parse(xml, "UI_x"));
        ASSERT_FALSE(reports.empty()) << report;
        EXPECT_EQ(reports[0], report);
    }
    reports.clear();
    size_t nodes = scene::nodeCount();
    // These give no layout at all. Each is reported once, and the nodes made before the fault are
    // freed again.
    for (const char* xml : {"", "<Box><Text></Box>", "no xml", "<Unknown/>"}) EXPECT_FALSE(Layout::parse(xml, "UI_x"));
    EXPECT_EQ(reports.size(), 4u);
    EXPECT_EQ(scene::nodeCount(), nodes);
    EXPECT_FALSE(Layout::load("UI_none.csb"));
}

// Every widget and surface in one window; "gallery.png" in the temporary folder is there to be looked at.
TEST_F(LayoutTest, GalleryOfEverything) {
    // The path is relative, so the tests must run from the project's top folder.
    Files::addSearchPath("tests/engine", Files::At::front);
    // A layout is found by its bare name as well as with its folder.
    EXPECT_TRUE(Layout::exists("UI_gallery.csb"));
    Node window = Layout::load("uilayout/UI_gallery.csb");
    root.add(Image::create("backdrop")).setSize(View::design()).setPosition(View::centre());
    root.add(window).setPosition((View::design().w - window.width()) / 2, (View::design().h - window.height()) / 2);
    ListView list = window.get<ListView>("list_view");
    for (int i = 0; i < 9; ++i) {
        Node cell = list.pushModel();
        if (i == 1) cell.as<Image>().load("cell.selected");
        // There are nine cells and eight pictures, so the last cell shows the first picture again.
        cell.get<Image>("img_head").load("item." + std::to_string(i % 8));
        cell.get<Text>("txt_level").set("等级 " + std::to_string(i * 7 + 1));
        cell.get("img_red").setVisible(i % 3 == 0);
    }
    // A frame has to be drawn before there is a picture to save.
    View::frame();
    EXPECT_TRUE(View::savePicture(testing::TempDir() + "gallery.png"));
    EXPECT_EQ(reports, std::vector<std::string>());
}

TEST_F(LayoutTest, ATemplateOfATemplateTakesTheChildrenOfBothUses) {
    Node box = Layout::parse(R"(<Box>
        <Template name="Inner"><Node><Node name="a"/></Node></Template>
        <Template name="Outer"><Inner><Node name="b"/></Inner></Template>
        <Outer name="row"><Node name="c"/></Outer></Box>)",
                             "UI_x");
    std::string names;
    for (Node child : box.get("row").children()) names += child.name();
    // Children of the innermost template come first, then those given where it is used, then those
    // of the outermost use.
    EXPECT_EQ(names, "abc");
}

// The PC's first window is two thirds as large as a layout; there a thinner line falls between the pixels of some cells.
TEST(Layouts, LinesAreThickEnoughToBeSeen) {
    // The closing quote makes it match exactly 1, not 12, and [^>]* keeps the search inside one
    // tag.
    const std::regex kThin(R"(<Color[^>]* [wh]="1")");
    eachLine("uilayout", ".xml", [&](const ProjectLine& line) { EXPECT_FALSE(std::regex_search(line.text, kThin)) << line.row(); });
}

// The scale out of range is left at 1 and the whole text gives one report. The frame is drawn so
// that the outline really goes through rendering.
TEST_F(LayoutTest, HugeScalesAndOutlinesCostNothing) {
    Node box = root.add(Layout::parse(R"(<Box><Text name="txt" text="仙域" scale="9999" outline="#000000 9999"/></Box>)", "UI_x"));
    View::frame();
    EXPECT_EQ(box.get("txt").scale().x, 1);
    EXPECT_EQ(reports.size(), 1u);
}
