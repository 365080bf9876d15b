// The way to the next VIP level, and each level's privileges with its free gift and then its paid one.
// What was claimed and bought is kept by VipManager, since the red dots need it after the window has closed.
#include <algorithm>
#include <cmath>

#include "app/editions.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/parse.h"
#include "app/manager/config/vip.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/events/new_server_advantage.h"
#include "app/ui/sales/vip_progress.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"

using namespace Const;
using RedNodeManager::getVipRewardStatus;

// Builds the page in two steps: the progress bar is drawn at once from the player's own values,
// while the level list waits for the server's reply. That reply is first stored through
// RedNodeManager and then drawn, and later drawing reads the stored statuses. Choosing a row sets
// selected_, and showLevel() draws from it either the free gift or, once that is claimed, the paid
// one. Claims and purchases pass through ask(), with a static function that stores the result and
// a lambda that redraws.
class Panel_vip_fuli : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_vip_fuli.csb");
        MyUtil::downAndLoadTexture(widget.get("img_frame"), "imgbg/xb_wai.png", true);
        MyUtil::downAndLoadTexture(widget.get("img_ground"), "imgbg/vip_bg2.jpg", true);
        widget.get("btn_get").onClick([this] { getReward(); });
        widget.get("btn_buy").onClick([this] { offerPaidGift(); });
        initVipModel();
        auto draw = whileOpen([this](const Value& statuses) { initPanel(statuses); });
        net().sendPacketCallBack(C_2011_NULL, {}, [draw](const Value& reply, int result) mutable {
            if (result != 0) return;
            const Value statuses = reply["vipStatus"];
            // Levels count from 1, so the size itself is the last index. A reply of 15 statuses
            // stores levels 1 to 15, and one of 8 still stores 1 to 12.
            for (int level = 1; level <= std::max(kPlainLevels, static_cast<int>(statuses.size())); ++level)
                RedNodeManager::setVipRewardStatus(level, statuses[level].i());
            // The statuses have to be stored by now, because initPanel() looks for the first
            // claimable level through getVipRewardStatus() and not in the list it is given.
            RedNodeManager::checkVipFuli();
            draw(statuses);
        });
        return widget;
    }

    // An answer may have come while the other tab showed.
    void onOpen(const Value&) override {
        if (selected_) showLevel();
    }

    Value subject() const override { return selected_; }

private:
    static constexpr int kPlainLevels = 12;        // the super levels are listed from the last of these on
    static constexpr int kGiftSlots = 4;

    static Value rowOf(int level) { return GameConfigManager::getVipInfoByLv(level); }
    static bool hasPaidGift(int level) { return rowOf(level)["itemsPrice"].num() != 0; }
    // One level beyond the player's own may be looked at, as far as the list reaches. With 12
    // rows, level 5 gives 6 and level 12 stays at 12.
    int highestChoice() const { return std::min(progress_.level + 1, list_.getItemNums()); }

    // The bar starts at the experience that was shown last, net().vipExp, and a timer fills it up
    // to the present one, so the player sees what was gained since.
    void initVipModel() {
        progress_ = VipProgress::own();
        showVipBadge(widget.get("img_now"), widget.get("txt_now"), progress_.now);
        showVipBadge(widget.get("img_next"), widget.get("txt_next"), progress_.next);
        widget.get("lay_next").setVisible(!progress_.isTop);
        const std::string_view line = game::isForbiddenRecharge() ? "vip_get_tips" : "vip_charge_tips";
        showWords(widget.get("txt_tips"), progress_.isTop ? "" : LangConst(line, progress_.missing(), progress_.nextName()));

        constexpr double kSecondsAStep = 0.02;
        const double shownLast = net().vipExp;
        // Must come before showExp(), which draws the bar from share_ and takes just the number as
        // its argument.
        share_ = progress_.share(shownLast);
        showExp(shownLast);
        filling_ = widget.every(kSecondsAStep, [this, shownLast](double seconds) { fillBar(shownLast, seconds); });
    }

    // The share grows by the seconds handed in, so an empty bar would need one second to fill.
    // From 0.20 with a target of 0.50, a step of 0.02 leads to 0.22. If nothing was gained, the
    // first step already reaches the target and ends the timer.
    void fillBar(double shownLast, double seconds) {
        const double target = progress_.share(progress_.exp);
        share_ = std::min(share_ + seconds, target);
        if (share_ < target) return showExp(std::floor(shownLast + (progress_.exp - shownLast) * share_));
        showExp(progress_.exp);
        // Stored at the end of the filling, as the starting point for the next time the page is
        // built.
        net().setVipExp(progress_.exp);
        widget.stopTimer(filling_);
    }

    void showExp(double exp) const {
        Com_progressBar(widget.get("bar_exp")).setAmount(share_, 1, numberText(exp) + "/" + numberText(progress_.goal()));
    }

    void initPanel(const Value& statuses) {
        // A player below level 12 sees the 12 plain levels even if the server sent 15 statuses.
        // From level 12 on the list is as long as the statuses. Either way it ends before the
        // first level without a config row.
        const int count = progress_.level < kPlainLevels ? kPlainLevels : static_cast<int>(statuses.size());
        const Value rows = List{};
        for (int level = 1; level <= count && rowOf(level); ++level) rows.push(rowOf(level));
        list_ = Com_listView(widget.get("lay_btnlist"), rows, [this](Node cell, const Value& row, int level) {
            // The list counts from 1: the first part is the key of the text, the second goes into
            // it.
            const Value badge = GameConfigManager::splitList(row["priviImg"]);
            cell.get<Text>("txt_level").set(LangConst(std::string_view(badge[1].str()), badge[2]));
            // The same limit as in highestChoice(), so the grey rows are those that
            // handleVipSelect() refuses.
            cell.setGray(level > progress_.level + 1);
        });
        list_.addSelectListener([this](Node, const Value&, int level) { handleVipSelect(level); });
        RedNodeManager::checkVipFuliRed();
        if (!rows.empty()) moveTo(firstClaimableFrom(1));
    }

    // Without any, the level that the player is heading for.
    int firstClaimableFrom(int level) const {
        while (level < highestChoice() && getVipRewardStatus(level) != Active_CanGet) ++level;
        return level;
    }

    // Selecting has to come back through the list's listener, since handleVipSelect() is the one
    // place that sets selected_ and draws the level.
    void moveTo(int level) { list_.jumpToIndex(level).setSelected(level); }

    void handleVipSelect(int level) {
        if (level > highestChoice()) {
            // The list may have marked the refused row already, so the mark returns to the level
            // that is still shown below.
            list_.markSelected(selected_);
            return;
        }
        selected_ = level;
        showLevel();
    }

    void showLevel() const {
        const Value row = rowOf(selected_);
        widget.get("lay_level").setVisible(true);
        showVipBadge(widget.get("img_vip"), widget.get("txt_vip"), row);
        const Value lines = GameConfigManager::splitList(GameConfigManager::getVipDesc(row["priviDesc"])["desc"], "&");
        Com_listView(widget.get("list_desc"), lines, [](Node cell, const Value& line) { showWords(cell.get("txt_line"), line.str()); });

        const int status = getVipRewardStatus(selected_);
        // The paid gift takes the place of the free one after the claim, if the level has a price.
        // A level without one keeps its free gift in view, marked as claimed.
        const bool paid = status == Active_HasGet && hasPaidGift(selected_);
        showGift(paid ? row["rmbItems"] : row["items"]);
        widget.get("lay_gift").get<Text>("txt_heading").set(paid ? "专属特惠礼包" : "免费等级礼包");
        widget.get("lay_buy").setVisible(paid);
        showClaim(status, !paid);
        if (paid) showOffer(row);
        // The guide's arrow points at a claim, so it goes as soon as the chosen level has none to
        // offer.
        if (status != Active_CanGet) LayerManager::callPanel("Panel_guide", "removeArrowByGroup", "acceptVIPArrow");
    }

    void showGift(const Value& items) const {
        const Value shown = List{};
        // Items after the fourth are left out of the picture.
        for (const MyUtil::ItemInfo& item : MyUtil::itemsOf(items))
            if (shown.size() < kGiftSlots) shown.push(List{item.id, item.count});
        showPrizes(widget.get("list_gift"), shown);
    }

    // A status that is neither claimed nor claimable leaves the button in place but disabled,
    // without the title for a claimed gift.
    void showClaim(int status, bool visible) const {
        const Button claim = widget.get<Button>("btn_get");
        showTitle(claim, status == Active_HasGet ? "已领取" : "");
        MyUtil::setButtonEnable(claim.setVisible(visible), status == Active_CanGet);
    }

    void showOffer(const Value& row) const {
        const Value status = RedNodeManager::getVipBuyStatus(selected_);
        const Button buy = widget.get<Button>("btn_buy");
        CostLine(widget.get("txt_price")).showPrice({.amount = row["itemsPrice"].num(), .label = "售价："});
        showTitle(buy, status == Active_HasGet ? "已购买" : "");
        MyUtil::setButtonEnable(buy, status == Active_CanGet);
        RedNodeManager::checkVipFuli();
    }

    void getReward() {
        ask(C_2012_IntIdMsg, {{"intValue", selected_}},
            {
                .store = [](const Value& answer,
                            const Value& sent) { keepClaim((answer["intValue"].i() > 0 ? answer : sent)["intValue"].i()); },
                .draw = [this] { getRewardSuccess(); },
            });
    }

    static void keepClaim(int level) {
        RedNodeManager::setVipRewardStatus(level, Active_HasGet);
        // Claiming the free gift is what unlocks the paid one of the same level. Both statuses
        // must be set before the red dots are checked below.
        RedNodeManager::setVipBuyStatus(level, Active_CanGet);
        if (level == kAdvantageVipLevel && !ActiveManager::activeIsOpen(Activity_First_j) && ActiveManager::activeIsOpen(Activity_First)) {
            // Panel_vip_base reads this flag when it closes, so the other window doesn't cover the
            // gifts while the player is still here.
            VipManager::setShowXfysFlag(true);
            startNewServerAdvantage();
        }
        RedNodeManager::checkVipFuliRed(level);
        RedNodeManager::checkMainVip();
    }

    void getRewardSuccess() {
        // With a paid gift the page stays on this level, where the offer now appears. Otherwise it
        // moves on to the next claim, or to the highest level that may be chosen.
        if (hasPaidGift(selected_)) showLevel();
        else moveTo(firstClaimableFrom(selected_));
    }

    void offerPaidGift() {
        // The level is captured when the question is asked, so the purchase is for the level whose
        // price was named, whatever is selected by the time of the answer.
        PromptManager::showPrompt(LangConst("vip_fuli_txt1", rowOf(selected_)["itemsPrice"]), whileOpen([this, level = selected_] {
            ask(C_2019_IntIdMsg, {{"intValue", level}}, {.store = [level] { keepPurchase(level); }, .draw = [this] { showLevel(); }});
        }));
    }

    static void keepPurchase(int level) {
        RedNodeManager::setVipBuyStatus(level, Active_HasGet);
        RedNodeManager::checkVipFuliRed(level);
    }

    VipProgress progress_;                         // when the page was built
    double share_ = 0;                             // of the bar, while it fills
    int filling_ = 0;                              // its timer
    Com_listView list_;
    // Stays 0 until the list has been filled and a level chosen, which onOpen() uses to tell
    // whether there is anything to draw.
    int selected_ = 0;
};
PAGE(Panel_vip_fuli);
