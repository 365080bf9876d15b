// The VIP maps of an NPC, and how much must have been recharged today: {par2 = the NPC}.
#include "app/manager/config/maps.h"
#include "app/myutil/colored.h"
#include "app/myutil/map_conditions.h"
#include "app/ui/answers.h"
#include "app/ui/maps/npc_dialog.h"
#include "app/ui/window.h"
#include "app/util.h"

// Lists the VIP maps of an NPC under the line that compares today's recharge with the sum needed.
// A change of that recharge runs onOpen again, which rebuilds the texts and the entrances
// together, so a map opens up while the window is in view. The window closes when the player dies.
class Panel_npcfun_vip : public NpcDialog {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_npcfun_vip.csb");
        on(EVENT_SELF_DEAD, [this] { close(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_todayrecharge_gold}, [this] { onOpen({}); }));
        return widget;
    }

    void onOpen(const Value& args) override {
        // The refresh passes no arguments, so the NPC of the first opening has to be kept.
        if (args["par2"]) npc_ = args["par2"];
        Value row = GameConfigManager::getVipMapEnter(npc_);
        widget.get<Text>("txt_title").set(row["titleName"]);
        widget.get<Text>("txt_desc1").set(row["desc1"]);
        widget.get<Text>("txt_desc2").set(row["desc2"]);
        widget.get<UIRichText>("txt_condition").setString(conditionOf(row));

        std::vector<Entrance> entrances;
        for (const Value& mapId : util::splitList(row["mapId"], ",").items()) {
            Value map = GameConfigManager::getMapInfo(mapId);
            if (!map) continue;
            entrances.push_back({.name = map["name"].str()});
            // A map whose conditions are not met is still listed, but without a way in.
            if (MyUtil::getMapJoinConditions(mapId).met) entrances.back().enter = [map] { net().flyByTransfer(map["transferId"]); };
        }
        showEntrances(std::move(entrances));
    }

private:
    static std::string conditionOf(const Value& row) {
        // An NPC without a needed sum gets an empty line.
        if (!row["needGold"]) return "";
        double today = net().getTodayRecharge().num();
        double needed = row["needGold"].num();
        const char* color = metColor(today >= needed);
        // With 30 recharged of 100 needed, the line ends in (30/100) in the colour for unmet.
        return row["enterCon"].str() + formatText("<font face='simhei.ttf' color='%s'>(%s/%s)</font>", {color, today, needed});
    }

    Value npc_;
};

static Value sample() { return {{"par2", "N5010101"}}; }
PANEL(Panel_npcfun_vip, .noTop = true, .daily = true, .sample = sample);
