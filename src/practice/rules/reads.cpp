/*
 * Walks a pattern with its expressions and gathers the paths of the state that they read. Names of
 * tables and of surrounding loops are left out, as they are no places of the state. Whatever reads
 * the items, by name or by function, becomes the one place "gear".
 */
#include "practice/rules/reads.h"

#include <algorithm>
#include <string_view>

#include "practice/rules/expression.h"
#include "practice/rules/tables.h"

namespace Practice {

namespace {

constexpr char kGear[] = "gear";
constexpr std::string_view kReadingGear[]{"items", "wornRows", "itemsIn", "piecesIn", "basicsOf"};

// "player.cloak.lv"; empty for what is no plain name with fields.
std::string pathOf(const Expression& given) {
    if (given.kind == Expression::Name) return given.text;
    // An index or a call has no path, so items[1].lv gives "" and expression() looks into its
    // parts, where it finds items.
    if (given.kind != Expression::Member) return "";
    const std::string holder = pathOf(given.parts[0]);
    return holder.empty() ? "" : holder + "." + given.text;
}

class Reader {
public:
    std::set<std::string> places;

    void pattern(const Value& given) {
        if (given.isText()) expression(readText(given.str()));
        for (const Value& item : given.items()) pattern(item);
        const std::set<std::string> outer = loops_;
        if (given["for"]) {
            const Loop loop(given["for"].str());
            // The list is read while the loop's name is still unknown, as it belongs to what lies
            // outside.
            expression(*loop.over);
            loops_.insert(loop.name);
        }
        if (given["if"]) expression(readExpression(given["if"].str()));
        // "for" and "if" were read above as expressions; here they would pass for plain texts.
        for (const auto& [key, value] : given.fields())
            if (key.text() != "for" && key.text() != "if") pattern(value);
        loops_ = outer;
    }

private:
    void expression(const Expression& given) {
        const std::string path = pathOf(given);
        if (path.empty()) {
            // A function has no path to note, so it counts only if it is one of kReadingGear; its
            // arguments are read in either case.
            if (given.kind == Expression::Function) note(given.text, "");
            for (const Expression& part : given.parts) expression(part);
            return;
        }
        const std::string root = path.substr(0, path.find('.'));
        if (!isTable(root) && !loops_.contains(root)) note(root, path);
    }

    void note(const std::string& root, const std::string& path) {
        if (std::ranges::count(kReadingGear, root) > 0) places.insert(kGear);
        else if (!path.empty()) places.insert(path);
    }

    std::set<std::string> loops_;
};

}  // namespace

std::set<std::string> placesReadBy(const Value& pattern) {
    Reader reader;
    reader.pattern(pattern);
    return reader.places;
}

}  // namespace Practice
