// An activity's page that lists goals: each with its rewards, and a button, a dot or a stamp by its status.
//
//     class Panel_xbkh_ljcz : public GoalListPage {
//     public:
//         Panel_xbkh_ljcz() : GoalListPage({.layout = "UI_xbkh_ljcz.csb"}, {.order = GoalOrder::TakenLast}) {}
//     private:
//         void drawHead() override { widget.get<Text>("txt_charge_value").set(reply()["count"]); }
//         void describe(const Value& goal, ClaimRow::Goal& shown) override { shown.title = "累计充值" + targetOf(goal).str(); }
//     };
//
//     <EventPage><EventBanner/><List name="list" w="880" picture="list" pad="8" gap="6"><ClaimRow/></List></EventPage>
//
// The cells are those of ui/widgets/claim_row.h. A page with tabs of its own answers subRows(area) from goals(), calls redraw() when the
// tab changes, and asks anyHasStatus(subRows(area), Active_CanGet) for the tab's dot.
#pragma once
#include "app/ui/events/activity_page.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/claim_row.h"

enum class GoalOrder {                             // goals that are alike keep the order of goals()
    AsListed,
    TakenLast,
    ClaimableFirst,                                // then the unreached, then the taken
};

struct GoalListOptions {                           // in this order
    GoalOrder order = GoalOrder::AsListed;
    bool scrollsToOpenGoal = false;                // after each drawing: to the first that is not taken
    std::string list = "list";
};

class GoalListPage : public ActivityPage {
public:
    explicit GoalListPage(ActivityOptions page, GoalListOptions options = {})
        : ActivityPage(std::move(page)), options_(std::move(options)) {}

protected:
    virtual Value goals() const { return subRows(); }
    virtual void drawHead() {}                     // all that stands beside the list
    // "shown" has the status, the rewards and the claim already: add the title, the progress, where "go" leads.
    virtual void describe(const Value& /*goal*/, ClaimRow::Goal& /*shown*/) {}
    virtual void drawCell(Node /*cell*/, const Value& /*goal*/) {}     // what ClaimRow does not know of
    virtual void claimGoal(const Value& goal) { claim(goal["id"]); }

    void draw() override;
    const Com_listView& goalList() const { return list_; }             // from the first drawing on

    static Value targetOf(const Value& goal, int position = 1) { return goal["completeConditionPar"][position]; }
    static Value byTarget(Value goals);            // the lowest first

private:
    Value orderedGoals() const;
    void showGoal(Node cell, const Value& goal);

    const GoalListOptions options_;
    Com_listView list_;
};
