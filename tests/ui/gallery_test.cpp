/*
 * Fills one window with widgets in many states and saves two pictures for a person to look at.
 * Account values come first, then lists of pets and of item ids, whose cells are drawn through
 * callbacks, then single widgets placed on named nodes of the layout. After some frames the first
 * picture is taken; the layers and the item tips are added only then, so they show in the second
 * alone. The two checks ask whether the pictures were written, not how they look.
 */
#include "app/manager/TipsManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/effects.h"
#include "app/myutil/figures.h"
#include "app/myutil/gray.h"
#include "app/myutil/items.h"
#include "app/myutil/numbers.h"
#include "app/myutil/rich_texts.h"
#include "app/net/NetClient.h"
#include "app/ui/draws/WheelControl.h"
#include "app/ui/draws/WheelNumControl.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/Com_tab.h"
#include "app/ui/widgets/Com_top_money.h"
#include "ui/ui_test.h"

TEST_F(UiTest, Gallery) {
    Files::addSearchPath("tests/ui", Files::At::front);
    root.add(Image::create("backdrop")).setSize(View::design()).setPosition(View::centre());
    Node window = root.add(Layout::load("UI_widgets.csb")).setPosition(7, 30);
    net().mMoney = 1284000;
    net().mGold = 3600;
    Com_top_money::createTo(window);

    Value pets = Value::list();
    // The level is reckoned before the push, from the size so far: 3, 10, 17 and so on, up to 45
    // for the seventh pet.
    for (const char* name : {"九尾灵狐", "金翅大鹏", "玄冥神龟", "烈焰麒麟", "雪域冰狼", "幽冥骨龙", "赤焰火凤"})
        pets.push({{"name", name}, {"level", pets.size() * 7 + 3}});
    Com_listView list(window.get("list_pet"), pets, [](Node cell, const Value& pet, int index) {
        cell.get<Text>("txt_name").set(pet["name"]);
        cell.get<Text>("txt_level").set("等级 " + pet["level"].str());
        MyUtil::setItemInfo(cell.get("node_head"), {.id = index % 2 ? "E3006035" : "I4611008"});
    });
    list.addSelectListener({}).setSelected(2);
    Com_listView rank(window.get("list_rank"), pets, {.repeatX = 8, .showItemBg = true}, [](Node cell, const Value& pet, int index) {
        cell.get<Text>("txt_rank").set(index);
        cell.get<Text>("txt_name").set(pet["name"]);
        // Powers run from 3 * 98765 = 296295 to 45 * 98765 = 4444425, all large enough to be
        // shortened.
        cell.get<Text>("txt_power").set(MyUtil::formatNum(pet["level"].num() * 98765));
    });

    Value items = Value::list();
    for (const Value& row : GameConfigManager::itemConfigs.rows().items())
        if (items.size() < 8) items.push(row["id"]);
    // Equipment fills the list up to 13 ids. A level of 0 passes the test, too.
    for (const Value& row : GameConfigManager::equipConfigs.rows().items())
        if (row["level"].i() % 7 == 0 && items.size() < 13) items.push(row["id"]);
    auto drawItem = [](Com_item cell, const Value& id, int index) {
        // Counts grow with the square of the index, 0, 37, 148 up to 8 * 8 * 37 = 2368, so numbers
        // of different lengths are seen.
        cell.set({.itemId = id, .count = index < 9 ? index * index * 37 : 1, .isBind = index % 3 == 0, .autoClick = true});
    };
    Com_listView bag(window.get("list_bag"), items, {.itemModel = Com_item::create(), .repeatX = 5, .repeatY = 8}, drawItem);
    bag.addSelectListener({}).setSelected(7);
    Com_tab tab(window.get("lay_tab"), [&](int) {}, {.defaultIndex = 2});

    float x = 46;
    for (int i = 0; i < 5; ++i, x += 102) {
        // The fifth gets an empty id, which shows the cell without an item.
        Com_item item = Com_item::create({.itemId = i == 4 ? Value() : Value("E3006035"), .showEffect = true});
        window.get("node_states").add(item.setSide(72)).setPosition(x, 45);
        if (i == 0) item.setIsBetter(true);
        if (i == 1) item.setEquiped(true).setTextTypeText("+12");
        if (i == 2) {
            item.runProgress(10, 0.7);
            item.setShowRedPoint(true);
        }
        if (i == 3) item.setGray(true);
        if (i == 4) item.setClock(true);
    }
    MyUtil::setSkillInfo(window.get("node_skill1"), 100001);
    MyUtil::setSkillInfo(window.get("node_skill2"), 110001).setLevel(3);
    MyUtil::setSkillInfo(window.get("node_skill3"), 120001).setGary(true);
    MyUtil::richText(window.get<Text>("txt_cost"), "<font color='#00FF00'>12/10</font>");
    // 3725 seconds are 1 hour, 2 minutes and 5 seconds, so none of the three parts starts at zero.
    MyUtil::showCountDown(window.get("txt_time"), 3725, 2);
    MyUtil::showSelfPlayerModal(window.get("node_figure"), {.dir = 4, .isBig = true, .clothId = 1011, .weaponId = 300010, .wingId = 1});
    UIRichText::create({.width = 260, .fontSize = 18}, window.get("node_attr"))
        .setString(MyUtil::getMagicAttrTxt("mixAttack_zl_a", List{1200, 2400}) + "<br/>" + MyUtil::getMagicAttrTxt("baoji_zl", 0.05) +
                   "<br/><a href='event:tips_I2100001'><u><font color='#379AFF'>回血丹</font></u></a> 掉落");
    WheelControl wheel(window.get("img_wheel"), 8);
    WheelNumControl(window.get("node_number"), {.len = 7}).initNum(1284360);
    MyUtil::setButtonEnable(window.get("btn_off"), false);
    MyUtil::showBinEffect(409001, window.get("btn_up"));
    MyUtil::showBinEffect(409001, window.get("img_wheel"));

    // Effects and progress need some frames to be under way before the picture.
    frames(30);
    View::frame();
    EXPECT_TRUE(View::savePicture(testing::TempDir() + "widgets.png"));
    root.add(LayerManager::init());
    TipsManager::showTips({{"itemId", "E3006035"}}, List{Record{{"name", "穿戴"}}, Record{{"name", "出售"}}});
    View::frame();
    EXPECT_TRUE(View::savePicture(testing::TempDir() + "tips.png"));
}
