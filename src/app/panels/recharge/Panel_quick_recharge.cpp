// The code that a phone scans to pay an order. The argument names the file that holds the picture as base64 text.
#include "app/manager/recharge/VipManager.h"
#include "app/myutil/commands.h"
#include "app/ui/window.h"
#include "engine/files.h"
#include "native/system_util.h"

class Panel_quick_recharge : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_quick_recharge.csb");
        MyUtil::downAndLoadTexture(widget.get("bg"), "activity_bg/pchd/kscz1.png", true);
        widget.get("btn_recharge").onClick([] {
            if (const std::string url = VipManager::getPcRechargeUrl(); !url.empty()) MyUtil::openUrlWeb(url);
        });
        on(EVENT_RECHARGE_SUCCESS, [this] { close(); });
        return widget;
    }

    // Also at a further order, so that the code is never that of an earlier one.
    void onUpdate(const Value& file) override {
        const auto text = Files::safeRelative(file.str()) ? Files::read(file.str()) : std::nullopt;
        const std::string picture = text ? CCSystemUtil::createSpriteFromBase64(*text) : "";
        widget.get("txt_empty").setVisible(picture.empty());
        MyUtil::loadTextureToVirutalSize(widget.get("img_code").setVisible(!picture.empty()), picture, true);
    }
};
PANEL(Panel_quick_recharge, .layerLv = 3, .shade = 0, .sample = [] { return Value("res/practice/pay_code.txt"); });
