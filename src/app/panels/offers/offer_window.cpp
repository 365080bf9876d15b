/*
 * Runs the life of an offer around one number, status_. Opening the window or a successful
 * recharge asks the server, onReply() keeps the status, and draw() derives button, price, goods
 * and clock from it. A tap claims a paid package or else starts the purchase, and a claim moves
 * status_ to taken. Subclasses change single steps by overriding the virtual methods, while the
 * Offer given to the constructor selects the layout, the clock and the entry of the reply that
 * counts.
 */
#include "app/panels/offers/offer_window.h"

#include "app/manager/TipsManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/recharge.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/items/item_face.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/window.h"
#include "app/util.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

OfferWindow::OfferWindow(Offer offer)
    : ActivityPage({.layout = offer.layout, .storesStatuses = false, .fillsBanner = false}), offer_(std::move(offer)) {}

void OfferWindow::build() {
    // It stays hidden until draw() knows whether the package has been taken.
    widget.get(offer_.button).onClick([this] { tapButton(); }).setVisible(false);
    on({EVENT_RECHARGE_SUCCESS, S_48_NULL}, [this] { askState(); });
    // Without an activity there is nothing to fill in. The listener above is harmless then, since
    // askState() tests the row too.
    if (!row()) return;
    widget.get<Text>("txt_title").set(row()["activeName"]);
    if (row()["desc"]) widget.get<UIRichText>("txt_tips").setString(LangConst[row()["desc"]]);
    showPictures();
}

void OfferWindow::onReply(const Value& reply) {
    Value entries = reply["list"];
    // The list counts from 1, so its size is the index of the last entry: of three entries this
    // reads the third or the first.
    status_ = entries[offer_.readsLastEntry ? entries.size() : 1]["status"].i();
}

void OfferWindow::draw() {
    bool taken = status_ == Active_HasGet;
    Node button = widget.get(offer_.button).setVisible(!taken);
    widget.get("img_get").setVisible(taken);
    RedNodeManager::showRed(button, isClaimable());
    showPrice();
    showGoods();
    showClock();
}

void OfferWindow::showGoods() {
    MyUtil::setItemInfo(widget.get("icon"), {.id = headline()[1], .count = headline()[2]});
    showItemName(widget.get("txt_name"), headline()[1]);
}

void OfferWindow::showPrice() {
    widget.get<Text>("txt_cost").set(isClaimable() ? LangConst("txt_hd_zrfl4") : LangConst("txt_hd_sclb4", rechargeGoods()["rmb"]));
}

void OfferWindow::tapButton() {
    // status_ changes only with an answer or a claim, so the manager's own record is asked as
    // well. A package that it already knows as paid is claimed instead of being offered for sale
    // again.
    const bool paidSince = ActiveManager::getSubActiveStatus(activityId(), package()["id"]) == Active_CanGet;
    if (isClaimable() || paidSince) claimPackage();
    else if (Value goods = rechargeGoods()) buyUntil(announcedEnd(), goods["id"]);
}

double OfferWindow::announcedEnd() const {
    constexpr double kNoEnd = -1;
    if (offer_.clock == OfferClock::WithActivity) {
        const bool isAnnounced = ActiveManager::activeIsOpen(row()["id"]);     // else only its group is
        const double left = ActiveManager::getActiveLeftTime(isAnnounced ? row()["id"] : entryId());
        // The time left is in milliseconds: at a server time of 1000000 with 60000 left, the end
        // is 1060000. The value -1 means that there is no end and becomes 0.
        return left == kNoEnd ? 0 : net().getServerTime() + left;
    }
    const bool ends = offer_.clock != OfferClock::Never && row()["id"] != offer_.endlessFor;
    // The announced end is kept in seconds, and the callers of this method expect milliseconds.
    return ends ? net().mSsayLikeHdEndTime[entryId()].num() * 1000 : 0;
}

Value OfferWindow::entryId() const { return row()[offer_.clock == OfferClock::WithActivity ? Key("hdId") : Key("id")]; }
Value OfferWindow::rechargeGoods() const { return GameConfigManager::getGameRechargeByGoodId(package()["completeConditionPar"][1]); }
bool OfferWindow::isClaimable() const { return status_ == Active_CanGet; }

void OfferWindow::askState() {
    if (row()) query();
}

void OfferWindow::claimPackage() {
    claim(package()["id"], {.store = [this] {
        // The status comes first, so that whatever onClaimed() does finds the package already
        // taken.
        status_ = Active_HasGet;
        ActiveManager::showActive(entryId(), false);
        onClaimed();
    }});
}

void OfferWindow::bindHeadlineTip() {
    widget.get("panel_tips").onClick([this] { TipsManager::show(headline()[1]); });
}

void OfferWindow::showPictures() {
    // The field holds two paths joined by "^": the background, then the title picture.
    Value pictures = util::splitList(row()["advertisement"], "^");
    MyUtil::downAndLoadTexture(widget.get("bg"), pictures[1], true);
    MyUtil::downAndLoadTexture(widget.get("img_title"), pictures[2]);
}

void OfferWindow::showClock() {
    Node label = widget.get("txt_time");
    // A claimable package is paid for and a taken one is finished, so neither counts as unbought.
    bool unbought = !isClaimable() && status_ != Active_HasGet;
    bool timed = offer_.clock == OfferClock::WithActivity || (offer_.clock == OfferClock::WhileUnbought && unbought) ||
                 (offer_.clock == OfferClock::WhileStatusIsTime && status_ > Active_HasGet);
    timed = timed && row()["id"] != offer_.endlessFor;
    widget.get("Image_33").setVisible(timed);
    label.setVisible(timed);
    // A countdown left running after the purchase would reach expire() and close the window on a
    // player who has yet to claim.
    if (!timed) return MyUtil::stopCountDown(label);

    bool own = offer_.clock != OfferClock::WithActivity;
    // Both branches yield seconds. An end at 5000 and a server time of 4400 leave 600, as do
    // 600000 ms left of the activity.
    double left = own ? net().mSsayLikeHdEndTime[entryId()].num() - net().getServerTimeSecond()
                      : ActiveManager::getActiveLeftTime(row()["id"]) / 1000;
    auto text = own ? EventLines::labelled(LangConst("txt_tzjl_4"), AppUtil::kHoursInWords)
                    : EventLines::labelled(LangConst("recyledesc0"), AppUtil::kClock);
    MyUtil::showCountDown(label, std::max(left, 0.0), text, [this] { expire(); });
}

void OfferWindow::expire() {
    ActiveManager::showActive(entryId(), false);
    close();
}
