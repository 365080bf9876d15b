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
        {{attr_money}, {checkPetRedPoint, checkQH, checkBag, checkFusion, checkFamily}},
        {{attr_todayrecharge_gold}, {checkKgflRed, checkZfdhRed}},
        {{attr_todayrecharge_gold}, {checkPetYuanSuRedPoint, checkQH}, elementPetLocked},

        // Diamonds buy the first level of several systems.
        {diamonds, {checkBag, checkFusion}},
        {diamonds, {checkPetYuanSuRedPoint}, elementPetLocked},
        {diamonds, {checkShouHun}, [] { return playerValue(attr_shouhun_active) == 0; }},

        {{attr_lingshi_count}, {checkFusion}},
        {{net_level}, {checkMainCardBtn}},
        {{attr_shenqi_value, attr_shenqi_state}, {checkShenQiZP, checkBag}},
        {{attr_shenka_exp}, {checkCardShop, checkMainCardBtn, checkQH}},
        {{attr_Vip1_EndTime, attr_Vip2_EndTime, attr_Vip3_EndTime, attr_Vip_state, attr_Vip1AwardStauts, attr_Vip2AwardStauts,
          attr_Vip3AwardStauts},
         {[] { kept().skipVipScan = true; }, checkMainVip, refreshVipRed}},
        {{attr_fs_jx_fj_num, attr_zhuanhseng_split, attr_huishou_nums}, {checkBag, checkSplitting}},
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

}  // namespace RedNodeManager
