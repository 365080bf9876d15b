// The bar that fills while the player gathers something: {time in seconds, info, target = its row}.
#include "app/control/main_role/MainRole.h"
#include "app/control/skill/SkillControl.h"
#include "app/ui/window.h"

namespace {

void tellAutoPlay(std::string_view kind) { net().dispatchEvent(EVENT_GUAJI_XUNLU, {{"params", Record{{"mType", kind}}}}); }

class Panel_caijiprogress : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_caijiprogress.csb");
        // target_ is read when the injury arrives, so the row from the latest onUpdate decides
        // whether the gathering breaks off.
        on(EVENT_NOTIFY_SELF_INJURY, [this] {
            if (target_["collectionStop"] == 1) SkillControl::breakCollect();
        });
        tellAutoPlay("collectStart");
        return widget;
    }

    void onUpdate(const Value& args) override {
        constexpr double kDefaultSeconds = 10;
        // Set on each update and cleared again in onClose, which also sends the collectEnd that
        // answers the collectStart of init.
        MainRole::isCollecting = true;
        MainRole::isReqCollect = false;
        target_ = args["target"];
        widget.get<Text>("txt_tip").set(args["info"] ? args["info"].str() : "正在采集...");
        // The target and the aimed id are copied when the bar starts. If _aimGhostID or target_
        // changes while it runs, collectFinish still gets the pair this gathering began with.
        auto finish = [this, target = target_, id = MainRole::_aimGhostID] {
            close();
            SkillControl::collectFinish(target, id);
        };
        // Without a time in the arguments the bar takes 10 seconds from 0 to 100.
        Com_progressBar(widget.get("sprite")).runPercentFromTo(args["time"] ? args["time"].num() : kDefaultSeconds, 0, 100, finish);
    }

    void onClose(bool) override {
        MainRole::isCollecting = false;
        tellAutoPlay("collectEnd");
    }

private:
    Value target_;
};

}  // namespace

PANEL(Panel_caijiprogress, .layerLv = 1, .align = PanelAlign{.offset = {0, -84}}, .openNoSound = 0, .closeNoDelay = true);
