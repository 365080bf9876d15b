#include "app/manager/ReloginManager.h"

#include <algorithm>
#include <memory>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/exits.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/session.h"
#include "app/ui/widgets/Com_prompt.h"
#include "engine/scheduler.h"
#include "native/device.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

namespace ReloginManager {

namespace {

constexpr const char* kMapWithoutReturn = "m80801";
constexpr int kMainTask = 1;
constexpr double kPatience = 15;                   // s for the server to name the map

struct State {
    ~State() { events.removeAllEventListeners(); }
    EventProxy events;
    bool autoFight = false;
    Value targetId;
    double life = 0;                               // as the line was lost
    bool deathIsTold = false;                      // then or since
    OwnedTimer waitingForMap;
};
std::unique_ptr<State> state;

// The player goes on through the choice of characters.
void fail(const char* text, const char* ok, const char* cancel = nullptr) {
    destroy();
    if (cancel) Com_prompt::alert(scene::root(), text, game::ExitToAutoSelectRole, game::ExitToRelogin, ok, cancel, 5);
    else Com_prompt::alertOk(scene::root(), text, game::ExitToAutoSelectRole, ok, 5);
}

void giveUp() {
    net().disconnect(true);
    fail("网络连接已断开，建议在网络通畅的情况下重新尝试连接...", "重新登录");
}

void askForMap() {
    net().reloginCheckReq();
    state->waitingForMap = Scheduler::once(kPatience, giveUp);
}

void onReloginResp(const Value& event) {
    state->waitingForMap = {};
    Value place = event["msg"];
    if (!place || event["result"].i() != 0) return giveUp();
    if (place["mapId"] != net().mCurMapId) state->autoFight = false;
    net().mLastMapId.clear();                      // the map's furniture is laid anew
    net().doEnterMap(place["mapId"], place["x"].i(), place["y"].i(), MainRole::getDir());
}

double ownLife() { return MainRole::getAttr(Const::net_hp).num(); }

// The news of a death or a rise may have gone with the line: he would lie there without a way back, or pay to rise once more.
void settleLife() {
    const Avatar own = MainRole::getMainRole();
    if (MainRole::isDead() && state->life <= 0 && ownLife() > 0) {
        own.handleNotifyRelive();
        MainRole::selfRelive();
    } else if (!state->deathIsTold && (MainRole::isDead() || ownLife() <= 0)) {
        own.handleNotifyDie();
        MainRole::ghostDie(net().mId, own);
    }
}

void fightOn() {
    CCNetGhost target = NetCC::getGhostByID(state->targetId);
    if (state->targetId && CCGhostManager::getPixesAvatarByID(state->targetId) && !target.NetAttr(Const::net_dead))
        CCGhostManager::selectSomeOne(state->targetId);
    MainRole::startAutoFight();
}

// The server knows the task no longer: the news of its end went with the line. Still held, it would bar the next one of its kind.
void dropEndedTask(const Value& task) {
    const Value type = task["model"]["type"];
    if (type == kMainTask || TaskControl::getTaskById(task["id"]) != task) return;
    TaskControl::removeTaskById(task["id"]);
    TaskControl::refreshEveryDayTaskById(type);
}

void askForTasks() {
    for (const auto& [id, task] : net().mTasks.fields()) {
        Value row = task["model"];
        if (!row || (row["type"] != kMainTask && !TaskControl::checkTaskShow(row["type"].i()))) continue;
        net().sendAndTake(C_708_IdMsg, {{"strValue", task["id"]}}, [task](const ServerAnswer& answer) {
            if (answer.result == 0) net().passOn(answer);
            else dropEndedTask(task);
        });
    }
}

// The news that the team has ended may have gone with the line, and it would bar every other one. Of a team that exists the server
// names all players, also this one.
void askForTeam() {
    constexpr double kAnswerDue = 10;              // s
    if (net().mTeamId.empty()) return;
    net().mTeamList = Record{};
    net().sendPbMsg(C_555_IdMsg, {{"strValue", net().mTeamId}});
    Scheduler::once(kAnswerDue, [team = net().mTeamId, line = net().connectionsEnded] {
        const bool wasHeard = line == net().connectionsEnded && !net().isKuaFu();
        if (wasHeard && net().mTeamId == team && !net().mTeamList.has(net().mId))
            handleMessage(S_559_Str2Msg, {{"strValue", net().mId}}, 0);
    });
}

// What is fetched once for each login has grown meanwhile: it is fetched again where it is looked at.
void forgetFetched() {
    net().mLastChatHistroy = Record{};             // what friends have written
    net().xunbaoIdsList = {};                      // what others have drawn of the server's prizes
}

void removeExpiredPet() {
    Value pet = net().eyePet;
    if (!pet || pet["time"].num() - (game::getTime() - pet["gameTime"].num()) > 0) return;
    net().ghostRemoveEyePet();
    net().setEyePet({{"status", -1}});
}

// Nobody may have heard that they ended, and while skills are lent automatic fighting knows no others.
void endLentSkillsInTime() {
    for (const auto& [prefix, skill] : net().skillInfo.fields()) {
        if (!skill["invaildTime"]) continue;
        const double left = std::max(0.0, skill["invaildTime"].num() - game::getTime()) / 1000;
        Scheduler::once(left, [prefix = prefix.number(), skill] {
            if (net().getSkill(prefix) == skill) handleMessage(S_363_AddSkillResp, {{"id", skill["id"]}, {"type", 1}}, 0);
        });
    }
}

// The server told of midnight while nobody listened. Without it yesterday's counts and prices would go on.
void catchUpWithTheDay() {
    const double now = net().getServerTime();
    if (AppUtil::getDay(now / 1000) != AppUtil::getDay(net().serverCurTime / 1000)) handleMessage(S_29_IdMsg, {{"strValue", now}}, 0);
}

void onReloginOver() {
    if (Device::platform() == "windows") Com_prompt::alertOk(scene::root(), "重连成功了(这个是debug版本下的提示)");
    settleLife();
    if (state->autoFight && !MainRole::isDead()) fightOn();
    net().startSubmitTimeLimitTimer();             // it ended with the line
    catchUpWithTheDay();
    ActiveManager::sendRefreshActive();
    VipManager::initVipData();                     // paying leads out of the game, and may have ended the line
    net().sendPbMsg(C_2256_NULL);                  // the league's battle may have begun, which nobody enters before he was told
    askForTasks();
    askForTeam();
    forgetFetched();
    removeExpiredPet();
    endLentSkillsInTime();
    BuffManager::resetSelfBuffs();
    destroy();
}

}  // namespace

void destroy() { state.reset(); }

void doConnected(double secondsAway) {
    state = std::make_unique<State>();
    state->events.addEventListener(EVENT_CONNECT_ON, [](const Value&) { askForMap(); })
        .addEventListener(EVENT_CONNECT_FAILED, [](const Value&) { fail("与服务器连接失败,请重新登录", "确认"); })
        .addEventListener(EVENT_SOCKET_ERROR, [](const Value&) { destroy(); })         // the game scene tells of it
        .addEventListener(EVENT_SELF_DEAD, [](const Value&) { state->deathIsTold = true; })
        .addEventListener(S_47_SwitchMapResp, onReloginResp)
        .addEventListener(S_48_NULL, [](const Value&) { onReloginOver(); });
    bool newDay = game::getSvrOpenDay() != game::getSvrOpenDay(secondsAway);
    if (newDay || net().mCurMapId == kMapWithoutReturn)
        return fail("网络连接已断开，建议在网络通畅的情况下重新尝试连接.", "重新登录", "取消");

    state->autoFight = MainRole::_autoFight;
    state->targetId = MainRole::_aimGhostID;
    state->life = ownLife();
    state->deathIsTold = MainRole::isDead();
    MainRole::clearAimGhost();
    net().connect(game::mServerIP, Value(game::mServerPort).i(), true);
}

}  // namespace ReloginManager
