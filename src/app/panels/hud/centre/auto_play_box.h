// Tells that the figure fights or travels by itself. While it travels, a button flies it there, for some tasks after a countdown.
#pragma once
#include "engine/rich_text.h"

class AutoPlayBox {
public:
    explicit AutoPlayBox(Node layer);

private:
    void handle(const Value& params);
    void showAutoFight();
    void showAutoMove(const Value& transferId, const Value& command);
    void showForm(int effect, std::string_view words, std::string_view glyph);
    void hide();
    void settleFlyButton();                        // no countdown, no hop
    void hideFlyButton();
    void showFlyText(const std::string& text);
    void showFlyTimeDown(int seconds);
    void flySchedule();
    void unscheduleFly();

    Node box_, sprite_, settings_, fly_, bubble_;
    float restHeight_;                             // of the fly button
    int fly_left_time_ = 0;
    int timer_ = 0;                                // of the box; 0 while nothing counts down
};
