// What the server says a cast did: new values on those it struck, notices for the HUD, knock-backs and deaths.
#include "app/MyLog.h"
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/MapControl.h"
#include "app/control/skill/parts.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/skills.h"
#include "app/myutil/effects.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"
#include "core/random.h"
#include "native/world/avatars.h"
#include "native/world/effect_kind.h"

using namespace Const;

namespace SkillControl {

namespace {

// Applies the server's account of a cast to the ghosts in view. handle_use_skill gathers the
// message into a Cast, lets showCaster act it out, then runs strike for each hit. A strike shows
// the impact, and unless it missed, hurt stores the new values and reports the losses before
// throwDown deals with knock-back and death. That order matters: losses are the difference between
// the stored value and the new one, so they can be worked out only once per hit.
// handle_use_shenshou_skill is a separate path for beasts, which shows effects and texts without
// touching stored values.
enum Source { Skill = 0, Buff = 2, Trap = 3, Banner = 4 };
enum Shake { Calm, Critical, Enchanted };          // of the target's frame
constexpr int kStruck = 1;                         // a hit's "status"

// Filled once by handle_use_skill and only read afterwards. The trap is set only when the source
// is Trap.
struct Cast {
    Value id, row, trap;
    Avatar caster;                                 // nothing when it is out of view
    int source = Skill, direction = 0;
    Tile target;
    bool own = false, ownPet = false;

    // Buffs and traps strike without the caster acting, so they bring no turn or action, take
    // their hit effect from the trap, and provoke no counterattack.
    bool direct() const { return source == Skill || source == Banner; }
    bool byPlayer() const { return caster.NetAttr(net_type) == GHOST_PLAYER; }
};

// The two flags decide which HUD events go out; the losses feed the numbers.
struct Changes {
    Losses losses;
    bool armour = false, shields = false;
};

bool isOwnPet(const Avatar& avatar) { return avatar.NetAttr(net_owner_id) == net().mId; }
bool effectsShow() { return G_ShieldSkill <= 0; }

// The caster -------------------------------------------------------------------------------------------------------

// It only cools down when it has worked.
void devoured(const Value& row) {
    // The end time is set here from the server's answer, and the event below lets the HUD show
    // both cooldowns.
    if (Value skill = net().getSkill(SKILL_CARD)) skill.set("cdEndTime", game::getTime() + row["cd"].num());
    net().dispatchEvent(EVENT_SKILL_CDSHOW, {{"id", row["id"]}, {"pCD", row["pCD"].num()}});
    // The saved flag makes the rest happen on the first success only.
    if (UserConfig::getConf("FirstTunShi").i() != 0) return;
    net().setCardTiQuState(true);
    UserConfig::setConf("FirstTunShi", 1);
    UserConfig::save();
}

// The main role has played its own casts already, but for the blows of the god form.
void showCaster(const Cast& cast) {
    bool godsBlow = cast.source == Buff && cast.row["id"] == SKILL_TIANSHEN;
    // Own direct casts stop here, since playing them again would double the action. A blow of the
    // god form arrives as a Buff and passes, whoever cast it.
    if (!cast.caster || !(godsBlow || (!cast.own && cast.direct()))) return;
    if (!cast.own) cast.caster.handleNotifyTurn(cast.direction);
    playSkillAction(cast.caster, cast.row["action"], cast.target.x, cast.target.y);
    // Hiding skill effects spares those of the own pet; the action above is played either way.
    if (!cast.row["selfEffect"] || !(effectsShow() || cast.ownPet)) return;
    if (!cast.own) return playCastEffects(cast.id, cast.row, cast.direction, cast.target, false);

    // Only the god form's blow of the main role gets this far. It chooses between suit and plain
    // effects without asking for a rune.
    CCNetGhost own = cast.caster.getNetGhost();
    Value effects = own.NetAttr(net_wear_suit) && cast.row["suitEffect"] ? getSuitSkillEffect(own, cast.row) : cast.row["selfEffect"];
    playSkillEffect(effects, cast.id, cast.direction, cast.target.x, cast.target.y);
}

// One who is struck ------------------------------------------------------------------------------------------------

void showImpact(const Cast& cast, const Value& hit) {
    if (hit["status"] != kStruck) return;
    if (cast.direct()) {
        if (cast.own || cast.ownPet || effectsShow()) playSkillEffect(cast.row["hitEffect"], hit["id"], 0, cast.target.x, cast.target.y);
    } else if (Value effect = cast.trap["hitTopEffect"]; effect && effectsShow()) {
        List effects;
        // A trap may name its effect as a full list or as a bare value; the latter becomes an
        // OnBody effect so that playSkillEffect can read both.
        effects.push(effect.isList() ? effect : List{EffectKind::OnBody, effect});
        playSkillEffect(effects, hit["id"], 0, cast.target.x, cast.target.y);
    }
}

// By how much the value has changed; nothing when the blow left it alone.
std::optional<double> takeValue(const CCNetGhost& ghost, int key, const Value& now) {
    // A missing value or -1 gives nothing and leaves the ghost alone. Otherwise the new value is
    // stored: from 500 to 380 gives -120, and an equal value gives 0, which still counts as
    // present.
    constexpr int kUnchanged = -1;
    if (!now || now == kUnchanged) return std::nullopt;
    double before = ghost.NetAttr(key).num();
    ghost.setNetValue(key, now);
    return now.num() - before;
}

// What has a number of its own is no part of the plain losses.
Changes takeValues(const CCNetGhost& ghost, const Value& hit) {
    struct Shield { int key; Key now, enchant; };
    // The order must stay that of Losses::shields (wind, fire, ice, thunder), because one index
    // serves both.
    static constexpr Shield kShields[]{
        {attr_feng_hp, "curfengHp", "fengfumo"},
        {attr_huo_hp, "curhuoHp", "huofumo"},
        {attr_bing_hp, "curbingHp", "bingfumo"},
        {attr_lei_hp, "curleiHp", "leifumo"}};
    // These amounts are added back to the negative loss. Life going from 1000 to 700 with 100
    // under "qiege" leaves a plain loss of -200.
    static constexpr Key kShownApart[]{"fuMoHp", "yuanshenHp", "qiege", "heroTD", "ysHp", "heroFamDamage", "zhuanshiHp"};
    Changes changes;
    changes.losses.plain = takeValue(ghost, net_hp, hit["curHp"]);
    if (changes.losses.plain)
        for (Key kind : kShownApart) *changes.losses.plain += hit[kind].num();
    // Armour counts as changed only when the difference is not 0, whereas a shield below counts as
    // soon as the server sent a value for it.
    changes.armour = takeValue(ghost, net_neijia, hit["curneijia"]).value_or(0) != 0;
    for (size_t i = 0; i < std::size(kShields); ++i) {
        std::optional<double> change = takeValue(ghost, kShields[i].key, hit[kShields[i].now]);
        if (!change) continue;
        changes.shields = true;
        changes.losses.shields[i] = *change + hit[kShields[i].enchant].num();
    }
    return changes;
}

void tellHud(const Cast& cast, const Value& hit, const Changes& changes, Shake shake) {
    NetClient& me = net();
    Value id = hit["id"];
    // A hit on the main role is told as its own injury even if it is also the aimed ghost; the
    // events for the aim are then left out.
    if (id == me.mId) {
        me.dispatchEvent(EVENT_NOTIFY_SELF_INJURY);
        if (cast.byPlayer()) me.dispatchEvent(EVENT_PLAYER_ATTACK_SELF, {{"par", cast.caster.getNetGhost()}});
        if (changes.armour) me.dispatchEvent(EVENT_SELFNJ_CHANGE);
    } else if (id == MainRole::_aimGhostID) {
        if (changes.losses.plain) me.dispatchEvent(EVENT_NOTIFY_INJURY, {{"id", id}, {"hp", hit["curHp"]}, {"shake", shake}});
        if (changes.armour) me.dispatchEvent(EVENT_NOTIFY_NEIJIA_CHANGE, {{"id", id}});
        if (changes.shields) me.dispatchEvent(EVENT_NOTIFY_YUANSUDUN_CHANGE, {{"id", id}});
    }
    if (cast.ownPet) me.dispatchEvent(EVENT_NOTIFY_HERO_ATTACK, {{"id", id}});
}

void hurt(const Cast& cast, const Value& hit, const Avatar& avatar, Sides sides) {
    Changes changes = takeValues(avatar.getNetGhost(), hit);
    // A hit that changed nothing still goes on when "mianyi" is above 0, so that showNumbers gets
    // to see it.
    if (!changes.losses.plain && !changes.armour && !changes.shields && hit["mianyi"].i() <= 0) return;
    avatar.showBloodBar(changes.losses.plain.value_or(0));
    Shake shake = cast.own && hit["attackResult"] == Attack_CRIT ? Critical : Calm;
    bool concernsPlayer = sides.ownAttacker || sides.ownPetAttacker || sides.ownTarget || sides.ownPetTarget;
    // Fights that concern neither the player nor the pet show numbers only if the map control
    // allows it. An enchantment replaces Critical, and without numbers the shake stays as it was.
    if ((concernsPlayer || MapControl::showDamage()) && showNumbers(hit, changes.losses, avatar, sides, cast.target)) shake = Enchanted;
    tellHud(cast, hit, changes, shake);
}

bool fliesOff(const Avatar& killed) {
    if (killed.NetAttr(net_type) != GHOST_MONSTER) return false;
    double stays = GameConfigManager::getMonster(killed.NetAttr(net_template_id))["hitBack"].num();
    // "hitBack" is the share that stays put: at 0.3 a roll of 31 to 100 flies, so 70 in 100 do. At
    // 0 or below none flies, and from 1 up none does either.
    return stays > 0 && randomInt(1, 100) > stays * 100;
}

void throwDown(const Cast& cast, const Value& hit, const Avatar& avatar) {
    constexpr int kMovedBack = 3;
    constexpr double kKnockTime = 150;             // ms
    // Any type above 0 delays the fall by 150 ms, though only type 3 moves the target.
    double delay = hit["type"].i() > 0 ? kKnockTime : 0;
    if (hit["type"] == kMovedBack) playSkillHitBack(avatar, STATE_IDLE, hit["x"].i(), hit["y"].i());
    if (hit["death"] != 1) return;
    // The flight's length replaces the knock-back delay, so the body falls when it lands.
    if (cast.own && fliesOff(avatar)) delay = playDieFly(cast.caster, avatar);
    avatar.getNetGhost().setNetValue(net_dead, true);          // nobody aims at it while it falls
    auto fall = [avatar] {
        // The mark is looked at again because the fall may come later; a ghost no longer marked
        // dead by then is left standing.
        if (avatar.NetAttr(net_dead)) avatar.handleNotifyDie();
    };
    if (delay > 0) avatar.getSprite().after(delay / 1000, fall);
    else fall();
    // Told at once, without waiting for the delayed fall.
    MainRole::ghostDie(hit["id"], avatar, cast.id);
}

void strike(const Cast& cast, const Value& hit) {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(hit["id"]);
    if (!avatar) return;
    trace("skill", cast.id, "strikes", hit["id"], "result", hit["attackResult"], "hp", hit["curHp"]);
    Sides sides{
        .ownAttacker = cast.own, .ownPetAttacker = cast.ownPet, .ownTarget = hit["id"] == net().mId, .ownPetTarget = isOwnPet(avatar)};
    showImpact(cast, hit);
    if (hit["attackResult"].i() == Attack_MISS) {
        // A miss is shown when exactly one side is the main role, so neither a miss on oneself nor
        // one between others gets a text. Values and death are skipped.
        if (sides.ownAttacker != sides.ownTarget) play_hp_text(hit, 0, avatar, sides, 0);
        return;
    }
    if (sides.ownTarget && hit["status"] == kStruck && cast.direct() && cast.byPlayer()) {
        cast.caster.showBloodBar(0, true);
        // Only a direct cast by another player's ghost, or the main role's own, that really struck
        // can lead here; monsters, traps and buffs do not.
        if (MainRole::_autoFight) try2Counterattack(cast.caster.getNetGhost());
    }
    hurt(cast, hit, avatar, sides);
    throwDown(cast, hit, avatar);
}

}  // namespace

void handle_use_skill(const Value& result) {
    Cast cast;
    cast.id = result["id"];
    cast.row = GameConfigManager::getSkillById(result["skillId"]);
    cast.caster = CCGhostManager::getPixesAvatarByID(cast.id);
    cast.source = result["type"].i();
    cast.direction = result["angle"].i();
    cast.target = {result["targetX"].i(), result["targetY"].i()};
    cast.own = cast.id == net().mId;
    cast.ownPet = isOwnPet(cast.caster);
    if (cast.source == Trap) cast.trap = GameConfigManager::getTrap(result["trapId"]);

    if (cast.own && cast.row["id"] == SKILL_CARD) devoured(cast.row);
    // Comes before the hits, so that the caster's action starts ahead of the impacts and deaths.
    showCaster(cast);
    for (const Value& hit : result["list"].items()) strike(cast, hit);
}

void handle_use_shenshou_skill(const Value& attacker, const Value& targets, double beastType) {
    constexpr int kSlayer = 4;                     // the beast that kills outright
    constexpr int kSlainEffect = 470001, kBeastEffect = 409100;
    bool own = attacker == net().mId;
    if (own) net().showError("e_godanimal1", List{GameConfigManager::getGameShenShouCfgByTypeAndLv(beastType, 1)["name"].str()});
    if (beastType == kSlayer) {
        // For the slayer, targets is a text of ids joined by colons, such as "12:15"; for the
        // other beasts it is compared as a single id.
        for (const Value& id : util::splitList(targets, ":").items()) {
            Avatar slain = CCGhostManager::getPixesAvatarByID(id);
            if (!slain) continue;
            MyUtil::playEffect(id, 0, 0, 0, EffectKind::OnBody, kSlainEffect, 0, 0, 1, 1);
            // The number is a fixed text and not a measured loss; no life is changed here.
            handle_notify_injury_special(slain, "uifont/yuansuFontHong.fnt", "99999999");
        }
    } else if (own || targets == net().mId) {
        if (Node beast = CCGhostManager::getPixesAvatarByID(attacker).getSprite2().child("sh_effect"))
            MyUtil::showBinEffect(kBeastEffect, beast, {.offset = {0, -25}, .loop = 1});
    }
}

}  // namespace SkillControl
