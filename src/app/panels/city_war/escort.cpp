// The escort through the holy city: the dialog that starts it, and the band that follows the cart. Its states are those of a task.
#include <cmath>

#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/panels/city_war/city_war.h"
#include "app/ui/answers.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

// {par2 = the NPC}
class Panel_kf_yabiao : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_kf_yunbiao.csb");
        List lines;
        // Each line gets a small picture in front before all are joined with line breaks.
        for (const Value& line : LangConst["txt_kf_yunbiao_desc"].items())
            lines.push("<img src='img_jieidian.png' width='14' height='16'/> " + line.str());
        widget.get<UIRichText>("panel_desc").setString(CityWar::joinLines(lines));
        widget.get("btn_start").onClick([this, npc = args["par2"]] {
            // A dialog opened without an NPC has nobody to name to the server, so the button then
            // does nothing.
            if (npc) ask(C_2063_IdMsg, {{"strValue", npc}});
        });
        on(S_2062_Int2StrMsg, ifGranted([this](const Value& escort) { showState(escort["intValue"].i()); }));
        // Panel_kf_city hears the same message and brings up the escort's tracker.
        on(S_2063_NULL, ifGranted([this] { close(); }));
        return widget;
    }

    void onOpen(const Value&) override {
        // Asks at each opening, as the state may have changed since the last one; a failed answer
        // leaves the text as it was.
        net().sendPacketCallBack(C_2062_NULL, {}, whileOpen([this](const Value& escort, int result) {
            if (result == 0) showState(escort["intValue"].i());
        }));
    }

private:
    // A state outside these three leaves the old words standing. Under way and done for today both
    // bar a new start and share the tint for a condition that is not met.
    void showState(int state) const {
        Text text = widget.get<Text>("txt_state");
        if (state == Const::TASK_STATE_CAN_ACCEPT) text.set("今日尚未运送");
        if (state == Const::TASK_STATE_ACCEPTED) text.set("正在运送中");
        if (state == Const::TASK_STATE_PASSED) text.set("今日已运送");
        bool isBarred = state == Const::TASK_STATE_ACCEPTED || state == Const::TASK_STATE_PASSED;
        text.setColor(metTint(!isBarred));
    }
};

static Value sample() { return {{"par2", "N8260103"}}; }
PANEL(Panel_kf_yabiao, .noTop = true, .sample = sample);

// Panel_kf_city opens and closes it, and keeps the HUD's tab meanwhile.
class Panel_kf_yabiao_tab : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_kf_yabiao_track.csb");
        Node band = widget.get("lay_band");
        // Panel_kf_city calls these two by name, so the names must match the ones it uses.
        var.set("showBand", [band] { band.setVisible(true); });
        var.set("hideBand", [band] { band.setVisible(false); });
        MyUtil::bindHelp(widget.get("btn_help").setVisible(true), "kfyabiao");
        widget.get("btn_call").onClick([] { net().sendPbMsg(C_2064_NULL); });
        widget.get("btn_goto").onClick([] { MyUtil::doLinkCmd(List{"netsend", C_2065_NULL}); });
        return widget;
    }

    void onOpen(const Value&) override {
        // Stands before the question, so that its answer is heard.
        on(S_2062_Int2StrMsg, ifGranted([this](const Value& escort) { showCart(escort); }));
        net().sendPbMsg(C_2062_NULL);
        MyUtil::showItems(widget.get("list_award"), GameConfigManager::getGameKuaFuCityConst("escortreward"));
    }

private:
    void showCart(const Value& escort) const {
        // The server sends the cart's health in percent, and the full amount comes from the
        // configuration: 35 of 2000 shows as 700/2000, rounded down. At zero or below the text
        // stays as it is.
        if (double percent = escort["intValue2"].num(); percent > 0) {
            double most = GameConfigManager::getMonster("Mb8269001")["maxHP"].num();
            widget.get<Text>("txt_biaochehp").set(numberText(std::floor(most * percent / 100)) + "/" + numberText(most));
        }
        // Without an end time there is nothing to count, and a running countdown is left alone.
        if (escort["strValue"].str().empty()) return;
        MyUtil::showCountDown(widget.get("txt_left_time"), CrossMaps::secondsOf(escort["strValue"]), AppUtil::kClock, [] {
            // Panel_kf_city waits for exactly this name and bType; it then closes this tracker and
            // shows its own content again.
            net().dispatchEvent(EVENT_PANEL_STATE, {{"pName", "Panel_kf_city"}, {"bType", 1}});
        });
    }
};
MAP_TRACKER(Panel_kf_yabiao_tab, .sampleMap = CityWar::kHolyCity, .sampleCommand = "gmcart");
