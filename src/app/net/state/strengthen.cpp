/*
 * Fills the forging records of each place from the login lists and then keeps them current as
 * results of single attempts arrive. Both paths write whole records, so a later message for a
 * place replaces the earlier one. The handlers that store a level do so before they dispatch, so
 * that a listener reads the new state. Element results are only passed on here; that list changes
 * through updataYuanSuIntensifyList.
 */
#include "app/net/NetClient.h"

static void keep(const Value& list, const Value& place, const Value& level) { list.set(place, {{"index", place}, {"lv", level}}); }

static void keepAll(const Value& list, const Value& levels) {
    // The login entries hold the place in intValue and the level in intValue2, the reverse of the
    // strengthening results below.
    for (const Value& entry : levels.items()) keep(list, entry["intValue"], entry["intValue2"]);
}

void StrengthenState::_initIntensifyList(const Value& levels) const { keepAll(intensifyList, levels); }
void StrengthenState::_initFsIntensifyList(const Value& levels) const { keepAll(feishengintensifyList, levels); }

void StrengthenState::_initZhulingList(const Value& levels) const {
    // These entries name their fields index and lv, so keepAll can't read them.
    for (const Value& entry : levels.items()) keep(zhulingList, entry["index"], entry["lv"]);
}

void StrengthenState::_initZhuanShengIntensifyList(const Value& levels) const {
    for (const Value& entry : levels.items())
        zhuanshengIntensifyList.set(entry["intValue"],
                                    {{"index", entry["intValue"]}, {"lv", entry["intValue2"]}, {"count", entry["intValue3"]}});
}

void StrengthenState::_initYuanuSIntensifyList(const Value& levels) const {
    for (const Value& entry : levels.items()) updataYuanSuIntensifyList(entry);
}

void StrengthenState::updataYuanSuIntensifyList(const Value& level) const {
    const Value& kind = level["intValue"];
    const Value& place = level["intValue2"];
    // The separator keeps kind 3 at place 11 ("3_11") apart from kind 31 at place 1 ("31_1").
    yuansuIntensifyList.set(kind.str() + "_" + place.str(), {{"type", kind}, {"index", place}, {"lv", level["intValue3"]}});
}

void StrengthenState::initSanHunQiPoGongMingList(const Value& states) const {
    int position = 0;
    // The entries carry no position, so their order in the message gives it, and the first one
    // gets 1.
    for (const Value& state : states.items()) updateSanHunQiPoGongMingList(++position, state["intValue"]);
}

// Results: {intValue = level, intValue2 = place, intValue3 = 0 for a success}. A failure may cost levels, so it counts too.

SERVER_MESSAGE(S_1244_Int3IdMsg) {
    keep(net().intensifyList, msg["intValue2"], msg["intValue"]);
    net().dispatchEvent(EVENT_DUANZAO_CHANGE);
    net().dispatchEvent(EVENT_INTENSIFY_REQ, {{"msg", msg}});
}

SERVER_MESSAGE(S_2133_Int3IdMsg) {
    keep(net().feishengintensifyList, msg["intValue2"], msg["intValue"]);
    net().dispatchEvent(EVENT_FSINTENSIFY_REQ, {{"msg", msg}});
}

static void _updataZhuanShengIntensifyList(const Value& place, const Value& level) {
    Value before = net().zhuanshengIntensifyList[place];
    // A rise resets the count; an equal or lower level adds one. From level 5 with count 2, a
    // result of 6 gives 0, while 5 or 4 gives 3.
    int count = before["lv"].num() < level.num() ? 0 : before["count"].i() + 1;
    net().zhuanshengIntensifyList.set(place, {{"index", place}, {"lv", level}, {"count", count}});
}

SERVER_MESSAGE(S_3285_Int3IdMsg) {
    _updataZhuanShengIntensifyList(msg["intValue2"], msg["intValue"]);
    net().dispatchEvent(EVENT_ZSINTENSIFY_REQ, {{"msg", msg}});
}

// The screen that asked knows the element and keeps the level.
SERVER_MESSAGE(S_3106_Int3IdMsg) { net().dispatchEvent(EVENT_YUANSUINTENSIFY_REQ, {{"msg", msg}}); }

SERVER_MESSAGE(S_1260_Int2IdMsg) {
    // Here the place comes first and the level second, unlike in the other results.
    keep(net().zhulingList, msg["intValue"], msg["intValue2"]);
    net().dispatchEvent(EVENT_ZHULING_REQ, {{"msg", msg}});
}
