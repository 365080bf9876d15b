/*
 * Draws the artefact value as a bar, with a second bar and a coloured number for what the picked
 * pieces would add, and runs the wheel button. build() has to come first, as the other methods
 * work on the node it stores. From then on each change of the player's artefact values goes
 * through handleSQParams(), which refreshes the stored numbers and cancels any preview.
 * setRecyclePreShow() then rolls a new preview on top of those numbers.
 */
#include "app/panels/compose/artefact_gauge.h"

#include <algorithm>
#include <cmath>

#include "app/const/system_ids.h"
#include "app/manager/config/artefacts.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/ui/window.h"

namespace {

bool isWheelUnderWay() { return playerValue(Const::attr_shenqi_state) == 1; }
bool hasArtefact() { return net().getShenQiActiveByIndex(1) == 1; }
double drawsLeft() { return playerValue(Const::attr_shenqi_count); }

// The two fillings share one ground, which is their parent.
void showShare(Node filling, double amount, double full) {
    // The width is taken from the parent, since the filling's own width is what gets changed here.
    // An amount of 30 of 120 fills a quarter; a full value of 0 counts as filled.
    auto share = static_cast<float>(full > 0 ? std::clamp(amount / full, 0.0, 1.0) : 1);
    filling.setSize({filling.parent().width() * share, filling.height()}).setVisible(share > 0);
}

}  // namespace

void ArtefactGauge::build(Node ground) {
    ground_ = ground;
    ground.get<RichText>("txt_zp_value").setOutline(Color::hex(0x000000), 2);
    ground.get("btn_zp").onClick([this] { turnWheel(); });
    ground.get("btn_wenhao").onClick([this] { showHelp(); });
    // The callback captures this, so the gauge must live as long as the listener on its ground.
    EventProxy(ground).addEventListener(EVENT_ATTRIBUTE_CHANGE, [this, ground](const Value& event) {
        Value changes = event["msg"];
        bool concerned = changes.has(Const::attr_shenqi_value) || changes.has(Const::attr_shenqi_count) ||
                         changes.has(Const::attr_shenqi_state);
        if (ground && concerned) handleSQParams();
    });
    handleSQParams();
}

void ArtefactGauge::handleSQParams() {
    constexpr int kGlow = 470017;
    full_ = GameConfigManager::getGameShengShouMaxValue();
    // While the wheel is under way the gauge is shown as full, whatever the attribute says.
    value_ = isWheelUnderWay() ? full_ : playerValue(Const::attr_shenqi_value);

    Node wheel = ground_.get("btn_zp");
    // The red dot and the glow need both a full value and the open system, while the grey goes by
    // the value alone.
    bool calls = value_ >= full_ && FunManager::isOpenById(SystemId::kDivineArtefact);
    MyUtil::setGray(wheel, value_ < full_);
    RedNodeManager::showRed(wheel, calls);
    if (calls) MyUtil::showBinEffect(kGlow, wheel, {.scale = 0.5f});
    else MyUtil::removeBinEffectFrom(wheel);

    ground_.get<Text>("txt_left_count").set(hasArtefact() ? drawsLeft() : 0);
    showShare(ground_.get("bar"), value_, full_);
    // A preview still rolling would draw over the new state, so it is stopped before the plain
    // value is shown. With previewEnd_ at 0 the next preview starts from the left edge.
    ground_.stopTimer(rolling_);
    previewEnd_ = 0;
    showPreview(value_);
}

void ArtefactGauge::setRecyclePreShow(double gain) {
    constexpr int kTicks = 10;
    static constexpr double kSeconds = 0.3;
    if (drawsLeft() <= 0 || !hasArtefact() || isWheelUnderWay()) return;
    double from = previewEnd_;
    // Capped at the full value: with 40 held, a gain of 25 and 60 as full, the preview ends at 60
    // and the text reads 40+20/60.
    previewEnd_ = std::min(value_ + gain, full_);
    ground_.stopTimer(rolling_);
    rolling_ = ground_.every(kSeconds / kTicks, [this, from, passed = 0.0](double elapsed) mutable {
        // The time is capped too, so the last step lands exactly on previewEnd_ even when a tick
        // comes late.
        passed = std::min(passed + elapsed, kSeconds);
        showPreview(std::round(std::lerp(from, previewEnd_, passed / kSeconds)));
        if (passed >= kSeconds) ground_.stopTimer(rolling_);
    });
}

void ArtefactGauge::showPreview(double reached) const {
    showShare(ground_.get("bar_pre"), reached, full_);
    ground_.get<UIRichText>("txt_zp_value")
        .setString(reached > value_ ? formatText("%d+<font color='#E721FF'>%d</font>/%d", {value_, reached - value_, full_})
                                    : formatText("%d/%d", {value_, full_}));
}

// The order of the tests counts: a wheel under way is opened before the draws are looked at, so it
// can be continued with none left.
void ArtefactGauge::turnWheel() const {
    if (!FunManager::isOpenById(SystemId::kDivineArtefact)) net().showError("e_so_1058");
    else if (isWheelUnderWay()) LayerManager::open("Panel_shenqi_zhuanpan");
    else if (drawsLeft() <= 0) net().showErrTxt("剩余次数不足");
    else if (value_ < full_) net().showErrTxt("神器值不足");
    else net().sendPbMsg(C_3031_IntIdMsg, {{"intValue", 1}});
}

void ArtefactGauge::showHelp() const {
    // Reads the attribute itself, because value_ is replaced by the full value while the wheel is
    // under way.
    std::string state = formatText("神器值：<font color='#00FF00'>%d/%d</font><br/>", {playerValue(Const::attr_shenqi_value), full_});
    LayerManager::open("Panel_sys_desc", {{"desc", state + LangConst("shenqi_desc")}, {"title", "神器值"}});
}
