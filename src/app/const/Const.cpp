/*
 * Holds the visible screen area and the constant tables by which ids, keys and names are
 * translated. init() replaces the area at the start and after each resize; leftBottom() and
 * rightBottom() follow it, while center() depends on WIN_WIDTH and WIN_HEIGHT alone. A failed
 * lookup has no common answer: depending on the function it is -1, an empty text, false, a default
 * colour or the id that was passed in.
 */
#include "app/const/Const.h"

#include <algorithm>
#include <iterator>
#include <unordered_map>

#include "app/editions.h"

namespace Const {

// Until init() has run, the whole window counts as visible, with its origin at 0, 0.
float VISIBLE_X = 0, VISIBLE_Y = 0, VISIBLE_WIDTH = WIN_WIDTH, VISIBLE_HEIGHT = WIN_HEIGHT;
int QUICK_CARD = 9;

void init(Vec2 visibleOrigin, Size visibleSize) {
    VISIBLE_X = visibleOrigin.x;
    VISIBLE_Y = visibleOrigin.y;
    VISIBLE_WIDTH = visibleSize.w;
    VISIBLE_HEIGHT = visibleSize.h;
}

Vec2 center(float x, float y) { return {WIN_WIDTH / 2.f + x, WIN_HEIGHT / 2.f + y}; }
Vec2 leftBottom(float x, float y) { return {VISIBLE_X + x, VISIBLE_Y + y}; }
// The arguments are offsets from the corner, so a point inside the screen needs a negative x: with
// origin 0 and width 1700, -20 gives 1680.
Vec2 rightBottom(float x, float y) { return {VISIBLE_X + VISIBLE_WIDTH + x, VISIBLE_Y + y}; }

Color ATTACK_MODE_COLOR(int mode) {
    static constexpr Color colors[]{COLOR_GREEN, {255, 96, 0}, {13, 203, 203}, {197, 1, 135}, COLOR_RED, COLOR_GREEN, COLOR_GREEN};
    // Modes 0 to 6 have a colour of their own; -1 or 7 gets the default instead of reading past
    // the table.
    return mode >= 0 && mode < static_cast<int>(std::size(colors)) ? colors[mode] : ATTACK_MODE_DEFAULT_COLOR;
}

// Takes the settings key of a channel's switch, not the channel's name. Any other key gives -1,
// which callers have to tell from a real tag.
int chat_show(std::string_view key) {
    if (key == chat_near_show) return CHANNEL_TAG::CURRENT;
    if (key == chat_word_show) return CHANNEL_TAG::WORLD;
    if (key == chat_team_show) return CHANNEL_TAG::GROUP;
    if (key == chat_guild_show) return CHANNEL_TAG::GUILD;
    if (key == chat_private_show) return CHANNEL_TAG::PRIVATE;
    return -1;
}

// The codes fill all 56 places, so adding one means raising the count in the type as well.
const Rows<const char*, 56> expressions_item{
    "/wx", "/pz", "/se", "/fd", "/dy", "/ll", "/hx", "/bz", "/sl", "/dk", "/gg", "/fn", "/tp", "/cy", "/jy", "/ng", "/kk", "/lh", "/zk",
    "/tt", "/tx", "/ka", "/by", "/am", "/je", "/kn", "/jk", "/lf", "/hn", "/db", "/fz", "/zm", "/yw", "/xx", "/yn", "/zo", "/si", "/kl",
    "/qd", "/zj", "/ch", "/kb", "/gz", "/qi", "/hh", "/zh", "/yh", "/hq", "/bs", "/wq", "/kc", "/yx", "/qq", "/xi", "/kw", "/cd"};

// While game::isOBRTTest() holds, job is an index and must lie within DEFAULT_TEST_CLOTH.
// Otherwise it is added to the base id, which needs the cloths to be numbered in the order of the
// jobs.
int getDefaultCloth(int job) { return game::isOBRTTest() ? DEFAULT_TEST_CLOTH[job] : DEFAULT_NONE_CLOTH + job; }

std::string pId2LoadingPath(std::string_view channelId, int type) {
    // The operator's channels that come with pictures of their own; some share them.
    // clang-format off
    static constexpr struct { std::string_view channelId, picture; } rows[]{
        {"morv", "morv"}, {"kzgame", "kzgame"}, {"tw", "tw"}, {"zhtw1", "tw"}, {"qfow", "tw"}, {"kr", "kr"}, {"pqd", "pqd"}, {"nelk", "nelk"}, {"zek", "zek"},
        {"porlan", "porlan"}, {"porlan1", "porlan"}, {"fennix", "fennix"}, {"harluk", "harluk"}, {"dusker", "dusker"}, {"ferro", "ferro"}, {"sarn", "sarn"},
        {"dolvane", "dolvane"}};
    // clang-format on
    for (const auto& row : rows)
        if (row.channelId == channelId) return "loading_" + std::string(row.picture) + (type == 2 ? "_2.jpg" : "_1.jpg");
    // Empty means that the channel has no picture of its own, so the caller must have another at
    // hand.
    return "";
}

// An attribute is left out unless it is listed, so a new one that should be shown has to be added
// here. The order of the list has no effect.
bool need_tips_attr(int attribute) {
    // clang-format off
    static constexpr int shown[]{
        attr_DefBJ, attr_BJ, attr_BS, attr_ResBJ, attr_hero_damage, attr_FatalDef, attr_FMLevel, attr_MinAtk, attr_MaxAtk, attr_MinDef,
        attr_MaxDef, attr_IgnoreDef, attr_BestLoot, attr_DamageAdd, attr_Hit, net_maxneijia, attr_NeiJiaSub, attr_NeiJiaRe, attr_AtkSpeed,
        attr_Dodge, attr_DamageSub, net_maxhp, attr_Recover, attr_HolyDamage, attr_Lucky, net_speed, attr_Potion, attr_FatalBlow,
        attr_feisheng_attack, attr_feisheng_defense, attr_beigong, attr_qiege_damage, attr_attack_feng, attr_attack_huo, attr_attack_bing,
        attr_attack_lei, attr_defanse_ys, attr_through_ys, attr_gedang_ys, attr_jianshang_lei, attr_jianshang_bing, attr_jianshang_huo,
        attr_jianshang_feng, attr_zhuansheng_attack, attr_zhuansheng_defense, attr_zengshang_lei, attr_zengshang_bing, attr_zengshang_huo,
        attr_zengshang_feng, attr_baoji_ys, attr_baoshang_feng, attr_baoshang_huo, attr_baoshang_bing, attr_baoshang_lei,
        attr_baoji_dikang_ys, attr_beigong_ys};
    // clang-format on
    return std::ranges::find(shown, attribute) != std::end(shown);
}

#define ATTRIBUTE(name) {name, #name},
// Each attribute list expands to pairs of a number and its name as spelled in the code. An
// attribute added to one of the lists can therefore be looked up in both directions without a
// change here.
static constexpr struct { int index; std::string_view name; } attributeNames[]{ NATIVE_ATTRIBUTES(ATTRIBUTE) OWN_ATTRIBUTES(ATTRIBUTE) PLAYER_ATTRIBUTES(ATTRIBUTE)};
#undef ATTRIBUTE

int attributeIndex(std::string_view name) {
    // Built once, on the first call. The keys are views of string literals, which live as long as
    // the program, and emplace() keeps the first row should a name occur twice.
    static const std::unordered_map<std::string_view, int> indexes = [] {
        std::unordered_map<std::string_view, int> all;
        for (const auto& row : attributeNames) all.emplace(row.name, row.index);
        return all;
    }();
    const auto found = indexes.find(name);
    return found == indexes.end() ? -1 : found->second;
}

std::string_view attributeName(int index) {
    // Searched in table order: if two names share a number, the one listed first is returned,
    // native attributes before the client's own.
    for (const auto& row : attributeNames)
        if (row.index == index) return row.name;
    return {};
}

// 1013 becomes net_yuanshen_lv, for example. An id without a row is returned unchanged, as it is
// taken to be the client's index already.
int ATT_MAP(int serverId) {
    // The server has ids of its own for values that the client added to the native ones.
    // clang-format off
    static constexpr struct { int serverId, index; } rows[]{
        {1001, net_title}, {1002, net_fashion_cloth}, {1003, net_fashion_weapon}, {1004, net_fashion_wing}, {1005, net_fashion_foot},
        {1006, net_fashion_type}, {1007, net_foot}, {1008, net_wear_suit}, {1009, net_conKillNum}, {1010, net_kuafu_score},
        {1011, net_map_title}, {1012, net_relive_count}, {1013, net_yuanshen_lv}, {1014, net_yuanshen_exp},
        {1015, net_yuanshen_energy}, {1016, net_yuanshen_times}};
    // clang-format on
    for (const auto& row : rows)
        if (row.serverId == serverId) return row.index;
    return serverId;
}

// Only membership in the list decides: an index that is not in it gives false, so a new attribute
// that holds text has to be added.
bool AttNotNeed2Str(int index) {
    // clang-format off
    static constexpr int texts[]{
        net_name, net_xianliname, net_team_name, net_guild_id, net_guild_name, net_guild_title, net_name_pre, net_name_pro, net_img_name,
        net_title, net_teamid, net_group, net_serverid,
        net_fashion_cloth, net_fashion_weapon, net_fashion_wing, net_fashion_foot, attr_fs_jx_reward, attr_guishu_name, attr_huishou_nums,
        attr_hutidun_fashion, attr_jct_kill, attr_kf_lm_id, attr_kzlz_zuan_info, attr_shengshou, attr_shenshou_use_skill,
        attr_xingxiu_skill, attr_yuansu_lv};
    // clang-format on
    return std::ranges::find(texts, index) != std::end(texts);
}

}  // namespace Const
