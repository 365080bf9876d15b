// The offers that are paid with real money.
#include "app/panels/offers/offer_window.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/window.h"

// Gives five offers their windows, which differ mainly in the settings they hand to OfferWindow:
// layout, button, clock and which entry of the reply holds the status. Asking, buying and claiming
// stay in the base class. Where an offer shows something other than one headline item, it
// overrides showGoods(), which the inherited draw() calls on each pass; extra steps hang on draw()
// or onClaimed().
class Panel_hd_cwxy : public OfferWindow {
public:
    Panel_hd_cwxy()
        : OfferWindow({.layout = "UI_hd_cwxy.csb", .clock = OfferClock::WhileStatusIsTime, .endlessFor = Const::Activity_zszf}) {}
};
PANEL(Panel_hd_cwxy, .sample = [] { return Const::Activity_cwxy; });

class Panel_hd_zbtq : public OfferWindow {
public:
    Panel_hd_zbtq() : OfferWindow({.layout = "UI_hd_aefg.csb"}) {}

private:
    // Replaces the inherited icon: the item is shown by name, and its details come from a tap on
    // the tip panel.
    void showGoods() override {
        bindHeadlineTip();
        widget.get<Text>("txt_name").set(ItemConst::getItemName(headline()[1]));
    }

    void draw() override {
        // The base must draw first. With no clock set, it hides both "Image_33" and "txt_time",
        // which are shown again below for the one activity that lasts for good.
        OfferWindow::draw();
        if (row()["id"] != Const::Activity_zbtq) return;
        widget.get("Image_33").setVisible(true);
        widget.get<Text>("txt_time").set("永久有效！").setVisible(true);
    }
};
PANEL(Panel_hd_zbtq, .sample = [] { return Const::Activity_zbtq; });

class Panel_hd_xyld : public OfferWindow {
public:
    Panel_hd_xyld()
        : OfferWindow({
              .layout = "UI_hd_xyld.csb",
              .clock = OfferClock::WhileUnbought,
              .endlessFor = Const::Activity_zzzl,
              .readsLastEntry = true,
          }) {}

private:
    // The package is shown whole here, not just its first reward.
    void showGoods() override { showPrizes(widget.get("list"), package()["rewardPar"]); }
};
PANEL(Panel_hd_xyld, .sample = [] { return Const::Activity_xyld; });

class Panel_hd_zzzl : public OfferWindow {
public:
    Panel_hd_zzzl()
        : OfferWindow({
              .layout = "UI_hd_zzzl.csb",
              .clock = OfferClock::WhileUnbought,
              .endlessFor = Const::Activity_zzzl,
              .readsLastEntry = true,
          }) {}

private:
    void showGoods() override {
        constexpr int kCursedWeapon = 470574;
        // The row decides the look. Activity_zzhw hides the icon and shows an effect, a name and a
        // tip instead; Activity_zzzl keeps the inherited icon and name.
        bool weapon = row()["id"] == Const::Activity_zzhw;
        widget.get("icon").setVisible(!weapon);
        widget.get("panel_tips").setVisible(weapon);
        if (row()["id"] == Const::Activity_zzzl) OfferWindow::showGoods();
        if (!weapon) return;
        MyUtil::showBinEffect(kCursedWeapon, widget.get("node_effect"));
        widget.get<Text>("txt_name").set(ItemConst::getItemName(headline()[1]));
        bindHeadlineTip();
    }
};
PANEL(Panel_hd_zzzl, .sample = [] { return Const::Activity_zzhw; });

class Panel_hd_jrbg : public OfferWindow {
public:
    Panel_hd_jrbg() : OfferWindow({.layout = "UI_hd_jrbg.csb", .button = "btn_get", .clock = OfferClock::WithActivity}) {}

private:
    void showGoods() override { showPrizes(widget.get("list_reward"), package()["rewardPar"]); }
    // claimPackage() calls this last, after the status and the HUD entry are settled, so closing
    // here cuts nothing short.
    void onClaimed() override { close(); }
};
PANEL(Panel_hd_jrbg, .daily = true, .sample = [] { return "kf_jrbg"; });
