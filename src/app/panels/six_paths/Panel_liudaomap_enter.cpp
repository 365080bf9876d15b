// Asks for the password of a room of the six-path dungeon, and joins it. {id = the room}
#include "app/ui/answers.h"
#include "app/ui/window.h"

class Panel_liudaomap_enter : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("uilayout/UI_liudaomap_enter.csb");
        widget.get("btn_cancel").onClick([this] { close(); });
        widget.get("btn_ok").onClick([this, id = args["id"]] {
            ask(C_2701_IntStr2Msg, {{"strValue", id}, {"strValue2", widget.get<EditBox>("txt_password").text()}});
        });
        on(S_2701_UpdateRoomInfo, ifTold([this](const Value& room) {
            LayerManager::open("Panel_liudaomap_team", {{"msg", room}});
            close();
        }));
        return widget;
    }
};
PANEL(Panel_liudaomap_enter, .layerLv = 3, .shade = 0, .sample = [] { return Value{{"id", "m61101_2"}}; });
