// The recipes of GameComposite: which are listed, what they cost, and why one cannot be composed now.
#pragma once
#include <string>
#include <vector>

#include "core/value.h"
#include "engine/node.h"

namespace Recipes {

struct ComposeGroupEntry {
    std::string name;
    int subSortIndex = 0;
    Value items = List{};                          // its recipes, in their order
};
struct ComposeMenuEntry {
    std::string name;
    int sortIndex = 0;
    std::vector<ComposeGroupEntry> subList;
};
std::vector<ComposeMenuEntry> initConfigData();    // for today, the player's level and what is worn
bool changesMenu(const Value& itemId);             // wearing it may open further recipes

struct Material {
    Value id;
    int need = 0, held = 0, heldBound = 0;         // worn pieces count too
};
std::vector<Material> materialsOf(const Value& recipe);

enum class Lack { None, Money, FairyPower, Diamonds, Material, Level };
Lack lackOf(const Value& recipe);                  // materials before level, level before currency
void tellLack(const Value& recipe, Lack lack);

struct Purse {
    const char* picture = "money.png";
    double held = 0;
    Lack lack = Lack::None;                        // when it is short; none of a currency that the client does not know
};
Purse purseOf(const Value& recipe);
bool holdsPrice(const Value& recipe, int count = 1);
void showPrice(Node holder, const Value& recipe, int count = 1);       // in its "img_cost" and "txt_cost"; nothing when it is free

bool isUseless(const Value& recipe);               // the player has what it makes, or better
bool makesLevelPill(const Value& recipe);
bool makesSkillBook(const Value& recipe);
inline constexpr char kCursedWeapon[] = "I5600070";            // one is enough for a life

// The body of C_325_EqupCompose. Bound: bound materials may be used, and what is made is bound.
Value request(const Value& recipe, int count = 1, bool bound = true);

}  // namespace Recipes
