// Illusion pets: skins of the battle pet, each activated with its item.
#include "app/manager/config/heros.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/panels/pets/pet_figure.h"
#include "app/ui/gear/skin_window.h"
#include "app/ui/window.h"

namespace {

int levelOf(const Value& id) {
    for (const Value& held : net().getHeroInfo()["fashion"].items())
        if (held["intValue"] == id) return held["intValue2"].i();
    return 0;
}

// A list that the answer leaves out reads as empty.
void storeActivation(const Value& answer) {
    for (const auto& [field, value] : answer.fields())
        if (!value.isList() || !value.empty()) net().setHeroInfoByKey(field, value);
    RedNodeManager::checkPetMainPoint();
}

}  // namespace

class Panel_pet_huanchong : public SkinWindow {
public:
    Panel_pet_huanchong()
        : SkinWindow({
              .layout = "uilayout/UI_pet_huanchong.csb",
              .backdrop = "imgbg/bg_huanchong.jpg",
              .promisesMore = true,
              .locksWhenWorn = true,
          }) {}

    void onOpen(const Value& args) override {
        on(EVENT_EYE_PET_CHANGE, [this] { updateUI(); });
        on(EVENT_PET_CHANGE, [this] { updateCheckBoxUI(); });
        SkinWindow::onOpen(args);
    }

private:
    std::vector<SkinEntry> listSkins() const override {
        std::vector<SkinEntry> skins;
        for (const Value& row : GameConfigManager::getHuanchong().items()) {
            const int level = levelOf(row["id"]);
            CostLine::Item cost = CostLine::of(row["items"]);
            cost.byQuality = cost.capped = true;
            skins.push_back(
                {.id = row["id"],
                 .row = row,
                 .icon = ItemConst::getItemIconPath(cost.id),
                 .level = level,
                 .cost = level < 1 ? cost : CostLine::Item{},
                 .attributes = row["magicId"],
                 .values = row["magicPar"],
                 .red = RedNodeManager::canActivateHuanChong(row)});
        }
        return skins;
    }

    Value wornId() const override { return net().getHeroInfo()["resId"]; }

    void askToRaise(const SkinEntry& skin) override {
        auto store = [redraw = whileOpen([this] { updateUI(); })](const Value& answer) mutable {
            storeActivation(answer);
            redraw();
        };
        ask(C_1190_IntIdMsg, {{"intValue", skin.id}}, {.store = store, .draw = [this] { showAsWorn(); }});
    }

    void askToWear(const Value& id) override { net().sendPbMsg(C_1175_IntIdMsg, {{"intValue", id}}); }

    void showFigure(Node place, const SkinEntry& skin) override { showPetFigure(place, skin.row); }
};
PANEL(Panel_pet_huanchong);
