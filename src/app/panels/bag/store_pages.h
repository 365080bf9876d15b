// The pages of the warehouse, counted from 1: ten that open with the VIP level, then five of the black card.
#pragma once
#include <string>

struct StorePage {
    static constexpr int kNormalPages = 10, kBlackCardPages = 5, kCount = kNormalPages + kBlackCardPages;
    int number = 1;

    bool isBlackCard() const { return number > kNormalPages; }
    int storeType() const { return isBlackCard() ? 2 : 1; }
    int container() const;
    int getStoreIndex() const { return number - 1 - (isBlackCard() ? kNormalPages : 0); }  // in its container, from 0

    bool isGranted() const;                        // by the VIP level, or by the card
    bool canBeShown() const;                       // the pages of a card that ran out still show what lies there
    std::string title() const;                     // "第3页", or what would open it
    int storeSize() const;                         // the slots of all open pages of its container

    static int slots();                            // of one page
};
