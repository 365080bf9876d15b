// The dots of the divine cards.
#include "app/manager/red_dots/cards.h"

#include "app/server_days.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/net/state/card_places.h"

namespace RedNodeManager {

static bool composingHasCome() { return game::getSvrOpenDay() >= dayIn("shenkaOpen"); }

bool checkMainCardBtn() {
    bool canDoSomething = checkCard() || checkCardShop() || net().mCardTiQu || checkCardComPose();
    return checkAddOrRemove("mainSK", canDoSomething || (isOpenById("so_116") && isForceShowRed("so_116")));
}

void handleCardOpend() {
    checkCard(true);
    checkCardComPose();
    checkCardShop();
}

// Once composing has opened, its tab pushes that of the exchange one place down.
void refreshCardData() {
    if (RedNodeRow* row = getRedNodeData("cardShop")) row->node = composingHasCome() ? "listview/5" : "listview/4";
}

bool checkCard(bool noNotify) {
    auto isBetter = [](const Value& item, const Value&) { return beatsWornCard(getCardInfo(item["id"])); };
    bool red = checkAddOrRemove("cardInfo", isOpenById("so_116") && bagHas(isBetter, ItemConst::cardIndex));
    if (!noNotify) GuideManager::checkStrongCardWear(red);
    return red;
}

bool canBeFused(const Value& card) {
    constexpr int kTopGrade = 4;                   // the highest that fusion makes
    return card && card["lv"].i() < kTopGrade;
}

CardToCompose checkCardComPose() {
    constexpr int kTopQuality = 5;
    CardToCompose card;
    auto canCompose = [&card](const Value& item, const Value& row) {
        if (row["quality"].i() >= kTopQuality || item["count"].i() < kCopiesOfAFusion || !canBeFused(getCardInfo(item["id"]))) return false;
        card = {true, row["quality"].i()};
        return true;
    };
    checkAddOrRemove("cardFusion", composingHasCome() && bagHas(canCompose, ItemConst::cardIndex));
    return card;
}

static bool canExchange(const Value& recipe) {
    Value cost = util::splitList(recipe["item1"], ",");
    return reaches(attr_shenka_exp, recipe["needMoney"]) && net().getItemCountById(ItemConst::cardIndex, cost[1]) >= cost[2].num();
}

bool checkCardShop() {
    Value affordable = kept().have_list = Record{};
    if (!isOpenById("so_116")) return checkAddOrRemove("cardShop", false);
    for (const auto& [type, group] : getCardExchangeInfo().fields())
        for (const Value& recipe : group["list"].items()) {
            if (!canExchange(recipe)) continue;
            if (!affordable.has(type)) affordable.set(type, Record{});
            affordable[type].set(recipe["id"], recipe);
        }
    return checkAddOrRemove("cardShop", !affordable.empty());
}

Value getFusionCards() {
    if (!kept().have_list) checkCardShop();
    return kept().have_list;
}

}  // namespace RedNodeManager
