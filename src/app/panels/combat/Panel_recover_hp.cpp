// The healer's offer: all life back, once the last healing has cooled down.
#include <cmath>

#include "app/AppUtil.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

// Asks the server on opening how long the last healing still has to cool down, and frees the
// button when that time is over. The rest arrives with S_41_IdMsg in milliseconds and drives the
// countdown; a granted healing, S_40_IdMsg, closes the window.
class Panel_recover_hp : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_revover_hp.csb");
        button_ = widget.get("btn_recover");
        restingY_ = button_.y();
        button_.onClick([] { net().sendPbMsg(C_40_NULL); });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_41_IdMsg, ifGranted([this](const Value& rest) { handleReceiveInfo(rest["strValue"].num()); }));
        on(S_40_IdMsg, ifGranted([this] { close(); }));
        net().sendPbMsg(C_41_NULL);
    }

private:
    void handleReceiveInfo(double ms) const {
        auto offer = [this] { showWaiting(false); };
        // Rounded up, so 1200 ms count as 2 seconds and the button isn't freed early.
        showWaiting(bool(MyUtil::showCountDown(widget.get("txt_cd"), std::ceil(ms / 1000), AppUtil::kTwoUnits, offer)));
    }

    void showWaiting(bool waits) const {
        constexpr float kRoom = 16;                // for the countdown below the button
        widget.get("lay_cd").setVisible(waits);
        MyUtil::setButtonEnable(button_, !waits);
        // Measured from the height stored in init, so repeated calls never add up.
        button_.setY(restingY_ + (waits ? kRoom : 0));
    }

    Node button_;
    float restingY_ = 0;
};
PANEL(Panel_recover_hp, .layerLv = 2);
