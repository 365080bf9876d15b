// A tracker's line of figures at the top of the screen. It gives way to the frame of the selected target, which stands there too.
//
//     <TopStrip w="600"/>                         strip_ = TopStrip(widget.get("img_top"));
//                                                 pin(strip_, TopStrip::place());
#pragma once
#include "app/ui/panel.h"

class TopStrip : public Node {
public:
    static PanelAlign place();

    TopStrip() = default;
    explicit TopStrip(Node strip);

    void show(const std::string& markup) const;    // it is hidden until it has a text
};
