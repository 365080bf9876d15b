// What another player wears; opened with {player_info = the server's record of that player}.
#include "app/manager/layers/LayerManager.h"
#include "app/ui/players/worn_figure.h"

class Panel_other_msg : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_chakan.csb");
        WornFigure::embed(widget.get("img_role"), {{"notClick", false}, {"player", args["player_info"]}});
        return widget;
    }
};

// Sample argument for the panel, wrapped under player_info because init reads the record from
// there.
static Value sample() {
    List worn;
    // place counts along with the loop and becomes currentIndexY, so E3000021 lies at 0 and
    // E3006016 at 6, while currentIndexX stays 0 for the whole row.
    for (int place = 0; const char* id : {"E3000021", "E3001021", "E3002021", "E3003021", "E3004016", "E3005016", "E3006016"})
        worn.push({{"id", id}, {"currentIndexX", 0}, {"currentIndexY", place++}});
    return {{"player_info", Record{{"name", "yy_s2.清风"}, {"lv", 320}, {"vocation", 1}, {"sex", 0}, {"addList", worn}}}};
}
PANEL(Panel_other_msg, .sample = sample);
