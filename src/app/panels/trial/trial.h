// What the windows of the demon-palace trial share: its cards, and the claim that may be pending.
#pragma once
#include <algorithm>

#include "app/net/NetClient.h"
#include "app/ui/items/buy_link.h"

namespace Trial {

inline constexpr char kCard[] = "I4100001";

inline int cardsHeld() { return net().getItemCountById(ItemConst::packgeIndex, kCard); }
inline void offerCards(int count) { offerToBuy(kCard, std::max(1, count)); }

// The answer opens the claim window. Until the claim is made, the NPC leads there too, in place of letting him in.
inline void askForClaim() {
    net().__setIsReceiveTrial(1);
    net().sendAndTake(C_1122_NULL, {}, [](const ServerAnswer& answer) {
        if (answer.result != 0) net().__setIsReceiveTrial(0);  // he has claimed it already
        net().passOn(answer);
    });
}

}  // namespace Trial
