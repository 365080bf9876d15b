// What the player gained and spent: a line for each currency, and a flight into the purse for large gains.
#include <algorithm>
#include <cmath>

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/prompts/parts.h"
#include "app/myutil/flights.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/Com_top_money.h"

namespace PromptManager {

using namespace Const;
using parts::state;

// The gap is shared by coins and diamonds, since both go through fly().
constexpr double kFlightGap = 200;                 // ms
constexpr int kManyCoins = 1000, kManyDiamonds = 500;

// In the order in which they are told
struct Notice { int attribute; Key gained, spent = ""; };
// An entry without a second text is told only when the value grows.
static const Notice kNotices[]{
    {attr_money, "pc_getmoney1", "pc_consumemoney1"},
    {attr_gold, "pc_getgold1", "pc_consumegold1"},
    {attr_WMNums, "pc_getweiming"},
    {attr_family_gongxian, "pc_getbanggong", "pc_consumebanggong"},
    {attr_huajie_exp, "pc_gethuajieexp"},
    {attr_shengwang_num, "pc_getshengwang"},
    {attr_xingxiu_num, "pc_getxingxiu"},
    {attr_huashen_exp, "pc_gethuashenexp"},
    {attr_huasheng_exp, "pc_gethuashengexp"},
    {attr_huamo_exp, "pc_gethuamoexp"},
    {attr_zhuansheng_exp, "pc_getzhuanshengexp"},
    {attr_bind_gold, "pc_getgold1", "pc_consumegold1"},
    {net_yuanshen_exp, "pc_getyuanshenexp"},
    {attr_lingshi_count, "pc_getlingshi"},
    {attr_rongyu_exp, "pc_getrongyu"},
    {attr_yuansu_exp, "pc_getyuansuexp"},
    {attr_yuansu_shenghun_exp, "pc_getshenghunexp"},
    {attr_zhuanjing_num, "pc_getzhuanjingnum"},
};

// The sign picks the text and the amount is shown without it: a change of -30 shows the spent text
// with 30. An empty text shows nothing.
static void tell(const Notice& notice, double change) {
    Key text = change > 0 ? notice.gained : notice.spent;
    if (change != 0 && !text.text().empty()) net().showGetTxt(LangConst(text, std::abs(change)));
}

// The first change of these is their value at login.
static bool isLoginValue(int attribute) {
    // insert() reports true only the first time, so the first change is swallowed and later ones
    // are told. The test of the attribute comes first and keeps others out of the set; dispose()
    // empties it for the next login.
    return (attribute == attr_shengwang_num || attribute == attr_xingxiu_num) && state().told.insert(attribute).second;
}

static void showCurrency(const Notice& notice, const Value& record) {
    bool diamonds = notice.attribute == attr_gold || notice.attribute == attr_bind_gold;
    // During a draw the record is handed over and nothing more happens here, neither a line nor a
    // flight.
    if (diamonds && net().isGbflChoujiang()) return net().setChouJiangGoldChange(record);      // told when the draw has ended
    if (isLoginValue(notice.attribute)) return;
    double change = record["newValue"].num() - record["oldValue"].num();
    tell(notice, change);
    if (notice.attribute == attr_money && change >= kManyCoins && !state().forbiddenGoldAnimation) runGoldAction();
    // While this panel is open the amount does not matter. The switch that forbids the animation
    // is asked for coins only.
    if (diamonds && (change >= kManyDiamonds || LayerManager::isPanelOpened("Panel_hongbaofuli_base"))) runDiamondAction();
}

static bool hasGrown(const Value& record) {        // a text that is no number has not
    // NAN makes the difference NAN, and any comparison with that is false. The margin of 0.001
    // ignores rounding.
    return numberOf(record["newValue"].str(), NAN) - numberOf(record["oldValue"].str(), NAN) > 0.001;
}

void showAttrChange(const Value& changes) {
    // The loop runs over the notices, not the changes, so the lines come in the table's order
    // however the server sorted them.
    for (const Notice& notice : kNotices)
        if (Value record = changes[notice.attribute]) showCurrency(notice, record);

    // Fighting power is left out of this list because it is passed to the panel as a number of its
    // own.
    Value grown = Record{};
    Value power = changes[attr_Fight];
    for (const auto& [attribute, record] : changes.fields())
        if (int id = static_cast<int>(attribute.number()); id != attr_Fight && need_tips_attr(id) && hasGrown(record))
            grown.set(id, record);
    // A loss of power counts as 0, so it does not open the panel by itself.
    double fight = std::max(power["newValue"].num() - power["oldValue"].num(), 0.0);
    if (!grown.empty() || fight > 0) LayerManager::open("Panel_attr", {{"attrInfo", grown}, {"fight", fight}});
}

void showGoldChange(const Value& record, const Value& cost) {
    // The cost is taken off the old value first, so what the draw paid out shows in full: from
    // 1000 to 1200 at a cost of 300 is 1200 - 700 = 500, not 200, and is enough for a flight. A
    // cost above the old value counts as a start from 0.
    double change = record["newValue"].num() - std::max(record["oldValue"].num() - cost.num(), 0.0);
    tell({attr_gold, "pc_getgold1", "pc_consumegold1"}, change);
    if (change >= kManyDiamonds) runDiamondAction();
}

// Flights --------------------------------------------------------------------------------------------------------

static void fly(int currency) {
    double now = net().getServerTime();
    // A flight within 200 ms of the last, of either currency, is dropped and not delayed. The time
    // is stored only when a flight starts, so dropped ones do not extend the gap.
    if (now - state().start_time <= kFlightGap) return;
    state().start_time = now;
    Node bar = Com_top_money::current();
    // An empty node stands for "no bar", also when the current bar is the one to pass over.
    MyUtil::runGoldAction({.bType = currency, .node = bar == state().passed_over ? Node() : bar});
}

void runGoldAction() { fly(1); }
void runDiamondAction() { fly(2); }

// Only this one bar is remembered; as soon as another becomes current, flights go to a bar again.
void reSetTopNode() { state().passed_over = Com_top_money::current(); }

void parts::listenForGains() {
    state().events.addEventListener(EVENT_ATTRIBUTE_CHANGE, [](const Value& event) { showAttrChange(event["msg"]); });
    state().events.addEventListener(EVENT_FORBIDDEN_GOLD, [](const Value& event) {
        state().forbiddenGoldAnimation = bool(event["forbidden"]);
    });
}

}  // namespace PromptManager
