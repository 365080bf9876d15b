// Sells the levels that the player lacks until the elements open.
#include <algorithm>

#include "app/const/system_ids.h"
#include "app/manager/config/elements.h"
#include "app/manager/opening/FunManager.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

using GameConfigManager::getYuanSuConstByKey;

// Works out how many levels the player is short of the "open_lv" constant and offers to make them
// up for diamonds. init wires the button once, while onOpen fills in the levels, the picture and
// the price. The request carries no amount, so the price here is for display.
class Panel_hd_yszslv : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_hd_yszslv.csb");
        widget.get("btn_buy").onClick([this] {
            ask(C_3123_NULL, {}, {.store = [] { FunManager::sysClose(SystemId::kElementAscent); }, .draw = [this] { close(); }});
        });
        return widget;
    }

    void onOpen(const Value&) override {
        const int target = getYuanSuConstByKey("open_lv").i();
        // A player at or above the target gets 0, not a negative count. With a target of 80, level
        // 75 gives 5 and level 82 gives 0.
        const int missing = std::max(0, target - net().mLevel);
        MyUtil::downAndLoadTexture(widget.get("bg"), "activity_bg/yshd/yszslv.png", true);
        widget.get<Text>("txt_now").set(numberText(net().mLevel) + LangConst("common_level"));
        widget.get<Text>("txt_target").set(numberText(target) + LangConst("common_level"));
        const double price = missing * getYuanSuConstByKey("zslvgold").num();
        followWords(widget.get("txt_cost"), [price] { return EventLines::diamonds(price); });
    }
};
PANEL(Panel_hd_yszslv, .sampleCommand = "gmlv;560");
