// Where an enemy is, and the way there. Opened with {info = {name, mapId, x, y}}.
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/maps.h"
#include "app/ui/window.h"
#include "engine/rich_text.h"

// Names the map and the spot where an enemy was found, and sends the player walking there. The
// link and the button both end in go, which uses the place kept from the arguments, not a fresh
// one.
class Panel_friends_lookmapinfo : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_haoyou4.csb");
        place_ = args["info"];
        Value mapName = GameConfigManager::getMapInfo(place_["mapId"])["name"];
        widget.get<Text>("txt_desc").set(net().getRealName(place_["name"]) + "当前位于地图");
        auto link = widget.get<RichText>("txt_map");
        // The sample's place ends in "(36,47)" after the name of its map.
        link.set(formatText("<a href='event:go'><u>%s(%d,%d)</u></a>", {mapName, place_["x"], place_["y"]}));
        link.onLink([this](std::string_view) { go(); });
        widget.get("btn_ok").onClick([this] { go(); });
        return widget;
    }

private:
    // The friends window is closed too, as it would otherwise stay open during the walk.
    void go() {
        MainRole::startAutoMoveToMap({.mapId = place_["mapId"], .x = place_["x"].i(), .y = place_["y"].i(), .flag = Const::move_to_pos});
        LayerManager::close("Panel_friends");
        close();
    }

    Value place_;
};

static Value sample() { return {{"info", Record{{"name", "yy_s7.血手"}, {"mapId", "m10101"}, {"x", 36}, {"y", 47}}}}; }
PANEL(Panel_friends_lookmapinfo, .layerLv = 3, .shade = 0, .sample = sample);
