// The dots of the five divine artefacts, of the magic treasures and of the divine furnace.
#include "app/const/item_types.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/server_days.h"

namespace RedNodeManager {

// Divine artefacts -----------------------------------------------------------------------------------------------

constexpr int kFirst = ItemConst::donghuangIndex, kLast = ItemConst::panguIndex;

// The containers run on from kFirst, while the state in net() counts artefacts from 1: kFirst
// gives 1, kFirst + 1 gives 2.
static int indexOf(int container) { return container - kFirst + 1; }
static bool isActive(int container) { return net().getShenQiActiveByIndex(indexOf(container)) == 1; }
static int levelOf(int container) { return net().getShenQiLevelByIndex(indexOf(container)); }

// The row of level 0 holds the conditions: the server day and the player's level must both be
// reached. A container without such a row has not come.
bool artefactHasCome(int container) {
    Value row = getShenShouCfgByTypeAndLevel(container, 0);
    return row && game::getSvrOpenDay() >= row["needTime"].num() && net().mLevel >= row["needZS"].num();
}

// Stops at the first true answer. Nothing is lost by that, since none of the three draws a dot of
// its own.
bool checkShenQi() { return checkAddOrRemove("roleSQ", checkShenQiLevelUp() || checkShenQiWearEquip() || checkShenQiJiHuo()); }
bool checkShenQiLevelUp() { return anyOf(kFirst, kLast, checkShenQiLevelUpByType); }
bool checkShenQiWearEquip() { return anyOf(kFirst, kLast, checkShenQiWearEquipByType); }
bool checkShenQiJiHuo() { return anyOf(kFirst, kLast, checkShenQiJiHuoByType); }

bool checkIsOpenByType(int container) { return isActive(container) && artefactHasCome(container); }
// The first artefact waits only for its own conditions, the others also until the first is active.
// As an active one is refused here and an inactive one by checkIsOpenByType, an artefact never
// hints at activation and at growth together.
bool checkShenQiJiHuoByType(int container) {
    return !isActive(container) && (container == kFirst || isActive(kFirst)) && artefactHasCome(container);
}
// Index counts from 1, so 2 asks the row of kFirst + 1. Only the player's level is compared here,
// not the server day as in artefactHasCome.
bool checkShenQiLevel(int index) {
    return index == 1 || net().mLevel >= getShenShouCfgByTypeAndLevel(kFirst + index - 1, 0)["needZS"].num();
}

// The cost is taken from the row that stepFrom picks, given the present level and a way to read
// this container's rows.
bool checkShenQiLevelUpByType(int container) {
    auto rowAt = [container](double level) { return getShenShouCfgByTypeAndLevel(container, level); };
    return checkIsOpenByType(container) && holdsCost(stepFrom(levelOf(container), rowAt)["needConsum"]);
}

bool checkShenQiWearEquipByType(int container) {
    if (!checkIsOpenByType(container)) return false;
    // The record is filled for all the artefacts at once, so an empty one means that nothing has
    // been noted yet.
    if (kept().shenqiLevelNeed.empty()) setShenQiNeedEquipLevel();
    const CheckState::ArtefactNeed& need = kept().shenqiLevelNeed[container];
    return anyPlace(kEquipPlaces, [&](int place) { return checkIsHeightEquipByPlace(need.lowest, need.highest, place, need.worn[place]); });
}

// Only levels above the worn one count, and only inside the range. For 5 to 8 with level 6 worn it
// looks for 7 and 8; with level 2 worn it starts at 5; with level 8 worn it would start at 9, past
// the end, so nothing is found. The pairs must be in the order level, place, as
// initEquipCountByType stores them.
bool checkIsHeightEquipByPlace(int lowest, int highest, int place, int wornLevel) {
    return anyOf(std::max(lowest, wornLevel + 1), highest,
                 [place](int level) { return equipCounts().item_place_level.contains({level, place}); });
}

// The range depends on the artefact's own level; its two ends are at 1 and 2 of "equipLevel". The
// worn levels stay as they are.
static void noteRange(int container) {
    Value range = getShenShouCfgByTypeAndLevel(container, levelOf(container))["equipLevel"];
    kept().shenqiLevelNeed[container].lowest = range[1].i();
    kept().shenqiLevelNeed[container].highest = range[2].i();
}

// Must cover every artefact, because checkShenQiWearEquipByType takes a record that is not empty
// as complete.
void setShenQiNeedEquipLevel() {
    for (int container = kFirst; container <= kLast; ++container) {
        noteRange(container);
        for (int place = 0; place < kEquipPlaces; ++place) kept().shenqiLevelNeed[container].worn[place] = levelWornAt(container, place);
    }
}

// A new level moves the range but not what is worn. An empty record is left empty: noting one
// artefact in it would keep checkShenQiWearEquipByType from filling in the rest.
void handleShenQiLevelUp(int container) {
    if (!kept().shenqiLevelNeed.empty()) noteRange(container);
}

// Magic treasures, formations, divine swords ---------------------------------------------------------------------

bool checkFaBao() { return checkAddOrRemove("mainFaBao", checkFaBaoTab() || checkZhenFaTab() || checkShenJianTab()); }
bool checkFaBaoTab() { return checkAddOrRemove("sprcail_fabao", GuideManager::checkStrongFaBao(true, true)); }
bool checkZhenFaTab() { return checkAddOrRemove("sprcail_zhenfa", GuideManager::checkStrongZhenfa(true, true)); }
bool checkShenJianTab() { return checkAddOrRemove("sprcail_shenjian", GuideManager::checkStrongShenJian(true, true)); }

// Calls the three one by one, because checkFaBao stops at the first red tab and would leave the
// dots of the later tabs as they were.
void checkSpecail() {
    for (auto check : {checkFaBaoTab, checkZhenFaTab, checkShenJianTab}) check();
}

// The divine furnace ---------------------------------------------------------------------------------------------

constexpr int kFurnaces = 3;

// Fixes the second argument, so that the same test serves the dot of the main screen and those of
// the single furnaces.
static bool furnaceCanRise(int furnace) { return GuideManager::checkShenLu(furnace, 1); }

bool checkShenLu() { return checkAddOrRemove("mainSL", anyOf(1, kFurnaces, furnaceCanRise)); }
void checkShenLuPanel() { drawEach("SL_", 1, kFurnaces, furnaceCanRise); }

// When they are asked again --------------------------------------------------------------------------------------

static bool checkFittedArtefacts() {
    // The worn levels have to be read anew first: checkShenQi fills the record only when it is
    // empty and would otherwise compare with old levels.
    setShenQiNeedEquipLevel();
    return checkShenQi();
}

// Items of other types count too if they have an "otherIndex", the same mark by which
// initEquipCountByType picks the pieces for item_place_level.
static bool servesArtefact(const Value& row) { return row["type"] == ItemType::kArtefact || row["otherIndex"]; }

// The artefacts are asked through checkFittedArtefacts and not through checkShenQi, so that each
// of these occasions also renews the noted levels.
static const Watches watches{
    {.check = checkFaBao, .behindSwitch = 3},
    {.check = checkFittedArtefacts,
     .costs = {&gameShengShouCfg},
     .material = servesArtefact,
     .events = {EVENT_SHENQI_ACTIVE},
     .within = {checkHead}},
    {.check = checkSpecail, .windows = {"Panel_specail_base"}},
    {.check = checkFaBaoTab,
     .hints = {"fabao"},
     .costs = {&gameFabao, &gameFabaoSkills},
     .events = {EVENT_SKILL_ADD_OR_REMOVE},
     .within = {checkFaBao}},
    {.check = checkZhenFaTab, .hints = {"zhenfa"}, .costs = {&gameZhenfa}, .within = {checkFaBao}},
    {.check = checkShenJianTab, .hints = {"shenjian"}, .costs = {&gameShenJian}, .events = {EVENT_SKILL_ADD_OR_REMOVE}, .within = {checkFaBao}},
    {.check = checkShenLu,
     .hints = {"xuanbing", "xueyu", "lingbao"},
     .values = {attr_XuanBingLv, attr_XueYuLv, attr_LingBaoLv},
     .funds = {attr_XuanBingExp, attr_XueYuExp, attr_LingBaoExp},
     .events = {EVENT_LOGIN_INIT_RESP},
     .behindSwitch = 1},
};

}  // namespace RedNodeManager
