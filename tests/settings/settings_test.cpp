// The settings window and its pages: what they show, write, save and send.
#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "client_test.h"
#include "engine/input.h"

// Drives the settings window on a client started as "android" with a role of level 100. A test
// opens the window at a tab, changes something by tap, typed text or slider, and compares three
// places: the text on the page, the current values in UserConfig and the G_ globals, and what
// saved() finds after a reload. The order matters, because pages differ in when they store: on
// leaving the page, at once, or along with the next change that saves. Tests that seed a value do
// so before the page opens.
class SettingsTest : public ClientTest {
protected:
    SettingsTest() {
        startClient("android");
        enterGame({{"lv", 100}});
    }
    void openTab(int tab) { open("Panel_set", {{"tab", tab}}); }
    // Joins the names of the open pages in the order of the array, so that two pages open at once
    // give "zhandou shiqu" and fail the comparison, while a closed window gives an empty string.
    static std::string openPages() {
        std::string names;
        for (const char* page : {"zhandou", "shiqu", "xitong", "xianshi", "hotkey", "shengwu"})
            if (isOpen(std::string("Panel_set_") + page)) names += (names.empty() ? "" : " ") + std::string(page);
        return names;
    }
    static Value saved(std::string_view key) {     // what the next login finds
        // The reload replaces what is in memory by what was stored, so an unsaved change is gone
        // after this call. getConf alone tells the current value and proves nothing about saving.
        UserConfig::reloadData();
        return UserConfig::getConf(key);
    }
    static void drag(std::string_view slider, float percent) {
        // A single tap on the track, which is taken to begin 15 units inside the box at either
        // end. With a box 330 wide, 40 percent lies at x + 15 + 300 * 0.4 = x + 135.
        Rect box = shown(slider).worldBox();
        Input::tap({box.x + 15 + (box.w - 30) * percent / 100, box.centre().y});
    }
};

TEST_F(SettingsTest, OnePageShowsAtATime) {
    open("Panel_set");
    EXPECT_EQ(openPages(), "zhandou");
    play("btn_tab_4");
    EXPECT_EQ(openPages(), "xianshi");
    openTab(1);
    EXPECT_EQ(openPages(), "xianshi") << "the window is open already";
    play("btn_close");
    EXPECT_EQ(openPages(), "");
    openTab(2);
    EXPECT_EQ(openPages(), "shiqu");
}

TEST_F(SettingsTest, ATasksDialogLiesOverThePagesAndUnderWhatOpensLater) {
    // The last child of the layer counts as the topmost window. Changing the tab while the dialog
    // is open must not put the new page behind it in this list.
    auto top = [] { return LayerManager::getLayerByName("center_layer").layer.children().back().name(); };
    open("Panel_set");
    open("Panel_maintask", GameConfigManager::getTask("T10101001"));
    play("btn_tab_2");
    EXPECT_EQ(openPages(), "shiqu");
    EXPECT_EQ(top(), "Panel_maintask");
    open("Panel_gm");
    EXPECT_EQ(top(), "Panel_gm");
}

TEST_F(SettingsTest, TabsAndWaysOutDependOnDeviceAndChannel) {
    // The height of the hidden fifth tab is kept, because the sixth must move up into this place
    // once it is there without the fifth.
    float hotKeys = open("Panel_set").getWidget().get("btn_tab_5").y();
    EXPECT_FALSE(shown("btn_tab_5") || shown("btn_tab_6"));
    EXPECT_TRUE(shown("btn_baocun"));
    LayerManager::close("Panel_set");
    step();

    // An item at zhuanshengEquipIndex is what brings btn_tab_6; the check above found it hidden
    // without one.
    net().setBagItemInfo(13, {{"id", "E3006035"}, {"count", 1}, {"realId", "r"}}, ItemConst::zhuanshengEquipIndex);
    PlatformManager::device().platformId = "sarn"; // its SDK has no logout
    open("Panel_set");
    EXPECT_EQ(shown("btn_tab_6").y(), hotKeys);
    EXPECT_FALSE(shown("btn_baocun"));
    EXPECT_EQ(shown("btn_baocun_0").x(), 266);
    tap("btn_baocun_0");
    EXPECT_EQ(promptText(), "是否确定返回角色选择界面？");
    cancel();
}

TEST_F(SettingsTest, FightSettings) {
    open("Panel_set");
    EXPECT_EQ(textOf("number%") + " " + textOf("number%", 2) + " " + textOf("txt_name") + " " + textOf("txt_auto_level"),
              "60% 30% 回城卷 700级以上");
    // A number above the range is cut to its end: 150 becomes 100, and 100 is what must be stored
    // below.
    type("edit", "150");
    EXPECT_EQ(textOf("number%"), "100%");
    tap("btn_xiala_auto");
    tap("list_auto", 3);
    EXPECT_EQ(textOf("txt_auto_level"), "1700级以上");
    EXPECT_FALSE(shown("list_auto"));

    listen(EVENT_TEXT_TIPS);
    shown("btn_quantuguaji").click();
    // An assertion that ends the test, since the next line reads events[0].
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0]["params"]["text"], "钻石特权开启全图挂机");
    // A refused option must leave no trace: the box springs back and the value stays 0.
    EXPECT_FALSE(shown("btn_quantuguaji").as<CheckBox>().selected());
    EXPECT_EQ(UserConfig::getConf("AllMapFight"), 0);

    play("btn_tab_2");
    EXPECT_EQ(saved("AutoDrugHp"), 100) << "leaving the page saves";
    EXPECT_EQ(saved("AutoUseCard"), 1700);
}

TEST_F(SettingsTest, PickUpSettings) {
    UserConfig::setConf("AutoPickEquip", 3);       // no choice of today
    openTab(2);
    // The stored 3 matches no entry of the list, so the first text is the prompt to choose instead
    // of a tier.
    EXPECT_EQ(textOf("txt_name") + " " + textOf("txt_name_0") + " " + textOf("txt_name_1") + " " + textOf("txt_name_2"),
              "选择阶数 初级（1-99） 50元宝 1仙力");
    tap("btn_xiala_dengji");
    // The lower bound of the chosen range is what is kept: "200-299" gives 200.
    tap("list_dengjidan", 3);
    EXPECT_EQ(textOf("txt_name_0"), "魂级（200-299）");
    EXPECT_EQ(G_AutoPickLevelDan, 200);
    tap("btn_xiala_yuanbao");
    EXPECT_TRUE(shown("list_yuanbao"));
    // This tap has two effects: it folds the list in and still reaches the box, whose setting is 0
    // afterwards.
    tap("btn_cailiao");
    EXPECT_FALSE(shown("list_yuanbao")) << "a tap elsewhere folds it in";
    EXPECT_EQ(G_IsAutoPickCaiLiao, 0);
    LayerManager::closeAll(true);                  // as at a logout
    EXPECT_EQ(saved("AutoPickLevelDan"), 200);
}

TEST_F(SettingsTest, SoundSlidersWaitForTheNextSave) {
    openTab(3);
    drag("Slider", 40);
    EXPECT_EQ(textOf("txt_jindu_yinyue"), "40%");
    EXPECT_EQ(G_musicValue, 40);
    // Closing alone does not store the slider: the global is 40 already, yet the reload finds 100
    // and so undoes the change. That is why the slider is dragged again below.
    LayerManager::close("Panel_set");
    step();
    EXPECT_EQ(saved("musicValue"), 100);

    openTab(3);
    drag("Slider", 40);
    // Another option of the page is switched, and its saving takes the waiting slider value along.
    shown("btn_haoyou").click();
    EXPECT_EQ(saved("musicValue"), 40);
    EXPECT_EQ(saved("RefuseFriend"), 1);

    // Two taps cover both starting states. If a second tap could switch the choice off, huamian
    // would end at 0.
    for (int times = 0; times < 2; ++times) tap("btn_huamian");
    EXPECT_EQ(UserConfig::getConf("huamian"), 1) << "one of the two is always chosen";
    EXPECT_EQ(UserConfig::getConf("xingneng"), 0);
}

TEST_F(SettingsTest, DisplaySettingsAreSavedAtOnce) {
    // The box shows 2 as selected, just like 1. By the end 1 must be stored, although the box
    // itself is not touched.
    UserConfig::setConf("ShieldWing", 2);          // by automatic shielding
    openTab(4);
    EXPECT_EQ(textOf("number"), "12");
    EXPECT_TRUE(shown("btn_chibang").as<CheckBox>().selected());
    // Text that is no number leaves the limit at 12, whereas the negative number below is raised
    // to 0.
    type("edit", "many");
    EXPECT_EQ(UserConfig::getConf("AVATAR_LIMIT"), 12);
    type("edit", "-5");
    EXPECT_EQ(textOf("number"), "0");
    EXPECT_EQ(saved("AVATAR_LIMIT"), 0);
    EXPECT_EQ(saved("ShieldWing"), 1) << "it is the player's choice now";
}

TEST_F(SettingsTest, EachPageGoesBackToItsDefaultsInSight) {
    struct Case { int tab; const char* key; int changed, usual; const char *text, *shows; };
    const Case cases[]{
        {1, "AutoDrugHp", 10, 60, "number%", "60%"},
        {2, "AutoPickGlod", 500, 50, "txt_name_1", "50元宝"},
        {3, "musicValue", 30, 100, "txt_jindu_yinyue", "100%"},
        {4, "AVATAR_LIMIT", 3, 12, "number", "12"},
    };
    for (const Case& c : cases) {
        UserConfig::setConf(c.key, c.changed);
        openTab(c.tab);
        // Makes sure that the page shows the changed value first; otherwise the button for the
        // defaults would have nothing to prove. For tab 3 the music goes from 30 to "100%".
        EXPECT_NE(textOf(c.text), c.shows);
        tap("btn_moren");
        EXPECT_EQ(textOf(c.text), c.shows);
        EXPECT_EQ(saved(c.key), c.usual);
        LayerManager::close("Panel_set");
        step();
    }
}

TEST_F(SettingsTest, TheArtefactsThresholdStaysWithinItsLimits) {
    // The lower and the upper limit. The page opens at 10, and a slider put at 95 comes back to
    // 80, which is also the value that must be sent.
    GameConfigManager::GlobalPars.rows()[1].set("invLimit", "10,80");
    open("Panel_set_shengwu");
    EXPECT_EQ(textOf("number%"), "10%");
    drag("slider", 95);
    EXPECT_EQ(textOf("number%"), "80%");
    LayerManager::close("Panel_set_shengwu");
    EXPECT_SENT(C_3070_IntIdMsg, {{"intValue", 80}});
    // The row was changed in the shared table, so it is loaded anew for the tests that follow.
    GameConfigManager::GlobalPars.load();
}
