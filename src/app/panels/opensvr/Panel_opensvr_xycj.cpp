// The lucky wheel of a new or merged server: nine prizes, each to be won once.
#include <algorithm>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/myutil/colored.h"
#include "app/ui/draws/WheelControl.h"
#include "app/ui/draws/draw_round.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/window.h"

// Carries a draw from the button to the prize through two helpers. start() hands the activity to
// round_, which calls back roll() with a slot; wheel_ then turns the disc and reports its stop to
// round_.finish(). Replies set count_, on which the button and the activity's status depend.
// Selecting or leaving the page gives up the round and puts the wheel back to its start.
class Panel_opensvr_xycj : public ActivityPage {
public:
    Panel_opensvr_xycj() : ActivityPage({.layout = "UI_opensvr_xingyunchoujiang.csb", .storesStatuses = false}) {}

private:
    static constexpr int kSlots = 9;

    void build() override {
        disc_ = widget.get("img_zhuanpan");
        MyUtil::downAndLoadTexture(disc_, "imgbg/kfhd_xycj_zp.png", true);
        MyUtil::downAndLoadTexture(widget.get("zhizhen"), "imgbg/kfhd_xycj_zz.png", true);
        Value prizes = GameConfigManager::getKaiFuZhuanPanCfg(activityId());
        for (int slot = 1; slot <= kSlots; ++slot)
            MyUtil::setItemInfo(boxOf(slot), {.id = prizes[slot]["itemId"], .count = prizes[slot]["itemCount"]});

        auto rollTo = [this](int slot) { return roll(slot); };
        // Reports the status as if one draw fewer were left, while count_ itself stays unchanged
        // until the next reply sets it.
        auto countDraw = [this] { tellDraws(count_ - 1); };
        round_ = DrawRound(*this, {.roll = rollTo, .rolled = countDraw, .askAgain = [this](auto answered) { query(answered); }});
        widget.every(0, [this](double seconds) { wheel_.updateWheel(seconds); });
        widget.get("btn_start").onClick([this] { start(); });
    }

    void onSelected() override { resetWheel(); }
    void onLeft() override { resetWheel(); }

    void resetWheel() {
        // The round is given up first, as the turn that would have called finish() ends with the
        // old WheelControl. Disc and boxes go back to 0 together, since the boxes hang on the disc
        // and turn with it.
        round_.abandon();
        disc_.setRotation(0);
        turnBoxes(0);
        wheel_ = WheelControl(disc_, kSlots);
    }

    void onReply(const Value& reply) override {
        count_ = std::max(reply["count"].i(), 0);
        tellDraws(count_);
    }

    void draw() override {
        // An entry under the slot's number means that its prize has been won, and greys the icon.
        for (int slot = 1; slot <= kSlots; ++slot) MyUtil::getItemIcon(boxOf(slot)).setGray(bool(entryOf(std::to_string(slot))));
        MyUtil::setButtonEnable(widget.get("btn_start"), count_ > 0);
        Value missing = reply()["time"];
        widget.get<UIRichText>("txt_cost").setString(missing.num() > 0 ? LangConst("txt_kfhd_kfzp3", missing) : "");
        widget.get<UIRichText>("txt_times").setString(LangConst("txt_kfhd_kfzp1", metColor(count_ > 0), reply()["count"].i()));
    }

    void start() {
        if (count_ <= 0) return;
        // A wheel still in motion answers with a message and no second round is started. Without
        // draws left the click does nothing.
        if (wheel_.state != WheelControl::kRest) net().showErrTxt(LangConst("txt_kfhd_kfzp2"));
        else round_.start(activityId(), subRows()[1]["id"]);
    }

    bool roll(int slot) {
        // False refuses a slot that the disc doesn't have, before anything has moved.
        if (slot < 1 || slot > kSlots) return false;
        // The boxes are turned ahead of time by the slot's share of the circle: slot 1 by 0
        // degrees, slot 4 by 360 x 3 / 9 = 120.
        turnBoxes(360.0f * static_cast<float>(slot - 1) / kSlots);     // they stand upright when the wheel has stopped
        wheel_.rollWheel(slot, [this] { round_.finish(); });
        return true;
    }

    void turnBoxes(float degrees) const {
        for (int slot = 1; slot <= kSlots; ++slot) boxOf(slot).setRotation(degrees);
    }

    void tellDraws(int left) const {
        ActiveManager::updateActiveStatus(activityId(), left > 0 ? Const::Active_CanGet : Const::Active_NotGet, true);
    }
    Node boxOf(int slot) const { return disc_.get("img_" + std::to_string(slot)); }

    Node disc_;
    WheelControl wheel_;
    DrawRound round_;
    int count_ = 0;                                // draws left
};
PAGE(Panel_opensvr_xycj);
