/*
 * Keeps the gem holes of worn equipment and the levels of the two sets. The login record fills the
 * tables, and later messages change one hole or one piece at a time. Whether a hole can be opened
 * is stored in gemOpenState, not worked out on reading, so setGemOpenState has to run again after
 * a hole was opened.
 */
#include "app/net/NetClient.h"

#include <algorithm>

#include "app/const/ItemConst.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"

constexpr int kHoles = 5;
constexpr int kPanGuPlaces = 12, kKaiTianPlaces = 10, kHighestSet = 10;

// Gems -----------------------------------------------------------------------------------------------------------

void GemState::_initGemList(const Value& places) const {
    for (const Value& place : places.items()) gemList.set(place["index"], place);
}

void GemState::setGemOpenState() {
    // The loop can only turn the flag on, so it must start as false. The red dots are checked once
    // it is final.
    gemOpenState = false;
    for (const auto& [index, place] : gemList.fields()) gemOpenState |= canOpenGemHole(place["index"].i());
    RedNodeManager::checkGem();
    RedNodeManager::checkDuanZao();
    RedNodeManager::checkQH();
}

// Message holes count from 0. Places that the login record left out have all holes closed.
static void _updataGemList(const Value& msg, const Value& what) {
    const Value& places = net().gemList;
    int index = msg["intValue"].i();
    // Hole 0 of a message is place 1 of the list and hole 4 is place 5; numbers beyond these are
    // ignored.
    int hole = msg["intValue2"].i() + 1;
    if (hole < 1 || hole > kHoles) return;
    if (!places.has(index)) places.set(index, {{"index", index}, {"list", List{"null", "null", "null", "null", "null"}}});
    places[index]["list"].set(hole, what);
}

SERVER_MESSAGE(S_1255_Int2IdMsg) {                 // opened
    _updataGemList(msg, "");
    net().setGemOpenState();
    net().dispatchEvent(EVENT_GEMOPEN_REQ, {{"msg", msg}});
}

SERVER_MESSAGE(S_1249_Int2StrMsg) {
    _updataGemList(msg, msg["strValue"].str());
    net().dispatchEvent(EVENT_GEM_REQ, {{"msg", msg}});
}

// Sets -----------------------------------------------------------------------------------------------------------

static Value levels(const Value& entries) {
    Record byPlace;
    for (const Value& entry : entries.items()) byPlace.set(entry["intValue"], entry["intValue2"]);
    return byPlace;
}

void GemState::_initPanGuEquip(const Value& login) { mPanGuEquip = levels(login["equipPanGuMap"]); }
void GemState::_initKaiTianEquip(const Value& login) { mKaiTianEquip = levels(login["equipOtherPanGuMap"]); }

static int setLevel(const Value& levels, int places) {
    // The weakest piece decides. Eleven places at level 4 and one at 2 give 2; all places at 12
    // give 10, because the search starts from kHighestSet.
    int lowest = kHighestSet;
    for (int place = 0; place < places; ++place) lowest = std::min(lowest, levels[place].i());
    return lowest;
}

int GemState::getPanGuSuitLv() const { return setLevel(mPanGuEquip, kPanGuPlaces); }
int GemState::getKaiTianSuitLv() const { return setLevel(mKaiTianEquip, kKaiTianPlaces); }

SERVER_MESSAGE(S_1280_Int3IdMsg) {
    if (result != 0) return;
    int place = msg["intValue"].i();
    int level = msg["intValue2"].i();
    int container = msg["intValue3"].i();
    // The container tells which set the piece belongs to, and others are ignored. The level is
    // stored before the event, so a listener that asks for the set's level gets the new one.
    if (container == ItemConst::equipIndex) {
        net().setPanGuEquipByIndex(place, level);
        net().dispatchEvent(EVENT_PANGU_LV_CHANGE, {{"index", place}});
    } else if (container == ItemConst::feisehngIndex_1) {
        net().setKaiTianEquipByIndex(place, level);
        net().dispatchEvent(EVENT_KAITIAN_LV_CHANGE, {{"index", place}});
    }
}
