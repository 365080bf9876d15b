// Two events of one day, each with a paid step and with materials to exchange: the supreme gift and the formation exchange.
#include <cmath>
#include <map>
#include <utility>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/events.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/ui/answers.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/items/centred_items.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "core/durations.h"

using namespace Const;
using namespace GameConfigManager;

namespace {

Value constant(const char* key) { return getGameZhenfaHdConst(key)["value"]; }

// An empty list gives a default item, which callers can tell by its missing id.
MyUtil::ItemInfo firstItem(const Value& items) {
    const std::vector<MyUtil::ItemInfo> all = MyUtil::itemsOf(items);
    return all.empty() ? MyUtil::ItemInfo{} : all.front();
}

// The flow that both windows share. Opening queries the server; takeState keeps the answer, draws
// the paid step and fills the list of exchanges. Claims and exchanges go out as one message with
// different actions, and once they are granted the stored state is changed here without a new
// query. Subclasses decide how the paid step and a row look, and which rows are exchanges.
class GiftExchangeWindow : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(layout_);
        // Starts empty; takeState supplies the rows.
        exchanges_ = Com_listView(widget.get("list"), Value::list(), [this](Node cell, const Value& row) { showExchange(cell, row); });
        on(S_2181_FashenJingLianResp, ifGranted([this](const Value& state) { takeState(state); }));
        return widget;
    }

    void onOpen(const Value&) override { query(); }

protected:
    // The numbers are those of the server's "index" and must not change. They don't follow the
    // order of events: a paid gift (2) becomes a claimed one (1).
    enum Stage { kUnpaid = 0, kClaimed = 1, kPaid = 2 };

    // "point" is the flag of net() that tells that the reward waits.
    GiftExchangeWindow(std::string layout, const Value& activity, int& point, MyUtil::SecondsFormat timeFormat)
        : activity_(activity), layout_(std::move(layout)), point_(point), timeFormat_(std::move(timeFormat)) {}

    virtual void showPaidStep() = 0;
    virtual void showExchange(Node cell, const Value& row) = 0;
    // Rows that are refused here stay out of the list of exchanges, but their counts are still
    // kept.
    virtual bool isExchange(const Value& /*row*/) const { return true; }

    void showPreview(const std::vector<MyUtil::ItemInfo>& above, const std::vector<MyUtil::ItemInfo>& below) const {
        constexpr float kGap = 12;
        showCentredItems(widget.get("list_above"), above, kGap);
        showCentredItems(widget.get("list_below"), below, kGap);
    }

    // A row that the server didn't mention counts as 0 times done.
    int doneOf(const Value& row) const { return done_.contains(row["id"].i()) ? done_.at(row["id"].i()) : 0; }
    bool isUsedUp(const Value& row) const { return doneOf(row) >= row["count"].i(); }

    // What a row gives, how often, and its button.
    GoodsCell::Goods goodsOf(const Value& row, const std::string& limitLabel, const char* limitForm = "%d/%d") {
        const MyUtil::ItemInfo item = firstItem(row["item"]);
        // A row allowed 3 times and done 3 times shows 3/3 in the unmet colour and is marked sold
        // out.
        const std::string limit = limitLabel + colored(formatText(limitForm, {doneOf(row), row["count"]}), !isUsedUp(row));
        auto takeGift = [this, id = row["id"].i()] { take(id); };
        return {.id = item.id, .count = item.count, .limit = limit, .soldOut = isUsedUp(row), .buy = takeGift};
    }

    // Once granted, the stage, the shared flag and the activity's status move to "claimed"
    // together, so that this window and whatever else reads them agree.
    void claim() {
        auto store = [this] {
            stage_ = kClaimed;
            point_ = Active_HasGet;
            ActiveManager::updateActiveStatus(activity_, Active_HasGet, true);
        };
        ask(C_2182_Int2StrMsg, {{"intValue", kClaim}, {"strValue", activity_}}, {.store = store, .draw = [this] { showPaidStep(); }});
    }

    void query() const { net().sendPbMsg(C_2181_IdMsg, {{"strValue", activity_}}); }

    const Value activity_;
    int stage_ = kUnpaid;

private:
    // Sent to the server as "intValue", so the numbers are part of the message. Only kTakeRow adds
    // a row id.
    enum Action { kClaim = 1, kTakeRow = 2 };

    void takeState(const Value& state) {
        const List rows;
        // The answer replaces all counts; rows it leaves out fall back to 0.
        done_.clear();
        for (const Value& entry : state["list"].items()) {
            const Value row = getGameZhenfaHd(numberText(entry["intValue"].num()));
            // Counted before the filter: Panel_hd_zfdh shows purchases outside this list, yet
            // reads their counts through doneOf.
            done_[entry["intValue"].i()] = entry["intValue2"].i();
            if (row && isExchange(row)) rows.push(row);
        }
        rows.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
        // Must be set before showPaidStep, which chooses what to show by it.
        stage_ = state["index"].i();

        showPaidStep();
        exchanges_.setData(rows);
        showScrollHint(exchanges_, widget.get("img_bottom"));
        EventLines::countToMidnight(widget.get("txt_time"), timeFormat_, [this] {
            // The server may have announced the next day's already.
            if (ActiveManager::getActiveLeftTime(activity_) < kMinuteMs) ActiveManager::showActive(activity_, false);
            close();
        });
    }

    // All rows are drawn anew: they may take the same material.
    void take(int rowId) {
        // The paid step is redrawn as well, because in Panel_hd_zfdh it holds the purchases, which
        // also come through take().
        auto draw = [this] {
            exchanges_.refresh();
            showPaidStep();
        };
        ask(C_2182_Int2StrMsg, {{"intValue", kTakeRow}, {"intValue2", rowId}, {"strValue", activity_}},
            {.store = [this, rowId] { ++done_[rowId]; }, .draw = draw});
    }

    const std::string layout_;
    // A reference into net(), so setting it in claim() outlasts this window.
    int& point_;
    const MyUtil::SecondsFormat timeFormat_;
    std::map<int, int> done_;                      // times exchanged or bought, by row
    Com_listView exchanges_;
};

}  // namespace

// One window for two activities. Which one it serves is settled at construction: Activity_zzlb if
// that is open, otherwise Activity_zzhl. The title, help text, gift and messages all follow from
// activity_, while the layout and the flag are shared.
class Panel_hd_zzlb : public GiftExchangeWindow {
public:
    Panel_hd_zzlb()
        : GiftExchangeWindow("UI_hd_zzlb.csb", ActiveManager::activeIsOpen(Activity_zzlb) ? Activity_zzlb : Activity_zzhl, net().mzzlbPoint,
                             EventLines::labelled(LangConst("txt_tzjl_4"), AppUtil::kClock)) {}

    Node init(const Value& args) override {
        // The base must run first, because it loads the widget.
        GiftExchangeWindow::init(args);
        on({EVENT_RECHARGE_SUCCESS, S_48_NULL}, [this] { query(); });          // else the button would sell a second gift
        return widget;
    }

private:
    void showPaidStep() override {
        constexpr ptrdiff_t kAbove = 2;
        const bool isPack = activity_ == Activity_zzlb;
        widget.get<Text>("txt_title").set(isPack ? "至尊礼包" : "至尊豪礼");
        widget.get<UIRichText>("txt_tips").setString(LangConst(isPack ? Key("pc_hdzzlb") : Key("pc_hdzzhl")));
        const std::vector<MyUtil::ItemInfo> items = giftItems();
        // The first two items go above and the rest below. The minimum keeps the iterator in
        // range: with one item, the lower list is empty.
        const auto rest = items.begin() + std::min(kAbove, std::ssize(items));
        showPreview({items.begin(), rest}, {rest, items.end()});

        const int status = ClaimRow::statusOf(stage_ == kPaid, stage_ == kClaimed);
        const Value goodId = util::splitList(constant("goodId"), ":")[1];
        PaidOffer(widget.get("lay_offer").setVisible(true)).show({.goodId = goodId, .status = status, .claim = [this] { claim(); }});
    }

    // The constant holds entries divided by "#", each an activity and its items divided by ":".
    // Without an entry for this activity the preview stays empty.
    std::vector<MyUtil::ItemInfo> giftItems() const {
        for (const Value& entry : util::splitList(constant("rewards"), "#").items())
            if (const Value parts = util::splitList(entry, ":"); parts[1] == activity_) return MyUtil::itemsOf(parts[2]);
        return {};
    }

    void showExchange(Node cell, const Value& row) override {
        GoodsCell(cell).show(goodsOf(row, LangConst("txt_hd_zzlb_1")));
        const MyUtil::ItemInfo material = firstItem(row["cailiao"]);
        // A row that costs no material gets no price text.
        if (!material.id) return;
        const bool enough = net().getAllItemCountById({}, material.id) >= material.count.i();
        cell.get<UIRichText>("txt_price").setString(ItemConst::getItemName(material.id) + "：" + colored(material.count.str(), enough));
    }
};
PANEL(Panel_hd_zzlb);

// The paid step has two faces here: a recharge panel while the stage is unpaid, and a list of
// purchases in any other stage. Exchanges are shown in both cases.
class Panel_hd_zfdh : public GiftExchangeWindow {
public:
    Panel_hd_zfdh()
        : GiftExchangeWindow("UI_hd_zhenfa.csb", Activity_zfdh, net().mzfdhPoint,
                             EventLines::labelled(LangConst("recyledesc0"), AppUtil::kClock)) {}

    Node init(const Value& args) override {
        GiftExchangeWindow::init(args);
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/zhenfa_bg_1.jpg", true);
        widget.get("btn_get").onClick([this] { claim(); });
        EventLines::showRechargeLink(widget.get("txt_go"));
        purchases_ = Com_listView(widget.get("list_buy"), Value::list(), [this](Node cell, const Value& row) { showPurchase(cell, row); });
        // A recharge matters only while the recharge panel is up, where it can change the missing
        // amount and the red dot.
        on(EVENT_ATTRIBUTE_CHANGE, EventLines::ifRecharged([this] {
            if (widget.get("panel_recharge").visible()) showPaidStep();
        }));
        return widget;
    }

private:
    static constexpr int kPurchase = 1;            // a row's type

    bool isExchange(const Value& row) const override { return row["type"] != kPurchase; }

    void showPaidStep() override {
        widget.get("panel_recharge").setVisible(stage_ == kUnpaid);
        widget.get("panel_buy").setVisible(stage_ != kUnpaid);
        // Purchases come from the configuration, not from the server's list, which supplies only
        // how often each was made.
        if (stage_ != kUnpaid) return void(purchases_.setData(getGameZhenfaHdByHdidType(activity_, kPurchase)));

        showPreview(MyUtil::itemsOf(constant("showItems")), MyUtil::itemsOf(constant("showItems2")));
        // What is still to be recharged before the reward can be claimed; at 0 the line
        // disappears.
        const double missing = EventLines::stillToRecharge(constant("czzs"));
        widget.get<Text>("txt_cost").set(LangConst("txt_hd_zfdh1", missing)).setVisible(missing > 0);
        RedNodeManager::showRed(widget.get("btn_get"), net().mzfdhPoint == Active_CanGet);
    }

    void showPurchase(Node cell, const Value& row) {
        GoodsCell::Goods goods = goodsOf(row, LangConst("txt_hd_zfdh2"));
        goods.price = {row["cost"]};
        // Turns a fraction of the price into tenths with one decimal: 0.85 becomes 85, then 8.5.
        goods.discount = std::round(row["zhikou"].num() * 100) / 10;
        // A used-up purchase is shown with a disabled button instead of the sold-out mark: the
        // flag is cleared, and its former value decides whether the button works.
        goods.enabled = !std::exchange(goods.soldOut, false);
        GoodsCell(cell).show(goods);
    }

    void showExchange(Node cell, const Value& row) override {
        constexpr int kUnlimitedRow = 6;
        GoodsCell(cell).show(goodsOf(row, LangConst("txt_qdhd_7_xsbg_1"), "(%d/%d)"));
        // Row 6 never shows a limit, and the others hide theirs once they are used up.
        cell.get("txt_limit").setVisible(row["id"] != kUnlimitedRow && !isUsedUp(row));
        MyUtil::setItemInfo(cell.get("icon"), firstItem(row["cailiao"]));
    }

    Com_listView purchases_;
};
PANEL(Panel_hd_zfdh);
