// Diamonds for money, under the way to the next VIP level. The game hall's members pay less.
#include "app/editions.h"
#include "app/manager/config/recharge.h"
#include "app/manager/recharge/VipManager.h"
#include "app/myutil/membership.h"
#include "app/ui/sales/vip_progress.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// Sells diamonds from a list of goods and shows the progress to the next VIP level above it.
// Whether the program runs in the game hall is settled once in inHall_, which then picks the
// layout, the list node, the pictures, the extra price line and the membership button. Goods and
// progress are read again at each opening, and a click on a cell goes straight to VipManager.
class Panel_hd_sclb_vip : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(inHall_ ? "UI_hd_sclb_vip_kzgame.csb" : "UI_hd_sclb_vip.csb");
        widget.get("btn_vip").onClick([] {
            LayerManager::close("Panel_hd_sclb_base");
            LayerManager::open("Panel_vip_base", {{"tab", 1}});
        });
        // The hall's layout has a single list, while the other has one per platform, named by the
        // number of getPlatformType, as in list_1. The chosen one is made visible here, so a new
        // platform needs a list node with its number.
        const Node grid = widget.get(inHall_ ? "list" : "list_" + std::to_string(static_cast<int>(getPlatformType()))).setVisible(true);
        goods_ = Com_listView(grid, Value::list(), [this](Node cell, const Value& goods) { showGoods(cell, goods); });
        return widget;
    }

    void onOpen(const Value&) override {
        constexpr int kDiamondGoods = 1, kMonthlyMembership = 1;
        showProgress();
        goods_.setData(getGameRecharge(kDiamondGoods, true));
        // Only asked for in the hall, whose layout is a different one.
        if (inHall_) MyUtil::setKZLZBtn(widget.get<Button>("btn_member"), kMonthlyMembership);
    }

private:
    void showProgress() const {
        const VipProgress vip = VipProgress::own();
        const Image badge = widget.get<Image>("img_vip");
        showVipBadge(badge, widget.get("txt_vip"), vip.now);
        // If the badge's picture did not load, a drawn emblem takes its place.
        if (!badge.loaded()) badge.load("emblem:gold crown -");
        Com_progressBar(widget.get("bar_exp")).setAmount(vip.exp, vip.goal(), formatText("%s/%s", {vip.exp, vip.goal()}));
        // At the top level there is no next one to name, so the line is hidden.
        widget.get<Text>("txt_next").set(LangConst("txt_hd_sclb2", vip.missing(), vip.nextName())).setVisible(!vip.isTop);
    }

    void showGoods(Node cell, const Value& goods) const {
        constexpr double kMembersShare = 0.8;
        // The extra diamonds beyond the normal amount: 600 diamonds with a multiple of 2 give a
        // bonus of 600, and a multiple of 1 gives 0, which hides the bonus. It is also hidden once
        // VipManager has a recharge state for these goods.
        const double bonus = (goods["multiple"].num() - 1) * goods["gold"].num();
        MyUtil::loadTextureToVirutalSize(cell.get("img_gold"), (inHall_ ? "vq_" : "") + goods["src"].str(), true);
        cell.get<Text>("txt_desc").set(LangConst("txt_hd_sclb1", goods["rmb"], goods["gold"]));
        // Members pay four fifths, so goods at 100 show 80 here, while the line above keeps the
        // full price.
        if (inHall_) cell.get<Text>("txt_desc_vq").set(LangConst("txt_hd_sclb1_vq", goods["rmb"].num() * kMembersShare));
        cell.get("lay_bonus").setVisible(bonus > 0 && !VipManager::getRechargeState(goods["id"]));
        cell.get<Text>("txt_bonus").set(LangConst("txt_hd_sclb13", bonus));
        cell.onClick([id = goods["id"]] { VipManager::sendRecharge(id, {}, Const::recharge_cz); });
    }

    // Set before init runs and const from then on, so the later methods ask for the nodes of the
    // layout that was really loaded.
    const bool inHall_ = game::isEqualPid("kzgame");
    Com_listView goods_;
};
PAGE(Panel_hd_sclb_vip);
