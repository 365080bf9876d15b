// Asking for the details of a hidden weapon. The answer does not name the weapon, so all who ask do it here.
#pragma once
#include "app/net/NetClient.h"

// The level is stored, and the answer is raised as the event of its id, with "weapon" beside "msg" and "result".
inline void askWeaponDetails(int weapon) {
    net().sendPacketCallBack(C_3201_IntIdMsg, {{"intValue", weapon}}, [weapon](const Value& details, int result) {
        if (result == 0 && details) net().setAnQiLevelByType(weapon, details["lv"].i());
        net().dispatchEvent(S_3201_AnqiResp, {{"msg", details}, {"result", result}, {"weapon", weapon}});
    });
}

inline bool tellsOfWeapon(const Value& event, int weapon) { return event["result"] == 0 && event["msg"] && event["weapon"] == weapon; }
