// The rewards of tasks and plays that were missed, to be had for nothing or for diamonds.
#include "app/manager/config/welfare.h"
#include "app/manager/guide/hints.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/panels/welfare/welfare_dots.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

using GameConfigManager::getFuLiZhaoHuiCfg;

namespace {

// Lists what was missed and lets it be retrieved row by row or all at once, each either free or
// paid. The rows come from a query when the page is built and at each change of day; claims then
// change the status in the rows kept here and redraw the whole page. The same statuses drive a
// shared flag that the welfare hall reads for its tab and that is updated before drawing.
enum Status { kCounted = 1, kRetrieved = 2 };      // any other is open too, but no part of the total
enum Way { kFree = 1, kPaid = 2 };

// The configured price is for one: at 20 each and a count of 3, the row costs 60.
double amountOf(const Value& row) { return getFuLiZhaoHuiCfg(row["index"])["price"].num() * row["count"].num(); }

// The flag becomes 1 while any row is not retrieved, and 0 for an empty list.
void checkRedNode(const Value& rows) {
    int isLeft = 0;
    for (const Value& row : rows.items())
        if (row["status"].i() != kRetrieved) isLeft = 1;
    // The exchange stores the new flag and returns the old one, so the dots and the guide are only
    // bothered by a change.
    if (std::exchange(net().mZiyuanPoint, isLeft) == isLeft) return;
    checkWelfareDots();
    GuideManager::checkStrongZhaoHui();
}

// Drops rows that the configuration does not know, since price, name and picture are all read from
// there.
Value knownRows(const Value& rows) {
    List known;
    for (const Value& row : rows.items())
        if (getFuLiZhaoHuiCfg(row["index"])) known.push(row);
    return known;
}

}  // namespace

class Panel_fuli_zhaohui : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_free_return.csb");
        MyUtil::downAndLoadTexture(widget.get("free_bg4_1"), "imgbg/free_bg4.jpg", true);
        MyUtil::bindHelp(widget.get("btn_help"), "zhaohui");
        widget.get("btn_oneGet").onClick([this] { showTipes(); });
        widget.get("btn_costGet").onClick([this] { onClickOneKeyGet(kPaid); });
        on(EVENT_DAY_UPDATE, [this] { query(); });             // else it would name yesterday's prices
        query();
        return widget;
    }

private:
    void query() {
        // Only the drawing is wrapped in whileOpen. The red dot is checked outside it, so it does
        // not depend on the page.
        net().sendPacketCallBack(C_1707_NULL, {}, [show = whileOpen([this](const Value& rows) {
            rows_ = rows;
            // Fresh rows make taking everything at once possible again.
            tookAll_ = false;
            showRows();
        })](const Value& body, int result) mutable {
            if (result != 0) return;
            const Value rows = knownRows(body["list"]);
            checkRedNode(rows);
            show(rows);
        });
    }

    // Sums the counted rows only. Costs of 60 counted, 40 retrieved and 30 in another state give
    // 60; after everything was taken at once it is 0.
    double total() const {
        double sum = 0;
        for (const Value& row : rows_.items())
            if (row["status"].i() == kCounted && !tookAll_) sum += amountOf(row);
        return sum;
    }

    void showRows() {
        // Claim answers call this without whileOpen, so the page may be gone by then.
        if (!widget) return;
        const double total = this->total();
        widget.get<Text>("txt_costNum").set(total > 0 ? LangConst("text_task_cost", total) : "");
        // Both buttons hang on the total, the free one too: with no counted row left there is
        // nothing to take at once.
        MyUtil::setButtonEnable(widget.get("btn_oneGet"), total > 0);
        MyUtil::setButtonEnable(widget.get("btn_costGet"), total > 0);
        Com_listView(widget.get("item_list"), rows_, {.fadeIn = false}, [this](Node cell, const Value& row) { showItem(cell, row); });
    }

    void showItem(Node cell, const Value& row) {
        constexpr int kRewardCells = 3;
        const Value task = getFuLiZhaoHuiCfg(row["index"]);
        const bool isOpen = row["status"].i() != kRetrieved;
        showWordedArt(cell.get("name"), task["nameicon"].str() + ".png", task["name"].str());
        cell.get<Text>("txt_count").set(std::to_string(row["count"].i()));
        // Every open row shows its price, even one that the total leaves out.
        cell.get<Text>("txt_cost").set(LangConst("text_task_cost", amountOf(row))).setVisible(isOpen);
        cell.get("btn_jsdw").setVisible(isOpen).onClick([this, row] { retrieve(row, kFree); });
        cell.get("btn_tcdw").setVisible(isOpen).onClick([this, row] { retrieve(row, kPaid); });
        cell.get("img_geted").setVisible(!isOpen);
        for (int at = 1; at <= kRewardCells; ++at) {
            // Rewards count from 1; places without one are hidden.
            const Value reward = row["chrlist"][at];
            const Node place = cell.get("img_item_" + std::to_string(at)).setVisible(bool(reward));
            if (reward) MyUtil::setItemInfo(place, {.id = reward["strValue"], .count = reward["intValue"]});
        }
    }

    void retrieve(const Value& row, Way way) {
        ask(C_1708_Int2IdMsg, {{"intValue", row["index"]}, {"intValue2", int{way}}}, {.store = [this, row] { onGetResp(row); }});
    }

    void onGetResp(const Value& row) {
        // Set first, because the dot and the list are both worked out from the statuses
        // afterwards.
        row.set("status", int{kRetrieved});
        checkRedNode(rows_);
        showRows();
    }

    void showTipes() {
        // Taking all for free is confirmed first, as it uses up the one chance to take everything,
        // paid or free, until the next query.
        PromptManager::showPrompt(LangConst["fuli_zhaohui"], whileOpen([this] { onClickOneKeyGet(kFree); }), {},
                                  {{"okTitle", "确定"}, {"cancelTitle", "取消"}});
    }

    // The answer tells only the new states.
    void onClickOneKeyGet(Way way) {
        ask(C_1709_IntIdMsg, {{"intValue", int{way}}}, {.store = [this](const Value& answer) {
            // Rows are matched by index, and those that the answer does not name keep their
            // status.
            for (const Value& told : answer["list"].items())
                for (const Value& row : rows_.items())
                    if (row["index"] == told["index"]) row.set("status", told["status"].i());
            // Brings the total to 0 and so disables both buttons, while open rows keep their own.
            tookAll_ = true;
            checkRedNode(knownRows(answer["list"]));
            showRows();
        }});
    }

    Value rows_;
    bool tookAll_ = false;                         // once: whatever is left then can only be had singly
};
PAGE(Panel_fuli_zhaohui);
