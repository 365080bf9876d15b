// Lines that count down to what is about to happen, one under the other. net().showTimeDown() starts one:
//     time, text     seconds, and the line with "%d" for them; a line with the same text is renewed
//     end_time       by the local clock, ms: the line then follows the clock
//     panel          it goes with this panel, and with its EVENT_CLOSE_TIME_DOWN
//     callFun        when it has run out
//     offset, scale  of its text
// The target frame, these lines and the broadcasts share one column: each tells the next where it ends, by its "keepBelow".
#include <algorithm>
#include <cmath>

#include "app/server_days.h"
#include "app/ui/window.h"
#include "core/format.h"

class Layer_timedown : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_time_down.csb");
        model_ = widget.get("text");
        on(EVENT_TIME_DOWN, [this](const Value& event) { start(event["params"]); });
        on({EVENT_PANEL_CLOSED, EVENT_CLOSE_TIME_DOWN}, [this](const Value& closed) { removeLinesOf(closed["pName"]); });
        on(EVENT_WINDOW_RESIZED, [this] { stack(); });
        var.set("keepBelow", [this](const Value& screenY) {
            ceiling_ = screenY;
            stack();
        });
        return widget;
    }

private:
    struct Line {
        Value params;
        double time;
        Text text;
    };

    void start(const Value& params) {
        if (!params["time"]) return;
        auto same = std::ranges::find(lines_, params["text"], [](const Line& line) { return line.params["text"]; });
        if (same != lines_.end()) same->time = params["time"].num();
        else lines_.push_back({params, params["time"].num(), createText(params)});
        if (lines_.size() == 1) {
            widget.stopTimer(timer_);
            timer_ = widget.every(1, [this](double) {
                countAbsence();
                tick();
            });
        }
        tick();
    }

    Text createText(const Value& params) const {
        Node text = widget.add(model_.clone(), 0, "__cloneText__").setVisible(true);
        if (params["scale"]) text.setScale(static_cast<float>(params["scale"].num()));
        return text.as<Text>();
    }

    // The timer rests while the client is away.
    void countAbsence() {
        const double missed = std::floor((game::getTime() - tickedAt_) / 1000) - 1;
        if (missed <= 0) return;
        for (Line& line : lines_) line.time = std::max(0.0, line.time - missed);
    }

    // The callbacks come last: they may start lines or close panels.
    void tick() {
        tickedAt_ = game::getTime();
        List due;
        for (Line& line : lines_) {
            Value pattern = line.params["text"], end = line.params["end_time"];
            double seconds = end ? std::floor((end.num() - game::getTime()) / 1000) : line.time;
            line.text.set(formatText(pattern ? pattern.str() : "距离活动结束剩余时间：%d秒", {seconds}));
            line.time = seconds - 1;
            if (line.time >= 0) continue;
            line.text.remove();
            due.push(line.params);
        }
        stack();
        for (const Value& params : due.items()) params["callFun"]();
    }

    void removeLinesOf(const Value& panel) {
        for (const Line& line : lines_)
            if (panel && line.params["panel"] == panel) line.text.remove();
        stack();
    }

    void stack() {
        constexpr float kGap = 15;
        std::erase_if(lines_, [](const Line& line) { return !line.text.parent(); });
        float half = model_.height() / 2;
        Vec2 place = model_.position();
        if (ceiling_) place.y = std::min(place.y, widget.toLocal({0, static_cast<float>(ceiling_.num())}).y - half);
        Value bottom = ceiling_;
        for (const Line& line : lines_) {
            Value offset = line.params["offset"];
            line.text.setPosition(place + Vec2{static_cast<float>(offset["x"].num()), static_cast<float>(offset["y"].num())});
            bottom = widget.toWorld({0, place.y - half}).y;
            place.y -= model_.height() + kGap;
        }
        LayerManager::callPanel("top_notice", "keepBelow", bottom);
        if (lines_.empty()) widget.stopTimer(timer_);
    }

    Node model_;
    std::vector<Line> lines_;
    Value ceiling_;                                // on the screen; none without a target
    int timer_ = 0;
    double tickedAt_ = 0;                          // ms
};

static Value sample() {
    net().showTimeDown({{"time", 3}});
    return {};
}
PAGE(Layer_timedown, .sample = sample);
