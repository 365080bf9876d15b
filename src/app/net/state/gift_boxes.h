// Gift boxes that treasure digging found and nobody opened yet, and the tip ball that leads to them.
#pragma once
#include "core/value.h"

struct GiftBoxState {
    Value giftList = List{};                       // {boxType, boxId}; the id is the place in the list, from 0

    const Value& getGiftList() const { return giftList; }
    void initGiftList(const Value& login) const;
    void addGiftBox(const Value& found) const;
    void addGiftBoxAndOpen(const Value& found) const;
    void sendOpenGiftBox(const Value& boxId, const Value& boxType) const;
    void sendDelGiftBox(const Value& boxId) const;
    void showGiftButton() const;
    void removeGiftBox(const Value& gone) const;
};
