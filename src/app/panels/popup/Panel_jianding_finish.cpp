// Shows a precious item that was identified: {item_id}. What it changed in the bag waits until this closes.
#include "app/const/ItemConst.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/items.h"
#include "app/net/NetClient.h"
#include "engine/actions.h"

// Fills in the name, colour and icon of the item it is given while the background springs up from
// 0.3 of its size, and leaves the follow-up in the net client to the moment of closing.
class Panel_jianding_finish : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_jianding_finish.csb"); }

    void onOpen(const Value& args) override {
        Value item = args["item_id"];
        // Without an item there is nothing to draw, so it closes before a text or the button is
        // set up.
        if (!item) return close();
        auto shown = ItemConst::getNameAndColor(item);
        widget.get<Text>("txt_name").set(shown.name).setColor(shown.color);
        MyUtil::setItemInfo(widget.get("node_item"), {.id = item});
        widget.get("btn_ok").onClick([this] { close(); });
        Node bg = widget.get("bg");
        bg.setScale(0.3f).setOpacity(0);
        bg.run(act::together({act::fadeIn(0.15), act::backOut(act::scaleTo(0.3, 1))}));
    }

    void onClose(bool byDispose) override {
        // Disposal is no dismissal by the player, so the check is skipped then.
        if (!byDispose) net().checkChouJiangTips();
    }
};

static Value sample() { return {{"item_id", "I4000002"}}; }
PANEL(Panel_jianding_finish, .layerLv = 3, .shade = 0, .esc = true, .sample = sample);
