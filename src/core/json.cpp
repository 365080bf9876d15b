/*
 * Turns JSON text into values with RapidJSON's event reader, and values into text with its writer.
 * For reading, Builder receives the events: finished values pile up on a stack, and a closing
 * bracket replaces the topmost ones by a single list or record, until the root alone is left.
 * Writing walks the value recursively. Both directions limit the depth, reading by refusing the
 * text and writing by putting null.
 */
#include "core/json.h"

#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <cmath>
#include <cstddef>

#include "core/names.h"
#include "core/value_parts.h"

namespace {

// Builds values from the parser's events. Finished items wait on one stack until their container closes, so
// that each list and record is allocated once, at its size. The rows of a table mostly have the same fields in
// the same order, so a field name is first compared with the one that stood at its place in the row before.
class Builder {
public:
    // A null takes a place on the stack as well, because the closing event counts it.
    bool Null() { return add(Value()); }
    bool Bool(bool b) { return add(b); }
    bool Int(int n) { return add(n); }
    bool Uint(unsigned n) { return add(n); }
    bool Int64(int64_t n) { return add(n); }
    bool Uint64(uint64_t n) { return add(n); }
    bool Double(double n) { return add(n); }
    bool RawNumber(const char* text, rapidjson::SizeType size, bool) { return add(std::string_view(text, size)); }
    bool String(const char* text, rapidjson::SizeType size, bool) { return add(std::string_view(text, size)); }
    bool StartObject() {
        // Answering false makes the parser stop with an error. Lists and objects share the count,
        // so 199 levels are accepted and the 200th is refused.
        if (++depth_ >= kDeepest) return false;
        if (names_.size() <= depth_) names_.resize(depth_ + 1);
        // Only the position is reset; the names stay, to be compared with those of the next object
        // at this depth.
        names_[depth_].used = 0;
        return true;
    }
    bool Key(const char* text, rapidjson::SizeType size, bool) {
        auto& [used, names] = names_[depth_];
        const size_t at = used++;
        // The usual case for the second row of a table: equal bytes at the same position, so the
        // name is neither hashed nor looked up.
        if (at < names.size() && names[at].size == size && !std::memcmp(names[at].text, text, size)) return true;
        ::Key key(std::string_view(text, size));
        // The parser's text lies in a buffer that ends with parseJson, so the record has to point
        // to the lasting copy instead.
        Name name{key.hash(), lastingName(key), size};
        if (at < names.size()) names[at] = name;
        else names.push_back(name);
        return true;
    }
    bool EndObject(rapidjson::SizeType count) {
        // Leaves this level but keeps its names, whose first "count" entries belong to the object
        // that closes now.
        const Name* names = names_[depth_--].names.data();
        Value record = Value::record();
        RecordPart& part = ValueAccess::record(record);
        part.entries.reserve(count);
        for (size_t i = 0; i < count; ++i) {
            Value& value = items_[items_.size() - count + i];
            // Fields that are null are left out, so a record may hold fewer entries than the
            // object had. Lists keep their nulls, as dropping one would shift the positions behind
            // it.
            if (!value.isNothing()) part.entries.emplace_back(names[i].hash, names[i].text, std::move(value));
        }
        part.live = static_cast<uint32_t>(part.entries.size());
        // The moved-out values must go before the record is added, or the enclosing container
        // would count them as its own.
        items_.resize(items_.size() - count);
        return add(std::move(record));
    }
    bool StartArray() { return ++depth_ < kDeepest; }
    bool EndArray(rapidjson::SizeType count) {
        --depth_;
        Value list = Value::list();
        auto first = items_.end() - static_cast<std::ptrdiff_t>(count);
        ValueAccess::list(list).items.assign(std::make_move_iterator(first), std::make_move_iterator(items_.end()));
        items_.resize(items_.size() - count);
        return add(std::move(list));
    }
    // After a successful parse the root is the one item left.
    Value result() { return items_.empty() ? Value() : std::move(items_.back()); }

private:
    struct Name { uint64_t hash; const char* text; size_t size; };
    struct Names { size_t used = 0; std::vector<Name> names; };
    template <class T> bool add(T&& value) {
        items_.emplace_back(std::forward<T>(value));
        return true;
    }
    static constexpr size_t kDeepest = 200;        // deeper input is refused before it can exhaust the stack
    std::vector<Value> items_;
    std::vector<Names> names_;                     // by depth
    size_t depth_ = 0;
};

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

void writeNumber(Writer& out, double number) {
    constexpr double kExact = 9e15;                // up to here a whole number keeps every digit
    // Whole numbers are written without a fraction, so 5.0 becomes 5. Infinity passes the first
    // test but not the second, and ends as null like NaN, since JSON has neither.
    if (number == std::trunc(number) && std::fabs(number) < kExact) out.Int64(static_cast<int64_t>(number));
    else if (std::isfinite(number)) out.Double(number);
    else out.Null();
}

void write(Writer& out, const Value& value, int depth) {
    constexpr int kDeepest = 100;                  // a record that holds itself ends here
    // Null in place of the deeper part keeps the text well-formed.
    if (depth > kDeepest) {
        out.Null();
        return;
    }
    if (value.isBool()) out.Bool(bool(value));
    else if (value.isNumber()) writeNumber(out, value.num());
    else if (value.isText()) {
        std::string_view text = value.view();
        out.String(text.data(), static_cast<rapidjson::SizeType>(text.size()));
    } else if (value.isList()) {
        out.StartArray();
        for (const Value& item : value.items()) write(out, item, depth + 1);
        out.EndArray();
    } else if (value.isRecord()) {
        out.StartObject();
        for (const auto& [key, field] : value.fields()) {
            // JSON knows text keys alone, so a number key 1 is written as "1" and comes back from
            // parseJson as a text.
            std::string name = keyText(key);
            out.Key(name.data(), static_cast<rapidjson::SizeType>(name.size()));
            write(out, field, depth + 1);
        }
        out.EndObject();
    } else out.Null();
}

}  // namespace

Value parseJson(std::string_view text, std::string* error) {
    std::string copy(text);                        // texts are unescaped in place
    rapidjson::InsituStringStream stream(copy.data());
    rapidjson::Reader reader;
    Builder builder;
    auto result = reader.Parse<rapidjson::kParseInsituFlag>(stream, builder);
    if (!result) {
        if (error) *error = std::string(rapidjson::GetParseError_En(result.Code())) + " (at byte " + std::to_string(result.Offset()) + ")";
        return {};
    }
    // The parser takes a zero byte for the end of its input. Stopping before the real size means
    // that one stood within the text, and what follows it would be lost silently.
    if (stream.Tell() != text.size()) {
        if (error) *error = "a zero byte (at byte " + std::to_string(stream.Tell()) + ")";
        return {};
    }
    return builder.result();
}

std::string toJson(const Value& value) {
    rapidjson::StringBuffer buffer;
    Writer writer(buffer);
    write(writer, value, 0);
    return {buffer.GetString(), buffer.GetSize()};
}
