// A line of text that drifts away.
#include "app/manager/layers/LayerManager.h"
#include "engine/actions.h"

// Holds the text still for half a second, then lets it rise by 100 while it fades for another
// half, and closes itself as the last step of the same sequence.
class Panel_texttips : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("Panel_texttips.csb"); }

    void onOpen(const Value& args) override {
        widget.get<Text>("text").set(args["text"]);
        widget.run(act::sequence(
            {act::delay(0.5), act::together({act::sineIn(act::moveBy(0.5, {0, 100})), act::fadeOut(0.5)}), act::call([this] { close(); })}));
    }
};

static Value sample() { return {{"text", "背包已满，请先整理"}}; }
PANEL(Panel_texttips, .layerLv = 4, .openNoSound = 1, .sample = sample);
