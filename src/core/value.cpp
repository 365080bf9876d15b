/*
 * Keeps each dynamic value in 16 bytes: a tag tells whether raw_ holds a scalar, a short text, or
 * a pointer to a counted part on the heap. Copies share that part, and the last one to go frees it
 * through destroy(). Access to a record goes through RecordPart, which keeps entries in order of
 * insertion and builds an index by hash once a larger record is searched. A removed field stays as
 * a marked slot until a later addition compacts the record, so sizes come from live and walks skip
 * such slots. Counters and index change without a lock, even while reading, so values have to stay
 * on one thread.
 */
#include "core/value.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <climits>
#include <cmath>
#include <cstdio>

#include "core/names.h"
#include "core/report.h"
#include "core/search.h"
#include "core/value_parts.h"

namespace {

constexpr size_t kScanned = 16;                    // up to so many fields are found by looking at each
constexpr size_t kFirstRoom = 4;                   // of a list or record that grows; most stay within it
constexpr size_t kLeastCompacted = 32;             // smaller records keep the slots of their removed fields
constexpr size_t kLeastIndex = 64;                 // slots; a power of two

// The counter sits in SharedPart, the base at the start of each part, so its address is also the
// address of the part. The tag must have been checked first, for nothing here tells one kind of
// part from another.
template <class T> T* partOf(uint32_t* refs) { return reinterpret_cast<T*>(refs); }

// These stand apart, so that every look-up does not pay for their texts.
[[gnu::noinline]] Value missingField(const RecordPart& record, const Key& key) {
    if (key.isNumber()) return {};
    if (record.type->hasField(key)) return record.type->leftOut(key);
    // Reported only while the record is not extended; the read gives nothing either way.
    if (!record.extended) reportError("type " + std::string(record.type->name()) + " has no field \"" + std::string(key.text()) + "\"");
    return {};
}

[[gnu::noinline]] void reportMisplacedField(const Key& key) {
    reportError("field \"" + keyText(key) + "\" written to something that can't hold it");
}

}  // namespace

Key RecordEntry::key() const {
    // The hash of a number key is the bit pattern of the double itself, so the number comes back
    // exactly.
    if (!name) return std::bit_cast<double>(hash);
    return Key::lasting(hash, name, static_cast<uint32_t>(std::strlen(name)));
}

// Searches by scanning while there are at most 16 slots, removed ones included, and otherwise by
// linear probing in the index. The pointer it returns is good only until entries grows or is
// compacted.
RecordEntry* RecordPart::find(const Key& key) {
    if (entries.size() <= kScanned) {
        for (RecordEntry& entry : entries)
            if (entry.is(key)) return &entry;
        return nullptr;
    }
    // Keeps the index at most half full. That guarantees the empty cell at which the probe below
    // stops; without one, a missing key would loop forever.
    if (index.size() < entries.size() * 2) rebuildIndex();
    size_t mask = index.size() - 1;
    // Cells hold slot + 1, and 0 means empty. The cell of a removed field stays filled, so keys
    // placed behind it are still reached.
    for (size_t at = spread(key.hash()) & mask; index[at]; at = (at + 1) & mask)
        if (entries[index[at] - 1].is(key)) return &entries[index[at] - 1];
    return nullptr;
}

RecordEntry* RecordPart::find(const Key& key, size_t& slot) {
    // The remembered slot is only a guess and is checked before use. A hit elsewhere updates it
    // for the next record; a miss leaves it alone.
    if (slot < entries.size() && entries[slot].is(key)) return &entries[slot];
    RecordEntry* entry = find(key);
    if (entry) slot = static_cast<size_t>(entry - entries.data());
    return entry;
}

void RecordPart::append(const Key& key, Value value) {
    if (entries.capacity() == 0) entries.reserve(kFirstRoom);
    entries.emplace_back(key.hash(), key.isNumber() ? nullptr : lastingName(key), std::move(value));
    ++live;
    // Adds to the index only where one exists with room to spare. Otherwise the next find() sees
    // by the same measure that it is too small and rebuilds it.
    if (entries.size() > kScanned && index.size() >= entries.size() * 2) addToIndex(entries.size() - 1);
}

// Setting nothing removes the field. A field that is removed and set again gets a new slot at the
// end, so it moves to the last place in the order.
void RecordPart::set(const Key& key, Value value) {
    RecordEntry* entry = find(key);
    if (value.isNothing()) {
        if (!entry) return;
        Value old = std::move(entry->value);       // may be the last of a whole tree, so let it go at the very end
        entry->name = RecordEntry::kGone;
        --live;
        return;
    }
    if (entry) entry->value = std::move(value);
    else {
        // With 32 slots, 15 live fields lead to compacting and 16 do not. It happens only when a
        // key is added, so removing never shifts the slots that a walk counts by.
        if (entries.size() >= kLeastCompacted && live < entries.size() / 2) compact();
        append(key, std::move(value));
    }
}

void RecordPart::compact() {
    std::erase_if(entries, [](const RecordEntry& entry) { return entry.gone(); });
    // The slots have moved, so the old cells point to wrong entries. The next search of more than
    // 16 entries builds the index anew.
    index.clear();
}

// The caller makes sure that a cell is free, or the probe would not end.
void RecordPart::addToIndex(size_t slot) {
    size_t mask = index.size() - 1;
    size_t at = spread(entries[slot].hash) & mask;
    while (index[at]) at = (at + 1) & mask;
    index[at] = static_cast<uint32_t>(slot + 1);
}

void RecordPart::rebuildIndex() {
    // The size stays a power of two, because size - 1 serves as the mask. 17 entries need 68 cells
    // and get 128, which lasts up to 64 entries; the 65th makes the next search rebuild with 512.
    size_t size = kLeastIndex;
    while (size < entries.size() * 4) size *= 2;
    index.assign(size, 0);
    for (size_t slot = 0; slot < entries.size(); ++slot)
        if (!entries[slot].gone()) addToIndex(slot);
}

// A text key borrows the bytes of the value, which for a short text lie inside the value itself,
// so the key must not outlive it.
Key::Key(const Value& value) : hash_(0) {
    if (value.isNumber()) *this = Key(value.num());
    else if (value.isText()) *this = Key(value.view());
    else *this = Key(std::string_view());
}

Value::Value(std::string_view text) : Value() {
    // Up to 15 bytes fit into raw_, and the tag carries the length: "abc" gets 0x83.
    if (text.size() <= sizeof raw_) {
        // An empty view may have a null pointer, which memcpy must not be given.
        if (!text.empty()) std::memcpy(raw_, text.data(), text.size());
        tag_ = static_cast<uint8_t>(kShortText | text.size());
    } else {
        // Header and bytes share one raw allocation, which is why destroy() frees it with operator
        // delete and not with delete.
        TextPart* part = new (::operator new(sizeof(TextPart) + text.size())) TextPart{{1}, static_cast<uint32_t>(text.size())};
        std::memcpy(part->text(), text.data(), text.size());
        put(&part->refs);
        tag_ = kText;
    }
}

Value::Value(std::initializer_list<Field> fields) : Value(record()) {
    RecordPart* part = partOf<RecordPart>(refs());
    part->entries.reserve(fields.size());
    // set() rather than append(), as the caller may repeat a key: {{"a", 1}, {"a", 2}} gives one
    // field holding 2. A field given as nothing is left out.
    for (const Field& field : fields) part->set(field.key, field.value);
}

Value Value::list() {
    Value v;
    v.put(&(new ListPart{{1}, {}})->refs);
    v.tag_ = kList;
    return v;
}

Value Value::record(const RecordType* type) {
    Value v;
    RecordPart* part = new RecordPart;
    // The type is not owned, so it has to outlive the record.
    part->type = type;
    v.put(&part->refs);
    v.tag_ = kRecord;
    return v;
}

// Overwrites raw_ without releasing what it held, so it is only for a Value that is still nothing,
// as in the constructors.
void Value::setFunction(Function f) {
    put(&(new FunctionPart{{1}, std::move(f)})->refs);
    tag_ = kFunction;
}

// Runs when the count has reached 0. The parts have no virtual destructor, so the tag must choose
// the type to delete.
void Value::destroy() {
    uint32_t* part = refs();
    switch (tag_) {
        case kText: ::operator delete(partOf<TextPart>(part)); break;
        case kList: delete partOf<ListPart>(part); break;
        case kRecord: delete partOf<RecordPart>(part); break;
        case kFunction: delete partOf<FunctionPart>(part); break;
        default: break;
    }
}

double Value::num() const {
    if (tag_ == kNumber) {
        double n;
        std::memcpy(&n, raw_, sizeof n);
        return n;
    }
    // What is neither number nor text counts as 0, even true.
    return isText() ? numberOf(view()) : 0;
}

int Value::i() const { return static_cast<int>(std::clamp<int64_t>(i64(), INT_MIN, INT_MAX)); }

int64_t Value::i64() const {
    // Through a double, "9007199254740993" would end in 2. A text that is not wholly an integer,
    // such as "12.7", falls through to num() and gives 12.
    if (isText()) {                                // long ids keep all their digits
        std::string_view text = view();
        int64_t whole = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), whole);
        if (error == std::errc() && end == text.data() + text.size()) return whole;
    }
    double n = num();
    constexpr double kLargest = 9.2e18;            // a little below 2^63
    // Converting a double outside the range of int64_t is undefined, so larger ones are pinned to
    // the limits below. NaN fails this comparison too and becomes 0.
    if (std::fabs(n) < kLargest) return static_cast<int64_t>(n);
    if (std::isnan(n)) return 0;
    return n > 0 ? INT64_MAX : INT64_MIN;
}

std::string Value::str() const {
    if (isText()) return std::string(view());
    if (tag_ == kNumber) return numberText(num());
    if (tag_ == kBool) return raw_[0] ? "true" : "false";
    return "";
}

std::string_view Value::view() const& {
    if (tag_ >= kShortText) return {reinterpret_cast<const char*>(raw_), static_cast<size_t>(tag_ - kShortText)};
    if (tag_ != kText) return {};
    TextPart* part = partOf<TextPart>(refs());
    return {part->text(), part->size};
}

Value Value::operator[](Key key) const {
    if (tag_ == kRecord) {
        RecordPart* part = partOf<RecordPart>(refs());
        if (RecordEntry* entry = part->find(key)) return entry->value;
        if (part->type) return missingField(*part, key);
    } else if (tag_ == kList && key.isNumber()) {
        auto& items = partOf<ListPart>(refs())->items;
        double at = key.number();
        // The range is checked on the double, before the cast, so NaN and huge keys never reach
        // it. Position 2.5 reads as nothing, and so does the text key "2".
        if (at >= 1 && at <= static_cast<double>(items.size()) && at == std::floor(at)) return items[static_cast<size_t>(at) - 1];
    }
    return {};
}

bool Value::has(Key key) const {
    // Asks the record directly, since operator[] would report an unknown field or answer with the
    // left-out value.
    if (tag_ == kRecord) return partOf<RecordPart>(refs())->find(key) != nullptr;
    return !(*this)[key].isNothing();
}

size_t Value::size() const {
    if (tag_ == kList) return partOf<ListPart>(refs())->items.size();
    return tag_ == kRecord ? partOf<RecordPart>(refs())->live : 0;
}

void Value::set(Key key, Value value) const {
    if (tag_ == kRecord) return partOf<RecordPart>(refs())->set(key, std::move(value));
    if (tag_ == kList && key.isNumber()) {
        auto& items = partOf<ListPart>(refs())->items;
        double at = key.number();
        if (at >= 1 && at <= static_cast<double>(items.size())) {
            // The old item leaves with the parameter, after the list is in order again. Storing
            // nothing keeps the position, whereas in a record it removes the field.
            std::swap(items[static_cast<size_t>(at) - 1], value);
            return;
        }
        // A list of 3 items takes position 4 as an addition; 5 would leave a gap and is reported.
        if (at == static_cast<double>(items.size()) + 1) return items.push_back(std::move(value));
    }
    reportMisplacedField(key);
}

void Value::remove(Key key) const {
    if (tag_ == kRecord) return partOf<RecordPart>(refs())->set(key, {});
    if (tag_ != kList || !key.isNumber()) return;
    auto& items = partOf<ListPart>(refs())->items;
    double at = key.number();
    if (at < 1 || at > static_cast<double>(items.size())) return;
    auto gone = items.begin() + static_cast<ptrdiff_t>(at) - 1;
    // Held until the gap is closed, because letting go of the last reference can run destructors
    // of a whole tree.
    Value old = std::move(*gone);
    items.erase(gone);
}

void Value::push(Value value) const {
    if (tag_ != kList) return reportError("item added to something that is no list");
    auto& items = partOf<ListPart>(refs())->items;
    if (items.capacity() == 0) items.reserve(kFirstRoom);
    items.push_back(std::move(value));
}

void Value::insert(int position, Value value) const {
    if (tag_ != kList) return reportError("item inserted into something that is no list");
    auto& items = partOf<ListPart>(refs())->items;
    // Positions outside the list go to the nearest end: 0 to the front, 99 in a list of 3 to the
    // back.
    items.insert(items.begin() + std::clamp<ptrdiff_t>(position - 1, 0, static_cast<ptrdiff_t>(items.size())), std::move(value));
}

void Value::clear() const {
    if (tag_ == kList) {
        std::vector<Value> old;
        // The contents are swapped out first, so the list is already empty when the old items are
        // destroyed. The record below does the same and keeps its type and its extended mark.
        old.swap(partOf<ListPart>(refs())->items);
    } else if (tag_ == kRecord) {
        RecordPart* part = partOf<RecordPart>(refs());
        std::vector<RecordEntry> old;
        old.swap(part->entries);
        part->index.clear();
        part->live = 0;
    }
}

void Value::sort(const std::function<bool(const Value&, const Value&)>& less) const {
    if (tag_ != kList) return;
    // A copy, so that an order that contradicts itself, or a change by "less", does no harm.
    std::vector<Value> sorted = partOf<ListPart>(refs())->items;
    std::stable_sort(sorted.begin(), sorted.end(), less);
    // Replaces the whole list, so items that "less" added or removed meanwhile are undone.
    partOf<ListPart>(refs())->items = std::move(sorted);
}

void Value::reserve(size_t count) const {
    if (tag_ == kList) partOf<ListPart>(refs())->items.reserve(count);
    else if (tag_ == kRecord) partOf<RecordPart>(refs())->entries.reserve(count);
}

Value Value::copy() const {
    if (tag_ == kList) {
        Value result = list();
        result.reserve(size());
        for (const Value& item : items()) result.push(item.copy());
        return result;
    }
    if (tag_ == kRecord) {
        Value result = record(recordType());
        RecordPart* part = partOf<RecordPart>(result.refs());
        part->extended = partOf<RecordPart>(refs())->extended;
        part->entries.reserve(size());
        // The keys of one record are distinct, so append() can skip the search. The copy has no
        // removed slots.
        for (const auto& [key, value] : fields()) part->append(key, value.copy());
        return result;
    }
    // Long texts and functions stay shared; only lists and records are duplicated.
    return *this;
}

Value RecordType::leftOut(Key) const { return {}; }

const RecordType* Value::recordType() const { return tag_ == kRecord ? partOf<RecordPart>(refs())->type : nullptr; }

void Value::extend() const {
    if (tag_ == kRecord) partOf<RecordPart>(refs())->extended = true;
}

Field Value::fieldAt(size_t slot) const {
    const auto& entries = partOf<RecordPart>(refs())->entries;
    // The record may have shrunk since the walk found this slot. The caller must have made sure
    // that this is a record, as nextField() does for the walk.
    if (slot >= entries.size()) return {Key(0), {}};
    return {entries[slot].key(), entries[slot].value};
}

size_t Value::nextField(size_t slot) const {
    if (tag_ != kRecord) return SIZE_MAX;
    const auto& entries = partOf<RecordPart>(refs())->entries;
    while (slot < entries.size() && entries[slot].gone()) ++slot;
    return slot < entries.size() ? slot : SIZE_MAX;
}

Value Value::operator()(const Value& args) const {
    if (tag_ != kFunction) return {};
    Value self = *this;                            // the function may replace the field it stands in
    return partOf<FunctionPart>(self.refs())->call(args);
}

bool Value::equals(const Value& other) const {
    // Texts come before the comparison of tags, since the tag of a short text contains its length.
    if (isText() && other.isText()) return view() == other.view();
    if (tag_ != other.tag_) return false;
    switch (tag_) {
        case kNothing: return true;
        case kBool: return raw_[0] == other.raw_[0];
        case kNumber: return num() == other.num();
        case kNode: return node() == other.node();
        // Lists, records and functions are equal only when they are the same part.
        default: return refs() == other.refs();
    }
}

bool Value::same(const Value& other) const {
    if (equals(other)) return true;
    // With equal sizes, finding each field of one record in the other is enough, so the loop below
    // runs one way only. Neither the order of the fields nor the record type counts.
    if (tag_ != other.tag_ || size() != other.size()) return false;
    if (tag_ == kList) {
        const auto &items = partOf<ListPart>(refs())->items, &others = partOf<ListPart>(other.refs())->items;
        return std::ranges::equal(items, others, [](const Value& a, const Value& b) { return a.same(b); });
    }
    if (tag_ != kRecord) return false;
    for (size_t at = nextField(0); at != SIZE_MAX; at = nextField(at + 1)) {
        const RecordEntry& entry = partOf<RecordPart>(refs())->entries[at];
        // Records built alike have the field in the same slot, which usually spares the search.
        size_t slot = at;
        const RecordEntry* its = partOf<RecordPart>(other.refs())->find(entry.key(), slot);
        if (!its || !its->value.same(entry.value)) return false;
    }
    return true;
}

std::vector<Value> entriesWith(const Value& holder, Key field, const Value& wanted) {
    std::vector<Value> found;
    // Shared by all calls of look(), so the place found in one record is tried first in the next.
    size_t slot = 0;
    auto look = [&](const Value& entry) {
        if (!entry.isRecord()) return;
        RecordPart& record = ValueAccess::record(entry);
        // A typed record that lacks the field can still match by its left-out value, for instance
        // a wanted 0 where that value is 0. A wanted nothing or false never matches this way.
        if (const RecordEntry* has = record.find(field, slot)) {
            if (has->value == wanted) found.push_back(entry);
        } else if (record.type && wanted && missingField(record, field) == wanted) {
            found.push_back(entry);
        }
    };
    // Goes over the vectors themselves, without the copy of each Value that items() and fields()
    // make.
    if (holder.isList())
        for (const Value& item : ValueAccess::list(holder).items) look(item);
    if (holder.isRecord())
        for (const RecordEntry& entry : ValueAccess::record(holder).entries) look(entry.value);      // a removed one is nothing
    return found;
}

std::string numberText(double number) {
    char buffer[40];
    // Whole numbers below 1e14 have at most 14 digits, so the integer path loses none: 3.0 gives
    // "3". 1e14 itself takes the other path and gives "1e+14", and 0.1 + 0.2 gives "0.3".
    if (std::fabs(number) < 1e14 && number == std::trunc(number)) {
        auto end = std::to_chars(buffer, buffer + sizeof buffer, static_cast<int64_t>(number)).ptr;
        return {buffer, end};
    }
    return {buffer, static_cast<size_t>(std::snprintf(buffer, sizeof buffer, "%.14g", number))};
}

double numberOf(std::string_view text, double fallback) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    // from_chars takes no leading plus sign, nor the prefix 0x in base 16, so both are skipped by
    // hand.
    if (!text.empty() && text.front() == '+') text.remove_prefix(1);
    if (text.starts_with("0x") || text.starts_with("0X")) {        // colours of the design data
        uint32_t whole = 0;
        auto [end, error] = std::from_chars(text.data() + 2, text.data() + text.size(), whole, 16);
        // The digits must fill the rest of the text and fit 32 bits: "0xff" gives 255,
        // "0x1ffffffff" the fallback.
        return error == std::errc() && end == text.data() + text.size() ? whole : fallback;
    }
    double number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be used up, so "12px" and "" give the fallback. from_chars also
    // accepts "inf" and "nan", which isfinite turns away.
    return error == std::errc() && end == text.data() + text.size() && std::isfinite(number) ? number : fallback;
}
