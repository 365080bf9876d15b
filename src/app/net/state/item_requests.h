// What the player asks of the server for items, storehouses and the auction.
#pragma once
#include <string>
#include <string_view>

#include "app/net/state/messages.h"

struct ItemRequests {
    bool minitstore = false;                       // the storage was asked for
    bool mShowSaoDang = false;                     // the hosting item was used: the hang-up window opens when its buff arrives
    std::string mFaimlyEquipId;                    // the item of the last request to the guild storehouse

    void sendUseItem(const Value& container, int slot) const;
    void sendUseItemById(const Value& itemId) const;           // the first one in the bag
    void sendUseAllItem() const;
    void sendDelItem(int container, int slot) const;
    void sendDecomposeEquip(const Value& itemId, int container, MessageState::Callback done) const;

    // Storehouses: kind 2 is the black-card store, any other the storage. Pages count from 0.
    void sendInitBagStorege();
    void sendAddItemToStorege(const Value& item, int page = 0, int kind = 1) const;
    void sendGetItemFromStorege(const Value& item, int page = 0, int kind = 1) const;
    void sendAddItemsToStorege(const Value& items, int page = 0, int kind = 1) const;
    void sendGetItemsFromStorege(const Value& items, int page = 0, int kind = 1) const;
    void sendAddItemToFamilyStorege(const Value& item);
    void sendGetItemFromFamilyStorege(const Value& item);

    // Auction
    void sendHangSold(int slot, int container, std::string_view name, int count, int price) const;
    void sendAucionDown(std::string_view listing) const;
    void sendAucionIntIdMsg(int kind) const;                   // the own listings
    void sendAucionBuyMsg(int index) const;
    void sendAucionSearchMsg(std::string_view name, int sort, const Value& categories, int page) const;  // sort 0 ascending, 1 descending

    void sendGMessage(std::string_view text) const;
    void sendPetOutAttack(bool showRefusal = false) const;
};
