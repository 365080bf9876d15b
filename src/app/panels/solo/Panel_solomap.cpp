// The dialog of an NPC who lets the player into a personal boss map: {par2 = the NPC, par3 = the command that led there}.
#include <algorithm>

#include "app/const/Const.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/hangup.h"
#include "app/panels/solo/solo_maps.h"
#include "app/ui/answers.h"
#include "app/ui/maps/npc_dialog.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace Const;

namespace {

// Bosses of one system. An ordinary gate and its Tarnic gate share a family, and so the same boss
// list and the same level check.
struct Family {
    SoloMapType list;                              // what its bosses are asked for by
    int level;                                     // the player value of its system
    const char* inactive;
};
constexpr Family kAscensionBosses{kAscension, attr_feisheng, "飞升系统未激活或未开启"};
constexpr Family kHonourBosses{kHonour, attr_rongyu_lv, "荣誉系统未激活或未开启"};
constexpr Family kSoulBosses{kHolySoul, attr_yuansu_shenghun_lv, "圣魂系统未激活或未开启"};

struct Gate {
    std::string_view npc;
    SoloMapType type;
    const char* map;
    Family family;

    bool isTarnic() const { return type == kTarnicAscension || type == kTarnicHonour; }
};
// Serves any NPC that is not in kGates.
constexpr Gate kUsualGate{"", kAscension, "m81641", kAscensionBosses};
constexpr Gate kGates[]{
    {"N1010156", kHonour, "m81642", kHonourBosses},
    {"N1010160", kTarnicHonour, "m81643", kHonourBosses},
    {"N1010161", kHolySoul, "m81645", kSoulBosses},
    {"N1010159", kTarnicAscension, "m81644", kAscensionBosses},
};

}  // namespace

// Opening picks the gate by the NPC, checks the player's access and asks the server for the
// family's bosses. The answer is turned into entrances, and choosing an open one sends the request
// to enter.
class Panel_solomap : public NpcDialog {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_npcfunction.csb"); }

    void onOpen(const Value& args) override {
        auto named = std::ranges::find(kGates, args["par2"].str(), &Gate::npc);
        gate_ = named == std::end(kGates) ? kUsualGate : *named;
        // Checked before anything is drawn or asked for; a refused player sees the reason and the
        // dialog closes.
        if (const char* obstacle = obstacleAtGate()) {
            net().showErrTxt(obstacle);
            return close();
        }
        // Needs gate_ to be chosen already, as it compares the map the command wished for with the
        // gate's own.
        wasSentHere_ = wishOf(args["par3"]).mapId == gate_.map;
        showPlace(args["par2"]);
        // Drawn without entrances until the boss list arrives.
        showEntrances({});
        // Registered before the request goes out, so that the answer finds its handler.
        on(S_194_Int2Str2Msg, ifGranted([this](const Value& body) { showBosses(util::splitList(body["strValue2"], ",")); }));
        net().sendPbMsg(C_194_IntIdMsg, {{"intValue", int{gate_.family.list}}});
    }

private:
    const char* obstacleAtGate() const {
        // A Tarnic gate needs the buff and the family's level as well; when both are missing, the
        // buff is the one reported.
        if (gate_.isTarnic() && !BuffManager::checkBuffByTemplateId(net().mId, Buff_tarnic)) return "黑卡特权未激活";
        return net().getPlayerValue(gate_.family.level).i() > 0 ? nullptr : gate_.family.inactive;
    }

    // The last of a list is the Tarnic boss, where there is one.
    void showBosses(const Value& monsters) {
        Value thresholds = gate_.type == kHolySoul ? Value() : GameConfigManager::getSoloMapRecharge(int{gate_.type});
        std::vector<Entrance> entrances;
        for (size_t place = 1; place <= monsters.size(); ++place) {
            // With four monsters in the list, the honour gate shows the first three and its Tarnic
            // gate only the fourth. The holy soul list has no Tarnic boss, so all of it is shown.
            bool isTarnicBoss = gate_.type != kHolySoul && place == monsters.size();
            Value group = GameConfigManager::getBossGroupByMonsterId(monsters[place]);
            // The threshold goes by the entrances already made, not by the place in the list: a
            // monster without a group uses none up, and the single boss of a Tarnic gate takes the
            // first.
            if (group && isTarnicBoss == gate_.isTarnic()) entrances.push_back(entranceTo(group, thresholds[entrances.size() + 1].i()));
        }
        // Only the first entrance is marked, and only if the player was led to this map.
        if (!entrances.empty()) entrances.front().marked = wasSentHere_;
        showEntrances(std::move(entrances));
    }

    Entrance entranceTo(const Value& group, int threshold) const {
        constexpr int kDiamondsPerStep = 100;
        Entrance entrance{.name = GameConfigManager::nameWithLevel(group)};
        // Holy soul bosses open by a player value of at least 1, the others by today's recharge in
        // whole steps of 100: 2550 makes 25, enough for a threshold of 25 but not 26.
        bool isOpen = gate_.type == kHolySoul ? net().getPlayerValue(attr_sh_geren_boss_add).i() >= 1
                                              : net().getTodayRecharge().i() / kDiamondsPerStep >= threshold;
        Record request{{"intValue", int{gate_.type}}, {"intValue2", threshold}, {"strValue", gate_.map}};
        // A closed entrance keeps its name but gets no action. The request is captured by value
        // because it is sent long after this method has returned.
        if (isOpen) entrance.enter = [request] { net().sendPbMsg(C_191_Int2Str2Msg, request); };
        return entrance;
    }

    Gate gate_ = kUsualGate;
    bool wasSentHere_ = false;
};
PANEL(Panel_solomap, .noTop = true, .sample = [] { return Value(Record{{"par2", "N1020116"}}); });
