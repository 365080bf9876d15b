// All parts of the HUD on one screen: none lies over another, the map stays in sight, and the buttons lead where they say.
#include "all_systems.h"
#include "app/StartApp.h"
#include "app/UserConfig.h"
#include "app/const/LangConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/LayoutManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "client_test.h"
#include "engine/input.h"
#include "engine/view.h"

using namespace Const;

namespace {

struct Screen {
    const char* platform;
    Size size;
    bool notched = false;
};

class WholeHud : public ClientTest, public testing::WithParamInterface<Screen> {
protected:
    // The order matters: platform, size and notch are settled before the layout is worked out, and
    // the layout before the veteran enters and the HUD is looked at.
    void SetUp() override {
        standIn({"Panel_bag", "Panel_casting_base", "Panel_chat", "Panel_minimap", "Panel_set", "Panel_skill_tips", "Panel_mail",
                 "Panel_friends_apply", "Panel_team_base"});
        startClient(GetParam().platform);
        View::resize(GetParam().size);
        PlatformManager::device().isSpecial = GetParam().notched ? "true" : "false";
        LayoutManager::setLayoutParam();
        enterAsVeteran();
    }
    // The margins are globals and would otherwise shift the screen of the next test.
    void TearDown() override { G_Adapt_Left = G_Adapt_Right = G_Adapt_Top = 0; }

    static Node part(const std::string& name) { return LayerManager::getPanelByName(name)->widget; }
    static bool onPhone() { return GetParam().platform == std::string_view("android"); }

    // A button for every system, whether or not its window is part of this build, and those that come with a map or an item.
    void fill() {
        // Each row is opened without conditions, and its command is replaced by one that opens a
        // plain description, so that no button depends on the window of its own system.
        for (const auto& [id, row] : FunManager::getAllData().fields()) {
            row.set("cmd", List{"open", "Panel_sys_desc"});
            row.set("needOpen", 0);
            row.set("isOpen", true);
            net().dispatchEvent(EVENT_SYSTEM_OPEN, {{"data", row}});
        }
        for (const char* name : {"image11", "image12", "btn_tisheng", "btn_fashion_ys", "btn_boss"})
            part("miniskill").find(name).setVisible(true);
        for (const char* name : {"btn_out", "btn_tuijian"}) part("minimap").get(name).setVisible(true);
        net().luckyLootInfo = List{Record{{"intValue", 5}}};
        net().dispatchEvent(EVENT_REFRESH_LUCKYLOOT);
        for (const char* name : {"btn_wudi", "btn_xixue"}) part("miniself").get(name).setVisible(true);
        part("miniself").get("btn_xixue").setX(80);
        part("miniself").get("btn_change").setVisible(true).click();
        server.run(R"([["do", "gmwaiting"], ["do", "gmbuffs"]])");
        step(2);
    }

    // Collects what a finger can hit. A hidden node or an overlay is left out with everything
    // below it. A touchable node counts as a whole and its children are not searched, but one
    // without width is passed through to them.
    static void findControls(Node node, std::vector<Node>& found) {
        if (!node.visible() || node.fields()["overlay"]) return;
        if (node.touchable() && node.width() > 0) return found.push_back(node);
        for (Node child : node.children()) findControls(child, found);
    }

    // Controls of one part that lie over those of another, over the figure, off the screen or under its notch.
    static std::string clashes() {
        // Boxes may overlap by up to this much, as neighbours often touch; a clash needs more than
        // that in both directions.
        constexpr float kTouching = 3;
        auto left = static_cast<float>(G_Adapt_Left), right = static_cast<float>(G_Adapt_Right);
        // The margins for the notch are taken off at the sides only: a visible width of 1000 with
        // 40 on either side leaves 920, while the height stays whole.
        Rect screen{View::origin().x + left, View::origin().y, View::visible().w - left - right, View::visible().h};
        // The figure is the first place taken: 60 wide around the centre, and reaching 70 upwards
        // from it, since y grows upwards.
        std::vector<std::pair<std::string, Rect>> taken{{"figure", {View::centre().x - 30, View::centre().y, 60, 70}}};
        std::string found;
        for (std::string name : {"miniself", "minitop", "minimap", "minitask", "miniskill", "minicenter", "Panel_ghosthead"}) {
            std::vector<Node> controls;
            if (isOpen(name)) findControls(part(name), controls);
            for (Node control : controls) {
                Rect box = control.worldBox(), seen = box.cut(screen);
                // A box 50 wide of which 46 are in sight is reported, as 46 is less than 50 - 3;
                // with 47 in sight it passes.
                if (seen.w < box.w - kTouching || seen.h < box.h - kTouching) found += control.name() + " is cut off\n";
                for (const auto& [other, place] : taken)
                    if (Rect both = box.cut(place); both.w > kTouching && both.h > kTouching)
                        found += control.name() + " over " + other + "\n";
            }
            // Added only when the whole part has been compared, so controls of the same part may
            // overlap one another.
            for (Node control : controls) taken.emplace_back(name + "/" + control.name(), control.worldBox());
        }
        return found;
    }

    // Taps each monster nearby that has the boss's template. The pause before lets it arrive, and
    // without it the loop would find nothing to tap.
    void tapBoss() {
        server.run(R"([["do", "gmtarget"]])");
        step(0.5);
        for (const std::string& id : NetCC::getNearGhost(GHOST_MONSTER, true))
            if (NetCC::getGhostByID(id).NetAttr(net_template_id) == "Mb0107") Player::tapSomeone(id);
        step();
    }
};

// Looks at the screen three times, each time fuller than before: without a target, with one, and
// with everything unfolded. An empty string means no clash; otherwise the failure names each pair.
TEST_P(WholeHud, NoPartLiesOverAnother) {
    fill();
    EXPECT_EQ(clashes(), "");
    MainRole::selecteNearMonster();
    press("btn_near");
    ASSERT_TRUE(shown("box_monster_head"));
    EXPECT_EQ(clashes(), "") << "with a target";
    tap("btn_show");
    if (onPhone()) tap("btn_qiehuan");
    part("miniself").get("btn_change").setVisible(true).click();
    step(1);
    EXPECT_EQ(clashes(), "") << "with a target, the rings' states and both grids unfolded";
}

TEST_P(WholeHud, FrameCountdownsAndBroadcastsStandOneUnderTheOther) {
    fill();
    Node marquee = part("top_notice").get("box_notice");
    auto topOf = [](Node node) { return node.worldBox().y + node.worldBox().h; };
    // The marquee's place at rest, taken before target and countdown appear, to be compared at the
    // very end.
    float home = topOf(marquee);
    tapBoss();
    net().showTimeDown({{"time", 6}});
    server.run(R"([["do", "gmnotices"]])");
    step(0.5);
    Node line = shown("__cloneText__");
    // As y grows upwards, this says that the marquee's upper edge is not above the lower edge of
    // the countdown.
    EXPECT_LE(topOf(marquee), line.worldBox().y);

    // With the buffs unfolded the order from above is buffs, countdown, marquee, so both lines
    // have to give way.
    press("btn_show");
    EXPECT_LE(topOf(line), shown("box_monster_head").get("list_buff").worldBox().y + 0.5f);
    EXPECT_LE(topOf(marquee), line.worldBox().y);
    // The marquee may stand wholly below the figure or wholly above it, with the same height of 70
    // that clashes() uses.
    EXPECT_TRUE(topOf(marquee) <= View::centre().y || marquee.worldBox().y >= View::centre().y + 70) << "it covers the figure";

    tap("btn_close_0");
    // Together with the half second above this outlasts the countdown of 6, so nothing is left to
    // hold the marquee down.
    step(6);
    EXPECT_FLOAT_EQ(topOf(marquee), home);
}

TEST_P(WholeHud, TheBuffListLeavesTheFigureAndTheJoystickFree) {
    server.run(R"([["do", "gmbuffs"]])");
    step();
    press("状态X4");
    Rect list = part("Panel_buff").worldBox();
    // The figure reaches 30 to the left of the centre, so 60 leaves a gap: with the centre at 567
    // the list ends before 507 and the figure begins at 537.
    EXPECT_LT(list.x + list.w, View::centre().x - 60);
    EXPECT_GE(list.y, part("minirocker").worldBox().y + part("minirocker").worldBox().h);
    press("状态X4");
    EXPECT_FALSE(isOpen("Panel_buff"));
}

// One command brings all three balls. Each must vanish when it is pressed while the others stay,
// and its window is shut so that it doesn't cover the next ball.
TEST_P(WholeHud, EachTipBallLeadsToItsWindowAndGoes) {
    UserConfig::setConf("autoAgreeGroup", 0);
    net().sendGMessage("gmwaiting");
    step(1.2);
    for (auto [text, window] :
         {std::pair{"sys_name_friend", "Panel_friends_apply"}, {"sys_name_mail", "Panel_mail"}, {"sys_name_team", "Panel_team_base"}}) {
        std::string ball = LangConst(std::string(text));
        press(ball);
        EXPECT_TRUE(isOpen(window)) << window;
        EXPECT_FALSE(part("minicenter").child(ball)) << window;
        shut(window);
    }
}

TEST_P(WholeHud, ABetterPieceIsPutOnFromItsOfferAndTheAttributesRise) {
    NEEDS_PANEL("Panel_hight_equip");
    server.run(R"([["give", "E3006036"]])");
    Player::until("the offer", [] { return isOpen("Panel_hight_equip"); });
    step(0.5);
    tap("btn_wear");
    Player::until("the gain of power", [] { return bool(shown("box_fight")); }, 2);
    EXPECT_TRUE(part("Panel_attr").child("攻击"));
}

TEST_P(WholeHud, TheMainTaskIsFollowedAndTheTrackerFoldsOverItsTeam) {
    if (onPhone()) tap("panel_task");
    else tap("list_task", 1);
    Player::until("the sign of the walk", [] { return bool(shown("box_auto")); });
    tap("btn_zudui");
    tap("btn_team_create");
    Player::until("the members", [] { return textOf("txt_dui_num") == "[3]"; });
    Node fold = part("minitask").get("btn_shoufang");
    for (bool listed : {false, true}) {
        // The box is read anew in each round, so the button is hit even if it has moved with the
        // folding. The first tap hides the members, the second brings them back.
        Input::tap(fold.worldBox().centre());
        step(0.5);
        EXPECT_EQ(bool(shown("panel_groupmembers")), listed);
    }
    press("btn_zudui");
    EXPECT_TRUE(isOpen("Panel_team_base"));
}

TEST_P(WholeHud, ItsButtonsOpenTheirWindows) {
    auto opens = [](const char* button, const std::string& window) {
        press(button);
        EXPECT_TRUE(isOpen(window)) << button;
        shut(window);
    };
    opens("btn_bag", "Panel_bag");
    if (onPhone()) press("btn_zidong");            // the settings are those of the automatic fight
    opens("btn_set", "Panel_set");
    opens("txt_mapName", "Panel_minimap");
    tap("btn_yuyin");
    opens("btn_shishi", "Panel_chat");
    // Asked for only here, so that the buttons above are checked first in any case.
    NEEDS_PANEL("Panel_casting_base");             // its system's button is there only with it
    if (onPhone()) press("btn_qiehuan");
    opens("so_1016", "Panel_casting_base");
}

TEST_P(WholeHud, ATappedBossIsFoughtByTapsOrKeys) {
    tapBoss();
    ASSERT_TRUE(shown("box_monster_head").get<Text>("txt_name").text().starts_with("鬼将无头"));
    EXPECT_EQ(textOf("txt_count"), "5");
    if (onPhone()) tap("image1");
    else Input::key(Input::keyCode('1'), true);
    // The slot of the first skill has a different name on each platform, but its cooldown text is
    // the same.
    Node slot = shown(onPhone() ? "image1" : "image1_1");
    Player::until("the skill cools down", [&] { return !slot.get<Text>("txt_cd").text().empty(); });
    Player::until("a pipe is drained", [] { return textOf("txt_count") == "4"; });

    tap("btn_mode");
    play("pk_listview", 3);
    EXPECT_EQ(textOf("btn_mode"), "帮会");
}

TEST_P(WholeHud, ALongPressShowsTheSkillUntilTheFingerLifts) {
    // The place is kept, so that the finger lifts exactly where it came down and the tip can't
    // disturb the second lookup.
    Vec2 slot = shown(onPhone() ? "image1" : "image1_1").worldBox().centre();
    Input::touch(Touch::Began, slot);
    step(1);
    EXPECT_TRUE(isOpen("Panel_skill_tips"));
    Input::touch(Touch::Ended, slot);
    step(0.6);
    EXPECT_FALSE(isOpen("Panel_skill_tips"));
    // A long press must not count as a click on the skill as well.
    EXPECT_EQ(MainRole::lastClickSkill, 0);
}

TEST_P(WholeHud, AnOfferLeavesTheBagFree) {
    LayerManager::open("Panel_new_item", {{"itemInfo", Record{{"id", "I2101001"}, {"count", 5}}}});
    step(0.5);
    Rect both = part("Panel_new_item").worldBox().cut(shown("btn_bag").worldBox());
    // Boxes that merely share an edge don't count as overlapping.
    EXPECT_FALSE(both.w > 0 && both.h > 0);
}

// Each test above runs once on each of these: two phones, of which the wider one has a notch, and
// two PC windows.
const Screen kScreens[] = {
    {"android", {1134, 750}}, {"android", {1624, 750}, true}, {"windows1", StartApp::kPcClient}, {"windows1", {1920, 1017}}};
INSTANTIATE_TEST_SUITE_P(Hud, WholeHud, testing::ValuesIn(kScreens));

}  // namespace
