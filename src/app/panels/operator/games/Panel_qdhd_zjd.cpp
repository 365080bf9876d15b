// Golden eggs with diamonds in them. Each row is three things: a smash that unlocks at the spending in its "para", an egg whose
// "timeStamp" is -1 or the position, from 0, of the prize that it held, and a prize.
#include <algorithm>
#include <optional>

#include "app/panels/operator/operator_page.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/draws/WheelNumControl.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/widgets/looks.h"
#include "engine/actions.h"

using Const::Active_HasGet;

namespace {

class Panel_qdhd_zjd : public OperatorPage {
public:
    Panel_qdhd_zjd() : OperatorPage({.layout = "UI_qdhd_zjd.csb", .title = "砸金蛋"}) {}

private:
    void build() override { MyUtil::bindHelp(widget.get("btn_wenhao").setVisible(true), "zjd"); }

    // What the rows say ------------------------------------------------------------------------------------------

    static double thresholdOf(const EventPageRow& row) { return paraOf(row)[1].num(); }
    static double diamondsOf(const EventPageRow& prize) { return prize["rewards"][1]["count"].num(); }
    static bool isWhole(const EventPageRow& egg) { return egg["timeStamp"] == -1; }
    // Positions count from 0 and rows from 1, so 0 means row 1. A whole egg, at -1, asks for row
    // 0; diamondsLeft and drawEgg rely on this giving an empty prize.
    EventPageRow prizeIn(const EventPageRow& egg) const { return row(egg["timeStamp"].i() + 1); }

    int smashesUsed() const { return static_cast<int>(withStatus(Active_HasGet).size()); }
    // A smash is unlocked when the spending reaches its threshold, and used when its row is marked
    // as got. With three thresholds reached and one row marked, two are left.
    int smashesAvailable() const {
        const Value unlocked = rowsWhere([](const EventPageRow& row) { return row["counter"].num() >= thresholdOf(row); });
        return static_cast<int>(unlocked.size()) - smashesUsed();
    }

    // Finds the lowest threshold above the spending and gives the difference. With thresholds of
    // 100, 500 and 1000 and a spending of 300 the next is 500, so 200 is missing. It gives nothing
    // when all thresholds are reached, which callers must tell apart from 0.
    std::optional<double> spendStillNeeded() const {
        std::optional<double> next;
        for (const EventPageRow& row : rows().items())
            if (row["counter"].num() < thresholdOf(row)) next = std::min(next.value_or(thresholdOf(row)), thresholdOf(row));
        return next ? std::optional(*next - lastRow()["counter"].num()) : std::nullopt;
    }

    double pool() const {
        double sum = 0;
        for (const EventPageRow& prize : rows().items()) sum += diamondsOf(prize);
        return sum;
    }
    // The pool less the prizes of the opened eggs; a whole egg takes nothing off. With prizes of
    // 10, 20 and 50 and the 20 found, 60 is left.
    double diamondsLeft() const {
        double left = pool();
        for (const EventPageRow& egg : rows().items()) left -= diamondsOf(prizeIn(egg));
        return std::max(0.0, left);
    }

    // Drawing ----------------------------------------------------------------------------------------------------

    void draw() override {
        // Made once, with as many digits as the first pool has: a pool of 12880 gets five. It
        // cannot be made in build, where the rows are not yet known.
        if (!counter_) counter_.emplace(widget.get("panel_num"), WheelNumOptions{static_cast<int>(numberText(pool()).size())});
        counter_->initNum(diamondsLeft());
        // Asks for new content when the countdown reaches midnight.
        EventLines::countToMidnight(widget.get("txt_limit"), EventLines::labelled(ActiveLangConst("txt_zjd_3"), AppUtil::kDayClock),
                                    [this] { query(); });

        const std::optional<double> missing = spendStillNeeded();
        showWords(widget.get("txt_diamond"), missing ? ActiveLangConst("txt_zjd_2", *missing) : LangConst("txt_hd_gbfl_6"));
        drawSmashes();
        drawAllWon();
        showRows("list", rows(), [this](Node cell, const EventPageRow& egg) {
            // A redraw may fall into a swing. The hammer is hidden and its actions are stopped, or
            // it would go on to burst over the newly drawn egg.
            cell.get("img_chuizi").setVisible(false).stopAllActions();
            cell.get("img_open").onClick([this, cell, egg] { smash(cell, egg); });
            drawEgg(cell, egg);
        });
    }

    void drawSmashes() const {
        const int smashes = smashesAvailable();
        showWords(widget.get("txt_times"), ActiveLangConst("txt_zjd_1", metColor(smashes > 0), smashes));
    }

    // Without rows the pool is 0 as well, so the empty case is ruled out first; otherwise the mark
    // for having won all would show before the content is there.
    void drawAllWon() const { widget.get("img_get").setVisible(!rows().empty() && diamondsLeft() == 0); }

    void drawEgg(Node cell, const EventPageRow& egg) const {
        cell.get("img_open").setVisible(isWhole(egg));
        cell.get("img_close").setVisible(!isWhole(egg));
        const EventPageRow prize = prizeIn(egg);
        Node icon = cell.get("icon").setVisible(bool(prize));
        const std::string diamonds = numberText(diamondsOf(prize));
        if (prize) showWordedArt(icon, "activity_bg/zjd/zjd_" + diamonds + ".png", diamonds + "钻石");
    }

    // Smashing ---------------------------------------------------------------------------------------------------

    void smash(Node cell, const EventPageRow& egg) {
        if (!isWhole(egg)) return;                 // the hammer is on its way
        const std::optional<double> missing = spendStillNeeded();
        // Refuses only while a higher threshold is still ahead, since the message names the
        // spending that is missing.
        if (smashesAvailable() <= 0 && missing) return net().showErrTxt(LangConst("txt_yyhd_zsffl3", *missing));

        auto show = [this, cell, egg](const Value& answer) {
            const int prize = answer["intValue"].i();
            // A position that is negative or beyond the rows cannot be shown, so the content is
            // asked for again instead.
            if (prize < 0 || !row(prize + 1)) return queryAfterClaim();
            // Stored before the hammer swings: the egg counts as smashed at once and takes no
            // second tap, although it is drawn whole until the burst. The counter below also needs
            // it, as diamondsLeft reads the rows.
            egg.set("timeStamp", prize);
            // Marks the row after those already used, so with two used it is row 3. The smash thus
            // belongs to the row next in turn and not to the row of the tapped egg.
            if (const EventPageRow ticket = row(smashesUsed() + 1)) ticket.set("status", Active_HasGet);
            drawSmashes();
            counter_->targetNum(diamondsLeft());
            runAction(cell, egg);
        };
        claim(egg, {.then = Then::Keeps, .draw = show});
    }

    void runAction(Node cell, const EventPageRow& egg) {
        constexpr double kSwing = 0.25;
        constexpr int kBurst = 470529;
        auto burst = [this, cell, egg] {
            drawEgg(cell, egg);
            MyUtil::showBinEffect(kBurst, cell, {.offset = {2, -16}, .loop = 1});
            // Checked only now, so that the mark does not show before the last egg has broken.
            drawAllWon();
        };
        Node hammer = cell.get("img_chuizi").setRotation(0).setVisible(true);
        // The hammer swings down, then back, and hides; the burst comes last.
        hammer.run(act::sequence({act::rotateTo(kSwing, 60), act::rotateTo(kSwing, -5), act::hide(), act::call(burst)}));
    }

    std::optional<WheelNumControl> counter_;       // made for the first content's pool
};
PAGE(Panel_qdhd_zjd, .daily = true, .sample = sampleTab(70));

}  // namespace
