// The special gift packs: a strip of gifts, each to be bought once, and what the chosen one holds.
#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/invest.h"
#include "app/myutil/costs.h"
#include "app/server_days.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

// Lets one position, chosen_, decide what the page shows. A reply or a purchase updates statuses_
// and then has choosePosition() set chosen_; draw() selects that cell in the strip, and the
// strip's select listener passes the gift on to showGift(). Statuses are kept in the page's own
// map, so whether a gift is bought is asked there and nowhere else.
class Panel_opensvr_tehui : public ActivityPage {
public:
    Panel_opensvr_tehui() : ActivityPage({.layout = "UI_opensvr_tehui.csb", .asks = Asks::Once, .storesStatuses = false}) {}

private:
    void build() override {
        gifts_ = GameConfigManager::getGameSpecialGift();
        requested_ = hostTab.wish.i();
        double seconds = std::max(0.0, std::floor(ActiveManager::leftTimeOf(row()) / 1000));
        MyUtil::showCountDown(widget.get("txt_timevalue"), seconds, AppUtil::kHoursInWords, [this] { endSale(); });
        // With no time left the sale is closed at once, without waiting for the countdown's
        // callback.
        if (seconds <= 0) endSale();
        widget.get("btn_get").onClick([this] {
            constexpr double kRest = 1000;         // ms: the second half of a double click doesn't buy the next one
            // The time runs from the moment the last purchase was stored, not from the click,
            // because that is when chosen_ moves on and the same button starts to mean another
            // gift.
            if (game::getTime() - boughtAt_ > kRest) buy(gifts_[chosen_]);
        });
    }

    void endSale() const {
        MyUtil::setButtonEnable(widget.get("btn_get"), false);
        widget.get<Text>("txt_timevalue").set("活动已结束");
    }

    void onReply(const Value& reply) override {
        // An entry's "count" is matched with a gift's "index". Gifts that the reply doesn't list
        // keep the status they had.
        for (const Value& entry : reply["list"].items()) statuses_[entry["count"].i()] = entry["status"].i();
        choosePosition();
    }

    // The one that the opener asked for, else the first that is on offer.
    void choosePosition() {
        // The request is cleared as it is read, so it counts once, and later replies and purchases
        // use the search below. A requested gift is shown even when it is already bought; a
        // position without a gift falls through to the search.
        if (int requested = std::exchange(requested_, 0); gifts_[requested]) {
            chosen_ = requested;
            return;
        }
        // Runs backwards so that the lowest match is the last to be written: with 2 and 4 on
        // offer, chosen_ becomes 4 and then 2. A gift is on offer when the server has listed it
        // and it isn't bought. If there is none, chosen_ stays as it was.
        for (int position = static_cast<int>(gifts_.size()); position >= 1; --position)
            if (statuses_.contains(gifts_[position]["index"].i()) && !isBought(gifts_[position])) chosen_ = position;
    }

    void draw() override {
        constexpr int kShownBefore = 3;
        if (!reply() || gifts_.empty()) return;
        if (!strip_) buildStrip();
        // Scrolls to three places before the chosen gift, so that its neighbours are seen too: 6
        // jumps to 3, while 2 would give -1 and is held at 1.
        strip_.setSelected(chosen_).jumpToItem(std::max(chosen_ - kShownBefore, 1), {0, 0.5f}, {0, 0.5f});
    }

    void buildStrip() {
        auto drawGift = [this](Node cell, const Value& gift, int position) {
            // The chosen gift has a picture of its own, ending in "1.png". The worded title is
            // seen only while no picture is loaded.
            bool hasArt = cell.get<Image>("bg").load(gift["picId"].str() + (position == chosen_ ? "1.png" : "2.png")).loaded();
            cell.get<Text>("title").set(gift["price"].str() + "钻礼包").setVisible(!hasArt);
        };
        strip_ = Com_listView(widget.get("list"), gifts_, {.fadeIn = false, .clickSound = true}, drawGift);
        strip_.addSelectListener([this](Node, const Value& gift, int position) {
            chosen_ = position;
            // Draws the cells again, since drawGift() compares each position with chosen_, and
            // both the old and the new choice need the other picture.
            strip_.refresh();
            showGift(gift);
        });
        strip_.addScrollEndListener([this](bool atEnd) { widget.get("img_right").setVisible(!atEnd); }, true, [this](bool atStart) {
            widget.get("img_left").setVisible(!atStart);
        });
    }

    void showGift(const Value& gift) {
        widget.get("Panel_content").setVisible(true);
        widget.get("img_equip_ad").setVisible(chosen_ == 1);
        showRewards(gift["rewardPar"]);
        if (gift["titleImgId"]) MyUtil::showBinEffect(gift["titleImgId"], widget.get("spr"));
        const Text price = widget.get<Text>("txt_price").set(gift["price"]);
        followPurse(price, [price, amount = gift["price"]] { MyUtil::checkTextColor(price, hasDiamonds(amount)); });
        bool bought = isBought(gift);
        for (const char* name : {"btn_get", "txt_timeword", "txt_timevalue"}) widget.get(name).setVisible(!bought);
        widget.get("img_get").setVisible(bought);
    }

    // In two lines. Of an odd number the longer one has a list of its own, so that both stand in the middle.
    void showRewards(const Value& rewards) {
        int count = static_cast<int>(rewards.size());
        // Six rewards all go into the upper list, with 6 / 2 = 3 passed as its line length. Five
        // are split into 2 above and 3 below, and a single one stands in the lower list alone.
        int inUpperList = count % 2 == 0 ? count : count / 2;
        List upper, lower;
        for (int position = 1; position <= count; ++position) (position <= inUpperList ? upper : lower).push(rewards[position]);
        showPrizeLines(widget.get("Panel_itemlist"), upper, count / 2);
        showPrizeLines(widget.get("Panel_itemlist_bottom"), lower, count);
    }

    void buy(const Value& gift) {
        claim(gift["index"], {.marksTaken = false, .store = [this, gift] {
            // The status has to be stored before choosePosition() runs, or the gift just bought
            // would still count as on offer and could be chosen again.
            statuses_[gift["index"].i()] = Const::Active_HasGet;
            boughtAt_ = game::getTime();
            choosePosition();
            net().dispatchEvent(EVENT_JINRITUIJIAN_OPEN_TEHUI_CHANGE);
        }});
    }

    // A gift that no reply has listed counts as not bought, although choosePosition() doesn't
    // treat it as on offer either.
    bool isBought(const Value& gift) const {
        auto status = statuses_.find(gift["index"].i());
        return status != statuses_.end() && status->second == Const::Active_HasGet;
    }

    Value gifts_;
    std::map<int, int> statuses_;                  // by a gift's "index"
    double boughtAt_ = 0;
    int chosen_ = 1, requested_ = 0;               // positions in gifts_
    Com_listView strip_;
};
PAGE(Panel_opensvr_tehui);
