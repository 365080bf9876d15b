// The mastery page of the skill window: the level of each of the thirteen masteries, and the points that are not spent.
#include <algorithm>

#include "app/manager/config/awakening.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/ui/window.h"

class Panel_zhiye_zhuanjing : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_zhiye_zhuanjing.csb");
        show();
        on(EVENT_ATTRIBUTE_CHANGE, [this](const Value& event) {
            if (event["msg"][Const::attr_zhuanjing_num]) show();
        });
        return widget;
    }

    void onOpen(const Value&) override {
        RedNodeManager::updateForceNodeRedStatus("zhiye_zhuanjing");
        net().dispatchEvent(EVENT_ZYZJ_ACTIVE);    // its dot and its hint are worked out anew
    }

private:
    static constexpr int kMasteries = 13;

    void show() const {
        widget.get<Text>("txt_points").set(numberText(playerValue(Const::attr_zhuanjing_num)));
        for (int type = 1; type <= kMasteries; ++type) showMastery(widget.get("item_" + std::to_string(type)), type);
    }

    // One that is not begun shows, in grey, what its first level gives.
    static void showMastery(Node cell, int type) {
        int level = net().getZhuanJingLevelByType(type);
        Value row = GameConfigManager::getGameZhuanJingTbByTypeLevel(type, std::max(1, level));
        cell.get<Text>("txt_name").set(row["name"]);
        Com_progressBar(cell.get("bar_level")).setAmount(level, row["maxLv"].num());
        cell.get<UIRichText>("txt_attr").setString(MyUtil::getMagicAttrTxt(row["magicIds"][1], row["magicPars"][1]));
        cell.setGray(level == 0);
    }
};
PANEL(Panel_zhiye_zhuanjing);
