// Divine cards for diamonds, in two tiers.
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/sales/card_offers.h"
#include "app/ui/window.h"

// Statuses are worked out in onReply and stored in ActiveManager; draw then reads them from there
// to tell which offers are gone.
class Panel_tyhd_fbshenka : public ActivityPage {
public:
    Panel_tyhd_fbshenka() : ActivityPage({.layout = "UI_tyhd_fbshenka.csb", .storesStatuses = false}) {}

private:
    // The server tells how often an offer was bought; its "status" means nothing here.
    void onReply(const Value& reply) override {
        for (const Value& entry : reply["list"].items()) {
            Value offer = GameConfigManager::getOpenSvrSubActive(activityId(), entry["id"].str());
            // An entry without a configuration row has no limit to compare with and is passed
            // over.
            if (!offer) continue;
            // With a "receiveCount" of 2, a count of 2 marks the offer as taken, while a count of
            // 1 leaves it for sale.
            bool boughtOut = offer["receiveCount"] == entry["count"].i();
            ActiveManager::updateSubActiveStatus(activityId(), entry["id"], boughtOut ? Const::Active_HasGet : Const::Active_NotGet, true);
        }
    }

    std::string timeText() const override { return timeFormat()(secondsLeft()); }

    void draw() override {
        MyUtil::showCountDown(widget.get("txt_time"), secondsLeft(), timeFormat());
        auto isTaken = [this](const Value& id) { return ActiveManager::getSubActiveStatus(activityId(), id) == Const::Active_HasGet; };
        auto takeOffer = [this](const Value& offer) { claim(offer["id"]); };
        CardOffers{.rows = subRows(), .isBought = isTaken, .buy = takeOffer}.show(widget);
    }

    // The time left comes in milliseconds and is held at zero, so an event that has ended does not
    // count below it.
    double secondsLeft() const { return std::max(ActiveManager::leftTimeOf(row()) / 1000, 0.0); }
    static MyUtil::SecondsFormat timeFormat() { return EventLines::labelled(LangConst("txt_tzjl_4")); }
};
PAGE(Panel_tyhd_fbshenka, .daily = true);
