// The named global parameters and what is read from them when the tables load.
#pragma once
#include <string>
#include <unordered_set>
#include <vector>

#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(GlobalPars, "GlobalPars", start, variant);                     // a list of one row, a field for each parameter

Value getGlobalPars(Key name);                                       // as stored: a number or a text
Value getGlobalInt(Key name);                                        // nothing when it is not a number
int getGlobalXunbaoPars(Key name = "xunbaocount");                   // the limit of the treasure hunt that runs; the name is not used

// While a cross-server connection is up: the requests that still go to the home server, and the messages
// that are still taken from it.
extern std::unordered_set<int> kuafuLocalSendCode, kuafuLocalReviveCode;

// The pet's chatter.
struct HeroTalk {
    std::vector<std::string> time;                                   // the delays between two lines, in seconds
    std::vector<std::string> text;
    int maxLevel = 0;                                                // it talks below this player level
};
extern HeroTalk heroTalkCfg;

Value gameWingEffect(int level);                                     // the effect on the wings of set level 1 to 10, 0 for none

void readGlobals();                                                  // fills the above from the parameters

}  // namespace GameConfigManager
