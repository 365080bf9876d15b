// The pack that comes with a new system. One that is left unopened waits on the HUD while its time runs.
#include <algorithm>

#include "app/manager/config/items.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/sales/priced_pack.h"
#include "app/ui/window.h"

// The base class keeps the pack in item_info_, and this class draws its contents from it and hands
// it on when the window closes.
class Panel_hd_xitonglibao : public PricedPack {
public:
    Panel_hd_xitonglibao() : PricedPack("UI_xitongkaiqilibao.csb", EventLines::untilGone()) {}

    // Listeners receive the pack so that it can go on waiting outside the window. Nothing is sent
    // when the window is being disposed of.
    void onClose(bool byDispose) override {
        if (!byDispose) net().dispatchEvent(EVENT_XIANSHI_ITEM, {{"item_info", item_info_}});
    }

private:
    void showContents(const Value& rewards) override {
        const Value pack = GameConfigManager::getItemInfo(item_info_["id"]);
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/xitonglibao_bj.png", true);
        if (pack["xtlbBg"]) MyUtil::downAndLoadTexture(widget.get("img_title"), "picicon/hd_xtlb/" + pack["xtlbBg"].str(), true);
        widget.get<Text>("txt_name").set(ItemConst::getItemName(item_info_["id"]));

        // The link and its text depend on the same test, so the link can't be pressed while its
        // text is hidden.
        const Node link = widget.get("btn_go").onClick([this] { buyCostItem(); }).setTouchable(sellsCostItem());
        link.get<UIRichText>("txt").setString(LangConst("txt_xtlb_3")).setVisible(sellsCostItem());
        showRewards(rewards);
    }

    // Sizes the list to its contents, up to 5 across and 2 down: 3 rewards take 3 columns and 1
    // row, 7 take 5 columns and 2 rows. The gap after the last column and row is taken off.
    // Without the lower bound of 1, an empty list would get a width of -12.
    void showRewards(const Value& rewards) const {
        constexpr size_t kAcross = 5;
        constexpr float kGap = 12, kPitch = Com_item::kSide + kGap;
        const auto columns = static_cast<float>(std::clamp<size_t>(rewards.size(), 1, kAcross));
        const float rows = rewards.size() > kAcross ? 2 : 1;
        const Node list = widget.get("list").setSize({columns * kPitch - kGap, rows * kPitch - kGap});
        Com_listView(list, rewards, {.itemModel = Com_item::create(), .spaceX = kGap, .spaceY = kGap}, &showReward);
    }
};

// The server's time is in milliseconds, so the sample pack runs for two hours.
static Value sample() { return {{"itemInfo", Record{{"id", "I4302030"}, {"lastTime", net().getServerTime() + 7200000}}}}; }
PANEL(Panel_hd_xitonglibao, .layerLv = 3, .shade = 0, .sample = sample);
