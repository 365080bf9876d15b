/*
 * Copies a setting, given by name and value, into the global variable that hot code reads. A table
 * pairs setting names with addresses, so a new integer switch needs its variable in the header and
 * a row here.
 */
#include "app/const/GlobalDef.h"

namespace GlobalDef {

// The key is the bare setting name and the target is the variable with "G_" in front, so a row
// without such a variable does not compile.
#define SWITCH(key) {#key, &G_##key}
// clang-format off
static constexpr struct { std::string_view key; int* target; } switches[]{
    SWITCH(AVATAR_LIMIT), SWITCH(AVATAR_PLAYER_SCALE),
    SWITCH(IsAutoDrugHp), SWITCH(AutoDrugHp), SWITCH(IsAutoFlyHp), SWITCH(AutoFlyHp), SWITCH(AutoBuyDrug),
    SWITCH(AutoCallPet), SWITCH(AllMapFight), SWITCH(IsDIYSkill), SWITCH(IsAutoYinShenSkill), SWITCH(IsAutoUseCard),
    SWITCH(AutoPickEquip), SWITCH(AutoPickLevelDan), SWITCH(AutoPickGlod), SWITCH(AutoPickXianLi), SWITCH(IsAutoPickCaiLiao),
    SWITCH(IsAutoPickXiongShou),
    SWITCH(IsOpenMusic), SWITCH(IsOpenSound), SWITCH(soundValue), SWITCH(musicValue),
    SWITCH(huamian), SWITCH(xingneng), SWITCH(ShowDanger), SWITCH(ChatPop), SWITCH(ShowHeadHp), SWITCH(ShowShake),
    SWITCH(RefuseFriend), SWITCH(RefuseTrade), SWITCH(RefuseGuild),
    SWITCH(ShieldMon), SWITCH(ShieldBoss), SWITCH(ShieldPet), SWITCH(ShieldWing), SWITCH(ShieldFaBao), SWITCH(ShieldZhenFa),
    SWITCH(ShieldShenShou), SWITCH(ShieldTitle), SWITCH(ShieldPetName), SWITCH(ShieldSkill), SWITCH(ShieldLianSaiEffect),
    SWITCH(ShieldGuild), SWITCH(ShieldTeam), SWITCH(autoShield),
    SWITCH(AutoYYWorld), SWITCH(AutoYYGuild), SWITCH(AutoYYPrivate), SWITCH(AutoYYNear), SWITCH(AutoYYGroup), SWITCH(AutoYYHorn)};
// clang-format on
#undef SWITCH

void mirror(std::string_view key, const Value& value) {
    // This one holds text while the table points at ints, so it is written apart. A key without a
    // row changes nothing.
    if (key == "FlyItem") G_FlyItem = value.str();
    for (const auto& row : switches)
        if (row.key == key) *row.target = value.i();
}

}  // namespace GlobalDef
