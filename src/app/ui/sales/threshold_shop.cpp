/*
 * Draws goods from the offers a subclass lists, the purchases made so far and what is still to be
 * recharged. Counts arrive through takeCounts(), which redraws; a tap goes through buy(), which
 * sends the subclass's order and then raises the count locally. FlashShop takes its offers from
 * config rows, and marks goods as seen when they are drawn or bought.
 */
#include "app/ui/sales/threshold_shop.h"

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/recharge.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/window.h"

using namespace Const;
using GameConfigManager::getFkmsDataByIndex;

void ThresholdShop::build(const std::string& layout) {
    widget = LayerManager::LoadWidget(layout);
    cards_ = Com_listView(widget.get("list"), Value::list(), [this](Node cell, const Value&, int position) {
        showCard(cell, shown_[static_cast<size_t>(position) - 1]);
    });
    on(EVENT_ATTRIBUTE_CHANGE, EventLines::ifRecharged([this] { query(); }));
}

void ThresholdShop::takeCounts(const Value& list, Key goodsId, Key count) {
    // Cleared first, so goods that the new list leaves out count as not bought.
    data_info_.clear();
    for (const Value& entry : list.items()) data_info_[entry[goodsId].str()] = entry[count].i();
    updateUI();
}

int ThresholdShop::boughtOf(const Value& goodsId) const {
    const auto found = data_info_.find(goodsId.str());
    return found == data_info_.end() ? 0 : found->second;
}

bool ThresholdShop::isSoldOut(const Offer& offer) const { return boughtOf(offer.id) >= offer.limit.i(); }

void ThresholdShop::updateUI() {
    // Replaced before setData(), because the cells look up their offers here by position.
    shown_ = offers();
    cards_.setData(shown_.size());
    if (!shown_.empty()) showNeed(EventLines::stillToRecharge(shown_.back().threshold));
}

void ThresholdShop::showCard(Node cell, const Offer& offer) {
    GoodsCell::Goods card = offer.card;
    card.limit = GoodsCell::bought(boughtOf(offer.id), offer.limit);
    card.soldOut = marksSoldOut() && isSoldOut(offer);
    // Depends on the recharge alone; a reached limit is told by soldOut.
    card.enabled = EventLines::stillToRecharge(offer.threshold) == 0;
    // The id is copied, since offer refers into shown_, which the next update replaces.
    card.buy = [this, id = offer.id] { buy(id); };
    GoodsCell(cell).show(card);
}

void ThresholdShop::buy(const Value& goodsId) {
    // The count is kept apart from the drawing, so a purchase can be recorded without a redraw.
    // Goods without an entry start from 0 and become 1.
    auto store = [this, goodsId] {
        ++data_info_[goodsId.str()];
        onBought(goodsId);
    };
    const Order order = orderOf(goodsId);
    ask(order.request, order.body, {.store = store, .draw = [this] { updateUI(); }});
}

// The flash sales ------------------------------------------------------------------------------------------------

void FlashShop::build(const std::string& layout) {
    ThresholdShop::build(layout);
    on(EVENT_ACTIVE_FKMS, [this](const Value& event) { dealMsg2109(event); });
}

void FlashShop::query() const { net().sendPbMsg(C_2109_IdMsg, {{"strValue", activity_}}); }

void FlashShop::dealMsg2109(const Value& event) {
    const Value msg = event["msg"];
    // The event may carry the answer for another activity, whose counts must not land in this
    // shop.
    if (event["result"].i() != 0 || msg["id"] != activity_) return;
    showTime(msg["time"]);
    takeCounts(msg["list"], "strValue", "intValue");
}

std::vector<ThresholdShop::Offer> FlashShop::offers() const {
    std::vector<Offer> found;
    for (const Value& row : getFkmsDataByIndex(index_, activity_).items()) {
        const GoodsCell::Goods card{
            .id = row["itemId"],
            .count = row["itemCount"],
            .price = {row["price"]},
            .oldPrice = row["oldPrice"],
            .discount = row["discount"].num()};
        // Filled by position: "recharge" becomes the threshold.
        found.push_back({row["id"], row["limit"], row["recharge"], card});
    }
    return found;
}

void FlashShop::updateUI() {
    // Covers the goods of the current index_ only; those of other pages keep their dot until they
    // are shown.
    for (const Offer& offer : offers()) markSeen(offer.id);
    ThresholdShop::updateUI();
}

ThresholdShop::Order FlashShop::orderOf(const Value& goodsId) const {
    return {C_2110_Str2Msg, {{"strValue", activity_}, {"strValue2", goodsId}}};
}

// An activity that has ended gets no record by this.
void FlashShop::markSeen(const Value& goodsId) const {
    ActiveManager::updateSubActiveStatus(activity_, goodsId, Active_HasGet, true, true);
}

bool hasUnseenGoods(const Value& activity, int page) {
    for (const Value& row : getFkmsDataByIndex(page, activity).items())
        if (ActiveManager::getSubActiveStatus(activity, row["id"]) == Active_CanGet) return true;
    return false;
}
