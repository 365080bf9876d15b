// The shopping cart: goods are gathered and bought at one stroke, and a large purchase earns a rebate.
#include <algorithm>
#include <map>
#include <set>

#include "app/const/Const.h"
#include "app/manager/config/shop.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "core/durations.h"

using namespace GameConfigManager;

// The cart exists only here until it is paid: add() and clear() change it, and updateUI() derives
// the total, the rebate tiers and both lists from it. The server's state supplies the units bought
// earlier and the tiers already used. After a payment the same two records are brought up to date
// locally, without another query.
class Panel_hd_gouwuche : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_gouwuche.csb");
        desk_ = widget.get("img_bg_3");
        MyUtil::bindHelp(widget.get("btn_wenhao"), "gouwuche");
        desk_.get("btn_buy").onClick([this] { buy(); });
        desk_.get("txt_clear").onClick([this] { clear(); });
        on(S_2107_BuyShopBuilder, ifGranted([this](const Value& state) { dealMsg2107(state); }));
        return widget;
    }

    void onOpen(const Value&) override {
        EventLines::countToMidnight(widget.get("txt_time"), EventLines::labelled(LangConst("recyledesc0")), [this] { close(); });
        // Draws at once with what is known; the answer to the query below comes through
        // dealMsg2107, which draws again.
        updateUI();
        net().sendPbMsg(C_2107_NULL);
    }

private:
    static constexpr int kSlots = 16;

    // One kind of goods and how many units of it are in the cart. Empty goods stand for a free
    // place in the list.
    struct Slot {
        Value goods;
        int units = 0;
    };
    struct Tier {
        int key = 0;                               // 0: there is none
        double threshold = 0, rebate = 0;
    };
    struct Tiers {
        Tier current, next;
    };

    // The day is compared in milliseconds: goods with day 3 appear once 3 * 86,400,000 =
    // 259,200,000 ms have passed.
    static Value offeredGoods() {
        const List offered;
        for (const auto& [id, row] : getBuyShopGoodsInfo().fields())
            if (game::getSvrSkipTime() >= row["day"].num() * kDayMs) offered.push(row);
        offered.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
        return offered;
    }

    // Used tiers are only added, while counts are overwritten by goods, so receiving the same
    // state twice changes nothing.
    void dealMsg2107(const Value& state) {
        for (const Value& key : state["addList"].items()) usedTiers_.insert(key.i());
        for (const Value& entry : state["list"].items()) bought_[entry["strValue"].str()] = entry["intValue"].i();
        updateUI();
    }

    // What it shows ----------------------------------------------------------------------------------------------

    void updateUI() {
        const double sum = total();
        const auto [current, next] = getBuyShopConstByGold(sum);
        desk_.get<Text>("txt_gold").set(numberText(sum) + LangConst("common_diamond"));
        desk_.get<Text>("txt_back_gold").set(numberText(current.rebate));
        // When no tier lies ahead, next is the default with key 0; its numbers mean nothing then,
        // and the line is hidden.
        desk_.get<UIRichText>("txt_tips").setString(LangConst("txt_hd_gwc4", next.threshold - sum, next.rebate)).setVisible(next.key != 0);
        updateList();
    }

    // The lists are built on the first call and only refreshed later. The goods on offer are
    // therefore those of the first draw, while limits and cart places are read afresh by the cell
    // functions.
    void updateList() {
        if (goods_) {
            goods_.refresh();
            slots_.refresh();
            return;
        }
        goods_ = Com_listView(widget.get("list_goods"), offeredGoods(), [this](Node cell, const Value& row) { showGoods(cell, row); });
        slots_ = Com_listView(widget.get("list_item"), kSlots, [this](Node cell, const Value&, int position) {
            // Positions count from 1 and the vector from 0. With two kinds in the cart, position 3
            // gets an empty Slot and is drawn as a bare frame.
            const Slot slot = position <= std::ssize(cart_) ? cart_[static_cast<size_t>(position) - 1] : Slot{};
            // Pieces, not units: 2 units of a pack of 10 show 20.
            const int count = slot.units * slot.goods["itemCount"].i();
            if (slot.goods) MyUtil::setItemInfo(cell, {.id = slot.goods["itemId"], .count = count, .is_bind = true});
            else MyUtil::setModeItem(cell);
        });
    }

    void showGoods(Node cell, const Value& row) {
        cell.get<Text>("txt_name").set(row["itemName"]).setColor(MyUtil::getItemQualityColor4b(row["itemId"]));
        tintWhile(cell.get<Text>("txt_score").set(row["price"]), [price = row["price"]] { return hasDiamonds(price); });
        MyUtil::setItemInfo(cell.get("item_icon"), {.id = row["itemId"], .count = row["itemCount"], .is_bind = true});
        updateItemCountTxt(cell.get<Text>("txt_limit"), remaining(row));
        cell.get("btn_buy").onClick([this, row] { add(row); });
    }

    static void updateItemCountTxt(Text text, int count) { text.set(numberText(count)).setColor(metTint(count > 0)); }

    // The cart, which stays as it is while it is being paid ------------------------------------------------------

    auto slotOf(const Value& goods) { return std::ranges::find(cart_, goods, &Slot::goods); }

    // What may still be added, with the units in the cart taken off: a limit of 5 with 2 bought
    // and 1 in the cart leaves 2. It is not const because looking up goods in bought_ creates a 0
    // entry for those never bought.
    int remaining(const Value& goods) {
        const auto slot = slotOf(goods);
        return std::max(0, goods["limit"].i() - bought_[goods["shopId"].str()] - (slot == cart_.end() ? 0 : slot->units));
    }

    double total() const {
        double sum = 0;
        for (const Slot& slot : cart_) sum += slot.units * slot.goods["price"].num();
        return sum;
    }

    // Of the tiers that are not used: the highest that the total reaches, and the lowest that it does not.
    Tiers getBuyShopConstByGold(double sum) const {
        // For tiers at 100, 500 and 1000 with 500 already used, a sum of 600 gives 100 as current
        // and 1000 as next. A side that finds nothing keeps key 0, which callers test.
        Tiers found;
        for (const Value& row : getBuyShopConst().items()) {
            const Value numbers = getBuyShopConstByKey(row["key"]);
            const Tier tier{row["key"].i(), numbers[1].num(), numbers[2].num()};
            if (usedTiers_.contains(tier.key)) continue;
            if (tier.threshold <= sum && tier.threshold >= found.current.threshold) found.current = tier;
            if (tier.threshold > sum && (!found.next.key || tier.threshold < found.next.threshold)) found.next = tier;
        }
        return found;
    }

    // Goods already in the cart gain a unit; new goods need a free place, so with 16 kinds in the
    // cart only more units of those can be added. The cart must not change while a payment is
    // being answered, because dealMsg2108 empties it whole.
    void add(const Value& goods) {
        if (isAsking()) return;
        if (remaining(goods) == 0) return net().showErrTxt(LangConst("txt_hd_gwc2"));
        if (const auto slot = slotOf(goods); slot != cart_.end()) ++slot->units;
        else if (std::ssize(cart_) < kSlots) cart_.push_back({goods, 1});
        updateUI();
    }

    void clear() {
        if (isAsking()) return;
        reserBuyData();
        updateUI();
    }

    void reserBuyData() { cart_.clear(); }

    void buy() {
        if (isAsking()) return;
        if (cart_.empty()) return net().showErrTxt(LangConst("txt_hd_gwc3"));
        const auto [current, next] = getBuyShopConstByGold(total());
        // A tier that is not used is either reached or still ahead, so both keys are 0 only when
        // no unused tier is left. Only then is the player asked to confirm a purchase that earns
        // no rebate.
        if (current.key || next.key) return pay();
        PromptManager::showPrompt(LangConst("txt_hd_gwc1"), whileOpen([this] { pay(); }), {}, {{"okTitle", "是"}, {"cancelTitle", "否"}});
    }

    // The order names goods once per unit: 2 of A and 1 of B are sent as A, A, B.
    void pay() {
        const List chrlist;
        for (const Slot& slot : cart_)
            for (int unit = 0; unit < slot.units; ++unit) chrlist.push(slot.goods["shopId"]);
        // The tier is worked out now and kept by value along with the list, since both must
        // describe the cart as it was ordered.
        auto store = [this, chrlist, tier = getBuyShopConstByGold(total()).current.key] { dealMsg2108(chrlist, tier); };
        ask(C_2108_BuyShopBuilder, {{"chrlist", chrlist}}, {.store = store, .draw = [this] { updateUI(); }});
    }

    // Repeats locally what the purchase did: each list entry counts as one unit, and a reached
    // tier is spent. Tier 0 means no rebate and must not be recorded.
    void dealMsg2108(const Value& units, int tier) {
        for (const Value& shopId : units.items()) ++bought_[shopId.str()];
        if (tier) usedTiers_.insert(tier);
        reserBuyData();
    }

    Node desk_;
    Com_listView goods_, slots_;
    std::vector<Slot> cart_;
    std::map<std::string, int> bought_;            // units, by goods
    // Keys of tiers whose rebate is spent; getBuyShopConstByGold passes over them.
    std::set<int> usedTiers_;
};
PANEL(Panel_hd_gouwuche);
