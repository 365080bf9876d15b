// The skins of the flying swords: other mounts, each activated with its item.
#include "app/manager/config/companions.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/ui/gear/skin_window.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"

// Lists the sword skins with level, price and attributes, and leaves their display to the general
// skin window. listSkins() builds the entries afresh from the table and the player's record, and a
// change of the red dots redraws the window. Wearing goes through the same ride request and the
// same shown id as the swords themselves, so a skin and a sword take each other's place.
class Panel_feijian_huanhua : public SkinWindow {
public:
    Panel_feijian_huanhua() : SkinWindow({.layout = "uilayout/UI_feijian_huanhua.csb", .backdrop = "imgbg/img_feijian_huanhua.png"}) {}

    void onOpen(const Value& args) override {
        on(EVENT_FEIJIAN_HH_RED_POINT_UPDATE, [this] { updateUI(); });
        on(EVENT_FEIJIAN_SHOW_CHANGE, [this] { updateCheckBoxUI(); });
        SkinWindow::onOpen(args);
        showScrollHint(list_, widget.get("img_arrow"));
    }

private:
    std::vector<SkinEntry> listSkins() const override {
        std::vector<SkinEntry> skins;
        for (const Value& first : GameConfigManager::getGameFeiJianHuanHuaNor().items()) {
            const Value id = first["skinId"];
            // Level 0 stands for a skin not yet activated.
            const int level = net().getFeiJianHHList()[id]["level"].i();
            auto rowAt = [&](double at) { return GameConfigManager::getGameFeiJianHuanHuaBySkinId(id, at); };
            // Looked up only from level 1 on, so a skin not yet activated has no attributes to
            // list.
            const Value gives = level > 0 ? rowAt(level) : Value();
            // The price comes from the row that stepFrom picks for the present level, through the
            // lookup passed to it.
            CostLine::Item cost = CostLine::of(stepFrom(level, rowAt)["costType"]);
            cost.pattern = level > 0 ? "使用道具%s进阶" : "使用道具%s激活";
            skins.push_back(
                {.id = id,
                 .row = first,
                 .icon = ItemConst::getItemIconPath(first["costType"][1], true),
                 .level = level,
                 .cost = cost,
                 .attributes = gives["magrgics"],
                 .values = gives["magrgicPars"],
                 .red = RedNodeManager::checkFeijianHHLevelUp(id)});
        }
        return skins;
    }

    Value wornId() const override { return net().getFeiJianShowId(); }
    void askToWear(const Value& id) override { askToRide(*this, id, MountKind::Sword); }
    void showFigure(Node place, const SkinEntry& skin) override { showRider(place, skin); }

    void askToRaise(const SkinEntry& skin) override {
        // The item is counted before asking, so a lack of it costs no request, only a message.
        if (holds(skin.cost.id, skin.cost.need)) ask(C_3305_IntIdMsg, {{"intValue", skin.id}});
        else net().showErrTxt("道具不足");
    }
};
PANEL(Panel_feijian_huanhua);
