// Eight cards with a reward under each, beside the tasks that earn the flips.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/operator/flip_board.h"
#include "app/ui/widgets/looks.h"

namespace {

constexpr int kCards = 8;

class Panel_bbly_jxmh : public FlipBoard {
public:
    Panel_bbly_jxmh()
        : FlipBoard(
              {.layout = "UI_bbly_jxmh.csb", .title = "惊喜盲盒", .belongs = Belongs::ById, .header = Header::CountDown, .hasHelp = true},
              {.cards = kCards, .setting = "bbly_jxmh", .isCounted = true}) {}

private:
    void draw() override {
        // The base draws the cards first; this page only adds the two terms from row 1 and the
        // tasks.
        FlipBoard::draw();
        const Value terms = paraOf(row(1));
        widget.get<Text>("txt_recharge").set(terms[1]);
        widget.get<Text>("txt_cost").set(terms[2]);
        // Rows 1 to 8 are the cards, so the tasks start at row 9 and run to the end. Claimed ones
        // go last.
        showRows("list_task", takenLast(rows(kCards + 1, static_cast<int>(rows().size()))), drawTask);
    }

    // A turned card shows the reward of the card row that the server drew for it.
    void drawCard(Node cell, const Value& card) override {
        // "timeStamp" counts card rows from 0 and lists count from 1: a value of 2 means the
        // reward of card row 3.
        const Value reward = cards()[card["timeStamp"].i() + 1]["rewards"][1];
        cell.get("img_back").setVisible(isCovered(card));
        Node icon = cell.get("icon").setVisible(bool(reward));
        if (reward) showReward(icon, reward);
    }

    void drawCounts() override {
        // Flips earned less flips made: "counter" 12 and "count" 4 leave 8.
        const int left = row(1)["counter"].i() - row(1)["count"].i();
        showWords(widget.get("txt_times"), ActiveLangConst("txt_bbly_1") + colored(left, left >= 1));
        RedNodeManager::showRed(widget.get("btn_1"), left >= 1);
        // This dot waits until the flips left would cover all eight cards, while one flip is
        // enough for "btn_1".
        RedNodeManager::showRed(widget.get("btn_10"), left >= kCards);
    }

    static void drawTask(Node cell, const Value& task) {
        // The first field is the task's target, the second goes into its text.
        const Value para = paraOf(task);
        showTaskLines(cell, task, para[1].num(), LangConst("txt_qdhd_qfzl_3", para[2]));
    }
};
PAGE(Panel_bbly_jxmh, .sample = sampleTab(115));

}  // namespace
