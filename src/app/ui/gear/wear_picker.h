// A box in which the player picks the bag's piece to wear in one slot. Its layout is a <WearPicker title="..."/>.
//
// Pieces that can be worn come first, the highest level on top; the others are grey. Opened without an argument it closes, and
// opened again it starts anew.
#pragma once
#include <string>

#include "app/ui/panel.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/Com_listView.h"

class WearPicker : public Panel {
public:
    explicit WearPicker(std::string layout) : layout_(std::move(layout)) {}

    Node init(const Value& args) override;
    void onUpdate(const Value& args) override;

protected:
    // "row" is a piece's design row.
    virtual bool isListed(const Value& /*row*/) const { return true; }
    virtual bool isWearable(const Value& /*row*/) const { return true; }
    virtual void wear(const Value& item) = 0;      // as it lies in the bag now

    // For another order, and for things that lie elsewhere than in the bag. Each is a record {id, realId, count, isBinded}.
    virtual Value candidates() const;              // a new list, in its order
    virtual Value heldNow(const Value& realId) const;          // nothing when it has gone
    virtual void markCell(const Com_item& /*icon*/, const Value& /*item*/) const {}
    virtual void onTap(const Value& /*item*/) const {}         // besides the choice

    Value args_;

private:
    void showCell(Node cell, const Value& item);
    void pick(const Value& item);
    void confirm();

    std::string layout_;
    Com_listView list_;
    Value picked_;                                 // its unique id
};
