// Holds the effects that EffectManager::showEffect plays over the screen, until they have ended.
#include <algorithm>

#include "app/ui/window.h"
#include "engine/view.h"

namespace {

float numberOr(const Value& value, float otherwise) { return value ? static_cast<float>(value.num()) : otherwise; }

class Panel_effect : public Panel {
public:
    Node init(const Value&) override {
        widget = Node::create();
        // When another panel closes, this one goes too if layers 2 and 3 show nothing. A single
        // playing record with noNeedPanel is enough to keep it open.
        on(EVENT_PANEL_CLOSED, [this] {
            bool standsAlone = std::ranges::any_of(playing_, [](const Value& record) { return bool(record["noNeedPanel"]); });
            if (!standsAlone && !LayerManager::hasOpenedAndVisiblePanels(2) && !LayerManager::hasOpenedAndVisiblePanels(3)) close();
        });
        return widget;
    }

    void onUpdate(const Value& record) override {
        constexpr double kLongestSeconds = 5;
        // The old timer is stopped first, so the five seconds count from the latest update and not
        // from the first effect. An update without an id plays nothing but still extends the time.
        widget.stopTimer(timeOut_);
        timeOut_ = widget.after(kLongestSeconds, [this] { close(); });
        if (record["id"]) play(record.copy());
    }

private:
    void play(const Value& record) {
        constexpr Size kRoom{160, 160};            // of the glow that stands in for missing art
        // Each coordinate falls back on its own: a record with x 100 and no y lands at 100 across
        // and at the centre's height. The place is then converted into the widget's coordinates.
        Vec2 place{numberOr(record["x"], View::centre().x), numberOr(record["y"], View::centre().y)};
        Vec2 anchor{numberOr(record["anchor"]["x"], 0.5f), numberOr(record["anchor"]["y"], 0.5f)};
        Node sprite = widget.add(Node::create(record["name"].str()));
        sprite.setSize(kRoom).setAnchor(anchor).setPosition(widget.toLocal(place));
        // Entered before the effect starts, so that ended finds the record to take out.
        playing_.push_back(record);
        // The record must leave playing_ before the test for empty, or the last effect would not
        // close the panel. While others still play, only this sprite is removed.
        auto ended = [this, sprite, record] {
            sprite.remove();
            std::erase(playing_, record);
            if (playing_.empty()) close();
        };
        MyUtil::showBinEffect(record["id"], sprite, {.scaleX = numberOr(record["scaleX"], 1), .loop = record["loop"].i()}, whileOpen(ended));
    }

    std::vector<Value> playing_;
    int timeOut_ = 0;
};

Value sample() { return {{"name", "taskFinish"}, {"id", 470022}, {"loop", 3}, {"noNeedPanel", true}}; }

}  // namespace

PANEL(Panel_effect, .layerLv = 4, .openNoSound = 1, .closeNoDelay = true, .sample = sample);
