// Message bodies to values and back, led by the compiled message definitions ("proto/message.pb").
//
// A decoded record knows its type. An absent number reads as 0, an absent repeated field as an empty list, any other as nothing.
// Whole numbers beyond 2^53 are decimal texts; encoding takes numbers and decimal texts alike.
#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "core/value.h"

class MessageType;

class MessageCodec {
public:
    // Takes a compiled descriptor set. Its types replace those of the same name.
    bool addTypes(std::string_view descriptors, std::string* error = nullptr);

    // Nothing when the type is unknown or the bytes are no body of it; "error" then tells why.
    Value decode(std::string_view type, std::string_view body, std::string* error = nullptr) const;
    // Reports each field that the type lacks or can't hold, and leaves it out.
    std::string encode(std::string_view type, const Value& record) const;

private:
    const MessageType* find(std::string_view type) const;

    std::unordered_map<std::string, const MessageType*> types_;
};
