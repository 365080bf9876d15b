/*
 * Builds the two records through which the pages of a soul hunt reach everything that differs
 * between the editions. Each function keeps its record as a local static, made on the first call
 * and handed out by reference afterwards, so a page may hold that reference as long as it likes.
 * The records store request ids, texts and pointers to getters and setters, not player data, so
 * each call through them reads the current state. The initializers must follow the order of the
 * fields in SoulEdition, and a pointer or number left out becomes null or zero.
 */
#include "app/panels/soul_hunt/edition.h"

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/system_ids.h"
#include "app/manager/guide/element_gems.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"

using namespace GameConfigManager;

// The record for b_type 1, which editionOf also returns for every value other than 2. Draws and
// slots are paid from mMoney, and a slot's "lv" is compared with mLevel. The lambdas capture
// nothing, which is what lets them stand as plain function pointers. The numbers in the tier
// pictures run 2, 5, 3, 4, 1, so a file name can't be worked out from a position in the array. The
// texts with placeholders are filled by shared code: levelCondition takes a colour and then a
// number, expLine a colour and then two numbers.
const SoulEdition& lieHun() {
    // clang-format off
    static const SoulEdition edition{
        .b_type = 1, .window = "Panel_liehun_base", .system = SystemId::kSoulHunt, .drawPage = "Panel_liehun", .levelPage = "Panel_liehun_level",
        .requests = {.open = C_3042_NULL, .draw = C_3043_IntIdMsg, .devour = C_3044_IntStrMsg, .pickUp = C_3045_IntIdMsg,
                     .lightTier = C_3046_NULL, .levelUp = C_3047_IntIdMsg, .unlock = C_3048_IntIdMsg, .wear = C_3050_Int3StrMsg,
                     .takeOff = C_3051_Int2StrMsg, .bind = C_3052_Int3StrMsg, .openPage = C_3053_NULL},
        .bagIndex = ItemConst::liehunBagIndex, .equipIndex = ItemConst::liehunEquipIndex,
        .attrTimesLit = Const::attr_lh_diamond, .attrBagPages = Const::attr_lh_bag_page,
        .slotsEvent = EVENT_LIEHUN_EQUIP_CHANGED,
        .currency = [] { return static_cast<double>(net().mMoney); },
        .slotLevel = [] { return static_cast<int>(net().mLevel); },
        .getExp = &TreasureState::getLieHunExp, .setExp = &TreasureState::setLieHunExp,
        .getSlot = &TreasureState::getLieHunEquipInfoByIndex,
        .setSlotStatus = &TreasureState::setLieHunIndexLockStateByIndex, .setSlotLevel = &TreasureState::setLieHunIndexEquipLvByIndex,
        .beatsWorn = [](const Value& itemId, int level) { return net().isBatterthanLieHunWear(itemId, level); },
        .checkDots = RedNodeManager::checkLieHun,
        .levelRow = getLieHunCfgByIdLevel, .tierRow = getGameLieHunCostByIndex, .constant = getGameLieHunConstByKey,
        .slotRow = getLieHunOpenPlaceCost, .recipeType = 350, .fragment = "I4510001",
        .settings = {.devourQuality = "LHTunShiQuality", .showsTopLevel = "LHIsShowMax"},
        .pictures = {.tiers = {"btn_lh_2", "btn_lh_5", "btn_lh_3", "btn_lh_4", "btn_lh_1"}, .levelGround = "imgbg/img_lh_sjbg.jpg"},
        .texts = {.tierDescriptions = "liehun_type_desc", .drawHelp = "liehun_chouiang", .levelHelp = "liehun_shengji",
                  .currencyShort = "e_11014",
                  .firstPrice = "元宝<font color='#00FF00'>*10万</font>",
                  .gridFull = "神魂已满，请先拾取/吞噬神魂",
                  .nothingToDevour = "当前没有可吞噬的神魂",
                  .unlockPrompt = "是否消耗%s元宝开启此孔",
                  .levelCondition = "开启条件：<br/><font color='%s'>%d</font>级",
                  .currencyCondition = "<br/><font color='%s'>%s</font>元宝",
                  .expLine = "神魂经验:<font color='%s'>%d/%d</font>",
                  .devourAllPrompt = "是否吞噬背包内全部未绑定的神魂",
                  .bindCaption = "绑定神魂",
                  .fragmentTitle = "神魂碎片",
                  .fragmentDescription = "用于兑换极品神魂的珍贵物品<br/><font color='#379AFF'>可通过猎魂获得</font>"}};
    // clang-format on
    return edition;
}

// The record for b_type 2, the one value editionOf tests for. Its currency is a player attribute
// instead of mMoney, and slotLevel is the total from getYuanSuTotalLevel, which is why
// levelCondition names a different level here. Placeholders must keep the same number, type and
// order as in the other record, since the same calls format both. Bag, equipment, event, settings
// keys and fragment are its own as well; one copied over from the other edition would make this
// page show or change the other's state.
const SoulEdition& shouHun() {
    // clang-format off
    static const SoulEdition edition{
        .b_type = 2, .window = "Panel_shouhun_base", .system = SystemId::kBeastSoulHunt, .drawPage = "Panel_shouhun", .levelPage = "Panel_shouhun_level",
        .requests = {.open = C_3261_NULL, .draw = C_3262_IntIdMsg, .devour = C_3263_IntStrMsg, .pickUp = C_3264_IntIdMsg,
                     .lightTier = C_3265_NULL, .levelUp = C_3266_IntIdMsg, .unlock = C_3267_IntIdMsg, .wear = C_3268_Int3StrMsg,
                     .takeOff = C_3269_Int2StrMsg, .bind = C_3270_Int3StrMsg, .openPage = C_3271_NULL},
        .bagIndex = ItemConst::shouhunBagIndex, .equipIndex = ItemConst::shouhunEquipIndex,
        .attrTimesLit = Const::attr_sh_diamond, .attrBagPages = Const::attr_sh_bag_page,
        .slotsEvent = EVENT_SHOUHUN_EQUIP_CHANGED,
        .currency = [] { return playerValue(Const::attr_lingshi_count); },
        .slotLevel = GuideManager::getYuanSuTotalLevel,
        .getExp = &TreasureState::getShouHunExp, .setExp = &TreasureState::setShouHunExp,
        .getSlot = &TreasureState::getShouHunEquipInfoByIndex,
        .setSlotStatus = &TreasureState::setShouHunIndexLockStateByIndex, .setSlotLevel = &TreasureState::setShouHunIndexEquipLvByIndex,
        .beatsWorn = [](const Value& itemId, int level) { return net().isBatterthanShouHunWear(itemId, level); },
        .checkDots = RedNodeManager::checkShouHun,
        .levelRow = getShouHunCfgByIdLevel, .tierRow = getGameShouHunCostByIndex, .constant = getGameShouHunConstByKey,
        .slotRow = getShouHunOpenPlaceCost, .recipeType = 351, .fragment = "I4510002",
        .settings = {.devourQuality = "SHTunShiQuality", .showsTopLevel = "SHIsShowMax"},
        .pictures = {.tiers = {"btn_sh_1", "btn_sh_2", "btn_sh_3", "btn_sh_4", "btn_sh_5"}, .levelGround = "imgbg/bg_sh_bag.jpg"},
        .texts = {.tierDescriptions = "shouhun_type_desc", .drawHelp = "shouhun_chouiang", .levelHelp = "shouhun_shengji",
                  .currencyShort = "e_nolingshi",
                  .firstPrice = "灵石<font color='#00FF00'>*10万</font>",
                  .gridFull = "狩魂已满，请先拾取/吞噬狩魂",
                  .nothingToDevour = "当前没有可吞噬的狩魂",
                  .unlockPrompt = "是否消耗%s灵石开启此孔",
                  .levelCondition = "开启条件：<br/>元素总等级:<font color='%s'>%d</font>级",
                  .currencyCondition = "<br/><font color='%s'>%s</font>灵石",
                  .expLine = "魔魂经验:<font color='%s'>%d/%d</font>",
                  .devourAllPrompt = "是否吞噬背包内全部未绑定的魔魂",
                  .bindCaption = "绑定魔魂",
                  .fragmentTitle = "魔魂碎片",
                  .fragmentDescription = "用于兑换极品魔魂的珍贵物品<br/><font color='#379AFF'>可通过狩魂获得</font>"}};
    // clang-format on
    return edition;
}
