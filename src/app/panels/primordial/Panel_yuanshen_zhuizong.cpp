// The tracker of the fight against the heart demon: the time that is left, automatic fighting and the way out.
#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

class Panel_yuanshen_zhuizong : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("uilayout/UI_yuanshen_track.csb"));
        bindLeave("确认退出此副本？");
        widget.get("btn_auto").onClick(MainRole::startCancelAutoFight);
        widget.get("btn_help").setVisible(true).onClick([] {
            LayerManager::open("Panel_sys_desc", {{"desc", LangConst["yuanshen_boos_desc"]}});
        });
        on(S_2009_IdMsg, ifTold([this](const Value& body) { startClock(body["strValue"]); }));
        net().sendPbMsg(C_2009_NULL);
        return widget;
    }

private:
    // It runs once, and rests at the last time above zero.
    void startClock(const Value& milliseconds) {
        if (isCounting_ || milliseconds.num() <= 0) return;
        isCounting_ = true;
        widget.every(1, [label = widget.get<Text>("txt_left_time"), end = game::getTime() + milliseconds.num()](double) {
            const double left = (end - game::getTime()) / 1000;
            if (left > 0) label.set(AppUtil::formatTimer(left, AppUtil::kShortClock));
        });
    }

    bool isCounting_ = false;
};
MAP_TRACKER(Panel_yuanshen_zhuizong, .maps = {"m82501"});
