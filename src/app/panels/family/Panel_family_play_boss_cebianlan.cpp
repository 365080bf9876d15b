// While a summoned guild boss waits or fights: who it is, its life, and the time until it comes or goes.
#include <algorithm>
#include <cmath>

#include "app/control/main_role/MainRole.h"
#include "app/control/shields.h"
#include "app/manager/config/monsters.h"
#include "app/panels/family/boss_plays.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/players/monster_picture.h"

class Panel_family_play_boss_cebianlan : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_banghui_boss_cebianlan.csb"));
        widget.get("btn_goto").onClick(goToLair);
        var.set("refreshPanel", [this](const Value& push) { refreshPanel(push["msg"]); });
        on(EVENT_MAP_ENTER, [this] { close(); });
        return widget;
    }

private:
    static void goToLair() {
        constexpr int kLairX = 43, kLairY = 48;
        MainRole::startAutoMoveToMap({.mapId = net().mCurMapId, .x = kLairX, .y = kLairY, .flag = Const::move_to_pos});
    }

    // The time left includes the wait for the boss: that is what exceeds the time of the fight.
    void refreshPanel(const Value& msg) {
        Value row = Guild::bossRow(msg["intValue"]);
        if (!row) return;
        double left = msg["intValue2"].num() / 1000;
        double fight = row["time"].num() * 60;
        double wait = std::ceil(left - fight);

        Value boss = GameConfigManager::getMonster(msg["strValue"]);
        widget.get<Text>("Text2_1").set(boss ? "消失时间：" : "开启时间:");
        showHead(boss ? boss : GameConfigManager::getMonster(row["monsterId"]));
        if (boss) {
            widget.get<Text>("txt_bossname").set(formatText("%s(%s级)", {boss["name"], boss["lv"]}));
            widget.get<Text>("txt_bosshp").set(msg["strValue2"].str() + "/" + boss["maxHP"].str());
            countDown(left, AppUtil::kClock, AtZero::Close);
        } else {
            countDown(wait, AppUtil::kClock);
        }

        const Value bossId = boss ? msg["strValue"] : row["monsterId"];        // the message doesn't name one that is awaited
        const double end = net().getServerTime() + msg["intValue2"].num();
        auto showProgress = whileOpen([bossId, difficulty = row["index"], fight, end](double seconds) {
            if (wasPutAway(end) || shieldsAreDown(bossId)) return;
            LayerManager::open("Panel_bottom_progress", {{"errorInfo", Record{{"time", seconds}}},
                                                         {"pars", List{seconds, bossId, fight * 1000}},
                                                         {"is_family", difficulty},
                                                         {"putAway", [end] { putAwayEnd_ = end; }}});
        });
        if (left <= fight) return showProgress(left);
        LayerManager::open("Panel_time_altas",
                           {{"panel", name}, {"time", wait}, {"open_type", 1}, {"call_back", [=]() mutable { showProgress(fight); }}});
    }

    // Each push tells the time left anew, so the end of one fight moves a little.
    static bool wasPutAway(double end) {
        constexpr double kSameFight = 10'000;      // ms
        return std::abs(end - *putAwayEnd_) < kSameFight;
    }

    static bool shieldsAreDown(const Value& bossId) {
        return std::ranges::any_of(NetCC::getNearGhost(Const::GHOST_MONSTER), [&](const std::string& id) {
            const CCNetGhost monster = NetCC::getGhostByID(id);
            return monster.NetAttr(Const::net_template_id) == bossId && !hasShield(monster);
        });
    }

    void showHead(const Value& boss) const {
        widget.get<Text>("txt_name").set(boss["name"]);
        showMonsterHead(widget.get("img_head"), boss);
    }

    static inline UntilLogout<double> putAwayEnd_;             // of the fight whose deadline the player has closed, in the server's ms
};
MAP_TRACKER(Panel_family_play_boss_cebianlan, .closeNoDelay = true, .sampleMap = "m80201", .sampleCommand = "gmfamilyboss;3");
