// A gift pack of the bag that opens for diamonds or for another item: its time, its price and the button that opens it.
//
// It is opened with {itemInfo = the pack}. Its layout has btn_received, txt_time and a <PackPrices/>.
#pragma once
#include <string>

#include "app/myutil/numbers.h"
#include "app/ui/panel.h"

class PricedPack : public Panel {
public:
    Node init(const Value& args) override;
    void onUpdate(const Value& args) override;

protected:
    PricedPack(std::string layout, MyUtil::SecondsFormat timeFormat) : layout_(std::move(layout)), timeFormat_(std::move(timeFormat)) {}

    virtual void showContents(const Value& rewards) = 0;       // a list of {id, num}; and what else only this window has
    static void showReward(Node icon, const Value& reward);    // in a Com_item
    bool sellsCostItem() const;                    // the window has a link that calls buyCostItem()
    void buyCostItem();

    Value item_info_;                              // the pack; nothing once it is used, gone or has run out

private:
    void showTime();
    std::string updateTxtDesc() const;
    void receive();

    const std::string layout_;
    const MyUtil::SecondsFormat timeFormat_;
    Value reward_;                                 // what using it does
};
