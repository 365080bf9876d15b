// What the skill area is on the phone and on the PC alike: the quick bar, the target list, the function grid, and the buttons
// for bags, hanging up, automatic fighting and growing stronger.
//
// Others find in its "var": showState (1 while the phone shows the function grid), setGuajiEffect(on), showCardSkillEffect(on),
// getQuickSkillPos(slot) and getFunPos(row), which answer {x, y} on the screen, getBtnBag() and checkTiShengIsVisible().
#pragma once
#include "app/panels/hud/skills/function_grid.h"
#include "app/panels/hud/skills/quick_bar.h"
#include "app/panels/hud/skills/target_list.h"
#include "app/ui/panel.h"

class SkillArea : public Panel {
protected:
    void build(const std::map<int, Node>& slots);  // once the widget is loaded
    virtual void onSysOpen(const Value& row);

    Node fight_;
    QuickBar bar_;
    TargetList targets_;
    FunctionGrid grid_;

private:
    void offerFunctions();
    void setGuajiEffect(bool fighting) const;
    void showHangUp() const;
    void showSecondBag() const;
    void handleStrongerChanged(const Value& event) const;

    Node autoFightGlow_;
};
