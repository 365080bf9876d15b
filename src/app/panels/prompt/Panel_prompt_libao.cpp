// A gift pack that opens for diamonds or for another item: what is in it, and its price.
#include <algorithm>

#include "app/ui/events/event_lines.h"
#include "app/ui/sales/priced_pack.h"
#include "app/ui/window.h"
#include "core/durations.h"

// Lays out the contents of a pack and offers a link to buy the item it costs, on top of what
// PricedPack does. showContents() has showRewards() share the rewards between two lists, which
// fill() sizes and draws, and then places the time and the link.
class Panel_prompt_libao : public PricedPack {
public:
    Panel_prompt_libao() : PricedPack("UI_prompt_libao.csb", EventLines::labelled(LangConst("txt_hd_sclb6"), AppUtil::kShortWords)) {}

private:
    void showContents(const Value& rewards) override {
        showRewards(rewards);
        const Node time = widget.get("txt_time");
        const Node link = widget.get("btn_go_text");
        link.as<RichText>().set(LangConst("txt_xtlb_3")).setVisible(sellsCostItem()).onClick([this] { buyCostItem(); });
        // With both or neither on show the places stay as they are; one alone is centred. The
        // visibility of txt_time must therefore be settled before this runs.
        if (time.visible() == link.visible()) return;
        for (const Node& alone : {time, link}) alone.setX(alone.parent().width() / 2);
    }

    // Up to three stand in a row, four and five in two rows, more in rows of three that scroll.
    void showRewards(const Value& rewards) {
        const int count = static_cast<int>(rewards.size());
        const bool split = count == 4 || count == 5;
        const List above, below;
        // Rewards are counted from 1. Of five, the first two go above and the other three below;
        // of seven, all go above.
        for (int i = 1; i <= count; ++i) (split && i > 2 ? below : above).push(rewards[i]);
        fill("list", above, count > 3 ? 2 : 1, split ? 2 : std::min(count, 3));
        fill("list_bottom", below, 1, static_cast<int>(below.size()));
    }

    void fill(const char* place, const Value& rewards, int rows, int columns) {
        constexpr float kBeside = 25, kBelow = 10, kSide = Com_item::kSide;
        Node list = widget.get(place).setVisible(columns > 0);
        // Leaves before the size is worked out, which for no columns would have a negative width.
        if (columns == 0) return;
        auto c = static_cast<float>(columns), r = static_cast<float>(rows);
        // There is one gap fewer than there are cells: three columns are three sides and two gaps
        // of 25.
        list.setSize({kSide * c + kBeside * (c - 1), kSide * r + kBelow * (r - 1)});
        Com_listView(list, rewards, {.itemModel = Com_item::create(), .spaceX = kBeside, .spaceY = kBelow}, &showReward);
    }
};

static Value sample() { return {{"itemInfo", Record{{"id", "I4302005"}, {"lastTime", net().getServerTime() + kDayMs}}}}; }
PANEL(Panel_prompt_libao, .layerLv = 3, .shade = 0, .sample = sample);
