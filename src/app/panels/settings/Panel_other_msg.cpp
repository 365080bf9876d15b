// What another player wears; opened with {player_info = the server's record of that player}.
#include "app/manager/LayerManager.h"

class Panel_other_msg : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_chakan.csb");
        wear_ = Panels::create("Panel_wear");
        if (!wear_) return widget;
        Node figure = wear_->widget = wear_->init({{"notClick", false}, {"player", args["player_info"]}});
        widget.get("img_role").add(figure, 2);
        return widget;
    }

private:
    std::shared_ptr<Panel> wear_;                  // the figure with its equipment, a page that other windows show too
};

static Value sample() { return {{"player_info", Record{{"name", "yy_s2.清风"}, {"lv", 320}, {"vocation", 1}, {"sex", 0}}}}; }
PANEL(Panel_other_msg, .sample = sample);
