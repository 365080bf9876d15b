/*
 * Keeps the levels of flying swords, mounts, their appearances and the demon forms, and works out
 * which model the character rides or turns into. The init methods give each design type a record
 * at level 0 and then lay the server's levels over it; later changes update single records. A new
 * sword or mount is ridden at once: its id goes into a player attribute, from which
 * upDataFeiJianShow derives the mount and tells the avatar. Only one of sword and beast is shown
 * at a time. checkRuMoUpgrade combines the form records with costs to tell whether anything can be
 * raised.
 */
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/manager/config/companions.h"
#include "app/myutil/costs.h"
#include "native/world/avatars.h"

using namespace GameConfigManager;

// A sword or beast attribute can hold a type or an appearance: ids from kFirstSkin up are looked
// up in the appearance tables, lower ones in the tables of levels.
constexpr int kFirstSkin = 1000, kLeagueSword = 2001, kLeagueMount = 409003, kLeagueMountOneWay = 409067;
constexpr int kForms = 5;                          // demon forms; types above are appearances
enum Mount { Sword = 1, Beast = 2 };

// Records --------------------------------------------------------------------------------------------------------

static void keepLevel(const Value& list, const Value& type, const Value& level, const Value& exp) {
    list.set(type, {{"type", type.num()}, {"level", level.num()}, {"exp", exp.num()}});
}
static void keepSkin(const Value& list, const Value& skin, const Value& level) {
    list.set(skin, {{"type", skin.num()}, {"level", level.num()}});
}

// Each type of the design table has a record, whatever the server tells.
static void initLevels(const Value& list, const Value& rowsByType, const Value& levels) {
    // Rows count from 1, and the first row of a group is enough to learn its type. The server's
    // entries must come second, or level 0 would wipe them out.
    for (const auto& [type, rows] : rowsByType.fields()) keepLevel(list, rows[1]["type"], 0, 0);
    for (const Value& entry : levels.items()) keepLevel(list, entry["intValue"], entry["intValue2"], entry["intValue3"]);
}

static void initSkins(const Value& list, const Value& rowsBySkin, const Value& levels) {
    for (const auto& [skin, rows] : rowsBySkin.fields()) keepSkin(list, rows[1]["skinId"], 0);
    for (const Value& entry : levels.items()) keepSkin(list, entry["intValue"], entry["intValue2"]);
}

void BeastState::initFeiJianList(const Value& levels) const { initLevels(feijianList, Lists{gameFeiJian, "type"}(), levels); }
void BeastState::initYiShouList(const Value& levels) const { initLevels(yishouList, Lists{gameYiShou, "type"}(), levels); }
void BeastState::initRuMoList(const Value& levels) const { initLevels(tbRuMo, Lists{gameRuMo, "type"}(), levels); }
void BeastState::initFeiJianHHList(const Value& skins) const { initSkins(feijianHHList, Lists{gameFeiJianHuanHua, "skinId"}(), skins); }
void BeastState::initYiShouHHList(const Value& skins) const { initSkins(yishouHHList, Lists{gameYiShouHuanHua, "skinId"}(), skins); }

static Value allOf(const Value& records) {
    List list;
    for (const auto& [type, record] : records.fields()) list.push(record);
    return list;
}

static Value skinsInOrder(const Value& skins, const Find& row) {
    Value list = allOf(skins);
    // The sort value is read from the row of the skin's present level, so a skin can move in the
    // list when it is raised.
    auto place = [&](const Value& skin) { return row(skin["type"], skin["level"])["sort"].num(); };
    list.sort([&](const Value& a, const Value& b) { return place(a) < place(b); });
    return list;
}

// Without a type the result is a new list of all records, with one it is that single record; the
// getters below follow the same rule.
Value BeastState::getYiShouInfo(const Value& type) const { return type ? yishouList[type] : allOf(yishouList); }
Value BeastState::getRuMoInfo(const Value& type) const { return type ? tbRuMo[type] : allOf(tbRuMo); }
Value BeastState::getFeiJianHHInfo(const Value& skin) const {
    return skin ? feijianHHList[skin] : skinsInOrder(feijianHHList, getGameFeiJianHuanHuaBySkinId);
}
Value BeastState::getYiShouHHInfo(const Value& skin) const {
    return skin ? yishouHHList[skin] : skinsInOrder(yishouHHList, getGameYiShouHHByLevel);
}

// Counts needed down by one for each record above level 0. With 3 needed and levels 1, 0 and 4,
// one is left and the answer is no; with 0 needed it is yes even without records.
static bool areActive(const Value& records, int needed) {
    for (const auto& [type, record] : records.fields())
        if (record["level"].num() > 0) --needed;
    return needed <= 0;
}

bool BeastState::checkFeiJianActiveNums(int needed) const { return areActive(feijianList, needed); }
bool BeastState::checkYiShouActiveNums(int needed) const { return areActive(yishouList, needed); }

// Gifts of the events --------------------------------------------------------------------------------------------

static void readGifts(const Value& list, const Value& gifts) {
    // A message without this field leaves the known gifts as they are; otherwise the list is
    // replaced as a whole, and gifts it does not name are gone.
    if (!gifts) return;
    list.clear();
    for (const Value& gift : gifts.items()) list.set(gift["intValue"], gift["intValue2"]);
}

static void readRewards(const Value& list, const Value& claimed) {
    if (!claimed) return;
    list.clear();
    // The server lists only what was claimed, so being in the list is the state.
    for (const Value& reward : claimed.items()) list.set(reward["intValue"], Const::Active_HasGet);
}

static int countClaimed(const Value& gifts) {
    int count = 0;
    for (const auto& [gift, state] : gifts.fields()) count += state == Const::Active_HasGet;
    return count;
}

void BeastState::initFeiJianHdgmList(const Value& gifts) const { readGifts(mFeijianhdgmList, gifts); }
void BeastState::initYiShouHdgmList(const Value& gifts) const { readGifts(mYiShouhdgmList, gifts); }
void BeastState::initFeiJianHdlqList(const Value& rewards) const { readRewards(mFeijianhdlqList, rewards); }
void BeastState::initYiShouHdlqList(const Value& rewards) const { readRewards(mYiShouhdlqList, rewards); }
int BeastState::getFeijianHdgmCount() const { return countClaimed(mFeijianhdgmList); }
int BeastState::getYiShouHdgmCount() const { return countClaimed(mYiShouhdgmList); }

// Changes --------------------------------------------------------------------------------------------------------

static void ride(const Value& id, Mount kind) {
    net().setFeiJianShowId(id, kind);
    net().upDataFeiJianShow();
}

// Level 1 without experience is taken as the moment of activation, and the sword is shown at once.
// A type without a record from initFeiJianList is ignored.
void BeastState::setFeiJianList(const Value& type, int level, int exp) const {
    Value sword = feijianList[type];
    if (!sword) return;
    sword.set("level", level);
    if (level == 1 && exp == 0) ride(type, Sword);
}

void BeastState::setFeiJianHHList(const Value& skin, int level) const {
    keepSkin(feijianHHList, skin, level);
    // Appearances have no experience, so level 1 alone means newly activated.
    if (level == 1) ride(skin, Sword);
}

void BeastState::setYiShouInfo(const Value& type, const Value& change) const {
    if (!change) return;
    // Here intValue is the level and intValue2 the experience, while in setYiShouHHInfo the level
    // comes in intValue2.
    keepLevel(yishouList, type, change["intValue"], change["intValue2"]);
    if (change["intValue"] == 1 && change["intValue2"].num() == 0) ride(type, Beast);
}

void BeastState::setYiShouHHInfo(const Value& skin, const Value& change) const {
    keepSkin(yishouHHList, skin, change["intValue2"]);
    if (change["intValue2"] == 1) ride(skin, Beast);
}

void BeastState::setRuMoInfo(const Value& type, const Value& change) const {
    if (change) keepLevel(tbRuMo, type, change["intValue"], change["intValue2"]);
}

SERVER_MESSAGE(S_3305_Int2IdMsg) {                 // a skin of the flying swords was activated or raised
    if (result != 0) return;
    // The record is updated before the events go out, so their listeners read the new level. A
    // result other than 0 changes nothing.
    net().setFeiJianHHList(msg["intValue"], msg["intValue2"].i());
    net().dispatchEvent(S_3305_Int2IdMsg, {{"msg", msg}, {"result", result}});
    net().dispatchEvent(EVENT_FEIJIAN_HH_RED_POINT_UPDATE);
}

// The mount ------------------------------------------------------------------------------------------------------

Value BeastState::getFeiJianShowId() const { return net().getPlayerValue(Const::attr_feijian_huanhua_type); }
Value BeastState::getYiShouShowId() const { return net().getPlayerValue(Const::attr_yishou_huanhua_type); }

// Showing one kind sets the other to 0, so sword and beast do not compete for the mount. Another
// kind leaves both as they are and only sends the event.
void BeastState::setFeiJianShowId(const Value& id, int kind) const {
    if (kind == Sword || kind == Beast) {
        net().setPlayerValue(Const::attr_feijian_huanhua_type, kind == Sword ? id : 0);
        net().setPlayerValue(Const::attr_yishou_huanhua_type, kind == Beast ? id : 0);
    }
    net().dispatchEvent(EVENT_FEIJIAN_SHOW_CHANGE);
}

// An id that is not given is replaced by the player's own. The league sword comes before
// everything else and has its own models; after that a beast above 0 wins over a sword, because
// its row is read second. Sword 1001 with beast 0 uses the sword's appearance row, while sword
// 1001 with beast 3 uses the beast's row by level.
int BeastState::getMountId(const Value& swordId, const Value& beastId, MountLook look) const {
    Value sword = swordId ? swordId : getFeiJianShowId();
    Value beast = beastId ? beastId : getYiShouShowId();
    if (sword == kLeagueSword) return look.one_dir ? kLeagueMountOneWay : kLeagueMount;
    // An id that is not a number has no design row, so there is no mount, whatever the beast is.
    if (sword && !sword.isNumber()) return 0;
    Value row;
    if (sword.num() > 0) row = (sword.num() >= kFirstSkin ? getGameFeiJianHuanHuaBySkinId : getGameFeiJianByLevel)(sword, 0);
    if (beast.num() > 0) row = (beast.num() >= kFirstSkin ? getGameYiShouHHByLevel : getGameYiShouByLevel)(beast, 0);
    return row[look.isBig ? Key("bigResId") : Key("resId")].i();
}

void BeastState::upDataFeiJianShow(CCNetGhost entity) const {
    if (!entity) entity = net().mainGhost;
    if (!entity) return;
    // Both ids are read from the entity, which may be another player. A missing one is passed on
    // as 0, since getMountId fills in the player's own for an id that is not given.
    auto id = [&](int key) {
        Value shown = entity.NetAttr(key);
        return shown ? shown : Value(0);
    };
    // While this costume is shown, the entity appears without a mount; the ids of sword and beast
    // stay untouched.
    bool hidden = entity.NetAttr(Const::net_fashion_cloth) == "fs018" && entity.NetAttr(Const::net_fashion_show);
    entity.setNetValue(Const::net_mount, hidden ? 0 : getMountId(id(Const::attr_feijian_huanhua_type), id(Const::attr_yishou_huanhua_type)));
    // The avatar is told last, when net_mount already holds the new model.
    CCGhostManager::getPixesAvatarByID(entity.NetAttr(Const::net_id)).handleNotifyMount();
}

// Demon forms ----------------------------------------------------------------------------------------------------

int BeastState::getRuMoShowType() const { return net().getPlayerValue(Const::attr_rumo_type).i(); }
int BeastState::getRuMoShowResId(bool big) const { return getRuMoShowResIdOther(getRuMoShowType(), big); }
// The model is read from the row of level 1, so raising a form does not change its look.
int BeastState::getRuMoShowResIdOther(const Value& type, bool big) const {
    return getGameRuMoCfgByTypeLv(type, 1)[big ? Key("bigResId") : Key("resId")].i();
}

void BeastState::setRuMoShowResId(CCNetGhost entity, const Value& id) const {
    if (!entity) entity = net().mainGhost;
    if (!entity) return;
    // The resource is derived from the entity's own form type and has to be set before the effect
    // and the avatar are updated.
    entity.setNetValue(Const::attr_rumo_res, getRuMoShowResIdOther(entity.NetAttr(Const::attr_rumo_type)));
    net().updateRuMoEffectShow(id ? id : Value(net().mId));
    CCGhostManager::getPixesAvatarByID(entity.NetAttr(Const::net_id)).handleNotifyMount();
}

// The last form can be activated only when all the others are. The first one is bought with diamonds.
static bool canRaiseForm(const Value& form, bool othersActive) {
    int type = form["type"].i();
    int level = form["level"].i();
    Value row = getGameRuMoCfgByTypeLv(type, level);
    if (!row || !getGameRuMoCfgByTypeLv(type, level + 1)) return false;
    // A row with a tupoId asks for that item and its count in place of the ordinary ones.
    bool breaksThrough = bool(row["tupoId"]);
    if (breaksThrough && type == kForms && level == 0 && !othersActive) return false;
    Value count = breaksThrough ? row["tupoCount"] : row["itemCount"];
    if (type == 1 && level == 0) return net().getDiamond() >= count.num();
    return holds(breaksThrough ? row["tupoId"] : row["itemId"], count);
}

// An appearance is activated once: the price is in the row of level 1, and from level 1 on the
// answer is no.
static bool canActivateAppearance(const Value& look) {
    Value row = getGameRuMoCfgByTypeLv(look["type"], 1);
    return row && look["level"].num() <= 0 && holds(row["itemId"], row["itemCount"]);
}

bool BeastState::checkRuMoUpgrade(const Value& type) const {
    bool othersActive = true;
    // This loop has to finish over all forms before any is judged, even when one type is asked
    // for, because the last form depends on the rest. Types from 5 up are left out, so the last
    // form and the appearances do not block it: forms 1 to 4 at levels 1, 2, 0 and 1 give false
    // because of the third.
    for (const auto& [key, form] : tbRuMo.fields()) othersActive &= form["type"].num() >= kForms || form["level"].num() != 0;
    for (const auto& [key, form] : tbRuMo.fields()) {
        if (type && form["type"].num() != type.num()) continue;
        // The first form or appearance that can be raised settles the answer; types up to 5 follow
        // the rules of forms, higher ones those of appearances.
        if (form["type"].num() <= kForms ? canRaiseForm(form, othersActive) : canActivateAppearance(form)) return true;
    }
    return false;
}
