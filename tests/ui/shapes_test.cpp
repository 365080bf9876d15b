// The shapes that many windows share: costs, goals, goods, counts, drop-downs, sets, bars and figures.
#include "app/manager/config/wardrobe.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/ui/window.h"
#include "client_test.h"
#include "engine/input.h"
#include "engine/view.h"

namespace {

constexpr char kStone[] = "I2600001";

// Puts small windows into the running game, works them by taps and typed text, and compares what
// their nodes show. The constructor enters the game first, since show() needs the centre layer.
class Shapes : public ClientTest {
protected:
    Shapes() { enterGame(); }

    Node show(std::string_view xml) {
        Node window = LayerManager::getLayerByName("center_layer").layer.add(Layout::parse(xml));
        // setPosition counts in the parent's space, so the centre of the view is converted before
        // it is used.
        return window.setAnchor({0.5f, 0.5f}).setPosition(window.parent().toLocal(View::centre()));
    }
    static std::string words(std::string_view name, int position = 0) { return plainText(textOf(name, position)); }
    // Both the id and the realId stay the same from call to call, so a second message is about the
    // same stack of items.
    void receive(const char* id, int count) {
        Record item{{"id", id}, {"realId", "r1"}, {"count", count}, {"currentIndexX", 1}, {"currentIndexY", 0}};
        push(S_308_ItemChangeResp, {{"addList", List{item}}});
    }

    std::string told;                              // what callbacks wrote
};

// Three cells of 64 with two gaps of 6 fill the width of 204. Each round adds one reward, so one
// to five cells leave 1, 2, 3, 1 and 2 in the last row.
TEST_F(Shapes, RewardsThatDoNotFillTheirLastRowStandInItsMiddle) {
    Node list = show(R"(<Node><List name="list" w="204" h="134" gap="6"><Item w="64" h="64" pad="0"/></List></Node>)").get("list");
    Value rewards = List{};
    for (int inLastRow : {1, 2, 3, 1, 2}) {
        rewards.push(List{kStone, 1});
        MyUtil::showItems(list, rewards);
        const std::vector<Node> cells = Com_listView(list.id()).getItems();
        // Halfway between the last cell and the first cell of the last row. With four cells
        // inLastRow is 1, both are the same cell, and it has to stand in the middle by itself.
        const float middle = (cells.back().worldBox().centre().x + (cells.end() - inLastRow)->worldBox().centre().x) / 2;
        EXPECT_NEAR(middle, list.worldBox().centre().x, 1) << cells.size();
    }
}

TEST_F(Shapes, ACostFollowsTheBagUntilSomethingElseStandsThere) {
    CostLine cost(show("<Window><CostLine/></Window>").get("txt_cost"));
    cost.show({.id = kStone, .need = 5, .capped = true});
    EXPECT_TRUE(cost.markup().ends_with("<font color='#FF0000'>0/5</font>")) << cost.markup();
    receive(kStone, 8);
    // capped limits the amount shown to the need: 8 in the bag against 5 reads 5/5, not 8/5.
    EXPECT_TRUE(cost.markup().ends_with("<font color='#00FF00'>5/5</font>")) << cost.markup();
    cost.showText("已满级");
    // showText() ends the tie to the bag, so this later change must not write a cost over the
    // text.
    receive(kStone, 9);
    EXPECT_EQ(cost.markup(), "已满级");

    net().mGold = 200;
    net().mBindGold = 100;
    // Both kinds of gold count together: 200 + 100 just covers 300 and falls short of 301.
    EXPECT_TRUE(CostLine::priceText({300}).ends_with("'#00FF00'>300</font>"));
    EXPECT_TRUE(CostLine::priceText({301}).ends_with("'#FF0000'>301</font>"));
    // The third value is the amount at hand, given by the caller; 29 is less than 30, so the price
    // is red.
    EXPECT_EQ(CostLine::priceText({30, CostLine::kPoints, 29}), "<font color='#FF0000'>30</font>");
}

TEST_F(Shapes, ItemsAreReadInEveryFormOfTheTables) {
    auto read = [](const Value& items) {
        std::string all;
        for (const MyUtil::ItemInfo& item : MyUtil::itemsOf(items)) all += item.id.str() + "*" + item.count.str() + " ";
        return all;
    };
    // Both ; and | separate items, and an item without a count counts once.
    EXPECT_EQ(read("a,5;b|c,2"), "a*5 b*1 c*2 ");
    // A list of two strings is ambiguous. If the second is a plain number it is the count of the
    // first; in the next case it has an id of its own, so there are two items.
    EXPECT_EQ(read(List{"a", "5"}), "a*5 ");
    EXPECT_EQ(read(List{"a", "b,3"}), "a*1 b*3 ");
    EXPECT_EQ(read(List{List{"a", 5}, Record{{"itemId", "b"}, {"count", 2}}, Record{{"id", "c"}}}), "a*5 b*2 c*1 ");
    // An empty value and an empty string both give no items.
    EXPECT_EQ(read({}) + read(""), "");
}

TEST_F(Shapes, AGoalIsClaimedOnlyWhileItIsClaimable) {
    for (const char* cell : {"ClaimRow", "NarrowClaimRow", "ClaimCard"}) {
        Node window = show(formatText("<Window><%s name='cell' w='860' h='330'/></Window>", {cell}));
        ClaimRow row(window.get("cell"));
        // Shows the goal, taps the place of btn_get and returns what ran, then which of the four
        // nodes are visible, then the title of btn_get. The tap goes to a point on the screen, so
        // btn_go receives it when it stands there instead.
        auto state = [&](int status, bool leads) {
            told.clear();
            ClaimRow::Goal goal{.status = status, .rewards = "I2600001,2", .claim = [this] { told += "claim"; }, .unreachedTitle = "未达成"};
            if (leads) goal.go = [this] { told += "go"; };
            row.show(goal);
            step(0.5);
            Input::tap(row.get("btn_get").worldBox().centre());
            for (const char* name : {"btn_get", "btn_go", "img_get", "img_red"})
                if (row.get(name).shown()) told += std::string(" ") + name;
            return told + " " + row.get<Button>("btn_get").title();
        };
        EXPECT_EQ(state(0, false), " btn_get 未达成");
        // A claimable goal offers the claim even if it also has a go callback; that one takes over
        // only while the goal is unreached.
        EXPECT_EQ(state(1, true), "claim btn_get img_red 领取");
        EXPECT_EQ(state(2, true), " img_get 领取");
        // The title is written even though btn_get is hidden behind btn_go here, so it still ends
        // the string.
        EXPECT_EQ(state(0, true), "go btn_go 未达成");
        // Removed before the next round, whose window uses the same names and stands in the same
        // place.
        window.remove();
    }
}

// One cell is filled twice. The second goods have no discount, old price or limit, so whatever the
// first ones showed has to be hidden or emptied, and the button has to go back from 兑换 to its
// default title.
TEST_F(Shapes, ACellOfGoodsKeepsNothingOfTheGoodsBefore) {
    GoodsCell cell(show("<Window><GoodsCell name='cell'/></Window>").get("cell"));
    cell.show({.id = kStone,
               .price = {80},
               .oldPrice = 100,
               .discount = 0.7 * 10,
               .limit = GoodsCell::bought(3, 3),
               .soldOut = true,
               .buyTitle = "兑换"});
    EXPECT_EQ(words("txt_zhekou") + words("txt_yuanjia") + words("txt_limit"), "7折原价：100限购：3/3");
    // Sold out goods show a picture where the button was.
    EXPECT_TRUE(shown("img_buy") && !shown("btn_buy"));

    cell.show({.id = kStone, .price = {80}, .buy = [this] { told = "bought"; }});
    EXPECT_FALSE(shown("img_buy") || shown("img_zhekou") || shown("img_huajiaxian"));
    EXPECT_EQ(words("txt_limit"), "");
    tap("购买");
    EXPECT_EQ(told, "bought");
}

TEST_F(Shapes, ACountStaysWithinItsLimits) {
    int heard = 0;
    CountPicker picker(show("<Window><CountPicker name='lay_count'/></Window>").get("lay_count"),
                       {.least = 5, .most = 20, .step = 10, .atMost = "最多%d个", .changed = [&](int count) { heard = count; }});
    // The callback already runs during construction, with the lower limit as the starting count.
    EXPECT_EQ(heard, 5);
    // Typed text is brought into 5 to 20: too large a number becomes 20, while an empty field and
    // 0 become 5. The field is rewritten along with the count.
    for (auto [typed, count] : {std::pair{"15", 15}, {"999999999", 20}, {"", 5}, {"0", 5}}) {
        type("edit_count", typed);
        EXPECT_EQ(textOf("edit_count"), std::to_string(count));
        EXPECT_EQ(heard, count);
    }
    EventProxy(picker).addEventListener(EVENT_TEXT_TIPS, [this](const Value& event) { told += event["params"]["text"].str(); });
    // From 5 in steps of 10 the taps lead to 15, then to 20 instead of 25, and then no further.
    // Three taps give one tip in all.
    for (int taps = 0; taps < 3; ++taps) tap("btn_add");
    EXPECT_EQ(picker.count(), 20);
    EXPECT_EQ(told, "最多20个");
    // If the upper limit is below the lower one, the upper one wins; with nothing to be had the
    // count is 0, not 1.
    EXPECT_EQ(picker.setLimits(1, 0).count(), 0);
}

TEST_F(Shapes, ADropDownFoldsOutAndIn) {
    bool allowed = false;
    auto notePick = [this](const Value& tier) { told += tier.str(); };
    auto isAllowed = [&] { return allowed; };
    DropDown filter = dropDown(
        show("<Window><DropDown name='img_filter' value='txt'/></Window>").get("img_filter"),
        {.choices = DropDown::numbered(List{"全部", "一品", "二品"}, 0),
         .chosen = 0,
         .picked = notePick,
         .allowed = isAllowed,
         .withoutChosen = true});
    // isAllowed is asked at the tap, not when the list is made, so changing the flag is enough to
    // let the next tap open it.
    tap("img_filter");
    EXPECT_FALSE(shown("list_choices"));
    allowed = true;
    tap("img_filter");
    // withoutChosen leaves out the chosen 全部, so the second entry is 二品 with the value 2.
    tap("list_choices", 2);
    EXPECT_EQ(told + textOf("txt"), "2二品");
    for (bool open : {true, false, true}) {
        tap("img_filter");
        EXPECT_EQ(bool(shown("list_choices")), open);
    }
    // Hiding the drop-down folds it as well, so it does not come back with its list open.
    filter.setVisible(false);
    step();
    filter.setVisible(true);
    EXPECT_FALSE(shown("list_choices"));
}

// A tier is reached when every part has its level. The text gives the highest tier reached and the
// next one above it, or a notice in place of the first if there is none. The rows are keyed 6
// before 3, so the order has to come from the tiers themselves.
TEST_F(Shapes, ASetTellsItsReachedAndItsNextTier) {
    Value rows = Record{{"6", Record{{"lv", 6}}}, {"3", Record{{"lv", 3}}}};
    auto text = [&](int first, int second) {
        SetText set;
        set.add("甲", first);
        set.add("乙", second);
        std::string markup = set.text(rows, [&](const Value& tier) { return "+" + tier["lv"].str() + set.counted(tier["lv"].i()); });
        std::string plain = plainText(markup);
        std::erase(plain, '\n');
        return plain;
    };
    // Levels 2 and 7 against tier 3: only the second part is high enough, hence 1/2.
    EXPECT_EQ(text(2, 7), "当前未激活套装属性+3(1/2)");
    EXPECT_EQ(text(3, 7), "+3(2/2)+6(1/2)");
    // Tier 3 is reached too but gives way to tier 6, and above that nothing is left to announce.
    EXPECT_EQ(text(6, 7), "+6(2/2)");
}

TEST_F(Shapes, BarsAndPercentagesAreSafe) {
    Com_progressBar bar(show("<Window><AmountBar name='bar'/></Window>").get("bar"));
    // The percentage stays within 0 to 100, and a need of 0 counts as met, so nothing is divided
    // by zero. The text below it still shows the amount as it was given, -1/4.
    for (auto [amount, need, percent] : {std::tuple{1, 4, 25}, {9, 4, 100}, {0, 0, 100}, {-1, 4, 0}})
        EXPECT_EQ(bar.setAmount(amount, need).percent(), percent);
    EXPECT_EQ(textOf("txt_amount"), "-1/4");

    using MyUtil::Percent;
    // 0.29 * 100 is slightly below 29 in floating point, so plain truncation would give 28%. Whole
    // still cuts a real fraction: 29.9 becomes 29%, not 30%.
    EXPECT_EQ(MyUtil::percentText(0.29) + MyUtil::percentText(0.29, Percent::Whole) + MyUtil::percentText(0.299, Percent::Whole),
              "29%29%29%");
    EXPECT_EQ(plainText(MyUtil::getMagicAttrTxt("attack_zl", 0.05, {.colon = ":", .percent = Percent::OneDecimal})), "攻击加成:5.0%");
    EXPECT_EQ(MyUtil::getMagicValueTxt("attack_zl", List{0.05, 0.07}, Percent::Raw), "0.05-0.07");
}

TEST_F(Shapes, AnotherPlayerLooksAsTheRecordSays) {
    // The two numbers differ by one, so the result tells which of the two lists a part was taken
    // from.
    auto pair = [](int women, int men) { return Record{{"resWomen", List{women}}, {"resMen", List{men}}}; };
    Value suit = pair(30, 31);
    suit.set("suitDisplay", 1);
    GameConfigManager::fashion.setRows(Record{{"robe", pair(10, 11)}, {"blade", pair(20, 21)}, {"suit", suit}, {"cloak", pair(40, 41)}});
    Value places = Value::list();
    for (int place = 0; place < 12; ++place) places.push({{"intValue", place}, {"intValue2", place == 7 ? 2 : 5}});
    // Builds the record afresh for each call, lays the changes over it and returns cloth, weapon,
    // wing and aura. places is read at the call, so a later change to it counts.
    auto parts = [&](const Value& changes) {
        Record player{
            {"lv", 250},           {"usedFashionId", "robe"}, {"usedFashionType", 1}, {"usedWeaponId", "blade"}, {"usedCloakId", "cloak"},
            {"panGuList", places},
        };
        for (const auto& [key, value] : changes.fields()) player.set(key, value);
        Look look = Look::ofPlayer(player);
        return formatText("%d %d %d %d", {look.cloth, look.weapon, look.wing, look.aura});
    };
    EXPECT_EQ(parts({}), "11 20 40 470320");
    // An outfit with suitDisplay stands for the whole figure, so weapon and wing are 0 although
    // both are still in the record.
    EXPECT_EQ(parts({{"usedFashionId", "suit"}}), "31 0 0 470320");
    EXPECT_EQ(parts({{"usedFashionId", ""}, {"fashionHide", 1}, {"lv", 249}}), "1000 0 0 470320");
    places.remove(8);
    // Two changes are tested at once: the cloak with level -1 takes the wing away, and the missing
    // place takes the aura.
    EXPECT_EQ(parts({{"cloak", Record{{"lv", -1}}}}), "11 20 0 0");
    // The table is static and outlives the test, so the made-up rows must not stay for the next
    // one.
    GameConfigManager::fashion.drop();
}

TEST_F(Shapes, TheOwnFigureFollowsATransformation) {
    net().setPlayerValue(Const::net_weapon, 1);
    net().setPlayerValue(Const::net_weapon_res, 300010);
    PlayerFigure figure(show("<Window><PlayerFigure/></Window>").get("node_effect"));
    EXPECT_TRUE(figure.showOwn().has("__WeaponSprite__"));
    // Setting the value alone is not what redraws the figure; the event after it is. A transformed
    // figure has a cloth sprite but carries no weapon.
    net().setPlayerValue(Const::net_transform_res, Look::kTransformed);
    net().dispatchEvent(EVENT_AVATAR_CHANGE);
    EXPECT_TRUE(figure.has("__ClothSprite__") && !figure.has("__WeaponSprite__"));
    // An empty look clears the figure and also ends its tie to the own player; otherwise the next
    // event would fill it again.
    figure.show({});
    net().dispatchEvent(EVENT_AVATAR_CHANGE);
    EXPECT_EQ(figure.childCount(), 0u);
}

TEST_F(Shapes, AnEmptyImageShowsOneEffectUnlessToldOtherwise) {
    Node image = show("<Window><Image name='place' w='80' h='80'/></Window>").get("place");
    MyUtil::showBinEffect(409001, image);
    MyUtil::showBinEffect(409002, image, {.loop = 1});
    step(2);
    EXPECT_EQ(image.childCount(), 1u);
    // createnew puts a second effect beside the one that is there. It plays once and removes
    // itself, so the count falls back to 1.
    MyUtil::showBinEffect(409001, image, {.loop = 1, .createnew = true});
    EXPECT_EQ(image.childCount(), 2u);
    step(2);
    EXPECT_EQ(image.childCount(), 1u);
}

TEST_F(Shapes, SeveralLinesAreTypedCopiedAndPasted) {
    show("<Window><Edit name='notice' multiline='yes' h='70'/><Edit name='line'/></Window>");
    tap("notice");
    Input::text("ab");
    Input::enter();
    // The line break of two characters becomes a single one.
    Input::text("ab\r\nc");
    // The cursor stands after the c, in column 1 of the third line. Two lines up it keeps the
    // column, so the dash lands between a and b.
    Input::moveCursorByLines(-2);
    Input::text("-");
    EXPECT_EQ(textOf("notice"), "a-b\nab\nc");
    // Nothing is selected, so the whole text is copied. The single-line field then drops the
    // breaks on pasting.
    Input::copy();
    tap("line");
    Input::paste();
    EXPECT_EQ(textOf("line"), "a-babc");
    PlatformManager::doSdkCopyClipboard("名字");
    EXPECT_EQ(View::clipboard(), "名字");
}

TEST_F(Shapes, APlayerDrags) {
    Node window = show("<Window flow='row' gap='100'><Image name='from' w='60' h='60'/><Image name='to' w='60' h='60'/></Window>");
    window.get("from").onTouch([&](const Touch& touch) {
        // Assigned rather than appended, so only the last movement before the end remains in told.
        if (touch.phase == Touch::Moved) told = window.get("to").hit(touch.point) ? "over" : "on the way";
        if (touch.phase == Touch::Cancelled) told += ", dropped";
    });
    drag(shown("from"), shown("to"));
    EXPECT_EQ(told, "over, dropped");
}

// Fills them all; what does not fit its place is reported. PICTURES=folder keeps pictures of them.
TEST_F(Shapes, Gallery) {
    // Does nothing unless PICTURES is set, so an ordinary run only checks that everything can be
    // filled.
    auto keep = [this](const std::string& name) {
        if (const char* folder = std::getenv("PICTURES")) picture(std::string(folder) + "/" + name);
    };
    net().mGold = 500;
    Files::addSearchPath("tests/ui", Files::At::front);
    Node window = LayerManager::getLayerByName("center_layer").layer.add(Layout::load("UI_shapes.csb"));
    window.setPosition(window.parent().toLocal({7, 5}));
    auto goods = [](Node cell, const Value&, int index) {
        // Index counts from 1. The four entries cover an old price, a badge, a sold-out item and a
        // disabled one; a list of two cells uses just the first two.
        GoodsCell::Goods all[] = {
            {.id = "I2100001", .count = 20, .price = {400}, .oldPrice = 500, .discount = 8, .limit = GoodsCell::left(3)},
            {.id = "E3006035", .price = {12800}, .badge = "热销", .limit = GoodsCell::bought(0, 1)},
            {.id = kStone, .count = 5, .price = {2, "I2204001"}, .limit = GoodsCell::left(0), .soldOut = true},
            {.id = "I4611008", .price = {60000, CostLine::kMoney}, .enabled = false},
        };
        GoodsCell(cell).show(all[index - 1]);
    };
    // A number in place of the data asks for that many cells without items, so the callback goes
    // by the index.
    Com_listView(window.get("list_goods"), 4, goods);
    Com_listView(window.get("list_rows"), 2, goods);
    auto goal = [](Node cell, const Value&, int index) {
        // Indices 1, 2 and 3 give the states 1, 2 and 0, so three cells show each state once. The
        // needs of 2, 4 and 6 against an amount of 5 agree with them.
        ClaimRow(cell).show({.status = index % 3,
                             .title = formatText("累计%d天", {index * 2}),
                             .amount = 5,
                             .need = index * 2,
                             .rewards = "I2100001,20;E3006035,1;I2600001,5"});
    };
    for (const char* list : {"list_goals", "list_boxes"}) Com_listView(window.get(list), 3, goal);
    CountPicker(window.get("lay_step"), {});
    CostLine(window.get("txt_cost")).show({.id = kStone, .need = 5});
    CostLine(window.get("txt_plain")).showPrice({.amount = 300, .label = "刷新："});
    Com_progressBar(window.get("bar")).setAmount(120, 400);
    SetText set;
    // The six parts get levels 3 to 8, so all of them reach tier 3 while three reach tier 6.
    for (int place = 0; place < 6; ++place) set.add(LangConst["qianghuaTitle"][place], place + 3);
    SetText::showIn(window.get("list_rich"), set.text(List{Record{{"lv", 3}}, Record{{"lv", 6}}}, [&](const Value& tier) {
        int level = tier["lv"].i();
        return set.block(formatText("所有装备部位精炼+%d:", {level}), level, set.attributes(level, List{"attack_zl"}, List{0.05}));
    }));
    PlayerFigure(window.get("node_effect")).show({.cloth = 1011, .weapon = 300010, .wing = 1, .aura = 470319});
    step(0.5);
    keep("shapes.png");

    show("<Window title='目标'><List name='cards' picture='list' horizontal='yes' w='580' h='350' pad='8' gap='8'><ClaimCard/></List>"
         "<Node flow='row'><Edit name='notice' multiline='yes' h='90'/><DropDown name='tier'/></Node></Window>");
    Com_listView(shown("cards"), 3, goal);
    type("notice", "帮会公告\n每晚八点集合，一同攻打首领，请准时上线。");
    dropDown(shown("tier"), {.choices = {{1, "全部"}, {.value = 2, .label = "一品", .redDot = true}, {3, "二品"}}, .chosen = 1});
    press("tier");
    keep("shapes_cards.png");
}

}  // namespace
