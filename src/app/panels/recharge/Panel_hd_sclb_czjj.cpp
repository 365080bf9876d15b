// The growth fund: bought once, it pays diamonds at each of its levels.
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/config/parse.h"
#include "app/manager/config/recharge.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"

using namespace Const;
using namespace GameConfigManager;

// Shows the fund's tiers and lets the player claim them once the fund is bought. The tiers come
// from the activity table, their states from the server into status_, and isBought_ decides
// whether buying or claiming is possible. Each refresh draws at once with what is known and again
// when the answer comes. State changes are passed on to ActiveManager, so that the rest of the
// program sees the same as this page.
class Panel_hd_sclb_czjj : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_sclb_czjj.csb");
        MyUtil::downAndLoadTexture(widget.get("img_title"), "activity_bg/sclb/sclb_title_7.jpg", true);
        const Value goods = getGameRechargeByGoodId(VipManager::kGrowthFund);
        widget.get<Text>("txt_cost").set(LangConst("txt_hd_sclb4", goods["rmb"].num()));
        widget.get("btn_touzi").onClick([goods] { VipManager::sendRecharge(goods["id"], {}, recharge_czjj); });
        grid_ = Com_listView(widget.get("list"), Value::list(), [this](Node cell, const Value& tier) { showTier(cell, tier); });
        showScrollHint(grid_, widget.get("img_bottom"));
        // The event also comes from takeStates below, so this handler may run as a result of its
        // own refresh.
        on(EVENT_CHENGZHANGJIJIN_TOUZI, [this] {
            isBought_ = true;
            refresh();
        });
        return widget;
    }

    void onOpen(const Value&) override { refresh(); }

private:
    // Either value is nonzero, so a fund that is used up still counts as bought when isBought_
    // gets its first value.
    static constexpr int kFundBought = 1, kFundUsedUp = 2;

    static Value tiers() { return getOpenSvrSubActive(Activity_CZJJ); }

    void refresh() {
        updateUI();
        // If the request fails, the page drawn just before stays as it is.
        ActiveManager::sendMsg(Activity_CZJJ, whileOpen([this](const Value& answer, int result) {
            if (result == 0) takeStates(answer["list"]);
        }));
    }

    void updateUI() {
        const Button purchase = widget.get<Button>("btn_touzi");
        purchase.setTitle(isBought_ ? "已购买" : "购买");
        MyUtil::setButtonEnable(purchase, !isBought_);
        grid_.setData(tiers());
    }

    void showTier(Node cell, const Value& tier) {
        const Value diamonds = tier["rewardPar"][1];
        const Node badge = cell.get("img_jb").setVisible(bool(tier["headerImgId"]));
        if (tier["headerImgId"]) MyUtil::loadTextureToVirutalSize(badge, tier["headerImgId"].str() + ".png", true);
        cell.get<Text>("txt_level").set(LangConst("txt_hd_sclb12", splitList(tier["completeConditionPar"][1].str())[1]));
        cell.get<Text>("txt_gold").set(LangConst("txt_hd_sclb13", diamonds));
        const Com_item icon = MyUtil::setItemInfo(cell.get("node_item"), {.id = "I3100003", .count = diamonds, .is_bind = 1});
        icon.setGray(status_[tier["id"]] == Active_HasGet);
        // The icon gives up its touches because the whole cell takes the click that claims the
        // tier.
        icon.setTouchable(false);
        cell.child("img_red").setVisible(status_[tier["id"]] == Active_CanGet);
        cell.onClick([this, id = tier["id"]] { claim(id); });
    }

    void takeStates(const Value& entries) {
        constexpr int kInView = 3;
        for (const Value& entry : entries.items()) {
            // The answer mixes two kinds of entries: the one with the activity's own id tells
            // whether the fund is bought, the others each carry the state of a tier.
            if (entry["id"] == Activity_CZJJ) {
                isBought_ = entry["status"] == 1;
                VipManager::setVipCzjjData(recharge_czjj, Activity_CZJJ, entry["status"].i());
            } else {
                setStatus(entry["id"], entry["status"].i());
            }
        }
        // Waits for the end of the loop, since the fund's entry may stand anywhere in the list.
        // The purchase is recorded before the event goes out: the handler in init refreshes, and
        // the next answer comes back here, so a point still at 0 would send the event again and
        // again.
        if (isBought_ && net().mVipCzjjPoint == 0) {           // the notice of the payment has gone with the line
            net().setGrowthFund(kFundBought);
            net().dispatchEvent(EVENT_CHENGZHANGJIJIN_TOUZI);
        }
        updateUI();
        const Value rows = grid_.getData();
        int first = 1;
        while (rows[first] && status_[rows[first]["id"]] != Active_CanGet) ++first;
        if (rows[first] && first > kInView) grid_.jumpToIndex(first);
    }

    // Keeps the page's copy and ActiveManager's copy of a tier's state alike, so every change of a
    // state should go through here.
    void setStatus(const Value& tier, int status) {
        status_.set(tier, status);
        ActiveManager::updateSubActiveStatus(Activity_CZJJ, tier, status, false);
    }

    void claim(const Value& tier) {
        if (!isBought_) return net().showErrTxt(LangConst("txt_hd_sclb14"));
        ask(C_1671_Str2Msg, {{"strValue", Activity_CZJJ}, {"strValue2", tier}},
            {.store = [this, tier] { takeClaim(tier); }, .draw = [this] { updateUI(); }});
    }

    void takeClaim(const Value& tier) {
        // The claimed tier is marked before the loop, which would otherwise still count it as
        // claimable.
        setStatus(tier, Active_HasGet);
        bool allTaken = true, anyClaimable = false;
        for (const Value& row : tiers().items()) {
            allTaken &= status_[row["id"]] == Active_HasGet;
            anyClaimable |= status_[row["id"]] == Active_CanGet;
        }
        // The two results differ: with two tiers claimed and a third not reached, nothing is
        // claimable now, so the activity's state and the red dot are updated, but the fund is not
        // used up.
        if (allTaken) net().setGrowthFund(kFundUsedUp);
        if (!anyClaimable) {
            ActiveManager::updateActiveStatus(Activity_CZJJ, Active_HasGet, true);
            RedNodeManager::checkVipRed();
        }
        net().dispatchEvent(EVENT_RECHARGE_OPEN);
    }

    Com_listView grid_;
    Value status_ = Record{};                      // by tier
    bool isBought_ = net().mVipCzjjPoint != 0;     // until the server tells the fund's state
};
PAGE(Panel_hd_sclb_czjj);
