// Message bodies by message id, as the compiled definitions in "proto/message.pb" say.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/value.h"

class MessageCodec;

namespace MsgParser {

// Why the file can't be used; empty when it can.
std::string faultOf(const std::string& file);

inline std::string definitionsFile = "proto/message.pb";         // a start option may name a newer one
void init();                                       // reads the definitions anew, after a hot update; the first use does it too
std::string_view fault();                          // why those could not be read; empty when they could
std::optional<std::string> encode(int id, const Value& record);   // a request's body; nothing for an id without one
Value decode(int id, std::string_view bytes);      // a server message's body; nothing when the bytes are none
const MessageCodec& codec();

}  // namespace MsgParser
