/*
 * Draws the list of goals and keeps it current. Each drawing fetches goals() anew, orders them by
 * claim status and passes them to the list, which is built on the first drawing and refilled
 * afterwards. Subclasses steer it through goals(), drawHead(), describe(), drawCell() and
 * claimGoal().
 */
#include "app/ui/events/goal_list_page.h"

#include "app/const/Const.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

void GoalListPage::draw() {
    drawHead();
    const Value goals = orderedGoals();
    if (list_) list_.setData(goals);
    else list_ = Com_listView(widget.get(options_.list), goals, [this](Node cell, const Value& goal) { showGoal(cell, goal); });
    if (!options_.scrollsToOpenGoal) return;

    // Lists count from 1, and the loop also ends past the last goal. With the first two taken it
    // stops at 3; with all taken there is nothing to stop at, so the list goes back to 1.
    int open = 1;
    while (goals[open] && statusOf(goals[open]["id"]) == Active_HasGet) ++open;
    list_.jumpToItem(goals[open] ? open : 1, {0, 1}, {0, 1});
}

Value GoalListPage::orderedGoals() const {
    Value ordered = List{};
    // Sorting works on a list of its own, so the order inside goals() stays as it was.
    for (const Value& goal : goals().items()) ordered.push(goal);
    if (options_.order == GoalOrder::AsListed) return ordered;
    auto rank = [this](const Value& goal) {
        const int status = statusOf(goal["id"]);
        if (status == Active_CanGet && options_.order == GoalOrder::ClaimableFirst) return 0;
        return status == Active_HasGet ? 2 : 1;
    };
    ordered.sort([&](const Value& a, const Value& b) { return rank(a) < rank(b); });
    return ordered;
}

void GoalListPage::showGoal(Node cell, const Value& goal) {
    ClaimRow::Goal shown{.status = statusOf(goal["id"]), .rewards = goal["rewardPar"], .claim = [this, goal] { claimGoal(goal); }};
    describe(goal, shown);
    ClaimRow(cell).show(shown);
    drawCell(cell, goal);
}

Value GoalListPage::byTarget(Value goals) {
    goals.sort([](const Value& a, const Value& b) { return targetOf(a).num() < targetOf(b).num(); });
    return goals;
}
