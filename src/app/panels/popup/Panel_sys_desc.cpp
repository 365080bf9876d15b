// Explains a system or lists what it gives: {title, desc}, as high as the text up to a limit.
#include <algorithm>

#include "app/manager/layers/LayerManager.h"
#include "app/ui/widgets/UIRichText.h"
#include "engine/scroll.h"

// Builds the whole layout in init, because the size of the panel follows from its text. The rich
// text is measured first, then the background, list and title are placed around it; past the limit
// the panel stops growing and the text scrolls.
class Panel_sys_desc : public Panel {
public:
    Node init(const Value& args) override {
        constexpr float kHighest = 660, kFrame = 86, kBelow = 23, kTitle = 13, kMargin = 26;
        widget = LayerManager::LoadWidget("UI_sys_desc.csb");
        Node img_bg = widget.get("img_bg");
        Node title = img_bg.get("txt_title");
        ScrollView list = img_bg.get<ScrollView>("list");
        float width = list.width();
        // Stays 0 without a description, which leaves a panel of the frame's height alone.
        float text = 0;
        if (args["desc"]) {
            UIRichText desc =
                UIRichText::create({.width = width - 2 * kMargin, .height = 25, .fontSize = 20, .spaceX = 5}).setString(args["desc"]);
            text = desc.height();
            list.add(desc).setAnchor({0, 0}).setPosition(kMargin, 0);
        }
        // A text 200 high gives a panel of 286; one of 900 is cut to 660, giving 746, while the
        // inner size of the list keeps the full 900.
        float height = std::min(text, kHighest);
        widget.setSize({width, height + kFrame});
        img_bg.setSize(widget.size()).setPosition(width / 2, widget.height() / 2);
        list.setAnchor({0.5f, 0}).setSize({width, height}).setPosition(width / 2, kBelow);
        list.setInnerSize({width, text}).jumpToPercent(0);
        // Reads the background's height, so it has to follow the resizing above.
        title.setAnchor({0.5f, 1}).setPosition(width / 2, img_bg.height() - kTitle);
        if (args["title"]) title.as<Text>().set(args["title"]);
        return widget;
    }
};

static Value sample() {
    return {
        {"title", "强化说明"},
        {"desc",
         "1、强化可提升装备的基础属性，消耗强化石与元宝。<br/>2、强化等级达到<font color='#00FF00'>10级</font>后，失败会降低一级。<br/>"
         "3、全身装备达到同一等级时，激活额外属性：<br/><font color='#FFDE78'>全身+10</font>　攻击力+500<br/><font color='#FFDE78'>全身+15</font>　攻击力+1200"}};
}
PANEL(Panel_sys_desc, .layerLv = 3, .shade = 1, .esc = true, .sample = sample);
