// In a treasure cave: its nine rewards, the time left, and what the next collection costs.
#include <algorithm>

#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/digging.h"
#include "app/myutil/colored.h"
#include "app/ui/answers.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"
#include "native/world/avatars.h"

namespace {

// Keeps the band and the cost card of a cave in step with the server. onUpdate asks for the time
// left and the reward list, while a separate message brings what has been collected and the number
// of the next collection. Both lead to showRewards, which draws from rewards_ and taken_ together,
// so either may come first. The token count is not stored: showCost and the purchase of a
// shortfall read the bag anew, and an item change redraws the figure.
constexpr char kToken[] = "I2203001";

int tokensHeld() { return net().getItemCountById(ItemConst::packgeIndex, kToken); }

void searchCreature() {
    CCNetGhost creature = MainRole::getNearCpllect(MainRole::mX, MainRole::mY);
    if (!creature) return MyUtil::showTxtTips("附近没有生肖");
    CCGhostManager::selectSomeOne(creature.NetAttr(Const::net_id));
}

}  // namespace

class Panel_wabao_devel : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_wabao_track.csb"));
        bindLeave("要退出藏宝洞吗");
        pinAboveHud(widget.get("img_cost_bg"));
        on(S_1506_OpenItemCountResp, ifTold([this](const Value& collected) { takeCount(collected); }));
        on(EVENT_ITEM_CHANGE, [this] { showCost(); });
        on(EVENT_COLLECT_REXP, [this](const Value& event) {
            // A result of -1 offers the shortfall: at a cost of 5 with 3 held, 2 tokens. buy
            // raises a zero or negative difference to 1.
            if (event["result"] == -1) buy(cost_ - tokensHeld());
        });
        net().dispatchEvent(EVENT_SHOW_TOPBTN);
        widget.get("btn_add").onClick([] { buy(1); });
        widget.get("btn_search").onClick(searchCreature);
        widget.get<Text>("txt_itemname").set(Com_item::getItemName(kToken));
        showCost();
        return widget;
    }

    void onOpen(const Value&) override {
        MainRole::stopAutoMove();                  // who has set out elsewhere after the dig would be led out again
        if (LayerManager::isPanelOpened("Panel_wabao_index")) LayerManager::close("Panel_wabao_index");
    }

    // Also after a lost line, with which the news of a collection and of the next one's price may have gone.
    void onUpdate(const Value&) override {
        net().sendPacketCallBack(C_1503_IntIdMsg, {}, whileOpen([this](const Value& cave, int result) {
            // A failed request leaves the time and the rewards as they were.
            if (result != 0) return;
            showTime(cave["time"].num() / 1000);
            rewards_ = cave["list"];
            showRewards();
        }));
    }

private:
    static void buy(int count) { offerToBuy(kToken, std::max(1, count)); }

    void showTime(double seconds) const {
        Text time = band.get<Text>("txt_timevalue").set(AppUtil::formatTimer(seconds));
        // Left equals seconds at the start of the countdown and falls below it later, so the first
        // text and the later ones are formatted with different arguments.
        auto write = [seconds](double left) { return AppUtil::formatTimer(left, left < seconds ? 3 : 0); };
        MyUtil::showCountDown(time, seconds, write, [time] { time.setVisible(false); });
    }

    void takeCount(const Value& collected) {
        constexpr int kRewards = 9;
        int next = collected["count"].i();
        taken_ = collected["list"];
        // The count is the number of the next collection, not of those made: with nine rewards it
        // reaches 10 when the cave is empty. The cost card is then hidden, so what the table gives
        // for 10 is not seen.
        cost_ = GameConfigManager::getCangBaoTuCostModel(net().mCurMapId)[next]["cum"].i();
        widget.get("lay_cost").setVisible(next <= kRewards);
        widget.get("txt_empty").setVisible(next > kRewards);
        showRewards();
        showCost();
    }

    // An item that was taken twice marks two of its cells.
    void showRewards() const {
        // Works as a tally from which a match removes one entry. With A taken twice and the
        // rewards A, B, A, A, the first two cells of A are marked and the last stays free.
        std::vector<std::string> unmarked;
        for (const Value& entry : taken_.items()) unmarked.push_back(entry["strValue"].str());
        List cells;
        for (const Value& reward : rewards_.items()) {
            auto taken = std::ranges::find(unmarked, reward["strValue"].str());
            cells.push({{"id", reward["strValue"]}, {"count", reward["intValue"]}, {"taken", taken != unmarked.end()}});
            // Comes after the push because erasing invalidates both the found iterator and the end
            // with which it is compared.
            if (taken != unmarked.end()) unmarked.erase(taken);
        }
        Com_listView(band.get("item_list"), cells, {.fadeIn = false}, [](Node cell, const Value& reward) {
            MyUtil::setItemInfo(cell.get("node_item"), {.id = reward["id"], .count = reward["count"]}).setGray(bool(reward["taken"]));
            cell.get("img_get").setVisible(bool(reward["taken"]));
        });
    }

    void showCost() const {
        int held = tokensHeld();
        Text figure = widget.get<Text>("txt_itemnum").set(cost_ == 0 ? "免费" : formatText("%d/%d", {held, cost_}));
        figure.setColor(metTint(held >= cost_));
        Layout::arrange(widget.get("lay_cost"));
    }

    // Filled by different messages, so one may be empty while the other is known. The cells follow
    // rewards_; taken_ merely marks them.
    Value rewards_, taken_;
    int cost_ = 0;                                 // of the next collection, in tokens
};
MAP_TRACKER(Panel_wabao_devel, .maps = {"m80101", "m80102", "m80103", "m80104"});
