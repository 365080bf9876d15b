// A vault that opens stage by stage as the player recharges, beside a list of recharge rewards.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/operator/ladder.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/widgets/looks.h"

namespace {

class Panel_bbly_lyjk : public OperatorPage {
public:
    Panel_bbly_lyjk()
        : OperatorPage(
              {.layout = "UI_bbly_lyjk.csb", .title = "鎏银金库", .belongs = Belongs::ById, .header = Header::Own, .hasHelp = true}) {}

private:
    // The values must match the numbers the rows carry, as rowsOf() compares them directly.
    enum Kind { kStage = 1, kRechargeReward = 2 }; // a row's "conditoDesc"

    void draw() override {
        const Value stages = rowsOf(kStage);
        const Ladder ladder(stages);
        // Once every stage is reached there is no such row. Its numbers then read as nothing
        // missing, and the line hides.
        drawRechargeLine(stages[ladder.firstUnreached]);
        drawClaim(stages[ladder.current], ladder);
        drawBar(ladder);
        showRows("list", rowsOf(kRechargeReward), [this](Node cell, const Value& row) {
            ClaimRow::Goal goal = goalOf(row);
            goal.title = "累计充值" + inDiamonds(row["para"]);
            // A reward from the list updates the tab's dot through rollUp() when it is claimed,
            // while the vault's own claim asks the server again.
            goal.claim = [this, row] { claim(row, {.store = [this] { rollUp(); }}); };
            ClaimRow(cell).show(goal);
        });
    }

    // Rows of other kinds are not shown, and so keep no dot alight.
    void rollUp() const {
        // Both kinds must have nothing to claim before the dot goes out, so a claim in the list
        // cannot hide a stage that is waiting.
        if (!anyClaimable(rowsOf(kStage)) && !anyClaimable(rowsOf(kRechargeReward))) clearTabDot();
    }

    Value rowsOf(Kind kind) const {
        return rowsWhere([kind](const EventPageRow& row) { return row["conditoDesc"].i() == kind; });
    }

    // "para" is "need:unused:gain".
    void drawRechargeLine(const Value& stage) const {
        const Value para = paraOf(stage);
        // A need of 500 with a counter of 320 leaves 180; zero or less hides the line.
        const double missing = para[1].num() - stage["counter"].num();
        Node line = widget.get("Image_3").setVisible(missing > 0);
        line.get<Text>("txt_recharge_num").set(missing);
        line.get<Text>("txt_get_num").set(para[3]);
    }

    // The button stays live at an unreached stage: the server says what is missing.
    void drawClaim(const Value& stage, const Ladder& ladder) {
        Node place = widget.get("lay_stage");
        // The current stage is a claimed one only when none is left to claim, so its status speaks
        // for the whole vault.
        const bool allClaimed = stage["status"] == Const::Active_HasGet;
        Button button = place.get<Button>("btn_get");
        button.setTitle(formatText("领取%s钻石", {paraOf(stage)[3]}));
        button.onClick([this, stage] { claim(stage, {.then = Then::AsksAgain, .count = {}}); }).setVisible(stage && !allClaimed);
        RedNodeManager::showRed(button, stage["status"] == Const::Active_CanGet);
        place.get("img_get").setVisible(allClaimed);

        // Stages are claimed in order, so those before the current one are done. With 5 reached
        // and stage 3 current, 2 are claimed and 3 wait. The max keeps an empty ladder, whose
        // current stage may be 0, from adding one.
        const int waiting = ladder.reached - std::max(0, ladder.current - 1);
        const std::string times = LangConst("txt_zshd_txt2") + colored(waiting, waiting >= 1);
        showWords(place.get("txt_times"), allClaimed ? LangConst("txt_hd_gbfl_5") : times);
    }

    void drawBar(const Ladder& ladder) {
        constexpr Size kBar{24, 230};
        // With stage 4 the first unreached, 3 are filled. When all are reached there is no
        // unreached stage to count from, so the size is used.
        const int filled = ladder.reached == ladder.size ? ladder.size : ladder.firstUnreached - 1;
        // The check avoids dividing by zero without stages. Eight stages make 230 / 8 = 28.75
        // each, and three filled ones a bar of 86.25.
        const float stageHeight = ladder.size ? kBar.h / static_cast<float>(ladder.size) : 0;
        widget.get("panel_bar").setSize({kBar.w, stageHeight * static_cast<float>(filled)});

        Node model = widget.get("img_1");
        // Takes away the marks of the last draw and empties the list in one step; otherwise each
        // redraw would pile new clones on the old.
        for (const Node& mark : std::exchange(marks_, {})) mark.remove();
        // Marks stand between stages, so there is one fewer than stages: four stages give marks at
        // 57.5, 115 and 172.5.
        for (int stage = 1; stage < ladder.size; ++stage) {
            Node mark = model.parent().add(model.clone(), 1, "img_mark");
            marks_.push_back(mark.setPosition(model.position().x, stageHeight * static_cast<float>(stage)).setVisible(true));
        }
    }

    // The clones from the latest draw, kept only so that the next one can remove them.
    std::vector<Node> marks_;
};
PAGE(Panel_bbly_lyjk, .sample = sampleTab(117));

}  // namespace
