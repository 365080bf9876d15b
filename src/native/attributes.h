// The numbers through which every value of a map entity and of the player is read and written.
//
// The native part reads the first 71 by position, so their order is fixed and none is added between them. Those from
// 71 on have a meaning for the system alone; those named attr_... are filled from the server's attribute updates.
#pragma once

// Each list takes the name of a macro and applies it to every entry, so one list can yield the
// enum below and, with another macro, say a table of the names as text in the same order. The
// numbers come from the position alone: net_id is 0, net_x 8, net_hp 12 and net_wing_effect 70.
// Every line but the last needs its backslash, and a comment with two slashes inside a list would
// swallow the lines joined after it.
#define NATIVE_ATTRIBUTES(X) \
    X(net_id) X(net_template_id) X(net_type) X(net_cloth) X(net_weapon) X(net_wing) X(net_mount) X(net_exp) X(net_x) \
    X(net_y) X(net_dir) X(net_speed) X(net_hp) X(net_maxhp) X(net_mp) X(net_maxmp) X(net_neijia) X(net_maxneijia) \
    X(net_state) X(net_shield) X(net_fabao) X(net_level) X(net_zslevel) X(net_job) X(net_gender) X(net_dead) \
    X(net_teamid) X(net_chengming) X(net_pkmode) X(net_group) X(net_pk_relation) X(net_pkstate) X(net_attackstate) \
    X(net_pkvalue) X(net_collecttime) X(net_monster_type) X(net_monster_quality) X(net_height) X(net_vip) \
    X(net_serverid) X(net_name) X(net_xianliname) X(net_team_name) X(net_guild_id) X(net_guild_name) X(net_guild_title) \
    X(net_name_pre) X(net_name_pro) X(net_item_owner) X(net_itemtype) X(net_fight_point) X(net_show_name) X(net_show_hp) \
    X(net_show_count) X(net_disapear_time) X(net_power) X(net_maxpower) X(net_bemonster) X(net_attacked_time) \
    X(net_touch) X(net_low) X(net_owner_id) X(net_ceffect) X(net_create_time) X(net_img_name) X(net_scale) \
    X(net_canstopprepare) X(net_can_relive) X(net_die_end) X(net_not_selected) X(net_wing_effect)

// These 28 names take 71 to 98 and fill the space below first_player_attribute completely. One
// more, put ahead of ys_wing_effect_timestamp, pushes that name to 99 and stops the build at the
// assertion below; the fixed 99 then has to be raised as well, which moves all player attributes.
// ys_wing_effect_timestamp must stay the last entry, because the assertion looks at that name to
// find the end of the list.
#define OWN_ATTRIBUTES(X) \
    X(net_title) X(net_cloth_res) X(net_weapon_res) X(net_wing_res) X(net_wing_effect_res) X(net_fabao_res) \
    X(net_zhenfa_res) X(net_transform_res) X(net_foot) X(net_wear_suit) X(net_fashion_cloth) X(net_fashion_weapon) \
    X(net_fashion_wing) X(net_fashion_foot) X(net_fashion_show) X(net_fashion_type) X(net_conKillNum) X(net_kuafu_score) \
    X(net_map_title) X(net_relive_count) X(net_selected_step) X(net_yuanshen_lv) X(net_yuanshen_exp) \
    X(net_yuanshen_energy) X(net_yuanshen_times) X(ys_wing_effect) X(ys_wing_canplay) X(ys_wing_effect_timestamp)

// Numbered from 100 on in the order written here, which is roughly alphabetical without regard to
// case. An entry put in the middle shifts the number of every later one, so code has to go by the
// names and not by the bare numbers. Capitals are part of a name: attr_gold and attr_Fight are
// spelled just so. A name may stand only once in all three lists, since a repeated enumerator does
// not compile.
#define PLAYER_ATTRIBUTES(X) \
    X(attr_7ritouzi) X(attr_achieve_point) X(attr_AtkAdd) X(attr_AtkSpeed) X(attr_attack_append_boss) \
    X(attr_attack_bing) X(attr_attack_feng) X(attr_attack_huo) X(attr_attack_lei) X(attr_baoji_dikang_ys) \
    X(attr_baoji_ys) X(attr_baoshang_bing) X(attr_baoshang_feng) X(attr_baoshang_huo) X(attr_baoshang_lei) \
    X(attr_beigong) X(attr_beigong_ys) X(attr_BestLoot) X(attr_bind_gold) X(attr_bing_hp) X(attr_bing_maxhp) X(attr_BJ) \
    X(attr_BS) X(attr_buff_cjjf_num) X(attr_count_lueduo) X(attr_count_wakuang) X(attr_dabao_free_state) \
    X(attr_DamageAdd) X(attr_DamageSub) X(attr_DefAdd) X(attr_defanse_ys) X(attr_DefBJ) X(attr_Dodge) X(attr_duihuan_ys) \
    X(attr_Fairy) X(attr_FairyBuyRe) X(attr_FairyNum) X(attr_family_feedTimes) X(attr_family_gongxian) \
    X(attr_fashion_ys) X(attr_FatalBlow) X(attr_FatalDef) X(attr_feijian_huanhua_type) X(attr_feisheng) \
    X(attr_feisheng_attack) X(attr_feisheng_count_duihuan) X(attr_feisheng_defense) X(attr_feisheng_exp) X(attr_feng_hp) \
    X(attr_feng_maxhp) X(attr_Fight) X(attr_first_recharge) X(attr_FMAdd) X(attr_FMLevel) X(attr_fs_jx_fj_num) \
    X(attr_fs_jx_num) X(attr_fs_jx_reward) X(attr_fumo_bing) X(attr_fumo_feng) X(attr_fumo_huo) X(attr_fumo_lei) \
    X(attr_gedang_ys) X(attr_gold) X(attr_guishu_name) X(attr_heika_state) X(attr_hero_damage) X(attr_Hit) \
    X(attr_HolyDamage) X(attr_hongbao_value) X(attr_HpAdd) X(attr_huajie_exp) X(attr_huajie_lv) X(attr_huajie_num) \
    X(attr_huamo_exp) X(attr_huamo_lv) X(attr_huashen_exp) X(attr_huashen_lv) X(attr_huasheng_exp) X(attr_huasheng_lv) \
    X(attr_huasheng_num) X(attr_huayu_lv) X(attr_huishou_nums) X(attr_huo_hp) X(attr_huo_maxhp) X(attr_huoyuedu) \
    X(attr_hutidun_fashion) X(attr_IgnoreDef) X(attr_jct_kill) X(attr_jiacheng_bing) X(attr_jiacheng_feng) \
    X(attr_jiacheng_huo) X(attr_jiacheng_lei) X(attr_jianshang_bing) X(attr_jianshang_feng) X(attr_jianshang_huo) \
    X(attr_jianshang_lei) X(attr_jl_touzi) X(attr_JNBoss_Left_count) X(attr_juanxian_count) X(attr_juexing_gere_times) \
    X(attr_kf_lm_id) X(attr_kfjbp_status) X(attr_kfls_jiandun) X(attr_kfls_time) X(attr_kzlz_zuan_info) X(attr_lei_hp) \
    X(attr_lei_maxhp) X(attr_lh_bag_page) X(attr_lh_diamond) X(attr_liehun_exp) X(attr_ling_count) X(attr_LingBaoExp) \
    X(attr_LingBaoLv) X(attr_lingshi_count) X(attr_lingzhu_num) X(attr_liudao_num) X(attr_LotteryWeekCount) \
    X(attr_Lucky) X(attr_MaxAtk) X(attr_MaxDef) X(attr_MinAtk) X(attr_MinDef) X(attr_mine_quality) X(attr_money) \
    X(attr_NeiJiaRe) X(attr_NeiJiaSub) X(attr_pet_kun_exp) X(attr_pet_kun_lv) X(attr_pk_jianshang) X(attr_pk_zengshang) \
    X(attr_pmh_score) X(attr_Potion) X(attr_pro) X(attr_qiege_damage) X(attr_qiling_score) X(attr_Recover) \
    X(attr_recycleEndTime) X(attr_recycleTZEndTime) X(attr_Relive_item_count) X(attr_renxing) X(attr_ResBJ) \
    X(attr_rongyu_count) X(attr_rongyu_exp) X(attr_rongyu_lv) X(attr_rumo_res) X(attr_rumo_type) \
    X(attr_sclb_gjjbp_status) X(attr_sclb_jbp_status) X(attr_sh_bag_page) X(attr_sh_diamond) X(attr_sh_geren_boss_add) \
    X(attr_shenghun_count) X(attr_shengshou) X(attr_shengwang_num) X(attr_shengwu_wudi) X(attr_shenjie_power) \
    X(attr_shenka_exp) X(attr_shenqi_count) X(attr_shenqi_state) X(attr_shenqi_value) X(attr_shenshou_res) \
    X(attr_shenshou_use_skill) X(attr_ShenTong) X(attr_shouhun_active) X(attr_shouhun_exp) X(attr_show_yswing) \
    X(attr_smbzCount) X(attr_smlb_id) X(attr_smlb_time) X(attr_super_touzi) X(attr_svr_lv) X(attr_sxsh_gongxian) \
    X(attr_through_ys) X(attr_todayrecharge_gold) X(attr_todayrecharge_real_rmb) X(attr_todayrecharge_rmb) \
    X(attr_todayRmbItem) X(attr_tower_floor) X(attr_tumo_jl_active) X(attr_Vip1_EndTime) X(attr_Vip2_EndTime) \
    X(attr_Vip3_EndTime) X(attr_Vip1AwardStauts) X(attr_Vip2AwardStauts) X(attr_Vip3AwardStauts) X(attr_Vip_Exp) \
    X(attr_Vip_state) X(attr_Wabao_Count) X(attr_week_hyd) X(attr_week_hyd_status) X(attr_weekrecharge_gold) \
    X(attr_wing_exp_left) X(attr_wing_exp_ys) X(attr_wing_lv_ys) X(attr_WMLevel) X(attr_WMLevelSPE) X(attr_WMNums) \
    X(attr_xingxiu_fuben_cnt) X(attr_xingxiu_num) X(attr_xingxiu_skill) X(attr_xiulian_lv) X(attr_XuanBingExp) \
    X(attr_XuanBingLv) X(attr_XueYuExp) X(attr_XueYuLv) X(attr_Xunbao_Score) X(attr_yaoqianshu_rank) \
    X(attr_yishou_huanhua_type) X(attr_yuansu_exp) X(attr_yuansu_gem_bag) X(attr_yuansu_gem_mishu) X(attr_yuansu_lv) \
    X(attr_yuansu_shenghun_exp) X(attr_yuansu_shenghun_lv) X(attr_zaibian_allget) X(attr_zaibian_get) \
    X(attr_zaibian_tequan) X(attr_zengshang_bing) X(attr_zengshang_feng) X(attr_zengshang_huo) X(attr_zengshang_lei) \
    X(attr_zhenbaoge) X(attr_zhuanhseng_split) X(attr_zhuanjing_num) X(attr_zhuansheng_attack) \
    X(attr_zhuansheng_defense) X(attr_zhuansheng_exp) X(attr_zhuansheng_lv) X(attr_zhuansheng_num) \
    X(attr_zhuansheng_zhufu) X(attr_zhuanshi_fangyu) X(attr_zhuanshi_gongji) X(attr_zhuanshi_lv) X(attr_ZRMB) \
    X(attr_zuzhouhuanwu_num) X(attr_zztxz_exp) X(attr_zztxz_jh) X(attr_zztxz_lv)

namespace Const {

// The comma belongs to the macro, so the lists can follow one another and be followed by plain
// entries. It is undefined again after the enum, so that so common a name does not reach the files
// that include this one.
#define ATTRIBUTE(name) name,
// Unscoped inside a namespace: a value is written Const::net_hp and turns into an int by itself,
// so it can index an array directly.
enum AttributeIndex : int {
    // Has to come first, since an enum starts at 0 and these numbers are the positions themselves.
    NATIVE_ATTRIBUTES(ATTRIBUTE)
    OWN_ATTRIBUTES(ATTRIBUTE)
    first_player_attribute = 99,
    // Starts at 100, because first_player_attribute takes 99 for itself and stands for no
    // attribute. attribute_count is one past the last number and thus fits as the size of an array
    // indexed by these values; as that empty place is included, it is one more than the number of
    // attributes.
    PLAYER_ATTRIBUTES(ATTRIBUTE)
    attribute_count
};
#undef ATTRIBUTE
// Checks both borders when compiling. The first half fails as soon as the native list has more or
// fewer than 71 names, though it cannot notice two of them changing places. The second fails when
// the list after it runs into the player attributes, where two names would otherwise quietly share
// a number.
static_assert(net_title == 71 && ys_wing_effect_timestamp < first_player_attribute);

}  // namespace Const
