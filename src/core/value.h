// The dynamic value that design rows, message bodies, events, settings and panel arguments are made of.
//
// Lists and records are shared: copying a Value copies a reference, so a row handed out twice is the
// same row, and writing through one copy shows in the other. Reading never fails: a missing field reads
// as nothing, and nothing reads as 0, "" or an empty list. A number that a message leaves out is 0; has()
// tells whether it was there. Only the main thread may touch values.
#pragma once
#include <concepts>
#include <cstdint>
#include <cstring>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

class Value;
struct Field;

constexpr uint64_t hashText(std::string_view text) {
    uint64_t hash = 0xcbf29ce484222325u;
    for (char c : text) hash = (hash ^ static_cast<unsigned char>(c)) * 0x100000001b3u;
    return hash;
}

// A field name or a list position. Literals are hashed by the compiler; number and text keys differ.
class Key {
public:
    template <size_t N>
    consteval Key(const char (&text)[N]) : hash_(hashText({text, N - 1})), text_(text), size_(N - 1), lasting_(true) {}
    Key(std::string_view text) : hash_(hashText(text)), text_(text.data() ? text.data() : ""), size_(static_cast<uint32_t>(text.size())) {}
    Key(const std::string& text) : Key(std::string_view(text)) {}
    template <class T> requires(std::is_arithmetic_v<T> || std::is_enum_v<T>)
    constexpr Key(T number) : hash_(bits(static_cast<double>(number))) {}
    Key(const Value& value);                       // its number or text; anything else is the empty text

    constexpr bool isNumber() const { return !text_; }
    double number() const {
        double n;
        std::memcpy(&n, &hash_, sizeof n);
        return n;
    }
    std::string_view text() const { return {text_ ? text_ : "", size_}; }
    constexpr uint64_t hash() const { return hash_; }
    bool lasting() const { return lasting_; }      // the text outlives every record
    static Key lasting(uint64_t hash, const char* text, uint32_t size) { return Key(hash, text, size); }

private:
    Key(uint64_t hash, const char* text, uint32_t size) : hash_(hash), text_(text), size_(size), lasting_(true) {}
    static constexpr uint64_t bits(double n) { return __builtin_bit_cast(uint64_t, n == 0 ? 0.0 : n); }
    uint64_t hash_;
    const char* text_ = nullptr;
    uint32_t size_ = 0;
    bool lasting_ = false;
};

class Value;

// What a record from a message or a design table is: reading a field that its type does not have is reported.
class RecordType {
public:
    virtual ~RecordType() = default;
    virtual std::string_view name() const = 0;
    virtual bool hasField(Key key) const = 0;
    virtual Value leftOut(Key key) const;          // what a field reads as where a record lacks it: nothing, or a message's 0
};

// A node of the scene tree as a value; the engine turns it into a Node and back.
struct NodeId {
    uint32_t index = 0, generation = 0;
    friend bool operator==(NodeId, NodeId) = default;
};

template <class F> concept PlainCallable = !std::derived_from<F, Value> && !std::convertible_to<F, std::string_view>;

class Value {
public:
    using Function = std::function<Value(const Value&)>;

    Value() { std::memset(raw_, 0, sizeof raw_); }
    Value(std::nullptr_t) : Value() {}
    template <class T> requires std::same_as<T, bool>
    Value(T flag) : Value() {
        raw_[0] = flag;
        tag_ = kBool;
    }
    template <class T> requires((std::is_arithmetic_v<T> && !std::same_as<T, bool>) || std::is_enum_v<T>)
    Value(T number) : Value() {
        put(static_cast<double>(number));
        tag_ = kNumber;
    }
    Value(std::string_view text);
    Value(const char* text) : Value(std::string_view(text ? text : "")) {}
    Value(const std::string& text) : Value(std::string_view(text)) {}
    Value(NodeId node) : Value() {
        put(node);
        tag_ = kNode;
    }
    Value(std::initializer_list<Field> fields);    // a record: {{"tab", 1}, {"name", "x"}}
    template <class F> requires(PlainCallable<F> && std::invocable<F&, const Value&>)
    Value(F f) : Value() {
        if constexpr (std::is_void_v<std::invoke_result_t<F&, const Value&>>)
            setFunction([f = std::move(f)](const Value& args) mutable {
                f(args);
                return Value();
            });
        else setFunction(std::move(f));
    }
    template <class F> requires(PlainCallable<F> && std::invocable<F&> && !std::invocable<F&, const Value&>)
    Value(F f) : Value() {
        if constexpr (std::is_void_v<std::invoke_result_t<F&>>)
            setFunction([f = std::move(f)](const Value&) mutable {
                f();
                return Value();
            });
        else setFunction([f = std::move(f)](const Value&) mutable { return Value(f()); });
    }
    static Value list();                           // an empty list
    static Value record(const RecordType* type = nullptr);

    Value(const Value& o) : tag_(o.tag_) {
        std::memcpy(raw_, o.raw_, sizeof raw_);
        if (shared()) ++*refs();
    }
    Value(Value&& o) noexcept : tag_(o.tag_) {
        std::memcpy(raw_, o.raw_, sizeof raw_);
        o.tag_ = kNothing;
    }
    Value& operator=(Value o) noexcept {
        std::swap(raw_, o.raw_);
        std::swap(tag_, o.tag_);
        return *this;
    }
    ~Value() {
        if (shared() && --*refs() == 0) destroy();
    }

    // Kinds. A value is true unless it is nothing or false: 0 and "" are true, as in the design data.
    explicit operator bool() const { return tag_ != kNothing && !(tag_ == kBool && !raw_[0]); }
    bool isNothing() const { return tag_ == kNothing; }
    bool isBool() const { return tag_ == kBool; }
    bool isNumber() const { return tag_ == kNumber; }
    bool isText() const { return tag_ == kText || tag_ >= kShortText; }
    bool isList() const { return tag_ == kList; }
    bool isRecord() const { return tag_ == kRecord; }
    bool isFunction() const { return tag_ == kFunction; }
    bool isNode() const { return tag_ == kNode; }

    // Scalars. Texts that hold a number read as that number; numbers print with at most 14 digits, no ".0".
    double num() const;
    int i() const;                                 // truncated, kept within int
    int64_t i64() const;
    std::string str() const;
    std::string_view view() const&;                // of a text only; lives as long as this value is unchanged
    std::string_view view() const&& = delete;
    NodeId node() const {
        NodeId id;
        if (isNode()) std::memcpy(&id, raw_, sizeof id);
        return id;
    }

    // Fields and list positions (from 1). Writing changes what is shared, so it is allowed on a const Value.
    Value operator[](Key key) const;
    bool has(Key key) const;
    size_t size() const;                           // of a list or record, else 0
    bool empty() const { return size() == 0; }
    void set(Key key, Value value) const;          // a list takes positions 1 to size+1
    void remove(Key key) const;                    // later list positions move up
    void push(Value value) const;
    void insert(int position, Value value) const;
    void clear() const;
    void sort(const std::function<bool(const Value&, const Value&)>& less) const;   // stable
    void reserve(size_t count) const;
    Value copy() const;                            // deep
    const RecordType* recordType() const;
    void extend() const;                           // the client adds fields of its own here: missing ones are no longer reported

    // Walking is safe while the list or record changes. A list that is nothing walks as empty.
    class Items;
    class Fields;
    Items items() const;                           // for (const Value& item : list.items())
    Fields fields() const;                         // for (const auto& [key, value] : record.fields()), in order of insertion

    Value operator()(const Value& args = {}) const;   // calls a function; anything else answers nothing

    bool same(const Value& other) const;           // equal through and through
    friend bool operator==(const Value& a, const Value& b) { return a.equals(b); }   // lists and records: the same one
    template <class T> requires std::is_arithmetic_v<T>
    friend bool operator==(const Value& a, T b) {
        if constexpr (std::same_as<T, bool>) return a.isBool() && bool(a) == b;
        else return a.isNumber() && a.num() == static_cast<double>(b);
    }
    friend bool operator==(const Value& a, std::string_view b) { return a.isText() && a.view() == b; }
    friend bool operator==(const Value& a, const char* b) { return a == std::string_view(b); }
    friend bool operator==(const Value& a, const std::string& b) { return a == std::string_view(b); }

private:
    enum Tag : uint8_t { kNothing, kBool, kNumber, kNode, kText, kList, kRecord, kFunction, kShortText = 0x80 };
    friend struct ValueAccess;                     // the builders of JSON and messages

    bool shared() const { return tag_ >= kText && tag_ < kShortText; }
    uint32_t* refs() const {                       // the first member of every shared part
        uint32_t* p;
        std::memcpy(&p, raw_, sizeof p);
        return p;
    }
    template <class T>
    void put(T what) {
        static_assert(sizeof what <= sizeof raw_);
        std::memcpy(raw_, &what, sizeof what);
    }
    void setFunction(Function f);
    Field fieldAt(size_t slot) const;
    size_t nextField(size_t slot) const;           // the first filled slot from here on, SIZE_MAX when there is none
    bool equals(const Value& other) const;
    void destroy();

    alignas(8) unsigned char raw_[15];             // short texts stand here, without an allocation
    uint8_t tag_ = kNothing;
};
static_assert(sizeof(Value) == 16);

struct Field {
    Field(Key k, Value v) : key(k), value(std::move(v)) {}
    Key key;
    Value value;
};

struct Record : Value {
    Record(std::initializer_list<Field> fields = {}) : Value(fields.size() ? Value(fields) : Value::record()) {}
};

struct List : Value {
    List(std::initializer_list<Value> items = {}) : Value(Value::list()) {
        reserve(items.size());
        for (const Value& item : items) push(item);
    }
};

// List{List{1, 2}} is a list in a list. Older versions of Clang take it for a copy, and must not compile the client.
namespace nesting {
struct Item {};
struct Probe : Item {
    constexpr Probe(std::initializer_list<Item> items) : size(items.size()) {}
    size_t size;
};
static_assert(Probe{Probe{Item{}, Item{}}}.size == 1, "this compiler reads List{List{...}} as a copy");
}  // namespace nesting

class Value::Items {
public:
    explicit Items(Value list) : list_(std::move(list)) {}
    struct End {};
    class Iterator {
    public:
        explicit Iterator(const Value& list) : list_(list) {}
        Value operator*() const { return list_[position_]; }
        Iterator& operator++() {
            ++position_;
            return *this;
        }
        bool operator!=(End) const { return position_ <= list_.size(); }

    private:
        const Value& list_;
        size_t position_ = 1;
    };
    Iterator begin() const { return Iterator(list_); }
    End end() const { return {}; }

private:
    Value list_;
};

class Value::Fields {
public:
    explicit Fields(Value record) : record_(std::move(record)) {}
    struct End {};
    class Iterator {
    public:
        explicit Iterator(const Value& record) : record_(record) { settle(); }
        Field operator*() const { return record_.fieldAt(slot_); }
        Iterator& operator++() {
            ++slot_;
            settle();
            return *this;
        }
        bool operator!=(End) const { return slot_ != kNone; }

    private:
        static constexpr size_t kNone = SIZE_MAX;
        void settle() { slot_ = record_.nextField(slot_); }
        const Value& record_;
        size_t slot_ = 0;
    };
    Iterator begin() const { return Iterator(record_); }
    End end() const { return {}; }

private:
    Value record_;
};

inline Value::Items Value::items() const { return Items(isList() ? *this : Value()); }
inline Value::Fields Value::fields() const { return Fields(isRecord() ? *this : Value()); }

// Number as text: at most 14 significant digits, no ".0".
std::string numberText(double number);
// The whole text as a decimal number, or the fallback.
double numberOf(std::string_view text, double fallback = 0);
