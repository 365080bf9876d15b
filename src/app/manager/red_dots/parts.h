// What the files behind RedNodeManager.h call of each other.
#pragma once
#include "core/value.h"

namespace RedNodeManager {

// forced.cpp
void resetForcedDots();                            // those of "once a login" show again
void forceOnceEver(const Value& id);               // one more forced dot, until the login ends

// bag_changes.cpp
void initFusionData();
void initUserConfigFusion();                       // adds the composites that the player asked to be told of
void initFaBaoNeedItemIds();
void initZhenfaNeedItemIds();
void forgetMaterials();
void handleBagChanged(const Value& event);

}  // namespace RedNodeManager
