/*
 * Holds the fixed data of the five transformation tiers and the questions asked of them. Each tier
 * ties its names, pictures, player values, request and config lookups to a description of its
 * gear, so pages and pickers can share code. The methods work from the row of the tier's current
 * level, which gives the highest grade per slot, and add exceptions for the honour and avatar
 * tiers. Those exceptions compare addresses, so a tier must be passed by reference: a copy would
 * lose them.
 */
#include "app/panels/transformation/tiers.h"

#include <algorithm>

#include "app/const/system_ids.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/honour.h"
#include "app/manager/guide/growth.h"
#include "app/myutil/costs.h"
#include "app/ui/window.h"

using namespace Const;
using namespace GameConfigManager;
using namespace ItemConst;

namespace {

std::string ascensionLabel(int place) { return LangConst["qianghuaFsTitle"][place].str(); }
std::string ascensionTitle(int place) { return "飞升" + ascensionLabel(place); }
std::string slayerLabel(int place) { return LangConst["equipTitle"][place].str(); }
std::string slayerTitle(int place) { return "屠魔" + slayerLabel(place); }
// This list counts from 1 while guardian places start at 0, hence the shift.
std::string guardianLabel(int place) { return LangConst["equip_guade_title"][place + 1].str(); }
std::string guardianTitle(int place) { return guardianLabel(place) + "守护"; }
std::string honourLabel(int place) { return LangConst["equipKFDesc"][place].str(); }
std::string honourTitle(int place) { return LangConst["equipRYTitle"][place].str(); }

std::string ringLabel(int place) {
    constexpr std::array kElements{"金", "木", "水", "火", "土"};
    // The remainder is the ring's position in its family. With five rings to a family, place 7
    // gives 7 % 5 = 2, the third element. at() throws if the two sizes ever part.
    return kElements.at(static_cast<size_t>(place % kRingsOfAFamily));
}

// The quotient picks the family: place 7 gives 7 / 5 = 1, the second name.
std::string ringTitle(int place) { return kRingFamilies.at(static_cast<size_t>(place / kRingsOfAFamily)) + ringLabel(place); }

}  // namespace

// clang-format off
const TransformationTier kHuaShen{
    "huashen", "化身", SystemId::kTransformation, "img_hs_title.png", "imgbg/img_hs_left.jpg",
    attr_huashen_lv, attr_huashen_exp, C_2141_NULL, "huajingopen", getGameHuaShenCfgByLv, getGameHuaShenTabByPlace,
    {.b_type = 1, .family = "飞升装备", .itemType = 6, .container = huashenEquipIndex, .slots = 10, .firstPlace = 0,
     .wearRequest = C_2134_EquipPutOn, .labelOf = ascensionLabel, .titleOf = ascensionTitle}};

// The 15 slots run family by family; ringLabel, ringTitle and the ring page's levelOf all count on
// that order.
const TransformationTier kHuaJie{
    "huajie", "化戒", SystemId::kRingTransformation, "img_hj_title.png", "imgbg/img_hj_left_cloak.jpg",
    attr_huajie_lv, attr_huajie_exp, C_3054_NULL, "huajie7", getGameHuaJieCfgByLv, getGameHuaJieTabByPlace,
    {.b_type = 2, .family = "神戒装备", .itemType = 3, .container = huajieEquipIndex, .slots = 15, .firstPlace = 0,
     .wearRequest = C_341_EquipPutOn, .labelOf = ringLabel, .titleOf = ringTitle}};

// Places start at 19 here, so the 10 slots stand for places 19 to 28. Calls that take a place need
// the shift, calls that take a slot do not. b_type is a key for the picker and does not follow the
// order of the tabs.
const TransformationTier kHuaMo{
    "huamo", "化魔", SystemId::kDemonTransformation, "img_hm_title.png", "imgbg/img_hm_left.jpg",
    attr_huamo_lv, attr_huamo_exp, C_2143_IntIdMsg, "huamoopen", getGameHuaMoCfgByLv, getGameHuaMoTabByPlace,
    {.b_type = 4, .family = "屠魔装备", .itemType = 0, .container = huamoEquipIndex, .slots = 10, .firstPlace = 19,
     .wearRequest = C_2146_Int2StrMsg, .labelOf = slayerLabel, .titleOf = slayerTitle}};

// This b_type is the picker's number for the gear. The exchange window numbers the same tier 2.
const TransformationTier kHuaSheng{
    "huasheng", "化生", SystemId::kBirthTransformation, "img_hss_title.png", "imgbg/img_hx_left.jpg",
    attr_huasheng_lv, attr_huasheng_exp, C_2144_NULL, "huashengopen", getGameHuaShengCfgByLv, getGameHuaShengTabByPlace,
    {.b_type = 3, .family = "守护装备", .itemType = 1, .container = huashengEquipIndex, .slots = 12, .firstPlace = 0,
     .wearRequest = C_339_Int3StrMsg, .labelOf = guardianLabel, .titleOf = guardianTitle}};

// The level is the tier's own, but the experience is read from honour's player value.
const TransformationTier kHuaYu{
    "huayu", "化誉", SystemId::kHonourTransformation, "img_hy_title.png", "imgbg/img_hs_left.jpg",
    attr_huayu_lv, attr_rongyu_exp, C_2148_NULL, "huayuopen", getGameHuaYuCfgByLv, getGameHuaYuTabByPlace,
    {.b_type = 5, .family = "荣誉装备", .itemType = 10, .container = huaYuEquipIndex, .slots = 10, .firstPlace = 0,
     .wearRequest = C_2303_Int3StrMsg, .labelOf = honourLabel, .titleOf = honourTitle}};
// clang-format on

int TransformationTier::level() const { return net().getPlayerValue(levelKey).i(); }

// Type and equipment test apply to every tier; the honour tier also turns away pieces that are
// still unidentified.
bool TransformationTier::takes(const Value& itemRow) const {
    constexpr int kUnidentified = 10;
    return itemRow["type"] == gear.itemType && isEquipment(itemRow["id"]) && (this != &kHuaYu || itemRow["type3"] != kUnidentified);
}

// The places of a row count from 1 and slots from 0, so slot 0 reads entry 1.
int TransformationTier::ceiling(int slot) const { return row()["places"][slot + 1].i(); }

// In the honour tier the honour level sets a second limit and the lower one holds: a ceiling of 5
// with an equipJie of 3 allows grade 3.
int TransformationTier::wearableGrade(int slot) const {
    if (this != &kHuaYu) return ceiling(slot);
    return std::min(ceiling(slot), getRongYuCfgByLevel(playerValue(attr_rongyu_lv))["equipJie"].i());
}

// The hints of the avatar tier also ask for the ascension level of a piece; its slots do not.
bool TransformationTier::hasBetterPiece(int slot) const {
    if (this != &kHuaShen) return bool(GuideManager::findBetterPiece(gear.container, slot));
    // The avatar tier searches the bag with its own test, which looks at kind and grade and leaves
    // the ascension level out.
    auto fits = [&](const Value&, const Value& itemRow) { return takes(itemRow) && itemRow["level"].i() <= ceiling(slot); };
    return bool(bestBagPiece(gear.container, slot, fits));
}
