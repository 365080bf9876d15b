// Which systems of the game are open to the player.
#pragma once
#include <string>

#include "core/value.h"

namespace FunManager {

void initData();
bool isOpenById(const Value& system);
bool checkIsOpen(const std::string& panel, const Value& args = {}, bool silent = false);    // tells the player why when it is not
bool canOpenPanel(const std::string& panel);                          // panels that open whatever the rules say
void triggerByLv(int level);                                          // opens what a level opens
void triggerByTask(const Value& taskId, int state);
void triggerByFamilyLv(int level);                                    // of the guild
void triggerByYuanSu();                                               // by the levels of the elements
void triggerByOpenDay();                                              // opens what the server's day opens
void showNewOpenSys();                                                // tells of those that a day opened since the last login
void triggerByActivity(const Value& activity);
void triggerBySpecial();                           // ascension
void triggerByHuaShen();                           // transformation
void triggerByHuaYu();                             // the realms above it
void openAllSystem();                              // what is still closed, in the client only
void forceOpen(const Value& system);               // whatever the rules say
void openKflsSys();                                // the guild league
void sysClose(const Value& system);
Value getOpenByDataId(const Value& system);        // its row

}  // namespace FunManager
