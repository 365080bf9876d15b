// What the awakening window shows until the character is awakened: the price, and where its material is found.
#include "app/manager/config/awakening.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/window.h"

// The price is read and coloured once, in init, from what the bag holds at that moment. The panel
// has no handler of its own for success: Panel_juexing_base lays it over its tabs and closes it on
// EVENT_JUEXING_ACTIVE.
class Panel_juexing_activate : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kGlow = 470017;
        widget = LayerManager::LoadWidget("uilayout/UI_juexing_active.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/jxbg_active.png", true);

        CostLine::Item cost = CostLine::of(GameConfigManager::getGameJueXingConst("activeCost"));
        const char* color = metColor(holds(cost.id, cost.need));
        // The values fill the text in order: the item's name as a link, the colour, then the
        // amount needed.
        widget.get<UIRichText>("txt_cost")
            .setString(formatText("激活消耗:%s*<font color='%s'>%s</font>",
                                  {ItemConst::getItemRichName(cost.id, ItemConst::ownJob, true), color, cost.need}));
        widget.get<UIRichText>("txt_source")
            .setString(
                "觉醒突破材料的出处，中州城的<a href='event:flynpc,N1100116' color='#00FF00'><u>神秘老者（56,60）</u></a>或许知道些什么");

        // The request carries no fields, as the price is not the client's to send.
        Node button = widget.get("btn_active").onClick([this] { ask(C_3340_NULL, {}); });
        MyUtil::showBinEffect(kGlow, button, {.scale = 0.7f});
        return widget;
    }
};
PANEL(Panel_juexing_activate);
