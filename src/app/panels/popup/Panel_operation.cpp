// A menu of buttons, each with an action of CmdManager: the list of {name, type = the action, param}. Actions close it
// themselves where that is wanted.
#include "app/manager/CmdManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/ui/widgets/Com_listView.h"

// Makes one button for each entry and fits the background, the panel and the list to the number of
// rows. The panel handles no click itself: CmdManager ties the entry's type and param to the
// button, so a new kind of entry needs no change here.
class Panel_operation : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_operation.csb"); }

    void onOpen(const Value& entries) override {
        Node ground = widget.get("img_bg");
        Com_listView list(widget.get("list_tisheng"), entries, {.isUpDown = true}, [](Node cell, const Value& entry) {
            Button button = cell.get<Button>("btn_item");
            button.setTitle(entry["name"].str());
            CmdManager::addEventListenerTo(button, entry["type"].str(), entry["param"]);
        });
        constexpr float kEdge = 9;
        auto count = static_cast<float>(entries.size());
        // Gaps lie only between rows: three rows of 50 with a spacing of 4 make 158, and the edges
        // above and below bring the background to 176.
        float height = count * list.getItemSize().h + (count - 1) * list.spacing();
        ground.setSize({list.width(), height + 2 * kEdge});
        widget.setSize(ground.size());
        list.setSize({list.width(), height}).setY(kEdge);
    }
};

static Value sample() {
    return List{Record{{"name", "下架"}, {"type", "auctionDown"}, {"param", Record{{"id", "1"}}}},
                Record{{"name", "吆喝"}, {"type", "saySell"}, {"param", Record{{"realId", "1"}}}}};
}
PANEL(Panel_operation, .layerLv = 3, .shade = 1, .sample = sample);
