// The activities: which run, and what waits in them. The bodies are in manager/activity/.
//
// Each activity that is open has a record, which only this manager writes:
//     endTime              ms on the local clock; -1 without an end
//     status               an Active_ constant, -1 until it is known; only Active_CanGet rolls up to what shows the activity
//     opened               1 open, 2 about to open, as the server last said
//     data                 its row of GameActivity or GameOpenSvrActive, if it has one
//     hdId, parentHdId     the tab or window that shows it, and the one that shows that
//     subActive            id of a row of GameOpenSvrSubActive -> {status}
//     info                 of an operator's event its announcement, of a channel's event its row of GameTempActive
//     count, touziStatus, boss_list, list, active_status      of the activities with messages of their own (activity/offers.cpp)
//
// EVENT_ACTIVE_STATUS_CHANGE {id, status} tells of a new status: of the activity, then of its parent and its grandparent.
// A page of an activity derives from ActivityPage (ui/events/activity_page.h), which asks and claims for it.
#pragma once
#include <string>

#include "core/callback.h"
#include "core/value.h"

namespace ActiveManager {

void init();                                       // at the start, and after each logout
void dispose();
void initActive(const Value& loginRecord);
void updateDayChange();
void sendRefreshActive();                          // after a lost connection: asks for all states again

// ---- The records

Value createActive(const Value& activity, bool ofOperator = false);    // its record, made when there is none; an operator's has no row
Value getActive(const Value& activity);            // its record, or one that belongs to it
// Opens or closes it, with its button. Its panel may show once; a status replaces the one that it has, without an event.
void showActive(const Value& activity, bool open, bool showPanel = false, const Value& status = {});
bool activeIsOpen(const Value& activity);
double getActiveLeftTime(const Value& activity);   // ms; -1 without an end, 0 when it is not open
int getActiveStatus(const Value& activity);        // its own, else that of its children: an Active_ constant, or -1
Value getSubActiveStatus(const Value& activity, const Value& part, bool orNothing = false);    // else an unknown activity has not begun
void updateActiveStatus(const Value& activity, const Value& status, bool notify);              // no status: as its parts say
void updateGroupStatus(const Value& group);        // of the icon that several activities share: as those that it shows say
// With "notify" the activity's status follows. Its record is made when there is none, unless "notCreate".
void updateSubActiveStatus(const Value& activity, const Value& part, int status, bool notify, bool notCreate = false);

// ---- The two requests that nearly all activities share

using Reply = Callback<void(const Value& body, int result)>;
void sendMsg(const Value& activity, Reply reply);  // its state: {id, list of {id, status, count, str}, count, time, chrList}
void sendMsgReward(const Value& activity, const Value& part, Reply reply);     // claims or buys

// ---- Times, of rows of GameOpenSvrActive

// "start--end", in an AppUtil::DateForm. Time base 2 counts from the merger, as a row's "type" says it.
std::string getAcitveShowTime(const Value& row, int format = 1, int timeBase = 1);
double getLeftTime(const Value& row);              // ms of an event of the server's opening; below 0 when it is over
double getMergeLeftTime(const Value& row);         // of its merger
double leftTimeOf(const Value& row);               // whichever its "type" says
bool isInsideHours(const Value& row);              // from the day "showTime" on, for "closeTime" hours
std::string titleOf(const Value& row);             // its name; the refining of treasures has one for each day

// ---- Times, of the operator's events: server times in ms

std::string getQdhdActiveShowTime(double start, double end, int format = 1);
int getQdhdActiveDay(double start);                // today's number in the event, from 1
int getActiveLeftDay(double start, const Value& end = {});     // the same; with an end, the number of its last day

struct NextOpening {
    double at = 0, left = 0;                       // server seconds, 0 while it runs or when none is planned; seconds until then
    bool runs = false;
};
NextOpening getXyzbOpenLeftTime();                 // of the battle for the king's city

// ---- The operator's events

Value getYunYingDatas();  // id -> its announcement {id, alone, imgId, status} with panelType, btnId, cmd, activityType
Value getYunYingDataByAlone(int family);           // one event of that family
Value getAloneName(const Value& family = {});      // the window of a family; without one the whole table
Value getPanelName(const Value& chrId);            // the page of a tab's template; it may be one that this client lacks
bool isOpenUnitYyhd();                             // they share one icon by now
bool isOpenUnitOpensvrActive(const Value& system); // the row of a system shows inside the icon of its group

// ---- Single activities

bool checkAcitvieOpenTime(const Value& activity);  // today is for this kind of the Sunday welfare
bool checkWeekHydAcitvie(const Value& activity);   // and for this kind of the weekly card
void updateCzthStatus();                           // asks which of the super-value offers are left
bool checkRechageFljl();                           // nothing more of the first recharges waits
bool isCloseXyzp();                                // the lucky wheel is over; closes it when its last prize has gone
void updateXyzpActiveStatus();
bool checkFinishYuanSuAcitve();                    // the element assistant has nothing left to do

// ---- What depends on the channel

void initPlatActive();                             // shows the events of GameTempActive that the player qualifies for
// The pages of the game hall's two windows, {panel, type, title, imgId, imgTitle}: all, or the one at a position.
Value getKZLZHDActiveData(int position = 0);       // membership
Value getKZDTHDActiveData(int position = 0);       // privileges
std::string getZuanInfoStr(const Value& member);   // a membership as text, which MyUtil::getKZLZState reads
std::string getZuanInfoStr();                      // the player's own
std::string getKZLZUrl(int kind);                  // 3: the membership's home page; else where it is bought

}  // namespace ActiveManager
