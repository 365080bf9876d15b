// Counts down before a teleport: {time = seconds, fun}. Closing it earlier teleports at once.
#include "app/ui/window.h"

class Panel_transfer : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_tasktransfer.csb");
        MyUtil::downAndLoadTexture(widget.get("Image_1"), "imgbg/transfer_task.png", true);
        widget.get("btn_go").onClick([this] { close(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        teleport_ = args["fun"];
        MyUtil::showCountDown(widget.get("txt_time"), args["time"], std::string("%d秒后自动起飞"), [this] { close(); });
    }

    void onClose(bool byDispose) override {
        // The member is emptied before the call, so the teleport runs at most once for each
        // opening. The button and the end of the countdown both come here through close(), which
        // is why neither calls it itself; a dispose drops it.
        if (!byDispose) std::exchange(teleport_, {})();
    }

private:
    Value teleport_;
};

static Value sample() { return {{"time", 5}}; }
PANEL(Panel_transfer, .layerLv = 3, .sample = sample);
