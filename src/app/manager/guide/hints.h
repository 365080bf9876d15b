// The hints at growing stronger: a list of what the player can do right now, which the HUD shows beside the skills.
//
// Each hint has a key and a row, in hint_table.cpp or in its system's file. Its check finds out whether it holds, puts it into the
// list or takes it out, and announces the list with EVENT_STRONGER_PLAYER {list}. The list is live: key -> {title, cmd}. What makes a
// check run again stands beside the red dots (red_dots/watch.h); a window calls it itself after it has changed what the check reads:
//
//     GuideManager::checkStrongSign();                             // refreshed and announced
//     auto [found, type] = GuideManager::checkStrongFaBao(true, true);   // only asked
//
// A hint whose window the client lacks is never listed. Its check answers all the same.
#pragma once
#include <string_view>

#include "core/value.h"

namespace GuideManager {

struct Found {
    bool found = false;
    int type = 1;                                  // of treasures, swords, formations and elements the first that can rise
    operator bool() const { return found; }
};

Found checkHint(std::string_view key, bool notNotify = false, bool noSetList = false);
void checkCanStronger();                           // all of them anew, announced at the end
void removeStrongByKey(std::string_view key);      // until its check runs again
const Value& getStrongList();
bool hasHint(std::string_view key);
Value getNeedLimit(std::string_view key);          // its row of GameTiSheng for the player's level

// Hints whose condition the caller knows.
void checkStrongCardWear(bool red);
void checkStrongCardGet(bool ready);
void checkStrongHBFL(bool red);
void checkStrongWeekTask(bool red, bool notNotify = false);
void checkStrongMuBiao(const Value& event);        // {msg = {intValue = 1: a pack for activeness waits}}

void handleShopRefresh(const Value& event);        // after a purchase in the mall: {have_strone}

struct HintCheck {
    std::string_view key;
    Found operator()(bool notNotify = false, bool noSetList = false) const { return checkHint(key, notNotify, noSetList); }
};

// clang-format off
inline constexpr HintCheck
    // The character
    checkStrongLevelUp{"level"}, checkStrongSkillUp{"skill"}, checkStrongChengJiuUp{"achievement"}, checkStrongXianBanUp{"xianban"},
    checkStrongYuanShen{"yuanshenup"}, checkStrongFeiSheng{"feishengup"}, checkStrongXiuLianTask{"xiulian"},
    checkStrongHuanHuaLv{"huanhua_lv"}, checkStrongHuanHuaActive{"huanhua_active"}, checkStrongFuMoUp{"fumo"},
    checkStrongShenTongUp{"shentong"}, checkStrongWingSkill{"wing_skill"}, checkStrongYuanSuWing{"wing_ys"},
    checkStrongZhiYeZhuanJing{"zhiye_zhuanjing"}, checkStrongXingHeUpgrade{"xinghe"}, checkStrongLunPanLottery{"lunpan"},
    checkStrongShenJi{"shenji"}, checkStrongZhuanShi{"zhuanshi"}, checkStrongXingXiu{"xingxiu"}, checkStrongJueXing{"juexing"},
    checkStrongFuWen{"fuwen"}, checkStrongSHQP{"sanhun_qipo"}, checkStrongShouHunActive{"shouhun_active"},
    // Equipment
    checkStrongCastingUp{"qianghua"}, checkStrongFSStrong{"fsqianghua"}, checkStrongGemUp{"gem"}, checkStrongOpenStone{"kaikongshi"},
    checkStrongLiudaoUpgrade{"liudao"}, checkStrongLiudaoRongLian{"liudaoronglian"}, checkStrongPanGu{"pangu"},
    checkStrongKaiTian{"kaitian"}, checkStrongPGJL{"pgjl"}, checkStrongJingLianTM{"jinglian_tumo"},
    checkStrongRongYuZaiBian{"rongyu_zaibian"}, checkStrongShenJieZaiBian{"shenjie_zaibian"}, checkStrongShouHuZaiBian{"shouhu_zaibian"},
    checkStrongFeiShengZaiBian{"feisheng_zaibian"}, checkStrongTuMoZaiBian{"tumo_zaibian"},
    // Pets and treasures
    checkStrongHeroUp{"hero"}, checkStrongYiShou{"yihsou"}, checkStrongZuZhouHuanWu{"zuzhou_huanwu"}, checkStrongShenShou{"shenshou"},
    checkStrongXuanBingUp{"xuanbing"}, checkStrongXueYuUp{"xueyu"}, checkStrongLingBaoUp{"lingbao"}, checkStrongFaBao{"fabao"},
    checkStrongZhenfa{"zhenfa"}, checkStrongShenJian{"shenjian"}, checkStrongActiveCard{"cardactive"},
    // Honour and the transformations
    checkStrongRongYuLevelUp{"rysj"}, checkStrongRongYuSSEquip{"ryss_equip"}, checkStrongHuaShenLevel{"hs_level"},
    checkStrongHuaShenEquip{"hs_equip"}, checkStrongHuaShenExp{"hs_exp"}, checkStrongHuaJieLevel{"hj_level"},
    checkStrongHuaJieEquip{"hj_equip"}, checkStrongHuaJieExp{"hj_exp"}, checkStrongHuaShengLevel{"hss_level"},
    checkStrongHuaShengEquip{"hss_equip"}, checkStrongHuaShengExp{"hss_exp"}, checkStrongHuaMoLevel{"hm_level"},
    checkStrongHuaMoEquip{"hm_equip"}, checkStrongHuaYuLevel{"hy_level"}, checkStrongHuaYuEquip{"hy_equip"},
    // The elements
    checkStrongYuanSuActive{"ys_active"}, checkStrongYuanSuTask{"ys_task"}, checkStrongYuanSuLevel{"ys_level"},
    checkStrongYuanSuDuiHuan{"ys_duihuan"}, checkStrongCastingYuanSuUp{"ysqianghua"}, checkFuMoYuanSuUp{"ysfumo"},
    checkYuanSuShenTongUp{"ysshentong"}, checkStrongAnQiLevel{"anqi_level"}, checkStrongAnQiSkill{"anqi_skill"},
    checkStrongYSGemMine{"gem_mine"}, checkStrongSHLevelUp{"shenghun_lv"}, checkStrongSHBuyExp{"shenghun_exp"},
    checkStrongZSLevelUp{"zhuansheng_lv"}, checkStrongZSBuyExp{"zhuansheng_exp"}, checkStrongRuMo{"rumo"}, checkStrongFeiJian{"feijian"},
    // Exchanges and rewards
    checkStrongBuyXianLi{"xldh"}, checkStrongBuyFSXiuWei{"fsxw"}, checkStrongBuyRongYu{"rydh"}, checkStrongFSReward{"fsjx"},
    checkStrongFirstCharge_f{"first_f"}, checkStrongFirstCharge{"first"}, checkStrongFirstCharge2{"first_2"},
    checkStrongTaskXianshi{"xianshi"}, checkStrongSign{"sign"}, checkStrongZhaoHui{"findziyuan"}, checkStrongGuaJi{"guaji"},
    checkStrongXunBao{"xunbao"}, checkStrongBossXS{"xuanshang"};
// clang-format on

}  // namespace GuideManager
