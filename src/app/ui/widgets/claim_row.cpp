/*
 * Fills the cell of a goal: first the words, the claimed stamp and the strip of rewards, then the
 * part that takes the tap. A cell with btn_get goes to showButtons; in another the first reward's
 * icon is itself the button, through showBox. Both sort the status alike: Active_CanGet is
 * claimable, Active_HasGet claimed, and any other value unreached. An empty title or a missing
 * need leaves its text as it stands.
 */
#include "app/ui/widgets/claim_row.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/myutil/colored.h"
#include "app/myutil/effects.h"
#include "app/myutil/gray.h"
#include "app/myutil/items.h"
#include "app/ui/widgets/looks.h"
#include "core/format.h"
#include "engine/layout.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

// Claimed outweighs reached, so (false, true) still gives Active_HasGet.
int ClaimRow::statusOf(bool reached, bool claimed) {
    if (claimed) return Active_HasGet;
    return reached ? Active_CanGet : Const::Active_NotGet;
}

const ClaimRow& ClaimRow::show(const Goal& goal) const {
    if (!goal.title.empty()) showWords(find("txt_title"), goal.title);
    if (goal.need) {
        // The colour is judged by the real amount, while the text is capped: 7 of 5 reads "5/5".
        const char* color = metColor(goal.amount.num() >= goal.need.num());
        showWords(find("txt_progress"),
                  formatText("<font color='%s'>%s</font>/%s", {color, std::min(goal.amount.num(), goal.need.num()), goal.need}));
    }
    find("img_get").setVisible(goal.status.i() == Active_HasGet);
    if (Node strip = find("list_reward"); strip && goal.rewards) MyUtil::showItems(strip, goal.rewards);
    if (has("btn_get")) showButtons(goal);
    else showBox(goal);
    if (!goal.title.empty()) Layout::arrange(*this);           // of two lines it needs its room
    return *this;
}

void ClaimRow::showButtons(const Goal& goal) const {
    bool claimable = goal.status.i() == Active_CanGet;
    bool unreached = !claimable && goal.status.i() != Active_HasGet;
    Button go = find("btn_go").as<Button>();
    // Only one of the two buttons stands there while the goal is unreached: btn_go if it exists
    // and has somewhere to lead, else the grey btn_get. Once claimed, both are hidden.
    bool leads = unreached && goal.go && go;
    showTitle(go, goal.goTitle);
    go.onClick(goal.go).setVisible(leads);

    Button claim = get<Button>("btn_get");
    showTitle(claim, unreached && !goal.unreachedTitle.empty() ? goal.unreachedTitle : goal.claimTitle);
    claim.onClick(goal.claim).setVisible(claimable || (unreached && !leads));
    MyUtil::setButtonEnable(claim, claimable);
    claim.child("img_red").setVisible(claimable && goal.redDot);
    // Taken off first, so that showing the cell again neither doubles the effect nor leaves it on
    // a goal that can't be claimed now.
    MyUtil::removeBinEffectFrom(claim);
    if (claimable && goal.glow) MyUtil::showBinEffect(goal.glow, claim, {.offset = {0, -2}, .scaleX = 0.86f});
}

void ClaimRow::showBox(const Goal& goal) const {
    constexpr int kBoxGlow = 470300;
    std::vector<MyUtil::ItemInfo> rewards = MyUtil::itemsOf(goal.rewards);
    if (rewards.empty()) return;
    bool claimable = goal.status.i() == Active_CanGet;
    bool unreached = !claimable && goal.status.i() != Active_HasGet;
    if (claimable) rewards[0].clickCall = goal.claim;
    if (unreached && goal.go) rewards[0].clickCall = goal.go;
    Node place = get("node_icon");
    if (Node stamp = find("img_get")) stamp.fields().set("overlay", true);     // it lies over the icon
    MyUtil::setItemInfo(place, rewards[0]).setShowRedPoint(claimable && goal.redDot).setGray(unreached);
    MyUtil::removeBinEffectFrom(place);
    if (claimable) MyUtil::showBinEffect(kBoxGlow, place);
}
