// The speech bubble under a monster's frame, with a hint from GameBossQipao at what would make the fight shorter.
#pragma once
#include "engine/rich_text.h"

class OfferBubble {
public:
    void init(Node bubble);                        // listens for as long as the bubble lives
    void newTarget() { marked_ = false; }
    void showCzthBubble(double shareOfLife, int targetLevel);      // at each injury
    void showCardBubble();                         // when the target can be devoured by hand

private:
    Value getShowCzthBubble(int targetLevel);
    void showBubble(const Value& row);
    void tapped();

    Node bubble_;
    RichText text_;
    Value row_;
    bool marked_ = false;                          // this target has had a bubble, or there is none for it
    bool suitShowing_ = false;
};
