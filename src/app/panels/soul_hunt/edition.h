// Soul hunting exists twice, on separate state: the liehun edition for ingots, and the shouhun edition for spirit stones.
// All that tells them apart stands in one record.
#pragma once
#include <array>

#include "app/manager/config/souls.h"
#include "app/net/state/treasure.h"

struct SoulEdition {
    static constexpr int kTiers = 5, kSlots = 8;

    int b_type;                                    // by which tip and exchange are told of it
    const char *window, *system;
    const char *drawPage, *levelPage;

    struct Requests {
        int open, draw, devour, pickUp, lightTier;
        int levelUp, unlock, wear, takeOff, bind, openPage;
    } requests;

    // The player's state
    int bagIndex, equipIndex;
    int attrTimesLit, attrBagPages;
    const char* slotsEvent;
    double (*currency)();                          // pays draws and slots
    int (*slotLevel)();                            // what a slot's "lv" is compared with
    double (TreasureState::*getExp)() const;
    void (TreasureState::*setExp)(double) const;
    Value (TreasureState::*getSlot)(int) const;
    void (TreasureState::*setSlotStatus)(int, int) const;
    void (TreasureState::*setSlotLevel)(int, int) const;
    bool (*beatsWorn)(const Value& itemId, int level);
    bool (*checkDots)();

    // Design rows
    const GameConfigManager::Tree& levelRow;
    const GameConfigManager::Row& tierRow;
    const GameConfigManager::Cell& constant;
    Value (*slotRow)(int slot);
    int recipeType;
    const char* fragment;

    struct Settings { const char *devourQuality, *showsTopLevel; } settings;

    struct Pictures {
        std::array<const char*, kTiers> tiers;     // without "_n.png" (lit) or "_g.png"
        const char* levelGround;
    } pictures;

    struct Texts {
        const char *tierDescriptions, *drawHelp, *levelHelp;   // keys
        const char* currencyShort;                 // an error's id
        const char *firstPrice, *gridFull, *nothingToDevour;
        const char *unlockPrompt, *levelCondition, *currencyCondition;
        const char *expLine, *devourAllPrompt, *bindCaption;
        const char *fragmentTitle, *fragmentDescription;
    } texts;
};

const SoulEdition& lieHun();
const SoulEdition& shouHun();
inline const SoulEdition& editionOf(const Value& b_type) { return b_type.i() == 2 ? shouHun() : lieHun(); }

inline constexpr char kActivateShouHun[] = "gmshouhun";        // a command of the practice game
