// The shops and exchanges that several of the operator's events have, each under a name of its own.
#pragma once
#include "app/panels/operator/operator_page.h"

// Goods for diamonds, of which the player buys many at once. "para" is the price, "conditoDesc" the regular one.
class BatchShopPage : public OperatorPage {
public:
    using OperatorPage::OperatorPage;

protected:
    void draw() override;
    virtual void describe(const Value& row, GoodsCell::Goods& goods);

private:
    void buy(const Value& row);
};

// Goods for the event's points. The first field of "para" is the price, the first row's "counter" what the player has.
class PointsExchangePage : public OperatorPage {
public:
    using OperatorPage::OperatorPage;

protected:
    void draw() override;
    virtual double points() const { return row(1)["counter"].num(); }
    virtual double priceOf(const EventPageRow& row) const { return paraOf(row, ",")[1].num(); }
    virtual void describe(Node /*cell*/, const EventPageRow& /*row*/, GoodsCell::Goods& /*goods*/) {}
};

// The same for an item of the bag, which the first row names for all: "para" is "item,price".
class ItemPointsPage : public PointsExchangePage {
public:
    using PointsExchangePage::PointsExchangePage;

protected:
    Value costItem() const { return paraOf(row(1), ",")[1]; }
    double points() const override { return inBag(costItem()); }
    double priceOf(const EventPageRow& row) const override { return paraOf(row, ",")[2].num(); }
};

// Rewards for so many of one item of the bag, which "para" names: "I2214001,5".
class ItemExchangePage : public OperatorPage {
public:
    using OperatorPage::OperatorPage;
    Node init(const Value& args) override;

protected:
    void draw() override;

private:
    void drawRow(Node cell, const Value& row);
};

// Goods for diamonds, cheaper at the first purchase. "para" is "price:first price", "conditoDesc" the list price.
class DiscountShopPage : public OperatorPage {
public:
    DiscountShopPage(OperatorOptions options, std::string hintKey) : OperatorPage(std::move(options)), hintKey_(std::move(hintKey)) {}

protected:
    void draw() override;

private:
    void drawRow(Node cell, const Value& row);

    const std::string hintKey_;                    // the setting that keeps the day on which the list was seen to its end
};

// Offers for real money, each bought and then claimed up to a limit. The treasure hunt's banner hears of every claim.
class PaidOffersPage : public OperatorPage {
public:
    using OperatorPage::OperatorPage;

protected:
    virtual Value offers() const { return rows(); }
    void showOffer(Node cell, const EventPageRow& offer, std::string_view limitNode);      // its limit and its <PaidOffer/>
};

// Goods of several items for one price, in a <BundleCard/>.
void showBundle(Node cell, const EventPageRow& row, const GoodsCell::Goods& goods);
