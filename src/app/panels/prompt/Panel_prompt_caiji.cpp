// Sun stones that the player may take for diamonds.
#include "app/manager/config/treasures.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/items.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/Com_listView.h"
#include "core/format.h"

// Offers sun stones for diamonds and uses one button both to pay and to close. A successful offer
// goes through onUpdate(), which fills a one-row list, works out the price and sets the button to
// pay; taken(), the callback of ask(), then hides the price and makes the button close the panel.
class Panel_prompt_caiji : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_prompt_caiji.csb"); }

    Value subject() const override { return offers_; }

    // The next offer may come while the last one still shows, paid or not.
    void onUpdate(const Value& offer) override {
        if (offer["result"] != 0) return;
        // Two offers may be alike, so subject() returns a running number that differs for each.
        ++offers_;
        // Set again each time, since taken() may have left the button closing the panel.
        widget.get<Button>("btn_ok").setTitle("钻石领取").onClick([this] { ask(C_2174_NULL, {}, [this] { taken(); }); });
        int count = offer["msg"]["intValue"].i();
        Com_listView(widget.get("list"), List{count}, [](Node cell, const Value& stones) {
            MyUtil::setItemInfo(cell.get("node_item"), {.id = "I5290001", .count = stones, .is_bind = true});
            cell.get<Text>("txt_name").set(formatText("太阳神石*%d", {stones}));
        });
        const double price = GameConfigManager::getFabaoConstValue("price")["value"].num() * count;
        widget.get<Text>("txt_cost").set(formatText("消耗：%d钻石", {price})).setVisible(true);
    }

private:
    void taken() {
        widget.get("txt_cost").setVisible(false);
        widget.get<Button>("btn_ok").setTitle("确定").onClick([this] { close(); });
    }

    int offers_ = 0;
};

static Value sample() { return {{"result", 0}, {"msg", Record{{"intValue", 3}}}}; }
PANEL(Panel_prompt_caiji, .layerLv = 3, .shade = 0, .sample = sample);
