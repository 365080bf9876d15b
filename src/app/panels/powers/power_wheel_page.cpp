/*
 * Draws a wheel of stars with the present level, the next one and the price between them, and
 * leaves the level, its rows and the request to the subclass. Once init() has loaded the layout
 * and tied the button to upgrade(), everything goes through handleLevelChange(). It fetches the
 * rows of this level and the next, lets the subclass draw its own parts, then draws wheel, columns
 * and costs. The costs come back to the subclass one by one through showCost(), which writes them
 * with showCostLine().
 */
#include "app/panels/powers/power_wheel_page.h"

#include <algorithm>

#include "app/manager/config/levels.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

constexpr int kHaloEffect = 470023, kCentreEffect = 470024, kRiseEffect = 470039;

Node starOf(Node page, int star) { return page.get("img_" + std::to_string(star)); }

}  // namespace

Node PowerWheelPage::init(const Value&) {
    widget = LayerManager::LoadWidget(layout_);
    MyUtil::showBinEffect(kHaloEffect, widget.get("img_yellow"));
    widget.get("Bbtn_shengjie").onClick([this] { upgrade(); });
    return widget;
}

void PowerWheelPage::handleLevelChange(bool hasRisen) {
    const Value row = rowAt(level());
    const Value next = rowAt(level() + 1);
    // No row for the next level means the highest is reached: the sign for it appears and the step
    // with its costs goes.
    widget.get("img_full_level").setVisible(!next);
    widget.get("lay_step").setVisible(bool(next));
    // Must stay ahead of showCosts(): a subclass may reset here what its showCost() then records.
    showOwnParts(row);
    showWheel(row);
    showLevel("now", row);
    showLevel("next", next);
    // The price of a step stands in the row of the level it starts from.
    showCosts(next ? row : Value());
    if (hasRisen) MyUtil::showBinEffect(kRiseEffect, starOf(widget, kCentre), {.loop = 1});
}

void PowerWheelPage::showWheel(const Value& row) const {
    // With 4 lit, stars 5 to 10 are grey and the halo marks the fifth. With 9 lit, the halo gives
    // way to the effect on the middle disc, which is itself grey until "star" is 10.
    const int lit = row["star"].i();
    const bool hasAllPoints = lit >= kCentre - 1;
    showTierArt(widget.get("img_dengjie"), row["jieji"].i());
    for (int star = 1; star <= kCentre; ++star) starOf(widget, star).setGray(star > lit);
    const Node halo = widget.get("img_yellow").setVisible(!hasAllPoints);
    if (!hasAllPoints) halo.setPosition(starOf(widget, lit + 1).position());
    MyUtil::showBinEffect(kCentreEffect, starOf(widget, kCentre)).setVisible(hasAllPoints);
}

// The shares stand in the last two lines, whatever stood there.
void PowerWheelPage::showLevel(const char* column, const Value& row) const {
    // The first share goes to index 3 and the second to index 4. With two plain attributes the
    // third line stays blank; a fourth plain one would be overwritten. This keeps the shares at
    // the same height in both columns.
    constexpr size_t kLinesBeforeShares = 3;
    std::vector<AttributeLine> lines;
    for (size_t at = 1; at <= row["magicId1"].size(); ++at) lines.push_back(lineOf(row["magicId1"][at], row["magicPar1"][at]));
    for (size_t at = 1; at <= row["magicId2"].size(); ++at) {
        const Value share = row["magicId2"][at];
        const std::optional<Color> color = ownColorOf(share);
        lines.resize(std::max(lines.size(), kLinesBeforeShares + at));
        lines[kLinesBeforeShares + at - 1] = {GameConfigManager::getMagicNameById(share).str() + ":", shareOf(row, at), color, color};
    }
    showAttributeColumn(widget, column, lines);
}

void PowerWheelPage::showCosts(const Value& row) {
    // Both lines start hidden, and showCostLine() brings back those that the row uses.
    widget.get("txt_cost_gold").setVisible(false);
    widget.get("txt_cost_xl").setVisible(false);
    // The row is captured by value, so the callback does not depend on the caller's row still
    // being there.
    followPurse(widget.get("lay_costs"), [this, row] {
        for (size_t at = 1; at <= row["cumId"].size(); ++at) {
            const Value kind = row["cumId"][at], amount = row["needmoney"][at];
            // Each cost is tested by itself, so one can show as met beside another that is not.
            showCost(kind.i(), amount, canPayAll(List{kind}, List{amount}));
        }
    });
    Layout::arrange(widget.get("lay_costs"));
}

Text PowerWheelPage::showCostLine(const char* line, const std::string& amount, bool isMet) const {
    const Text text = widget.get(line).setVisible(true).get<Text>("text");
    text.set(amount).setColor(metTint(isMet));
    return text;
}

// One number for all, or one for each joined by ";".
std::string PowerWheelPage::shareOf(const Value& row, size_t position) {
    // A plain 0.05 holds for every position; of "0.05;0.1" position 2 takes 0.1.
    const Value shares = row["magicPar2"];
    return MyUtil::percentText(shares.isNumber() ? shares.num() : util::splitList(shares, ";")[position].num());
}
