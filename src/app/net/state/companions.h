// The pets on the map: the one that fights beside its owner, and the spirit pet that picks up what falls.
#pragma once
#include <string>

#include "engine/scheduler.h"
#include "native/world/ghost.h"

struct CompanionState {
    CCNetGhost addMyHero();                        // the player's own, when it is out to fight
    void _addHero(const Value& pet) const;         // somebody's
    void addEyeHero(const Value& pet = {}) const;  // a spirit pet; without a record the player's own
    void ghostRemoveEyePet(const Value& id = {}) const;        // without an id the player's own

    void createMyHeroYuanSuEffect() const;         // the light of the elements below the own pet
    void createHeroTalk();                         // it says something, and goes on after a while

    // Its plate: the name with that of its owner, and how often it paralyses.
    std::string nameOfPet(const Value& look, const Value& owner) const;
    std::string chanceOfPet(const Value& grade, bool usedItem) const;
    std::string getMyHeroTitle() const;
    bool checkMyHeroTitle(const Value& title) const;

private:
    double preTime = 0, preDelay = 0;              // when it last spoke, ms, and for how long it is silent then, s
    OwnedTimer nextTalk_;
};
