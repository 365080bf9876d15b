// The honour help: three goods behind one threshold. It ends when all are sold out.
#include <algorithm>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/honour.h"
#include "app/manager/opening/FunManager.h"
#include "app/ui/answers.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/sales/threshold_shop.h"
#include "app/ui/window.h"

using Const::Activity_Ryzl;
using namespace GameConfigManager;

// Gives the shared threshold shop its offers, its order message and its texts. Both a new state
// from the server and a finished purchase end in endIfSoldOut, which may close the window.
class Panel_hd_ryzl : public ThresholdShop {
public:
    Node init(const Value&) override {
        build("UI_hd_ryzl.csb");
        MyUtil::downAndLoadTexture(widget.get("bg_top"), "imgbg/ryzl_img_3.jpg", true);
        EventLines::showRechargeLink(widget.get("txt_go"));
        on({S_2306_BuyFashenList, EVENT_ACTIVE_RYZL}, ifGranted([this](const Value& state) { dealMsg2306(state); }));
        return widget;
    }

    void onOpen(const Value&) override { query(); }

private:
    void query() const override { net().sendPbMsg(C_2306_NULL); }
    Order orderOf(const Value& goodsId) const override { return {C_2307_IntIdMsg, {{"intValue", goodsId}}}; }
    bool marksSoldOut() const override { return true; }
    void showNeed(double diamonds) const override { widget.get<UIRichText>("txt_desc").setString(LangConst("txt_hd_sqzl1", diamonds)); }
    void onBought(const Value&) override { endIfSoldOut(); }

    void dealMsg2306(const Value& state) {
        EventLines::showTimeLeft(widget.get("txt_time"), ActiveManager::getActiveLeftTime(Activity_Ryzl), [this] { close(); });
        // The counts must be taken before the check that follows, which judges each offer by them.
        takeCounts(state["list"], "intValue", "intValue2");
        endIfSoldOut();
    }

    std::vector<Offer> offers() const override {
        // Sorting works on a copy, so that the shared configuration table keeps its own order.
        const Value rows = getGameRongYuActive().copy();
        rows.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
        std::vector<Offer> found;
        for (const Value& row : rows.items()) {
            const CostLine::Item item = CostLine::of(row["item"]);
            // Only the first offer by index gets the badge, since found is still empty just for
            // that one.
            const GoodsCell::Goods card{.id = item.id, .count = item.need, .price = {row["gold"]}, .badge = found.empty() ? "特惠" : ""};
            // The threshold is one constant shared by all offers; the row's own "gold" is the
            // price.
            found.push_back({row["id"], row["limit"], getgameRongYuConst("gold")["value"], card});
        }
        return found;
    }

    // Besides closing the window, this closes the activity's entry through FunManager. An empty
    // list of offers counts as sold out too, because all_of is true for it.
    void endIfSoldOut() const {
        if (!std::ranges::all_of(offers(), [this](const Offer& offer) { return isSoldOut(offer); })) return;
        close();
        FunManager::closeByActivity(Activity_Ryzl);
    }
};
PANEL(Panel_hd_ryzl);
