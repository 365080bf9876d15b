/*
 * Runs a lottery on a wheel of multipliers and writes its two logs. build() comes first, since the
 * other methods reach their nodes through the window; setMultipliers() must precede roll(), which
 * looks up the drawn multiplier among the sectors. show() replaces the whole state, and the number
 * of outcomes in it decides which turn is next. A tap only calls the owner's start function; the
 * owner then passes the outcome to roll() and calls endRoll() when the prize is out.
 */
#include "app/ui/draws/rebate_wheel.h"

#include <algorithm>

#include "app/const/LangConst.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/full_name.h"
#include "app/myutil/gray.h"
#include "app/myutil/rich_texts.h"
#include "app/myutil/texts.h"
#include "app/net/NetClient.h"
#include "app/ui/art/worded_art.h"
#include "app/util.h"

namespace {

constexpr float kSectorDegrees = 360.f / RebateWheel::kSectors;

std::string logLine(const Value& player, const Value& multiplier, double diamonds) {
    return LangConst("txt_hd_gbfl_1", MyUtil::shownName(player), escapeMarkup(multiplier.str()), diamonds);
}

// The entries come oldest first and are reversed, so the newest stands at the top.
void showLog(Node place, const Value& oldestFirst) {
    Value lines = util::reverseTable(oldestFirst);
    Com_listView list(place, lines, {.fadeIn = false},
                      [](Node cell, const Value& line) { cell.get<UIRichText>("rich_txt").setString(line); });
    MyUtil::updateListItemSize(list, lines, {.width = 340, .height = 20, .spaceX = 3});
}

}  // namespace

void RebateWheel::build(Node window, std::function<void()> start) {
    window_ = window;
    start_ = std::move(start);
    control_ = WheelControl(window.get("img_zhuanpan").setRotation(0), kSectors);
    // The timer, the tap and the listener all hold "this", which is why the object must not move
    // after build().
    window.every(0, [this](double seconds) { control_.updateWheel(seconds); });
    window.get("btn_start").onClick([this] { tapStart(); });
    events_ = EventProxy(window);
    events_.addEventListener(S_3029_IdMsg, [this](const Value& event) {
        if (event["result"].i() == 0) addWin(event["msg"]["strValue"]);
    });
}

void RebateWheel::setMultipliers(const Value& multipliers) {
    sectors_.clear();
    for (const Value& multiplier : multipliers.items()) sectors_.push_back(multiplier.num());
    // Sector 1 gets the largest multiplier, and when there are too many the smallest are cut.
    // roll() relies on this vector having the same order as the sectors on the disc.
    std::ranges::sort(sectors_, std::greater());
    if (sectors_.size() > kSectors) sectors_.resize(kSectors);
    int number = 0;
    for (double multiplier : sectors_) {
        std::string times = numberText(multiplier);
        showWordedArt(sector(++number), "gbfl_bs_" + times + ".png", times + "倍");
    }
}

void RebateWheel::show(State state) {
    state_ = std::move(state);
    // addWin() appends to this list, so it works on a copy and not on the caller's. Anything that
    // is no list becomes an empty one.
    state_.wins = state_.wins.isList() ? state_.wins.copy() : List{};
    const Turn* turn = nextTurn();
    bool mayDraw = state_.draws > 0;
    window_.get<UIRichText>("txt_1").setString(turn ? LangConst("txt_hd_gbfl_2", turn->stake) : LangConst("txt_hd_gbfl_5"));
    window_.get<UIRichText>("txt_2").setString(
        state_.missing ? LangConst("txt_hd_gbfl_3", escapeMarkup(state_.missing.str())) : LangConst("txt_hd_gbfl_6"));
    window_.get<UIRichText>("txt_times").setString(LangConst("txt_hd_gbfl_4", mayDraw ? "00ff00" : "ff0000", state_.draws));
    Node button = window_.get("btn_start");
    // The button depends on the turns and not on the draws: with a turn ahead but no draw left, a
    // tap still reaches tapStart(), which tells the player why nothing starts.
    MyUtil::setButtonEnable(button, turn != nullptr);
    RedNodeManager::showRed(button, mayDraw, {-20, -20});
    showLogs();
}

bool RebateWheel::roll(int outcome, std::function<void()> stopped) {
    const Turn* turn = nextTurn();
    // Outcomes count from 0 and the entries of a Value list from 1, so outcome 0 reads entry 1. A
    // negative outcome gives an empty value and ends in the return below, before anything has
    // changed.
    Value multiplier = turn && outcome >= 0 ? turn->multipliers[outcome + 1.0] : Value();
    auto target = std::ranges::find(sectors_, multiplier.num());
    if (!multiplier || target == sectors_.end()) return false;

    // The stake is set before the update is dispatched, so it is already in place when the
    // listeners run. endRoll() clears it again.
    net().setChouJiangWaitintTips({}, turn->stake);
    net().dispatchEvent(EVENT_ATTRIBUTE_UPDATE);
    // With sectors 10, 8, 5 and so on, a drawn 5 gives passed = 2: each sector is turned by 2 * 45
    // = 90 degrees, and the wheel rolls to place 3. Of equal multipliers the first one is taken.
    int passed = static_cast<int>(target - sectors_.begin());
    for (int number = 1; number <= kSectors; ++number) {
        sector(number).setRotation(static_cast<float>(passed) * kSectorDegrees);       // upright when the wheel rests
    }
    control_.rollWheel(passed + 1, std::move(stopped));
    return true;
}

// A draw that changed no diamonds must not hold back what is told of later ones.
void RebateWheel::endRoll() {
    net().setChouJiangWaitintTips({}, {});
    net().setChouJiangGoldChange({});
}

// After two outcomes the next turn is turns[2]; once all are made there is none. The pointer leads
// into state_, so it must not be kept across a show().
const RebateWheel::Turn* RebateWheel::nextTurn() const {
    return state_.outcomes.size() < state_.turns.size() ? &state_.turns[state_.outcomes.size()] : nullptr;
}

Node RebateWheel::sector(int number) const { return window_.get("img_zhuanpan").get("img_" + std::to_string(number)); }

void RebateWheel::tapStart() {
    // A lack of draws is reported before a wheel that is still turning. start_ runs only when both
    // checks pass and a turn is left.
    if (state_.draws <= 0) return net().showErrTxt(LangConst("txt_hd_gbfl_7"));
    if (control_.state != WheelControl::kRest) return net().showErrTxt(LangConst("txt_kfhd_kfzp2"));
    if (nextTurn()) start_();
}

void RebateWheel::addWin(const Value& line) {
    // A line splits into name, multiplier and diamonds, counted from 1. The player's own wins are
    // not added here; showLogs() builds his list from the outcomes. Before the first show() there
    // is no list to add to.
    if (!state_.wins || splitAroundNames(line)[1] == net().getPlayerData()["name"]) return;
    state_.wins.push(line);
    showLogs();
}

void RebateWheel::showLogs() const {
    Value own = List{};
    // The smaller size guards against more outcomes than turns. A win is computed and not
    // received: a stake of 100 at 2.5 logs 250. An outcome without a multiplier is left out.
    for (size_t made = 0; made < std::min(state_.outcomes.size(), state_.turns.size()); ++made) {
        const Turn& turn = state_.turns[made];
        Value multiplier = turn.multipliers[state_.outcomes[made] + 1.0];
        if (multiplier) own.push(logLine(net().getPlayerData()["name"], multiplier, multiplier.num() * turn.stake));
    }
    showLog(window_.get("geren_list"), own);

    Value all = List{};
    for (const Value& win : state_.wins.items()) {
        Value fields = splitAroundNames(win);
        all.push(logLine(fields[1], fields[2], fields[3].num()));
    }
    showLog(window_.get("quanfu_list"), all);
}
