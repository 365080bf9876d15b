// Casts of more than one step: skills that follow by themselves, the combo chain, and chants.
#include "app/const/Const.h"
#include "app/control/skill/parts.h"
#include "app/manager/config/skills.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "native/world/avatars.h"

using namespace Const;

namespace SkillControl {

// Combos -----------------------------------------------------------------------------------------------------------

void clearLianJiState() {
    // useLianJi writes its links into the shared rows of these skills, so they outlast a chain
    // until they are taken out here.
    for (int prefix : {131000, 131001, 131005, 131006, 131010, 131011, 131015, 131016}) {
        // A skill that is not learnt gives level 0; its row is looked up at level 1 instead.
        Value row = GameConfigManager::getSkill(prefix, std::max(1, net().getSkill(prefix)["lv"].i()));
        if (!row) continue;
        row.remove("guideSkillId");
        row.set("attackCount", 0);
    }
}

void useLianJi() {
    // Without this the last skill of a shorter chain could still lead on to one from an earlier
    // setting.
    clearLianJiState();
    std::vector<int> chain;                        // each slot is a pair: its skill, and the second half behind it
    // Slots 131000 and 131010 give the chain 131000, 131001, 131010, 131011.
    for (const Value& slot : net().getLianZhanSkill().items())
        if (slot.i() > 0) chain.insert(chain.end(), {slot.i(), slot.i() + 1});
    for (size_t i = 0; i < chain.size(); ++i) {
        Value row = net().getSkill(chain[i])["model"];
        if (!row) continue;
        row.set("attackCount", 1);
        // The last of the chain gets no successor, and this is what ends it in stepCombo.
        if (i + 1 < chain.size()) row.set("guideSkillId", chain[i + 1]);
    }
    // Casts the first alone; stepCombo brings the others, each from within the cast before it.
    if (!chain.empty()) useSkill(chain.front(), true, true);
}

// Prefix 0 means that nothing follows. The time is left as it was then, since it serves to find a
// follow-up that stalls.
static void follow(int prefix, int times) {
    MainRole::nextAutoUseSkillId = prefix;
    MainRole::attackCount = times;
    if (prefix) MainRole::nextAutoUseTime = game::getTime();
}

void stepCombo(const Value& row) {
    // The count drops just when the awaited skill itself was cast: from 2 it falls to 1 and the
    // skill is due again, from 1 to 0 and it is over.
    bool goesOn = row["id"] == MainRole::nextAutoUseSkillId && --MainRole::attackCount > 0;
    if (!goesOn) follow(0, 0);
    // A next attack goes before a guided skill and is due once; either replaces what was still
    // awaited.
    if (row["nextAttackId"]) follow(row["nextAttackId"].i(), 1);
    else if (row["guideSkillId"]) follow(row["guideSkillId"].i(), row["attackCount"].i());

    // Combo skills are cast at once, through useSkill and back into this method, until one has no
    // successor.
    if (!skill_lianji.has(MainRole::nextAutoUseSkillId)) return;       // all others wait for the end of the action
    useSkill(MainRole::nextAutoUseSkillId);
    MainRole::oldState = -1;
}

// Breaking ---------------------------------------------------------------------------------------------------------

static void breakFollowUp() {
    for (const auto& [prefix, skill] : net().skillInfo.fields()) {
        // The server is told of the skill that led to the awaited one, so the list is searched
        // backwards from the follow-up.
        if (skill["model"]["guideSkillId"].i() != MainRole::nextAutoUseSkillId) continue;
        net().sendBreakSkill(prefix.number());
        break;
    }
    follow(0, 0);
}

static void breakChant() {
    // The id has to be read before the reset, which destroys the chant.
    net().sendBreakSkill(MainRole::curChaintSkill->skill["id"]);
    MainRole::curChaintSkill.reset();
    if (MainRole::getState() == STATE_YINCHANG) MainRole::getMainRole().doIdle();
}

void breakSkill() {
    if (MainRole::nextAutoUseSkillId) breakFollowUp();
    if (MainRole::curChaintSkill) breakChant();
}

void try2BreakSkill() {
    constexpr double kStalled = 3000;              // ms
    // follow and enterChaint both set this time, so one limit serves a stalled follow-up and a
    // stalled chant.
    if (game::getTime() - MainRole::nextAutoUseTime >= kStalled) breakSkill();
}

void handle_break_skill(const Value& casterId) {
    if (casterId != net().mId) CCGhostManager::getPixesAvatarByID(casterId).doIdle();
}

// Chants -----------------------------------------------------------------------------------------------------------

static void playChant(const Avatar& caster, const Value& row, Tile release, bool own) {
    int direction = caster.NetAttr(net_dir).i();
    playSkillAction(caster, row["action1"], release.x, release.y);
    playSkillEffect(row["selfEffect1"], caster.NetAttr(net_id), direction, release.x, release.y, own);
}

void enterChaint(const MainRole::AimGhost& target, const Value& row, Tile release) {
    // Keeps the target's id and not its ghost, which is looked up again when the chant ends.
    MainRole::curChaintSkill = MainRole::Chaint{row, target.mId, release};
    MainRole::nextAutoUseTime = game::getTime();
    playChant(MainRole::getMainRole(), row, release, true);
    net().sendEnterChaint(fullIdOf(row), release.x, release.y);
}

void chaintEnd() {
    // Taken out before the cast, because checkCanUse refuses while a chant is set. A second call
    // finds nothing and does nothing.
    std::optional<MainRole::Chaint> chant = std::exchange(MainRole::curChaintSkill, std::nullopt);
    if (chant) doUseSkill(chant->skill, MainRole::getAimGhost(chant->targetId), false, true);
}

void handle_enter_chaint(const Value& chant) {
    Avatar caster = CCGhostManager::getPixesAvatarByID(chant["charId"]);
    // The main role's own chant was already played in enterChaint, so its echo is passed over.
    if (!caster || chant["charId"] == net().mId) return;
    playChant(caster, GameConfigManager::getSkillById(chant["skillId"]), {chant["x"].i(), chant["y"].i()}, false);
}

}  // namespace SkillControl
