// What each map has of its own, and who is friend or enemy on it.
#pragma once
#include <string>

#include "native/world/ghost.h"

namespace MapControl {

void init();                                       // as new, for the next login
void initEvent();                                  // when panels can open: the map's tracker does
void dispose();

// A map may have a panel that tracks what goes on there (ui/maps/map_tracker.h). It takes the place of the HUD's task list
// ("minitask"), and has functions "showBand" and "hideBand" in its "var".
void doEnterMap();                                 // the current map: its tracker and its rules
void enterMap(const Value& mapId);                 // the tracker alone
// Gives a tracker the tab of the tasks, or with "hideTeamGroup" that of the team. Its band shows while that tab is chosen.
void lendTab(const std::string& tracker, Key group = "hideTaskGroup");
void offerExit();                                  // the map strip shows its button for leaving
bool isActiviOpend();                              // the thief hunt's tracker is open

bool showDamage();                                 // numbers over those whom others strike, too
int mapIsFabao();                                  // the place of this map among those of the artefact task, 0 for others
std::string getMapNameNoPre(const std::string& name);

// A PK_ constant
int getPkRelation(const CCNetGhost& player);
Value getMonsterRelation(const CCNetGhost& monster);           // nothing before the own figure exists
bool updatePkRelation(const CCNetGhost& player, bool quiet = false);   // true: it changed, and attackers were told of unless quiet
void updateAroundPKRelation();
void updateAroundMonsterPKRelation();

void changePetAttackType();                        // as fighting by itself on this map asks for

// On some maps the player collects by stepping on things.
void openTouchCollect();
void endTouchCollect();
void checkTouchCollect();

}  // namespace MapControl
