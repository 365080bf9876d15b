/*
 * Lays out one window with a list of pets, a bag grid and a row of item cells in different states,
 * then saves it as a picture. The config tables and the search path are set up first, because the
 * layout and the items depend on them. The only expectation is that the picture could be written,
 * so how the widgets look has to be judged by eye in widgets.png in the test's temporary folder.
 */
#include "app/ui/Com_item.h"
#include "app/ui/Com_listView.h"

#include "app/manager/config/items.h"
#include "engine/files.h"
#include "engine/layout.h"
#include "engine/scene_fixture.h"

class UiTest : public SceneTest {};

TEST_F(UiTest, Gallery) {
    Files::addSearchPath("tests/ui", Files::At::front);
    GameConfigManager::loadItemCfg();
    GameConfigManager::loadEquipCfg();
    root.add(Image::create("backdrop")).setSize(View::design()).setPosition(View::centre());
    Node window = root.add(Layout::load("UI_widgets.csb")).setPosition(12, 35);

    Value pets = Value::list();
    // The level is worked out before the pet is pushed, so it starts at 3 and grows by 7, up to 59
    // for the ninth.
    for (const char* name : {"九尾灵狐", "金翅大鹏", "玄冥神龟", "烈焰麒麟", "雪域冰狼", "幽冥骨龙", "赤焰火凤", "太古雷兽", "混沌神猿"}) pets.push({{"name", name}, {"level", pets.size() * 7 + 3}});
    Com_listView list(window.get("list_pet"), pets, [](Node cell, const Value& pet, int index) {
        cell.get<Text>("txt_name").set(pet["name"]);
        cell.get<Text>("txt_level").set("等级 " + pet["level"].str());
        cell.get("node_head").add(Com_item::create({.itemId = index % 2 ? "E3006035" : "I4611008"}).setSide(56)).setPosition(28, 28);
    });
    list.addSelectListener({}).setSelected(2);

    Value items = Value::list();
    for (const Value& row : GameConfigManager::itemConfigs.rows().items())
        if (items.size() < 12 && row["name"].size() && items.size() * 30 < items.size() * 30 + 1) items.push(row["id"]);
    // The limit covers the whole list, so equipment only fills what the items above left free, up
    // to 22 ids.
    for (const Value& row : GameConfigManager::equipConfigs.rows().items())
        if (row["level"].i() % 4 == 0 && items.size() < 22) items.push(row["id"]);
    Com_listView bag(window.get("list_bag"), items, {.itemModel = Com_item::create(), .repeatX = 5, .repeatY = 8, .spaceX = 6, .spaceY = 6}, [](Com_item cell, const Value& id, int index) {
        // Squaring the index gives counts of different lengths, 37 at index 1 and 3700 at index
        // 10, and every third cell is marked as bound.
        cell.set({.itemId = id, .count = index * index * 37, .isBind = index % 3 == 0, .autoClick = true});
    });
    bag.addSelectListener({}).setSelected(7);
    float x = 45;
    for (int i = 0; i < 5; ++i, x += 90) {
        // The first four cells hold the same ring, so they differ only by the state set below; the
        // fifth has no item and shows the clock on an empty cell.
        Com_item item = Com_item::create({.itemId = i == 4 ? Value() : Value("E3006035"), .showEffect = true});
        window.get("node_states").add(item).setPosition(x, 48);
        if (i == 0) item.setIsBetter(true);
        if (i == 1) item.setEquiped(true).setTextTypeText("+12");
        if (i == 2) item.runProgress(10, 0.7), item.setShowRedPoint(true);
        if (i == 3) item.setGray(true);
        if (i == 4) item.setClock(true);
    }
    // Lets timed parts, such as the progress on the third cell, move on before the picture is
    // taken.
    frames(30);
    View::frame();
    EXPECT_TRUE(View::savePicture(testing::TempDir() + "widgets.png"));
}
