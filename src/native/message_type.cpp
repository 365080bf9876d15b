/*
 * Turns a protobuf descriptor set into MessageType objects that the codec can look fields up in,
 * by name or by number. Reading goes in two passes: collect() first makes a type for each message,
 * nested ones included, then fieldsOf() fills in the fields. That way a field may refer to a type
 * defined later, or to its own. Finished sets are kept by their bytes and given out again.
 */
#include "native/message_type.h"

#include <google/protobuf/descriptor.pb.h>

#include <algorithm>
#include <deque>

#include "core/names.h"

namespace pb = google::protobuf;

namespace {

// "from" points into the descriptor set being read and is good only as long as that set is.
struct Definition { MessageType* type; const pb::DescriptorProto* from; };

void collect(const std::string& scope, const pb::RepeatedPtrField<pb::DescriptorProto>& messages, std::vector<Definition>& found) {
    // A deque doesn't move its elements when it grows at the end, so the pointers handed out stay
    // good.
    static auto& all = *new std::deque<MessageType>;
    for (const pb::DescriptorProto& message : messages) {
        // With the scope "msg.", a message A that holds a B gives "msg.A" and "msg.A.B".
        std::string name = scope + message.name();
        found.push_back({&all.emplace_back(name), &message});
        collect(name + ".", message.nested_type(), found);
    }
}

// What the field reads as where a body lacks it. Its definition may name that, as -1 for what has not changed.
Value otherwiseOf(const pb::FieldDescriptorProto& field) {
    if (field.label() == pb::FieldDescriptorProto::LABEL_REPEATED) return {};
    const std::string& named = field.default_value();
    switch (static_cast<FieldKind>(field.type())) {
        case FieldKind::Text:
        // Without a default in the definition these read as an empty Value, not as an empty text.
        case FieldKind::Bytes: return field.has_default_value() ? Value(named) : Value();
        case FieldKind::Message:
        case FieldKind::Group: return {};
        case FieldKind::Bool: return named == "true";
        default: return numberOf(named);
    }
}

std::vector<MessageField> fieldsOf(const pb::DescriptorProto& message, const MessageTypes& types, std::string& error) {
    std::vector<MessageField> fields;
    for (const pb::FieldDescriptorProto& from : message.field()) {
        MessageField field;
        field.number = static_cast<uint32_t>(from.number());
        field.kind = static_cast<FieldKind>(from.type());
        field.repeated = from.label() == pb::FieldDescriptorProto::LABEL_REPEATED;
        field.packed = from.options().packed();
        field.otherwise = otherwiseOf(from);
        Key name = from.name();
        // The name belongs to the descriptor set, which goes when reading ends, while the fields
        // stay; so the key is made anew on a lasting name.
        field.key = Key::lasting(name.hash(), lastingName(name), static_cast<uint32_t>(name.text().size()));
        if (field.kind == FieldKind::Message) {
            const std::string& typeName = from.type_name();       // ".msg.Name"
            // The leading dot is cut off, since the types are kept as "msg.Name". An empty name is
            // caught first, because substr(1) would throw on it.
            auto type = typeName.empty() ? types.end() : types.find(typeName.substr(1));
            if (type == types.end()) error = "no type " + from.type_name() + " for field " + from.name();
            else field.message = type->second;
        }
        fields.push_back(field);
    }
    return fields;
}

}  // namespace

// The error must come in empty, since any text in it counts as a failure of a set that is read for
// the first time.
const MessageTypes* readMessageTypes(std::string_view descriptors, std::string& error) {
    static auto& known = *new std::unordered_map<std::string, MessageTypes>;
    auto [read, isNew] = known.try_emplace(std::string(descriptors));
    MessageTypes& types = read->second;
    if (!isNew) return &types;

    pb::FileDescriptorSet set;
    // Reading goes on after a failure, but the error makes the end drop the result.
    if (!set.ParseFromArray(descriptors.data(), static_cast<int>(descriptors.size()))) error = "it is no descriptor set";
    std::vector<Definition> found;
    for (const pb::FileDescriptorProto& file : set.file())
        collect(file.package().empty() ? "" : file.package() + ".", file.message_type(), found);
    for (const Definition& definition : found) types[std::string(definition.type->name())] = definition.type;
    for (const Definition& definition : found) definition.type->setFields(fieldsOf(*definition.from, types, error));
    if (error.empty()) return &types;
    // Otherwise the next call with the same bytes would find the entry and take it for a good one.
    known.erase(read);
    return nullptr;
}

// This is how a single value is written; "packed" plays no part here.
WireType MessageField::wireType() const {
    switch (kind) {
        case FieldKind::Double:
        case FieldKind::Fixed64:
        case FieldKind::SFixed64: return WireType::Eight;
        case FieldKind::Float:
        case FieldKind::Fixed32:
        case FieldKind::SFixed32: return WireType::Four;
        case FieldKind::Text:
        case FieldKind::Bytes:
        case FieldKind::Message: return WireType::Sized;
        case FieldKind::Group: return WireType::GroupStart;
        default: return WireType::Varint;
    }
}

void MessageType::setFields(std::vector<MessageField> fields) {
    // byName_ and lists_ point into fields_, so they are filled after sorting, and fields_ must
    // not change afterwards. Call this once per type, as neither is emptied here.
    fields_ = std::move(fields);
    std::sort(fields_.begin(), fields_.end(), [](const MessageField& a, const MessageField& b) { return a.number < b.number; });
    for (const MessageField& field : fields_) {
        byName_[field.key.hash()] = &field;
        if (field.repeated) lists_.push_back(&field);
    }
}

Value MessageType::leftOut(Key key) const {
    const MessageField* left = field(key);
    return left ? left->otherwise : Value();
}

const MessageField* MessageType::field(Key key) const {
    // A numeric key never names a field, even if its number is that of one.
    auto found = key.isNumber() ? byName_.end() : byName_.find(key.hash());
    return found == byName_.end() ? nullptr : found->second;
}

const MessageField* MessageType::field(uint32_t number, size_t& next) const {
    // With fields 1, 2 and 5 and next at 1, number 5 isn't at that index; the search finds index 2
    // and next becomes 3. An unknown number leaves next as it was. The same number twice in a row
    // takes the search again, as next already stands behind it.
    if (next >= fields_.size() || fields_[next].number != number) {
        auto at = std::lower_bound(fields_.begin(), fields_.end(), number, [](const MessageField& field, uint32_t n) {
            return field.number < n;
        });
        if (at == fields_.end() || at->number != number) return nullptr;
        next = static_cast<size_t>(at - fields_.begin());
    }
    return &fields_[next++];
}
