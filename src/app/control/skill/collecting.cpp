// Gathering what stands on the map: herbs, chests, ore. To the server they are monsters.
#include "app/const/Const.h"
#include "app/control/skill/parts.h"
#include "app/manager/config/monsters.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "native/world/avatars.h"

using namespace Const;

namespace SkillControl {

// Takes a gathering from the touch to its end. What is gathered by touch is begun and finished in
// one go by directDoCollect; for the rest askToCollect waits for a reply, collectResp starts
// action and progress panel, and collectFinish reports the end. isReqCollect marks the wait and
// isCollecting the work. breakCollect clears both, so a reply that comes after it starts nothing.
constexpr int kTouchObject = 995, kGemObject = 1001;           // monster types
constexpr char kProgress[] = "Panel_caijiprogress";

static bool isBusy() { return MainRole::isCollecting || MainRole::isReqCollect; }

static void askToCollect(const Value& id) {
    // Set before the request goes out, so that a second call counts as busy and the reply finds
    // itself wanted.
    MainRole::isReqCollect = true;
    MainRole::stopAutoMove();
    net().sendPacketCallBack(C_651_IdMsg, {{"strValue", id}}, [id](const Value& reply, int result) { collectResp(reply, result, id); });
}

// True also while an earlier gathering is under way, so the caller must not read it as a new
// start.
bool checkDoCollect(const Value& id) {
    if (isBusy()) return true;
    if (!MainRole::isAimGhostCanCollect(id)) return false;
    CCNetGhost object = NetCC::getGhostByID(id);
    bool byTouch = object.NetAttr(net_monster_type) == kTouchObject;
    // A thing gathered by touch must be stood upon; for others the next tile is near enough.
    if (distance(tileOf(MainRole::getMainRole().getNetGhost()), tileOf(object)) > (byTouch ? 0 : 1)) return false;
    if (byTouch) directDoCollect(id);
    else askToCollect(Value(MainRole::_aimGhostID));
    return true;
}

void directDoCollect(const Value& id) {
    if (CCNetGhost object = NetCC::getGhostByID(id)) object.setNetValue(net_dead, true);       // so it is asked for once
    // Both messages go out in this order without waiting for a reply between them.
    net().sendPbMsg(C_651_IdMsg, {{"strValue", id}});
    net().sendPbMsg(C_652_IdMsg, {{"strValue", id}});
}

void collectResp(const Value& reply, int result, const Value& id) {
    // Reads the mark and clears it in one step, so that a failed request does not leave the role
    // busy.
    bool wanted = std::exchange(MainRole::isReqCollect, false);
    if (result != 0) return net().dispatchEvent(EVENT_COLLECT_REXP, {{"result", result}, {"msg", reply}});
    CCNetGhost object = NetCC::getGhostByID(id);
    if (!wanted || !object) return;
    MainRole::isCollecting = true;
    if (object.NetAttr(net_disapear_time).num() < 0) return;           // it shows a countdown of its own

    // The reply counts in milliseconds and the panel in seconds: 3000 becomes 3.
    double ms = reply["intValue"].num();
    playCollectAction(MainRole::getMainRole(), ms, tileOf(object).x, tileOf(object).y);
    if (Value row = GameConfigManager::getMonster(object.NetAttr(net_template_id)))
        LayerManager::open(kProgress, {{"time", ms / 1000}, {"info", row["collectionTip"]}, {"target", row}});
}

void collectFinish(const Value& target, const Value& id) {
    // An id that is given goes before the current aim, which may have moved on since.
    Value object = id ? id : MainRole::_aimGhostID;
    if (!target || !object) return;
    if (target["mainType"] == kGemObject) net().sendPbMsg(C_1801_IdMsg, {{"strValue", object}});
    else net().sendPbMsg(C_652_IdMsg, {{"strValue", object}});
}

void breakCollect() {
    // manaulUseSkill calls this before each cast, so without a gathering it must neither stop the
    // figure nor send anything.
    if (!isBusy()) return;
    MainRole::getMainRole().doIdle();
    MainRole::isCollecting = false;
    MainRole::isReqCollect = false;
    net().sendPbMsg(C_653_IdMsg, {{"strValue", MainRole::_aimGhostID}});
    LayerManager::close(kProgress);
}

void doOtherCollect(const Value& playerId, double ms, int x, int y) {
    playCollectAction(CCGhostManager::getPixesAvatarByID(playerId), ms, x, y);
}

}  // namespace SkillControl
