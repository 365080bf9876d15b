/*
 * Writes costs as markup and keeps them current. The static functions text and priceText read what
 * the player holds and choose the colour at the moment they are called; showAll and showPrice hand
 * them to followWords, which calls them again whenever the bag or purse changes. showText ends
 * that following and puts fixed words in its place. The line has one follower at a time, so the
 * last show call wins.
 */
#include "app/ui/widgets/cost_line.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/TipsManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/myutil/items.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/util.h"
#include "core/format.h"

namespace {

struct Purse {
    std::string picture;
    double held = 0;
};

// Points are unknown here: they yield no picture and a holding of 0, so a price in them is judged
// against 0 unless it brings its own "held". A currency that is none of the four names is taken
// for an item's id.
Purse purseOf(const Value& currency) {
    if (currency == CostLine::kDiamonds) return {"zuanshi.png", net().getDiamond()};
    if (currency == CostLine::kMoney) return {"money.png", static_cast<double>(net().mMoney)};
    if (currency == CostLine::kFairy) return {"icon.star", playerValue(Const::attr_FairyNum)};
    if (currency == CostLine::kPoints) return {};
    return {ItemConst::getItemIconPath(currency), static_cast<double>(net().getAllItemCountById({}, currency))};
}

const char* colorOf(double held, double need) { return metColor(held >= need); }

}  // namespace

CostLine::CostLine(Node place) {
    constexpr std::string_view kName = "cost_line";
    // The place is either the rich text itself or a holder of one. The text made in a holder gets
    // a name, so that a second CostLine on the same holder finds it again.
    Node line = scene::isKind(place, "RichText") ? place : place.child(kName);
    if (!line && place) line = UIRichText::create({}, place).setName(kName);
    id_ = line.id();
}

const CostLine& CostLine::showAll(std::vector<Item> items) const {
    if (!*this) return *this;
    // Items without an id go before the counting, so two items of which one is blank still make a
    // single line with a tap on it.
    std::erase_if(items, [](const Item& item) { return item.id.str().empty(); });
    if (items.size() == 1) onClick([id = items[0].id] { TipsManager::show(id); });     // of several, each name is a link
    setTouchable(items.size() == 1);
    followWords(*this, [items = std::move(items)] {
        std::string markup;
        for (const Item& item : items) util::addPart(markup, "<br/>", text(item));
        return markup;
    });
    return *this;
}

const CostLine& CostLine::showPrice(const Price& price) const {
    if (*this) setTouchable(false);
    followWords(*this, [price] { return priceText(price); });
    return *this;
}

const CostLine& CostLine::showText(std::string_view markup) const {
    // Must come before the words: a follower left in place would write the old cost over them at
    // the next change.
    followPurse(*this, {});
    setTouchable(false);
    setString(markup);
    return *this;
}

CostLine::Item CostLine::of(const Value& cost) {
    std::vector<MyUtil::ItemInfo> items = MyUtil::itemsOf(cost);
    return items.empty() ? Item{} : Item{items[0].id, items[0].count};
}

std::string CostLine::text(const Item& item) {
    double need = item.need.num();
    double held = item.held ? item.held.num() : net().getAllItemCountById({}, item.id);
    const char* color = colorOf(held, need);
    // Capping changes only the number shown. With 8 held of 5 needed the colour is judged by 8,
    // and the text says 5.
    double counted = item.capped ? std::min(held, need) : held;
    std::string name = ItemConst::getItemRichName(item.id, ItemConst::ownJob, true, item.byQuality ? "" : color);
    // A pattern outweighs "bare", and has its blanks filled in this order.
    if (!item.pattern.empty()) return formatText(item.pattern, {name, color, counted, need});
    if (item.bare) return LangConst(held >= need ? Key("strengthens_enough") : Key("strengthens_notenough"), name, counted, need);
    return LangConst("txt_huanchong_txt_1", color, name, color, counted, need);
}

std::string CostLine::priceText(const Price& price) {
    Purse purse = purseOf(price.currency);
    std::string picture = purse.picture.empty() ? "" : formatText("<img src='%s' w='24' h='24'/> ", {purse.picture});
    const char* color = colorOf(price.held ? price.held.num() : purse.held, price.amount.num());
    return formatText("%s%s<font color='%s'>%s%s</font>", {price.label, picture, color, price.amount.num(), price.unit});
}
