// The trade with another player, {id, name}: up to four items and some diamonds a side. The server keeps the trade, and the
// window shows only what it reports.
#include <algorithm>
#include <array>

#include "app/manager/TipsManager.h"
#include "app/ui/answers.h"
#include "app/ui/items/bag_picker.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

namespace {

// Shows a trade of items and diamonds between two players as the server reports it. A click only
// sends a request; the slots, locks and offered diamonds change when the matching message arrives,
// through putOwn, Side and setLocked. The bag marks what the player has on offer, and is drawn
// again when an item is taken back or the bag changes. Closing the window cancels the trade,
// unless is_other_stoped_ says that there is nothing to cancel, so whatever ends the trade must
// set that flag before it closes.
constexpr int kSlots = 4;

// What one of the two offers. An item takes the first free node, whatever index the server gave it.
class Side {
public:
    // Takes kSlots nodes in a row: from 1 for the other side, img_1 to img_4, and from 5 for the
    // player, img_5 to img_8.
    void build(Node window, int firstNode) {
        for (Slot& slot : slots_) slot.node = window.get("img_" + std::to_string(firstNode++));
    }

    int getEmptyPos() const {                      // from 0; kSlots when all are taken
        return static_cast<int>(std::ranges::find_if(slots_, [](const Slot& slot) { return !slot.item; }) - slots_.begin());
    }

    // Answers its icon; none when there is no room.
    Com_item put(const Value& item, int index) {
        if (!item || getEmptyPos() == kSlots) return {};
        Slot& slot = slots_[static_cast<size_t>(getEmptyPos())];
        slot.item = item;
        // The server's index and the place on screen can differ, and take finds the item by this
        // index alone.
        slot.index = index;
        showItemName(slot.node.get("txt_name"), item["id"]);
        slot.node.get<Text>("txt_num").set("数量：" + item["count"].str());
        return showItemRecord(slot.node.get("node_item"), item, 1);
    }

    void take(int index) {
        for (Slot& slot : slots_) {
            // An emptied slot keeps its old index, so it has to be skipped, or it could match an
            // index that has been given out again.
            if (!slot.item || slot.index != index) continue;
            slot.item = {};
            MyUtil::getItemIcon(slot.node.get("node_item")).remove();
            slot.node.get<Text>("txt_name").set("");
            slot.node.get<Text>("txt_num").set("");
        }
    }

    bool holds(const Value& item) const {
        // Compared by "realId", the single item, and not by "id", by which names and tips are
        // looked up.
        return std::ranges::any_of(slots_, [&](const Slot& slot) { return slot.item && slot.item["realId"] == item["realId"]; });
    }

    // As the server has reported it, not as the button was pressed.
    bool isLocked = false;

private:
    struct Slot {
        Node node;
        Value item;
        int index = 0;                             // by which the server knows it
    };
    std::array<Slot, kSlots> slots_;
};

}  // namespace

class Panel_trade : public Panel {
public:
    Node init(const Value& partner) override {
        widget = LayerManager::LoadWidget("UI_jiaoyi.csb");
        partnerId_ = partner["id"];
        widget.get<Text>("txt_wanjia_name").set(net().getRealName(partner["name"]));
        other_.build(widget, 1);
        own_.build(widget, 1 + kSlots);

        bag_ = BagPicker(widget.get("ListView_1"), {.button = [this](const Value& item) { return offerButton(item); }});
        showBag();
        // Has to be fetched before showLocks, which switches it on or off.
        diamonds_ = widget.get<EditBox>("img_zuanshinum_bg2");
        diamonds_.onEvent([this](std::string_view event) { typed(event); });
        // Asks for the opposite of the reported state. The lock itself changes with 959.
        widget.get("btn_suoding").onClick([this] { tell(C_959_IntStrMsg, own_.isLocked ? 0 : 1); });
        widget.get("btn_queren").onClick([this] { tell(C_963_IntStrMsg, kConfirm); });
        showLocks();
        listen();
        on(EVENT_ITEM_CHANGE, [this] { showBag(); });
        var.set("giveWayTo", [this](const Value& nextPartner) { giveWayTo(nextPartner); });
        return widget;
    }

    void onClose(bool) override {
        // Runs however the window is closed, so a player who simply shuts it doesn't leave the
        // partner in an open trade.
        if (!is_other_stoped_) tell(C_963_IntStrMsg, kCancel);
    }

private:
    static constexpr int kCancel = 0, kConfirm = 1;

    void tell(int request, int value) const { net().sendPbMsg(request, {{"strValue", partnerId_}, {"intValue", value}}); }

    // What the server reports --------------------------------------------------------------------------------------

    void onReport(int message, Callback<void(const Value& msg)> apply) {
        on(message, ifGranted([apply](const Value& body) { apply(body); }));
    }

    void listen() {
        onReport(S_955_Int2IdMsg, [this](const Value& msg) { putOwn(msg["intValue"].i(), msg["intValue2"].i()); });
        onReport(S_956_TradeAddItemResp, [this](const Value& msg) { other_.put(msg["list"][1], msg["indexY"].i()).setTouchable(false); });
        onReport(S_957_IntIdMsg, [this](const Value& msg) {
            // First out of the slot, then the bag: showBag marks whatever own_ still holds.
            own_.take(msg["intValue"].i());
            showBag();
        });
        onReport(S_958_IntIdMsg, [this](const Value& msg) { other_.take(msg["intValue"].i()); });
        onReport(S_959_IntIdMsg, [this](const Value& msg) { setLocked(own_, msg["intValue"] == 1); });
        onReport(S_960_IntIdMsg, [this](const Value& msg) { setLocked(other_, msg["intValue"] == 1); });
        // Not through onReport, because a refusal matters here too: the box then goes back to the
        // last amount the server accepted.
        on(S_961_IntStrMsg, [this](const Value& event) {
            if (event["result"] == 0) offeredDiamonds_ = event["msg"]["strValue"].str();
            diamonds_.set(offeredDiamonds_);       // after a refusal what is still offered
        });
        onReport(S_962_IntStrMsg, [this](const Value& msg) { widget.get<Text>("txt_diamond").set(msg["strValue"]); });
        onReport(S_963_NULL, [this] {
            // Before state 0 has come with 964, a reply to a confirmation leaves the window open.
            if (isLock_) end();
        });
        onReport(S_964_IntIdMsg, [this](const Value& msg) {
            int state = msg["intValue"].i();
            if (state == 0) isLock_ = true;
            else if (state == 1 || state == 2) end();
        });
    }

    void end() {
        // Set before close, or onClose would send a cancel for a trade that is already over.
        is_other_stoped_ = true;
        close();
    }

    // The server has begun another trade. A cancel would name the partner, and with the same one end the new trade.
    void giveWayTo(const Value& nextPartner) {
        // With a different partner the flag is false, so closing still cancels the old trade.
        is_other_stoped_ = nextPartner == partnerId_;
        close();
    }

    void setLocked(Side& side, bool locked) {
        side.isLocked = locked;
        showLocks();
    }

    void showLocks() {
        widget.get("lay_01").setVisible(other_.isLocked);
        widget.get("lay_02").setVisible(own_.isLocked);
        widget.get<Button>("btn_suoding").setTitle(own_.isLocked ? "解  锁" : "锁  定");
        // The confirm button lights up only when both sides are locked.
        widget.get<Button>("btn_queren").setBright(own_.isLocked && other_.isLocked);
        // The amount can't be edited while the player's own side is locked.
        diamonds_.setTouchable(!own_.isLocked);
    }

    // The player's side --------------------------------------------------------------------------------------------

    void showBag() {
        constexpr int kColumns = 4, kLeastRows = 6;
        Value items = unboundBagItems();
        bag_.show(items, cellsInWholeRows(items.size(), kColumns, kLeastRows));
        // Filling the list anew doesn't know of the trade, so the marks on offered items are set
        // again each time.
        for (const Value& item : items.items())
            if (own_.holds(item)) bag_.setTaken(item["currentIndexY"], true);
    }

    Value offerButton(const Value& item) const {
        int position = own_.getEmptyPos();
        // With four items on offer there is no button at all.
        if (position == kSlots) return {};
        // The position is the first free place on screen, counted from 0. Nothing is placed yet;
        // that happens in putOwn when 955 arrives.
        Record params{{"id", partnerId_}, {"currentIndexY", item["currentIndexY"]}, {"realId", item["realId"]}, {"indexY", position}};
        return {{"name", "交易"}, {"actType", "tradeItem"}, {"params", params}};
    }

    void putOwn(int bagSlot, int index) {
        // The message names only the bag slot, so the item itself is read from the player's own
        // bag.
        Value item = net().getItemInfo({}, bagSlot);
        Com_item icon = own_.put(item, index);
        if (!icon) return;
        // Taking back uses the index from the server, the same one that 957 names when the item
        // goes.
        Record takeBack{{"name", "拿下"}, {"actType", "cancelTradeItem"}, {"params", Record{{"id", partnerId_}, {"indexY", index}}}};
        icon.onClick([item, takeBack] { TipsManager::show(item["id"], item, List{takeBack}); });
        bag_.setTaken(bagSlot, true);
    }

    void typed(std::string_view event) {
        std::string text = diamonds_.text();
        // Caps while typing: with 500 diamonds, 800 turns into 500.
        if (event == "changed" && numberOf(text) > net().mGold) diamonds_.set(numberText(net().mGold));
        if (event != "return") return;
        // An empty text passes this test as well and is sent as whatever numberOf makes of it.
        // Anything with a sign, point or letter is replaced by the last accepted amount.
        bool isWhole = std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
        if (!isWhole) diamonds_.set(offeredDiamonds_);
        else net().sendPbMsg(C_961_IntStr2Msg, {{"strValue", partnerId_}, {"intValue", 0}, {"strValue2", numberText(numberOf(text))}});
    }

    Value partnerId_;
    Side own_, other_;
    BagPicker bag_;
    EditBox diamonds_;
    std::string offeredDiamonds_;                  // as the server told it last
    bool isLock_ = false;                          // the server is ready: the reply to a confirmation ends the trade
    bool is_other_stoped_ = false;                 // the trade is over, and there is nothing to cancel
};

static Value sample() { return {{"id", "r2"}, {"name", "yy_s2.清风"}}; }
PANEL(Panel_trade, .closeNoDelay = true, .sample = sample, .sampleCommand = "gmtradeoffer");
