// Appraising a piece of honour gear from the bag, in the ordinary way or the better one: {item_info = the piece}.
#include <algorithm>

#include "app/manager/TipsManager.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/items.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// Lets the player appraise one piece of gear in either of two ways, each with its own cost. onOpen
// takes the piece from the arguments and looks up its configuration, from which costOf derives the
// costs that showCosts draws. Item changes refresh the piece and the costs. appraise checks the
// cost and sends the piece's place in the bag; the answer goes to present and the panel closes.
class Panel_rongyu_jianding : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_rongyu_jianding.csb");
        MyUtil::downAndLoadTexture(widget.get("Image_2"), "imgbg/img_jd_bg.jpg", true);
        widget.get<UIRichText>("txt_tip").setString(LangConst("rongyu_jianding_tips"));
        for (int kind : {Normal, Better}) buttonOf(kind).onClick([this, kind] { appraise(kind); });
        // The names registered here must match those that showCosts writes into its links, or a
        // tap on a price does nothing.
        priceOf(Normal).onFunc("handleClickBuyItem1", [this] { handleClickBuyItem1(); });
        // The better item has no offer to buy; its link shows the item's tip.
        priceOf(Better).onFunc("handleClickBuyItem2", [this] { TipsManager::show(costOf(Better)["itemId"]); });
        return widget;
    }

    void onOpen(const Value& args) override {
        // item_info and item_cfg must be set before showCosts runs, because costOf reads the
        // configuration.
        item_info = args["item_info"];
        const Value id = item_info["id"];
        item_cfg = getItemInfo(id);
        const Record tip{{"itemInfo", item_info}, {"itemId", id}, {"posX", ItemConst::packgeIndex}, {"posY", item_info["currentIndexY"]}};
        auto tapped = [tip](const Value& shown) {
            if (shown) TipsManager::showTips(tip);
        };
        MyUtil::setModeItem(widget.get("node_item")).updateItem({.itemInfo = item_info, .minCount = 1, .clickCall = tapped});
        widget.get<Text>("txt_name").set(ItemConst::getItemName(id)).setColor(MyUtil::getItemQualityColor4b(id));
        // The piece is looked up by its realId, which does not depend on its place, so that
        // appraise sends the current indices. If it is no longer found, the last known data stays.
        on(EVENT_ITEM_CHANGE, [this] {
            const Value held = net().getItemByRealId(ItemConst::packgeIndex, item_info["realId"].str());
            if (held) item_info = held;            // the bag may have been sorted
            showCosts();
        });
        showCosts();
    }

private:
    enum { Normal = 1, Better };

    Node buttonOf(int kind) const { return widget.get(formatText("btn_%d", {kind})); }
    UIRichText priceOf(int kind) const { return widget.get<UIRichText>(formatText("txt_cost_%d", {kind})); }
    Value costOf(int kind) const { return getRongYuJianDingInfo(item_cfg, kind); }
    static int heldFor(const Value& cost) { return net().getItemCountById({}, cost["itemId"]); }
    static bool isEnough(const Value& cost) { return holds(cost["itemId"], cost["count"]); }

    void showCosts() const {
        for (int kind : {Normal, Better}) {
            // A kind that has no cost for this piece is hidden together with its whole block, and
            // the rest is arranged afterwards.
            const Value cost = costOf(kind);
            buttonOf(kind).parent().setVisible(bool(cost));
            if (!cost) continue;
            priceOf(kind).setString(
                formatText("<a color='%s' face='simhei.ttf' href='event:func_%s'><u>%s</u></a><font color='%s'>%d/%d</font>",
                           {MyUtil::getItemQualityColor(cost["itemId"]), formatText("handleClickBuyItem%d", {kind}),
                            ItemConst::getItemName(cost["itemId"]), metColor(isEnough(cost)), heldFor(cost), cost["count"]}));
        }
        Layout::arrange(widget.get("lay_kinds"));
    }

    void handleClickBuyItem1() const {
        const Value cost = costOf(Normal);
        // At least one is offered even when enough are held: a cost of 3 with 1 held offers 2, and
        // with 5 held offers 1.
        const int missing = std::max(1, cost["count"].i() - heldFor(cost));
        offerToBuy(cost["itemId"], missing, {{"bType", 1}});
    }

    void appraise(int kind) {
        // Nothing is sent while the cost is not met, and each kind has its own error text.
        if (!isEnough(costOf(kind))) return net().showError(kind == Normal ? "e_jiandingNormal" : "e_jiandingBetter");
        const Record request{{"intValue", kind},
                             {"intValue2", item_info["currentIndexX"]},
                             {"intValue3", item_info["currentIndexY"]},
                             {"strValue", item_info["realId"]}};
        // present is static and takes what it needs from the answer, so handing over the piece
        // does not depend on this panel; closing it does.
        ask(C_2305_Int3StrMsg, request, {.store = [](const Value& answer) { present(answer["strValue"]); }, .draw = [this] { close(); }});
    }

    // The bag's change is held back as that of a draw. The window that shows a precious piece hands it out when it closes.
    static void present(const Value& piece) {
        constexpr int kPrecious = 5;
        // A piece of quality 5 or higher gets the window, while one of quality 4 is handed out
        // here at once.
        if (getItemInfo(piece)["quality"].i() >= kPrecious) LayerManager::open("Panel_jianding_finish", {{"item_id", piece}});
        else net().handOut(piece);
    }

    Value item_info, item_cfg;
};

static Value sample() { return {{"item_info", net().getItemById(ItemConst::packgeIndex, "RY3100005")}}; }
PANEL(Panel_rongyu_jianding, .layerLv = 3, .shade = 0, .sample = sample);
