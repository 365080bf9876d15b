// The hints at growing stronger that the login asks in a fixed order: each one's title, the window to which it leads, and when it
// holds. Any other stands in its system's file, beside what makes it be asked again (red_dots/watch.h).
#include "app/manager/guide/hint_table.h"

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/elements.h"
#include "app/const/system_ids.h"
#include "app/control/task/limited_task.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/guide/growth.h"
#include "app/manager/guide/hints.h"
#include "app/manager/guide/state.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"

using namespace Const;
using FunManager::isOpenById;
namespace Dots = RedNodeManager;

namespace GuideManager {

namespace {

// The character ----------------------------------------------------------------------------------------------------

Finding titled(bool holds, std::string title) {
    // The title is set whether or not the finding holds, so callers may build it for a negative
    // answer too.
    Finding finding(holds);
    finding.title = std::move(title);
    return finding;
}

bool canLevelUp(const Value& limit) {
    const std::string& pill = net().mLevelUpNeed;
    // The order guards the calls: checkItemUseAble is reached only when a pill is named, and
    // checkPlayerCanUp only when that pill is usable. The limit's "params" goes in as the number
    // of pills.
    return !pill.empty() && ItemConst::checkItemUseAble(pill) && checkPlayerCanUp(limit["params"].i());
}

bool petCanSubdue() {
    constexpr int kPetLevel = 70;
    // The same pet level that canBuyXianLi demands. Here it decides whether the row "fumo"
    // applies, separately from the check that the row makes.
    return net().getHeroInfo()["lv"].i() >= kPetLevel;
}

bool canRaiseShenTong() {
    constexpr int kSubduingAbove = 60;
    // The bound itself is excluded: at 60 the answer is no, and from 61 on checkShenTong decides.
    return playerValue(attr_FMLevel) > kSubduingAbove && checkShenTong();
}

auto furnace(int which) {
    // The furnace's number is captured by value because the returned check lives on in the hint
    // table after this call has ended. The last argument turns on noActivation, which checkShenLu
    // leaves off by default.
    return [which](const Value& limit) { return checkShenLu(which, limit["params"].i(), true); };
}

Finding cultivation() {
    int road = findXiuLianRoad();
    // Road 2 gives the title "player_up_xl_2", so a further road would need a title of that form.
    // Road 0 yields a name as well, but the finding does not hold then.
    return titled(road > 0, "player_up_xl_" + std::to_string(road));
}

Finding wingSkill() {
    int number = findWingSkill();
    Finding finding(number > 0);
    // Skill 3 gives the tab "2_3", so the hint's target moves along when another skill becomes the
    // first that can rise.
    finding.tab = "2_" + std::to_string(number);
    return finding;
}

bool honourIsOpen() { return isOpenById(SystemId::kHonourLevel); }
// The row for buying honour applies only with an open system and a level still to gain. The row
// for raising honour applies with honourIsOpen alone, since it must also cover the activation,
// when hasHonourToGain still says no.
bool honourCanBeGained() { return honourIsOpen() && hasHonourToGain(); }

// Before its first level the hint has another title.
Finding orActivation(bool canRise, int levelKey, const char* title) { return titled(canRise, playerValue(levelKey) <= 0 ? title : ""); }
// canRaiseHonour says yes to an activation too, so one row serves both cases and the title tells
// them apart: at level 0 it is "player_rongyu_jh".
Finding honour() { return orActivation(canRaiseHonour(), attr_rongyu_lv, "player_rongyu_jh"); }
Finding holySoul() { return orActivation(checkShengHunLevel(), attr_yuansu_shenghun_lv, "player_shenghun_active"); }
Finding rebirth() { return orActivation(checkZhuanShengLevel(), attr_zhuansheng_lv, "player_zhuansheng_active"); }

// On these pages nothing can be done, so the hint goes once they have been seen.
bool rebirthExchangeWaits() { return Dots::isForceNodeShowRed("yszhuansheng_ds") && checkZhuanShengDH(); }
bool curseWeaponWaits() { return Dots::isForceNodeShowRed("zuzhou_huanwu") && net().chkZuZhouHuanWuUpgrade(); }

// Treasures, swords and formations ---------------------------------------------------------------------------------

constexpr int kTreasures = 7, kFormations = 5;

// Any step other than noStep counts alike, and which one it was is not kept. A caller that needs
// it has to ask again for the type found, as treasure() does.
Finding firstWithStep(int types, Step (*stepOf)(int type)) {
    Finding finding;
    // The type is noted as a side effect of the search. This relies on types being asked upwards
    // from 1 with a stop at the first yes: if types 3 and 5 both have a step, the finding is for
    // 3.
    finding.holds = anyOf(1, types, [&](int type) {
        if (stepOf(type) == noStep) return false;
        finding.type = type;
        return true;
    });
    return finding;
}

// Nothing can be done on their page, so the hint goes once it has been seen.
Finding formation() { return Dots::isForceNodeShowRed("zhenfa") ? firstWithStep(kFormations, findZhenFaStep) : Finding(false); }

// The windows of treasures and swords list only the types that have a level, so each gets one.
void fillLevels(const Value& levels) {
    // The parameter is a const reference, yet the zeros go into the very list that net() holds.
    // Types that are already there keep their level, so repeated calls do no more than the first.
    for (int type = 1; type <= kTreasures; ++type)
        if (!levels.has(type)) levels.set(type, 0);
}

Finding treasure() {
    // This comes before the search and does not depend on its result, so the list is completed
    // even when no treasure has a step. Asking for this hint therefore writes to shared state,
    // unlike the checks of growth.h.
    fillLevels(net().fabaoLvList);
    Finding finding = firstWithStep(kTreasures, findFaBaoStep);
    // The step's number in the enum becomes part of the title: activationStep gives "player_fb_1",
    // levelStep "player_fb_2" and skillStep "player_fb_3". Reordering Step would silently change
    // which title is shown. When nothing was found the title has no weight, as the finding does
    // not hold.
    finding.title = "player_fb_" + std::to_string(findFaBaoStep(finding.type));
    return finding;
}

Finding sword() {
    fillLevels(net().shenjianLvList);
    // Only the type is reported, so a sword to activate and one to raise share the title of the
    // row. kTreasures fits here because swords also run from 1 to 7.
    return firstWithStep(kTreasures, findShenJianStep);
}

// This hint is given only once after each login.
bool cardsAwaitActivation() {
    // While getCardActivateState() is true the flag below stays untouched, so the hint can still
    // come later in the same session.
    if (net().getCardActivateState() || var.isTipsCard) return false;
    // Asking changes the answer: the first yes sets the flag, and the next call says no even if
    // nothing else has changed. A call made merely to look would use up the hint.
    var.isTipsCard = true;
    return true;
}

// The elements -----------------------------------------------------------------------------------------------------

// Finds the first element that can rise and is not above the limit's level. With a "tab" record the window opens at that element.
auto firstElement(bool (*canRise)(int element), Value tab = {}) {
    // Both arguments are captured by copy, since the check outlives this call in the hint table.
    // What it returns is built anew each time it is asked.
    return [=](const Value& limit) {
        for (int element = 1; element <= Elements::kCount; ++element) {
            // The limit is inclusive: with an "ysLv" of 10, an element at level 10 is still
            // considered and one at 11 is passed over. The level is compared first, so canRise is
            // not asked about elements beyond the limit.
            if (net().getYuanSuLevelByIndex(element) > limit["ysLv"].num() || !canRise(element)) continue;
            Finding finding(true);
            finding.type = element;
            // The copy keeps the captured record as it was given. Without it, "tab2" would be
            // written into the record that all findings of this row share, and an earlier finding
            // would change its target with the next one.
            finding.tab = tab.copy();
            // For "ysfumo" and element 2 the tab becomes {tab = 3, tab2 = 2}. "ysqianghua" passes
            // a record without fields, which is not the same as passing none: "ysshentong" does
            // the latter and so gets no "tab2".
            if (tab) finding.tab.set("tab2", element);
            return finding;
        }
        return Finding(false);
    };
}

// Rewards ----------------------------------------------------------------------------------------------------------

bool firstChargeWaits() { return rewardWaits(Activity_First) && FunManager::checkIsOpen("Panel_firstrecharge", {}, true); }

bool secondChargeWaits() {
    bool preview = checkStrongFirstCharge_f(true);
    bool first = checkStrongFirstCharge(true);
    // Both checks of the strong first charge have been asked by now, whatever the first one said,
    // and either yes rules this hint out. The reward comes last, after the system is known to be
    // open.
    return !preview && !first && isOpenById(SystemId::kFirstRechargeMore) && rewardWaits(Activity_First2);
}

bool bountyWaits() {
    constexpr int kFromLevel = 175;
    // Below level 175 the row answers with hasHint for its own key, so the string has to match the
    // key in the table. From 175 on, that level included, the opening of the system and the boss's
    // red point decide.
    return net().mLevel < kFromLevel ? hasHint("xuanshang") : isOpenById(SystemId::kBounty) && net().isBossRedPoint;
}

// The table --------------------------------------------------------------------------------------------------------

Hint limited(Hint hint) {
    // The hint is taken by value, marked and handed back, so these wrappers can be nested, as
    // "fumo" does with onlyWhile around limited. Each row here whose check reads the limit is
    // wrapped this way; a new one that takes the limit belongs in it too.
    hint.limited = true;
    return hint;
}

Hint onlyWhile(bool (*applies)(), Hint hint) {
    // A plain function pointer is stored, so a lambda works here only without captures, like the
    // one in the row "fabao".
    hint.applies = applies;
    return hint;
}

Hint alwaysAnnounced(Hint hint) {
    hint.alwaysAnnounced = true;
    return hint;
}

// A row gives its key, title, window, check and, where needed, a system. The window's tab may be a
// number, the name of a panel or a record. A check may take the limit or nothing, and may return a
// plain bool or a Finding that adds a title, type or tab of its own.
std::vector<Hint> makeHints() {
    // These names are static so that a pointer to one of them stays valid after the function has
    // returned.
    static constexpr char kRole[] = "Panel_role";
    static constexpr char kForge[] = "Panel_casting_base";
    static constexpr char kSkills[] = "Panel_skill_baseExt";
    static constexpr char kPet[] = "Panel_pet_base";
    static constexpr char kFurnace[] = "Panel_shenlu_base";
    static constexpr char kSubduing[] = "Panel_fumo_base";
    static constexpr char kWelfare[] = "Panel_fuli_base";
    static constexpr char kSpecial[] = "Panel_specail_base";
    static constexpr char kTiers[] = "Panel_huashen_base";
    static constexpr char kElements[] = "Panel_yuansu_base";
    static constexpr char kCalamity[] = "Panel_zaibian_base";
    // The functions of growth.h whose names begin with "can" do not ask whether their system is
    // open. Rows that rest on them therefore name a system or stand inside onlyWhile, as "rydh"
    // does; a new row of that kind needs the same.
    return {
        {"first_f", "", {}, [] { return rewardWaits(Activity_First_j); }, SystemId::kFirstRechargeGift},  // leads nowhere: never listed
        {"first", "player_up_cz", {"Panel_firstrecharge"}, firstChargeWaits},
        {"first_2", "player_up_cz2", {"Panel_firstrecharge_fljl"}, secondChargeWaits},
        alwaysAnnounced({"xianshi", "player_up_xs", {"Panel_xianshi_task"}, LimitedTask::hasRewardWaiting, SystemId::kLimitedTasks}),
        {"xldh", "player_up_xldh", {"Panel_fairy_buy"}, canBuyXianLi, SystemId::kFairy},
        {"fsxw", "player_up_fsxw", {"Panel_xiuwei_buy"}, canBuyXiuWei, SystemId::kAscension},

        limited({"level", "player_up_level", {kRole, 2}, canLevelUp}),
        limited({"hero", "player_up_hero", {kPet, 1}, [](const Value& limit) { return checkHeroCanUp(limit["params"].i()); }}),
        limited({"skill", "player_up_skill", {kSkills, 1}, [] { return net().checkSkillUpGrade(); }}),
        limited({"xuanbing", "player_up_xb", {kFurnace, 1}, furnace(1)}),
        limited({"xueyu", "player_up_xy", {kFurnace, 2}, furnace(2)}),
        limited({"lingbao", "player_up_lb", {kFurnace, 3}, furnace(3)}),
        onlyWhile(petCanSubdue,
                  limited({"fumo", "player_up_fm", {kSubduing, 1}, [](const Value& limit) { return checkFumpUp(limit["params"].i()); }})),
        limited({"gem", "player_up_gem", {kForge, 4}, Dots::checkGem, SystemId::kGems}),
        limited({"achievement", "player_up_cj", {"Panel_chengjiu", 2}, checkAchievement}),
        limited({"xianban", "player_up_xianban", {kRole, 3}, checkXianBan}),
        limited({"shentong", "player_up_st", {kSubduing, 2}, canRaiseShenTong}),
        limited({"yuanshenup", "player_up_ys", {"Panel_role_yuanshen"}, checkYuanShen}),
        {"feijian", "player_up_fj", {kElements, 6}, Dots::checkFeiJianJiHuo},
        {"yihsou", "player_up_yishou", {kPet, "Panel_pet_yishou"}, Dots::checkPetYiShouRedPoint},

        {"sign", "player_up_sign", {kWelfare}, [] { return net().mSignPoint == 1; }, SystemId::kWelfare},
        {"guaji", "player_up_guaji", {kWelfare, 2}, [] { return net().mGuajiPoint == 1; }, SystemId::kWelfare},
        {"findziyuan", "player_up_zyzh", {kWelfare, 3}, [] { return net().mZiyuanPoint == 1; }, SystemId::kWelfare},
        limited({"feishengup", "player_up_fs", {kRole, 7}, checkFeisheng, SystemId::kAscension}),
        limited({"qianghua", "player_up_qh", {kForge, 1}, checkDuanZao, SystemId::kForge}),
        {"fsqianghua", "player_up_fsqh", {kForge, 3}, checkFeiShengStrong},
        {"xunbao", "player_up_xunbao", {"Panel_xunbao_base"}, [] { return net().getXBState() == 1; }},
        {"xuanshang", "player_up_bossxs", {"Panel_boss_xuanshang"}, bountyWaits},
        {"kaikongshi", "player_up_os", {"Panel_shop", 4}, canBuySocketStone, SystemId::kGems},
        {"xiulian", "", {kRole, 6}, cultivation, SystemId::kCultivation},
        {"pangu", "player_up_pg", {"Panel_pangu_base", 1}, checkPanGu},
        {"kaitian", "player_up_kt", {"Panel_pangu_base", 2}, checkKaiTian},
        onlyWhile([] { return net().mIsInitFaBao; }, {"fabao", "", {kSpecial, 1}, treasure, SystemId::kMagicTreasure}),
        {"zhenfa", "player_zhenfa", {kSpecial, 2}, formation, SystemId::kFormation},
        {"wing_skill", "player_up_wing_skill", {"Panel_wing"}, wingSkill},

        onlyWhile(honourCanBeGained, {"rydh", "player_rongyu_dh", {"Panel_rongyu_buy"}, canBuyHonour}),
        onlyWhile(honourIsOpen, {"rysj", "player_rongyu_sj", {"Panel_rongyu_base", 1}, honour}),
        {"hs_level", "player_hs_lv", {kTiers, 1}, checkHuaShenLevelUp},
        {"hs_equip", "player_hs_equip", {kTiers, 1}, checkHuaShenWear},
        {"hs_exp", "player_hs_exp", {"Panel_huashen_dh"}, checkHuaShenUseItem},
        {"hj_level", "player_hj_lv", {kTiers, 2}, checkHuaJieLevelUp},
        {"hj_equip", "player_hj_equip", {kTiers, 2}, checkHuaJieWear},
        {"hj_exp", "player_hj_exp", {"Panel_huajie_buy"}, checkHuaJieExp},
        {"hss_level", "player_hss_lv", {kTiers, 4}, checkHuaShengLevelUp},
        {"hss_equip", "player_hss_equip", {kTiers, 4}, checkHuaShengWear},
        {"hss_exp", "player_hss_exp", {"Panel_huajie_buy", 2}, checkHuaShengExp},
        {"hm_level", "player_hm_lv", {kTiers, 3}, checkHuaMoLevelUp},
        {"hm_equip", "player_hm_equip", {kTiers, 3}, checkHuaMoWear},
        {"hy_level", "player_hy_lv", {kTiers, 5}, checkHuaYuLevelUp},
        {"hy_equip", "player_hy_equip", {kTiers, 5}, checkHuaYuWear},
        {"ryss_equip", "player_ryss_equip", {"Panel_rongyu_base", 1}, checkRongYuSSEquip},

        {"ys_active", "player_ys_jh", {kElements}, checkYuanSuActive, SystemId::kElements},
        {"ys_task", "player_ys_task", {kElements}, checkYuanSuTask},
        {"ys_level", "player_ys_level", {kElements, 2}, checkYuanSuLevelUp},
        {"ys_duihuan", "player_ys_dh", {kElements, 2}, checkYuanSuDuiHuan},
        {"wing_ys", "player_up_wing_ys", {"Panel_wing", Record{{"tab", 3}}}, canActivateYuanSuWing, SystemId::kElementWing},
        alwaysAnnounced({"cardactive", "player_up_card_active", {"Panel_shenka"}, cardsAwaitActivation, SystemId::kCards}),
        limited({"ysqianghua", "player_up_ysqh", {kForge}, firstElement(checkYuanSuQiangHua, Record{})}),
        limited({"ysfumo", "player_up_ysfm", {kSubduing}, firstElement(checkFuMoYuanSu, Record{{"tab", 3}})}),
        {"anqi_level", "player_anqi_lv", {kElements, 3}, checkYuanSuAnQiLevel},
        {"pgjl", "player_pgjl", {"Panel_pangu_jinglian"}, checkPanGuJingLian, SystemId::kPanguRefining},
        {"anqi_skill", "player_anqi_skill", {kElements, 3}, checkYuanSuAnQiSkill},
        {"gem_mine", "player_ysgem_full", {"Panel_yuansu_baoshibase", 2}, [] { return checkYuansuGemMine() == gemMineFull; }},
        {"shenghun_exp", "player_shenghun_exp", {"Panel_shenghun_buy"}, checkShengHunExchange, SystemId::kHolySoul},
        {"shenghun_lv", "player_shenghun_lv", {kElements, 4}, holySoul, SystemId::kHolySoul},
        {"shouhun_active", "player_shoughun_active", {"Panel_shouhun_base"}, Dots::checkShouHunActive, SystemId::kBeastSoulHunt},
        {"jinglian_tumo", "player_jinglian_tumo", {"Panel_jinglian_tumo"}, checkJingLianTuMo, SystemId::kDemonSlayerRefining},
        {"zhuansheng_exp", "player_zhuansheng_exp", {"Panel_zhuansheng_buy"}, rebirthExchangeWaits, SystemId::kRebirth},
        {"zhuansheng_lv", "player_zhuansheng_lv", {kElements, 5}, rebirth, SystemId::kRebirth},

        {"rongyu_zaibian", "player_rongyu_zb", {kCalamity, 1}, checkRongYuZaiBian},
        {"tumo_zaibian", "player_tumo_zb", {kCalamity, 5}, checkTuMoZaiBian},
        {"shouhu_zaibian", "player_shouhu_zb", {kCalamity, 3}, checkShouHuZaiBian},
        {"shenjie_zaibian", "player_shenjie_zb", {kCalamity, 2}, checkShenJieZaiBian},
        {"feisheng_zaibian", "player_feisheng_zb", {kCalamity, 4}, checkFeiShengZaiBian},
        {"zhiye_zhuanjing", "player_zhiye_zj", {kSkills, 2}, Dots::checkZhuanJing, SystemId::kMastery},
        {"zuzhou_huanwu", "player_zuzhouhuanwu", {kPet, "Panel_zuzhou_huanwu"}, curseWeaponWaits, SystemId::kCurseBlade},
        {"sanhun_qipo", "player_sanhun_qipo", {"Panel_sanhun_qipo"}, Dots::checkSHQP, SystemId::kThreeSouls},
        {"huanhua_lv", "player_huanhua_lv", {kRole, 9}, checkHuanHuaLevel, SystemId::kAppearance},
        {"huanhua_active", "player_huanhua_active", {kRole, 9}, checkIsCanHuanHua, SystemId::kAppearance},
        limited({"ysshentong", "player_up_ysst", {kSubduing, 4}, firstElement(checkYuanSuShenTong)}),
        {"rumo", "player_rumo", {kElements, 7}, Dots::checkRuMo, SystemId::kDemonForm},
        {"liudao", "player_liudao", {kForge, Record{{"tab2", 7}}}, Dots::checkLiuDaoQH, SystemId::kSixPaths},
        {"liudaoronglian", "player_liudao_ronglian", {kForge, Record{{"tab2", 8}}}, Dots::checkLiuDaoRongLian, SystemId::kSixPaths},
        {"xinghe", "player_xinghe", {kSkills, 4}, Dots::checkXingHe, SystemId::kStarCore},
        {"shenshou", "player_shenshou", {"Panel_shenshou_base", 1}, Dots::checkShenShouMain, SystemId::kDivineBeast},
        {"lunpan", "player_lunpan", {kSkills, 5}, Dots::checkLunPan, SystemId::kWheel},
        {"juexing", "player_juexing", {"Panel_juexing_base"}, [] { return checkJueXingLevelUp() || checkJueXingSkillLevelUp(); }},
        {"fuwen", "player_fuwen", {"Panel_juexing_base", 2}, checkFuWenWear},
        {"zhuanshi", "player_zhuanshi", {"Panel_zhuanshi_base"}, Dots::checkZhuanShiMain, SystemId::kReincarnation},
        {"shenji", "player_shenji", {kSkills, 7}, Dots::checkShenJi, SystemId::kDivineSkill},
        {"shenjian", "player_shenjian", {kSpecial, 3}, sword, SystemId::kDivineSword},
        {"xingxiu", "player_xingxiu", {"Panel_xingxiu_base"}, Dots::checkXingXiuMain, SystemId::kConstellation},
    };
}

std::vector<Hint>& hintsElsewhere() {
    // Being local to the function, the list is created at its first use. HintRows objects in other
    // files may be constructed before the globals of this one, and a list at namespace scope might
    // not exist yet at that moment.
    static std::vector<Hint> hints;
    return hints;
}

std::vector<Hint> collectHints() {
    std::vector<Hint> hints = makeHints();
    // The table keeps the front and the registered rows follow in the order in which they arrived.
    // Across files that order depends on static initialisation, so no row there should count on
    // its place among those of another file.
    hints.insert(hints.end(), hintsElsewhere().begin(), hintsElsewhere().end());
    return hints;
}

}  // namespace

bool rewardWaits(const char* activity) {
    // The status is asked only of an activity that is open, so a reward left in a closed one does
    // not count.
    return ActiveManager::activeIsOpen(activity) && ActiveManager::getActiveStatus(activity) == Active_CanGet;
}

// Constructing such an object is what registers its rows; they are copied into the shared list. It
// has to happen before the first call of allHints, which is the case for namespace-scope objects
// initialised before main starts, as long as nothing asks for the hints during that phase.
HintRows::HintRows(std::initializer_list<Hint> rows) { hintsElsewhere().insert(hintsElsewhere().end(), rows); }

std::span<const Hint> allHints() {
    // Everything is collected once, at the first call, and rows registered later do not appear.
    // The vector is never changed or destroyed while the program runs normally, so the span
    // returned stays valid and callers may keep it.
    static const std::vector<Hint> hints = collectHints();
    return hints;
}

}  // namespace GuideManager
