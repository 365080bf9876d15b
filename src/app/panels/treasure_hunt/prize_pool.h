// What a hunt can give: sixteen prizes by the server's day, or, in a special hunt, the stock that the whole server shares.
#pragma once
#include "engine/node.h"

class PrizePool {
public:
    PrizePool() = default;
    explicit PrizePool(Node page) : page_(page) {}

    void show(int huntType);
    void showServerCount() const;
    void showStock() const;                        // both do nothing unless a special hunt is shown

private:
    void showPrizesOfTheDay(const Value& hunt) const;

    Node page_;
    int type_ = 0;
    bool isSpecial_ = false;
    int serverTarget_ = 0;                         // draws
};
