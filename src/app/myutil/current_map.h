// The design row of the map on which the player stands; nothing before the first one is entered.
#pragma once
#include "core/value.h"

Value currentMap();
bool isOnTowerMap();                               // on a floor of the demon tower
