// A few goods for diamonds, each with a limit, that are on sale once the player has recharged enough today.
//
// Its layout has a "list" of <SaleCard/>s. A shop sends its query(), and hands the answer's counts to takeCounts().
#pragma once
#include <map>
#include <string>
#include <vector>

#include "app/ui/panel.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/goods_cell.h"

class ThresholdShop : public Panel {
protected:
    struct Offer {                                 // in this order
        Value id, limit, threshold;
        GoodsCell::Goods card;                     // its item and prices
    };
    struct Order {
        int request;
        Value body;
    };

    virtual std::vector<Offer> offers() const = 0;
    virtual void query() const = 0;
    virtual Order orderOf(const Value& goodsId) const = 0;
    virtual void showNeed(double diamonds) const = 0;          // what the last of the goods still asks to be recharged
    virtual bool marksSoldOut() const { return false; }        // else the button stays, and the server refuses
    virtual void onBought(const Value& /*goodsId*/) {}         // also when the window has closed
    virtual void updateUI();

    void build(const std::string& layout);
    void takeCounts(const Value& list, Key goodsId, Key count);        // with the fields of its entries; draws
    bool isSoldOut(const Offer& offer) const;

    std::map<std::string, int> data_info_;         // purchases made, by goods

private:
    int boughtOf(const Value& goodsId) const;
    void showCard(Node cell, const Offer& offer);
    void buy(const Value& goodsId);

    Com_listView cards_;
    std::vector<Offer> shown_;
};

// The one whose goods are rows of GameFkms. Goods that were seen lose their dot.
class FlashShop : public ThresholdShop {
protected:
    explicit FlashShop(const char* activity) : activity_(activity) {}

    virtual void showTime(const Value& milliseconds) = 0;
    void build(const std::string& layout);
    void query() const override;
    void updateUI() override;
    Value subject() const override { return index_; }

    int index_ = 1;                                // the "type" of the goods that show

private:
    void dealMsg2109(const Value& event);
    std::vector<Offer> offers() const override;
    Order orderOf(const Value& goodsId) const override;
    void onBought(const Value& goodsId) override { markSeen(goodsId); }
    void markSeen(const Value& goodsId) const;

    const Value activity_;
};

bool hasUnseenGoods(const Value& activity, int page);          // of GameFkms, that can be bought
