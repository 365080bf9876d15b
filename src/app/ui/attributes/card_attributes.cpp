/*
 * Scales a card's basic values by the factor of its place and stars, rounds them down, and writes
 * the first two attributes into a cell.
 */
#include "app/ui/attributes/card_attributes.h"

#include <cmath>

#include "app/manager/config/levels.h"
#include "app/manager/config/treasures.h"
#include "app/myutil/rich_texts.h"
#include "engine/widgets.h"

using namespace GameConfigManager;

Value cardValuesAt(const Value& card, int star) {
    constexpr double kHair = 1e-9;                 // 100 x 1.15 lies just below 115
    const double factor = 1 + getCardUpAttr(card["place"], star)["per"].num();
    List all;
    for (size_t line = 1; line <= card["basicMagicId"].size(); ++line) {
        const double steps = getMagicCfg(card["basicMagicId"][line])["isPercent"] == 1 ? 100 : 1;      // a share keeps whole percents
        // With a factor of 1.15 an amount of 33 gives 37.95 and becomes 37. A share of 0.1 gives
        // 11.5 in hundredths, is cut to 11 and comes back as 0.11.
        List values;
        for (const Value& value : card["basicMagicPar"][line].items())
            values.push(std::floor(value.num() * factor * steps + kHair) / steps);
        // One list for each attribute, in the card's order: the caller pairs them by index.
        all.push(values);
    }
    return all;
}

void showCardAttributes(Node cell, const Value& card, int star) {
    constexpr int kLines = 2;
    const Value values = cardValuesAt(card, star);
    for (int line = 1; line <= kLines; ++line) {
        const Value key = card["basicMagicId"][line];
        const Value attribute = key ? getMagicCfg(key) : Value();
        const std::string number = std::to_string(line);
        // A card with fewer attributes empties the texts left over, so a cell can be filled again
        // with another card.
        cell.get<Text>("txt_" + number).set(attribute ? attribute["name"].str() + ":" : "");
        cell.get<Text>("txt_value_" + number).set(attribute ? MyUtil::getMagicValueTxt(key, values[line]) : "");
    }
}
