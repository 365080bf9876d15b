/*
 * Keeps a map's stamina and boss list up to date and handles the end of the stay. onUpdate() sends
 * the request, handleReceiveInfo() stores the answer in count_, counter_ and boss_list_, and a
 * timer recomputes the waits from that list each second. S_1103_IntStrMsg opens the countdown and
 * may lead to an offer to restore; S_2234_NULL withdraws the countdown and sends the request
 * again, so that new figures come by the usual path.
 */
#include "app/ui/maps/stamina_tracker.h"

#include <cmath>

#include "app/AppUtil.h"
#include "app/control/MapControl.h"
#include "app/manager/config/refine.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/current_map.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

namespace {

void closePrompt() {
    if (LayerManager::isPanelOpened("Panel_prompt")) LayerManager::close("Panel_prompt");
}

std::string timeToDecide(const Value& seconds) {
    return formatText("<font color='#00FF00'>距离结束时间剩余:</font><font color='#FF0000'>%s</font>",
                      {AppUtil::formatTimer(seconds.num(), AppUtil::kMinutesIfAny)});
}

}  // namespace

Node StaminaTracker::init(const Value&) {
    setUp(LayerManager::LoadWidget(options_.layout));
    bindHelp(options_.help);
    // The state hook reads "wait" from the entry at each drawing, so schedulHanler() has to change
    // only the list and show it again.
    BossStateList::Hooks hooks{
        .name = [this](const BossStateList::Boss& boss) { return bossName(boss.row); },
        .state = [this](Text state, const BossStateList::Boss& boss) { showState(state, boss.entry["wait"].num()); },
    };
    if (options_.byLevel) hooks.order = BossStateList::byLevel;
    bosses_ = BossStateList(band.get("list_boss"), hooks);
    return widget;
}

void StaminaTracker::onOpen(const Value&) {
    on(options_.request, ifGranted([this](const Value& report) { handleReceiveInfo(report); }));
    on(S_1103_IntStrMsg, ifGranted([this](const Value& spent) { handleReceiveLeftTime(spent); }));
    on(S_2234_NULL, ifGranted([this] { handleResetTili(); }));
    on(EVENT_MAP_ENTER, [] { closePrompt(); });
    widget.every(1, [this](double) { schedulHanler(); });
}

void StaminaTracker::onUpdate(const Value&) {
    setTitle(currentMap()["name"]);
    net().sendPbMsg(options_.request);
    if (options_.showsMapExit) MapControl::offerExit();
}

// It may be closed before it hears of the map change.
void StaminaTracker::onClose(bool byDispose) {
    MapTracker::onClose(byDispose);
    if (!byDispose) closePrompt();
}

// Stamina and bosses -----------------------------------------------------------------------------------------------

void StaminaTracker::handleReceiveInfo(const Value& report) {
    // Only a positive maximum is taken over, so the division below never meets zero. A count of 0
    // is valid, while a negative one keeps the old value: 30 of 120 gives "30/120" and 25 percent.
    if (report["counter"].i() > 0) counter_ = report["counter"].i();
    if (report["count"].i() >= 0) count_ = report["count"].i();
    band.get<Text>("txt_percent").set(formatText("%d/%d", {count_, counter_}));
    band.get<ProgressBar>("load_per").setPercent(100.0f * static_cast<float>(count_) / static_cast<float>(counter_));
    if (report["count"].i() > 0) withdrawEndOfStay();          // that of a stay before, on another map

    // A report without bosses updates the stamina alone and leaves the list as it was.
    if (report["list"].empty()) return;
    boss_list_ = List{};
    for (const Value& boss : report["list"].items()) {
        // The cut follows the order of the report, before bosses_ sorts anything: with a limit of
        // 3, the first three sent are kept.
        if (options_.mostBosses && boss_list_.size() == options_.mostBosses) break;
        const double wait = boss["strValue2"].num();
        // The moment of return is stored beside the wait, so later ticks measure against the clock
        // and a late tick adds no error.
        boss_list_.push({{"strValue", boss["strValue"]}, {"wait", wait}, {"upAt", game::getTime() + wait}});
    }
    bosses_.show(boss_list_);
}

void StaminaTracker::schedulHanler() const {
    bool waited = false;
    for (const Value& boss : boss_list_.items()) {
        if (boss["wait"].num() < 0) continue;
        const double wait = boss["upAt"].num() - game::getTime();
        // With upAt at 90000, a tick at 87500 leaves 2500 and one at 90000 writes -1, the mark for
        // a boss that is up. Later ticks skip it, but this one still redraws, and once all are up
        // the redrawing stops.
        boss.set("wait", wait > 0 ? wait : -1);
        waited = true;
    }
    if (waited) bosses_.show(boss_list_);
}

std::string StaminaTracker::bossName(const Value& monster) const { return formatText("%s(%d级)", {monster["name"], monster["lv"]}); }

void StaminaTracker::showState(Text state, double wait) const {
    state.set(wait < 0 ? "已刷新" : waitText(wait)).setColor(metTint(wait < 0));
}

// When it is spent -------------------------------------------------------------------------------------------------

void StaminaTracker::handleReceiveLeftTime(const Value& spent) {
    // Milliseconds are rounded up to seconds: 1200 becomes 2 and 1 becomes 1, so only a time of
    // zero or less is dropped.
    int seconds = Value(std::ceil(spent["strValue"].num() / 1000)).i();
    if (seconds <= 0) return;
    showEndOfStay(seconds);
    if (restoreKind()) offerRestore(seconds, spent["intValue"].i());
}

void StaminaTracker::showEndOfStay(int seconds) const {
    // The panel's name goes along because withdrawEndOfStay() sends the same name to end the
    // countdown.
    LayerManager::open("Panel_time_altas", {{"panel", name}, {"time", seconds}, {"open_type", 2}});
}

void StaminaTracker::offerRestore(int seconds, int restoresMade) {
    Value price = GameConfigManager::getGameKaiGuangMapEnterByTypeCount(restoreKind(), restoresMade)["itemId"];
    // The price holds the item at 1 and the amount at 2. For a price of 5, a player with 4 gets no
    // question and one with 5 does.
    if (!price || net().getItemCountById(ItemConst::packgeIndex, price[1]) < price[2].i()) return;
    Record options{{"time_down", seconds}, {"format_fun", timeToDecide}, {"ofToday", true}};
    PromptManager::withdrawPrompt(offer_);         // told twice, it would be paid twice
    // The text itself is kept, as it is what withdrawPrompt() needs next time; the old one must be
    // withdrawn before it is overwritten here.
    offer_ = formatText("是否消耗%s%d恢复体力", {Com_item::getItemName(price[1]), price[2]});
    // Consent that comes after the tracker has gone sends nothing.
    PromptManager::showPrompt(offer_, whileOpen([] { net().sendPbMsg(C_2234_NULL); }), {}, options);
}

void StaminaTracker::handleResetTili() const {
    withdrawEndOfStay();
    net().sendPbMsg(options_.request);
}

void StaminaTracker::withdrawEndOfStay() const { net().dispatchEvent(EVENT_CLOSE_TIME_DOWN, {{"pName", name}}); }
