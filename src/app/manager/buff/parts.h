// What the files of the buff manager use of each other.
#pragma once
#include <map>
#include <string>
#include <unordered_map>

#include "app/manager/buff/BuffManager.h"

namespace BuffManager {

// What a buff did when it came. Its end takes back just that, whatever has changed since.
struct Applied {
    Value row;
    Avatar avatar;                                 // nothing: there was no figure to count on
    int cooledSkill = 0;
    double cooldownDelta = 0;
};

struct Bearer {
    Record buffs;
    std::map<std::string, Applied> applied;        // by instance, as the buffs
    Value hutidun_buff_id;                         // the instance that is its body shield
};
inline std::unordered_map<std::string, Bearer> buffDatas;      // by entity

Bearer* findBearer(const Value& id);
inline int parOf(const Value& row, int tag) { return row["pars"][tag].i(); }       // BUFF_TAG_...

// consequences.cpp. The reactions are those to a buff that really comes or ends, not to one that is only forgotten.
Applied apply(const Value& id, const Value& buff, const Avatar& avatar);
void takeBack(const Value& id, const Value& instance, const Applied& applied);
void reactToArrival(const Applied& applied);
void reactToEnd(const Value& id, const Applied& applied);
void forgetCooldowns();

// looks.cpp
void addEffectOf(const Value& id, const Value& buff, const Avatar& avatar);
void removeEffectOf(const Value& id, const Value& instance, const Avatar& avatar);

}  // namespace BuffManager
