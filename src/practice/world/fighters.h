// Those who fight, monsters and players alike: what they are, and what can befall them.
#pragma once
#include <iterator>
#include <string>
#include <vector>

#include "native/world/monster_quality.h"
#include "practice/rules/call.h"
#include "practice/world/might.h"

namespace Practice {

inline constexpr Key kShields[]{"curfengHp", "curhuoHp", "curbingHp", "curleiHp"};

Value living(const Value& state, const Value& id);         // on the player's map, or nothing
std::vector<Value> livingFoes(const Value& state);         // who fight the player now

bool isPlayer(const Value& figure);
int qualityOf(const Value& figure);
bool hasElements(const Value& figure);             // a boss with a shield for each of his
bool isAscensionBoss(const Value& figure);
FoeKind kindOf(const Value& figure);
double levelOf(const Value& figure);
const Key* shieldOf(const Value& target);          // the first that stands, if any

// Takes so much of the target's shield, else of its life, and answers what the client is told of it.
enum BlowResult { Missed, Hit, Critical };
Value wound(const Value& target, double harm, BlowResult result);

void tellBlow(Call& call, const Value& striker, const Value& target, const Value& hit);        // of a monster, another player or the pet
std::string plainSkill(int job);                   // the first skill of a job, with its level

void heal(Call& call, double life);                // the player
void slow(const Call& call, const Value& foe);
void afflict(Call& call, const Value& monster, const Value& buffId);       // one that forbids attacks keeps him from striking back
void paralyse(Call& call, const Value& monster);   // a boss shakes it off soon
void setLife(Call& call, const Value& foe, double life);
void weaken(Call& call, const Value& foe, double harm);    // but never the last blow

}  // namespace Practice
