// Three tasks earn a draw each, and each draw spins one reel. Rows 1 to 3 are the reels with their tasks, the others are rewards.
// "tempStr" is "draws made^draws earned".
#include "app/panels/operator/operator_page.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/draws/draw_round.h"
#include "app/ui/draws/reels.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

namespace {

class Panel_jqsf_bosslb : public OperatorPage {
public:
    Panel_jqsf_bosslb() : OperatorPage({.layout = "UI_jqsf_bosslb.csb", .title = "首领礼包", .asksAgainOn = {.todaysRecharge = true}}) {}

    // On disposal the round is left alone; on an ordinary close it is given up.
    void onClose(bool byDispose) override {
        if (!byDispose) round_.abandon();
    }

private:
    static constexpr int kReels = Reels::kReels;

    void build() override {
        reels_ = Reels(widget);
        // The draws made choose the reel: after one draw the second reel spins. The outcome counts
        // from 0 and the reel's positions from 1. The round ends when the reel reports that it has
        // stopped.
        auto spinReel = [this](int outcome) { return reels_.startRole2Index(drawsMade() + 1, outcome + 1, [this] { round_.finish(); }); };
        auto askAgain = [this](auto answered) { queryThen(answered); };
        round_ = DrawRound(*this, {.roll = spinReel, .rolled = [this] { reels_.stop(); }, .askAgain = askAgain});
        widget.get<Button>("btn_start").onClick([this] {
            if (drawsMade() >= kReels) net().showErrTxt(LangConst("txt_hd_gbfl_7"));       // the next row is a reward
            else if (content()) round_.startBy(C_1354_Int2Str2Msg, claimBody(drawsMade(), 1));
        });
    }

    // Choosing the tab again starts without a round left over from before.
    void onSelected() override { round_.abandon(); }

    int drawsMade() const { return util::splitList(content()["tempStr"], "^")[1].i(); }
    // With "1^3" one draw is made and two are left.
    int drawsLeft() const { return util::splitList(content()["tempStr"], "^")[2].i() - drawsMade(); }
    Value rewardRows() const { return rows(kReels + 1, static_cast<int>(rows().size())); }
    // The parts serve different lists: the first names a task or a reward, the second is a reel's
    // text in "list_reward" or a reward's corner picture.
    static Value wordsOf(const EventPageRow& row) { return util::splitList(row["conditoDesc"], "^"); }

    void draw() override {
        // New content may arrive in the middle of a roll. Resetting the positions then would make
        // the turning reel jump.
        if (!round_.isRolling()) drawReels();
        const int left = drawsLeft();
        showWords(widget.get("txt_count"), LangConst("txt_hd_jqsf1") + colored(formatText("%d/%d", {left, kReels}), left > 0));
        showRows("list_task", rows(1, kReels), drawTask);
        showRows("list_reward", rows(1, kReels),
                 [](Node cell, const EventPageRow& reel) { showWords(cell.get("text"), wordsOf(reel)[2].str()); });
        showRows("list", rewardRows(), [this](Node cell, const EventPageRow& row) { drawReward(cell, row); });
        // A draw that is left keeps the dot alight just as an unclaimed reward does.
        if (left <= 0 && !anyClaimable(rewardRows())) clearTabDot();
    }

    // "spare1" is the item on which a reel has stopped. Until then each rests on another symbol: three alike would look like a win.
    void drawReels() const {
        // Lit are the reels already drawn and, if a draw is left, the next one. "1^3" lights reels
        // 1 and 2, whereas "1^1" lights reel 1 alone.
        const int lastLit = drawsMade() + (drawsLeft() > 0 ? 1 : 0);
        for (int reel = 1; reel <= kReels && row(reel); ++reel) {
            const std::string drawn = row(reel)["spare1"].str();
            reels_.show(reel, row(reel)["rewards"]);
            reels_.resetPosition(reel, drawn.empty() ? row(reel)["rewards"][reel]["id"] : Value(drawn));
            reels_.setGray(reel, reel > lastLit);
        }
    }

    static void drawTask(Node cell, const EventPageRow& task) {
        const double target = task["para"].num();
        // The counter may run past the target, so 700 of 500 is shown as 500 of 500, which also
        // counts as met.
        const double progress = std::min(task["counter"].num(), target);
        showWords(cell.get("text"), colored(LangConst("txt_hd_jqsf2", wordsOf(task)[1].str(), progress, target), progress >= target));
    }

    void drawReward(Node cell, const EventPageRow& row) {
        const Value reward = row["rewards"][1];
        const std::string corner = wordsOf(row)[2].str();
        showReward(cell.get("img_icon"), reward);
        showWords(cell.get("txt_name"), wordsOf(row)[1].str());
        // Set for each row in both directions, so a cell that is drawn again does not keep a
        // former row's corner.
        cell.get("img_dj").setVisible(!corner.empty());
        if (!corner.empty()) showWordedArt(cell.get("img_dj"), corner, "大奖", "button.danger");
        ClaimRow(cell).show({.status = row["status"], .claim = [this, row] { claim(row, {}); }});
    }

    Reels reels_;
    DrawRound round_;
};
PAGE(Panel_jqsf_bosslb, .sample = sampleTab(50));

}  // namespace
