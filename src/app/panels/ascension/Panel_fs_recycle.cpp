// Recycles ascension equipment into points, and shows the three rewards on the way to their top.
#include <algorithm>

#include "app/UserConfig.h"
#include "app/const/item_types.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/guide/growth.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

namespace {

// Turns picked gear from the bag into points, on a bar whose far end is the score of the last
// milestone. The bag fills candidates_, taps and marked grades choose from them into picks_, and
// recycle() sends the picks. The results come back as bag and attribute events, which redraw the
// grid, the bar and the milestones. Every limit on picking goes through topScore(), so milestones_
// has to be filled before anything is picked or drawn. The marked grades live in UserConfig and
// are applied again on opening, on a new day and for the next batch.
constexpr int kGrades = 10, kMilestones = 3, kColumns = 5, kRows = 5, kClaimEffect = 470300;
constexpr char kSavedGrades[] = "recycleFSGrade";

Value rowOf(const Value& item) { return GameConfigManager::getItemInfo(item["id"]); }
int gradeOf(const Value& item) { return rowOf(item)["level"].i(); }
bool isBetter(const Value& item) { return net().isBatterthanWear(item, true); }
double gathered() { return playerValue(Const::attr_fs_jx_num); }
// A picked piece may have left the bag since it was picked, so the bag is asked again by realId.
Value inBagNow(const Value& item) { return net().getItemByRealId(ItemConst::packgeIndex, item["realId"].str()); }

bool isRecyclable(const Value& item) {
    // The list counts from 1, and one matching entry is enough, whatever else the piece can be
    // turned into.
    const Value kinds = rowOf(item)["fenJiePar"];
    return anyOf(1, static_cast<int>(kinds.size()), [&](int at) { return kinds[at] == "e_RecycleFeisheng"; });
}

// By their order, with today's terms; each is also the argument of Panel_fs_reward.
Value milestonesOfToday() {
    // Keyed by order from 1, which is how topScore() and showMilestones() read it, while the
    // "index" inside counts from 0: order 3 carries index 2.
    Value milestones = Record{};
    for (const Value& row : GameConfigManager::getGameFeiShengJuanXian().items()) {
        const Value terms = GuideManager::donationTermsOfToday(row);
        milestones.set(row["order"], {{"itemId", row["itemId"][1]},
                                      {"count", row["itemId"][2]},
                                      {"index", row["order"].i() - 1},
                                      {"score", terms["score"].num()},
                                      {"cost_num", terms["cost_num"]},
                                      {"cost_value", terms["cost_value"]}});
    }
    return milestones;
}

}  // namespace

class Panel_fs_recycle : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_fs_recycle.csb");
        milestones_ = milestonesOfToday();
        const ListOptions options{.itemModel = Com_item::create(), .repeatX = kColumns, .repeatY = kRows, .fadeIn = false};
        grid_ = Com_listView(widget.get("list_equip"), {}, options, [this](Com_item cell, const Value& item) { showCell(cell, item); });
        for (int grade = 1; grade <= kGrades; ++grade) toggleOf(grade).onClick([this, grade] { toggleGrade(grade); });
        widget.get("btn_recycle").onClick([this] { recycle(); });

        // Recycled pieces leave the bag, so this event also clears them from the grid and from
        // picks_.
        on(EVENT_BAG_CHANGE, ifItemsChanged(isAscensionGear, [this] { rebuildGrid(); }));
        on(EVENT_DAY_UPDATE, [this] { applySavedGrades(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_fs_jx_num, Const::attr_fs_jx_reward}, [this] {
            // The picks are trimmed against the new points before anything is drawn, or the
            // preview would still count pieces that no longer fit.
            dropBeyondTop();
            showPicks();
            showMilestones();
        }));
        showMilestones();
        // applySavedGrades() picks out of candidates_, which rebuildGrid() fills, so the grid
        // comes first.
        rebuildGrid();
        applySavedGrades();
        return widget;
    }

    // toggleGrade() only sets the value in UserConfig; saving is left until the window closes.
    void onClose(bool) override { UserConfig::save(); }

private:
    Node toggleOf(int grade) const { return widget.get("btn_grade_" + std::to_string(grade)); }
    CheckBox markOf(int grade) const { return toggleOf(grade).get<CheckBox>("check"); }
    double topScore() const { return milestones_[kMilestones]["score"].num(); }
    // Held at 1 beyond the top: with a top of 200, 150 points give 0.75 and 250 give 1. A top of 0
    // counts as full, which also avoids dividing by zero.
    float shareOf(double points) const { return topScore() > 0 ? static_cast<float>(std::min(points / topScore(), 1.0)) : 1; }

    // The pieces -----------------------------------------------------------------------------------------------------

    static bool isAscensionGear(const Value& change) {
        return GameConfigManager::getItemInfo(change["itemId"])["type"] == EquipType::kAscension;
    }

    void rebuildGrid() {
        candidates_ = bagItems(isRecyclable);
        candidates_.sort([](const Value& a, const Value& b) { return gradeOf(a) < gradeOf(b); });
        // Picks outlast a rebuild, except for pieces that are gone from the bag or have become
        // better than what is worn.
        picks_.removeIf([](const Value& item) { return !inBagNow(item) || isBetter(item); });
        grid_.setData(inWholeRows(candidates_, kColumns, kRows));
        showScrollHint(grid_, widget.get("img_arrow"));
        showProgress();
    }

    void showCell(Com_item cell, const Value& item) {
        // An empty item is a cell without a piece: it gets no tap, no sign of being better and no
        // mark of being picked.
        const bool isFilled = !item.empty();
        if (isFilled) cell.updateItem({.itemInfo = item, .minCount = 1, .clickCall = [this, item] { togglePiece(item); }});
        else cell.updateItem();
        cell.setIsBetter(isFilled && isBetter(item));
        showPicked(cell, isFilled && picks_.has(item));
    }

    void showPicks() const {
        // Redraws the cells over the same list; a change of the pieces themselves needs
        // rebuildGrid().
        grid_.refresh();
        showProgress();
    }

    double pickedPoints() const {
        double points = 0;
        // Each pick counts the first fenJieValue once. The sum is made anew on each call, so
        // hasRoom() sees a piece as soon as it is added.
        for (const Value& item : picks_.items().items()) points += rowOf(item)["fenJieValue"][1].num();
        return points;
    }

    // The piece that is picked last may carry the points beyond the top.
    bool hasRoom() const { return gathered() + pickedPoints() < topScore(); }

    // The points of the last recycling may be told only after its answer, when the next pieces are picked already.
    void dropBeyondTop() {
        // Adds the picks back one by one while there is room. With a top of 100, 80 gathered and
        // three picks of 15, the first two return (80 and 95 are below 100) and the third is
        // dropped at 110.
        const Value picked = picks_.items();
        picks_.clear();
        for (const Value& item : picked.items())
            if (hasRoom()) picks_.add(item);
    }

    void togglePiece(const Value& item) {
        // Taking a piece back is tested first, so it works even when the points are full. The
        // message for full points then tells whether the gathered points alone reach the top or
        // only together with the picks.
        if (picks_.has(item)) picks_.remove(item);
        else if (!hasRoom()) net().showErrTxt(gathered() >= topScore() ? "回收经验已满" : "回收经验已可以达到满值");
        else if (isBetter(item)) net().showErrTxt("当前装备优于身上装备，请前往替换");
        else picks_.add(item);
        showPicks();
    }

    void toggleGrade(int grade) {
        const bool isOn = !markOf(grade).selected();
        markOf(grade).setSelected(isOn);
        // The saved list is rebuilt from the check boxes, which therefore have to show the new
        // state already.
        Value marked = Value::list();
        for (int each = 1; each <= kGrades; ++each)
            if (markOf(each).selected()) marked.push(each);
        UserConfig::setConf(kSavedGrades, marked);

        if (isOn) {
            pickGrade(grade);
            showPicks();
        } else {
            // Pieces of this grade go even if they were tapped one by one. The room they leave is
            // then filled from the grades still marked; this one is no longer in the saved list,
            // so it does not come back.
            picks_.removeIf([grade](const Value& item) { return gradeOf(item) == grade; });
            applySavedGrades();
        }
    }

    void pickGrade(int grade) {
        for (const Value& item : candidates_.items())
            if (gradeOf(item) == grade && !isBetter(item) && hasRoom()) picks_.add(item);
    }

    void applySavedGrades() {
        for (const Value& grade : UserConfig::getConf(kSavedGrades).items()) {
            // A saved grade outside 1 to kGrades has no button to mark.
            if (grade.i() < 1 || grade.i() > kGrades) continue;
            markOf(grade.i()).setSelected(true);
            pickGrade(grade.i());
        }
        showPicks();
    }

    void recycle() {
        const Value entries = picks_.entries();
        if (entries.empty()) return net().showErrTxt("未选中任何装备");
        // Starts the next batch from the marked grades alone; pieces tapped one by one are not
        // carried over.
        auto pickAnew = [this] {
            picks_.clear();
            applySavedGrades();
            LayerManager::cameUnderTheFinger();    // pieces that the player had spared are picked again
        };
        // If ask() gives false, the picks stay as they are. Otherwise they are emptied at once, so
        // a second tap finds nothing to send.
        if (!ask(C_1234_Recycle, {{"list", entries}}, pickAnew)) return;
        picks_.clear();
        showPicks();
    }

    // The points -----------------------------------------------------------------------------------------------------

    void showProgress() const {
        const double picked = pickedPoints();
        const ProgressBar preview = widget.get<ProgressBar>("bar_preview");
        // The preview bar runs to gathered plus picked points, and bar_now covers the gathered
        // part of it. With a top of 200, 50 gathered and 30 picked, they reach 40% and 25%.
        preview.setPercent(100 * shareOf(gathered() + picked));
        widget.get("bar_now").setSize({preview.width() * shareOf(gathered()), preview.height()}).setVisible(shareOf(gathered()) > 0);
        const std::string gain = picked > 0 ? "<font color='#00FF00'>+" + numberText(picked) + "</font>" : "";
        widget.get<UIRichText>("txt_points")
            .setString(formatText("回收经验：<font color='#E6D4BD'>%s%s/%s</font>", {gathered(), gain, topScore()}));
    }

    void showMilestones() const {
        for (int order = 1; order <= kMilestones; ++order) {
            const Value milestone = milestones_[order];
            const double score = milestone["score"].num();
            const bool isReached = gathered() >= score;
            const bool waits = GuideManager::canClaimDonation(order);
            // Without a top score shareOf() would give 1 for each marker and pile them up at the
            // end, so they stand at thirds of the bar instead.
            const float share = topScore() > 0 ? shareOf(score) : static_cast<float>(order) / kMilestones;
            const Node marker = widget.get("milestone_" + std::to_string(order));
            const Node place = marker.get("node_item");
            marker.setPosition(widget.get("bar_preview").width() * share, 0);
            marker.get<Text>("txt_score").set(numberText(score));
            marker.get("img_get").setVisible(GuideManager::isDonationClaimed(order));

            // The tap keeps the state of this drawing, so the icons have to be set again when a
            // reward is claimed; the event for attr_fs_jx_reward does that.
            auto tap = [milestone, waits] {
                if (waits) LayerManager::open("Panel_fs_reward", milestone);
                else TipsManager::show(milestone["itemId"]);
            };
            const Com_item icon = MyUtil::setItemInfo(place, {.id = milestone["itemId"], .count = milestone["count"], .clickCall = tap});
            icon.setGray(!isReached).setShowRedPoint(waits);
            // The same place is drawn again and again, so an effect from an earlier drawing has to
            // be taken off.
            if (waits) MyUtil::showBinEffect(kClaimEffect, place);
            else MyUtil::removeBinEffectFrom(place);
        }
    }

    Value milestones_, candidates_;
    ItemPicks picks_;
    Com_listView grid_;
};
PANEL(Panel_fs_recycle);
