// A small window that sells one thing a few times a day: singly for a currency, or severalfold for diamonds.
//
//     class Panel_rongyu_buy : public ExchangeDialog {
//     public:
//         Panel_rongyu_buy()
//             : ExchangeDialog({.title = "荣誉兑换", .request = C_2302_IntIdMsg, .follows = {attr_rongyu_count, attr_money}}) {}
//         std::optional<Offer> offer() const override {
//             return Offer{.left = 3, .item = row["getItem"], .gain = row["getExp"], .price = row["needMoney"], .currency = "元宝",
//                          .held = net().mMoney, .diamonds = row["needGold"]};
//         }
//     };
//
// It needs no layout of its own. The prices only inform: a tap asks the server either way. It is filled anew after each answer
// whose result is not above 0, and closes once nothing is left.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "app/net/once.h"
#include "app/ui/panel.h"

struct ExchangeOptions {                           // in this order
    std::string title;
    int request = 0;                               // its "intValue" is 1, or "multiple"
    int multiple = 2;
    std::string multipleTitle = "双倍兑换";
    std::string singleTitle = "兑换";
    // Player values whose change fills it anew, first the count of exchanges, which tells of each. The diamonds always do.
    std::vector<int> follows = {};
    std::string question = {};                     // asked before a single exchange
    bool tellsNoneLeft = true;                     // when it closes at its opening
};

class ExchangeDialog : public Panel {
public:
    Node init(const Value& args) override;
    void onOpen(const Value& args) override;

protected:
    explicit ExchangeDialog(ExchangeOptions options = {}) : options_(std::move(options)) {}

    struct Offer {                                 // in this order
        double left = 0;                           // exchanges today
        Value item, gain;                          // what a single one gives, and how much
        std::string gainName = {};                 // else the item's name
        Value price;                               // of a single one
        std::string currency;                      // its word
        double held = 0;
        Value diamonds;                            // the price of the severalfold one
        Value priceItem = {};                      // shows the price as an icon before the gain, not on its button
    };
    virtual std::optional<Offer> offer() const = 0;            // the next exchange; nothing where the day has none
    virtual void onExchanged() {}

    ExchangeOptions options_;                      // may be changed until onOpen, for a window of several kinds

private:
    bool setInfo();                                // false: it has closed
    void showOffer(const Offer& next) const;
    void exchange(int multiple);

    SlowPayment exchange_;
};
