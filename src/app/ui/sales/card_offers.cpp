/*
 * Chooses one offer for each slot out of all rows and lists them as cards with price and button.
 * Nothing about purchases is stored: isBought is asked at each drawing, so show has to be called
 * again after one. A row without "showCondition" belongs to the first tier, one with it to the
 * second.
 */
#include "app/ui/sales/card_offers.h"

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/config/treasures.h"
#include "app/myutil/gray.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/attributes/card_attributes.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/cost_line.h"

constexpr int kSlots = 6;

int CardOffers::getSkLevel() const {
    // One unbought card of the first tier is enough for 1: with five of six bought the answer is
    // still 1.
    for (const Value& row : rows.items())
        if (!row["showCondition"] && !isBought(row["id"])) return 1;
    return 2;
}

Value CardOffers::getSkData(int slot) const {
    Value bought;
    for (const Value& row : rows.items()) {
        if (row["showArea"] != slot) continue;
        // Take card A and card B, which has A as its condition. While A is unbought, A is
        // returned. Afterwards A is only remembered and B is returned, even once B is bought too.
        // Without a B the slot falls back to A, and a slot without rows gives an empty value,
        // which show leaves out.
        if (row["showCondition"] ? isBought(row["showCondition"]) : !isBought(row["id"])) return row;
        if (!row["showCondition"]) bought = row;
    }
    return bought;
}

void CardOffers::show(Node page) const {
    constexpr int kTitlePictures = 7;
    int level = getSkLevel();
    // The title pictures follow those of the tiers in number: level 1 takes "czth_bg_8.png" and
    // level 2 "czth_bg_9.png".
    showWordedArt(page.get("bg_title"), formatText("czth_bg_%d.png", {kTitlePictures + level}), LangConst["txt_czth_2"][level].str());

    Value offers = List{};
    for (int slot = 1; slot <= kSlots; ++slot)
        if (Value offer = getSkData(slot)) offers.push(offer);
    // The cells draw from a copy of this object, so it need not outlive the call.
    Com_listView(page.get("listview"), offers, {.hideTailItem = true, .fadeIn = false},
                 [self = *this](Node cell, const Value& offer) { self.showOffer(cell, offer); });
}

void CardOffers::showOffer(Node cell, const Value& offer) const {
    Value card = GameConfigManager::getCardInfo(offer["rewardPar"][1][1]);
    int tier = offer["showCondition"] ? 2 : 1;
    bool bought = isBought(offer["id"]);

    cell.get<Text>("txt_name").set(card["bossName"]).setColor(Const::color_quality_4b[card["lv"].i()]);
    showCardPicture(cell.get("img_card"), card);
    showWordedArt(cell.get("img_q"), formatText("czth_bg_%d.png", {tier}), "", tier == 1 ? "button" : "button.danger");
    cell.get<UIRichText>("txt_con").setString(LangConst["txt_czth_2"][tier]);
    showCardAttributes(cell, card, 0);
    CostLine(cell.get("txt_gold")).showPrice({offer["completeConditionPar"][pricePlace]});

    cell.get("lay_card").setGray(bought);
    cell.get("txt_gold").setGray(bought);
    cell.get("img_get").setVisible(bought);
    Node button = cell.get("btn_buy").onClick([buy = buy, offer] { buy(offer); }).setVisible(!bought);
    MyUtil::setButtonEnable(button, !bought);
}
