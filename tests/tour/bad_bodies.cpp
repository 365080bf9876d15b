/*
 * Bodies are built from the codec's own field definitions, so that a spoiled one still encodes as
 * its message. spoiled() decodes what the frame has and lets recordOf() and valueFor() call each
 * other down the type, keeping or replacing one value at a time. renamed() needs no definitions:
 * it walks the decoded value and swaps names in its texts. Each choice draws from randomInt(), so
 * the order of the draws is part of what a seed reproduces.
 */
#include "tour/bad_bodies.h"

#include <climits>
#include <regex>

#include "app/MsgParser.h"
#include "app/MsgProtocol.h"
#include "core/random.h"
#include "native/codec.h"
#include "native/message_type.h"

namespace {

constexpr uint32_t kHighestField = 255;
// The body itself has depth 0 and records are filled down to depth 3, which ends the recursion for
// a type that contains itself.
constexpr int kDeepest = 3;                        // of records in records
constexpr int kListLength = 2;

// T is deduced from the list, so its choices must share one type: hence 0.0 beside 1e38.
template <class T, size_t N> T anyOf(const T (&choices)[N]) { return choices[randomInt(0, N - 1)]; }

bool isName(const MessageField& field) { return field.key.text().ends_with("ame"); }

Value textFor(const MessageField& field, Bad bad) {
    if (bad == Bad::ordinary) return std::to_string(randomInt(1, 3));
    if (bad == Bad::extreme) return anyOf({"2147483647", "-1", "1e308", "9223372036854775807,-2147483648", "nan"});
    if (isName(field)) return kHostileName;
    return anyOf(
        {"", " ", "<font color=", "<img src='../x' w='99999' h='-1'/></u>", "%s%d%n%", "\xE4\xB8\xFF\xC0", ",;:^#|&", "1,2;3:4^5#6"});
}

Value numberFor(const MessageField& field, Bad bad) {
    if (bad != Bad::extreme) return randomInt(1, 3);
    switch (field.kind) {
        case FieldKind::Int64: return anyOf({"9223372036854775807", "-9223372036854775807", "2147483648", "-1", "0"});
        case FieldKind::Double:
        case FieldKind::Float: return anyOf({1e38, -1e38, 0.0});
        default: return anyOf({INT_MAX, INT_MIN, -1, 0, 100'000});
    }
}

Value recordOf(const MessageType& type, const Value& given, Bad bad, int depth);

Value valueFor(const MessageField& field, const Value& given, Bad bad, int depth) {
    if (field.message) return recordOf(*field.message, given, bad, depth + 1);
    if (field.kind == FieldKind::Bool) return randomInt(0, 1) == 1;
    const bool isText = field.kind == FieldKind::Text || field.kind == FieldKind::Bytes;
    // The kind that bad aims at is concerned, and one in eight of the others too.
    const bool concerned = isText == (bad == Bad::texts) || randomInt(0, 7) == 0;
    // Half of the concerned values stay, but under Bad::texts a name never does.
    const bool stays = !concerned || (randomInt(0, 1) == 0 && !(bad == Bad::texts && isName(field)));
    if (given && stays) return given;
    return isText ? textFor(field, bad) : numberFor(field, bad);
}

Value recordOf(const MessageType& type, const Value& given, Bad bad, int depth) {
    const Value record = Record{};
    size_t next = 0;
    for (uint32_t number = 1; number <= kHighestField; ++number) {
        const MessageField* field = type.field(number, next);
        if (!field || (field->message && depth >= kDeepest)) continue;
        const Value known = given[field->key];
        if (!field->repeated) {
            record.set(field->key, valueFor(*field, known, bad, depth));
            continue;
        }
        const Value list = List{};
        // A known list of five gets five entries, each decided by itself. Without one there are
        // two.
        const int length = known.empty() ? kListLength : static_cast<int>(known.size());
        for (int position = 1; position <= length; ++position) list.push(valueFor(*field, known[position], bad, depth));
        record.set(field->key, list);
    }
    return record;
}

Value renamed(const Value& value) {
    // After a prefix such as "_s2." the name runs up to the next printable ASCII character. $1
    // keeps the prefix and is empty for the four fixed names. A "$" in kHostileName would be read
    // as a reference too.
    static const std::regex kName("(_s[0-9]+\\.)[^ -~]+|青云门|凌霄阁|醉仙盟|听雨阁");
    if (value.isText()) return std::regex_replace(value.str(), kName, std::string("$1") + kHostileName);
    for (size_t position = 1; value.isList() && position <= value.size(); ++position) value.set(position, renamed(value[position]));
    for (const auto& [key, field] : value.fields()) value.set(key, renamed(field));
    return value;
}

}  // namespace

const char* nameOf(Bad bad) {
    // In the order of Bad, whose value is the index.
    constexpr const char* kNames[] = {"empty", "ordinary", "extreme", "texts"};
    return kNames[static_cast<int>(bad)];
}

MsgFrame spoiled(MsgFrame frame, Bad bad) {
    const std::string_view name = MsgProtocol::msgResp(frame.id);
    const MessageCodec& codec = MsgParser::codec();
    const auto* type = static_cast<const MessageType*>(codec.decode(name, "").recordType());
    // Must read the result before it is cleared below: the body of a refusal is not used.
    const Value given = type && frame.result == 0 && bad != Bad::ordinary ? codec.decode(name, frame.payload) : Value();
    frame.result = 0;
    frame.payload = type && bad != Bad::empty ? codec.encode(name, recordOf(*type, given, bad, 0)) : "";
    return frame;
}

MsgFrame renamed(MsgFrame frame) {
    if (frame.type != PAYLOAD_MESSAGE || frame.payload.empty()) return frame;
    const std::string_view name = MsgProtocol::msgResp(frame.id);
    frame.payload = MsgParser::codec().encode(name, renamed(MsgParser::codec().decode(name, frame.payload)));
    return frame;
}
