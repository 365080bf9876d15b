// The figures of players: the own one from the login records, the others as they come into sight.
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/control/MapControl.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/RuneManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/immortal.h"
#include "app/myutil/labels.h"
#include "app/net/state/own_values.h"
#include "core/random.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

using namespace Const;
using enum ValueSource::Form;

constexpr char kHiddenName[] = "*****";

// What the login record and the records of others have in common.
static CCNetGhost readPlayer(const Value& player) {
    // Both kinds of figure start here. readOther and _addMainGhost call this first and then add or
    // overwrite what their own record holds in another form, so a field named differently in the
    // two records belongs in the callers.
    CCNetGhost ghost = CCNetGhost::create();
    static constexpr std::initializer_list<ValueSource> kSources = {
        {net_id, "id"},
        {net_x, "currentX"},
        {net_y, "currentY"},
        {net_level, "lv"},
        {net_job, "vocation"},
        {net_gender, "sex"},
        {net_serverid, "serverId"},
        {net_hp, "curHp"},
        {net_neijia, "curneijia"},
        {net_maxneijia, "neijia"},
        {net_teamid, "teamId"},
        {net_pkvalue, "pkValue"},
        {net_pkstate, "pkCombat"},
        {net_chengming, "chengming"},
        {net_group, "group"},
        {net_guild_id, "familyId"},
        {net_guild_title, "rank"},
        {attr_Fairy, "zhuanshengLv"},
        // What they wear
        {net_fashion_weapon, "usedWeaponId"},
        {net_fashion_foot, "usedJiaoyinId"},
        {net_fashion_wing, "usedCloakId"},
        {net_fashion_cloth, "usedFashionId"},
        {net_fashion_type, "usedFashionType"},
        {attr_fashion_ys, "usedFashionType2"},
        {net_transform_res, "transformResId", Number},
        {net_fabao_res, "fabaotype"},
        {net_zhenfa_res, "zhenfatype"},
        {attr_shenshou_res, "shenShouType"},
    };
    takeValues(ghost, player, kSources);
    // The record holds the speed a hundred times larger: a moveSpeed of 300 becomes 3.
    ghost.set(net_speed, player["moveSpeed"].num() / 100);
    ghost.set(net_dead, player["death"] == 1);
    ghost.set(net_xianliname, GameConfigManager::getFairyName(player["zhuanshengLv"]));
    // The flag is turned round: fashionHide 0 means that the fashion is shown.
    ghost.set(net_fashion_show, player["fashionHide"].i() == 0);
    ghost.set(net_wing_effect_res, GameConfigManager::gameWingEffect(player["cloakequiptaolv"].i()));
    return ghost;
}

// Needs net_job in the ghost already, because the wing's look depends on the job; readPlayer has
// put it there. An empty wing sets both looks to 0.
static void wearWing(const CCNetGhost& ghost, const Value& wing, const Value& level, const Value& elementLevel) {
    bool has = !wing.empty();
    ghost.set(net_wing_res, has ? ItemConst::getWingResIdByLvAndJob(level.i(), ghost.NetAttr(net_job).i()) : 0);
    ghost.set(ys_wing_effect, has ? ItemConst::getYuanSuWingResIdByLvAndJob(elementLevel.i()) : 0);
}

// Works from the values in the ghost, so it runs after the clothes, weapon and wing have been set.
// Another player's name and guild are masked by then too.
static void workOutLook(const CCNetGhost& ghost) {
    net().updateAvatarShow(ghost, false);
    net().updateFabaoShow(ghost, false);
    net().updateWingEffectShow(ghost, false);
}

// The player ------------------------------------------------------------------------------------------------------

void WorldState::_addMainGhost() {
    NetClient& me = net();
    const Value& login = me.playerData;
    const Value& pre = me.playerDataPre;
    const Value& pre2 = me.playerDataPre2;
    CCNetGhost ghost = readPlayer(login);
    takeOwnValues(ghost, login, pre, pre2);
    // The own record gives the full health as "hp", while the records of others call it "maxHp".
    // That is why net_maxhp is missing from the shared table.
    takeValues(ghost, login, {{net_maxhp, "hp"}, {net_relive_count, "placeTheResTimes"}, {net_guild_name, "familyName"}});
    ghost.set(net_type, GHOST_THIS);
    ghost.set(net_name, me.mName);
    ghost.set(net_dir, DIR_DOWN);
    ghost.set(net_exp, 0);
    ghost.set(net_show_hp, G_ShowHeadHp);
    // -1 stands for no score, since 0 is a score that _addUsers would show.
    ghost.set(net_kuafu_score, -1);
    ghost.set(attr_kf_lm_id, "");
    ghost.set(attr_jct_kill, "");
    ghost.set(attr_kzlz_zuan_info, ActiveManager::getZuanInfoStr(pre["zuanInfo"]));
    ghost.set(net_cloth_res, getDefaultCloth(me.mJob));            // until the worn equipment arrives
    ghost.set(net_weapon_res, 0);
    // The own record brings the wing's level in resId and yscloakResId, where the records of
    // others have lv and ysLv.
    wearWing(ghost, login["cloak"], login["cloak"]["resId"], login["cloak"]["yscloakResId"]);

    NetCC::addMainGhost(ghost, login["id"]);
    // Until this assignment setPlayerValue drops what it is given, so everything above writes to
    // the local ghost. Assigning it only when it is filled also keeps getPlayerValue from reading
    // a half-built character.
    me.mainGhost = ghost;
    MainRole::resetMainRole();
    workOutLook(ghost);
    me.upDataFeiJianShow(ghost);
    me.setRuMoShowResId(ghost);
}

// Belongs after _addMainGhost, because the effects are worked out from mainGhost, which is
// assigned there.
void WorldState::initBuffs() const {
    NetClient& me = net();
    BuffManager::initBuffs(me.mId, me.playerData["buffers"]);
    me.updateZhenfaShow(me.mainGhost);
    me.updateRuMoEffectShow(me.mId);
    me.createMyHeroYuanSuEffect();
    me.updateShenShouEffectShou(me.mainGhost);
}

// Others -----------------------------------------------------------------------------------------------------------

static Value wornTitle(const Value& titles) {
    // The first title marked with 1 wins; without such a mark the result is an empty text.
    for (const Value& title : titles.items())
        if (title["intValue"] == 1) return title["strValue"];
    return "";
}

// Tells whether a newcomer is to be hidden: the map already has its limit of players, or the
// settings hide guild or team mates. With a limit of 20 and 20 players counted, the next one is
// hidden.
static bool hiddenBySettings(const CCNetGhost& player) {
    auto sharesOwn = [&](int key) {
        std::string own = net().getPlayerValue(key).str();
        // Without the test for an empty value, two players who both have no guild or no team would
        // count as mates.
        return !own.empty() && player.NetAttr(key) == own;
    };
    return CCGhostManager::PlayerGhostCount() >= G_AVATAR_LIMIT || (G_ShieldGuild > 0 && sharesOwn(net_guild_name)) ||
           (G_ShieldTeam > 0 && sharesOwn(net_teamid));
}

// Blanks names in two steps: the first map rule hides the name and the fairy name, the second also
// the guild. The second is asked only when the first holds, so alone it has no effect.
static void maskByMapRule(const CCNetGhost& player) {
    if (!net().mapShieldName()) return;
    player.set(net_name, kHiddenName);
    player.set(net_xianliname, "");
    if (!net().mapShieldOtherAll()) return;
    for (int key : {net_guild_id, net_guild_name, net_guild_title}) player.set(key, "");
}

static CCNetGhost readOther(const Value& player) {
    CCNetGhost ghost = readPlayer(player);
    static constexpr std::initializer_list<ValueSource> kSources = {
        {net_maxhp, "maxHp"},
        {net_guild_name, "familyname"},
        {attr_kf_lm_id, "leagueId"},
        {attr_feisheng, "feishengLv"},
        {attr_jct_kill, "jctkill"},
        {attr_hutidun_fashion, "usedDanKeId"},
        {attr_zhuanshi_lv, "zhuanShiLv"},
        {attr_feijian_huanhua_type, "feijianhuanhuaType"},
        {attr_yishou_huanhua_type, "yishouhuanhuaType"},
        {attr_rumo_type, "ruMoHuanHuaType"},
    };
    // These fields have other names or are absent in the table that both records share, so they
    // are read only for others.
    takeValues(ghost, player, kSources);
    int job = player["vocation"].i();
    ghost.set(net_type, GHOST_PLAYER);
    constexpr int kDirections = 8;
    // The facing is drawn from 0 to 7 rather than read from the record.
    ghost.set(net_dir, randomInt(0, kDirections - 1));
    ghost.set(net_name, net().getRealName(player["name"]));
    ghost.set(net_vip, 0);
    ghost.set(net_title, wornTitle(player["titleList"]));
    // A missing score must become -1, not 0, or _addUsers would show a score of 0 for this player.
    ghost.set(net_kuafu_score, player.has("kuafujifen") ? player["kuafujifen"] : Value(-1));
    ghost.set(attr_kzlz_zuan_info, ActiveManager::getZuanInfoStr(player["zuanInfo"]));
    // Without a clothes item the figure gets the default clothes of its job.
    ghost.set(net_cloth_res, player["clothItemId"].str().empty() ? getDefaultCloth(job) : ItemConst::getResId(player["clothItemId"], job));
    ghost.set(net_weapon_res, ItemConst::getResId(player["weaponItemId"], job));
    wearWing(ghost, player["cloak"], player["cloak"]["lv"], player["cloak"]["ysLv"]);
    return ghost;
}

void WorldState::_addUsers(const Value& player) const {
    NetClient& me = net();
    Value id = player["id"];
    // A player who is already on the map is left as it is: a second record for the same id
    // refreshes nothing.
    if (NetCC::getGhostByID(id)) return;
    CCNetGhost ghost = readOther(player);
    me.upDataFeiJianShow(ghost);
    // Worked out while the ghost still has its real name and guild; maskByMapRule may blank them
    // further down.
    Value relation = MapControl::getPkRelation(ghost);
    ghost.set(net_pk_relation, relation);
    // Must come before maskByMapRule, because it compares the guild name with the own one. Once
    // that name is blanked, guild mates would no longer be recognised.
    ghost.set(net_shield, hiddenBySettings(ghost));
    maskByMapRule(ghost);
    workOutLook(ghost);
    // From here on the ghost is registered under its id, which several of the calls below take in
    // place of the ghost itself.
    NetCC::addNetGhost(ghost, id);

    me.updateShenShouEffectShou(ghost);
    me.updateZhenfaShow(ghost);
    me.setRuMoShowResId(ghost, id);
    // The gathering is placed by the record's x and y, which are separate from the currentX and
    // currentY of the figure.
    if (player["runCD"].num() > 0) SkillControl::doOtherCollect(id, player["runCD"].num(), player["x"].i(), player["y"].i());
    std::string mapTitle = player["jcttitle"].str();
    // A title named in the record goes before the one derived from the status.
    me.showAvatarMapTitle(id, mapTitle.empty() ? MyUtil::getMapTitleRes(player["status"].i()) : mapTitle);
    BuffManager::initBuffs(id, player["buffers"]);
    RuneManager::initUserRunes(id, player["runeList"]);
    if (ghost.NetAttr(net_transform_res).num() > 0) BuffManager::shieldBuffEffectByChannel(id, "PGBUFF1");
    // A score of 0 is still passed on; only the -1 for "no score" is held back.
    if (Value score = ghost.NetAttr(net_kuafu_score); score.num() >= 0) me.updatePlayerScore(id, score);
    // Sent last, so that listeners receive a ghost that is on the map and has its values.
    if (relation == PK_ENEMY) me.dispatchEvent(EVENT_ADD_ATTACKER, {{"par", ghost}});
}
