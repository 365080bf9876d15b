/*
 * Shows the unworn cards as a list of cells filtered by tier and by the page's own test. A change
 * of the filter or of the cards leads to refresh(), which has cells() collect the records anew and
 * pad them with empty ones, and showCell() then draws each.
 */
#include "app/panels/cards/card_grid.h"

#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

constexpr size_t kCapacity = 210, kLeastCells = 211;

void CardGrid::init(Node page, Options options) {
    constexpr double kBuildDelay = 1.0 / 40;
    page_ = page;
    options_ = std::move(options);
    const List tiers{"全部", "一品", "二品", "三品", "四品", "五品", "六品", "七品"};
    dropDown(page.get("img_filter"), {.choices = DropDown::numbered(tiers, 0), .picked = [this](const Value& tier) {
        tier_ = tier.i();
        refresh();
        list_.jumpToTop();
    }});
    page.after(kBuildDelay, [this] { build(); });
    // The cards can change before build() has run. refresh() then does nothing, and build() ends
    // with a refresh of its own.
    Cards::followCards(page, [this] { refresh(); });
}

void CardGrid::build() {
    list_ = Com_listView(page_.get("list_bag"), List{}, {.delayRender = true, .fadeIn = false}, [this](Node cell, const Value& record) {
        showCell(cell, record);
    });
    refresh();
}

void CardGrid::refresh() const {
    if (list_) list_.setData(cells());
}

Value CardGrid::cells() const {
    const Value listed = Cards::records([this](const Value& card) {
        return (!tier_ || card["rank"] == tier_) && (!options_.lists || options_.lists(card));
    });
    // Count before padding: with 3 cards this shows 3/210, while the list below grows to 211
    // cells.
    page_.find("txt_count").as<Text>().set(formatText("%d/%d", {listed.size(), kCapacity}));
    fillUp(listed, kLeastCells);
    return listed;
}

void CardGrid::showCell(Node cell, const Value& record) const {
    std::function<void()> tapped;
    if (options_.tapped) tapped = [this, record] { options_.tapped(record); };
    // A padded cell has no id, so isChosen is not asked about it.
    Cards::showRecord(cell, record, std::move(tapped)).setSelected(record["id"] && options_.isChosen && options_.isChosen(record));
}
