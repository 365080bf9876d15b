// One large line that warns: steady, blinking, or counting down.
#include <cmath>

#include "app/panels/hud/notices/places.h"
#include "app/ui/window.h"
#include "engine/actions.h"

namespace {

constexpr Color kWhite{252, 252, 252}, kOrange{225, 152, 0}, kEdge{70, 16, 10};
constexpr double kDefaultSeconds = 5, kFadeSeconds = 1, kBlinkSeconds = 0.2;

double secondsOf(const Value& time) { return time ? time.num() : kDefaultSeconds; }

// Holds one notice at a time. Each new one goes through show, which first stops the timer and the
// actions of the one before, so an old fade or countdown can't cut the new text short.
class Layer_bottom_notice : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_text_tips.csb");
        label_ = widget.get<RichText>("txt_warning").setOutline(kEdge, 2);
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_TEXT_TIPS, [this](const Value& event) {
            Value notice = event["params"];
            if (!isFor(notice, NoticePlace::Warning)) return;
            show(notice["text"].str());
            // The fade is part of the notice's time: 5 seconds are 4 steady and 1 fading. A time
            // of less than 1 starts the fade at once.
            if (notice["shine"] == 1) blink(secondsOf(notice["time"]));
            else fadeAfter(secondsOf(notice["time"]) - kFadeSeconds);
        });
        on(EVENT_TEXT_TIPS_DOWN, [this](const Value& event) { countDown(event["params"]["errorInfo"], event["params"]["pars"]); });
    }

private:
    void show(const std::string& text) {
        stop();
        // Opacity and colour are set back each time, because a fade ends at 0 and a blink may end
        // on orange.
        label_.set(text).setVisible(true).setOpacity(255).setColor(kWhite);
    }

    void stop() {
        label_.setVisible(false).stopAllActions();
        label_.stopTimer(std::exchange(timer_, 0));
    }

    void fadeAfter(double seconds) {
        label_.run(act::sequence({act::delay(std::max(0.0, seconds)), act::fadeOut(kFadeSeconds), act::call([this] { stop(); })}));
    }

    void blink(double seconds) {
        // 5 seconds make 25 ticks. The first leaves 24, which is even, so the line starts orange
        // and turns white on the next; at 0 it stops. The quotient is rounded since 0.2 has no
        // exact binary form.
        timer_ = label_.every(kBlinkSeconds, [this, ticks = std::lround(seconds / kBlinkSeconds)](double) mutable {
            label_.setColor(--ticks % 2 == 0 ? kOrange : kWhite);
            if (ticks <= 0) stop();
        });
    }

    // The first value is the seconds left.
    void countDown(const Value& row, const Value& givenValues) {
        // Without a row, or with a first value that is no number, the notice on show stays
        // untouched.
        if (!row || !givenValues[1].isNumber()) return;
        Value values = givenValues.copy();
        std::string pattern = row["value"].str();
        show(MyUtil::format(pattern, values));
        timer_ = label_.every(1, [=, this, left = values[1].num()](double elapsed) mutable {
            // Subtracts the time that really passed, so late ticks do not slow the countdown; only
            // the shown value is rounded.
            left -= elapsed;
            values.set(1, std::round(left));
            if (values[1].num() <= 0) return stop();
            label_.set(MyUtil::format(pattern, values));
        });
        // A second end beside the countdown's own: the line fades after the row's time even if
        // seconds are left. Whichever comes first calls stop, which ends the other.
        fadeAfter(secondsOf(row["time"]));
    }

    RichText label_;
    int timer_ = 0;
};

}  // namespace

PANEL_AS("bottom_notice", Layer_bottom_notice, .layerLv = 0, .zorder = 14, .align = PanelAlign{.offset = {0, -50}},
         .sampleCommand = "gmnotices");
