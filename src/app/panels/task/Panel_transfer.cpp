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
        seconds_ = args["time"].i();
        showSeconds();
        widget.every(1, [this](double) {
            if (--seconds_ > 0) showSeconds();
            else close();
        });
    }

    void onClose(bool byDispose) override {
        if (!byDispose) std::exchange(teleport_, {})();
    }

private:
    void showSeconds() const { widget.get<Text>("txt_time").set(formatText("%d秒后自动起飞", {seconds_})); }

    Value teleport_;
    int seconds_ = 0;
};

static Value sample() { return {{"time", 5}}; }
PANEL(Panel_transfer, .layerLv = 3, .sample = sample);
