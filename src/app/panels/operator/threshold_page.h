// Rewards for a total that the player has recharged or spent: each row's "para" is its threshold, the last row's "counter" the total.
#pragma once
#include "app/panels/operator/operator_page.h"

class ThresholdPage : public OperatorPage {
public:
    using OperatorPage::OperatorPage;

protected:
    virtual void drawTotal(double /*total*/) {}
    virtual void describe(const EventPageRow& row, ClaimRow::Goal& goal);      // its title is the threshold in diamonds

    void draw() override;
    const Com_listView& goalList() const { return list_; }

private:
    Com_listView list_;
};

// The plain one, with the total in the banner and a button to the tab that part 4 of "desc" names.
class TotalRechargePage : public ThresholdPage {
public:
    using ThresholdPage::ThresholdPage;

private:
    void drawTotal(double total) override;
};
