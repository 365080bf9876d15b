// The dots of the divine cards.
#include "app/manager/red_dots/growth_steps.h"

#include "app/const/item_types.h"
#include "app/const/system_ids.h"
#include "app/manager/guide/hint_table.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/net/state/card_places.h"
#include "app/server_days.h"

namespace RedNodeManager {

static bool composingHasCome() { return game::getSvrOpenDay() >= dayIn("shenkaOpen"); }

// Stops at the first reason found, so the later checks may not redraw their own dots;
// handleCardOpend runs all three. A forced dot counts only once the card system is open.
bool checkMainCardBtn() {
    bool canDoSomething = checkCard() || checkCardShop() || net().mCardTiQu || checkCardComPose();
    return checkAddOrRemove("mainSK", canDoSomething || (isOpenById(SystemId::kCards) && isForceShowRed(SystemId::kCards)));
}

// Calls each check by itself, so that all the tabs are drawn. The true keeps checkCard from
// passing its answer on to the guide when the window opens.
void handleCardOpend() {
    checkCard(true);
    checkCardComPose();
    checkCardShop();
}

// Once composing has opened, its tab pushes that of the exchange one place down.
void refreshCardData() {
    if (RedNodeRow* row = getRedNodeData("cardShop")) row->node = composingHasCome() ? "listview/5" : "listview/4";
}

// noNotify holds back only the guide's hint; the dot is drawn and the answer returned either way.
bool checkCard(bool noNotify) {
    auto isBetter = [](const Value& item, const Value&) { return beatsWornCard(getCardInfo(item["id"])); };
    bool red = checkAddOrRemove("cardInfo", isOpenById(SystemId::kCards) && bagHas(isBetter, ItemConst::cardIndex));
    if (!noNotify) GuideManager::checkStrongCardWear(red);
    return red;
}

// A card of grade 3 can still be fused, one of grade 4 cannot. An item without card data is
// refused first.
bool canBeFused(const Value& card) {
    constexpr int kTopGrade = 4;                   // the highest that fusion makes
    return card && card["lv"].i() < kTopGrade;
}

// Draws the dot and also returns the card that was found. The test fills the result in as it
// accepts a card; before composing has opened the bag is not searched, and the result stays as it
// was made.
CardToCompose checkCardComPose() {
    constexpr int kTopQuality = 5;
    CardToCompose card;
    auto canCompose = [&card](const Value& item, const Value& row) {
        // The copies must lie together in one bag entry, since counts of several entries are not
        // added up.
        if (row["quality"].i() >= kTopQuality || item["count"].i() < kCopiesOfAFusion || !canBeFused(getCardInfo(item["id"]))) return false;
        card = {true, row["quality"].i()};
        return true;
    };
    checkAddOrRemove("cardFusion", composingHasCome() && bagHas(canCompose, ItemConst::cardIndex));
    return card;
}

// The price has two parts and both must be met: the experience in "needMoney" and the cards in
// "item1", whose second field is the id and third the number.
static bool canExchange(const Value& recipe) {
    Value cost = util::splitList(recipe["item1"], ",");
    return reaches(attr_shenka_exp, recipe["needMoney"]) && net().getItemCountById(ItemConst::cardIndex, cost[1]) >= cost[2].num();
}

bool checkCardShop() {
    // Both names stand for the same record, so what is filled in below is what getFusionCards
    // gives out. Each check starts it anew, and with the system closed it stays empty.
    Value affordable = kept().have_list = Record{};
    if (!isOpenById(SystemId::kCards)) return checkAddOrRemove("cardShop", false);
    for (const auto& [type, group] : getCardExchangeInfo().fields())
        for (const Value& recipe : group["list"].items()) {
            if (!canExchange(recipe)) continue;
            // A type gets its entry only with its first affordable recipe. So a record that is not
            // empty means that something can be exchanged, which the dot relies on.
            if (!affordable.has(type)) affordable.set(type, Record{});
            affordable[type].set(recipe["id"], recipe);
        }
    return checkAddOrRemove("cardShop", !affordable.empty());
}

// Runs the check first if no list has been kept yet; later calls take the list of the last check.
Value getFusionCards() {
    if (!kept().have_list) checkCardShop();
    return kept().have_list;
}

// When they are asked again --------------------------------------------------------------------------------------

static const GuideManager::HintRows hints{
    {"cardwear", "player_up_card_wear", {"Panel_shenka"}},
    {"cardget", "player_up_card_get", {"Panel_shenka", 3}},
};
// The place of the exchange tab depends on the server day, so it is set at login and again
// whenever the day changes.
static const Hearings hearings{
    {EVENT_LOGIN_INIT_RESP, [](const Value&) { refreshCardData(); }},
    {EVENT_DAY_UPDATE, [](const Value&) { refreshCardData(); }},
    {S_2159_KapailianhuaResp, GuideManager::refreshCardData},
};
// checkCard and checkCardComPose are wrapped, as the one takes an argument and the other returns a
// card and not a bool.
static const Watches watches{
    {.check = handleCardOpend, .windows = {"Panel_shenka"}},
    {.check = checkMainCardBtn, .behindSwitch = 14},
    {.check = [] { checkCard(); }, .material = isOfType<ItemType::kCard>, .within = {checkMainCardBtn}},
    {.check = checkCardShop, .material = isOfType<ItemType::kCard>, .values = {attr_shenka_exp}, .within = {checkMainCardBtn}},
    {.check = [] { checkCardComPose(); }, .material = isOfType<ItemType::kCard>, .within = {checkMainCardBtn}},
};

}  // namespace RedNodeManager
