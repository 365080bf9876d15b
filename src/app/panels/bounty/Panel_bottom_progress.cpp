// The deadline for breaking a boss's shields, or for killing it.
//
//     errorInfo    {time}: one second after that the bar goes in any case
//     pars         seconds left, the boss's id, ..., the whole time in ms
//     is_family    of the guild's boss: its row of GameFamilyboss
//     putAway      called when the player closes it
#include <algorithm>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/control/shields.h"
#include "app/manager/config/family.h"
#include "app/manager/config/monsters.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "native/world/ghosts.h"

using namespace Const;

class Panel_bottom_progress : public Panel {
public:
    Node init(const Value&) override {
        constexpr double kTick = 0.1;
        widget = LayerManager::LoadWidget("UI_bottom_progress.csb");
        clock_ = widget.get<Text>("txt_time");
        bar_ = widget.get<ProgressBar>("bar_time");
        widget.get("btn_close").onClick([this] {
            putAway_();
            close();
        });
        widget.every(kTick, [this](double) { tick(); });
        return widget;
    }

    void onOpen(const Value&) override {
        auto onGone = [this](const Value& event) {
            if (isBoss(CCNetGhost(event["par"]))) close();
        };
        on(EVENT_REMOVE_ATTACKER, onGone);
        on(EVENT_GHOST_DIE, onGone);
        on(EVENT_SELF_DEAD, [this] { close(); });
        on(EVENT_MAP_ENTER, [this](const Value& event) {
            if (event["lastMapId"].str() != net().mCurMapId) close();
        });
        on(EVENT_NOTIFY_YUANSUDUN_CHANGE, [this](const Value& event) {
            CCNetGhost ghost = NetCC::getGhostByID(event["id"]);
            if (endsWithShields_ && isBoss(ghost) && !hasShield(ghost)) close();
        });
    }

    void onUpdate(const Value& args) override {
        constexpr double kUsualSeconds = 120;
        Value pars = args["pars"];
        putAway_ = args["putAway"];
        const double left = pars[1].num();
        end_ = game::getTime() + left * 1000;
        bossId_ = pars[2].str();
        double whole = pars[pars.size()].num() / 1000;
        whole_ = whole > 0 ? whole : kUsualSeconds;
        const Value closesAfter = args["errorInfo"]["time"];
        closesAt_ = closesAfter ? game::getTime() + (closesAfter.num() + 1) * 1000 : end_;

        showWarning(bool(args["is_family"]));
        showLoot(args["is_family"]);
        tick();
    }

private:
    void showWarning(bool ofGuild) {
        constexpr Set kShielded{555, 666, 777, 888, 999};
        endsWithShields_ = false;
        if (bossId_.empty()) return;
        Value boss = GameConfigManager::getMonster(bossId_);
        endsWithShields_ = ofGuild || kShielded.has(boss["subType"].i()) || boss["isYuansu"] == 1;
        Text warning = widget.get<Text>("txt_warning");
        if (ofGuild) warning.set("需在进度条结束前完成破盾，否则BOSS将会消失");
        else if (endsWithShields_) warning.set("需在进度条结束前完成破盾，否则BOSS将恢复护盾");
        else warning.set("需在进度条结束前完成斩杀，否则BOSS将回满血量");
    }

    void showLoot(const Value& quality) const {
        widget.get("lay_reward").setVisible(bool(quality));
        if (quality) MyUtil::showItems(widget.get("list_reward"), GameConfigManager::getGameFamilyboss()[quality.i()]["loot"]);
    }

    void tick() {
        const double now = game::getTime(), left = (end_ - now) / 1000;
        if (left <= 0 || now >= closesAt_) return close();
        clock_.set(AppUtil::formatTimer(left, AppUtil::kClock));
        bar_.setPercent(static_cast<float>(100 * std::min(left / whole_, 1.0)));
    }

    bool isBoss(const CCNetGhost& ghost) const {
        return ghost && ghost.NetAttr(net_type) == GHOST_MONSTER && !bossId_.empty() && ghost.NetAttr(net_template_id).str() == bossId_;
    }

    Text clock_;
    ProgressBar bar_;
    std::string bossId_;
    Value putAway_;
    double end_ = 0, closesAt_ = 0;                // ms
    double whole_ = 1;                             // seconds
    bool endsWithShields_ = false;
};

static Value guildBoss() { return {{"errorInfo", Record{{"time", 300}}}, {"pars", List{200, "Mb80201103", 300000}}, {"is_family", 3}}; }
PANEL(Panel_bottom_progress, .layerLv = 0, .zorder = 10, .align = PanelAlign{.anchor = {0.5f, 1}, .screen = {0.5f, 1}, .offset = {0, -90}},
      .sample = guildBoss);
