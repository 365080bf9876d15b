// The tracker of the honour boss maps and of the elements' cross-server map: which bosses are up.
#include "app/control/MapControl.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/ui/answers.h"
#include "app/ui/maps/boss_state_list.h"
#include "app/ui/maps/map_bosses.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

class Panel_kfry_boss : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_kfry_boss.csb"));
        bosses_ = BossStateList(widget.get("list_boss"), {.filter = isListed, .order = BossStateList::byStateThenId, .name = nameOf});
        on(S_190_NoticeBossStatusResp, ifGranted([this](const Value& body) { bosses_.show(body["list"]); }));
        return widget;
    }

    // Also on the way from one of its maps to another.
    void onUpdate(const Value&) override {
        if (std::exchange(map_, net().mCurMapId) == net().mCurMapId) return;
        setTitle(GameConfigManager::getMapInfo(map_)["name"]);
        bindHelp(isYuanSuKuaFu() ? "kf_yuansu_boss" : "rongyu_boss");
        net().sendPbMsg(C_190_NULL);
        MapControl::offerExit();
    }

private:
    static bool isYuanSuKuaFu() { return net().mCurMapId == "m85051"; }

    // Not what can't be selected, and not ordinary monsters.
    static bool isListed(const BossStateList::Boss& boss) {
        return isYuanSuKuaFu() ? boss.row["needMouse"] != 1 : boss.row["mainType"] != 1;
    }

    static std::string nameOf(const BossStateList::Boss& boss) {
        return isYuanSuKuaFu() ? boss.row["name"].str() : MapBosses::shortName(boss.entry["strValue"]);
    }

    BossStateList bosses_;
    std::string map_;
};
MAP_TRACKER(Panel_kfry_boss, .maps = {"m83001", "m83002", "m83004", "m85051"});
