// What a buff does to its bearer: what it forbids, and for the own character its hold on skills and on the fight.

#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/control/MapControl.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/buff/parts.h"
#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/random.h"
#include "native/world/avatars.h"

using namespace Const;

namespace BuffManager {

namespace {

// Carries out what a buff forbids or changes, and undoes it from the Applied that apply()
// returned. Counters on the figure work for every bearer, while skills, cooldowns, control and
// invisibility are touched for the own character alone. The caller puts a buff into the table
// before apply() and takes it out before takeBack(), so questions about the table see what still
// holds. Windows and mounts belong to the two reactions, which run after those steps.
constexpr char kCharm[] = "SDDX_JGZ_1", kCurse[] = "MHW_JGZ_1", kInvisible[] = "TY_yinshen", kRide[] = "caidan04";

// Buffs on the same skill add up here, and each one's end subtracts its own share, so they may end
// in any order.
std::unordered_map<int, double> skill_cd;          // prefix -> what buffs add to its cooldown's factor of 1

bool isOwn(const Value& id) { return id == net().mId; }
bool charms(const Value& row) { return row["id"] == kCharm || row["id"] == kCurse; }
bool hasSecondStage(const Value& row) { return row["skill"].size() >= 2; }

void stopWalking() { MainRole::getMainRole().handleNotifyStop(MainRole::getDir(), 0, 0); }

// Counters ---------------------------------------------------------------------------------------------------------

void count(const Avatar& avatar, const Value& row, int change) {
    constexpr int kNoStatus = -1;
    struct Counter { int tag, slot, status = kNoStatus; };
    // These are counters, not flags, because buffs overlap: two freezes make 2, and when one ends
    // the 1 that remains still holds the figure. The last two rows also report the change as a
    // status.
    constexpr Counter kCounters[]{
        {BUFF_TAG_MOVE, avatar_disable_move},
        {BUFF_TAG_ATTACK, avatar_disable_attack},
        {BUFF_TAG_FLY, avatar_disable_fly},
        {BUFF_TAG_SKILL, avatar_disable_magic},
        {BUFF_TAG_YINCANG, avatar_yincang, STATUS_TYPE_YINCANG},
        {BUFF_TAG_FREEZE, avatar_freeze, STATUS_TYPE_FREEZE}};
    for (const Counter& counter : kCounters) {
        // A buff touches only the counters whose parameter is above 0. Its end must therefore see
        // the same row as its start, which is why Applied keeps it.
        if (parOf(row, counter.tag) <= 0) continue;
        avatar.addPAttr(counter.slot, change);
        if (counter.status != kNoStatus) avatar.handleStatusChange(counter.status, change);
    }
}

// Cooldowns --------------------------------------------------------------------------------------------------------

// A rune on the buff's channel has the last word.
double cooldownDeltaOf(const Value& row) {
    double delta = row["MP1Par"][2].num();
    for (const auto& [skill, slots] : net().getJueXingFuWenEquip().fields()) {
        for (const Value& slot : slots.items()) {
            Value rune = GameConfigManager::getGameSkillFuWenById(slot);
            // A matching rune replaces the value instead of adding to it: a buff of -0.2 with a
            // rune of -0.3 gives -0.3. If several match, the last one read counts.
            if (rune["channel"] && rune["channel"] == row["channel"]) delta = rune["MP1Par"][2].num();
        }
    }
    return delta;
}

void updateSelfSkillCd(Applied& applied) {
    // MP1Par[1] lists one skill per job, and job 0 reads entry 1. A 0 there means that this job
    // has no skill to change, and cooledSkill stays 0 for the end as well.
    applied.cooledSkill = util::splitList(applied.row["MP1Par"][1].str(), ",")[net().mJob + 1].i();
    if (!applied.cooledSkill) return;
    // Kept in Applied, because the runes worn may be others by the time the buff ends; working it
    // out again could then subtract a different amount.
    applied.cooldownDelta = cooldownDeltaOf(applied.row);
    skill_cd[applied.cooledSkill] += applied.cooldownDelta;
    // Sent after the sum has changed, so that whoever asks getSkillCdByTempId() in reply gets the
    // new factor.
    net().dispatchEvent(EVENT_SKILL_UPDATE_CDSHOW, {{"id", applied.cooledSkill}});
}

// The own character ------------------------------------------------------------------------------------------------

// It turns on a player nearby, or runs off.
void loseControl() {
    NetCC::Ids players = MainRole::getNearPlayer();
    MainRole::stopMoveAndFight();
    MainRole::notControl = true;
    if (!players.empty()) {
        // The draw runs from 1 to the number of players, and the - 1 turns it into an index: with
        // 3 players, 0 to 2.
        CCGhostManager::selectSomeOne(players[static_cast<size_t>(randomInt(1, static_cast<int>(players.size())) - 1)]);
        MainRole::startAutoFight();
    } else if (std::optional<Tile> to = MainRole::getRandomMovePos(); to && to->x != MainRole::mX && to->y != MainRole::mY) {
        MainRole::startAutoFight();
        MainRole::startAutoMove(
            {.mapId = net().mCurMapId, .x = to->x, .y = to->y, .flag = move_to_pos, .noDisplay = true, .taskTarget = "randomMove"});
    }
    MapControl::updateAroundMonsterPKRelation();
}

void regainControl() {
    // Mirrors loseControl(): the fight or walk begun under the charm is stopped before control
    // returns, and the monsters' relation is updated after notControl has changed.
    MainRole::stopMoveAndFight();
    MainRole::notControl = false;
    MapControl::updateAroundMonsterPKRelation();
}

void setInvisible(bool on) {
    MainRole::isYinShen = on;
    MainRole::getMainRole().handleStatusChange(STATUS_TYPE_YINSHEN, on ? 1 : 0);
}

void swapOnBar(const Value& shown, const Value& next) {
    // The arguments trade places between start and end: skill[1] gives way to skill[2] when the
    // buff comes, and the other way round when it goes.
    net().dispatchEvent(EVENT_SKILL2_CHANGE, {{"skillId", shown}, {"skill2Id", next}});
}

void applyToOwn(Applied& applied) {
    const Value& row = applied.row;
    // The counter alone is not relied on for a walk already under way; it is stopped here.
    if (parOf(row, BUFF_TAG_MOVE) > 0 && MainRole::isMoving()) stopWalking();
    if (parOf(row, BUFF_TAG_YINCHANG) > 0) {
        SkillControl::breakSkill();
        SkillControl::breakCollect();
    }
    if (charms(row)) loseControl();
    if (row["id"] == kInvisible) setInvisible(true);
    // Such a buff offers skill[2] in place of skill[1] for as long as it lasts, both in the
    // automatic queue and on the bar.
    if (hasSecondStage(row)) {
        SkillControl::addSkill2AutoQueue(row["skill"][2].i(), true);
        swapOnBar(row["skill"][1], row["skill"][2]);
    }
    if (row["MP1ID"] == "CTSkill") updateSelfSkillCd(applied);
}

void takeBackFromOwn(const Applied& applied) {
    const Value& row = applied.row;
    // drop() has already taken this buff out of the table, so isCharmed() tells whether another
    // one still leads the character. With two charms, control comes back when the second ends.
    if (charms(row) && !isCharmed(net().mId)) regainControl();
    // The same holds for invisibility: it lasts until no buff of this id is left.
    if (row["id"] == kInvisible && !checkBuffByTemplateId(net().mId, kInvisible)) setInvisible(false);
    if (hasSecondStage(row)) {
        SkillControl::removeSkill2AutoQueue(row["skill"][2].i());
        swapOnBar(row["skill"][2], row["skill"][1]);
    }
    // Subtracts the stored amount: with -0.2 and -0.3 in the sum, the end of the first leaves
    // -0.3.
    if (applied.cooledSkill) skill_cd[applied.cooledSkill] -= applied.cooldownDelta;
}

// Windows ----------------------------------------------------------------------------------------------------------

void hangUpBegan() {
    RedNodeManager::checkHangUp();
    // The exchange clears the flag as it reads it, so one request opens the window once. While the
    // function is closed, the flag is not read and stays set.
    if (FunManager::isOpenById(SystemId::kSweep) && std::exchange(net().mShowSaoDang, false))
        LayerManager::open("Panel_hangup_base", {{"tab", 2}});
}

void dazzle(const char* panel) {
    if (FunManager::isOpenById(SystemId::kConstellation)) LayerManager::open(panel);
}

bool blinds(const Value& templateId) {
    constexpr int kLevels = 7;
    for (int level = 1; level <= kLevels; ++level)
        if (templateId == "xingxiuzhimang" + std::to_string(level)) return true;
    return false;
}

}  // namespace

bool isCharmed(const Value& id) { return checkBuffByTemplateId(id, kCharm) || checkBuffByTemplateId(id, kCurse); }

double getSkillCdByTempId(const Value& prefix) {
    constexpr double kLeast = 0.01;
    auto found = skill_cd.find(prefix.i());
    // A skill that no buff touched has no entry and keeps the factor 1; a sum of -0.25 gives 0.75.
    double factor = found == skill_cd.end() ? 1 : 1 + found->second;
    // Adding and subtracting fractions can leave a tiny rest, so all below 0.01 counts as no
    // cooldown.
    return factor < kLeast ? 0 : factor;
}

// init() needs this because emptying the table takes nothing back: the sums would otherwise
// outlast their buffs.
void forgetCooldowns() { skill_cd.clear(); }

Applied apply(const Value& id, const Value& buff, const Avatar& avatar) {
    Applied applied{.row = buff["data"], .avatar = avatar};
    count(avatar, applied.row, 1);
    // Needs a figure to draw on, whereas the own character's consequences below apply without one.
    if (avatar && parOf(applied.row, BUFF_TAG_EFFECT) > 0) addEffectOf(id, buff, avatar);
    if (isOwn(id)) applyToOwn(applied);
    return applied;
}

void takeBack(const Value& id, const Value& instance, const Applied& applied) {
    // Goes to the figure that was counted on at the start, not to the one that stands there now,
    // whose counters this buff never raised.
    count(applied.avatar, applied.row, -1);
    // A channel or the shields' layout may have drawn it on a figure that came later.
    if (parOf(applied.row, BUFF_TAG_EFFECT) > 0) removeEffectOf(id, instance, CCGhostManager::getPixesAvatarByID(id));
    // Done here and not in reactToEnd(), so that the name is also renewed when initBuffs() drops
    // the buff without reactions.
    if (applied.row["id"] == Buff_nolve) CCGhostManager::getPixesAvatarByID(id).updateName();
    if (isOwn(id)) takeBackFromOwn(applied);
}

void reactToArrival(const Applied& applied) {
    Value templateId = applied.row["id"];
    if (templateId == Buff_nolve) applied.avatar.updateName();
    else if (templateId == Buff_alphaGo) hangUpBegan();
    else if (blinds(templateId)) dazzle("Panel_xingxiu_skill_eff_black");
    else if (templateId == "shanbai") dazzle("Panel_xingxiu_skill_eff_white");
}

void reactToEnd(const Value& id, const Applied& applied) {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    if (avatar && applied.row["id"] == kRide) {
        // The mount is set to 0 before the figure is notified of the change.
        avatar.getNetGhost().setNetValue(net_mount, 0);
        avatar.handleNotifyMount();
    }
    // Both targets are -1 when no automatic walk is under way, and then there is no step to begin
    // anew.
    bool travels = MainRole::_autoMoveX != -1 && MainRole::_autoMoveY != -1;
    if (isOwn(id) && applied.row["MP1ID"] == "moveSpeed_nozl_p" && travels) {      // the next step has the new speed
        stopWalking();
        avatar.nextAction();
    }
}

}  // namespace BuffManager
