// What another player wears; opened with {player_info = the server's record of that player}.
#include "app/manager/LayerManager.h"
#include "app/ui/worn_figure.h"

class Panel_other_msg : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_chakan.csb");
        WornFigure::embed(widget.get("img_role"), {{"notClick", false}, {"player", args["player_info"]}});
        return widget;
    }
};

static Value sample() { return {{"player_info", Record{{"name", "yy_s2.清风"}, {"lv", 320}, {"vocation", 1}, {"sex", 0}}}}; }
PANEL(Panel_other_msg, .sample = sample);
