// The ways to the shop for an item that the player lacks.
#pragma once
#include <algorithm>
#include <string>

#include "app/const/ItemConst.h"
#include "app/myutil/texts.h"
#include "app/net/NetClient.h"
#include "core/format.h"

// The picture of what a goods row is paid with, by its "moneyType".
inline const char* currencyPicture(const Value& moneyType) {
    switch (moneyType.i()) {
        case 2: return "zuanshi.png";
        case 12: return "UI3807001.png";           // spirit stones
        case 14: return "icon_shengwang.png";      // reputation
        case 15: return "xingxiuicon.png";         // constellation coins
        default: return "money.png";
    }
}

// Opens the box in which it is bought, if the shop sells it. "terms" are further fields of EVENT_QUICK_BUY.
inline void offerToBuy(const Value& item, int count = 1, const Value& terms = {}) {
    const Record wish{{"itemId", item}, {"count", count}, {"showPanel", true}};
    for (const auto& [field, value] : terms.fields()) wish.set(field, value);
    net().dispatchEvent(EVENT_QUICK_BUY, wish);
}

// Its name as a link that offers what is missing of it, one at least.
inline std::string buyLink(const Value& item, int held, int need) {
    return formatText("<a color='%s' face='simhei.ttf' href='event:shop_%s_%d'><u>%s</u></a>",
                      {MyUtil::getItemQualityColor(item), item, std::max(1, need - held), ItemConst::getItemName(item)});
}
