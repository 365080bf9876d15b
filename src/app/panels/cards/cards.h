// What the pages of the divine cards share. A "card" is a row of GameCard, a "record" an item of the card container.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "app/net/state/card_places.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/drop_down.h"

namespace Cards {

inline constexpr int kTiers = 7, kSlots = kCardSlots;

enum PageType { kDetails = 1, kFusion, kRefining, kSplit, kExchange };

// ---- What the player has

Value wornAt(int tier, int slot);                  // the card; nothing in an empty slot
int starAt(int tier, int slot);

using CardTest = std::function<bool(const Value& card)>;
Value records(const CardTest& passes = {});        // a new list, in the order of their ids; one without a card is left out
Value cardOf(const Value& record);
int copiesOf(const Value& cardId);                 // in all records
double spirit();                                   // the card-spirit value

// ---- How it is shown

Color gradeColor(const Value& grade);
Com_item showRecord(Node cell, const Value& record, std::function<void()> tapped = {});        // without a record: an empty slot
void followSpirit(Node text, std::function<void()> changed = {});                              // now, and at each change
void followCards(Node page, std::function<void()> changed);        // at each change of those that are not worn
void bindHelp(Node button, const Value& text);
void showCardSkill(Node box);                      // a <CardSkill/>; at level 1 until it is learnt

// Its values are the highest grade that a page puts in by itself: 2, 3 or 4. It starts at 2.
inline constexpr int kLowestLimit = 2;
std::vector<DropDown::Choice> gradeLimits();

}  // namespace Cards
