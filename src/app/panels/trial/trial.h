// What the windows of the demon-palace trial share: its cards, and the claim that may be pending.
#pragma once
#include <algorithm>

#include "app/net/NetClient.h"

namespace Trial {

inline constexpr char kCard[] = "I4100001";

inline int cardsHeld() { return net().getItemCountById(ItemConst::packgeIndex, kCard); }
inline void offerCards(int count) {
    net().dispatchEvent(EVENT_QUICK_BUY, {{"itemId", kCard}, {"count", std::max(1, count)}, {"showPanel", true}});
}

// The answer opens the claim window. Until the claim is made, the NPC leads there too.
inline void askForClaim() {
    net().__setIsReceiveTrial(1);
    net().sendPbMsg(C_1122_NULL);
}

}  // namespace Trial
