// Cards that are bought with copies of another card and card-spirit value, in groups behind tabs.
#include "app/manager/config/treasures.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/panels/cards/cards.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Cards;

// Offers the exchange recipes of one group at a time and asks the server to make the card of the
// recipe that is clicked. The groups become tabs, and the selected tab hands its rows to the
// recipe list, so recipes_ has to exist before tabs_ selects its first entry. A finished exchange
// and the callback of followCards both end in refresh, which renews costs and dots.
class Panel_shenka_exchange : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shenka_shop.csb");
        List groups;
        for (const auto& [type, group] : GameConfigManager::getCardExchangeInfo().fields()) groups.push(group);
        groups.sort([](const Value& a, const Value& b) { return a["type"].num() < b["type"].num(); });

        recipes_ = Com_listView(widget.get("list_card"), List{}, [this](Node cell, const Value& recipe) { showRecipe(cell, recipe); });
        tabs_ = Com_listView(widget.get("list_tab"), groups, [](Node cell, const Value& group) {
            cell.get<Text>("title").set(group["title"]);
            RedNodeManager::showRed(cell, RedNodeManager::getFusionCards().has(group["type"]));
        });
        tabs_.addSelectListener([this](Node, const Value& group) { recipes_.setData(group["list"]).jumpToTop(); }).setSelected(1);
        followSpirit(widget.get("txt_exp"));
        followCards(widget, [this] { refresh(); });
        return widget;
    }

private:
    void showRecipe(Node cell, const Value& recipe) {
        const Value made = recipe["id"];
        // The text holds the id of the card to pay with, then the number needed. With "501,3" and
        // two copies held, the cell shows (2/3) in the colour of an unmet cost.
        const Value cost = util::splitList(recipe["item1"], ",");
        const int held = copiesOf(cost[1]);
        cell.get<Text>("txt_name").set(ItemConst::getItemName(made)).setColor(MyUtil::getItemQualityColor4b(made));
        cell.get<UIRichText>("txt_card")
            .setString(formatText("%s<font color='%s'>(%d/%s)</font>",
                                  {ItemConst::getItemRichName(cost[1]) + ":", metColor(held >= cost[2].num()), held, cost[2]}));
        cell.get<Text>("txt_cost")
            .set(recipe["needMoney"].str() + LangConst("common_card_exp"))
            .setColor(metTint(spirit() >= recipe["needMoney"].num()));
        MyUtil::setItemInfo(cell.get("node_item"), {.id = made, .count = 1, .is_bind = true});
        cell.get("btn_exchange").onClick([this, made] {
            // The fusion page sends the same request, so the empty store step keeps the answer
            // from being taken up by another composer.
            ask(C_325_EqupCompose, {{"realId", made}, {"count", 1}, {"isBinded", 1}}, {.store = [] {}, .draw = [this] { refresh(); }});
        });
    }

    void refresh() const {
        recipes_.refresh();
        // The tab cells draw their dots from getFusionCards, so they are redrawn after this check
        // has run and not before.
        RedNodeManager::checkCardShop();
        tabs_.refresh();
    }

    Com_listView tabs_, recipes_;
};
PANEL(Panel_shenka_exchange);
