// What the red dots of a system and its pages ask alike, where no hint asks it: those questions stand in guide/growth.h.
#pragma once
#include <vector>

#include "app/manager/config/table.h"

namespace RedNodeManager {

// artefacts.cpp
bool artefactHasCome(int container);               // its day and the player's level

// bag.cpp
// So much experience fills the bar of a slot that devours pieces, or it is full and waits for nothing more than the tap.
bool canRefineSlot(const Value& row, double exp, double experience);

// bosses.cpp
bool hasSweepBuff();                               // the one that lets bosses be swept

// cards.cpp
inline constexpr int kCopiesOfAFusion = 3;
bool canBeFused(const Value& card);                // a row of GameCard

// character.cpp
struct SpiritCost {
    Value item;
    double held = 0, need = 0;
    bool isHeld() const { return held >= need; }
};
std::vector<SpiritCost> spiritCosts(const Value& recipe);  // of a row of QiLingMade, besides the money: at most four

// elements.cpp
bool swordCanRise(int kind);                       // its next step can be paid; the last sword also asks for all others

// forging.cpp
bool canConsecrate(int kind, int level, int place);    // a kind of the table of consecration, from that level on
bool isInlayGem(const Value& itemId);              // one that goes into the sockets of equipment
bool canResonate();                                // the first tier of the three souls that is not active is reached

// pets.cpp
bool kunCanBreakThrough(int level);                // the next level takes an item in place of experience, and that is held
bool canActivateHuanChong(const Value& skin);      // a row of GameHuanchong

// souls.cpp
bool beastSoulsActive();
// The slot's soul has a next level, and the pool of experience and the bag hold what that costs.
bool soulCanRise(const Value& slot, double pool, const GameConfigManager::Tree& rowOf);

// tasks.cpp
// What the bag holds for a weekly task that takes equipment, by the task's parameters: a level, or a range "16-20"; the count; with a
// range, perhaps a place.
int countEquipmentFor(const Value& parameters);

}  // namespace RedNodeManager
