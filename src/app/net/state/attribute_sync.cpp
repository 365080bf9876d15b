// Values of figures change: the plates, the parts of a figure, friend and enemy, and for the player much else.
#include "app/const/system_ids.h"
#include "app/net/NetClient.h"

#include <cmath>
#include <optional>
#include <utility>

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/control/MapControl.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/skill/SkillControl.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/effects.h"
#include "app/myutil/recycle_rows.h"
#include "app/util.h"
#include "engine/input.h"
#include "native/world/avatars.h"
#include "native/world/effect_kind.h"
#include "native/world/ghosts.h"

using namespace Const;

// Applies a message of changed values to one figure. _setPlayerAtr() finds the figure, builds a
// Sync for it and hands each entry to apply(), which stores the value and sets off what hangs on
// it. Keys without a case of their own go on to changeAnyValue() and, for the player, from there
// to changeOwnValue(). Work that several entries may ask for is only flagged in the Sync and done
// once by finish(). So a Sync serves a single message, and finish() must follow the last apply().
constexpr int kLevelUpEffect = 470057, kConstellationEffect = 409119;

namespace {

// One message about one figure.
class Sync {
public:
    // The player's values live in net().mainGhost and not in the ghost of the figure, which is why
    // changeAnyValue() has to pass the speed on to a second ghost.
    Sync(const Value& figureId, const Avatar& figure, bool isOwn)
        : id(figureId),
          avatar(figure),
          ghost(isOwn ? net().mainGhost : figure.getNetGhost()),
          own(isOwn),
          aimed(!isOwn && figureId == MainRole::_aimGhostID) {}

    void apply(int key, const Value& sent);
    void finish(bool passing);

private:
    // Stores without recording: a key that is only written doesn't show up in
    // EVENT_ATTRIBUTE_CHANGE.
    void write(int key, const Value& value) const { ghost.setNetValue(key, value); }
    void record(int key, const Value& value, const Value& before) {
        if (own) changes.set(key, {{"newValue", value}, {"oldValue", before}});
    }
    void changePlate(int key, const Value& value) const;
    void changeAnyValue(int key, const Value& value, Value before);
    void tellTarget(int key, const Value& value) const;
    void changeOwnValue(int key, const Value& value, const Value& before);
    void updateRelation() const;

    Value id;
    Avatar avatar;
    CCNetGhost ghost;
    bool own, aimed;                               // aimed: the player's target

    Value changes = Record{};                      // of the own values: key -> {newValue, oldValue}
    // Empty means that the message said nothing about it, which differs from false, a revival. If
    // it is sent twice, the last one counts.
    std::optional<bool> dead;
    // Kept until finish(), because opening or closing the league comes after the event that tells
    // the changes.
    std::optional<Value> leagueShield;
    bool health = false, armour = false, looks = false, elementShields = false, cultivation = false;   // what has changed, for finish()
};

// Writes and redraws even for an equal value; callers that mind check before. A name is stored as
// getRealName() gives it, while the friend list gets it as it was sent.
void Sync::changePlate(int key, const Value& value) const {
    write(key, key == net_name ? Value(net().getRealName(value)) : value);
    avatar.updateName();
    if (own && key == net_guild_name) {
        RedNodeManager::checkFamily();
        TaskControl::refreshEveryDayTaskById(TASK_weiyang);
    }
    if (!own && key == net_name) net().checkFriendChangeName(id, value);
}

// Crimes and camps decide who is an enemy.
void Sync::updateRelation() const {
    // For others the plate is redrawn here only if updatePkRelation() returns false.
    if (own) MainRole::updateName();
    else if (!MapControl::updatePkRelation(ghost)) avatar.updateName();
}

constexpr int kFirstActivation = 2;                // of the cursed weapon

void showCursedWeapon() {
    LayerManager::close("Panel_bag");
    LayerManager::open("Panel_pet_base", {{"tab", 7}, {"use_id", "I5600071"}});
}

// The keys that need more than to be stored and told. All others go to changeAnyValue.
void Sync::apply(int key, const Value& value) {
    NetClient& me = net();
    // Has to be read before any write, since the cases below compare with it and record it as the
    // old value.
    Value before = ghost.NetAttr(key);
    // Compares what was sent with what is stored. Where the two differ in form (net_speed,
    // net_fashion_show, net_wing_effect_res, the recycle times) this says little, and those cases
    // don't rely on it.
    bool changed = value != before;
    // Writes a change and tells whether there was one; the player's is recorded.
    auto take = [&] {
        if (!changed) return false;
        write(key, value);
        record(key, value, before);
        return true;
    };
    switch (key) {
        // Only noted here, so that dying or reviving is handled once all values of the message are
        // stored.
        case net_dead: dead = value.num() != 0; break;
        case net_mount: break;

        case net_name:
        case net_guild_name:
        case net_guild_title:
        case attr_kf_lm_id:
        case attr_zhuanshi_lv:
        case attr_kzlz_zuan_info: changePlate(key, value); break;
        case attr_jct_kill:
            if (changed) changePlate(key, value);
            break;
        case attr_Fairy:
            // Stored ahead of changePlate(), so that the new name is in place when the plate is
            // redrawn.
            write(net_xianliname, GameConfigManager::getFairyName(value));
            changePlate(key, value);
            if (changed) record(key, value, before);
            break;
        case net_chengming:
        case net_pkvalue:
            write(key, value);
            updateRelation();
            break;
        case net_group:
            if (!changed) break;
            write(key, value);
            if (own) {
                // A new group of the player changes how everybody around stands to him, monsters
                // included; that of another figure concerns only that figure.
                MapControl::updateAroundPKRelation();
                MapControl::updateAroundMonsterPKRelation();
            }
            updateRelation();
            break;
        case attr_feisheng:
            if (!take()) break;
            avatar.updateName();
            // The value is already written, but before still holds the old one: 0 to 1 triggers, 1
            // to 2 doesn't.
            if (before.num() == 0) FunManager::triggerBySpecial();
            break;

        case net_fabao_res:
            // take() writes first, so the update finds the new value in the ghost. The same holds
            // for the two cases below.
            if (take()) me.updateFabaoShow(ghost, true);
            break;
        case attr_shenshou_res:
            if (take()) me.updateShenShouEffectShou(ghost);
            break;
        case net_zhenfa_res:
            if (take()) me.updateZhenfaShow(ghost);
            break;
        case net_fashion_show:
            // The stored flag is the reverse of the sent one: 0 is kept as true. With true stored,
            // a sent 0 changes nothing and a sent 1 asks for a redraw. The "or" keeps a request
            // made by an earlier entry.
            looks = looks || bool(before) != (value == 0);
            write(key, value == 0);
            break;
        case net_wing_effect_res:                  // the level of the set
            // The ghost keeps what the table gives for the level, while the record carries the
            // level as sent.
            write(key, GameConfigManager::gameWingEffect(value.i()));
            me.updateWingEffectShow(ghost, true);
            record(key, value, before);
            break;
        case attr_feijian_huanhua_type:
        case attr_yishou_huanhua_type:
            write(key, value);
            me.upDataFeiJianShow(ghost);
            break;
        case attr_rumo_type:
            write(key, value);
            me.setRuMoShowResId(ghost, own ? Value() : id);
            break;
        case attr_hutidun_fashion:
            write(key, value);
            record(key, value, before);
            if (changed) BuffManager::refreshHutidunBuffEffect(avatar);
            break;

        case attr_zhuanshi_gongji:
        case attr_zhuanshi_fangyu:
        case attr_liudao_num: write(key, value); break;
        case attr_Vip_state:
        case attr_lh_bag_page:
            write(key, value);
            record(key, value, before);
            break;
        case attr_shengshou:
            // Stored as a list, but recorded as the text that came.
            write(key, util::splitList(value, ","));
            record(key, value, before);
            ActiveManager::updateXyzpActiveStatus();
            break;
        case attr_feng_hp:
        case attr_huo_hp:
        case attr_bing_hp:
        case attr_lei_hp:
            write(key, value);
            // One event in finish() serves all four elements.
            elementShields = true;
            break;
        case attr_recycleEndTime:                  // the same time again is a new period
        // What is sent counts from now and what is stored counts from login: 600 sent when
        // sinceLogin() gives 50 is stored as 650. Comparing the two would mean nothing, so this
        // goes on without looking at changed.
        case attr_recycleTZEndTime: changeAnyValue(key, value.num() + RecycleRows::sinceLogin(), before); break;
        case attr_zuzhouhuanwu_num:
            write(key, value);
            if (value == kFirstActivation) showCursedWeapon();
            break;

        case attr_shenshou_use_skill: {            // not a value to keep: a skill to play
            Value parts = util::splitList(value, ",");
            SkillControl::handle_use_shenshou_skill(parts[1], parts[2], parts[3].num());
            break;
        }
        // The value is the id of the figure on which the effect plays. Nothing is stored.
        case attr_xingxiu_skill: MyUtil::playEffect(value, 0, 0, 0, EffectKind::OnBody, kConstellationEffect); break;
        default:
            // Speed is sent in hundredths and stored as a factor, so equal numbers don't mean
            // equal speeds. changeAnyValue() compares them in the same unit.
            if (changed || key == net_speed) changeAnyValue(key, value, before);
    }
    // Comes after the switch, because the relations must be worked out with the new guild or
    // league already in the ghost.
    const bool changesSides = changed && (key == net_guild_id || key == attr_kf_lm_id);        // in the modes that go by them
    if (changesSides && own) MapControl::updateAroundPKRelation();
    else if (changesSides) MapControl::updatePkRelation(ghost);
}

// The server counts speed in hundredths, but a value of about 1 is taken as the normal speed.
double speedOf(double sent) {
    // Sent 150 gives 1.5, and sent 1 gives 0.01, which becomes 1. The tolerance takes in 0.9 to
    // 1.1, with the tiny extra for rounding at these borders; sent 2 stays 0.02.
    constexpr double kOneHundredth = 0.01, kTolerance = 0.001 + 1e-9;
    double speed = sent / 100;
    return std::fabs(speed - kOneHundredth) <= kTolerance ? 1 : speed;
}

// The value is written before anything else, so that whatever is set off below can read it from
// the ghost. The record gets the converted value, not the sent one.
void Sync::changeAnyValue(int key, const Value& sent, Value before) {
    Value value = sent;
    if (key == net_speed) {
        // A stored 1.5 and a sent 150 are the same speed, and then nothing is written, recorded or
        // told. The margin absorbs the rounding of the multiplication.
        if (std::fabs(sent.num() - before.num() * 100) < 1e-6) return;
        value = speedOf(sent.num());
    }
    write(key, value);
    switch (key) {
        case net_level:
            // Only a rise is celebrated, and only if the message names the figure, as the effect
            // needs an id to play on.
            if (value.num() > before.num() && !id.str().empty()) MyUtil::playEffect(id, 0, 0, 0, EffectKind::OnBody, kLevelUpEffect);
            break;
        case net_speed:
            // The ghost registered under the hero's id must get the same speed as mainGhost,
            // already converted.
            if (own) NetCC::getGhostByID(net().hero["id"]).setNetValue(net_speed, value);
            break;
        case net_fashion_cloth:
        case net_fashion_weapon:
        case net_fashion_wing:
        case net_fashion_type:
        case net_fashion_foot:
        case attr_fashion_ys: looks = true; break;
    }
    if (own) changeOwnValue(key, value, before);
    record(key, value, before);
    if (aimed) tellTarget(key, value);
}

// Health events carry the new value, and the field name tells which of the two it is. The armour
// event carries only the id, so its listeners must look the values up.
void Sync::tellTarget(int key, const Value& value) const {
    NetClient& me = net();
    if (key == net_hp) me.dispatchEvent(EVENT_NOTIFY_INJURY, {{"id", id}, {"hp", value}});
    if (key == net_maxhp) me.dispatchEvent(EVENT_NOTIFY_INJURY, {{"id", id}, {"maxhp", value}});
    if (key == net_neijia || key == net_maxneijia) me.dispatchEvent(EVENT_NOTIFY_NEIJIA_CHANGE, {{"id", id}});
}

// The pill was used: its page shows what it gave.
void demonPillUsed(const char* itemId, const char* dot) {
    LayerManager::close("Panel_bag");
    LayerManager::open("Panel_fumo_base", {{"tab", 1}, {"use_id", itemId}});
    RedNodeManager::updateForceNodeRedStatus(dot);
    RedNodeManager::checkHead();
    net().dispatchEvent(EVENT_USE_CZTH_CHANGE);
}

// The rebirth tab of the forge opens once each time that the blessing leaves 0.
void blessRebirth(NetClient& me, const Value& value) {
    // The action starts at -1, so a blessing that is already above 0 at first opens nothing. After
    // that 0, 3, 4, 0, 2 opens the tab at 3 and at 2: 0 arms it, the first value after it tells,
    // and further ones are ignored.
    enum { Armed, Told };
    if (value == 0) me.mZhuanShengAction = Armed;
    else if (me.mZhuanShengAction == Armed) {
        me.mZhuanShengAction = Told;
        LayerManager::open("Panel_casting_base", {{"tab", 11}});
    }
}

// What a tap has paid for brings a new price under the finger. What a run goes on to pay doesn't: its stop button may stand there.
void restAfterPaying() {
    // Lives on between messages. A payment calls cameUnderTheFinger() only if the last tap differs
    // from that of the payment before. Gold and bound gold falling through one tap therefore count
    // once, as do the later payments of a run.
    static Touch lastPaid;
    const Touch before = std::exchange(lastPaid, Input::lastTap());
    if (before.time != lastPaid.time || before.point != lastPaid.point) LayerManager::cameUnderTheFinger();
}

// Gets only what apply() leaves to changeAnyValue(), after the value is stored and before it is
// recorded. Keys without a case need nothing more.
void Sync::changeOwnValue(int key, const Value& value, const Value& before) {
    NetClient& me = net();
    auto wing = [&](Key field) {
        me.setWingInfoByKey(field, value);
        me.dispatchEvent(EVENT_WING_UP);
    };
    // Only a falling amount is a payment: 500 to 450 is one, 450 to 500 isn't.
    const bool isPaid = (key == attr_gold || key == attr_bind_gold) && value.num() < before.num();
    if (isPaid) restAfterPaying();
    switch (key) {
        case attr_money: me.mMoney = value.num(); break;
        case attr_gold: me.mGold = value.num(); break;
        case attr_bind_gold: me.mBindGold = value.num(); break;
        case net_level: me.changeLevel(value.i(), before.i()); break;
        case net_hp:
        case net_maxhp: health = true; break;
        case net_neijia:
        case net_maxneijia: armour = true; break;
        case attr_AtkSpeed:
            me.mAttackSpeed = value.num();
            SkillControl::updatePublicSkillCd();
            break;
        case attr_achieve_point: me.setAchievePoint(value); break;
        case attr_ling_count: cultivation = true; break;
        // Looks at the row of the level just left, not of the one reached. The "|=" keeps a
        // request that attr_ling_count made earlier in the message.
        case attr_xiulian_lv: cultivation |= GameConfigManager::getXiuLianCfgByLv(before)["lingqi"].num() <= 0; break;
        case attr_FMAdd: demonPillUsed("I3300002", "fumoCjfm"); break;
        case attr_pro: demonPillUsed("I3300001", "fumoFmzx"); break;
        case attr_Vip2_EndTime: me.checkVipFun(); break;
        case net_guild_id:
            // The text "null" stands for no guild just as the empty one does, so leaving a guild
            // sends no request.
            if (value != "" && value != "null") me.sendPbMsg(C_920_NULL);
            break;
        case attr_hongbao_value: TaskControl::refreshHongBaoDaBao(); break;
        case attr_huashen_lv: FunManager::triggerByHuaShen(); break;
        case attr_huayu_lv:
        case attr_zaibian_allget:
        case attr_huajie_lv:
        case attr_huasheng_lv: FunManager::triggerByHuaYu(); break;
        case attr_kfls_jiandun: leagueShield = value; break;
        case attr_yuansu_lv: me.refreshYuanSuLv(); break;
        case attr_wing_exp_ys: wing("ysCloakexp"); break;
        case attr_wing_exp_left: wing("yscloakLuckTime"); break;
        case attr_wing_lv_ys: wing("ysCloaklv"); break;
        case attr_liehun_exp:
            me.setLieHunExp(value.num());
            me.dispatchEvent(EVENT_LIEHUN_EQUIP_CHANGED);
            break;
        case attr_shouhun_exp: me.setShouHunExp(value.num()); break;
        case attr_yuansu_gem_mishu:
            if (value == 0) me.mGemMishuStatus = 0;
            // Only 0 resets the status; other values leave it as it is.
            break;
        case attr_zhuansheng_zhufu: blessRebirth(me, value); break;
    }
}

void Sync::finish(bool passing) {
    NetClient& me = net();
    // An empty optional equals neither true nor false, so without word of it neither branch runs.
    if (dead == true) avatar.handleNotifyDie();
    if (dead == false) {
        avatar.handleNotifyRelive();
        if (own) MainRole::selfRelive();
        // The player's id may be empty in the message, so his own is used to show the effects
        // again.
        for (const char* channel : {"PGBUFF1", "SHBUFF1"}) BuffManager::showBuffEffectByChannel(own ? Value(me.mId) : id, channel);
    }
    if (looks) me.updateAvatarShow(ghost, true);
    if (elementShields) me.dispatchEvent(EVENT_NOTIFY_YUANSUDUN_CHANGE, {{"id", id}});
    if (!own) return;
    if (health) me.dispatchEvent(EVENT_SELFHP_CHANGE);
    if (armour) me.dispatchEvent(EVENT_SELFNJ_CHANGE);
    if (cultivation) me.checkAutoXiuLian();
    // Passing values have been stored and have had their effects like others; only this event is
    // left out.
    if (!passing) me.dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", changes}});
    if (!leagueShield) return;
    // -1 closes the system, and any other value opens it.
    if (*leagueShield == -1) FunManager::sysClose(SystemId::kLeague);
    else FunManager::openKflsSys();
}

}  // namespace

// An empty id and the player's own both mean the player. If the figure isn't there, the whole
// message is dropped and nothing is kept for later.
void AttributeState::_setPlayerAtr(const Value& msg, bool passing) {
    Value id = msg["id"];
    bool own = id.str().empty() || id == net().mId;
    Avatar avatar = own ? CCGhostManager::getMainAvatar() : CCGhostManager::getPixesAvatarByID(id);
    if (!avatar) return trace("msg", "values of nobody in sight", id);
    Sync sync(id, avatar, own);
    for (const Value& change : msg["list"].items()) {
        // Translates the number of the message into the key used here; entries that give no
        // positive key are skipped.
        int key = ATT_MAP(change["intValue"].i());
        // All values travel as text. Those that are numbers must be turned into such here, because
        // apply() compares them with the stored ones and calculates with them.
        if (key > 0) sync.apply(key, AttNotNeed2Str(key) ? Value(change["strValue"].str()) : Value(change["strValue"].num()));
    }
    sync.finish(passing);
}

// Goes past Sync, so no plate, figure or relation is brought up to date.
void AttributeState::_setPlayerAtrByOne(int key, const Value& value) const { net().setPlayerValue(key, value); }

// Stores first, so that listeners to the event already find the new right.
void AttributeState::updateVipRight(int key, const Value& value) const {
    _setPlayerAtrByOne(key, value);
    net().dispatchEvent(EVENT_BUY_VIP_RIGHT);
}
