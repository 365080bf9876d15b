/*
 * Keeps a ring and a glow on one HUD button in step with the player's energy. Each update reads
 * level, energy and attempts afresh from the player values and the config constants; only the
 * nodes are kept between calls.
 */
#include "app/panels/hud/centre/spirit_button.h"

#include "app/manager/config/yuanshen.h"
#include "app/myutil/costs.h"
#include "app/panels/hud/shared/art.h"
#include "app/ui/window.h"

namespace {

constexpr int kFullEffect = 470270;
constexpr Size kRingSize{60, 60};

double constant(Key name) { return GameConfigManager::getYuanShenConstByKey(name).num(); }

}  // namespace

SpiritButton::SpiritButton(Node layer) : layer_(layer), button_(layer.get("btn_yuanshen")) {
    button_.get("txt_caption").setVisible(!Textures::exists(button_.as<Button>().picture()));      // it stands over the ring
    button_.onClick([] { LayerManager::open("Panel_role_yuanshen"); });
}

bool SpiritButton::isAwake() { return playerValue(Const::net_yuanshen_lv) > 0; }
bool SpiritButton::hasChallengeLeft() { return constant("count") > playerValue(Const::net_yuanshen_times); }

void SpiritButton::handleYuanShenExpBar(double gain) {
    if (!isAwake()) return;
    double full = constant("maxnengliang");
    // With no attempt left, or a maximum of 0, the share is 0: the ring empties and the glow goes.
    // Energy 150 of 200 gives 0.75, a ring at 75.
    double share = hasChallengeLeft() && full > 0 ? playerValue(Const::net_yuanshen_energy) / full : 0;
    if (!ring_) {
        ring_ = Com_progressBar(artOr("btn_yuanshen_bar.png", "icon.ring"), button_);
        ring_.setSize(kRingSize).setScale({-1, 1}).setName("yuanshen_bar");
    }
    ring_.setPercent(static_cast<float>(std::min(share, 1.0) * 100));

    // Tested on the uncapped share, so energy above the maximum glows too; an effect that already
    // stands is not added twice.
    if (share < 1) yuanshen_effect_.remove();
    else if (!yuanshen_effect_) yuanshen_effect_ = MyUtil::showBinEffect(kFullEffect, button_);
    if (gain > 0) ys_change_.show(layer_, button_, "uifont/fumo.fnt", "n+" + numberText(gain));
}

void SpiritButton::hide() {
    button_.setVisible(false);
    yuanshen_effect_.remove();
    ys_change_.remove();
}
