// The vocabulary of items that the client shares with the server: containers, places, classes, currencies; and what the
// screens show of an item id. Jobs count from 0; without one the player's own counts.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"
#include "engine/types.h"

namespace ItemConst {

// Containers: the first number of every item position
inline constexpr int equipIndex = 0, packgeIndex = 1, storegeIndex = 2, mountIndex = 3, xunBaoStoreIndex = 4, stoneStoregeIndex = 5,
    beautyIndex = 6, qiLing = 7, chickenItemIndex = 8, cloakEquipIndex = 9, guardIndex = 10, reJieIndex = 11, feisehngIndex_1 = 12,
    feisehngIndex_2 = 13, cardIndex = 15, donghuangIndex = 16, shennongIndex = 17, fuxiIndex = 18, nvwaIndex = 19, panguIndex = 20,
    rongyuIndex = 21, kuafuIndex = 22, liehunBagIndex = 23, liehunEquipIndex = 24, huashenEquipIndex = 25, huajieEquipIndex = 26,
    huamoEquipIndex = 27, huashengEquipIndex = 28, huaYuEquipIndex = 29, rongyuShenShiIndex = 30, yuansuFengIndex = 31,
    yuansuHuoIndex = 32, yuansuBingIndex = 33, yuansuLeiIndex = 34, shenghunIndex = 35, yuansuGemIndex = 36, heikaStoreIndex = 37,
    shouhunBagIndex = 38, shouhunEquipIndex = 39, zhuanshengEquipIndex = 40, shengqiEquipIndex = 41, lianzhanEquipIndex = 42,
    xiShiZhenBaoIndex = 43, zhuanshiEquipIndex = 44, longzhuEquipIndex = 45, huanxingEquipIndex = 46;

// Places of equipment; four are for beasts, the last three for the divine furnace
inline constexpr int WEAPON = 0, CLOTHES = 1, HAT = 2, NECKLACE = 3, YUPEI = 4, SHOULDER = 5, RING = 6, HUWAN = 7, HUXI = 8, BELT = 9,
    HUTUI = 10, SHOES = 11, HUNDUN = 12, QIONGQI = 13, TAOTIE = 14, TAOWU = 15, XUEYU = 16, HUFU = 17, XUANBING = 18;
inline constexpr int MO_EQUIP[]{19, 20, 21, 22, 23, 24, 25, 26, 27, 28};   // the set of the demon slayer

namespace FakeItem {                               // currencies that show as items
inline constexpr int MONEYBIND = 1, GOLD = 2, BANGGONG = 3, BANGZIJIN = 4, GIVEGOLD = 5, CHENGJIU = 6, RMB = 7, JUNGONG = 8, FIGHTPOINT = 9,
    QILINGJF = 10, XIANLI = 11;
}
namespace PickUpType { inline constexpr int EQUIP = 1, LEVEL_DAN = 2, XIANLI = 3, MONEY = 4, MATERIAL = 5, XIONGSHOU = 6; }

inline constexpr char RandomItemId[] = "I2206001", GoHomeItemId[] = "I2205001";   // scrolls: somewhere, home

// Classes, by the "type2" of the row
inline constexpr int equipType = 1, qilingType = 2, tumoType = 3, feishengType = 4, yuanshenType = 5, zhuanshengType = 6, rongyuType = 7;
int checkItemType(const Value& itemId);            // 0 for anything else

bool isEquipment(const Value& itemId);
inline bool isNormalEquip(int type2) { return type2 <= 11; }
inline bool isXiongShou(int type2) { return type2 >= 12 && type2 <= 15; }
inline bool isXianLi(int type2) { return type2 == 2500; }
inline bool isMoney(int type2) { return type2 == 3800; }
inline bool isDengJiDan(int type) { return type == 70; }
bool isBossTreasure(std::string_view itemId);
bool isShenLuEuip(const Value& itemId);            // of the divine furnace

// Names
inline constexpr int ownJob = -1;
std::string getRealName(const Value& name, int job = ownJob);   // of a row: a text, or a list by job
std::string getItemName(const Value& itemId, int job = ownJob);
struct NameAndColor { std::string name; Color color; };
NameAndColor getNameAndColor(const Value& itemId, int job = ownJob);
std::string getItemRichName(const Value& itemId, int job = ownJob, bool link = false, std::string_view color = "");   // a link opens the tip

// Pictures and looks
std::string getItemIconPath(const Value& itemId, bool big = false, int job = ownJob);
std::string getItemQuaityImg(const Value& itemId);
std::string getLieHunQualityBg(const Value& itemId);
Value getLieHunQualityEffectId(const Value& itemId);   // nothing where there is none
int getResId(const Value& itemId, int job);
int getResIdByCfg(const Value& itemRow, int job);
int getWingResId(int level = 1, int job = 0);
inline int getWingResIdByLvAndJob(int level, int job) { return getWingResId(level, job); }
int getYuanSuWingResId(int level = 1);             // the element wing's big picture
int getYuanSuWingResIdByLvAndJob(int level);       // its look on the map
int getMonsterResId(const Value& monsterId);

// Positions and use
Value getItemPosXOfPlayer(const Value& itemId);    // the container it is worn in, nothing when it is not worn
bool checkItemUseAble(const Value& itemId);        // here and now
std::string getRecoveryItemIdByPlaceAndLv(int place, int level);
// What putting on the new equipment changes: {attr_title = attribute ids, attr_value = changes}.
Value getEquipAttrChange(const Value& wornId, const Value& newId);

}  // namespace ItemConst

namespace MyUtil {

// "container,type2#type2&type2,level": the items of at least one group are worn, at that level or above.
bool checkPutOnEquip(std::string_view condition);

}  // namespace MyUtil
