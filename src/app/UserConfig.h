// The player's own settings: one record for each character, kept on the device. Panels and managers also leave small
// markers of their own in it ("familyShopTag"). Hot code reads the switches of GlobalDef.h instead.
#pragma once
#include <initializer_list>
#include <string_view>

#include "core/value.h"

namespace UserConfig {

void reloadData();                                 // of the character that is logged in; at the start, of nobody yet
Value getConf(std::string_view key);               // the default when it is not set; nothing for a marker never left
void setConf(std::string_view key, const Value& value);   // takes effect at once, but is not stored
void save();
void restoreData(std::initializer_list<std::string_view> keys);   // to their defaults, and saves
void autoShieldMonster();                          // high levels start with hidden monsters

// Display settings that automatic shielding may set to 2: hidden, but not by the player's choice.
const Value& getAutoShieldKey();

inline Value Data;                                 // the record; written here, a key has no effect but being saved

// In the world: world/setting_effects.cpp
void checkSpecialConf(std::string_view key, bool isInit = false);  // what the key does at once; isInit: its record has just been loaded
void updatePlayerShow();                           // no more players than the limit, the target among them
void refreshDropItems();                           // after a change of what to pick up
void autoShield();                                 // hides more than the player chose, until the next login
void autoShieldStepOne();

}  // namespace UserConfig
