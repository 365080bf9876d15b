// What the player has of the three privilege cards.
#pragma once
#include "app/const/privileges.h"
#include "native/attributes.h"

// The player's attribute that tells when it ends.
inline int endOfCard(int card) {
    switch (card) {
        case Privilege::kDiamondCard: return Const::attr_Vip1_EndTime;
        case Privilege::kStarCard: return Const::attr_Vip2_EndTime;
        default: return Const::attr_Vip3_EndTime;
    }
}
