// The gift boxes that wait, above the tip ball that was tapped. Any touch closes it.
#include "app/ui/widgets/fit_to_rows.h"
#include "app/ui/window.h"

// Lists the gift boxes held by net(), one button each; a press asks the server to open that box
// and closes the panel. The background is sized after the list and then placed over the node given
// in args.
class Panel_giftlist : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_gift_list.csb");
        MyUtil::clickOtherPlace(widget, [this] { close(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        constexpr float kMargin = 10;
        auto list = widget.get<ListView>("list_gift");
        Node ground = widget.get("img_bg");
        fitToRows(list, net().getGiftList().size());
        list.setAnchor({0, 0}).setPosition(kMargin, kMargin);
        // Reads the height that fitToRows() has just set: a list 200 high gives 220. The
        // bottom-centre anchor makes the background grow upwards.
        ground.setSize({ground.width(), list.height() + 2 * kMargin}).setAnchor({0.5f, 0});
        Com_listView(list, net().getGiftList(), [this](Node cell, const Value& box) {
            cell.get<Button>("btn_gift").setTitle(LangConst["gift_box_type"][box["boxType"]].str()).onClick([this, box] {
                net().sendOpenGiftBox(box["boxId"], box["boxType"]);
                close();
            });
        });
        // Takes the middle of the ball's top edge. Without a node the layout's position stays.
        if (Node ball{args["node"]}) ground.setPosition(widget.toLocal(ball.toWorld({ball.width() / 2, ball.height()})));
    }
};
PANEL(Panel_giftlist, .layerLv = 3, .openNoSound = 1, .esc = true, .sampleCommand = "gmgiftbox");
