// The veteran's road through each system. They are walked in this order, each from the bare HUD in the town.
#include "app/MsgProtocol.h"
#include "practice/system_roads.h"

namespace Player {

// Names the node to press. Several roads may share one: so_348 opens six of them and so_1016 and
// so_1013 four each, and the taps then lead to different pages. When such a node is renamed, every
// row with it has to follow. The match must be exact to the letter, for so_1015 and so_1015_a are
// two different ways in.
static Way hud(const char* node) { return {Way::By::HudNode, node}; }
// Takes the words that stand for the button, such as "商城", where hud() takes a node's name. "日常"
// serves three roads and "跨服争霸" two, so a change of these words touches more than one row. Rows of
// this kind must stay above "trade", after which the top buttons are folded away; neither of the
// last two rows needs them.
static Way top(const char* button) { return {Way::By::TopButton, button}; }
// Takes an id written as text, not the button's words. "operator" is the one road that begins so,
// which makes it the only row here to exercise this way in.
static Way event(const char* id) { return {Way::By::EventButton, id}; }
// The id is that of a thing to use, not of a button. Both roads that begin so, "sweep" and
// "digging", name "bag" among the systems on the way, and a new row of this kind should do the
// same when it passes through the bag.
static Way item(const char* id) { return {Way::By::UsedItem, id}; }
// Only "trade" begins with a figure. Its id "r2" has to belong to somebody who stands in the town
// when the road is walked. Since selecting a player changes the HUD for whatever comes later, a
// further road of this kind belongs near the end as well.
static Way figure(const char* id) { return {Way::By::Figure, id}; }
// The only helper that also fills the third field, the window that belongs to the NPC. That name
// alone does not tell the roads apart: "ascension" and "mining" both have Panel_npcfun, with
// different ids. All seven roads that begin here list "npc" as a system on the way. The reverse
// does not hold, as "holy_soul" and "solo" list it too but start from a button.
static Way npc(const char* id, const char* window) { return {Way::By::Npc, id, window}; }

// System, way in, taps, the request that must be granted, other systems on the way.
std::vector<Road> systemRoads() {
    // Place a new row by what it leaves behind, not just by its heading. The first name should
    // stay unique, but the request need not be: six offers share C_1671_Str2Msg, so a request
    // alone does not identify a road. Repeated taps are meant, as "compose" taps btn_hecheng twice
    // in a row. "zodiac_gate" has no taps, so its way in must itself bring the request. The last
    // column is no order of dependence: "chat" and "friend" name each other, and "settings",
    // "guide" and "npc" have no row of their own.
    return {
        // The character and its things
        {"bag", hud("btn_bag"), {"btn_zhengli"}, C_318_Int2IdMsg},
        {"compose", hud("btn_bag"), {"img_tab_hecheng", "lay_tab_0ji:2", "btn_hecheng", "btn_hecheng"}, C_325_EqupCompose, {"bag"}},
        {"role", hud("btn_head"), {"仙班", "晋升"}, C_212_IdMsg},
        {"cultivation", hud("btn_head"), {"修炼", "btn_up"}, C_2010_NULL, {"role"}},
        {"weapon_spirit", hud("btn_head"), {"tab_5", "btn_made_ql", "btn_hecheng"}, C_333_Int2IdMsg, {"role"}},
        {"skills", hud("so_1013"), {"ListView_1:11", "学习"}, C_361_IntStrMsg},
        {"wardrobe", hud("so_2020"), {"list_:1", "btn_jl_up"}, C_1295_IdMsg},
        {"achievement", hud("so_1022"), {"btn_get"}, C_1283_IdMsg},

        // Other players
        {"chat", hud("lay_talk"), {"tab_1", "小荷", "查看装备"}, C_26_Str2Msg, {"friend", "settings"}},
        {"friend", hud("lay_talk"), {"tab_1", "小荷", "加为好友"}, C_601_AddFriendReq, {"chat"}},
        {"mail", hud("so_1042"), {"btn_tqfj"}, C_802_IdMsg},
        {"team", hud("btn_zudui"), {"btn_team_create"}, C_552_IdMsg},
        {"family", hud("so_1018"), {"btn_tab:3", "拆红包"}, C_903_IdMsg},
        {"rank", hud("btn_rank"), {"btn_right"}, C_750_IntStrMsg},
        {"auction", hud("btn_paimai"), {"btn_buy:1", "btn_goumai_0"}, C_273_Int2StrMsg},
        {"red_packet", hud("btn_hongbao"), {"btn:1"}, C_2022_IdMsg},

        // Growth
        {"forge", hud("so_1016"), {"Bbtn_shengjie"}, C_1244_EquipIntensifyReq},
        {"refine", hud("so_1016"), {"附魔", "btn_up"}, C_2231_Int2IdMsg, {"forge"}},
        {"gems", hud("so_1016"), {"宝石", "可开孔"}, C_1255_Int2IdMsg, {"forge"}},
        {"consecration", hud("so_1016"), {"开光", "img_item_6", "btn_up"}, C_2231_Int2IdMsg, {"forge"}},
        {"rings", hud("btn_mabi"), {"img_1", "脱下"}, C_342_Int2StrMsg},
        {"furnace", hud("so_1014"), {"玄兵", "btn_shengji"}, C_1258_IntIdMsg},
        {"wing", hud("so_1017"), {"tab_yuansu", "btn_active", "btn_up"}, C_3103_Int2IdMsg},
        {"magic_treasure", hud("so_1015_a"), {"ListView_fabao:3", "btn_active"}, C_2168_IntStrMsg},
        {"pets", hud("so_1027"), {"btn_pet_shengji"}, C_1176_NULL},
        {"divine_beast", hud("so_1190"), {"btn_upgrade", "btn_up"}, C_3388_ShenbingResp},
        {"cards", hud("so_116"), {"listview:2", "btn_put", "btn_fuse"}, C_325_EqupCompose},
        {"collection", hud("so_1192"), {"宝库", "btn_split"}, C_3392_KaPaiFenJieResp},
        {"subduing", hud("so_1015"), {"伏魔", "Bbtn_shengjie"}, C_2006_IntIdMsg},
        {"powers", hud("so_1015"), {"神通", "Bbtn_shengjie"}, C_2007_NULL, {"subduing"}},
        {"transformation", hud("so_1173"), {"化身", "btn_up"}, C_2141_NULL},
        {"pangu", hud("so_117"), {"item_3", "btn_up"}, C_1280_Int2IdMsg},
        {"heaven_opening", hud("so_117"), {"开天", "item_8", "btn_up"}, C_1280_Int2IdMsg, {"pangu"}},
        {"stages", hud("so_368"), {"btn_up"}, C_2236_Int2IdMsg},
        {"awakening", hud("so_1193"), {"btn_active"}, C_3340_NULL},
        {"soul_hunt", hud("so_1171"), {"tab_1", "btn_tier:3"}, C_3043_IntIdMsg},
        {"three_souls", hud("so_1181"), {"btn_jihuo", "img_item_0", "btn_up"}, C_2231_Int2IdMsg},
        {"constellation", hud("so_1199"), {"btn_tupo"}, C_3451_NULL},
        {"holy_artefact", hud("so_1176"), {"btn_up"}, C_3093_Int2IdMsg},
        {"chakra", hud("so_1013"), {"btn_5", "btn_choujiang10"}, C_3391_Int2IdMsg, {"skills"}},
        {"divine_skills", hud("so_1013"), {"神技", "btn_shengji"}, C_3431_IntIdMsg, {"skills"}},
        {"pearls", hud("so_1013"), {"龙珠", "img_add"}, C_304_Int3StrMsg, {"skills"}},
        {"honour", hud("so_1019"), {"btn_up"}, C_2301_NULL},
        {"prestige", hud("so_1019"), {"威名"}, C_1301_NULL, {"honour"}},
        {"primordial", npc("N1010192", "Panel_yuanshen_roll"), {"btn_start"}, C_2106_NULL, {"npc"}},

        // The elements
        {"elements", hud("so_348"), {"元素等级", "4倍兑换"}, C_3100_IntIdMsg},
        {"hidden_weapon", hud("so_348"), {"暗器", "btn_skill_up", "btn_cancle"}, C_3203_IntIdMsg, {"elements"}},
        {"soul_tiers", hud("so_348"), {"圣魂", "btn_up"}, C_3241_NULL, {"elements"}},
        {"rebirth", hud("so_348"), {"转生", "btn_up"}, C_3281_NULL, {"elements"}},
        {"flying_sword", hud("so_348"), {"btn_6", "item_3", "btn_active"}, C_3301_IntIdMsg, {"elements"}},
        {"demon_form", hud("so_348"), {"btn_7", "item_2", "btn_active"}, C_3361_IntIdMsg, {"elements"}},
        {"element_gems", hud("so_358"), {"可开孔"}, C_3227_Int2IdMsg},
        {"assistant", top("元素助手"), {"btn_buy", "btn_ok"}, C_3114_NULL},

        // Shops, gifts and offers
        {"mall", top("商城"), {"btn_buy:1", "购买"}, C_327_IntStrMsg},
        {"vip", hud("btn_vip"), {"btn_get"}, C_2012_IntIdMsg},
        {"recharge", hud("btn_chongzhi"), {"list_2:1"}, C_3004_Int2IdMsg},
        {"welfare", top("福利"), {"btn_qiandao"}, C_1422_IntIdMsg},
        {"week", top("日常"), {"每日目标", "btn_get"}, C_1620_IntIdMsg},
        {"strategy", hud("btn_tisheng"), {"攻略", "btn_get_reward"}, C_3022_IdMsg, {"guide"}},
        {"invest", top("投资计划"), {"btn_invest"}, C_1692_NULL},
        {"deals", hud("btn_tuijian"), {"btn_buy"}, C_1671_Str2Msg},
        {"activity", top("法宝盛典"), {"btn_get:1"}, C_1671_Str2Msg},
        {"opensvr", top("开服活动"), {"list_type:2", "领取奖励"}, C_1671_Str2Msg, {"activity"}},
        {"carnival", top("极品寻宝"), {"list_type:2", "btn_start"}, C_1671_Str2Msg, {"activity"}},
        {"events", top("寻宝狂欢"), {"list_type:2", "btn_get:1"}, C_1671_Str2Msg, {"activity"}},
        {"offers", top("高倍返利"), {"btn_start"}, C_1671_Str2Msg},
        {"operator", event("5001"), {"btn_add_1:1"}, C_1354_Int2Str2Msg},
        {"battle_pass", top("至尊通行证"), {"btn_reward_get"}, C_3057_IdMsg},
        {"treasury", top("法宝宝库"), {"node_3"}, C_3024_IntStrMsg},
        {"wheels", top("幸运转盘"), {"btn_cj"}, C_1741_NULL},
        {"sales", top("至尊礼包"), {"txt_cost", "txt_cost"}, C_2182_Int2StrMsg},
        {"perks", top("限时挑战"), {"领取"}, C_738_IdMsg},
        {"treasure_hunt", top("寻宝"), {"btn_10"}, C_1701_Int3IdMsg},
        {"money_tree", top("摇钱树"), {"btn_yao2"}, C_262_IntIdMsg},
        {"cross_server", top("跨服争霸"), {"tab_4", "button:1", "btn_goumai"}, C_327_IntStrMsg},

        // Tasks, bosses and dungeons
        {"task", npc("N1010124", "Panel_taskweiming"), {"接取任务"}, C_1722_IdMsg, {"npc"}},
        {"bounty", top("缉拿BOSS"), {"btn_get"}, C_1127_IntIdMsg},
        {"boss", hud("btn_boss"), {"材料BOSS", "异兽BOSS", "btn_add", "btn_ok"}, C_3286_IntIdMsg},
        {"sweep", item("I5600041"), {"btn_get"}, C_3068_Int3StrMsg, {"bag", "hangup"}},
        {"hangup", hud("btn_autoHangup"), {"btn_jihuo"}, C_3038_NULL},
        {"tower", top("诸天魔塔"), {"btn_challenge"}, C_160_IdMsg, {"money_tree"}},
        {"six_paths", top("六道轮回"), {"button:2", "btn_create"}, C_2692_IdMsg},
        {"holy_soul", top("圣魂战场"), {"btn_enter", "btn_into:2"}, C_157_Str2Msg, {"npc"}},
        {"ascension", npc("N1010195", "Panel_npcfun"), {"btn_into"}, C_157_Str2Msg, {"npc"}},
        {"solo", hud("btn_boss"), {"元素BOSS", "map_1", "btn_into"}, C_191_Int2Str2Msg, {"boss", "npc"}},
        {"trial", npc("N1010117", "Panel_trial"), {"btn_enter"}, C_160_IdMsg, {"npc"}},
        {"digging", item("I3002001"), {"btn_go", "btn_wabao"}, C_1502_IntStrMsg, {"bag"}},
        {"escort", npc("N2030109", "Panel_yabiao"), {"btn_shuaxinqiuche"}, C_719_Int2StrMsg, {"npc"}},
        {"mining", npc("N1010138", "Panel_npcfun"), {"btn_into", "btn_level_up"}, C_1411_IntIdMsg, {"npc"}},
        {"zodiac_gate", top("生肖守护"), {}, C_3014_IntIdMsg},
        {"divine_weapon", top("神兵铸造"), {"btn_active"}, C_2035_NULL},
        {"city_war", top("跨服争霸"), {"tab_7", "btn_qianwang"}, C_160_IdMsg, {"cross_server"}},
        {"timed_events", top("日常"), {"活动日历", "List_huodong:2", "btn_join"}, C_157_Str2Msg, {"week"}},
        {"league", top("跨服联赛"), {"btn_enter"}, C_2250_NULL},
        {"world_boss", top("日常"), {"活动日历", "List_huodong:3", "btn_join"}, C_3037_NULL, {"week", "timed_events"}},

        // Last: the one selects a player, which folds the top buttons away, and the other ends the session
        {"trade", figure("r2"), {"img_avatar", "交易"}, C_951_IdMsg},
        {"job_change", npc("N1010127", "Panel_fulidashi"), {"btn_zhuanzhi", "Panel_10", "Button", "确认"}, C_2032_IntIdMsg, {"npc"}},
    };
}

}  // namespace Player
