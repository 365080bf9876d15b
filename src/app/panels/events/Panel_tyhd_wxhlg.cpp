// Gift bags for diamonds, each up to a limit, and rewards for the number of bags bought.
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/activity.h"
#include "app/myutil/colored.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/events/goal_list_page.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"

using Const::Active_CanGet;
using Const::Active_NotGet;

// The reply lists both: a bag by its "sortIndex" with the number bought, a reward by its sub id with its status.
class Panel_tyhd_wxhlg : public GoalListPage {
public:
    Panel_tyhd_wxhlg() : GoalListPage({.layout = "UI_tyhd_wxhlg.csb", .storesStatuses = false}, {.list = "right_list"}) {}

private:
    static constexpr int kTarget = 2;              // of a reward's "completeConditionPar"

    void onReply(const Value&) override { checkStatuses(); }

    // Runs after a reply, a purchase and a claim, since each can change what is claimable. It
    // passes the result on to ActiveManager, per reward and for the page as a whole.
    void checkStatuses() {
        bool anyClaimable = false;
        for (const Value& reward : subRows().items()) {
            Value entry = entryOf(reward["id"]);
            if (!entry) continue;
            // Only a reward not yet reached is raised, so a claimed one stays claimed. With 10
            // bags bought, a target of 10 becomes claimable and one of 11 does not.
            if (entry["status"].i() == Active_NotGet && isReached(reward)) entry.set("status", Active_CanGet);
            anyClaimable = anyClaimable || entry["status"] == Active_CanGet;
            ActiveManager::updateSubActiveStatus(activityId(), reward["id"], entry["status"].i(), true);
        }
        // Reached rewards light the page's dot only while the rewards are open, though their
        // statuses are stored either way.
        bool dot = anyClaimable && rewardsAreOpen();
        ActiveManager::updateActiveStatus(activityId(), dot ? Active_CanGet : Active_NotGet, true);
        if (!dot) net().dispatchEvent(EVENT_TYHD_UPDATE_RED, {{"hdId", activityId()}});
    }

    // ---- The bags

    void drawHead() override {
        const char* title = rewardsAreOpen() ? "imgbg/img_wxhlg_3.jpg" : "imgbg/img_wxhlg_2.jpg";
        showWordedArt(widget.get("img_title"), title, "累计购买，再领好礼");
        Com_listView list(widget.get("left_list"), bags(), {.hideTailItem = true, .fadeIn = false},
                          [this](Node cell, const Value& entry) { showBag(cell, entry); });
        showDailyScrollHint(list, widget.get("img_arrow"), "tyhd_wxhlg_" + activityId().str());
    }

    // Shows one bag with its price and limit. Once the limit is reached, the count moves from the
    // line of text to the button: 5 of 5 leaves that line empty, and the disabled button reads
    // "(5/5)" after the label.
    void showBag(Node cell, const Value& entry) {
        Value bag = bagOf(entry);
        int bought = entry["count"].i();
        bool soldOut = bought >= bag["limit"].i();
        std::string label = LangConst("txt_tyhd_txt7");
        GoodsCell(cell).show(
            {.id = bag["buyId"][1],
             .count = bag["buyId"][2],
             .price = {bag["price"]},
             .oldPrice = bag["shopPrice"],
             .limit = soldOut ? "" : label + LangConst("txt_rich_3", kMetColor, bought, bag["limit"]),
             .enabled = !soldOut,
             .buyTitle = soldOut ? label + formatText("(%d/%d)", {bought, bag["limit"]}) : "",
             .buy = [this, id = entry["id"]] { buy(id); }});
    }

    void buy(const Value& id) {
        // A bag can be bought again up to its limit, so it is not marked as taken. The kept count
        // is raised first, because checkStatuses adds up the counts and this bag may be the one
        // that reaches a reward.
        claim(id, {.marksTaken = false, .store = [this, id] {
            Value entry = keptEntry(id);
            entry.set("count", entry["count"].i() + 1);
            checkStatuses();
        }});
    }

    static Value bagOf(const Value& entry) { return GameConfigManager::getGameWxhlgGift(entry["id"].str()); }

    // Bags are told from rewards by having a row in the gift configuration; the other entries of
    // the reply are dropped. The order comes from that row and not from the reply.
    Value bags() const {
        Value entries = List{};
        for (const Value& entry : reply()["list"].items())
            if (bagOf(entry)) entries.push(entry);
        entries.sort([](const Value& a, const Value& b) { return bagOf(a)["sortIndex"].num() < bagOf(b)["sortIndex"].num(); });
        return entries;
    }

    // Adds up only the bags, so no count in a reward's entry gets in: bags bought 3 and 4 times
    // make 7.
    int totalBought() const {
        int total = 0;
        for (const Value& entry : bags().items()) total += entry["count"].i();
        return total;
    }

    // ---- The rewards

    bool rewardsAreOpen() const { return reply()["count"] == 1; }      // else they can be claimed, but get no dot
    bool isReached(const Value& reward) const { return totalBought() >= targetOf(reward, kTarget).num(); }

    void describe(const Value& reward, ClaimRow::Goal& shown) override {
        const char* color = metColor(isReached(reward));
        // Of the stored status only "already claimed" is used; whether the reward is reached is
        // computed anew from the total.
        shown.status = ClaimRow::statusOf(isReached(reward), shown.status == Const::Active_HasGet);
        shown.need = targetOf(reward, kTarget);
        shown.amount = totalBought();
        shown.title = LangConst("txt_rich_4", color, LangConst("txt_tyhd_txt8", shown.need));
        shown.rewards = reward["rewardPar"][1];
        shown.redDot = rewardsAreOpen();
    }

    void claimGoal(const Value& reward) override {
        // The claim may have taken the last open reward, so the page's dot is worked out again.
        claim(reward["id"], {.store = [this] { checkStatuses(); }});
    }
};
PAGE(Panel_tyhd_wxhlg, .daily = true);
