// Hints for who is too weak for the enemy: up to four ways to grow stronger.

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/items.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/strengthen.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "native/world/avatars.h"

namespace PromptManager {

using namespace Const;

// As Panel_low_power shows them
enum Way {
    // Panel_low_power receives these numbers, counted up from 1 to 15 for elementSet. A new way in
    // the middle would shift all that follow it.
    petLevel = 1,
    gearSet,
    demonSubduing,
    petSpeedOffer,
    petTitles,
    demonHeartOffer,
    superDemonOffer,
    petTitleOffer,
    elementPet,
    elementDemonSubduing,
    buyElementWing,
    elementWing,
    elementStrengthening,
    elementPowers,
    elementSet
};

// A part without a status is not on offer, and neither is one whose reward was already taken.
static bool isOnOffer(const char* part) {
    Value status = ActiveManager::getSubActiveStatus(Activity_Czth, part, true);
    return status && status != Active_HasGet;
}

// Each pair of worn pieces is of one grade, and of a decent one.
static bool gearSetComplete() {
    using namespace ItemConst;
    // An empty slot counts as level -1, so it fails the minimum of 30 below.
    auto level = [](int slot) {
        Value item = net().getItemInfo(equipIndex, slot);
        return item ? GameConfigManager::getItemInfo(item["id"])["level"].i() : -1;
    };
    // Slots are taken in twos, each with its right neighbour. Levels 40 and 40 pass, 40 and 50
    // fail for being unequal, 20 and 20 for being too low.
    for (int slot = HAT; slot <= HUTUI; slot += 2)
        if (level(slot) < 30 || level(slot + 1) != level(slot)) return false;
    return true;
}

static bool petHasAllTitles() {
    for (const char* title : {"ch3001", "ch3002", "ch3003"}) {
        bool has = false;
        for (const Value& owned : net().getHeroInfo()["titleList"].items()) has = has || owned == title;
        if (!has) return false;
    }
    return true;
}

static void showWays(const Value& ways) {
    if (!ways.empty()) LayerManager::open("Panel_low_power", ways);
}

// Against the monsters of the element chapter
static void checkshowPromptYSStrong() {
    auto anyElement = [](auto has) { return has(1) || has(2) || has(3) || has(4); };
    // One element at level 80 or more is enough to end the hints here.
    if (anyElement([](int element) { return net().getYuanSuLevelByIndex(element) >= 80; })) return;
    // A level can be raised when the configuration has a row for the next one; at the top there is
    // none. The wing and the powers below are judged in the same way.
    auto canRaiseSubduing = [](int element) {
        return bool(GameConfigManager::getYuanSuFuMoCfgs(element, net().getYuanSuFoMoLvByType(element) + 1));
    };
    List ways;
    // Subduing is suggested only to those who have the pet behind them, so this pair adds one way
    // at most. The same holds for buying and raising the wing.
    if (net().mYuanSuPetStatus == 0) ways.push(elementPet);
    else if (anyElement(canRaiseSubduing)) ways.push(elementDemonSubduing);
    if (net().mYscloakBuy.i() == 0) ways.push(buyElementWing);
    else if (GameConfigManager::getYuanSuWingInfo(net().getWingInfo()["ysCloaklv"].i() + 1)) ways.push(elementWing);
    ways.push(elementStrengthening);
    auto canRaisePower = [](int element) {
        return bool(GameConfigManager::getYuanSuShenTongByTypeAndLevel(element, MainRole::ys_st_levels[element] + 1));
    };
    if (anyElement(canRaisePower)) ways.push(elementPowers);
    // The steps above give at most four ways, and the set fills a place only when one is left. As
    // strengthening is always added, this list is never empty.
    if (ways.size() < 4) ways.push(elementSet);
    showWays(ways);
}

void checkshowPromptStrong() {
    if (checkNoPromptByType(TIPS_POWER_LOW) || net().isKuaFu()) return;
    // The monster is the one the character aims at now, found through the template id of its
    // avatar, so this has to run while that target is still set.
    Value monster = GameConfigManager::getMonster(CCGhostManager::getPixesAvatarByID(MainRole::_aimGhostID).NetAttr(net_template_id));
    if (monster["remind"] == 1) return;            // there the defence is what counts
    if (MONSTER_YUANSU_SUBTYPE.has(monster["subType"]) || monster["isYuansu"] == 1) return checkshowPromptYSStrong();

    List ways;
    // Only the first fitting step is named: the level up to 69, then subduing while a next level
    // exists, and the gear only when subduing is at its end.
    if (net().getHeroInfo()["lv"].i() < 70) ways.push(petLevel);
    else if (GameConfigManager::getFumoByLv(net().getPlayerValue(attr_FMLevel).i() + 1)) ways.push(demonSubduing);
    else if (!gearSetComplete()) ways.push(gearSet);
    if (isOnOffer(Activity_Czth_cjgs)) ways.push(petSpeedOffer);
    // Day 7 still belongs to the first branch. Each of the four groups adds one way at most, which
    // keeps the list within four.
    if (game::getSvrOpenDay() <= 7) {
        if (!petHasAllTitles()) ways.push(petTitles);
    } else if (isOnOffer(Activity_Czth_cwsl)) ways.push(petTitleOffer);
    if (isOnOffer(Activity_Czth_fmzx)) ways.push(demonHeartOffer);
    else if (isOnOffer(Activity_Czth_cjfm)) ways.push(superDemonOffer);
    showWays(ways);
}

}  // namespace PromptManager
