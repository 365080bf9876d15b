// Buys further cells for the bag of the stone mine. "max_num" of them are for sale.
#include <algorithm>

#include "app/ui/gear/mine_cells.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

class Panel_gem_kuozhan : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("uilayout/UI_unclock_bagitem.csb");
        auto countChanged = [this](int count) { showPrice(count); };
        count_ = CountPicker(
            widget.get("img_input"),
            {.most = std::max(1, args["max_num"].i()), .atLeast = "以减小至最小值", .atMost = "已达最大购买数量", .changed = countChanged});
        widget.get("btn_ok").onClick([this] { buy(); });
        widget.get("btn_cancel").onClick([this] { close(); });
        return widget;
    }

private:
    void showPrice(int count) const {
        followWords(widget.get("txt_cost"),
                    [count] { return formatText("%s扩展<font color='#ff42f8'>%d格</font>", {MineCells::priceText(count), count}); });
    }

    // The new size comes as a value of the player.
    void buy() {
        ask(C_309_ItemExpand, MineCells::request(count_.count()), {.store = [] {}});
        close();
    }

    CountPicker count_;
};
PANEL(Panel_gem_kuozhan, .layerLv = 3, .shade = 0, .sample = [] { return Value{{"max_num", 24}}; });
