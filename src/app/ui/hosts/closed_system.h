// For a tab or button whose system has not opened yet.
#pragma once
#include "app/manager/opening/FunManager.h"
#include "app/net/NetClient.h"

// Tells the player what it waits for, where its row says that.
inline void tellWhyClosed(const Value& system) {
    if (const Value refusal = FunManager::getOpenByDataId(system)["desc"]) net().showError(refusal);
}
