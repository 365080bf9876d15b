// What an NPC tells of the maps behind it: the texts and the drops of its row in GameMapEnter.
//
//     <MapEntry/>                                 showMapEntry(widget, GameConfigManager::getMapEnter(args["par2"]));
#pragma once
#include "engine/node.h"

void showMapEntry(Node dialog, const Value& entryRow);         // with the window's title

// What a map asks under a kind of condition (Const::checkXianli ...); nothing when it has none of that kind.
Value mapConditionValue(const Value& mapId, int kind);
