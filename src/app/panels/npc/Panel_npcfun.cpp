// The maps that an NPC sends the player to: {par2 = the NPC, par3 = the command that led there}.
#include "app/const/Const.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/maps.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/costs.h"
#include "app/myutil/map_conditions.h"
#include "app/ui/maps/npc_dialog.h"
#include "app/ui/window.h"
#include "app/util.h"

// Turns the NPC's list of map ids into entrances and sends the player through the chosen one. The
// wish read from par3 marks one map and may name a spot on it. Whether a map can be entered is
// settled while the entrances are built, and how it is entered only at the click.
class Panel_npcfun : public NpcDialog {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_npcfunction.csb"); }

    void onOpen(const Value& args) override {
        Wish wish = wishOf(args["par3"]);
        std::vector<Entrance> entrances;
        for (const Value& mapId : util::splitList(GameConfigManager::getMapEnter(args["par2"])["mapIds"], ",").items())
            if (Value map = GameConfigManager::getMapInfo(mapId)) entrances.push_back(entranceTo(map, wish));
        showPlace(args["par2"]);
        showEntrances(std::move(entrances));
    }

private:
    static Entrance entranceTo(const Value& map, const Wish& wish) {
        Entrance entrance{.name = map["name"].str(), .marked = map["id"] == wish.mapId};
        MyUtil::JoinConditions conditions = MyUtil::getMapJoinConditions(map["id"]);
        // If a condition fails, enter stays unset, and that is what marks the entrance as shut.
        if (conditions.met) entrance.enter = [map, spot = wish.specil] { enter(map, spot); };
        // Just the conditions of the type checkFaBaoType give their text as the obstacle; with
        // several of them the last one stays.
        for (const Value& condition : conditions.entries.items())
            if (!conditions.met && condition["checkType"] == Const::checkFaBaoType) entrance.obstacle = condition["text"].str();
        return entrance;
    }

    // The first case that fits wins, so their order matters: a wished spot, the two kinds of map
    // with a fee, a plain transfer, a dungeon entered by its id. A map that fits none does
    // nothing.
    static void enter(const Value& map, const Value& spot) {
        using namespace GameConfigManager;
        Value id = map["id"], toSpots = map["transferId2"];
        // A spot of 3 takes the third transfer, or the first if there is no third.
        if (spot && toSpots) net().flyByTransfer(toSpots[spot.i()] ? toSpots[spot.i()] : toSpots[1]);
        else if (getGameZhuanShiBoxByMap(id)) askToPay(id, getGameZhuanShiConst("gerencost").num());
        else if (getGameXingXiuBoxByMap(id)) askToPay(id, getGameXingXiuConst("gerencost").num());
        else if (map["transferId"]) net().flyByTransfer(map["transferId"]);
        else if (checkMapIsFuBen(id)) net().enterMap(id);
    }

    static void askToPay(const Value& mapId, double diamonds) {
        // The colour is worked out once, when the question is put; goIn does not look at the purse
        // again.
        std::string question = LangConst("zhuanshicost", hasDiamonds(diamonds) ? "00ff00" : "ff0000", diamonds);
        auto goIn = [mapId] { net().enterMap(mapId); };
        PromptManager::showPrompt(question, goIn, {}, {{"okTitle", "确定"}, {"cancelTitle", "取消"}, {"buttonNum", 3}});
    }
};

static Value sample() { return {{"par2", "N1010105"}, {"par3", List{"npc", "N1010105", "m30101"}}}; }
PANEL(Panel_npcfun, .noTop = true, .sample = sample);
