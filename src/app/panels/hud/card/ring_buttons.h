// The row under the player's card: the three divine rings, and the buttons of two fighting states that fold out beside them.
#pragma once
#include <array>
#include <functional>

#include "app/panels/hud/shared/cooldown.h"

class RingButtons {
public:
    void init(Node box, std::function<void()> resized);            // listens for as long as the box lives
    void setVisible(bool visible);
    bool visible() const { return box_.visible(); }
    float extraWidth() const;                      // of the fold button and what it has unfolded

private:
    enum Kind { Paralysis, Revive, Protection, LifeSteal, Invincible, Kinds };
    struct Ring {
        Node button;
        Text text;                                 // the pieces, or the seconds
        Com_progressBar pieces;
        Cooldown shade, rim;
        bool counts = true;                        // not while pieces are missing
    };

    void addButton(Kind kind, std::string_view name, const std::string& panel, const Value& args);
    void listen();
    void handleRingChange();
    void handleRingBuffState() const;
    void refreshChangeBtnVisible() const;
    void changeRingBtnsState(bool unfolded) const;
    void refreshLayWuDiState() const;
    int shownStates() const { return rings_[LifeSteal].button.visible() + rings_[Invincible].button.visible(); }

    Node box_, states_;
    Button fold_;
    std::array<Ring, Kinds> rings_;
    std::function<void()> resized_;
};
