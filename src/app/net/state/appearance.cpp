/*
 * Works out how a figure is drawn and keeps its avatar in step. What is worn is stored in
 * attributes such as net_cloth_res; updateAvatarShow() chooses between transformation, map rule,
 * fashion and gear, writes the outcome to net_cloth, net_weapon, net_wing and the like, and then
 * tells the avatar. Functions that take a change of clothes, wing or figure store it first and
 * call updateAvatarShow() after that. Effects around the figure and name plates have updates of
 * their own; the wing's effect depends on net_wing being settled.
 */
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/world/GameEvent.h"
#include "app/world/HeadManager.h"
#include "core/format.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

using namespace Const;

constexpr int kNeZha = 1005;                       // a transformation with a look of its own
constexpr int kNeZhaFootprints = 435020, kNeZhaEffect = 470509, kNeZhaHeight = 190;
constexpr char kBuffsOnFigure[] = "PGBUFF1";       // a channel of buff effects

static Avatar avatarOf(const CCNetGhost& ghost) { return CCGhostManager::getPixesAvatarByID(ghost.NetAttr(net_id)); }
static bool isOther(const CCNetGhost& ghost) { return ghost.NetAttr(net_type) == GHOST_PLAYER; }
static bool isNeZha(const CCNetGhost& ghost) { return ghost.NetAttr(net_transform_res) == kNeZha; }

// The map's rule --------------------------------------------------------------------------------------------------

enum RulePlace { Titles = 1, Names, Looks };
constexpr int kHidden = 1, kAllHidden = 2;         // the second only in the place of the titles

// The value 2 in the place of the titles hides titles, names and looks together, so the three
// questions below ask for it first. The rule {1,0,1} hides titles and looks but keeps the names.
bool AppearanceState::mapShieldOtherAll() const { return net().mapShieldRule[Titles] == kAllHidden; }
bool AppearanceState::mapShieldTitle() const { return mapShieldOtherAll() || net().mapShieldRule[Titles] == kHidden; }
bool AppearanceState::mapShieldName() const { return mapShieldOtherAll() || net().mapShieldRule[Names] == kHidden; }
bool AppearanceState::mapShieldAvatar() const { return mapShieldOtherAll() || net().mapShieldRule[Looks] == kHidden; }

// Clothes, weapon and wing ----------------------------------------------------------------------------------------

struct Dress {
    Value cloth, weapon = 0, wing = 0, foot = 0, height = 0;
    bool suit = false;
};

static Dress transformed(const Value& figure) {
    if (figure != kNeZha) return {figure};
    return {.cloth = figure, .foot = kNeZhaFootprints, .height = kNeZhaHeight};
}

static Dress uniform(int job) {
    static constexpr struct { int cloth, weapon; } kMaze[]{{110019, 100019}, {111019, 101019}, {112019, 102019}};
    constexpr char kMazeMap[] = "m80401";
    // The job is the index into kMaze, so its range is checked first. On that map job 1 wears
    // cloth 111019 and weapon 101019; on other maps, or with a job outside 0 to 2, it is the
    // default cloth without a weapon.
    if (net().mCurMapId != kMazeMap || job < 0 || job >= std::ssize(kMaze)) return {getDefaultCloth(job)};
    return {kMaze[job].cloth, kMaze[job].weapon};
}

// The setting counts only for other players; the player's own wing is passed on whatever it says.
static Value gearWing(const CCNetGhost& ghost) { return isOther(ghost) && G_ShieldWing > 0 ? Value(0) : ghost.NetAttr(net_wing_res); }

static Dress gear(const CCNetGhost& ghost) { return {ghost.NetAttr(net_cloth_res), ghost.NetAttr(net_weapon_res), gearWing(ghost)}; }

static Dress wholeSuit(const CCNetGhost& ghost, const Value& row, int job, int variant) {
    Value prints = row["relatedFootPrint"];
    // The lists count from 1 and jobs from 0, hence job + 1. Where there are several lists the
    // variant picks one, while a single list serves all variants: with one list, variant 2 and job
    // 0 read prints[1][1].
    Value print = prints[prints.size() > 1 ? variant : 1][job + 1];
    Value height = row["height"];
    Value cloth = GameConfigManager::getFashionShowId(ghost.NetAttr(net_fashion_cloth), 0, job, variant);
    // Weapon and wing keep their 0, so the worn ones are not drawn beside a whole suit.
    return {.cloth = cloth, .foot = print ? print : Value(0), .height = height ? height : Value(0), .suit = true};
}

static Dress fashions(const CCNetGhost& ghost) {
    int job = ghost.NetAttr(net_job).i();
    int sex = ghost.NetAttr(net_gender).i();
    int variant = std::max(1, ghost.NetAttr(attr_fashion_ys).i());
    Value suit = GameConfigManager::getFashionById(ghost.NetAttr(net_fashion_cloth));
    Value type = ghost.NetAttr(net_fashion_type);
    // Cleared first, so that a figure which changes from a suit to single pieces does not keep the
    // suit's flag.
    ghost.setNetValue(attr_show_yswing, 0);
    if (suit["suitDisplay"] == 1) {
        ghost.setNetValue(attr_show_yswing, suit["isShowYsWing"].i());
        return wholeSuit(ghost, suit, job, variant);
    }
    // A piece that is not worn as fashion falls back to "otherwise", which is why the dress starts
    // as gear(). With only a fashion weapon, cloth and wing stay those of the gear and the
    // footprints are 0.
    auto worn = [&](int key, const Value& otherwise, int clothSex, int look) {
        Value id = ghost.NetAttr(key);
        return id.str().empty() ? otherwise : GameConfigManager::getFashionShowId(id, clothSex, job, look);
    };
    Dress dress = gear(ghost);
    // A type of -1 leaves the choice to the character's own sex; another type is passed in its
    // place.
    dress.cloth = worn(net_fashion_cloth, dress.cloth, type == -1 ? sex : type.i(), variant);
    dress.weapon = worn(net_fashion_weapon, dress.weapon, sex, 1);
    dress.wing = worn(net_fashion_wing, dress.wing, sex, 1);
    dress.foot = worn(net_fashion_foot, 0, sex, 1);
    return dress;
}

void AppearanceState::updateAvatarShow(const CCNetGhost& ghost, bool notify) const {
    if (!ghost) return;
    const Value id = ghost.NetAttr(net_id);
    const Value figure = ghost.NetAttr(net_transform_res);
    const bool isTransformed = figure.num() > 0;
    // These flags fix the order of choice: a transformation beats the map's rule, and both beat
    // fashion. So a transformed figure keeps its look even where the map hides looks.
    const bool hidden = !isTransformed && mapShieldAvatar();
    const bool fashion = !isTransformed && !hidden && ghost.NetAttr(net_fashion_show);
    Dress dress;
    if (isTransformed) dress = transformed(figure);
    else if (hidden) dress = uniform(ghost.NetAttr(net_job).i());
    else dress = fashion ? fashions(ghost) : gear(ghost);
    if (isTransformed || hidden) BuffManager::shieldBuffEffectByChannel(id, kBuffsOnFigure);
    else BuffManager::showBuffEffectByChannel(id, kBuffsOnFigure);

    ghost.setNetValue(net_cloth, dress.cloth);
    ghost.setNetValue(net_weapon, dress.weapon);
    ghost.setNetValue(net_wing, dress.wing);
    ghost.setNetValue(net_foot, dress.foot);
    ghost.setNetValue(net_height, dress.height);
    ghost.setNetValue(net_wear_suit, dress.suit);
    // This reads net_wing, so it must come after the writes above.
    if (fashion) updateWingEffectShow(ghost, true);

    if (!notify) return;
    if (Avatar avatar = avatarOf(ghost)) {
        avatar.handleAvatarChange();
        net().upDataFeiJianShow(ghost);
    }
    if (ghost.NetAttr(net_type) == GHOST_THIS) net().dispatchEvent(EVENT_AVATAR_CHANGE);
}

void AppearanceState::doWearAndTakeOffCloth(const Value& change) const {
    CCNetGhost ghost = CCGhostManager::getPixesAvatarByID(change["id"]).getNetGhost();
    if (!ghost) return;
    Value item = change["resId"];
    int job = ghost.NetAttr(net_job).i();
    int place = change["index"].i();
    // An empty item means that the piece was taken off: the weapon becomes 0, but the clothes
    // become the job's default cloth, so that the body keeps a resource.
    bool off = item.str().empty();
    if (place == ItemConst::WEAPON) ghost.setNetValue(net_weapon_res, off ? 0 : ItemConst::getResId(item, job));
    if (place == ItemConst::CLOTHES) ghost.setNetValue(net_cloth_res, off ? getDefaultCloth(job) : ItemConst::getResId(item, job));
    updateAvatarShow(ghost, true);
}

void AppearanceState::updateSelfWear(int place) const {
    if (place != ItemConst::WEAPON && place != ItemConst::CLOTHES) return;
    int job = net().mJob;
    // The item is read from the slot as it stands now, so the bag must be up to date before the
    // call. Where no "smallResId" is found the bare value is set.
    Value row = GameConfigManager::getItemInfo(net().getItemInfo(ItemConst::equipIndex, place)["id"]);
    int bare = place == ItemConst::WEAPON ? 0 : getDefaultCloth(job);
    net().setPlayerValue(place == ItemConst::WEAPON ? net_weapon_res : net_cloth_res,
                         row["smallResId"] ? ItemConst::getResIdByCfg(row, job) : bare);
}

static void takeWing(const Value& id, int key, int wing) {
    CCNetGhost ghost = CCGhostManager::getPixesAvatarByID(id).getNetGhost();
    // The same wing again changes nothing, so the whole figure is not worked out a second time.
    if (!ghost || ghost.NetAttr(key) == wing) return;
    ghost.setNetValue(key, wing);
    net().updateAvatarShow(ghost, true);
}

void AppearanceState::updateOtherWing(const Value& change) const {
    int job = NetCC::getGhostByID(change["strValue"]).NetAttr(net_job).i();
    takeWing(change["strValue"], net_wing_res, ItemConst::getWingResId(change["intValue2"].i(), job));
}

void AppearanceState::updateOtherYuanSuWing(const Value& change) const {
    takeWing(change["strValue"], ys_wing_effect, ItemConst::getYuanSuWingResIdByLvAndJob(change["intValue2"].i()));
}

void AppearanceState::updateSelfWingByLv(const Value& level) const {
    // "resId" holds one resource for each job, counted from 1. Without a row the stored wing
    // stays, and the figure is worked out again all the same.
    if (Value row = GameConfigManager::getWingInfo(level)) net().setPlayerValue(net_wing_res, row["resId"][net().mJob + 1]);
    updateAvatarShow(net().mainGhost, true);
}

void AppearanceState::updateSelfYuanSuWingByLv(const Value& level) const {
    if (Value row = GameConfigManager::getYuanSuWingInfo(level)) net().setPlayerValue(ys_wing_effect, row["smallResId"]);
    updateAvatarShow(net().mainGhost, true);
}

void AppearanceState::onAvatrTranser(const Value& id, const Value& figure) const {
    CCNetGhost ghost = CCGhostManager::getPixesAvatarByID(id).getNetGhost();
    if (!ghost) return;
    // The figure is stored first because the updates below depend on it. The wing's effect comes
    // after updateAvatarShow(), which sets net_wing to 0 for a transformed figure and so ends the
    // effect. A figure of 0 brings back what is worn.
    ghost.setNetValue(net_transform_res, figure.num());
    updateAvatarShow(ghost, true);
    updateWingEffectShow(ghost, true);
    updateZhenfaShow(ghost);
    updateNeZhaShow(ghost);
}

// What surrounds the figure ---------------------------------------------------------------------------------------

void AppearanceState::updateWingEffectShow(const CCNetGhost& ghost, bool notify) const {
    if (!ghost) return;
    // Without a drawn wing there is no effect, but net_wing_effect_res keeps its value for when
    // the wing returns.
    ghost.setNetValue(net_wing_effect, ghost.NetAttr(net_wing).num() == 0 ? Value(0) : ghost.NetAttr(net_wing_effect_res));
    if (!notify) return;
    Avatar avatar = avatarOf(ghost);
    avatar.handleWingEffectChange();
    int state = avatar.PAttr(avatar_state);
    // The effect is seen only while the figure walks or runs, so a change made while it stands
    // leaves the sprite hidden.
    avatar.getWingEffectSprite().setVisible(state == STATE_WALK || state == STATE_RUN);
}

void AppearanceState::updateFabaoShow(const CCNetGhost& ghost, bool notify) const {
    if (!ghost) return;
    // With the setting on, another player's type counts as 0, so hiding takes the same path as a
    // change of the artefact.
    int type = isOther(ghost) && G_ShieldFaBao > 0 ? 0 : ghost.NetAttr(net_fabao_res).i();
    int artefact = type == 0 ? 0 : GameConfigManager::getFabaoByType(type)[1]["resId"].i();
    if (ghost.NetAttr(net_fabao) == artefact) return;
    ghost.setNetValue(net_fabao, artefact);
    if (notify) avatarOf(ghost).handleFabaoChange();
}

void AppearanceState::updateZhenfaShow(const CCNetGhost& ghost) const {
    bool hidden = (isOther(ghost) && G_ShieldZhenFa > 0) || isNeZha(ghost) || mapShieldAvatar();
    Value row = hidden ? Value() : GameConfigManager::getZhenFaByType(ghost.NetAttr(net_zhenfa_res))[1];
    Avatar avatar = avatarOf(ghost);
    // The old effect goes in any case, so a repeated call never leaves two. When hidden, the row
    // is empty and nothing takes its place.
    avatar.remEffect("zhenfaEffect");
    if (row) avatar.addEffect("zhenfaEffect", row["resId"].i(), 0);
}

void AppearanceState::updateNeZhaShow(const CCNetGhost& ghost) const {
    Avatar avatar = avatarOf(ghost);
    avatar.remEffect("nezhaEffect");
    if (isNeZha(ghost)) avatar.addEffect("nezhaEffect", kNeZhaEffect, -1);
}

void AppearanceState::updateShenShouEffectShou(const CCNetGhost& ghost) const {
    Value type = ghost.NetAttr(attr_shenshou_res);
    Node place = avatarOf(ghost).getSprite2();
    if (type.num() <= 0 || !place) return;
    Value row = GameConfigManager::getGameShenShouCfgByTypeLv(type, 1);
    if (!row) return;
    bool hidden = (isOther(ghost) && G_ShieldShenShou > 0) || isNeZha(ghost) || mapShieldAvatar();
    if (hidden || row["resId"].num() <= 0) return place.removeChild("sh_effect");
    // The node is made once and used again. It must be in place before the call below, which is
    // given only the id.
    if (!place.child("sh_effect")) place.add(Node::create(), 0, "sh_effect");
    GameEvent::update_shenshou_effect(ghost.NetAttr(net_id));
}

void AppearanceState::updateRuMoEffectShow(const Value& id) const {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    Node place = avatar.getSprite2();
    if (!place) return;
    if (avatar.NetAttr(attr_rumo_type).num() <= 0) return place.removeChild("rumo_effect");
    if (!place.child("rumo_effect")) place.add(Image::create(), 0, "rumo_effect");
    GameEvent::update_rumo_effect(id);
}

// Name plates -----------------------------------------------------------------------------------------------------

static void changePlate(const Value& id, int key, const Value& value) {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    if (!avatar) return;
    avatar.getNetGhost().setNetValue(key, value);
    avatar.updateName();
}

void AppearanceState::showAvatarMapTitle(const Value& id, const Value& title) const {
    changePlate(id ? id : Value(net().mId), net_map_title, title.str());
}
void AppearanceState::updatePlayerScore(const Value& id, const Value& score) const { changePlate(id, net_kuafu_score, score); }
void AppearanceState::updateSelfKill(int kills, int total) const {
    // 3 kills of a total of 10 are stored as "3,10"; a total of 0 or less stores an empty text
    // instead.
    changePlate(net().mId, attr_jct_kill, total > 0 ? formatText("%d,%d", {kills, total}) : "");
}
void AppearanceState::updateMJNpcTitle() const {
    for (const char* bossCaller : {"N8300301", "N8305301"}) HeadManager::show_npc_label(bossCaller);
}
