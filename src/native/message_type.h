// The shape of one message, as the codec walks it.
#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "core/value.h"

class MessageType;

enum class FieldKind : uint8_t {                   // numbered as in descriptor files
    Double = 1,
    Float,
    Int64,
    UInt64,
    Int32,
    Fixed64,
    Fixed32,
    Bool,
    Text,
    Group,
    Message,
    Bytes,
    UInt32,
    Enum,
    SFixed32,
    SFixed64,
    SInt32,
    SInt64
};

enum class WireType : uint8_t { Varint = 0, Eight = 1, Sized = 2, GroupStart = 3, GroupEnd = 4, Four = 5 };

struct MessageField {
    uint32_t number = 0;
    FieldKind kind = FieldKind::Int32;
    bool repeated = false, packed = false;
    Key key = 0;
    const MessageType* message = nullptr;
    Value otherwise;                               // what it reads as where a body lacks it

    WireType wireType() const;
};

class MessageType : public RecordType {
public:
    explicit MessageType(std::string name) : name_(std::move(name)) {}
    void setFields(std::vector<MessageField> fields);

    std::string_view name() const override { return name_; }
    bool hasField(Key key) const override { return field(key) != nullptr; }
    Value leftOut(Key key) const override;
    const MessageField* field(Key key) const;

    // By number. Fields mostly arrive in order, so the search starts at "next" and leaves it behind the field found.
    const MessageField* field(uint32_t number, size_t& next) const;
    const std::vector<const MessageField*>& lists() const { return lists_; }

    mutable size_t usualSize = 0;                  // fields in the record decoded last

private:
    std::string name_;
    std::vector<MessageField> fields_;             // by number
    std::vector<const MessageField*> lists_;       // the repeated ones
    std::unordered_map<uint64_t, const MessageField*> byName_;
};

using MessageTypes = std::unordered_map<std::string, const MessageType*>;

// The types of a descriptor set that holds all it refers to; null and what is wrong when it can't be read. Types
// live as long as the program, since records point to them; the same bytes give the same types again.
const MessageTypes* readMessageTypes(std::string_view descriptors, std::string& error);
