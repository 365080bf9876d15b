// The discounted treasure hunt: how often the player has hunted during the carnival, and what that has saved.
#include "app/ui/events/poster_page.h"
#include "app/ui/window.h"

class Panel_xbkh_bzxb : public PosterPage {
public:
    Panel_xbkh_bzxb() : PosterPage({.layout = "UI_xbkh_bzxb.csb", .button = "btn_get", .asks = Asks::AtSelection}) {}

private:
    void draw() override {
        constexpr int kSavedByAHunt = 40;          // a fifth of 200 diamonds
        double hunts = reply()["count"].num();
        widget.get<Text>("txt_count_value").set(formatText("%d次", {hunts}));
        widget.get<Text>("txt_num_value").set(hunts * kSavedByAHunt);
        Layout::arrange(widget.get("lay_sums"));
    }

    void go() override {
        close();
        LayerManager::open("Panel_xunbao_base");
    }
};
PAGE(Panel_xbkh_bzxb);
