/*
 * Offers what spirit stones pay for in two lists: goods at a price, and equipment composed from
 * materials. StoneShop filters and sorts the configured goods, and a click on one checks its
 * purchase limits before the offer to buy opens. StoneForge pairs a column of groups with the
 * recipes of the selected group, and its button hands the recipe to the callback given at
 * construction. Prices and materials are coloured by what the player holds when a cell is drawn,
 * so the owner has to call refresh after stones or items change.
 */
#include "app/panels/cross_server/stone_goods.h"

#include <algorithm>
#include <set>

#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/server_days.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/recipe_groups.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"
#include "core/durations.h"

double spiritStones() { return playerValue(Const::attr_lingshi_count); }

namespace {

// Both numbers pick rows from the configuration; kShopType also goes along with the purchase as
// "bType".
constexpr int kShopType = 100, kCompositeType = 150;

// The shop -------------------------------------------------------------------------------------------------------

// How many may still be bought; below 0: no limit of that kind.
struct Limits {
    explicit Limits(const Value& goods) : today(of(goods["personLimitCount"])), forLife(of(goods["lifeCount"])) {}
    // A missing counter means no limit and becomes -1, while a counter of 0 stays 0 and means sold
    // out.
    static int of(const Value& counter) { return counter ? counter.i() : -1; }

    // If one limit is missing, max picks the other: -1 and 5 give 5. With both, the tighter one
    // counts: 3 and 5 give 3. With neither the result is -1.
    int most() const { return today < 0 || forLife < 0 ? std::max(today, forLife) : std::min(today, forLife); }

    std::string text() const {
        if (most() < 0) return "";
        // Equal counters need one line, not two. With 2 left today and 5 for life, the last case
        // shows both.
        if (forLife < 0 || forLife == today) return formatText("今日剩余购买:<font color='%s'>%d</font>", {metColor(today > 0), today});
        if (today < 0) return formatText("限购:<font color='%s'>%d</font>", {metColor(forLife > 0), forLife});
        return formatText("限购:<font color='%s'>%d</font><br/>今日剩余购买:<font color='%s'>%d</font>",
                          {metColor(forLife > 0), forLife, metColor(today > 0), today});
    }

    int today, forLife;
};

void buy(const Value& goods) {
    // Three cases: 0 refuses, a number above 0 goes along as limit_count, and -1 sends an empty
    // limit_count.
    int most = Limits(goods).most();
    if (most == 0) return net().showErrTxt("超出购买数量");
    offerToBuy(goods["itemId"], 1,
               {{"bType", kShopType}, {"moneyType", goods["moneyType"]}, {"limit_count", most > 0 ? Value(most) : Value()}});
}

void showGoods(Node cell, const Value& goods) {
    Value item = goods["itemId"];
    MyUtil::setItemInfo(cell.get("item_icon"), {.id = item, .is_bind = true});
    showItemName(cell.get("txt_name"), item);
    Text price = cell.get<Text>("txt_score").set(goods["currPrice"].str() + LangConst["common_lingshi"].str());
    // Too few stones turn the price red, but the cell can still be clicked.
    price.setColor(spiritStones() >= goods["currPrice"].num() ? Color::hex(0xE6D4BD) : Const::COLOR_RED);
    cell.get<UIRichText>("txt_node").setString(Limits(goods).text());
    cell.get("button").onClick([goods] { buy(goods); });
}

// Composing ------------------------------------------------------------------------------------------------------

std::string materialLines(const Value& recipe) {
    std::string lines = "合成材料:";
    for (const MyUtil::ItemInfo& material : MyUtil::itemsOf(recipe["item1"])) {
        // Each material is shown as held over needed: 3 of 5 gives "(3/5)", in the colour for a
        // need not met.
        int held = net().getItemCountAll(material.id);
        lines += "<br/>" + ItemConst::getItemRichName(material.id, ItemConst::ownJob, true) +
                 formatText("<font color='%s'>(%d/%d)</font>", {metColor(held >= material.count.i()), held, material.count});
    }
    Value price = recipe["needMoney"];
    return lines + "<br/>" + formatText("<font color='%s'>%d灵石</font>", {metColor(spiritStones() >= price.num()), price.num()});
}

}  // namespace

// The list is created empty with its cell function, and refresh fills it.
StoneShop::StoneShop(Node list) : list_(list, List{}, {.spaceX = 3, .spaceY = 3, .fadeIn = false}, showGoods) { refresh(); }

void StoneShop::refresh() const {
    List offered;
    for (const auto& [id, goods] : GameConfigManager::getAllGoodsInfo().fields())
        if (goods["type"] == kShopType && goods["showDay"].num() * kDayMs <= game::getSvrSkipTime()) offered.push(goods);
    // The configuration is walked by id, so the display order has to come from "index".
    offered.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
    list_.setData(offered);
}

StoneForge::StoneForge(Node area, std::function<void(const Value& recipe)> compose) : compose_(std::move(compose)) {
    // recipes_ has to exist before a group is selected, since the listener below fills it.
    recipes_ = Com_listView(area.get("list_hecheng"), List{}, {.spaceX = 3, .spaceY = 3, .fadeIn = false},
                            [this](Node cell, const Value& recipe) { showRecipe(cell, recipe); });
    groups_ = Com_listView(area.get("list_type"), recipeGroups(kCompositeType), [](Node cell, const Value& group) {
        cell.get<Text>("txt_name").set(group["name"]);
    });
    showScrollHint(groups_, area.get("img_arrow"));
    // The listener is added before the first group is selected, so that this selection fills the
    // cards too. A new group starts at the top, not where the last one was scrolled to.
    groups_.addSelectListener([this](Node, const Value& group) { recipes_.setData(group["subList"]).jumpToTop(); }).setSelected(1);
    refreshDots();
}

void StoneForge::showRecipe(Node cell, const Value& recipe) const {
    MyUtil::setItemInfo(cell.get("item_icon"), {.id = recipe["id"]});
    cell.get<Text>("txt_name").set(recipe["typeName2"]);
    cell.get<UIRichText>("txt_materials").setString(materialLines(recipe));
    Node button = cell.get("button").onClick([this, recipe] { compose_(recipe); });
    // The button depends on whether the product beats what the player wears. Missing materials do
    // not disable it; they show in the colours of materialLines.
    const bool isOfUse = net().isBatterthanWear(recipe["id"], true);
    MyUtil::setButtonEnable(button, isOfUse);
    cell.get("txt_no_better").setVisible(!isOfUse);
}

void StoneForge::refreshDots() const {
    std::set<int> marked;
    // The keys of the fusion state are product ids, and other kinds of recipe are among them,
    // hence the check of the type. Several products of one group mark it once.
    for (const auto& [product, possible] : RedNodeManager::getFusionState().fields())
        if (Value recipe = GameConfigManager::getGameCompositeById(product.text()); recipe["type"] == kCompositeType)
            marked.insert(recipe["sortIndex"].i());
    // Visits the unmarked groups as well, so that a dot from an earlier call is switched off.
    // Items and data are both counted from 1.
    for (int index = 1; index <= groups_.getItemNums(); ++index)
        RedNodeManager::showRed(groups_.getItemAtIndex(index), marked.contains(groups_.getData()[index]["sortIndex"].i()));
}
