// What hangs on the figures: footprints, wings of light, companions, artefacts, and the marks of bosses. All of it
// follows the figure's facing, a number from 0 (up) clockwise to 7.
#include <cmath>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/const/SoundConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/SoundManager.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/effects.h"
#include "app/myutil/figures.h"
#include "app/server_days.h"
#include "app/world/GameEvent.h"
#include "core/random.h"
#include "engine/actions.h"
#include "native/art/sheets.h"
#include "native/world/avatars.h"
#include "native/world/effect_kind.h"
#include "native/world/ghosts.h"

using namespace Const;

namespace GameEvent {

namespace {

// Where a companion stands for one facing: x and y from its parent, and the order that goes to
// setZ. The tables below have eight entries and are indexed by the facing.
struct Place { float x, y; int order; };
struct TurnedPlace { float rotation, x, y; int order; };

constexpr Place sh_effect_rotaion[] = {
    {-100, 130, 5}, {-130, 130, 5}, {-100, 156, 5}, {-119, 160, -1}, {-93, 180, -1}, {200, 157, -1}, {166, 130, 5}, {54, 99, 5}};
constexpr Place rumo_effect_rotaion[] = {
    {30, 40, 4}, {1, 30, 4}, {0, 20, 4}, {10, 25, -1}, {30, 40, -1}, {80, 20, -1}, {70, 20, 4}, {70, 20, 4}};
constexpr TurnedPlace wing_effect_rotaion[] = {
    {-90, 116, 46, 4}, {-45, 80, -10, 4},   {0, 20, -20, -1},   {-315, -36, 0, -1},
    {90, -46, 66, -1}, {135, -16, 100, -1}, {180, 46, 132, -1}, {-135, 95, 106, 4},
};
constexpr Vec2 m_fabao_pos_offset[] = {{100, -10}, {0, -40}, {-35, 10}, {-35, 0}, {-35, 10}, {100, 1}, {100, 10}, {100, -10}};
constexpr int ys_wing_effect_index[] = {1, 1, 0, 0, 0, 0, 0, 1};   // 1 before the body

constexpr double kStepTime = 571, kFlashEvery = 5000;          // ms
constexpr int kShield = 403014;

// The mask keeps any number within 0 to 7, so it can index the tables unchecked: 8 becomes 0 and
// -1 becomes 7.
int facing(const Avatar& avatar) { return avatar.NetAttr(net_dir).i() & 7; }
// Facings 5, 6 and 7 borrow the pictures of 3, 2 and 1. Whoever uses this must also scale the node
// by side(), or the figure looks the wrong way.
int drawn(int direction) { return direction > 4 ? 8 - direction : direction; }    // the others are mirrored
float side(int direction) { return direction > 4 ? -1 : 1; }

// What a companion's node shows, and how far the divine beast is with its hops.
struct Shown { int resource = 0, facing = -1; bool busy = false, ready = false; };
// The record hangs on the node itself, so a new node starts with a new one. Its facing of -1
// equals no real facing, which makes the first drawing go through.
Shown& shownBy(Node node) {
    Shown* shown = node.part<Shown>();
    return shown ? *shown : node.attach<Shown>();
}

// True when the node has to be drawn anew.
bool changes(Node node, int resource, int direction) {
    // Asking also records the new pair, so a true answer obliges the caller to draw. Callers
    // therefore ask last in their conditions: if a later test failed, the node would count as
    // drawn without being so.
    Shown& shown = shownBy(node);
    if (shown.resource == resource && shown.facing == direction) return false;
    shown.resource = resource;
    shown.facing = direction;
    return true;
}

void walk_update(const Value& id, const Avatar& avatar, int state, int kind) {
    if (kind == GHOST_THIS && G_IsOpenSound > 0) SoundManager::play(SoundConst::Run);
    // The automatic shield spares the player the footprints of others; the player's own have
    // another kind and go on.
    if (kind == GHOST_PLAYER && MainRole::isSetAutoShield && G_ShieldSkill > 0) return;
    if (int print = avatar.NetAttr(net_foot).i(); print > 0)
        CCGhostManager::castSkill(id, state == STATE_RUN ? 3 : 2, 0, 0, EffectKind::Footprints, print, 0, kStepTime);
}

// The wings of the elements flash when their bearer comes to rest: with its second idle action in a row.
void play_wing_yuansu_effect(const Value& id, const Avatar& avatar, int kind) {
    CCNetGhost ghost = avatar.getNetGhost();
    int effect = ghost.NetAttr(ys_wing_effect).i();
    // An effect alone is not enough: its bearer must also wear a wing or have attr_show_yswing at
    // 1.
    if (effect <= 0 || (ghost.NetAttr(net_wing).num() == 0 && ghost.NetAttr(attr_show_yswing) != 1)) return;
    double now = game::getTime();
    // This stands before the switch below, so idle actions during the wait do not count towards
    // the next flash.
    if (now < ghost.NetAttr(ys_wing_effect_timestamp).num()) return;
    bool plays = bool(ghost.NetAttr(ys_wing_canplay));
    // The first idle action finds the mark unset, sets it and leaves; the second finds it set,
    // clears it and flashes. Any other action goes through do_action, which clears the mark, so
    // the two must follow each other.
    ghost.setNetValue(ys_wing_canplay, !plays);
    if (!plays) return;
    ghost.setNetValue(ys_wing_effect_timestamp, now + (kind == GHOST_THIS ? kFlashEvery : randomInt(4000, 6000)));     // not all at once
    CCGhostManager::castSkill(id, facing(avatar), 0, 0, EffectKind::OnBody, effect, 0, 0, ys_wing_effect_index[facing(avatar)]);
}

}  // namespace

// The companions come first, for any kind of entity, because they must turn with their master even
// if nothing else here applies. The rest concerns players alone: footprints, the wings' flash and
// the light of the wings.
void do_action(const Value& id, int state, int kind) {
    update_rumo_effect(id);
    update_shenshou_effect(id);
    if (kind != GHOST_THIS && kind != GHOST_PLAYER) return;
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    if (!avatar) return;
    bool moves = state == STATE_WALK || state == STATE_RUN;
    if (moves) walk_update(id, avatar, state, kind);
    if (state == STATE_IDLE) play_wing_yuansu_effect(id, avatar, kind);
    else avatar.getNetGhost().setNetValue(ys_wing_canplay, false);

    // The light is shown just while the figure walks or runs, and it is placed anew at each such
    // call, because the facing may have changed.
    Node glow = avatar.getWingEffectSprite();
    glow.setVisible(moves);
    if (!moves) return;
    const TurnedPlace& place = wing_effect_rotaion[facing(avatar)];
    glow.setPosition(place.x, place.y).setRotation(place.rotation).setZ(place.order);
}

// Companions ------------------------------------------------------------------------------------------------------

void update_shenshou_effect(const Value& id) {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    Value type = avatar.NetAttr(attr_shenshou_res);
    if (type.num() <= 0) return;
    int resource = GameConfigManager::getGameShenShouCfgByTypeLv(type, 1)["resId"].i();
    int direction = facing(avatar);
    Node beast = avatar.getSprite2().child("sh_effect");
    if (resource <= 0 || !beast || !changes(beast, resource, direction)) return;
    const Place& place = sh_effect_rotaion[direction];
    // A turn breaks off the hops, and with them the callback at their end that would clear busy.
    // It has to be cleared by hand, or play_shenshou_action would go on returning early.
    beast.stopAllActions();
    shownBy(beast).busy = false;
    beast.setAnchor({0.5f, 0.5f}).setRotation(0).setScale({side(direction), 1}).setZ(place.order);
    // Its art floats there. The painted one stands on the ground, close to its master.
    const bool painted = CCBinManager::getFrameData(BIZ_GROUP_CLOTH, resource * 100).painted();
    // Takes back the full height and half of the way to the side. At facing 6 the place is {166,
    // 130} and side is -1, which gives {83, -130}; the sign is turned because the node itself is
    // mirrored.
    const Vec2 toGround = painted ? Vec2{-side(direction) * place.x / 2, -static_cast<float>(place.y)} : Vec2();
    MyUtil::showBinCloth(beast, resource, {.offX = -35 + toGround.x, .offY = toGround.y, .dir = drawn(direction)});
    // The beast glides to its new side in a tenth of a second, unlike the other companion, which
    // is set there at once.
    beast.run(act::moveTo(0.1, {place.x, place.y}));
}

void update_rumo_effect(const Value& id) {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    int resource = avatar.NetAttr(attr_rumo_res).i();
    int direction = facing(avatar);
    if (resource <= 0) return;
    Node form = avatar.getSprite2().child("rumo_effect");
    if (!form || !changes(form, resource, direction)) return;
    const Place& place = rumo_effect_rotaion[direction];
    // The old effect has to go before the new one is shown, or both would be seen in the same
    // node.
    MyUtil::removeBinEffectFrom(form);
    MyUtil::showBinEffect(resource, form, {.dir = drawn(direction)});
    form.setPosition(place.x, place.y).setScale({side(direction), 1}).setZ(place.order);
}

// The divine beast hops to and fro when its master stands for a while.
void play_shenshou_action(const Value& id, int state) {
    Node beast = CCGhostManager::getPixesAvatarByID(id).getSprite2().child("sh_effect");
    if (!beast) return;
    Shown& shown = shownBy(beast);
    if (shown.busy) return;
    // Stores whether this action is idle and hands back the answer of the last call. The hops need
    // two idle calls in a row; while they run, the return above leaves the record untouched.
    bool wasReady = std::exchange(shown.ready, state == STATE_IDLE);
    if (!wasReady || !shown.ready) return;
    shown.busy = true;
    auto hop = [](Vec2 way) { return act::elasticIn(act::moveBy(0.2, way)); };
    // The three ways add up to nothing (80 - 160 + 80 and 30 + 0 - 30), so the beast ends where
    // update_shenshou_effect had put it. The whole takes 2 + 3 * 0.2 + 2 * 0.3 = 3.2 seconds, and
    // then busy is cleared.
    beast.run(act::sequence({act::delay(2), hop({80, 30}), act::delay(0.3), hop({-160, 0}), act::delay(0.3), hop({80, -30}),
                             act::callWith([](Node node) { shownBy(node).busy = false; })}));
}

void update_fabao_pos(const Value& id, double seconds) {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    Node artefact = avatar.getFaBaoSprite();
    if (!artefact) return;
    Vec2 place = avatar.getSprite().position() + m_fabao_pos_offset[facing(avatar)];
    // A move still under way would go on pulling the artefact to its old goal, even after
    // setPosition.
    artefact.stopAllActions();
    if (seconds > 0) artefact.run(act::moveTo(seconds, place));
    else artefact.setPosition(place);
}

// Monsters ---------------------------------------------------------------------------------------------------------

// A boss that asks for equipment which the player does not wear is under a shield.
static bool withstandsPlayer(const Value& monsterId, int subType) {
    // Only the listed kinds of monster can have the shield, and then only if their group checks
    // for worn equipment; in any other case the answer is no.
    if (!MONSTER_ADD_FANGHU.has(subType)) return false;
    Value group = GameConfigManager::getBossGroupByMonsterId(monsterId);
    return group["checkType"] == checkPutOnEquip && !MyUtil::checkPutOnEquip(group["checkPar"].str());
}

void setAvatarScale(const Value& id) {
    // No scale is set here: monsters get the ring at their feet and, if need be, the shield, and
    // other entities are left alone. The equipment is checked at this call, so a later change of
    // it does not touch the shield by itself.
    CCNetGhost ghost = NetCC::getGhostByID(id);
    if (ghost.NetAttr(net_type) != GHOST_MONSTER) return;
    Value monsterId = ghost.NetAttr(net_template_id);
    Value row = GameConfigManager::getMonster(monsterId);
    Avatar avatar = CCGhostManager::getPixesAvatarByID(id);
    if (int ring = row["footRes"].i(); ring > 0) avatar.addEffect("footRes", ring, -1);
    if (withstandsPlayer(monsterId, row["subType"].i())) avatar.addEffect("monsterDun", kShield, 1);
}

}  // namespace GameEvent
