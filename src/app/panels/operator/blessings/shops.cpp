// The two blessings that sell for diamonds, each under a bar.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/operator/blessings/blessings.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/util.h"
#include "core/durations.h"

using Const::Active_CanGet;

namespace {

constexpr int kHelpPart = 6;

// A share outside 0 to 1 is cut to the ends of the bar: 0.25 fills 25 percent, 1.4 fills 100.
void fillBar(Node bar, double share) { bar.as<ProgressBar>().setPercent(static_cast<float>(std::clamp(share, 0.0, 1.0) * 100)); }

// The bar and its steps tell how the discount grows with the hours. The goods show their list price.
class Panel_flsxc_lu : public OperatorPage {
public:
    Panel_flsxc_lu() : OperatorPage(blessingPage("UI_flsxc_lu.csb", "禄·折扣商城", kHelpPart)) {}

    // The bar's timer sets itself again each time it fires, so it has to be stopped when the page
    // goes.
    void onClose(bool) override { stopBar(); }

private:
    // Numbers of the parts of "desc": the steps of the discount, and the share of the bar that an
    // hour fills.
    enum DescPart { kDiscounts = 4, kShareAnHour = 5 };

    // The bar and its steps are drawn here and not in draw(), as a purchase changes neither.
    void onContent() override {
        MyUtil::downAndLoadTexture(widget.get("bg_bar"), "activity_bg/flsxc/flsxc_lu_title.png", true);
        drawDiscounts();
        updateBarPercent();
    }

    void draw() override {
        const Com_listView& list = showRows("list", rows(), [this](Node cell, const EventPageRow& row) {
            GoodsCell::Goods goods = goodsOf(row);
            goods.price = {.amount = row["para"].num(), .label = LangConst("txt_qdhd_7_wxhl_2")};
            goods.limit = limitOf(row, LangConst("txt_qdhd_7_xsbg_1"));
            goods.buy = [this, row] { claim(row, {.then = Then::SellsOut, .count = {}}); };
            GoodsCell(cell).show(goods);
        });
        showScrollHint(list, widget.get("img_bottom"));
    }

    // "0.9,开市;0.8,12小时"
    void drawDiscounts() const {
        const Value steps = util::splitList(descPart(kDiscounts), ";");
        Node places = widget.get("panel_items");
        // The layout sets the number of places, and the loop ends at the first one that is
        // missing. A place without a step is hidden.
        for (int number = 1; Node place = places.find("item_" + std::to_string(number)); ++number) {
            const Value step = util::splitList(steps[number], ",");
            // 0.9 becomes "9" and 0.85 becomes "8.5", which names both the picture and the words
            // that can replace it.
            const std::string tenths = numberText(step[1].num() * 10);
            place.setVisible(!step.empty());
            showWordedArt(place.get("img_zhe"), "fls_zhe_" + tenths + ".png", tenths + "折", "button.danger");
            place.get<Text>("txt_num").set(step[2].str());
        }
        // Comes after the loop, when it is settled which places are visible.
        Layout::arrange(places);
    }

    void updateBarPercent() {
        constexpr double kRedrawSeconds = 600;
        // Both times are in milliseconds. At 0.02 an hour, 12 hours give 0.24.
        const double share = (net().getServerTime() - startTime()) / kHourMs * descPart(kShareAnHour).num();
        fillBar(widget.get("panel_bar"), share);
        // onContent() can call this while a timer is pending; without the stop, two chains of
        // redraws would run side by side.
        stopBar();
        // A full bar can't grow, so no further timer is set.
        if (share >= 1) return;
        barTimer_ = widget.after(kRedrawSeconds, [this] { updateBarPercent(); });
    }

    // The id is set to 0 as it is handed over, so the same timer isn't stopped twice.
    void stopBar() { widget.stopTimer(std::exchange(barTimer_, 0)); }

    // 0 while no redraw of the bar is pending.
    int barTimer_ = 0;
};
PAGE(Panel_flsxc_lu, .daily = true, .sample = sampleTab(91));

// Row 1 sells an item and row 2 spends it, which fills the bar. The other rows are its rewards, and tasks that give the item.
class Panel_flsxc_xi : public OperatorPage {
public:
    Panel_flsxc_xi() : OperatorPage(blessingPage("UI_flsxc_xi.csb", "喜·喜气临门", kHelpPart, "送出道具积攒喜气，领取五份好礼")) {}

private:
    // Tells the rewards of the bar from the tasks, which share one list of rows.
    enum Kind { kReward = 3, kTask = 4 };          // the first part of "conditoDesc"
    static constexpr int kRewards = 5;

    void build() override {
        widget.get<Button>("btn_buy").onClick([this] { claim(row(1), {.then = Then::Keeps}); });
        widget.get<Button>("btn_cost").onClick([this] { claim(row(2), {.then = Then::AsksAgain}); });
        // The tap names the last row and not the task that is done. drawTasks() enables the button
        // as soon as one task can be claimed.
        widget.get<Button>("btn_get").onClick([this] { claim(lastRow(), {.then = Then::AsksAgain, .count = 0}); });
        // A change in the bag touches the number held, so redrawing the goods is enough.
        onWhileShown(EVENT_BAG_CHANGE, [this] { drawGoods(); });
    }

    // "4^words" gives the kind 4 and the text of a task.
    static Value wordsOf(const EventPageRow& row) { return util::splitList(row["conditoDesc"], "^"); }
    Value rowsOf(Kind kind) const {
        return rowsWhere([kind](const EventPageRow& row) { return wordsOf(row)[1].i() == kind; });
    }

    void draw() override {
        drawGoods();
        drawTasks();
        updateRewardUI();
        // Looks at all rows, goods included, so the tab keeps its dot while anything can still be
        // claimed.
        if (!anyClaimable(rows())) clearTabDot();
    }

    void drawGoods() const {
        const Value goods = row(1)["rewards"][1];
        const double price = row(1)["para"].num();
        Node place = widget.get("lay_goods").setVisible(bool(goods));
        // Without goods the place is hidden, and the price and the number held aren't filled in.
        if (!goods) return;
        showReward(place.get("icon"), goods);
        followWords(place.get("txt_cost"), [price] { return LangConst("txt_qdhd_7_wxhl_2") + EventLines::diamonds(price); });
        const int held = inBag(goods["id"]);
        showWords(place.get("txt_tips"), LangConst("txt_qdhd_qfzl_2", ItemConst::getItemName(goods["id"]), held));
    }

    void drawTasks() {
        const Value tasks = rowsOf(kTask);
        showRows("list_task", tasks, [](Node cell, const EventPageRow& task) {
            showWords(cell.get("txt_task"), taskLine(wordsOf(task)[2].str(), task, task["para"].num()));
        });
        // Button and red dot share one condition, so a live button is also a marked one.
        MyUtil::setButtonEnable(widget.get("btn_get"), anyClaimable(tasks));
        RedNodeManager::showRed(widget.get("btn_get"), anyClaimable(tasks));
    }

    // The second field of a reward's "para" is the progress that it needs.
    void updateRewardUI() {
        const Value rewards = rowsOf(kReward);
        const EventPageRow last = rewards[rewards.size()];
        // The last reward's need is the full length of the bar: progress of 60 towards 200 fills
        // 30 percent. More than the need is cut off by fillBar().
        fillBar(widget.get("panel_bar"), quotient(last["counter"].num(), paraOf(last)[2].num()));
        for (int number = 1; number <= kRewards; ++number) {
            const EventPageRow reward = rewards[number];
            // If there are fewer rewards than places, the lookup finds no items and the place is
            // hidden.
            Node place = widget.get("panel_items").get("item_" + std::to_string(number)).setVisible(!reward["rewards"].empty());
            auto takeReward = [this, reward] { claim(reward, {.count = 0}); };
            ClaimRow(place).show(
                {.status = reward["status"], .title = paraOf(reward)[2].str(), .rewards = reward["rewards"], .claim = takeReward});
            // Grey covers both a reward that isn't reached and one that is already taken.
            MyUtil::getItemIcon(place.get("node_icon")).setGray(reward["status"] != Active_CanGet);
        }
    }
};
PAGE(Panel_flsxc_xi, .daily = true, .sample = sampleTab(93));

}  // namespace
