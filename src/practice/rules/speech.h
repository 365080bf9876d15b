// How servers may speak otherwise than the practice game does by itself, which it does for tests alone.
#pragma once
#include "native/codec.h"
#include "native/frames.h"

namespace Practice {

// Each ClientTest begins with false. One saves bytes: it leaves out zeros and empty texts, and tells the answer to a request
// like news, without the request's number. The other tells how the bag and the values have changed only after the answer.
inline bool isTerse = false, tellsThingsLate = false;
void makeTerse(MsgFrame& frame, const MessageCodec& codec);

}  // namespace Practice
