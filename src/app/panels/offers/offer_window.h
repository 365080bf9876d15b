// A window that sells the one package of an activity, once: it is paid on the recharge road, and then claimed here.
#pragma once
#include "app/ui/events/activity_page.h"

enum class OfferClock {                            // when the window counts down
    Never,
    WhileUnbought,                                 // to the end that the server announced for the offer
    WhileStatusIsTime,                             // the same, but only while the server sends a time in place of the status
    WithActivity,                                  // always, to the activity's end. It then hides the row's "hdId"
};

struct Offer {                                     // in this order
    std::string layout;
    std::string button = "btn_buy";
    OfferClock clock = OfferClock::Never;
    std::string endlessFor = {};                   // an activity that never counts down in this window
    bool readsLastEntry = false;                   // of the reply; else the first
};

class OfferWindow : public ActivityPage {
public:
    explicit OfferWindow(Offer offer);
    void onOpen(const Value&) override { askState(); }

protected:
    virtual void showGoods();                      // the headline item in "icon"
    virtual void showPrice();                      // on the button
    virtual void tapButton();
    virtual void onClaimed() {}
    virtual Value entryId() const;                 // the activity whose HUD button belongs to the offer

    void build() override;
    void onReply(const Value& reply) override;
    void draw() override;

    Value package() const { return subRows()[1]; }
    Value headline() const { return package()["rewardPar"][1]; }       // {id, count}
    Value rechargeGoods() const;
    bool isClaimable() const;
    void askState();                               // nothing without an activity
    void claimPackage();
    void bindHeadlineTip();                        // to "panel_tips"

private:
    void showPictures();
    void showClock();
    double announcedEnd() const;                   // server ms, also where the window counts nothing down; 0: none
    void expire();

    const Offer offer_;
    int status_ = 0;                               // above Active_HasGet it is a time, and means not bought
};
