// Claims a reward of the recycling, for nothing or severalfold for diamonds:
// {itemId, count, index = the milestone from 0, cost_num = how many times, cost_value = the diamonds}.
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

// Offers one milestone's reward through two buttons that send the same request and differ only in
// how many times the reward is taken. onUpdate() fills the window and binds both buttons from its
// argument. A tap does not close the window; the change of attr_fs_jx_reward does, once the claim
// has counted.
class Panel_fs_reward : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_role_xianli_duihuan.csb");
        widget.get<Text>("txt_title").set("领取奖励");
        // Parts of the layout without a use here are hidden before it is arranged.
        for (const char* unused : {"Text_shengyucishu", "jiantou", "img_item_duihuan1"}) widget.get(unused).setVisible(false);
        Layout::arrange(widget);
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_fs_jx_reward}, [this] { close(); }));
        return widget;
    }

    void onUpdate(const Value& args) override {
        constexpr int kThreefold = 3;
        const Value item = args["itemId"];
        const Value times = args["cost_num"];
        const Value price = args["cost_value"];
        MyUtil::setItemInfo(widget.get("img_item_duihuan").get("img_item_dikuang"), {.id = item});
        widget.get<Text>("text_xiaohao_yuanbao").set(ItemConst::getItemName(item) + "*" + args["count"].str());
        tintWhile(widget.get<Text>("txt_shaungbei_xiaohao").set(price.str() + "钻石"), [price] { return hasDiamonds(price); });
        // A count of 0 marks the free claim.
        bindClaim("btn_duihuan", "免费领取", args["index"], 0);
        // Only 3 gets the threefold title, other counts the double one; the request carries the
        // count itself.
        bindClaim("btn_shuangbei", times == kThreefold ? "三倍领取" : "双倍领取", args["index"], times.i());
    }

private:
    void bindClaim(const char* button, const char* title, const Value& milestone, int times) {
        widget.get<Button>(button).setTitle(title).onClick([this, milestone, times] {
            ask(C_2140_Int2IdMsg, {{"intValue", milestone}, {"intValue2", times}});
        });
    }
};

static Value sample() { return {{"itemId", "I2600004"}, {"count", 10}, {"index", 0}, {"cost_num", 2}, {"cost_value", 200}}; }
PANEL(Panel_fs_reward, .layerLv = 3, .shade = 1, .sample = sample);
