// The spirit pet, which picks up drops for a time; without one, where it can be had.
#include "app/AppUtil.h"
#include "app/manager/config/companions.h"
#include "app/panels/pets/pet_figure.h"
#include "app/server_days.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/gear/skin_window.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "core/durations.h"

namespace {

constexpr int kFirstWelfareDay = 8;                // before it the gift packs sell the pet

// On days 1 to 7 of the server the link opens Panel_hd_sclb_base at the gift packs; from day 8 on
// it opens Panel_hd_kgfl.
void openOffer() {
    constexpr int kGiftPacks = 5;
    if (game::getSvrOpenDay() < kFirstWelfareDay) LayerManager::open("Panel_hd_sclb_base", {{"type", kGiftPacks}});
    else LayerManager::open("Panel_hd_kgfl");
}

// Given to the countdown as its formatter, so it turns the seconds left into hours, minutes and
// seconds again and again. Whole days are handled in showActive.
std::string clockText(double seconds) {
    const AppUtil::Duration left = AppUtil::durationParts(seconds);
    return LangConst("recyledesc0") + formatText("%02d时%02d分%02d秒", {left.hours, left.minutes, left.seconds});
}

}  // namespace

// The page follows one record, net().eyePet. Time left in it selects the active half, otherwise
// the offer is shown, and EVENT_EYE_PET_CHANGE repeats that decision.
class Panel_pet_lingchong : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_pet_lingchong.csb");
        MyUtil::downAndLoadTexture(widget.get("img_petbg"), "imgbg/lingchong_bg.jpg", true);
        widget.get("kgfl_txt").onClick(openOffer);
        widget.get("btn_pet_shengji").onClick([] { net().sendPbMsg(C_1186_NULL); });
        // The flag is inverted: auto1 is 0 while the pet picks up. askToPickUp sends it the same
        // way, 0 for on and 1 for off.
        auto isPickingUp = [] { return net().eyePet["auto1"].i() == 0; };
        picksUp_ = ShowBox(widget.get<CheckBox>("check_player"),
                           {.isOn = isPickingUp, .ask = [this](bool on) { askToPickUp(on); }, .label = widget.get("txt")});
        return widget;
    }

    void onOpen(const Value&) override {
        const Value row = GameConfigManager::getSpritePet("SH001");
        showWordedArt(widget.get("pet_title"), row["title"].str(), row["name"].str());
        showPetFigure(widget.get("node_bineffc"), row, {-40, 0});
        widget.get<UIRichText>("node_lbr").setString(companionAttributes(util::splitList(row["magicId"]), util::splitList(row["magicPar"])));
        on(EVENT_EYE_PET_CHANGE, [this] { updateUI(); });
        updateUI();
    }

private:
    void updateUI() {
        if (net().eyePet["time"].num() > 0) showActive();
        else showUnActive();
    }

    void askToPickUp(bool picksUp) {
        constexpr int kPlayerPicksUp = 1;
        // Nothing is stored here. The box takes its state from eyePet again when showActive
        // updates it.
        ask(C_1187_Int2IdMsg, {{"intValue", kPlayerPicksUp}, {"intValue2", picksUp ? 0 : 1}});
    }

    void showActive() {
        const Value& pet = net().eyePet;
        widget.get("Active").setVisible(true);
        widget.get("unActive").setVisible(false);
        picksUp_.update();
        const bool rests = pet["status"] == Const::HERO_REST;
        // The button names what a click would do, not the present state: a resting pet gets 出战,
        // one that is out gets 召回.
        showWordedArt(widget.get("img_bg_shengjie"), rests ? "btn_cz.png" : "btn_rest.png", rests ? "出战" : "召回");

        // The record holds the milliseconds that were left at gameTime, so the time passed since
        // then is taken off. With 90000 left and gameTime 20000 ago, 70 seconds remain.
        const double left = (pet["time"].num() - (game::getTime() - pet["gameTime"].num())) / 1000;
        const Text time = widget.get<Text>("txt_time");
        // The page may be redrawn while a countdown runs. The old one has to stop, or it would go
        // on writing over the new text.
        MyUtil::stopCountDown(time);
        // Above one day only the days are written and no countdown starts. Below that the clock
        // runs and switches to the offer at its end.
        if (left > kDaySeconds) time.set(LangConst("recyledesc0") + formatText("%d天", {left / kDaySeconds}));
        else if (left > 0) MyUtil::showCountDown(time, left, clockText, [this] { showUnActive(); });
    }

    void showUnActive() const {
        constexpr int kWednesday = 3;
        const int day = game::getSvrOpenDay();
        // Day 8 still counts as offered whatever the weekday, though openOffer already leads to
        // the other window then. From day 9 on the offer shows on Wednesdays only, with a tip on
        // other days.
        const bool offered = day <= kFirstWelfareDay || AppUtil::getWeek(net().getServerTimeSecond()) == kWednesday;
        widget.get("Active").setVisible(false);
        widget.get("unActive").setVisible(true);
        widget.get("panel_wk").setVisible(offered);
        widget.get<Text>("tips").set(LangConst("lingchong_1")).setVisible(!offered);
        widget.get<Text>("tips_1").set(LangConst(day < kFirstWelfareDay ? Key("lingchong_2") : Key("lingchong_4")));
    }

    ShowBox picksUp_;
};
PANEL(Panel_pet_lingchong);
