/*
 * The server's settings arrive as text pairs and fill settingList; a save sends a pair back and
 * updates the same list at once, without waiting for an answer.
 */
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/editions.h"
#include "app/manager/opening/FunManager.h"

void SettingState::sendSaveSetInfo(const Value& key, const Value& value) const {
    net().sendPbMsg(C_18_CommonSettingUpdate, {{"list", List{{{"strValue", key.str()}, {"strValue2", value.str()}}}}});
    settingList.set(key.str(), value);
}

void SettingState::initSettingList(const Value& settings) const {
    // Keys that the message leaves out keep their value, since nothing is cleared first.
    for (const Value& setting : settings["list"].items()) settingList.set(setting["strValue"].str(), setting["strValue2"]);
}

SERVER_ANSWER(S_17_NoticeAddExp) {
    net().initSettingList(msg);
    if (net().getSettingInfo(Const::net_set_auto_zzfl)) net().dispatchEvent(EVENT_ZZFL_UPDATE);
    if (!game::isWindow()) FunManager::showNewOpenSys();
}
