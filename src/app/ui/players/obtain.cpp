/*
 * Loads the layouts for an arrival; a subclass draws the newcomer through show() on each update.
 */
#include "app/ui/players/obtain.h"

#include "app/manager/layers/LayerManager.h"
#include "app/myutil/effects.h"

Node ObtainBar::init(const Value&) {
    widget = LayerManager::LoadWidget(layout_);
    bar_ = widget.get<ProgressBar>("bar").setPercent(0);
    return widget;
}

Node ObtainPopup::init(const Value&) {
    widget = LayerManager::LoadWidget(layout_);
    widget.get("btn_ok").onClick([this] { close(); });
    return widget;
}

void ObtainPopup::onUpdate(const Value& args) {
    constexpr int kRays = 470080;
    MyUtil::showBinEffect(kRays, widget.get("efffect_line"));
    const Node stage = widget.get("effect_pet");
    // An update can reach a pop-up that is already open, so the former arrival is cleared before
    // show() draws.
    stage.removeChildren();
    show(stage, args);
}
