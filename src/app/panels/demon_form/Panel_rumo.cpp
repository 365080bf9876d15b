// Demon forms: raised level by level, and one of them shows on the player. The first is bought with diamonds.
#include "app/manager/config/companions.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/panels/demon_form/demon_form.h"
#include "app/ui/players/model.h"
#include "app/ui/raising/mount_page.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"

// MountPage runs the page, and the overrides here supply the records, rows and requests of the
// demon forms. Types count from 1, and level 0 means not yet activated.
class Panel_rumo : public MountPage {
public:
    Panel_rumo()
        : MountPage({.layout = "uilayout/UI_rumo.csb",
                     .backdrop = "imgbg/rumo_bg.png",
                     .help = "rumo1",
                     .request = C_3361_IntIdMsg,
                     .lackError = "e_rumo3_err"}) {}

    void onOpen(const Value& args) override {
        widget.get("btn_huanhua").setVisible(true).onClick([] { LayerManager::open("Panel_rumo_huanhua"); });
        on(EVENT_RUMO_SHOW_HIDE, [this] { updateCheckBox(); });
        // storeDemonStep() sends EVENT_RUMO_UPGRADE, so a step made in the window of appearances
        // also updates the dot on this page's button.
        on({EVENT_YISHOU_HH_RED_POINT_UPDATE, EVENT_RUMO_UPGRADE}, [this] { updateRed(); });
        MountPage::onOpen(args);
    }

private:
    Value recordOf(int type) const override { return net().getRuMoInfo(type); }
    Value rowOf(int type, int level) const override { return GameConfigManager::getGameRuMoCfgByTypeLv(type, level); }
    void store(int type, const Value& answer) override { storeDemonStep(type, answer); }
    bool canRise(int type) const override { return net().checkRuMoUpgrade(type); }
    // The icon belongs to the row of the current level, so a slot's picture can change as the form
    // rises.
    std::string slotPicture(int type) const override { return rowOf(type, levelOf(type))["icon"].str(); }
    Value shownType() const override { return net().getRuMoShowType(); }
    void askToShow(int type) override { sendHuanHua(*this, type); }

    // A level may bring another look, but most steps leave the figure as it is.
    void showEffect() override {
        // The type is part of the key, so that two forms sharing one "bigResId" still count as
        // different looks.
        const Value look = List{type(), row()["bigResId"]};
        // The new look is stored in any case, and the figure is rebuilt just when it differs from
        // the old one. Rising from level 3 to 4 with the same "bigResId" leaves the stage
        // untouched.
        if (!std::exchange(look_, look).same(look)) initPlayer(widget.get("node_effect"), row());
    }

    void updateInfo() override {
        MountPage::updateInfo();
        // A form at level 0 has no stars to show, so their layer is hidden.
        lightStars(widget.get("lay_star").setVisible(levelOf(type()) > 0), starsOfStage(row()["showLv"].i()));
        showEffect();
    }

    void updateCostUI() override {
        // The base goes first, since the lines below write the diamond price over its cost text.
        MountPage::updateCostUI();
        // Only type 1 at level 0 is paid for with diamonds; other types and later levels keep what
        // the base has shown.
        if (type() != 1 || levelOf(1) > 0) return;
        const Value price = row()["tupoCount"];
        const bool held = hasDiamonds(price);
        CostLine(widget.get("txt_active_cost")).showText(LangConst("rumo_cost", metColor(held), price));
        showAffordable(widget.get("btn_active"), held);
    }

    void updateRed() override {
        MountPage::updateRed();
        bool red = false;
        // One appearance that can be raised is enough to light the button; once red is true,
        // canRise() is no longer asked.
        for (const Value& appearance : GameConfigManager::getGameRuMoHuanHua().items()) red = red || canRise(appearance["type"].i());
        RedNodeManager::showRed(widget.get("btn_huanhua"), red);
    }

    // Empty at first, so the first form shown gets its figure.
    Value look_;                                   // the form and the effect on the stage
};
PANEL(Panel_rumo);
