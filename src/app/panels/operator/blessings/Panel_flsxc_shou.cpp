// Tiers that one button claims in their order. "para" is "target:three values", and the target and "counter" count hundredths.
#include <cmath>

#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/operator/blessings/blessings.h"
#include "app/panels/operator/ladder.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

namespace {

// Rounds down: 1,299 hundredths give 12, and -50 give -1.
double wholeUnits(double hundredths) { return std::floor(hundredths / 100); }

// Ladder works out from the rows which tier is current, how many are reached and which comes next.
// It is built anew at each use, so it can't fall behind the rows.
class Panel_flsxc_shou : public OperatorPage {
public:
    Panel_flsxc_shou() : OperatorPage(blessingPage("UI_flsxc_shou.csb", "寿·蟠桃献寿", 4, "蟠桃档位越高，开出的钻石越多")) {}

    // A page may close in the middle of runAction(), whose later steps are bound to the page being
    // shown. The effect and the icons are therefore put back here.
    void onClose(bool) override {
        MyUtil::removeBinEffectFrom(widget.get("node_effect"));
        showOpened(false);
    }

private:
    // The button stays live at an unreached tier: the server says what is missing.
    void build() override {
        widget.get<Button>("btn_get").onClick([this] {
            // The tier is looked up at the tap and not when the button is set up, since each claim
            // moves it on. The claim runs the effects in place of a redraw, and "holds" goes with
            // the endAsking() at their end.
            claim(row(Ladder(rows()).current), {.dot = TabDot::RollsUp, .count = {}, .draw = [this] { runAction(); }, .holds = true});
        });
    }

    void draw() override {
        constexpr int kDescription = 3;
        updateIndex(Ladder(rows()));
        showWords(widget.get("panel_desc"), descPart(kDescription).str());
        widget.get<Text>("txt_num").set(wholeUnits(lastRow()["counter"].num()));
        showRows("list_gailv", rows(), [this](Node cell, const EventPageRow& tier, int number) {
            // The part behind the colon, split into its three values.
            const Value values = util::splitList(paraOf(tier)[2], ",");
            // Tiers up to the highest reached one take the colour of a met condition.
            const char* color = metColor(Ladder(rows()).reached >= number);
            showWords(cell.get("txt"),
                      ActiveLangConst("txt_flsxc_5", numeralOf(number), color, values[1].num(), values[2].num(), values[3].num()));
        });
    }

    void updateIndex(const Ladder& ladder) const {
        const EventPageRow next = row(ladder.firstUnreached);
        const double need = wholeUnits(paraOf(next)[1].num() - next["counter"].num());
        showWords(widget.get("txt_need"), need > 0 ? ActiveLangConst("txt_flsxc_6", need) : ActiveLangConst("txt_flsxc_7"));

        const int status = row(ladder.current)["status"].i();
        // The tier before the current one, or 0 at the first.
        const int before = std::max(0, ladder.current - 1);
        const bool allClaimed = status == Const::Active_HasGet;
        // If tier 3 is current and claimable with 4 reached, this shows 3 and the line below 2/4.
        // If tier 3 isn't reached yet, they show 2 and 2/2.
        widget.get<Text>("txt_lv").set(status == Const::Active_NotGet ? before : ladder.current);
        // Once the current tier is claimed too, it counts as well: 5/5 and not 4/5.
        widget.get<Text>("txt_times").set(formatText("%d/%d", {allClaimed ? ladder.current : before, ladder.reached}));
        MyUtil::setButtonEnable(widget.get("btn_get"), !allClaimed);
        RedNodeManager::showRed(widget.get("btn_get"), status == Const::Active_CanGet);
    }

    void runAction() {
        constexpr int kOpening = 409043;
        constexpr int kShining = 409044;
        // The rows are asked for last, once the icons are back and the claim is released, so that
        // the answer doesn't arrive in the middle of the effects.
        auto end = [this] {
            showOpened(false);
            endAsking();
            queryAfterClaim();
        };
        // Each effect plays once and its end starts the next step: the opening, the change of
        // icons, the shining, then end().
        MyUtil::showBinEffect(kOpening, widget.get("node_effect"), {.loop = 1}, whileShown([this, end] {
            showOpened(true);
            MyUtil::showBinEffect(kShining, widget.get("node_effect"), {.loop = 1}, whileShown(end));
        }));
    }

    void showOpened(bool opened) const {
        widget.get("icon_tao").setVisible(!opened);
        widget.get("icon_diamond").setVisible(opened);
    }
};
PAGE(Panel_flsxc_shou, .daily = true, .sample = sampleTab(92));

}  // namespace
