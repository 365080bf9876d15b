// Whether a window or one of its tabs may open: finds the row that decides, and tells the player when it is shut.
#include "app/AppUtil.h"
#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/const/system_ids.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/texts.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/opening/state.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"

namespace FunManager {

namespace {

// Finds the one row of the shared table that decides on a window, and reads its "isOpen" without
// ever writing it. tabOf reduces the caller's arguments to a tab, and rowOf tries that tab's row
// before the window's own. checkIsOpen then judges the row and, unless told to be silent, shows
// the reason of a refusal. whyShut takes the same path silently and answers the text instead.
Value tabOf(const std::string& panel, const Value& args) {
    Value tab = args;
    if (args.has("tab")) tab = args["tab"];
    else if (args.has("par1")) tab = args["par1"];
    // Arguments that name no tab count as none, so the window's own row decides.
    if (!tab.isText() && !tab.isNumber()) return {};
    if (panel == "Panel_tyhd_base") return util::splitList(tab)[1];    // "host;page"
    if (panel != "Panel_paydown") return tab;
    Value activities = util::splitList(tab);
    // The first activity that runs is the tab. When none does, the first of the list stands for
    // them, so that there is still a tab to look up.
    for (const Value& activity : activities.items())
        if (ActiveManager::activeIsOpen(activity)) return activity;
    return activities[1];
}

// The skill book is on offer from the third day to the fifth. Later the player is sent to compose it.
bool isBookOnOffer(bool noShowError) {
    constexpr int kFirstDay = 3, kLastDay = 5, kComposeTab = 4;
    int day = game::getSvrOpenDay();
    if (day >= kFirstDay && day <= kLastDay) return true;
    // Has to come before the lines below, which show an error or open the bag.
    if (noShowError) return false;                 // who only asks opens nothing
    if (day < kFirstDay) net().showErrTxt(LangConst("txt_mfsz_1"));
    else if (checkIsOpen("Panel_bag", kComposeTab)) LayerManager::open("Panel_bag", "4_1,3");
    return false;
}

Value rowOfTab(const std::string& panel, const Value& tab) {
    const bool week = panel == "Panel_week_base";
    // These tabs are decided by fixed rows, whatever the table's commands say, so they go before
    // the search.
    if (week && tab.num() == 2) return state.rows[SystemId::kDaily];
    if (panel == "Panel_yuansu_base" && tab.num() == 6) return state.rows[SystemId::kFlyingSword];
    if (panel == "Panel_rxzc_base" && (tab.num() == 5 || tab.num() == 7)) return state.rows[SystemId::kHolyDomain];
    for (const auto& [id, row] : state.rows.fields()) {
        Value cmd = row["cmd"];
        // Tabs are compared as text, so the number 2 matches "2". For the week window, rows bound
        // to an activity are passed over.
        if (cmd[2] != panel || !cmd[3] || cmd[3].str() != tab.str() || (week && row["activityId"])) continue;
        return week && tab.num() == 3 ? state.rows[SystemId::kCalendar] : row;
    }
    // Empty sends rowOf on to the window's own row.
    return {};
}

// Windows that several rows share, or that belong to the system of another window.
const char* decidingSystem(const std::string& panel) {
    // The server's time is in ms and getWeek is given seconds. The day is asked anew at each call,
    // so the deciding row can change while the client runs.
    auto isMonday = [] { return AppUtil::getWeek(net().getServerTime() / 1000) == 1; };
    if (panel == "Panel_hd_zrfl") return isMonday() ? SystemId::kSundayWelfareMonday : SystemId::kSundayWelfare;
    if (panel == "Panel_hd_zzlb")
        return ActiveManager::activeIsOpen(Const::Activity_zzhl) ? SystemId::kSupremeGift : SystemId::kSupremePack;
    if (panel == "Panel_hd_gbfl") return SystemId::kHighRebate;
    if (panel == "Panel_week_houyuedu") return isMonday() ? SystemId::kWeekCardMonday : SystemId::kWeekCard;
    if (panel == "Panel_hd_kgfl")
        return game::getSvrOpenDay() == Const::Activity_kgfl_1_day ? SystemId::kWorkWelfareOpening : SystemId::kWorkWelfare;
    if (panel == "Panel_kaiguang_map") return SystemId::kConsecration;
    if (panel == "Panel_week_base") return SystemId::kDaily;
    return nullptr;
}

Value rowOfPanel(const std::string& panel) {
    if (const char* system = decidingSystem(panel)) return state.rows[Value(system)];
    for (const auto& [id, row] : state.rows.fields()) {
        Value cmd = row["cmd"];
        if (cmd[2] != panel) continue;
        // The first row that names the window and has a parent hands the decision to that parent,
        // even if its command names a later tab.
        if (row["parentId"]) return state.rows[row["parentId"]];
        // Only a row without a tab, or with tab 1, stands for the whole window. If its rows name
        // just tab 2, say, the window counts as unguarded.
        if (!cmd[3] || cmd[3] == 1) return row;
    }
    return {};
}

Value rowOf(const std::string& panel, const Value& tab) {
    Value row = tab ? rowOfTab(panel, tab) : Value();
    return row ? row : rowOfPanel(panel);
}

}  // namespace

bool checkIsOpen(const std::string& panel, const Value& args, bool noShowError) {
    Value tab = tabOf(panel, args);
    // Passing this is not enough: the row found below must be open as well.
    if (panel == "Panel_czth" && tab == Const::Activity_Czth_ddqg && !isBookOnOffer(noShowError)) return false;
    const Value row = rowOf(panel, tab);
    if (!row) {
        trace("fun", "no system guards", panel);
        return true;
    }
    // The cross-server ban is asked only for an open row; a shut one is refused with its own text.
    if (row["isOpen"]) return !isKuafuShield(row, noShowError);
    if (!noShowError && row["desc"]) net().showError(row["desc"]);
    return false;
}

std::string whyShut(const std::string& panel, const Value& args) {
    // Silent, so asking for the reason neither shows an error nor opens the bag.
    if (checkIsOpen(panel, args, true)) return "";
    return GameConfigManager::getErrorById(rowOf(panel, tabOf(panel, args))["desc"])["value"].str();
}

bool canOpenPanel(const std::string& panel) { return panel == "Panel_hd_sclb_base"; }

// True means refused, which is why checkIsOpen negates it.
bool isKuafuShield(const Value& row, bool noShowError) {
    if (row["kuafuOpen"] != 1 || !net().isKuaFu()) return false;
    if (!noShowError) net().showError("e_34004");
    return true;
}

}  // namespace FunManager
