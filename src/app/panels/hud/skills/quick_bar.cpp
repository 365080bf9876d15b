/*
 * Draws the quick bar's skill and item slots and runs their cooldowns. listen() turns server and
 * game events into calls of refreshQuickBarIndex(), which puts an entry into its slot and picks
 * the drawing for a skill, an item or nothing. Entries normally come from net().quickBarList;
 * while skills are lent, skillLock_ shuts out ordinary refreshes and handleSkillLock() supplies
 * the entries. Cooldown events go to the slots directly, without redrawing them.
 */
#include "app/panels/hud/skills/quick_bar.h"

#include <cmath>

#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/guide/GuideManager.h"
#include "app/panels/hud/shared/art.h"
#include "app/panels/hud/skills/guide_arrows.h"
#include "app/server_days.h"
#include "app/ui/widgets/Com_skill.h"
#include "app/ui/window.h"
#include "core/random.h"

using namespace Const;

namespace {

constexpr int kDevourGlow = 470264, kOverNeighbours = 100;

Value rowOf(const Value& prefix, const Value& skill) { return GameConfigManager::getSkill(prefix.i(), skill["lv"]); }
// In milliseconds; zero or negative once the cooldown is over.
double leftOf(const Value& skill) { return skill["cdEndTime"].num() - game::getTime(); }
double withBuffs(const Value& row) { return row["cd"].num() * BuffManager::getSkillCdByTempId(row["id"]); }
// 1000 ms at a speed of 1.25 become 800; a speed of 0 or less leaves the time unchanged and avoids
// the division.
double bySpeed(double ms) { return net().mAttackSpeed > 0 ? ms / net().mAttackSpeed : ms; }
// Tenths only where the length isn't a full number of seconds: 1500 leaves 500 and gets them, 2000
// leaves 0.
Cooldown::Digits digitsFor(double wholeMs) { return std::fmod(wholeMs, 1000) > 0 ? Cooldown::Digits::Tenths : Cooldown::Digits::Whole; }

std::string iconOf(const Value& prefix, const Value& skill) {
    constexpr int kLastPlainCardLevel = 2;
    // From level 3 on the card skill has one fixed picture, whatever its prefix; the round picture
    // is the fallback for both cases.
    bool greatCard = prefix.i() == SKILL_CARD && skill["lv"].i() > kLastPlainCardLevel;
    std::string picture = greatCard ? "skill/150001002.png" : "skill/" + prefix.str() + ".png";
    return artOr(picture, "round:skill/" + prefix.str() + ".png");
}

}  // namespace

// Anything but a skill entry gives an empty Value, so callers can test the result alone.
Value QuickBar::Slot::skill() const { return holds(SkillEntry) ? net().getSkill(data["id"].i()) : Value(); }

void QuickBar::init(Node root, const std::map<int, Node>& slots) {
    root_ = root;
    for (const auto& [index, node] : slots) addSlot(index, node);
    listen();
}

void QuickBar::addSlot(int index, Node node) {
    bool forSkills = index <= QUICK_SKILL;
    // The touch handler below keeps a reference to this slot. A std::map doesn't move its elements
    // when others are added, so it stays valid as long as the entry isn't erased.
    Slot& slot = img_skills_[index];
    slot.index = index;
    slot.node = node;
    slot.glow = forSkills && !WINDOWS_APP ? node.get("Imageskill+") : node;
    slot.icon = node.get<Image>("imageskill");
    slot.typeMark = node.child("img_type").as<Image>();
    slot.count = node.child("txt_left").as<Text>();
    const char* mask = WINDOWS_APP && index != kComboSlot ? "buff_cd.png" : "jineng_cd.png";
    slot.cooldown = Cooldown(addShade(node, mask, forSkills), node.child("txt_cd").as<Text>());
    node.fields().set("index", index);
    node.onTouch([this, &slot](const Touch& touch) { touched(slot, touch); });
}

void QuickBar::listen() {
    EventProxy events(root_);
    auto showStored = [this](const Value& index) { refreshQuickBarIndex(index.i(), net().quickBarList[index.i()]); };
    events.addEventListener(EVENT_SERVER_INIT_OVER, [this](const Value&) { showAll(); });
    events.addEventListener(EVENT_QUICK_CHANGE, [this, showStored](const Value& event) {
        if (event["index"]) showStored(event["index"]);
        else showAll();
    });
    events.addEventListener(EVENT_SKILL_CHANGE, [showStored](const Value& event) {
        // Integer division drops the last three digits of the id: 150001002 becomes 150001, the
        // form that the lookup takes.
        if (Value index = net().getQuickIndexById(event["msg"]["strValue"].i64() / 1000)) showStored(index);
    });
    events.addEventListener(EVENT_SKILL2_CHANGE, [this](const Value& event) {
        if (!net().getSkill(event["skill2Id"].i())) return;    // who has yet to learn the second form keeps the first
        // Changes what the slot shows, not net().quickBarList; a later showAll() draws whatever is
        // stored there.
        for (auto& [index, slot] : img_skills_)
            if (slot.holds(SkillEntry) && slot.data["id"].str() == event["skillId"].str())
                refreshQuickBarIndex(index, {{"index", index}, {"type", SkillEntry}, {"id", event["skill2Id"]}, {"isOpen", 1}});
    });
    // Forced, so that item counts stay right while skills are lent.
    events.addEventListener(EVENT_ITEM_CHANGE, [this](const Value&) {
        for (auto& [index, slot] : img_skills_)
            if (index > QUICK_SKILL && net().quickBarList[index]["type"] == int(ItemEntry))
                refreshQuickBarIndex(index, net().quickBarList[index], true);
    });
    events.addEventListener(S_3353_IntIdMsg, [showStored](const Value& event) {
        Value open = event["msg"]["intValue"].i();
        // The entry is stored first because showStored() reads it back; with isOpen at 0
        // showSkill() draws the icon grey.
        net().setSlot(kComboSlot, {{"index", kComboSlot}, {"type", SkillEntry}, {"id", numberText(SKILL_MAIN_LIANJI)}, {"isOpen", open}});
        showStored(kComboSlot);
    });
    events.addEventListener(EVENT_SKILL_LOCKBYVALUE, [this](const Value& event) { handleSkillLock(event["datas"]); });
    // Lent skills end with the map: an empty list lifts the lock and redraws the skill slots from
    // the stored entries.
    events.addEventListener(EVENT_MAP_ENTER, [this](const Value&) {
        if (skillLock_) handleSkillLock({});
    });
    events.addEventListener(EVENT_SKILL_ADD_OR_REMOVE, [this, showStored](const Value& event) {
        if (skillLock_) handleSkillLock(net().getLimitSkills());       // one that has run out can't stay the basic attack
        handleKnockBack(event["msg"]);
        // What worn gear lends keeps its slot while the gear is off.
        if (Value index = net().getQuickIndexById(event["msg"]["id"].i64() / 1000)) showStored(index);
    });
    events.addEventListener(EVENT_SKILL_CDSHOW, [this](const Value& event) { handleSkillCD(event["id"], bySpeed(event["pCD"].num())); });
    events.addEventListener(EVENT_ITEM_CD, [this](const Value& event) { handleItemCD(event); });
}

Node QuickBar::node(int index) const {
    auto found = img_skills_.find(index);
    return found == img_skills_.end() ? Node() : found->second.node;
}

// Drawing ----------------------------------------------------------------------------------------------------------

void QuickBar::showAll() {
    for (const auto& [index, slot] : img_skills_) refreshQuickBarIndex(index, net().quickBarList[index]);
}

void QuickBar::refreshQuickBarIndex(int index, const Value& entry, bool force) {
    auto found = img_skills_.find(index);
    // While skills are lent, a change to the stored bar must not overwrite them. Only forced calls
    // pass, and lifting the lock draws the stored skills again.
    if (found == img_skills_.end() || (skillLock_ && !force)) return;
    Slot& slot = found->second;
    slot.data = entry;
    // An entry whose skill the player doesn't have matches neither branch and is drawn as empty.
    if (Value skill = slot.skill()) showSkill(slot, skill);
    else if (slot.holds(ItemEntry)) showItem(slot);
    else showEmpty(slot);
    // Written after drawing, because showEmpty() clears the slot's data and the node must carry
    // the same.
    slot.node.fields().set("data", slot.data);
    slot.icon.setVisible(bool(slot.data));
    slot.node.child("img_add").setVisible(!slot.data);
}

void QuickBar::showSkill(Slot& slot, const Value& skill) {
    Value row = rowOf(slot.data["id"], skill);
    slot.node.setVisible(true);
    // Also takes back the raised order that showCardSkillEffect() gives the glowing card slot.
    if (WINDOWS_APP) slot.node.setZ(slot.index);
    MyUtil::removeBinEffectFrom(slot.glow);
    slot.icon.load(iconOf(slot.data["id"], skill));
    MyUtil::setGray(slot.icon, slot.data["isOpen"] == 0);
    slot.typeMark.load(Com_skill::getTypeIcon(row["smallicon"]));
    slot.typeMark.setVisible(row["smallicon"].num() > 0 && slot.typeMark.loaded());

    // The slot may still run the cooldown of the skill it held before, so both displays stop
    // before a new one starts.
    slot.cooldown.stopSweep();
    slot.cooldown.stopCount();
    if (skill["cdEndTime"].num() > 0) {
        slot.cooldown.sweep(leftOf(skill), withBuffs(row));
        slot.cooldown.count(leftOf(skill), digitsFor(withBuffs(row)));
    } else if (row["waitPCD"] && SkillControl::isPublicCding()) {
        // A skill without a cooldown of its own shows the shared wait as a sweep without digits.
        slot.cooldown.sweep(SkillControl::getPublicCdTime(), row["waitPCD"].num() * 1000);
    }
}

void QuickBar::showItem(Slot& slot) {
    int count = net().getItemCountById(ItemConst::packgeIndex, slot.data["id"]);
    MyUtil::removeBinEffectFrom(slot.node);
    slot.icon.load(ItemConst::getItemIconPath(slot.data["id"]));
    // An item that has run out keeps its slot, grey and without a number.
    MyUtil::setGray(slot.icon, count == 0);
    slot.count.set(std::to_string(count)).setVisible(count > 0);
}

void QuickBar::showEmpty(Slot& slot) {
    // Drops an entry that couldn't be drawn, so that later checks with holds() and skill() treat
    // the slot as empty.
    slot.data = {};
    slot.typeMark.setVisible(false);
    slot.count.setVisible(false);
    slot.cooldown.stopSweep();
    slot.cooldown.stopCount();
}

// Returns whether the slot really glows: the wish alone isn't enough, the card skill must be
// learned and its cooldown over. In the other cases a running glow is removed.
bool QuickBar::showCardSkillEffect(bool wanted) {
    auto found = img_skills_.find(QUICK_CARD);
    if (found == img_skills_.end()) return false;
    Value card = net().getSkill(SKILL_CARD);
    bool glows = wanted && card && leftOf(card) <= 0;
    const Slot& slot = found->second;
    if (glows) MyUtil::showBinEffect(kDevourGlow, slot.glow, {.zOrder = kOverNeighbours});
    else MyUtil::removeBinEffectFrom(slot.glow);
    if (glows && WINDOWS_APP) slot.node.setZ(kOverNeighbours);
    return glows;
}

// Lent skills and the knock-back -----------------------------------------------------------------------------------

void QuickBar::handleSkillLock(const Value& lent) {
    skillLock_ = !lent.empty();
    int basic = 0;
    // The lowest id among the lent skills becomes the basic attack: 300 and 200 give 200. An empty
    // list leaves 0, which is passed on as well.
    for (const Value& entry : lent.items())
        if (!basic || entry["id"].i() < basic) basic = entry["id"].i();
    SkillControl::setPublicSkill(basic);

    for (int index = 0; index <= QUICK_SKILL; ++index) {
        // The PC reads the lent list one place further on, so its slot 0 shows lent[1], while the
        // phone's slot 0 shows lent[0].
        const int lentIndex = WINDOWS_APP ? index + 1 : index;
        Value entry = skillLock_ ? lent[lentIndex] : net().quickBarList[index];
        // On the phone the basic attack is left out of the slots, since it has the attack button.
        bool onAttackButton = skillLock_ && !WINDOWS_APP && entry["id"].i() == basic;
        // Must be forced: skillLock_ is already set by now and would stop the call.
        refreshQuickBarIndex(index, onAttackButton ? Value() : entry, true);
    }
}

// Type 0 grants the knock-back and fills its slot, another type takes it away; changes to other
// skills are ignored.
void QuickBar::handleKnockBack(const Value& change) {
    if (change["id"].str() != "170001001") return;
    bool granted = change["type"].i() == 0;
    node(kKnockBackSlot).setVisible(granted);
    // Comes before jitui_qipao_ gets a new id, or the old bubble could no longer be found.
    removeKnockBackBubble();
    if (granted) {
        net().setSlot(kKnockBackSlot, {{"id", numberText(SKILL_JT)}, {"type", SkillEntry}, {"index", kKnockBackSlot}});
        bool first = !UserConfig::getConf("skilljitui");
        // The first grant shows bubble 1 and is saved at once, so later grants, also after a
        // restart, draw a number with randomInt(2, 4).
        jitui_qipao_ = "skilljitui" + std::to_string(first ? 1 : randomInt(2, 4));
        if (first) {
            UserConfig::setConf("skilljitui", 1);
            UserConfig::save();
        }
        GuideManager::showArrowById(jitui_qipao_);
    } else net().removeSlot(kKnockBackSlot);
    refreshQuickBarIndex(kKnockBackSlot, net().quickBarList[kKnockBackSlot]);
}

void QuickBar::removeKnockBackBubble() {
    // The exchange empties the id while removing the arrow, so a second call does nothing.
    if (!jitui_qipao_.empty()) removeGuideArrow(std::exchange(jitui_qipao_, ""));
}

// Cooldowns --------------------------------------------------------------------------------------------------------

void QuickBar::handleSkillCD(const Value& prefix, double publicMs) {
    for (const auto& [index, slot] : img_skills_) {
        Value skill = slot.skill();
        if (!skill) continue;
        Value row = rowOf(slot.data["id"], skill);
        if (slot.data["id"].i() == prefix.i()) {
            runCooldown(slot, leftOf(skill), WINDOWS_APP ? row["cd"].num() : withBuffs(row), publicMs);
        } else if (row["waitPCD"] == 1 && publicMs > 0 && leftOf(skill) < publicMs) {
            slot.cooldown.stopCount();
            slot.cooldown.sweep(publicMs, publicMs, endCheck(slot));
        }
    }
}

void QuickBar::followBuffs(const Value& prefix) {
    Value skill = net().getSkill(prefix.i());
    // Without a started cooldown there is nothing to shorten.
    if (!skill["cdStartTime"]) return;
    Value row = rowOf(prefix, skill);
    for (const auto& [index, slot] : img_skills_) {
        if (!slot.holds(SkillEntry) || slot.data["id"].i() != prefix.i()) continue;
        // Adds the cut from buffs to the one already in cd_p: 0.1 and a factor of 0.8 give 0.3, so
        // 10000 ms shrink to 7000, counted from the original start. The limit of 1 keeps the
        // length from going below 0.
        double cut = std::min(1.0, skill["cd_p"].num() + 1 - BuffManager::getSkillCdByTempId(prefix.i()));
        double whole = row["cd"].num() * (1 - cut);
        skill.set("cd_p", cut);
        skill.set("cdEndTime", skill["cdStartTime"].num() + whole);
        runCooldown(slot, leftOf(skill), whole, bySpeed(row["pCD"].num()));
    }
}

void QuickBar::runCooldown(const Slot& slot, double leftMs, double wholeMs, double publicMs) {
    // The shared wait wins when it lasts longer, and then runs as a full sweep without digits.
    if (leftMs < publicMs) {
        slot.cooldown.stopCount();
        return slot.cooldown.sweep(publicMs, publicMs);
    }
    slot.cooldown.sweep(leftMs, wholeMs, endCheck(slot));
    // The phone chooses the digits by the whole length, not by the rest, so the format doesn't
    // change partway.
    slot.cooldown.count(leftMs, WINDOWS_APP ? Cooldown::Digits::Whole : digitsFor(wholeMs));
}

// The card skill glows again as soon as it is ready, if the target can still be devoured.
std::function<void()> QuickBar::endCheck(const Slot& slot) {
    // Other skills get an empty function and so do nothing at the end of a sweep.
    if (slot.data["id"].i() != SKILL_CARD) return {};
    // Runs when the sweep ends, so target and skill are asked for then; those from the start may
    // have changed.
    return [this] {
        MainRole::AimGhost target = MainRole::getAimGhost();
        Value card = net().getSkill(SKILL_CARD);
        if (target && card && SkillControl::checkCanUse(card["model"], target, true)) showCardSkillEffect(true);
    };
}

void QuickBar::handleItemCD(const Value& event) {
    for (const auto& [index, slot] : img_skills_) {
        if (!slot.holds(ItemEntry)) continue;
        Value row = GameConfigManager::getItemInfo(slot.data["id"]);
        Value group = event["group"];
        // An item matches by its own id or by its group, so using one starts the sweep on every
        // slot that shares the group. An event without a group touches none.
        if (group && (row["id"] == group || row["cdGroup"] == group)) slot.cooldown.sweep(row["cdTime"].num(), row["cdTime"].num());
    }
}
