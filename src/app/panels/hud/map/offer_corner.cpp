/*
 * Shows a recommendation or an item of limited time in one shared place, driven by two events. The
 * recommendation wins: while tuijian_id_ is set, item events are dropped, and its arrival hides
 * the item and forgets its record. The taps read the stored id and record, so these must match
 * what is on show.
 */
#include "app/panels/hud/map/offer_corner.h"

#include <cmath>

#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/flights.h"
#include "app/panels/hud/shared/art.h"
#include "app/ui/window.h"
#include "engine/actions.h"

void OfferCorner::init(Node strip) {
    constexpr int kPacketGlow = 470297;
    recommendation_ = strip.get<Button>("btn_tuijian");
    bubble_ = strip.get<Image>("tuijian_tips");
    itemButton_ = strip.get("img_tuijian");
    recommendation_.onClick([this] { openRecommended(); });
    itemButton_.onClick([this] { LayerManager::open("Panel_hd_xitonglibao", {{"itemInfo", item_info_}}); });
    strip.get("btn_hongbao").onClick([] { LayerManager::open("Panel_hongbaofuli_base"); });
    MyUtil::showBinEffect(kPacketGlow, strip.get("btn_hongbao"), {.offset = {5, -25}});

    Action pulse = act::forever(act::sequence({act::scaleTo(0.5, 0.9f), act::scaleTo(0.5, 1.2f)}));
    bubble_.run(pulse);
    strip.get("Image_1").run(pulse);

    EventProxy events(strip);
    events.addEventListener(EVENT_JINRITUIJIAN_STATE, [this](const Value& event) { updateTuijianState(event["id"]); });
    events.addEventListener(EVENT_XIANSHI_ITEM, [this](const Value& event) { updateXianShiItem(event["item_info"]); });
}

void OfferCorner::updateTuijianState(const Value& id) {
    constexpr int kGlow = 470299;
    tuijian_id_ = id;
    recommendation_.setVisible(bool(id));
    bubble_.setVisible(bool(id));
    // Removed before any new one is added, so repeated events for the same recommendation do not
    // pile up glows.
    MyUtil::removeBinEffectFrom(recommendation_);
    if (!id) return;

    itemButton_.setVisible(false);
    // Forgetting the record lets the same item be shown again later; otherwise updateXianShiItem
    // would take it for one already on show.
    item_info_ = {};
    Value row = GameConfigManager::getGameJinRiTuiJian(id);
    recommendation_.load(artOr(row["icon"].str() + ".png", "btn_main_tuijian.png"));
    bubble_.load(artOr(row["effect"].str() + ".png", "button.danger"));
    bubble_.get<Text>("txt_tuijian").set(row["name"]).setVisible(!bubble_.loaded());
    // Once opened, a recommendation is in effect_state_ and comes back without its glow, for as
    // long as this object lives.
    if (!effect_state_.contains(id.str())) MyUtil::showBinEffect(kGlow, recommendation_, {.offset = {0, -5}, .blend = true});
}

void OfferCorner::openRecommended() {
    Value command = GameConfigManager::getGameJinRiTuiJian(tuijian_id_)["cmd"];
    effect_state_.insert(tuijian_id_.str());
    MyUtil::removeBinEffectFrom(recommendation_);
    MyUtil::OpenPanel(command[2].str(), {{"tab", command[3]}, {"idx", command[4]}});
}

void OfferCorner::updateXianShiItem(const Value& item) {
    // An empty item passes this test, since it is the signal to hide the button.
    if (tuijian_id_ || (item && item == item_info_)) return;
    item_info_ = item;
    if (!item) return void(itemButton_.setVisible(false));
    Value limit = GameConfigManager::getItemInfo(item["id"])["limitTime"];
    if (!limit || limit == -1) return;

    MyUtil::runTuijianItem(item["id"]);
    // lastTime is an end time in milliseconds, compared here in seconds and rounded up: an end at
    // 10500 with the server at 8 leaves 11 - 8 = 3. An end already past gives 0 and keeps the
    // button hidden.
    double left = std::max(0.0, std::ceil(item["lastTime"].num() / 1000) - net().getServerTimeSecond());
    itemButton_.setVisible(left > 0);
    MyUtil::showCountDown(itemButton_.get("txt_time"), left, AppUtil::kClock, [button = itemButton_] { button.setVisible(false); });
}
