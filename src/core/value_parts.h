// What lists, records, long texts and functions are made of. Only for value.cpp and the readers that build
// many values at once (JSON, messages); everybody else uses Value.
#pragma once
#include <vector>

#include "core/value.h"

struct SharedPart { uint32_t refs = 1; };
struct TextPart : SharedPart { uint32_t size; char* text() { return reinterpret_cast<char*>(this + 1); } };   // the text follows
struct ListPart : SharedPart { std::vector<Value> items; };
struct FunctionPart : SharedPart { Value::Function call; };

struct RecordEntry {
    static inline const char kGone[] = "";         // its address marks a removed field
    uint64_t hash;
    const char* name;                              // null for a number
    Value value;
    bool gone() const { return name == kGone; }
    Key key() const;
    bool is(const Key& key) const { return hash == key.hash() && !gone() && (name == nullptr) == key.isNumber(); }
};

struct RecordPart : SharedPart {
    const RecordType* type = nullptr;
    bool extended = false;                         // by fields that the type does not have
    uint32_t live = 0;
    std::vector<RecordEntry> entries;              // in order of insertion, removed ones among them
    std::vector<uint32_t> index;                   // slot + 1 by hash; made when a larger record is first searched

    RecordEntry* find(const Key& key);
    RecordEntry* find(const Key& key, size_t& slot);           // first where a record of the same make had it
    void set(const Key& key, Value value);
    void append(const Key& key, Value value);      // the caller knows that the key is new

private:
    static size_t spread(uint64_t hash) { return static_cast<size_t>((hash * 0x9e3779b97f4a7c15u) >> 32); }
    void compact();
    void addToIndex(size_t slot);
    void rebuildIndex();
};

struct ValueAccess {
    static RecordPart& record(const Value& value) { return *reinterpret_cast<RecordPart*>(value.refs()); }
    static ListPart& list(const Value& value) { return *reinterpret_cast<ListPart*>(value.refs()); }
};
