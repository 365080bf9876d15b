// Flying swords and strange beasts for real money, each bought once, and rewards for having claimed so many of them.
// What was bought is known from the login on, so these pages ask for nothing.
#include <array>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/recharge.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/items/item_face.h"
#include "app/ui/players/model.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/window.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

// Lets one page class serve both sales: a MountSale record supplies the layout, the two tables,
// the state lists, the requests and the pictures, and the page never asks which sale it shows.
// updateUI rebuilds both lists from the states held by net() and then sets the selection again. A
// tap on a goods button goes through tapGoods to a claim or a payment. A claim marks its row as
// taken and redraws; a successful recharge redraws through its event. Rows and list positions
// count from 1.
struct MountSale {
    const char *layout, *background;
    const GameConfigManager::Row &goods, &rewards;
    // Pointers to members, applied to net() at the moment of use, so that the same code reads and
    // writes the lists of either sale.
    Value BeastState::*goodsStates, BeastState::*rewardStates;         // by a row's "index"
    int (BeastState::*claimedCount)() const;
    int claimGoods, claimReward;                   // requests
    void (*checkDot)();
    // The swords name their picture by position and the beasts by item, so both values are passed
    // and each function ignores one.
    std::string (*picture)(const Value& itemId, int position);
    const char* emblem;                            // in its place, in a colour of its own
};

// clang-format off
const MountSale kSwords{
    "UI_yyhd_yjcf.csb", "activity_bg/yxmb/yjcf.png",
    GameConfigManager::getGameFeiJianTyhd, GameConfigManager::getGameFeiJianTyhdGetCfg,
    &BeastState::mFeijianhdgmList, &BeastState::mFeijianhdlqList, &BeastState::getFeijianHdgmCount,
    C_3303_IntIdMsg, C_3304_IntIdMsg, RedNodeManager::checkTyhdYjcfRed,
    [](const Value&, int position) { return formatText("yjcf_img_%d.png", {position}); }, "emblem:%s sword -"};
// clang-format on

// clang-format off
const MountSale kBeasts{
    "UI_yyhd_ygys.csb", "activity_bg/yxmb/ygys.png",
    GameConfigManager::getGameYiShouTyhd, GameConfigManager::getGameYiShouTyhdGetCfg,
    &BeastState::mYiShouhdgmList, &BeastState::mYiShouhdlqList, &BeastState::getYiShouHdgmCount,
    C_3322_IntIdMsg, C_3323_IntIdMsg, RedNodeManager::checkTyhdYgysRed,
    [](const Value& itemId, int) { return ItemConst::getItemIconPath(itemId, true); }, "emblem:%s paw -"};
// clang-format on

class RechargeGoodsPage : public Panel {
public:
    // The record is held by reference and must outlive the page; kSwords and kBeasts do, being
    // constants of the namespace.
    explicit RechargeGoodsPage(const MountSale& sale) : sale_(sale) {}

    Node init(const Value& event) override {
        event_ = event;
        widget = LayerManager::LoadWidget(sale_.layout);
        MyUtil::downAndLoadTexture(widget.get("bg"), sale_.background, true);
        widget.get("btn_wenhao").setVisible(false);
        sale_.checkDot();
        on(EVENT_RECHARGE_SUCCESS, [this] { updateUI(); });
        return widget;
    }

    void onOpen(const Value&) override { updateUI(); }

private:
    void updateUI() {
        auto text = EventLines::labelled(LangConst("txt_tzjl_4"), AppUtil::kClock);
        // The callback holds a copy of the page's name instead of this, so it can run without
        // touching the page object.
        EventLines::countToMidnight(widget.get("txt_time"), text, [page = name] { LayerManager::close(page); });

        goods_ = Com_listView(widget.get("list"), sale_.goods(), {.fadeIn = false}, [this](Node cell, const Value& row, int position) {
            showGoods(cell, row, position);
        });
        // The cells have just been built anew, so the frame and the figure are set again from the
        // kept position. select reads goods_ and therefore has to follow its assignment.
        select(selected_);
        Com_listView(widget.get("list_reward"), sale_.rewards(), {.fadeIn = false},
                     [this](Node cell, const Value& row) { showReward(cell, row); });
    }

    void showGoods(Node cell, const Value& row, int position) {
        constexpr std::array kColours{"blue", "teal", "green", "purple", "orange"};
        Value itemId = showItem(cell, row);
        int state = stateOf(row);
        // Positions start at 1 and the five colours repeat: position 5 gives index 4, orange, and
        // position 6 gives 5 % 5 = 0, blue again.
        const char* colour = kColours[static_cast<size_t>(position - 1) % kColours.size()];
        showWordedArt(cell.get("img_type"), sale_.picture(itemId, position), "", formatText(sale_.emblem, {colour}));
        cell.get("img_type").onClick([this, position] { select(position); });
        showItemName(cell.get("txt_name"), itemId);

        Value price = rechargeGoodsOf(row)["rmb"];
        std::string caption = price ? LangConst("txt_hd_sclb4", price) : "暂不出售";
        // A row ready to be claimed shows the claim caption in place of its price. A recharge row
        // without a price reads as not for sale.
        cell.get<Text>("txt_cost").set(state == Active_CanGet ? LangConst("txt_hd_zrfl4") : caption);
        // The tap carries the row but not the state, which tapGoods reads afresh.
        showState(cell, state).onClick([this, row] { tapGoods(row); });
    }

    void showReward(Node cell, const Value& row) {
        showItem(cell, row);
        // For a row with a count of 3, two claimed goods leave the button grey and the third makes
        // it reached.
        bool reached = row["count"].i() <= (net().*sale_.claimedCount)();
        bool claimed = (net().*sale_.rewardStates)[row["index"]] == Active_HasGet;
        Button button = showState(cell, ClaimRow::statusOf(reached, claimed));
        button.setTitle(ActiveLangConst("txt_yjcf_1", row["count"])).setGray(!reached);
        button.onClick([this, row] { claim(sale_.claimReward, sale_.rewardStates, row); });
    }

    void select(int position) {
        selected_ = position;
        int each = 0;
        // The cells are counted from 1 in list order, so the old frame goes out in the same pass
        // that lights the new one.
        for (Node cell : goods_.getItems()) cell.get("img_selected").setVisible(++each == position);
        const Node figure = widget.get("node_effect");
        Look look = Look::own();
        look.mount = sale_.goods()[position]["bigResId"].i();
        PlayerFigure(figure, {.demon = false, .aura = false}).show(look);
        // The picture is taken from the drawn cell, so the list must already hold the cell at this
        // position.
        showStandIn(figure, look.mount, goods_.getItemAtIndex(position).get<Image>("img_type").picture());
    }

    // By the state of now: a payment may have arrived since the cell was drawn.
    void tapGoods(const Value& row) {
        int state = stateOf(row);
        if (state == Active_CanGet) claim(sale_.claimGoods, sale_.goodsStates, row);
        else if (state == Active_HasGet) updateUI();
        else if (VipManager::mayBePaid(rechargeGoodsOf(row)["id"]))
            claim(sale_.claimGoods, sale_.goodsStates, row, [this, row] { payUnlessBagIsFull(row); });
        else pay(row);
    }

    void pay(const Value& row) const {
        // The offer ends at the server's time plus what is left of the event: 1000 with 60 left
        // gives 1060. Without an event row the end is 0.
        const double end = event_ ? net().getServerTime() + ActiveManager::leftTimeOf(event_) : 0;
        buyUntil(end, rechargeGoodsOf(row)["id"]);
    }

    // The claim was refused: either nothing was paid, or there is no room for the goods.
    void payUnlessBagIsFull(const Value& row) const {
        if (!net().isBagFull()) pay(row);
    }

    // The row's index goes out as intValue, and store reads that field back from what was sent, so
    // the right entry is marked whatever is selected by then. A reward passes no refusal step.
    void claim(int request, Value BeastState::* states, const Value& row, std::function<void()> refused = {}) {
        auto store = [this, states](const Value&, const Value& sent) {
            (net().*states).set(sent["intValue"], Active_HasGet);
            sale_.checkDot();
        };
        ask(request, {{"intValue", row["index"]}}, {.store = store, .draw = [this] { updateUI(); }, .refused = std::move(refused)});
    }

    int stateOf(const Value& goods) const { return (net().*sale_.goodsStates)[goods["index"]].i(); }
    static Value rechargeGoodsOf(const Value& goods) { return GameConfigManager::getGameRechargeByGoodId(goods["gold"]); }

    // Gives back the item's id, which showGoods needs for the picture and the name.
    static Value showItem(Node cell, const Value& row) {
        CostLine::Item item = CostLine::of(row["item"]);
        MyUtil::setItemInfo(cell.get("icon"), {.id = item.id, .count = item.need});
        return item.id;
    }

    // A taken row swaps its button for the img_get mark, and the dot shows just while a claim is
    // open. The button is returned so that the caller can add its title and its tap.
    static Button showState(Node cell, int state) {
        Button button = cell.get<Button>("btn_get");
        button.setVisible(state != Active_HasGet);
        cell.get("img_get").setVisible(state == Active_HasGet);
        RedNodeManager::showRed(button, state == Active_CanGet);
        return button;
    }

    const MountSale& sale_;
    Value event_;                                  // its row of GameOpenSvrActive
    Com_listView goods_;
    // Kept across redraws, so that a claim or a payment does not move the selection back to the
    // first row.
    int selected_ = 1;
};

}  // namespace

class Panel_tyhd_yjcf : public RechargeGoodsPage {
public:
    Panel_tyhd_yjcf() : RechargeGoodsPage(kSwords) {}
};
PAGE(Panel_tyhd_yjcf);

class Panel_tyhd_ygys : public RechargeGoodsPage {
public:
    Panel_tyhd_ygys() : RechargeGoodsPage(kBeasts) {}
};
PAGE(Panel_tyhd_ygys);
