// Tells the player that a refined card can be extracted, also while the cards' window is closed: one timer to the earliest finish.
#include <algorithm>
#include <cmath>
#include <ranges>

#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/state.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"

namespace GuideManager {

// The state is stored in any case, but the hint stays off while the cards' window is open, where
// the player sees the card himself.
static void showCardTiQuState(bool ready) {
    net().setCardTiQuState(ready);
    checkStrongCardGet(ready && !LayerManager::getPanelByName("Panel_shenka_lianhua"));
}

// Finish times are in milliseconds, the result in seconds as the scheduler takes them. The minimum
// of an empty map is undefined, so callers test cardData first.
static double secondsToFirstCard() { return (std::ranges::min(var.cardData | std::views::values) - game::getTime()) / 1000; }
static bool hasFinishedCard() { return !var.cardData.empty() && secondsToFirstCard() <= 0; }

static void stopCardTimer() {
    var.card_timer = {};
    showCardTiQuState(false);
}

static void startCardTimer() {
    // Withdraws the old state first: a new list with no finished card must not leave the earlier
    // hint standing.
    stopCardTimer();
    if (hasFinishedCard()) showCardTiQuState(true);
    else if (!var.cardData.empty()) var.card_timer = Scheduler::once(secondsToFirstCard(), [] { showCardTiQuState(true); });
}

void checkIsHaveOverCard() {
    if (hasFinishedCard()) showCardTiQuState(true);
}

void refreshCardLeftNums(int left) {
    // Nothing was left and nothing is left, so there is no timer or hint to withdraw.
    if (var.cardLiftNum == 0 && left == 0) return;
    var.cardLiftNum = left;
    if (left > 0) startCardTimer();
    else stopCardTimer();
}

void refreshCardData(const Value& event) {
    Value slots = event["msg"]["list"];
    // A failed answer, or one without a list, leaves the known finish times as they are.
    if (event["result"].i() != 0 || !slots) return;
    var.cardData.clear();
    for (size_t slot = 1; slot <= slots.size(); ++slot) {
        // The remaining milliseconds are rounded up to whole seconds, so the hint does not come
        // early: 1500 becomes 2 seconds.
        double seconds = std::ceil(slots[slot]["strValue2"].num() / 1000);
        if (slots[slot]["strValue"] != "null") var.cardData[static_cast<int>(slot)] = game::getTime() + seconds * 1000;
    }
    // Comes last, because it starts the timer from the times just filled in.
    refreshCardLeftNums(event["msg"]["count"].i());
}

void removeAndRestart(int slot, const Value& list) {
    // Erased here as well, since refreshCardData returns before it clears anything when the answer
    // has no list.
    var.cardData.erase(slot);
    refreshCardData({{"msg", list}, {"result", 0}});
}

}  // namespace GuideManager
