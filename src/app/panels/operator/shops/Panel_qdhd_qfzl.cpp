// The thousand-server pass. It joins two further activities: tasks that earn tokens, and a shop for them, whose last row sells
// tokens for diamonds.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/looks.h"

namespace {

// Builds one page from the answers of two other activities, whose ids stand in the description of
// its own. onContent() queries them, and onOtherContent() tells the answers apart by "oaid", keeps
// the tasks and the goods in separate lists, splits the token offer off the goods and redraws.
// Either answer may come first, since each half of the page is drawn from its own members. Claims
// carry the id of the activity they belong to, because the slots are counted there and not in this
// page's activity.
class Panel_qdhd_qfzl : public OperatorPage {
public:
    Panel_qdhd_qfzl() : OperatorPage({.layout = "UI_qdhd_qfzl.csb", .title = "千服战令"}) {}

private:
    // The values are positions in the description, so the shop's id is part 5.
    enum DescPart { kTaskActivity = 4, kShopActivity };

    void build() override {
        // One button serves the whole list, so it sends slot 0 instead of the slot of a task.
        // updateTaskUI() enables it while any task can be claimed.
        widget.get("lay_tasks").get<Button>("btn_get").onClick([this] { claimIn(kTaskActivity, 0); });
        widget.get("lay_token").get<Button>("btn_buy").onClick([this] { buyTokens(); });
        onWhileShown(EVENT_BAG_CHANGE, [this] {
            // The bag also changes for other items. Comparing with the number last shown spares
            // the shop a rebuild when the tokens are the same, and without an offer there is no
            // token to count.
            if (tokenOffer_ && tokensHeld() != tokensShown_) updateShopUI();
        });
    }

    void onContent() override {
        for (DescPart activity : {kTaskActivity, kShopActivity})
            if (descPart(activity)) query(descPart(activity));
    }

    void onOtherContent(const EventPageContent& other) override {
        // The part itself is tested first, so that an empty one matches no answer.
        const bool hasTasks = descPart(kTaskActivity) && other["oaid"] == descPart(kTaskActivity);
        const bool hasGoods = descPart(kShopActivity) && other["oaid"] == descPart(kShopActivity);
        if (!hasTasks && !hasGoods) return;
        // Has to come before the lists are taken, so that both branches work on prepared rows.
        prepareRows(other);
        if (hasTasks) {
            tasks_ = takenLast(other["list"]);
        } else {
            // Copied because the last row is removed below, which would otherwise cut the list of
            // the received content.
            goods_ = other["list"].copy();
            // Values count from 1, so the size is the index of the last row: of 12 rows, 11 stay
            // goods and the twelfth becomes the offer. The test after it keeps remove() off an
            // empty list.
            tokenOffer_ = goods_[goods_.size()];
            if (tokenOffer_) goods_.remove(goods_.size());
        }
        redraw();
    }

    void draw() override {
        updateTaskUI();
        updateShopUI();
    }

    void claimIn(DescPart activity, int slot) {
        if (descPart(activity)) claimSlot(slot, {.then = Then::AsksAgain, .activity = descPart(activity)});
    }

    // Tasks ------------------------------------------------------------------------------------------------------

    void updateTaskUI() {
        showRows("list_task", tasks_, [](Node cell, const EventPageRow& task) {
            const Value reward = task["rewards"][1];
            const std::string gain = LangConst("txt_qdhd_qfzl_1", ItemConst::getItemName(reward["id"]), reward["count"]);
            showTaskLines(cell, task, task["para"].num(), gain);
        });
        Button button = widget.get("lay_tasks").get<Button>("btn_get");
        MyUtil::setButtonEnable(button, anyClaimable(tasks_));
        RedNodeManager::showRed(button, anyClaimable(tasks_));
    }

    // The shop ---------------------------------------------------------------------------------------------------

    Value token() const { return tokenOffer_["rewards"][1]; }
    int tokensHeld() const { return inBag(token()["id"]); }

    void updateShopUI() {
        showRows("list_shop", goods_, [this](Node cell, const EventPageRow& row) {
            const CostLine::Item cost = CostLine::of(row["para"]);
            GoodsCell::Goods goods = goodsOf(row);
            goods.price = {.amount = cost.need, .currency = cost.id};
            goods.limit = limitOf(row, LangConst("txt_qdhd_7_xsbg_1"));
            // Overrides what goodsOf() has set: a used-up row here gets a disabled button and no
            // stamp.
            goods.soldOut = false;
            goods.enabled = !isUsedUp(row);
            goods.buyTitle = "兑换";
            goods.buy = [this, slot = row["slot"].i()] { claimIn(kShopActivity, slot); };
            GoodsCell(cell).show(goods);
            const bool hasPicture = !row["conditoDesc"].str().empty();
            Node picture = cell.get("card_icon").setVisible(hasPicture);
            if (hasPicture) MyUtil::loadTextureToVirutalSize(picture, row["conditoDesc"], true);
        });
        updateItemUI();
    }

    void updateItemUI() {
        Node offer = widget.get("lay_token").setVisible(bool(token()));
        if (!token()) return;
        const double price = tokenOffer_["para"].num();
        // The bag handler compares with this number, so it has to be renewed whenever the text is.
        tokensShown_ = tokensHeld();
        showWords(offer.get("txt_cost_title"), LangConst("txt_qdhd_qfzl_2", ItemConst::getItemName(token()["id"]), tokensShown_));
        showReward(offer.get("item_icon"), token());
        followWords(offer.get("txt_cost"), [price] { return EventLines::diamonds(price); });
    }

    // The bag's change tells of the tokens, so nothing is asked again.
    void buyTokens() { claim(tokenOffer_, {.then = Then::Keeps, .activity = descPart(kShopActivity)}); }

    Value tasks_, goods_;
    EventPageRow tokenOffer_;
    int tokensShown_ = 0;
};
PAGE(Panel_qdhd_qfzl, .daily = true, .sample = sampleTab(36));

}  // namespace
