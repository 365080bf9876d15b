// The dot of the switch that hides the system buttons, and the checks that a change of the player's values runs.
#include <algorithm>

#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/parts.h"

namespace RedNodeManager {

constexpr int kSwitchDotAbove = 175;               // the player's level

static bool someSystemIsRed() {
    return checkShenLu() || checkDuanZao() || checkFaBao() || checkMainPanGu() || checkShop() || checkMainFuMo() || checkWM() ||
           checkMainZaiBian() || checkMainWing() || checkRings() || checkMainSkill() || checkFamily() || checkAchievement() ||
           checkMainCardBtn() || checkYuanSuGem() || checkMainYSSQ() || checkEmailRedPoint() || checkFashionRed() || checkLieHun() ||
           checkShouHun() || checkMainHuaShen() || checkYuanSu() || checkPetMainPoint() || checkSHQP() || checkShenShouMain() ||
           checkXszcSysRed() || checkMainJueXing() || checkZhuanShiMain() || checkXingXiuMain();
}

void checkQH() {
    bool red = someSystemIsRed();
    const Panel* skills = LayerManager::getMiniSkill();
    bool buttonsShow = skills && skills->var["showState"].i() != 0;
    checkAddOrRemove("mainQH", red && !buttonsShow && net().mLevel > kSwitchDotAbove);
}

bool checkShop(const Value& event) {
    return drawAll({"mainSC", "shopYuanbao"}, event["have_strone"] && GuideManager::checkStrongOpenStone(true));
}

// The player's values --------------------------------------------------------------------------------------------

namespace {

struct AttributeRow {
    std::vector<int> keys;                         // any of them changed
    Checks checks;
    bool (*only)() = nullptr;
};

bool elementPetLocked() { return net().mYuanSuPetStatus == 0; }

const std::vector<AttributeRow>& attributeRows() {
    static const std::vector<int> diamonds{attr_gold, attr_bind_gold};
    static const std::vector<AttributeRow> rows{
        {{attr_money},
         {checkPetRedPoint, checkFuMo, checkShenTong, checkMainFuMo, checkWM, checkQH, checkBag, checkFusion, checkQiLing, checkHead,
          checkFamily, checkYuanSu, checkYuanSuLevel, checkFuMoYuanSu, checkYuanSuShenTong}},
        {{attr_qiling_score}, {checkQiLing, checkHead}},
        {{attr_todayrecharge_gold}, {checkKgflRed, checkZfdhRed}},
        {{attr_todayrecharge_gold}, {checkPetYuanSuRedPoint, checkQH}, elementPetLocked},

        // Diamonds buy the first level of several systems.
        {diamonds, {checkBag, checkFusion}},
        {diamonds, {[] { GuideManager::checkStrongFeiSheng(); }, checkFeiSheng, checkHead}, [] { return playerValue(attr_feisheng) == 0; }},
        {diamonds, {checkPetYuanSuRedPoint}, elementPetLocked},
        {diamonds, {checkShouHun}, [] { return playerValue(attr_shouhun_active) == 0; }},
        {diamonds, {checkHuanHua, checkHead}, [] { return net().getHuanHuaLv() == 0; }},
        {diamonds, {checkMainZaiBian, checkYuanSu, checkYuanSuAnQi, checkQH}},

        {{attr_lingshi_count}, {checkFusion}},
        {{attr_XuanBingExp, attr_XueYuExp, attr_LingBaoExp, attr_FMLevel, attr_FairyNum, attr_ShenTong}, {checkShenLu, checkQH}},
        {{attr_FairyNum, attr_Fairy},
         {checkXianBan, checkShenTong, checkHead, checkPanGu, checkMainPanGu, checkKaiTian, checkFuMoYuanSu, checkMainFuMo,
          checkMainZaiBian, checkMainYSSQ, checkQH}},
        {{net_level}, {checkPlayerLevel, checkFeiSheng, checkYuanShen, checkXiuLian, checkHead, checkMainCardBtn}},
        {{net_yuanshen_lv, net_yuanshen_exp}, {checkYuanShen}},
        {{attr_xiulian_lv, attr_ling_count}, {checkXiuLian, checkHead}},
        {{attr_feisheng, attr_feisheng_exp}, {checkFeiSheng, checkHead, checkMainHuaShen, checkQH}},
        {{attr_shenqi_value, attr_shenqi_state}, {checkShenQiZP, checkBag}},
        {{attr_shenka_exp}, {checkCardShop, checkMainCardBtn, checkQH}},
        {{attr_Vip1_EndTime, attr_Vip2_EndTime, attr_Vip3_EndTime, attr_Vip_state, attr_Vip1AwardStauts, attr_Vip2AwardStauts,
          attr_Vip3AwardStauts},
         {[] { kept().skipVipScan = true; }, checkMainVip, refreshVipRed}},
        {{attr_rongyu_lv, attr_rongyu_exp, attr_rongyu_count}, {checkWM, checkQH}},
        {{attr_fs_jx_fj_num, attr_zhuanhseng_split, attr_huishou_nums}, {checkBag, checkSplitting}},
        {{attr_huashen_exp, attr_huashen_lv}, {checkMainHuaShen}},
        {{attr_huashen_lv}, {checkHuaJie, checkHuaSheng, checkHuaYu}},
        {{attr_huashen_exp, attr_huashen_lv}, {checkQH}},
        {{attr_huajie_lv, attr_huajie_exp}, {checkMainHuaShen, checkHuaJie, checkQH}},
        {{attr_huasheng_lv, attr_huasheng_exp}, {checkMainHuaShen, checkHuaSheng, checkQH}},
        {{attr_huayu_lv, attr_rongyu_exp}, {checkMainHuaShen, checkHuaYu, checkQH}},
        {{attr_huamo_lv, attr_huamo_exp}, {checkMainHuaShen, checkHuaMo, checkQH}},
        {{attr_yuansu_lv, attr_yuansu_exp, attr_duihuan_ys}, {checkYuanSuLevel, checkYuanSu, checkYuanSuShenTong, checkQH}},
        {{attr_yuansu_shenghun_lv, attr_yuansu_shenghun_exp, attr_shenghun_count, attr_lingshi_count},
         {checkYuanSu, checkYuanSuShengHun, checkQH}},
        {{attr_weekrecharge_gold, attr_yuansu_gem_mishu}, {checkYuanSuGem, checkYuanSuGemBag, checkQH}},
        {{attr_zhuansheng_lv, attr_zhuansheng_exp, attr_zhuansheng_num}, {checkYuanSu, checkYuanSuZhuanSheng, checkQH}},
        {{attr_zhuanjing_num}, {checkMainSkill, checkQH}},
    };
    return rows;
}

}  // namespace

void handleAttrChange(const Value& event) {
    Value changed = event["msg"];
    watchValues(changed);
    for (const AttributeRow& row : attributeRows()) {
        if (std::ranges::none_of(row.keys, [&](int key) { return changed.has(key); })) continue;
        if (row.only && !row.only()) continue;
        run(row.checks);
    }
}

// Other events ---------------------------------------------------------------------------------------------------

void handleShopRefresh(const Value& event) {
    checkShop(event);
    checkQH();
}

void handleRecyleChanged(const Value& event) {
    Value id = event["id"];
    if (getRecycleModelById(id)) refreshRedHadOne(id);
    else refreshRedHadData(id);
    checkRedBag();
}

void handleHeroStateChanged() {
    checkHead();
    if (net().getHeroInfo()["lv"] != kPetTopLevel) return;
    checkMainFuMo();
    checkQH();
}

void handleHuanHuaChanged() {
    checkHuanHua();
    checkHead();
}

void handleYuanSuShengQiChanged() {
    checkMainYSSQ();
    checkQH();
}

}  // namespace RedNodeManager
