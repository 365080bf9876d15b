// A lottery for diamonds. Row 1 has the twelve prizes, in "para" the price of a draw, and in "awardDesc" the positions of the rare ones.
#include "app/myutil/costs.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

namespace {

class Panel_sjfl_jrxb : public OperatorPage {
public:
    Panel_sjfl_jrxb() : OperatorPage({.layout = "UI_sjfl_jrxb.csb", .title = "节日寻宝"}) {}

private:
    static constexpr int kPrizes = 12;
    static constexpr int kDrawCounts[] = {1, 10};

    void build() override {
        MyUtil::createCheckBox(widget.get<CheckBox>("check_ani"), "sjfl_jrxb_play");
        // Each button keeps its own count, 1 or 10, which is also the ending of its node's name
        // and of its price text.
        for (int count : kDrawCounts) widget.get<Button>("btn_cj_" + std::to_string(count)).onClick([this, count] { drawPrizes(count); });
        result_ = widget.get("panel_reward");
        result_.fields().set("overlay", true);
        // The result closes by a tap on any of these three nodes.
        for (Node place : {result_, result_.get("panel_touch"), result_.get("btn_ok")})
            place.onClick([this] { result_.setVisible(false); });
    }

    // A result still open belongs to the former content.
    void onContent() override { result_.setVisible(false); }

    void draw() override {
        constexpr int kTargetTab = 4;
        const Value tab = descPart(kTargetTab);
        // The target is tied anew on each draw, so the tap follows the latest content. Without a
        // target the button is hidden.
        widget.get<Button>("btn_go").onClick([this, tab] { goToTab(tab); }).setVisible(!tab.str().empty());
        drawPool();
        drawPrices();
    }

    void drawPool() const {
        const Value rare = Record{};
        // Turns the list into a set of positions for the loop below. Positions count from 1 and
        // the nodes from 0, so "1,5" marks item_0 and item_4.
        for (const Value& position : util::splitList(row(1)["awardDesc"], ",").items()) rare.set(position.i(), true);
        for (int position = 1; position <= kPrizes; ++position) {
            const Value prize = row(1)["rewards"][position];
            Node cell = widget.get("panel_item").get("item_" + std::to_string(position - 1));
            cell.get("icon_bg").setVisible(bool(prize));
            cell.get("img_icon").setVisible(prize && rare.has(position));
            if (prize) showReward(cell.get("icon_bg"), prize);
        }
    }

    void drawPrices() const {
        for (int count : kDrawCounts) {
            // Ten draws cost ten times the single price: 20 becomes 200.
            const double price = row(1)["para"].num() * count;
            const Node text = widget.get("txt_cost_" + std::to_string(count));
            // The callback can run after this method has returned, so it holds copies of the node
            // and the price.
            followPurse(text,
                        [text, price] { showWords(text, colored(numberText(price) + LangConst("common_diamond"), hasDiamonds(price))); });
        }
    }

    // Both counts claim the same row and differ in "count" alone. The claim stays held until
    // showResult() calls endAsking(), and the prizes come as text in the answer's "strValue".
    void drawPrizes(int count) {
        auto show = [this](const Value& answer) { showResult(answer["strValue"]); };
        claim(row(1), {.then = Then::Keeps, .count = count, .draw = show, .holds = true});
    }

    void showResult(const Value& prizes) {
        constexpr int kInALine = 5;
        endAsking();
        drawPrices();
        // Ten prizes fill two lines of five.
        showPrizeLines(result_.setVisible(true).get("list"), prizes, kInALine);
    }

    Node result_;
};
PAGE(Panel_sjfl_jrxb, .sample = sampleTab(52));

}  // namespace
