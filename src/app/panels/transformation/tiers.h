// The five transformation tiers: all that their window, pages and pop-ups need to know of one.
#pragma once
#include <array>
#include <string>

#include "app/manager/config/table.h"

struct TransformationTier {                        // in this order
    const char* key;                               // in the names of its page, layout and help text
    const char* word;                              // "化身"
    const char *system, *title, *backdrop;
    int levelKey, expKey;
    int request;                                   // activates, and raises
    const char* price;                             // of the activation, among the global parameters
    const GameConfigManager::Row& rowAt;
    const GameConfigManager::Lists& rowsRaising;   // a place, the row that opens it first

    // What it wears. Slots count from 0; places are those of the design rows.
    struct Gear {
        int b_type;                                // its number for Panel_huashen_wear
        const char* family;                        // "飞升装备"
        int itemType, container, slots, firstPlace;
        int wearRequest;
        std::string (*labelOf)(int place);
        std::string (*titleOf)(int place);
    } gear;

    int level() const;                             // 0: not activated
    Value row() const { return rowAt(level()); }
    Value nextRow() const { return rowAt(level() + 1); }

    bool takes(const Value& itemRow) const;        // at some place and level
    int ceiling(int slot) const;                   // the highest grade that the tier's level allows there; 0: locked
    int wearableGrade(int slot) const;             // the same, within what else limits it
    bool hasBetterPiece(int slot) const;
};

extern const TransformationTier kHuaShen, kHuaJie, kHuaMo, kHuaSheng, kHuaYu;
inline constexpr std::array kTransformationTiers{&kHuaShen, &kHuaJie, &kHuaMo, &kHuaSheng, &kHuaYu};   // as their tabs stand

inline constexpr int kRingsOfAFamily = 5;
inline constexpr std::array kRingFamilies{"麻痹神戒", "复活神戒", "护体神戒"};
