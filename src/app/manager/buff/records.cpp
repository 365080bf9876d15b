// Keeps the buffs of each entity as the server tells them.
#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/manager/buff/parts.h"
#include "app/manager/config/skills.h"
#include "app/net/NetClient.h"
#include "native/world/avatars.h"

using namespace Const;

namespace BuffManager {

// Keeps a table of buffs per entity, fed by the server's messages and by full lists. A new buff is
// stored, applied and then reacted to; a known one only gets fresh numbers. An end takes the buff
// out of the table, undoes what its Applied says and then reacts, while a full list replaces the
// old buffs without reactions to their end. Tint and element shields are renewed once per list,
// after its last entry.
static EventProxy events;

void init() {
    // Removes an earlier listener, so that a second init() does not handle each message twice.
    dispose();
    forgetCooldowns();
    events.addEventListener(S_392_UpdateBuffResp, updateBuff);
}

void dispose() {
    events.removeAllEventListeners();
    cleanAllData();
}

// Questions --------------------------------------------------------------------------------------------------------

Bearer* findBearer(const Value& id) {
    auto found = buffDatas.find(id.str());
    // The pointer holds until the entity is erased from the table; other entities coming in do not
    // move it.
    return found == buffDatas.end() ? nullptr : &found->second;
}

Value getBuffs(const Value& id) {
    Bearer* bearer = findBearer(id);
    return bearer ? Value(bearer->buffs) : Value();
}

Value getBuff(const Value& id, const Value& instance) { return getBuffs(id)[instance.str()]; }

Value getBuffByTemplateId(const Value& id, const Value& templateId) {
    for (const auto& [instance, buff] : getBuffs(id).fields())
        if (buff["data"]["id"] == templateId) return buff;
    return {};
}

bool checkBuffByTemplateId(const Value& id, const Value& templateId) { return bool(getBuffByTemplateId(id, templateId)); }

// Coming and going. Each answers whether the figure needs its tint anew. -------------------------------------------

// Out of the table first, so that what is undone sees only the buffs that stay.
static Applied drop(const Value& id, const std::string& instance) {
    Bearer& bearer = buffDatas[id.str()];
    // A copy, as the entry is erased next while takeBack() and the caller still need it.
    Applied applied = bearer.applied[instance];
    bearer.applied.erase(instance);
    bearer.buffs.remove(instance);
    takeBack(id, instance, applied);
    return applied;
}

static bool hasColor(const Applied& applied) { return bool(applied.row["pars"][BUFF_TAG_COLOR]); }

static bool _removeBuff(const Value& id, const std::string& instance) {
    // Checked before drop(), whose lookups by [] would create entries for a buff that is not
    // there.
    if (!getBuff(id, instance)) {
        trace("buff", id, "has no buff", instance);
        return false;
    }
    Applied applied = drop(id, instance);
    reactToEnd(id, applied);
    return hasColor(applied);
}

static bool _addBuff(const Value& id, const Value& entry, const Avatar& avatar) {
    std::string instance = entry["buffid"].str();
    if (entry["count"].num() < 1) return _removeBuff(id, instance);
    Value row = GameConfigManager::getBuff(entry["id"]);
    Value known = getBuff(id, instance);
    if (!row) {
        trace("buff", "no design row", entry["id"]);
        // A known buff whose design row cannot be found is ended, which works because its Applied
        // holds the earlier row.
        return known && _removeBuff(id, instance);
    }

    Value buff = known ? known : Record{{"id", instance}};
    double lock = entry["lock"].num();
    buff.set("data", row);
    buff.set("count", entry["count"]);
    buff.set("counter", entry["counter"]);
    buff.set("lastTime", entry["lastTime"].num());
    buff.set("addTime", net().getServerTimeSecond());
    buff.set("lock", lock);
    // Both are in milliseconds, unlike addTime: a lock of 1,500 at server time 10,000 ends at
    // 11,500.
    buff.set("lockEnd", lock + net().getServerTime());
    // Applying a known buff again would raise its counters twice, while its end lowers them once.
    if (known) return false;

    // Stored before apply(), as the consequences may look into the table, and before the Applied
    // that is only known afterwards.
    buffDatas[id.str()].buffs.set(instance, buff);
    Applied applied = apply(id, buff, avatar);
    buffDatas[id.str()].applied[instance] = applied;
    reactToArrival(applied);
    return parOf(row, BUFF_TAG_COLOR) > 0;
}

static void addBuffs(const Value& id, const Value& entries, const Avatar& avatar, bool tint = false) {
    for (const Value& entry : entries.items())
        if (_addBuff(id, entry, avatar)) tint = true;
    // One pass for the whole list, since the tint depends on all buffs together. The caller's
    // "tint" asks for it even if no entry does.
    if (tint) updateAvatarColor(id, avatar);
    setYuanSuBuffEffect(id);
}

void updateBuff(const Value& event) {
    Value msg = event["msg"];
    if (!msg) return;
    // Entries are taken in only for an entity that has a figure; the event below goes out in
    // either case.
    if (Avatar avatar = CCGhostManager::getPixesAvatarByID(msg["id"])) addBuffs(msg["id"], msg["buffers"], avatar);
    net().dispatchEvent(EVENT_UPDATE_BUFF);
}

static std::vector<std::string> instancesOf(const Value& id) {
    std::vector<std::string> instances;
    // The names are copied because the callers remove buffs as they go, which would disturb a loop
    // over the table itself.
    for (const auto& [instance, buff] : getBuffs(id).fields()) instances.emplace_back(instance.text());
    return instances;
}

// An entity that is sent again keeps its figure, which must not keep the counters of the buffs before.
void initBuffs(const Value& id, const Value& buffs) {
    bool tint = false;
    for (const std::string& instance : instancesOf(id))
        if (hasColor(drop(id, instance))) tint = true;
    // Also clears the body shield's instance, and makes the entity known even if the list is
    // empty.
    buffDatas[id.str()] = {};
    addBuffs(id, buffs, CCGhostManager::getPixesAvatarByID(id), tint);
}

void resetSelfBuffs() {
    Value own = net().mId;
    // These count as real ends, so the reactions run too. The tint is renewed once afterwards,
    // whatever the calls answer.
    for (const std::string& instance : instancesOf(own)) _removeBuff(own, instance);
    updateAvatarColor(own);
}

void removeBuffs(const Value& id) { buffDatas.erase(id.str()); }

void removeAllExcludeId(const Value& id) {
    // As in removeBuffs(), the others are forgotten without lowering counters or removing effects.
    std::erase_if(buffDatas, [&](const auto& bearer) { return id != bearer.first; });
}

void cleanAllData() { buffDatas.clear(); }

}  // namespace BuffManager
