// What the files of the main role use of each other.
#pragma once
#include <string_view>
#include <vector>

#include "app/control/main_role/MainRole.h"

namespace MainRole {

constexpr int kDropSight = 10;                     // tiles in which drops are looked for

struct Parts {                                     // as new in each login
    // Travelling
    bool mCrossAutoMove = false;                   // over several maps
    Value _autoTransferid;
    std::optional<int> _autoMoveFlag;
    // Picking up
    Value _targetItemId;                           // the drop that it goes for
    std::optional<Tile> targetItemTile;            // where that lay when the walk began
    bool _moving2pick = false, manaul2Pick = false;            // on its way; chosen by hand
    double lastPickTime = 0;                       // ms
};
inline Parts parts;

// Tells the HUD (EVENT_GUAJI_XUNLU): "autoMove", "autoMoveEnd", "crossMove", "autoFight" or "stopAutoFight".
void tellAutoPlay(std::string_view what, const Value& more = Record{});
inline Tile here() { return {mX, mY}; }            // when updateAttr() was called

// From the native part
void onUpdate();                                   // the tick
void auto_move_end(int x, int y, int flag);
void mainrole_action_end(int state);

// Travelling
bool _doAutoMove(const Value& mapId, int x, int y, int flag);  // false: no way leads there
bool checkAutoMove();                              // on the next map: the travel goes on
bool autoFindPathFailed(Value mapId, int x, int y, const Value& transferId);    // true: it flies
std::vector<std::string> searchCrossMapPath(const Value& from, const Value& to);       // the last map first
void doTaskTarget(const Value& target);

// Searching
CCNetGhost nearestOf(const Value& templateId, const Value& except = {});       // a living one in view, or something to collect

// Picking up
void getNearestItem(bool all = false);
bool haveItemWait2AutoPick();
void clearPickState(bool priority = false);        // and the priority
bool _doAutoPickup(bool all = false, bool report = false);     // true: busy with it
void _doMananulPickNearest();
bool try2ManualPickItem(const Value& id);

}  // namespace MainRole
