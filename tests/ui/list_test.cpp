/*
 * Checks how Com_listView, Com_TableView and Com_pageViewLarge turn data into cells, in windows
 * parsed from short markup strings. The fixture puts up one list of two columns; fill() builds a
 * view on it and shown() reads the cells back as one string, so that a test can compare a whole
 * list at once. Callbacks append to told, so the order in which they run is checked along with
 * their arguments.
 */
#include "app/ui/widgets/Com_TableView.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/Com_pageViewLarge.h"
#include "ui/ui_test.h"

class ListTest : public UiTest {
protected:
    Node window = show(
        R"(<Box><List name="list" w="200" h="170" gap="10"><Item w="95" h="40" picture="cell"><Text name="txt"/></Item></List></Box>)");
    Com_listView fill(const Value& data, ListOptions options = {}) {
        return {window.get("list"), data, std::move(options), [](Node cell, const Value& item) {
            // The same cell is rendered again when the data change, so the child is added only if
            // it is not there yet; otherwise cells would collect one more with each setData.
            if (!cell.child("made")) cell.add(Node::create("made"));
            cell.get<Text>("txt").set(item);
        }};
    }
    std::string shown(const Com_listView& list) {  // what the player sees; "-" is a blank cell
        std::string text;
        for (const Node& cell : list.getItems())
            if (cell.shown()) text += cell.get("txt").shown() ? cell.get<Text>("txt").text() : "-";
        return text;
    }
};

// Two cells of 95 and a gap of 10 fill the width of 200, so the third cell begins the second row,
// 40 + 10 lower, with y growing upwards. repeatX = 5 pads three items to five cells but is no
// upper limit: six items give six cells.
TEST_F(ListTest, CellsStandInRowsAndStayWhenTheDataChange) {
    Com_listView list = fill(List{"a", "b", "c"}, {.repeatX = 5});
    EXPECT_EQ(shown(list), "abc--");
    Node first = list.getItemAtIndex(1), third = list.getItemAtIndex(3);
    EXPECT_EQ(third.worldBox().x, first.worldBox().x);
    EXPECT_EQ(third.worldBox().y, first.worldBox().y - 50);
    Node made = first.child("made");
    list.setData(List{"d"});
    EXPECT_EQ(shown(list), "d----");
    // A cell that has lost its item is darker, and gets its colour back once an item returns to
    // it.
    EXPECT_LT(third.color().r, first.color().r);
    list.setData(List{"e", "f", "g", "h", "i", "j"});
    EXPECT_EQ(third.color().r, first.color().r);
    EXPECT_EQ(shown(list), "efghij");
    EXPECT_EQ(list.getItemAtIndex(1).child("made"), made);
    EXPECT_EQ(shown(fill(List{}, {})), "");
    // hideTailItem hides the two padding cells instead of leaving them blank, so shown() skips
    // them and no "-" appears.
    EXPECT_EQ(shown(fill(List{"k"}, {.repeatX = 3, .hideTailItem = true})), "k");
}

TEST_F(ListTest, AnEmptyListSaysSoInItsMiddle) {
    Node log = show(
        R"(<Box w="300" h="200"><List name="log" w="100" h="90"><Item w="100" h="20"/></List><None of="log" text="暂无记录"/></Box>)");
    Com_listView list(log.get("log"), List{}, [](Node, const Value&) {});
    Node words = log.get("none_of_log");
    EXPECT_TRUE(words.shown());
    EXPECT_EQ(words.worldBox().centre(), list.worldBox().centre());
    list.setData(List{"a"});
    EXPECT_FALSE(words.shown());
}

// The four records are all empty, so a line must be tied to its cell by identity: compared by
// content, a and b would be equal and the first cell would stay where it was. Three draws fill the
// list, and moving up by one line adds a single draw, for d.
TEST_F(ListTest, TheCellsOfALogMoveUpWithTheirLines) {
    Value a = Record{}, b = Record{}, c = Record{}, d = Record{};
    int drawn = 0;
    Node log = show(R"(<List name="log" w="100" h="90"><Item h="20" w="100"/></List>)");
    Com_listView list(log, List{a, b, c}, [&](Node cell, const Value& line) {
        if (!cell.fields()["line"] || cell.fields()["line"] != line) ++drawn;
        cell.fields().set("line", line);
    });
    Node second = list.getItemAtIndex(2);
    list.setData(List{b, c, d});
    EXPECT_EQ(list.getItemAtIndex(1), second);
    EXPECT_EQ(drawn, 4);
    EXPECT_GT(second.worldBox().y, list.getItemAtIndex(3).worldBox().y);
    list.setData(List{d});
    EXPECT_EQ(drawn, 4);
    EXPECT_EQ(list.getItemNums(), 1);
}

TEST_F(ListTest, OneCellIsSelected) {
    Com_listView list = fill(List{"a", "b", "c"});
    auto onSelected = [&](Node, const Value& item, int index) { told += "+" + item.str() + std::to_string(index); };
    list.addSelectListener(onSelected, [&](Node, const Value& item) { told += "-" + item.str(); });
    tap(list.getItemAtIndex(2));
    tap(list.getItemAtIndex(3));
    list.setSelected(3);
    // Selecting the cell that is already selected first deselects it and then selects it again,
    // hence the last "-c+c3".
    EXPECT_EQ(told, "+b2-b+c3-c+c3");
    EXPECT_EQ(list.getItemAtIndex(3).as<Image>().picture(), "cell.selected");
    EXPECT_EQ(list.getItemAtIndex(2).as<Image>().picture(), "cell");
    list.setSelected(-1);
    EXPECT_EQ(list.getSelected(), -1);
    EXPECT_EQ(list.getItemAtIndex(3).as<Image>().picture(), "cell");
}

// Panels rebuild a list on the same node whenever the tab beside it changes, also from within its own callbacks.
TEST_F(ListTest, ANewListTakesThePlaceOfTheOldOne) {
    size_t before = 0;
    for (int i = 0; i < 3; ++i) {
        Com_listView old = fill(List{"a", "b"});
        old.addSelectListener([&](Node) {
            fill(List{"x", "y", "z"}).addSelectListener([&](Node, const Value& item) { told += item.str(); });
        });
        tap(old.getItemAtIndex(1));
        tap(Com_listView(window.get("list").id()).getItemAtIndex(2));
        frames(2);
        // Counted after the second round and compared after the third, so a list that left nodes
        // behind on being replaced would show as growth.
        if (i == 1) before = scene::nodeCount();
    }
    EXPECT_EQ(told, "yyy");
    EXPECT_EQ(scene::nodeCount(), before);
    Com_listView(window.get("list").id()).reset();
    frames(1);
    EXPECT_TRUE(window.get<ListView>("list").items().empty());
    EXPECT_EQ(shown(fill(List{"n"})), "n");
}

TEST_F(ListTest, LongListsAreBuiltAFewCellsAFrame) {
    Value data = Value::list();
    for (int i = 1; i <= 60; ++i) data.push(i % 10);
    bool ready = false;
    Com_listView list(window.get("list"), data, {.delayRender = true},
                      [](Node cell, const Value& item) { cell.get<Text>("txt").set(item); }, [&] { ready = true; });
    // Only a first batch of the 60 cells may exist right after construction; the ready callback
    // has to wait for the rest.
    EXPECT_LT(window.get<ListView>("list").items().size(), 15u);
    EXPECT_FALSE(ready);
    list.setSelected(31);                          // is built when it is asked for
    EXPECT_EQ(list.getItemAtIndex(31).get<Text>("txt").text(), "1");
    frames(10);
    EXPECT_TRUE(ready);
    bool end = false;
    list.addScrollEndListener([&](bool atEnd) { end = atEnd; });
    EXPECT_FALSE(end);
    list.jumpToIndex(60);
    EXPECT_TRUE(end);
}

TEST_F(ListTest, TablesAndPages) {
    Node other = show(R"(<Box><Table name="table" w="200" h="100"><Item w="200" h="40"><Text name="txt"/></Item></Table>
                         <Page name="page" w="200" h="100"><Item w="95" h="40"><Text name="txt"/></Item></Page></Box>)");
    auto render = [](Node cell, const Value& item) { cell.get<Text>("txt").set(item); };
    Value data = List{"a", "b", "c", "d", "e"};
    Com_TableView table(other.get("table"), data, {}, render);
    // The table counts its cells from 0 while the callback's index counts from 1: tapping cell 1
    // reports "b2".
    table.addCellTouched([&](Node, const Value& item, int index) { told += item.str() + std::to_string(index); });
    tap(table.getCellAtIndex(1));
    // The data change first and the table is told afterwards; the cell of "a" then moves from
    // index 0 to 1.
    data.insert(1, "new");
    table.insertCellAtIndex(0);
    EXPECT_EQ(table.getCellAtIndex(1).get<Text>("txt").text(), "a");
    EXPECT_FALSE(table.getCellAtIndex(5)) << "it is not visible";

    Com_pageViewLarge pages(other.get("page"), data, {.repeatX = 4, .hideTailItem = true}, render);
    pages.addSelectListener([&](Node, const Value& item) { told += item.str(); }).setSelected(5);
    // With the inserted row there are six items, at four to a page.
    EXPECT_EQ(pages.pageCount(), 2);
    EXPECT_EQ(told, "b2d");
}
