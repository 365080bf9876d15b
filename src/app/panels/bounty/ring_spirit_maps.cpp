// The maps of the ring spirits: the dialog of an NPC who leads to a boss, and the tracker of the map's bosses.
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/colored.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

// The first row of GameJieLingMap of the player's map with this value.
Value rowHere(Key field, const Value& value) {
    for (const Value& row : getGameJieLingMap().items())
        if (row["toMapId"] == net().mCurMapId && row[field] == value) return row;
    return {};
}

bool wears(const Value& container, int kind, int tier) {
    for (const auto& [slot, item] : net().getBagItemInfo(container).fields()) {
        Value row = getItemInfo(item["id"]);
        if (row["type2"].i() == kind && row["level"].i() >= tier) return true;
    }
    return false;
}

bool wearsAllFor(const Value& row) {
    for (const Value& kind : row["needType"].items())
        if (!wears(row["posX"], kind.i(), row["jieJi"].i())) return false;
    return true;
}

}  // namespace

// {par2} is the NPC.
class Panel_jieling : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_jieling.csb"); }

    void onOpen(const Value& args) override {
        constexpr std::string_view kColon = "：";
        if (!args["par2"]) return;
        Value row = rowHere("npcId", args["par2"]);
        if (!row) return close();

        const std::string explain = row["explain"].str();              // "进入条件：至少穿齐...": what is needed has a colour
        const size_t colon = explain.find(kColon);
        const size_t need = colon == std::string::npos ? explain.size() : colon + kColon.size();
        widget.get<UIRichText>("txt_desc").setString(row["desc"]);
        widget.get<Text>("txt_explain").set(explain.substr(0, need));
        widget.get<Text>("txt_need").set(explain.substr(need)).setColor(metTint(wearsAllFor(row)));
        Layout::arrange(widget.get("lay_explain"));
        Com_listView(widget.get("list_reward"), row["items"],
                     [](Node cell, const Value& id) { MyUtil::setItemInfo(cell, {.id = id, .is_bind = 1}); });
        widget.get("btn_into").onClick([this, row] {
            net().sendPbMsg(C_185_Str2Msg, {{"strValue", row["npcId"]}, {"strValue2", net().mCurMapId}});
            close();
        });
    }
};
PANEL(Panel_jieling, .sample = [] { return Value(Record{{"par2", "N8170101"}}); }, .sampleMap = "m81701");

class Panel_jielingtab : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_jieling_track.csb"));
        bindHelp("jieling_map");
        widget.get("btn_tuichu").onClick([] { flyOut(); });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_186_JieLingBossStatus, ifGranted([this](const Value& body) { showBosses(body["list"]); }));
        net().sendPbMsg(C_186_NULL);
    }

private:
    void showBosses(const Value& states) const {
        Value known = List{};
        for (const Value& boss : states.items())
            if (getMonster(boss["strValue"])) known.push(boss);
        Com_listView(widget.get("list_boss"), known, [](Node cell, const Value& boss) {
            bool alive = boss["intValue"].i() != 0;
            cell.get<Text>("txt_state").set(alive ? "(已刷新)" : "(已击杀)").setColor(metTint(alive));
            std::string name = getMonster(boss["strValue"])["name"].str();
            if (Value npc = rowHere("bossId", boss["strValue"])["npcId"])
                name = formatText("<a href='event:npc,%s'><u>%s</u></a>", {npc, name});
            cell.get<UIRichText>("txt_name").setString(LangConst("txt_rich_2", "#00FF00", name));
        });
    }

    static void flyOut() {
        Value transfer = getNpc(rowHere("toMapId", net().mCurMapId)["enterNpcId"])["transferId"];
        if (!transfer) return;
        MainRole::stopMoveAndFight();
        net().sendPbMsg(C_157_Str2Msg, {{"strValue", transfer}, {"strValue2", net().mCurMapId}});
    }
};
MAP_TRACKER(Panel_jielingtab, .maps = {"m81701", "m81702", "m81703", "m81704", "m81705"});
