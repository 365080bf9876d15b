// The skins of the strange beasts: other mounts, activated and raised with their items.
#include "app/manager/config/companions.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/gear/skin_window.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"

// SkinWindow runs the list and the detail. listSkins turns the player's records into entries, and
// the other overrides draw them or send requests. After a raise the record is stored and the list
// is built anew from it.
class Panel_yishou_huanhua : public SkinWindow {
public:
    Panel_yishou_huanhua() : SkinWindow({.layout = "uilayout/UI_yishou_huanhua.csb", .backdrop = "imgbg/img_feijian_huanhua.png"}) {}

    void onOpen(const Value& args) override {
        on(EVENT_FEIJIAN_SHOW_CHANGE, [this] { updateCheckBoxUI(); });
        SkinWindow::onOpen(args);
    }

private:
    // At level 0 the cost stands in a whole sentence, coloured by whether the item is held. The
    // "%s" is passed through as text, leaving a place for CostLine to fill. From level 1 on the
    // item's quality gives the colour.
    static CostLine::Item costOf(const Value& step, int level) {
        CostLine::Item cost = CostLine::of(step["costType"]);
        const char* color = metColor(holds(cost.id, cost.need));
        if (level == 0) cost.pattern = LangConst("txt_yishou_txt_1", color, "%s");
        cost.byQuality = level > 0;
        return cost;
    }

    std::vector<SkinEntry> listSkins() const override {
        std::vector<SkinEntry> skins;
        for (const Value& record : net().getYiShouHHInfo().items()) {
            const Value id = record["type"];
            const int level = record["level"].i();
            auto rowAt = [&](double at) { return GameConfigManager::getGameYiShouHHByLevel(id, at); };
            // A skin at level 0 gives nothing yet, so its attributes stay empty, though its row
            // already supplies the picture.
            const Value gives = level > 0 ? rowAt(level) : Value();
            skins.push_back(
                {.id = id,
                 .row = rowAt(level),
                 .icon = ItemConst::getItemIconPath(rowAt(level)["headResId"], true),
                 .level = level,
                 .cost = costOf(stepFrom(level, rowAt), level),
                 .attributes = gives["magrgics"],
                 .values = gives["magrgicPars"],
                 .red = RedNodeManager::checkPetYiShouHHLevelUp(id)});
        }
        return skins;
    }

    // Skins and beasts share one shown id: Panel_pet_yishou reads the same value and asks through
    // the same askToRide. Showing one therefore replaces the other.
    Value wornId() const override { return net().getYiShouShowId(); }
    void askToWear(const Value& id) override { askToRide(*this, id, MountKind::Beast); }
    void showFigure(Node place, const SkinEntry& skin) override { showRider(place, skin); }

    void drawCell(Node cell, const SkinEntry& skin) override {
        SkinWindow::drawCell(cell, skin);
        cell.get("img_head").setGray(skin.level == 0);
        // Text is set only from level 1 on; at level 0 the status keeps what the base drew.
        if (skin.level > 0) cell.get<Text>("txt_status").set(formatText("+%d", {skin.level}));
    }

    void drawDetail(const SkinEntry& skin) override {
        SkinWindow::drawDetail(skin);
        const Node button = widget.get("btn_level");
        // Two marks share the button and are split by level. Before activation it shows whether
        // the cost can be paid; afterwards the red dot tells whether a raise is possible.
        showAffordable(button, skin.level == 0 && holds(skin.cost.id, skin.cost.need));
        RedNodeManager::showRed(button, skin.level > 0 && skin.red);
    }

    void askToRaise(const SkinEntry& skin) override {
        // The answer may come after the window was closed. Only the redraw and its event depend on
        // the window; the new record is stored in either case.
        auto redraw = whileOpen([this] {
            updateUI();
            net().dispatchEvent(EVENT_YISHOU_HH_RED_POINT_UPDATE);
        });
        auto store = [redraw](const Value& answer, const Value& sent) mutable {
            // The id comes from the request as sent, so the answer goes to the right skin even if
            // another was selected meanwhile. It is stored before redraw, which builds the list
            // from these records.
            net().setYiShouHHInfo(sent["intValue"], answer);
            redraw();
        };
        ask(C_3324_IntIdMsg, {{"intValue", skin.id}}, {.store = store});
    }
};
PANEL(Panel_yishou_huanhua);
