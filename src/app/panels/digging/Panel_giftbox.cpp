// A fortune gift box: twelve rewards behind covers, to be turned over before its time runs out.
#include <algorithm>
#include <cmath>
#include <map>

#include "app/manager/config/digging.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/ui/answers.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/window.h"
#include "core/durations.h"
#include "engine/actions.h"

namespace {

constexpr int kSlots = 12;

// A reward is {strValue = item, intValue = count, intValue2 = the slot where it was turned up, from 0; negative while covered}.
bool isTurned(const Value& reward) { return reward["intValue2"].i() >= 0; }

// An empty reward stands for a covered slot: the cover is shown and the item hidden.
void showSlot(Node cell, const Value& reward) {
    cell.get("img_reward").setVisible(!reward);
    cell.get("node_item").setVisible(bool(reward));
    if (reward) MyUtil::setItemInfo(cell.get("node_item"), {.id = reward["strValue"], .count = reward["intValue"]});
}

}  // namespace

// A click asks the server through turn(), and the answer arrives as S_1507_CloakEquipJLResp in
// takeTurn(), which books the reward and starts the flip. handOut() tells the gain afterwards.
// turned_ is filled before the flip begins, so cost and clicks already go by the new state while
// the card still moves.
class Panel_giftbox : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_fortunelihe.csb");
        MyUtil::downAndLoadTexture(widget.get("img_leftbg"), "imgbg/lihe_bg1.jpg", true);
        msg_ = args["msg"];
        // entry_ stays empty if the box is not in the player's list; boxId() then falls back on
        // the message.
        for (const Value& box : net().getGiftList().items())
            if (box["boxId"] == msg_["boxId"]) entry_ = box;
        // Rewards turned up on an earlier visit go back to their slots, which also sets the right
        // cost for the next turn.
        for (const Value& reward : msg_["list"].items())
            if (isTurned(reward) && reward["intValue2"].i() < kSlots) turned_[reward["intValue2"].i()] = reward;
        widget.get("txt_costvalue").onClick([this] { buyWhatIsMissing(); });
        on(EVENT_ITEM_CHANGE, [this] { showCost(); });
        // Another box may have been the one removed, so the window closes just when its own entry
        // is gone. Without an entry the event means nothing to it.
        on(EVENT_WABAO_REMOVE, [this] {
            if (entry_ && !isListed()) close();
        });
        on(S_1507_CloakEquipJLResp, ifTold([this](const Value& turn) { takeTurn(turn["index"].i(), turn["list"][1]["strValue"]); }));
        return widget;
    }

    void onOpen(const Value&) override {
        // Milliseconds become whole seconds, rounded up so that time still left is not shown as 0:
        // 1500 ms gives 2. A box already out of time is dropped at once.
        double left = std::ceil((msg_["time"].num() - net().getServerTime()) / 1000);
        if (left <= 0) return expire();
        MyUtil::showCountDown(widget.get("txt_lihetimevalue"), left, AppUtil::kClock, whileOpen([this] { expire(); }));
        widget.get("btn_close").onClick([this] { askToClose(); });
        // The list counts its cells from 1 and slots count from 0, hence the index - 1 in both
        // places.
        slots_ = Com_listView(widget.get("list_reward"), kSlots, [this](Node cell, const Value&, int index) {
            showSlot(cell, rewardAt(index - 1));
            cell.get("img_reward").onClick([this, index] { turn(index - 1); });
        });
        rewards_ = Com_listView(widget.get("list_itemreward"), msg_["list"], [](Node cell, const Value& reward) {
            MyUtil::setItemInfo(cell, {.id = reward["strValue"], .count = reward["intValue"]}).setGray(isTurned(reward));
        });
        showCost();
    }

    void onClose(bool byDispose) override {
        // Closing can cut a flip short, so the gains still waiting are told here; handOut()
        // removes the front one and thereby ends the loop. A box with all twelve slots turned then
        // leaves the list.
        if (byDispose) return;
        while (!flipping_.empty()) handOut(flipping_.front());
        if (turned_.size() >= kSlots) dropFromList();
    }

private:
    // The box ----------------------------------------------------------------------------------------------------------

    Value boxId() const { return (entry_ ? entry_ : msg_)["boxId"]; }

    // Compares whole entries and not ids, since an id can change while the window is open.
    bool isListed() const {
        for (const Value& box : net().getGiftList().items())
            if (box == entry_) return true;
        return false;
    }

    void dropFromList() const {
        if (isListed()) net().removeGiftBox({{"intValue", boxId()}});
    }

    void expire() const {
        dropFromList();
        close();
    }

    void askToClose() {
        // A fully turned box has nothing to lose, so no question is asked.
        if (turned_.size() >= kSlots) return close();
        auto discard = [this] {
            net().sendDelGiftBox(boxId());
            close();
        };
        // The first callback merely closes the window and leaves the box in the list. The cancel
        // button is the one that deletes the box for good.
        PromptManager::showPrompt("是否将当前界面最小化到主界面", whileOpen([this] { close(); }), whileOpen(discard),
                                  {{"okTitle", "确定"}, {"cancelTitle", "永久关闭"}});
    }

    // The cost of the next turn. Without a row it is free ----------------------------------------------------------------

    Value costRow() const { return GameConfigManager::getCangBaoTuCostModel(msg_["bType"])[turned_.size() + 1]; }
    int held() const { return net().getItemCountById(ItemConst::packgeIndex, costRow()["itemId"]); }
    // Items still missing for the next turn: a cost of 3 with 1 held gives 2. It is negative when
    // more are held than needed, and 0 when there is no cost row.
    int shortfall() const { return costRow() ? costRow()["cum"].i() - held() : 0; }

    void showCost() const {
        // The row follows the number of slots turned: after two turns, row 3 sets the cost of the
        // third.
        const Value row = costRow();
        widget.get("txt_costword").setVisible(bool(row));
        auto cost = widget.get<Text>("txt_costvalue");
        cost.setVisible(bool(row));
        if (!row) return;
        // A row may exist and still ask for nothing; it then shows the word for free, without the
        // underline that marks a link.
        bool isFree = row["cum"].i() <= 0;
        cost.set(isFree ? "免费" : formatText("%s%d/%d", {ItemConst::getItemName(row["itemId"]), held(), row["cum"]}));
        cost.setUnderline(!isFree).setColor(metTint(shortfall() <= 0));
    }

    void buyWhatIsMissing() const {
        // Covers a free turn as well as a missing row, which reads as 0.
        if (costRow()["cum"].i() <= 0) return;
        // The cost text can be clicked even when enough is held, and the offer is then for one
        // item instead of zero or fewer.
        offerToBuy(costRow()["itemId"], std::max(1, shortfall()));
    }

    // Turning a slot, which counts from 0 --------------------------------------------------------------------------------

    Value rewardAt(int slot) const { return turned_.contains(slot) ? turned_.at(slot) : Value(); }

    // Nothing changes here beyond the request: which item lies in the slot is known when the
    // server answers.
    void turn(int slot) {
        if (rewardAt(slot)) return;
        // Too few items leads to the offer to buy them, and no turn is requested.
        if (shortfall() > 0) return buyWhatIsMissing();
        ask(C_1507_Int2IdMsg, {{"intValue", boxId()}, {"intValue2", slot}});
    }

    // The answer names an item and not which entry of the list it is, so among duplicates the
    // first one still covered is used up. An item that is not found there counts as a single
    // piece.
    Value firstCovered(const Value& itemId) const {
        for (const Value& reward : msg_["list"].items())
            if (reward["strValue"] == itemId && !isTurned(reward)) return reward;
        return {{"strValue", itemId}, {"intValue", 1}};
    }

    void takeTurn(int slot, const Value& itemId) {
        constexpr double kHalfFlip = 0.2;
        // An answer for a slot outside 0 to 11, or for one already turned, is ignored, so no
        // reward is booked twice.
        if (slot < 0 || slot >= kSlots || rewardAt(slot)) return;
        const Value reward = firstCovered(itemId);
        // From here on isTurned() holds for this reward.
        reward.set("intValue2", slot);
        turned_[slot] = reward;
        // Announced before the flip so that the gain is held back until the card is open;
        // showWaittingItem() in handOut() is the counterpart.
        net().addWaitItemId(itemId, reward["intValue"].i());
        flipping_.push_back(reward);
        // Has to follow the entry in turned_, whose size picks the cost row.
        showCost();

        Node cell = slots_.getItemAtIndex(slot + 1);
        auto flipped = [this, reward] {
            rewards_.refresh();
            handOut(reward);
        };
        // The card narrows to zero width in 0.2 seconds, swaps cover for item while nothing of it
        // can be seen, and widens again in another 0.2.
        cell.get("img_bg").run(act::sequence({act::scaleTo(kHalfFlip, Vec2{0, 1}), act::call([cell, reward] { showSlot(cell, reward); }),
                                              act::scaleTo(kHalfFlip, 1), act::call(whileOpen(flipped))}));
    }

    // Taken by value because onClose() passes flipping_.front(), which the erase destroys. The
    // count erased makes sure that a gain is told once, either after the flip or on closing.
    void handOut(Value reward) {
        if (std::erase(flipping_, reward) > 0) net().showWaittingItem(reward["strValue"], reward["intValue"].i());
    }

    Value msg_;                                    // {time, list, boxId, bType}
    // Both the test for being listed and the current id go through this entry, not through the id
    // in msg_.
    Value entry_;                                  // in net()'s gift list, where its id moves up when an earlier box goes
    std::map<int, Value> turned_;                  // rewards by slot
    std::vector<Value> flipping_;                  // rewards whose gain is not told yet
    Com_listView slots_, rewards_;
};

static Value someBox() {
    List rewards;
    // The first two rewards come out as turned, in slots 0 * 4 = 0 and 1 * 4 = 4; the other ten
    // get -1 and stay covered. The sample therefore opens with the cost of the third turn.
    for (const char* id : {"I2600001", "I2300001", "I3800008", "I2400002", "I2401002", "I2500006", "I2700101", "I2600003", "I2602001",
                           "I2605001", "I4300015", "I3002001"})
        rewards.push({{"strValue", id}, {"intValue", 5}, {"intValue2", rewards.size() < 2 ? static_cast<int>(rewards.size()) * 4 : -1}});
    // One hour ahead, so that the sample does not expire on opening.
    return {{"msg", Record{{"time", net().getServerTime() + kHourMs}, {"list", rewards}, {"boxId", 0}, {"bType", 4}}}};
}
PANEL(Panel_giftbox, .sample = someBox, .sampleCommand = "gmgiftbox");
