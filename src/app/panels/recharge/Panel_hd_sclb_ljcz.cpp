// Cumulative recharge: each day on which enough was recharged unlocks one reward. The newer tables go in groups of seven days.
#include <algorithm>

#include "app/manager/config/invest.h"
#include "app/manager/config/recharge.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/window.h"

using namespace Const;
using namespace GameConfigManager;

namespace {

int stateOf(const Value& row) { return net().continuityMaps[row["id"]].i(); }
// Decides two things together: whether the list is cut down to one group, and whether a day is
// titled by its index or by its id.
bool goesInGroups() { return net().mContinuityNewTime != 0; }
Value dailyTarget() { return getGemeLjczConst()[1]; }
// Never below zero: with a target of 1000 and 1500 recharged the result is 0, not -500. shownGroup
// relies on this when it compares with 0.
double missingToday() { return std::max(0.0, dailyTarget()["gold"].num() - net().getTodayRechargeGold().num()); }

// Once today's target is met, the group stays in which today's reward lies.
Value shownGroup() {
    // Say days 1 to 7 are claimed and day 8 is not reached. Before today's target is met, day 8 is
    // the first unclaimed row and its group is shown. Once it is met, unreached rows are passed
    // over, so a claimable row decides, or else the last claimed one, here day 7.
    const bool isMet = missingToday() == 0;
    Value lastClaimed;
    for (const Value& row : getGameLeijichongzhi().items()) {
        if (stateOf(row) == Active_HasGet) lastClaimed = row["group"];
        else if (!isMet || stateOf(row) == Active_CanGet) return row["group"];
    }
    return isMet ? lastClaimed : Value();
}

Value getListData() {
    const Value group = shownGroup();
    Value rows = Value::list();
    for (const Value& row : getGameLeijichongzhi().items())
        if (!goesInGroups() || row["group"] == group) rows.push(row);
    // False sorts before true, so unclaimed days lead and claimed ones follow, each part by id:
    // with 1 and 2 claimed out of four, the order is 3, 4, 1, 2.
    auto place = [](const Value& row) { return std::pair(stateOf(row) == Active_HasGet, row["id"].i()); };
    rows.sort([&](const Value& one, const Value& other) { return place(one) < place(other); });
    return rows;
}

}  // namespace

// Draws the reward days from the table and the player's stored states, which the functions above
// combine into a sorted list. Nothing but the list widget is kept here, so each updateUI works out
// the group, the order and the sums again. A claim changes the stored state first, and the redraw
// then moves the claimed day to the end.
class Panel_hd_sclb_ljcz : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_sclb_ljcz.csb");
        days_ = Com_listView(widget.get("list"), Value::list(), {.delayRender = true}, [this](Node cell, const Value& row) {
            showDay(cell, row);
        });
        return widget;
    }

    void onOpen(const Value&) override {
        MyUtil::downAndLoadTexture(widget.get("img_title"), dailyTarget()["imgTitle"], true);
        MyUtil::showItems(widget.get("list_show"), dailyTarget()["item"]);
        updateUI();
    }

private:
    void updateUI() {
        const Value rows = getListData();
        int counted = 0;
        // Counts claimable and claimed days alike, but only among the listed rows, so in group
        // mode the number is that of the shown group.
        for (const Value& row : rows.items()) counted += stateOf(row) != Active_NotGet;
        widget.get<Text>("txt_tips").set(LangConst("txt_hd_sclb18", missingToday()));
        widget.get<Text>("txt_days").set(LangConst("txt_hd_sclb19", counted));
        days_.setData(rows);
    }

    void showDay(Node cell, const Value& row) {
        ClaimRow(cell).show(
            {.status = stateOf(row),
             .title = LangConst("txt_hd_sclb15", goesInGroups() ? row["index"] : row["id"]),
             .rewards = getGameLjczReward(row),
             .claim = [this, row] { claim(row["id"]); },
             .claimTitle = LangConst("txt_hd_sclb17"),
             .unreachedTitle = LangConst("txt_hd_sclb16")});
    }

    void claim(const Value& id) {
        auto store = [this, id] {
            net().setContinuityReward(id, Active_HasGet);
            RedNodeManager::checkVipRed();
            net().dispatchEvent(EVENT_JINRITUIJIAN_LJCZ_CHANGE);
            // The answer may come after the page is gone. The stored state, the red dot and the
            // other event are dealt with by then; only the events for the recharge hub are left
            // out.
            if (!widget) return;
            // When the last claim closes this offer, the hub has to build its tabs anew, which
            // EVENT_RECHARGE_INIT does. Otherwise EVENT_RECHARGE_OPEN just makes it choose the
            // shown tab again.
            if (VipManager::isCloseVipActive(recharge_ljcz)) net().dispatchEvent(EVENT_RECHARGE_INIT);
            else net().dispatchEvent(EVENT_RECHARGE_OPEN);
        };
        ask(C_3013_IntIdMsg, {{"intValue", id}}, {.store = store, .draw = [this] { updateUI(); }});
    }

    Com_listView days_;
};
PAGE(Panel_hd_sclb_ljcz);
