// What the login flow and the game share, and the small questions that everybody asks: the clock, the server's days,
// which edition runs, colours as numbers, angles and directions.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/value.h"
#include "engine/types.h"

class Node;

namespace game {

// The chosen server; it outlives logins.
inline std::string mServerID, mServerName, mServerIP, mServerPort;
inline int mServerIndex = 0;

// One login. initVar() starts the next.
inline std::string selectedId;                     // the character chosen or created
inline bool mFirstLogin = false;                   // just created
inline bool isInGame = true;                       // the application is in the foreground
inline double timer_enter_bg = 0, timer_enter_fg = 0, time_run_bg = 0, enter_fg_timestamp = 0;
inline double pingTime = 10;                       // ms
inline double initTime = 0;                        // when the home socket connected, by the local clock
void initVar();
void submitPoint(int step);                        // funnel statistics, a SUBMIT_ constant

// Ways out of the game. Each clears it away and enters a scene of the login.
void ExitToRelogin();
void ExitToReSelect();                             // to the choice of characters
void ExitToAutoSelectRole();                       // the same character again, without a tap
void ExitToLogout(bool bySdk = false);             // true: the SDK has logged out already
void ExitToUpdate();
void cleanGame();                                  // what all of them begin with
void dircetRelogin(double secondsAway);            // stays in the game: connects again after a loss in the background

// Editions and channels
bool isWindow();                                   // neither Android nor iOS
bool isEqualPid(std::string_view channelId);
bool isKZGame();                                   // the game hall's edition
bool isZekGame();
bool isGameBT();
bool isTW();                                       // traditional Chinese
bool isOBRT();                                     // the ad-buy channels
bool isOBRTTest();                                 // their review package
bool checkCanChangeAccount();
bool isVantor();
bool isTempForbidden();                            // a store's review: hides features, uses review resources
bool isForbiddenRecharge();
std::string getLoadingPath(int type = 1);          // "" when the channel has no pictures of its own

// Design tables that some editions have in a variant of their own.
bool checkIsNewExcel();
std::string getNewExcelName(std::string_view table);
bool checkLuaFileIsExit(std::string_view table);
Value reload(std::string_view table);              // a design table, a fresh copy each time
Value loadExcelCfg(std::string_view table);        // the same, in this edition's variant where there is one

// The local clock in ms, and the days of the server. A day is 24 hours from the opening or the merge, from 1.
double getTime();
double getSvrOpenTime();
double getSvrSkipTime();
int getSvrOpenDay(double secondsAgo = 0);
double getSvrMergerSkipTime();
int getSvrMergerDay();                             // 0 on a server that was never merged
int getSvrOpenWK();                                // weekday of the opening, 1 Monday to 7 Sunday
double getSkipTime();                              // since the home socket connected

// Colours as numbers 0xRRGGBB
Color getColor(uint32_t rgb);
Color getColor4(uint32_t rgb);
Color getColorAndAlpha(uint32_t argb);             // above 0xFFFFFF the top byte is the alpha
std::string getColor16(const Value& red = {}, const Value& green = {}, const Value& blue = {});   // "RRGGBB"; a missing part is 255

struct PlainText { std::string text; int tags; };
PlainText clearHtmlText(std::string_view text);

// Angles are degrees from 0 up to 360, counter-clockwise from the right; none for equal points.
double getAngle(Vec2 from, Vec2 to);
int getPixesDirection(Vec2 from, Vec2 to);         // on the screen, where y grows upwards
int getLogicDirection(Vec2 from, Vec2 to);         // on the map, where y grows downwards
int getPixesDirection6(Vec2 from, Vec2 to);        // a place on a wheel of six, clockwise from the upper left
double getDistanceSquared(double x1, double y1, double x2, double y2);
Vec2 getDirectionPoint(int direction, int steps, float x, float y);   // the tile that many steps away
void setNodeRepositionm(const Node& node, Vec2 anchor = {0.5f, 1});    // covers the screen and keeps the shape of the design

}  // namespace game
