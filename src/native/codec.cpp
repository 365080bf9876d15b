/*
 * Turns message bodies into records and back by the definitions that addTypes took in, which has
 * to come first. Decoding walks the bytes with Wire, and readRecord calls itself for the messages
 * inside, while one Reading carries depth and amount through the whole body. A BadBody thrown on
 * the way ends in decode, which then returns nothing and the reason. Encoding reports what does
 * not fit and goes on, with Writer adding to one string.
 */
#include "native/codec.h"

#include <charconv>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "core/names.h"
#include "core/report.h"
#include "core/value_parts.h"
#include "native/message_type.h"

namespace {

constexpr int kMaxDepth = 64;
constexpr size_t kMostValues = 1'000'000;  // that one body may become: two bytes on the wire can stand for a record of many lists
constexpr size_t kRecordWeight = 2;                // an empty record or list takes the room of so many values
constexpr int64_t kExact = int64_t(1) << 53;       // up to here a number keeps every digit

struct BadBody : std::runtime_error { using std::runtime_error::runtime_error; };

// Beyond 2^53 a double can't hold every whole number, so 9007199254740992 stays a number while
// 9007199254740993 becomes a text. The longest such text has 20 characters, which the 24 can hold.
Value wholeNumber(auto number) {
    if (number <= static_cast<decltype(number)>(kExact) && (number >= 0 || static_cast<int64_t>(number) >= -kExact)) return number;
    char digits[24];
    return std::string_view(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
}

// A field's tag holds its number, and below that its form on the wire.
uint32_t fieldNumberOf(uint64_t tag) { return static_cast<uint32_t>(tag >> 3); }
WireType wireTypeOf(uint64_t tag) { return static_cast<WireType>(tag & 7); }

// What is left of a body or of a part of it.
class Wire {
public:
    explicit Wire(std::string_view bytes) : at_(bytes.data()), end_(bytes.data() + bytes.size()) {}

    bool more() const { return at_ < end_; }
    uint64_t varint() {
        if (more() && *at_ >= 0) return static_cast<uint8_t>(*at_++);
        uint64_t number = 0;
        // Each byte adds seven bits, the lowest first: AC 02 gives 0x2C + (2 << 7) = 300. Ten
        // bytes cover 64 bits; if the tenth still announces another, the body fails.
        for (int shift = 0; shift < 70; shift += 7) {
            uint8_t byte = static_cast<uint8_t>(*bytes(1));
            number |= static_cast<uint64_t>(byte & 0x7f) << shift;
            if (byte < 0x80) return number;
        }
        throw BadBody("a number has no end");
    }
    template <class T> T fixed() {                 // the byte order of messages is that of every machine we run on
        T number;
        std::memcpy(&number, bytes(sizeof number), sizeof number);
        return number;
    }
    std::string_view sized() {
        uint64_t size = varint();
        return {bytes(size), static_cast<size_t>(size)};
    }
    void skip(WireType type, int depth) {
        switch (type) {
            case WireType::Varint: varint(); break;
            case WireType::Eight: bytes(8); break;
            case WireType::Sized: sized(); break;
            case WireType::Four: bytes(4); break;
            case WireType::GroupStart: skipGroup(depth); break;
            default: throw BadBody("a field has no known form");
        }
    }

private:
    void skipGroup(int depth) {
        if (depth >= kMaxDepth) throw BadBody("it is nested too deeply");
        // Groups inside groups come back here through skip. They need this depth check of their
        // own, since skipped fields do not pass through readRecord. A group whose end is missing
        // runs out of bytes and fails.
        for (WireType inner = wireTypeOf(varint()); inner != WireType::GroupEnd; inner = wireTypeOf(varint())) skip(inner, depth + 1);
    }
    const char* bytes(uint64_t count) {
        // The count is compared with what is left before the pointer moves, so a huge size from
        // the wire can't carry it past the end. The old position is handed out.
        if (count > static_cast<uint64_t>(end_ - at_)) throw BadBody("it is cut off");
        return std::exchange(at_, at_ + count);
    }
    const char* at_;
    const char* end_;
};

Value readScalar(FieldKind kind, Wire& wire) {
    // Negative numbers lie between the positive ones on the wire: 1 stands for -1, 2 for 1, 3 for
    // -2. For 3 this computes 1 ^ ~0, which is -2.
    auto unfold = [](uint64_t n) { return static_cast<int64_t>(n >> 1 ^ (~(n & 1) + 1)); };
    switch (kind) {
        case FieldKind::Int32:
        case FieldKind::Enum: return static_cast<int32_t>(wire.varint());
        case FieldKind::Text:
        case FieldKind::Bytes: return wire.sized();
        case FieldKind::Int64: return wholeNumber(static_cast<int64_t>(wire.varint()));
        case FieldKind::Bool: return wire.varint() != 0;
        case FieldKind::Float: return wire.fixed<float>();
        case FieldKind::Double: return wire.fixed<double>();
        case FieldKind::UInt32: return static_cast<uint32_t>(wire.varint());
        case FieldKind::UInt64: return wholeNumber(wire.varint());
        case FieldKind::SInt32: return static_cast<int32_t>(unfold(static_cast<uint32_t>(wire.varint())));
        case FieldKind::SInt64: return wholeNumber(unfold(wire.varint()));
        case FieldKind::Fixed32: return wire.fixed<uint32_t>();
        case FieldKind::Fixed64: return wholeNumber(wire.fixed<uint64_t>());
        case FieldKind::SFixed32: return wire.fixed<int32_t>();
        case FieldKind::SFixed64: return wholeNumber(wire.fixed<int64_t>());
        default: return {};
    }
}

// How far the reading of a body has come.
struct Reading {
    int depth = 0;
    size_t values = 0;
    void count(size_t more) {
        values += more;
        if (values > kMostValues) throw BadBody("it holds too much");
    }
};

void readRecord(const MessageType& type, const Value& record, Wire wire, Reading& reading);

Value readField(const MessageField& field, Wire& wire, Reading& reading) {
    reading.count(1);
    if (field.kind != FieldKind::Message) return readScalar(field.kind, wire);
    Value record = Value::record(field.message);
    readRecord(*field.message, record, Wire(wire.sized()), reading);
    return record;
}

void readPacked(const MessageField& field, std::vector<Value>& items, Wire wire, Reading& reading) {
    while (wire.more()) items.push_back(readField(field, wire, reading));
}

// The pointer holds until the entries grow again. The loop in readRecord appends only when it has
// no entry at hand, and then takes the new one.
RecordEntry* append(RecordPart& record, const MessageField& field, Value value) {
    record.append(field.key, std::move(value));
    return &record.entries.back();
}

void addMissingLists(const MessageType& type, RecordPart& record) {
    for (const MessageField* list : type.lists())
        if (!record.find(list->key)) append(record, *list, Value::list());
}

void readRecord(const MessageType& type, const Value& record, Wire wire, Reading& reading) {
    if (++reading.depth > kMaxDepth) throw BadBody("it is nested too deeply");
    // Charged up front for the record, its possible lists and the room reserved below: 3 lists and
    // a usual size of 5 make 2 + 6 + 5 = 13. Thus a body of many empty messages reaches the limit
    // too.
    reading.count(kRecordWeight + type.lists().size() * kRecordWeight + type.usualSize);
    RecordPart& part = ValueAccess::record(record);
    part.entries.reserve(type.usualSize);
    const MessageField* field = nullptr;
    RecordEntry* entry = nullptr;                  // of the field, once a value of it has come
    size_t next = 0;                               // where the search for the next field begins
    size_t lists = 0;                              // repeated fields that came
    uint32_t highest = 0;                          // a field beyond it is not in the record yet
    while (wire.more()) {
        uint64_t tag = wire.varint();
        const uint32_t number = fieldNumberOf(tag);
        const WireType wireType = wireTypeOf(tag);
        if (!field || field->number != number) {
            field = type.field(number, next);
            entry = field && number <= highest ? part.find(field->key) : nullptr;
        }
        // Items of a repeated field may come packed in one sized block or each with its own tag,
        // whatever the definition says; both go to the same list. Where an item is itself sized,
        // as a text is, a block is one item.
        bool isPacked = field && field->repeated && wireType == WireType::Sized && field->wireType() != WireType::Sized;
        // A field that is unknown, a group or in another form than its definition's is stepped
        // over, not refused, so bodies with extra fields still decode. A Text field sent as a
        // varint, for instance, does not get into the record.
        if (!field || field->kind == FieldKind::Group || (wireType != field->wireType() && !isPacked)) {
            wire.skip(wireType, reading.depth);
            field = nullptr;
            continue;
        }
        highest = std::max(highest, number);
        if (field->repeated) {
            if (!entry) {
                entry = append(part, *field, Value::list());
                ++lists;
            }
            std::vector<Value>& items = ValueAccess::list(entry->value).items;
            if (isPacked) readPacked(*field, items, Wire(wire.sized()), reading);
            else items.push_back(readField(*field, wire, reading));
        } else if (!entry) {
            entry = append(part, *field, readField(*field, wire, reading));
        } else if (field->message) {               // the parts of a message add up
            readRecord(*field->message, entry->value, Wire(wire.sized()), reading);
        } else {                                   // of other values the last one counts
            entry->value = readField(*field, wire, reading);
        }
    }
    if (lists < type.lists().size()) addMissingLists(type, part);
    // The next record of this type reserves this many entries, which spares it growing step by
    // step.
    type.usualSize = part.entries.size();
    --reading.depth;
}

class Writer {
public:
    std::string out;

    // Fields go out in the order in which the record holds them. The outermost record is level 1;
    // one at level 65 is reported and, as its tag is already written, leaves an empty message.
    void record(const MessageType& type, const Value& record, int depth) {
        if (depth > kMaxDepth) return reportError("a record for " + std::string(type.name()) + " is nested too deeply");
        for (const auto& [key, value] : record.fields()) {
            const MessageField* field = type.field(key);
            if (!field || field->kind == FieldKind::Group) complain(type, key, "is unknown");
            else if (value.isList() != field->repeated) complain(type, key, field->repeated ? "needs a list" : "holds no list");
            else if (field->packed && !value.empty()) {
                // One tag and one size serve all items: 1 and 300 become the bytes 01 AC 02 behind
                // a size of 3. An empty list goes to the next branch, whose loop writes nothing.
                tag(*field, WireType::Sized);
                size_t start = out.size();
                for (const Value& item : value.items()) scalar(type, *field, item);
                putSizeAt(start);
            } else if (field->repeated) {
                for (const Value& item : value.items()) single(type, *field, item, depth);
            } else single(type, *field, value, depth);
        }
    }

private:
    void single(const MessageType& type, const MessageField& field, const Value& value, int depth) {
        // Checked before the tag is written, so in a list the one wrong item is left out and the
        // others stay.
        if (value.isRecord() != (field.message != nullptr))
            return complain(type, field.key, field.message ? "needs a record" : "holds no record");
        tag(field, field.wireType());
        if (!field.message) return scalar(type, field, value);
        size_t start = out.size();
        record(*field.message, value, depth + 1);
        putSizeAt(start);
    }

    void scalar(const MessageType& type, const MessageField& field, const Value& value) {
        switch (field.kind) {
            case FieldKind::Text:
            case FieldKind::Bytes: {
                std::string text = value.str();
                varint(text.size());
                out += text;
                return;
            }
            case FieldKind::Double: return fixed(real(type, field, value));
            case FieldKind::Float: return fixed(static_cast<float>(real(type, field, value)));
            default: break;
        }
        int64_t n = whole(type, field, value);
        switch (field.kind) {
            case FieldKind::Bool: return varint(n != 0);
            case FieldKind::UInt32: return varint(static_cast<uint32_t>(n));
            case FieldKind::SInt32:
            // The reverse of unfold: -2 becomes -4 ^ -1 = 3.
            case FieldKind::SInt64: return varint(static_cast<uint64_t>(n) << 1 ^ static_cast<uint64_t>(n >> 63));
            case FieldKind::Fixed32:
            case FieldKind::SFixed32: return fixed(static_cast<uint32_t>(n));
            case FieldKind::Fixed64:
            case FieldKind::SFixed64: return fixed(n);
            // Int32, Enum, Int64 and UInt64 come here. A negative number is written with all 64
            // bits and so takes ten bytes, even for Int32.
            default: return varint(static_cast<uint64_t>(n));
        }
    }

    int64_t whole(const MessageType& type, const MessageField& field, const Value& value) {
        // The text "18446744073709551615" turns into the bits of -1, and scalar writes the same
        // bits as unsigned, so no digit is lost. A text with a minus sign or a fraction does not
        // parse to its end and goes on below.
        if (value.isText()) {                      // the upper half of unsigned numbers
            std::string_view text = value.view();
            uint64_t number = 0;
            auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
            if (error == std::errc() && end == text.data() + text.size()) return static_cast<int64_t>(number);
        }
        real(type, field, value);
        return value.isBool() ? bool(value) : value.i64();
    }

    double real(const MessageType& type, const MessageField& field, const Value& value) {
        if (value.isNumber() || value.isBool()) return value.isBool() ? bool(value) : value.num();
        // NAN marks a text that is no number. For a Double or Float the 0 returned after the
        // report is still written, since the field's tag is already out.
        double number = value.isText() ? numberOf(value.view(), NAN) : NAN;
        if (!std::isnan(number)) return number;
        complain(type, field.key, "needs a number, not \"" + value.str() + "\"");
        return 0;
    }

    void complain(const MessageType& type, Key key, std::string_view what) {
        reportError("message " + std::string(type.name()) + ": field \"" + keyText(key) + "\" " + std::string(what));
    }

    void tag(const MessageField& field, WireType type) { varint(field.number << 3 | static_cast<uint32_t>(type)); }
    void varint(uint64_t number) {
        // The low seven bits go first, with the top bit set while more follow: 300 gives AC, then
        // 02. The cast drops what lies above the eighth bit.
        for (; number >= 0x80; number >>= 7) out += static_cast<char>(number | 0x80);
        out += static_cast<char>(number);
    }
    void fixed(auto number) { out.append(reinterpret_cast<const char*>(&number), sizeof number); }
    void putSizeAt(size_t start) {                 // of what was written since
        // The size stands before the content but takes more bytes the larger it is, so the content
        // is written first, then taken off and put back behind its size.
        std::string part = out.substr(start);
        out.resize(start);
        varint(part.size());
        out += part;
    }
};

}  // namespace

bool MessageCodec::addTypes(std::string_view descriptors, std::string* error) {
    std::string problem;
    const MessageTypes* types = readMessageTypes(descriptors, problem);
    if (error) *error = problem;
    if (!types) return false;
    // Only the pointers are kept and nothing here frees them, so the types must live as long as
    // the codec uses them.
    for (const auto& [name, type] : *types) types_[name] = type;
    return true;
}

const MessageType* MessageCodec::find(std::string_view type) const {
    auto found = types_.find(std::string(type));
    return found == types_.end() ? nullptr : found->second;
}

Value MessageCodec::decode(std::string_view typeName, std::string_view body, std::string* error) const {
    std::string problem = "there is no type " + std::string(typeName);
    if (const MessageType* type = find(typeName)) {
        try {
            Value record = Value::record(type);
            Reading reading;
            readRecord(*type, record, Wire(body), reading);
            return record;
        } catch (const BadBody& bad) {
            problem = std::string(typeName) + ": " + bad.what();
        }
    }
    if (error) *error = problem;
    return {};
}

std::string MessageCodec::encode(std::string_view typeName, const Value& record) const {
    const MessageType* type = find(typeName);
    // The result is then empty, as it is for a record without fields, so only the report tells the
    // two apart.
    if (!type) reportError("there is no message type " + std::string(typeName));
    Writer writer;
    if (type) writer.record(*type, record, 1);
    return writer.out;
}
