/*
 * Tells whether an item id occurs in a table: the first question walks all its rows and keeps the
 * words of their texts under "words", and later ones look there.
 */
#include "app/manager/config/material_ids.h"

#include "app/manager/config/table.h"

namespace GameConfigManager {

// "I5711001,5;_I5711002,1", [["I5711001", 5]], or a column for the item and one for its count.
static void addWords(const Value& words, const Value& part) {
    if (part.isText()) {
        const std::string_view text = part.view();
        // Separators and a leading underscore are skipped, so "_I5711002,1" gives "I5711002" and
        // "1". Ask with the plain id, as the underscored one isn't stored.
        for (size_t at = text.find_first_not_of("_,;"); at != text.npos; at = text.find_first_not_of("_,;", at)) {
            const size_t end = std::min(text.find_first_of(",;", at), text.size());
            words.set(text.substr(at, end - at), true);
            at = end;
        }
    }
    for (const Value& item : part.items()) addWords(words, item);
    for (const auto& [name, field] : part.fields()) addWords(words, field);
}

bool namesItem(Table& table, Key plainId) {
    const Value words = table.made("words", [&table] {
        Value all = Record{};
        addWords(all, table.all());
        return all;
    });
    return words.has(plainId);
}

}  // namespace GameConfigManager
