// The Pangu gear: twelve slots that rise to level 10, around the player in the aura of the suit's next level.
#include "app/const/system_ids.h"
#include "app/manager/config/refine.h"
#include "app/manager/guide/growth.h"
#include "app/manager/opening/FunManager.h"
#include "app/ui/raising/slot_level_page.h"
#include "app/ui/window.h"

using GameConfigManager::getPanGuSuitByLv;

// Puts the player's figure and the suit's aura on top of the shared page of slots. init and each
// handled level change end in setPlayerModeEffect, which shows the aura of the next suit level, or
// of the present one at the top. The suit's tips join a block for the present level to one for the
// next. This function makes such a block: none for level 0 or below, and the skill in purple once
// the suit is complete at that level, in grey before.
static std::string getSuitDescByLevel(const SetText& suit, int level) {
    if (level <= 0) return SetText::kNone;
    std::string block = formatText("<font color='#FFDE78'>全身盘古神装等级Lv.%s(%d/12)</font><br/>%s",
                                   {level, suit.count(level), suit.names(level)});
    const char* color = suit.complete(level) ? "#e721ff" : "#AAAAAA";
    return block + formatText("<br/><font color='%s'>%s</font>", {color, getPanGuSuitByLv(level)["tipsskill"]});
}

class Panel_pangu : public SlotLevelPage {
public:
    Panel_pangu()
        : SlotLevelPage({
              .layout = "uilayout/UI_pangu.csb",
              .background = "imgbg/img_pangu_bg.jpg",
              .slots = SlotPicker::panGu(),
              .container = ItemConst::equipIndex,
              .event = EVENT_PANGU_LV_CHANGE,
              .canRise = GuideManager::canRaisePanGu,
          }) {}

    Node init(const Value& args) override {
        // The base class goes first, since the lines below look for their nodes in the widget.
        SlotLevelPage::init(args);
        figure_ = widget.get("node_effect");
        PlayerFigure(figure_, {.mount = false, .demon = false, .aura = false}).showOwn();
        Node refine = widget.get("btn_jinglian").setVisible(FunManager::isOpenById(SystemId::kPanguRefining));
        refine.onClick([] { LayerManager::open("Panel_pangu_jinglian"); });
        // Comes after the button is shown or hidden, so that its row is laid out for the buttons
        // that remain.
        Layout::arrange(refine.parent());
        setPlayerModeEffect();
        return widget;
    }

private:
    int levelOf(int slot) const override { return net().getPanGuEquipByIndex(slot); }
    Value rowAt(int slot, int level) const override { return GameConfigManager::getPanGuCfgByIndexAndLv(slot, level); }

    void handleLevelChanged() override {
        SlotLevelPage::handleLevelChanged();
        setPlayerModeEffect();
    }

    void setPlayerModeEffect() {
        // At suit level 3 the row of level 4 is shown, with img_next as its mark. When no higher
        // row exists, the present one is shown without the mark.
        int level = net().getPanGuSuitLv();
        Value next = getPanGuSuitByLv(level + 1);
        Value suit = next ? next : getPanGuSuitByLv(level);
        figure_.get("img_next").setVisible(bool(next));
        widget.get<Text>("txt_aura").set(suit["effectName"]);
        // Levels may share an effect. Leaving here keeps it playing without a restart, while the
        // name above has been renewed already.
        if (suit["effect"] == effect_) return;
        effect_ = suit["effect"];
        MyUtil::removeBinEffectFrom(figure_);
        MyUtil::showBinEffect(effect_, figure_, {.offset = {0, -40}});
    }

    void showSuitDesc() override {
        SetText suit = withSlots({.perLine = 6});
        // The lowest slot sets the suit's level: with one slot at 3 and the others at 5, the
        // blocks describe levels 3 and 4.
        int level = suit.lowest();
        Value next = getPanGuSuitByLv(level + 1);
        std::string text = getSuitDescByLevel(suit, level);
        if (next) text += "<br/>" + getSuitDescByLevel(suit, level + 1);
        // The figure is hidden while the tips are open, and closeFun brings it back. That function
        // holds its own copy of the node and doesn't need the page.
        figure_.setVisible(false);
        LayerManager::open(
            "Panel_touch_tips",
            {{"title", "盘古神装套装"},
             {"desc", text},
             {"effect", next["effect"]},
             {"effect_name", "下阶龙佑预览"},
             {"offsetY", level != 0 ? 20 : 0},
             {"closeFun", [figure = figure_] { figure.setVisible(true); }}});
    }

    Node figure_;
    Value effect_;                                 // that plays on it
};
PANEL(Panel_pangu);
