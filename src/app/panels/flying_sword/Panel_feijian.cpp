// Flying swords: raised level by level, and ridden.
#include "app/manager/config/companions.h"
#include "app/manager/guide/hints.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/players/model.h"
#include "app/ui/raising/mount_page.h"
#include "app/ui/window.h"

// Fits the general mount page to flying swords: the constructor gives its layout and request, and
// the overrides tell it where levels, table rows and pictures come from. Answers to the player's
// own request pass through store(), while unasked changes pass through takePush(); both save with
// keep(). The skins have a window of their own, opened from here, and events tell this page when
// the ridden sword or the skins' red dot changes.
class Panel_feijian : public MountPage {
public:
    Panel_feijian()
        : MountPage({.layout = "uilayout/UI_feijian.csb",
                     .backdrop = "imgbg/img_feijian_bg.png",
                     .help = "feijian",
                     .request = C_3301_IntIdMsg,
                     .lackError = kLackError,
                     .marker = "%jian",
                     .stopStaysAfterRefusal = true,
                     .feedingHasDot = false}) {}

    void onOpen(const Value& args) override {
        widget.get("btn_huanhua").setVisible(true).onClick([] { LayerManager::open("Panel_feijian_huanhua"); });
        on(EVENT_FEIJIAN_SHOW_CHANGE, [this] { updateCheckBox(); });
        on(EVENT_FEIJIAN_HH_RED_POINT_UPDATE, [this] { updateRed(); });
        on(S_3301_Int2IdMsg, ifTold([this](const Value& body) { takePush(body); }));
        MountPage::onOpen(args);
    }

private:
    static constexpr char kLackError[] = "e_feijian_shop";

    Value recordOf(int type) const override { return net().getFeiJianList(type); }
    Value rowOf(int type, int level) const override { return GameConfigManager::getGameFeiJianByLevel(type, level); }
    bool canRise(int type) const override { return RedNodeManager::swordCanRise(type); }
    std::string slotPicture(int type) const override { return formatText("feijian_img_%d.png", {type}); }
    Value shownType() const override { return net().getFeiJianShowId(); }
    void askToShow(int type) override { askToRide(*this, type, MountKind::Sword); }

    int firstType() const override {
        // The types run from 1 without a gap, and the first one without a record ends the search.
        // If only the third of three swords can rise, the page opens at 3; if none can, at 1.
        for (int type = 1; recordOf(type); ++type)
            if (canRise(type)) return type;
        return 1;
    }

    bool maySend() override {
        // Without the item nothing is sent and the player is told why. Rows with a "tupoId" get a
        // plain message, the others the error that names the missing item.
        if (holdsStepItem(row())) return true;
        if (row()["tupoId"]) net().showErrTxt("道具不足");
        else net().showError(kLackError, List{row()["itemId"]});
        return false;
    }

    void keep(int type, const Value& change) const {
        // In these messages intValue is the level and intValue2 the experience within it.
        net().setFeiJianList(type, change["intValue"].i(), change["intValue2"].i());
        recordOf(type).set("exp", change["intValue2"].i());
    }

    void store(int type, const Value& answer) override {
        // An empty answer changes neither the record nor the red dots.
        if (!answer) return;
        // Saved first, so that the checks below run on the new level.
        keep(type, answer);
        GuideManager::checkStrongFeiJian();
        RedNodeManager::checkYuanSuFeiJian();
        RedNodeManager::checkYuanSu();
        RedNodeManager::checkQH();
    }

    // What the server tells unasked names no sword. It may end a run, but never sends a step of it.
    void takePush(const Value& change) {
        // Must come before keep(), which overwrites the level compared here: with level 4 stored,
        // a push of 5 ends the run, while a push of mere experience at level 4 lets it go on.
        if (change["intValue"].i() > levelOf(type())) auto_.stop();
        // As no sword is named, the change is booked on the one now selected.
        keep(type(), change);
        updateUI();
    }

    void updateRed() override {
        // The base page marks its own dots; the button to the skins is added here.
        MountPage::updateRed();
        RedNodeManager::showRed(widget.get("btn_huanhua"), RedNodeManager::checkFeijianHHLevelUp());
    }

    void showEffect() override {
        constexpr int kBehindAll = -100;
        // The negative x scale mirrors the figure.
        const Node figure = widget.get("node_effect").setScale({-1, 1});
        Look look = Look::own();
        // The player's own look with only the mount replaced, so the figure rides the sword on the
        // page, whichever one is really ridden.
        look.mount = row()["resId"].i();
        PlayerFigure(figure, {.demon = false,
                              .aura = false,
                              .isBig = false,
                              .dir = Const::DIR_DOWN_RIGHT,
                              .wingDir = Const::DIR_DOWN_RIGHT,
                              .offset = {},
                              .mountOffset = {20, -10},
                              .mountOrder = kBehindAll})
            .show(look);
        showStandIn(widget.get("node_mount"), look.mount, slotPicture(type()));
        flyIn(figure);
    }
};
PANEL(Panel_feijian);
