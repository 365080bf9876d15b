// Numbers, ids and colours that the whole system shares with the server, the design tables and the native part.
// What those sides fix must not be changed here alone.
#pragma once
#include <cstddef>
#include <type_traits>

#include "app/const/attributes.h"
#include "engine/types.h"
#include "native/const.h"

namespace Const {

// Rows by index from 0; an index outside answers an empty row.
template <class T, size_t N>
struct Rows {
    T rows[N];
    constexpr T operator[](int index) const { return index >= 0 && static_cast<size_t>(index) < N ? rows[index] : none(); }
    constexpr int size() const { return static_cast<int>(N); }
    constexpr const T* begin() const { return rows; }
    constexpr const T* end() const { return rows + N; }

private:
    static constexpr T none() { if constexpr (std::is_same_v<T, const char*>) return ""; else return T{}; }
};
template <class T, class... More> Rows(T, More...) -> Rows<T, 1 + sizeof...(More)>;

template <class T, size_t N>
struct Set {
    T items[N];
    template <class What> constexpr bool has(const What& what) const {
        for (const T& item : items) if (what == item) return true;
        return false;
    }
    constexpr const T* begin() const { return items; }
    constexpr const T* end() const { return items + N; }
};
template <class T, class... More> Set(T, More...) -> Set<T, 1 + sizeof...(More)>;

// The screen. init() reads the visible area, at the start and when the window was resized.
inline constexpr int WIN_WIDTH = 1134, WIN_HEIGHT = 750;
extern float VISIBLE_X, VISIBLE_Y, VISIBLE_WIDTH, VISIBLE_HEIGHT;
void init(Vec2 visibleOrigin, Size visibleSize);
Vec2 center(float x = 0, float y = 0);             // of the design size, on every screen
Vec2 leftBottom(float x = 0, float y = 0);         // of the visible area
Vec2 rightBottom(float x = 0, float y = 0);

// Entities of the map
inline constexpr Set MONSTER_NOT_AUTOSE{204, 205, 206, 207, 208, 209, 210, 211, 212, 213, 214, 215, 555, 666, 688, 777, 888, 999};
inline constexpr Set MONSTER_YUANSU_SUBTYPE{555, 666, 777, 888, 999};
inline constexpr Set MONSTER_ADD_FANGHU{211};
inline constexpr Set<std::string_view, 4> NO_ALL_MAP_GUAJI{"m82901", "m82902", "m82903", "m82904"};
inline constexpr Set<std::string_view, 6> SELE_NO_GUISHU_MAP{"m20102", "m30000", "m30101", "m30102", "m30103", "m30104"};
inline constexpr int HERO_ATTACK = 0, HERO_REST = 1;   // of a pet

// Fighting
inline constexpr int NEW_MAN_LEVEL = 100;          // up to here nobody fights other players
inline constexpr int ATTACK_MODE_PEACE = 0, ATTACK_MODE_GOODBAD = 1, ATTACK_MODE_FAMLIY = 2, ATTACK_MODE_FAMLIY_GOODBAD = 3,
    ATTACK_MODE_ALL = 4, ATTACK_MODE_SERVER = 5, ATTACK_MODE_LIANMENG = 6, ATTACK_MODE_SP_FAMILY = 7, ATTACK_MODE_SP_ALL = 8,
    ATTACK_MODE_SP_KILL = 10, ATTACK_MODE_SP_FAMILY_12 = 12, ATTACK_MODE_SERVER_13 = 13;
inline constexpr int Attack_MISS = 0, Attack_SUCCESS = 1, Attack_CRIT = 2, Attack_DODGE = 3, Attack_MIANYI = 4,
    Attack_FANSHANG = 7, Attack_LUCKY = 8, Attack_ZHUOYUE = 13, Attack_YAZHI = 17, Attack_SHASHENG = 18;
inline constexpr int BUFF_TAG_MOVE = 1, BUFF_TAG_ATTACK = 2, BUFF_TAG_FLY = 3, BUFF_TAG_YINCANG = 4, BUFF_TAG_EFFECT = 5,
    BUFF_TAG_HEAD_EFFECT = 6, BUFF_TAG_COLOR = 7, BUFF_TAG_YINCHANG = 8, BUFF_TAG_FREEZE = 9, BUFF_TAG_SKILL = 10,
    BUFF_TAG_MAX = 11;
inline constexpr char Buff_alphaGo[] = "Player_alphaGo", Buff_cjjf[] = "Player_cjjf", Buff_heika[] = "Player_heika",
    Buff_szmj[] = "szmj1", Buff_zzjf[] = "Player_zzjf", Buff_tarnic[] = "Player_heika", Buff_nolve[] = "Player_heika";

// Skills by their prefix, and the quick bar
inline constexpr Rows DEFAULT_SKILL{100001, 110001, 120001};   // by job
inline constexpr int SKILL_CARD = 150001, SKILL_JT = 170001, SKILL_MAIN_LIANJI = 132000, SKILL_TIANSHEN = 151001,
    SKILL_YINSHEN = 160000;
inline constexpr int SKILL_HP = 700;               // the most life of what is devoured, where the skill does not say
inline constexpr Set skill_lianji{131001, 131006, 131011, 131016};
inline constexpr int QUICK_SKILL = 11;             // the last skill slot, from 0
inline constexpr int QUICK_ITEM = 3;               // item slots, from QUICK_ITEM_INDEX + 1
inline constexpr int QUICK_ITEM_INDEX = 20;
extern int QUICK_CARD;                             // the slot that holds the card skill; moves when the skill is placed

// Tasks
inline constexpr int TASK_STATE_CAN_ACCEPT = 0, TASK_STATE_ACCEPTED = 1, TASK_STATE_COMPLETE = 2, TASK_STATE_FAILED = 3,
    TASK_STATE_PASSED = 4;
inline constexpr int TASK_MAINLINE = 1, TASK_OTHER = 2, TASK_ESCORT = 4, TASK_CHUMO = 6, TASK_BRANCH = 10, TASK_JUNGONG = 22,
    TASK_TAOFABOSS = 26, TASK_WEEK = 30, TASK_XIANSH = 31, TASK_YUANSU = 32, TASK_ZZTXZ = 33, TASK_ZZBK = 34,
    TASK_SHEN_BING = 35, TASK_HYD = 36, TASK_RECYCLE = 100, TASK_WAKUANG = 101;
inline constexpr int TASK_XIANSH_FBJH = 1;         // a sub-type of TASK_XIANSH
inline constexpr char TASK_xsboss[] = "xsboss", TASK_ysrw1[] = "ysrw", TASK_ysrw2[] = "ysrw2", TASK_xlrw[] = "xlrw",
    TASK_xlrw2[] = "xlrw2", TASK_hbboss[] = "hongbao", TASK_wabao[] = "wabao", TASK_weiyang[] = "weiyang",
    TASK_fabaomap[] = "fabaomap", TASK_CAILIAO[] = "cailiao", TASK_CAILIAO_1[] = "cailiao1", TASK_CAILIAO_2[] = "cailiao2",
    TASK_CAILIAO_3[] = "cailiao3", TASK_CAILIAO_4[] = "cailiao4";
inline constexpr char LAST_MAIN_TASK[] = "T10101709";

// Colours
inline constexpr Color COLOR_WHITE{255, 255, 255}, COLOR_RED{255, 0, 0}, COLOR_GREEN{0, 255, 0}, COLOR_BOSS_MONSTER{255, 81, 143},
    COLOR_GRAY{124, 104, 84}, COLOR_GREEN1{19, 173, 19}, COLOR_LIGHT_BLUE{55, 154, 255}, COLOR_ORANGE{255, 190, 0};
inline constexpr Color COLOR_RED1{255, 180, 180}, COLOR_RED2{255, 135, 135}, COLOR_RED3{255, 100, 100}, COLOR_RED4{255, 241, 65},
    COLOR_RED5{205, 0, 15}, COLOR_RED6{160, 0, 0};   // names by rising PK value
inline constexpr Color TAB_SELECTED_COLOR{244, 192, 80}, TAB_DEFAULT_COLOR{147, 113, 80};
inline constexpr Color DEFAULT_OUTLINE_COLOR_C4B{0, 0, 0, 150}, DEFAULT_OUTLINE_COLOR_C4B1{35, 19, 11, 100},
    DEFAULT_OUTLINE_COLOR_C4B2{35, 19, 11, 200};
inline constexpr Rows<const char*, 8> color_quality{"#FFFFFF", "#00A400", "#379AFF", "#ae00ff", "#FFCC00", "#FF6000", "#FF0000", "#ff42f8"};
inline constexpr Rows<Color, 8> color_quality_4b{Color{255, 255, 255}, Color{0, 164, 0}, Color{55, 154, 255}, Color{174, 0, 255},
    Color{255, 204, 0}, Color{255, 96, 0}, Color{255, 0, 0}, Color{255, 26, 248}};
inline constexpr Rows<const char*, 5> color_quality_mine{"", "#E5E5E5", "#1E90FF", "#800080", "#FF0000"};   // by mine level from 1
inline constexpr Color ATTACK_MODE_DEFAULT_COLOR{19, 173, 19};
Color ATTACK_MODE_COLOR(int mode);

// Chat
namespace CHANNEL_TAG { inline constexpr int CURRENT = 0, WORLD = 1, GROUP = 2, GUILD = 3, PRIVATE = 4, ALL = 5, MARKET = 10; }
inline constexpr int CHANNEL_SYSTEM_WILDCARD = 0, CHANNEL_WORLD_WILDCARD = 1, CHANNEL_GROUP_WILDCARD = 2, CHANNEL_GUILD_WILDCARD = 3;
// By chat type; 3 and 6 to 9 are also those of the system's own lines, 8 being rumours.
inline constexpr Rows<const char*, 11> CHANNEL_CHAT_COLOR{"FFFFFF", "FFCC66", "66CCFF", "6CE26C", "FF99FF", "FFFFFF", "FF6A5A", "FFB347", "F0E68C", "FF6A5A", "E6D4BD"};
inline constexpr Rows<const char*, 11> CHANNEL_CHAT_TITLE{"chat_title_0.png", "chat_title_1.png", "chat_title_2.png", "chat_title_3.png",
    "chat_title_4.png", "chat_title_5.png", "chat_title_6.png", "chat_title_7.png", "chat_title_8.png", "chat_title_9.png", "chat_title_10.png"};
inline constexpr Rows<const char*, 1> CHANNEL_CHAT_KUAFU_TITLE{"chat_title_kf.png"};   // on a cross-server map, where there is one
inline constexpr Rows<const char*, 7> CHANNEL_CHAT_NAME{"", "综合", "附近", "世界", "队伍", "帮会", "私聊"};   // by channel of the strip, from 1
inline constexpr Rows<const char*, 7> CHANNEL_CHAT_KUAFU_NAME{"", "综合", "跨服", "世界", "队伍", "帮会", "私聊"};
inline constexpr char chat_word_show[] = "word_show", chat_team_show[] = "team_show", chat_guild_show[] = "guild_show",
    chat_private_show[] = "private_show", chat_near_show[] = "near_show";
inline constexpr char chat_voice_word[] = "voice_word", chat_voice_team[] = "voice_team", chat_voice_guild[] = "voice_guild",
    chat_voice_private[] = "voice_private", chat_voice_near[] = "voice_near";
inline constexpr Rows<const char*, 5> textList{chat_word_show, chat_team_show, chat_guild_show, chat_private_show, chat_near_show};
inline constexpr Rows<const char*, 5> voiceList{chat_voice_word, chat_voice_team, chat_voice_guild, chat_voice_private, chat_voice_near};
int chat_show(std::string_view key);               // the channel that a key of textList shows; -1 for another key
extern const Rows<const char*, 56> expressions_item;   // emoticon k of the player's texts is row k - 1

// Guide triggers
inline constexpr int guide_type_level = 1, guide_type_openPanel = 2, guide_type_closePanel = 3, guide_type_moneyAdd = 4,
    guide_type_moneySub = 5, guide_type_taskAdd = 6, guide_type_taskComplete = 7, guide_type_taskPassed = 8,
    guide_type_mapChanged = 9, guide_type_mouseClick = 10, guide_type_bagItemChange = 11, guide_type_bagItemAdd = 12,
    guide_type_playerNotAdd = 21, guide_type_vipLevelChange = 22, guide_type_bagFull = 23;

// Settings that the server keeps
inline constexpr int net_set_auto_yinshen = 0;
inline constexpr char net_set_auto_zzfl[] = "xfys_ent_time";

// Activities: their ids, as the server's activity list and the system-opening rows name them
inline constexpr int Active_NotGet = 0, Active_CanGet = 1, Active_HasGet = 2;
inline constexpr char Activity_First_j[] = "kf_hdsc14", Activity_First[] = "kf_hdsc13", Activity_First2[] = "kf_hdsc15";
inline constexpr char Activity_Czth[] = "kf_czth01", Activity_Czth_MaBi[] = "czth01_1", Activity_Czth_cjgs[] = "czth01_2",
    Activity_Czth_cjfm[] = "czth01_3", Activity_Czth_fmzx[] = "czth01_4", Activity_Czth_ddqg[] = "czth01_5",
    Activity_Czth_cwsl[] = "czth01_6", Activity_Czth_Sk[] = "kf_czthsk";
inline constexpr char Activity_Cjtz[] = "cjtz999", Activity_Tzjl[] = "tzjl999", Activity_Tzjh[] = "tzjh999", Activity_CZJJ[] = "czjj999",
    Activity_Mrcz[] = "mrcz999", Activity_Cz[] = "cz999";
inline constexpr char Activity_Fkms[] = "miaosha", Activity_Sqzl[] = "sqzl", Activity_Gwc[] = "gouwuche", Activity_Ryzl[] = "ryzl",
    Activity_Zrfl[] = "zrfl", Activity_Zrfl_1[] = "zrfl1", Activity_Kgfl[] = "kgfl", Activity_Kgfl_1[] = "kgfl1",
    Activity_Hydzk[] = "hydzk", Activity_Hydzk_1[] = "hydzk1";
inline constexpr int Activity_kgfl_1_day = 8;      // the server-open day of Activity_Kgfl_1
inline constexpr char Activity_bqzg[] = "kf_bqzg", Activity_cwfj[] = "kf_cwfj", Activity_cwxy[] = "kf_cwxy", Activity_fb_czfl[] = "kf_fbczfl",
    Activity_fbcc[] = "kf_fbcc", Activity_fbjh[] = "kf_fbjh", Activity_hfqd[] = "kf_hfqd", Activity_jpxb[] = "kfjpxb",
    Activity_kf_bgzk[] = "kf_bgzk", Activity_kf_gbfl[] = "kf_gbfl", Activity_kf_gbfl2[] = "kf_gbfl2", Activity_kf_jbp[] = "kf_zcjb",
    Activity_kf_xsxb[] = "kf_xsxb", Activity_kfhd[] = "kfhd001_kaifu", Activity_mfsz[] = "kf_mfsz", Activity_xbkh[] = "kf_xbkh",
    Activity_xyld[] = "kf_xyld", Activity_zbfl[] = "kf_hdzbfl", Activity_zbtq[] = "kf_zbtq", Activity_zchd[] = "kf_zchd",
    Activity_zfdh[] = "kf_zfdh", Activity_zszf[] = "kf_zszf", Activity_zzbk[] = "kf_zzbk", Activity_zzhl[] = "kf_zzhl",
    Activity_zzhw[] = "kf_zzhw", Activity_zzlb[] = "kf_zzlb", Activity_zzzl[] = "kf_zzzl";
inline constexpr char Activity_Gem[] = "gem", Activity_Sxsh[] = "sxsh", Activity_Xyzp[] = "xyzp", Activity_yyhd[] = "yyhd",
    Activity_Zbg[] = "zbg", Activity_Zzzp[] = "zzzp";

// Tabs of the recharge window
inline constexpr int recharge_mrlb = 1, recharge_mzlb = 2, recharge_mylb = 3, recharge_jrtj = 4, recharge_xflb = 5, recharge_cz = 6,
    recharge_zszs = 7, recharge_gjjbp = 996, recharge_jbp = 997, recharge_ljcz = 998, recharge_czjj = 999;

// Conditions that design rows ask of the player
inline constexpr int checkLv = 5, checkZhuanShengLv = 2, checkVipLv = 3, checkVipLvOrRmb = 4, checkLotteryCount = 1,
    checkYuanShenLv = 6, checkItem = 7, checkPutOnEquip = 8, checkPutOnEquip2 = 9, checkPutOnEquip3 = 10, checkFaBaoType = 11,
    checkFaBaoSize = 12, checkXianli = 13, checkFeiShengLv = 14, checkCloak = 15, checkCloakLv = 16, checkFeiJianSize = 17,
    checkYiShouSize = 18, checkHuFu = 19, checkXunBing = 20, CheckSQLv = 21, checkRuShengLv = 22, checkTunShiHp = 23,
    checkXingXiuLv = 24, checkXingXiuPassCount = 25, checkYaoQianShuRank1 = 26, checkYaoQianShuRank2 = 27, checkYuanSuLv = 28,
    checkYuanSuPZ = 29, checkYuanSuShenTongLv = 30, checkZhuanShengRealLv = 33, checkZhuanShiLv = 32, checkFSEquip = 41;

// What design rows cost. Numbers of their own, since some rows mix costs and conditions.
inline constexpr int consumMoney = 101, consumGold = 102, consumXianli = 103, consumItem = 104, consumShuLianDu = 105,
    consumYsLv = 106;
inline constexpr int type_qiling_scort = 10;       // the currency of weapon spirits

// The bag
inline constexpr int item_change_add = 1, item_change_del = 2, item_change_count = 3;
inline constexpr int ITEM_BAG_BEGIN = 0, ITEM_BAG_SIZE = 200, ITEM_BAG_END = ITEM_BAG_BEGIN + ITEM_BAG_SIZE - 1;
inline constexpr int ITEM_FABAO_POSITION = 16, ITEM_FLAG_BIND = 1;
inline constexpr Rows<const char*, 19> equipTypeName{"武器", "衣服", "头盔", "项链", "手套", "护肩", "戒指", "护腕", "护膝", "腰带",
    "护腿", "鞋子", "混沌", "穷奇", "饕餮", "梼杌", "血玉", "虎符", "玄兵"};   // by place

// Looks and resources
inline constexpr int DEFAULT_NONE_CLOTH = 1000;
inline constexpr Rows DEFAULT_TEST_CLOTH{1011, 1021, 1031};   // by job
int getDefaultCloth(int job);                      // shown where an avatar's real look is hidden; jobs are 0, 1 and 2
inline constexpr char FontFile[] = "simhei.ttf";
inline constexpr Rows<const char*, 3> Player_Head{"head_0.png", "head_1.png", "head_2.png"};   // by job
inline constexpr char monsterHeadPath[] = "monsterhead/", MiniClothPath[] = "minicloth/", MiniWingPath[] = "miniwing/";
inline constexpr Rows<const char*, 10> bodyPoses{"idle", "walk", "run", "attack", "attack2", "attack3", "attack4", "yinchang", "die", "follow"};
inline constexpr int Auto_Fight_Effect = 470001, Auto_Move_Effect = 470002;
std::string pId2LoadingPath(std::string_view channelId, int type);   // "" for a channel without pictures of its own; type 1 or 2

// Prompts that the player can silence until the next login
inline constexpr int TIPS_POWER_LOW = 1, TIPS_DEFENSE_LOW = 2, BAG_FULL = 3, RECOVER_HP_TIP = 4, LEVEL_DAN_LOW = 5, GEM_COMPUSE = 6,
    GEM_MAP_ADD = 7, YUANSU_GEM_COMPUSE = 8, DIAMOND_OPEN_LH = 9, ESCORT_DOUBLE = 10, ESCORT_MAX = 11, HUASHEN_USE_FREE = 12,
    JNBOSS_FULL = 13, JNBOSS_RECOST = 14, TAOFABOSS_FINI = 15, TAOFABOSS_MAX = 16, LUCKY_SUPER = 17, RECYCLETASK_REFRESH_MAX = 18,
    XUNBAO_ATERT = 19;

// Kinds that only the client tells apart
inline constexpr int CEIL_ADD = 1, CEIL_DEL = 2;
namespace TIPS_TYPE { inline constexpr int bag = 1, body = 2, storage = 3, shop = 4, link = 5; }
inline constexpr int VOICE_STATE_SENDING = 1, VOICE_STATE_SUCCESS = 2, VOICE_STATE_FALL = 3, VOICE_STATE_UPLOAD_SUCCESS = 4,
    VOICE_STATE_UPLOAD_FALL = 5, VOICE_STATE_NO_LIMIT = 6;
inline constexpr int NETWORK_WIFI = 1;
inline constexpr int SUBMIT_ACTIVE = 0, SUBMIT_LOAD_SOURCE = 1, SUBMIT_CALL_SDK = 2, SUBMIT_CHOOSE_SVR = 3, SUBMIT_CREATE_ROLE = 4,
    SUBMIT_SOCKET_SUC = 5, SUBMIT_ENTER_GAME = 6;
inline constexpr int SDK_SUBMIT_LOGIN = 1, SDK_SUBMIT_CREATE_ROLE = 2, SDK_SUBMIT_LEVEL_UP = 3, SDK_SUBMIT_CHANGE_NAME = 4;

bool need_tips_attr(int attribute);                // its rises open the attribute pop-up

}  // namespace Const
