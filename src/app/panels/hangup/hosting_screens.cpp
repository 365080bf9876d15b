// The screen that covers the game while it is hosted, and the one that tells afterwards what the hosting has earned.
#include <algorithm>
#include <optional>
#include <tuple>

#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/control/main_role/MainRole.h"
#include "app/exits.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/flights.h"
#include "app/myutil/full_name.h"
#include "app/panels/hangup/hang_up_page.h"
#include "app/ui/window.h"
#include "core/durations.h"
#include "native/world/ghosts.h"

namespace {

// Covers the game while hosting runs and reports the gains afterwards. Both screens tell why
// hosting ended through breakText, with a pattern chosen by the type of break: the first fills it
// from events as they come, the second from the message it is opened with. The first also keeps
// the code of a lost connection, which decides where leaving leads. The second keeps its list of
// gains, so that closing can send the icons flying.
constexpr int kWentHome = 2, kDied = 5;            // why a hosting ended

struct Break {
    int type;
    double time;                                   // ms
    Value mapId = {}, killer = {};
};

// A text takes as many of time, map and killer as its type tells of.
std::string breakText(const Value& pattern, const Break& end) {
    // A type without a pattern gives an empty text, on which onBreakType leaves the earlier reason
    // standing.
    if (!pattern) return "";
    // The second argument has two senses: for a return home it is the AutoFlyHp setting, otherwise
    // the name of the map. The patterns must take time, this and the killer in that order.
    const Value detail = end.type == kWentHome ? UserConfig::getConf("AutoFlyHp") : GameConfigManager::getMapInfo(end.mapId)["name"];
    return formatText(pattern.str(), {AppUtil::formatSeconds2Date(end.time / 1000, AppUtil::kMonthDayAndTime), detail.str(),
                                      MyUtil::shownName(end.killer.str())});
}

Value nameOf(const CCNetGhost& attacker) {
    // No name is given when the attacker cannot be found. A player carries the name itself, while
    // a monster's comes from the config by its template id.
    if (!attacker) return {};
    if (attacker.NetAttr(Const::net_type) == Const::GHOST_PLAYER) return attacker.NetAttr(Const::net_name);
    return GameConfigManager::getMonster(attacker.NetAttr(Const::net_template_id))["name"];
}

// Tuples compare from left to right: cash goes before everything else, then higher quality, then
// the larger amount for cash or the higher needed level for other items. So cash of quality 1
// still precedes equipment of quality 5.
auto worthOf(const Value& gain) {
    constexpr int kCash = 3801;
    const Value row = GameConfigManager::getItemInfo(gain["strValue"]);
    const bool isCash = row["type2"] == kCash;
    // The first parameter is either the amount itself or a list that begins with it.
    const Value amount = row["useMPPar"][1].isList() ? row["useMPPar"][1][1] : row["useMPPar"][1];
    return std::tuple(isCash, row["quality"].num(), (isCash ? amount : row["needLv"]).num());
}

}  // namespace

class Panel_hangup_lock : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hanguplock.csb");
        widget.get("btn_cancel").onClick([this] { leave(); });
        on(EVENT_BREAK_HANGUP_TYPE, [this](const Value& event) { onBreakType(event["type"].i()); });
        on(EVENT_SELF_DEAD,
           [this](const Value& event) { onBreakType(kDied, net().mCurMapId, nameOf(NetCC::getGhostByID(event["params"]))); });
        on(EVENT_SOCKET_ERROR, [this](const Value& event) {
            if (!closeCode_) closeCode_ = event["code"].i();       // after the server's word the line itself ends, too
            widget.get<Text>("txt_desc1").set("当前处于离线托管状态").setVisible(true);
            MainRole::stopMoveAndFight();
        });
        return widget;
    }

    void onOpen(const Value& args) override {
        // The argument is in hours, and 1 hour stands in when it is missing: 1.5 becomes 5400
        // seconds.
        double maxTime = (args["maxTime"] ? args["maxTime"].num() : 1) * kHourSeconds;
        widget.get<Text>("txt_time").set("剩余托管时间：" + AppUtil::formatTimer(std::round(maxTime), AppUtil::kClock));
    }

private:
    void onBreakType(int type, const Value& mapId = {}, const Value& killer = {}) const {
        // The note about the connection shares the screen with the reason, so it is hidden before
        // a reason is shown.
        widget.get("txt_desc1").setVisible(false);
        std::string text = breakText(LangConst["hangup_break1"][type], {type, net().getServerTime(), mapId, killer});
        if (!text.empty()) widget.get<UIRichText>("txt_desc").setString(text);
    }

    void leave() const {
        constexpr int kNeedsNewLogin = 1;
        close();
        // While the line holds, the server is told with message 51. Once it is lost nothing is
        // sent: code 1 leads to the login, other codes to the choice of role.
        if (!closeCode_) net().sendPbMsg(C_51_NULL);
        else if (closeCode_ == kNeedsNewLogin) game::ExitToLogout();
        else game::ExitToAutoSelectRole();
    }

    // An optional and not a plain number, so that a code of 0 also counts as a lost connection.
    std::optional<int> closeCode_;                 // once the connection is lost
};
PANEL(Panel_hangup_lock, .layerLv = 3, .shade = 0, .bgOpacity = 150, .notAutoClose = true, .notEsc = true);

class Panel_hangup_reward : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hangupreward.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg_0"), "imgbg/bg_hangup.jpg", true);
        widget.get("btn_start").onClick([this] { close(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        const Value msg = args["msg"];
        // Fighting goes on behind the report, but only on a map that allows hosting.
        if (HangUpPage::allowsHosting(net().mCurMapId)) MainRole::startAutoFight();
        std::string lasted = AppUtil::formatTimer(std::floor(msg["guajiTime"].num() / 1000), AppUtil::kHoursInWords);
        MyUtil::richText(widget.get<Text>("Text_title"), "<font color='#FF0000'>" + lasted + "</font>");

        // The parts are time in milliseconds, map id and killer, read at 1 to 3; a type that tells
        // less simply has a pattern that uses fewer.
        const Value told = splitAroundNames(msg["breakPar"]);
        const int type = msg["breakType"].i();
        widget.get<UIRichText>("txt_break")
            .setString(breakText(LangConst["hangup_break"][type], {type, numberOf(told[1].str()), told[2].str(), told[3].str()}));
        showGains(msg["shouyi"]);
    }

    void onClose(bool byDispose) override {
        constexpr int kInSight = 18;
        constexpr double kFlight = 0.6;
        // With no gains the list was never made, and on disposal no flight is begun.
        if (byDispose || !gains_) return;
        gains_.jumpToTop();
        // At most 18 icons fly, fewer if the list is shorter; the jump to the top comes first so
        // that these are the ones in sight.
        for (int index = 1; index <= std::min(kInSight, gains_.getItemNums()); ++index)
            MyUtil::runFlyAction({.time = kFlight, .item = MyUtil::getItemIcon(gains_.getItemAtIndex(index).get("img_1"))});
    }

private:
    void showGains(const Value& gains) {
        widget.get("txt_tips").setVisible(gains.empty());
        widget.get("List1").setVisible(!gains.empty());
        if (gains.empty()) return;
        // Sorted before the list is built, so the items on top, which fly on closing, are also
        // those of highest worth.
        gains.sort([](const Value& a, const Value& b) { return worthOf(a) > worthOf(b); });
        gains_ = Com_listView(widget.get("List1"), gains, [](Node box, const Value& gain) {
            const Value id = gain["strValue"];
            MyUtil::setItemInfo(box.get("img_1"), {.id = id, .count = gain["intValue"]});
            box.get<Text>("txt_name").set(ItemConst::getItemName(id)).setColor(MyUtil::getItemQualityColor4b(id));
        });
    }

    Com_listView gains_;
};

static Value someGains() {
    List gains;
    // Ids that begin with E get a count of 1, the others 24.
    for (const char* id : {"I2600001", "I2300001", "I3800008", "I2400001", "I2401001", "I2500008", "E3001020", "E3003020"})
        gains.push({{"strValue", id}, {"intValue", id[0] == 'E' ? 1 : 24}});
    // The sample lasts 7384 seconds, or 2:03:04, and uses death as the reason because that fills
    // time, map and killer alike.
    const Record msg{{"guajiTime", 7384000},
                     {"breakType", kDied},
                     {"breakPar", numberText(net().getServerTime()) + ",m30204,yy_s2.无名"},
                     {"shouyi", gains}};
    return {{"msg", msg}};
}
PANEL(Panel_hangup_reward, .layerLv = 3, .shade = 0, .esc = true, .sample = someGains, .sampleMap = "m80701");
