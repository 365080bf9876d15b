/*
 * Fills a shop cell from a Goods: item, name, price, badge, limit and buy button. The price goes
 * through a CostLine, so its colour follows the purse after show has returned. Sold out swaps
 * btn_buy for img_buy, while "enabled" only changes the state of the button.
 */
#include "app/ui/widgets/goods_cell.h"

#include "app/myutil/colored.h"
#include "app/myutil/gray.h"
#include "app/myutil/items.h"
#include "app/myutil/texts.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/widgets/old_price.h"

static std::string limitText(const char* label, bool open, const std::string& count) { return std::string(label) + colored(count, open); }

std::string GoodsCell::left(const Value& count) { return limitText("剩余：", count.num() > 0, numberText(count.num())); }

// Open only below the limit: 4 of 5 is, 5 of 5 is not.
std::string GoodsCell::bought(const Value& count, const Value& limit) {
    return limitText("限购：", count.num() < limit.num(), numberText(count.num()) + "/" + limit.str());
}

const GoodsCell& GoodsCell::show(const Goods& goods) const {
    MyUtil::setItemInfo(find("node_item"), {.id = goods.id, .count = goods.count});
    Node name = find("txt_name");
    showWords(name, goods.name.empty() ? ItemConst::getItemName(goods.id) : goods.name);
    name.setColor(MyUtil::getItemQualityColor4b(goods.id));
    const CostLine price(find("txt_price"));
    if (goods.price.amount) price.showPrice(goods.price);
    else price.showText("");
    showOldPrice(goods.oldPrice);
    showBadge(goods);
    showWords(find("txt_limit"), goods.limit);

    Button buy = find("btn_buy").as<Button>();
    showTitle(buy, goods.buyTitle);
    buy.onClick(goods.buy).setVisible(!goods.soldOut);
    MyUtil::setButtonEnable(buy, goods.enabled);
    find("img_buy").setVisible(goods.soldOut);
    return *this;
}

// The :: reaches the free function; without it the name would find this member.
void GoodsCell::showOldPrice(const Value& price) const { ::showOldPrice(*this, price); }

// The art of a discount has its words on it.
void GoodsCell::showBadge(const Goods& goods) const {
    constexpr double kFullPrice = 10;
    Image badge = find("img_zhekou").as<Image>();
    // A badge text of its own outweighs the discount.
    bool reduced = goods.badge.empty() && goods.discount > 0 && goods.discount < kFullPrice;
    badge.setVisible(reduced || !goods.badge.empty());
    // A discount of 8 tries img_8zhe.png. If that doesn't load, the plain picture takes its place
    // and the words "8折" are written on it.
    bool drawn = reduced && badge.load("img_" + numberText(goods.discount) + "zhe.png").loaded();
    if (!drawn) badge.load("button.danger");
    const std::string words = reduced ? numberText(goods.discount) + "折" : goods.badge;
    showWords(badge.child("txt_zhekou"), drawn ? "" : words);
}
