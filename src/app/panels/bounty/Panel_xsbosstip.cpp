// The four targets of the running bounty, on the HUD. A tap on one that lives goes for it.
#include <algorithm>
#include <optional>
#include <utility>

#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/digging.h"
#include "app/manager/config/monsters.h"
#include "app/server_days.h"
#include "app/ui/items/offer_place.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "engine/input.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

class Panel_xsbosstip : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xuanshang_tip.csb");
        widget.get("btn_close").onClick([this] { close(); });
        return widget;
    }

    void onOpen(const Value&) override {
        var.set("askFor", [this] { askFor(); });
        var.set("isAskedFor", [this] { return asked_ && widget.visible(); });
        widget.every(0.2, [this](double) { makeWay(); });
        list_ = Com_listView(widget.get("list"), 0, [this](Node cell, const Value&, int at) { showTarget(cell, targets_[at - 1]); });

        on(S_1135_Int2IdMsg, [this](const Value& event) { walkToTarget(event); });
        on(EVENT_BOSS_XUANSHNAG_DEATH, [this](const Value& event) {
            for (Target& target : targets_) target.killed = target.killed || target.row["id"] == event["msg"]["intValue"];
            list_.refresh();
        });
    }

    // Also when the HUD opens it again: the next bounty may have begun.
    void onUpdate(const Value&) override {
        tier_ = net().getNearXSIndex();
        if (tier_ < 0) return close();
        targets_.clear();
        for (const Value& boss : net().getXuanShangInfo()["bossList"].items()) {
            Value row = GameConfigManager::getJNBossById(boss["intValue"]);
            if (row && row["tabType"] == tier_) targets_.push_back({row, boss["intValue2"] == 1});
        }
        widget.get<Text>("txt_title").set(LangConst["monName"][tier_].str() + "悬赏目标");
        list_.setData(targets_.size());
        if (Input::isActing()) askFor();
        else away_ = false;
    }

private:
    struct Target {
        Value row;                                 // of GameJNBoss
        bool killed;
    };

    static bool isStriking() {
        const MainRole::AimGhost aim = MainRole::getAimGhost();
        const bool hurt = aim.NetAttr(Const::net_hp).num() < aim.NetAttr(Const::net_maxhp).num();
        return aim && aim.pkRelation == Const::PK_ENEMY && hurt;
    }

    // By the player: then offers make way, and a fight that has begun before.
    void askFor() {
        asked_ = true;
        widget.setVisible(true);
    }

    // It would lie on the fight, or under an offer.
    void makeWay() {
        constexpr double kRest = 3000;             // ms: the next target is often near
        const double now = game::getTime();
        if (isStriking()) struckAt_ = now;
        const bool away = now - struckAt_ < kRest || (!asked_ && OfferPanel::oneLiesOn(widget.worldBox()));
        const std::optional<bool> before = std::exchange(away_, away);
        if (before && before != away) widget.setVisible(!away);
    }

    static void showTarget(Node cell, const Target& target) {
        constexpr int kLongestName = 5;
        std::string name = AppUtil::subUTF8String(GameConfigManager::getMonster(target.row["resId"])["name"].str(), 1, kLongestName);
        const char* mark = target.killed ? "<font color='#00FF00'>(已完成)</font>" : "<font color='#FF0000'>(立即前往)</font>";
        cell.get<UIRichText>("title").setString(name + mark);
        cell.onClick([target] {
            if (!target.killed) seek(target.row["bossId"].str());
        });
    }

    static void seek(const std::string& monsterIds) {
        std::vector<std::string> wanted = util::split(monsterIds, ",");
        for (const std::string& id : NetCC::getNearGhost(Const::GHOST_MONSTER))
            if (std::ranges::count(wanted, NetCC::getGhostByID(id).NetAttr(Const::net_template_id).str()))
                return CCGhostManager::selectSomeOne(id);
        net().sendPbMsg(C_1135_IdMsg, {{"strValue", monsterIds}});
    }

    void walkToTarget(const Value& answer) const {
        constexpr int kNotOnThisMap = -1, kFightsByItselfUpTo = 200;
        if (answer["result"] == kNotOnThisMap) {
            net().showErrTxt("当前地图没有目标");
            LayerManager::open("Panel_boss_xuanshang", {{"grade", tier_}});
        }
        if (answer["result"] != 0 || !answer["msg"]) return;
        MainRole::startAutoMoveToMap(
            {.mapId = net().mCurMapId,
             .x = answer["msg"]["intValue"].i(),
             .y = answer["msg"]["intValue2"].i(),
             .flag = Const::move_to_pos,
             .taskTarget = net().mLevel <= kFightsByItselfUpTo ? Value("autofight") : Value()});
    }

    bool asked_ = false;
    std::optional<bool> away_;                     // at the last look
    double struckAt_ = -1e9;                       // ms
    int tier_ = -1;
    std::vector<Target> targets_;
    Com_listView list_;
};
PAGE(Panel_xsbosstip, .sampleMap = "m30302");
