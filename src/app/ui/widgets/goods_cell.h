// One of the goods of a shop: icon, name, coloured price, old price, badge, limit, and a button or the sold mark.
//
//     <List name="list" picture="list" pad="8" gap="8"><GoodsCell/></List>
//
//     Com_listView list(widget.get("list"), goods, [this](Node cell, const Value& row) {
//         GoodsCell(cell).show({.id = row["itemId"], .count = row["itemCount"], .price = {row["price"]}, .oldPrice = row["oldPrice"],
//                               .discount = row["discount"].num(), .limit = GoodsCell::left(left), .soldOut = left == 0,
//                               .buy = [this, row] { buy(row); }});
//     });
//
// <GoodsCell/> is a card of 180 x 270 for grids and lying lists, <GoodsRow/> a row as wide as its list (from 640). A cell of
// your own uses their names (node_item, txt_name, txt_price, txt_yuanjia, img_zhekou, txt_limit, btn_buy, img_buy); what it
// lacks is left out.
#pragma once
#include <functional>
#include <string>

#include "app/ui/widgets/cost_line.h"

class GoodsCell : public Node {
public:
    struct Goods {                                 // in this order
        Value id, count = {};
        std::string name = {};                     // else the item's, in its colour
        CostLine::Price price = {};                // {300} diamonds, {300, CostLine::kPoints, points}, {2, "I3807001"}
        Value oldPrice = {};                       // struck out: a number, or a whole text
        double discount = 0;                       // in tenths: 8 is the badge "8折"
        std::string badge = {};                    // other words for it: "热销"
        std::string limit = {};                    // markup: left(), bought(), or a text of the system
        bool soldOut = false;                      // the mark in place of the button
        bool enabled = true;                       // else the button is grey
        std::string buyTitle = {};                 // else that of the layout: "购买"
        std::function<void()> buy = {};
    };

    explicit GoodsCell(Node cell) : Node(cell) {}
    const GoodsCell& show(const Goods& goods) const;

    // Limits, green while one more can be bought.
    static std::string left(const Value& count);                       // "剩余：3"
    static std::string bought(const Value& count, const Value& limit); // "限购：2/5"

private:
    void showOldPrice(const Value& price) const;
    void showBadge(const Goods& goods) const;
};
