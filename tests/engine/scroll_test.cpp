/*
 * Scrolls lists, pages and tables with simulated fingers and with direct jumps, then reads offsets
 * and boxes. The fixture's drag moves the clock between touches, because the speed at which a view
 * is thrown depends on time. listOf builds a list whose items write their number into tapped, so a
 * test can tell a tap from a drag. World coordinates grow upwards, whereas the offset counts from
 * the top of the content.
 */
#include "engine/scroll.h"
#include "engine/input.h"
#include "engine/scene_fixture.h"

class ScrollTest : public SceneTest {
protected:
    // Moves a finger in ten steps, a frame each, and lifts it.
    void drag(Vec2 from, Vec2 to, double restBeforeEnd = 0) {
        Input::touch(Touch::Began, from);
        for (int i = 1; i <= 10; ++i) {
            frames(1);
            Input::touch(Touch::Moved, from + (to - from) * (static_cast<float>(i) / 10));
        }
        // A rest before lifting lets the speed die down, so the view stays where the finger left
        // it.
        if (restBeforeEnd > 0) frames(1, restBeforeEnd);
        Input::touch(Touch::Ended, to);
    }
    ListView listOf(int count, Size size = {200, 300}) {
        ListView list = root.add(ListView::create(size)).as<ListView>();
        // The list's top edge is at 100 + 300 = 400, so item 1 covers y 350 to 400.
        list.setPosition(100, 100);
        for (int i = 1; i <= count; ++i) {
            Node item = list.push(Node::create("item" + std::to_string(i)));
            item.setSize({200, 50}).onClick([this, i] { tapped = i; });
        }
        return list;
    }
    int tapped = 0;
};

TEST_F(ScrollTest, ItemsStandInOrderAndFollowTheirSizes) {
    ListView list = listOf(3);
    list.setSpacing(10);
    EXPECT_EQ(list.item(1).worldBox(), (Rect{100, 350, 200, 50}));
    list.item(1).setSize({200, 80});               // a text in it grew
    // Item 1 now reaches down to 320, so the new one stands at 320 - 10 - 20 = 290. The next
    // visible one follows at 290 - 10 - 50 = 230.
    list.insert(Node::create("new"), 2).setSize({200, 20});
    list.item(3).setVisible(false);
    frames(1);
    list.doLayout();
    EXPECT_EQ(list.indexOf(list.get("new")), 2);
    EXPECT_EQ(list.item(2).worldBox(), (Rect{100, 290, 200, 20}));
    EXPECT_EQ(list.item(4).worldBox(), (Rect{100, 230, 200, 50}));     // the hidden one takes no room
    ListView copy = list.clone().as<ListView>();
    copy.item(1).remove();
    EXPECT_EQ(copy.items().size(), 3u);
    EXPECT_EQ(list.items().size(), 4u);
}

TEST_F(ScrollTest, FingersScrollAndTapsReachItems) {
    ListView list = listOf(20);
    Input::tap({150, 380});
    EXPECT_EQ(tapped, 1);
    drag({150, 200}, {150, 300}, 0.2);
    EXPECT_EQ(tapped, 1) << "a drag is no tap";
    EXPECT_NEAR(list.offset(), 100, 12);
    drag({150, 200}, {150, 300});                  // thrown: it runs on
    float lifted = list.offset();
    frames(10);
    EXPECT_GT(list.offset(), lifted + 50);
    // A touch on a running list only stops it; the item under it must not hear of it.
    Input::tap({150, 380});
    EXPECT_EQ(tapped, 1) << "it is stopped";
    drag({150, 200}, {150, 300});
    frames(60);
    Input::tap({150, 380});
    EXPECT_GT(tapped, 5) << "it looks still, though it has not quite run out";
    // Twenty items of 50 make 1000, and 300 of them are in view, so the end is at 700.
    drag({150, 200}, {150, 390});
    drag({150, 200}, {150, 390});
    drag({150, 200}, {150, 390});
    frames(45);
    EXPECT_EQ(list.offset(), 700) << "a throw over the end soon comes back to it";
    EXPECT_TRUE(list.atEnd());
}

TEST_F(ScrollTest, AQuickMouseThrowsNoFartherThanASlowOne) {
    // With 200 items neither throw comes near the end, which would cut both to the same offset.
    ListView slow = listOf(200), quick = listOf(200);
    quick.setPosition(400, 100);
    drag({150, 200}, {150, 300});
    frames(200);
    Input::touch(Touch::Began, {450, 200});
    // Both drags cover 100 in ten frames. Measured between two single moves, though, the quick one
    // would run at 1.25 / 0.00001 = 125000 units a second, against about 600 for the slow one.
    for (int i = 1; i <= 80; ++i) {                // eight moves are told in one frame, microseconds apart
        if (i % 8 == 1) frames(1);
        Clock::step(0.00001);
        Input::touch(Touch::Moved, {450, 200 + i * 1.25f});
    }
    Input::touch(Touch::Ended, {450, 300});
    frames(200);
    EXPECT_NEAR(quick.offset(), slow.offset(), 30);
}

TEST_F(ScrollTest, JumpsKnowWhatWasJustAdded) {
    ListView list = listOf(20);
    int scrolled = 0;
    list.onScroll([&] { ++scrolled; });
    list.jumpToItem(5);
    // Four items of 50 lie above item 5. The jump and its onScroll call happen at once, without a
    // frame.
    EXPECT_EQ(list.offset(), 200);
    EXPECT_EQ(scrolled, 1);
    list.push(Node::create()).setSize({200, 100});
    list.jumpToPercent(100);
    // The new item counts before any layout frame: 1000 + 100 - 300 = 800.
    EXPECT_EQ(list.offset(), 800);
    list.jumpTo(list.item(10));                    // their middles meet
    // The middle of item 10 is at 9 * 50 + 25 = 475, and half the view is 150.
    EXPECT_EQ(list.offset(), 325);
    // The following items move up, so removing number 1 repeatedly takes the first 18. What
    // remains is 200 high, less than the view.
    for (int i = 0; i < 18; ++i) list.item(1).remove();
    frames(2);
    EXPECT_EQ(list.offset(), 0);
    EXPECT_TRUE(list.atEnd());
}

TEST_F(ScrollTest, PagesTurnOneByOneInsideAList) {
    ScrollView outer = root.add(ScrollView::create({300, 300})).as<ScrollView>();
    outer.setInnerSize({300, 900});
    PageView pages = outer.add(PageView::create({300, 300})).as<PageView>();
    // The outer view starts at the top of its 900, where the pages fill y 600 to 900. Both views
    // lie under the finger, and the main direction of the drag decides which one moves.
    pages.setPosition(0, 600);
    for (int i = 0; i < 3; ++i) pages.addPage(Node::create()).setSize({300, 300});
    int told = 0;
    pages.onPage([&](int page) { told = page; });
    drag({200, 150}, {100, 160});
    frames(60);
    EXPECT_EQ(pages.current(), 2);
    EXPECT_EQ(told, 2);
    EXPECT_EQ(outer.offset(), 0);
    drag({200, 100}, {190, 200});                  // up and down belongs to the view around
    frames(60);
    EXPECT_EQ(pages.current(), 2);
    EXPECT_GT(outer.offset(), 90);
}

TEST_F(ScrollTest, TablesMakeOnlyTheRowsThatAreSeen) {
    TableView table = root.add(TableView::create({200, 300})).as<TableView>();
    int count = 1000, made = 0;
    auto makeRow = [&] {
        ++made;
        return Text::create().setAnchor({0, 0});
    };
    // Row numbers start at 1. The size callback and the fill callback have to agree on the height,
    // since rows are placed by the first and drawn by the second.
    table.setSource({[&] { return count; }, [](int i) { return Size{200, i == 1 ? 100.f : 50.f}; }, makeRow,
                     [](Node row, int i) { row.as<Text>().set(std::to_string(i)).setSize({200, i == 1 ? 100.f : 50.f}); }});
    // One row of 100 and four of 50 fill the 300.
    EXPECT_EQ(table.rows().size(), 5u);
    EXPECT_EQ(table.row(2).worldBox(), (Rect{0, 150, 200, 50}));
    for (int i = 0; i <= 100; ++i) {
        table.jumpToPercent(static_cast<float>(i));
        frames(1);
    }
    EXPECT_EQ(table.rows().back().as<Text>().text(), "1000");
    // Rows that leave the view are filled again for others, so a walk through all 1000 needs no
    // more than eight nodes.
    EXPECT_LE(made, 8);
    count = 2;
    table.reload(true);
    EXPECT_EQ(table.rows().size(), 2u);
    EXPECT_EQ(table.row(1).worldBox().y, 200);
}
