// The page of an event that doubles a recharge: its button activates that, and leads to the recharge from then on.
#pragma once
#include <functional>
#include <utility>

#include "app/manager/layers/LayerManager.h"
#include "app/ui/art/worded_art.h"

inline void showRechargeDouble(Node page, std::function<bool()> isActivated, std::function<void()> activate) {
    constexpr int kDiamondsTab = 6;
    Node button = page.get("btn_get");
    if (isActivated()) showWordedArt(button.get("icon"), "imgscene/qdhd_qwcz_btn.png", "前往充值");
    else showWordedArt(button.get("icon"), "imgscene/qdhd_czfb_btn.png", "激活翻倍");
    button.onClick([isActivated, activate = std::move(activate)] {
        if (isActivated()) LayerManager::open("Panel_hd_sclb_base", {{"type", kDiamondsTab}});
        else activate();
    });
}
