// The page of an event that doubles a recharge: its button activates that, and leads to the recharge from then on.
#pragma once
#include <functional>
#include <utility>

#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/panel.h"

// What had been recharged that day when the doubling was activated. Only the next payment is doubled, and the server does not
// tell that it has come: so who activates and pays in one login is told here.
inline UntilLogout<double> paidBeforeDoubling{-1};

inline void showRechargeDouble(Node page, std::function<bool()> isActivated, std::function<void()> activate) {
    constexpr int kDiamondsTab = 6;
    Node button = page.get("btn_get");
    if (isActivated()) showWordedArt(button.get("icon"), "imgscene/qdhd_qwcz_btn.png", "前往充值");
    else showWordedArt(button.get("icon"), "imgscene/qdhd_czfb_btn.png", "激活翻倍");
    const bool isUsed = isActivated() && paidBeforeDoubling >= 0 && net().getTodayRechargeGold().num() > paidBeforeDoubling;
    if (isUsed) page.get<RichText>("txt_words").set("翻倍已用完，再充值不再翻倍");
    button.onClick([isActivated, activate = std::move(activate)] {
        if (isActivated()) {
            LayerManager::open("Panel_hd_sclb_base", {{"type", kDiamondsTab}});
            return;
        }
        paidBeforeDoubling = net().getTodayRechargeGold().num();
        activate();
    });
}
