/*
 * Answers what the compose windows ask about recipes: which are listed and in what order, what one
 * takes, what the player lacks for it and whether its product is still of use. Nothing is stored
 * here; each call reads the tables and the player's state afresh. materialsOf() and purseOf() are
 * the base on which the checks, the price line and the messages rest. A window can take the first
 * lack from lackOf() and hand it to tellLack().
 */
#include "app/panels/compose/recipes.h"

#include <algorithm>
#include <map>

#include "app/const/item_types.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/myutil/costs.h"
#include "app/ui/items/recipe_groups.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

namespace Recipes {

namespace {

using GameConfigManager::getItemInfo;

constexpr int kHighOrb = 13;                       // orbs above this level are listed one step ahead of what is worn

// 1 the orbs of the fierce beasts, 2 those of the holy beasts, 0 anything else
int orbKindOf(const Value& item) {
    constexpr int kFirstHoly = 30, kLastHoly = 33;
    int kind = item["type2"].i();
    if (item["type"] != EquipType::kRole) return 0;
    if (ItemConst::isXiongShou(kind)) return 1;
    return kind >= kFirstHoly && kind <= kLastHoly ? 2 : 0;
}

bool isWithinReach(const Value& target) {
    constexpr int kLowRebirth = 2;
    int level = target["level"].i();
    int place = target["place"].i();
    // High orbs appear one step ahead: one of level 14 is listed once the best of its kind is at
    // least 13, and levels up to 13 are always listed. Holy artefacts follow the same step at
    // their own place from the start, and rebirth gear above level 2.
    if (int orbKind = orbKindOf(target)) return level <= kHighOrb || net().getMaxLevelShengXiong(orbKind) >= level - 1;
    if (target["type"] == EquipType::kHolyArtefact) return levelWornAt(ItemConst::shengqiEquipIndex, place) >= level - 1;
    if (target["type"] == EquipType::kRebirth)
        return level <= kLowRebirth || levelWornAt(ItemConst::zhuanshengEquipIndex, place) >= level - 1;
    return true;
}

// A recipe without equipsmelt is never listed. The level is checked here just for those of menu 8
// whose equipsmelt is 0; other recipes can be listed before the player has the level, which
// lackOf() reports later.
bool isListed(const Value& recipe) {
    constexpr int kInOtherWindows[]{150, 350, 351, 400};
    constexpr int kMenuByLevel = 8;
    if (!isRecipeOffered(recipe) || !recipe["equipsmelt"]) return false;
    if (std::ranges::count(kInOtherWindows, recipe["type"].i())) return false;
    bool waitsForLevel = recipe["equipsmelt"] == 0 && recipe["sortIndex"] == kMenuByLevel;
    if (waitsForLevel && net().mLevel < recipe["openlv"].num()) return false;
    return isWithinReach(getItemInfo(recipe["id"]));
}

// The 0 for any other item doubles as the answer "not a skill book", on which makesSkillBook()
// relies.
int skillOfBook(const Value& itemId) {
    constexpr int kCutting = 140000, kBeastMystery = 190001;
    if (itemId == "I4000002") return kCutting;
    return itemId == "I4000004" ? kBeastMystery : 0;
}

}  // namespace

// The menu -------------------------------------------------------------------------------------------------------

std::vector<ComposeMenuEntry> initConfigData() {
    // Keyed by sortIndex, so the menu comes out in that order however the table is walked.
    std::map<int, ComposeMenuEntry> entries;
    for (const auto& [id, recipe] : GameConfigManager::getGameComposite().fields()) {
        if (!isListed(recipe)) continue;
        int sortIndex = recipe["sortIndex"].i();
        int subSortIndex = recipe["subSortIndex"].i();
        // The first recipe met with a sortIndex creates the entry and gives it its name; later
        // ones only add to its groups.
        auto& groups = entries.try_emplace(sortIndex, ComposeMenuEntry{recipe["typeName"].str(), sortIndex, {}}).first->second.subList;
        // Finds the group or the place where it belongs, which keeps the groups sorted: with
        // groups 1 and 4, a recipe of group 3 opens a new one before 4.
        auto group = std::ranges::lower_bound(groups, subSortIndex, {}, &ComposeGroupEntry::subSortIndex);
        if (group == groups.end() || group->subSortIndex != subSortIndex)
            group = groups.insert(group, {recipe["typeName2"].str(), subSortIndex});
        group->items.push(recipe);
    }

    std::vector<ComposeMenuEntry> menu;
    for (auto& [sortIndex, entry] : entries) {
        // Recipes were added in the order of the table, so each group is sorted by index once it
        // is complete.
        for (const ComposeGroupEntry& group : entry.subList)
            group.items.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
        menu.push_back(std::move(entry));
    }
    return menu;
}

bool changesMenu(const Value& itemId) {
    Value item = getItemInfo(itemId);
    // The edge is included here: gaining an orb of level 13 is what brings those of level 14 into
    // the menu.
    return item["type"] == EquipType::kHolyArtefact || (orbKindOf(item) && item["level"].num() >= kHighOrb);
}

// One recipe -----------------------------------------------------------------------------------------------------

std::vector<Material> materialsOf(const Value& recipe) {
    std::vector<Material> materials;
    for (const MyUtil::ItemInfo& cost : MyUtil::itemsOf(recipe["item1"])) {
        std::string id = GameConfigManager::plainItemId(cost.id);
        // held counts all pieces, the bound ones among them, so a caller that wants just the free
        // ones has to subtract heldBound.
        BagState::Count held = net().getItemCountAll(id);
        materials.push_back({id, cost.count.i(), held.all, held.bound});
    }
    return materials;
}

Purse purseOf(const Value& recipe) {
    enum { Money, FairyPower, Diamonds };
    switch (recipe["consumeType"].i()) {
        case Money: return {"money.png", static_cast<double>(net().mMoney), Lack::Money};
        case FairyPower: return {"xianlizhi.png", playerValue(Const::attr_FairyNum), Lack::FairyPower};
        case Diamonds: return {"zuanshi.png", net().getDiamond(), Lack::Diamonds};
        // An unknown type of currency gives an empty purse whose lack is None, and holdsPrice()
        // then counts the price as held.
        default: return {};
    }
}

bool holdsPrice(const Value& recipe, int count) {
    Purse purse = purseOf(recipe);
    return purse.lack == Lack::None || purse.held >= recipe["needMoney"].num() * count;
}

void showPrice(Node holder, const Value& recipe, int count) {
    const double price = recipe["needMoney"].num() * count;
    MyUtil::loadTextureToVirutalSize(holder.get("img_cost"), purseOf(recipe).picture, true).setVisible(price > 0);
    // The condition captures copies of the recipe and the count, as it can be asked again after
    // this call has ended. Without a price both the picture and the text are hidden.
    tintWhile(holder.get<Text>("txt_cost").set(price), [=] { return holdsPrice(recipe, count); }).setVisible(price > 0);
}

// Reports one lack, the first found: materials, then level, then currency. A player short of both
// materials and money is told about the materials.
Lack lackOf(const Value& recipe) {
    for (const Material& material : materialsOf(recipe))
        if (material.held < material.need) return Lack::Material;
    if (net().mLevel < recipe["openlv"].num()) return Lack::Level;
    return holdsPrice(recipe) ? Lack::None : purseOf(recipe).lack;
}

void tellLack(const Value& recipe, Lack lack) {
    switch (lack) {
        case Lack::Money: return net().showError("e_01034");
        case Lack::FairyPower: return net().showErrTxt("仙力不足，无法合成");
        case Lack::Diamonds: return net().showErrTxt("钻石不足，无法合成");
        case Lack::Material: return net().showErrTxt(LangConst("compose_error"));
        case Lack::Level: return net().showErrTxt(formatText("%d级可合成此装备", {recipe["openlv"]}));
        case Lack::None: return;
    }
}

bool isUseless(const Value& recipe) {
    constexpr int kItems = 0, kSpecialEquipment = 9;           // types of recipes
    constexpr int kBooks = 3, kLooks = 11;                     // and their groups
    Value id = recipe["id"];
    // Equipment of these kinds is decided here: it is useless if it beats neither the worn piece
    // nor the one isBatterthanHuaMo() compares with.
    if (recipe["type"] == kSpecialEquipment && std::ranges::count(ItemConst::MO_EQUIP, getItemInfo(id)["type2"].i()))
        return !net().isBatterthanWear(id, true) && !net().isBatterthanHuaMo(id);
    if (recipe["type"] != kItems) return false;
    // A skill book is useless once its skill is learned or one copy is already held.
    if (recipe["type2"] == kBooks && makesSkillBook(recipe)) return net().getSkill(skillOfBook(id)) || holds(id, 1);
    return recipe["type2"] == kLooks && id == kCursedWeapon && (net().fashionList["ws013"] || holds(id, 1));
}

bool makesLevelPill(const Value& recipe) { return ItemConst::isDengJiDan(getItemInfo(recipe["id"])["type"].i()); }
bool makesSkillBook(const Value& recipe) { return skillOfBook(recipe["id"]) != 0; }

// Without bound materials isBinded is 2, not 0.
Value request(const Value& recipe, int count, bool bound) {
    return {{"realId", recipe["id"]}, {"count", count}, {"isBinded", bound ? 1 : 2}};
}

}  // namespace Recipes
