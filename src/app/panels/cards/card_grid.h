// The cards that are not worn, with the filter by tier. The page has a <CardFilter/>, a <CardList/> and maybe the text "txt_count".
#pragma once
#include "app/panels/cards/cards.h"
#include "app/ui/widgets/Com_listView.h"

class CardGrid {
public:
    struct Options {                               // in this order
        Cards::CardTest lists = {};                // else all
        std::function<bool(const Value& record)> isChosen = {};
        std::function<void(const Value& record)> tapped = {};          // else the card's tip shows
    };

    // Builds the cells a moment later, so that the page shows first, and fills them again when the cards arrive. It must live as
    // long as the page's widget.
    void init(Node page, Options options);
    void refresh() const;                          // in place, without scrolling

private:
    void build();
    Value cells() const;
    void showCell(Node cell, const Value& record) const;

    Node page_;
    Options options_;
    Com_listView list_;
    int tier_ = 0;                                 // 0: all
};
