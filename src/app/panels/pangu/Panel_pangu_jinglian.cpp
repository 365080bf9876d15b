// Refining the Pangu slots: a second level of each, which costs two materials and gives attributes.
#include "app/manager/config/refine.h"
#include "app/manager/guide/growth.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/raising/place_levels.h"
#include "app/ui/raising/slot_picker.h"
#include "app/ui/window.h"

// Lets the player choose a slot and raise its refining level. The picker holds the choice and
// looks levels up in net(), so the panel keeps no copy of them. Another choice redraws just the
// attributes and costs, while a change in the bag or a raise also renews the levels and dots. This
// kind ties type 5 of the config table to the setter of the level, and serves both the lookups and
// the raising.
constexpr PlaceKind kPanGuRefining{5, &RefineState::setPanGuJingLianLevel};

class Panel_pangu_jinglian : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_pangu_jinglian.csb");
        MyUtil::downAndLoadTexture(widget.get("Image_1"), "imgbg/bg_pangu_jl.png", true);
        showWordedArt(widget.get("img_heading"), "title_pangu_jl.png", "精炼部位");
        MyUtil::bindHelp(widget.get("btn_desc"), "pgjl");
        auto levelOf = [](int slot) { return net().getPanGuJingLianLevel(slot); };
        // The picker has to exist before updateUI runs below, which asks it for the chosen slot.
        slots_ = SlotPicker(widget, SlotPicker::panGu(), levelOf, [this] { setCurPlaceShowInfo(); });
        widget.get("btn_up").onClick([this] { refine(); });
        on(EVENT_BAG_CHANGE, [this] { updateUI(); });
        updateUI();
        return widget;
    }

private:
    void updateUI() const {
        slots_.showLevels();
        slots_.showDots(GuideManager::canRefinePanGu);
        setCurPlaceShowInfo();
    }

    void setCurPlaceShowInfo() const {
        int slot = slots_.chosen();
        Value now = GameConfigManager::getGameKaiGuangCfgByTypeLv(kPanGuRefining.type, slots_.levelOf(slot));
        // No row one level up means that the slot is full: the mark appears and both costs
        // disappear.
        Value next = GameConfigManager::getGameKaiGuangCfgByTypeLv(kPanGuRefining.type, slots_.levelOf(slot) + 1);
        setAttrList("list_now", now, MyUtil::kValueColor);
        setAttrList("list_next", next, kMetColor);
        widget.get("img_full").setVisible(!next);

        // The price of a step is in the row of the level it starts from: going from 3 to 4 is paid
        // by row 3.
        Value costs = next ? costsAt(now, slot) : Value();
        showCost("img_item", "txt_cost_num", costs[1]);
        showCost("img_item_1", "txt_cost_num_1", costs[2]);
    }

    void setAttrList(const char* list, const Value& row, const char* color) const {
        // One row serves all slots, with columns for each: slot 4 reads "magic4" and "magicPar4".
        std::string column = std::to_string(slots_.chosen());
        widget.get<UIRichText>(list).setString(levelAttributes(row["magic" + column], row["magicPar" + column], color)).setVisible(bool(row));
    }

    void showCost(const char* icon, const char* count, const Value& cost) const {
        // The parent is hidden, so that the icon and its number go together.
        widget.get(icon).parent().setVisible(bool(cost));
        if (cost) showItemCost(widget.get(icon), widget.get<Text>(count), cost);
    }

    void refine() {
        // The panel may be gone when the raise succeeds. The dots outside it are checked anyway,
        // and drawing is left out if there is no widget.
        askToRaisePlace(*this, kPanGuRefining, slots_.chosen(), [this] {
            RedNodeManager::checkMainPanGu();
            RedNodeManager::checkPanGu();
            RedNodeManager::checkPanGuJingLian();
            if (widget) updateUI();
        });
    }

    SlotPicker slots_;
};
PANEL(Panel_pangu_jinglian, .layerLv = 3, .shade = 0);
