// The tip of one soul at one level, with the buttons of its opener: {id, level, actions, b_type}.
#include "app/manager/TipsManager.h"
#include "app/manager/config/levels.h"
#include "app/panels/soul_hunt/soul_view.h"
#include "app/ui/items/item_face.h"
#include "app/ui/widgets/tip_buttons.h"
#include "app/ui/window.h"

class Panel_liehun_tips : public Panel {
public:
    // Only loads the layout. The content is set in onUpdate(), so an open tip can be filled again
    // with another soul.
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("uilayout/UI_liehun_tips.csb"); }

    void onUpdate(const Value& args) override {
        constexpr float kSide = 96, kShouHunSide = 82;
        // An update without arguments keeps what is shown.
        if (!args) return;
        const SoulEdition& edition = editionOf(args["b_type"]);
        // May be empty when the edition has no such soul or level. Then the experience line is
        // hidden, the attribute list stays empty and "txt_no_atr" appears instead.
        const Value row = edition.levelRow(args["id"], args["level"].i());
        showItemName(widget.get("txt_name"), args["id"]);
        widget.get<Text>("txt_level").set(args["level"]);
        widget.get<UIRichText>("txt_exp")
            .setString(formatText("吞噬可得<font color='#00FF00'>%d</font>经验", {row["exp"].num()}))
            .setVisible(bool(row));

        // Editions are compared by address, which works because editionOf() and shouHun() hand out
        // references to the same shared object. A copy of an edition would get the wrong size
        // here.
        const float side = &edition == &shouHun() ? kShouHunSide : kSide;
        widget.get("img_icon").setSize({side, side});
        SoulView::showPortrait(widget, args["id"]);
        showAttributes(row["magic"]);
        showActions(args["actions"]);
    }

private:
    // A line has one colour: the attribute's own, where it has one.
    void showAttributes(const Value& magic) const {
        Com_listView(widget.get("list_atr"), magic, {.fadeIn = false}, [](Node cell, const Value& entry) {
            const char* color = GameConfigManager::getMagicCfg(entry[1])["sysColor"] ? "" : MyUtil::kNameColor;
            cell.get<UIRichText>("txt_atr").setString(
                MyUtil::getMagicAttrTxt(entry[1], SoulView::valueOf(entry), {.value_color = color, .colon = ":"}));
        });
        widget.get("txt_no_atr").setVisible(magic.empty());
    }

    // The opener decides which buttons there are and what they do; the tip adds only its own
    // close(), handed over as a callback.
    void showActions(const Value& actions) {
        showTipButtons(widget.get<ListView>("list_btn"), actions, [this] { close(); });
    }
};

// Arguments for showing the tip without an opener: the buttons do nothing, and "b_type" is left
// out.
static Value sample() {
    return {
        {"id", "LH0001003"}, {"level", 4}, {"actions", List{TipsManager::tipButton("吞噬", [] {}), SoulView::greenButton("拾取", [] {})}}};
}
PANEL(Panel_liehun_tips, .layerLv = 3, .shade = 1, .sample = sample);
