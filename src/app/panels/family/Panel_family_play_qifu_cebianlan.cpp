// While the chests of a blessing lie on the guild map: how many are left, and for how long.
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/monsters.h"
#include "app/panels/family/guild.h"
#include "app/ui/maps/map_tracker.h"

// Shows how many chests are left out of the configured total and runs a countdown, both fed by
// pushes that arrive through the "refreshPanel" entry of var. It closes when the countdown reaches
// zero or a map is entered.
class Panel_family_play_qifu_cebianlan : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_banghui_shouhu_track.csb"));
        widget.get("btn_shuoming").onClick([] { LayerManager::open("Panel_sys_desc", {{"desc", LangConst("tips_shenshouqifu")}}); });
        widget.get("btn_goto").onClick([] {
            // The destination is looked up at the click, from the beast's own configuration row.
            Value beast = GameConfigManager::getNpc(Guild::kBeastNpc);
            MainRole::startAutoMoveToMap(
                {.mapId = beast["mapId"], .x = beast["initX"].i(), .y = beast["initY"].i(), .flag = Const::move_to_pos});
        });
        var.set("refreshPanel", [this](const Value& push) { refreshPanel(push["msg"]); });
        on(EVENT_MAP_ENTER, [this] { close(); });
        return widget;
    }

private:
    void refreshPanel(const Value& msg) {
        if (!msg) return;
        Value chests = GameConfigManager::getGameFamilyconst("familyboxcount");
        widget.get<Text>("txt_baoxiangnum").set(formatText("%d/%d", {msg["intValue"].i(), chests}));
        // The time comes in milliseconds: 90000 starts a clock of 90 seconds. Only the first push
        // starts it; later ones change the count and leave the running clock alone.
        if (!hasClock()) countDown(msg["strValue"].num() / 1000, AppUtil::kShortClock, AtZero::Close);
    }
};
MAP_TRACKER(Panel_family_play_qifu_cebianlan, .closeNoDelay = true, .sampleMap = "m80201", .sampleCommand = "gmfamilychests");
