// Which systems of the game are open to the player. Each window, tab and HUD button is switched on by a row of the table
// SysOpens; the rows are shared, and "isOpen" is written on them.
//
//     mode, par            the rule that opens it (opening/rules.cpp); activityId: and only while that activity runs
//     cmd                  {"open", panel, tab}: what its button does, and the window or tab that it guards
//     desc                 the error text of a refusal; kuafuOpen 1: also refused on cross-server maps
//     aid                  where its button is: 0 the top grid, 1 the grid of the skill area, -1 it has none
//     rowId, colId         its place there (pc_rowId, pc_colId in PC client mode); btnId is its picture
//     parentId             the row whose button stands for it
//     unitType             from the server's day 15 on it has no button, but a place in the list of this group's
//     openIcoId            the picture of its announcement, with openDescribe; without one it opens silently
//
// EVENT_SYSTEM_OPEN {data = the row, open} and EVENT_SYSTEM_CLOSE {data} tell of changes.
#pragma once
#include <string>

#include "core/value.h"

namespace FunManager {

void initData();                                   // at each login: every row is open or waits
void dispose();

// ---- Questions

bool isOpenById(const Value& system, bool notCheckActive = false);    // by its rule, at this moment
// May the panel open? "tab" is a number, a text or the panel's arguments. Tells the player why when it may not.
bool checkIsOpen(const std::string& panel, const Value& tab = {}, bool noShowError = false);
std::string whyShut(const std::string& panel, const Value& tab = {});          // "宝石将在80级开启"; empty when it may open
bool canOpenPanel(const std::string& panel);       // panels that open whatever the rules say
bool isKuafuShield(const Value& row, bool noShowError = false);
bool hasPanel(const Value& row);                   // false when its command names a window that this client lacks: no button then

Value getOpenByDataId(const Value& system);        // its row
Value getAllData();                                // id -> row
Value getOpenedData();                             // the open rows, in the order in which they opened
Value getNeedTrigger();                            // the others
Value getSysOpenedData();                          // a new list of the open rows, without those that show inside a group's icon
Value getOpenUnitData();                           // those: activity id -> row
Value getStayData(int gridRow);                    // the buttons that stay when the top grid is folded, as rows of SysOpensStay
Value getLvFunData();                              // of the previewed systems the last one that the level has opened
Value getNextLvFunData();                          // and the next one
bool isSysXyzb(const Value& row);                  // the battle for the king's city
bool isSysKfzc(const Value& row);                  // the cross-server battles

// ---- What opens and closes systems in play

void triggerByLv(int level);                       // those of exactly this level
void triggerByTask(const Value& taskId, int state);
void triggerByFamilyLv(int level);                 // of the guild
void triggerByOpenDay();
void triggerBySpecial();                           // ascension
void triggerByHuaShen();                           // transformation
void triggerByHuaYu();                             // the realms above it
void triggerByYuanSu();                            // the levels of the elements
Value triggerByActivity(const Value& activity, bool openPanel = false);   // answers the row that got a button
bool closeByActivity(const Value& activity);
void openKflsSys();                                // the guild league
void forceOpen(const Value& system);               // whatever the rules say
void openAllSystem();                              // all that waits for no activity, in the client only
void sysClose(const Value& system, bool isYunYing = false);           // isYunYing: it does not wait to open again
void sysCheckOpenById(const Value& system);        // tell of it once more, and change nothing
void sysCheckCloseById(const Value& system);
void showNewOpenSys();                             // tells of those that a day opened since the last login

// Icons of activities that no row of the table knows. Their rows exist while they are open.
void triggerByPlatActive(const Value& id);         // a row of GameTempActive
bool closePlatActive(const Value& id);
void triggerByYunYingActivity(const Value& id, const Value& iconId, const Value& cmd, bool openPanel = false);
void triggerByYunYingUnitActivity();               // one icon for all of the operator's activities
void triggerByOpensvrUnitActivity(const Value& member);               // one for the group of this row
bool closeYunYingActivity(const Value& id);

// ---- Announcements

void sysOpening(const Value& row, bool openPanel = false);            // openPanel: the HUD runs its command, unless it has a picture
void triggerNextWaitOpening(double delay);

}  // namespace FunManager
