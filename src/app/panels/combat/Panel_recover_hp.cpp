// The healer's offer: all life back, once the last healing has cooled down.
#include <cmath>

#include "app/AppUtil.h"
#include "app/ui/window.h"

class Panel_recover_hp : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_revover_hp.csb");
        countDown_ = widget.get<Text>("txt_cd");
        button_ = widget.get("btn_recover");
        restingY_ = button_.y();
        button_.onClick([] { net().sendPbMsg(C_40_NULL); });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_41_IdMsg, [this](const Value& event) { handleReceiveInfo(event); });
        on(S_40_IdMsg, [this](const Value& event) { handleReceiveRecover(event); });
        net().sendPbMsg(C_41_NULL);
    }

private:
    void handleReceiveInfo(const Value& event) {
        if (event["result"] != 0) return;
        seconds_ = std::ceil(event["msg"]["strValue"].num() / 1000);
        unschedulHanler();
        timer_ = widget.every(1, [this](double) { schedulHanler(); });
        schedulHanler();
    }

    void handleReceiveRecover(const Value& event) {
        if (event["result"] == 0) close();
    }

    void schedulHanler() {
        constexpr float kRoom = 16;                // for the countdown below the button
        bool waits = seconds_ > 0;
        countDown_.set(AppUtil::formatTimer(seconds_, AppUtil::kTwoUnits));
        widget.get("lay_cd").setVisible(waits);
        MyUtil::setButtonEnable(button_, !waits);
        button_.setY(restingY_ + (waits ? kRoom : 0));
        if (!waits) unschedulHanler();
        --seconds_;
    }

    void unschedulHanler() { widget.stopTimer(std::exchange(timer_, 0)); }

    Text countDown_;
    Node button_;
    float restingY_ = 0;
    double seconds_ = 0;
    int timer_ = 0;
};
PANEL(Panel_recover_hp, .layerLv = 2);
