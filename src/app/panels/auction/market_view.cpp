/*
 * Runs the buying side of the auction: a folding list of categories, a filter and a paged grid of
 * listings. Sub-category, search text, sort order and page number are kept as state, and search
 * sends all four together. Whatever changes a filter goes through searchPage(1), while the arrows
 * change the page alone. The answer comes back through showListings, which works out the page
 * count and may ask for another page. build must run first, since the other methods use the nodes
 * it stores.
 */
#include "app/panels/auction/market_view.h"

#include <algorithm>
#include <cmath>

#include "app/manager/config/heros.h"
#include "app/ui/items/item_face.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

constexpr int kColumns = 3, kRows = 2;

void showListing(Node cell, const Value& listing) {
    Value item = listing["item"];
    showItemRecord(cell.get("img_icon"), item, listing["count"]);
    showItemName(cell.get("txt_name"), item["id"]);
    cell.get<Text>("txt_danjinum").set(listing["critrate"]);
    const Text price = cell.get<Text>("txt_zongjianum").set(listing["y"]);
    followPurse(price, [price, amount = listing["y"].num()] { MyUtil::checkTextColor(price, net().mGold >= amount); });
    const bool isOwn = listing["realId"] == net().mId;
    Button buy = cell.get<Button>("btn_buy");
    buy.setTitle(isOwn ? "我的拍卖" : "购买");
    // Panel_buy sends this "id" and "price" to the server, so "chrid" and "y" have to come from
    // the same listing.
    buy.onClick([listing, item] {
        LayerManager::open(
            "Panel_buy",
            {{"id", listing["chrid"]}, {"count", listing["count"]}, {"price", listing["y"]}, {"item", item}, {"type", listing["type"]}});
    });
    MyUtil::setButtonEnable(buy, !isOwn);
}

// A name without codes is left out.
Value subCategoriesOf(const Value& row) {
    List subCategories;
    Value names = util::splitList(row["parRes"]);
    // Lists count from 1, so size() + 1 is the position of the group being added: the first group
    // of codes takes names[1], the second names[2].
    for (const Value& codes : util::splitList(row["par"]).items())
        subCategories.push({{"name", names[subCategories.size() + 1]}, {"codes", util::splitList(codes, ",")}});
    return subCategories;
}

}  // namespace

void MarketView::build(Node view) {
    view_ = view;
    listings_ = Com_listView(view.get("list_sell"), List{}, {.repeatX = kColumns, .repeatY = kRows}, showListing);
    listings_.setNoMove(true);

    search_name_ = view.get<EditBox>("img_sousuobg").setPlaceholder(LangConst("search"));
    view.get("btn_sousuo").onClick([this] { searchPage(1); });
    auto sort = [this](const Value& order) {
        search_type_ = order.i();
        searchPage(1);
    };
    dropDown(view.get("img_paixu"),
             {.choices = DropDown::numbered(List{LangConst["search_txt2"], LangConst["search_txt1"]}, 0),
              .chosen = search_type_,
              .picked = sort,
              .list = "list_paixu"});
    view.get("btn_fanye_zuo").onClick([this] { searchPage(std::max(1, curPage_ - 1)); });
    // On the last page the number stays, but the search is still sent, so the arrow then works as
    // a refresh. The left arrow does the same on page 1.
    view.get("btn_fanye_you").onClick([this] { searchPage(curPage_ < total_pages_ ? curPage_ + 1 : curPage_); });
    buildCategories();
}

// Categories -----------------------------------------------------------------------------------------------------

void MarketView::buildCategories() {
    List rows;
    for (const auto& [key, row] : GameConfigManager::getAuctionRole().fields()) rows.push(row);
    // The rows are copied to a list and sorted because the buttons must follow "index", not the
    // order of the config's fields.
    rows.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });

    Node model = view_.get("btn_1ji");
    for (const Value& row : rows.items()) {
        Node button = model.parent().add(model.clone());
        button.get<Text>("title").set(row["subtitle"]);
        categories_.push_back({button, subCategoriesOf(row)});
        // Taken after push_back, the size is the button's own position counted from 1, as
        // openCategory expects.
        button.onClick([this, position = static_cast<int>(categories_.size())] { openCategory(position); });
    }
    // The model served as the pattern for the clones and would otherwise remain as an extra
    // button.
    model.remove();

    subCategories_ = Com_listView(view_.get("lay_liebiao_2ji"), List{}, [](Node cell, const Value& subCategory) {
        cell.get<Text>("title").set(subCategory["name"]);
    });
    subCategories_.addSelectListener([this](Node, const Value& subCategory) {
        search_addlist_ = subCategory["codes"];
        // search sends text and codes together, so an old text would go on narrowing the newly
        // picked sub-category.
        search_name_.set("");
        searchPage(1);
    });
}

void MarketView::openCategory(int position) {
    // Positions count from 1. With no categories at all, this return also keeps placeCategories
    // from calling front() on an empty vector.
    if (position > static_cast<int>(categories_.size())) return;
    placeCategories(position);
    subCategories_.setData(categories_[static_cast<size_t>(position - 1)].subCategories).jumpToTop().setSelected(1);
}

// Those up to the open one stand at the top, the others at the bottom, and its sub-categories between them.
void MarketView::placeCategories(int open) {
    constexpr float kMargin = 3;
    int count = static_cast<int>(categories_.size());
    float height = view_.get("lay_liebiao_1ji").height();
    float step = categories_.front().button.height() + kMargin;
    for (int position = 1; const Category& category : categories_) {
        bool isOpen = position == open;
        // With height 500, buttons of 47 and so a step of 50, five categories and the second open,
        // the y values are 453, 403, 100, 50 and 0.
        float y = position <= open ? height + kMargin - step * static_cast<float>(position) : step * static_cast<float>(count - position);
        category.button.setAnchor({0, 0}).setPosition(0, y);
        showSelected(category.button, isOpen);
        category.button.get("title").setColor(isOpen ? Const::TAB_SELECTED_COLOR : Const::TAB_DEFAULT_COLOR);
        category.button.get("img_zhankai").setVisible(isOpen);
        category.button.get("img_shouqi").setVisible(!isOpen);
        ++position;
    }
    // The sub-list gets what the buttons leave over. In the same example it is 500 - 250 = 250
    // high and starts at 150, so it ends at 400, a margin of 3 below the second button.
    subCategories_.setSize({subCategories_.width(), height - step * static_cast<float>(count)});
    subCategories_.setAnchor({0, 0}).setPosition(0, step * static_cast<float>(count - open));
}

// Listings -------------------------------------------------------------------------------------------------------

void MarketView::search() const { net().sendAucionSearchMsg(search_name_.text(), search_type_, search_addlist_, curPage_); }

void MarketView::searchPage(int page) {
    curPage_ = page;
    search();
}

void MarketView::showListings(const Value& answer) {
    // 13 listings make 3 pages, as 13 / 6 is rounded up. No listings still count as 1 page, so the
    // display never reads 1/0.
    total_pages_ = std::max(1, Value(std::ceil(answer["totalCount"].num() / (kColumns * kRows))).i());
    // searchPage lowers curPage_ to the last page, so the same total does not set off another
    // request. The page text below already shows the new number.
    if (curPage_ > total_pages_) searchPage(total_pages_);     // the last listing of the last page was sold
    listings_.setData(answer["list"]);
    view_.get<Text>("txt_yeshu").set(formatText("%d/%d", {curPage_, total_pages_}));
}
