// The auction's market: categories that fold out, a search by name, and six listings a page.
#pragma once
#include <string>
#include <vector>

#include "app/ui/widgets/Com_listView.h"

class MarketView {
public:
    void build(Node view);
    void openCategory(int position);               // on its first sub-category, without a search text
    void search() const;                           // for the page that is chosen
    void showListings(const Value& answer);

private:
    void buildCategories();
    void placeCategories(int open);
    void searchPage(int page);

    struct Category {
        Node button;
        Value subCategories;                       // {name, codes}
    };

    Node view_;
    EditBox search_name_;
    Com_listView subCategories_, listings_;
    std::vector<Category> categories_;
    Value search_addlist_ = List{};                // the type codes that the server matches
    int search_type_ = 0;                          // 0 ascending, 1 descending
    int curPage_ = 1, total_pages_ = 1;
};
