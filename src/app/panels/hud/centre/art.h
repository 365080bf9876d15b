// Effects and numbers that several parts of the centre show.
#pragma once
#include <string>

#include "app/myutil/effects.h"

constexpr int kWaitingGlow = 470298;               // on a button behind which something waits

// An effect for which the layout has a stand-in of its own: nothing glows in its place while its art is missing.
Image showArt(int effect, Node place, const MyUtil::EffectOptions& options = {});

// A gain that rises over a node and fades. It takes the place of the one before.
class RisingNumber {
public:
    void show(Node layer, Node over, std::string_view font, const std::string& text);
    void remove() const { label_.remove(); }

private:
    Node label_;
};

// Of one value in EVENT_ATTRIBUTE_CHANGE.
inline double gainOf(const Value& change) { return change["newValue"].num() - change["oldValue"].num(); }
