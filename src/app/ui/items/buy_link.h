// What goods are paid with, and the ways to the shop for an item that the player lacks.
#pragma once
#include <algorithm>
#include <optional>
#include <string>

#include "app/const/ItemConst.h"
#include "app/myutil/costs.h"
#include "app/myutil/texts.h"
#include "app/net/NetClient.h"
#include "core/format.h"

struct Currency {
    const char* picture;
    std::optional<double> held;                    // nothing: only the server knows
};

// What a goods row is paid with, by its "moneyType".
inline Currency currencyOf(const Value& moneyType) {
    enum { Money = 1, Diamonds = 2, SpiritStones = 12, Reputation = 14, Constellation = 15 };
    switch (moneyType ? moneyType.i() : Money) {
        case Money: return {"money.png", net().mMoney};
        case Diamonds: return {"zuanshi.png", net().getDiamond()};
        case SpiritStones: return {"UI3807001.png", {}};
        case Reputation: return {"icon_shengwang.png", playerValue(Const::attr_shengwang_num)};
        case Constellation: return {"xingxiuicon.png", playerValue(Const::attr_xingxiu_num)};
        default: return {"money.png", {}};
    }
}

// Opens the box in which it is bought, if the shop sells it. "terms" are further fields of EVENT_QUICK_BUY.
inline void offerToBuy(const Value& item, int count = 1, const Value& terms = {}) {
    const Record wish{{"itemId", item}, {"count", count}, {"showPanel", true}};
    for (const auto& [field, value] : terms.fields()) wish.set(field, value);
    net().dispatchEvent(EVENT_QUICK_BUY, wish);
}

// The words beside a tick that lets the server buy what is missing, with the price of one where the shop sells it.
std::string autoBuyWords(const Value& item);

// Its name as a link that offers what is missing of it, one at least.
inline std::string buyLink(const Value& item, int held, int need) {
    return formatText("<a color='%s' face='simhei.ttf' href='event:shop_%s_%d'><u>%s</u></a>",
                      {MyUtil::getItemQualityColor(item), item, std::max(1, need - held), ItemConst::getItemName(item)});
}
