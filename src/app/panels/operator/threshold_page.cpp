/*
 * Draws the total through drawTotal(), then one claim row for each threshold; describe() may
 * change a row's goal before it is shown, and the list is kept for goalList().
 */
#include "app/panels/operator/threshold_page.h"

void ThresholdPage::draw() {
    drawTotal(lastRow()["counter"].num());
    list_ = showRows("list", rows(), [this](Node cell, const EventPageRow& row) {
        ClaimRow::Goal goal = goalOf(row);
        describe(row, goal);
        ClaimRow(cell).show(goal);
    });
}

void ThresholdPage::describe(const EventPageRow& row, ClaimRow::Goal& goal) { goal.title = "累计充值" + inDiamonds(row["para"]); }

void TotalRechargePage::drawTotal(double total) {
    constexpr int kTargetTab = 4;
    widget.get<Text>("txt_charge_value").set(total);
    const Value tab = descPart(kTargetTab);
    // The button is optional in the layout, and hidden when "desc" names no tab.
    if (Node way = widget.find("lay_go")) way.setVisible(bool(tab)).get<Button>("btn_go").onClick([this, tab] { goToTab(tab); });
}
