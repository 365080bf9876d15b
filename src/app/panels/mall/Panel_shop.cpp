// The mall: five tabs of the goods table, for coins, diamonds and reputation. The batch-buy dialog does the buying.
//
//     tab    1 to 5          pre    {name, tab} of a window to go back to
#include <algorithm>
#include <array>

#include "app/AppUtil.h"
#include "app/editions.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/shop.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/costs.h"
#include "app/server_days.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/hosts/way_back.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"
#include "core/durations.h"

namespace {

constexpr int kTabs = 5, kReputationTab = 5;
constexpr int kNoLimit = -1;
constexpr char kSocketStone[] = "II2712001";

// A missing limit and -1 both mean that purchases are not limited.
bool applies(const Value& limit) { return limit && limit.i() != kNoLimit; }

// Days count in whole spans of 24 hours from the moment when the server opened.
double secondsUntilDay(const Value& day) { return (day.num() - 1) * kDaySeconds - game::getSvrSkipTime() / 1000; }

bool isListed(const Value& goods) {
    // Day 3 begins 2 * 86400 = 172800 seconds after the opening; an hour after the opening 169200
    // are left, and the goods stay hidden.
    if (secondsUntilDay(goods["showDay"]) > 0) return false;
    if (goods["itemId"] == "_I2210001" && game::isEqualPid("uq")) return false;
    // This one row is listed only while the player has the buff. It is checked when the mall
    // opens, so a buff that comes or ends later does not change the open list.
    return goods["shopId"] != "II3001001" || BuffManager::checkBuffByTemplateId(net().mId, Const::Buff_szmj);
}

// Why it can't be bought yet; "" when it can.
std::string obstacleOf(const Value& goods) {
    // The day is checked before the level, so goods that lack both tell of the day.
    if (const double wait = secondsUntilDay(goods["buyDay"]); wait > 0)
        return LangConst("buy_need_time", AppUtil::formatTimer(wait, AppUtil::kWholeDays));
    return net().getPlayerValue(Const::net_level).i() < goods["buylv"].i() ? LangConst("buy_need_level", goods["buylv"]) : "";
}

}  // namespace

// Sorts the goods into tabs when it opens, draws the chosen tab, and then asks for the player's
// limits. Goods come from the config and stay as they are; what changes is limits_, which
// takeLimits replaces as a whole and takePurchase corrects for one row. Both then draw the tab
// again. Buying is left to the dialog, whose success comes back as an event.
class Panel_shop : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kDailyReputation = 1200;
        widget = LayerManager::LoadWidget("UI_shangcheng.csb");
        MyUtil::downAndLoadTexture(widget.get("img_ground"), "imgbg/sc_bg.jpg", true);
        MyUtil::regisTouchTipsListener(widget.get("lay_coins"), {{"title", LangConst("money_text")}, {"bType", 1}});
        MyUtil::regisTouchTipsListener(widget.get("lay_diamonds"), {{"title", LangConst("common_diamond")}, {"bType", 2}});
        MyUtil::bindHelp(widget.get("btn_help"), "shengwangshop");
        showWords(widget.get("txt_note"), formatText("说明:每日击杀BOSS<font color='#00FF00'>最多</font>可获得%d声望值", {kDailyReputation}));
        widget.get("btn_recharge").onClick([this] { goRecharge(); }).setVisible(!game::isForbiddenRecharge());
        list_ = Com_listView(widget.get("list_goods"), List{}, [this](Node cell, const Value& goods) { showGoods(cell, goods); });
        showScrollHint(list_, widget.get("img_more"));

        on(EVENT_ITEM_CHANGE, [this] { showBalances(); });
        on(EVENT_ATTRIBUTE_CHANGE, [this] { showBalances(); });
        on(EVENT_SHOP_LIMIT_REFRESH, [this](const Value& event) { takeLimits(event["msg"]); });
        on(EVENT_SHOP_BUY_SUC, [this](const Value& event) { takePurchase(event); });
        return widget;
    }

    void onOpen(const Value& args) override {
        wayBack_ = WayBack(args);
        for (const auto& [id, goods] : GameConfigManager::getAllGoodsInfo().fields())
            if (const int type = goods["type"].i(); type >= 0 && type < kTabs && isListed(goods)) goods_[type].push_back(goods);
        for (std::vector<Value>& group : goods_)
            std::ranges::stable_sort(group, {}, [](const Value& goods) { return goods["index"].num(); });

        // The groups must be filled by now, since selectTab refuses a tab without goods.
        tabs_ = Com_tab(widget.get("lay_tab"), [this](int tab) { return Value(selectTab(tab)); }, {.defaultIndex = 0});
        const int wanted = wantedTab(args).i();
        if (wanted >= 1 && wanted <= kTabs) tabs_.setSelected(wanted);
        // Runs only while no tab has been accepted. If tab 3 was wanted but is empty, and tab 1 is
        // empty too, tab 2 is taken. With no goods at all, tab_ stays 0.
        for (int tab = 1; !tab_ && tab <= kTabs; ++tab) tabs_.setSelected(tab);
        showBalances();
        // The tab is already drawn without limits; takeLimits draws it again once they are told.
        net().sendPbMsg(C_326_NULL);
    }

    void onClose(bool byDispose) override { wayBack_.follow(byDispose); }

private:
    // Returning false for an empty tab leaves tab_ and the drawn goods as they were, and onOpen
    // relies on this to find the first tab with goods.
    bool selectTab(int tab) {
        if (goods_[tab - 1].empty()) return false;
        tab_ = tab;
        widget.get("txt_daily").setVisible(tab == 1 || tab == 4);
        widget.get("lay_reputation").setVisible(tab == kReputationTab);
        showTab();
        return true;
    }

    void showTab() const {
        constexpr size_t kInSight = 9;
        // Limits and purchases can be told while no tab is chosen, and 0 would give an index of -1
        // below.
        if (!tab_) return;
        const Value goods = List{};
        for (const Value& row : goods_[tab_ - 1]) goods.push(row);
        // Up to 9 goods the list is held still and the hint is hidden; from the tenth on it
        // scrolls. Each drawing begins at the top, also the one after a purchase.
        list_.setData(goods).jumpToTop().setNoMove(goods.size() <= kInSight);
        widget.get("img_more").setVisible(goods.size() > kInSight);
    }

    static const char* badgeOf(int mark) {
        if (mark == 1) return "热销";
        return mark > 1 ? "限购" : "";
    }

    void showGoods(Node cell, const Value& goods) const {
        const int mark = goods["iconType"].i();
        // Whether goods are limited is read from the config, but how many are left comes from
        // limits_. Until that has an entry the count is taken as 0, so limited goods can't be
        // bought, while unlimited ones can.
        const bool limited = applies(goods["personLimitCount"]) || applies(goods["lifeCount"]);
        const int left = countLeft(goods).value_or(0);
        const std::string obstacle = obstacleOf(goods);
        // The two texts tell a personal limit from one for life; the personal one goes first if a
        // row has both.
        const std::string_view leftText = applies(goods["personLimitCount"]) ? "btn_shop_title" : "btn_shop_title_zs";
        GoodsCell(cell).show(
            {.id = goods["itemId"],
             .name = ItemConst::getItemName(goods["itemId"]),          // "txt_need" has the level
             .oldPrice = goods["oldPrice"].num() > goods["currPrice"].num() ? goods["oldPrice"] : Value(),
             .badge = badgeOf(mark),
             .limit = limited && left > 0 && obstacle.empty() ? LangConst(leftText, left) : "",
             .enabled = !limited || left > 0,
             .buy = [this, goods] { buy(goods); }});
        if (mark > 0) showArtOver(cell.get("img_mark"), mark == 1 ? "sc_rexiao.png" : "sc_xiangou.png");
        else cell.get("img_mark").setVisible(false);
        MyUtil::loadTextureToVirutalSize(cell.get("img_cost"), currencyOf(goods["moneyType"]).picture, true);
        cell.get<Text>("txt_cost").set(goods["currPrice"]);
        // Either the obstacle or the buy button is seen, never both, as the button shows only when
        // the text is empty.
        cell.get<Text>("txt_need").set(obstacle);
        cell.get("btn_buy").setVisible(obstacle.empty());
        // The dot is for one kind of goods alone, and only while some are left to buy; the guide's
        // check is asked last.
        cell.get("img_red").setVisible(goods["shopId"] == kSocketStone && limited && left > 0 && GuideManager::checkStrongOpenStone(true));
    }

    void showBalances() const {
        widget.get("lay_coins").get<Text>("txt_balance").set(MyUtil::formatNum(net().mMoney));
        widget.get("lay_diamonds").get<Text>("txt_balance").set(MyUtil::formatNum(net().getDiamond()));
        widget.get("lay_reputation").get<Text>("txt_balance").set(playerValue(Const::attr_shengwang_num));
    }

    // The purchases left, where a limit applies: that of the day before that for life and that of the server.
    std::optional<int> countLeft(const Value& goods) const {
        // Goods without an entry have none of the three and so no limit. With a count of -1 and a
        // type of 10 the result is 10; with a count of 3 it is 3, whatever the others say.
        const Value entry = limits_[goods["shopId"]];
        for (const Value& limit : {entry["count"], entry["type"], entry["counter"]})
            if (applies(limit)) return limit.i();
        return std::nullopt;
    }

    // Where no limit is known, the most for a single purchase is passed as the limit, which the
    // dialog applies in any case.
    void buy(const Value& goods) const {
        LayerManager::open("Panel_buy_batch",
                           {{"shopId", goods["shopId"]}, {"limit_count", countLeft(goods).value_or(goods["maxBuyCount"].i())}});
    }

    void takeLimits(const Value& answer) {
        limits_ = Record{};
        // Starts from an empty record, so entries that are not in the new answer are dropped. The
        // key is the entry's itemId, and countLeft looks it up by shopId, so the two must carry
        // the same id.
        for (const Value& entry : answer["list"].items()) limits_.set(entry["itemId"], entry);
        showTab();
    }

    void takePurchase(const Value& event) {
        const Value answer = event["msg"];
        if (const Value entry = limits_[answer["strValue"]]) {
            // The three numbers come in the order count, counter, type, which is not the order in
            // which countLeft tries them. Goods without an entry are passed over, but the drawing
            // and the two notices below still follow.
            entry.set("count", answer["intValue"]);
            entry.set("counter", answer["intValue2"]);
            entry.set("type", answer["intValue3"]);
        }
        showTab();
        GuideManager::handleShopRefresh({{"have_strone", event["have_strone"]}});
        RedNodeManager::handleShopRefresh({{"have_strone", event["have_strone"]}});
    }

    void goRecharge() const {
        close();
        // Hands over this window's name and tab, so that the next one can lead back to the same
        // place. A tab of 0 is harmless there: onOpen ignores it and takes the first tab with
        // goods.
        LayerManager::open("Panel_hd_sclb_base", {{"type", Const::recharge_cz}, {"pre", Record{{"name", "Panel_shop"}, {"tab", tab_}}}});
    }

    std::array<std::vector<Value>, kTabs> goods_;  // as they were when the mall opened
    Value limits_;                                 // by goods, as the server told them; until then limited goods are grey
    Com_listView list_;
    Com_tab tabs_;
    // 0 until a tab with goods has been chosen.
    int tab_ = 0;
    WayBack wayBack_;
};
PANEL(Panel_shop);

RED_DOTS({"shopYuanbao", "Panel_shop", "btn_4"});
