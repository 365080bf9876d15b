// What a step costs, green when the player has it and red when not. In the layout: <CostLine name="txt_cost"/>, or any text.
//
//     CostLine cost(widget.get("txt_cost"));
//     cost.show({.id = row["itemId"], .need = row["count"]});         // "消耗：强化石 3/5"
//     cost.show(CostLine::of(row["cost"]));                           // from "I7701000,5" or {"I7701000", 5}
//     cost.showPrice({.amount = 300, .label = "消耗："});              // a diamond and "300"
//
// A tap on an item opens its tip, and its count follows the bag by itself. The line only shows: whether a step can be paid
// is told by holds() in myutil/costs.h.
#pragma once
#include <string>
#include <vector>

#include "app/ui/widgets/UIRichText.h"

class CostLine : public UIRichText {
public:
    struct Item {                                  // in this order
        Value id, need;                            // without an id the line is empty
        Value held = {};                           // else what the bag holds, now and later
        bool byQuality = false;                    // the name in the item's own colour, not in that of the count
        bool capped = false;                       // "5/5" where there are more
        bool bare = false;                         // without "消耗："
        std::string pattern = {};                  // another wording; its blanks: the name, the count's colour, held, need
    };

    static constexpr char kDiamonds[] = "diamonds", kMoney[] = "money", kFairy[] = "fairy", kPoints[] = "points";
    struct Price {                                 // in this order
        Value amount;
        Value currency = kDiamonds;                // one of the above, or an item's id; points have no picture and need "held"
        Value held = {};                           // else what the player has of it
        std::string label = {}, unit = {};         // before the picture, and behind the number
    };

    CostLine() = default;
    explicit CostLine(Node place);

    const CostLine& show(const Item& item) const { return showAll({item}); }
    const CostLine& showAll(std::vector<Item> items) const;            // one a line
    const CostLine& showPrice(const Price& price) const;
    const CostLine& showText(std::string_view markup) const;           // in place of a cost: "已满级", or ""

    static Item of(const Value& cost);
    // The same as markup, for a place in a longer text.
    static std::string text(const Item& item);
    static std::string priceText(const Price& price);
};
