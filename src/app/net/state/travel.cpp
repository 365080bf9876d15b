/*
 * Sends the requests that take the character elsewhere and carries out the server's answer.
 * Requests with a follow-up command stop the character, store the command in MainRole::_taskTarget
 * and then send; the map itself changes only when S_158 arrives. Teleports also raise
 * need_play_turnmap beforehand, and flyByTransfer and flyByFeiXie first ask whether the current
 * map may be left.
 */
#include "app/net/NetClient.h"

#include "app/MyLog.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/GameConfigManager.h"

static void stopFor(const Value& then) {
    MainRole::stopMoveAndFight();
    // An empty command is stored as well, so that one from an earlier request doesn't run after
    // this journey.
    MainRole::_taskTarget = then;
}

static bool mayFly(bool showRefusal) {
    MainRole::Permission answer = MainRole::mapCanFlyOut();
    if (!answer.can && showRefusal) net().showErrTxt(answer.why);
    return answer.can;
}

bool TravelState::flyByTransfer(const Value& transferId, const Value& then, bool showRefusal) {
    // Asked before anything is touched: after a refusal the character goes on walking or fighting,
    // with its old target.
    if (!mayFly(showRefusal)) return false;
    need_play_turnmap = true;
    stopFor(then);
    net().sendPbMsg(C_157_Str2Msg, {{"strValue", transferId}, {"strValue2", mCurMapId}});
    return true;
}

bool TravelState::fly2Npc(const Value& npcId, bool showRefusal, const Value& then) {
    Value npc = GameConfigManager::getNpc(npcId);
    // The caller's command is wrapped as the last part of an "npc" command, so it travels along
    // with the NPC's id. The result is that of flyByTransfer, so a refusing map gives false here
    // too.
    if (npc) return flyByTransfer(npc["transferId"], List{"npc", npcId, then}, showRefusal);
    trace("msg", "fly2npc没有对应的npc", npcId);
    return false;
}

bool TravelState::flyByFeiXie(const Value& mapId, const Value& then, bool showRefusal) {
    if (!mayFly(showRefusal)) return false;
    need_play_turnmap = true;
    stopFor(then);
    net().sendPbMsg(C_164_Int2Str2Msg, {{"strValue", mapId}, {"strValue2", mCurMapId}});
    return true;
}

void TravelState::flyDirect(const Value& then) {
    need_play_turnmap = true;
    stopFor(then);
    // The request names no destination and mapCanFlyOut isn't asked, so the decision is left to
    // the server.
    net().sendPbMsg(C_706_NULL);
}

void TravelState::enterMap(const Value& mapId, const Value& then) const {
    stopFor(then);
    net().sendPbMsg(C_160_IdMsg, {{"strValue", mapId}});
}

void TravelState::enterMapCostItem(const Value& mapId, const Value& then) const {
    stopFor(then);
    net().sendPbMsg(C_181_Str2Msg, {{"strValue", mapId}, {"strValue2", mCurMapId}});
}

void TravelState::enterSpecialMap(const Value& mapId, const Value& then) const {
    stopFor(then);
    // Must come before the message is built, which reads position and direction from MainRole.
    MainRole::updateAttr();
    net().sendPbMsg(C_184_Int3StrMsg,
                    {{"strValue", mapId}, {"intValue", MainRole::mX}, {"intValue2", MainRole::mY}, {"intValue3", MainRole::mDir}});
}

void TravelState::leaveMap(const Value& mapId, const Value& then) const {
    stopFor(then);
    net().sendPbMsg(C_161_IdMsg, {{"strValue", mapId}});
}

bool TravelState::sendMapTran(const Value& connectionId) const {
    // Only the automatic fight ends here. stopFor would also halt the walk and replace its target,
    // and a route over several maps would break off at the first crossing.
    MainRole::stopAutoFight();
    net().sendPbMsg(C_163_Str2Msg, {{"strValue", mCurMapId}, {"strValue2", connectionId}});
    return true;
}

void TravelState::changeArea(int area) const { net().sendPbMsg(C_170_IntStrMsg, {{"intValue", area}, {"strValue", mCurMapId}}); }

// The server moves the character ---------------------------------------------------------------------------------

SERVER_ANSWER(S_158_SwitchMapResp) {
    // The flag was raised when the request was sent. Left standing, it would make the next
    // ordinary map change count as a teleport.
    if (!msg) return void(net().need_play_turnmap = false);    // refused
    // The answer brings only map and position, so the character keeps the direction it has.
    net().doEnterMap(msg["mapId"], msg["x"].i(), msg["y"].i(), MainRole::getDir());
    MainRole::mapChange();
}
