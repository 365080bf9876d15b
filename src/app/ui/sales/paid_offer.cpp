/*
 * Turns a pack's status and goods row into a claim button, a priced buy button, a stamp or
 * nothing. The click is bound anew to whichever action show() picks, and a payment goes through
 * sellOnce() or buyUntil().
 */
#include "app/ui/sales/paid_offer.h"

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/config/recharge.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/net/NetClient.h"
#include "engine/widgets.h"

void buyUntil(double end, const Value& goodsId) {
    // Compared at the tap, so a page left open too long refuses as well; the end moment itself
    // already counts as ended.
    if (end > 0 && net().getServerTime() >= end) net().showErrTxt("活动已结束");
    else VipManager::sendRecharge(goodsId);
}

const PaidOffer& PaidOffer::show(const Offer& offer) const {
    const Value goods = GameConfigManager::getGameRechargeByGoodId(offer.goodId.num());
    const bool claimable = offer.status.i() == Const::Active_CanGet;
    const bool taken = offer.status.i() == Const::Active_HasGet;
    const bool forSale = !claimable && !taken && offer.goodId.num() > 0 && goods;

    Button button = get<Button>("btn_buy");
    button.setVisible(claimable || forSale);
    get("img_get").setVisible(taken);
    RedNodeManager::showRed(button, claimable);
    Text title = button.get<Text>("txt_cost");
    if (claimable) {
        title.set(offer.claimTitle.empty() ? LangConst("txt_hd_zrfl4") : offer.claimTitle);
        button.onClick(offer.claim);
    } else if (forSale) {
        title.set(formatText(offer.pricePattern.empty() ? LangConst("txt_hd_sclb4") : offer.pricePattern, {goods["rmb"]}));
        // These are copied because offer is only a reference and may be gone by the tap.
        button.onClick([id = goods["id"], end = offer.soldUntil, once = offer.soldOnce] {
            if (once) VipManager::sellOnce(id);
            else buyUntil(end, id);
        });
    }
    return *this;
}
