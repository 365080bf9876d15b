/*
 * Runs a command list by looking up its first element in tables of verbs. A task command tries the
 * screens, then the pages of the boss hall, and last the ways, which walk, fly or fight through
 * MainRole and the network client; a link tries its own small table before that. Lists count from
 * 1, so the verb is command[1] and its arguments begin at command[2]. What should follow a move is
 * handed on as a task target, either within the move request or in MainRole::_taskTarget.
 * OpenPanel settles aliases, access and the tab of the panels that commands name.
 */
#include "app/myutil/commands.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/boss_levels.h"
#include "app/manager/config/digging.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/net/NetClient.h"
#include "app/net/state/skill_list.h"
#include "core/format.h"
#include "engine/view.h"

using namespace Const;

namespace MyUtil {

namespace {

struct Verb { std::string_view name; void (*run)(const Value& command); };

// False means only that the verb is not in this table. A handler that found nothing to do still
// counts as run, so the caller tries no further table.
template <size_t N> bool run(const Verb (&verbs)[N], const Value& command) {
    auto verb = std::ranges::find(verbs, command[1].str(), &Verb::name);
    if (verb == std::end(verbs)) return false;
    verb->run(command);
    return true;
}

// Screens -------------------------------------------------------------------------------------------------------

void openScreen(const Value& command) {
    // The skill page ignores the argument of the command and gets the first skill to raise
    // instead.
    std::string panel = command[2].str();
    OpenPanel(panel, panel == "Panel_skill_upgrade" ? Value(SkillList::firstToRaise(SkillList::getData())) : command[3]);
}

void openInPlaceOfBag(const Value& command) {
    openScreen(command);
    LayerManager::close("Panel_bag");
}

void digForTreasure(const Value&) {
    if (!digWithBestMap()) LayerManager::open("Panel_buy_cangbao");
}

// The boss hall chooses its page by the field that holds the tab: {verb, tab, group}, or the verb has its tab.
constexpr char kBossHall[] = "Panel_jzboss_base";
// A tab of 0 leaves the choice to the command: {"fuliboss", 3} sets "fuli_tab" to 3 and
// {"fuliboss"} sets it to 1, while "feishengboss" sets "kuafu_tab" to 2 whatever its argument.
constexpr struct { std::string_view verb; std::string_view page; int tab = 0; } kBossHallPages[]{
    {"fuliboss", "fuli_tab"},   {"cailiaoboss", "cailiao_tab"},   {"rongyuboss", "kuafu_tab"},
    {"kaufuboss", "kuafu_tab"}, {"feishengboss", "kuafu_tab", 2}, {"yuansuboss", "yuansu_tab", 3},
};

// Empty for a verb that is not in the table, which tells clickTaskAction to go on to the ways.
Value bossHallPage(const Value& command) {
    auto row = std::ranges::find(kBossHallPages, command[1].str(), [](const auto& known) { return known.verb; });
    if (row == std::end(kBossHallPages)) return {};
    const Value named = command[2] ? command[2] : Value(1);
    return {{row->page, row->tab ? Value(row->tab) : named}, {"group_id", command[3]}};
}

constexpr Verb kScreens[]{
    {"open", openScreen},
    {"opennobag", openInPlaceOfBag},
    {"wabao", digForTreasure},
};

// Ways ----------------------------------------------------------------------------------------------------------

void walkToNpc(const Value& command) {
    if (Value npc = GameConfigManager::getNpc(command[2]))
        MainRole::startAutoMoveToMap(
            {.mapId = npc["mapId"],
             .x = npc["initX"].i(),
             .y = npc["initY"].i(),
             .flag = move_to_npc,
             .transferId = npc["transferId"],
             .taskTarget = command});
}

void walkToTile(const Value& command, const Value& then = {}) {
    MainRole::startAutoMoveToMap({.mapId = command[2], .x = command[3].i(), .y = command[4].i(), .flag = move_to_pos, .taskTarget = then});
}

// On the map already, the fight starts at once; otherwise "autofight" travels along as the target
// of the walk.
void fightOnMap(const Value& command) {
    if (command[2] == net().mCurMapId) return MainRole::startAutoFight();
    if (Value map = GameConfigManager::getMapInfo(command[2]))
        MainRole::startAutoMoveToMap(
            {.mapId = command[2], .flag = move_to_pos, .transferId = map["transferId"], .noDisplay = true, .taskTarget = "autofight"});
}

// {"monster", id, x, y, flight, map}, or the id alone: then the middle of its map
void walkToMonster(const Value& command) {
    constexpr Tile kMiddle{36, 40};
    // The long form has six elements, the verb included. A shorter list goes by the monster's row,
    // and coordinates in it are not read.
    if (command.size() >= 6)
        return MainRole::startAutoMoveToMap(
            {.mapId = command[6],
             .x = command[3].i(),
             .y = command[4].i(),
             .flag = move_to_ghost,
             .transferId = command[5],
             .taskTarget = command});
    if (Value monster = GameConfigManager::getMonster(command[2]))
        MainRole::startAutoMoveToMap(
            {.mapId = monster["mapId"],
             .x = kMiddle.x,
             .y = kMiddle.y,
             .flag = move_to_ghost,
             .transferId = monster["transferId"],
             .taskTarget = command});
}

void fightHere(const Value&) {
    MainRole::stopAutoMove();
    MainRole::startAutoFight();
}

// The id is copied into the callback, because the player confirms after this function has
// returned.
void askToFlyToNpc(const Value& command) {
    Value npc = GameConfigManager::getNpc(command[2]);
    if (npc) PromptManager::showPrompt(formatText("确定要传送到%s吗？", {npc["name"]}), [id = command[2]] { net().fly2Npc(id, true); });
}

// Takes a map id and looks up its transfer, unlike the verb "fly", whose argument is the transfer
// itself. A map without a row does nothing.
void flyToMap(const Value& command, const Value& then, bool showRefusal) {
    if (Value map = GameConfigManager::getMapInfo(command[2])) net().flyByTransfer(map["transferId"], then, showRefusal);
}

// The target is set after the stop and before the request is sent, so it is in place when the
// answer arrives.
void flyToGuildNpc(const Value& command, const Value& then = {}) {
    MainRole::stopMoveAndFight();
    MainRole::_taskTarget = then;
    net().sendPbMsg(C_3026_IdMsg, {{"strValue", command[2].str()}});
}

void flyToGuild(const Value& command) {           // {"flyfamily", npc}, and perhaps a way from there
    // Just two elements are carried over: {"flyfamily", 7, "npc", 12} leaves {"npc", 12} as the
    // target.
    flyToGuildNpc(command, command[3] ? Value(List{command[3], command[4]}) : Value());
}

// The map is the third element here, not the second as in "goto". From another map this only flies
// to the guild's NPC, with no target for afterwards.
void goToBonfire(const Value& command) {           // {"flygouhuo", npc, map, x, y}
    if (command[3] != net().mCurMapId) return flyToGuildNpc(command);
    MainRole::startAutoMoveToMap({.mapId = command[3], .x = command[4].i(), .y = command[5].i(), .flag = move_to_pos});
}

// Reached after the screens and the boss pages, so a verb added here must not share a name with
// one of those.
constexpr Verb kWays[]{
    {"npc", walkToNpc},
    {"goto", [](const Value& c) { walkToTile(c); }},
    {"leavemap", [](const Value& c) { walkToTile(c, "leavemap"); }},
    {"gomap", fightOnMap},
    {"monster", walkToMonster},
    {"collect", walkToMonster},
    {"autofight", fightHere},
    {"flynpc", [](const Value& c) { net().fly2Npc(c[2], true); }},
    {"tipflynpc", askToFlyToNpc},
    {"fly", [](const Value& c) { net().flyByTransfer(c[2], c[3] == 1 ? Value("autofight") : Value()); }},
    {"flymap", [](const Value& c) { flyToMap(c, "autofight", false); }},
    {"hangup", [](const Value& c) { flyToMap(c, "hangup", true); }},
    {"flyfamily", flyToGuild},
    {"flygouhuo", goToBonfire},
    {"enter", [](const Value& c) { net().enterMap(c[2]); }},
    {"map", [](const Value& c) { net().enterMap(c[2]); }},
    {"changetab", [](const Value& c) { net().dispatchEvent(EVENT_CHANGE_SELECTTABINDEX, {{"tab", c[3]}}); }},
};

// Links and buttons ---------------------------------------------------------------------------------------------

void openTab(const Value& command) {
    Value tab = command[3];
    // With a fourth element the panel gets both "tab" and "idx"; without it the bare tab goes on
    // and OpenPanel wraps it.
    OpenPanel(command[2].str(), command[4] ? Record{{"tab", tab}, {"idx", command[4].num()}} : tab);
}

void flyToVipNpc(const Value& command) {
    clickTaskAction(List{"flynpc", command[2]});
    LayerManager::close("Panel_vip_tips");
}

// Off the escort map this opens a panel instead. On it the server is asked for the place, and the
// walk starts only if the result is 0 and the answer is not empty.
void walkToEscort() {
    if (net().mCurMapId != "m82601") return OpenPanel("Panel_rxzc_base", 5);
    net().sendPacketCallBack(C_2065_NULL, {}, [](const Value& place, int result) {
        if (result == 0 && place)
            MainRole::startAutoMoveToMap(
                {.mapId = place["strValue"], .x = place["intValue"].i(), .y = place["intValue2"].i(), .flag = move_to_pos});
    });
}

void send(const Value& command) {                  // links of broadcasts, with the values of the broadcast
    if (command[2].i() == C_2065_NULL) walkToEscort();
    // Lists count from 1, so the index size() is the last element, here the value that the
    // broadcast appended.
    if (command[2].i() == C_724_Str2Msg)
        net().sendPbMsg(C_724_Str2Msg, {{"strValue", command[command.size()].str()}, {"strValue2", MainRole::getAttr(net_id).str()}});
}

// Searched before the other tables by doLinkCmd, so "open" in a link means openTab with its "idx",
// while the same verb in a task means openScreen.
constexpr Verb kLinks[]{
    {"open", openTab},
    {"vipnpc", flyToVipNpc},
    {"netsend", send},
    {"openurl", [](const Value& c) { openUrlWeb(c[2].str()); }},
    {"open_unit_hd", [](const Value& c) { net().dispatchEvent(EVENT_YUNYING_UPDATE, {{"id", c[2]}}); }},
};

}  // namespace

// The order matters: a screen or a boss page returns early and leaves the task target of the main
// role as it was. Anything else clears it before the way runs, because flyToGuildNpc sets a new
// one; a verb that no table knows clears it too.
void clickTaskAction(const Value& command) {
    if (!command.isList() || command.empty() || run(kScreens, command)) return;
    if (Value page = bossHallPage(command)) return OpenPanel(kBossHall, page);
    MainRole::_taskTarget = {};
    run(kWays, command);
}

void doLinkCmd(const Value& command) {
    if (!run(kLinks, command)) clickTaskAction(command);
}

void OpenPanel(const std::string& panel, const Value& args) {
    // This name is an alias and not a panel, so it is replaced and the function entered again with
    // the same arguments.
    if (panel == "firstchargetrue")                // a goal of the day: the first recharge ever, and after that the first of today
        return OpenPanel(ActiveManager::activeIsOpen(Activity_First_j) ? "Panel_firstrecharge_f" : "Panel_everydayrecharge", args);
    bool forMasters = panel == "Panel_gm" || panel == "Panel_skill_edit";  // links come from anywhere
    // Other players get no message; the panel just does not open.
    if (forMasters && net().gm <= 0) return;
    // NAN stands for a text that is no number: "3" becomes a record with tab 3, while "abc" is
    // passed on unchanged.
    double tab = args.isNumber() ? args.num() : numberOf(args.str(), NAN);
    LayerManager::open(panel, std::isnan(tab) ? args : Record{{"tab", tab}});
}

// Chooses the highest "type2" among the maps that are held and whose level the player has reached;
// of equals the first stays, as the comparison is strict.
bool digWithBestMap() {
    Value best;
    for (const Value& map : GameConfigManager::getCangBaoTuCfg().items()) {
        bool usable = net().getItemCountById({}, map["id"]) > 0 && net().mLevel >= map["needLv"].i();
        if (usable && (!best || map["type2"].num() > best["type2"].num())) best = map;
    }
    if (!best) return false;
    if (net().getPlayerValue(attr_Wabao_Count).num() > 0) LayerManager::open("Panel_wabao_index", {{"item", best}});
    else net().showErrTxt("今日挖宝已达到最大次数");
    // Also true when the attempts of the day are used up, so that digForTreasure does not offer to
    // buy a map then.
    return true;
}

void openUrlWeb(const std::string& address) { View::openAddress(address); }

void openJzBoss(int grade) {
    constexpr int kGrades = 17, kTabs = std::size(GameConfigManager::kFieldBossLevels);        // the last tab has the highest grades
    // Grades beyond the number of tabs share the last one. A grade outside 1 to 17, such as 0 or
    // 18, opens the hall without a choice.
    LayerManager::open("Panel_jzboss_base", grade >= 1 && grade <= kGrades ? Record{{"grade", std::min(grade, kTabs)}} : Record{});
}

// The grade is the position in the table counted from 1, so its third level gives grade 3. A level
// that is not in the table opens grade 1.
void openJzBossByLevel(int level) {
    constexpr auto& kLevels = GameConfigManager::kFieldBossLevels;
    auto grade = std::ranges::find(kLevels, level);
    openJzBoss(grade == std::end(kLevels) ? 1 : static_cast<int>(grade - std::begin(kLevels)) + 1);
}

}  // namespace MyUtil
