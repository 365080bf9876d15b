// Red dots, guide arrows, hints and the strategy's links name windows and nodes of other systems, and say nothing when a name is
// wrong. So each of them is followed here, with all windows in the build.
#include <map>
#include <set>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/guide.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/welfare.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/hint_table.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/places.h"
#include "app/myutil/commands.h"
#include "app/util.h"
#include "client_test.h"
#include "engine/view.h"
#include "practice/showcase.h"

using namespace GameConfigManager;
using Names = std::set<std::string>;

namespace {

// Such a button may come only with its event.
bool namesATopButton(const std::string& name) {
    // A system without a node of its own goes by its name, and it counts here just when it also
    // has a btnId.
    for (const auto& [id, system] : FunManager::getAllData().fields())
        if ((system["node"] ? system["node"] : system["name"]) == name && system["btnId"]) return true;
    return false;
}

bool isOnScreen(Node node) {
    // Two opposite corners are measured from the origin of the visible area. Touching its edge
    // still counts as on the screen.
    const Vec2 low = node.toWorld({}) - View::origin(), high = node.toWorld({node.width(), node.height()}) - View::origin();
    return low.x >= 0 && low.y >= 0 && high.x <= View::visible().w && high.y <= View::visible().h;
}

// Runs with the device name as its parameter, enters as the veteran and walks through windows by
// means of the showcase. anySightOf() brings a panel up in its various sights until a check
// passes, for dots and arrows, whereas follow() runs a link command and reports where it led.
class Signposts : public ClientTest, public testing::WithParamInterface<const char*> {
protected:
    void SetUp() override {
        startClient(GetParam());
        enterAsVeteran();
        showcase.emplace();
    }
    // The test of the arrows removes columns from the shared table, so it is loaded again after
    // each test.
    void TearDown() override { gameGuideArrow.load(); }

    // Each place where it can be seen, until one passes. A part of the HUD is there by itself.
    bool anySightOf(const std::string& panel, const std::function<bool()>& passes) {
        showcase->clear();
        // A panel that is still open after the clearing is checked once, as it stands. For others
        // the check may run many times, or not at all if no sight names the panel, so a callback
        // must cope with both.
        if (isOpen(panel)) return passes();
        // The survey is made when first needed and kept for the rest of the test.
        if (sights_.empty()) sights_ = showcase->survey();
        for (const Sight& sight : sights_) {
            if (sight.subject != panel && sight.window != panel) continue;
            showcase->clear();
            showcase->show(sight);
            if (passes()) return true;
        }
        return false;
    }

    // What is on the screen after the command: a window and the pages in it, "Panel_role/Panel_role_level".
    std::string follow(const Value& command) {
        showcase->clear();
        // The positions in a command start at 1: the first is the verb and the second the panel,
        // whose name is looked up below. If that window did not open, the result is empty.
        MyUtil::doLinkCmd(command);
        Showcase::settle();
        std::string way;
        for (const Panel* panel = LayerManager::getPanelByName(command[2].str()); panel; panel = panel->shownPage())
            way += (way.empty() ? "" : "/") + panel->name;
        return way;
    }

    // Brings up the recharge activities, which some arrows and hints point at. It has to run
    // before these are followed.
    void runRechargeEvents() {
        server.run(R"([["set", "activity.of.kf_hdsc14.status.hdsc14_1", 1]])");        // the veteran has it
        for (const char* activity : {Const::Activity_First_j, Const::Activity_First2})
            ActiveManager::showActive(activity, true, false, Const::Active_CanGet);
    }

    // Optional because it is made in SetUp(), after the client has started and the veteran is in
    // the game.
    std::optional<Showcase> showcase;

private:
    std::vector<Sight> sights_;
};

// Of the hints that name a tab: the page that must be behind it.
// clang-format off
const std::map<std::string_view, std::string> kPageOfHint{
    {"level", "Panel_role_level"}, {"hero", "Panel_pet"}, {"skill", "Panel_skill_upgrade"}, {"xuanbing", "Panel_shenlu_xuanbing"},
    {"xueyu", "Panel_shenlu_xueyu"}, {"lingbao", "Panel_shenlu_lingbao"}, {"fumo", "Panel_fumo"}, {"gem", "Panel_gem"},
    {"xianban", "Panel_role_fairy"}, {"shentong", "Panel_shentong"}, {"feijian", "Panel_feijian"}, {"yihsou", "Panel_pet_yishou"},
    {"feishengup", "Panel_role_feisheng"}, {"qianghua", "Panel_casting_strong"}, {"fsqianghua", "Panel_casting_feisheng"},
    {"xunbao", "Panel_xunbao_treasure"}, {"xiulian", "Panel_xiulian"}, {"pangu", "Panel_pangu"}, {"kaitian", "Panel_kaitian"},
    {"fabao", "Panel_fabao"}, {"zhenfa", "Panel_zhenfa"}, {"rysj", "Panel_rongyu"}, {"hs_level", "Panel_huashen"},
    {"hs_equip", "Panel_huashen"}, {"hj_level", "Panel_huajie"}, {"hj_equip", "Panel_huajie"}, {"hss_level", "Panel_huasheng"},
    {"hss_equip", "Panel_huasheng"}, {"hm_level", "Panel_huamo"}, {"hm_equip", "Panel_huamo"}, {"hy_level", "Panel_huayu"},
    {"hy_equip", "Panel_huayu"}, {"ryss_equip", "Panel_rongyu"}, {"ys_active", "Panel_yuansu_role"}, {"ys_task", "Panel_yuansu_role"},
    {"ys_level", "Panel_yuansu_level"}, {"ys_duihuan", "Panel_yuansu_level"}, {"cardactive", "Panel_shenka_info"},
    {"anqi_level", "Panel_yuansu_anqi"}, {"anqi_skill", "Panel_yuansu_anqi"}, {"gem_mine", "Panel_yuansu_mine"},
    {"shenghun_lv", "Panel_yuansu_shenghun"}, {"shouhun_active", "Panel_shouhun"}, {"zhuansheng_lv", "Panel_yuansu_zhuansheng"},
    {"rongyu_zaibian", "Panel_rongyu_zaibian"}, {"tumo_zaibian", "Panel_tumo_zaibian"}, {"shouhu_zaibian", "Panel_shengxiao_zaibian"},
    {"shenjie_zaibian", "Panel_shenjie_zaibian"}, {"feisheng_zaibian", "Panel_feisheng_zaibian"},
    {"zhiye_zhuanjing", "Panel_zhiye_zhuanjing"}, {"zuzhou_huanwu", "Panel_zuzhou_huanwu"}, {"huanhua_lv", "Panel_role_huanhua"},
    {"huanhua_active", "Panel_role_huanhua"}, {"ysshentong", "Panel_shentong_yuansu"}, {"rumo", "Panel_rumo"},
    {"liudao", "Panel_casting_liudao"}, {"liudaoronglian", "Panel_casting_liudaoronglian"}, {"xinghe", "Panel_xinghe"},
    {"shenshou", "Panel_shenshou"}, {"lunpan", "Panel_lunpan"}, {"shenji", "Panel_shenji"}, {"shenjian", "Panel_shenjian"},
    {"xingxiu", "Panel_xingxiu"}, {"cardwear", "Panel_shenka_info"}, {"cardget", "Panel_shenka_lianhua"}, {"week", "Panel_weekmustdo"},
    {"huoyue", "Panel_meirimubiao"}, {"sign", "Panel_fuli_qiandao"}, {"guaji", "Panel_offline_reward"},
    {"findziyuan", "Panel_fuli_zhaohui"}};
// clang-format on

}  // namespace

TEST_P(Signposts, EveryRedDotHasItsNode) {
    Names nowhere{"testTab", "mainGem", "mainZhuanShi"};       // another test's; one that no check draws; a system without a window
    if (WINDOWS_APP) nowhere.insert({"mainPet", "mainQH"});    // buttons that only the phone has
    // Collects the rows by panel, so that each panel is brought up once for all its dots. On
    // Windows a row's panel1 goes before its panel, if it has one.
    std::map<std::string, std::vector<const RedNodeManager::RedNodeRow*>> byPanel;
    for (const auto& [key, row] : RedNodeManager::RedNodeData())
        if (!nowhere.contains(key)) byPanel[WINDOWS_APP && !row.style.panel1.empty() ? row.style.panel1 : row.panel].push_back(&row);
    // Guards against a table that is empty or nearly so, with which the loop below would pass
    // without checking anything.
    EXPECT_GT(byPanel.size(), 20u);

    for (auto& [panel, lost] : byPanel) {
        anySightOf(panel, [&lost] {
            // Strikes out the rows whose node is found in this sight. The rest carries over to the
            // next one, so the dots of a panel may be spread over several sights, and the search
            // stops as soon as none is missing.
            std::erase_if(lost, [](const auto* row) { return bool(RedNodeManager::nodeOf(row)); });
            return lost.empty();
        });
        // What is left has no node in any sight. That is accepted just for minitop and a system
        // with a button id, as its button may be absent.
        for (const auto* row : lost)
            EXPECT_TRUE(panel == "minitop" && namesATopButton(row->node)) << row->key << ": " << panel << " has no " << row->node;
    }
}

TEST_P(Signposts, EveryArrowIsDrawnWhollyOnTheScreen) {
    Names elsewhere{"petHotbarArrow2", "pointboss2"};          // nothing asks for it; guide_test.cpp follows it among monsters
    // The names end in 1 for the phone and 2 for Windows, read the other way round here: what is
    // left out on Windows ends in 1, and on the phone in 2.
    for (std::string arrow : {"firstTaskArrow", "idleTaskArrow"})
        elsewhere.insert(arrow + (WINDOWS_APP ? "1" : "2"));     // the other device's
    runRechargeEvents();
    net().dispatchEvent(EVENT_SKILL_ADD_OR_REMOVE, {{"msg", Record{{"id", "170001001"}, {"type", 0}}}});   // the knock-back

    for (const Value& row : gameGuideArrow.rows().items()) {
        const std::string id = row["id"].str();
        if (elsewhere.contains(id)) continue;
        // Without these columns the arrow no longer depends on its condition, its successor or its
        // timing, and what remains to be tested is whether its node is found. The row belongs to
        // the shared table, which TearDown() restores.
        for (std::string_view column : {"check", "nextId", "nextCheckId", "tirggerTime"}) row.remove(column);
        // A pointer that stands since the login is hidden a moment longer than the last window.
        LayerManager::close("Panel_guide");
        // Kept outside the callback, because the checks after the search need the pointer from the
        // last sight tried.
        Node pointer;
        anySightOf(row["panel"].str(), [&] {
            // Two kinds of arrow need a state of the game first: the group guajiSetArrow a running
            // automatic fight, and chumoTaskArrow2 a completed task.
            if (row["groupid"] == "guajiSetArrow") MainRole::startAutoFight();
            if (id == "chumoTaskArrow2") TaskControl::addTaskById("T10060001", Const::TASK_STATE_COMPLETE);
            GuideManager::showArrowById(id);
            pointer = Node(LayerManager::callPanel("Panel_guide", "getArrowById", id));
            return pointer.shown();
        });
        EXPECT_TRUE(pointer.shown()) << id << " finds no " << row["node"].str();
        // A missing pointer has been reported by the line above, so the position is judged just
        // when there is one.
        EXPECT_TRUE(!pointer || isOnScreen(pointer)) << id;
        // Ends the fight that may have been started for this row, so that the next one begins
        // without it.
        MainRole::stopMoveAndFight();
    }
}

TEST_P(Signposts, EveryHintLeadsToItsPage) {
    runRechargeEvents();
    net().sendGMessage("gmrebirth");
    step();
    for (const GuideManager::Hint& hint : GuideManager::allHints()) {
        if (hint.key == "first_f" || hint.key == "zhuanshi") continue;     // they have no window, and are never listed
        // The window gets a copy of the tab, so nothing it does to its arguments can reach the
        // table of hints.
        const std::string way = follow(List{"open", hint.target.panel, hint.target.tab.copy()});
        const auto page = kPageOfHint.find(hint.key);
        // A hint in the map must end at its page: "gem" needs a way that ends in "/Panel_gem", and
        // a window without that page inside fails. For a hint that is not in the map, it is enough
        // that the window opens.
        EXPECT_TRUE(page == kPageOfHint.end() ? !way.empty() : way.ends_with("/" + page->second)) << hint.key << " leads to " << way;
    }
    // These name their tab when they are found.
    EXPECT_EQ(follow(List{"open", "Panel_casting_base", Record{{"tab2", 2}}}), "Panel_casting_base/Panel_casting_yuansu_huo");
    EXPECT_EQ(follow(List{"open", "Panel_fumo_base", Record{{"tab", 3}, {"tab2", 2}}}), "Panel_fumo_base/Panel_fumo_yuansu");
}

TEST_P(Signposts, EveryWayOfTheStrategyOpensItsWindow) {
    // Gathers the commands from three sources, the rows of gameStronger, the systems with a
    // preview and the links in the texts of gameGonglue, and then follows them in one loop.
    List commands;
    for (const Value& way : gameStronger.rows().items()) commands.push(way["cmd"]);
    for (const auto& [id, system] : FunManager::getAllData().fields())
        if (system["previewMode"]) commands.push(system["cmd"]);
    // The texts are split at the apostrophes, and a part such as event:open,Panel_fumo_base
    // becomes the command "open", "Panel_fumo_base". One is taken off the size because it counts
    // the terminating zero.
    for (const Value& topic : gameGonglue.rows().items())
        for (const Value& part : util::splitList(topic["text"], "'").items())
            if (part.str().starts_with("event:")) commands.push(util::splitList(part.str().substr(std::size("event:") - 1), ","));

    for (const Value& command : commands.items()) {
        // Commands that open a window are really followed. Of the others, wabao and fuliboss pass
        // by their name, and the rest must name a known NPC in second place.
        if (command[1] == "open") EXPECT_NE(follow(command), "") << util::encode(command);
        else EXPECT_TRUE(command[1] == "wabao" || command[1] == "fuliboss" || getNpc(command[2])) << util::encode(command);
    }
}

// Each test runs once per device, since the layouts and some of the names differ between them.
INSTANTIATE_TEST_SUITE_P(Guide, Signposts, testing::Values("android", "windows1"));
