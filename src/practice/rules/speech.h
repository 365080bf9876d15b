// How a server may speak that saves bytes: it leaves out each number that is 0 and each empty text, and tells the answer to a request
// like news, without the request's number. The practice game does so for tests alone.
#pragma once
#include <cstdlib>

#include "native/codec.h"
#include "native/frames.h"

namespace Practice {

inline bool isTerse = false;                       // each ClientTest begins with false
inline bool tellsThingsLate = std::getenv("LATE_NEWS");        // the bag and the values change after the answer
void makeTerse(MsgFrame& frame, const MessageCodec& codec);

}  // namespace Practice
