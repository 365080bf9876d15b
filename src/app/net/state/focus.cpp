/*
 * Keeps the two lists of followed bosses in step with the server and opens the panels that
 * announce them. A full list replaces both; a later message changes the state of one boss, and the
 * new state decides whether an announcement follows. Filing, updating and removing pick the list
 * through listOf, so the three agree on where a boss belongs.
 */
#include "app/net/NetClient.h"

#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/map_conditions.h"

constexpr int kGone = 2;                           // a state

static const Value& listOf(const Value& bossId) {
    return GameConfigManager::checkIsFuLiBoss(bossId) ? net().fuliFocusInfo : net().focusInfo;
}

void FocusState::setFocusInfo(const Value& bosses) const {
    focusInfo.clear();
    fuliFocusInfo.clear();
    for (const Value& boss : bosses.items()) {
        Value id = boss["strValue"];
        Value entry{{"id", id}, {"state", boss["intValue"]}};
        if (GameConfigManager::checkIsFuLiBoss(id)) entry.set("groupId", GameConfigManager::getTJBossInfo(id)["groupId"]);
        listOf(id).push(entry);
    }
}

void FocusState::refreshOneFocusInfo(const Value& boss) const {
    const Value& id = boss["strValue"];
    const Value& state = boss["intValue"];
    Value group;
    for (const Value& entry : listOf(id).items()) {
        if (entry["id"] != id) continue;
        entry.set("state", state);
        // The group stays empty unless the welfare boss is in the list, so news of one that is not
        // followed opens no panel.
        group = entry["groupId"];
    }
    if (state == kGone) return;
    if (!GameConfigManager::checkIsFuLiBoss(id)) promptFocusBoss();
    else if (group) promptFocusBossByGroupId(group);
}

void FocusState::delFocusInfoById(const Value& bossId) const {
    const Value& list = listOf(bossId);
    // List places count from 1, so the last one is size() itself. The loop ends at the removal,
    // which shifts the later places.
    for (size_t place = 1; place <= list.size(); ++place) {
        if (list[place]["id"] != bossId) continue;
        list.remove(place);
        break;
    }
    net().dispatchEvent(EVENT_FOUCE_ON);
}

Value FocusState::getFocusInfoById(const Value& bossId) const {
    for (const Value& entry : focusInfo.items())
        if (entry["id"] == bossId) return entry;
    return {};
}

bool FocusState::checkIsFouceGroup(const Value& groupId) const {
    for (const Value& entry : fuliFocusInfo.items())
        if (entry["groupId"] == groupId) return true;
    return false;
}

void FocusState::promptFocusBoss() const {
    List alive;
    for (const Value& entry : focusInfo.items())
        if (entry["state"] != kGone) alive.push(entry);
    // With three bosses followed and one of them in state 2, the panel gets two entries and a
    // total of 3.
    if (!alive.empty() && !net().isKuaFu()) LayerManager::open("Panel_boss_focus", {{"aliveList", alive}, {"totalItem", focusInfo.size()}});
}

void FocusState::promptFocusBossByGroupId(const Value& groupId) const {
    auto canFight = [&](const Value& entry) {
        return entry["groupId"] == groupId && entry["state"] != kGone &&
               MyUtil::getMapJoinConditions(GameConfigManager::getTJBossInfo(entry["id"])["mapId"]).met;
    };
    if (net().isKuaFu()) return;
    // One boss that is up and whose map the player may enter is enough: the panel is opened once
    // for the whole group.
    for (const Value& entry : fuliFocusInfo.items()) {
        if (!canFight(entry)) continue;
        LayerManager::open("Panel_focus_fuli", {{"groupId", groupId}});
        return;
    }
}

SERVER_MESSAGE(S_1060_GuanzhuResp) { net().setFocusInfo(msg["list"]); }

SERVER_MESSAGE(S_1004_GuanzhuResp) {
    net().setFocusInfo(msg["list"]);
    net().dispatchEvent(EVENT_FOUCE_ON);
}

SERVER_MESSAGE(S_1005_IntStrMsg) { net().refreshOneFocusInfo(msg); }
