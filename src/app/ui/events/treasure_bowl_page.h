// A treasure bowl: bought once, it pays diamonds for each day on which the player was online long enough.
//
// Its layout has btn_touzi, txt_cost, txt_tips, txt_time, img_title, img_bottom, and "list" with txt_day, btn_get and txt_gold
// in its cells; UI_hd_sclb_jbp.xml is one.
#pragma once
#include <string>
#include <vector>

#include "app/ui/panel.h"
#include "app/ui/widgets/Com_listView.h"

struct BowlOptions {                               // in this order
    std::string layout;
    std::string goodsKey, idKey, pictureKey;       // of GameSevenDaysConst
    int status = 0;                                // its attribute: 0 not bought, above 0 running, -1 over
};

class TreasureBowlPage : public Panel {
public:
    explicit TreasureBowlPage(BowlOptions options) : options_(std::move(options)) {}

    Node init(const Value& args) override;
    void onOpen(const Value& args) override;

protected:
    virtual void afterClaim() = 0;                 // also when the page has closed: its dots
    virtual void updateTouziStatus();                     // the purchase and the time online
    void query() const;
    int status() const;
    int countDays(int state) const;                // of those that the server told of
    bool isAllClaimed() const;
    double secondsToTarget() const;                // of today's time online; not above 0 when it is reached or unknown

private:
    Value bowlId() const;
    void dealMsg3065(const Value& event);
    void showPurchase() const;
    void showOnlineTime() const;
    void showDays() const;
    void showDay(Node cell, const Value& row, int position);
    void claim(const Value& row, int position);

    const BowlOptions options_;
    Com_listView days_;
    std::vector<int> states_;                      // by day: an Active_ constant
    bool hasState_ = false;
    double onlineSeconds_ = 0, targetSeconds_ = 0, toldAt_ = 0;
};
