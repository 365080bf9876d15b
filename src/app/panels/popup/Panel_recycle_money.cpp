// Counts the money that a recycling brought: {text}.
#include <utility>

#include "app/manager/layers/LayerManager.h"
#include "app/myutil/numbers.h"

// Runs a number from 0 to the gain within a second and closes one second after it has stopped.
class Panel_recycle_money : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_bag_recovermoney.csb"); }

    void onUpdate(const Value& args) override {
        double gain = args["text"].num();
        // The new timer is stored and the previous one stopped in one go, so only the latest
        // update decides when the window closes.
        auto leave = [this] { widget.stopTimer(std::exchange(leaving_, widget.after(1, [this] { close(); }))); };
        MyUtil::runNumber(widget.get<Text>("gold_text"), 0, gain, {.seconds = 1, .steps = 10, .ended = leave});
        if (gain == 0) leave();
    }

private:
    int leaving_ = 0;
};

static Value sample() { return {{"text", 128600}}; }
PANEL(Panel_recycle_money, .layerLv = 4, .openNoSound = 1, .sample = sample);
