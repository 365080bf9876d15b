// The rooms of one map of the six-path dungeon, beside its boss. {info = the map's card, count = participations left}
#include "app/manager/config/league.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/skills.h"
#include "app/myutil/costs.h"
#include "app/myutil/full_name.h"
#include "app/panels/six_paths/dungeon.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// Lists the rooms of one map and brings the player into one of them. The server's list is kept
// whole in roomInfos_ and refreshTeamList filters it on each redraw, so ticking the box needs no
// new request; the refresh button asks again. A created room reaches openRoom through the callback
// of its request, a joined one through S_2701_UpdateRoomInfo. Closing the panel leaves the lobby,
// except on disposal.
class Panel_liudaomap_boss : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("uilayout/UI_liudaomap_boss.csb");
        // Must be set before showMap and askRooms, which read the map's id from it.
        info_ = args["info"];
        showMap();
        SixPaths::showCounts(widget, args["count"].i());

        filter_ = widget.get<CheckBox>("btn_cailiao");
        // The new state is ignored here because refreshTeamList reads the box itself.
        filter_.onChange([this](bool) { refreshTeamList(); });
        MyUtil::bindText2CheckBox(filter_);
        widget.get("btn_refresh").onClick([this] { askRooms(); });
        // Who has closed the list meanwhile has left the room.
        widget.get("btn_create").onClick([this] { ask(C_2692_IdMsg, {{"strValue", info_["mapid"]}}, openRoom); });
        // Replaces the whole list, so rooms that are gone disappear with the redraw.
        on(S_2714_HfRoomInfoList, ifGranted([this](const Value& body) {
            roomInfos_ = body["roomInfos"];
            refreshTeamList();
        }));
        on(S_2701_UpdateRoomInfo, ifTold(openRoom));
        on(EVENT_MAP_ENTER, [this] { close(); });
        askRooms();
        return widget;
    }

    void onClose(bool byDispose) override {
        if (!byDispose) SixPaths::leaveLobby();
    }

private:
    // Static, so that it can serve as the callback of a request and of a message without holding
    // the panel.
    static void openRoom(const Value& room) { LayerManager::open("Panel_liudaomap_team", {{"msg", room}}); }

    void askRooms() const { net().sendPbMsg(C_2714_IdMsg, {{"strValue", info_["mapid"]}}); }

    void showMap() const {
        Value mapId = info_["mapid"];
        Value map = getGameLiuDaoMapById(mapId);
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/" + map["bigBg"].str() + ".jpg", true);
        // Difficulties count from 0 and the texts from 1: an x of 1 takes the second text.
        widget.child("txt_title").as<Text>().set(getMapInfo(mapId)["name"].str() + "·" + LangConst["difficult2text"][info_["x"].i() + 1].str());
        widget.get<Text>("txt_boss").set(SixPaths::bossOf(mapId)["name"]);
        SixPaths::showBoss(widget.get("node_effect"), mapId, -20);
        SixPaths::showTerms(widget.get("lay_boss"), mapId, info_["x"].i());

        std::string skills;
        for (const Value& skill : map["skillId"].items()) skills += getSkill(skill, 1)["desc"].str() + "<br/>";
        SetText::showIn(widget.get("list_skill_desc"), skills);
        std::string events;
        for (const Value& buffId : SixPaths::eventsOf(info_["list"]).items()) events += SixPaths::eventText(buffId) + "<br/>";
        // No events leave the text empty, and the list then says that the easy dungeon has none.
        SetText::showIn(widget.get("list_shijian_desc"), events.empty() ? "简单副本无事件" : events);
    }

    void refreshTeamList() {
        List rooms;
        // The box decides whether the power limit is tested at all; unticked, all rooms are
        // listed.
        for (const Value& room : roomInfos_.items())
            if (!filter_.selected() || reaches(Const::attr_Fight, room["zhanli"])) rooms.push(room);
        Com_listView(widget.get("list_team"), rooms, [this](Node row, const Value& room) {
            row.get<Text>("txt_name").set(FullName(room["learderName"].str()).withServer());
            row.get<Text>("txt_power").set(numberText(room["zhanli"].num()));
            row.get<Text>("txt_count").set(formatText("%d/%d", {room["count"].i(), SixPaths::kRoomSize}));
            row.get("img_suo").setVisible(room["needPwd"] == 1);
            // Copies the room, because the reference is to an entry of a list that is local to
            // this method, while the click comes later.
            row.get("btn_enter").onClick([this, room] { join(room); });
        });
    }

    void join(const Value& room) {
        // A locked room is not joined from here: Panel_liudaomap_enter asks for the password and
        // sends the same kind of message with it.
        if (room["needPwd"] == 1) LayerManager::open("Panel_liudaomap_enter", {{"id", room["id"]}});
        else ask(C_2701_IntStr2Msg, {{"strValue", room["id"]}, {"strValue2", ""}});
    }

    // The card with which the panel was opened, and the unfiltered rooms of the last answer.
    Value info_, roomInfos_;
    CheckBox filter_;                              // only the rooms whose power limit the player meets
};
PANEL(Panel_liudaomap_boss,
      .sample = [] { return Value{{"info", Record{{"mapid", "m61201"}, {"x", 1}, {"list", "4"}, {"type", 1}}}, {"count", 3}}; });
