/*
 * Runs pages that only advertise an event: the optional reward list and button are wired when the
 * options name them, and a subclass's go() usually ends in one of the two ways to a map. The
 * window closes once the map has been asked for; if there is no calendar row it stays open.
 */
#include "app/ui/events/poster_page.h"

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/activity.h"
#include "app/net/NetClient.h"
#include "app/ui/draws/prizes.h"

// The base is initialised first, so it reads the layout and "asks" before the options are moved
// away.
PosterPage::PosterPage(PosterOptions options)
    : ActivityPage({.layout = options.layout, .asks = options.asks}), options_(std::move(options)) {}

void PosterPage::build() {
    if (!options_.button.empty()) widget.get(options_.button).onClick([this] { go(); });
}

void PosterPage::draw() {
    if (!options_.rewards.empty()) showPrizes(widget.get(options_.rewards), rewards());
}

void PosterPage::enterMapOf(const Value& activity) {
    Value calendar = GameConfigManager::getGameActivityById(activity);
    if (!calendar) return;
    net().enterMap(calendar["mapID"][1]);
    close();
}

void PosterPage::enterWildBeasts() {
    // The first open one wins; the error is reached only when neither is open.
    for (const char* activity : {"hd015", "hd015_1"})
        if (ActiveManager::activeIsOpen(activity)) return enterMapOf(activity);
    net().showError("e_16001");
}
