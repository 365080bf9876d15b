// Looks after the main role while it fights by itself or is in danger: drugs, flights, warnings, where to go next, hosting.
#pragma once
#include <optional>

#include "core/value.h"
#include "native/world/tile.h"

namespace AIManager {

void init();                                       // as new, for the next login
void dispose();

void checkAutoUseDrug();                           // drinks each second until there is enough life, if the player wants that

// Warnings
void showDangerHp();                               // all of them, when little life is left
void checkOpenTips(int upToLevel = 200);           // how to recover
void checkOpenLowDefense();                        // that the enemy is too strong

// The scrolls that lead away from here. False when they may not be used; the player is told why when asked for.
bool transferByRandom(bool showRefusal);           // fighting and travelling go on afterwards
bool transfer2Home(bool showRefusal);

// Fighting by itself with nobody in sight
void doRandomWalk();
std::optional<Tile> getNextHangupPos();            // the nearest of the map's points that it has not been to in this round

// Hosting: the server plays on
void startHangUp(const Value& mapId);
void setHangTime(double left);
double getHangTime();

}  // namespace AIManager
