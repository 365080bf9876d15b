// The places of a spending ranking, in the list of "UI_qdhd_xfph.csb". A player who has not spent enough for the third place sees
// only who holds them; one who has, also sees what the holders spent, but for the places above his own reach.
#pragma once
#include <string>
#include <vector>

#include "engine/node.h"

struct SpendPlace {                                // in this order
    double need = 0;                               // diamonds to spend for it
    std::string condition;                         // that in words
    std::string holder;                            // a full name; "" while it is vacant
    Value spent;                                   // by the holder
    Value rewards;                                 // in any form of MyUtil::itemsOf
};

void showSpendRanking(Node list, std::vector<SpendPlace> places, double ownSpending);      // the first place first
