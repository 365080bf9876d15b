// What the player was given.
#include <algorithm>

#include "app/const/Const.h"
#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/items.h"
#include "app/ui/widgets/Com_listView.h"
#include "core/format.h"
#include "engine/rich_text.h"

// Lists the rewards it is given under a title that depends on their source. onUpdate() picks the
// title, has fit() adjust the window to the number of rows, and then fills the list.
class Panel_prompt_item : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_prompt_item.csb");
        widget.get("btn_ok").onClick([this] { close(); });
        return widget;
    }

    void onUpdate(const Value& args) override {
        Value rewards = args["list"];
        if (!rewards) return close();
        static constexpr Const::Rows titles{
            "",
            "获得物品",
            "洪荒BOSS参与奖励",
            "镖车奖励【邮件发送】",
            "云海遗迹参与奖励【邮件发送】",
            "飞升遗迹参与奖励【邮件发送】",
            "圣魂战场参与奖励"};
        // Without a b_type the title is row 1, 获得物品; the empty row 0 leaves the title as it
        // stands.
        std::string title = titles[args["b_type"] ? args["b_type"].i() : 1];
        if (!title.empty()) widget.get<Text>("txt_title").set(title);
        fit(static_cast<int>(rewards.size()));
        Com_listView(widget.get("list"), rewards, [](Node cell, const Value& reward) {
            MyUtil::setItemInfo(cell.get("node_item"), {.id = reward["strValue"], .count = reward["intValue"]});
            Value item = GameConfigManager::getItemInfo(reward["strValue"]);
            cell.get<UIRichText>("txt_name")
                .setString(
                    formatText("<font color='%s'>%s</font> <font color='#FFDE78'>*%s</font>",
                               {Const::color_quality[item["quality"].i()], Com_item::getItemName(reward["strValue"]), reward["intValue"]}));
        });
    }

private:
    // The window is as high as its rows, up to the four that the layout has room for.
    void fit(int rows) {
        constexpr float kRow = 100;
        constexpr int kMost = 4;
        // An empty list still gets the height of one row, and more than four rows share the height
        // of four.
        rows = std::clamp(rows, 1, kMost);
        // Only the difference from the last call is applied, so repeated updates don't add up:
        // from four rows to two gives -200, and then to three gives +100.
        float lower = static_cast<float>(rows - std::exchange(rows_, rows)) * kRow;
        widget.setSize({widget.width(), widget.height() + lower});
        Node list = widget.get("list"), ok = widget.get("btn_ok");
        list.setSize({list.width(), list.height() + lower});
        // These move along with the top edge; the button and the list keep their y, and the list
        // takes up the change in its height.
        for (Node child : widget.children())
            if (child != ok && child != list) child.setY(child.y() + lower);
    }

    // Has to match the height drawn in the layout, because fit() starts from it.
    int rows_ = 4;
};

static Value sample() {
    return {{"b_type", 1},
            {"list", List{Record{{"strValue", "I2100003"}, {"intValue", 20}}, Record{{"strValue", "I5290001"}, {"intValue", 3}},
                          Record{{"strValue", "I4302004"}, {"intValue", 1}}}}};
}
PANEL(Panel_prompt_item, .layerLv = 3, .shade = 0, .sample = sample);
