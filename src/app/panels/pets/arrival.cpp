// The bar that summons the first pet, and the pop-up of a pet or a new grade: {lv}.
#include "app/control/task/TaskControl.h"
#include "app/manager/config/heros.h"
#include "app/myutil/flights.h"
#include "app/panels/pets/pet_figure.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/players/obtain.h"
#include "app/ui/window.h"

// Fills for 3 seconds, then opens Panel_hero_get for level 1, sends the pet out and closes itself.
class Panel_hero_bar : public ObtainBar {
public:
    Panel_hero_bar() : ObtainBar("uilayout/UI_hero_bar.csb") {}

    void onOpen(const Value&) override {
        constexpr double kDelay = 3, kRest = 0.1;
        showWordedArt(widget.get("img_txt"), "", "正在召唤宠物");
        MyUtil::runBarAction(bar_, 0, 100, kDelay);
        // The extra 0.1 seconds let the full bar be seen: it fills by 3 seconds and the pop-up
        // comes at 3.1.
        timer_ = widget.after(kDelay + kRest, [this] {
            LayerManager::open("Panel_hero_get", {{"lv", 1}});
            net().sendPetOutAttack();
            close();
        });
    }

    // Closing the bar early cancels the timer, so neither the pop-up nor the sending out of the
    // pet follows later.
    void onClose(bool) override { widget.stopTimer(timer_); }

private:
    int timer_ = 0;
};
PANEL(Panel_hero_bar, .layerLv = 1, .align = PanelAlign{.offset = {0, 150}}, .openNoSound = 1, .closeNoDelay = true);

// Shows the figure and grade of the pet for a level, and resumes the main task when the pop-up for
// the first pet closes.
class Panel_hero_get : public ObtainPopup {
public:
    Panel_hero_get() : ObtainPopup("uilayout/UI_hero_get.csb") {}

    // The main task has waited for the first pet.
    void onClose(bool byDispose) override {
        // A disposal is no closing by the player, so it does not start the task.
        if (isFirst_ && !byDispose) TaskControl::beginAutoMainTask();
    }

private:
    void show(Node stage, const Value& args) override {
        const Value row = GameConfigManager::getHeroByLv(args["lv"]);
        // The mark is only ever set, not cleared: if the open pop-up goes on to show a later pet,
        // closing it still starts the main task.
        isFirst_ |= args["lv"] == 1;
        showWordedArt(widget.get("img_name"), formatText("gethero_%d.png", {row["jieji"].i()}),
                      formatText("%d阶 · %s", {row["jieji"].i(), row["name"]}));
        showPetFigure(stage, row);
    }

    bool isFirst_ = false;
};
PANEL(Panel_hero_get, .layerLv = 3, .shade = 1, .sample = [] { return Value{{"lv", 11}}; });
