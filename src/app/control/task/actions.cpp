// From a task to what the player does next: a way to walk, a flight, a window, a word with an NPC.
#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/control/task/monster_walk.h"
#include "app/control/task/rows.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/commands.h"
#include "app/net/NetClient.h"
#include "core/literal.h"
#include "core/random.h"

using namespace Const;

namespace TaskControl {

// Turns a task into a command list, whose first element is a verb such as "npc", "open", "monster"
// or "flymap", and hands it to MyUtil::clickTaskAction. getCmd picks the command, doTaskAction
// adds a flight marker and sends it, and beginAutoMainTask decides whether the main task may go
// that way unasked. doTaskFlyCmd reads some of the same conditions but flies by transfer id. At an
// NPC a finished task opens its window, and otherwise the server is asked for the NPC's functions.
// Lists count from 1, and an empty Value means that there is nothing to do.
static Value bossHall(const Value& grade) { return List{"open", "Panel_jzboss_base", Record{{"grade", grade}}}; }
static bool isExit(const Value& command) { return command[1] == "leavemap"; }

// Tasks with a way of their own ------------------------------------------------------------------------------------

static Value prayInGuild() {
    constexpr int kFodder = 3401;                  // a sub-type of items
    // One item of the sub-type in the bag is enough for the first NPC; with none the player is
    // sent to the second.
    return List{"npc", net().getItemCountByType2(kFodder) > 0 ? "N8020105" : "N8020106"};
}

static Value huntRedPackets() {
    if (net().mHongBaoBoss.empty()) return List{"open", "Panel_hongbaofuli_base", Record{{"tab", 6}}};
    return bossHall(GameConfigManager::getMonster(net().mHongBaoBoss)["dengjie"]);
}

// The first pill that is full opens the exchange window. If none is, the player gets a message and
// the empty Value ends getCmd, so the general rules are not tried after it.
static Value exchangeAvatarPill() {
    bool held = false;
    for (const char* id : {"I5500001", "I5500002", "I5500003"}) {
        for (const Value& pill : net().getAllItemById({}, id).items()) {
            // The experience needed belongs to the item id, the experience gained to the single
            // pill, and reaching it exactly counts: 100 of 100 opens the window, 99 does not.
            if (pill["currentExp"].num() >= GameConfigManager::getItemInfo(id)["needExp"].num()) return List{"open", "Panel_huashen_dh"};
            held = true;
        }
    }
    // held tells the two refusals apart: a pill is there but not yet full, or there is no pill at
    // all.
    if (held) net().showErrTxt("化身丹经验未满，请前往获取经验");
    else net().showError("e_huashenexp2");
    return {};
}

// No value: the general rules hold. A value that is nothing: there is no more to do.
static std::optional<Value> specialCommand(const Value& id) {
    constexpr Set<std::string_view, 4> kDigging{TASK_wabao, "Tw2201_1", "Tw2201_2", "Tw1202"};
    if (id == TASK_weiyang && net().mCurMapId == "m80201") return prayInGuild();
    if (id == TASK_ysrw1) return List{"open", "Panel_role_yuanshen"};
    if (id == TASK_hbboss) return huntRedPackets();
    // The id is tested first, so digWithBestMap runs for these four ids alone. True ends getCmd
    // with nothing more to do, false leaves the task to the general rules. Because of this call
    // and the pill messages, asking getCmd for a command can itself act.
    if (kDigging.has(id) && MyUtil::digWithBestMap()) return Value();
    if (id == TASK_xsboss) return List{"open", "Panel_boss_xuanshang", net().getNearNotFinishXSIndex()};
    if (id == TASK_CAILIAO) return List{"open", "Panel_cailiao_tips"};
    if (id == "huashentask") return exchangeAvatarPill();
    if (id == "shenbing") return List{"open", "Panel_shenbingzhuzao"};
    return std::nullopt;
}

// All others -------------------------------------------------------------------------------------------------------

static Value chooseAmongWays(const Value& row, const Value& text) {
    // The design table holds the ways as text. Text that does not parse to a record gives no
    // command; otherwise the record, with the task id added, becomes the window's arguments.
    Value ways = parseLiteral(text.str());
    if (!ways.isRecord()) return {};
    ways.set("id", row["id"]);
    return List{"open", row["type"] == TASK_MAINLINE ? "Panel_task_quick" : "Panel_task_quick_left", ways};
}

Value walkToMonster(const char* verb, const Value& id) {
    Value monster = GameConfigManager::getMonster(id);
    Value points = monster["referPoints"];
    // This must stay ahead of the draw: without points the range would run from 1 to 0.
    if (points.empty()) return {};
    Value point = points[randomInt(1, static_cast<int>(points.size()))];
    return List{verb, id, point["x"], point["y"], monster["transferId"], monster["mapId"]};
}

// A map for this grade and the player's level is preferred; where there is none, the boss window
// opens at the grade instead.
static Value huntGrade(const Value& grade) {
    Value mapId = GameConfigManager::getMonsterRandomMap(grade, net().mLevel);
    return mapId ? List{"flymap", mapId} : bossHall(grade);
}

// The last resort of getCmd, for rows that name no command. The place of a value in conditionsPar
// depends on the condition: the monster to walk to is parameter 1 when killing but 4 when
// collecting, where parameter 2 is the number needed.
static Value commandOfCondition(const Value& row) {
    Value condition = row["conditions"], parameters = row["conditionsPar"];
    if (condition == "f_KillMonster") return walkToMonster("monster", parameters[1]);
    if (condition == "f_CollectItem") return walkToMonster("collect", parameters[4]);
    if (condition == "f_KillMonsterSpecialType") return huntGrade(parameters[2]);
    // This parameter covers a range of grades, and the hunt goes for the lowest of them.
    if (condition == "f_KillMonsterSpecialType3") return huntGrade(GradeRange(parameters[2]).lowest);
    if (condition == "f_MapMonster") return List{parameters[1] == net().mCurMapId ? "flymap" : "gomap", parameters[1]};
    return {};
}

Value getCmd(const Value& task) {
    Value row = task["model"];
    if (!row) return {};
    // A filled optional ends the search even when the Value inside is nothing, so test the
    // optional and not its content.
    if (std::optional<Value> special = specialCommand(row["id"])) return *special;
    int type = row["type"].i(), status = task["status"].i();
    // These three types follow the row's cmd in whatever status they are; the others do so only
    // until they are accepted.
    if (Set{kNoTaskType, TASK_WAKUANG, TASK_RECYCLE}.has(type) || status == TASK_STATE_CAN_ACCEPT) return row["cmd"];

    Value toNpc = row["relayNpcId"] ? List{"npc", row["relayNpcId"]} : Value();
    // An escort under way already heads for the NPC that takes it in, so it must be caught before
    // the rules for doing a task.
    if (type == TASK_ESCORT && status == TASK_STATE_ACCEPTED) return toNpc;
    if (status == TASK_STATE_COMPLETE) {
        Value given = byMap(row, "commitcmd", "commitcmd1");
        return given ? given : toNpc;
    }
    Value ways = row["taskQuickWay"] ? row["taskQuickWay"] : row["taskQuickWay1"];
    // The choice of ways is for reaching the map. Once the player is there, docmd, docmd1 or the
    // condition takes over.
    if (ways && !isOnItsMap(row)) return chooseAmongWays(row, ways);
    Value given = byMap(row, "docmd", "docmd1");
    return given ? given : commandOfCondition(row);
}

// For the HUD's fly button: "autofly" counts down and flies, "autofly_1" only suggests it.
static const char* flightMarker(const Value& task) {
    constexpr int kFlyToDo = 1, kFlyToHandIn = 2, kSuggestUpToLevel = 250;
    Value row = task["model"];
    // autoTrance holds one number, so a row flies either to the doing (1) or to the handing in
    // (2), not to both.
    if (task["status"] == TASK_STATE_ACCEPTED) return row["autoTrance"] == kFlyToDo ? "autofly" : nullptr;
    if (task["status"] != TASK_STATE_COMPLETE) return nullptr;
    if (row["autoTrance"] == kFlyToHandIn) return "autofly";
    // Level 250 still gets the suggestion, 251 does not.
    return row["type"] == TASK_CHUMO && net().mLevel <= kSuggestUpToLevel ? "autofly_1" : nullptr;
}

void doTaskAction(const Value& task) {
    Value command = getCmd(task).copy();           // it may be the design row's own
    if (!command.isList()) return;
    trace("task", task["model"]["name"], command[1], command[2]);
    // The marker goes to the end, so its place varies with the command: third after {"npc", id},
    // seventh after a walk to a monster, which has six elements.
    if (const char* marker = flightMarker(task)) command.push(marker);
    MyUtil::clickTaskAction(command);
}

void doTaskById(const Value& id) { doTaskAction(getTaskById(id)); }

static bool flyToMonster(const char* verb, const Value& id) {
    Value monster = GameConfigManager::getMonster(id);
    return monster && net().flyByTransfer(monster["transferId"], List{verb, id});
}

static bool flyToFight(const Value& mapId) {
    Value map = GameConfigManager::getMapInfo(mapId);
    return map && net().flyByTransfer(map["transferId"], "autofight");
}

// True comes only from a flight call that returned true. Opening a window or showing a text ends
// in false, and so does a condition that is not named here.
bool doTaskFlyCmd(const Value& id) {
    Value task = getTaskById(id);
    Value row = task["model"];
    if (row.empty()) return false;
    // A complete task flies to its NPC, whatever its condition was.
    if (task["status"] == TASK_STATE_COMPLETE) return net().fly2Npc(row["relayNpcId"]);
    Value condition = row["conditions"], parameters = row["conditionsPar"];
    if (condition == "f_KillMonster") return flyToMonster("monster", parameters[1]);
    if (condition == "f_CollectItem") return flyToMonster("collect", parameters[4]);
    if (condition == "f_MapMonster") return flyToFight(parameters[1]);
    if (condition == "f_KillMonsterSpecialType") {
        if (Value mapId = GameConfigManager::getMonsterRandomMap(parameters[2], net().mLevel)) return flyToFight(mapId);
        MyUtil::clickTaskAction(bossHall(parameters[2]));
    } else if (condition == "f_KillPlayer") {
        net().showErrTxt("击败任意玩家即可完成任务");
    } else if (condition == "f_KillAllBoss") {
        LayerManager::open("Panel_jzboss_base");
    }
    return false;
}

// Puts up the way out of the map once the task is complete. With {"leavemap", map, 12, 30, target}
// the gate stands at 12, 30 of the current map and leads to target.
void addDynamicTransfer(int status, const Value& row) {
    constexpr int kGateEffect = 460001;
    Value exit = row["commitcmd1"];                // {"leavemap", map, x, y, target}
    if (status != TASK_STATE_COMPLETE || !isOnItsMap(row) || !isExit(exit)) return;
    // Without a map object only the visible gate is left out; the transfer below is registered all
    // the same.
    if (WorldMap* map = NetCC::getMap()) map->addMapConn(exit[2].str(), "", "", exit[3].i(), exit[4].i(), kGateEffect);
    GameConfigManager::addDynamicTransfer(net().mCurMapId, exit[3].i(), exit[4].i(), exit[5]);
}

// The main task by itself ------------------------------------------------------------------------------------------

void beginAutoMainTask(const Value& given, bool force) {
    constexpr int kByHandFromLevel = 200;
    // Level 199 still goes on by itself, 200 does not, and force does not lift this limit.
    if (net().mLevel >= kByHandFromLevel) return;
    if (MainRole::haveNeedPickItem(net().isFuBen)) {
        MainRole::_taskTarget = "autodomaintask";  // the main role comes back here when it has picked up all
        return;
    }
    Value task = given ? given : getMainTask();
    Value row = task["model"];
    // force stands in for the player's switch but not for the type: a task of another type stops
    // here.
    if ((!autoStatus && !force) || row["type"] != TASK_MAINLINE) return;
    // While isFuBen is set, only a task that is handed in by leaving the map may go on.
    if (net().isFuBen && !isExit(row["commitcmd1"])) return;
    bool accepted = task["status"] == TASK_STATE_ACCEPTED;
    // An accepted task whose row has a docmd or taskQuickWay is not started unasked. A complete
    // one is not held back by this.
    if (accepted && (row["docmd"] || row["taskQuickWay"]) && !force) return;
    if (!accepted && task["status"] != TASK_STATE_COMPLETE) return;
    doTaskAction(task);
}

// At an NPC --------------------------------------------------------------------------------------------------------

// The main task comes last: it leads on to the next place.
static Value finishedAt(const Value& npcId) {
    Value found;
    for (const auto& [id, task] : net().mTasks.fields()) {
        const Value row = task["model"];
        const bool isTold = Set{TASK_MAINLINE, TASK_BRANCH, TASK_ESCORT}.has(row["type"]);
        if (!isTold || task["status"] != TASK_STATE_COMPLETE || row["relayNpcId"] != npcId) continue;
        // The first match is kept until one that is not the main task replaces it. Branch then
        // main keeps the branch, main then branch ends with the branch too; of several others the
        // last one wins.
        if (!found || row["type"] != TASK_MAINLINE) found = task;
    }
    return found;
}

// A finished task goes before the NPC's own functions, which are not even requested then. The
// escort window gets the whole task, the other one just the design row.
void checkNpcTask(const Value& npcId, const Value& target) {
    const Value task = finishedAt(npcId);
    if (!task) return showNpcFun(GameConfigManager::getNpc(npcId), target);
    if (task["model"]["type"] == TASK_ESCORT) LayerManager::open("Panel_yabiao_finish", task);
    else LayerManager::open("Panel_maintask", task["model"]);
}

void showNpcFun(const Value& npc, const Value& target) {
    if (!npc) return;
    // npc and target are captured by value, because the reply can come after this call has
    // returned and references would then dangle.
    net().sendPacketCallBack(C_22_IdMsg, {{"strValue", npc["id"]}}, [npc, target](const Value& reply, int result) {
        npcFunResp(reply, result, npc, target);
    });
}

void npcFunResp(const Value& reply, int result, const Value& npc, const Value& target) {
    // The reply must name the NPC that was asked; one for another NPC is dropped.
    if (result != 0 || !reply || reply["id"] != npc["id"]) return;
    for (const Value& function : reply["list"].items()) {
        trace("task", "NPC", npc["id"], function["strValue"], function["intValue"], function["strValue2"]);
        Value opens = GameConfigManager::getNpcFun(function["strValue"])["openName"];
        if (!opens) continue;
        std::string panel = opens[1].str();
        Record args{{"par1", opens[2]}, {"par2", npc["id"]}, {"par3", target}};
        LayerManager::close("Panel_cailiao_tips");
        // A panel that is not open to the player yet ends the whole list, whereas a function
        // without openName, or the team window being up, skips just one entry.
        if (!FunManager::checkIsOpen(panel, opens[2])) return;
        if (panel == "Panel_liudaomap_base" && LayerManager::isPanelOpened("Panel_liudaomap_team")) continue;
        if (!LayerManager::getComponentByName(panel)) net().showError("e_16001");     // a window that this client lacks
        LayerManager::open(panel, args, true);
    }
}

}  // namespace TaskControl
