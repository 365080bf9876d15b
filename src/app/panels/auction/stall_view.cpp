/*
 * Shows the player's own listings beside the bag items that can be sold. build sets up both lists
 * and keeps the listings hidden until showListings gets the first answer. That answer is also the
 * store for later steps: expiredListings filters the data held by the list widget, and relistAll
 * works from the result. Taps on a row open a menu whose entries depend on whether the time has
 * run out.
 */
#include "app/panels/auction/stall_view.h"

#include "app/AppUtil.h"
#include "app/manager/CmdManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/item_actions/item_refs.h"
#include "app/myutil/colored.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/window.h"

namespace {

bool hasExpired(const Value& listing) { return listing["time"].num() <= 0; }

Value sellButton(const Value& item) { return {{"name", "上架"}, {"actType", "auctionShelves"}, {"params", CmdManager::refOf(item)}}; }

void showMenu(const Value& listing) {
    auto entry = [&](const char* name, const char* action, Key idField) {
        return Record{{"name", name}, {"type", action}, {"param", Record{{idField, listing["chrid"]}}}};
    };
    // An expired listing can be put up again, a running one can be advertised. Both entries carry
    // "chrid", but under the different field names that the two actions take.
    Value second = hasExpired(listing) ? entry("重新上架", "reAuction", "id") : entry("吆喝", "saySell", "realId");
    LayerManager::open("Panel_operation", List{entry("下架", "auctionDown", "id"), second});
}

void showListing(Node row, const Value& listing) {
    showItemRecord(row.get("node_item"), listing["item"], listing["count"]);
    showItemName(row.get("txt_name"), listing["item"]["id"]);
    row.get<Text>("txt_danjinum_0").set(listing["critrate"]);
    row.get<Text>("txt_zongjianum_0").set(listing["y"]);
    Text time = row.get<Text>("txt_time");
    // The remaining time is divided by 1000 before it is formatted, so 5400000 is passed on as
    // 5400.
    time.set(hasExpired(listing) ? LangConst("pc_14") : AppUtil::formatTimer(listing["time"].num() / 1000, AppUtil::kTwoUnits));
    time.setColor(Color::parse(hasExpired(listing) ? kNotMetColor : MyUtil::kValueColor));
    row.get("btn_caozuo").onClick([listing] { showMenu(listing); });
}

}  // namespace

void StallView::build(Node view) {
    constexpr int kLeastRows = 5;
    view_ = view;
    bag_ = BagPicker(view.get("lay_bag"), {.button = sellButton});
    showBag();
    listings_ = Com_listView(view.get("ListView_5"), List{}, {.repeatY = kLeastRows}, showListing);
    listings_.setVisible(false);
    view.get("btn_resj").onClick([this] { relistAll(); });
}

void StallView::showBag() const {
    constexpr int kLeastCells = 21;
    bag_.show(unboundBagItems(), kLeastCells);
}

void StallView::showListings(const Value& listings) {
    listings_.setData(listings).setVisible(true);
    view_.get<Text>("max_sell").set(formatText("上架物品：%d/%d", {listings.size(), GameConfigManager::getGlobalPars("auctionMaxSaleCount")}));
    // Must follow setData, since expiredListings reads the rows from the list. The button appears
    // when at least one has run out.
    view_.get("btn_resj").setVisible(!expiredListings().empty());
}

Value StallView::expiredListings() const {
    List expired;
    for (const Value& listing : listings_.getData().items())
        if (hasExpired(listing)) expired.push(listing);
    return expired;
}

void StallView::relistAll() const {
    // The two messages tell an empty stall from one whose listings are all still running.
    if (listings_.getData().empty()) return net().showErrTxt("您的摊位没有商品，请选择需要上架的道具");
    Value expired = expiredListings();
    if (expired.empty()) return net().showErrTxt("没有已下架的商品，请点击道具");
    // Sends one command for each expired listing; the running ones are left alone.
    for (const Value& listing : expired.items()) CmdManager::execute("reAuction", {{"id", listing["chrid"]}});
}
