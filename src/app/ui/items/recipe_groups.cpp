/*
 * Picks the recipes that the server's day and the player's level allow, and sorts them into groups
 * for an exchange window.
 */
#include "app/ui/items/recipe_groups.h"

#include <map>

#include "app/manager/config/heros.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"

bool isRecipeOffered(const Value& recipe) {
    if (recipe["isShow"] != 1 || !recipe["sortIndex"] || game::getSvrOpenDay() < recipe["openday"].i()) return false;
    // The lower level limit holds only where "equipsmelt" is negative. Both limits are inclusive:
    // a closelv of 50 still offers the recipe at level 50.
    if (recipe["equipsmelt"].num() < 0 && net().mLevel < recipe["openlv"].i()) return false;
    return !recipe["closelv"] || net().mLevel <= recipe["closelv"].i();
}

Value recipeGroups(int type) {
    // Ordered maps, so groups and their recipes come out ascending without a sort.
    std::map<int, std::map<int, Value>> sorted;
    for (const auto& [id, recipe] : GameConfigManager::getGameComposite().fields()) {
        if (recipe["type"] != type || !isRecipeOffered(recipe)) continue;
        Value& first = sorted[recipe["sortIndex"].i()][recipe["subSortIndex"].i()];
        if (!first || recipe["index"].num() < first["index"].num()) first = recipe;
    }
    List groups;
    for (const auto& [sortIndex, recipes] : sorted) {
        List subList;
        for (const auto& [subSortIndex, recipe] : recipes) subList.push(recipe);
        // Lists count from 1, and a group exists only once a recipe is in it, so the first is
        // there to lend its name.
        groups.push({{"name", subList[1]["typeName"]}, {"sortIndex", sortIndex}, {"subList", subList}});
    }
    return groups;
}
