// The pop-ups that offer to use a new item or to wear better equipment. Either one blocks both kinds; what comes
// meanwhile waits, and each pop-up asks for the next when it closes.
#pragma once
#include <string>

#include "core/value.h"

struct ItemTips {
    Value newItemTips = List{}, hightEquips = List{};          // items that wait, oldest first

    void checkIsTipsItem(const Value& item);
    void checkIsNextNewItem();
    void checkIsDanSuiPian(const Value& item);     // the fragment of level pills shows as an offer to compose
    void checkItemTipsByLevel();
    bool checkIsInTips(const Value& realId) const;
    void checkIsAutoUseItem();                     // after login
    std::string isShenLuMaxByItem(const Value& itemId) const;  // why the item has no use any more, or ""
    bool checkIsShenShou(const Value& itemId) const;           // false: it would wake a sleeping divine beast
    bool checkIsHaveTitle(const Value& itemId) const;          // the title or fashion that it gives is owned

    bool checkIsHighterEquip(const Value& item);   // true when the pop-up opened or the item waits for it
    void checkIsNextHightEquip();
};
