// The page of an event that doubles a recharge: its button activates that, and leads to the recharge from then on.
#pragma once
#include <functional>
#include <utility>

#include "app/UserConfig.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/ui/art/worded_art.h"

// Only the next payment is doubled, and the server does not tell that it has come. So what had been paid in all when the
// doubling was activated is kept with the player's settings.
inline void showRechargeDouble(Node page, std::function<bool()> isActivated, std::function<void()> activate) {
    constexpr int kDiamondsTab = 6;
    static constexpr char kPaidBefore[] = "paidBeforeDoubling";
    Node button = page.get("btn_get");
    if (isActivated()) showWordedArt(button.get("icon"), "imgscene/qdhd_qwcz_btn.png", "前往充值");
    else showWordedArt(button.get("icon"), "imgscene/qdhd_czfb_btn.png", "激活翻倍");
    const Value paidBefore = UserConfig::getConf(kPaidBefore);
    if (isActivated() && paidBefore.isNumber() && net().getRechargeRmb().num() > paidBefore.num())
        page.get<RichText>("txt_words").set("翻倍已用完，再充值不再翻倍");
    button.onClick([isActivated, activate = std::move(activate)] {
        if (isActivated()) {
            LayerManager::open("Panel_hd_sclb_base", {{"type", kDiamondsTab}});
            return;
        }
        UserConfig::setConf(kPaidBefore, net().getRechargeRmb().num());
        UserConfig::save();
        activate();
    });
}
