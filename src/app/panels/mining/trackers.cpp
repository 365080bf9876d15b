// On the mining maps: the hub with the way to the foreman and to plunder, and the mines where it is fought out.
#include "app/manager/config/monsters.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/panels/mining/miners.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"
#include "app/util.h"

// Fills the trackers of the mining maps. On the hub, opening sends 1419, and the answer brings the
// counts, the output of a dig and the title of the dig button up to date. The two plunder buttons
// only send a request; the window opens when the granted answer arrives with its list. The tracker
// of the mines asks the server nothing and just runs a countdown of its own.
class Panel_kuangchang_tab : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_kuangchang3.csb"));
        bindHelp("wakuang");
        pinAboveHud(widget.get("lay_plunder"));
        widget.get("btn_wakuang").onClick(walkToForeman);
        // Only an arrival from m10101 sets off the walk to the foreman; coming from another map,
        // the player stays where he is.
        var.set("arriveFrom", [this](const Value& lastMapId) {
            if (lastMapId == "m10101") widget.after(0, walkToForeman);         // once the map change is through
        });
        widget.get("btn_tuichu").onClick([] { net().flyByTransfer(GameConfigManager::getNpc("N1010138")["transferId"]); });
        widget.get("btn_list").onClick([] { net().sendPbMsg(C_1414_NULL); });
        widget.get("btn_luaduo").onClick([] { net().sendPbMsg(C_1415_NULL); });
        on(S_1419_Int3StrMsg, ifGranted([this](const Value& state) { showState(state); }));
        on(S_1414_MinerListResp, opens("Panel_kuangchang_list"));
        on(S_1415_MiningRecordsResp, opens("Panel_kuangchang_ld"));
        return widget;
    }

    void onOpen(const Value&) override { net().sendPbMsg(C_1419_NULL); }

private:
    static void walkToForeman() { MyUtil::clickTaskAction(List{"npc", "N1010139"}); }

    // The listener keeps the bare pointer to the window's name, so callers must pass a string
    // literal. An answer without a list opens the window with an empty one.
    static Dispatcher::Listener opens(const char* window) {
        return ifGranted([window](const Value& body) { LayerManager::open(window, body["list"] ? body["list"] : List{}); });
    }

    void showState(const Value& state) const {
        showCount("txt_left_count", Mining::digsLeft());
        showCount("txt_left_ld", Mining::plundersLeft());
        std::string output;
        for (const MyUtil::ItemInfo& item : Mining::outputOf(Mining::minerLevel()))
            util::addPart(output, "\n", Com_item::getItemName(item.id) + "*" + item.count.str());
        band.get<Text>("txt_get").set(output);
        // Without a dig there are no seconds, and the 1 put in their place counts as not done.
        // With 30 seconds left the button still offers to dig; at 0 or below it offers the reward.
        bool isDone = Mining::secondsLeft(state).value_or(1) <= 0;
        band.get<Button>("btn_wakuang").setTitle(isDone ? LangConst("goto_get_reward") : LangConst("goto_wakuang"));
        // Comes last, when the texts are in place, as the output takes one line for each item.
        fitBand();
    }

    void showCount(const char* line, int left) const { band.get<Text>(line).set(Value(left)).setColor(metTint(left > 0)); }
};
MAP_TRACKER(Panel_kuangchang_tab, .maps = {"m81101"});

// Its count is the client's own, and ends nothing.
class Panel_kuangchang_mine_tab : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_kuangchang_track.csb"));
        bindHelp("lueduo");
        bindLeave();
        return widget;
    }

    void onOpen(const Value&) override {
        constexpr int kStay = 180;
        Text time = band.get<Text>("txt_left_time");
        time.setColor(Const::COLOR_RED);
        // Starts at 179, and at the end only replaces the clock by a text; the player is not
        // moved.
        MyUtil::showCountDown(time, kStay - 1, AppUtil::kClock, [time] { time.set(LangConst("task_state4")); });
    }
};
MAP_TRACKER(Panel_kuangchang_mine_tab, .maps = {"m81102", "m81103"});
