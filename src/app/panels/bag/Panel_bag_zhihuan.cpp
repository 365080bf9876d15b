// Two items of a fixed list are exchanged for one that the server chooses.
#include "app/manager/config/globals.h"
#include "app/manager/config/shop.h"
#include "app/ui/answers.h"
#include "app/ui/items/tap_mode.h"
#include "app/ui/widgets/empty_list.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"

// Keeps up to two chosen entries in zhihuan_list_data_ and derives the rest from them: updateUI
// rebuilds both lists and the two slots after each change. Putting in and taking out arrive as
// events, exchange sends the ids, and the server's answer empties the slots and shows what was
// received.
class Panel_bag_zhihuan : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_zhihuan.csb");
        rule_ = GameConfigManager::getGameBagZhiHuan()[1];
        mode_ = TapMode(widget.get("lay_mode"), {});
        widget.get<Text>("txt_cost").set(rule_["gold"]);
        widget.get("btn_jinglian").onClick([this] { exchange(); });

        catalogue_ = Com_listView(widget.get("list_left"), {}, {.itemModel = Com_item::create().setSide(64), .hideTailItem = true},
                                  [](Com_item cell, const Value& id) { tellApart(cell.set({.itemId = id, .count = 1, .autoClick = true})); });
        grid_ = Com_listView(widget.get("list_right"), {}, {.itemModel = Com_item::create().setSide(70)},
                             [this](Com_item cell, const Value&, int index) { showCandidate(cell, right_list_data_[index]); });
        showScrollHint(grid_, widget.get("img_bottom"));

        on(EVENT_ZHIHUAN_PUT, [this](const Value& event) { put(event["itemInfo"]); });
        on(EVENT_ZHIHUAN_GET, [this](const Value& event) { takeOut(event["itemInfo"]); });
        on(S_348_IdMsg, ifGranted([this](const Value& body) { startAnew(body["strValue"]); }));
        return widget;
    }

    void onOpen(const Value&) override { startAnew(); }

private:
    static constexpr size_t kSlots = 2;

    static Value action(const char* title, const char* actType, const Value& item) {
        return {{"name", title}, {"actType", actType}, {"params", Record{{"itemInfo", item}}}};
    }

    // The slots are emptied before the redraw, so that their items count as available again.
    // Without an id, as on opening, the question mark stands where the reward would be.
    void startAnew(const Value& received = {}) {
        zhihuan_list_data_.clear();
        updateUI();
        showResult(received);
    }

    void put(const Value& item) {
        if (!item) return;
        // The last reward disappears even when the item is then refused because both slots are
        // filled or nothing is left of its stack.
        showResult({});
        if (zhihuan_list_data_.size() >= kSlots || countLeft(item) <= 0) return;
        zhihuan_list_data_.push({{"id", item["id"]}, {"realId", item["realId"]}, {"count", 1}, {"isBinded", item["isBinded"]}});
        updateUI();
    }

    void takeOut(const Value& entry) {
        showResult({});
        // Both slots may hold pieces of the same stack and then share a realId, so the search
        // stops after one removal.
        for (size_t slot = 1; slot <= zhihuan_list_data_.size(); ++slot) {
            if (zhihuan_list_data_[slot]["realId"] != entry["realId"]) continue;
            zhihuan_list_data_.remove(slot);
            break;
        }
        updateUI();
    }

    void exchange() {
        // A slot's field is left out of the request when the slot is empty.
        Record body;
        if (zhihuan_list_data_[1]) body.set("strValue", zhihuan_list_data_[1]["id"]);
        if (zhihuan_list_data_[2]) body.set("strValue2", zhihuan_list_data_[2]["id"]);
        ask(C_348_Str2Msg, body);
    }

    // Drawing ----------------------------------------------------------------------------------------------------

    // The items of the list differ only in the end of their names: "翅膀技能书·壹".
    static void tellApart(const Com_item& icon) {
        constexpr std::string_view kDot = "·";
        std::string title = icon.getItemID() ? Com_item::getItemName(icon.getItemID()) : "";
        // The text after the last dot is used, so the name above gives "壹". The dot takes more
        // than one byte in UTF-8, hence kDot.size(). A name without it, or a cell without an item,
        // gets an empty text, which also clears what a reused cell showed before.
        size_t dot = title.rfind(kDot);
        icon.setTextTypeText(dot == std::string::npos ? "" : title.substr(dot + kDot.size()));
    }

    int slotsWith(Key field, const Value& value) const {
        int count = 0;
        for (const Value& entry : zhihuan_list_data_.items()) count += entry[field] == value;
        return count;
    }

    // A stack of 3 with one piece in a slot has 2 left. The pieces are matched by realId, so other
    // stacks of the same item are not reduced.
    int countLeft(const Value& stack) const { return stack["count"].i() - slotsWith("realId", stack["realId"]); }

    void updateUI() {
        List possible;
        right_list_data_.clear();
        for (const Value& id : rule_["item"].items()) {
            // The catalogue leaves out an id that is already in a slot, while its stacks stay in
            // the grid as long as something is left of them.
            if (slotsWith("id", id) == 0) possible.push(id);
            for (const Value& stack : net().getAllItemById(ItemConst::packgeIndex, id).items())
                if (countLeft(stack) > 0) right_list_data_.push(stack);
        }
        catalogue_.setData(possible);
        // The grid is sized by the capacity of the bag, not by the number of stacks; cells past
        // the last stack get nothing. That is why emptiness is judged by right_list_data_, which
        // must be filled before this call.
        grid_.setData(GameConfigManager::getGlobalPars("bagMax").i() + net().mBagExpand);
        sayIfEmpty(grid_, right_list_data_.empty());
        showSlot(widget.get("icon_left"), zhihuan_list_data_[1]);
        showSlot(widget.get("icon_right"), zhihuan_list_data_[2]);
    }

    void showCandidate(const Com_item& cell, const Value& stack) const {
        mode_.show(cell, {.itemInfo = stack, .count = countLeft(stack), .minCount = 1}, action("放入", "putZhihuan", stack));
        tellApart(cell);
    }

    void showSlot(const Node& place, const Value& entry) const {
        place.setVisible(bool(entry));
        if (!entry) return;
        Com_item icon = MyUtil::setItemInfo(place, {.id = entry["id"]});
        tellApart(mode_.show(icon, {.itemInfo = entry}, action("取出", "getZhihuan", entry)));
    }

    void showResult(const Value& id) const {
        widget.get("img_wenhao").setVisible(!id);
        Node place = widget.get("icon_reward").setVisible(bool(id));
        if (id) tellApart(MyUtil::setItemInfo(place, {.id = id, .count = 1}));
    }

    Value rule_;                                   // the items that can be exchanged, and the cost
    List zhihuan_list_data_;                       // {id, realId, count, isBinded}, as they were put in
    List right_list_data_;                         // the bag's stacks of which something is left
    TapMode mode_;
    Com_listView catalogue_, grid_;
};
PAGE(Panel_bag_zhihuan);
