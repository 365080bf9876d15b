// The casts of the main role, and what casts do to those they strike.
#include "app/const/Const.h"
#include "app/control/MainRole.h"
#include "app/control/SkillControl.h"
#include "app/game.h"
#include "app/net/NetClient.h"
#include "core/format.h"
#include "native/world/avatars.h"

using namespace Const;

namespace SkillControl {

// Decides whether the main role may cast, walks it into range or sends the cast, and applies what
// the server reports back. useDefaultSkill and startAutoCastSkill both lead to useSkill, which
// leaves its intent in MainRole when the target is too far: whom to follow, how near to get and
// which skill to repeat. Results come in through handle_use_skill, which passes each hit to
// strike.
constexpr double kPublicCooldown = 850;            // ms between two casts
// Each cast that is sent stamps it, but only rows with waitPCD 1 wait for it.
static double lastUseSkillTime = 0;

void init() { lastUseSkillTime = 0; }

// The reach is a square: with range 2 from (10, 10), (12, 12) is within it and (13, 10) is not.
bool checkPosCanAttack(int x1, int y1, int x2, int y2, int range) { return std::abs(x1 - x2) <= range && std::abs(y1 - y2) <= range; }

static void cast(const Value& row, const MainRole::AimGhost& target) {
    using namespace MainRole;
    int direction = game::getLogicDirection({float(mX), float(mY)}, {float(target.mX), float(target.mY)});
    // The level fills three digits behind the id, so id 1001 at level 5 is sent as "1001005".
    net().useSkill(row, {{"skillId", formatText("%d%03d", {row["id"], row["lv"]})}, {"mapId", net().mCurMapId}, {"attackSpeed", net().mAttackSpeed * 100},
                         {"angle", direction}, {"currentX", mX}, {"currentY", mY}, {"releaseX", target.mX}, {"releaseY", target.mY},
                         {"targetX", target.mX}, {"targetY", target.mY}, {"targetId", target.mId}, {"list", List{target.mId}}});
    // Played without waiting for the server, which is why handle_use_skill leaves out the main
    // role's own action.
    getMainRole().handleNotifyUseSkill(row["action"][1].i(), target.mX, target.mY, row["action"][2].num());
}

bool useSkill(int prefix) {
    using namespace MainRole;
    if (!prefix) prefix = DEFAULT_SKILL[net().mJob];
    Value skill = net().getSkill(prefix), row = skill["model"];
    double now = game::getTime();
    // A row that waits, 600 ms after the last cast, is held for another 250.
    bool waits = skill["cdEndTime"].num() > now || (row["waitPCD"] == 1 && now - lastUseSkillTime < kPublicCooldown);
    AimGhost target = getAimGhost();
    if (!row || waits || !canAttack() || isDead() || !target || target.mType == GHOST_NPC || isAimGhostCanCollect()) return false;
    updateAttr();
    int range = row["distance"].i();
    if (!checkPosCanAttack(mX, mY, target.mX, target.mY, range)) {
        if (_rockCliecked) return false;
        // Too far: true is returned although nothing was sent and no cooldown began. _followTarget
        // stays set, which tells useDefaultSkill that the skill is still to come.
        _followTarget = target.mId;
        _moveToNearAttack = range;
        lastClickSkill = prefix;
        quickDoNextAction(true);
        return true;
    }
    _followTarget = {};
    _moveToNearAttack = 0;
    if (row["isEnterAutoAttack"] == 1) _attackTargetId = target.mId;
    lastUseSkillTime = now;
    cast(row, target);
    return true;
}

void useDefaultSkill() {
    int pressed = MainRole::lastClickSkill;
    // A pressed skill that is refused stays remembered while the default one is tried. It is
    // forgotten only once it was really cast, not while the role is walking up.
    if (!pressed || !useSkill(pressed)) useSkill();
    else if (!MainRole::_followTarget) MainRole::lastClickSkill = 0;
}

void startAutoCastSkill() {
    MainRole::AimGhost aim = MainRole::getAimGhost();
    if (!aim || aim.pkRelation == PK_FRIEND) {
        CCNetGhost enemy = MainRole::getNearEnemy();
        if (!enemy) return;
        // The selection has to come before useDefaultSkill, since useSkill asks for the aim again.
        CCGhostManager::selectSomeOne(enemy.NetAttr(net_id));
    }
    useDefaultSkill();
}

void try2BreakSkill() { breakSkill(); }
void chaintEnd() { MainRole::curChaintSkill.reset(); }
bool checkDoCollect(const Value&) { return false; }

// What a cast did ---------------------------------------------------------------------------------------------------

static void strike(const Value& hit, const Value& attacker) {
    constexpr int kUnchanged = -1;
    Avatar avatar = CCGhostManager::getPixesAvatarByID(hit["id"]);
    if (!avatar) return;
    // The server sends the life that is left, not the loss, so it is stored as it is; -1 leaves
    // both life and bar alone.
    if (hit["curHp"] != kUnchanged) {
        avatar.getNetGhost().setNetValue(net_hp, hit["curHp"]);
        avatar.showBloodBar();
        if (hit["id"] == net().mId) net().dispatchEvent(EVENT_SELFHP_CHANGE);
    }
    if (hit["death"] != 1) return;
    avatar.handleNotifyDie();
    MainRole::ghostDie(hit["id"], avatar, attacker);
}

void handle_use_skill(const Value& msg) {
    if (msg["id"] != net().mId)
        CCGhostManager::getPixesAvatarByID(msg["id"]).handleNotifyUseSkill(STATE_ATTACK, msg["targetX"].i(), msg["targetY"].i(), 500);
    for (const Value& hit : msg["list"].items()) strike(hit, msg["id"]);
}

}  // namespace SkillControl
