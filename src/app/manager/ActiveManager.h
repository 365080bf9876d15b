// The activities: which run, and what waits in them.
#pragma once
#include <string>

#include "core/value.h"

namespace ActiveManager {

void initActive(const Value& loginRecord);
void sendRefreshActive();                          // asks for all states again
void updateDayChange();
void updateActiveStatus(const Value& activity, int status, bool notify);  // an Active_ constant
void updateSubActiveStatus(const Value& activity, const Value& part, int status, bool notify);
void showActive(const Value& activity, bool open, bool showPanel = false);     // opens or closes it; its panel may show once
Value getActive(const Value& activity);            // its record, or one that belongs to it
Value createActive(const Value& activity);         // its record, made when there is none
bool activeIsOpen(const Value& activity);
bool isOpenUnitOpensvrActive(const Value& system); // the row of a system shows inside the icon of its group
bool checkFinishYuanSuAcitve();                    // the element assistant has nothing left to do
int getActiveStatus(const Value& activity);        // an Active_ constant, or -1
double getActiveLeftTime(const Value& activity);   // ms, -1 for ever
double getLeftTime(const Value& row);              // ms of an event of the server's opening; below 0 when it is over
double getMergeLeftTime(const Value& row);         // of its merger
void updateXyzpActiveStatus();                     // the lucky wheel
std::string getZuanInfoStr(const Value& member);   // a membership as text
Value getSubActiveStatus(const Value& activity, const Value& part, bool orNothing = false);    // else an unknown activity has not begun
bool checkRechageFljl();                           // nothing more of the first recharges waits
Value getYunYingDatas();                           // the operator's events: id -> {id, name, btnId, cmd, activityType}

struct NextOpening { double at = 0, left = 0; };   // server seconds, 0 while it runs or when none is planned; seconds until then
NextOpening getXyzbOpenLeftTime();                 // of the battle for the king's city

}  // namespace ActiveManager
