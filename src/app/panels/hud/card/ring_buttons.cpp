/*
 * Keeps the ring row in step with the player's equipment, masteries and buffs. Game events lead to
 * three kinds of refresh: the pieces owned of each ring, the cooldowns read from buffs, and which
 * of the two state buttons exist and whether they are unfolded. Changes of layout pass through
 * changeRingBtnsState, which ends by calling the owner's resized callback so that it can move what
 * stands beside the row.
 */
#include "app/panels/hud/card/ring_buttons.h"

#include <cmath>

#include "app/const/ItemConst.h"
#include "app/const/item_types.h"
#include "app/const/system_ids.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/panels/hud/shared/art.h"
#include "app/panels/hud/shared/taps.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

constexpr float kStatePitch = 80;

// Gives the first buff of the player that is marked needShow and that the test accepts. The test
// sees the buff's data, the caller gets the whole entry with its lock times, or an empty value if
// none fits.
Value shownBuff(const std::function<bool(const std::string& id, const Value& row)>& wanted) {
    for (const auto& [instance, buff] : BuffManager::getBuffs(net().mId).fields())
        if (buff["data"]["needShow"] == 1 && wanted(buff["data"]["id"].str(), buff["data"])) return buff;
    return {};
}

bool has(const std::string& id, std::string_view part) { return id.find(part) != std::string::npos; }

// Filters bag changes by the item's config row, so that the fold button is refreshed just for the
// kind of piece that can bring the invincible state.
bool givesInvincibility(const Value& change) {
    constexpr int kThunderPiece = 2113;
    const Value row = GameConfigManager::getItemInfo(change["itemId"]);
    return row["type"] == EquipType::kRebirth && row["type2"] == kThunderPiece;
}

}  // namespace

// The handlers set up here capture this object, so it must stay at its address for as long as the
// box can send them events.
void RingButtons::init(Node box, std::function<void()> resized) {
    box_ = box;
    resized_ = std::move(resized);
    states_ = box.get("lay_state");
    fold_ = box.get<Button>("btn_change");
    fold_.onClick([this] { changeRingBtnsState(!states_.visible()); });
    addButton(Paralysis, "btn_mabi", "Panel_shenjie", {{"tab", 1}});
    addButton(Revive, "btn_fuhu", "Panel_shenjie", {{"tab", 2}});
    addButton(Protection, "btn_huti", "Panel_shenjie", {{"tab", 3}});
    addButton(LifeSteal, "btn_xixue", "Panel_skill_baseExt", {{"tab", 2}});
    addButton(Invincible, "btn_wudi", "Panel_yuansu_base", {{"tab", 1}, {"idx", 4}});
    listen();
}

void RingButtons::addButton(Kind kind, std::string_view name, const std::string& panel, const Value& args) {
    Ring& ring = rings_[kind];
    ring.button = box_.get(name);
    opensWithSound(ring.button, panel, args);
    Node face = ring.button.get("node_face");
    auto addRim = [&](const std::string& picture) {
        Com_progressBar rim(artOr(picture, "icon.ring"), face);
        rim.setReverse(true).setSize(face.size()).setZ(3);
        return rim;
    };
    ring.text = ring.button.get<Text>("cd_text");
    // Two rims lie on the same face: this one shows the share of pieces owned, the next one runs
    // the cooldown. The cooldown rim gets no text, so the shade alone writes the seconds.
    ring.pieces = addRim("btn_yuanshen_bar.png");
    ring.rim = Cooldown(addRim("img_ring_bar.png"), {});
    ring.shade = Cooldown(addShade(ring.button, "jineng_cd.png", true), ring.text);
}

void RingButtons::listen() {
    EventProxy events(box_);
    // Passing its own visibility changes nothing on the outside but runs all the refreshes once
    // the server's data has arrived.
    events.addEventListener(EVENT_SERVER_INIT_OVER, [this](const Value&) { setVisible(visible()); });
    events.addEventListener(EVENT_UPDATE_BUFF, [this](const Value&) { handleRingBuffState(); });
    events.addEventListener(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) {
        if (event["msg"].has(attr_shenjie_power)) handleRingChange();
        if (event["msg"].has(net_pkstate)) refreshLayWuDiState();
    });

    events.addEventListener(EVENT_ZYZJ_ACTIVE, [this](const Value&) { refreshChangeBtnVisible(); });
    events.addEventListener(EVENT_ZYZJ_RESET, [this](const Value&) { refreshChangeBtnVisible(); });
    events.addEventListener(EVENT_SYSTEM_OPEN, [this](const Value& event) {
        if (event["data"]["id"] == SystemId::kMastery) refreshChangeBtnVisible();
    });
    events.addEventListener(EVENT_BAG_CHANGE, ifItemsChanged(givesInvincibility, [this] { refreshChangeBtnVisible(); }));

    // The target's frame opening or closing goes with a change of target, and the states unfold by
    // who is selected.
    auto followTargetFrame = [this](const Value& event) {
        if (event["pName"] == "Panel_ghosthead") refreshLayWuDiState();
    };
    events.addEventListener(EVENT_PANEL_OPENED, followTargetFrame);
    events.addEventListener(EVENT_PANEL_CLOSED, followTargetFrame);
    events.addEventListener(EVENT_PK_RELATION_CHANGE, [this](const Value&) { refreshLayWuDiState(); });
}

void RingButtons::setVisible(bool visible) {
    // The box must be switched first: the two ring refreshes below return at once while it is
    // hidden.
    box_.setVisible(visible);
    refreshChangeBtnVisible();
    handleRingChange();
    handleRingBuffState();
}

float RingButtons::extraWidth() const {
    constexpr float kFold = 50, kState = 81;
    // With the fold button and both states unfolded this gives 50 + 2 * 81 = 212; folded it is 50,
    // and without any state 0.
    return (fold_.visible() ? kFold : 0) + (states_.visible() ? kState * static_cast<float>(shownStates()) : 0);
}

void RingButtons::handleRingChange() {
    constexpr int kPieces = 5;
    if (!visible()) return;
    for (Kind kind : {Paralysis, Revive, Protection}) {
        int owned = 0;
        // The kind's number picks its run of five slots: Paralysis has 0 to 4, Revive 5 to 9,
        // Protection 10 to 14. The order of the enum is therefore part of the data's layout.
        for (int slot = kind * kPieces; slot < (kind + 1) * kPieces; ++slot) owned += bool(net().getItemInfo(ItemConst::reJieIndex, slot));
        Ring& ring = rings_[kind];
        bool wasComplete = std::exchange(ring.counts, owned == kPieces);
        if (ring.counts && wasComplete) continue;  // its text may be counting
        MyUtil::setGray(ring.button, !ring.counts);
        ring.button.get("img_lacking").setVisible(!ring.counts);
        // Pieces and seconds share one text, so a running count has to stop before the pieces are
        // written, or it would overwrite them.
        ring.shade.stopCount();
        ring.text.set(ring.counts ? "" : formatText("%d/%d", {owned, kPieces}));
        // Three of five pieces fill 60 percent. A complete ring empties this rim and leaves the
        // place to the cooldown's.
        ring.pieces.setPercent(ring.counts ? 0 : 100.f * static_cast<float>(owned) / kPieces);
    }
    refreshChangeBtnVisible();
}

void RingButtons::handleRingBuffState() const {
    if (!visible()) return;
    auto show = [this](Kind kind, int wholeAt, const Value& buff) {
        // An absent buff, one without a lock and one whose lock has run out all give 0, which also
        // keeps the division below from meeting a zero.
        double left = buff["lock"].num() > 0 ? std::max(0.0, buff["lockEnd"].num() - net().getServerTime()) : 0;
        double rounded = std::ceil(left / 1000) * 1000;
        // The time left is rounded up to full seconds and the whole stretched by the same factor,
        // so the swept share stays true: 2500 left of 10000 becomes 3000 of 12000, still a
        // quarter.
        double whole = left > 0 ? buff["data"]["MP1Par"][wholeAt].num() * rounded / left : 0;
        const Ring& ring = rings_[kind];
        ring.rim.sweep(rounded, whole);
        ring.shade.sweep(rounded, whole);
        // While pieces are lacking the text belongs to their number, so no seconds are counted.
        // LifeSteal and Invincible keep counts at its initial true, as handleRingChange leaves
        // them alone.
        if (ring.counts) ring.shade.count(rounded, Cooldown::Digits::WholeAboveOne);
    };
    show(Revive, 2, shownBuff([](const std::string& id, const Value&) { return has(id, "TJ_fuhuo"); }));
    show(Protection, 2, shownBuff([](const std::string& id, const Value&) { return has(id, "TJ_fanghu"); }));
    show(LifeSteal, 2, shownBuff([](const std::string& id, const Value&) { return has(id, "Zyzj1") || has(id, "Zyzj2"); }));
    // For this state the whole duration stands at place 3 of MP1Par, for the others at place 2.
    show(Invincible, 3, shownBuff([](const std::string& id, const Value& row) { return has(id, "thunder") && row["channel"] == "thunder"; }));
}

void RingButtons::refreshChangeBtnVisible() const {
    constexpr int kLifeStealMastery = 13, kThunderSlot = 13;
    bool invincible = bool(net().getItemInfo(ItemConst::zhuanshengEquipIndex, kThunderSlot));
    bool steals = FunManager::isOpenById(SystemId::kMastery) && net().getZhuanJingLevelByType(kLifeStealMastery) >= 1;
    rings_[Invincible].button.setVisible(invincible);
    // Life steal moves one pitch to the right if the invincible button stands before it, and
    // closes the gap otherwise.
    rings_[LifeSteal].button.setVisible(steals).setX(invincible ? kStatePitch : 0);
    fold_.setVisible(invincible || steals);
    // The fold state is applied again unchanged, because the number of buttons may now differ and
    // the fold button's place depends on it.
    changeRingBtnsState(states_.visible());
}

void RingButtons::changeRingBtnsState(bool unfolded) const {
    states_.setVisible(unfolded);
    fold_.load(unfolded ? artOr("huichengzhankai.png", "icon.left") : artOr("huichenghuishou.png", "icon.right"));
    // Unfolded with two states, the fold button stands 2 * 80 to the right of where they begin;
    // folded, it takes their place.
    fold_.setX(states_.x() + (unfolded ? kStatePitch * static_cast<float>(shownStates()) : 0));
    // This comes last because the owner asks extraWidth, which reads the visibility just set.
    resized_();
}

void RingButtons::refreshLayWuDiState() const {
    // Both conditions are needed: an enemy as the selected target and the player's own pkstate at
    // 1. If either fails the states fold up, even if the player had unfolded them by hand.
    bool facesEnemy = NetCC::getGhostByID(MainRole::_selectTarget).NetAttr(net_pk_relation) == PK_ENEMY;
    changeRingBtnsState(facesEnemy && net().getPlayerValue(net_pkstate).i() == 1);
}
