// The cultivation task: items from the bag are donated, and their score earns up to three rewards.
#include <algorithm>
#include <array>

#include "app/control/task/TaskControl.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/yuanshen.h"
#include "app/panels/task/npc_task_panel.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/items/bag_picker.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/window.h"

// Lets the player gather up to fifteen items from the bag, shows which rewards their summed score
// reaches, and donates them together. picked_ holds the selection; pick() and putBack() change it,
// mark the place in the bag and call showSelection(), which redraws the grid, the bar and the
// rewards. Thresholds depend on how long the server has been open, so showRewards() must fill
// rewards_ before a selection is drawn, and again when the day changes. A granted donation starts
// over with an empty selection.
class Panel_taskxiulian : public NpcTaskPanel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xiuliantask.csb");
        // The tip is a window of its own, so its button goes through whileOpen() and keeps its own
        // copy of the item.
        auto putButton = [this](const Value& item) {
            return TipsManager::tipButton(LangConst("put_on"), whileOpen([this, item] { pick(item); }));
        };
        bag_ = BagPicker(widget.get("list_bag"),
                         {
                             .button = putButton,
                             .doubleTap = [this](const Value& item) { pick(item); },
                             .accepts = [](const Value& item) { return bool(scoreOf(item)); },
                             .greyOpensTip = true,
                         });
        // The grid has a fixed number of cells. What a cell shows is looked up in picked_ by its
        // place, so refresh() is enough after a change.
        grid_ = Com_listView(widget.get("list_cangku"), kMostPicked, {.itemModel = Com_item::create(), .fadeIn = false},
                             [this](Com_item cell, const Value&, int place) { showPicked(cell, place); });
        widget.get("btn_reward").onClick([this] { donate(kPlain); });
        widget.get("btn_3reward").onClick([this] { donate(kMultiplied); });
        MyUtil::bindHelp(widget.get("btn_wenhao"), "xiuliantask");
        showRewards();
        startAnew();
        return widget;
    }

    void onOpen(const Value&) override {
        TipsManager::registPanelCloseTips(name);
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_juanxian_count}, [this] { showDonations(); }));
        // In this order because showSelection() measures the score against the thresholds that
        // showRewards() has just renewed.
        on(EVENT_DAY_UPDATE, [this] {
            showRewards();                         // they may ask for more from this day on
            showSelection();
            showDonations();
        });
    }

private:
    void showRewards() {
        int day = game::getSvrOpenDay();
        for (const Value& row : GameConfigManager::getXiuLianConst().items()) {
            int order = row["order"].i();
            // Orders run from 1 to kRewards and the array from 0, so order 1 goes to rewards_[0].
            // Other rows would index outside the array.
            if (order < 1 || order > kRewards) continue;
            Reward& reward = rewards_[static_cast<size_t>(order) - 1];
            reward.icon = MyUtil::setItemInfo(
                widget.get("node_" + std::to_string(order)), {.id = row["itemId"][1], .count = row["itemId"][2]});
            for (const Value& range : row["index"].items()) {
                // Both ends of a range belong to it: days 1 to 7 still hold on day 7. The first
                // range that fits is taken; if none does, the former threshold stays.
                if (day < range["day"][1].i() || day > range["day"][2].i()) continue;
                reward.threshold = range["score"].num();
                break;
            }
        }
        Node marks = widget.get("node_score");
        double end = rewards_.back().threshold;
        for (int order = 1; order <= kRewards; ++order) {
            double threshold = rewards_[static_cast<size_t>(order) - 1].threshold;
            Text label = marks.get<Text>("txt_target" + std::to_string(order + 1)).set(Value(threshold));
            // The last reward stands at the end of the bar and gets only its number. An end of 0
            // would mean dividing by zero, so no mark is moved then.
            if (order == kRewards || end <= 0) continue;
            // With a last threshold of 200 and a width of 400, a reward at 50 is marked at 400 *
            // 0.25 = 100. The clamp keeps a threshold above the last one within the bar.
            float x = marks.width() * static_cast<float>(std::clamp(threshold / end, 0.0, 1.0));
            label.setX(x);
            marks.get("img_zhizhen" + std::to_string(order)).setX(x);
        }
    }

    void startAnew() {
        constexpr int kPriceOfMultiplied = 600;
        // Emptied before the rest is drawn, since showSelection() reads the grid and the score
        // from it.
        picked_.clear();
        bag_.showSlots();
        showDonations();
        showPrice(widget.get("txt_3rewardvalue"), kPriceOfMultiplied);
        showSelection();
    }

    void showDonations() const {
        widget.get<Text>("txt_costvalue").set(formatText("%d/2", {net().getPlayerValue(Const::attr_juanxian_count).i()}));
    }

    void showSelection() {
        grid_.refresh();
        double score = 0;
        for (const Value& item : picked_.items().items()) score += scoreOf(item).num();
        Com_progressBar(widget.get("score_bar")).setAmount(score, rewards_.back().threshold);
        // A score equal to the threshold already reaches the reward, so only a higher threshold
        // leaves it grey.
        for (const Reward& reward : rewards_) reward.icon.setGray(reward.threshold > score);
    }

    void showPicked(Com_item cell, int place) {
        // Cells are reused, so the former item and its callbacks must go even when the place is
        // now empty.
        cell.reset();
        Value item = picked_.items()[place];
        if (!item) return;
        auto showTip = [this, item] {
            TipsManager::show(item["id"], item,
                              List{TipsManager::tipButton(LangConst("get_back"), whileOpen([this, item] { putBack(item); }))});
        };
        cell.set({.itemInfo = item, .clickCall = showTip}).setDoubleClickFunc([this, item] { putBack(item); });
    }

    void pick(const Value& item) {
        // An item already picked, or one that picked_ does not take, leaves the bag and the score
        // unchanged.
        if (picked_.has(item) || !picked_.add(item)) return;
        bag_.setTaken(item["currentIndexY"], true);
        showSelection();
    }

    void putBack(Value item) {                     // a copy: its cell is drawn anew
        TipsManager::close();
        picked_.remove(item);
        bag_.setTaken(item["currentIndexY"], false);
        showSelection();
    }

    void donate(int kind) {
        if (picked_.empty()) return net().showErrTxt("请先放入要捐献的装备");
        Value items = picked_.entries();
        // Nothing is sent in this case. If 5 were picked and entries() finds 4, the missing one is
        // removed and the lower score drawn, so the player decides again before donating.
        if (std::cmp_less(items.size(), picked_.size())) {         // one of them was worn or sold: the score was that of all
            picked_.removeIf(hasLeftBag);
            return showSelection();
        }
        // The selection is emptied in the draw step, not when the request is sent.
        ask(C_1274_EquipJuanXianResp, {{"list", items}, {"type", kind}},
            {.store = [] { TaskControl::refreshXiuLianTask(); }, .draw = [this] { startAnew(); }});
    }

    // Returned as a Value, not a number, so that the bag can test whether an item has a score at
    // all.
    static Value scoreOf(const Value& item) { return GameConfigManager::getItemInfo(item["id"])["donate"]; }

    // kPlain and kMultiplied are sent as the type of the donation, so their values are part of the
    // request.
    static constexpr int kPlain = 1, kMultiplied = 3, kRewards = 3, kMostPicked = 15;
    struct Reward {
        Com_item icon;
        double threshold = 0;
    };
    std::array<Reward, kRewards> rewards_;
    BagPicker bag_;
    Com_listView grid_;
    ItemPicks picked_{kMostPicked};
};
PANEL(Panel_taskxiulian);
