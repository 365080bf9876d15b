// The boss maps of the holy artefacts: the dialog of the NPC who leads onward, and the tracker.
#include "app/control/MapControl.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "app/myutil/colored.h"
#include "app/myutil/current_map.h"
#include "app/ui/answers.h"
#include "app/ui/maps/boss_state_list.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// {par2} is the NPC.
class Panel_shengqi_boss : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("uilayout/UI_shengqi_boss.csb"); }

    // The row has to fit both the current map and the NPC, and the first that does is shown. If
    // none fits, the texts stay as loaded and the button does nothing.
    void onOpen(const Value& args) override {
        for (const Value& row : getGameJieLingMap().items())
            if (row["toMapId"] == net().mCurMapId && row["npcId"] == args["par2"]) return show(row);
    }

private:
    void show(const Value& row) const {
        widget.get<Text>("txt_desc").set(row["desc"]);
        widget.get<Text>("txt_account").set(row["explain"]);
        Com_listView(widget.get("list_item"), row["items"],
                     [](Node cell, const Value& id) { MyUtil::setItemInfo(cell, {.id = id, .is_bind = 1}); });
        // The handler keeps the row itself, as it runs long after the loop in onOpen has ended.
        widget.get("btn_enter").onClick([this, row] { enter(row); });
    }

    void enter(const Value& row) const {
        const Value map = getMapInfo(row["toMapId"]);
        // The order decides: a special map is entered by its id even if it also names an NPC.
        // Otherwise the player flies to the map's NPC if it has one, and if not, travels by the
        // NPC of the row.
        if (map["isSpecial"]) net().enterMap(map["id"]);
        else if (map["npcId"]) net().fly2Npc(map["npcId"], true, {{"mapId", map["toMapId"]}});
        else net().flyByTransfer(row["npcId"], {}, true);
        // The dialog closes whichever way was taken, without waiting for the arrival.
        close();
    }
};
PANEL(Panel_shengqi_boss, .sample = [] { return Value(Record{{"par2", "N8520604"}}); }, .sampleMap = "m85206");

class Panel_shengqi_boss_track : public MapTracker {
public:
    Node init(const Value&) override {
        // Has to come first, since the list below is looked up in the widget set up here.
        setUp(LayerManager::LoadWidget("uilayout/UI_shengqi_boss_track.csb"));
        bindHelp("shengqiBoss");
        bosses_ = BossStateList(widget.get("list_boss"), {.order = BossStateList::byStateThenId});
        return widget;
    }

    void onOpen(const Value&) override {
        // Answers the request that onUpdate sends; one that was not granted leaves the list as it
        // is.
        on(S_190_NoticeBossStatusResp, ifGranted([this](const Value& body) { bosses_.show(body["list"]); }));
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_lingzhu_num}, [this] { showPearls(); }));
        // The event above tells only of changes, so the first count has to be drawn here.
        showPearls();
    }

    // Also on the way from one of these maps to the next.
    void onUpdate(const Value&) override {
        setTitle(currentMap()["name"]);
        // Asks for the states of the bosses on each update, as those listed for the former map no
        // longer apply.
        net().sendPbMsg(C_190_NULL);
        MapControl::offerExit();
    }

private:
    void showPearls() const {
        const Value id = getGameYuanSuShengQiConst("item");
        const std::string name = colored(getItemInfo(id)["name"][1], MyUtil::getItemQualityColor(id));
        // The count comes from the player and the limit from configuration, so 3 with a limit of
        // 20 reads 3/20.
        const std::string count = formatText(
            "%d/%d", {net().getPlayerValue(Const::attr_lingzhu_num).i(), getGameYuanSuShengQiConst("Limit")});
        widget.get<UIRichText>("txt_lingzhu")
            .setString(formatText("<font>今日获取：</font><a  href = 'event:tips_%s'><u>%s </u></a><font color = '%s'>%s</font>",
                                  {id, name, "#00FF00", count}));
    }

    BossStateList bosses_;
};
MAP_TRACKER(Panel_shengqi_boss_track,
            .maps = {"m85201", "m85202", "m85203", "m85204", "m85205", "m85206", "m85207", "m85208", "m85209", "m85210", "m85211", "m85212",
                     "m85213", "m85214", "m85215"},
            .sampleMap = "m85206");
