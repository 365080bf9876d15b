/*
 * A recursive reader for literals that eats its text from the front. An element is tried as
 * braces, then as a quoted text, then as a bare word that must be true, false or a number. Nothing
 * serves as the failure sign and is passed up through all the braces, so one bad element spoils
 * the whole literal.
 */
#include "core/literal.h"

#include <cctype>
#include <cmath>
#include <string>

namespace {

// Each reader answers nothing for what it can't read.
class Reader {
public:
    explicit Reader(std::string_view text) : rest_(text) {}

    // Anything but space after the value makes it fail: "1 2" is nothing, not 1.
    Value whole() {
        Value read = value(0);
        skipSpace();
        return rest_.empty() ? read : Value();
    }

private:
    static constexpr int kDeepest = 32;

    Value value(int depth) {
        // The depth limit guards the call stack: 32 nested braces are read, a 33rd fails.
        if (take('{')) return depth < kDeepest ? braces(depth + 1) : Value();
        for (char quote : {'"', '\''})
            if (take(quote)) return textUpTo(quote);
        std::string_view written = word();
        if (written == "true" || written == "false") return written == "true";
        // NAN stands in for a word that is no number, so one test turns away both that and
        // infinite values.
        double number = numberOf(written, NAN);
        return std::isfinite(number) ? Value(number) : Value();
    }

    Value braces(int depth) {
        List elements;
        Record fields;
        // The closing brace is looked for before each element, which allows "{}" and a comma
        // before the end.
        while (!take('}')) {
            std::string_view name = fieldName();
            Value element = value(depth);
            if (element.isNothing()) return {};
            if (name.empty()) elements.push(element);
            else fields.set(name, element);
            // The brace is just looked at here; the loop's head takes it. The failed take has
            // already skipped the space before it.
            if (!take(',') && !rest_.starts_with('}')) return {};
        }
        if (fields.empty()) return elements;
        // Unnamed elements are numbered among themselves: {"a", x=5, "b"} gives x=5, 1="a", 2="b".
        // Empty braces have no field and so are a list.
        for (size_t position = 1; position <= elements.size(); ++position) fields.set(position, elements[position]);
        return fields;
    }

    std::string_view fieldName() {                 // empty, and nothing is taken, where no "name=" follows
        std::string_view before = rest_;
        std::string_view name = word();
        if (!name.empty() && take('=')) return name;
        // A word without "=" was the value itself, such as true or 12, so it is put back for value
        // to read.
        rest_ = before;
        return {};
    }

    Value textUpTo(char quote) {
        std::string text;
        while (!rest_.empty()) {
            char letter = next();
            if (letter == quote) return text;
            // A backslash before "n" makes a line break; before any other letter it just vanishes,
            // which lets a quote stand in the text.
            if (letter == '\\' && !rest_.empty()) {
                letter = next();
                if (letter == 'n') letter = '\n';
            }
            text += letter;
        }
        // The text ended before its closing quote.
        return {};
    }

    std::string_view word() {
        skipSpace();
        auto belongs = [](char letter) {
            return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_' || letter == '.' || letter == '-';
        };
        size_t length = 0;
        while (length < rest_.size() && belongs(rest_[length])) ++length;
        std::string_view found = rest_.substr(0, length);
        rest_.remove_prefix(length);
        return found;
    }

    bool take(char wanted) {
        skipSpace();
        if (!rest_.starts_with(wanted)) return false;
        next();
        return true;
    }

    // Needs a rest that isn't empty; the callers test that first.
    char next() {
        char letter = rest_.front();
        rest_.remove_prefix(1);
        return letter;
    }

    void skipSpace() {
        while (!rest_.empty() && std::isspace(static_cast<unsigned char>(rest_.front()))) next();
    }

    // A view of the caller's text, which must outlive the reader.
    std::string_view rest_;
};

}  // namespace

Value parseLiteral(std::string_view text) { return Reader(text).whole(); }
