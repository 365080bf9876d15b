// A function needs a VIP level or a privilege card: get that, or go to the NPC who does the same.
//
//     vip_type       1 a level, 2 a card          lv             which
//     sure_call      of the confirm button        cancel_call    of the NPC's button
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"

class Panel_vip_tips : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_vip_tips.csb"); }

    void onUpdate(const Value& args) override {
        constexpr int kCard = 2;
        const bool needsCard = args["vip_type"] == kCard;
        const Value function = LangConst["vip_open_parm"][args["vip_type"].i()];
        const Value needed = needsCard ? LangConst["vip_name"][args["lv"].i()] : args["lv"];
        const std::string requirement = formatText(function["vip_title"].str(), {needed.str()});
        const Value npc = GameConfigManager::getNpc(function["npc"]);
        const Value map = GameConfigManager::getMapInfo(npc["mapId"]);

        widget.get<Text>("txt_title").set(needsCard ? LangConst("vip_tips_title_1") : LangConst("vip_tips_title_2"));
        showWords(widget.get("txt_tips"), LangConst("vip_open_tips", requirement, function["name"]));
        showWords(widget.get("txt_action"), LangConst("vip_action_txt", map["name"], function["npc"], npc["name"]));
        showWords(widget.get("txt_open"), LangConst("vip_open", function["name"]));
        widget.get("btn_ok").onClick([this, args] { finish(args["sure_call"]); });
        widget.get("btn_npc").onClick([this, args, function] {
            net().fly2Npc(function["npc"], true);
            finish(args["cancel_call"]);
        });
    }

private:
    void finish(const Value& call) const {
        if (call) call();
        close();
    }
};
PANEL(Panel_vip_tips, .layerLv = 3, .shade = 1, .sample = [] { return Value(Record{{"vip_type", 2}, {"lv", 1}}); });
