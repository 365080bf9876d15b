/*
 * Keeps the refinement levels of rings and of the various kinds of gear. The init methods read
 * them from the login record, and server messages then change single entries and send an event for
 * the windows. The calamity gear shares one table that leads from a type number to its list, its
 * flag and its events. For the six paths there is also a check whether one could be raised now.
 */
#include "app/const/system_ids.h"
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/net/state/calamity_gear.h"

constexpr int kPlaces = 10;                        // of demon-slayer and honour gear
// The end is not included: the places run from 34 to 41 and from 42 to 49, eight in each half.
constexpr int kSpiritFirst = 34, kSpiritMiddle = 42, kSpiritEnd = 50;  // places of primordial-spirit gear
constexpr int kPathsFirst = 50, kPaths = 6;        // the server's places of the six paths
constexpr int kPathsHinted = 11;                   // from this level on no red dot asks for more

// Rings ----------------------------------------------------------------------------------------------------------

void RefineState::initRingJingLian(const Value& login) const {
    // Rings missing from the new record must not survive from an earlier login.
    ringJingLian.clear();
    for (const Value& ring : login["jieLingjinglianlist"].items()) setRingJingLianInfo(ring["index"], ring["lv"], ring["exp"]);
}

void RefineState::setRingJingLianInfo(const Value& index, const Value& lv, const Value& exp) const {
    // An entry without an index is dropped, as it could not be found again.
    if (index) ringJingLian.set(index, {{"index", index}, {"lv", lv.num()}, {"exp", exp.num()}});
}

Value RefineState::getRingJianLianByIndex(const Value& index) const {
    Value ring = ringJingLian[index];
    return ring ? ring : Record{{"index", 0}, {"lv", 0}, {"exp", 0}};
}

SERVER_MESSAGE(S_2112_IntIdMsg) {
    if (result != 0) return;
    net().mLeftJLRingCount = msg["intValue"].i();
    net().dispatchEvent(EVENT_RING_JINGLIAN_NUM);
}

// Consecration ---------------------------------------------------------------------------------------------------

static void setLevel(const Value& list, int place, int lv) {
    // A known place only gets its new level; a new record is made just for a place seen for the
    // first time.
    if (Value known = list[place]) known.set("lv", lv);
    else list.set(place, {{"place", place}, {"lv", lv}});
}

void RefineState::setEquipKaiGuangLevel(int place, int lv) const { setLevel(mEquipKaiGuang, place, lv); }
void RefineState::setEquipFuMoLevel(int place, int lv) const { setLevel(mEquipKaiGuangFM, place, lv); }
void RefineState::setEquipSHQPLevel(int place, int lv) const { setLevel(mEquipSHQP, place, lv); }
void RefineState::setPanGuJingLianLevel(int place, int lv) const { setLevel(mPanguJingLian, place, lv); }

void RefineState::initEquipKaiGuang(const Value& login) {
    // The numbers are those in intValue3 of a login entry. An entry with a number that is not
    // named here, such as 4, is passed over.
    enum Kind { Consecration = 1, Subduing = 2, ThreeSouls = 3, PanGu = 5 };
    mIsActiveKG = login["kaiguangActive"] == 1;
    mIsActiveFuMo = login["fumoActive"] == 1;
    mIsActiveSHQP = login["hunPoActive"] == 1;
    for (const Value& entry : login["kaiguangList"].items()) {
        int place = entry["intValue"].i();
        int lv = entry["intValue2"].i();
        switch (entry["intValue3"].i()) {
            case Consecration: setEquipKaiGuangLevel(place, lv); break;
            case Subduing: setEquipFuMoLevel(place, lv); break;
            case ThreeSouls: setEquipSHQPLevel(place, lv); break;
            case PanGu: setPanGuJingLianLevel(place, lv); break;
        }
    }
}

// Against the calamities -----------------------------------------------------------------------------------------

const CalamityGear* calamityGear(int type) {
    // The order of the rows is the type number: type 1 is the first row, type 5 the last. A new
    // kind therefore goes at the end, or the types after it would shift.
    static const CalamityGear gears[]{
        {SystemId::kHonourCalamity, 10, &RefineState::mActiveRYZB, &RefineState::mRYZBList, EVENT_RYZB_ACTIVE, EVENT_RYZB_LEVEL},
        {SystemId::kRingCalamity, 15, &RefineState::mActiveSJZB, &RefineState::mSJZBList, EVENT_SJZB_ACTIVE, EVENT_SJZB_LEVEL},
        {SystemId::kGuardCalamity, 12, &RefineState::mActiveSXZB, &RefineState::mSXZBList, EVENT_SXZB_ACTIVE, EVENT_SXZB_LEVEL},
        {SystemId::kAscensionCalamity, 10, &RefineState::mActiveFSZB, &RefineState::mFSZBList, EVENT_FSZB_ACTIVE, EVENT_FSZB_LEVEL},
        {SystemId::kDemonSlayerCalamity, 10, &RefineState::mActiveTMZB, &RefineState::mTMZBList, EVENT_TMZB_ACTIVE, EVENT_TMZB_LEVEL}};
    // Type 0 counts as type 1. With five rows, 6 or a negative number gives nullptr, which callers
    // must test for.
    if (type == 0) type = 1;
    return type >= 1 && type <= std::ssize(gears) ? &gears[type - 1] : nullptr;
}

void RefineState::initZBList(const Value& login) const {
    for (const Value& entry : login["cataclysmList"].items())
        setZBLevelByPos(entry["intValue"].i(), entry["intValue2"].i(), entry["intValue3"].i());
}

void RefineState::setZBLevelByPos(int position, int level, int type) const {
    // The table names a member of RefineState, so the one line serves all five lists. An unknown
    // type stores nothing.
    if (const CalamityGear* gear = calamityGear(type)) (this->*gear->levels).set(position, level);
}

Value RefineState::getZBLevelByPos(int position, int type) const {
    const CalamityGear* gear = calamityGear(type);
    // Two kinds of "nothing": an unknown type gives an empty value, a place without an entry in a
    // known type gives level 0.
    return gear ? Value((this->*gear->levels)[position].i()) : Value();
}

SERVER_ANSWER(S_2235_IntIdMsg) {
    const CalamityGear* gear = calamityGear(msg["intValue"].i());
    // The type is tested along with the result because the row is used right below.
    if (result != 0 || !gear) return;
    net().*gear->active = 1;
    net().dispatchEvent(gear->activated);
}

SERVER_MESSAGE(S_2236_Int3IdMsg) {
    const CalamityGear* gear = calamityGear(msg["intValue3"].i());
    if (result != 0 || !gear) return;
    // The level is stored before the event, so that listeners already read the new one.
    net().setZBLevelByPos(msg["intValue"].i(), msg["intValue2"].i(), msg["intValue3"].i());
    net().dispatchEvent(gear->raised, {{"msg", msg}});
}

// Later kinds of gear --------------------------------------------------------------------------------------------

static void keepLevels(const Value& levels, const Value& entries, int first, int end) {
    // The entries go in first and the gaps are filled with 0 afterwards, so a level from the
    // record is never overwritten. From first up to end, without end itself, each place then has a
    // level.
    for (const Value& entry : entries.items()) levels.set(entry["intValue"], entry["intValue2"]);
    for (int place = first; place < end; ++place)
        if (!levels.has(place)) levels.set(place, 0);
}

void RefineState::initTmJingLianData(const Value& login) const { keepLevels(mTmJingLian, login["tumoEquipJinglian"], 0, kPlaces); }
void RefineState::initYuanShenJingLian(const Value& login) const {
    keepLevels(yuanshenJingLian, login["yuanshenEquipJinglian"], kSpiritFirst, kSpiritEnd);
}

Value RefineState::getYuanShenJingLianLevelByPlace(int group) const {
    List levels;
    // Group 1 is the upper half, places 42 to 49, and group 2 the lower one, 34 to 41. Any other
    // group gives an empty list.
    int first = group == 1 ? kSpiritMiddle : kSpiritFirst;
    int end = group == 1 ? kSpiritEnd : kSpiritMiddle;
    if (group == 1 || group == 2)
        for (int place = first; place < end; ++place) levels.push(yuanshenJingLian[place].i());
    return levels;
}

SERVER_MESSAGE(S_1281_Int2IdMsg) {
    if (result != 0) return;
    net().setTmJingLianByPlace(msg["intValue"].i(), msg["intValue2"].i());
    net().dispatchEvent(EVENT_JINGLIAN_TUMO, {{"msg", msg}});
}

void RefineState::initRyJingLianData(const Value& login) const {
    for (const Value& entry : login["fashenjinglianlist"].items())
        setRyJingLianByPlace(entry["intValue"].i(), entry["intValue2"].i(), entry["intValue3"].i());
    // Only places the record did not mention are set to zero, which is why this follows the loop
    // above.
    for (int place = 0; place < kPlaces; ++place)
        if (!mRyJingLian.has(place)) setRyJingLianByPlace(place, 0, 0);
}

// The six paths --------------------------------------------------------------------------------------------------

static void keepPath(const Value& place, const Value& level) {
    // The list counts from 0 while the server counts from 50: place 52 is kept in slot 2, and its
    // index stays 52.
    net().tbLiuDaoQHList.set(place.i() - kPathsFirst, {{"index", place}, {"lv", level}});
}

void RefineState::initLiuDaoQHList(const Value& levels) const {
    for (const Value& entry : levels.items()) keepPath(entry["intValue"], entry["intValue2"]);
}

void RefineState::updateLiuDaoQHList(const Value& change) const {
    if (change) keepPath(change["intValue"], change["intValue2"]);
}

int RefineState::getLiuDaoNum() const {
    Value souls = net().getPlayerValue(Const::attr_liudao_num);
    // A missing attribute gives -1, which is below even a need of 0, so no upgrade is hinted
    // before the value is there.
    return souls ? souls.i() : -1;
}

bool RefineState::checkLiuDaoUpgrade() const {
    for (int slot = 0; slot < kPaths; ++slot) {
        int level = tbLiuDaoQHList[slot]["lv"].i();
        // Passes over a path from level 11 on, and one whose next level has no row; the other
        // paths are still looked at.
        if (level >= kPathsHinted || !GameConfigManager::getLiuDaoUpgradeTbByLv(level + 1)) continue;
        // The cost stands in the row of the present level: going from 4 to 5 takes the items and
        // souls of row 4. Both must suffice for the same path.
        Value cost = GameConfigManager::getLiuDaoUpgradeTbByLv(level);
        if (cost && net().getItemCountById({}, cost["strengId"]) >= cost["strengCount"].i() && getLiuDaoNum() >= cost["needsoul"].i())
            return true;
    }
    return false;
}

SERVER_MESSAGE(S_3371_Int3IdMsg) {
    // The change comes first, so both events find the new level in the list.
    net().updateLiuDaoQHList(msg);
    net().dispatchEvent(EVENT_DUANZAO_CHANGE);
    net().dispatchEvent(EVENT_LDINTENSIFY_REQ, {{"msg", msg}});
}
