// What the character has bought with real money, and the road that every such purchase takes.
//
// Nothing is credited here: the server's notice (3005) does that, and raises EVENT_RECHARGE_SUCCESS before anything else.
// A "type" is one of the Const::recharge_ numbers, which the hub's tabs, the gift packs and the lists of the state share.
#pragma once
#include <map>
#include <string>

#include "core/value.h"

namespace VipManager {

inline constexpr int kMonthCard = 201, kPermanentCard = 202, kGrowthFund = 301;        // goods ids
inline constexpr int kNeverEnds = -1;              // as a card's end time

void init();                                       // at the start, and after each logout
void dispose();
void initVipData(bool silent = false);             // at the login and each new day; silent: without EVENT_RECHARGE_OPEN

// ---- Buying

// Starts the purchase of a row of GameRecharge, perhaps as the price of a row of GameGift. The hub's tab changes nothing.
void sendRecharge(const Value& goodsId, const Value& giftId = {}, const Value& type = {});
std::string getPcRechargeUrl();                    // the game hall's recharge page; "" in other editions

// The line has ended since the payment of these goods began: its notice may have gone with it.
bool mayBePaid(const Value& goodsId);
void noteOrder(const Value& goodsId);              // its payment begins
void dropOrder(const Value& goodsId);              // it was not paid, or its notice has come
void sellOnce(const Value& goodsId);               // sendRecharge(), but asks before what may be paid is paid again

// ---- What was bought

// Types 1 to 5: {intValue gift, intValue2 times}; 6: {intValue row whose bonus is used}; 7: the cards. Never nothing.
Value getVipData(int type);
int getGiftHasBuyCount(const Value& gift);
int getGameGiftCount(int type);                    // purchases of today's packs that cost something
bool getRechargeState(const Value& goodsId);       // the first-purchase bonus of this row of GameRecharge is used
int getRechargeCount();                            // of such rows

Value getCardData(int card);                       // {strValue card, intValue 1 when claimed today, intValue2 end in server seconds}
bool isCardRunning(int card);
bool checkHaveCard();                              // one of the two runs
void setVipCardData(int type, int card, int status);
void setVipCzjjData(int type, const Value& activity, int status);

// ---- The recharge hub

Value getTabHdTypeArr();                           // its tabs' types, in order
Value getTabHdTypeArr(int position);
bool isCloseVipActive(int type);                   // every day of cumulative recharge is claimed
bool checkVipRed(int type = 0, const Value& id = {});          // something waits in the hub, in a tab, or in one pack or tier

// ---- The gifts of each VIP level: a free one, and then one for diamonds

struct LevelGifts {
    Value status;                                  // of the second
    bool is_look = false;
    int reward_status = 0;                         // of the first: 1 can be claimed, 2 was
};
std::map<int, LevelGifts>& levelGifts();           // by level; empty from the login until something asks or tells of one

// ---- The VIP window opens the first recharge when it closes

void setShowXfysFlag(bool show);
bool getShowXfysFlag();

}  // namespace VipManager
