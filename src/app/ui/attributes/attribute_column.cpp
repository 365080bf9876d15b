/*
 * Fills a page's numbered pairs of name and value texts from a list of lines. The layout, not the
 * list, sets how many pairs there are.
 */
#include "app/ui/attributes/attribute_column.h"

#include "app/colours.h"
#include "app/manager/config/levels.h"
#include "engine/widgets.h"

void showAttributeColumn(Node page, std::string_view of, const std::vector<AttributeLine>& lines) {
    constexpr Color kName{190, 143, 85}, kValue{230, 212, 189};
    // Ends at the first number without a name text, so a layout must number its pairs from 1
    // without a hole.
    for (size_t at = 0;; ++at) {
        const std::string ending = std::string(of) + "_" + std::to_string(at + 1);
        const Text name = page.find("txt_attr_" + ending).as<Text>();
        if (!name) return;
        // A pair beyond the list's end gets an empty line, which hides whatever an earlier call
        // left there.
        const AttributeLine line = at < lines.size() ? lines[at] : AttributeLine{};
        name.set(line.name).setColor(line.nameColor.value_or(kName)).setVisible(!line.name.empty());
        page.get<Text>("txt_value_" + ending).set(line.value).setColor(line.valueColor.value_or(kValue)).setVisible(!line.name.empty());
    }
}

std::optional<Color> ownColorOf(const Value& attribute) {
    const Value color = GameConfigManager::getMagicColorById(attribute);
    if (!color) return {};
    return game::getColor(static_cast<uint32_t>(color.i64()));
}
