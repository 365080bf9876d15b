// The pages that tell of an event and lead to it.
#include "app/ui/art/worded_art.h"
#include "app/ui/events/poster_page.h"
#include "app/ui/window.h"

// Red packets.
class Panel_tyhd_hbfl : public PosterPage {
public:
    Panel_tyhd_hbfl() : PosterPage({.layout = "UI_tyhd_hbfl.csb", .button = "btn_get"}) {}

private:
    void go() override {
        LayerManager::open("Panel_hongbaofuli_base");
        close();
    }
};
PAGE(Panel_tyhd_hbfl, .daily = true);

// The beasts of the wild.
class Panel_tyhd_hhss : public PosterPage {
public:
    Panel_tyhd_hhss() : PosterPage({.layout = "UI_tyhd_hhss.csb", .button = "btn_get"}) {}

private:
    void go() override { enterWildBeasts(); }
};
PAGE(Panel_tyhd_hhss);

// The limited treasure hunt.
class Panel_tyhd_xsxb : public PosterPage {
public:
    Panel_tyhd_xsxb() : PosterPage({.layout = "UI_tyhd_xsxb.csb", .button = "btn_get", .asks = Asks::AtSelection}) {}

private:
    void draw() override {
        if (row()["id"] == Const::Activity_kf_xsxb) showWordedArt(widget.get("img_icon"), "imgscene/qdhd_xsxb_btn.png", "前往寻宝");
    }

    void go() override {
        close();
        LayerManager::open("Panel_xunbao_base");
    }
};
PAGE(Panel_tyhd_xsxb, .daily = true);

// The equipment that luck may bring.
class Panel_tyhd_xyzb : public PosterPage {
public:
    Panel_tyhd_xyzb() : PosterPage({.layout = "UI_tyhd_xyzb.csb", .rewards = "list"}) {}
};
PAGE(Panel_tyhd_xyzb);
