/*
 * Checks small helpers for texts, numbers, colours, rows, pictures and effects, mostly by what
 * they leave on nodes put under root. The tests move time on themselves, with frames() or by
 * stepping the clock and then running the scheduler. Callbacks write into told, which shows
 * afterwards whether and how often they ran. Where files must be fetched, a fake server holds the
 * answers and the test polls for them.
 */
#include <cmath>

#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/boxes.h"
#include "app/myutil/effects.h"
#include "app/myutil/flights.h"
#include "app/myutil/gray.h"
#include "app/myutil/labels.h"
#include "app/myutil/numbers.h"
#include "app/myutil/place.h"
#include "app/myutil/rich_texts.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "engine/http.h"
#include "engine/scheduler.h"
#include "native/downloads.h"
#include "ui/ui_test.h"

class HelpersTest : public UiTest {};

TEST_F(HelpersTest, CountDownsFollowTheServerClock) {
    Text text = Text::create();
    root.add(text);
    // The clock goes first, so that the scheduler finds the timers due that this step has made
    // due.
    auto pass = [](double seconds) {
        Clock::step(seconds);
        Scheduler::update();
    };
    net().setServerTime(1.8e12);
    MyUtil::showCountDown(text, 100, 2);
    EXPECT_TRUE(MyUtil::showCountDown(text, 1000, 2, [this] { told += "end"; }));      // takes the place of the first
    EXPECT_EQ(text.text(), "00:16:40");
    for (int i = 0; i < 10; ++i) pass(1);
    EXPECT_EQ(text.text(), "00:16:30");
    pass(600);                                     // away for ten minutes
    // 390 seconds are left, 1000 - 10 - 600. Minutes and seconds are cut out of "00:06:30" and
    // added up; a display of 388 to 390 passes, as the tick may lag a little behind.
    EXPECT_NEAR(numberOf(text.text().substr(3, 2)) * 60 + numberOf(text.text().substr(6)), 389, 1.1);
    for (int i = 0; i < 390; ++i) pass(1);
    EXPECT_EQ(text.text(), "00:00:00");
    EXPECT_EQ(told, "end");
    // Under one second no countdown starts: the call returns false and the number itself is
    // written.
    EXPECT_FALSE(MyUtil::showCountDown(text, 0.5));
    EXPECT_EQ(text.text(), "0.5");
}

TEST_F(HelpersTest, NumbersRollInOddSteps) {
    // The ticks fit whole steps: 147 in steps of 3 takes 49, 1000 in steps of 19 takes 53 with the
    // last one cut short, and 100 down to 0 in steps of 3 takes 34.
    struct { int from, to; size_t ticks; } cases[] = {{0, 10, 10}, {0, 100, 100}, {0, 147, 49}, {0, 1000, 53}, {100, 0, 34}, {5, 5, 0}};
    for (const auto& [from, to, ticks] : cases) {
        Text text = Text::create();
        root.add(text);
        std::vector<double> shown;
        int ends = 0;
        // The format function is called with each number that is shown, so it serves to record
        // them.
        auto noteShown = [&](double number) {
            shown.push_back(number);
            return numberText(number);
        };
        MyUtil::runNumber(text, from, to, {.format = noteShown, .ended = [&] { ++ends; }});
        // The longest roll has 100 ticks and must end within these 80 frames, so a tick is not the
        // same as a frame.
        frames(80);
        // One more than the ticks, as the starting number is shown, too. From 5 to 5 that is all,
        // and ended is not called.
        EXPECT_EQ(shown.size(), ticks + 1) << from << " to " << to;
        EXPECT_EQ(shown.back(), to);
        EXPECT_EQ(ends, ticks ? 1 : 0);
    }
}

TEST_F(HelpersTest, NumbersAsTexts) {
    struct Number { Value number; const char* text; };
    // placeholder
    const Number numbers[]{
        {9999, "9999"}, {12345, "1万"}, {1e8, "1亿"}, {"123456789", "1亿2345万"}, {-50000, "-50000"}, {"x", ""}, {{}, ""},
    };
    for (const auto& [number, text] : numbers) EXPECT_EQ(MyUtil::formatNum(number), text);
    struct Grade { int grade; const char *text, *level; };
    // A ten is written as "0" and 1 is left out before it, so 12 gives "0", "2" while 25 gives
    // "2", "0", "5". In 105 nothing marks the missing ten. The second check puts "a" in the place
    // of that "0" and drops the "j" at the end.
    const Grade grades[]{
        {5, "5\nj", "5"}, {10, "0\nj", "a"}, {12, "0\n2\nj", "a\n2"}, {25, "2\n0\n5\nj", "2\na\n5"}, {105, "1\nb\n5\nj", "1\nb\n5"},
        {0, "", ""},
    };
    for (const auto& [grade, text, level] : grades) {
        EXPECT_EQ(MyUtil::getDengJiePath(grade), text);
        EXPECT_EQ(MyUtil::getDengJiePath(grade, {.grade = "", .ten = "a", .only_num = true}), level);
    }
    // A stray continuation byte stays with the character before it. The others are characters of
    // two, four and one bytes.
    EXPECT_EQ(MyUtil::convertToCharTable("仙\x80é𠀀a"), (std::vector<std::string>{"仙\x80", "é", "𠀀", "a"}));
}

TEST_F(HelpersTest, RichTextsTakeTheColourOfTheirCondition) {
    Text place = Text::create();
    root.add(place);
    struct Case { int kind, have, need; bool reverse, green; };
    // Equal numbers are the edge: 5 of 5 is green for kind 3, but not for kinds 5 and 6. The two
    // rows of kind 2 differ in reverse alone, which turns the colour round.
    const Case cases[]{
        {2, 3, 5, false, false}, {2, 3, 5, true, true},  {3, 5, 5, false, true},  {4, 3, 5, true, false},
        {5, 5, 5, false, false}, {5, 4, 5, false, true}, {6, 5, 5, false, false},
    };
    UIRichText text;
    for (const auto& [kind, have, need, reverse, green] : cases) {
        UIRichText before = text;
        text = MyUtil::setItemRicTxt(text, place, kind, {.str = "x", .num1 = have, .num2 = need, .reverse = reverse, .pre_str = "有"});
        // Empty in the first round only. From then on the text that was passed in must come back,
        // not a new one beside it.
        EXPECT_TRUE(!before || text == before);
        EXPECT_EQ(text.getString().find("#00FF00") != std::string::npos, green) << "kind " << kind << " of " << have << " and " << need;
        EXPECT_TRUE(text.getString().starts_with("有"));
    }
    Text cost = Text::create("还需%s级，共%s%%");
    // The first call fills in the placeholders, yet the second must find them again, and must
    // reuse the child that the first one made.
    MyUtil::richText(cost, 5, {.value1 = 30});
    EXPECT_EQ(MyUtil::richText(cost, 6, {.value1 = 40}).plain(), "还需6级，共40%");
    EXPECT_EQ(cost.childCount(), 1u);
    EXPECT_EQ(plainText(MyUtil::getMagicAttrTxt("attack_zl", List{0.05, 0.07})), "攻击加成：5%-7%");
    EXPECT_EQ(MyUtil::getMagicAttrTxt("mixAttack_zl_a", 12, {.value_color = "#FF0000"}),
              "<font color='#BE8F55'>攻击：</font><font color='#FF0000'>12</font>");
}

TEST_F(HelpersTest, GreyCanBeUndone) {
    UIRichText rich = UIRichText::create({.fontColor = "#102030"}, root);
    rich.setString("<font color='#FFDE78'>a</font><font color=#00FF00>b</font>");
    Text text = Text::create("t", 20, {1, 2, 3});
    Button button = Button::create("b");
    // Greyed twice on purpose: if the second call took the grey for the original colour, undoing
    // it would bring back grey.
    for (int twice = 0; twice < 2; ++twice) {
        MyUtil::setGray(rich, true);
        MyUtil::setGray(text, true);
        MyUtil::setButtonEnable(button, false);
    }
    // The quotes round a colour, or their absence, are kept. AAAAAA is 170 in each channel.
    EXPECT_EQ(rich.getString(), "<font color='#AAAAAA'>a</font><font color=#AAAAAA>b</font>");
    EXPECT_EQ(text.color(), (Color{170, 170, 170}));
    EXPECT_TRUE(button.gray() && !button.touchable());
    MyUtil::setGray(rich, false);
    MyUtil::setGray(text, false);
    MyUtil::setButtonEnable(button, true);
    EXPECT_EQ(rich.getString(), "<font color='#FFDE78'>a</font><font color=#00FF00>b</font>");
    EXPECT_EQ(rich.getFontColor(), "#102030");
    EXPECT_EQ(text.color(), (Color{1, 2, 3}));
    EXPECT_TRUE(!button.gray() && button.touchable());
}

TEST_F(HelpersTest, ACheckBoxSavesItsSetting) {
    CheckBox box = CheckBox::create();
    root.add(box).setPosition(100, 100);
    Text label = Text::create("跳过动画");
    box.add(label, 0, "txt").setPosition(120, 16);
    UserConfig::reloadData();
    MyUtil::createCheckBox(box, "testSkip");
    EXPECT_TRUE(!box.selected() && box.fields()["is_play"] == true);
    // The tap is on the label, not on the box, and must switch it all the same. is_play is the
    // opposite of selected.
    tap(label);
    EXPECT_TRUE(box.selected() && box.fields()["is_play"] == false);
    // Reading the settings anew shows that the tap has saved the value and not just changed it in
    // memory.
    UserConfig::reloadData();
    EXPECT_EQ(UserConfig::getConf("testSkip"), 1);
}

TEST_F(HelpersTest, RowsSkipWhatIsHidden) {
    std::vector<Node> row;
    for (float width : {50.f, 9.f, 60.f, 70.f}) row.push_back(Node::create().setSize({width, 20}).setPosition(500, 30));
    row[1].setVisible(false);
    MyUtil::arrangeInRow(row, 4, {.startX = 10});
    // The hidden node stays at 500 and takes up neither width nor gap: the next one stands at 10 +
    // 50 + 4 = 64.
    EXPECT_EQ((std::vector{row[0].x(), row[1].x(), row[2].x(), row[3].x()}), (std::vector{10.f, 500.f, 64.f, 132.f}));
    // From the right the last one stands at startX, and the others follow to the left: 300 - 70 -
    // 4 = 226, then 226 - 60 - 4 = 162.
    MyUtil::arrangeInRowRight(row, 4, {.startX = 300});
    EXPECT_EQ((std::vector{row[0].x(), row[2].x(), row[3].x()}), (std::vector{162.f, 226.f, 300.f}));

    MyUtil::RowOfClones three = MyUtil::createOneRow(row[0], 3, 10);
    // Three cells of 50 with two gaps of 10 make 170; the third begins at 2 * 60 = 120.
    EXPECT_EQ(three.row.width(), 170) << "no gap behind the last one";
    EXPECT_EQ(three.cells[2].x(), 120);
}

// The server names pictures that are not on the device: the view shows them when they have come, if it is still there.
TEST_F(HelpersTest, PicturesAreFetched) {
    Http::Fake server;
    server.answer("pet.png", 200, "no picture, but a file");
    CCDownManager::setAddress("https://host/res");
    Image view = Image::create(), gone = Image::create();
    root.add(view);
    root.add(gone);
    MyUtil::downAndLoadTexture(view, "imgbg/pet.png");
    MyUtil::downAndLoadTexture(gone, "imgbg/pet.png");
    EXPECT_FALSE(view.visible());
    // Removed while its picture is still on the way, so the answer arrives for a view that has
    // left the scene.
    gone.remove();
    for (int i = 0; i < 5; ++i) {
        Http::poll();
        frames(1);
    }
    EXPECT_TRUE(view.visible());
    EXPECT_EQ(view.picture(), "imgbg/pet.png");
    MyUtil::downAndLoadTexture(view, "img_plain.png");
    EXPECT_EQ(view.picture(), "img_plain.png");
    // Two views wanted the same picture and shared one request. The picture that is on the device
    // asked for nothing.
    EXPECT_EQ(server.asked.size(), 1u);
}

TEST_F(HelpersTest, EffectsEndAsTheyWereAsked) {
    Node place = root.add(Node::create()).setSize({100, 100});
    // The first callback assigns and the second appends, so told is "." only if the first never
    // ran.
    MyUtil::showBinEffect(409001, place, {.loop = 1}, [this] { told = "ended"; });
    MyUtil::showBinEffect(409001, place, {.loop = 1}, [this] { told += "."; });
    MyUtil::showBinEffect(409002, place, {.delay = 2});
    EXPECT_FALSE(MyUtil::showBinEffect("409003", place));
    EXPECT_EQ(place.childCount(), 2u);
    // Long enough for the effect without a delay; the delayed one is still there and needs the
    // second 70 frames.
    frames(70);
    EXPECT_EQ(told, ".") << "the first was replaced by the second";
    EXPECT_EQ(place.childCount(), 1u);
    frames(70);
    EXPECT_FALSE(MyUtil::hasBinEffect(place));
}

// An effect's art is a picture and a list of its frames. Until both have come, a glow stands in.
TEST_F(HelpersTest, EffectsAreFetchedAndPlayed) {
    Http::Fake server;
    // A binary PPM: the header promises 16 x 8 pixels, so 16 * 8 * 3 bytes must follow.
    const char head[] = "P6 16 8 255\n";
    server.answer("999022.json", 200, "[[[0, 0, 8, 8, -1, 4, 0], [8, 0, 4, 8, 5, 4, 2]]]");
    server.answer("999022.png", 200, head + std::string(16 * 8 * 3, '\x7f'));
    CCDownManager::setAddress("https://host/res");
    Node place = root.add(Node::create()).setSize({100, 100});
    // Lets the fetched files be found by their usual relative names.
    Files::addSearchPath(Files::writablePath() + "DownLoad/", Files::At::front);
    Image light = MyUtil::showBinEffect(999022, place, {.loop = 5}, [this] { told += "ended"; });
    EXPECT_TRUE(light.child("glow"));
    // Answers are taken in first, then the scheduler and a frame run, so that what waits for a
    // file can go on. The list and the picture are two requests.
    for (int i = 0; i < 4; ++i) {
        Http::poll();
        Scheduler::update();
        frames(1);
    }
    CCDownManager::setAddress("");
    EXPECT_EQ(server.asked.size(), 2u);
    EXPECT_FALSE(light.child("glow"));
    EXPECT_EQ(light.picture(), "effect/999022.png");
    EXPECT_EQ(light.size(), (Size{8, 8}));
    frames(1, 0.1);
    EXPECT_EQ(light.size(), (Size{4, 8})) << "this one stands turned in the sheet";
    EXPECT_EQ(light.position(), (Vec2{50, 50}));
    EXPECT_EQ(told, "");
    // One second is enough for five rounds of two pictures. The node then goes, which leaves the
    // handle empty.
    frames(10, 0.1);
    EXPECT_EQ(told, "ended");
    EXPECT_FALSE(light);
}

TEST_F(HelpersTest, CoinsFlyToTheBarAndLeaveNothing) {
    root.add(LayerManager::init());
    Node bar = show(R"(<Node><Image name="img_gold" picture="icon.coin"/></Node>)");
    frames(1);
    // Counted after a frame with layers and bar in place, so that any later difference comes from
    // the coins or flowers.
    size_t nodes = scene::nodeCount();
    auto landed = [this] { told += "!"; };
    MyUtil::runGoldAction({.node = bar, .callback = landed});
    EXPECT_EQ(scene::nodeCount(), nodes) << "outside of the game";
    MAIN_IS_IN_GAME = true;
    MyUtil::runGoldAction({.node = bar, .callback = landed});
    EXPECT_EQ(scene::nodeCount(), nodes + 20);
    frames(100);
    // Twenty coins, but one call of the callback, and none from the attempt outside of the game.
    EXPECT_EQ(told, "!");
    EXPECT_EQ(scene::nodeCount(), nodes);
    MyUtil::runScreenFlower();
    frames(60);
    EXPECT_GT(scene::nodeCount(), nodes + 50);
    // A second call while flowers still fall clears them away at once instead of adding more.
    MyUtil::runScreenFlower();
    frames(1);
    EXPECT_EQ(scene::nodeCount(), nodes);
    MAIN_IS_IN_GAME = false;
    LayerManager::dispose();
}
