// Puts a stack of the bag, or some of it, up for sale: {itemId, posX, posY, realId}.
#include <climits>
#include <cmath>

#include "app/manager/config/globals.h"
#include "app/manager/config/items.h"
#include "app/manager/item_actions/item_refs.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/window.h"

// Offers a bag stack, or part of it, at a price per piece. onUpdate keeps a copy of the item and
// sets up the count picker, and edits of the price or the count lead to showTotal. sell then
// compares the copy with what the slot holds now, checks the numbers, sends the total and closes.
class Panel_auction_shelves : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_maket_shangjia.csb");
        price_ = widget.get<EditBox>("edit_danjia").setPlaceholder(LangConst("input_money")).setAlign(Align::Centre);
        price_.onEvent([this](std::string_view) { showTotal(); });
        widget.get("btn_shangjia").onClick([this] { sell(); });
        on(EVENT_AUCTION_MYLIST, [this] { close(); });
        return widget;
    }

    void onUpdate(const Value& place) override {
        item_ = itemAt(place).copy();
        if (!item_) return close();
        showItemRecord(widget.get("Node_1"), item_);
        showItemName(widget.get("txt_itemname"), item_["id"]);
        count_ = CountPicker(widget.get("lay_count"), {.most = item_["count"].i(), .changed = [this] { showTotal(); }});
    }

private:
    static constexpr int kLeastPrice = 2;

    static Value itemAt(const Value& place) {
        return place["realId"] ? net().getItemByRealId(place["posX"], place["realId"].str()) : CmdManager::itemAt(place);
    }

    // Drops fractions, so 2.9 counts as 2. Text that is no number gives NAN, which callers have to
    // test for.
    double price() const { return std::floor(numberOf(price_.text(), NAN)); }

    void showTotal() {
        constexpr double kHair = 1e-6;             // 100 x 0.07 is a hair above 7
        if (std::isnan(price())) return;
        double total = price() * count_.count();
        // Other fractions still round up: at a rate of 0.05, a total of 50 gives 2.5 and a fee of
        // 3.
        double fee = std::ceil(total * GameConfigManager::getGlobalPars("auctionServiceCharge").num() - kHair);
        widget.get<Text>("txt_zongjia").set(total);
        // With a total of 0, ceil turns the small negative number into -0, and this makes it a
        // plain 0.
        widget.get<Text>("txt_shouxu").set(fee > 0 ? fee : 0);
    }

    void sell() {
        int container = item_["currentIndexX"].i();
        int slot = item_["currentIndexY"].i();
        Value there = net().getItemInfo(container, slot);
        // The bag may have changed while the panel was open, and an emptied or refilled slot must
        // not be sold in place of the chosen item.
        if (there["realId"] != item_["realId"]) return close();

        int count = count_.count();
        double total = price() * count;
        if (price() < kLeastPrice) return net().showErrTxt("单价最少为2钻");
        if (count < 1 || count > there["count"].i()) return refuse("no_num");
        // NAN < 2 is false, so a missing price passes the first check and is caught here. The
        // upper limit keeps the cast to int below in range: 999 pieces at 3000000 make 2997000000,
        // above 2147483647.
        if (std::isnan(total) || total > INT_MAX) return refuse("no_money");
        net().sendHangSold(slot, container, GameConfigManager::getItemInfo(item_["id"])["name"][1].str(), count, static_cast<int>(total));
        close();
    }

    static void refuse(Key text) { PromptManager::showPrompt(LangConst[text], {}, {}, {{"buttonNum", 1}}); }

    Value item_;
    EditBox price_;
    CountPicker count_;
};

static Value sample() {
    return CmdManager::refOf(bagItems([](const Value& held) { return held["isBinded"] != 1 && held["count"].num() > 1; })[1]);
}
PANEL(Panel_auction_shelves, .layerLv = 3, .shade = 0, .sample = sample);
