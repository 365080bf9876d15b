/*
 * Holds the learnt skills of the character in skillInfo, one record for each prefix, and sends the
 * requests of the fight. The login record fills the list; later messages raise a skill, add or
 * remove a lent one, or reset cooldowns, and then dispatch an event so that the windows follow.
 * Records are shared, not copied: what getSkill returns can be changed in place. The god form also
 * takes or leaves its place on the quick bar.
 */
#include "app/net/NetClient.h"

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/SoundConst.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/SoundManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/state/quick_entry.h"
#include "app/net/state/skill_list.h"
#include "app/server_days.h"
#include "core/format.h"

constexpr int kFirstSkill = 210001;                // everybody has it, so no window greets it
constexpr int kAdded = 0, kTimeLimited = 1, kForever = -1;     // a gained skill's "type", "status" and "lefttime"
constexpr int kAllSkills = 2;                      // a cooldown reset's "type"

// The prefix is made a number first, so the text "210001" and the number 210001 find the same
// record.
Value SkillState::getSkill(const Value& prefix) const { return skillInfo[prefix.num()]; }

// The positions given to the entries start at 1 and have no gaps, because they count the expiring
// skills found so far and not the whole list.
Value SkillState::getLimitSkills() const {
    List entries;
    for (const auto& [prefix, skill] : skillInfo.fields())
        if (skill["invaildTime"]) entries.push(QuickEntry::skill(entries.size() + 1, prefix.number()));
    return entries.empty() ? Value() : entries;
}

bool SkillState::checkSkillUpGrade() const {
    constexpr int kNeverHinted = 2;                // a row's "type"
    for (const auto& [prefix, skill] : skillInfo.fields())
        if (skill["model"]["type"] != kNeverHinted && SkillList::checkLvup(prefix.number()).canLvup) return true;
    return false;
}

// Requests of the fight ------------------------------------------------------------------------------------------

void SkillState::useSkill(const Value& row, const Value& cast) const {
    // The cast goes out in any case. What follows concerns the local cooldown, which is skipped
    // for the card skill, for a row without a cooldown and for a skill that is not learnt.
    net().sendPbMsg(C_351_SkillUse, cast);
    Value skill = getSkill(row["id"]);
    double cooldown = row["cd"].num();
    double now = game::getTime();
    if (cooldown <= 0 || !skill || row["id"] == Const::SKILL_CARD) return;
    // The factor shortens the cooldown: with a cd of 10000 and a factor of 0.8 the skill is ready
    // 8000 ms from now, and cd_p keeps the part saved, 0.2.
    double factor = BuffManager::getSkillCdByTempId(row["id"]);
    skill.set("cdStartTime", now);
    skill.set("cdEndTime", now + cooldown * factor);
    skill.set("cd_p", 1 - factor);
    net().dispatchEvent(EVENT_SKILL_CDSHOW, {{"id", row["id"]}, {"pCD", row["pCD"].num()}});
}

void SkillState::sendEnterChaint(const Value& fullId, int x, int y) const {
    net().sendPbMsg(C_368_Int2StrMsg, {{"strValue", fullId}, {"intValue", x}, {"intValue2", y}});
}

void SkillState::sendBreakSkill(const Value& prefix) const {
    net().sendPbMsg(C_352_Str3Msg, {{"strValue", net().mId}, {"strValue2", prefix}, {"strValue3", "1"}});
}

// Learning -------------------------------------------------------------------------------------------------------

static void setLevel(const Value& skill, const Value& fullId, const Value& row) {
    // Proficiency starts again at 0 with the new level. The times of cooldown and expiry are not
    // touched, which lets _updataSkillLv raise a skill while it cools down.
    skill.set("id", fullId.str());
    skill.set("exp", 0);
    skill.set("lv", row["lv"]);
    skill.set("model", row);
}

static Value freshSkill(const Value& fullId, const Value& row) {
    Record skill{{"cdEndTime", 0}};
    setLevel(skill, fullId, row);
    return skill;
}

static void showNewSkill(const Value& skill) {
    LayerManager::open("Panel_skill_open", {{"skillId", skill["id"]}, {"model", skill["model"]}});
}

void SkillState::_initSkillInfo(const Value& learnt) const {
    double now = game::getTime();
    for (const Value& entry : learnt.items()) {
        Value fullId = entry["id"];
        // An id without a row is taken for a bare prefix: 210001 becomes 210001001. If that has no
        // row either, the entry is skipped.
        if (!GameConfigManager::getSkillById(fullId)) fullId = fullId.str() + "001";  // the server may leave out level 1
        const Value row = GameConfigManager::getSkillById(fullId);
        if (!row) continue;
        Value skill = freshSkill(fullId, row);
        skill.set("exp", entry["currentExp"]);
        // The login gives the remaining time in seconds, while the clock runs in ms: 12 becomes
        // now + 12000.
        if (entry["time"].num() > 0) skill.set("cdEndTime", now + entry["time"].num() * 1000);
        skillInfo.set(row["id"], skill);
    }
    SkillControl::init();
}

static void _updataSkillLv(const Value& prefix, int level, bool show = false) {
    // The level is padded to three digits, so prefix 210001 at level 3 gives 210001003.
    std::string fullId = formatText("%s%03d", {prefix, level});
    Value row = GameConfigManager::getSkillById(fullId);
    Value skill = net().getSkill(prefix);
    if (!row) return;
    // Level 1 replaces even a skill that is already there, so its old cooldown and expiry are
    // gone. Higher levels change the record in place.
    if (skill && level != 1) {
        setLevel(skill, fullId, row);              // a running cooldown goes on
    } else {
        skill = freshSkill(fullId, row);
        net().skillInfo.set(prefix.num(), skill);
    }
    if (level == 1 && show) {
        showNewSkill(skill);
        net().dispatchEvent(EVENT_USE_CZTH_CHANGE);
    }
    SoundManager::playEffect(SoundConst::Skill);
}

static void _onSkillLv(const Value& change) {
    Value row = GameConfigManager::getSkillById(change["strValue"]);
    if (!row) return;
    // The window is asked for when the skill has no earlier stage and is not the first skill;
    // _updataSkillLv then shows it at level 1 only.
    _updataSkillLv(row["id"], row["lv"].i(), !row["previd"] && row["id"] != kFirstSkill);
    // The linked second skill is set to the same level, without a window of its own.
    if (row["secondSkill"]) _updataSkillLv(row["secondSkill"], row["lv"].i());
    net().dispatchEvent(EVENT_SKILL_CHANGE, {{"msg", change}});
}

void SkillState::activeCardSkill() const { _updataSkillLv(Const::SKILL_CARD, 1, true); }

SERVER_MESSAGE(S_361_Int2StrMsg) { _onSkillLv(msg); }
SERVER_MESSAGE(S_2121_IntStrMsg) { _onSkillLv(msg); }

SERVER_MESSAGE(S_394_IntStrMsg) {                  // proficiency
    // Dividing by 1000 cuts off the three digits of the level: 210001003 gives 210001.
    Value skill = net().getSkill(msg["strValue"].i64() / 1000);
    if (!skill) return;
    skill.set("exp", msg["intValue"]);
    net().dispatchEvent(EVENT_SKILL_EXP_CHANGE);
}

// The god form comes and goes with what is worn: it takes a free slot by itself, but the first time a window tells of it.
static void placeGodForm(const Value& skill) {
    std::string shown = "ts_skill_" + skill["model"]["id"].str();
    // The mark is kept on the device under the skill's prefix, so the window opens once there. On
    // that first time no slot is taken here; later gains go straight to the quick bar.
    if (skill["lv"] == 1 && !UserConfig::getConf(shown)) {
        showNewSkill(skill);
        UserConfig::setConf(shown, "1");
        UserConfig::save();
    } else {
        net().putSkill(Const::SKILL_TIANSHEN);
        net().dispatchEvent(EVENT_QUICK_CHANGE);
    }
    net().sendSaveQuickBarData();
}

static void takeGodForm() {
    net().takeSkill(Const::SKILL_TIANSHEN);
    net().dispatchEvent(EVENT_QUICK_CHANGE);
    net().sendSaveQuickBarData();
}

SERVER_MESSAGE(S_363_AddSkillResp) {               // a skill that worn things or events lend
    Value row = GameConfigManager::getSkillById(msg["id"]);
    if (!row) return;
    bool isGodForm = row["id"] == Const::SKILL_TIANSHEN;
    // Any type other than 0 is treated as a removal.
    if (msg["type"].i() == kAdded) {
        Value skill = freshSkill(msg["id"], row);
        // Without an end time the skill counts as lasting, and getLimitSkills leaves it out.
        if (msg["status"] == kTimeLimited && msg["lefttime"] != kForever) skill.set("invaildTime", game::getTime() + msg["lefttime"].num());
        net().skillInfo.set(row["id"], skill);
        if (isGodForm) placeGodForm(skill);
    } else if (net().getSkill(row["id"])["id"].str() == msg["id"].str()) {     // at another level it stays
        // The full ids matched, so this is the very level that was lent. Had 210001002 already
        // replaced 210001001 under the prefix, the late removal of level 1 would not get here.
        net().skillInfo.remove(row["id"]);
        SkillControl::initAutoQueue();             // while skills are lent, automatic fighting knows no others
        if (isGodForm) takeGodForm();
    }
    // Listeners are told even when a removal found another level and changed nothing.
    net().dispatchEvent(EVENT_SKILL_ADD_OR_REMOVE, {{"msg", msg}});
}

static void readyAt(const Value& skill, double time) {
    // The event carries the prefix from the row, not the full id, just as useSkill does.
    skill.set("cdEndTime", time);
    net().dispatchEvent(EVENT_SKILL_CDSHOW, {{"id", skill["model"]["id"]}});
}

SERVER_MESSAGE(S_396_ResetCD) {
    if (msg["type"] == kAllSkills) {
        // An end time of 0 lies in the past, so the skill is ready at once.
        for (const auto& [prefix, skill] : net().skillInfo.fields()) readyAt(skill, 0);
        return;
    }
    // For listed skills the message's time is counted from now and replaces what was left;
    // prefixes that are not learnt are passed over.
    for (const Value& prefix : msg["list"].items())
        if (Value skill = net().getSkill(prefix)) readyAt(skill, game::getTime() + msg["time"].num());
}
