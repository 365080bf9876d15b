// Eight cards with a prize under each, and rewards for the number of flips. Row 1 counts them: "counter" is the progress, of which the
// first field of "para" earns a flip, and "spare2" are further flips.
#include "app/panels/operator/blessings/blessings.h"
#include "app/panels/operator/flip_board.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/widgets/scroll_hint.h"

namespace {

constexpr int kCards = 8;

// The cards come from FlipBoard, which calls back here for a card's looks, for the counts and to
// judge an answer.
class Panel_flsxc_fu : public FlipBoard {
public:
    Panel_flsxc_fu()
        : FlipBoard(blessingPage("UI_flsxc_fu.csb", "福·翻牌集福", 4), {.cards = kCards, .setting = "flsxcFuPlay", .isCounted = true}) {}

private:
    Value prizeOf(const Value& drawn) const { return cards()[drawn.i() + 1]["rewards"][1]; }
    // An answer counts as an outcome only if it leads to a card with a prize.
    bool isOutcome(const Value& drawn) const override { return bool(prizeOf(drawn)); }

    void drawCard(Node cell, const Value& card) override {
        constexpr int kGlow = 470090;
        // "timeStamp" holds no time here but the drawn value that prizeOf() looks up.
        const Value prize = prizeOf(card["timeStamp"]);
        Node face = cell.get("img_face");
        if (isCovered(card)) face.as<Image>().load("fls_fd_1.png").setVisible(true);
        else showArtOver(face, "fls_fd_2.png");
        cell.get("icon").setVisible(bool(prize));
        if (prize) showReward(cell.get("icon"), prize);
        // Both branches are needed: a card that has just been turned still carries the glow from
        // its covered state.
        if (isCovered(card)) MyUtil::showBinEffect(kGlow, face);
        else MyUtil::removeBinEffectFrom(face);
    }

    void drawCounts() override {
        const EventPageRow account = row(1);
        const double forOne = paraOf(account)[1].num();
        // With a counter of 300 and 100 for each flip, 3 flips are earned by progress; a "spare2"
        // of 1 makes it 4. If "count" says that 1 is used, the line reads 3/4.
        const int earned = Value(quotient(account["counter"].num(), forOne)).i() + account["spare2"].i();
        const int left = earned - account["count"].i();
        showWords(widget.get("txt_tips"), ActiveLangConst("txt_flsxc_2", forOne));
        showWords(widget.get("txt_times"), ActiveLangConst("txt_flsxc_4") + colored(formatText("%d/%d", {left, earned}), left >= 1));
        // A "spare2" below zero is shown as 0.
        showWords(widget.get("txt_mv_times"), ActiveLangConst("txt_flsxc_3", std::max(0, account["spare2"].i())));

        // The rewards for flips begin at row 9, behind as many rows as there are cards.
        const Value milestones = rows(kCards + 1, static_cast<int>(rows().size()));
        const Com_listView& list = showRows("list_right", milestones, [this](Node cell, const EventPageRow& row) {
            drawMilestone(cell, row);
        });
        showScrollHint(list, widget.get("img_bottom"));
    }

    // The button is never grey: the server says what is missing.
    void drawMilestone(Node cell, const EventPageRow& milestone) {
        const int need = milestone["para"].i();
        // Flips are capped at the goal, so 7 flips towards 5 read 5/5 and not 7/5.
        const int flips = std::min(row(1)["count"].i(), need);
        // The first argument is a plain true, so a goal that isn't reached looks claimable too.
        // The red dot has its own test and appears once the flips suffice.
        ClaimRow(cell).show({.status = ClaimRow::statusOf(true, milestone["status"] == Const::Active_HasGet),
                             .title = ActiveLangConst("txt_flsxc_1") + colored(formatText("%d/%d", {flips, need}), flips >= need),
                             .rewards = milestone["rewards"],
                             .claim = [this, milestone] { claim(milestone, {.count = {}, .draw = [this] { drawCounts(); }}); },
                             .redDot = flips >= need});
    }
};
PAGE(Panel_flsxc_fu, .sample = sampleTab(89));

}  // namespace
