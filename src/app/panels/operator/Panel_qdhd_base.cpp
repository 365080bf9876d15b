// The window of the operator's celebrations: the families 5000 and 6000.
#include "app/panels/operator/operator_host.h"
#include "app/ui/window.h"

namespace {

// Dresses the common operator window according to the activity that it opens with: one id gets a
// title picture of its own, another a festival frame and background. The base class handles the
// arguments first, because the id is asked from activeId() afterwards.
constexpr char kThousandServers[] = "16_1";
constexpr char kQixi[] = "11_1";

class Panel_qdhd_base : public OperatorHost {
public:
    Panel_qdhd_base() : OperatorHost({.hearsGoTo = true, .asksAgainOn = {EVENT_QDHD_UPDATE_ACTIVE}}) {}

    void onOpen(const Value& args) override {
        OperatorHost::onOpen(args);
        // The two paths differ in form: only the common title lies under "imgscene/".
        const char* title = activeId() == kThousandServers ? "qdhd_qf_title.png" : "imgscene/qdhd_title.png";
        MyUtil::loadTextureToVirutalSize(widget.get("img_title"), title);
        if (activeId() == kQixi) showFestivalFrame();
    }

private:
    void showFestivalFrame() {
        widget.get("qixi_panel").setVisible(true);
        Image ground = widget.get<Image>("bg");
        MyUtil::downAndLoadTexture(ground, "imgbg/qdhd_bg_qixi.png", true);
        if (!ground.loaded()) ground.setVisible(false);            // a stand-in would only show between the page's parts
    }
};
PANEL(Panel_qdhd_base, .sample = [] { return Value(kQixi); });

}  // namespace
