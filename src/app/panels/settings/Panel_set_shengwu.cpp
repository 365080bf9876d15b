// The share of life below which the worn holy artefact makes invincible. The server keeps it and gets it when the page closes.
#include <cmath>

#include "app/const/Const.h"
#include "app/manager/config/globals.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/format.h"

class Panel_set_shengwu : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_shezhi_shengwu.csb");
        MyUtil::downAndLoadTexture(widget.get("Image_3"), "imgbg/img_shengwu_bg.jpg", true);
        // The setting is a pair such as "10,80", giving min_ 10 and max_ 80. resize keeps both
        // indexes valid when the text has fewer than two parts.
        auto limits = util::split(GameConfigManager::getGlobalPars("invLimit").str(), ",");
        limits.resize(2);
        min_ = static_cast<int>(numberOf(limits[0]));
        max_ = static_cast<int>(numberOf(limits[1], 100));
        return widget;
    }

    void onOpen(const Value&) override {
        slider_ = widget.get<Slider>("slider");
        slider_.onChange([this](float percent) { show(static_cast<int>(std::lround(percent))); });
        show(net().getPlayerValue(Const::attr_shengwu_wudi).i());
    }

    // Sends what the slider holds; show has already put values that came through it within the
    // limits. Nothing is sent on a dispose.
    void onClose(bool byDispose) override {
        if (!byDispose) net().sendPbMsg(C_3070_IntIdMsg, {{"intValue", std::lround(slider_.percent())}});
    }

private:
    // The limit is enforced inside the message's arguments: percent = max_ is an assignment, not a
    // named parameter. With max_ 80, a drag to 95 sets percent to 80, and the message, the slider
    // and the number all get 80. Taking the assignment out would let 95 through to the server.
    void show(int percent) {
        if (percent > max_) net().showErrTxt(formatText("血量最大设置为%d%%", {percent = max_}));
        else if (percent < min_) net().showErrTxt(formatText("血量最小设置为%d%%", {percent = min_}));
        slider_.setPercent(static_cast<float>(percent));
        widget.get<Text>("number%").set(std::to_string(percent) + "%");
    }

    Slider slider_;
    int min_ = 0, max_ = 100;
};
PANEL(Panel_set_shengwu, .openNoSound = 1, .noTop = true);
