// The personal bosses: each has a map of its own, which costs tickets and rests after a fight.
#include <map>

#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/colored.h"
#include "app/panels/boss/boss_list_page.h"
#include "app/panels/boss/boss_maps.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "core/durations.h"

using namespace BossHall;
using namespace GameConfigManager;

// Receives the resting times through onUpdate(), stores them with the server time of that moment,
// and from then on computes what is left without asking again. Each row shows the state of its
// boss, selecting one fills the right side through group_, and challenge() checks the same
// conditions before entering the map.
class Panel_fight_geren : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bossjz_geren.csb");
        list_ = Com_listView(widget.get("list_monster"), List{}, [this](Node row, const Value& group) { setMonsterListItem(row, group); });
        list_.addSelectListener([this](Node row, const Value& group) {
            row.get("img_red").setVisible(false);
            setRightMessageInfo(group);
        });
        widget.get("btn_go").onClick([this] { challenge(); });
        on(EVENT_BAG_CHANGE, [this](const Value& event) { handleBagChanged(event["msg"]); });
        return widget;
    }

    void onUpdate(const Value& args) override {
        if (args["bossInfo"]) handleReceiveInfo(args["bossInfo"]);
    }

private:
    static constexpr int kPersonalBosses = 3, kEffect = 470302;
    static constexpr char kTicket[] = "I3600010", kTicketGoods[] = "II3600010";

    struct Tickets {
        Value id;
        int held, needed;
    };

    // Both the rest times and cur_time must be set before the list gets its data, because the rows
    // call restLeft() while they are drawn.
    void handleReceiveInfo(const Value& resting) {
        cur_time = net().getServerTime();
        refresh_list.clear();
        for (const Value& boss : resting.items()) refresh_list[boss["strValue"].i()] = boss["intValue"].num();
        List groups;
        for (const Value& group : getGameBossGroupByType(kPersonalBosses).items())
            if (!group["hideLv"] || group["hideLv"].i() > net().mLevel) groups.push(group);
        groups.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
        list_.setData(groups);
        // With no group to select, the right side has to be cleared by hand.
        if (groups.empty()) setRightMessageInfo({});
        else list_.setSelected(1);
        MyUtil::showBinEffect(kEffect, widget.get("node_effect"));
    }

    void setMonsterListItem(Node row, const Value& group) const {
        Text state = row.get<Text>("refresh_state");
        row.get<Text>("monter_name").set(group["bossName"]);
        row.get("img_red").setVisible(false);
        // A row may still run the countdown of an earlier drawing, which would overwrite the new
        // text if it were not stopped.
        MyUtil::stopCountDown(state);
        state.setColor(kRed);
        auto showReady = [row, state, group] {
            showRefreshState(state, true);
            updateRed(row, group);
        };
        auto wait = [&](double seconds, const std::string& suffix) {
            auto timeText = [suffix](double left) { return AppUtil::formatTimer(left, AppUtil::kDaysInWords) + suffix; };
            MyUtil::showCountDown(state, seconds, timeText, showReady);
        };
        // The first obstacle that applies is shown: rest, then level, then opening day. The two
        // waits count down and turn into the ready state by themselves.
        if (restLeft(group) > 0) wait(restLeft(group), LangConst("jz_boss_txt7"));
        else if (net().mLevel < group["lv"].i()) state.set(LangConst("jz_boss_txt8", group["lv"]));
        else if (untilOpening(group) > 0) wait(untilOpening(group), LangConst("jz_boss_txt6"));
        else showReady();
    }

    // A ready boss has its dot the first time that it is seen each day.
    static void updateRed(Node row, const Value& group) {
        // The settings keep the day of the last sighting under a key such as "geren_boss_302".
        // Today's date is saved as soon as the dot is shown, so the next drawing on the same day
        // has none.
        std::string key = "geren_boss_" + group["id"].str();
        std::string today = AppUtil::getDay(net().getServerTimeSecond());
        bool isNew = UserConfig::getConf(key).str() != today;
        row.get("img_red").setVisible(isNew);
        if (!isNew) return;
        UserConfig::setConf(key, today);
        UserConfig::save();
    }

    void setRightMessageInfo(const Value& group) {
        // Set before anything else because tickets() reads it. An empty group clears it too, which
        // stops bag changes from drawing tickets.
        group_ = group;
        Value model = group["monsterID"];
        // An id without a monster entry is itself passed on as the model.
        showBoss(widget, group, getMonster(model) ? Value(ItemConst::getMonsterResId(model)) : model);
        widget.get("lay_entry").setVisible(bool(group));
        if (!group) return;
        Text level = widget.get<Text>("txt_condition_1");
        level.set(LangConst("jz_boss_txt1", group["lv"])).setColor(metTint(net().mLevel >= group["lv"].i()));
        showTickets();
    }

    void handleBagChanged(const Value& changes) const {
        if (group_ && changes[kTicket]) showTickets();
    }

    void showTickets() const {
        auto [id, held, needed] = tickets();
        Text line = widget.get<Text>("txt_condition_2");
        // A map without a price leaves the line empty.
        line.set(id ? LangConst("jz_boss_txt9", ItemConst::getItemName(id), held, needed) : "").setColor(metTint(held >= needed));
    }

    void challenge() const {
        auto [id, held, needed] = tickets();
        auto tellWait = [](Key text, double seconds) {
            MyUtil::showTxtTips(LangConst(text, AppUtil::formatTimer(seconds, AppUtil::kDaysInWords)));
        };
        // Each check ends the attempt with its own answer, and the order decides which one is
        // heard. Missing tickets open the shop for just the difference: 1 held of 3 needed asks
        // for 2. Only when all four pass is the map entered and the whole window closed.
        if (net().mLevel < group_["lv"].i()) return MyUtil::showTxtTips(LangConst("jz_boss_txt3", group_["lv"]));
        if (held < needed) return void(LayerManager::open("Panel_buy_batch", {{"shopId", kTicketGoods}, {"count", needed - held}}));
        if (untilOpening(group_) > 0) return tellWait("jz_boss_txt4", untilOpening(group_));
        if (restLeft(group_) > 0) return tellWait("jz_boss_txt5", restLeft(group_));
        net().enterMap(group_["mapId"]);
        LayerManager::close(kWindow);
    }

    Tickets tickets() const {
        // Parts count from 1, so "I3600010,2" means two of the item I3600010. The count held is
        // looked up only if there is an item.
        Value price = util::splitList(getMapPublic(group_["mapId"])["checkMagicPars"], ",");
        return {price[1], price[1] ? net().getAllItemCountById({}, price[1]) : 0, price[2].i()};
    }

    double restLeft(const Value& group) const {
        auto rest = refresh_list.find(group["id"].i());
        // The seconds received shrink by the server time passed since, which is in milliseconds:
        // 1500 seconds, read 600000 ms later, leave 900. The result turns negative once the rest
        // is over, so callers test for more than 0.
        return rest == refresh_list.end() ? 0 : rest->second - (net().getServerTime() - cur_time) / 1000;
    }

    static double untilOpening(const Value& group) {
        int days = group["openday"].i() - game::getSvrOpenDay();
        // The running day counts up to its end and each further day in full: opening on day 5,
        // seen on day 3, adds one whole day to what is left of today.
        return days <= 0 ? 0 : AppUtil::getZeroDownTime(net().getServerTimeSecond()) + (days - 1.0) * kDaySeconds;
    }

    std::map<int, double> refresh_list;            // by group: the seconds that it still rested at cur_time
    double cur_time = 0;
    Value group_;
    Com_listView list_;
};
PANEL(Panel_fight_geren, .sample = [] { return Value{{"bossInfo", List{Record{{"strValue", "302"}, {"intValue", 1500}}}}}; });
