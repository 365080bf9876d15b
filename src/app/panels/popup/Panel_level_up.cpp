// Counts the levels that the player has just risen by, each with a beat, and goes when no more come.
#include <algorithm>
#include <deque>
#include <utility>

#include "app/manager/layers/LayerManager.h"
#include "app/ui/widgets/window_area.h"
#include "engine/actions.h"
#include "engine/view.h"

// Plays a queue of level numbers through a text that beats without pause. Each onUpdate pushes one
// number, and showNext takes one out at the peak of each beat started by changeLevelText. Once the
// queue is empty a delayed fade is armed; a number that arrives before the window has gone cancels
// it, so a run of levels shares one window.
class Panel_level_up : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_level_up.csb");
        effect_node_ = widget.get("effect_node");
        txt_level_ = effect_node_.get<Text>("txt_level");
        txt_level_.set("1");
        on(EVENT_PANEL_OPENED, [this] { findPlace(); });
        return widget;
    }

    void onOpen(const Value&) override {
        txt_level_.after(0.02, [this] { changeLevelText(); });
    }
    void onUpdate(const Value&) override {         // each opening is another level
        addLevel();
        findPlace();
    }

private:
    // Where its row says; smaller over the left corner of windows.
    void findPlace() const {
        const std::optional<Rect> windows = windowArea();
        widget.setScale(windows ? 0.5f : 1).setPosition(placeOverHud(*this));
        if (!windows) return;
        // Measured only after the scale and position are set, since the world box depends on both.
        const Rect banner = effect_node_.worldBox();
        const float highest = View::origin().y + View::visible().h - banner.h;
        // The upper bound keeps the banner on the screen: with an origin of 0, a visible height of
        // 720, a banner 80 high and windows that end at 700, it goes to 640.
        const Vec2 corner{windows->x, std::min(windows->y + windows->h, highest)};
        widget.setPosition(widget.position() + corner - Vec2{banner.x, banner.y});
    }

    void addLevel() {
        // A fade may already be under way; stopping it also drops its closing call, and the next
        // line restores the opacity and scale that it had changed.
        effect_node_.stopAllActions();
        effect_node_.setOpacity(255).setScale(1);
        level_list_.push_back(++level_);
        // Clearing the handle lets showNext arm a new fade after the last number.
        widget.stopAction(std::exchange(fading_, 0));
    }

    void changeLevelText() {
        // Later levels swell more: with 5 in front the scale is 1.12 and the step 0.0804 seconds.
        // The scale stops growing at level 8, the step at level 41. An empty queue gives scale 1,
        // so the text rests while the loop goes on looking for numbers.
        auto faster = static_cast<float>(level_list_.empty() ? 0 : level_list_.front() - 1);
        float scale = std::min(1 + faster * 0.03f, 1.2f);
        double step = std::min(0.08 + faster * 0.0001, 0.084);
        txt_level_.run(act::sequence({act::sineOut(act::scaleTo(step, scale)), act::call([this] { showNext(); }),
                                      act::sineIn(act::scaleTo(step, 1)), act::call([this] { changeLevelText(); })}));
    }

    void showNext() {
        if (level_list_.empty()) return;
        txt_level_.set(Value(level_list_.front()));
        level_list_.pop_front();
        if (level_list_.empty() && !fading_) fading_ = widget.run(act::sequence({act::delay(1.2), act::call([this] { fadeClose(); })}));
    }

    void fadeClose() {
        effect_node_.stopAllActions();
        effect_node_.run(act::sequence({act::together({act::fadeOut(0.15), act::scaleTo(0.15, 0.5f)}), act::call([this] { close(); })}));
    }

    Node effect_node_;
    Text txt_level_;
    int level_ = 0;
    std::deque<int> level_list_;                   // those that still have to show
    int fading_ = 0;                               // the action that will end it
};
PANEL(Panel_level_up, .layerLv = 4, .align = PanelAlign{.offset = {0, 60}}, .openNoSound = 1);
