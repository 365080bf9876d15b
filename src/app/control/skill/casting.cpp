// A cast of the main role: whether it may, getting in range, and what is sent.
#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/skill/parts.h"
#include "app/geometry.h"
#include "app/manager/SoundManager.h"
#include "app/manager/config/monsters.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "core/format.h"

using namespace Const;
using MainRole::AimGhost;

namespace SkillControl {

// Leads a cast from the wish to the message. useSkill checks state, cooldown, target and range,
// then either starts a walk or stands still and calls doUseSkill. That one settles the tiles,
// turns the figure, and either opens a chant, which comes back to it at its end, or sends the
// cast, plays it and lets stepCombo start what follows. The default skill and the time of the last
// cast live in parts, so init must have set the default skill before prefix 0 can stand for it.
enum TargetRule { AtCaster = 0, AtTarget = 1, Ahead = 3, ByMode = 4 };

// Wipes the default skill and both queues too, so init has to follow before skills are cast.
void initVar() { parts = {}; }

void init() {
    setPublicSkill();
    // The store is pruned before the queue is filled from it.
    initSkillStore();
    initAutoQueue();
}

void setPublicSkill(int prefix) { parts.defaultSkillId = prefix ? prefix : DEFAULT_SKILL[net().mJob]; }

// The level is padded to three digits: id 130000 at level 5 gives "130000005".
std::string fullIdOf(const Value& row) { return formatText("%d%03d", {row["id"], row["lv"]}); }

// Cooldowns --------------------------------------------------------------------------------------------------------

void updatePublicSkillCd() {
    double speed = net().mAttackSpeed;
    // A speed of 1.25 shortens the pause to four fifths; a speed of zero or less counts as 1,
    // which also avoids a division by zero.
    parts.publicSkillCd = defaultPublicSkillCd / (speed > 0 ? speed : 1);
}

// Last cast at 10000 with a pause of 800 leaves 500 at 10300; once the pause is over the result
// stays 0.
double getPublicCdTime() { return std::max(0.0, parts.lastUseSkillTime + parts.publicSkillCd - game::getTime()); }
bool isPublicCding() { return getPublicCdTime() > 0; }

// A skill that is not learnt is not ready either. One whose cooldown ends at this very moment is.
bool isReady(int prefix) {
    Value skill = net().getSkill(prefix);
    return skill && skill["cdEndTime"].num() <= game::getTime();
}

// What forbids a cast ----------------------------------------------------------------------------------------------

bool checkIsJingHua(int prefix) { return prefix == SKILL_TIANSHEN && net().getSkill(prefix)["model"]["lv"].i() >= 2; }

static bool hasComboSlot() {
    for (const Value& slot : net().getLianZhanSkill().items())
        if (slot.i() > 0) return true;
    return false;
}

static bool mayCast(int prefix, bool showError) {
    // While a follow-up is due no other skill may come between, not even the plain stroke, whose
    // prefix may be 0 here.
    if (MainRole::nextAutoUseSkillId && prefix != MainRole::nextAutoUseSkillId) return false;
    if (MainRole::isDead()) return false;
    // From level 2 on this skill passes both the bar on attacking and the bar on magic.
    bool refined = checkIsJingHua(prefix);
    if (!MainRole::canAttack() && !refined) {
        // Being unable to attack also ends a running follow-up or chant, so this check has an
        // effect beyond its answer.
        breakSkill();
        return false;
    }
    // The default skill, as 0 or by its own prefix, is no magic and passes.
    if (prefix && prefix != parts.defaultSkillId && !MainRole::canUseMagic() && !refined) {
        if (showError) net().showErrTxt("当前状态下不能使用技能");
        return false;
    }
    if (prefix == SKILL_MAIN_LIANJI && !hasComboSlot()) {
        net().showError("e_lianji_err1");
        return false;
    }
    return !MainRole::isAimGhostCanCollect();
}

double getCardHP() {
    Value row = net().getSkill(SKILL_CARD)["model"];
    // "release" and "releasePars" run side by side: the place of the kind in one gives its number
    // in the other. SKILL_HP stands in when none is found.
    for (size_t i = 1; i <= row["release"].size(); ++i)
        if (row["release"][i] == checkTunShiHp && row["releasePars"][i]) return row["releasePars"][i].num();
    return SKILL_HP;
}

// The error that tells why it cannot be devoured.
static const char* whyNotDevoured(const AimGhost& target) {
    if (target.mType != GHOST_MONSTER) return "e_hunka9";
    if (target.mHp > getCardHP()) return "e_hunka7";
    return GameConfigManager::getMonster(target.NetAttr(net_template_id))["tunshiloot"] ? nullptr : "e_hunka9";
}

bool checkCanUse(const Value& row, const AimGhost& target, bool notShowError) {
    if (row["id"] == SKILL_CARD) {
        // Without a known health the question cannot be answered, so it is refused without an
        // error text.
        if (!target.NetAttr(net_hp).isNumber()) return false;
        if (const char* error = whyNotDevoured(target)) {
            if (!notShowError) net().showError(error);
            return false;
        }
    }
    // A running chant bars any cast, which is why chaintEnd clears it before it calls doUseSkill.
    return !MainRole::curChaintSkill;
}

// Range ------------------------------------------------------------------------------------------------------------

bool checkPosCanAttack(int x1, int y1, int x2, int y2, int distance) {
    // The reach is a square: with distance 2 from (10, 10), the corner (12, 12) is within it and
    // (13, 10) is not.
    return std::abs(x1 - x2) <= distance && std::abs(y1 - y2) <= distance;
}

static Tile ownTile() { return {MainRole::mX, MainRole::mY}; }

bool checkIsSameDir(Tile tile) { return MainRole::mDir == game::getLogicDirection(ownTile(), tile); }

// The figure's own tile lags while it walks.
static void findOwnTile() {
    MainRole::updateAttr();
    if (!MainRole::isMoving()) return;
    Tile drawn = MainRole::getLogicPosPos();
    MainRole::mX = drawn.x;
    MainRole::mY = drawn.y;
}

static bool mustBeInRange(const Value& row) {
    Value rule = row["targetRule"];
    // A follow-up is cast from where the figure stands, and so is a skill centred on the caster.
    if (MainRole::nextAutoUseSkillId || !rule || rule == AtCaster) return false;
    // By mode, the target has to be reached in auto fight; by hand the skill goes straight ahead
    // and needs no walk.
    return rule != ByMode || MainRole::_autoFight;
}

// The main role's tick leads it there, and casts on arrival.
static bool walkIntoRange(int prefix, int range) {
    bool onItsWay = MainRole::isMoving() && MainRole::_followTarget == MainRole::_aimGhostID;
    // A walk to the same target is not begun again on each call, and the false tells the caller
    // that nothing new was started.
    if (onItsWay || MainRole::_rockCliecked) return false;
    MainRole::_followTarget = MainRole::_aimGhostID;
    MainRole::_moveToNearAttack = range;
    // Remembered even if it came from the automatic queue, so that usePressedSkill finds it on
    // arrival.
    MainRole::lastClickSkill = prefix;
    MainRole::quickDoNextAction(true);
    return true;
}

static void standStill() {
    if (MainRole::isMoving()) MainRole::getMainRole().handleNotifyStop(MainRole::mDir, 0, 0);
    // An empty follow target also tells usePressedSkill that the skill was cast and can be
    // forgotten.
    MainRole::_followTarget = {};
    MainRole::_moveToNearAttack = 0;
}

// Casting ----------------------------------------------------------------------------------------------------------

bool manaulUseSkill(int prefix) {
    breakCollect();
    if (prefix != SKILL_MAIN_LIANJI) return useSkill(prefix, true, true);
    // Checked here as well, so that the chain of useLianJi does not start while the combo skill is
    // cooling down.
    if (!isReady(prefix)) return false;
    useSkill(prefix, true, true);
    useLianJi();
    return false;
}

static void tellNoTarget(const AimGhost& selected) {
    if (selected) net().showErrTxt("当前目标不可攻击");
    else net().showError("e_skill1");
}

// True covers a walk into range that has just begun as well as a cast, so it does not mean that a
// message was sent.
bool useSkill(int prefix, bool showError, bool selectedTarget) {
    if (!mayCast(prefix, showError)) return false;
    // Replaced after mayCast, which lets 0 pass as the plain stroke.
    if (!prefix) prefix = parts.defaultSkillId;
    Value row = net().getSkill(prefix)["model"];
    if (!isReady(prefix) || (row["waitPCD"] == 1 && isPublicCding())) {
        trace("skill", prefix, row ? "is cooling down" : "is not learnt");
        return false;
    }

    // This may change the selection, so the aim is read after it. A skill by mode leaves the
    // selection alone.
    if (selectedTarget && row["targetRule"] != ByMode) selectNearestTarget(true);
    AimGhost target = MainRole::getAimGhost();
    bool hasTarget = target && target.mType != GHOST_NPC;
    if (row["needTarget"] == 1 && !hasTarget) {
        if (showError) tellNoTarget(target);
        return false;
    }

    findOwnTile();
    bool rushes = false;                           // at the target straight ahead, wherever the skill's area lies
    if (hasTarget) {
        int range = getJueXingSkillValue(row, "tf_R_Distance").i();
        bool inRange = checkPosCanAttack(MainRole::mX, MainRole::mY, target.mX, target.mY, range);
        // Must come before standStill, which would wipe the follow target that a walk under way is
        // known by.
        if (mustBeInRange(row) && !inRange) return walkIntoRange(prefix, range);
        bool byHand = row["targetRule"] == ByMode && !MainRole::_autoFight && !MainRole::nextAutoUseSkillId;
        rushes = byHand && checkIsSameDir(tileOf(target));
        if (row["isEnterAutoAttack"] == 1) MainRole::_attackTargetId = target.mId;
    }

    standStill();
    // Set before doUseSkill, whose stepCombo may call useSkill again at once and must find the
    // public cooldown running.
    if (row["pCD"]) parts.lastUseSkillTime = game::getTime();
    doUseSkill(row, target, rushes);
    return true;
}

// Settles ByMode: the target in auto fight, straight ahead otherwise. Callers thus meet the other
// rules alone.
static int ruleOf(const Value& row) {
    int rule = row["targetRule"].i();
    if (rule != ByMode) return rule;
    return MainRole::_autoFight ? AtTarget : Ahead;
}

static Tile targetTileOf(const Value& row, const AimGhost& target) {
    int rule = ruleOf(row);
    if (rule == AtCaster) return ownTile();
    // Without a target, a skill meant for one falls through to a tile sought in the direction
    // faced.
    if (rule != Ahead && target) return {target.mX, target.mY};
    int range = getJueXingSkillValue(row, "tf_R_Distance").i();
    return MainRole::findDirAttackPos(MainRole::mX, MainRole::mY, MainRole::mDir, range, rule == Ahead);
}

static void face(Tile tile) {
    // The own tile gives no direction, so the figure stays turned as it is.
    if (tile == ownTile()) return;
    MainRole::mDir = game::getLogicDirection(ownTile(), tile);
    MainRole::getMainRole().handleNotifyTurn(MainRole::mDir);
}

static Value struckBy(const Value& row, const AimGhost& target, Tile release, bool forced) {
    List ids;
    RangeTargets found = getRangeTarget(target, row["rangeType"], getJueXingSkillValue(row, "tf_R_Radio"), release, forced);
    for (const std::string& id : found.ids)
        if (ids.size() < found.limit) ids.push(id);
    return ids;
}

void doUseSkill(const Value& row, const AimGhost& target, bool forceAttackTarget, bool chaintOver) {
    if (!checkCanUse(row, target)) return;
    Tile at = targetTileOf(row, target);
    Tile release = row["releaseRule"] == 1 ? at : ownTile();
    // Turned before the angle is recorded and the struck are gathered, since both use the new
    // direction.
    face(at);
    // The first pass ends here and sends no cast. chaintEnd comes back with chaintOver set, which
    // keeps a second chant from starting.
    if (!chaintOver && row["chantTime"].num() > 0) return enterChaint(target, row, release);

    // A skill aimed at its target strikes it even outside the area's shape. One cast ahead or
    // around the caster does so when the caller asks for it.
    bool forced = forceAttackTarget || (ruleOf(row) != AtCaster && ruleOf(row) != Ahead);
    Record cast{
        {"skillId", fullIdOf(row)}, {"mapId", net().mCurMapId}, {"attackSpeed", std::round(net().mAttackSpeed * 100)},
        {"angle", MainRole::mDir},  {"currentX", MainRole::mX}, {"currentY", MainRole::mY},
        {"releaseX", release.x},    {"releaseY", release.y},    {"targetX", at.x},
        {"targetY", at.y},
    };
    if (target) cast.set("targetId", target.mId);
    cast.set("list", struckBy(row, target, release, forced));
    net().useSkill(row, cast);

    if (row["id"] == SKILL_YINSHEN && MainRole::_autoFight) MainRole::stopMoveAndFight();
    if (row["sound"]) SoundManager::playSkillSound(row["sound"].str());
    playSkillAction(MainRole::getMainRole(), row["action"], at.x, at.y);
    if (row["id"] != SKILL_TIANSHEN) playCastEffects(net().mId, row, MainRole::mDir, at, true);    // the god form's come with its result
    // Last, because it may cast the next skill of a chain before it returns.
    stepCombo(row);
}

void try2UseYinShenSkill() {
    if (MainRole::_autoFight || MainRole::isYinShen || G_IsAutoYinShenSkill <= 0) return;
    // Readiness is asked first, so the surroundings are searched just when the skill could be
    // cast.
    if (isReady(SKILL_YINSHEN) && MainRole::checkNearHaveBoss()) useSkill(SKILL_YINSHEN);
}

}  // namespace SkillControl
