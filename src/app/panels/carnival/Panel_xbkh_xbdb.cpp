// Five tiers of hunts along a bar, and one button that claims the lowest.
#include <algorithm>
#include <vector>

#include "app/ui/events/activity_page.h"
#include "app/ui/window.h"

using namespace Const;

// The entries of an answer belong to the tiers by their order.
class Panel_xbkh_xbdb : public ActivityPage {
public:
    Panel_xbkh_xbdb() : ActivityPage({.layout = "UI_xbkh_xbdb.csb", .storesStatuses = false}) {}

private:
    static constexpr int kSlots = 5;

    void build() override {
        tiers_ = subRows();
        // Ascending order carries the rest: targets_.back() is the highest target, shareOfBar()
        // walks upwards, and the entries of an answer are matched by position.
        tiers_.sort([](const Value& a, const Value& b) { return huntsOf(a) < huntsOf(b); });
        for (int slot = 1; slot <= kSlots; ++slot) {
            Value tier = tiers_[slot];
            Value reward = tier["rewardPar"][1];
            // With fewer than five tiers the spare slots are hidden and add nothing to targets_.
            nodeOf("lay_tier_", slot).setVisible(bool(tier));
            if (!tier) continue;
            targets_.push_back(huntsOf(tier));
            nodeOf("txt_num_", slot).as<Text>().set(formatText("%d次", {huntsOf(tier)}));
            MyUtil::setItemInfo(nodeOf("item_", slot), {.id = reward[1], .count = reward[2], .is_bind = 1});
            nodeOf("img_get_", slot).fields().set("overlay", true);
        }
        widget.get("btn_get").onClick([this] { claimLowest(); });
    }

    void draw() override {
        // The number shown stops at the highest target; without tiers it is 0.
        double hunts = std::min(reply()["count"].num(), targets_.empty() ? 0 : targets_.back());
        widget.get<Text>("txt_count").set(hunts);
        widget.get<ProgressBar>("panel_load").setPercent(static_cast<float>(100 * shareOfBar(hunts)));
        for (int slot = 1; slot <= kSlots; ++slot) {
            nodeOf("img_get_", slot).setVisible(statusAt(slot) == Active_HasGet);
            MyUtil::getItemIcon(nodeOf("item_", slot)).setGray(statusAt(slot) == Active_HasGet).setShowRedPoint(statusAt(slot) == Active_CanGet);
        }
        bool claimable = false;
        // Goes over the entries and not the slots, so a tier beyond the fifth slot can light the
        // button too.
        for (int position = 1; position <= entryCount(); ++position) claimable |= statusAt(position) == Active_CanGet;
        widget.get<Button>("btn_get").setBright(claimable).get("icon").setGray(!claimable);
    }

    // Each tier fills a fifth, evenly from the one before.
    double shareOfBar(double hunts) const {
        double from = 0, tiersReached = 0;
        for (double target : targets_) {
            // With targets 10, 30 and 60, 20 hunts have passed one tier and half of the next: (1 +
            // 10 / 20) / 5 = 0.3, drawn as 30 percent. The divisor is kept at 1 or more, so close
            // targets cannot blow up the fraction.
            if (hunts < target) return (tiersReached + std::max(hunts - from, 0.0) / std::max(target - from, 1.0)) / kSlots;
            from = target;
            ++tiersReached;
        }
        // Reached when no target is left above the hunts, so the last tier fills the bar even if
        // there are fewer than five.
        return 1;
    }

    // Skips the tiers already taken and judges the first one left. With 1 and 2 taken, tier 3 is
    // claimed if it is ready; otherwise the player is told that hunts are missing.
    void claimLowest() {
        int position = 1;
        while (position <= entryCount() && statusAt(position) == Active_HasGet) ++position;
        // Without an answer there are no entries either, and position 1 would pass for "all
        // taken"; hence the test of reply().
        if (reply() && position > entryCount()) net().showErrTxt("奖励已全部领取");
        else if (statusAt(position) == Active_CanGet) claim(reply()["list"][position]["id"]);
        else net().showErrTxt("累计寻宝次数不足");
    }

    // The smaller of both sizes, so an entry without a tier, or a tier without an entry, is left
    // out.
    int entryCount() const { return static_cast<int>(std::min(reply()["list"].size(), tiers_.size())); }
    int statusAt(int position) const { return reply()["list"][position]["status"].i(); }
    static double huntsOf(const Value& tier) { return tier["completeConditionPar"][1].num(); }
    Node nodeOf(const char* name, int slot) const { return widget.get(name + std::to_string(slot)); }

    Value tiers_;
    std::vector<double> targets_;                  // of those that have a slot
};
PAGE(Panel_xbkh_xbdb);
