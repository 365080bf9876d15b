/*
 * Shows a line of text at the top of the screen except while the panel kTargetFrame is open. The
 * constructor hides the strip and follows that panel's opening and closing; show() checks its
 * state directly, since it may have opened earlier.
 */
#include "app/ui/maps/top_strip.h"

#include "app/const/GlobalDef.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/UIRichText.h"

namespace {

constexpr char kTargetFrame[] = "Panel_ghosthead";

UIRichText textOf(const Node& strip) { return strip.get<UIRichText>("txt_top"); }

}  // namespace

// On a phone the player's card reaches too far for the very middle.
PanelAlign TopStrip::place() { return {.anchor = {0.5f, 1}, .screen = {0.5f, 1}, .offset = {WINDOWS_APP ? 0.f : 94.f, -4}}; }

TopStrip::TopStrip(Node strip) : Node(strip) {
    strip.setVisible(false);
    auto follow = [strip](bool isCovered) {
        return [=](const Value& event) {
            // Other panels are ignored, and a strip without text stays hidden when the frame
            // closes.
            if (event["pName"] == kTargetFrame) strip.setVisible(!isCovered && !textOf(strip).getString().empty());
        };
    };
    EventProxy(strip).addEventListener(EVENT_PANEL_OPENED, follow(true)).addEventListener(EVENT_PANEL_CLOSED, follow(false));
}

void TopStrip::show(const std::string& markup) const {
    textOf(*this).setString(markup);
    setVisible(!LayerManager::isPanelOpened(kTargetFrame));
}
