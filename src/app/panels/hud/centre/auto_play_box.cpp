/*
 * Turns the messages of EVENT_GUAJI_XUNLU into one of three states of a box: fighting, travelling
 * or hidden. handle() picks the state, and showForm() swaps words, glyph and effect for the first
 * two. While travelling, the fly button keeps the id of its transfer as its node name, which tells
 * a repeated message from a new journey. A countdown ends by clicking that same button, so a tap
 * and a timeout take one path.
 */
#include "app/panels/hud/centre/auto_play_box.h"

#include "app/control/main_role/MainRole.h"
#include "app/panels/hud/centre/art.h"
#include "app/panels/hud/shared/taps.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"
#include "engine/actions.h"

namespace {

constexpr int kFlyEffect = 470296;
constexpr int kAutoFlySeconds = 5;

void tellSkillArea(bool fights) { LayerManager::callPanel("miniskill", "setGuajiEffect", fights); }
// True when automatic fighting is on and no further walk is pending.
bool goesOnFighting() { return MainRole::_autoFight && !MainRole::needAutoMove; }

}  // namespace

// fly_ has to be set before restHeight_, which records where the button stands before any hop
// moves it.
AutoPlayBox::AutoPlayBox(Node layer)
    : box_(layer.get("box_auto")),
      sprite_(box_.get("sprite_auto")),
      settings_(box_.get("btn_set")),
      fly_(box_.get("box_fly")),
      bubble_(fly_.get("img_bubble")),
      restHeight_(fly_.y()) {
    MyUtil::showBinEffect(kFlyEffect, fly_, {.offset = {0, hasArt(kFlyEffect) ? -24.f : 0}, .zOrder = -1});
    opensWithSound(settings_, "Panel_set");
    // hide() hides the box but leaves the button's own flag alone, so both are asked.
    settings_.fields().set("checkIsVisible", [box = box_, button = settings_] { return box.visible() && button.visible(); });
    EventProxy(layer).addEventListener(EVENT_GUAJI_XUNLU, [this](const Value& event) { handle(event["params"]); });
}

void AutoPlayBox::handle(const Value& params) {
    Value kind = params["mType"];
    if (kind == "autoMove") {
        MainRole::isAutoMoving = true;
        showAutoMove(params["transferid"], params["cmd"]);
        tellSkillArea(false);
    } else if (kind == "autoMoveEnd" && goesOnFighting()) {
        hideFlyButton();
        showAutoFight();
    } else if (kind == "autoMoveEnd" || kind == "stopAutoFight") {
        hide();
        // Hiding the button itself, and not just the box, lets it hop again on the next journey.
        if (kind == "autoMoveEnd") hideFlyButton();
        tellSkillArea(false);
    } else if (kind == "autoFight" || (kind == "collectEnd" && goesOnFighting())) {
        showAutoFight();
    } else if (kind == "crossMove") {
        box_.setVisible(true);
    } else if (kind == "collectStart") {
        hide();
    }
}

void AutoPlayBox::showAutoFight() {
    unscheduleFly();
    // While the figure collects, the box stays as it is, but the skill area still learns of the
    // fight.
    if (!MainRole::isCollecting) {
        hideFlyButton();
        showForm(Const::Auto_Fight_Effect, "自动战斗中", "glyph.swords");
        settings_.setVisible(true);
    }
    tellSkillArea(true);
}

void AutoPlayBox::showAutoMove(const Value& transferId, const Value& command) {
    showForm(Const::Auto_Move_Effect, "自动寻路中", "glyph.boot");
    settings_.setVisible(false);
    if (!transferId || !MainRole::canFly().can) return hideFlyButton();

    // The hop starts just when the button appears, so repeated messages on one journey do not
    // queue more of them.
    if (!fly_.visible()) fly_.run(act::sequence({act::delay(3), act::moveBy(0.08, {0, 50}), act::moveBy(0.08, {0, -50})}));
    // This must be read before setName overwrites the old id.
    bool sameFlight = fly_.name() == transferId.str();
    fly_.setVisible(true).setName(transferId.str());
    fly_.onClick([this, transferId, command] {
        unscheduleFly();
        net().flyByTransfer(transferId, command);
        MainRole::clearAimGhost();
    });

    // Lists in a Value count from 1, so this is the last element of the command.
    Value wish = command[command.size()];
    if (wish == "autofly") return showFlyTimeDown(kAutoFlySeconds);
    if (wish != "autofly_1" || !sameFlight) unscheduleFly();           // the countdown was for the walk before
    if (wish == "autofly_1") showFlyText(LangConst("txt_fly_down_1"));
}

void AutoPlayBox::showForm(int effect, std::string_view words, std::string_view glyph) {
    box_.setVisible(true);
    Node plate = box_.get("img_auto");
    plate.setVisible(!hasArt(effect));
    Text label = plate.get<Text>("txt_auto");
    if (label.text() == words && MyUtil::hasBinEffect(sprite_)) return;            // it is told anew with each monster
    label.set(words);
    plate.get<Image>("img_glyph").load(glyph);
    showArt(effect, sprite_);
}

// What stands in it stays: a way over several maps shows it again on each of them.
void AutoPlayBox::hide() {
    box_.setVisible(false);
    settleFlyButton();
}

void AutoPlayBox::settleFlyButton() {
    unscheduleFly();
    // A hop cut short could leave the button up to 50 too high, hence the return to its resting
    // height.
    fly_.stopAllActions();
    fly_.setY(restHeight_);
}

void AutoPlayBox::hideFlyButton() {
    settleFlyButton();
    fly_.setVisible(false);
}

void AutoPlayBox::showFlyText(const std::string& text) {
    bubble_.setVisible(true);
    bubble_.get<UIRichText>("rich_fly").setString(text);
}

void AutoPlayBox::showFlyTimeDown(int seconds) {
    fly_left_time_ = seconds;
    // A running timer is kept and just its count starts over, so two timers cannot tick at once.
    // The call below shows the first number without waiting a second.
    if (!timer_) timer_ = box_.every(1, [this](double) { flySchedule(); });
    flySchedule();
}

void AutoPlayBox::flySchedule() {
    showFlyText(LangConst("txt_fly_down", fly_left_time_));
    // From 5, the calls show 5, 4, 3, 2, 1 and 0. The sixth call, five seconds after the first,
    // brings the count to -1 and clicks.
    if (--fly_left_time_ >= 0) return;
    unscheduleFly();
    fly_.click();
}

void AutoPlayBox::unscheduleFly() {
    // The handle is zeroed as the timer stops, so calling this again does no harm. The bubble is
    // hidden even without a timer, since the text for autofly_1 has none.
    if (timer_) box_.stopTimer(std::exchange(timer_, 0));
    bubble_.setVisible(false);
}
