// Counts down over the window or map of its owner, with which it closes.
//
// {panel = the owner, time = seconds, open_type, call_back}: type 1 counts to a start, shows it and then calls; any other
// type counts what is left.
#include <algorithm>
#include <cmath>

#include "app/manager/layers/LayerManager.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "engine/actions.h"

class Panel_time_altas : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_time_altas.csb");
        widget.get("img_start").setVisible(false);
        return widget;
    }

    void onOpen(const Value& args) override {
        args_ = args;
        on({EVENT_PANEL_CLOSED, EVENT_CLOSE_TIME_DOWN}, [this](const Value& closed) { handlePanelClosed(closed); });
        end_ = game::getTime() + args["time"].num() * 1000;
        MyUtil::loadTextureToVirutalSize(widget.get("img_type"), startsSomething() ? "countdown.png" : "countdown2.png");
        timer_ = widget.every(0.2, [this](double) { setTime(); });
        setTime();
    }

private:
    bool startsSomething() const { return args_["open_type"] == 1; }

    void handlePanelClosed(const Value& event) {
        if (event["pName"] == args_["panel"]) close();
    }

    // That of a map would lie on the text of a window.
    bool isCovered() const {
        constexpr int kWindows = 2, kOverWindows = 3;
        const bool windowIsOpen = LayerManager::hasOpenedAndVisiblePanels(kWindows) || LayerManager::hasOpenedAndVisiblePanels(kOverWindows);
        return windowIsOpen && LayerManager::getPanelLv(args_["panel"].str()) < kWindows;
    }

    void setTime() {
        widget.setVisible(!isCovered());
        double left = std::max(end_ - game::getTime(), 0.0);
        widget.get<Text>("txt_time").set(Value(std::ceil(left / 1000)));
        if (left > 0) return;
        if (!startsSomething()) return close();
        widget.stopTimer(timer_);
        runStartAction();
    }

    void runStartAction() {
        for (const char* counted : {"img_type", "txt_time"}) widget.get(counted).setVisible(false);
        Node start = widget.get("img_start");
        start.setVisible(true).setScale(2.5f).setOpacity(0);
        auto begin = [this] {
            close();
            args_["call_back"]();
        };
        start.run(act::sequence({act::together({act::fadeIn(0.2), act::backOut(act::scaleTo(0.35, 1))}), act::delay(0.5),
                                 act::fadeOut(0.25), act::call(begin)}));
    }

    Value args_;
    double end_ = 0;                               // ms
    int timer_ = 0;
};

static Value sample() { return {{"panel", "Panel_solomap"}, {"time", 10}, {"open_type", 1}}; }
PANEL(Panel_time_altas, .layerLv = 4, .openNoSound = 1, .sample = sample);
