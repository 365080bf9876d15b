// The way into a map on which the primordial spirit's equipment drops, for fairy power: {par2 = the NPC}.
#include "app/manager/config/maps.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/maps/map_entry.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

class Panel_yuanshen_npc : public Panel {
public:
    Node init(const Value& args) override {
        Value entry = GameConfigManager::getMapEnter(args["par2"]);
        // An NPC without a map entry gives an empty node, and no layout is loaded.
        if (!entry) return {};
        widget = LayerManager::LoadWidget("uilayout/UI_yuanshen_npc.csb");
        showMapEntry(widget, entry);
        // The cost is looked up once and copied into the text function, which works out the colour
        // from hasXianli(cost) on each call.
        double cost = mapConditionValue(entry["mapIds"], Const::checkXianli).num();
        followWords(widget.get("Node_1"), [cost] {
            return formatText("<font>消耗仙力：</font><font color = '%s'>%s</font>", {metColor(hasXianli(cost)), cost});
        });
        // The handler keeps its own copy of the map ids, because entry is a local of init and is
        // gone by the time of a click.
        widget.get("btn_enter").onClick([this, map = entry["mapIds"]] {
            net().enterMapCostItem(map);
            close();
        });
        return widget;
    }
};

static Value sample() { return {{"par1", 1}, {"par2", "N1010191"}}; }
PANEL(Panel_yuanshen_npc, .noTop = true, .sample = sample);
