// The wheel on which the player chooses the element whose look an element fashion shows. A touch beside its buttons closes it.
#include <algorithm>

#include "app/panels/elements/elements.h"
#include "app/ui/window.h"
#include "engine/actions.h"

class Panel_yuansu_fashion_tips : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_yuansu_fashion.csb");
        wheel_ = widget.get("img_bg");
        // Elements count from 1 and are part of the button names, btn_1 onwards.
        for (int element = 1; element <= Elements::kCount; ++element) buttonOf(element).onClick([this, element] { choose(element); });
        // With no element worn yet the value is 0, and the first button is marked. Touching that
        // button still sends a request, because choose() compares with worn() and not with the
        // mark.
        showChosen(std::max(1, worn()));
        return widget;
    }

    void onOpen(const Value&) override {
        // The wheel unfolds from a tenth of its size while it turns from 126 to -39 degrees, 165
        // degrees in 0.15 seconds.
        wheel_.setRotation(126).setScale(kFolded);
        wheel_.run(act::together({act::sineOut(act::rotateTo(kTurn, -39)), act::scaleTo(kTurn, 1)}));
        MyUtil::clickOtherPlace(widget, [this] { fold(); });
    }

private:
    static constexpr double kTurn = 0.15;
    static constexpr float kFolded = 0.1f;

    static int worn() { return net().getPlayerValue(Const::attr_fashion_ys).i(); }
    Button buttonOf(int element) const { return wheel_.get<Button>(formatText("btn_%d", {element})); }

    void showChosen(int chosen) const {
        for (int element = 1; element <= Elements::kCount; ++element)
            buttonOf(element).load(formatText(element == chosen ? "btn_main_ys_se_%d.png" : "btn_main_ys_%d.png", {element}));
    }

    // The mark moves at once, without waiting for an answer. Choosing the element that is already
    // worn sends nothing.
    void choose(int element) const {
        showChosen(element);
        if (element == worn()) return;
        // The current cloth and type are sent along unchanged; index2 carries the new element.
        net().sendPbMsg(C_1291_UpFashionResp,
                        {{"usedFashionId", net().getPlayerValue(Const::net_fashion_cloth)},
                         {"usedJiaoyinId", ""},
                         {"usedEquipId", ""},
                         {"index", net().getPlayerValue(Const::net_fashion_type)},
                         {"usedCloak", ""},
                         {"index2", element}});
    }

    void fold() const {
        constexpr double kShrink = 0.2;
        // A touch may come while the wheel is still unfolding, and both animations would then set
        // its rotation and scale. A further touch during the fold starts it anew, along with the
        // wait for close().
        wheel_.stopAllActions();
        // Turning takes 0.15 seconds and shrinking 0.2, so the panel closes after the longer of
        // the two.
        wheel_.run(act::sequence(
            {act::together({act::sineIn(act::rotateTo(kTurn, -187)), act::scaleTo(kShrink, kFolded)}), act::call([this] { close(); })}));
    }

    Node wheel_;
};
PANEL(Panel_yuansu_fashion_tips, .layerLv = 3, .align = PanelAlign{.screen = {1, 0}, .offset = {-330, 350}}, .notHideMainUI = true,
      .esc = true);
