// The dots of the element chapter with its flying swords, gems and holy artefacts, and of the Pangu sets.
#include "app/const/item_types.h"
#include "app/const/system_ids.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/growth_steps.h"

namespace RedNodeManager {

// The chapter ----------------------------------------------------------------------------------------------------

bool checkYuanSu() {
    // The chain stops at the first part that is red, so the dots of the parts after it keep their
    // old state. If checkRuMo is red, for example, checkYuanSuLevel is not run and "yuansuLevel"
    // is not redrawn; handleOpenYuanSuBase brings the six tabs up to date. While the chapter is
    // closed, no part is asked.
    bool red = isOpenById(SystemId::kElements) &&
               (checkRuMo() || checkFeiJianJiHuo() || GuideManager::checkYuanSuActive() || GuideManager::checkYuanSuTask() ||
                checkYuanSuZhuanSheng() || checkYuanSuLevel() || checkYuanSuAnQi() || checkYuanSuShengHun());
    return checkAddOrRemove("mainYS", red);
}

// The results are dropped: each check is run for the dot it draws or removes through
// checkAddOrRemove, and a red one does not end the loop. "mainYS" is not touched here. The braced
// list needs functions of one signature, so a check that takes an argument, such as swordCanRise,
// cannot join it.
void handleOpenYuanSuBase() {
    for (auto check : {checkYuanSuLevel, checkYuanSuAnQi, checkYuanSuShengHun, checkYuanSuZhuanSheng, checkYuanSuFeiJian, checkRuMo})
        check();
}

bool checkRuMo() { return checkAddOrRemove("rumo", isOpenById(SystemId::kDemonForm) && net().checkRuMoUpgrade()); }

// While the chapter is closed, false still goes to checkAddOrRemove, which takes away a dot left
// from before. An early return would leave it standing.
bool checkYuanSuLevel() {
    return checkAddOrRemove("yuansuLevel",
                            isOpenById(SystemId::kElements) && (GuideManager::checkYuanSuLevelUp() || GuideManager::checkYuanSuDuiHuan()));
}

bool checkYuanSuZhuanSheng() {
    // The exchange is also bound to a forced rule: "yszhuansheng_ds" is a Once row, so after
    // updateForceNodeRedStatus has marked it seen, the exchange no longer turns anything red here,
    // even if it is still possible.
    bool canExchange = checkAddOrRemove("yszhuansheng_ds", isForceNodeShowRed("yszhuansheng_ds") && GuideManager::checkZhuanShengDH());
    return checkAddOrRemove("yuansuZhuanSheng", canExchange || GuideManager::checkZhuanShengLevel());
}

bool checkYuanSuShengHun() {
    // The exchange has a dot of its own, so it is worked out before the tab's chain. As a later
    // term of that chain it would be skipped whenever an earlier one was red, and "ysshenghun_dh"
    // would not be redrawn.
    bool canExchange = checkAddOrRemove("ysshenghun_dh", GuideManager::checkShengHunExchange());
    return checkAddOrRemove("yuansuShengHun", canExchange || GuideManager::checkShengHunEquip() || GuideManager::checkShengHunLevel());
}

bool checkYuanSuAnQi() {
    bool red = isOpenById(SystemId::kHiddenWeapon) &&
               (GuideManager::checkYuanSuAnQiLevel() || GuideManager::checkYuanSuAnQiSkill() || GuideManager::checkYuanSuAnQiActive());
    return checkAddOrRemove("yuansuAnQi", red);
}

// Neither checkYuanSu nor handleOpenYuanSuBase calls this check, so it has no part in "mainYS".
bool checkYuanSuShenTong() {
    return checkAddOrRemove("yuansuShenTong", drawEach("ysshentong_", 1, Elements::kCount, GuideManager::checkYuanSuShenTong));
}

// Flying swords --------------------------------------------------------------------------------------------------

bool checkYuanSuFeiJian() { return checkAddOrRemove("yuansuFeiJian", isOpenById(SystemId::kFlyingSword) && checkFeiJianJiHuo()); }

static int swordLevel(int kind) { return net().getFeiJianList(kind)["level"].i(); }

// There is a sword for each element, and a last one that needs all of those.
bool swordCanRise(int kind) {
    // A sword at level 0 or below counts as missing, and a single missing one rules out the last
    // sword, kind kCount + 1, before its cost is looked up. For the other kinds the first half is
    // false and their fellows are not asked.
    if (kind > Elements::kCount && anyOf(1, Elements::kCount, [](int other) { return swordLevel(other) <= 0; })) return false;
    // The lookup handed to stepFrom takes only a level, so the lambda has to carry the kind.
    return holdsStepItem(stepFrom(swordLevel(kind), [kind](double level) { return getGameFeiJianByLevel(kind, level); }));
}

// Swords and skins each suffice. The opening test belongs to the swords, while the skins have a
// gate of their own in checkFeijianHHLevelUp. Nothing is drawn here; the dot "yuansuFeiJian" is
// left to checkYuanSuFeiJian.
bool checkFeiJianJiHuo() {
    return (isOpenById(SystemId::kFlyingSword) && anyOf(1, Elements::kCount + 1, swordCanRise)) || checkFeijianHHLevelUp();
}

// An empty skin asks about all skins in the player's list, a given one only about its own type.
// The first whose next step can be paid settles it; a type that is not in the list gives false.
bool checkFeijianHHLevelUp(const Value& skin) {
    if (!net().checkFeiJianActiveNums(1)) return false;
    for (const Value& known : net().getFeiJianHHInfo().items()) {
        if (skin && known["type"].num() != skin.num()) continue;
        // The lambda refers to known, so it must not be kept beyond this pass of the loop.
        auto rowAt = [&](double level) { return getGameFeiJianHuanHuaBySkinId(known["type"], level); };
        if (holdsCost(stepFrom(known["level"].num(), rowAt)["costType"])) return true;
    }
    return false;
}

// Gems and holy artefacts ----------------------------------------------------------------------------------------

bool checkYuanSuGem() {
    // A red first tab ends the chain, and "ysgemTab2" is then not redrawn.
    return checkAddOrRemove("mainYSGem", isOpenById(SystemId::kElementGems) && (checkYuanSuGemXiangQian() || checkYuanSuGemBag()));
}
bool checkYuanSuGemXiangQian() { return checkAddOrRemove("ysgemTab1", GuideManager::checkYuanSuGem()); }

bool checkYuanSuGemBag() {
    // Kept in a variable so that "ysgemMishu" is settled on each call; it then counts for the tab
    // as well.
    bool canHire = checkAddOrRemove("ysgemMishu", GuideManager::checkYuansuGemMiShu());
    return checkAddOrRemove("ysgemTab2", canHire || GuideManager::checkYuansuGemMine() > 0);
}

void handleOpenYuanSuGemBase() {
    checkYuanSuGemXiangQian();
    checkYuanSuGemBag();
}

void checkYuanSuGemAllState() {
    // Both tabs are drawn on their own first, because checkYuanSuGem can stop after the first of
    // them.
    handleOpenYuanSuGemBase();
    checkYuanSuGem();
    checkQH();
}

bool checkMainYSSQ() {
    constexpr int kAwakening = 1, kCasting = 2;
    // Both halves are asked before they are joined, so each gets its dot even when the other is
    // red.
    bool awakening = checkAddOrRemove("shengqi_juexing", GuideManager::checkYuanSuShengQi(kAwakening));
    bool casting = checkAddOrRemove("shengqi_shenzhu", GuideManager::checkYuanSuShengQi(kCasting));
    return checkAddOrRemove("mainYSSQ", awakening || casting);
}

// Pangu and heaven-opening ---------------------------------------------------------------------------------------

bool checkMainPanGu() { return checkAddOrRemove("mainPanGu", checkPanGu() || checkKaiTian()); }

bool checkPanGu() {
    // Refining is asked of GuideManager directly, so it counts for "pg_tab" without "pg_jl" being
    // drawn. That dot changes only when checkPanGuJingLian itself runs.
    return checkAddOrRemove("pg_tab", (isOpenById(SystemId::kPangu) && GuideManager::checkPanGu()) || GuideManager::checkPanGuJingLian());
}

bool checkPanGuJingLian() { return checkAddOrRemove("pg_jl", isOpenById(SystemId::kPanguRefining) && GuideManager::checkPanGuJingLian()); }
bool checkKaiTian() { return checkAddOrRemove("kt_tab", isOpenById(SystemId::kKaitian) && GuideManager::checkKaiTian()); }

// checkMainPanGu skips checkKaiTian once checkPanGu is red, so the window has both asked here
// separately.
void handleOpenPanGuBase() {
    checkPanGu();
    checkKaiTian();
}

// When they are asked again --------------------------------------------------------------------------------------

static const Watches watches{
    {.check = checkYuanSu, .behindSwitch = 22},
    {.check = checkYuanSuGem, .behindSwitch = 15},
    {.check = checkMainPanGu, .behindSwitch = 4},
    {.check = handleOpenYuanSuBase, .windows = {"Panel_yuansu_base"}},
    {.hints = {"ys_active", "ys_task"}, .material = isOfType<ItemType::kElement>, .events = {EVENT_TASK_REMOVE}, .within = {checkYuanSu}},
    {.check = checkYuanSuLevel,
     .hints = {"ys_level", "ys_duihuan"},
     .values = {attr_yuansu_lv, attr_yuansu_exp, attr_duihuan_ys},
     .funds = {attr_money},
     .events = {EVENT_TASK_REMOVE, EVENT_LEVEL_CHANGE},
     .within = {checkYuanSu}},
    {.check = checkYuanSuAnQi,
     .hints = {"anqi_level", "anqi_skill"},
     .costs = {&gameAnQiCfg, &gameAnQiSkill},
     .funds = {attr_gold, attr_bind_gold},
     .within = {checkYuanSu}},
    {.check = checkYuanSuShengHun,
     .hints = {"shenghun_lv", "shenghun_exp"},
     .material = isOfType<EquipType::kHolySoul>,
     .values = {attr_yuansu_shenghun_lv, attr_yuansu_shenghun_exp, attr_shenghun_count, attr_lingshi_count},
     .funds = {attr_gold, attr_bind_gold},
     .events = {EVENT_DAY_UPDATE},
     .windows = {"Panel_yuansu_shenghun"},
     .within = {checkYuanSu}},
    {.check = checkYuanSuZhuanSheng,
     .hints = {"zhuansheng_lv", "zhuansheng_exp"},
     .values = {attr_zhuansheng_lv, attr_zhuansheng_exp, attr_zhuansheng_num},
     .funds = {attr_gold, attr_bind_gold},
     .events = {EVENT_DAY_UPDATE},
     .windows = {"Panel_yuansu_zhuansheng"},
     .within = {checkYuanSu}},
    {.check = checkYuanSuFeiJian, .hints = {"feijian"}, .costs = {&gameFeiJian, &gameFeiJianHuanHua}, .within = {checkYuanSu}},
    {.check = checkRuMo, .hints = {"rumo"}, .costs = {&gameRuMo}, .events = {EVENT_RUMO_UPGRADE}, .within = {checkYuanSu}},

    {.check = handleOpenYuanSuGemBase, .windows = {"Panel_yuansu_baoshibase"}},
    {.check = checkYuanSuGemXiangQian, .costs = {&gameYuanSuMineCfg, &gameYuanSuMineOpen}, .within = {checkYuanSuGem}},
    {.check = checkYuanSuGemBag,
     .hints = {"gem_mine"},
     .costs = {&gameYuanSuMineCfg, &gameYuanSuMineBagOpen},
     .items = {"I5860001", "I5860002", "I5860003"},         // what the mine holds
     .values = {attr_weekrecharge_gold, attr_yuansu_gem_mishu},
     .windows = {"Panel_yuansu_mine"},
     .within = {checkYuanSuGem}},
    {.check = checkMainYSSQ,
     .costs = {&gameYuanSuShengQiCfg, &gameYuanSuShengQiSZCfg},
     .material = isOfType<EquipType::kHolyArtefact>,
     .funds = {attr_FairyNum},
     .events = {EVENT_ACTIVE_SHENGQI, EVENT_LEVEL_SHENGQI, EVENT_ACTIVE_SHENGQISZ, EVENT_LEVEL_SHENGQISZ},
     .windows = {"Panel_shengqi_base"},
     .behindSwitch = 16},

    {.check = handleOpenPanGuBase, .windows = {"Panel_pangu_base"}},
    {.check = checkPanGu, .hints = {"pangu"}, .costs = {&gamePanCfg}, .funds = {attr_FairyNum}, .within = {checkMainPanGu}},
    {.check = checkPanGuJingLian,
     .hints = {"pgjl"},
     .costs = {&gameKaiGuangCfg},
     .windows = {"Panel_pangu"},
     .within = {checkPanGu, checkMainPanGu}},
    {.check = checkKaiTian, .hints = {"kaitian"}, .costs = {&gameKaiTian}, .funds = {attr_FairyNum}, .within = {checkMainPanGu}},
};

}  // namespace RedNodeManager
