// Sixteen covered cells, poked one by one until the round's prize shows. The game has messages of its own; the content gives only
// the header.
#include "app/manager/config/invest.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/looks.h"

namespace {

constexpr int kCells = 16;
constexpr int kFreePokes = 4;                      // a day's most

class Panel_qdhd_qfccl : public OperatorPage {
public:
    Panel_qdhd_qfccl() : OperatorPage({.layout = "UI_qdhd_qfccl.csb", .title = "神秘宝藏", .header = Header::Own}) {}

private:
    void build() override {
        // The answers to opening the page and to asking for the next round both carry the whole
        // state, so they share takeState. The push brings only tasks and free pokes.
        onWhileShown(S_1321_SmbzRsep, ifTold([this](const Value& state) { takeState(state); }));
        onWhileShown(S_1323_SmbzRsep, ifTold([this](const Value& state) { takeState(state); }));
        onWhileShown(S_2279_SmbzTaskResp, ifGranted([this](const Value& push) { takeTasks(push); }));
        // The handler is empty because the answer is drawn by the listener for S_1323_SmbzRsep
        // above.
        widget.get<Button>("btn_get").onClick([this] { ask(C_1323_NULL, {}, [] {}); });
        // Hidden until takeState has something to show; the page's own content does not fill it.
        widget.get("lay_game").setVisible(false);
    }

    void onOpen(const Value& args) override {
        OperatorPage::onOpen(args);
        // The content lacks the game's state, so it is asked for separately at each opening.
        net().sendPbMsg(C_1321_NULL);
    }

    void draw() override { showTimeLeft(LangConst("txt_tzjl_4"), AppUtil::kClock); }
    void onTimeOver() override { close(); }        // also while another tab of the window shows

    // The game ---------------------------------------------------------------------------------------------------

    void takeState(const Value& state) {
        state_ = state;
        opened_ = Record{};
        for (const Value& cell : state["list"].items())
            opened_.set(cell["intValue"].i() + 1, {{"id", cell["strValue"]}, {"count", cell["intValue2"]}});

        widget.get("lay_game").setVisible(true);
        MyUtil::setItemInfo(widget.get("item_icon"), {.id = state["id"], .count = state["itemCount"]});
        widget.get<Text>("item_name").set(ItemConst::getItemName(state["id"])).setColor(MyUtil::getItemQualityColor4b(state["id"]));
        widget.get<Text>("txt_round").set(formatText("第%d/%d轮大奖", {state["count"].i(), state["counter"].i()}));
        widget.get<Text>("txt_cost").set(LangConst("txt_qdhd_qfccl_1", state["gold"].i()));
        drawTasks();
        drawCounters();
        drawGrid();
    }

    // A push before the first state is dropped, since there is nothing to merge it into. An empty
    // task list leaves the known tasks alone, while the free pokes are taken over each time.
    void takeTasks(const Value& push) {
        if (!state_) return;
        if (!push["charList"].empty()) state_.set("charList", push["charList"]);
        state_.set("leftCount", push["leftCount"].i());
        drawCounters();
        drawTasks();
    }

    // Cells count from 1 here and from 0 in the message, so cell 16 is sent as 15. The answer adds
    // only the found item; the free pokes change with the next push or state, not here.
    void poke(int number) {
        auto show = [this, number](const Value& item) {
            opened_.set(number, {{"id", item["strValue"]}, {"count", item["intValue"]}});
            drawCounters();
            drawGrid();
        };
        ask(C_1322_IntIdMsg, {{"intValue", number - 1}}, show);
    }

    // Looks for the prize's id among the opened cells; the amount is not compared.
    bool isPrizeFound() const {
        for (const auto& [number, item] : opened_.fields())
            if (item["id"] == state_["id"]) return true;
        return false;
    }

    void drawTasks() {
        Value tasks = List{};
        for (const Value& task : state_["charList"].items()) {
            // A task that the configuration does not know is left out of the list. The others
            // carry their row, for text and goal, together with the progress from the server.
            const Value row = GameConfigManager::getGameShenMiBaoZong(task["strValue"].str());
            if (row) tasks.push({{"row", row}, {"counter", task["intValue"]}});
        }
        showRows("list_task", tasks, [](Node cell, const Value& task) {
            showWords(cell.get("txt_task"), taskLine(task["row"]["desc"].str(), task, task["row"]["counter"].num()));
        });
    }

    void drawCounters() const {
        const int freePokes = state_["leftCount"].i();
        const bool isLastRound = state_["count"].i() == state_["counter"].i();
        widget.get<Text>("txt_times").set(LangConst("txt_qdhd_qfccl_2", freePokes, kFreePokes));
        // The price shows only when the free pokes are used up. As this changes what is visible,
        // the line is arranged afterwards.
        widget.get("txt_cost").setVisible(freePokes <= 0);
        Layout::arrange(widget.get("lay_pokes"));
        // Before the last round the button is there, but works only once the prize is found. In
        // the last round there is nothing to go on to, so the button gives way to the mark, which
        // also waits for the prize.
        MyUtil::setButtonEnable(widget.get("btn_get").setVisible(!isLastRound), isPrizeFound());
        widget.get("img_get").setVisible(isLastRound && isPrizeFound());
    }

    void drawGrid() {
        // There are no rows behind the cells: the number alone finds the opened item. A cell with
        // an item shows it and takes no more taps, so it cannot be poked twice.
        auto drawCell = [this](Node cell, const Value&, int number) {
            const Value item = opened_[number];
            MyUtil::loadTextureToVirutalSize(cell.get("img_face"), item ? "qdhd_qf_ccl_1.png" : "qdhd_qf_ccl_2.png", true);
            cell.onClick([this, number] { poke(number); }).setTouchable(!item);
            Node icon = cell.get("icon").setVisible(bool(item));
            if (item) MyUtil::setItemInfo(icon, {.id = item["id"], .count = item["count"], .is_bind = 0});
        };
        showRows("list_item", kCells, drawCell, {.fadeIn = false});
    }

    Value state_;                                  // SmbzRsep
    Value opened_;                                 // cell number, from 1 -> {id, count}
};
PAGE(Panel_qdhd_qfccl, .daily = true, .sample = sampleTab(38));

}  // namespace
