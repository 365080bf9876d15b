// The bubbles over the spoken lines of the chat: a tap plays one, another tap ends it.
#pragma once
#include "app/ui/widgets/UIRichText.h"

class VoiceBubbles {
public:
    void show(UIRichText row, const Value& line);  // also takes the bubble of a row whose line is not spoken

private:
    void tap(Node bubble, const Value& line);
    void rest();

    Node playing_;
    int timer_ = 0;
};
