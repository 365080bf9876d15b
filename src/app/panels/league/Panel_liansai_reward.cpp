// What the league can give: six prizes and eight titles, each with its tip.
#include "app/manager/platform/PlatformManager.h"
#include "app/ui/window.h"

class Panel_liansai_reward : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_liansai_reward.csb");
        MyUtil::bindHelp(widget.get("btn_desc"), "kfsl_reward");
        return widget;
    }

    void onOpen(const Value&) override {
        constexpr int kPrizeEffects[]{470512, 470513, 470514, 470515, 470516, 470517};
        constexpr int kTitleEffects[]{440049, 440055, 440056, 440050, 440051, 440052, 440053, 440054};
        int place = 0;
        // Prizes take the places 1 to 6 and titles go on from 7 to 14, while a title's inner node
        // counts from 1 again. The second title, effect 440055, thus lands in ch_2 of node_8.
        for (int effect : kPrizeEffects) MyUtil::showBinEffect(effect, bindTip(++place));
        int title = 0;
        for (int effect : kTitleEffects) MyUtil::showBinEffect(effect, bindTip(++place).get("ch_" + std::to_string(++title)));

        // One platform does not show the second prize. The row is arranged afterwards to close the
        // gap.
        Node withheld = widget.get("node_2").setVisible(PlatformManager::getPlatform() != "morv");
        Layout::arrange(withheld.parent());
    }

private:
    // The place picks the node as well as both texts, so the language tables must follow the order
    // of the effects.
    Node bindTip(int place) const {
        Record tip{{"title", LangConst["desc_kfls_reward_title"][place]}, {"desc", LangConst["desc_kfls_reward_desc"][place]}};
        Node node = widget.get("node_" + std::to_string(place));
        node.get<Text>("txt_name").set(tip["title"]);
        return node.onClick([tip] { LayerManager::open("Panel_touch_tips", tip); });
    }
};
PANEL(Panel_liansai_reward, .layerLv = 3, .shade = 0);
