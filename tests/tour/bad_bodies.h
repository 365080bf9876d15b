// Message bodies that a broken or hostile server might send, made from the messages' definitions by the seeded chance.
#pragma once
#include <string>

#include "native/frames.h"

enum class Bad {
    empty,                                         // no field at all
    ordinary,                                      // every field, with small numbers and short texts
    extreme,                                       // numbers at the ends of their range
    texts,                                         // markup, blanks, separators and broken UTF-8
};
inline constexpr Bad kAllBad[] = {Bad::empty, Bad::ordinary, Bad::extreme, Bad::texts};
const char* nameOf(Bad bad);

// Under Bad::texts every field that holds a name has this one.
inline constexpr char kHostileName[] = "<a href='event:open,Panel_gm'>%s";

// The frame with a bad body. Where it has one already, about half of that stays, so that its ids still lead into the code.
MsgFrame spoiled(MsgFrame frame, Bad bad);

// The frame as it is, but that each player and guild of the practice game bears that name, in whichever field or text it stands.
MsgFrame renamed(MsgFrame frame);
