// What the main role casts, and at whom, when the player presses no button.
#include <algorithm>

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/AIManager.h"
#include "app/control/skill/parts.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/skills.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "native/world/avatars.h"

using namespace Const;
using MainRole::AimGhost;

namespace SkillControl {

// The skills that take turns ---------------------------------------------------------------------------------------

static bool isOfFormerJob(const Value& prefix) {
    constexpr int kJobs = 3;                       // the other skills are for all
    // A skill that is not learnt has no level of its own, so its job is read from the row of level
    // 1.
    const Value row = GameConfigManager::getSkill(prefix.num(), 1);
    return row && row["pro"].i() < kJobs && row["pro"] != net().mJob;
}

// An order from before a change of job would leave nothing but plain strokes: the new job's own takes its place.
void initSkillStore() {
    // Keeps the player's order but drops what is not learnt. It must run before the queue is built
    // from the store.
    List learnt;
    for (const Value& prefix : UserConfig::getConf("SkillsStore").items()) {
        if (net().getSkill(prefix)) learnt.push(prefix);
        else if (isOfFormerJob(prefix)) UserConfig::setConf("IsDIYSkill", 0);
    }
    UserConfig::setConf("SkillsStore", learnt);
}

// Lent skills come before the player's own order, and that before the job's standard list.
static Value autoSkills() {
    if (Value lent = net().getLimitSkills()) {
        List prefixes;
        for (const Value& entry : lent.items()) prefixes.push(entry["id"]);
        return prefixes;
    }
    if (G_IsDIYSkill == 1) return UserConfig::getConf("SkillsStore");
    return util::splitList(GameConfigManager::getGlobalPars("autoPlaySkill" + std::to_string(net().mJob)).str());
}

void initAutoQueue() {
    // Emptied first, or a second call would put each skill in the queue twice.
    parts.autoUseQueue.clear();
    for (const Value& prefix : autoSkills().items())
        if (prefix.i() > 0) parts.autoUseQueue.push_back(prefix.i());      // an empty place of the player's list is -1
}

// These skills go before the rotation in getAutoUseSkillId. One put in front is the next to be
// cast; the same prefix may stand here more than once.
void addSkill2AutoQueue(int prefix, bool back) {
    if (back) parts.skill2Queue.push_back(prefix);
    else parts.skill2Queue.push_front(prefix);
}

// Takes out every entry with this prefix, not just the first.
void removeSkill2AutoQueue(int prefix) { std::erase(parts.skill2Queue, prefix); }

bool notHaveDuShuBuff() {
    const Value& target = MainRole::_aimGhostID;
    return !BuffManager::getBuffByTemplateId(target, "TY_zhuoshao") && !BuffManager::getBuffByTemplateId(target, "Player_mianyi1");
}

// Returns 0 when magic is barred or nothing is ready, and useSkill takes 0 for the default skill.
// Each call changes a queue when it finds a skill, so call it just when the answer will be cast.
int getAutoUseSkillId() {
    constexpr int kPoison = 130000;
    if (!MainRole::canUseMagic()) return 0;
    if (!parts.skill2Queue.empty()) {
        int second = parts.skill2Queue.front();
        parts.skill2Queue.pop_front();
        return second;
    }
    std::deque<int>& queue = parts.autoUseQueue;
    // The first ready skill wins. 130000 is passed over while the target bears either of the buffs
    // that notHaveDuShuBuff looks for.
    auto next = std::ranges::find_if(queue, [](int prefix) { return isReady(prefix) && (prefix != kPoison || notHaveDuShuBuff()); });
    if (next == queue.end()) return 0;
    // The chosen one goes to the back and the rest close up: from A B C D with B ready comes A C D
    // B, so A still has the first chance next time.
    std::rotate(next, next + 1, queue.end());
    return queue.back();
}

// Targets ----------------------------------------------------------------------------------------------------------

static AimGhost aimAt(const CCNetGhost& ghost) { return MainRole::getAimGhost(ghost.NetAttr(net_id)); }

static AimGhost living(const std::string& id) {
    AimGhost ghost = MainRole::getAimGhost(id);
    return ghost.NetAttr(net_dead) ? AimGhost() : ghost;
}

// Whoever attacks the main role comes first, then the one he attacked last, then the nearest
// enemy. The first two must be alive, and the attacker also an enemy who is not charmed.
static AimGhost chooseByHand() {
    AimGhost attacker = living(MainRole::curAttackSelfId);
    if (attacker && attacker.pkRelation == PK_ENEMY && !BuffManager::isCharmed(attacker.mId)) return attacker;
    if (AimGhost prey = living(MainRole::curHeroAttackId)) return prey;
    return aimAt(MainRole::getNearEnemy(0));
}

// Of those who are neither friend nor enemy only a forced mode may mean the one or the other, and there the server judges.
bool isPrey(const AimGhost& aimed) {
    if (!aimed || aimed.pkRelation == PK_FRIEND) return false;
    return aimed.pkRelation != PK_NEUTRAL || MainRole::notControl || net().mAttackMode == ATTACK_MODE_SERVER_13;
}

// By hand it selects its choice, and returns nothing when somebody is already selected, so callers
// read the aim afresh. Otherwise it keeps a fitting aim or names a near monster, and leaves the
// selecting to the caller.
AimGhost selectNearestTarget(bool isManaul) {
    AimGhost aimed = MainRole::getAimGhost();
    if (!isManaul) return isPrey(aimed) ? aimed : aimAt(MainRole::getNearEnemy(GHOST_MONSTER));
    if (aimed) return {};
    AimGhost chosen = chooseByHand();
    if (chosen) CCGhostManager::selectSomeOne(chosen.mId);
    return chosen;
}

void try2Counterattack(const CCNetGhost& attacker) {
    // A player already aimed at is kept, so that several attackers do not pull the aim to and fro.
    if (MainRole::getAimGhost().mType == GHOST_PLAYER || attacker.NetAttr(net_pk_relation) != PK_ENEMY) return;
    // Selected before the cast, because useSkill reads its target from the current aim.
    CCGhostManager::selectSomeOne(attacker.NetAttr(net_id));
    if (!useSkill()) return;
    MainRole::_taskTarget = {};
    MainRole::clearMoveState();
}

// Casting ----------------------------------------------------------------------------------------------------------

// The skill that the player pressed last stays in mind while the figure walks into range.
static bool usePressedSkill() {
    int pressed = MainRole::lastClickSkill;
    // A skill that fails stays remembered and is tried again on the next call.
    if (!pressed || !useSkill(pressed)) return false;
    // A follow target means useSkill began a walk instead of a cast, so the skill must be kept for
    // the arrival.
    if (!MainRole::_followTarget) MainRole::lastClickSkill = 0;
    if (pressed == SKILL_MAIN_LIANJI) useLianJi();
    return true;
}

void useDefaultSkill() {
    if (!usePressedSkill()) useSkill();
}

void startAutoCastSkill() {
    // While a follow-up is awaited or the public cooldown runs, nothing new is begun.
    if (MainRole::nextAutoUseSkillId || isPublicCding()) return;
    AimGhost target = selectNearestTarget(false);
    if (!target) {
        if (MainRole::getState() == STATE_IDLE && !NO_ALL_MAP_GUAJI.has(net().mCurMapId)) AIManager::doRandomWalk();
        return;
    }
    if (target.mId != MainRole::_aimGhostID) CCGhostManager::selectSomeOne(target.mId);
    // The pressed skill goes first. The queue is asked after that has failed, so its turn is not
    // used up for nothing.
    if (!usePressedSkill()) useSkill(getAutoUseSkillId());
}

}  // namespace SkillControl
