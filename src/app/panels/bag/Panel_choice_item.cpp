// The player picks one of some items: {list = their records, clickCall = gets the chosen one}.
#include "app/manager/TipsManager.h"
#include "app/ui/window.h"

// Selecting a cell only remembers its record in chosen_; nothing reaches the caller until the
// button is tapped, so the choice can still be changed.
class Panel_choice_item : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_choice_equip.csb");
        ListOptions grid{.itemModel = Com_item::create(), .repeatX = 2, .repeatY = 4};
        Com_listView list(widget.get("list"), args["list"], grid, [](Com_item cell, const Value& item) {
            auto showTipAside = [](const Value& id) { TipsManager::show(id, {}, {}, true); };
            cell.set({.itemId = item["id"], .count = item["count"], .clickCall = showTipAside});
        });
        list.addSelectListener([this](Node, const Value& item) { chosen_ = item; });
        // Without clickCall the button does nothing, and without a choice it shows a message; the
        // window stays open in both cases. Otherwise clickCall receives the whole record from the
        // list, before the window closes.
        widget.get("btn_ok").onClick([this, clickCall = args["clickCall"]] {
            if (!clickCall) return;
            if (!chosen_) return net().showErrTxt("请选择装备");
            clickCall(chosen_);
            close();
        });
        return widget;
    }

private:
    // Nothing until the first selection.
    Value chosen_;
};

static Value sample() {
    List items;
    for (const char* id : {"YS3034001", "YS3035001", "YS3036001", "YS3037001", "YS3038001"}) items.push({{"id", id}, {"count", 1}});
    return {{"list", items}, {"clickCall", [] {}}};
}
constexpr PanelAlign kRightOfTheTip{.offset = {165, 0}};
PANEL(Panel_choice_item, .layerLv = 3, .align = kRightOfTheTip, .shade = 0, .sample = sample);
