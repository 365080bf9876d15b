/*
 * Turns the texts of the rules into Expression trees and holds the comparisons and copies that the
 * rules use on values. Reader goes down by recursion, from choice() through the levels of binary()
 * to unary() and single(), so what binds tighter ends up deeper in the tree. readText() cuts a
 * text around its ${...} and gives each inside to readExpression(). Both keep their trees by text,
 * and Loop points into them, so an entry must stay where it is once handed out.
 */
#include "practice/rules/expression.h"

#include <cctype>
#include <cmath>
#include <stdexcept>

#include "core/by_name.h"

namespace Practice {

namespace {

// From the loosest to the tightest; of two that begin alike, the longer first.
const std::vector<std::vector<std::string_view>> kOperators = {
    {"||"}, {"&&"}, {"==", "!=", "<=", ">=", "<", ">"}, {"+", "-"}, {"*", "/", "%"}};

// The casts matter: a char may be negative for bytes beyond ASCII, and the functions of cctype are
// undefined for such values.
bool isDigit(char c) { return std::isdigit(static_cast<unsigned char>(c)); }
bool isLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

Expression constant(Value value) { return {.kind = Expression::Constant, .value = std::move(value)}; }

class Reader {
public:
    explicit Reader(std::string_view text) : text_(text) {}

    Expression whole() {
        Expression read = choice();
        // Whatever is left over is a fault: "a b" reads a and then finds b where the end should
        // be.
        if (peek()) fail("the end");
        return read;
    }

private:
    Expression choice() {
        Expression test = binary(0);
        if (!take("?")) return test;
        Expression yes = choice();
        expect(":");
        // The last part reads a whole choice again, so a ? b : c ? d : e becomes a ? b : (c ? d :
        // e). The parts are the test, then yes, then no.
        return {.kind = Expression::Operator, .text = "?", .parts = {test, yes, choice()}};
    }

    // Each level reads its operands on the next tighter one, so 1 + 2 * 3 adds 1 to the product.
    // The loop puts what it has on the left: 10 - 2 - 3 is (10 - 2) - 3, which is 5.
    Expression binary(size_t level) {
        if (level == kOperators.size()) return unary();
        Expression left = binary(level + 1);
        for (std::string sign; !(sign = takeOneOf(kOperators[level])).empty();)
            left = {.kind = Expression::Operator, .text = sign, .parts = {left, binary(level + 1)}};
        return left;
    }

    Expression unary() {
        if (take("!")) return {.kind = Expression::Operator, .text = "!", .parts = {unary()}};
        // Written as 0 - x, so that "-" has two parts wherever it occurs.
        if (take("-")) return {.kind = Expression::Operator, .text = "-", .parts = {constant(0), unary()}};
        Expression read = single();
        // Each turn wraps what is read so far, so in a.b[c] the index is the outer node and a.b
        // its parts[0]. These bind tighter than a sign: -a.b is 0 - (a.b).
        while (true) {
            if (take(".")) read = {.kind = Expression::Member, .text = name(), .parts = {read}};
            else if (take("[")) read = brackets(read);
            else return read;
        }
    }

    Expression brackets(const Expression& of) {
        // Decided once, at the first entry. Shop[id=3, kind='x'] gets the fields id and kind and
        // the parts Shop, 3, 'x'; an index takes a single expression and no comma.
        Expression read{.kind = fieldFollows() ? Expression::Select : Expression::Index, .parts = {of}};
        do {
            if (read.kind == Expression::Select) {
                read.fields.push_back(name());
                expect("=");
            }
            read.parts.push_back(choice());
        } while (read.kind == Expression::Select && take(","));
        expect("]");
        return read;
    }

    Expression single() {
        if (take("(")) {
            Expression inner = choice();
            expect(")");
            return inner;
        }
        if (take("[")) return {.kind = Expression::Items, .parts = several("]")};
        if (take("'")) {
            // There is no escape, so a quoted text can't hold a quote. takeWhile() skips no
            // spaces, so those after the opening quote are kept.
            std::string quoted = takeWhile([](char c) { return c != '\''; });
            expect("'");
            return constant(quoted);
        }
        // Comes before name(), which would take digits too. Digits and points are taken in one go,
        // so 1.2.3 is judged as a whole and not split.
        if (isDigit(peek())) {
            double number = numberOf(takeWhile([](char c) { return isDigit(c) || c == '.'; }), NAN);
            if (std::isnan(number)) fail("a number");
            return constant(number);
        }
        std::string word = name();
        if (word == "true" || word == "false") return constant(word == "true");
        // Without a bracket a function is read as a Name; what the word stands for isn't decided
        // here.
        if (take("(")) return {.kind = Expression::Function, .text = word, .parts = several(")")};
        return {.kind = Expression::Name, .text = word};
    }

    std::vector<Expression> several(std::string_view end) {
        std::vector<Expression> parts;
        // The end is looked for before each part, so "f()" has no parts. After a comma a part must
        // follow: "[1,]" fails.
        while (!take(end)) {
            if (!parts.empty()) expect(",");
            parts.push_back(choice());
        }
        return parts;
    }

    bool fieldFollows() const {                    // "lv=", but not "lv=="
        // Reads ahead on a copy, so the real position stays before the name. The spaces must be
        // skipped first, as takeWhile() doesn't do it.
        Reader ahead = *this;
        ahead.peek();
        return !ahead.takeWhile(isLetter).empty() && !ahead.take("==") && ahead.take("=");
    }

    std::string name() {
        // Digits count as letters, so a field or a row may be called 123, as in Table.123.
        if (!isLetter(peek())) fail("a name");
        return takeWhile(isLetter);
    }

    char peek() {
        while (at_ < text_.size() && text_[at_] == ' ') ++at_;
        return at_ < text_.size() ? text_[at_] : '\0';
    }

    bool take(std::string_view sign) {
        peek();
        // Compares only the beginning: "<" would also match "<=", hence the order within
        // kOperators.
        if (!text_.substr(at_).starts_with(sign)) return false;
        at_ += sign.size();
        return true;
    }

    std::string takeOneOf(const std::vector<std::string_view>& signs) {
        for (std::string_view sign : signs)
            if (take(sign)) return std::string(sign);
        return "";
    }

    std::string takeWhile(bool (*belongs)(char)) {
        size_t start = at_;
        while (at_ < text_.size() && belongs(text_[at_])) ++at_;
        return std::string(text_.substr(start, at_ - start));
    }

    void expect(std::string_view sign) {
        if (!take(sign)) fail(sign);
    }

    [[noreturn]] void fail(std::string_view wanted) const {
        throw std::runtime_error(
            "\"" + std::string(text_) + "\" needs " + std::string(wanted) + " after \"" + std::string(text_.substr(0, at_)) + "\"");
    }

    // Not a copy, so the text must live as long as the Reader.
    std::string_view text_;
    size_t at_ = 0;
};

Expression pieces(const std::string& text) {
    Expression joined{.kind = Expression::Joined};
    for (size_t at = 0; at < text.size();) {
        // Without a further "${" the rest of the text is one plain piece, and the loop ends behind
        // it.
        size_t start = std::min(text.find("${", at), text.size());
        if (start > at) joined.parts.push_back(constant(text.substr(at, start - at)));
        if (start == text.size()) break;
        // The first } ends the expression, so none can stand inside, not even in quotes.
        size_t end = text.find('}', start);
        if (end == std::string::npos) throw std::runtime_error("\"" + text + "\" lacks a }");
        joined.parts.push_back(readExpression(text.substr(start + 2, end - start - 2)));
        at = end + 1;
    }
    // A single part is given back bare, so "${req.intValue}" stays a number, while "x${a}" has two
    // parts and is joined to a text.
    return joined.parts.size() == 1 ? joined.parts[0] : joined;
}

}  // namespace

const Expression& readExpression(std::string_view text) {
    // A text that can't be read throws before it is stored, so it throws again the next time.
    static ByName<Expression> known;
    auto found = known.find(text);
    return found != known.end() ? found->second : known.emplace(text, Reader(text).whole()).first->second;
}

const Expression& readText(std::string_view text) {
    // Needs a map of its own: "gold" is a name to readExpression() but a plain text here.
    static ByName<Expression> known;
    auto found = known.find(text);
    return found != known.end() ? found->second : known.emplace(text, pieces(std::string(text))).first->second;
}

Loop::Loop(const std::string& text) {
    constexpr std::string_view kIn = " in ";
    // Cuts at the first " in ": "row in GameShop" gives the name row and the list GameShop.
    size_t at = text.find(kIn);
    if (at == std::string::npos) throw std::runtime_error("\"" + text + "\" is no \"name in list\"");
    name = text.substr(0, at);
    over = &readExpression(text.substr(at + kIn.size()));
}

bool isTrue(const Value& value) { return value && value != 0 && value != ""; }

bool alike(const Value& a, const Value& b) {
    if (a == b) return true;
    // Numbers less than 1 apart, and not equal, go on to the comparison of their texts below.
    if (a.isNumber() && b.isNumber() && std::abs(a.num() - b.num()) >= 1) return false;    // without making texts of them
    // With nothing or a bool on either side only the truth counts, so true is alike to 5 and
    // nothing to false.
    if (a.isNothing() || b.isNothing() || a.isBool() || b.isBool()) return isTrue(a) == isTrue(b);
    return a.isList() || a.isRecord() ? a.same(b) : a.str() == b.str();
}

bool hasFields(const Value& entry, const Value& fields) {
    // The entry may have more fields than are asked for, and without any asked for every entry
    // fits.
    for (const auto& [field, value] : fields.fields())
        if (!alike(entry[field], value)) return false;
    return true;
}

Value detached(const Value& value) {
    if (!value.isList() && !value.isRecord()) return value;
    Value copy = value.isList() ? Value::list() : Value::record();
    copy.reserve(value.size());
    // Goes down through every level, since a nested list that was shared would carry later changes
    // back to the original.
    for (const Value& item : value.items()) copy.push(detached(item));
    for (const auto& [key, field] : value.fields()) copy.set(key, detached(field));
    return copy;
}

Value entriesOf(const Value& listOrRecord) {
    Value entries = Value::list();
    for (const Value& item : listOrRecord.items()) entries.push(item);
    for (const auto& [key, value] : listOrRecord.fields()) entries.push(value);
    return entries;
}

}  // namespace Practice
