/*
 * Works out which art a character shows, from the player's own values or from records about
 * others. Look::own reads the values that NetClient keeps, while ofPlayer and ofHolder translate
 * their records into an Outfit for Look::of. On both ways a fashion goes before the item under it,
 * and a suit ends the work early, so that weapon and wing stay 0. Mount and demon form are filled
 * by own and ofPlayer only.
 */
#include "app/myutil/look.h"

#include <algorithm>
#include <array>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/refine.h"
#include "app/manager/config/wardrobe.h"
#include "app/myutil/own_look.h"
#include "app/net/NetClient.h"
#include "core/format.h"

using namespace Const;

namespace {

constexpr BeastState::MountLook kLargeMount{.isBig = true, .one_dir = true};

bool worn(const Value& id) { return !id.str().empty(); }
bool isSuit(const Value& fashion) { return worn(fashion) && GameConfigManager::getFashionById(fashion)["suitDisplay"] == 1; }
int shown(const Value& fashion, int sex, int job, int style = 1) {
    return GameConfigManager::getFashionShowId(fashion, sex, job, style).i();
}

int wingOf(const Value& fashion, int sex, int job, std::optional<int> level) {
    // A wing fashion wins over the level. Without one, level 0 and up has a wing, while -1 or no
    // level gives 0.
    if (worn(fashion)) return shown(fashion, sex, job);
    return level && *level >= 0 ? ItemConst::getWingResId(*level, job) : 0;
}

Value ownValue(int key) { return net().getPlayerValue(key); }

int getSelfClothResId() {
    Value fashion = ownValue(net_fashion_cloth);
    if (!worn(fashion)) return ownValue(net_cloth_res).i();
    Value form = ownValue(net_fashion_type);
    // The form says in which sex the fashion shows, and empty or -1 means the character's own.
    // With gender 1, form 2 shows 2 and form -1 shows 1; a suit ignores the form and takes the
    // gender.
    Value sex = isSuit(fashion) || !form || form == -1 ? ownValue(net_gender) : form;
    return shown(fashion, sex.i(), ownValue(net_job).i(), ownValue(attr_fashion_ys).i());
}

int getSelfEquipResId() {
    Value fashion = ownValue(net_fashion_weapon);
    return worn(fashion) ? shown(fashion, ownValue(net_gender).i(), ownValue(net_job).i()) : ownValue(net_weapon_res).i();
}

int getOtherClothResId(const Look::Outfit& outfit) {
    if (worn(outfit.fashion)) return shown(outfit.fashion, outfit.sex, outfit.job, outfit.style);
    // With neither fashion nor clothes the figure still needs a body, whose number is the base
    // plus the vocation.
    return worn(outfit.clothItem) ? ItemConst::getResId(outfit.clothItem, outfit.job) : DEFAULT_NONE_CLOTH + outfit.job;
}

int getOtherEquipResId(const Look::Outfit& outfit) {
    if (worn(outfit.weaponFashion)) return shown(outfit.weaponFashion, outfit.sex, outfit.job);
    return ItemConst::getResId(outfit.weaponItem, outfit.job);
}

// The lowest of the twelve places
int getOtherPanGuSuitLv(const Value& entries) {
    // All start at 0, so a place missing from the record pulls the result to 0: eleven places at
    // level 3 and none in the twelfth give no aura, and a twelfth at 2 gives 2.
    std::array<int, 12> levels{};
    for (const Value& entry : entries.items())
        if (auto place = static_cast<size_t>(entry["intValue"].i()); place < levels.size()) levels[place] = entry["intValue2"].i();
    return *std::min_element(levels.begin(), levels.end());
}

}  // namespace

int getSelfPanGuSuitLv() {
    constexpr int kHighest = 10;
    // Level 3 looks for the buff "PGBUFF03". The search goes upwards, so the lowest level whose
    // buff is active is returned, and 0 when there is none.
    for (int level = 1; level <= kHighest; ++level)
        if (BuffManager::checkBuffByTemplateId(net().mId, formatText("PGBUFF%02d", {level}))) return level;
    return 0;
}

Look currentLook() {
    // Mount, demon, aura and suit keep their defaults here, and weapon and wing are taken as the
    // server's values stand.
    Look look{.cloth = ownValue(net_cloth_res).i(), .weapon = ownValue(net_weapon).i(), .wing = ownValue(net_wing).i()};
    Value fashion = ownValue(net_fashion_cloth);
    Value sex = ownValue(net_fashion_type) == -1 ? ownValue(net_gender) : ownValue(net_fashion_type);
    // A suit does not replace the clothes in this look: they keep the number set above.
    if (worn(fashion) && !isSuit(fashion)) look.cloth = shown(fashion, sex.i(), ownValue(net_job).i());
    return look;
}

int Look::auraOf(int panGuLevel) { return panGuLevel > 0 ? GameConfigManager::getPanGuSuitByLv(panGuLevel)["bigeffect"].i() : 0; }

Value Look::wornAt(const Value& items, int place) {
    // The first item in that place counts. The empty value after the loop reads as not worn in the
    // functions above.
    for (const Value& item : items.items())
        if (item["currentIndexY"].i() == place) return item["id"];
    return {};
}

Look Look::own(int wingFromLevel) {
    // Mount and demon are set first because both early returns below keep them. The clothes start
    // as the transformed figure, so that the first return needs no further step.
    Look look{.cloth = kTransformed, .mount = net().getMountId({}, {}, kLargeMount), .demon = net().getRuMoShowResId(true)};
    if (ownValue(net_transform_res) == kTransformed) return look;
    look.aura = auraOf(getSelfPanGuSuitLv());
    look.cloth = getSelfClothResId();
    look.suit = isSuit(ownValue(net_fashion_cloth));
    if (look.suit) return look;

    // The value kTransformed has returned above, so any other transformation still gets here and
    // shows the weapon.
    if (ownValue(net_weapon).i() > 0 || ownValue(net_transform_res).i() > 0) look.weapon = getSelfEquipResId();
    int wingLevel = net().wingInfo["lv"].i();
    // Both levels count: the wing's own may be 0 but not negative, and the character must have
    // reached wingFromLevel.
    if (wingLevel >= 0 && net().mLevel >= wingFromLevel)
        look.wing = wingOf(ownValue(net_fashion_wing), 0, ownValue(net_job).i(), wingLevel);
    return look;
}

Look Look::of(const Outfit& outfit) {
    Look look{.cloth = getOtherClothResId(outfit), .aura = auraOf(outfit.panGuLevel), .suit = isSuit(outfit.fashion)};
    // The suit keeps its clothes and aura; weapon and wing are still 0 at this point.
    if (look.suit) return look;
    look.weapon = getOtherEquipResId(outfit);
    look.wing = wingOf(outfit.wingFashion, outfit.sex, outfit.job, outfit.wingLevel);
    return look;
}

Look Look::ofPlayer(const Value& player) {
    int job = player["vocation"].i();
    // The fashions of weapon and wing and the wing's level are left out on purpose of this call:
    // of() then gives the weapon item and no wing, and the lines below add the rest under their
    // own conditions.
    Look look = of({.job = job,
                    .sex = player["usedFashionType"].i(),
                    .fashion = player["usedFashionId"],
                    .style = player["usedFashionType2"].i(),
                    .clothItem = wornAt(player["addList"], ItemConst::CLOTHES),
                    .weaponItem = wornAt(player["addList"], ItemConst::WEAPON),
                    .panGuLevel = getOtherPanGuSuitLv(player["panGuList"])});
    // Comes before the return for suits, since a suit does not hide the mount or the demon form.
    look.mount = net().getMountId(player["feijianhuanhuaType"].i(), player["yishouhuanhuaType"].i(), kLargeMount);
    look.demon = net().getRuMoShowResIdOther(player["ruMoHuanHuaType"].i(), true);
    if (look.suit) return look;

    // The fashions of weapon and wing have one form for both sexes.
    if (worn(player["usedWeaponId"]) && player["fashionHide"] != 1) look.weapon = shown(player["usedWeaponId"], 0, job);
    int wingLevel = player["cloak"]["lv"].i();
    // At level 249 no wing shows, whatever the cloak's level; from 250 on, the fashion or else the
    // level decides.
    if (wingLevel >= 0 && player["lv"].i() >= kWingLevel) look.wing = wingOf(player["usedCloakId"], 0, job, wingLevel);
    return look;
}

Look Look::ofHolder(const Value& holder) {
    // Hiding takes away the fashions of body and weapon, so the worn items show instead; the
    // wing's fashion stays.
    bool hidden = holder.has("fashionHide") && holder["fashionHide"] == 1;
    // A record that tells no wing level is treated as level 1 below, so its holder shows a wing.
    // The holder's own level is not asked.
    Value wingLevel = holder["cloak"]["lv"];
    return of({.job = holder["vocation"].i(),
               .sex = holder["fashionSex"].i(),
               .fashion = hidden ? Value() : holder["fashionList"],
               .style = holder["fashionType2"].i(),
               .weaponFashion = hidden ? Value() : holder["weaponId"],
               .wingFashion = holder["usedCloakId"],
               .clothItem = wornAt(holder["equipList"], ItemConst::CLOTHES),
               .weaponItem = wornAt(holder["equipList"], ItemConst::WEAPON),
               .wingLevel = wingLevel ? wingLevel.i() : 1,
               .panGuLevel = holder["panGuSuitLv"].i()});
}
