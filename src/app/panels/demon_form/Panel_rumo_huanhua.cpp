// The appearances of the demon form, each activated once with its item.
#include "app/manager/config/companions.h"
#include "app/panels/demon_form/demon_form.h"
#include "app/ui/gear/skin_window.h"
#include "app/ui/window.h"

// SkinWindow shows the entries that listSkins() builds and calls back to wear or raise one. An
// entry's id is the demon type, so the requests are the same as those for the forms.
class Panel_rumo_huanhua : public SkinWindow {
public:
    Panel_rumo_huanhua()
        : SkinWindow({.layout = "uilayout/UI_rumo_huanhua.csb", .backdrop = "imgbg/rumo_bg_001.jpg", .promisesMore = true}) {}

    void onOpen(const Value& args) override {
        // After a successful activation storeDemonStep() sends EVENT_RUMO_UPGRADE, and it is this
        // handler that then brings the window up to date.
        on({EVENT_EYE_PET_CHANGE, EVENT_RUMO_UPGRADE}, [this] { updateUI(); });
        on(EVENT_RUMO_SHOW_HIDE, [this] { updateCheckBoxUI(); });
        SkinWindow::onOpen(args);
    }

private:
    // In the columns of a skin: an appearance's own "desc" is the pattern of a cost line.
    static Value asSkinRow(const Value& row) {
        // The two columns are changed in a copy, so the configured row keeps its own "desc". The
        // remaining columns come along, among them "bigResId" and "icon", which initPlayer()
        // needs.
        Value skin = row.copy();
        skin.set("nameResId", row["title"]);
        skin.set("desc", formatText("激活<font color='#00ff00'>%s</font>即可获得属性，并可作为入魔形象展示", {row["name"]}));
        return skin;
    }

    std::vector<SkinEntry> listSkins() const override {
        std::vector<SkinEntry> skins;
        for (const Value& row : GameConfigManager::getGameRuMoHuanHua().items()) {
            // Level 0 is an appearance not yet activated and carries the item as its cost. From
            // level 1 on the cost is an empty Item, since there is no second step to pay for.
            const int level = net().getRuMoInfo(row["type"])["level"].i();
            const CostLine::Item cost{.id = row["itemId"], .need = row["itemCount"].num(), .byQuality = true, .capped = true};
            skins.push_back(
                {.id = row["type"],
                 .row = asSkinRow(row),
                 .icon = row["icon"].str(),
                 .level = level,
                 .cost = level < 1 ? cost : CostLine::Item{},
                 .attributes = row["magicIds"],
                 .values = row["magicPars"],
                 .red = net().checkRuMoUpgrade(row["type"])});
        }
        return skins;
    }

    Value wornId() const override { return net().getRuMoShowType(); }
    void askToWear(const Value& id) override { sendHuanHua(*this, id); }
    // skin.row is the copy made by asSkinRow().
    void showFigure(Node place, const SkinEntry& skin) override { initPlayer(place, skin.row); }

    void askToRaise(const SkinEntry& skin) override {
        // The type is read from the message that was sent, so the callback holds no reference to
        // `skin`, which may be gone when the answer comes.
        auto store = [](const Value& answer, const Value& sent) { storeDemonStep(sent["intValue"], answer); };
        ask(C_3361_IntIdMsg, {{"intValue", skin.id}}, {.store = store});
    }
};
PANEL(Panel_rumo_huanhua);
