// The gift packs of the day, the week, the month and the new server, and today's recommended one.
#include "app/AppUtil.h"
#include "app/manager/config/recharge.h"
#include "app/manager/recharge/VipManager.h"
#include "app/myutil/colored.h"
#include "app/server_days.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/window.h"
#include "core/durations.h"

using namespace Const;
using namespace GameConfigManager;

namespace {

// All but its rewards.
void showPack(Node cell, const Value& gift, int type) {
    // Purchases are counted by gift id, and the limit is exclusive: with 2 of 3 bought one is
    // left, with 3 of 3 the button is disabled and the count changes its tint.
    const int bought = VipManager::getGiftHasBuyCount(gift["id"]);
    const bool isLeft = bought < gift["limit"].i();
    cell.get<Text>("txt_name").set(gift["name"]);
    cell.get<Text>("txt_limit").set(formatText("%s/%s", {bought, gift["limit"]})).setColor(metTint(isLeft));

    const Button buy = cell.get<Button>("btn_buy");
    buy.setTitle(gift["price"].num() == 0 ? LangConst("txt_hd_sclb5") : LangConst("txt_hd_sclb4", gift["price"]));
    // The recharge row is looked up through the goods id at the click. Gift and type are captured
    // by value, because the handler outlives this call.
    buy.onClick([gift, type] { VipManager::sendRecharge(getGameRechargeByGoodId(gift["goodId"])["id"], gift["id"], type); });
    MyUtil::setButtonEnable(buy, isLeft);
    buy.child("img_red").setVisible(VipManager::checkVipRed(type, gift["id"]));
}

// Each period ends at a midnight, so the result is the rest of today plus the whole days that
// follow. Types without a period give 0, which hides the timer in showBanner().
double secondsLeft(int type) {
    constexpr int kWeek = 7;
    const double now = net().getServerTimeSecond();
    const int today = AppUtil::getZeroDownTime(now);
    switch (type) {
        case recharge_mrlb:
        case recharge_jrtj: return today;
        // With 3 as the day of the week, four whole days are added; with 7, only the rest of today
        // counts.
        case recharge_mzlb: return today + (kWeek - AppUtil::getWeek(now)) * kDaySeconds;
        // On the 28th of a month of 31 days three days are added. The day passes through Value to
        // become a number.
        case recharge_mylb: return today + (AppUtil::getMonthDays(now) - Value(AppUtil::getDay(now)).i()) * kDaySeconds;
        // After the seventh day of the server this can turn negative, which showBanner() treats
        // like 0 and hides.
        case recharge_xflb: return today + (kWeek - game::getSvrOpenDay()) * kDaySeconds;
        default: return 0;
    }
}

void showBanner(Node page, int type) {
    page.get<Text>("txt_offer").set(LangConst["sylb_title"][type]);
    MyUtil::downAndLoadTexture(page.get("img_title"), formatText("activity_bg/sclb/sclb_title_%s.jpg", {type}), true);
    const Node time = page.get("txt_time");
    // The page is used again for other types, so a countdown left from the last opening has to end
    // before a new one starts.
    MyUtil::stopCountDown(time);
    time.setVisible(secondsLeft(type) > 0);
    MyUtil::showCountDown(time, secondsLeft(type), [](double left) {
        return LangConst("txt_hd_sclb6") + AppUtil::formatTimer(left, AppUtil::kDaysInWords);
    });
}

}  // namespace

class Panel_hd_sclb_xflb : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_sclb_xflb.csb");
        // The list starts empty, since the type is known only in onOpen(). The cells read type_
        // when they are drawn, so it must be set before setData().
        packs_ = Com_listView(widget.get("list"), Value::list(), [this](Node cell, const Value& gift) {
            showPack(cell, gift, type_);
            MyUtil::showItems(cell.get("list_reward"), getGameGiftReward(gift));
        });
        return widget;
    }

    void onOpen(const Value& type) override {
        // Stores the new type and compares it with the old one in one step. Opening the same type
        // again keeps the scroll position.
        const bool isAnother = std::exchange(type_, type.i()) != type.i();
        showBanner(widget, type_);
        packs_.setData(getGameGift(type_));
        if (isAnother) packs_.jumpToTop();
    }

private:
    Com_listView packs_;
    int type_ = 0;
};
PAGE(Panel_hd_sclb_xflb, .sample = [] { return Value(recharge_mrlb); });

class Panel_hd_sclb_jrtj : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_hd_sclb_jrtj.csb"); }

    // After midnight the tab may stay without a pack.
    void onOpen(const Value&) override {
        // Entries count from 1, so this is the first pack, or an empty value if there is none.
        const Value gift = getGameGift(recharge_jrtj)[1];
        showBanner(widget, recharge_jrtj);
        // Both parts are set on every opening, because a page that showed a pack earlier may now
        // have none, and the other way round.
        widget.get("txt_empty").setVisible(!gift);
        widget.get("lay_pack").setVisible(bool(gift));
        if (!gift) return;
        showPack(widget.get("lay_pack"), gift, recharge_jrtj);
        showPrizes(widget.get("list_reward"), getGameGiftReward(gift));
    }
};
PAGE(Panel_hd_sclb_jrtj);
