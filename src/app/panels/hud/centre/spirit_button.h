// The button of the primal spirit, with a ring for its energy.
#pragma once
#include "app/panels/hud/centre/art.h"
#include "app/ui/widgets/Com_progressBar.h"

class SpiritButton {
public:
    explicit SpiritButton(Node layer);
    Node node() const { return button_; }
    void handleYuanShenExpBar(double gain = 0);
    void hide();                                   // with all that shines on it

    static bool isAwake();                         // it has a level
    static bool hasChallengeLeft();

private:
    Node layer_, button_;
    Com_progressBar ring_;
    Node yuanshen_effect_;
    RisingNumber ys_change_;
};
