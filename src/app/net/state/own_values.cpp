/*
 * Copies fields of server records into the numbered values of a player's ghost, guided by tables
 * that pair each key with a field and a number form. takeValues walks one such table;
 * takeOwnValues runs it over the three login records and then adds fixed starting values and the
 * pet's damage. loginSourceOf reads the same tables the other way, from a key back to its record
 * and field, so a row added to a login table serves both directions. kFigure takes part in that
 * lookup only: takeOwnValues does not write its keys, which are read along with the figure's place
 * and look.
 */
#include "app/net/state/own_values.h"

#include <cmath>

#include "app/const/Const.h"
#include "app/manager/config/heros.h"

using namespace Const;
using enum ValueSource::Form;

// clang-format off
static constexpr std::initializer_list<ValueSource> kLogin = {
    // Fighting
    {attr_MaxAtk, "maxAttack"}, {attr_MinAtk, "minAttack"}, {attr_MaxDef, "maxDefence"}, {attr_MinDef, "minDefence"}, {attr_BS, "baojishanghai"},
    {attr_BJ, "baoji"}, {attr_Lucky, "lucky"}, {attr_Recover, "hpRecovery"}, {attr_AtkSpeed, "attackSpeed", FourDecimals}, {attr_Hit, "mingzhong"},
    {attr_Dodge, "shanbi"}, {attr_DamageAdd, "appendHarmLv"}, {attr_DamageSub, "appendRedHarmLv"}, {attr_IgnoreDef, "ignoreDefense"},
    {attr_HolyDamage, "shensheng"}, {attr_FatalBlow, "zhiming"}, {attr_HpAdd, "hp_p"}, {attr_AtkAdd, "attack"}, {attr_DefAdd, "defense"},
    {attr_ResBJ, "baojimianshang"}, {attr_DefBJ, "kangbaoji"}, {attr_Potion, "hpYaoRecovery"}, {attr_NeiJiaSub, "neijiamianshang"},
    {attr_NeiJiaRe, "neijiaRecovery"}, {attr_FatalDef, "kangzhiming"}, {attr_FMLevel, "fumolv"}, {attr_FMAdd, "fumodanyao2"},
    {attr_pro, "fumodanyao1"}, {attr_BestLoot, "bestLoot"}, {attr_qiege_damage, "qiegeDamage"},
    {attr_attack_append_boss, "attackAppendForBossHarm", FourDecimals}, {attr_Fight, "zhanDouLi"},
    // Elements
    {attr_attack_feng, "fengattack"}, {attr_attack_huo, "huoattack"}, {attr_attack_bing, "bingattack"}, {attr_attack_lei, "leiattack"},
    {attr_defanse_ys, "ysdefense"}, {attr_through_ys, "ysthrough"}, {attr_gedang_ys, "ysgedang"}, {attr_jianshang_lei, "leijs"},
    {attr_jianshang_bing, "bingjs"}, {attr_jianshang_huo, "huojs"}, {attr_jianshang_feng, "fengjs"}, {attr_zengshang_lei, "leizs"},
    {attr_zengshang_bing, "bingzs"}, {attr_zengshang_huo, "huozs"}, {attr_zengshang_feng, "fengzs"}, {attr_jiacheng_lei, "leiattack_p"},
    {attr_jiacheng_bing, "bingattack_p"}, {attr_jiacheng_huo, "huoattack_p"}, {attr_jiacheng_feng, "fengattack_p"}, {attr_fumo_feng, "ysfumofeng"},
    {attr_fumo_huo, "ysfumohuo"}, {attr_fumo_bing, "ysfumobing"}, {attr_fumo_lei, "ysfumolei"}, {attr_baoji_ys, "ysbaoji"},
    {attr_baoshang_feng, "fysbaoshang"}, {attr_baoshang_huo, "hysbaoshang"}, {attr_baoshang_bing, "bysbaoshang"}, {attr_baoshang_lei, "lysbaoshang"},
    {attr_baoji_dikang_ys, "yskangbaoji"}, {attr_beigong_ys, "ysbeigonglv"}, {attr_yuansu_gem_bag, "stoneExpand"},
    // Currencies and counters
    {attr_money, "bindMoney", Number}, {attr_gold, "gold", Number}, {attr_bind_gold, "giveGold", Number}, {attr_lingshi_count, "xianyuCount"},
    {attr_smbzCount, "shenmoCount"}, {attr_family_gongxian, "familyGongXian"}, {attr_family_feedTimes, "feedTimes"}, {attr_WMNums, "weiwang"},
    {attr_Xunbao_Score, "xunbaoJifen"}, {attr_qiling_score, "qilingjifen"}, {attr_hongbao_value, "redsum"}, {attr_sxsh_gongxian, "kaimengx"},
    {attr_Relive_item_count, "localReliveItemCount"}, {attr_JNBoss_Left_count, "chumoTaskCount"}, {attr_Wabao_Count, "everyDayWaBaoCount"},
    {attr_count_wakuang, "mineTimes"}, {attr_count_lueduo, "robTimes"}, {attr_tower_floor, "tttCurFloor"},
    {attr_LotteryWeekCount, "copyNeedLottCount"}, {attr_juanxian_count, "equipjuanxianCount"}, {attr_huoyuedu, "allHuoYueDu"},
    {attr_week_hyd_status, "hydZhouKaStauts"}, {attr_week_hyd, "hydZhouKaAllValue"}, {attr_mine_quality, "minerLv"},
    {attr_shenjie_power, "jielingVp"}, {attr_shengshou, "shengshouMap"},
    // Membership and recharge
    {net_vip, "vip"}, {attr_Vip_Exp, "vipExp"}, {attr_Vip_state, "vipStatus"}, {attr_Vip1_EndTime, "vip1EndTime"},
    {attr_Vip2_EndTime, "vip2EndTime"}, {attr_Vip3_EndTime, "vip3EndTime"}, {attr_Vip1AwardStauts, "vip1AwardStauts"},
    {attr_Vip2AwardStauts, "vip2AwardStauts"}, {attr_Vip3AwardStauts, "vip3AwardStauts"}, {attr_ZRMB, "zrmb"}, {attr_first_recharge, "firstCz"},
    {attr_todayRmbItem, "todayRMBItem"}, {attr_todayrecharge_rmb, "todayrmb"}, {attr_todayrecharge_gold, "dayRechargeNum"},
    // Growth
    {attr_FairyNum, "xiuWei"}, {attr_FairyBuyRe, "leftDuiHuanTime"}, {attr_XuanBingLv, "xuanbingLv"}, {attr_XuanBingExp, "xuanbingExp"},
    {attr_LingBaoLv, "hufuLv"}, {attr_LingBaoExp, "hufuExp"}, {attr_XueYuLv, "xueyuLv"}, {attr_XueYuExp, "xueyuExp"},
    {attr_WMLevel, "commonTouxianLv"}, {attr_WMLevelSPE, "specialTouxianLv"}, {attr_ShenTong, "shentongLv"}, {net_yuanshen_lv, "yuanshenlv"},
    {net_yuanshen_exp, "yuanshen"}, {net_yuanshen_energy, "yuanshenenery"}, {net_yuanshen_times, "yuanshentimes"}, {attr_xiulian_lv, "jinshenlv"},
    {attr_ling_count, "lingqi"}, {attr_shenqi_value, "shenqiExp"}, {attr_shenqi_count, "shenqiNum"}, {attr_shenqi_state, "shenqiCJStatus"},
    {attr_huashen_lv, "huashenLv"}, {attr_huashen_exp, "huashenExp", Number}, {attr_huajie_lv, "jlHuaShenLv"},
    {attr_huajie_exp, "jlHuaShenExp", Number}, {attr_huajie_num, "jlHuaShenDHCount"}, {attr_huamo_lv, "huamoLv"},
    {attr_huamo_exp, "huamoExp", Number}, {attr_huasheng_lv, "huashengLv"}, {attr_huasheng_exp, "huashengExp", Number},
    {attr_huasheng_num, "huashengExchangeCount"}, {attr_huayu_lv, "huayuLv"}, {attr_zhuansheng_attack, "zsrAttack"},
    {attr_zhuansheng_defense, "zsrDefense"}, {attr_achieve_point, "achievementPoint"}};
// clang-format on

// clang-format off
static constexpr std::initializer_list<ValueSource> kPre = {
    // Fighting
    {attr_pk_zengshang, "appendZengShangLv"}, {attr_pk_jianshang, "appendRedJianShang"},
    // Elements
    {attr_yuansu_exp, "ysCurExp"}, {attr_duihuan_ys, "ysDuiHuanCount"}, {attr_yuansu_shenghun_lv, "shengHunLv"},
    {attr_yuansu_shenghun_exp, "shengHunExp", Number}, {attr_shenghun_count, "shengHunDuihuanCount"},
    // Membership and recharge
    {attr_sclb_jbp_status, "sevendayTimeStatus"}, {attr_sclb_gjjbp_status, "sevendayTimeStatus2"}, {attr_recycleEndTime, "recycleEndTime"},
    {attr_recycleTZEndTime, "recycleTaoZhuangEndTime"},
    // Growth
    {attr_feisheng_exp, "feishengExp"}, {attr_feisheng_count_duihuan, "feishengDuiHuanCount"}, {attr_feisheng_attack, "feishengattack"},
    {attr_feisheng_defense, "feishengdefense"}, {attr_shenka_exp, "kapaiExp"}, {attr_rongyu_lv, "fashenLv"}, {attr_rongyu_exp, "fashenExp"},
    {attr_rongyu_count, "fashenDuiHuanCount"}, {attr_beigong, "beiGongLv"}, {attr_zztxz_lv, "txzLv"}, {attr_zztxz_exp, "txzExp"},
    {attr_zztxz_jh, "txzJh"}, {attr_zhuanshi_lv, "zhuanShiLv"}, {attr_liudao_num, "liuDaoSoul"}, {attr_feisheng, "feishengLv"},
    // Looks
    {attr_rumo_type, "ruMoHuanHua"}, {attr_hutidun_fashion, "usedDanKeId"}};
// clang-format on

// clang-format off
static constexpr std::initializer_list<ValueSource> kPre2 = {
    // Elements
    {attr_lingzhu_num, "yssqLingZhuPick"},
    // Membership and recharge
    {attr_weekrecharge_gold, "weekrmb"}, {attr_kfjbp_status, "sevendayTimeStatus3"},
    // Growth
    {attr_zaibian_allget, "cataclysmPick"}, {attr_zhuansheng_lv, "zhuanshengRealLv"}, {attr_zhuansheng_num, "zhuanshengRealDuihuan"},
    {attr_zhuansheng_exp, "zhuanshengRealVal"}, {attr_zhuanjing_num, "zyzjcount"},
    // Looks
    {attr_feijian_huanhua_type, "feijianHuanhua"}, {attr_yishou_huanhua_type, "yishouHuanhua"}};
// clang-format on

// Those that are read with the figure's place and look (players.cpp)
// clang-format off
static constexpr std::initializer_list<ValueSource> kFigure = {
    {net_level, "lv"}, {net_job, "vocation"}, {net_gender, "sex"}, {net_name, "name"}, {net_speed, "moveSpeed"}, {net_hp, "curHp"},
    {net_maxhp, "hp"}, {net_neijia, "curneijia"}, {net_maxneijia, "neijia"}, {net_teamid, "teamId"}, {net_pkvalue, "pkValue"},
    {net_guild_id, "familyId"}, {net_guild_name, "familyName"}, {net_guild_title, "rank"}, {attr_Fairy, "zhuanshengLv"},
    {net_fashion_weapon, "usedWeaponId"}, {net_fashion_foot, "usedJiaoyinId"}, {net_fashion_wing, "usedCloakId"},
    {net_fashion_cloth, "usedFashionId"}, {net_fashion_type, "usedFashionType"}, {attr_fashion_ys, "usedFashionType2"},
    {net_fashion_show, "fashionHide"}, {net_fabao_res, "fabaotype"}, {net_zhenfa_res, "zhenfatype"}, {attr_shenshou_res, "shenShouType"},
    {net_relive_count, "placeTheResTimes"}};
// clang-format on

// Until messages tell otherwise
// clang-format off
static constexpr struct { int key, value; } kStart[] = {
    {attr_fs_jx_num, 0}, {attr_fs_jx_fj_num, 0}, {attr_lh_bag_page, 2}, {attr_lh_diamond, 0}, {attr_svr_lv, 0}, {attr_kfls_jiandun, -1},
    {attr_kfls_time, 0}, {attr_sh_geren_boss_add, 0}, {attr_sh_bag_page, 2}, {attr_sh_diamond, 0}, {attr_shouhun_active, 0},
    {attr_zhuanhseng_split, 10}, {attr_zhuansheng_zhufu, -1}, {attr_tumo_jl_active, 0}, {attr_zaibian_get, 0}, {attr_zaibian_tequan, 0},
    {attr_shengwu_wudi, 0}, {attr_shengwang_num, 0}, {attr_xingxiu_num, 0}, {attr_xingxiu_fuben_cnt, 0}, {attr_renxing, 0},
    {attr_zhuanshi_gongji, 0}, {attr_zhuanshi_fangyu, 0}};
// clang-format on

static double fourDecimals(double number) { return std::trunc((number + 0.000001) * 10000) / 10000; }

// Every key of the table is written on each call, whether or not the record has its field. The
// record must therefore be complete for the table given: one that carries only a changed field
// would reset all the other keys of the table to 0 or an empty text. Rows are handled in the order
// listed, so if a key stood twice, the later row would win. Fields of the record that no row names
// are ignored.
void takeValues(const CCNetGhost& ghost, const Value& record, std::initializer_list<ValueSource> sources) {
    for (const auto& [key, field, form] : sources) {
        Value value = record[field];
        // The two number forms convert before the test for nothing below, so what they store is a
        // number in any case. The fallback to 0 or an empty text thus matters to fields taken as
        // they are.
        if (form == Number) value = value.num();
        // Cuts after the fourth decimal instead of rounding: 1.23456 becomes 12345.61 after the
        // nudge and the scaling, then 12345, and is stored as 1.2345. The nudge adds 0.01 to the
        // scaled number, so a product that floating point leaves just under a whole one, such as
        // 5699.9999999, still ends as 5700 and gives 0.57 rather than 0.5699.
        if (form == FourDecimals) value = fourDecimals(value.num());
        // The key decides the kind of default, not the field: keys for which AttNotNeed2Str holds
        // get an empty text, the others 0. A new key that holds text has to be known to that
        // function, or a record without its field would store the number 0 for it.
        if (value.isNothing()) value = AttNotNeed2Str(key) ? Value("") : Value(0);
        ghost.set(key, value);
    }
}

// Meant for the login, when all three records are at hand. A later call would put the values of
// kStart and the two empty texts back to their start and so undo what messages have told since.
// Each record goes with its own table; swapping two arguments would still compile, but the fields
// would not be found and their keys would fall back to defaults. Level, name, health and the other
// keys of kFigure are not set here.
void takeOwnValues(const CCNetGhost& ghost, const Value& login, const Value& pre, const Value& pre2) {
    takeValues(ghost, login, kLogin);
    takeValues(ghost, pre, kPre);
    takeValues(ghost, pre2, kPre2);
    // No key of kStart stands in the three tables above, so nothing told by the server is
    // overwritten. A key added to both would end with the constant, because this loop runs last.
    for (const auto& [key, value] : kStart) ghost.set(key, value);
    // These two are texts and cannot join kStart, whose values are whole numbers.
    ghost.set(attr_fs_jx_reward, "");
    ghost.set(attr_huishou_nums, "");
    constexpr int kDamage = 3;                     // its place among the attributes of a grade
    // Grades are looked up from level 1 on: a level of 0 is read as 1, while 7 stays 7. The
    // player's damage value is thus filled from a grade even when the login reports no pet level
    // above 0.
    int petLevel = std::max(1, login["beauty"]["lv"].i());
    // The figure sits inside entry kDamage of the grade's magicPar, so the order of that config
    // list and this constant have to change together.
    ghost.set(attr_hero_damage, GameConfigManager::getHeroByLv(petLevel)["magicPar"][kDamage][1]);
}

// Searches the tables row by row and returns the first match. For example, net_level is found in
// kFigure and gives record 0 with "lv", attr_feisheng gives record 1 with "feishengLv", and
// attr_zhuanjing_num gives record 2 with "zyzjcount". The number form is not part of the answer:
// for attr_AtkSpeed the caller learns the field "attackSpeed", but not that takeOwnValues cuts it
// to four decimals.
std::optional<LoginSource> loginSourceOf(int key) {
    // kFigure is paired with 0 because its fields are looked up in the login record, like those of
    // kLogin. The first entry spells out std::pair since the loop deduces its element type from
    // it; the bare braces after it are then converted.
    for (const auto& [record, sources] : {std::pair{0, kLogin}, {0, kFigure}, {1, kPre}, {2, kPre2}})
        for (const ValueSource& source : sources)
            if (source.key == key) return LoginSource{record, source.field};
    // Keys that no login field fills directly end here: those of kStart, the two texts set beside
    // them, and attr_hero_damage, which is worked out from the pet's level.
    return {};
}
