// The message log keeps its room at the lower left, and stays empty: what is logged rises as a notice (MyUtil::addMessageLog).
#include "app/ui/window.h"

namespace {

class Layer_message : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kRows = 4;
        constexpr float kPitch = 22;
        widget = Node::create();
        for (int row = 0; row < kRows; ++row) widget.add(Text::create()).setAnchor({0, 0}).setY(kPitch * static_cast<float>(row));
        return widget;
    }
};

}  // namespace

PANEL_AS("tips_message", Layer_message, .layerLv = 0, .align = PanelAlign{{0, 0}, {0, 0}, {10, 200}});
