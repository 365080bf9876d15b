// The player comes onto a map: its ground, its people, the ways to other maps, and an end to what belonged to the last.
#include "app/net/NetClient.h"

#include "app/MyApp.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/SoundConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/skill/SkillControl.h"
#include "app/editions.h"
#include "app/manager/SoundManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/maps.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/state/quick_entry.h"
#include "app/scenes/UISceneGame.h"
#include "app/session.h"
#include "engine/textures.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

constexpr int kGroundEffect = 409001;              // lies on the ground, under everybody
constexpr int kRingEffects = 5;                    // on each side of a safe zone

// The sides of a rhombus, clockwise from its left corner.
static void ringSafeZone(WorldMap& map, const Value& zone, int effect) {
    // Places 1 to 4 of the zone hold the centre's x and y, then how far the corners lie from it
    // sideways and up or down.
    auto at = [&](int place) { return static_cast<float>(zone[place].num()); };
    const Vec2 centre{at(1), at(2)};
    const Vec2 reach{at(3), at(4)};
    const Vec2 corners[]{{-reach.x, 0}, {0, -reach.y}, {reach.x, 0}, {0, reach.y}};
    // With centre (100, 100) and reach (50, 30), side 0 runs from (50, 100) towards (100, 70), and
    // its effects stand at (50, 100), (60, 94) and so on to (90, 76). The end corner is left to
    // the next side, so the 20 effects take each corner once; % 4 leads the last side back to the
    // first corner.
    for (int side = 0; side < 4; ++side) {
        Vec2 from = centre + corners[side];
        Vec2 way = corners[(side + 1) % 4] - corners[side];
        for (int i = 0; i < kRingEffects; ++i) {
            Vec2 place = from + way * (static_cast<float>(i) / kRingEffects);
            map.addMapEffect(place.x, place.y, effect);
        }
    }
}

static void layEffects(WorldMap& map, const Value& row) {
    int effect = row["effectId"].i();
    // One row can hold both single spots in effPos and a safe zone in effPos1, and the same effect
    // serves for both.
    for (const Value& place : row["effPos"].items())
        map.addMapEffect(static_cast<float>(place["x"].num()), static_cast<float>(place["y"].num()), effect, effect == kGroundEffect);
    if (Value zone = row["effPos1"]) ringSafeZone(map, zone, effect);
}

static void obeyMapRule(const Value& shield) {
    NetClient& me = net();
    // Nothing to do only when neither the last map nor this one has a rule. If just the new one is
    // empty, the refreshes must still run to lift the old rule.
    if (me.mapShieldRule.empty() && shield.empty()) return;
    // Stored before the refreshes, so that they run under the new map's rule. A map without one
    // gets an empty list.
    me.mapShieldRule = shield ? shield : List{};
    me.updateAvatarShow(me.mainGhost, true);
    me.updateWingEffectShow(me.mainGhost, true);
    me.updateZhenfaShow(me.mainGhost);
    me.updateRuMoEffectShow(me.mId);
}

static void furnish(WorldMap& map, const Value& row) {
    NetClient& me = net();
    obeyMapRule(row["shield"]);
    if (!me.getPlayerValue(Const::net_map_title).str().empty()) me.showAvatarMapTitle(me.mId);
    if (me.passiveChangePetAttackType) me.changePetAttackType();
    map.setSwitch(0, row["blockFlag"].i());
    for (const Value& way : GameConfigManager::mapTransfer.rows().items()) {
        // Only ways that start on this map count, and one without an effect is not put on it.
        if (way["mapId"] != me.mCurMapId || !way["effectId"]) continue;
        std::string sign = way["nameIcoUrl"].str();        // a picture of the name
        // The name is written out only when there is no picture of it, so a sign never carries
        // both.
        std::string name = Textures::exists(sign) ? "" : GameConfigManager::getMapInfo(way["targetId"])["name"].str();
        map.addMapConn(me.mCurMapId, name, sign, way["x"].i(), way["y"].i(), way["effectId"].i());
    }
    for (const Value& effects : GameConfigManager::mapEffects.rows().items())
        if (effects["mapId"] == me.mCurMapId) layEffects(map, effects);
    me._addNpcs(me.mCurMapId);
}

// A new player on a PC finds the basic attack under the first key.
static void giveFirstSkill() {
    NetClient& me = net();
    // Holds at level 1 exactly; from level 2 on the player's own choice of keys is left alone.
    if (!WINDOWS_APP || me.mLevel != 1) return;
    const Value attack = Const::DEFAULT_SKILL[me.getPlayerValue(Const::net_job).i()];
    // The bar is changed here first and then sent to be saved.
    me.quickBarList.set(0, QuickEntry::skill(0, attack));
    me.sendSaveQuickBarData();
}

static void beginGame() {
    // Reads the flag and clears it in one step, so a new character is reported once. The login
    // further down is reported for new and old characters alike.
    if (std::exchange(game::mFirstLogin, false)) {
        PlatformManager::doSDKSubmitExtendDataExtend(Const::SDK_SUBMIT_CREATE_ROLE);
        if (game::isEqualPid("ac718")) game::submitPoint(Const::SUBMIT_CREATE_ROLE);
    }
    giveFirstSkill();
    if (game::isKZGame()) game::submitPoint(Const::SUBMIT_ENTER_GAME);
    PlatformManager::doSDKSubmitExtendDataExtend(Const::SDK_SUBMIT_LOGIN);
    GAMEAPP::enterScene("MainScene");
}

void WorldState::doEnterMap(const Value& mapId, int x, int y, int direction) {
    NetClient& me = net();
    // Until it is set below, mLastMapId names the map that the player is leaving. It is copied now
    // because the event at the end needs the old value; an empty one becomes nothing.
    Value before = me.mLastMapId.empty() ? Value() : Value(me.mLastMapId);
    // Clearing up goes first, while mCurMapId still names the old map. The player's own buffs are
    // kept.
    BuffManager::removeAllExcludeId(me.mId);
    MainRole::clearAimGhost();
    UISceneGame::changeAreaByLeaveMap(before);
    // Taken and reset together, so the sound and the event's "flown" count for this entry alone.
    const bool isFlown = std::exchange(me.need_play_turnmap, false);
    if (isFlown) SoundManager::play(SoundConst::Transfer);

    me.mCurMapId = mapId.str();
    Value row = GameConfigManager::getMapInfo(mapId);
    Value resource = game::isOBRTTest() && row["resId2"] ? row["resId2"] : row["resId"];
    NetCC::changeMap(me.mCurMapId, row["name"].str(), resource, x, y, direction);
    me.isFuBen = row["isSpecial"] == 1;
    // Coming onto the same map again changes the position but does not lay its effects, ways and
    // NPCs a second time. furnish needs mCurMapId and the map that changeMap has just set.
    if (before != mapId) {
        me.mLastMapId = me.mCurMapId;
        furnish(*NetCC::getMap(), row);
    }

    MainRole::updateAttr();
    // Fighting, casting and collecting are stopped on the same map too, since the player has been
    // moved away from what they were aimed at.
    MainRole::stopAutoFight();
    SkillControl::breakSkill();
    SkillControl::breakCollect();
    MainRole::updateFaBaoPos();
    // Before the main scene is up this is the entry that starts the game; later entries only clear
    // the effects and skills still running.
    if (MAIN_IS_IN_GAME) {
        CCGhostManager::remAllEffect();
        CCGhostManager::remAllSkill();
    } else {
        beginGame();
    }
    me.dispatchEvent(EVENT_MAP_ENTER, {{"lastMapId", before}, {"flown", isFlown}});
}
