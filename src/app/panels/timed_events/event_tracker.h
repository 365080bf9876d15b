// What the trackers of the timed events share.
#pragma once
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

class EventTracker : public MapTracker {
protected:
    void bindRules(const Value& text) const;       // the help button, for a text that is no entry of "txt_sys_desc"
    static void tellPoints(int gain, const Value& places = {});
};

// On the map, on each tile of "16,32;17,33". Without loops it stays as long as the map.
void addEffectOnTiles(const Value& tiles, int effect, bool onGround, int loops = 0);

// The rows of an <EventRanking/>: entries in their order, with a full player name in "strValue".
void showRanking(Node list, const Value& entries, Key points);
