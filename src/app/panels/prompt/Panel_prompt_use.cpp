// Asks how many of an item to use.
#include "app/const/ItemConst.h"
#include "app/myutil/items.h"
#include "app/net/NetClient.h"
#include "app/panels/prompt/number_prompt.h"
#include "engine/rich_text.h"

// Adds the item's icon, owned count and name to the shared number prompt, which keeps handling the
// number and the answer.
class Panel_prompt_use : public NumberPrompt {
public:
    Node init(const Value&) override { return load("UI_prompt_use.csb"); }

    void onUpdate(const Value& request) override {
        // Runs first, so the question and the picker are set up even when no item is named.
        NumberPrompt::onUpdate(request);
        Value item = request["params"]["mTypeID"];
        if (!item) return;
        // This is the number owned, not the highest that may be chosen.
        MyUtil::setItemInfo(widget.get("node_item"), {.id = item, .count = net().getItemCountById({}, item).all});
        widget.get<UIRichText>("txt_name").setString(ItemConst::getItemRichName(item));
    }
};

static Value sample() { return {{"msg", "请选择使用数量"}, {"params", Record{{"mTypeID", "I2100001"}, {"init", 5}, {"maxInput", 20}}}}; }
PANEL(Panel_prompt_use, .layerLv = 4, .zorder = 10, .shade = 0, .closeNoDelay = true, .sample = sample);
