// What the windows of the six-path dungeon share: the card of a map, its parts, the daily counts and the help pages.
#pragma once
#include <string>

#include "engine/node.h"

namespace SixPaths {

inline constexpr char kActivity[] = "hd036";
inline constexpr int kSkill = 191001;              // of the six-path suit
inline constexpr int kRoomSize = 6;

Value bossOf(const Value& mapId);                  // its monster row
Value eventsOf(const Value& ids);                  // the buff ids of those with a row; of a list, or of "0,4"
std::string eventText(const Value& buffId);        // its name, and on the next line what it does

void showCard(Node card, const Value& mapId, const Value& difficulty, const Value& eventIds);      // <PathCard/>
void showTerms(Node card, const Value& mapId, const Value& difficulty);        // "txt_power", "list_skill" and "list_reward"
void showEvents(Node list, const Value& eventIds);                             // <PathEvents/>
void showBoss(Node place, const Value& mapId, float offsetY);
void showRewards(Node list, const Value& itemIds);
void showSkillTip(const Value& skill);

void showCounts(Node window, int participationsLeft);          // <PathCounts/>
void bindHelp(Node window);                                    // "btn_desc" and <PathHelp/>

void leaveLobby();                                 // tells the server that one of its windows was left, unless the player is in a room

}  // namespace SixPaths
