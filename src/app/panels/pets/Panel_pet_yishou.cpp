// Strange beasts: fed level by level, and ridden.
#include "app/manager/config/companions.h"
#include "app/manager/guide/hints.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/creatures.h"
#include "app/ui/players/model.h"
#include "app/ui/raising/mount_page.h"
#include "app/ui/window.h"

// MountPage runs the page; the overrides supply the records, level rows, pictures and requests of
// the beasts. Only the figure is drawn in a way of its own, since a mount may have no art for the
// rider's model.
class Panel_pet_yishou : public MountPage {
public:
    Panel_pet_yishou()
        : MountPage({.layout = "uilayout/UI_pet_yishou.csb",
                     .backdrop = "imgbg/img_yishou_bg.jpg",
                     .help = "yishou",
                     .request = C_3321_IntIdMsg,
                     .lackError = "e_yishou_shop"}) {}

    void onOpen(const Value& args) override {
        on(EVENT_FEIJIAN_SHOW_CHANGE, [this] { updateCheckBox(); });
        // Panel_yishou_huanhua sends this event after a skin was raised, so the dot here follows
        // while both windows are open.
        on(EVENT_YISHOU_HH_RED_POINT_UPDATE, [this] { updateRed(); });
        MountPage::onOpen(args);
    }

private:
    Value recordOf(int type) const override { return net().getYiShouInfo(type); }
    Value rowOf(int type, int level) const override { return GameConfigManager::getGameYiShouByLevel(type, level); }
    bool canRise(int type) const override { return RedNodeManager::checkPetYiShouLevevUp(type); }
    std::string slotPicture(int type) const override { return formatText("yishou_img_%d.png", {type}); }
    Value shownType() const override { return net().getYiShouShowId(); }
    void askToShow(int type) override { askToRide(*this, type, MountKind::Beast); }

    void store(int type, const Value& answer) override {
        // The record is stored first, because the dots and the hint after it are to be worked out
        // from the new level.
        net().setYiShouInfo(type, answer);
        RedNodeManager::checkPetMainPoint();
        GuideManager::checkStrongYiShou();
    }

    // Painted, on the dais of the player.
    void showBeside(const Value& mount) {
        constexpr Vec2 kAside{52, -16};
        const Node beast = MyUtil::showCreature(widget.get("node_mount"), mount, row()["name"]);
        // The painted beast brings a dais of its own. It is removed, as the player's figure beside
        // it already stands on one.
        beast.removeChild("dais");
        // The shift is added to the position showCreature chose, so the creature's own placing is
        // kept.
        beast.setPosition(beast.position() + kAside);
    }

    void showEffect() override {
        const Node figure = widget.get("node_effect");
        const Value mount = row()["resId"];
        MyUtil::showSelfPlayerModal(figure, {.dir = Const::DIR_DOWN_RIGHT, .feiJianId = mount, .feijian_offX = 0, .feijian_offY = -20});
        // The player is drawn with the mount's id in either case. Where no art exists for that id,
        // the painted beast is added to the scene.
        if (!hasArt(mount)) showBeside(mount);
        flyIn(figure);
    }
};
PANEL(Panel_pet_yishou);
